using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the panels of growth all need: the player, ways to refuse, and the reports to the publisher.</summary>
public static class GrowthDesk
{
    public static VelkSysInfo Limits => Session.VelkSysInfo;

    /// <summary>Answers the condition, and tells the player why when it fails.</summary>
    public static bool Demand(bool condition, string key, params object[] values)
    {
        if (!condition)
            Hint(Local(key, values));
        return condition;
    }

    /// <summary>A grey button still takes the click, so that it can tell what is missing.</summary>
    public static void Offer(this OnClickWrapper button, bool isPossible) => Offer(button.Object, isPossible);

    public static void Offer(SceneObject button, bool isPossible) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, isPossible, forceEnabled: true);

    /// <summary>What a press would cost. One that can raise nothing has no price.</summary>
    public static void ShowPrice(this Label label, bool isForSale, int price) => label.Text = isForSale ? $"{price}" : "–";

    /// <summary>Opens the list of places where a material is found.</summary>
    public static void FindSources(string item, int needed, Action refresh) =>
        UIController.instance.ShowWindow(
            UIController.instance.uiManager?.Object,
            dropguideVelkUIManager.With(item, needed, refresh),
            true,
            null
        );
}
