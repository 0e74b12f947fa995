/*
 * Keeps the campaign in pveCache and sends its fights, sweeps, purchases and reward claims.
 * Chapters are read through LoadChapter, which looks in the cache first and asks the server on a
 * miss. VelkDoPVEBattleEnd moves the player's progress: it sets the current indexes, marks things
 * stale when the level rises, takes in the chapters and stages, and only then finishes the stage.
 * Since CurrentLevelId is computed from these indexes, a change to them also changes what is open
 * elsewhere.
 */
using Banners.Messages;

namespace Banners.Client;

// The campaign. A chapter comes from the server once; from then on the replies keep it current.
public sealed partial class VelkHttpWrapper
{
    public int VelkCurrentDaGuanIndex => pveCache.currentDaGuanIndex;
    public int VelkCurrentXiaoGuanIndex => pveCache.currentXiaoGuanIndex;

    /// <summary>The stage that the player has reached, counted from 0 over all chapters. Features open at such numbers.</summary>
    public int CurrentLevelId => pveCache.currentXiaoGuanIndex + 10 * pveCache.currentDaGuanIndex - 11;

    public VelkDaGuanDetail? VelkGetDaGuanDetail(int daGuanID) => pveCache.VelkGetDaGuanDetail(daGuanID);

    public VelkXiaoGuan? VelkGetXiaoGuan(int daGuanID, int xiaoGuanID) => pveCache.VelkGetXiaoGuan(daGuanID, xiaoGuanID);

    public List<VelkDaGuanIndex> VelkgetPVEDaGuans() => pveCache.daGuans;

    /// <summary>
    /// True while any box has a state other than Claimed, so boxes that cannot be opened yet count
    /// as well. Without chapters it is false.
    /// </summary>
    public bool HasStarBoxesLeft =>
        pveCache.daGuans.Exists(static chapter => chapter.boxStatusList.Exists(static box => box != RewardState.Claimed));

    /// <param name="ids">A chapter of each difficulty.</param>
    public List<VelkPveChapterRewardResp>? VelkGetPveChapterRewardResps(int[]? ids) =>
        ids is { Length: >= 3 } ? [.. ids.Select(pveCache.VelkFindPveChapterReward).OfType<VelkPveChapterRewardResp>()] : null;

    /// <param name="daGuanID">0 is the chapter that the player has reached.</param>
    public void VelkInitPVE(int daGuanID, Action<VelkInitPVEResp>? onFinished, Action? onError) =>
        LoadChapter(
            daGuanID == 0 ? pveCache.currentDaGuanIndex : daGuanID,
            daGuanID,
            chapter =>
                Finish(
                    onFinished,
                    new()
                    {
                        daguans = pveCache.daGuans,
                        currentDaGuan = chapter,
                        currentDaGuanIndex = pveCache.currentDaGuanIndex,
                        currentXiaoGuanIndex = pveCache.currentXiaoGuanIndex,
                    }
                ),
            onError
        );

    /// <summary>
    /// Resolves 0 before LoadChapter, so the lookup and the request use the same number.
    /// VelkInitPVE differs: after a miss it sends the 0 itself.
    /// </summary>
    public void VelkLoadPVEDaGuanDetail(int daguanID, Action<VelkDaGuanDetail>? onFinished, Action? onError)
    {
        int id = daguanID == 0 ? pveCache.currentDaGuanIndex : daguanID;
        LoadChapter(id, id, chapter => Finish(onFinished, chapter), onError);
    }

    /// <summary>
    /// Stages count from 1, so stage 1 is read at index 0. Stage 0, or one past the end, gives the
    /// callback null instead of throwing. A chapter of 0 is not turned into the current one here.
    /// </summary>
    public void VelkGetPVESaoDangInfo(int daguanID, int xiaoguanID, Action<VelkXiaoGuan?>? onFinished, Action? onError) =>
        LoadChapter(
            daguanID,
            daguanID,
            chapter => Finish(onFinished, chapter.xiaoGuans.ElementAtOrDefault(xiaoguanID - 1)),
            onError
        );

    public void VelkDoPVEBattleEnd(
        int daguanID,
        int xiaoguanID,
        bool isWin,
        int activeCount,
        List<KillWuJiangItem> killItems,
        int duration,
        Action<VelkBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "PVEBattleEnd",
            new VelkPVEBattleEndReq
            {
                daguanID = daguanID,
                xiaoguanID = xiaoguanID,
                isWin = isWin,
                activePlayerCount = activeCount,
                killItems = killItems,
                duration = duration,
            },
            (VelkPVEBattleResp r) =>
            {
                // Must be read before the indexes are overwritten, as CurrentLevelId is computed
                // from them. Going from chapter 1, stage 10 to chapter 2, stage 1 lifts it from 10
                // + 10 - 11 = 9 to 1 + 20 - 11 = 10, so MarkStale runs. If the reply repeats the
                // old indexes, nothing is marked.
                int before = CurrentLevelId;
                (pveCache.currentDaGuanIndex, pveCache.currentXiaoGuanIndex) = (r.currentDaGuanIndex, r.currentXiaoGuanIndex);
                // A new stage may open something in the city.
                if (CurrentLevelId > before)
                    MarkStale();
                // New chapters and stages enter the model before FinishStage, so a screen that
                // moves on from its callback finds the next stage.
                Take(
                    r.currentDaGuan,
                    r.currentXiaoGuan,
                    r.nextXiaoGuan,
                    r.newDaGuan,
                    r.newHardDaGuan,
                    r.newHellDaGuan,
                    r.pvePassRewardResps
                );
                // The battle result may be null, and then the formation is null too.
                FinishStage(onFinished, r.battleEndResp, r.battleEndResp?.formation);
            },
            onError
        );

    /// <summary>
    /// A sweep leaves the current indexes alone and passes on just the swept stage, though its
    /// reply has the same type as that of a fight.
    /// </summary>
    public void VelkPVESaoDang(int daguanID, int xiaoguanID, int count, Action<VelkBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "PVESaoDang",
            new VelkPVESaoDangReq
            {
                daguanID = daguanID,
                xiaoguanID = xiaoguanID,
                count = count,
            },
            (VelkPVEBattleResp r) => FinishSweep(onFinished, r.battleEndResp, r.currentXiaoGuan),
            onError
        );

    /// <summary>
    /// The stage from the reply goes to Finish with the player info, so the held stage can show the
    /// attempts that were bought.
    /// </summary>
    public void VelkBuyPVECount(int daguanID, int xiaoguanID, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "BuyPVECount",
            new VelkBuyPVECountReq { daguanID = daguanID, xiaoguanID = xiaoguanID },
            (VelkBuyPVECountResp r) => Finish(onFinished, r.success, r.playerInfo, r.xiaoGuan),
            onError
        );

    /// <param name="star">The stars that open the box.</param>
    public void VelkGetDaguanReward(int daguanId, int star, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "GetDaguanReward",
            new VelkGetDaguanRewardReq { daguanID = daguanId, star = star },
            (VelkGetDaguanRewardResp r) => Finish(onFinished, r.success, r.daguan, r.playerInfo, r.packageItems, r.infos),
            onError
        );

    /// <summary>
    /// Claims the reward of a level, not of a chapter; for chapters see VelkGetPvePassReward.
    /// </summary>
    public void VelkGetPassReward(int levelId, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "GetPassReward",
            new VelkGetPassRewardReq { levelId = levelId },
            (VelkGetPassRewardResp r) =>
            {
                // Moves on to the next level with a reward before the callback runs, so a screen
                // that redraws there does not offer the old one.
                TakePassRewards(r.nextPassRewardLevelId);
                Finish(onFinished, r.success, r.playerInfo, r.packageItems, r.infos);
            },
            onError
        );

    public void VelkGetPvePassReward(int daguanId, Action<VelkGetPassChapterRewardResp>? onFinished, Action? onError) =>
        Ask(
            "GetPassChapterReward",
            new VelkPveChapterRewardReq { daguanId = daguanId },
            (VelkGetPassChapterRewardResp r) =>
            {
                // The held reward is marked here so that VelkGetPveChapterRewardResps shows it as
                // claimed. After a refusal, or when no such reward is held, nothing is marked, but
                // the callback still gets the reply.
                if (r.success && pveCache.VelkFindPveChapterReward(daguanId) is { } reward)
                    reward.status = Claimed;
                Finish(onFinished, r, r.playerInfo, r.packageItems, r.infos);
            },
            onError
        );

    /// <summary>
    /// id is the chapter to look up, asked the number to send. They differ only for VelkInitPVE
    /// with 0: with chapter 4 current, it looks for 4 and, if that is not held, asks for 0.
    /// </summary>
    private void LoadChapter(int id, int asked, Action<VelkDaGuanDetail> onLoaded, Action? onError)
    {
        // A held chapter is handed over before this method returns, and onError is not used. After
        // a miss, onLoaded gets the record that the cache returns, so callers work on the held
        // chapter either way.
        if (VelkGetDaGuanDetail(id) is { } chapter)
            onLoaded(chapter);
        else
            Ask(
                "LoadPVEDaGuanDetail",
                new VelkDaGuanDetailReq { daguanID = asked },
                (VelkDaGuanDetail r) => onLoaded(pveCache.VelkUpdateDaGuanDetail(r)),
                onError
            );
    }
}
