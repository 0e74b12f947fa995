/*
 * Numbers the kinds of carnival events and maps those whose rows are claimed, exchanged or bought
 * to the name of the request to send. The type picks one of three tables; races, results, tasks
 * and the bulletin are in none of them, so a lookup has to allow for a missing key.
 */
namespace Banners.Messages;

/// <summary>The kinds of events at the carnival, and the request with which a row of each is claimed or bought.</summary>
public static class CarnivalType
{
    /// <summary>
    /// The values travel in activityType of LeftSingledata, so they must match the server; 4, 5 and
    /// 12 are not assigned.
    /// </summary>
    public const int DailyTopUp = 1, DailySpending = 2, TotalSpending = 3, TotalTopUp = 6, Login = 7, TopUpRow = 8;
    public const int SpendingRace = 9, PowerRace = 10, PowerResult = 20, SpendingResult = 21, CrossSpendingRace = 23, CrossSpendingResult = 24;
    public const int DailyExchange = 11, Exchange = 13;
    public const int Offers = 14, DailyOffers = 15, DailyRush = 16, Rush = 17;
    public const int DailyTasks = 18, Tasks = 19, Bulletin = 22;

    /// <summary>
    /// The indexer form lets a repeated key overwrite the earlier entry silently, where Add would
    /// throw.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, string> TargetRequests = new Dictionary<int, string>
    {
        [DailyTopUp] = "GetNewDailyPayGift",
        [DailySpending] = "GetNewSpendGoldGift",
        [TotalSpending] = "GetNewAccConsumptionGift",
        [TotalTopUp] = "GetNewAccPayGift",
        [Login] = "GetNewAccLoginGift",
        [TopUpRow] = "GetNewLianXuGift",
    };

    public static readonly IReadOnlyDictionary<int, string> ExchangeRequests = new Dictionary<int, string>
    {
        [DailyExchange] = "GetDuiHuanGift",
        [Exchange] = "GetAccDuiHuanGift",
    };

    public static readonly IReadOnlyDictionary<int, string> OfferRequests = new Dictionary<int, string>
    {
        [Offers] = "GetPlayerLimitTimeGift",
        [DailyOffers] = "GetPlayerLimitTimeDailyGift",
        [DailyRush] = "GetLimitTimeZoneGift",
        [Rush] = "GetLimitTimeZoneAccGift",
    };
}

/// <summary>Of the carnival's targets and the chests of a donation drive.</summary>
public static class ClaimStatus
{
    public const int NotReached = 0, Claimable = 1, Claimed = 2;
}
