/*
 * Plays the conquest through the client's own windows: presses, moves and keys are put in, frames
 * run on, and texts, hints, camera and purse are read back. A test starts with OpenMap, which
 * brings the server's player to a given number of won barriers before the map is opened. From
 * there controls are followed by name or tapped by place, and server state is reached through
 * game.Arrange and game.OnServer. The client is read through static members, while the PlayedGame
 * behind it belongs to one test and is disposed after it.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Server;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Conquest;

/// <summary>The conquest's windows with real clicks against the real server.</summary>
public sealed class ConquestScreenTests : IDisposable
{
    private const string ZhaoYun = "wujiang_zhaoyun";

    /// <summary>
    /// The language is fixed because the tests compare shown texts such as "Zhao Yun" word for
    /// word.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    /// <summary>
    /// Single throws unless exactly one map manager is in the world, so this can be read only while
    /// the map is there. It is looked up anew at each use, since a test may leave the map and open
    /// it again.
    /// </summary>
    private static ConquerVelkUIManager Map => World.All<ConquerVelkUIManager>().Single();
    private static Vector2 CameraPlace => Map.PlayerCamera!.Object.LocalPosition.AsVector2();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Dialogs are waited out twice, before the server state is changed and again after it, so that
    /// none lies over the map. The action in more runs after Advance, so it can overwrite what the
    /// wins brought, such as gold or attempts.
    /// </summary>
    private void OpenMap(int wins, Action<Call>? more = null)
    {
        Enter();
        Onlooker.Come();
        Settle();
        Until(() => !VelkUIDialog.instance.isDialoging);
        game.Arrange(c =>
        {
            ConquestHabits.Advance(c, wins);
            more?.Invoke(c);
        });
        Until(() => !VelkUIDialog.instance.isDialoging);
        ConquestHabits.OpenMap();
    }

    /// <summary>
    /// The frames between press, move and release show the client three separate steps; without
    /// them it might never see the pointer on its way.
    /// </summary>
    private static void Drag(Vector2 from, Vector2 by)
    {
        Input.Press(from);
        Frames(1);
        Input.Move(from + by);
        Frames(1);
        Input.Release(from + by);
        Frames(2);
    }

    private static void Tap(SceneObject control)
    {
        Click(PlaceOf(control));
        Settle();
    }

    /// <summary>
    /// Returns only when the barrier window is in front again, so that the texts checked next are
    /// not those of the fight's end.
    /// </summary>
    private static void LeaveEndWindow()
    {
        Tap(Controls.InReach().First(control => control.Object.Name == "Sure").Object);
        Until(() => Current == "ui_win_ConquerBarrier");
        Settle();
    }

    [Fact]
    public void The_last_barrier_is_lost_bought_again_and_won_and_the_state_is_celebrated_governed_and_taxed()
    {
        OpenMap(
            ConquestBarrier.OfState - 1,
            c =>
            {
                // With all 8 attempts used the challenge must first be bought: 25 gold less a
                // price of 20 leaves the 5 checked below.
                new Attempts(c, "conquest", 8).Use(8);
                c.Player.Goods[Purse.Gold] = 25;
            }
        );
        ConquestHabits.EnterCity();
        Sight.Follow("Barrier1");
        Assert.Equal(ScreenStage.Text("conquerBarrier_isPass"), ScreenStage.Hint);
        Sight.Follow("Barrier4", "TiaoZhan");
        Agree();
        Settle();
        Assert.Equal(5, Session.VelkPlayerInfo.gold);

        Press("TiaoZhan");
        ConquestHabits.EndFight(Soldier.CampType.Red);
        LeaveEndWindow();
        // The left number is what remains, as the map shows 0/8 when 8 are used. One attempt is
        // therefore left for the second fight.
        Assert.Contains("1/8", FrontTexts);
        Sight.Follow("Barrier4", "ZhenRong");
        Press("FightBtn");
        ConquestHabits.EndFight(Soldier.CampType.Black);
        LeaveEndWindow();
        Assert.Contains("Zhuo has fallen!", FrontTexts);

        Sight.Follow("SureshowBtn");
        Assert.Contains("Conquest of Youzhou", FrontTexts);
        // The reward must not be offered yet; it comes only after SureshowBtn has been followed
        // once more.
        Assert.False(Shows("GetReward"));
        Sight.Follow("SureshowBtn", "GetReward");
        Assert.Equal(20, Session.VelkPlayerInfo.zl);
        Sight.Follow("Seat3");
        Tap(Front.GetBelow<VelkCityManagerItem>(inactive: false)[0].Object);
        Assert.Equal("ui_win_conquer", Current);
        Assert.Equal(2, FrontTexts.Count(text => text == "Zhao Yun"));

        Sight.Follow("StateRewardBtn", "StateAward");
        Assert.Equal(ScreenStage.Text("conquerReward_GetAwardAll"), ScreenStage.Hint);
        Sight.Follow("CityAward");
        // The 5 gold left from the purchase and 10 from the city make 15.
        Assert.Equal(15, Session.VelkPlayerInfo.gold);
        Strike(Key.Escape);
        Sight.Follow("close", "ZhengZhan");
        ConquestHabits.AwaitMap();
        Sight.Follow("StateRewardBtn");
        // The last CityAward in reach belongs to Ye, which is not taken yet: instead of paying,
        // the tap gives a hint and opens the barriers there.
        Tap(Controls.InReach().Last(control => control.Object.Name == "CityAward").Object);
        Assert.Equal(("ui_win_ConquerBarrier", "Take Ye First"), (Current, ScreenStage.Hint));
        Assert.Contains("Ye Outpost", FrontTexts);
        // The map has been opened twice by now, yet this request went out once.
        Assert.Single(game.Sent, "reqZlzyConfig");
    }

    [Fact]
    public void A_new_day_on_the_map_brings_new_marches_and_a_governor_is_not_sent_where_he_is()
    {
        OpenMap(
            3 * ConquestBarrier.OfState,
            c =>
            {
                new Attempts(c, "conquest", 8).Use(8);
                c.Give("wujiang_sunshangxiang", 1);
                // City 5 is Ye, the first seat of the second land, so he already governs the place
                // that is visited below.
                c.Player.Conquest.Governors[5] = "wujiang_sunshangxiang";
            }
        );
        Assert.Contains("0/8", FrontTexts);
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Contains("8/8", FrontTexts);

        Sight.Follow("Land2", "Seat1");
        // Choosing the city he already holds must leave the appointment window open with a hint.
        // In the first test the same kind of tap appoints and leads back to ui_win_conquer.
        Tap(Front.GetBelow<VelkCityManagerItem>(inactive: false).First(cell => cell.VelkValue.citySid == 5).Object);
        Assert.Equal(("ui_win_ConquerAppointTitle", "Governor of Ye"), (Current, ScreenStage.Hint));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void What_is_grabbed_stays_under_the_pointer_a_drag_chooses_nothing_and_wheel_and_fingers_zoom(int width, int height)
    {
        OpenMap(3 * ConquestBarrier.OfState);
        Screen.Resize(width, height);
        Frames(1);
        var neighbour = Find("Land2")!;
        var from = PlaceOf(neighbour);
        var by = new Vector2(120, -90);
        Drag(from, by);
        Assert.InRange(Vector2.Distance(from + by, PlaceOf(neighbour)), 0, 0.5f);
        // With three states won the map stands at the fourth. The drag began on Land2 and carried
        // it along, so a release taken for a click would have chosen that land.
        Assert.Equal(4, Map.currentStateID);

        var still = CameraPlace;
        // A drag that begins on a button belongs to the button and must not move the map.
        Drag(PlaceOf(Find("RankBtn")!), new(0, 200));
        Assert.Equal(still, CameraPlace);
        Drag(from + by, new(-3000, 50));
        // However far the 3000 pixels reach, the camera ends at a place that grows with the width:
        // 650 at 1280, 1300 at 2560. Its height stays, though the pointer also moves by 50.
        Assert.Equal(new(650 * width / 1280f, still.Y), CameraPlace);

        Input.Move(new(width / 2, height / 2));
        Input.Scroll(-20);
        Frames(15);
        Assert.Equal(510 * Screen.Scale, Map.PlayerCamera!.OrthoSize);
        Input.Press(new(600, 400));
        Input.Press(new(700, 400), touch: 1);
        Frames(1);
        Input.Move(new(580, 400));
        Input.Move(new(720, 400), touch: 1);
        Frames(15);
        // Each finger moves 20 outward, so the gap grows from 100 to 140. At 3 for each of the 20,
        // the view shrinks by 60, from 510 to 450 times the scale.
        Assert.Equal((510 - 20 * 3) * Screen.Scale, Map.PlayerCamera.OrthoSize);
    }

    [Fact]
    public void A_click_near_a_border_goes_to_the_land_that_is_painted_there_and_no_drag_reaches_the_map_under_a_window()
    {
        OpenMap(ConquestBarrier.OfState);
        // In Jizhou, though inside the rectangle of Youzhou's picture; then the other way round.
        Vector2 OnScreen(float x, float y) => Map.PlayerCamera!.ToScreen(new(x, y, 0)).AsVector2();
        Assert.Equal("Land2", Pointer.At(OnScreen(425, 660))!.Name);
        Assert.Equal("Land1", Pointer.At(OnScreen(660, 690))!.Name);
        Click(OnScreen(50, 600));
        Assert.Equal(ScreenStage.Text("conquerState_Locked"), ScreenStage.Hint);

        Sight.Follow("ManagerCenter", "States");
        ConquestHabits.AwaitMap();
        var still = CameraPlace;
        // The drag crosses the open window, so neither the chosen state nor the camera beneath may
        // change.
        Drag(new(640, 400), new(100, 100));
        Assert.Equal((1, still), (Map.currentStateID, CameraPlace));
        Strike(Key.Escape);
        ConquestHabits.AwaitMap();
        Assert.True(Shows("GetReward"));
    }

    [Fact]
    public void A_promotion_and_an_appointment_show_in_the_totals_and_on_the_generals_page()
    {
        OpenMap(ConquestBarrier.OfState, c => c.Give(Purse.Tokens + ZhaoYun, 7));
        int power = Session.FormationFight;
        Sight.Follow("ManagerCenter", "levelUp");
        Frames(20);
        Assert.Contains("Captain", FrontTexts);
        Assert.True(Session.FormationFight > power);
        Sight.Follow("shadowSuccess");
        // Seven tokens less the 5 for the promotion leave 2, and the next one asks for 10. The
        // count stands in two places, and both must be renewed.
        Assert.Equal(2, FrontTexts.Count(text => text == "2/10"));
        Assert.Contains("8", FrontTexts);
        Assert.False(Shows("levelUp"));

        Sight.Follow("States", "Seat2");
        Tap(Front.GetBelow<VelkCityManagerItem>(inactive: false)[0].Object);
        Frames(20);
        Assert.Contains("1%", FrontTexts);
        Sight.Follow("Titles");
        Assert.Contains("Governor of Beiping", FrontTexts);
        Input.Press(PlaceOf(Find("WujiangDetail")!));
        Frames(2);
        Assert.Contains(ScreenStage.Text("conquest_titleTip"), FrontTexts);
        // The tip is shown only while the press is held, so it is checked before the release and
        // again after it.
        Input.Release(default);
        Frames(2);
        Assert.DoesNotContain(ScreenStage.Text("conquest_titleTip"), FrontTexts);
    }

    [Fact]
    public void Another_generals_promotion_and_his_office_reach_what_the_client_holds_of_everybody()
    {
        const string LvBu = "wujiang_lvbu";
        OpenMap(
            ConquestBarrier.OfState,
            c =>
            {
                c.Give([new Goods(LvBu, 1), new(Purse.Tokens + LvBu, 25)]);
                c.Player.Conquest.Titles[LvBu] = 5;
            }
        );
        Sight.Follow("ManagerCenter", "Faction3");
        ChangesZhaoYun(() => Sight.Follow("levelUp"));
        Sight.Follow("shadowSuccess", "States", "Seat1");
        ChangesZhaoYun(() => Tap(Front.GetBelow<VelkCityManagerItem>(inactive: false)[0].Object));

        // Compares the encoded details of a general who is not touched by the act himself. They
        // must differ from before, or the act had no effect on him, and must equal what the server
        // works out now, or the client kept stale values.
        void ChangesZhaoYun(Action act)
        {
            byte[] before = Wire.Encode(Session.VelkGetWuJiangDetail(ZhaoYun)!.detail);
            act();
            byte[] now = game.OnServer(c => Wire.Encode(c.Detail(c.Player.General(ZhaoYun)!).detail));
            Assert.NotEqual(before, now);
            Assert.Equal(now, Wire.Encode(Session.VelkGetWuJiangDetail(ZhaoYun)!.detail));
        }
    }

    [Fact]
    public void The_guide_to_a_generals_tokens_leads_to_the_patrol_the_store_and_his_city_and_what_he_brings_back_counts()
    {
        // Zhao Yun holds the last city of the second state.
        OpenMap(2 * ConquestBarrier.OfState - 1);
        Sight.Follow("ManagerCenter");
        Choose("Patrol the Realm");
        Sight.Follow("TiaoZhan");
        ComeBackFrom("ui_win_ConquerLookFor", "2/5");
        Choose("Conquest Store");
        ComeBackFrom("ui_win_store", "4/5");
        Choose("The conquest of Changshan");
        Sight.Follow("TiaoZhan");
        ConquestHabits.AwaitMap();
        ConquestHabits.EnterCity();
        Assert.Contains("Changshan", FrontTexts);

        // Opens the guide, finds the one label holding the text, then climbs to its guide item to
        // tap the hit area there, since the label itself need not take clicks. Single fails if two
        // lines match.
        void Choose(string text)
        {
            Sight.Follow("GetJianglingBtn");
            var line = Front.GetBelow<Label>(inactive: false).Single(label => label.Text.Contains(text));
            Tap(line.Object.GetAbove<VelkdropGuideItem>()!.Object.GetBelow<HitArea>()[0].Object);
        }

        // The tokens are given on the server while the other window is in front, so the page
        // beneath must show the new count when it is uncovered: 0 + 2 gives 2/5, then 4/5. One
        // CloseBtn must remain, that of the page returned to.
        void ComeBackFrom(string window, string tokens)
        {
            Until(() => Current == window);
            Settle();
            game.OnServer(c => c.Give(Purse.Tokens + ZhaoYun, 2));
            Sight.Follow("CloseBtn");
            Assert.Equal(2, FrontTexts.Count(text => text == tokens));
            Assert.True(Shows("CloseBtn"));
        }
    }

    [Fact]
    public void Audiences_follow_one_another_and_an_answered_question_leaves_the_road()
    {
        OpenMap(0, c => c.Give(Purse.Gold, 60));
        Sight.Follow("VisitBtn");
        Press("GoldLookForBtn");
        Until(() => Shows("Hurry"));
        // Under the dragon Escape brings the gifts, not the question whether to quit.
        Strike(Key.Escape);
        Until(() => Shows("RewardSure"));
        Settle();
        Press("Again");
        Settle();
        Assert.Contains("Left today: 1/3", FrontTexts);
        Sight.Follow("RewardSure");

        var question = World.All<VelkrandomEventItemPro>().First(marker => marker.val.questionID > 0);
        // Kept before the tap, because the number of the answer is worked out from it afterwards.
        var asked = question.val;
        Tap(question.Object);
        // The remainder picks one of four buttons: a questionID of 6 gives 6 % 4 + 1, which is
        // Answer3.
        Sight.Follow($"Answer{asked.questionID % 4 + 1}");
        Assert.Contains("x3", FrontTexts);
        Strike(Key.Escape);
        Assert.Equal(2, Front.GetBelow<VelkrandomEventItemPro>(inactive: false).Count);
    }

    [Fact]
    public void A_patrol_runs_out_on_the_screen_also_after_a_visit_to_the_till()
    {
        // One item for Hurry10 and none for Hurry5, so the first is refused with a hint and the
        // second can be used.
        OpenMap(0, c => c.Give([new Goods(Purse.Silver, 10_000), new("item_xiaohao_jiasu10", 1)]));
        Sight.Follow("VisitBtn", "SliverLookForBtn", "SliverLookForBtn", "Hurry5");
        Assert.Equal(ScreenStage.Text("conquerVisit_jiasu5LingpaiNotEnough"), ScreenStage.Hint);
        Sight.Follow("Hurry10");
        Assert.Contains("116 gold", FrontTexts);
        VelkTopWindowContent.instance.AddGold(null);
        Sight.Follow();
        Strike(Key.Escape);
        Until(() => Current == "ui_win_ConquerLookFor");
        Settle();
        // The patrol window was covered by the till and uncovered again. Claim must appear in it
        // by the passing of time alone, without its being reopened.
        game.Pass(TimeSpan.FromHours(14));
        Until(() => FrontTexts.Contains("Claim"));
        Sight.Follow("SliverLookForBtn");
        Assert.Equal(200, Session.VelkPlayerInfo.zl);
    }
}
