/*
 * Sends the requests of the conquest map and brings the player's held data in line with the
 * replies. Requests go out through Ask or Fetch, and through AskUnlessEmpty where a null reply has
 * to be ignored. Records that come with a reply, such as player, items or generals, are passed to
 * Finish beside the result. Where a reply brings only an amount or no record at all, the code
 * changes playerInfo itself or calls MarkStale. Such changes are made before Finish, so that the
 * callback sees them; AppointGovernor is the exception.
 */
using Banners.Messages;

namespace Banners.Client;

// The conquest of the states: its map, its patrols and what happens on them.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The map is the same for every player and asked for once.</summary>
    public void VelkGetConquerConfigInfo(Action<VelkConquerConfigInfo>? OnFinish)
    {
        // The first reply that is not null is stored in conquerCache, and later calls finish from
        // there without a request. An empty reply stores nothing, so the next call asks again.
        // Nothing is stored before the reply arrives either, so a second call made in the meantime
        // also takes the request path.
        if (conquerCache.conquerConfigInfo is { } map)
            Finish(OnFinish, map);
        else
            AskUnlessEmpty(
                "reqZlzyConfig",
                Myself,
                (VelkConquerConfigInfo r) => Finish(OnFinish, conquerCache.conquerConfigInfo = r)
            );
    }

    /// <summary>A reply without its record is dropped: the screen keeps what it shows.</summary>
    private void AskUnlessEmpty<TReq, TResp>(string url, TReq req, Action<TResp> take)
        where TReq : class =>
        Ask(
            url,
            req,
            (TResp? r) =>
            {
                // For a null reply take does not run, and no error callback is passed to Ask.
                // Callers must therefore not count on onFinished to unlock or close something.
                if (r != null)
                    take(r);
            }
        );

    /// <summary>
    /// For replies that change nothing held here and only go to the caller. Where a reply must also
    /// be stored or charged for, use AskUnlessEmpty with a callback of its own, as BuyConquestFight
    /// does.
    /// </summary>
    private void FetchUnlessEmpty<TReq, TResp>(string url, TReq req, Action<TResp>? onFinished)
        where TReq : class => AskUnlessEmpty(url, req, (TResp r) => Finish(onFinished, r));

    public void GetConquestSummary(Action<VelkConquerSummaryInfo>? onFinished) =>
        FetchUnlessEmpty("reqZlzySummaryInfo", Myself, onFinished);

    public void GetConquestRanking(Action<VelkRespZlzyRankInfo>? onFinished) => Fetch("reqZlzyRank", Myself, onFinished);

    public void RaiseState(int state, Action<VelkRespStateUpLevel>? onFinished) =>
        Fetch("reqStateUpLevel", new VelkReqStateUpLevel { stateSid = state }, onFinished);

    /// <summary>The player has seen the celebration of its fall.</summary>
    public void AcknowledgeState(int state, Action<VelkRespZlzyStateShow>? onFinished) =>
        Fetch("reqZlzyStateShow", new VelkReqZlzyStateShow { stateSid = state }, onFinished);

    public void CollectTribute(int state, bool ofAllStates, Action<VelkRespStateGetAward>? onFinished) =>
        Ask(
            "reqGetStateAward",
            new VelkReqStateGetAward { stateSid = state, isAll = ofAllStates },
            (VelkRespStateGetAward r) =>
            {
                // The count is an increment, not a new balance: with zl at 500 and getAwardCount
                // at 120 the player holds 620. It is added before Finish, so that a screen redrawn
                // in the callback shows the new sum.
                if (r.success)
                    playerInfo.zl += r.getAwardCount;
                // Reached after a refusal too, with zl unchanged, so the caller has to look at
                // success itself.
                Finish(onFinished, r);
            }
        );

    public void GetPassAwards(int state, Action<VelkRespStatePassAwardInfo>? onFinished) =>
        FetchUnlessEmpty("reqStatePassAwardInfo", new VelkReqStatePassAwardInfo { stateSid = state }, onFinished);

    /// <summary>
    /// Unlike CollectTribute, nothing is added by hand: the reply brings the player, the items and
    /// the generals, and Finish receives them beside the result. Adding the award here as well
    /// would risk counting it twice.
    /// </summary>
    public void ClaimPassAward(VelkReqGetStatePassAward request, Action<VelkRespGetStatePassAward>? onFinished) =>
        Ask(
            "reqGetStatePassAward",
            request,
            (VelkRespGetStatePassAward r) => Finish(onFinished, r, r.playerInfo, r.itemsInfo, r.wujiangs)
        );

    /// <summary>
    /// The state is taken from the city's own stateSid, so the two ids in the request cannot
    /// disagree.
    /// </summary>
    public void GetCityBarriers(VelkCity city, int difficulty, Action<VelkBarrierInfoResp>? onFinished) =>
        FetchUnlessEmpty(
            "reqZlzyCityBarriers",
            new VelkBarrierInfoReq
            {
                StateID = city.stateSid,
                cityID = city.id,
                difficulty = difficulty,
            },
            onFinished
        );

    /// <param name="price">As it was offered: the reply names only the next one.</param>
    public void BuyConquestFight(int price, Action<VelkZlzyFightLimit>? onFinished) =>
        AskUnlessEmpty(
            "buyFightTimes",
            Myself,
            (VelkZlzyFightLimit r) =>
            {
                // The price is charged here because the reply does not say what was paid: gold of
                // 300 and a price of 50 leave 250. A null reply never gets this far, so the gold
                // then stays as it was.
                playerInfo.gold -= price;
                Finish(onFinished, r);
            }
        );

    /// <summary>A governor changes what every general is worth, and the reply has no place for them: all is loaded anew.</summary>
    public void AppointGovernor(VelkReqAppointedManager request, Action<VelkRespAppointedManager>? onFinished) =>
        Ask(
            "appointedManager",
            request,
            (VelkRespAppointedManager r) =>
            {
                // The caller gets the reply before the reload begins, so onFinished must not
                // expect the new worth of the generals yet.
                Finish(onFinished, r);
                // A refused appointment changes no general, so the costly reload is skipped.
                if (!r.result)
                    return;
                // The held data is marked before the load starts. VelkConquerGoldLookFor sets the
                // same mark but starts no load, leaving that to the main screen.
                MarkStale();
                // Both arguments are null, so nobody is told from here when the reload ends.
                VelkLoadMain(null, null);
            }
        );

    public void PromoteGeneral(string general, Action<VelkRespWujiangUpTitle>? onFinished) =>
        Ask(
            "reqWuJiangUpTitle",
            new VelkReqWujiangUpTitle { wujiangName = general },
            (VelkRespWujiangUpTitle r) => Finish(onFinished, r, r.wujiangs, r.wujiangdetial)
        );

    public void StartPatrol(Action<VelkSilverLookFor>? onFinished) =>
        Ask("ZlzyLingDiLookForBegin", Myself, (VelkSilverLookFor r) => Finish(onFinished, r, r.playerInfo));

    /// <param name="hours">0 ends it for gold.</param>
    public void HurryPatrol(int hours, VelkSpendMat? orders, Action<VelkRespUpToSilverLookFor>? onFinished) =>
        Ask(
            "ZlzyLingDiSpeed",
            new VelkReqUpToSilverLookFor { hour = hours, spendMat = orders },
            (VelkRespUpToSilverLookFor r) => Finish(onFinished, r, r.silverLookFor?.playerInfo, r.item)
        );

    public void GetRoadsideEvents(Action<VelkRespRandomEventItem>? onFinished) => Fetch("ZlzyRandomEvent", Myself, onFinished);

    public void VelkGetZlzyAttribute(Action<VelkZlzyAttribute>? onFinish) =>
        FetchUnlessEmpty("reqZlzyAttribute", Myself, onFinish);

    public void GetWujiangAttrInfo(Action<WuJiangDetailAddAttribute>? attribute) =>
        Fetch("WuJiangDetailAddAttribute", Myself, attribute);

    public void VelkGetWujiangTeamInfo(Action<VelkWujiangTeamInfoResp>? OnFinish) =>
        FetchUnlessEmpty("reqWujiangTeamInfo", Myself, OnFinish);

    public void VelkGetConquerLookForResp(Action<VelkInitConquerLookFor>? success, Action? onError) =>
        Fetch("ZlzyPatrolAreaConfig", new ServerAccept(), success, onError);

    /// <summary>
    /// One matching reward is enough to set the mark. The test is ordinal and respects case:
    /// "fightsoul_7" matches, "FightSoul_7" does not.
    /// </summary>
    public void VelkConquerGoldLookFor(Action<VelkrespTianziLookFor>? onFinished, Action? onError) =>
        Ask(
            "ZlzyTianZiLookFor",
            Myself,
            (VelkrespTianziLookFor r) =>
            {
                // The reply has no place for fight souls: the main screen fetches them with everything else.
                if (r.rewards.Exists(reward => reward.itemName.StartsWith("fightsoul_", StringComparison.Ordinal)))
                    MarkStale();
                // Comes after the mark, so that a callback which goes back to the main screen
                // already finds it set.
                Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    /// <summary>
    /// Going by the endpoint names, this ends what StartPatrol began. The rewards come with this
    /// reply, while StartPatrol passes on only the player.
    /// </summary>
    public void VelkGetSilverLookForReward(Action<VelkRespLingDiLookForReward>? onFinished, Action? onError) =>
        Ask(
            "ZlzyLingDiLookForEnd",
            Myself,
            (VelkRespLingDiLookForReward r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// The chosen answer is sent as it is and not judged here. What the player gains is whatever
    /// the reply carries in playerInfo, infos and packageItems.
    /// </summary>
    public void VelkGetRandomEventQuestionReward(
        int posID,
        int questionID,
        int type,
        int answerID,
        Action<VelkRespRandomEventQuestion>? onFinished,
        Action? onError
    ) =>
        Ask(
            "ZlzyRandomEventtQuestion",
            new VelkReqRandomEventQuestion
            {
                posID = posID,
                type = type,
                questionID = questionID,
                answerID = answerID,
            },
            (VelkRespRandomEventQuestion r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>
    /// For events without a question: position and type are enough to name the event, and the reply
    /// is passed on as in VelkGetRandomEventQuestionReward.
    /// </summary>
    public void VelkGetRandomEventReward(int posID, int type, Action<VelkRespRandomEventReward>? success, Action? onError) =>
        Ask(
            "ZlzyRandomEventtRewards",
            new VelkReqRandomEventReward { posID = posID, type = type },
            (VelkRespRandomEventReward r) => Finish(success, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    /// <summary>The main screen loads everything anew after such a fight.</summary>
    public void VelkDoConquerBattleEnd(
        bool isWin,
        int stateId,
        int citySid,
        int barrierSid,
        int alivePlayerCnt,
        List<KillWuJiangItem> killItems,
        int duaration,
        Action<VelkBattleEndResp>? onFinished
    ) =>
        Ask(
            "reqZlzyBattleEnd",
            new VelkReqConquerBattleEnd
            {
                isWin = isWin,
                stateId = stateId,
                citySid = citySid,
                barrierSid = barrierSid,
                actionPlayerCount = alivePlayerCnt,
                killWuJiangs = killItems,
                duration = duaration,
            },
            (VelkRespConquerBattleEnd r) =>
                Finish(
                    onFinished,
                    r.battleEndResp?.resp!,
                    r.battleEndResp,
                    r.battleEndResp?.formation,
                    r.battleEndResp?.resp?.wuJiangs
                )
        );
}
