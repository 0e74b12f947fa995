/*
 * Reads and fights the four kinds of boss. The demon king and the immortal have a cache each, the
 * boss of limited time has one held reply, and the legion boss has no state here. For the first
 * three, Get methods return what is held, Load methods ask the server, and battle replies bring
 * the boss state back for Finish to take. Rankings go through Fetch and are given to the caller
 * without a part for the model.
 */
using Banners.Messages;

namespace Banners.Client;

// Bosses: the demon king, the immortal, the one of limited time, and that of the legion.
public sealed partial class VelkHttpWrapper
{
    public VelkMoWangResp VelkGetMoWangResp() => moWangCache.resp;

    public VelkFormation VelkMoWangFormation => moWangCache.resp.formation;

    /// <summary>
    /// The spread copies the list, so a screen can sort the rewards without changing the cache. The
    /// rank is the one from the state held at this moment.
    /// </summary>
    public VelkCheckRewardResp VelkGetMoWangReward() =>
        new() { records = [.. moWangCache.rewards], myRank = moWangCache.resp.myRank };

    /// <summary>
    /// Sends nothing and answers with the held state, which may be older than that of the server;
    /// VelkLoadMoWangResp asks for a new one.
    /// </summary>
    public void VelkInitMoWangResp(Action<VelkMoWangResp>? onFinished) => Finish(onFinished, moWangCache.resp);

    /// <summary>
    /// The first argument is read before Finish takes in the reply. The callback therefore gets the
    /// object that was held already, and sees new values only if the reply is merged into that
    /// object instead of replacing it.
    /// </summary>
    public void VelkLoadMoWangResp(Action<VelkMoWangResp>? onFinished, Action? onError) =>
        Ask(
            "LoadMoWangResp",
            new VelkMoWangReq { playerId = playerInfo.playerId },
            (VelkMoWangResp r) => Finish(onFinished, moWangCache.resp, r),
            onError
        );

    /// <summary>
    /// Ends in FinishBattle, unlike the other boss fights in this class part, and passes no player
    /// info.
    /// </summary>
    public void VelkMoWangBattleEnd(int hurt, Action<VelkMoWangBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "MoWangBattleEnd",
            new VelkMoWangBattleEndReq { hurt = hurt },
            (VelkMoWangBattleEndResp r) => FinishBattle(onFinished, r, r.moWangResp),
            onError
        );

    /// <summary>
    /// The caller only learns whether the buff was granted; the changed boss state reaches the
    /// model through Finish.
    /// </summary>
    public void VelkMoWangBuff(int buffType, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "MoWangBuff",
            new VelkMoWangBuffReq { buffType = buffType },
            (VelkMoWangBuffResp r) => Finish(onFinished, r.success, r.playerInfo, r.moWangResp),
            onError
        );

    public void VelkGetMoWangRank(int count, Action<VelkSingleRankResp>? onFinished, Action? onError) =>
        Fetch("GetMoWangRank", new VelkSingleRankReq { count = count }, onFinished, onError);

    public XianRenResp VelkGetXianRenResp() => xianRenCache.resp;

    public VelkFormation VelkXianRenFormation => xianRenCache.resp.formation;

    /// <summary>
    /// Copies the list like VelkGetMoWangReward, so the cached rewards keep their order whatever
    /// the screen does.
    /// </summary>
    public VelkCheckRewardResp VelkGetXianRenReward() =>
        new() { records = [.. xianRenCache.rewards], myRank = xianRenCache.resp.myRank };

    public void VelkInitXianRenResp(Action<XianRenResp>? onFinished) => Finish(onFinished, xianRenCache.resp);

    /// <summary>
    /// As with the demon king, the held object is picked before the reply is taken in, so screens
    /// keep one and the same object only while it is updated in place.
    /// </summary>
    public void VelkLoadXianRenResp(Action<XianRenResp>? onFinished, Action? onError) =>
        Ask(
            "LoadXianRenResp",
            new XianRenReq { playerId = playerInfo.playerId },
            (XianRenResp r) => Finish(onFinished, xianRenCache.resp, r),
            onError
        );

    /// <summary>
    /// Sends isWin as well as the damage, whereas the demon king's request has the damage alone.
    /// </summary>
    public void VelkXianRenBattleEnd(bool isWin, int hurt, Action<XianRenBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "XianRenBattleEnd",
            new XianRenBattleEndReq { isWin = isWin, hurt = hurt },
            (XianRenBattleEndResp r) => Finish(onFinished, r, r.xianRenResp, r.playerInfo),
            onError
        );

    public void VelkXianRenBuff(int buffType, Action<bool>? onFinished, Action? onError) =>
        Ask(
            "XianRenBuff",
            new XianRenBuffReq { buffType = buffType },
            (XianRenBuffResp r) => Finish(onFinished, r.success, r.playerInfo, r.xianRenResp),
            onError
        );

    /// <summary>
    /// Names a level instead of reporting damage, but the reply has the same type as that of a
    /// fight, so a screen can show both results alike.
    /// </summary>
    public void VelkXianRenSaoDang(int levelId, Action<XianRenBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "XianRenSaoDang",
            new XianRenSaoDangReq { levelId = levelId },
            (XianRenBattleEndResp r) => Finish(onFinished, r, r.xianRenResp, r.playerInfo),
            onError
        );

    public void VelkGetXianRenRank(int count, Action<VelkSingleRankResp>? onFinished, Action? onError) =>
        Fetch("GetXianRenRank", new VelkSingleRankReq { count = count }, onFinished, onError);

    /// <summary>
    /// Held directly in a field of the wrapper, not in a cache object like the two bosses above.
    /// </summary>
    public VelkLimitBossResp VelkGetLimitBossResp() => limitBossResp;

    /// <summary>
    /// Passes the field before the reply is taken in, so the rule of VelkLoadMoWangResp holds here
    /// too: the reply has to be merged into the held object.
    /// </summary>
    public void VelkLoadLimitBossResp(Action<VelkLimitBossResp>? onFinished, Action? onError) =>
        Ask("LoadLimitBossResp", new ServerAccept(), (VelkLimitBossResp r) => Finish(onFinished, limitBossResp, r), onError);

    /// <summary>
    /// This fight can also bring items and general records, so they go to Finish with the boss
    /// state.
    /// </summary>
    public void VelkLimitBossBattleEnd(int hurt, Action<VelkLimitBossBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "LimitBossBattleEnd",
            new VelkLimitBossBattleEndReq { hurt = hurt },
            (VelkLimitBossBattleEndResp r) => Finish(onFinished, r, r.limitBossResp, r.playerInfo, r.infos, r.packageItems),
            onError
        );

    public void VelkGetLimitBossRank(int count, Action<VelkSingleRankResp>? onFinished, Action? onError) =>
        Fetch("GetLimitBossRank", new VelkSingleRankReq { count = count }, onFinished, onError);

    /// <summary>
    /// The totalHurt of the caller travels as hurt. Only the player info is passed on for the
    /// model, so a screen that shows the boss itself must take its state from the reply.
    /// </summary>
    public void VelkLegionBossBattleEnd(
        int legionId,
        string bossId,
        int totalHurt,
        Action<VelkLegionBossBattleEndResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "LegionBossBattleEnd",
            new VelkLegionBossBattleEndReq
            {
                legionId = legionId,
                bossId = bossId,
                hurt = totalHurt,
            },
            (VelkLegionBossBattleEndResp r) => Finish(onFinished, r, r.playerInfo),
            onError
        );
}
