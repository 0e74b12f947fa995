/*
 * Runs the player's escorts and his raids on those of others, and stages the same screens for a
 * tour. Claim empties carts that have arrived and sends idle ones out with guards from FreeGuards.
 * Fight searches for a rival's cart, battles for it and reports the result, with raidsToday and
 * today limiting the tries per day. The tour's methods write an escort state through game.Arrange
 * and then open the mode through StageModeHabits.ToMode.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

internal sealed class EscortHabits : Habits
{
    private const int Longest = 3,
        RaidsADay = 3;

    /// <summary>The escort's own money, silver, potions, and silver again.</summary>
    private static readonly int[] freights = [2, 0, 1, 0];

    /// <summary>
    /// Counts tries, not victories, and belongs to the day held in today. Fight resets it when the
    /// day has changed.
    /// </summary>
    private int raidsToday;
    private DateOnly today;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_hubao", game => OnTheRoad(game)),
            new("ui_win_hubao.vip", WithoutRank) { Staged = true },
            new("ui_win_hubao.claimed", game => OnTheRoad(game, "Cart1")) { Staged = true },
            new("ui_win_hubaodetail", game => OnAnEmptyRoad(game, "Cart1")),
            new("ui_win_hubaoitemdetail", game => OnTheRoad(game, "Cart2")),
            new("ui_win_hubaosearch", game => OnTheRoad(game, "Search")),
            new("ui_win_hubaobattleend", Raid) { Staged = true },
            new("ui_win_hubaorobrecord", game => OnTheRoad(game, "RobRecord")),
            new("ui_win_hubaorobrecord.quiet", game => OnAnEmptyRoad(game, "RobRecord")) { Staged = true },
        ];

    // The chosen card is chosen already.
    public override IEnumerable<string> Avoided => ["ui_win_hubao/HuBao", "ui_win_hubaodetail/Kind0"];

    private static bool IsOpen => Features.Escort.IsOpen;

    /// <summary>He keeps his carts on the longest road, each with the freight of its place.</summary>
    public override void Claim(SteadyPlayer player)
    {
        if (!IsOpen)
            return;
        // FindAll gives a list of its own, so the loop isn't disturbed if a request changes the
        // slots in the session's list.
        foreach (var slot in Session.VelkGetHuBaoResp().items.FindAll(slot => !slot.IsLocked))
        {
            // The reward is fetched first because the status is read again below: a cart that has
            // become idle by then leaves in the same round.
            if (slot.status == EscortDesk.Arrived)
                player.Do(() => Session.VelkGetHuBaoReward(slot.pos, null, null));
            // The place picks the freight, so pos must lie between 0 and 3: place 0 carries kind
            // 2, place 2 carries kind 1. The guards are chosen anew for each slot, after the carts
            // before it have been sent.
            var request = new VelkStartHuSongReq
            {
                pos = slot.pos,
                type = freights[slot.pos],
                grade = Longest,
                wuJiangs = FreeGuards(),
            };
            // With no general free, the cart stays at home until a later round.
            if (slot.status == EscortDesk.Idle && request.wuJiangs.Count > 0)
                player.Do(() => Session.VelkStartHuSong(request, null, null));
        }
    }

    /// <summary>
    /// The strongest of those who aren't guarding a cart already, up to the slots of a team. The
    /// list may be shorter, or empty.
    /// </summary>
    private static List<string> FreeGuards() =>
        [
            .. Session
                .VelkGetAllWuJiangs()
                .Where(general => !Session.VelkHuBaoWuJiangExist(general.name))
                .OrderByDescending(general => general.Fight)
                .Take(Team.Slots)
                .Select(general => general.name),
        ];

    /// <summary>
    /// Returns true only when a battle was fought; a search that finds nobody returns false.
    /// </summary>
    public override bool Fight(SteadyPlayer player)
    {
        // The reset must come before the limit is tested. After three tries the fourth call that
        // day is refused, and the first call on the next day starts from 0 again.
        if (today != player.Today)
            raidsToday = 0;
        today = player.Today;
        var state = Session.VelkGetHuBaoResp();
        // He keeps a reserve of silver: where a search costs 500, he needs 1000 to begin.
        if (!IsOpen || raidsToday >= RaidsADay || state.robPower == 0 || Session.VelkPlayerInfo.silver < 2 * state.searchMoney)
            return false;
        // Counted before the search, so a search without a result uses up one of the day's tries
        // too.
        raidsToday++;
        var found = player.Ask<VelkHuBaoSearchResp>(answer => Session.VelkHuBaoSearch("", answer, null));
        if (found.oppInfo is not { } owner)
            return false;
        var start = new VelkHuBaoBattleReq { playerId = owner.playerID, wuJiangs = [.. Session.BattleFormation.wuJiangs] };
        bool won = player.Battle("HuBaoBattle", start).Won;
        player.Do(() => Session.VelkHuBaoBattleEnd(owner.playerID, won, null, null));
        return true;
    }

    // ---- the tourist's ways ----

    private static void WithoutRank(PlayedGame game)
    {
        game.Arrange(c => c.Player.Shop.VipPoints = 0);
        OnTheRoad(game, "Cart4");
    }

    /// <summary>
    /// A new escort state takes the place of the old one, so carts, raids and records from earlier
    /// play are gone.
    /// </summary>
    private static void OnAnEmptyRoad(PlayedGame game, params string[] controls)
    {
        game.Arrange(c => c.Player.Escort = new());
        StageModeHabits.ToMode("HuBao", controls);
    }

    /// <summary>One cart has arrived, robbed; the other is on its way, and has beaten off an attack.</summary>
    public static void OnTheRoad(PlayedGame game, params string[] controls)
    {
        game.Arrange(c =>
        {
            var arrived = new Convoy
            {
                Kind = 0,
                Grade = Longest,
                Arrives = c.Now,
                Guards = new() { Generals = [c.Player.Generals[^1].Name] },
            };
            var rolling = new Convoy
            {
                Slot = 1,
                Kind = 2,
                Grade = 2,
                Arrives = c.Now + 20_000_000,
                Guards = c.BattleFormation(),
            };
            // The new state must be set before the raid and the robberies are recorded, or it
            // would wipe them out.
            c.Player.Escort = new() { Convoys = [arrived, rolling], HasEscorted = true };
            c.Player.Escort.Raids.Add(c.Now, Convoys.RaidRule(c), -1);
            // At least one rival must be in reach. With just one, the first and the last are the
            // same lord, and he appears in both records.
            var robbers = Convoys.RivalsInReach(c);
            Convoys.Record(c, arrived, robbers[0].Id, c.Now - 9_000_000, falls: true);
            Convoys.Record(c, rolling, robbers[^1].Id, c.Now - 2_000_000, falls: false);
        });
        StageModeHabits.ToMode("HuBao", controls);
    }

    /// <summary>
    /// The presses lead from the road through the search to the robbery, and Decide then brings
    /// about the victory whose closing screen is wanted.
    /// </summary>
    private static void Raid(PlayedGame game)
    {
        OnTheRoad(game, "Search", "Rob");
        RunWays.Decide("FightBtn", wins: true, "ui_win_hubaobattleend");
    }
}
