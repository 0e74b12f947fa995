/*
 * Brings the conquest windows up for the tour, from states arranged on the server instead of
 * played for. Most routes go through Open, which arranges the account, opens the map and follows
 * the named controls; Furnish and Advance supply the usual arrangement. The arranging has to come
 * first, so that the map is opened on the new state. Routes into a city go on from there with
 * EnterCity, and those that need a battle end it at once with EndFight.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

// The tourist's ways. Each sets the campaign to a point of its own, so that any account shows the same.
internal sealed partial class ConquestHabits
{
    /// <summary>Two states, and the first city and a half of the third.</summary>
    private const int Midway = 2 * ConquestBarrier.OfState + 6;

    /// <summary>
    /// Plain names stand for the windows themselves; a suffix marks another state of the same
    /// window, reached by other controls or from another number of wins.
    /// </summary>
    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_conquer", game => OnMap(game, Midway)),
            new("ui_win_conquer.first", game => OnMap(game, 0)) { Staged = true },
            new("ui_win_conquer.wide", ZoomedOut) { Staged = true },
            new("ui_win_conquer.state", InHeldState),
            new("ui_win_conquer.taken", Celebrating) { Staged = true },
            new("ui_win_ConquerBarrier", InCity),
            new("ui_win_ConquerBarrierdetail", AtBarrier),
            new("ui_win_ConquerBarrier.taken", game => AfterFight(game, "Sure")) { Staged = true },
            new("ui_win_ConquerBattleend", game => AfterFight(game)) { Staged = true },
            new("ui_win_ConquerAppointTitle", game => InHeldState(game, "Seat2")),
            new("ui_win_ConquerStateAward", game => OnMap(game, Midway, "StateRewardBtn")),
            new("ui_win_ConquerRank", game => OnMap(game, Midway, "RankBtn")),
            new("ui_win_ConquerCenterDetail", game => OnMap(game, Midway, "ManagerCenter")),
            new("ui_win_ConquerCenterDetail.states", game => OnMap(game, Midway, "ManagerCenter", "States", "wujiangTeamDetail")),
            new("ui_win_ConquerCenterDetail.promoted", game => Watch(game, "ManagerCenter", "Faction1", "levelUp"))
            {
                Staged = true,
            },
            new("ui_win_dropguide.tokens", game => OnMap(game, Midway, "ManagerCenter", "Faction1", "GetJianglingBtn")),
            new("ui_win_ConquerLookFor", game => OnMap(game, Midway, "VisitBtn")),
            new("ui_win_ConquerLookFor.hurry", game => OnMap(game, Midway, "VisitBtn", "SliverLookForBtn", "SliverLookForBtn")),
            new("ui_win_ConquerLookFor.question", AtQuestion),
            new("ui_win_ConquerLookFor.audience", game => Watch(game, "VisitBtn", "GoldLookForBtn")) { Staged = true },
        ];

    // A fight takes a minute; the map only glides; and what tells something while it is held does nothing on a click.
    public override IEnumerable<string> Avoided =>
        [
            "ui_win_ConquerBarrierdetail/TiaoZhan",
            "ui_win_conquer/ZhengZhan",
            "ui_win_conquer/StatedetailTipBtn",
            "ui_win_ConquerCenterDetail/WujiangDetail",
            "ui_win_ConquerCenterDetail/StateDetail",
            "ui_win_ConquerCenterDetail/wujiangTeamDetail",
        ];

    /// <summary>As if he had won so many barriers a day ago, and nothing had happened since.</summary>
    public static void Advance(Call c, int wins)
    {
        // A level that is already high enough stays, and a lower one is raised to where the
        // conquest unlocks. The titles are carried over into the new record, while provinces and
        // governors start empty.
        c.Player.Level = Math.Max(c.Player.Level, c.Rules.Unlock(ConquestFeature.Unlock).Level);
        c.Player.Conquest = new() { Wins = wins, Titles = c.Player.Conquest.Titles };
        c.Player.Patrol = new();
        c.Player.Attempts = new();
        // Whole division counts just the finished states: two states and a few barriers give
        // provinces 1 and 2. The cap keeps a larger number of wins from making provinces that do
        // not exist.
        for (int state = 1; state <= Math.Min(ConquestBarrier.States, wins / ConquestBarrier.OfState); state++)
            c.Player.Conquest.Provinces[state] = new()
            {
                Celebrated = true,
                Settled = c.Now - (long)TimeSpan.FromHours(12).TotalMilliseconds,
            };
    }

    /// <summary>Waits until the map has come to rest.</summary>
    public static void AwaitMap()
    {
        // Settling is not enough by itself, because the map can still be gliding; clicks on places
        // are sure to land once it allows itself to be moved again.
        Settle();
        Until(() => ConquerVelkUIManager.isEnabelMapMove);
    }

    /// <summary>
    /// Wins are counted in barriers from the start of the campaign, so 0 is an untouched map.
    /// Without controls it stops at the map.
    /// </summary>
    private static void OnMap(PlayedGame game, int wins, params string[] controls) => Open(game, c => Furnish(c, wins), controls);

    private static void Furnish(Call c, int wins)
    {
        const string Governor = "wujiang_zhaoyun";
        // Must come first: Advance replaces the whole conquest record, and governors set before it
        // would be lost.
        Advance(c, wins);
        c.Give([new Goods(Governor, 1), new(Purse.Tokens + Governor, 25), new(Purse.Gold, 100), new(Purse.Silver, 10_000)]);
        c.Player.Conquest.Titles[Governor] = 4;
        // With fewer than two finished states nobody is appointed, so the untouched map and the
        // first city stay without governors.
        if (wins < 2 * ConquestBarrier.OfState)
            return;
        c.Give("wujiang_sunshangxiang", 1);
        c.Player.Conquest.Governors[1] = Governor;
        c.Player.Conquest.Governors[5] = "wujiang_sunshangxiang";
    }

    private static void Open(PlayedGame game, Action<Call> arrange, params string[] controls)
    {
        game.Arrange(arrange);
        OpenMap();
        Sight.Follow(controls);
    }

    public static void OpenMap()
    {
        // The main screen lays out its entries when he comes back to it.
        if (!Shows("ZhuLu"))
            Sight.Follow("Package", "CloseBtn");
        // A dialogue still running would stand in the way of the click on the entry, so it is
        // waited out first.
        Until(() => !VelkUIDialog.instance.isDialoging);
        Frames(30);
        Sight.Follow("ZhuLu");
        AwaitMap();
    }

    private static void Watch(PlayedGame game, params string[] controls)
    {
        // The extra frames after the last click give what it sets off time to play before the
        // sight is looked at.
        OnMap(game, Midway, controls);
        Frames(90);
    }

    private static void ZoomedOut(PlayedGame game)
    {
        OnMap(game, 6 * ConquestBarrier.OfState + 9);
        // The pointer goes to the middle of the screen before the wheel turns, so that the scroll
        // reaches the map there.
        Input.Move(new(Screen.Width / 2f, Screen.Height / 2f));
        Input.Scroll(-6);
    }

    /// <summary>
    /// Gives the list of sights a form with one parameter, which a method group needs; the empty
    /// list picks the other overload, so this does not call itself.
    /// </summary>
    private static void InHeldState(PlayedGame game) => InHeldState(game, []);

    private static void InHeldState(PlayedGame game, params string[] controls)
    {
        // Three finished states make the second one surely held. Clicking it sets the map moving,
        // so it has to come to rest again before the next control is used.
        OnMap(game, 3 * ConquestBarrier.OfState, "Land2");
        AwaitMap();
        Sight.Follow(controls);
    }

    private static void Celebrating(PlayedGame game)
    {
        Open(
            game,
            c =>
            {
                // Advance marks finished provinces as celebrated, so the second is set back
                // afterwards; done the other way round, the mark would be overwritten and nothing
                // would be left to celebrate.
                Advance(c, 3 * ConquestBarrier.OfState);
                c.Player.Conquest.Provinces[2].Celebrated = false;
            },
            "Land2"
        );
        Frames(60);
    }

    /// <summary>The city of the next fight, on the map.</summary>
    public static void EnterCity()
    {
        var cities = World.All<VelkConquerCityListItem>();
        // A city without a status counts as not contested. Single throws unless exactly one
        // contested city is on the map, so the map must be open and a fight must remain.
        Click(PlaceOf(cities.Single(city => city.cityStatus?.IsContested() == true).Object));
        Settle();
    }

    private static void InCity(PlayedGame game)
    {
        OnMap(game, Midway);
        EnterCity();
    }

    private static void AtBarrier(PlayedGame game)
    {
        InCity(game);
        Sight.Follow("Barrier3");
    }

    private static void AfterFight(PlayedGame game, params string[] controls)
    {
        // One win short of a whole city, so that the single fight which follows takes it.
        OnMap(game, ConquestBarrier.OfCity - 1);
        EnterCity();
        Sight.Follow("Barrier4");
        Press("TiaoZhan");
        EndFight(Soldier.CampType.Black);
        // Without a control he stays at the end window. With one, just the first is pressed, and
        // he waits for the city window to show that it has been taken.
        if (controls.Length == 0)
            return;
        Press(controls[0]);
        Until(() => Current == "ui_win_ConquerBarrier" && Shows("SureshowBtn"));
        Frames(45);
    }

    /// <summary>Fells one side, and waits until the end window can be left.</summary>
    public static void EndFight(Soldier.CampType losers)
    {
        Until(() => Current == "ui_win_battle" && LevelBehaviour.instance.IsGaming);
        var level = LevelBehaviour.instance;
        var winners = losers == Soldier.CampType.Red ? Soldier.CampType.Black : Soldier.CampType.Red;
        while (level.IsGaming)
        {
            // The list is copied because felling a unit may change it during the loop. Twice the
            // full life is more than a unit can have left, and the blow is credited to the first
            // unit of the winners, who must have one standing.
            foreach (var unit in level.GetUs(losers).ToList())
                unit.DecHp(unit.TotalLife * 2, default, level.GetUs(winners)[0]);
            // Lets the game move on, as it has to notice the fallen before the loop can end; units
            // that appear later are felled on the next pass.
            Frames(1);
        }
        Until(() => Current == "ui_win_ConquerBattleend" && Controls.InReach().Exists(control => control.Object.Name == "Sure"));
        Settle();
    }

    private static void AtQuestion(PlayedGame game)
    {
        OnMap(game, Midway, "VisitBtn");
        // Several markers may lie along the road, so the first with a question will do; those with
        // a question number of zero are passed over. If none has one, First throws.
        Click(PlaceOf(World.All<VelkrandomEventItemPro>().First(marker => marker.val.questionID > 0).Object));
    }
}
