/*
 * Plays through the screens that hand out generals: the draw of ten, the summoning, the posters,
 * the show of skills and the sworn bond. Most tests begin with Play, which changes the player
 * before the walk home, and then press controls by name and compare the windows with Session and
 * with the requests in game.Sent. Session and UIController.instance are static, so a test reads
 * them only after the game has been entered. The two theories at the end call a static calculation
 * directly and start no game.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Generals;

public sealed class RecruitTests
{
    /// <summary>
    /// Looked up anew at every use, so it gives the instance of the game now running and not one
    /// kept from an earlier test.
    /// </summary>
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>
    /// The order counts: the player is arranged after Enter and before the walk home, so a test
    /// starts at home with its goods in place. The caller owns the returned game and disposes of
    /// it.
    /// </summary>
    private static PlayedGame Play(Action<Call> prepare)
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        Enter();
        game.Arrange(prepare);
        new Walker(game).GoHome();
        return game;
    }

    /// <summary>
    /// The place is taken once, before the first click, so the second lands on the same spot even
    /// if the first has already hidden the control or opened a window over it.
    /// </summary>
    private static void DoubleClick(string control)
    {
        Until(() => Shows(control));
        var at = PlaceOf(Find(control)!);
        Click(at);
        Click(at);
    }

    [Fact]
    public void A_double_click_pays_for_ten_once_and_impatient_taps_lose_no_general()
    {
        using var game = Play(c =>
        {
            // At 900 for ten draws, 5000 would pay for a second round too. A double payment would
            // therefore show in the balance and not be turned away for want of gold.
            c.Give(Purse.Gold, 5000);
            c.Player.Draws.GoldTens = 0;
        });
        Sight.Follow("DianJiang");
        // Kept in a variable because uiManager changes to the reveal while a general is shown, and
        // the loop below has to ask the draw window itself.
        var draw = (lookforVelkUIManager)UIController.instance.uiManager!;
        int gold = Session.VelkPlayerInfo.gold;
        var before = Session.GetAllWuJiangNames();

        DoubleClick("lookforten");
        HashSet<string> welcomed = [];
        // The condition does the playing as well: each poll notes who is on the screen, looks
        // whether the draw is over, and otherwise strikes one key. The name is read before the
        // key, which might close the reveal.
        Until(
            () =>
            {
                // They might name somebody before he has stepped forward.
                Assert.True(VelkSysNoticeView.NewsMustWait, $"The news run in {Current}.");
                if (UIController.instance.uiManager is ShowWujiangVelkUIManager reveal)
                    welcomed.Add(reveal.wuJiang.Text);
                // Tested before the key is struck, so no key is sent once the scrolls are back.
                if (draw.ShowHint(draw.Object))
                    return true;
                Strike(Current == "ui_win_lookfor" ? Key.Enter : Key.Escape);
                return false;
            },
            "the scrolls are back"
        );

        Assert.Single(game.Sent, "DoLookFor");
        Assert.Equal(gold - 900, Session.VelkPlayerInfo.gold);
        // Needed beside the next check, since Assert.All passes on an empty list, which is what a
        // draw without new generals would leave.
        Assert.NotEmpty(welcomed);
        // Only names that were not owned before are looked for, and session names are turned into
        // titles because the reveal shows titles.
        Assert.All(
            Session.GetAllWuJiangNames().Except(before),
            general => Assert.Contains(ActorTable.TitleOf(general), welcomed)
        );
    }

    [Fact]
    public void A_summoned_general_is_welcomed_and_then_stands_among_the_owned()
    {
        const string General = "wujiang_zuoci";
        using var game = Play(c =>
        {
            // He has to be missing from the owned and from the formation, or there would be
            // nothing to summon. His souls are kept under a key made of a prefix and his name.
            c.Player.Generals.RemoveAll(general => general.Name == General);
            c.Player.Formation.Remove(General);
            c.Give([new("wujiang_huatuo", 1), new(Purse.Souls + General, 80)]);
        });
        Sight.Follow("ZhaoXiang");
        var summon = (summonVelkUIManager)UIController.instance.uiManager!;
        DoubleClick("SummonBtn");
        Until(() => Current == ShowWujiangVelkUIManager.WindowName);
        // Nothing lies over him until the player goes on: then he hears of the bond, and is back without another step.
        Frames(300);
        Assert.Equal(ShowWujiangVelkUIManager.WindowName, Current);
        Sight.Follow("CloseBtn");
        Assert.Equal("ui_win_destinyunlock", Current);
        Sight.Follow("close");
        // Compares references: closing has to lead back to the very window he was summoned from,
        // not to a new one of the same kind.
        Assert.Same(summon, UIController.instance.uiManager);

        Assert.Single(game.Sent, "SummonWuJiang");
        Assert.True(Session.VelkIsWuJiang(General));
        Assert.Equal(ActorTable.TitleOf(General), summon.wuJiangName.Text);
        Assert.True(summon.obj is { Active: true } && Shows("ShowSkillBtn") && !Shows("SummonBtn"));
    }

    /// <summary>The poster of an event and the gift for the first top-up both promise a general.</summary>
    [Theory]
    [InlineData(false, "wujiang_zhouyu", "神将降临")]
    [InlineData(true, "soul_wujiang_zhouyu", "神将再现")]
    public void A_general_is_promised_in_person_only_to_who_lacks_him(bool isOwned, string prize, string poster)
    {
        const string Gifted = "wujiang_zhouyu",
            Featured = "wujiang_lvbu";
        using var game = Play(c =>
        {
            // Both are removed first whatever the save holds, so false means that neither is owned
            // and true that both are. For an owner the prize changes from wujiang_zhouyu to
            // soul_wujiang_zhouyu.
            c.Player.Generals.RemoveAll(general => general.Name is Gifted or Featured);
            if (isOwned)
                c.Give([new(Gifted, 1), new(Featured, 1)]);
        });

        Show(firstpaygiftVelkUIManager.With(static () => { }));
        Settle();
        Assert.Equal(prize, UIController.instance.uiManager!.Object.GetBelow<VelkReceivedItemProp>()[0].VelkValue.itemName);
        Sight.Follow("CloseBtn");

        Show(showlimitwujiangVelkUIManager.With(Featured, 0));
        Settle();
        Assert.Equal(poster, ((showlimitwujiangVelkUIManager)UIController.instance.uiManager!).heading.Text);
    }

    [Fact]
    public void The_great_general_leaves_with_his_event_but_not_before_the_last_draw_has_been_seen()
    {
        using var game = Play(c => c.Give(Purse.Gold, 5000));
        RewardHabits.Visit(game, Occasion.LimitedGeneral, "LimitWuJiang");
        Sight.Follow("LimitWuJiangBtn");
        Until(() => Shows("Continue") || Current == ShowWujiangVelkUIManager.WindowName);
        // The four days pass while the draw is still on the screen, so the event ends under an
        // open window.
        game.Skip(TimeSpan.FromDays(4));
        Frames(60);
        // Continue is looked for first, so no Escape is sent once it shows. The loop also ends
        // when Keyboard.Escape returns false.
        while (!Shows("Continue") && Keyboard.Escape())
            Settle();
        Press("Continue");
        Until(() => Current == MainWindow);
    }

    [Fact]
    public void Every_general_shows_his_three_skills_and_casts_the_first()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        Enter();
        Sight.Follow("ZhaoXiang");
        // Names are gathered and checked after the loop, so one run tells of all the generals who
        // did not cast.
        List<string> idle = [];
        foreach (string general in Session.VelkSysInfo.showWuJiangs)
        {
            var summon = UIController.instance.uiManager!;
            summon.VelkShowWindowWithOthersHide(summon.Object, showskillVelkUIManager.With(general), true, null);
            Until(() => Current == "ui_win_showskill");
            bool Casts() => World.All<Soldier>().Any(unit => unit.Object.Name == general && unit.IsMainSkillRunning);
            // Steps one frame at a time, up to 450, because the skill counts only while it is
            // running and a longer step could pass over it.
            for (int frame = 0; frame < 450 && !Casts(); frame++)
                Frames(1);
            if (!Casts())
                idle.Add(general);
            foreach (string skill in (string[])["AutoSkill1", "AutoSkill2"])
            {
                Press(skill);
                Frames(45);
            }
            Sight.Follow("CloseBtn");
            Assert.DoesNotContain(World.All<Soldier>(), unit => unit.Object.Active);
        }
        Assert.Empty(idle);
    }

    [Fact]
    public void Gifts_lead_to_the_oath_and_talks_to_a_chapter_of_his_life()
    {
        const string General = "wujiang_zhaoyun";
        using var game = Play(c =>
        {
            c.Player.General(General)!.Bond = new();
            c.Player.Attempts = new();
            // ToList copies the keys first, so the loop does not walk the collection it removes
            // from.
            foreach (string gift in c.Player.Goods.Keys.Where(name => name.StartsWith("gift_")).ToList())
                c.Player.Goods.Remove(gift);
            c.Give("gift_bing3", 5);
        });
        var main = UIController.instance.uiManager!;
        main.VelkChangeWindow(main.Object, wujiangdetailVelkUIManager.With(General), true, null);
        Sight.Follow(
            "Favorability_Btn",
            "Gift_Btn",
            "NumCount",
            "9",
            "queding",
            "confirmUse",
            "background",
            "Favorability_Btn",
            "SureSworn_Btn"
        );
        // Nine were typed with five in the bag, and three are left: two were used.
        Assert.Equal(3, Session.VelkGetPackageItemNum("gift_bing3"));

        Until(() => Shows("Sworn_Btn"));
        Sight.Follow("Sworn_Btn", "Gift", "MaxCount", "confirmUse", "CloseBtn");
        var sworn = (SwornVelkUIManager)UIController.instance.uiManager!;
        // Waits for the words to appear before waiting for the celebration to end, as the second
        // wait alone could pass before it had begun.
        Until(() => sworn.celebrationWords.Active);
        Until(() => !sworn.celebration.Active);
        Assert.Equal("11", sworn.level.Text);

        int gold = Session.VelkPlayerInfo.gold;
        // Single also demands that exactly one chapter can be claimed at this point.
        var chapter = sworn.Object.GetBelow<BiographyItem>().Single(cell => cell.VelkValue.status == BiographyItem.Claimable);
        Click(PlaceOf(chapter.Object));
        Settle();
        Assert.Equal(gold + 30, Session.VelkPlayerInfo.gold);
        Assert.Single(sworn.Object.GetBelow<BiographyItem>(), cell => cell.story.Text != "");
    }

    [Theory]
    [InlineData(30, 0.027f)]
    [InlineData(250, 0.355f)]
    [InlineData(900, 1)]
    public void The_bar_of_chests_runs_evenly_from_one_to_the_next(int draws, float filled)
    {
        // The chests stand at 100, 200 and so on to 600. With 250 draws the first two are reached
        // and the bar ends midway between the second and third; 900 lies beyond the last and fills
        // it.
        List<VelkBoxRewardItem> chests =
        [
            .. Enumerable
                .Range(1, 6)
                .Select(n => new VelkBoxRewardItem { needCount = 100 * n, status = draws >= 100 * n ? 1 : 0 }),
        ];
        Assert.Equal(filled, limitwujiangVelkUIManager.ProgressOf(chests, draws), 4);
    }

    /// <summary>
    /// The figures agree with counting the fifths of the full value, each rounded down, that favour
    /// has reached. For 3 these are 0, 1, 1, 2 and 3, so 0 reaches one of them and 1 reaches three.
    /// </summary>
    [Theory]
    [InlineData(19, 100, 0)]
    [InlineData(20, 100, 1)]
    [InlineData(99, 100, 4)]
    [InlineData(100, 100, 5)]
    [InlineData(0, 3, 1)]
    [InlineData(1, 3, 3)]
    public void Favour_has_five_stages_and_a_full_one(int favour, int full, int stage) =>
        Assert.Equal(stage, SwornHelper.GetBeforeSwornResultInfo(new() { curDegree = favour, maxDegree = full }));
}
