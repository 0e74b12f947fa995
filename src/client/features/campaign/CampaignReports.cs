/*
 * Passes spending, gains and item use at stages to the SDK, adding the server and player details
 * from the current session to each call. Nothing is kept here and no balance is changed: the gold
 * reported is what the session holds at the moment of the call.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells the publisher what the player spends and gains at stages.</summary>
public static class CampaignReports
{
    private const int Purchase = 1;

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;
    private static GenSDKHelper Sdk => GenSDKHelper.instance;

    public static void UsedStamina(int amount) => Used("Power", amount);

    public static void UsedTickets(int amount) => Used("SaoDangLing", amount);

    public static void SpendsGold(int amount, string reason) =>
        Sdk.consume(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            amount,
            reason,
            Player.gold,
            Purchase
        );

    /// <summary>Nothing unless he has more now.</summary>
    public static void GainedGold(int before, string reason)
    {
        // The caller notes the gold beforehand and calls this after the session's balance has been
        // updated. From 100 to 130 it reports a gain of 30 and a balance of 130.
        if (Player.gold > before)
            Sdk.give(
                Session.VelkserverDbName,
                Session.VelkserverName,
                Player.playerId,
                Player.nickName,
                Player.gold - before,
                reason,
                Player.gold
            );
    }

    private static void Used(string item, int amount) =>
        Sdk.useItem(Session.VelkserverDbName, Session.VelkserverName, Player.playerId, Player.nickName, item, item, item, amount);
}
