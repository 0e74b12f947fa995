using Banners.Messages;

namespace Banners.Client;

// The conquest of the states: its map, its patrols and what happens on them.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The map is the same for every player and asked for once.</summary>
    public void VelkGetConquerConfigInfo(Action<VelkConquerConfigInfo>? OnFinish)
    {
        if (conquerCache.conquerConfigInfo is { } map)
            Finish(OnFinish, map);
        else
            Ask("reqZlzyConfig", Myself, (VelkConquerConfigInfo r) => Finish(OnFinish, conquerCache.conquerConfigInfo = r));
    }

    public void VelkGetZlzyAttribute(Action<VelkZlzyAttribute>? onFinish) => Fetch("reqZlzyAttribute", Myself, onFinish);

    public void GetWujiangAttrInfo(Action<WuJiangDetailAddAttribute>? attribute) =>
        Fetch("WuJiangDetailAddAttribute", Myself, attribute);

    public void VelkGetWujiangTeamInfo(Action<VelkWujiangTeamInfoResp>? OnFinish) =>
        Fetch("reqWujiangTeamInfo", Myself, OnFinish);

    public void VelkGetConquerLookForResp(Action<VelkInitConquerLookFor>? success, Action? onError) =>
        Fetch("ZlzyPatrolAreaConfig", new ServerAccept(), success, onError);

    public void VelkConquerGoldLookFor(Action<VelkrespTianziLookFor>? onFinished, Action? onError) =>
        Ask(
            "ZlzyTianZiLookFor",
            Myself,
            (VelkrespTianziLookFor r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkGetSilverLookForReward(Action<VelkRespLingDiLookForReward>? onFinished, Action? onError) =>
        Ask(
            "ZlzyLingDiLookForEnd",
            Myself,
            (VelkRespLingDiLookForReward r) => Finish(onFinished, r, r.playerInfo, r.infos, r.packageItems),
            onError
        );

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
