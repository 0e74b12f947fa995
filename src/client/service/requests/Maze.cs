/*
 * Carries the maze's requests (its layers, prayers, rewards and battles) and the training of
 * trigrams. Most replies pass straight to the caller, with the player and items handed to Finish
 * where a reply has them. A fought battle ends in FinishBattle, a sweep in Finish. The three ways
 * to train share TrainTrigram, which also keeps VelkFightRate up to date.
 */
using Banners.Messages;

namespace Banners.Client;

// The eight-formation maze and the trigrams that are trained beside it. Their screens ask for the state each time.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// The status in a training reply that means the fight rate has to be taken over.
    /// </summary>
    private const int LeveledUp = 1;

    public void VelkBaZhenTuFormation(
        VelkFormation formation,
        Predicate<WuJiangBase>? cond,
        Action<FormationResp<FormationWuJiangEx>>? onFinished
    ) => VelkLoadFormation(formation, cond, onFinished);

    public void VelkInitBaZhenTu(Action<VelkBaZhenTuResp>? onFinished, Action? onError) =>
        Fetch("initBaZhenTu", new ServerAccept(), onFinished, onError);

    public void VelkBaZhenTuNextLayer(Action<VelkBaZhenTuResp>? onFinished, Action? onError) =>
        Fetch("BaZhenTuNextLayer", new ServerAccept(), onFinished, onError);

    /// <summary>
    /// Sent as changeGateLimitInfo; the id names a layer, as it does in VelkBaZhenTuReward.
    /// </summary>
    public void VelkBaZhenTuPray(string id, Action<VelkChangeGateLimitInfoResp>? onFinished, Action? onError) =>
        Ask(
            "changeGateLimitInfo",
            new VelkBaZhenTuReq { layerId = id },
            (VelkChangeGateLimitInfoResp r) => Finish(onFinished, r, r.playerInfo),
            onError
        );

    public void VelkBaZhenTuReward(string id, Action<VelkBaZhenTuRewardResp>? onFinished, Action? onError) =>
        Ask(
            "BahZhenTuLayerReward",
            new VelkBaZhenTuReq { layerId = id },
            (VelkBaZhenTuRewardResp r) => Finish(onFinished, r, r.playerInfo, r.packageItemInfos, r.infos),
            onError
        );

    /// <summary>
    /// The reply is passed twice: once for the callback, once as the battle's result to take in.
    /// </summary>
    public void VelkBaZhenTuBattleEnd(VelkBaZhenTuBattleEndReq req, Action<VelkBattleEndRespExt>? onFinished, Action? onError) =>
        Ask("BaZhenTuFightEnd", req, (VelkBattleEndRespExt r) => FinishBattle(onFinished, r, r), onError);

    /// <summary>
    /// The server answers with the extended reply, but the callback is given the plain one inside
    /// it. The outer reply goes to Finish as the part to take in. The exclamation mark checks
    /// nothing at run time: this relies on the server filling resp.
    /// </summary>
    public void VelkBaZhenTuSaoDang(int curLayer, int guanQiaId, Action<VelkBattleEndResp>? onFinished, Action? onError) =>
        Ask(
            "BaZhenTuSaoDang",
            new VelkBaZhenTuSaoDangReq { curLayer = curLayer, guanQia = guanQiaId },
            (VelkBattleEndRespExt r) => Finish(onFinished, r.resp!, r),
            onError
        );

    public void VelkInitBaGuaYinYang(Action<VelkBaGuaYinYangInitResp>? onFinished, Action? onError) =>
        Fetch("initYybgFoster", new ServerAccept(), onFinished, onError);

    /// <summary>
    /// Of the three ways to train, this one names the yaoshui and the level.
    /// </summary>
    public void VelkLevelUpBaGua(
        int id,
        string yaoshuiName,
        int level,
        Action<VelkBaGuaLevelUpResp>? onFinished,
        Action? onError
    ) =>
        TrainTrigram(
            "yybgLevelup",
            new()
            {
                id = id,
                yaoshuiName = yaoshuiName,
                level = level,
            },
            onFinished,
            onError
        );

    /// <summary>
    /// Sends the id and leaves the other fields at their defaults, as does VelkLevelUpBaGuaAuto;
    /// the request's name is what sets the two apart.
    /// </summary>
    public void VelkLevelUpBaGuaOnce(int id, Action<VelkBaGuaLevelUpResp>? onFinished, Action? onError) =>
        TrainTrigram("yybgAutoLevelOnce", new() { id = id }, onFinished, onError);

    public void VelkLevelUpBaGuaAuto(int id, Action<VelkBaGuaLevelUpResp>? onFinished, Action? onError) =>
        TrainTrigram("yybgAutoLevelup", new() { id = id }, onFinished, onError);

    private void TrainTrigram(string name, VelkBaGuaLevelUpReq req, Action<VelkBaGuaLevelUpResp>? onFinished, Action? onError) =>
        Ask(
            name,
            req,
            (VelkBaGuaLevelUpResp r) =>
            {
                // With status 1 and a fightRate of 5200, VelkFightRate becomes 5200. With another
                // status it keeps its old value, whatever the reply holds in fightRate.
                if (r.status == LeveledUp)
                    VelkFightRate = r.fightRate;
                // Comes after the fight rate, so the callback can already read the new one. The
                // items are passed on whatever the status.
                Finish(onFinished, r, r.packageItemsInfo);
            },
            onError
        );
}
