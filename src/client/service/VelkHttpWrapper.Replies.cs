using Banners.Messages;

namespace Banners.Client;

// Where the parts of the features' replies belong in the model.
public sealed partial class VelkHttpWrapper
{
    private void TakeFeature(object part)
    {
        if (!TakeStage(part) && !TakeContest(part) && !TakeGift(part))
            throw new ArgumentException($"No place in the model for a {part.GetType().Name}");
    }

    private bool TakeStage(object part)
    {
        switch (part)
        {
            case VelkBattleEndRespExt end:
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
            case VelkTongTianInfo run:
                tongTianCache.VelkUpdateTongTianInfo(run);
                break;
            case List<VelkTongTianFloorItem> floors:
                tongTianCache.VelkUpdateFloorItems(floors);
                break;
            case VelkGuoGuanInfo run:
                info = info?.CopyFrom(run) ?? run;
                break;
            case VelkAlwaysAttackInfo run:
                alwaysAttackCache.VelkUpdateAlwaysAttackInfo(run);
                break;
            case List<VelkAlwaysAttackWuJiang> fighters:
                alwaysAttackCache.VelkUpdateAlwaysAttackWuJiangs(fighters);
                fighters.ForEach(f => wuJCache.VelkUpdateWuJiangKillNum(f.name, f.killNum));
                break;
            default:
                return false;
        }
        return true;
    }

    private bool TakeContest(object part)
    {
        switch (part)
        {
            case VelkPVPInfo ladder:
                pvpCache.VelkUpdatePvpInfo(ladder);
                break;
            case VelkPlayerMailDetail mail:
                mailCache.VelkUpdateMail(mail);
                break;
            case VelkWangZheInfo king:
                wangZheCache.VelkUpdateInfo(king);
                break;
            case VelkMoWangResp demon:
                moWangCache.VelkUpdateMoWangResp(demon);
                break;
            case XianRenResp immortal:
                xianRenCache.VelkUpdateXianRenResp(immortal);
                break;
            case VelkLimitBossResp boss:
                limitBossResp.CopyFrom(boss);
                break;
            case VelkLegionTech tech:
                wuJCache.VelkupdateLegionTechInfo(tech.techType, tech.level, tech.addVal);
                break;
            case VelkHuBaoResp escorts:
                huBaoCache.VelkUpdateHuBaoResp(escorts);
                break;
            case VelkHuBaoItem escort:
                huBaoCache.VelkUpdateHuBaoItem(escort);
                break;
            default:
                return false;
        }
        return true;
    }

    private bool TakeGift(object part)
    {
        switch (part)
        {
            case TotalSignReward total:
                signCache.VelkUpdateTotalSignReward(total);
                break;
            case VelkRouletteResp wheel:
                rouletteCache.VelkUpdateRouletteResp(wheel);
                break;
            case VelkLimitWuJiangResp draws:
                limitWuJiangCache.VelkUpdateLimitWuJiangResp(draws);
                break;
            case VelkDiceResp board:
                bigMillionaireCache.VelkUpdateBigMillionaireResp(board);
                break;
            case VelkCaiShenResp god:
                payCache.VelkUpdateCaiShenResp(god);
                break;
            case VelkJuBaoPenResp bowl:
                payCache.VelkUpdateJuBaoPenResp(bowl);
                break;
            case VelkFightRewardItem reward:
                payCache.VelkUpdateFightRewardItem(reward);
                break;
            case List<VelkGiftItem> products:
                products.ForEach(payCache.VelkUpdateGift);
                break;
            case VelkBuySilver silver:
                payCache.VelkUpdateBuySilver(silver);
                break;
            case BuyResp stamina:
                payCache.VelkUpdateBuyPower(stamina);
                break;
            case VelkMonthCardResp card:
                payCache.VelkUpdateMonthCard(card);
                break;
            case LifeTimeCardResp card:
                payCache.UpdateLifeTimeCard(card);
                break;
            case VelkFirstPayGiftResp gift:
                payCache.VelkUpdateFirstPayGift(gift);
                break;
            case VelkVIPGiftResp gift:
                payCache.VelkUpdateVIPGiftResp(gift);
                break;
            case VelkVIPLevelGiftResp gifts:
                payCache.VelkUpdateVIPLevelGiftResp(gifts);
                break;
            case VelkVIPLevelGiftItem gift:
                payCache.VelkUpdateVIPLevelGiftItem(gift);
                break;
            case VelkGrowthFundResp fund:
                payCache.UpdateGrowthFund(fund);
                break;
            case VelkPayGiftResp gifts:
                payCache.VelkUpdatePayGiftResp(gifts);
                break;
            case VelkPayDayGiftResp gifts:
                payCache.VelkUpdatePayDayGiftResp(gifts);
                break;
            case VelkDailyPayGiftResp gifts:
                payCache.VelkUpdateDailyPayGiftResp(gifts);
                break;
            case VelkDayPayLittleResp gifts:
                payCache.VelkUpdateDayPayLittleResp(gifts);
                break;
            case VelkLevelGiftItem gift:
                payCache.VelkUpdateLevelGiftItem(gift);
                break;
            case VelkLoginGiftItem gift:
                payCache.VelkUpdateLoginGiftItem(gift);
                break;
            case VelkOnlineGiftResp gift:
                payCache.VelkUpdateOnlineGiftResp(gift);
                break;
            case CreateRoleRewardResp gift:
                payCache.UpdateCreateRoleGift(gift);
                break;
            case List<VelkConditionGiftResp> gifts:
                payCache.VelkUpdateConditonGifts(gifts);
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>Answers like <see cref="Finish"/>. The reply has brought all that the battle changed, so the model is as sound as before it.</summary>
    private void FinishBattle<T>(Action<T>? onFinished, T answer, params ReadOnlySpan<object?> brought)
    {
        Take(brought);
        isFighting = false;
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
        if (end is { resp.isWin: true })
            Take([end, .. brought]);
        Finish(onFinished, end?.resp!);
    }
}
