namespace Banners.Client;

/// <summary>The questions with which an arena sells an attempt or the end of a rest.</summary>
internal static class ArenaOffers
{
    public static void Sell(UIManager screen, string question, int gold, Action buy) =>
        screen.VelkShowBuyCountAlertView(
            Local("BuyTitle"),
            question,
            gold,
            Local("cancel"),
            null,
            Local("sure"),
            () => screen.Act(buy),
            false,
            "ui_com_yuanbao"
        );

    /// <summary>Tells why nothing is sold, and leads to the top-up.</summary>
    public static void OfferGold(UIManager screen, string reason) =>
        screen.Confirm(reason, () => TopBar.AddGold(null), "BuyTitle");
}
