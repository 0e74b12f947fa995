using Banners.Messages;

namespace Banners.Client;

/// <summary>What the panels of growth all need: the player, ways to refuse, and the reports to the publisher.</summary>
public static class GrowthDesk
{
    private const int Purchase = 1;

    public static VelkPlayerInfo Player => Session.VelkPlayerInfo;
    public static VelkSysInfo Limits => Session.VelkSysInfo;
    public static VelkTopWindowContent TopBar => VelkTopWindowContent.instance;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public static string Words(string key, params object[] values) =>
        string.Format(VelkLocalizationWrapper.getLocalStr(key), values);

    public static void Tell(string key, params object[] values) => VelkFloatView.instance.VelkShow(Words(key, values), 2, 0.5f);

    /// <summary>Answers the condition, and tells the player why when it fails.</summary>
    public static bool Demand(bool condition, string key, params object[] values)
    {
        if (!condition)
            Tell(key, values);
        return condition;
    }

    /// <summary>A grey button still takes the click, so that it can tell what is missing.</summary>
    public static void Offer(this OnClickWrapper button, bool isPossible) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(button.Object, isPossible, forceEnabled: true);

    /// <summary>Opens the list of places where a material is found.</summary>
    public static void FindSources(string item, int needed, Action refresh, string general) =>
        UIController.instance.ShowWindow(
            UIController.instance.uiManager?.Object,
            "ui_win_dropguide",
            [item, needed, refresh, general],
            true,
            null
        );

    public static void ReportUse(string item, int amount) =>
        GenSDKHelper.instance.useItem(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            "",
            item,
            "",
            amount
        );

    public static void ReportGold(int amount, string reason) =>
        GenSDKHelper.instance.consume(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            amount,
            reason,
            Player.gold,
            Purchase
        );
}
