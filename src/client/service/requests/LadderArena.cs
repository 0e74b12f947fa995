/*
 * Asks the server for the ladder arena's state, opponents, records and battle results, and for the
 * rankings. Most methods send one named request through Ask or Fetch and end in the caller's
 * callback; where a reply carries changes to the player, these go to Finish or FinishBattle beside
 * the value meant for the callback. The ladder's own state sits in pvpCache, which VelkGetPVPInfo
 * and VelkPVPChangeFormation deal with and VelkGetPVPReward reads. VelkGetPVPReward and
 * VelkMeleePVPFormation send no request of their own but build their answers from data the client
 * already holds.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>A general for the melee arena, whose season bars some.</summary>
public sealed class VelkMeleePVPWuJiangEx : FormationWuJiangEx
{
    /// <summary>
    /// A barred general stays in the list and is sorted behind the others, so a screen has to look
    /// at this flag before it lets him be picked.
    /// </summary>
    public bool isLimit;
}

// The ladder arena, and what the other arenas and the rankings ask for.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Reads the cache and asks nobody, so the rank is as fresh as the last reply that reached
    /// pvpCache. The spread makes a new list: a caller who adds or removes records leaves the
    /// cached one as it was.
    /// </summary>
    public VelkCheckRewardResp VelkGetPVPReward() => new() { records = [.. pvpCache.rewards], myRank = pvpCache.pvpInfo.rank };

    /// <summary>
    /// The callback gets the cache's object, not the reply. That object is read before Finish runs,
    /// and the reply goes in as a further argument; a change that stored a new object in pvpCache
    /// instead of updating this one would leave the callback with the old state.
    /// </summary>
    public void VelkGetPVPInfo(Action<VelkPVPInfo>? onFinished, Action? onError) =>
        Ask(
            "GetPVPInfo",
            new VelkPVPReq { playerId = playerInfo.playerId },
            (VelkPVPInfo r) => Finish(onFinished, pvpCache.pvpInfo, r),
            onError
        );

    /// <summary>
    /// Nothing of the reply is kept here, so a screen that wants the ladder again has to hold on to
    /// it or ask again.
    /// </summary>
    public void VelkInitPVPLadder(int count, Action<VelkPVPLadderResp>? onFinished, Action? onError) =>
        Fetch("InitPVPLadder", new VelkPVPLadderReq { count = count }, onFinished, onError);

    /// <summary>
    /// Borrows the ladder's request type, as a count is all there is to send. The request's name
    /// alone tells the server that records are wanted.
    /// </summary>
    public void VelkInitPVPFightRecord(int count, Action<VelkPVPFightRecordResp>? onFinished, Action? onError) =>
        Fetch("InitPVPFightRecord", new VelkPVPLadderReq { count = count }, onFinished, onError);

    public void VelkInitCrossPVPFightRecord(int count, Action<VelkPVPFightRecordResp>? onFinished, Action? onError) =>
        Fetch("InitCrossPVPFightRecord", new VelkPVPLadderReq { count = count }, onFinished, onError);

    /// <param name="num">Place of the worshipped player, from 1.</param>
    public void VelkgetWorshipReward(string num, Action<VelkWorshipResp>? onFinished, Action? onError) =>
        Ask(
            "getWorshipReward",
            new ServerAccept { accStr = num },
            (VelkWorshipResp r) => Finish(onFinished, r, r.playerInfo),
            onError
        );

    public void VelkCheckOpponent(int count, Action<VelkPVPOppResp>? onFinished, Action? onError) =>
        Fetch("CheckOpponent", new VelkPVPOppReq { count = count }, onFinished, onError);

    /// <summary>
    /// A purchase that the server turns down still arrives through onFinished, with false. The
    /// player and the info go to Finish in both cases, so a caller must check the flag and not take
    /// the call itself for success.
    /// </summary>
    public void VelkBuyPvpCount(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuyPvpCount",
            new VelkBuyPvpCountReq(),
            (VelkBuyPvpCountResp r) => Finish(onFinished, r.success, r.playerInfo, r.info),
            onError
        );

    public void VelkPVPResetCD(Action<bool>? onFinished, Action? onError) =>
        Ask(
            "PVPResetCD",
            new ServerAccept(),
            (VelkPVPResetCDResp r) => Finish(onFinished, r.success, r.playerInfo, r.info),
            onError
        );

    /// <summary>
    /// Ends in FinishBattle, not Finish. The player sits inside battleEnd, which may be missing;
    /// then null is passed for him, while the ladder state, the mail and the callback's reply go on
    /// as usual.
    /// </summary>
    public void VelkPVPBattleEnd(
        string oppId,
        string oppName,
        bool isWin,
        VelkHurtRecord hurtRecord,
        Action<VelkPVPBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "PVPBattleEnd",
            new VelkPVPBattleEndReq
            {
                opponentId = oppId,
                opponentName = oppName,
                isWin = isWin,
                hurtRecord = hurtRecord,
            },
            (VelkPVPBattleEndResp r) => FinishBattle(onFinished, r, r.battleEnd?.playerInfo, r.pvpInfo, r.rankMail),
            onError
        );

    /// <summary>
    /// The callback carries no value: whoever needs the accepted formation reads it from pvpCache.
    /// The reply may be null and is handed to the cache like that.
    /// </summary>
    public void VelkPVPChangeFormation(List<string> wuJiangs, List<string> wiseSkillIds, Action? onFinished, Action? onError) =>
        Ask(
            "PVPChangeFormation",
            new VelkChangeFormationReq { wuJiangs = wuJiangs, wiseSkillIds = wiseSkillIds },
            (VelkFormation? r) =>
            {
                // The cache comes first, so that a screen which redraws in its callback already
                // finds the new formation there.
                pvpCache.VelkUpdateFormation(r);
                Finish(onFinished);
            },
            onError
        );

    public void VelkLoadLadder(int type, int count, Action<VelkRankResp>? onFinished, Action? onError) =>
        Fetch("LoadLadder", new VelkRankReq { rankType = type, count = count }, onFinished, onError);

    public void VelkRankPlayerDetail(
        int rankType,
        string playerId,
        Action<VelkRankPlayerDetailResp>? onFinished,
        Action? onError
    ) => Fetch("RankPlayerDetail", new VelkRankPlayerDetailReq { rankType = rankType, playerId = playerId }, onFinished, onError);

    /// <param name="wuJs">The generals as they fight this season.</param>
    /// <param name="isLimit">Whom the season bars.</param>
    public void VelkMeleePVPFormation(
        List<VelkWuJiang> wuJs,
        VelkFormation formation,
        Predicate<WuJiangBase> isLimit,
        Action<FormationResp<VelkMeleePVPWuJiangEx>>? onFinished
    )
    {
        var generals = VelkGetAllWuJiangs()
            .ConvertAll(held =>
            {
                // The season's strength is written into a copy. Without it, the general the player
                // holds would show his melee strength everywhere else too.
                var general = new WuJiangBase().CopyFrom(held);
                // Generals are matched by name. One held with a fight of 900 and listed in wuJs
                // with 1200 shows 1200 here and stays at 900 elsewhere; one who is missing from
                // wuJs keeps the copied 900.
                if (wuJs.Find(w => w.name == general.name) is { } armed)
                    general.fight = armed.detail.fight;
                // The predicate is asked after the season's strength is set, so it judges the
                // general as he would fight.
                return new VelkMeleePVPWuJiangEx { wuJiang = general, isLimit = isLimit(general) };
            });
        // False sorts before true, so those who may fight come first, and within both groups the
        // strongest leads. Open 500, barred 900 and open 700 come out as 700, 500, 900. The
        // formation's generals are copied into a list of their own.
        Finish(
            onFinished,
            new()
            {
                wuJiangs = [.. generals.OrderBy(static c => c.isLimit).ThenByDescending(static c => c.wuJiang.Fight)],
                formationWuJiangs = [.. formation.wuJiangs],
            }
        );
    }
}
