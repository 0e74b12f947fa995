/*
 * Reads what the unlock table says of a feature, and reports the player's level to the platform's
 * SDK. PlayerUnlock holds only the unlock; each property looks its cell up by unlockId when asked.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class PlayerLevelUpTbl
{
    public const string tblName = "PlayerLevelUpInfo",
        id = "id",
        desc = "desc",
        atlas = "atlas",
        icon = "icon",
        windowName = "windowName",
        showwindow = "showwindow",
        before3d = "before3d";
}

/// <summary>A feature that a level has opened, as the table of unlocks tells of it.</summary>
internal readonly record struct PlayerUnlock(VelkLevelUpUnlock Unlock)
{
    public string Name => Cell(PlayerLevelUpTbl.desc);
    public string Window => Cell(PlayerLevelUpTbl.windowName).Trim();
    /// <summary>
    /// Only "1" counts as yes, with blanks around it ignored; an empty cell or "true" means no.
    /// </summary>
    public bool ShowsAbove => Cell(PlayerLevelUpTbl.showwindow).Trim() == "1";
    public bool Before3D => Cell(PlayerLevelUpTbl.before3d).Trim() == "1";

    /// <summary>Without a picture nothing is said of it.</summary>
    public bool IsAnnounced => Cell(PlayerLevelUpTbl.icon) != "";

    public void ShowIcon(Sprite sprite) =>
        VelkAtlasHelper.VelkBindSprite(sprite, Cell(PlayerLevelUpTbl.atlas), Cell(PlayerLevelUpTbl.icon));

    private string Cell(string column) => ResTableFullNameWrapper.GetItem(PlayerLevelUpTbl.tblName, Unlock.unlockId, column);
}

internal static class LevelReport
{
    public static void Send()
    {
        // The level is read at the moment of sending, so Session must already hold the new one
        // when this is called.
        var (session, player) = (Session, Session.VelkPlayerInfo);
        GenSDKHelper.instance.levelUp(
            session.VelkserverDbName,
            session.VelkserverName,
            player.playerId,
            player.nickName,
            player.Level,
            player.VipLevel
        );
    }
}
