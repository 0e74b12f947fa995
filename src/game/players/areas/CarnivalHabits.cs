/*
 * Shows a tour the windows of the carnival and lets the steady player collect and spend there. For
 * the tour, ToEvent waits for an occasion to begin, opens the carnival and picks its flag. For the
 * steady player, Claim asks the server for the list of activities, takes what is ready and, once a
 * day, goes on to Shop. Replies with goods pass through Take, which brings the session's purse and
 * package up to date, so later checks in the same visit count what came before.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>The carnival and the two notices.</summary>
internal sealed class CarnivalHabits : Habits
{
    /// <summary>What he is always short of.</summary>
    public const string Materials = "box_cailiao1";

    /// <summary>He keeps so much for his draws.</summary>
    public const int SpareGold = 600;

    /// <summary>
    /// Names the window itself and, with a suffix after the dot, its several states in the list
    /// below.
    /// </summary>
    private const string Hall = "ui_win_jianianhua";

    /// <summary>
    /// Starts as the default date, which is no day of play, so his first visit gets past the check
    /// in Claim and shops.
    /// </summary>
    private DateOnly shoppedOn;

    public override IEnumerable<Sight> Sights =>
        [
            new(Hall, "jianianhua"),
            new("ui_win_jianianhuarule", "jianianhua", "CheckBtn"),
            new($"{Hall}.bulletin", game => ToEvent(game, Occasion.CarnivalBulletin)),
            new($"{Hall}.tasks", game => ToEvent(game, Occasion.CarnivalTasks)),
            new($"{Hall}.exchange", game => ToEvent(game, Occasion.CarnivalExchange)),
            new($"{Hall}.offers", game => ToEvent(game, Occasion.CarnivalOffers)),
            new($"{Hall}.power", game => ToEvent(game, Occasion.PowerRace)),
            new($"{Hall}.rush", game => ToEvent(game, Occasion.CarnivalRush)),
            new($"{Hall}.topup", game => ToEvent(game, Occasion.CarnivalTopUpRow)),
            new($"{Hall}.realms", game => ToEvent(game, Occasion.CrossSpendingRaceResult)),
            new("ui_win_huodongguide", "hailiangyuanbao"),
            new("ui_win_huodong", game => Sight.WaitForGreeting(game, "ui_win_huodong")) { AnnouncesEvents = true },
        ];

    /// <summary>Lets the days pass until it is on, and comes back to the main screen.</summary>
    public static void WaitFor(PlayedGame game, Occasion kind)
    {
        // The earliest run in the coming round decides. One that begins in three days gives 3 and
        // three days are skipped; one that has already begun gives zero or less, and nothing needs
        // to pass.
        int days = game.OnServer(c => c.Runs(new(c.Today, c.Today + Calendar.Round), kind).Min(run => run.Days.First) - c.Today);
        if (days <= 0)
            return;
        game.Skip(TimeSpan.FromDays(days));
        Frames(35);
        new Walker(game).GoHome();
    }

    public static void ToEvent(PlayedGame game, Occasion kind)
    {
        WaitFor(game, kind);
        // The server's own rules translate the occasion into the type number that the client's
        // flags carry, so the two sides cannot drift apart here.
        int type = game.OnServer(c => c.Rules.Data["srv_carnival"][$"{kind}"].Int("type"));
        Sight.Follow("jianianhua");
        Choose(type);
    }

    public static void Choose(int type)
    {
        // Exactly one active flag must carry the type, since Single throws on none and on two.
        // That is why ToEvent waits for the occasion first.
        Click(
            PlaceOf(
                World.All<JiaNianHuaItemProp>().Single(flag => flag.Object.Active && flag.VelkValue.activityType == type).Object
            )
        );
        Settle();
    }

    public override void Claim(SteadyPlayer player)
    {
        // Without a hint he still comes once a day, for the shopping. With a hint he comes again
        // the same day, but then just for gifts.
        if (!Session.VelkJiaNianHuaHint && shoppedOn == player.Today)
            return;
        var carnival = Ask<TotalDataResp>(player, "getActivityList", new firstJiaNianHuaReq());
        foreach (var entry in carnival.leftdata!.leftsingledata)
        {
            // Gifts come before the shopping, so that he can spend in Shop what he has just been
            // given.
            ClaimGifts(player, entry, carnival.rightdata!);
            if (shoppedOn != player.Today)
                Shop(player, entry, carnival.rightdata!);
        }
        // Set after the loop: set within it, the first activity would be shopped and the rest
        // passed over until tomorrow. A fault on the way leaves the date as it was.
        shoppedOn = player.Today;
        Session.VelkJiaNianHuaHint = false;
    }

    private static void ClaimGifts(SteadyPlayer player, LeftSingledata entry, RightData pages)
    {
        // An activity without a page of this kind yields an empty list, so the same entry can be
        // tried against both kinds of page.
        foreach (var row in pages.FindFirstActivity(entry.activityID)?.firstsinglelist.Where(row => row.IsGet()) ?? [])
            Claim(CarnivalType.TargetRequests[entry.activityType], Row(entry, row.giftID));
        foreach (var row in pages.FindFifthActivity(entry.activityID)?.fifthSinglelist.Where(row => row.IsGet()) ?? [])
            Claim(
                "GetDailyTaskGift",
                new GetHuoDongTaskGiftReq
                {
                    activityID = entry.activityID,
                    giftID = row.taskType,
                    subTaskId = row.subTaskType,
                    receivedType = entry.activityType == CarnivalType.Tasks ? 2 : 1,
                }
            );

        void Claim(string name, object request)
        {
            var reply = Ask<VelkGetHuoDongGiftResp>(player, name, request);
            Take(reply.success, reply.playerInfo, reply.packageItems);
        }
    }

    /// <summary>He trades tickets and silver for whatever they buy, and pays gold only for materials.</summary>
    private static void Shop(SteadyPlayer player, LeftSingledata entry, RightData pages)
    {
        foreach (var row in pages.FindThirdActivity(entry.activityID)?.thirdsinglelist ?? [])
        {
            // The last part of the list is left out of the price: of three parts, the first two
            // must be spared. The list must not be empty, or the range throws.
            if (!row.isCan || !row.rewardItemList[..^1].TrueForAll(CanSpare))
                continue;
            var reply = Ask<DuiHuanGiftResp>(player, CarnivalType.ExchangeRequests[entry.activityType], Row(entry, row.giftID));
            Take(reply.success, reply.playerInfo, reply.packageItems);
        }
        foreach (var row in pages.FindFourthActivity(entry.activityID)?.fourthsinglelist ?? [])
        {
            // The price comes on top of the reserve: at a price of 200 he needs 800 gold. Take
            // refreshes the gold after a purchase, so the next row is measured against what is
            // left.
            if (
                !row.isBuy
                || row.rewardItemList[0].itemName != Materials
                || Session.VelkPlayerInfo.gold < SpareGold + row.yuanbao
            )
                continue;
            var reply = Ask<QiangGouGiftResp>(player, CarnivalType.OfferRequests[entry.activityType], Row(entry, row.giftID));
            Take(reply.success, reply.playerInfo, reply.packageItems);
        }
    }

    /// <summary>
    /// Of silver he gives at most a fifth for one part: a count of 1,000 needs 5,000 silver, and
    /// 4,999 divides down to 999 and fails. Of other goods he may give his whole stock.
    /// </summary>
    private static bool CanSpare(VelkRewardItem part) =>
        (part.itemName == Purse.Silver ? Session.VelkPlayerInfo.silver / 5 : Session.VelkGetPackageItemNum(part.itemName))
        >= part.count;

    private static rightActivityClickReq Row(LeftSingledata entry, int id) =>
        new() { activityID = entry.activityID, giftID = id };

    /// <summary>For the requests that their windows send themselves.</summary>
    public static TResp Ask<TResp>(SteadyPlayer player, string name, object request) =>
        player.Ask<TResp>(answer => Session.VelkHttpRequest(name, request, answer, null, true, true, false));

    public static void Take(bool success, VelkPlayerInfo? self, List<VelkPackageItemInfo> stacks)
    {
        // A refusal is a fault and no ordinary outcome, because the callers here ask just for rows
        // that the server itself had marked as open to him.
        if (!success)
            throw new PlayFault("An event has refused the steady player what it had offered him.");
        Session.VelkPlayerInfo.CopyFrom(self);
        Session.VelkUpdatePackageItems(stacks);
    }
}
