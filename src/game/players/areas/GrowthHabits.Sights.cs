/*
 * Brings up the windows of a general's growth, each in a state that has something to show. Most
 * sights go through Visit, which stocks the player, may alter Zhao Yun, follows the controls from
 * the general's window and lets some seconds pass. Stocked is the short form without alteration or
 * waiting. VisitUnarmed and ChooseHeir cover what a plain path of controls cannot reach.
 */
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed partial class GrowthHabits
{
    /// <summary>
    /// These names serve twice: with a suffix after a dot they name several sights of one window,
    /// and before a slash they mark the window of an avoided control.
    /// </summary>
    private const string Hall = "ui_win_wujiangdetail",
        PlainHall = "ui_win_wujiangdetailAudit",
        Smithy = "ui_win_ExclusiveForge",
        Inheritance = "ui_win_WuJiangInherit",
        ZhaoYun = "wujiang_zhaoyun";

    public override IEnumerable<Sight> Sights =>
        [
            Stocked(Hall + ".gear", "Breakup"),
            Stocked(Hall + ".anvil", "Breakup", "Equipup"),
            new(
                Hall + ".breakthrough",
                game => Visit(game, general => Break(general, 2), ["Breakup", "AllBreakupBtn"], seconds: 3)
            ),
            Stocked(Hall + ".skills", "Skillup"),
            Stocked(Hall + ".skillbook", "Skillup", "SecondSkill"),
            Stocked("ui_win_wuJiangTalentSkill", "Skillup", "TalentSkill"),
            Stocked(Hall + ".star", "Starup"),
            new(Hall + ".awakening", game => Visit(game, Awakened, ["Starup"])),
            Stocked(Hall + ".souls", "FightSoul", "EquipAllBtn"),
            Stocked("ui_win_eatsoul", "FightSoul", "EquipAllBtn", "Slot0", "SelectBtn"),
            Stocked("ui_win_huntsoul", "FightSoul", "SoulBtn"),
            new("ui_win_huntsoul.caught", game => Visit(game, null, ["FightSoul", "SoulBtn", "goldhuntsoulten"], seconds: 5)),
            new("ui_win_hunt", "HuntSoul"),
            Stocked(Smithy, "ExclusiveForgeBtn"),
            Stocked(Smithy + ".quenching", "ExclusiveForgeBtn", "QuenchingBtn"),
            new(Smithy + ".unarmed", VisitUnarmed),
            new(Smithy + ".ready", game => Visit(game, Quenched, ["ExclusiveForgeBtn"])),
            new(Smithy + ".forging", game => Visit(game, Quenched, ["ExclusiveForgeBtn", "ForgeBtn"], seconds: 2)),
            Stocked(Inheritance + ".choosing", "WujiangInhertBtn", "RightAddBtn"),
            new(Inheritance, ChooseHeir),
            new(PlainHall + ".gear", "jiangceBtn", "weaponBtn") { InReview = true },
            new(PlainHall + ".skills", "jiangceBtn", "skillBtn") { InReview = true },
        ];

    /// <summary>Tabs and souls that may be chosen already, and counts that can go no further.</summary>
    public override IEnumerable<string> Avoided =>
        [$"{Hall}/WeaponTab", $"{Hall}/FirstSkill", $"{PlainHall}/head1Btn", $"{Smithy}/SweepBtn", "ui_win_eatsoul/SelectBtn"];

    /// <summary>Zhao Yun alone is fielded, and everything is open to him and at hand.</summary>
    internal static void Stock(Call c)
    {
        // He receives Zhao Yun here as well, but that copy is taken out again below in favour of a
        // prepared one.
        c.Give(
            Goods.Parse(
                "wujiang_zhaoyun*1, wujiang_zhangfei*1, soul_wujiang_zhaoyun*40, money_silver*300000, money_gold*600, inherite_stone*3"
            )
        );
        c.Give(Goods.Parse("skill_zhaoyun1_0*2, item_cuilian_1*8, item_cuilian_2*12, item_cuilian_3*2, item_duanzao_1*4"));
        c.Give(
            Goods.Parse(
                "fightsoul_1_4*1, fightsoul_2_3*1, fightsoul_3_2*1, fightsoul_4_5*1, fightsoul_5_1*3, fightsoul_2_1*2, fightsoul_6_2*4"
            )
        );
        // Four kinds in three grades make twelve materials, from item_cailiao_tie1 to
        // item_cailiao_lingshi3, with 14 of each.
        foreach (string kind in new[] { "tie", "jia", "yu", "lingshi" })
            c.Give([.. Enumerable.Range(1, 3).Select(grade => new Goods($"item_cailiao_{kind}{grade}", 14))]);
        // The level is only ever raised to what the forge asks for; a player beyond it keeps his
        // own.
        c.Player.Level = Math.Max(c.Player.Level, c.Rules.Unlock("forge").Level);
        c.Player.Formation = [ZhaoYun];
        // Whatever Zhao Yun is there has to go before the prepared one is added, or he would be
        // owned twice.
        c.Player.Generals.RemoveAll(general => general.Name == ZhaoYun);
        var hero = GeneralState.New(ZhaoYun, 3);
        hero.Level = 40;
        // Level 32 and breakthrough 6 apply to each piece alike, while the hero himself stands at
        // 40, which leaves the gear below his own level.
        hero.Equipment.ForEach(piece => piece.Level = 32);
        hero.Skills[1].Level = 20;
        Break(hero, 6);
        c.Player.Generals.Add(hero);
    }

    private static Sight Stocked(string name, params string[] controls) => new(name, game => Visit(game, null, controls));

    private static void Visit(PlayedGame game, Action<GeneralState>? change, string[] controls, int seconds = 0)
    {
        game.Arrange(c =>
        {
            Stock(c);
            // The change must follow the stocking, because it works on the Zhao Yun who was added
            // there. Without a change he stays as stocked.
            change?.Invoke(c.Owned(ZhaoYun));
        });
        Sight.Follow(["WuJiang", .. controls]);
        // Thirty frames are counted for a second, so 3 seconds run 90 frames and the default of 0
        // runs none.
        Frames(seconds * 30);
    }

    /// <summary>With a general for whom no weapon was ever made.</summary>
    private static void VisitUnarmed(PlayedGame game)
    {
        const string weiYan = "wujiang_weiyan";
        game.Arrange(c =>
        {
            Stock(c);
            c.Give(weiYan, 1);
            // Set after the stocking, which fields Zhao Yun; in the other order he would take Wei
            // Yan's place again.
            c.Player.Formation = [weiYan];
        });
        Sight.Follow("WuJiang", "ExclusiveForgeBtn");
    }

    /// <summary>
    /// Sets the same breakthrough level on all pieces and leaves their ordinary levels alone.
    /// </summary>
    private static void Break(GeneralState general, int level) => general.Equipment.ForEach(piece => piece.BreakLevel = level);

    /// <summary>
    /// Replaces the weapon as a whole, so nothing of an earlier one remains: level 0, with 3000
    /// already quenched.
    /// </summary>
    private static void Quenched(GeneralState general) => general.Weapon = new() { Level = 0, Quenched = 3000 };

    private static void Awakened(GeneralState general)
    {
        // Star, awakening and lamps are set together, so that the star tab opens on an awakening
        // already under way.
        general.Star = 7;
        general.Awakening = 2;
        general.Lamps = 3;
    }

    internal static void ChooseHeir(PlayedGame game)
    {
        Visit(game, null, ["WujiangInhertBtn", "RightAddBtn"]);
        // Takes the first control that lies in an unchecked entry of the list. Controls outside
        // such an entry do not match either, and without any match the call throws.
        var other = Controls
            .InReach()
            .First(control => control.Object.GetAbove<Client.WuJiangInheritListItem>() is { VelkChecked: false });
        Click(PlaceOf(other.Object));
        // The window has to come to rest after the click before the sight is taken.
        Settle();
    }
}
