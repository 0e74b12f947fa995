/*
 * Answers the requests about the conquest map as a whole: its fixed layout, the open states with
 * their tribute and levels, the pass awards and the ranking. The handlers are thin, as the rules
 * of a state lie in Province and those of an award in PassAward. Except for the layout, all
 * requests go through MapConquest and are refused until the conquest is unlocked. The ranking is
 * worked out anew for each request: Contenders yields rivals and players with their capacity, and
 * Ranking sorts them, cuts the list and has Row describe each one.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The map of the thirteen states: what they pay, their pass awards, and who has come furthest.</summary>
public sealed class ConquestFeature : IFeature
{
    /// <summary>
    /// The name under which the rules keep the level that opens the conquest. MapConquest, the drop
    /// sources and the ranking all ask by it.
    /// </summary>
    public const string Unlock = "conquest";

    /// <summary>
    /// Length of the list. A player who is not on it is told the rank after the last, 101.
    /// </summary>
    private const int Ranked = 100;

    public void Map(Router router)
    {
        // Plain Map, so the layout is answered even while the conquest is locked.
        router.Map<ServerAccept, VelkConquerConfigInfo>("reqZlzyConfig", (c, _) => Configuration(c));
        router.MapConquest<ServerAccept, VelkConquerSummaryInfo>("reqZlzySummaryInfo", (c, _) => Summary(c));
        router.MapConquest<VelkReqStateUpLevel, VelkRespStateUpLevel>("reqStateUpLevel", Raise);
        router.MapConquest<VelkReqStateGetAward, VelkRespStateGetAward>("reqGetStateAward", Collect);
        router.MapConquest<VelkReqZlzyStateShow, VelkRespZlzyStateShow>(
            "reqZlzyStateShow",
            (c, request) => new() { success = new Province(c, request.stateSid).Celebrate() }
        );
        router.MapConquest<VelkReqStatePassAwardInfo, VelkRespStatePassAwardInfo>(
            "reqStatePassAwardInfo",
            (c, request) => new() { difficultyStateAwards = PassAward.Records(c, request.stateSid) }
        );
        router.MapConquest<VelkReqGetStatePassAward, VelkRespGetStatePassAward>("reqGetStatePassAward", ClaimPassAward);
        router.MapConquest<ServerAccept, VelkRespZlzyRankInfo>("reqZlzyRank", (c, _) => Ranking(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // The sign relies on sysInfo having been set before this runs.
        var info = main.sysInfo!;
        c.Open(Unlock, (level, stage) => (info.unlockconquerLevel, info.unlockconquerLevelId) = (level, stage));
        info.zlzyCityMaxLevel = c.Rules.Whole("stateTopLevel");
        info.zlzyWuJiangMaxTitle = c.Rules.Conquest.TopTitle;
    }

    /// <summary>The client keeps it from one player to the next.</summary>
    private static VelkConquerConfigInfo Configuration(Call c) =>
        new()
        {
            states =
            [
                .. Enumerable
                    .Range(1, ConquestBarrier.States)
                    .Select(id => new VelkState
                    {
                        id = id,
                        name = c.Text(c.Rules.Data["ConquerPve_State"][$"{id}"]["stateName"]),
                        begin = id == 1,
                        headLevelSid = ConquestBarrier.CitiesOf(id).First(),
                        nextSid = id < ConquestBarrier.States ? id + 1 : 0,
                        banCountry = ConquestRules.BannedIn(id),
                        vipLevel = c.Rules.Whole("stateCollectAllVip"),
                    }),
            ],
            cities =
            [
                .. Enumerable
                    .Range(1, ConquestBarrier.States * ConquestBarrier.CitiesOfState)
                    .Select(id => new VelkCity
                    {
                        id = id,
                        name = c.Text(c.Rules.Data["ConquerPve"][$"{id}"]["CityName"]),
                        begin = id % ConquestBarrier.CitiesOfState == 1,
                        stateSid = ConquestBarrier.StateOf(id),
                        nextSid = id % ConquestBarrier.CitiesOfState == 0 ? 0 : id + 1,
                    }),
            ],
        };

    /// <summary>
    /// States that are not open are left out, so the client gets a shorter list rather than locked
    /// entries.
    /// </summary>
    private static VelkConquerSummaryInfo Summary(Call c) =>
        new()
        {
            states = [.. Province.All(c).Where(province => province.IsOpen).Select(province => province.Full())],
            capacity = Capacity(c),
            fightLimit = BarrierFeature.FightLimit(c),
            time = c.Now,
        };

    private static VelkRespStateUpLevel Raise(Call c, VelkReqStateUpLevel request)
    {
        var province = new Province(c, request.stateSid);
        // When the state can't be raised the reply stays at its defaults, without success and
        // without a state.
        return province.Raise() ? new() { success = true, stateFull = province.Full() } : new();
    }

    private static VelkRespStateGetAward Collect(Call c, VelkReqStateGetAward request)
    {
        // Collecting from all states at once is a VIP right. The same number is sent as vipLevel
        // in the layout, so client and server agree on it.
        if (request.isAll && Vip.Level(c) < c.Rules.Whole("stateCollectAllVip"))
            return new();
        // Sum runs Collect on each province in turn, so the adding up is itself the collecting.
        int tribute = request.isAll
            ? Province.All(c).Sum(province => province.Collect())
            : new Province(c, request.stateSid).Collect();
        // A collection that brings nothing counts as a failure.
        return new() { success = tribute > 0, getAwardCount = tribute };
    }

    /// <summary>
    /// The members are set from top to bottom, so Claim must stay first: the records, stacks,
    /// generals and player below then show the state after the award.
    /// </summary>
    private static VelkRespGetStatePassAward ClaimPassAward(Call c, VelkReqGetStatePassAward request) =>
        new()
        {
            success = new PassAward(c, request.difficulty, request.stateSid, request.citySid).Claim(),
            difficultyStateAwards = PassAward.Records(c, request.stateSid),
            itemsInfo = c.ChangedStacks(),
            wujiangs = c.ChangedSummaries(),
            playerInfo = c.PlayerInfo(),
        };

    // ---- the ranking ----

    private static long Capacity(Call c) => Capacity(c, c.Shown(c.BestPower()), c.Player.Conquest.Wins);

    /// <param name="power">As players see it everywhere.</param>
    private static long Capacity(Call c, long power, int wins) => power + (long)c.Rules.Whole("barrierPower") * wins;

    /// <summary>
    /// Equal capacities are ordered by id, so that places don't change from one request to the
    /// next.
    /// </summary>
    private static VelkRespZlzyRankInfo Ranking(Call c)
    {
        var best = Contenders(c)
            .OrderByDescending(one => one.Capacity)
            .ThenBy(one => one.Id, StringComparer.Ordinal)
            .Take(Ranked);
        // Row is given the contender's own Call, not that of the player who asks, and so reads
        // name, head and level from him. The index begins at 0, hence the 1 added.
        List<VelkConquerRank> rows = [.. best.Select((one, place) => Row(c.Other(one.Id)!, one.Capacity, place + 1))];
        return new()
        {
            success = true,
            capacity = Capacity(c),
            rank = rows.Find(row => row.playerId == c.Player.Id)?.rank ?? Ranked + 1,
            playerRankInfos = rows,
        };
    }

    /// <summary>Whoever has won a barrier. Rivals have won as many as their level suggests.</summary>
    private static IEnumerable<(string Id, long Capacity)> Contenders(Call c)
    {
        // The level that opens the conquest serves twice: it keeps out lower contenders, and a
        // rival's wins are counted from it.
        int opens = c.Rules.Unlock(Unlock).Level;
        var rivals = Rivals.All(c).FindAll(rival => rival.Level >= opens);
        var powers = Leaderboards.Powers(c);
        // A rival's wins are not stored but derived. If the conquest opens at level 30 and the
        // rule gives 5 a level, a rival of level 32 counts as 5 * 3 = 15 wins. One without a known
        // power starts from 0.
        foreach (var rival in rivals)
            yield return (
                rival.Id,
                Capacity(
                    c,
                    powers.GetValueOrDefault(rival.Id),
                    c.Rules.Whole("rivalBarriersPerLevel") * (rival.Level - opens + 1)
                )
            );
        // The level in the row is checked first, so Other is asked only for players who can have
        // begun. The pattern also passes over a player for whom Other gives null.
        foreach (var row in c.Database.Players(c.Zone, rivals: false).Where(row => row.Level >= opens))
            if (c.Other(row.Id) is { Player.Conquest.Wins: > 0 } player)
                yield return (row.Id, Capacity(player));
    }

    /// <summary>
    /// If no zone bears the name, number and title are sent empty. The break level is that of the
    /// general whose name is the player's head, or 0 if he has none such.
    /// </summary>
    private static VelkConquerRank Row(Call c, long capacity, int rank)
    {
        var zone = c.Rules.Zones.Find(zone => zone.Name == c.Zone);
        return new()
        {
            playerId = c.Player.Id,
            playerName = c.Player.NickName,
            zoneId = $"{zone?.Number}",
            zoneName = zone == null ? "" : c.Text(zone.Title),
            headTexture = c.Player.Head,
            capacity = capacity,
            rank = rank,
            level = c.Player.Level,
            breakLevel = c.Player.General(c.Player.Head)?.BreakLevel ?? 0,
        };
    }
}

/// <summary>
/// Wraps a handler in the unlock check. The check runs with each request, not when the routes are
/// mapped, so the conquest opens to a player as soon as he qualifies, and a refused request never
/// reaches the handler.
/// </summary>
internal static class ConquestRequests
{
    /// <summary>A request that is answered only once the conquest is open to the player.</summary>
    public static void MapConquest<TRequest, TReply>(this Router router, string name, Func<Call, TRequest, TReply> handler) =>
        router.Map<TRequest, TReply>(
            name,
            (c, request) => c.IsUnlocked(ConquestFeature.Unlock) ? handler(c, request) : throw new GameError(GameError.Locked)
        );
}
