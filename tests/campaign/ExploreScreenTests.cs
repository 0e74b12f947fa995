/*
 * Plays exploration through the real windows of a game that runs with its own server, from a saved
 * player of day 7. The first test follows one trip by clicks and keys, from the choice of the
 * party to the payment, and then two visits. The second talks to the session directly and closes
 * the game in between, to see what outlives it. Requests take effect over some frames, so Settle,
 * Until or Frames stand between an action and its check.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Campaign;

public sealed class ExploreScreenTests
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    private static IEnumerable<T> Shown<T>()
        where T : Component => UIController.instance.uiManager!.Object.GetBelow<T>(inactive: false);

    /// <summary>
    /// Counts the entries that the diary list holds as data, not the rows on screen. Single fails
    /// unless exactly one such list is shown.
    /// </summary>
    private static int Told => Shown<VelkExploreEventList>().Single().VelkData!.Length;

    [Fact]
    public void A_party_of_three_sets_out_tells_its_events_in_time_and_comes_home_over_night()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        Session.VelkGetExploreReward(null, null);
        Settle();
        // The server's points and the session's level are two copies, and the windows read the
        // session, so both are set.
        game.OnServer(c => c.Player.Shop.VipPoints = c.Rules.Data["srv_vip"]["9"].Int("gold"));
        Session.VelkPlayerInfo.VipLevel = 9;
        Sight.Follow("Explore");
        Strike(Key.Escape);
        Sight.Follow("AddWuJiang1", "FightBtn");
        Assert.Equal("ui_win_exploreformation", Current);
        // Four are clicked, yet the trip below has three journeys. The list is copied first
        // because clicks may change what is shown while it is walked.
        foreach (var row in Shown<VelkFormationWuJiangItem>().Take(4).ToList())
        {
            Click(PlaceOf(row.Object));
            Settle();
        }
        Sight.Follow("FightBtn", "Grade2");
        Assert.Equal("ui_win_explore", Current);
        Assert.Equal(3, Session.GetExploreResp().items.Count);

        // The departure, and the first event of each.
        game.Pass(TimeSpan.FromSeconds(30));
        Until(() => Told >= 4);
        Frames(90);
        var events = Session.GetExploreResp().items.SelectMany(journey => journey.results).ToList();
        // At least four: the departure and one event for each of three travellers. The upper bound
        // allows 40 seconds instead of 30, because time runs on during the frames that were waited
        // for.
        Assert.InRange(Told, 4, events.Count(happened => happened.seconds < 40));
        // The markers are kept in a list, so that the same objects can be checked again once the
        // trip is over and they are hidden.
        var markers = Shown<VelkExploreAddWuJiangProp>().Select(slot => slot.mapWuJiangObj).ToList();
        Assert.All(markers, marker => Assert.True(marker.Active));
        Assert.Equal(3, markers.DistinctBy(marker => marker.LocalPosition).Count());

        game.Skip(TimeSpan.FromDays(1));
        Until(() => Shows("ExploreBtn"));
        Settle();
        Assert.All(markers, marker => Assert.False(marker.Active));
        Sight.Follow("CloseBtn", "Explore");
        Assert.Equal(events.Count, Told);
        var diary = Shown<VelkExploreEventList>().Single();
        // The last entry can be touched only if the list has scrolled down to its end.
        Assert.True(CanTouch(diary.VelkFindObjOfVal(diary.VelkData![^1])!));
        long silver = Session.VelkPlayerInfo.silver;
        Sight.Follow("ExploreBtn");
        Assert.Equal(
            events.Where(happened => happened.rewardName == "money_silver").Sum(happened => happened.rewardCount),
            Session.VelkPlayerInfo.silver - silver
        );
        Assert.Equal(0, Told);

        // Who strikes Escape while the gifts of a visit still appear means them, and not the whole game.
        game.Arrange(c => c.Player.Explore.FreeVisitAt = 0);
        new Walker(game).GoHome();
        Sight.Follow("Explore");
        Press("VisitBtn");
        Until(() => Shown<VelkRewardItemProp>().Any());
        Strike(Key.Escape);
        Assert.False(VelkAlertView.instance is { VelkOpened: true });
        Until(() => CanTouch(Find("VisitClose")!));
        Strike(Key.Escape);
        Settle();
        Assert.Empty(Shown<VelkRewardItemProp>());

        // The next visit costs gold, and the question can be seen and answered.
        int gold = Session.VelkPlayerInfo.gold;
        Press("VisitBtn");
        Settle();
        Sight.Answer(yes: true);
        Until(() => Shown<VelkRewardItemProp>().Any());
        Assert.Equal(gold - 50, Session.VelkPlayerInfo.gold);
    }

    [Fact]
    public void A_trip_and_the_wait_for_a_visit_go_on_while_the_game_is_closed()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        Enter();
        Session.VelkGetExploreReward(null, null);
        Session.VelkChangeExploreLevelId(1, null, null);
        Session.VelkStartExplore(1, [Session.BattleFormation.wuJiangs[0]], null, null);
        game.OnServer(c => c.Player.Explore.FreeVisitAt = 0);
        Session.VelkExploreVisit(null, null);
        Settle();
        byte[] diary = Wire.Encode(Session.GetExploreResp().items.Single());
        long untilFree = Session.GetExploreResp().nextFreeTime;

        Reopen(TimeSpan.FromHours(1));
        var trip = Session.GetExploreResp();
        Assert.Equal(diary, Wire.Encode(trip.items.Single()));
        Assert.Equal((1, false), (Session.exploreCache.resp.levelId, Session.VelkHasExplore));
        // Grade 1 lasts two hours, so after one about 60 minutes are left. Both times are what
        // remains, in milliseconds, and so shrink while the game is closed.
        Assert.InRange(trip.leaveTime / 60_000.0, 59, 60);
        Assert.InRange((untilFree - trip.nextFreeTime) / 60_000.0, 59, 61);

        Reopen(TimeSpan.FromHours(1));
        Assert.True(Session.VelkHasExplore);
        Session.VelkGetExploreReward(null, null);
        Settle();
        // Reopening without any delay shows that the collection itself was saved: status 0 means
        // no trip.
        Reopen(TimeSpan.Zero);
        Assert.Equal(0, Session.GetExploreResp().status);

        // The time moves while neither game nor server runs. The server has to start before the
        // game opens and enters.
        void Reopen(TimeSpan later)
        {
            game.Close();
            game.Time.Add(later);
            game.StartServer();
            game.Open();
            Enter();
        }
    }
}
