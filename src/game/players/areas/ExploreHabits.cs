/*
 * Sends a party of generals exploring, collects what it brings home and pays the free visits.
 * Claim does this for a lasting player, with SetOut choosing chapter, grade and party. The tour's
 * methods bring about a wanted moment of a trip: BringHome ends a trip under way, Await moves the
 * clock and reloads the state, and Arrive opens the screen. Both sides share Party and
 * LongestGrade, and both read the exploration state held by Session, which is why it is loaded
 * again after a wait.
 */
using Banners.Client;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class ExploreHabits : Habits
{
    private const int Grades = 3,
        Places = 3;

    private static readonly TimeSpan longestTrip = TimeSpan.FromHours(8);

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_explore", game => FromHome(game)),
            new("ui_win_explore.chapters", game => FromHome(game, "CurrentDaguan")),
            new("ui_win_explore.road", game => OnTheRoad(game, TimeSpan.FromMinutes(100))),
            new("ui_win_explore.back", game => OnTheRoad(game, longestTrip)),
            new("ui_win_explore.gate", game => WithThree(game, TimeSpan.FromSeconds(1))) { Staged = true },
            new("ui_win_explore.three", game => WithThree(game, TimeSpan.FromMinutes(100))) { Staged = true },
            new("ui_win_explore.visit", Visit),
            new("ui_win_exploreformation", game => FromHome(game, "AddWuJiang1")),
            new("ui_win_exploregrade", WithParty),
        ];

    /// <summary>A grade that is locked says so itself, and takes no click.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_exploregrade/Grade2", "ui_win_exploregrade/Grade3"];

    /// <summary>He pays the free visit, and keeps his weakest fighters on the longest road of the newest chapter.</summary>
    public override void Claim(SteadyPlayer player)
    {
        var rules = Session.VelkSysInfo;
        if (!Features.Explore.IsOpen)
            return;
        // The checks below read the state that this request loads. The reward comes before the
        // status check, so a party that has just come home can leave again in the same round.
        player.Do(() => Session.VelkLoadExploreResp(null, null));
        if (Session.VelkHasExplore)
            player.Do(() => Session.VelkGetExploreReward(null, null));
        if (Session.GetExploreResp().status == 0)
            SetOut(player);
        if (Session.GetExploreResp().nextFreeTime <= 0)
            player.Do(() => Session.VelkExploreVisit(null, null));
    }

    private static void SetOut(SteadyPlayer player)
    {
        // Levels are counted from 0, so four unlocked chapters of difficulty 0 give level 3. This
        // relies on the unlocked ones standing first and without gaps.
        int newest = Session.VelkgetPVEDaGuans().Count(chapter => chapter is { difficulty: 0, locked: false }) - 1;
        if (newest != Session.exploreCache.resp.levelId)
            player.Do(() => Session.VelkChangeExploreLevelId(newest, null, null));
        // The chapter is changed before this, because the start request names only the grade and
        // the party.
        player.Do(() => Session.VelkStartExplore(LongestGrade, Party(), null, null));
    }

    /// <summary>
    /// Tests grades 1 to 3 and takes the highest open one: with 1 and 2 open it is 2. At least one
    /// must be open, as Last throws on an empty sequence.
    /// </summary>
    private static int LongestGrade => Enumerable.Range(1, Grades).Last(VelkExploreGradeItemProp.IsOpen);

    /// <summary>
    /// Members of the formation come first, and among them the lowest levels; others fill up only
    /// when the formation is too small. With two places open and a formation at levels 20, 35 and
    /// 28, those at 20 and 28 go.
    /// </summary>
    private static List<string> Party() =>
        [
            .. Session
                .VelkGetAllWuJiangs()
                .OrderByDescending(general => Session.BattleFormation.wuJiangs.Contains(general.name))
                .ThenBy(general => general.level)
                .Take(Enumerable.Range(1, Places).Count(VelkExploreAddWuJiangProp.IsOpen))
                .Select(general => general.name),
        ];

    // ---- the tourist's ways ----

    private static void BringHome(PlayedGame game)
    {
        // Status 0 means that no party is out, so there is nothing to wait for or to collect.
        if (Session.GetExploreResp().status == 0)
            return;
        Await(game, TimeSpan.FromMilliseconds(Session.GetExploreResp().leaveTime));
        Session.VelkGetExploreReward(null, null);
        Settle();
    }

    /// <summary>
    /// A wait of zero or less skips no time, but the state is loaded all the same, so callers can
    /// count on a fresh one.
    /// </summary>
    private static void Await(PlayedGame game, TimeSpan time)
    {
        if (time > TimeSpan.Zero)
            game.Skip(time);
        Settle();
        Session.VelkLoadExploreResp(null, null);
        Settle();
    }

    private static void Arrive(params string[] controls)
    {
        // He has been greeted before.
        LocalPlayerData.SetBool($"RuleDialog_{(int)VelkERuleDialogType.Explore}", false);
        Sight.Follow(["Explore", .. controls]);
    }

    private static void FromHome(PlayedGame game, params string[] controls)
    {
        BringHome(game);
        Arrive(controls);
    }

    /// <summary>
    /// An earlier trip has to end before a new one can start. The time given then decides what the
    /// screen shows: 100 minutes for a party under way, longestTrip for one that is back.
    /// </summary>
    private static void OnTheRoad(PlayedGame game, TimeSpan time)
    {
        BringHome(game);
        Session.VelkStartExplore(LongestGrade, Party(), null, null);
        Settle();
        Await(game, time);
        Arrive();
    }

    private static void WithThree(PlayedGame game, TimeSpan time)
    {
        string vip = $"{VelkExploreWuJiangCountTbl.getUnlockVip(Places)}";
        // The points are taken from the row of the rank that unlocks the third place. They must be
        // set before the party leaves, since Party counts the open places at that moment.
        game.Arrange(c => c.Player.Shop.VipPoints = c.Rules.Data["srv_vip"][vip].Int("gold"));
        OnTheRoad(game, time);
    }

    /// <summary>
    /// Waits until the next visit is free before pressing the button, and then lets three seconds
    /// pass in the game.
    /// </summary>
    private static void Visit(PlayedGame game)
    {
        Await(game, TimeSpan.FromMilliseconds(Session.GetExploreResp().nextFreeTime));
        Arrive("VisitBtn");
        game.Pass(TimeSpan.FromSeconds(3));
    }

    private static void WithParty(PlayedGame game)
    {
        FromHome(game, "ExploreBtn");
        var rows = UIController.instance.uiManager!.Object.GetBelow<VelkFormationWuJiangItem>();
        // Clicks as many rows as Party would choose generals, but takes them in the order of the
        // screen. ToList fixes the rows before the first click can change them.
        foreach (var row in rows.Take(Party().Count).ToList())
        {
            Click(PlaceOf(row.Object));
            Settle();
        }
        Sight.Follow("FightBtn");
    }
}
