/*
 * Passes what the player does on to the publisher's activity object, filling in UserId and, where
 * that report takes them, IP and the registration time, so that game code hands in only server,
 * player and event. Nothing is kept or queued: each report reads these values at the moment of the
 * call, and until they are set it goes out with an empty UserId and a null IP. The item methods
 * and most of the log events have empty bodies, so calling them has no effect.
 */
using Banners.Engine;

namespace Banners.Client;

// What players do, told to the publisher.
public sealed partial class GenSDKHelper
{
    /// <summary>
    /// Read through the HTTP wrapper on each use, so createRole and enterGame need that singleton
    /// to exist.
    /// </summary>
    private static string Registered => VelkHttpWrapper.instance.RegTime;

    /// <summary>
    /// UserId goes between the server's name and the player's id. All these arguments are strings,
    /// so the compiler won't notice two in the wrong order.
    /// </summary>
    public void createRole(string serverId, string serverName, string playerId, string playerName) =>
        activity.createRole(serverId, serverName, UserId, playerId, playerName, IP, Registered);

    public void enterGame(string serverId, string serverName, string playerId, string playerName, int level, int vipLevel) =>
        activity.enterGame(serverId, serverName, UserId, playerId, playerName, level, vipLevel, IP, Registered);

    public void levelUp(string serverId, string serverName, string playerId, string playerName, int level, int vipLevel) =>
        activity.levelUp(serverId, serverName, UserId, playerId, playerName, level, vipLevel, IP);

    /// <summary>
    /// Unlike levelUp, this report carries no IP.
    /// </summary>
    public void vipLevelup(string serverId, string serverName, string playerId, string playerName, int level, int vipLevel) =>
        activity.vipLevelup(serverId, serverName, UserId, playerId, playerName, level, vipLevel);

    public void submitPVEMission(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int bigStage,
        int smallStage
    ) => activity.submitPVEMission(serverId, serverName, UserId, playerId, playerName, bigStage, smallStage, IP);

    /// <param name="reason">One of <see cref="GeneralSDKDef"/>, filled in.</param>
    public void give(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int amount,
        string reason,
        int balance
    ) => activity.give(serverId, serverName, UserId, playerId, playerName, amount, reason, balance);

    /// <summary>
    /// Amount and balance go out as given, without a check or a change of sign; type is the one
    /// argument that give doesn't have.
    /// </summary>
    public void consume(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int amount,
        string reason,
        int balance,
        int type
    ) => activity.consume(serverId, serverName, UserId, playerId, playerName, amount, reason, balance, type);

    public void task(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        int type,
        int id,
        string name,
        int state
    ) => activity.task(serverId, serverName, UserId, playerId, playerName, type, id, name, state);

    // This publisher doesn't ask for these.
    public void addItem(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        string category,
        string itemId,
        string itemName,
        int amount
    ) { }

    public void useItem(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        string category,
        string itemId,
        string itemName,
        int amount
    ) { }

    public void getItem(
        string serverId,
        string serverName,
        string playerId,
        string playerName,
        string category,
        string itemId,
        string itemName,
        int price,
        int amount
    ) { }

    public void CallCompletedCreateRoleLogEvent() { }

    public void CallCompletedRegistrationLogEvent() { }

    public void CallInitiatedCheckoutLogEvent() { }

    public void CallPurchaseLogEvent() { }

    public void LogSpentCreditsEvent() { }

    public void LogAchievedLevelEvent() { }

    public void LogUnlockedAchievementEvent() { }

    public void LogUnlockedAchievementItem(string itemName) { }

    /// <summary>
    /// Only the fixed text reaches the log; guideStep is not written.
    /// </summary>
    public void LogCompletedTutorialEvent(string guideStep) => Log.Info("gensdkhelper:tutorial");

    /// <summary>
    /// Neither the legion's name nor its logo is written to the log.
    /// </summary>
    public void LogCreateGroupEvent(string legionName, string logo) => Log.Info("gensdkhelper:creategroup");
}

public static class GeneralSDK
{
    /// <summary>
    /// Sends nothing. The give that reaches the publisher is the one in GenSDKHelper, which takes
    /// an amount and a balance instead of gold before and after.
    /// </summary>
    public static void give(int goldBefore, int goldAfter, string reason) { }
}
