/*
 * Presses named controls in the running client and compares what it then shows or holds with the
 * server. The constructor enters the game from the Day1 save and arranges the growth stock. A test
 * shapes the server's state with game.Arrange, acts through Play or DoubleClick, and reads the
 * client through Session and Hero or the server through game.OnServer. Actions need a Settle or an
 * Until after them, because replies and animations take frames to arrive.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Generals;

/// <summary>The panels and windows of growth, with real clicks against the real server.</summary>
public sealed class GrowthTests : IDisposable
{
    private const string ZhaoYun = "wujiang_zhaoyun";

    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day1, Language = "en" });

    public GrowthTests()
    {
        Enter();
        Settle();
        game.Arrange(GrowthHabits.Stock);
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    /// <summary>
    /// Asked for again at each use, so a check after a press reads what the client holds by then.
    /// </summary>
    private static VelkWuJiang Hero => Session.VelkGetWuJiangDetail(ZhaoYun)!;

    public void Dispose() => game.Dispose();

    /// <summary>Presses each as soon as the show before it lets him.</summary>
    private static void Play(params string[] controls)
    {
        foreach (string control in controls)
        {
            Press(control);
            Settle();
        }
    }

    /// <summary>
    /// The place is taken once, before the first click, and nothing settles in between. The second
    /// click thus lands on the same spot even if the first has hidden or moved the control.
    /// </summary>
    private static void DoubleClick(string control)
    {
        Until(() => Shows(control));
        var place = PlaceOf(Find(control)!);
        Click(place);
        Click(place);
        Settle();
    }

    /// <summary>
    /// The client adds up its totals from the details it has received, the server from its own
    /// stats. For the critical rate the client's figure is the general's own crit plus critVal, and
    /// that sum has to match.
    /// </summary>
    private void AssertWindowAndBattleAgree()
    {
        var weapons = Session.VelkGetExclusiveWeaponList();
        var totals = AttributeTotals.Of(Hero, null, null, weapons);
        var (power, fighter) = game.OnServer(c => (c.Stats(c.Owned(ZhaoYun)).Power, c.Stats(c.Owned(ZhaoYun)).Total));
        Assert.Equal(
            (power, fighter.life, fighter.normalDamage, fighter.critRate),
            (Hero.Fight, totals.TotalLife, totals.TotalHurt, Hero.detail.crit + totals.critVal)
        );
    }

    [Fact]
    public void Every_piece_of_every_general_s_gear_has_a_name()
    {
        var generals = game.OnServer(c =>
        {
            // Gives one of each general in the table, so the check on gear types 0 to 2 below
            // covers them all.
            c.Give(c.Rules.Data["srv_general"].Rows.Select(row => new Goods(row.Key, 1)).ToList());
            return c.Player.Generals.ConvertAll(c.Detail);
        });

        var pieces = generals.SelectMany(general => Enumerable.Range(0, 3).Select(type => new GearPiece(general, type)));
        Assert.NoFaults(pieces.Where(piece => piece.Title == "").Select(piece => piece.VelkCurEquipName));
    }

    /// <summary>
    /// Walks through the growth pages in one session. Star, gear breakthrough and faction skill are
    /// each paid for with a double click, so a second payment would show in the final numbers.
    /// </summary>
    [Fact]
    public void A_general_grows_in_every_way_and_double_clicks_pay_once()
    {
        Play("WuJiang", "Starup");
        DoubleClick("StarupBtn");
        Play("Breakup", "LevelupBtn", "AllLevelupBtn");
        DoubleClick("AllBreakupBtn");
        Play("BannerShadow", "Skillup", "SkillLevelupBtn", "SecondSkill", "SkillBreakupBtn", "TalentSkill");
        DoubleClick("LevelUp");
        Play("CloseBtn", "FightSoul", "EquipAllBtn", "Slot0", "EatBtn", "SuccessClose", "SelectBtn", "EatBtn");
        Strike(Key.Escape);
        Settle();
        // Escape may or may not leave the eating window open. CloseBtn is pressed only if it is
        // still there, as the press could otherwise close the window beneath.
        if (Current == "ui_win_eatsoul")
            Play("CloseBtn");
        Play("ExclusiveForgeBtn", "QuenchingBtn", "AddBtn", "AddBtn", "ConfirmQuenchingBtn");

        Assert.Equal((4, 40, 7), (Hero.detail.star, Hero.accessory.detail.level, Hero.CurBreakLevel));
        Assert.Equal(
            (2, 1, 1),
            (Hero.activeSkill.detail.level, Hero.autoSkill1.detail.breakLevel, Hero.factionSkill.currentLevel)
        );
        Assert.True(Hero.fightSouls[0].soulItem.level > 1);
        Assert.Equal(300, Session.VelkGetExclusiveWeapon(ZhaoYun)!.currentQuenchingExp);
        AssertWindowAndBattleAgree();
    }

    /// <summary>
    /// The silver is set to an exact sum, so what is left must be that sum less the price on the
    /// button. The small sums check that the price also holds for a nearly empty purse.
    /// </summary>
    [Theory]
    [InlineData("Breakup", "AllLevelupBtn", 9_000_000)]
    [InlineData("Breakup", "AllLevelupBtn", 9_000)]
    [InlineData("Breakup", "AutoLevelupBtn", 9_000)]
    [InlineData("Skillup", "SkillLevelupAllBtn", 9_000_000)]
    [InlineData("Skillup", "SkillLevelupAllBtn", 900)]
    [InlineData("Skillup", "SkillLevelupAllBtn", 9_000_000, false)]
    public void Many_levels_at_a_press_cost_what_its_button_says(string page, string control, int silver, bool hasPoints = true)
    {
        game.Arrange(c =>
        {
            c.Take(Purse.Silver, c.Count(Purse.Silver));
            c.Give(Purse.Silver, silver);
            // Puts one piece three levels ahead, so the price cannot be right by taking one
            // piece's cost three times.
            c.Owned(ZhaoYun).Equipment[1].Level += 3;
            // Takes away a full limit of skill points. The first press then only raises a
            // question, and after Agree the second press does the levelling.
            if (!hasPoints)
                c.Player.SkillPoints.Add(c.Now, c.SkillPointRule(), -c.SkillPointRule().Limit);
        });
        Play("WuJiang", page);
        // Reads the price before the press, as the largest number on any label below the button.
        // Labels that are not whole numbers count as 0.
        int price = Find(control)!.GetBelow<Label>().Max(label => int.TryParse(label.Text, out int number) ? number : 0);
        Play(control);
        if (!hasPoints)
        {
            Agree();
            Play(control);
        }
        Assert.Equal((true, silver - price), (price > 0, Session.VelkPlayerInfo.silver));
    }

    /// <summary>
    /// The bar lacks 850 of 3000, which nine pieces fill for 9 times 500, or 4500 silver. Twenty
    /// extra pieces are given so that the bar sets the limit and not the stock.
    /// </summary>
    [Fact]
    public void No_more_material_can_be_chosen_than_fills_the_bar()
    {
        game.Arrange(c =>
        {
            c.Owned(ZhaoYun).Weapon = new() { Quenched = 2150 };
            c.Give("item_cuilian_1", 20);
        });
        Play("WuJiang", "ExclusiveForgeBtn", "QuenchingBtn");
        var smithy = (ExclusiveForgeVelkUIManager)UIController.instance.uiManager!;
        smithy.countSlider.Value = 1;
        Assert.Equal(("9/9", "4500"), (smithy.chosenCount.Text, smithy.silverCost.Text));
    }

    [Fact]
    public void A_weapon_comes_out_of_the_fire_while_the_player_looks_on()
    {
        game.Arrange(c => c.Owned(ZhaoYun).Weapon = new() { Quenched = 3000 });
        Play("WuJiang", "ExclusiveForgeBtn", "ForgeBtn");
        // The window stays open while the half hour passes, so ForgeCompleteBtn has to appear
        // without a new visit.
        game.Pass(TimeSpan.FromMinutes(30));
        Play("ForgeCompleteBtn");
        Assert.Equal(1, Session.VelkGetExclusiveWeapon(ZhaoYun)!.forgeLevel);
        AssertWindowAndBattleAgree();
    }

    [Fact]
    public void The_smithy_still_shows_the_chosen_weapon_to_who_comes_back_with_material()
    {
        Play("WuJiang", "ExclusiveForgeBtn");
        var smithy = (ExclusiveForgeVelkUIManager)UIController.instance.uiManager!;
        // Picks a cell that is not checked, so the choice differs from the one the window opened
        // with. A window that fell back to its first choice on return would show another owner.
        var other = smithy.weapons.GetBelow<VelkExclusiveWeaponItem>(inactive: false).First(cell => !cell.VelkChecked);
        Click(PlaceOf(other.onDetailVelkClick!.Object));
        Settle();
        string chosen = smithy.owner.Text;
        smithy.VelkShowWindowWithOthersHide(smithy.Object, "ui_win_huntsoul", true, null);
        Until(() => Current == "ui_win_huntsoul");
        Play("CloseBtn");
        Assert.Equal(chosen, smithy.owner.Text);
    }

    [Fact]
    public void The_smithy_offers_nobody_else_s_weapon_to_a_general_without_one()
    {
        const string unarmed = "wujiang_weiyan";
        game.Arrange(c => c.Give(unarmed, 1));
        // Opens the smithy for a general who has just joined and has no weapon. It must show the
        // unarmed panel until a cell in the list is clicked.
        UIController.instance.ShowWindowWithOthersHide(null, ExclusiveForgeVelkUIManager.With(unarmed), true, null);
        Until(() => Current == "ui_win_ExclusiveForge");
        Settle();
        var smithy = (ExclusiveForgeVelkUIManager)UIController.instance.uiManager!;
        Assert.Equal((false, true), (smithy.detailPanel.Active, smithy.unarmedPanel.Active));
        Click(PlaceOf(smithy.weapons.GetBelow<VelkExclusiveWeaponItem>(inactive: false)[0].onDetailVelkClick!.Object));
        Settle();
        Assert.Equal((true, false), (smithy.detailPanel.Active, smithy.unarmedPanel.Active));
    }

    [Theory]
    [InlineData("WuJiang", "ExclusiveForgeBtn")]
    [InlineData("ZhaoXiang")]
    [InlineData("WuJiang", "WujiangInhertBtn")]
    public void A_new_day_brings_no_hidden_window_to_light(params string[] controls)
    {
        Play(controls);
        var hidden = UIController.instance.uiManager!;
        hidden.VelkShowWindowWithOthersHide(hidden.Object, "ui_win_pay", true, null);
        Until(() => Current == "ui_win_pay");
        Settle();
        // The figures stand under a root of their own, so a window that stays hidden does not
        // prove that its figure does. Both are checked after the day changes.
        int figures = VelkUI3DHelper.instance.Root.Children.Count(o => o.Active);
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Equal((false, figures), (hidden.Object.ActiveSelf, VelkUI3DHelper.instance.Root.Children.Count(o => o.Active)));
    }

    [Fact]
    public void The_smithy_knows_who_has_joined_since_its_first_visit()
    {
        const string DianWei = "wujiang_dianwei";
        game.Arrange(static c =>
        {
            // A lucky draw may have brought him on the first day.
            c.Player.Generals.RemoveAll(static general => general.Name == DianWei);
            c.Give(Purse.Souls + DianWei, 100);
        });
        // This first visit shows the client a state in which he is missing. He is then summoned
        // through the session, and the second visit must not repeat the old answer.
        Play("WuJiang", "ExclusiveForgeBtn");
        Assert.Equal(ExclusiveWeaponState.NotObtained, Session.VelkGetExclusiveWeapon(DianWei)!.weaponState);
        Play("CloseBtn");
        Session.VelkSummonWuJiang(DianWei, null, null);
        Settle();
        Play("ExclusiveForgeBtn");
        Assert.Equal(ExclusiveWeaponState.NotOpen, Session.VelkGetExclusiveWeapon(DianWei)!.weaponState);
    }

    [Fact]
    public void Ten_souls_are_hunted_once_and_worn()
    {
        Play("WuJiang", "FightSoul", "SoulBtn");
        int gold = Session.VelkPlayerInfo.gold;
        DoubleClick("goldhuntsoulten");
        Until(() => Shows("huntagain"));
        // Ten cost 270, so a second hunt from the double click would have taken 540.
        Assert.Equal(gold - 270, Session.VelkPlayerInfo.gold);
        Assert.Equal(game.OnServer(c => c.LooseSouls()), Session.VelkVelkFightSoulCount());
        Play("background", "equipsoul", "EquipAllBtn");
        Assert.Equal(4, Hero.fightSouls.Count);
    }

    /// <summary>
    /// The five worn souls have types 1 to 5 in slots 0 to 4, so type 2 sits at position 1. A loose
    /// one of equal star gives no dot, star 4 does, and wearing it replaces the old one, which
    /// keeps the count at five.
    /// </summary>
    [Fact]
    public void A_stronger_soul_has_its_dot_until_it_is_worn()
    {
        game.Arrange(c =>
        {
            c.Owned(ZhaoYun).Souls =
            [
                .. Enumerable
                    .Range(0, 5)
                    .Select(slot => new Soul
                    {
                        Id = 900 + slot,
                        Type = 1 + slot,
                        Star = 3,
                        Slot = slot,
                        Count = 1,
                    }),
            ];
            c.Player.SoulBag.Souls.Clear();
            c.Give(Goods.Parse("fightsoul_2_3*1"));
        });
        Assert.False(Session.VelkGetWuJiang(ZhaoYun)!.CanEquipFightSoul);
        game.Arrange(c => c.Give(Goods.Parse("fightsoul_2_4*1")));
        Assert.True(Session.VelkGetWuJiang(ZhaoYun)!.CanEquipFightSoul);
        Play("WuJiang", "FightSoul", "EquipAllBtn");
        Assert.Equal((5, 4), (Hero.fightSouls.Count, Hero.fightSouls.Find(slot => slot.pos == 1)!.soulItem.star));
        Assert.False(Session.VelkGetWuJiang(ZhaoYun)!.CanEquipFightSoul);
    }

    [Fact]
    public void The_old_weapon_vanishes_in_its_glow_before_the_new_one_flashes()
    {
        Play("WuJiang");
        var window = (wujiangdetailVelkUIManager)UIController.instance.uiManager!;
        // The figure may not be there yet. While obj is null the comparison is false, so the wait
        // goes on until a weapon is in place.
        Until(() => window.figure.obj?.GetBelow<WeaponBinder>().Count > 0);
        var model = window.figure.obj!;
        window.figure.VelkAfterWeaponUp();
        // The waits follow the order of the show: the old weapon goes while particles play at
        // PropR, then the flash appears, and by then exactly one weapon must be back.
        Until(() => model.GetBelow<WeaponBinder>().Count == 0);
        Assert.NotEmpty(model.Find("PropR")!.GetBelow<Particles>());
        Until(() => model.Find("flash")?.GetBelow<Particles>().Count > 0);
        Assert.Single(model.GetBelow<WeaponBinder>());
    }

    [Fact]
    public void An_inheritance_counts_up_to_what_its_preview_showed()
    {
        GrowthHabits.ChooseHeir(game);
        var heirs = UIController.instance.uiManager!.Object.GetBelow<Heir>();
        // The promised values are copied before the press. The frames after it give the counting
        // time to finish, and only then must each heir's before equal what later had said.
        var promised = heirs.ConvertAll(heir => heir.later);
        Play("InheritBtn");
        Agree();
        Frames(100);
        Assert.Equal(promised, heirs.ConvertAll(heir => heir.before));
        Assert.Equal("LV.40", heirs[1].level.Text);
        Assert.Equal(40, Session.VelkGetWuJiang(heirs[1].Name)!.level);
    }
}
