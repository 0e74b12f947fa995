/*
 * Plays the windows for teams, stratagems and horses with clicks, each test in a game of its own.
 * Most tests start with Begin, which enters, replaces the player's goods, generals and team with
 * fixed ones, and follows a path of controls to the window in question. Tap and its relatives then
 * click parts found by type in the current window, waiting until they can be touched. Results are
 * checked in the client's Session, on the labels, on the server, and by counting requests with
 * TimesSent.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Service;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Formation;

/// <summary>Teams, stratagems and horses, played with real clicks.</summary>
public sealed class FormationWindowTests : IDisposable
{
    private const string ZhaoYun = "wujiang_zhaoyun",
        Drums = "junshi_leigu";

    /// <summary>
    /// The order matters: the first is the only one in the team that Begin sets up, and tests pick
    /// the others by index.
    /// </summary>
    private static readonly string[] six =
    [
        ZhaoYun,
        "wujiang_zhangfei",
        "wujiang_lvbu",
        "wujiang_weiyan",
        "wujiang_zhouyu",
        "wujiang_sunce",
    ];

    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day1, Language = "en" });

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    /// <summary>
    /// Looked up on every read, so it shows the horse as it is now. It needs details of the general
    /// to be loaded, and throws without them.
    /// </summary>
    private static VelkHorseDetailPB Ridden => Session.VelkGetWuJiangDetail(ZhaoYun)!.horse;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Goods are written as "name*count" with commas between, the count left out for a single one;
    /// an empty text gives nothing. Controls are followed in order from the main screen, and with
    /// none the test stays there.
    /// </summary>
    private void Begin(string goods, params string[] controls)
    {
        Enter();
        game.Arrange(c =>
        {
            c.Player.Level = 40;
            // The save's goods are emptied before the new ones are given, so tests can check exact
            // amounts, such as 640 left of 1000 gold.
            c.Player.Goods.Clear();
            c.Player.Stable = new();
            c.Player.Generals = [.. six.Select(name => GeneralState.New(name, 3))];
            c.Player.Formation = [ZhaoYun];
            c.Player.WiseSkills = new() { [Drums] = new() { Level = 9 } };
            c.Give(Goods.Parse(goods));
        });
        new Walker(game).GoHome();
        Sight.Follow(controls);
    }

    /// <summary>
    /// Takes only parts whose own object is active, from the window that is current at the call. A
    /// list kept from before a change of window doesn't follow it.
    /// </summary>
    private static List<T> All<T>()
        where T : Component => UIController.instance.uiManager!.Object.GetBelow<T>().FindAll(part => part.Object.Active);

    [Fact]
    public void A_stage_counts_the_stratagem_of_its_team_and_tells_of_it_while_it_is_held()
    {
        Begin("item_moulue_3*2");
        game.Arrange(c => c.Player.FormationWiseSkills = [Drums]);
        CampaignHabits.ToChapter(1);
        Sight.Follow("XiaoGuan1");
        // The stratagem adds 0.9 percent, and the cast cuts the fraction off: a Fight of 10050
        // makes 10140.45 and is shown as 10140. Rounding would miss the label by one in many
        // cases.
        int power = (int)(Session.VelkGetWuJiang(ZhaoYun)!.Fight * 1.009f);
        Assert.Contains(All<Label>(), label => label.Text == $"{power}");
        var place = PlaceOf(All<WiseskillItemPressHelper>().Single().Object);
        // Press and Release stand apart because the tip is checked in between, while the button is
        // still held.
        Input.Press(place);
        Frames(15);
        var tip = WiseskillDesView.instance.Object;
        Assert.Contains(tip.GetBelow<Label>(), label => label.Object.Active && label.Text.Contains('%'));
        Input.Release(place);
        Frames(2);
        Assert.False(tip.Active);

        // Raised meanwhile, it is raised in every team.
        Session.VelkSendIntensifyWiseSkillReq(Drums, "item_moulue_3", isOneVelkKey: false, _ => { });
        Settle();
        Assert.Equal(
            (Drums, 10),
            Session.BattleFormation.wiseSkillDatas.Select(skill => (skill.skillId, skill.intensifyLevel)).Single()
        );
    }

    private static void Tap(Component part)
    {
        // A part can exist before it can be touched, for instance while its window still moves,
        // and a click would then be lost.
        Until(() => CanTouch(part.Object));
        Click(PlaceOf(part.Object));
        Settle();
    }

    /// <summary>
    /// The search stops at the first match, but any cell before it must hold a general, since an
    /// empty one would throw.
    /// </summary>
    private static void TapGeneral(string name) =>
        Tap(All<VelkFormationWuJiangItem>().First(cell => cell.VelkValue.wuJiangEx!.wuJiang.name == name));

    private static void TapSkill(string id) => Tap(All<VelkWiseSkillFormationItem>().First(cell => cell.VelkValue.skillId == id));

    /// <summary>
    /// Counts over the whole game so far, not since the last step.
    /// </summary>
    private int TimesSent(string request) => game.Sent.Count(sent => sent == request);

    [Fact]
    public void A_team_saved_from_the_main_screen_keeps_its_order_and_its_stratagems()
    {
        Begin("", "Formation");
        // The team has five places and Zhao Yun holds the first, so the last of these five taps
        // finds no room.
        foreach (string name in six[1..])
            TapGeneral(name);
        // Tapping the second place frees it, and the sixth general now gets in at the end. The
        // team becomes the first, third, fourth, fifth and sixth, which is what the array below
        // spells out.
        Tap(All<VelkFormationWuJiang>()[1]);
        TapGeneral(six[5]);
        Sight.Follow("AddWiseSkill4");
        TapSkill("junshi_huogong");
        TapSkill(Drums);
        Sight.Follow("Sure");
        Frames(40);
        string[] team = [six[0], .. six[2..]];
        int power = team.Sum(name => Session.VelkGetWuJiang(name)!.Fight);
        Assert.Contains($"{(int)(power * 1.009f)}", All<Label>().Select(label => label.Text));
        Sight.Follow("FightBtn");
        Assert.Equal(team, Session.BattleFormation.wuJiangs);

        // The next day everything is loaded anew, and he changes only a general.
        game.Skip(TimeSpan.FromDays(1));
        new Walker(game).GoHome();
        Sight.Follow("Formation");
        // He is in the team already, so this tap takes him out. The other four must keep their
        // order.
        TapGeneral(ZhaoYun);
        Sight.Follow("FightBtn");
        Assert.Equal(team[1..], Session.BattleFormation.wuJiangs);
        // The stratagem wasn't touched that day, so saving the team must not drop it.
        Assert.Equal([(Drums, 9)], Session.BattleFormation.wiseSkillDatas.Select(skill => (skill.skillId, skill.intensifyLevel)));
    }

    [Fact]
    public void A_team_from_before_the_first_stratagem_is_offered_those_of_the_battle_formation_until_he_wants_none()
    {
        const string warlords = "heroes1";
        Begin("");
        game.Arrange(c =>
        {
            // Only the generals are saved, with no word on stratagems. That is the case in which
            // those of the battle formation are offered.
            foreach (string place in (string[])[LadderFeature.Key, warlords])
                c.SaveTeam(place, new() { Generals = [six[1]] });
            c.Player.FormationWiseSkills = [Drums];
        });
        Assert.Equal([Drums], Chosen("Opponent", "Card1", "TiaoZhan"));
        // What holds his place is shown as it stands.
        Assert.Empty(Chosen("ChangeFormation"));
        // Going on with none chosen makes that his choice. The next visit must respect it, though
        // the battle formation still has its stratagem.
        Sight.Follow("FightBtn");
        Assert.Empty(Chosen("Opponent", "Card1", "TiaoZhan"));

        // Here the fight begins without a look at the team.
        new Walker(game).GoHome();
        StageModeHabits.ToCamp();
        Press("TiaoZhan");
        Until(() => game.Sent.Contains("startQunXiong"));
        // The offer has to reach the server as well, since no team window was opened in which he
        // could have accepted it.
        Assert.Equal([Drums], game.OnServer(c => c.SavedTeam(warlords).WiseSkills));

        // Starts from the main screen each time. The cast fails if the path doesn't end at the
        // window of a team, so a wrong turn can't pass as an empty choice.
        List<string> Chosen(params string[] controls)
        {
            new Walker(game).GoHome();
            Sight.Follow(["pvpLadder", .. controls]);
            return ((pveformationVelkUIManager)UIController.instance.uiManager!).VelkGetFormationWiseSkillIds();
        }
    }

    [Fact]
    public void Whoever_is_known_by_his_souls_only_cannot_march()
    {
        Begin("soul_wujiang_guojia*3", "Formation");
        // The client does know of him, so his absence from the list below is a decision and not
        // missing data.
        Assert.Equal(3, Session.VelkGetWuJiang("wujiang_guojia")!.soulCount);
        var offered = All<VelkFormationWuJiangItem>()
            .Select(cell => cell.VelkValue.wuJiangEx?.wuJiang.name)
            .Where(name => name is { Length: > 0 });
        Assert.Equal(six.Order(), offered.Order());
    }

    [Fact]
    public void A_stratagem_is_activated_fed_and_advanced()
    {
        Begin(
            "wiseskillChip_jianbi*11, item_moulue_3*2, item_moulue_jinjie1*2, item_moulue_jinjie2",
            "WiseSkillBtn",
            "ActiveBtn",
            "ConfirmBtn"
        );
        // This object is kept through the whole test, so the checks rely on each answer changing
        // it in place.
        var skill = Session.VelkGetWiseskillData("junshi_jianbi")!;
        Sight.Follow("IntensifyBtn");
        Tap(All<VelkWiseSkillIntesifyItem>()[0]);
        Assert.Equal(2, skill.intensifyLevel);
        Sight.Follow("IntesifySuccessShadeBtn", "OneKeyIntensifyBtn");
        Agree();
        Sight.Follow("IntesifySuccessShadeBtn");
        // At level 10 there is nothing more to feed, so the button goes. Advancing then raises the
        // other count to 1 and leaves the level at 10.
        Assert.False(Shows("OneKeyIntensifyBtn"));
        Sight.Follow("AdvanceBtn");
        Assert.Equal((10, 1), (skill.intensifyLevel, skill.advanceLevel));
        Assert.Single(All<VelkWiseskillAdvanceSuccessPanel>());
    }

    [Fact]
    public void A_double_click_pays_for_one_hunt_and_the_stall_learns_of_it()
    {
        Begin("money_gold*1000", "WuJiang", "horseBtn", "horseHeadBtn", "HuntBtn");
        var button = PlaceOf(Find("goldhunthorseten")!);
        // Eight clicks, four frames apart, fall before and after the first answer can arrive.
        for (int click = 0; click < 8; click++)
        {
            Click(button);
            Frames(4);
        }
        Until(() => Shows("huntagain"));
        // One hunt for ten costs 360, which leaves 640 of the 1000 gold. A second would have left
        // 280.
        Assert.Equal((1, 640, 10), (TimesSent("DoHuntHorse"), Session.VelkPlayerInfo.gold, All<VelkHuntHorseItemProp>().Count));
        Strike(Key.Escape);
        Sight.Follow("CloseBtn");
        Assert.Contains(All<VelkHorseItem>(), cell => cell.VelkValue.horse.horseName == "horse_dawan");
    }

    [Fact]
    public void Who_hunts_for_a_general_comes_back_to_that_generals_horses()
    {
        Begin("money_gold*1000");
        // The third general is used because a window that fell back to the first one would
        // otherwise go unnoticed.
        Show(wujiangdetailVelkUIManager.With(six[2]));
        Sight.Follow("horseBtn", "HuntBtn", "goldhunthorse", "equiphorse");
        var hall = (wujiangdetailVelkUIManager)UIController.instance.uiManager!;
        Assert.True(hall.horse.Object.Active);
        Assert.Equal(six[2], hall.General.name);
    }

    [Fact]
    public void Cards_go_on_turning_up_for_who_comes_back_from_the_gold_store()
    {
        Begin("money_gold*1000", "WuJiang", "horseBtn", "horseHeadBtn", "HuntBtn");
        Click(PlaceOf(Find("goldhunthorseten")!));
        // He leaves when three of the ten cards are up, so the other seven have to come after his
        // return.
        Until(() => All<VelkHuntHorseItemProp>().Count == 3);
        Click(PlaceOf(VelkTopWindowContent.instance.payBtn));
        Until(() => Current == "ui_win_pay");
        Settle();
        Strike(Key.Escape);
        Until(() => Current == "ui_win_hunthorse");
        Until(() => Shows("huntagain"));
        Assert.Equal(10, All<VelkHuntHorseItemProp>().Count);
    }

    [Theory]
    [InlineData("horse_dawan", true)]
    [InlineData("", false)]
    public void A_dot_leads_who_walks_to_the_stable_only_when_a_horse_is_free(string goods, bool isLit)
    {
        Begin(goods, "WuJiang");
        Assert.Equal(isLit, ((wujiangdetailVelkUIManager)UIController.instance.uiManager!).horseHit.Active);
    }

    [Fact]
    public void The_stall_still_opens_for_who_left_while_it_slid()
    {
        Begin("horse_dawan", "WuJiang", "horseBtn");
        // Clicked without waiting for things to settle, so that the next click comes while the
        // stall is still sliding.
        Click(PlaceOf(Find("horseHeadBtn")!));
        Click(PlaceOf(VelkTopWindowContent.instance.payBtn));
        Until(() => Current == "ui_win_pay");
        Settle();
        Strike(Key.Escape);
        Sight.Follow("horseHeadBtn");
        Assert.NotEmpty(All<VelkHorseItem>());
        // From now on a guide may point at what mounts them.
        Assert.True(UIController.instance.uiManager!.CallForGuide("ShowHintHorse", Find("EquiphorseBtn")!) is true);
    }

    [Fact]
    public void A_horse_is_mounted_raised_refined_and_taught()
    {
        Begin(
            "horse_chitu, horse_huangbiao, forage3*2, item_horse_xilianshi*3, item_horse_juanzhou, money_gold*300",
            "WuJiang",
            "horseBtn",
            "horseHeadBtn"
        );
        // His strength on foot, to be compared once he rides.
        int walking = Session.VelkGetWuJiang(ZhaoYun)!.Fight;
        Until(() => All<VelkHorseItem>().Count > 0);
        Tap(All<VelkHorseItem>()[0]);
        Sight.Follow("EquiphorseBtn", "eatHorseBtn", "eatfodderBtn", "HorseBreakUp", "shadowSuccess");
        Assert.Equal(("horse_chitu", 10, 1), (Ridden.horseName, Ridden.level, Ridden.breakLevel));
        Assert.True(Session.VelkGetWuJiang(ZhaoYun)!.Fight > walking);

        // Targets left over from a better horse are cut, and a run ends with its last stone.
        LocalPrefs.SetInt("lifequality", 9999);
        // Kept to show that refining only proposes values: they are unchanged after the run and
        // differ once he has agreed to them.
        var born = Ridden.AptitudeValues;
        Sight.Follow("ConicsesBtn", "quickconciseBtn");
        Assert.Contains("[ffdf7f]2600[e2c9b7]/2600[-]", All<Label>().Select(label => label.Text));
        Sight.Follow("sureBtn");
        Agree();
        Frames(30 * 8);
        // Three stones allow three rounds. The untouched 300 gold shows that the run stopped there
        // and didn't go on by paying.
        Assert.Equal((3, 300), (TimesSent("horseConcise"), Session.VelkPlayerInfo.gold));
        Assert.Equal(born, Ridden.AptitudeValues);
        Sight.Follow("TalentBtn");
        Agree();
        Assert.NotEqual(born, Ridden.AptitudeValues);

        // A roll has been paid for: before the horse goes, he is asked whether he wants it, and be it the next day.
        Sight.Follow("TalentBtn", "RefreshBtn");
        game.Skip(TimeSpan.FromDays(1));
        Sight.Follow("EquiphorseBtn");
        Agree();
        Agree();
        // The roll from the day before is taken, and the horse stays with its rider: the question
        // comes before the unloading.
        Assert.Equal((1, 0), (TimesSent("sureTalent"), TimesSent("unloadHorse")));
        int first = Ridden.horseTalent[0].talentId;
        Sight.Follow("TalentLock", "BatchRefreshBtn", "RefreshBtn");
        Frames(40);
        Tap(All<HorseTalentRefreshResultItem>()[1]);
        Sight.Follow("SureBtn");
        Agree();
        // The batch uses up the 300 gold. The locked talent is still the first one, although the
        // second result was chosen.
        Assert.Equal((2, 0, first), (TimesSent("sureTalent"), Session.VelkPlayerInfo.gold, Ridden.horseTalent[0].talentId));
    }

    [Fact]
    public void A_refused_refining_ends_the_run()
    {
        Begin("horse_chitu, item_horse_xilianshi*3", "WuJiang", "horseBtn", "horseHeadBtn");
        Until(() => All<VelkHorseItem>().Count > 0);
        Tap(All<VelkHorseItem>()[0]);
        LocalPrefs.SetInt("lifequality", 9999);
        Sight.Follow("EquiphorseBtn", "ConicsesBtn", "quickconciseBtn", "sureBtn");
        // Set only now, so the way here is played normally. Every request but the refining still
        // goes through, and that one comes back refused.
        game.Line = static (name, _, send) =>
        {
            if (name != "horseConcise")
                return send();
            var refused = new ServiceStage.Exchange(name, []);
            refused.Refuse(HttpBehaviour.ExceptionConst.unkownError);
            return refused;
        };
        Agree();
        game.Answer();
        // Long enough for further rounds to show themselves, as the stones for them are still
        // there.
        Frames(30 * 4);
        Assert.Empty(game.Warnings);
    }

    [Fact]
    public void The_bag_of_horses_calls_and_releases()
    {
        Begin("chip_horse_dawan*21", "Package", "Horse");
        All<UIPageTable>()[0].Check(2);
        Sight.Follow("compound");
        All<UIPageTable>()[0].Check(1);
        Sight.Follow("decompose", "SureDecomposeBtn");
        Assert.Equal((1, 1), (TimesSent("horseCompound"), TimesSent("horseDecompose")));
        // The horse put together from the chips is the one released, so every cell is empty again
        // at the end.
        Assert.All(All<VelkHorsePackageProp>(), cell => Assert.Empty(cell.VelkValue.horseName));
    }

    /// <summary>
    /// The first two rows have equal life and crit and a strong attack of the unsuited kind. The
    /// first horse gets C because its physical 599 counts and not its magic 2000; the second gets B
    /// for its magic 600, whatever its physical 2000. With nothing but zeros there is no grade at
    /// all.
    /// </summary>
    [Theory]
    [InlineData("horse_chitu", 1000, 599, 2000, 800, "C")]
    [InlineData("horse_jueying", 1000, 2000, 600, 800, "B")]
    [InlineData("horse_dilu", 2500, 2200, 2199, 2500, "S")]
    [InlineData("horse_dilu", 2800, 2900, 2900, 2800, "SSS")]
    [InlineData("horse_dilu", 0, 0, 0, 0, "")]
    public void A_grade_counts_the_attack_that_suits_the_horse(
        string kind,
        int life,
        int physical,
        int magic,
        int crit,
        string grade
    )
    {
        Enter();
        Assert.Equal(grade, HorseRecords.Grade(kind, life, physical, magic, crit));
    }
}
