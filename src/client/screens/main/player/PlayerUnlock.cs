using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A feature that a level has opened, as the table of unlocks tells of it.</summary>
internal readonly record struct PlayerUnlock(VelkLevelUpUnlock Unlock)
{
    private const string Table = "PlayerLevelUpInfo";

    public string Name => Cell("desc");
    public string Window => Cell("windowName").Trim();
    public bool ShowsAbove => Cell("showwindow").Trim() == "1";
    public bool Before3D => Cell("before3d").Trim() == "1";

    /// <summary>Without a picture nothing is said of it.</summary>
    public bool IsAnnounced => Cell("icon") != "";

    public void ShowIcon(Sprite sprite) => VelkAtlasHelper.VelkBindSprite(sprite, Cell("atlas"), Cell("icon"));

    private string Cell(string column) => ResTableFullNameWrapper.GetItem(Table, Unlock.unlockId, column);
}

internal static class LevelReport
{
    public static void Send()
    {
        var (session, player) = (VelkHttpWrapper.instance, VelkHttpWrapper.instance.VelkPlayerInfo);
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
