/*
 * Runs the steady player's conquest from day to day. Claim fetches the summary of the map,
 * collects what the states have earned, sees to the patrol, promotes generals and then fills empty
 * seats. Fight takes the next barrier from that same summary, so it does nothing until Claim has
 * run. After a win the summary is fetched anew, and after a loss his power is remembered, which
 * holds him back until he has grown stronger.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

internal sealed partial class ConquestHabits : Habits
{
    /// <summary>
    /// The number of answers he guesses among, and the gold that must remain after paying for an
    /// audience.
    /// </summary>
    private const int Answers = 4,
        SparedGold = 600;

    /// <summary>His power when he last lost at a barrier: he comes back with more.</summary>
    private int beatenAt;

    /// <summary>Null until he has looked at the map during this visit.</summary>
    private VelkConquerSummaryInfo? summary;

    private static bool IsOpen => Features.Conquest.IsOpen;

    /// <summary>
    /// Asks the server just while the session holds no map yet, so calling it for seat after seat
    /// costs little once it is cached.
    /// </summary>
    private static VelkConquerConfigInfo Map(SteadyPlayer player) =>
        Session.conquerCache.conquerConfigInfo ?? player.Ask<VelkConquerConfigInfo>(Session.VelkGetConquerConfigInfo);

    public override void Claim(SteadyPlayer player)
    {
        if (!IsOpen)
            return;
        summary = player.Ask<VelkConquerSummaryInfo>(Session.GetConquestSummary);
        foreach (var state in summary.states)
            Govern(player, state.stateDeo!, state.stateUp!);
        // Promotion comes before the appointments, which ask for the generals again and choose by
        // title, so a title gained here can already count there.
        Patrol(player);
        Promote(player);
        Appoint(player);
    }

    private static void Govern(SteadyPlayer player, VelkStateDso state, VelkStateUp level)
    {
        int id = state.stateSid;
        // A state that is passed but not yet shown as such is acknowledged before anything is
        // collected from it.
        if (state is { isPass: true, show: false })
            player.Do(() => Session.AcknowledgeState(id, null));
        // He collects from a quarter of the maximum upwards: with a maximum of 100, 25 is enough
        // and 24 is not.
        if (state.currentAward * 4 >= level.awardMax)
            player.Do(() => Session.CollectTribute(id, ofAllStates: false, null));
        if (state.currentBoom >= level.needBoom)
            player.Do(() => Session.RaiseState(id, null));
        foreach (var city in state.cityInfos)
            TakeAwards(city.citySid, city.difficultyCityAwards);
        // City 0 stands for the state as a whole, so one helper serves both kinds of award.
        TakeAwards(0, state.difficultyStateAwards);

        void TakeAwards(int city, List<int> statuses)
        {
            // The place in the list gives the difficulty, counted from 1: an earned award at index
            // 1 is claimed as difficulty 2.
            foreach (var (index, _) in statuses.Index().Where(award => award.Item == PassAwardStatus.Earned))
            {
                var request = new VelkReqGetStatePassAward
                {
                    stateSid = id,
                    citySid = city,
                    difficulty = index + 1,
                };
                player.Do(() => Session.ClaimPassAward(request, null));
            }
        }
    }

    /// <summary>He keeps the patrol on the road, pays for audiences with gold that he can spare, and only guesses the answers.</summary>
    private static void Patrol(SteadyPlayer player)
    {
        var roads = player.Ask<VelkInitConquerLookFor>(answer => Session.VelkGetConquerLookForResp(answer, null));
        var audiences = roads.goldLookFor!;
        // The count of audiences is taken once and run down here, while the gold is read again
        // before each: at a price of 100 he stops below 700.
        for (int left = audiences.leaveCount; left > 0 && Session.VelkPlayerInfo.gold >= SparedGold + audiences.needGold; left--)
            player.Do(() => Session.VelkConquerGoldLookFor(null, null));
        var patrol = Hurry(player, roads.silverLookFor!);
        // Still on the road after the orders were spent, so there is nothing to collect and no new
        // patrol to send until a later visit.
        if (patrol.lookForStatus == VelkLookforStatus.Lookfor)
            return;
        // The reward of the finished patrol is fetched before the next one is started.
        if (patrol.lookForStatus == VelkLookforStatus.End)
            player.Do(() => Session.VelkGetSilverLookForReward(null, null));
        if (Session.VelkPlayerInfo.silver >= patrol.needSiliver)
            player.Do(() => Session.StartPatrol(null));
        // The events are asked for after the start, and also when the silver did not suffice for
        // one. A box is simply opened; a question gets an answer from 1 to 4 out of its position,
        // so position 6 gives 6 % 4 + 1 = 3.
        foreach (var met in player.Ask<VelkRespRandomEventItem>(Session.GetRoadsideEvents).randomEventList)
        {
            if (met.type == VelkLookForEventType.Box)
                player.Do(() => Session.VelkGetRandomEventReward(met.posID, met.type, null, null));
            else
                player.Do(() =>
                    Session.VelkGetRandomEventQuestionReward(
                        met.posID,
                        met.questionID,
                        met.type,
                        met.posID % Answers + 1,
                        null,
                        null
                    )
                );
        }
    }

    private static VelkSilverLookFor Hurry(SteadyPlayer player, VelkSilverLookFor patrol)
    {
        // Ten-hour orders go first, and five-hour ones follow if the patrol is still out. Each
        // reply replaces the patrol, so the loop stops as soon as it is back or the orders run
        // out.
        foreach (var (hours, order) in new[] { (10, patrol.tenHoresSpend!), (5, patrol.fiveHoresSpend!) })
            while (patrol.lookForStatus == VelkLookforStatus.Lookfor && Session.VelkGetPackageItemNum(order.name) > 0)
                patrol = player
                    .Ask<VelkRespUpToSilverLookFor>(answer => Session.HurryPatrol(hours, order, answer))
                    .silverLookFor!;
        return patrol;
    }

    private static List<VelkWujiangTeamInfo> Generals(SteadyPlayer player) =>
        player.Ask<VelkWujiangTeamInfoResp>(Session.VelkGetWujiangTeamInfo).WujiangTeamInfos;

    private static void Promote(SteadyPlayer player)
    {
        // The list is read once, so a general rises at most one step in a visit, even if he has
        // tokens for more.
        foreach (var general in Generals(player).Where(general => general.currentJiangLing >= general.neddJiangLing))
            player.Do(() => Session.PromoteGeneral(general.wuJiangTeamAttribute!.name, null));
    }

    /// <summary>Two governors for a state, so that the later ones get theirs too.</summary>
    private void Appoint(SteadyPlayer player)
    {
        // The first two cities are taken before the empty ones are picked. With the first governed
        // and the second and third empty, just the second is a seat; the other order would fill
        // the third as well.
        var seats = summary!
            .states.Select(state => state.stateDeo!)
            .Where(state => state.isPass)
            .SelectMany(state =>
                state.cityInfos.Take(2).Where(city => city.wuJiangName == "").Select(city => (state.stateSid, city.citySid))
            )
            .ToList();
        // The generals are not asked for when there is no seat to fill. A city number of 0 means
        // that a general governs nowhere yet.
        var free = seats.Count == 0 ? [] : Generals(player).FindAll(general => general.citySid == 0);
        foreach (var (state, city) in seats)
        {
            int banned = Map(player).StateOf(state)!.banCountry;
            // The highest title among those whose country the state does not ban. If nobody fits,
            // the seat stays empty and the next is tried, since another state may ban another
            // country.
            if (
                free.Where(general => general.countryId != banned).MaxBy(general => general.wuJiangTeamAttribute!.titleSid)
                is not { } chosen
            )
                continue;
            // The list is not fetched again between seats, so without this the same general would
            // be chosen twice.
            free.Remove(chosen);
            var request = new VelkReqAppointedManager
            {
                stateSid = state,
                citySid = city,
                wujiangName = chosen.wuJiangTeamAttribute!.name,
            };
            player.Do(() => Session.AppointGovernor(request, null));
        }
    }

    public override bool Fight(SteadyPlayer player)
    {
        // Beaten at a power of 5,000, he returns from 5,001 on. Whether the conquest is open needs
        // no check here, because the summary stays null until Claim has found it open.
        if (
            summary is not { fightLimit.leaveFightCount: > 0 }
            || beatenAt >= Session.FormationFight
            || NextBarrier() is not { } start
        )
            return false;
        var outcome = player.Battle("reqZlzyBattleBegin", start);
        var end = player.Ask<VelkBattleEndResp>(answer =>
            Session.VelkDoConquerBattleEnd(
                outcome.Won,
                start.stateId,
                start.citySid,
                start.barrierSid,
                outcome.Survivors,
                outcome.KillsOf(start.wuJiangs),
                outcome.Seconds,
                answer
            )
        );
        // The server judges the reported battle itself. If it disagrees about the winner, the play
        // stops here, before the summary or the remembered power is changed.
        if (end.isWin != outcome.Won)
            throw new PlayFault($"The server does not believe how barrier {start.barrierSid} ended: {outcome}");
        // The new summary marks the barrier as passed, so NextBarrier moves on; with the old one
        // he would fight the same barrier again.
        if (outcome.Won)
            summary = player.Ask<VelkConquerSummaryInfo>(Session.GetConquestSummary);
        else
            beatenAt = Session.FormationFight;
        return true;
    }

    /// <summary>
    /// The first barrier not yet passed, in the order in which the summary lists states, cities and
    /// barriers. Null when none is left, which ends the fighting in Fight.
    /// </summary>
    private VelkreqConquerBattleBegin? NextBarrier() =>
        (
            from state in summary!.states
            from city in state.stateDeo!.cityInfos
            from barrier in city.barrierDso
            where !barrier.isPass
            select new VelkreqConquerBattleBegin
            {
                // The formation is spread into lists of the request's own, and the same request
                // later tells whose kills to report.
                stateId = state.stateDeo!.stateSid,
                citySid = city.citySid,
                barrierSid = barrier.barrierSid,
                wuJiangs = [.. Session.BattleFormation.wuJiangs],
                wiseSkillIds = [.. Session.BattleFormation.wiseSkillIds],
            }
        ).FirstOrDefault();
}
