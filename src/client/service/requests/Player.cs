/*
 * Handles the player's free meals, a change of name and the reward for a new level. Meals are
 * shown from state the client already holds, while eating one, renaming and levelling up go to the
 * server, whose replies bring the player up to date through Finish.
 */
using Banners.Messages;

namespace Banners.Client;

// The player himself: his meals, his name and his level.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Asks nobody: the callback gets freePowerInit as it stands at this moment.
    /// </summary>
    public void VelkInitFreePower(Action<VelkFreePowerResp>? onFinished) => Finish(onFinished, freePowerInit);

    /// <summary>Generals who can be invited to a meal, the most generous first.</summary>
    public List<WuJiangBase> VelkGetFreePowerWuJiangs() =>
        [.. VelkGetAllWuJiangs().OrderByDescending(VelkAssetHelper.VelkFreePowerCount).ThenByDescending(static g => g.level)];

    public void VelkGetFreePower(
        int id,
        string wuJiangName,
        int clickCount,
        Action<VelkGetFreePowerResp>? onFinished,
        Action? onError
    ) =>
        Ask(
            "GetFreePower",
            new VelkGetFreePowerReq
            {
                id = id,
                wuJiangName = wuJiangName,
                clickCount = clickCount,
            },
            (VelkGetFreePowerResp r) => Finish(onFinished, r, r.freePowerResp, r.playerInfo),
            onError
        );

    /// <summary>
    /// Status 0 means the new name was accepted. Otherwise null goes to Finish in the player's
    /// place, so a refused name changes nothing, while the callback still gets the reply and can
    /// tell why from its status.
    /// </summary>
    public void VelkChangename(string modifiedname, Action<VelkChangeNicknameResp>? onFinished, Action? onError) =>
        Ask(
            "changeNickName",
            new VelkChangeNickNameReq { modifiedname = modifiedname },
            (VelkChangeNicknameResp r) => Finish(onFinished, r, r.changenameStatus == 0 ? r.playerinfo : null),
            onError
        );

    /// <param name="onFinished">Not called once the player has left the game.</param>
    public void VelkgetPlayerLevelUp(ServerAccept req, Action<VelkPlayerLevelUpInfo>? onFinished, Action? onError) =>
        Ask(
            "getPlayerLevelUp",
            req,
            (VelkPlayerLevelupInfoExt r) =>
            {
                // Checked when the reply arrives, not when the request leaves, as the player may
                // go in between. Returning before Finish also keeps the reply's player and items
                // out of the state.
                if (!isEnteredGame)
                    return;
                Finish(onFinished, r.levelupInfo!, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );
}
