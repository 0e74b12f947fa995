/*
 * Keeps one run through the gates in step with the server and proposes the team for it. The run
 * lies in info, which is null until AskForGates has fetched it; after that VelkCheckGuoGuanInfo
 * answers from memory, and VelkResetGuoGuan asks for a new one. The last team sent is kept apart
 * from the run and decides whether the campaign's formation is offered.
 */
using Banners.Messages;

namespace Banners.Client;

// The gates: a chain of fights with generals who stay dead until it starts anew. The model knows the run once the screen has asked for it.
public sealed partial class VelkHttpWrapper
{
    private ServerAccept Myself => new() { accStr = playerInfo.playerId };

    /// <summary>
    /// Both lists are copied, so the caller may go on editing its own. An empty formation brings
    /// the campaign's proposal back.
    /// </summary>
    public void VelkresetGuoGuanWuJiang(List<string> formation, List<string> wiseSkillIds) =>
        (guoGuanFormation, guoGuanWiseSkillIds) = ([.. formation], [.. wiseSkillIds]);

    // Until a team has gone, the campaign's is proposed.
    private bool HasGoneToGates => guoGuanFormation.Count > 0;

    /// <summary>
    /// The formation decides, not the skills: a team that went without skills gets its empty list,
    /// not the campaign's skills.
    /// </summary>
    public List<string> VelkGetGuoGuanWiseSKillIds() => HasGoneToGates ? guoGuanWiseSkillIds : BattleFormation.wiseSkillIds;

    /// <summary>
    /// Before the run is known the minimum level is 0 and nobody counts as dead.
    /// </summary>
    public void VelkGuoGuanFormation(Action<FormationResp<TongTianWuJiangEx>>? onFinished) =>
        Finish(
            onFinished,
            Survivors(
                info?.minWuJiangLevel ?? 0,
                HasGoneToGates ? guoGuanFormation : BattleFormation.wuJiangs,
                general => new TongTianWuJiangEx { wuJiang = general, isDead = info?.isDead(general.name) ?? false }
            )
        );

    public void VelkCheckGuoGuanInfo(Action<VelkGuoGuanInfo> onFinished)
    {
        if (info != null)
            Finish(onFinished, info);
        else
            AskForGates("GuoGuanInfo", onFinished);
    }

    public void VelkResetGuoGuan(Action<VelkGuoGuanInfo> onFinished) => AskForGates("ResetGuoGuanInfo", onFinished);

    public void VelkGuoGuanReward(Action<VelkRewardGuoGuanResp> onFinished) =>
        Ask(
            "RewardGuoGuan",
            Myself,
            (VelkRewardGuoGuanResp r) =>
            {
                // The second says that the chest has been taken already.
                if (r.status is 0 or 1 && info is { } run)
                    run.todayRewarded = true;
                Finish(onFinished, r, r.playerInfo, r.items);
            }
        );

    public void VelkCheckGuoGuanRewards(Action<VelkCheckRewardResp> onFinished)
    {
        // The rewards are asked for once and then reused, but both paths go through Answer because
        // the rank moves with the run.
        if (guoGuanRewardVelk is { } held)
            Answer(held);
        else
            Ask<ServerAccept, VelkCheckRewardResp>("GuoGuanReward", Myself, Answer);

        void Answer(VelkCheckRewardResp rewards)
        {
            guoGuanRewardVelk = rewards;
            // Derived from the run at each call: with current at 4 the rank is 5, and without a
            // run it is 1.
            rewards.myRank = (info?.current ?? 0) + 1;
            Finish(onFinished, rewards);
        }
    }

    public void VelkGuoGuanBattleEnd(VelkGuoGuanBattleEndReq req, Action<VelkGuoGuanBattleEndResp> onFinished) =>
        Ask("GuoGuanBattleEnd", req, (VelkGuoGuanBattleEndResp r) => Finish(onFinished, r, r.playerInfo, r.items, r.info));

    private void AskForGates(string name, Action<VelkGuoGuanInfo> onFinished) =>
        Ask(
            name,
            Myself,
            (VelkGuoGuanInfo r) =>
            {
                // Take has to store the run first, as the next step hands out info and relies on
                // its not being null.
                Take(r);
                Finish(onFinished, info!);
            }
        );
}
