/*
 * Passes spending, gains and used items on to the publisher's SDK. Nothing is kept here: zone,
 * player and gold are read at the moment of the call, so the time of the call decides what is
 * reported.
 */
namespace Banners.Client;

/// <summary>Tells the publisher what the player spends and gains.</summary>
public static class PublisherReports
{
    private const int Purchase = 1;

    private static GenSDKHelper Sdk => GenSDKHelper.instance;
    private static string Zone => Session.VelkserverDbName;
    private static string ZoneName => Session.VelkserverName;

    /// <summary>Before the purchase is asked for.</summary>
    public static void SpendsGold(int amount, string reason) =>
        Sdk.consume(Zone, ZoneName, Player.playerId, Player.nickName, amount, reason, Player.gold, Purchase);

    /// <summary>Nothing unless he has more now.</summary>
    public static void GainedGold(int before, string reason)
    {
        // Call it after the model has taken in the new gold. With 100 before and 160 now it
        // reports a gain of 60 and a balance of 160.
        if (Player.gold > before)
            Sdk.give(Zone, ZoneName, Player.playerId, Player.nickName, Player.gold - before, reason, Player.gold);
    }

    public static void Used(string item, int amount) =>
        Sdk.useItem(Zone, ZoneName, Player.playerId, Player.nickName, "", item, "", amount);

    public static void UsedStamina(int amount) => UsedAtStage("Power", amount);

    public static void UsedTickets(int amount) => UsedAtStage("SaoDangLing", amount);

    /// <summary>
    /// Gives the item's name in all three places, where Used fills only the middle one.
    /// </summary>
    private static void UsedAtStage(string item, int amount) =>
        Sdk.useItem(Zone, ZoneName, Player.playerId, Player.nickName, item, item, item, amount);
}
