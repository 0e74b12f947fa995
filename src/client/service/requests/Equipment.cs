/*
 * Breaks through and levels up the equipment of a general. The public methods fill in a request
 * and choose an endpoint; BreakUp and LevelUp send it and pass the changed general, with the
 * player or the materials, to Finish. VelkLevelupEquip calls Ask itself because its reply has
 * another type.
 */
using Banners.Messages;

namespace Banners.Client;

// Weapon, armour and accessory of a general. Without a piece the request is about all three.
public sealed partial class VelkHttpWrapper
{
    public void VelkEquipBreakup(string owner, int equipType, int breakLevel, Action<int>? onFinished, Action? onError) =>
        BreakUp(
            "EquipBreakup",
            new()
            {
                owner = owner,
                equipType = equipType,
                breakLevel = breakLevel,
            },
            onFinished,
            onError
        );

    /// <summary>
    /// Only the owner is set. The piece and the level keep the defaults of the request type, and
    /// the endpoint differs from that for one piece.
    /// </summary>
    public void VelkAllEquipBreakup(string owner, Action<int>? onFinished, Action? onError) =>
        BreakUp("BreakUpAllEquip", new() { owner = owner }, onFinished, onError);

    /// <summary>
    /// The caller gets the bare status and must tell success from refusal itself.
    /// </summary>
    public void VelkLevelupEquip(string owner, int level, int equipType, Action<int>? onFinished, Action? onError) =>
        Ask(
            "LevelupEquip",
            new VelkVelkEquipLevelupReq
            {
                owner = owner,
                level = level,
                equipType = equipType,
            },
            (VelkEquipLevelupResp r) => Finish(onFinished, r.status, r.wuJiang, r.playerInfo),
            onError
        );

    /// <summary>
    /// Unlike VelkLevelupEquip, it reports a whole VelkEquipAutoLevelupResp and not just a status.
    /// </summary>
    public void VelkAutoLevelupEquip(
        string owner,
        int level,
        int equipType,
        Action<VelkEquipAutoLevelupResp>? onFinished,
        Action? onError
    ) =>
        LevelUp(
            "AutoLevelupEquip",
            new()
            {
                owner = owner,
                level = level,
                equipType = equipType,
            },
            onFinished,
            onError
        );

    public void VelkAllLevelupEquip(string owner, Action<VelkEquipAutoLevelupResp>? onFinished, Action? onError) =>
        LevelUp("LevelUpAllEquip", new() { owner = owner }, onFinished, onError);

    public void VelkAutoLevelupAllEquip(string owner, Action<VelkEquipAutoLevelupResp>? onFinished, Action? onError) =>
        LevelUp("AutoLevelupAllEquip", new() { owner = owner }, onFinished, onError);

    /// <summary>
    /// The result is only the status; the general, the weapon and the materials go to Finish as
    /// records.
    /// </summary>
    private void BreakUp(string url, VelkEquipBreakupReq req, Action<int>? onFinished, Action? onError) =>
        Ask(url, req, (VelkEquipBreakupResp r) => Finish(onFinished, r.status, r.wuJiang, r.weapon, r.mats), onError);

    /// <summary>
    /// An endpoint used here must answer with VelkEquipAutoLevelupRespExt, whose inner resp is what
    /// the caller receives.
    /// </summary>
    private void LevelUp(
        string url,
        VelkVelkEquipLevelupReq req,
        Action<VelkEquipAutoLevelupResp>? onFinished,
        Action? onError
    ) => Ask(url, req, (VelkEquipAutoLevelupRespExt r) => Finish(onFinished, r.resp!, r.wuJiang, r.playerInfo), onError);
}
