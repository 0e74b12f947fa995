/*
 * Sorts the parts of a reply that Take has no case for into the caches, and ends battles and
 * sweeps. Take hands such a part to TakeFeature, which tries TakeStage, then TakeRow, and last the
 * record places found by type; the two switches return false to pass a part on. FinishStage goes
 * through FinishBattle, which merges, clears isFighting and only then answers. FinishSweep merges
 * after a win only and leaves isFighting alone. Callbacks therefore run on a model that is already
 * up to date.
 */
using Banners.Messages;

namespace Banners.Client;

// Where the parts of the features' replies belong in the model.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Take has already dropped nulls, so part is an object here. A new kind of part needs a case
    /// in one of the switches or a record field that FindPlaces can find. Otherwise this throws in
    /// the middle of a merge: the parts before it are in the model, those after it are not, and the
    /// asker's callback isn't reached.
    /// </summary>
    private void TakeFeature(object part)
    {
        if (TakeStage(part) || TakeRow(part))
            return;
        // The lookup goes by the exact runtime type, so a list of records doesn't find the place
        // of a single record.
        if (!places.TryGetValue(part.GetType(), out var place))
            throw new ArgumentException($"No place in the model for a {part.GetType().Name}");
        place.Merge(part);
    }

    private bool TakeStage(object part)
    {
        switch (part)
        {
            case VelkBattleEndRespExt end:
                // Goes back through Take, so each member lands by its own type, a null one is
                // skipped, and a risen level is noticed as in any other reply.
                Take(end.playerInfo, end.wuJiangDetails, end.infos, end.packageItems);
                break;
            case List<VelkBattleEndWuJiang> fighters:
                fighters.ForEach(f => wuJCache.VelkUpdateWuJiangKillNum(f.name, f.killNum));
                break;
            case VelkDaGuanInfo chapter:
                pveCache.VelkUpdateDaGuanDetailInfo(chapter);
                break;
            case VelkDaGuanDetail chapter:
                pveCache.VelkUpdateDaGuanDetail(chapter);
                break;
            case VelkXiaoGuan stage:
                pveCache.VelkUpdateXiaoGuan(stage);
                break;
            case List<VelkPveChapterRewardResp> rewards:
                pveCache.UpdatePveChapterRewards(rewards);
                break;
            case VelkLieZhuanItem story:
                wuJCache.VelkUpdateLieZhuanItem(story);
                break;
            case VelkLieZhuanXiaoGuan stage:
                wuJCache.VelkUpdateLieZhuanXiaoGuan(stage);
                break;
            case ActivityPveInitResp state:
                // The detail is swapped for the object the cache returns before the state is
                // stored, so that the state refers to that one and not to the copy from the reply.
                // Unlike records in places, the state itself is replaced, not written over.
                if (state.detail != null)
                    state.detail = wuJCache.UpdateActivityItem(state.detail);
                wuJCache.activityPveInitResp = state;
                break;
            case VelkQunXiongDaGuanInfo chapter:
                qunxiongCache.VelkUpdateDaGuanInfo(chapter);
                break;
            case VelkQunXiongXiaoGuanInfo stage:
                qunxiongCache.VelkUpdateXiaoGuanInfo(stage);
                break;
            case VelkHengSaoDaGuanInfo chapter:
                hengsaoCache.VelkUpdateDaGuanInfo(chapter);
                break;
            case VelkHengSaoXiaoGuanInfo stage:
                hengsaoCache.VelkUpdateXiaoGuanInfo(stage);
                break;
            case VelkExploreResp journey:
                exploreCache.VelkUpdateExploreResp(journey);
                break;
            case List<VelkTongTianFloorItem> floors:
                tongTianCache.VelkUpdateFloorItems(floors);
                break;
            case List<VelkAlwaysAttackWuJiang> fighters:
                alwaysAttackCache.VelkUpdateAlwaysAttackWuJiangs(fighters);
                // The kill counts go to the generals as well, by name, just as after an ordinary
                // battle.
                fighters.ForEach(f => wuJCache.VelkUpdateWuJiangKillNum(f.name, f.killNum));
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>A row of a list, or a record that the model holds inside another.</summary>
    private bool TakeRow(object part)
    {
        switch (part)
        {
            case VelkPlayerMailDetail mail:
                mailCache.VelkUpdateMail(mail);
                break;
            case VelkWangZheInfo king:
                wangZheCache.VelkUpdateInfo(king);
                break;
            case VelkLegionTech tech:
                wuJCache.VelkupdateLegionTechInfo(tech.techType, tech.level, tech.addVal);
                break;
            case VelkHuBaoItem escort:
                huBaoCache.VelkUpdateHuBaoItem(escort);
                break;
            case TotalSignReward total:
                signCache.VelkUpdateTotalSignReward(total);
                break;
            case VelkFightRewardItem reward:
                payCache.VelkUpdateFightRewardItem(reward);
                break;
            case List<VelkGiftItem> products:
                products.ForEach(payCache.VelkUpdateGift);
                break;
            case VelkVIPLevelGiftItem gift:
                payCache.VelkUpdateVIPLevelGiftItem(gift);
                break;
            case VelkGrowthFundResp fund:
                payCache.UpdateGrowthFund(fund);
                break;
            case VelkLevelGiftItem gift:
                payCache.VelkUpdateLevelGiftItem(gift);
                break;
            case VelkLoginGiftItem gift:
                payCache.VelkUpdateLoginGiftItem(gift);
                break;
            case List<VelkConditionGiftResp> gifts:
                payCache.VelkUpdateConditonGifts(gifts);
                break;
            // Not a failure yet: TakeFeature still looks for a record place.
            default:
                return false;
        }
        return true;
    }

    /// <summary>Answers like <see cref="Finish"/>. The reply has brought all that the battle changed, so the model is as sound as before it.</summary>
    private void FinishBattle<T>(Action<T>? onFinished, T answer, params ReadOnlySpan<object?> brought)
    {
        // Merged while isFighting is still set. If this throws, the flag stays, and OnBattleLeft
        // then marks the model as doubtful.
        Take(brought);
        isFighting = false;
        // Comes after the flag is cleared, so a callback that reads isInited no longer sees a
        // running battle. The merge above happens even when the screen has closed; only the
        // callback is skipped.
        Finish(onFinished, answer);
    }

    /// <summary>The end of a stage, at which kills are counted. Who fought it gets the summary.</summary>
    private void FinishStage(
        Action<VelkBattleEndResp>? onFinished,
        VelkBattleEndRespExt? end,
        params ReadOnlySpan<object?> brought
    ) => FinishBattle(onFinished, end?.resp!, [end, end?.resp?.wuJiangs, .. brought]);

    /// <summary>A sweep that was refused has changed nothing.</summary>
    private void FinishSweep(
        Action<VelkBattleEndResp>? onFinished,
        VelkBattleEndRespExt? end,
        params ReadOnlySpan<object?> brought
    )
    {
        // The pattern also fails when end or its resp is null, and then the extra parts in brought
        // are dropped too.
        if (end is { resp.isWin: true })
            Take([end, .. brought]);
        // The asker is answered after a refusal as well, and must be ready for a null summary.
        Finish(onFinished, end?.resp!);
    }
}
