using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the escort share.</summary>
public static class EscortDesk
{
    public const int Idle = 0,
        OnTheRoad = 1,
        Arrived = 2;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    extension(VelkHuBaoItem slot)
    {
        public bool IsLocked => Session.VelkPlayerInfo.VipLevel < slot.vipLevel;
    }

    public static string VelkShowTime(long milliseconds) => exploreVelkUIManager.ClockText(milliseconds / 1000);

    /// <summary>Tells the player what he lacks.</summary>
    public static bool CanSearch(int price) => VelkTopWindowContent.instance.CheckSilver(price) && CanRob();

    public static bool CanRob() => VelkCheckStatusHelper.VelkCheckRobPower(Session.VelkGetHuBaoResp().robPower);

    /// <param name="playerId">Whom to take revenge on; empty for anybody.</param>
    public static void Search(string playerId, int price, Action<VelkHuBaoSearchResp> onFound)
    {
        ReportUse("Silver", price);
        Session.VelkHuBaoSearch(playerId, Show, null);

        void Show(VelkHuBaoSearchResp reply)
        {
            VelkTopWindowContent.instance.UpdateValue();
            if (reply.success)
                onFound(reply);
            else
                VelkFloatView.instance.VelkShow(VelkLocalizationWrapper.getLocalStr("hubaosearchfail"), 2, 0.5f);
        }
    }

    public static void ReportUse(string item, int amount)
    {
        var player = Session.VelkPlayerInfo;
        GenSDKHelper.instance.useItem(
            Session.VelkserverDbName,
            Session.VelkserverName,
            player.playerId,
            player.nickName,
            "",
            item,
            "",
            amount
        );
    }

    public static void ShowKind(Sprite icon, int type) => icon.Name = VelkHuBaoTbl.GetIcon(type);
}
