/*
 * Connects the client's legion war requests to the code that answers them. Most handlers first get
 * a WarView for the player and the legion he names, check the step of the calendar, and then
 * change the shared book, the player's postings or the field before they build the answer from the
 * same view. Where there is no view, some handlers answer with a status or an empty response, and
 * those that use Require throw.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The legion war: a leader registers, members post their teams on three roads, and two legions fight for a day.</summary>
public sealed class LegionWarFeature : IFeature
{
    // How a change of teams ends, besides success and the wrong date.
    private const int NotHisTeams = 2,
        NoLegion = 4;

    public void Map(Router router)
    {
        router.Map<VelkLegionWarReq, VelkInitLegionWarResp>("InitLegionWar", Enter);
        // The view may be null here: Register turns that into NoAuthority instead of an error.
        router.Map<VelkLegionWarReq, VelkLegionWarRegisterResp>(
            "LegionWarRegister",
            (c, request) => new() { status = Register(WarView.For(c, request.legionId)) }
        );
        router.Map<VelkLegionWarChangeFormationReq, VelkLegionWarChangeFormationResp>("LegionWarChangeFormation", Post);
        router.Map<VelkLegionWarReq, VelkLegionWarAllTeam>("LegionWarGetBattleTeam", OpenMap);
        router.Map<VelkLegionWarReq, VelkRefreshLegionDetailResp>("RefreshLegionDetail", RefreshMap);
        router.Map<VelkStartLegionWarReq, VelkStartLegionWarResp>(WarAttack.Kind, WarAttack.Start);
        router.Map<VelkLegionWarBattleEndReq, VelkLegionWarBattleEndResp>("LegionWarBattleEnd", WarAttack.End);
        router.Map<VelkLegionWarReq, VelkLegionWarFightRecordResp>(
            "LegionWarFightRecord",
            (c, request) => Require(c, request.legionId).Records()
        );
        router.Map<VelkLegionWarReq, VelkLegionWarRewardResp>(
            "LegionWarReward",
            (c, request) => Require(c, request.legionId).Situation()
        );
        router.Map<ServerAccept, VelkLegionWarRankResp>("LegionWarRank", (c, _) => Require(c, c.Player.LegionId).Ranking());
    }

    /// <summary>The night's steps are taken before a member can change anything, and his pay is in the mail when he comes.</summary>
    public void NewDay(Call c)
    {
        // A player without a legion does not move the war on; the days he leaves open are closed
        // by the next call to LegionWar.Of.
        if (Legions.Of(c) != null)
            LegionWar.Of(c);
    }

    private static WarView Require(Call c, int legionId) => WarView.For(c, legionId) ?? throw new GameError(GameError.Locked);

    private static VelkInitLegionWarResp Enter(Call c, VelkLegionWarReq request)
    {
        var war = Require(c, request.legionId);
        // The first visit from a registered legion starts one countdown for the whole zone, and
        // the pattern on 0 keeps later visits from pushing it back. The pairing itself happens in
        // the first LegionWar.Of after that moment, or when the day is closed.
        if (war is { Today.Step: VelkLegionWarStep.Prepare, IsRegistered: true, Book.MatchDue: 0 })
            war.Book.MatchDue = c.Now + c.Rules.Whole("warMatchSeconds") * 1000L;
        return war.State();
    }

    private static int Register(WarView? war)
    {
        if (war is not { Membership.Self.Leads: true })
            return VelkLegionWarRegisterStatus.NoAuthority;
        // IsOpenFor also waits for the day's opening minutes, while a change of teams only asks
        // for the right step.
        if (!war.Today.IsOpenFor(VelkLegionWarStep.Register))
            return VelkLegionWarRegisterStatus.WrongDate;
        if (war.IsRegistered)
            return VelkLegionWarRegisterStatus.Registered;
        war.Book.Registered.Add(war.LegionId);
        return VelkLegionWarRegisterStatus.Success;
    }

    private static VelkLegionWarChangeFormationResp Post(Call c, VelkLegionWarChangeFormationReq request)
    {
        if (WarView.For(c, request.legionId) is not { } war)
            return new() { status = NoLegion };
        if (war is not { Today.Step: VelkLegionWarStep.Prepare, IsRegistered: true })
            return new() { status = VelkLegionWarChangeFormationStatus.WrongDate };
        // All teams are replaced or none. They are only postings on the player until the day of
        // preparing is closed and WarMuster builds the fighting teams from them.
        if (!WarMuster.Post(c, request.formations))
            return new() { status = NotHisTeams };
        return new() { allFormation = war.Formations(), myLegionDetail = war.Detail(war.Own) };
    }

    private static VelkLegionWarAllTeam OpenMap(Call c, VelkLegionWarReq request)
    {
        var war = Require(c, request.legionId);
        // Welcome may put a hold on an enemy team, so it has to come before the map is built.
        if (war.IsAtWar)
            WarField.Welcome(c, war.Match!, war.LegionId);
        return war.Map();
    }

    /// <summary>
    /// Polling gets an empty answer outside a war, and unlike OpenMap it does not count as a first
    /// look.
    /// </summary>
    private static VelkRefreshLegionDetailResp RefreshMap(Call c, VelkLegionWarReq request) =>
        WarView.For(c, request.legionId) is { IsAtWar: true } war
            ? new()
            {
                myLegionDetail = war.Detail(war.Own),
                enemyLegionDetail = war.Detail(war.Enemy!),
                allTeam = war.Map(),
            }
            : new();
}
