/*
 * Checks the rules of top-ups, cards, gifts and codes by sending requests to the server, with no
 * window involved. Small helpers wrap one request each and mostly reduce the reply to whether it
 * was granted, so that tests can put claims into lists and run them through ExpectRefused or
 * assert them in turn. A purchase takes three steps: Order creates it, Pay also confirms it by its
 * serial number, and TopUp finally collects the goods. Do and Ask reach the player on the server
 * directly, and PassDays moves the days on which daily claims and running cards depend.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Store;

public sealed class OfferRuleTests : RealRealm
{
    /// <summary>
    /// Product numbers as the order request takes them. Month, Life and Fund cannot be ordered
    /// again while they run, whereas the tests put no such limit on Gold.
    /// </summary>
    private const int Gold = 1,
        Month = 7,
        Life = 8,
        Fund = 9,
        Pack = 10;

    private Task<VelkCreateOrderResp> Order(int product) =>
        Send<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", new() { productId = product });

    /// <summary>
    /// Stops before the goods are collected, so that a test can look at the time between payment
    /// and delivery.
    /// </summary>
    private async Task Pay(int product) =>
        await Send<ServerAccept, ServerAccept>("standInPay", new() { accStr = (await Order(product)).serialNum });

    private async Task<VelkCheckOrderResp> TopUp(int product)
    {
        await Pay(product);
        return await Send<VelkCheckOrderReq, VelkCheckOrderResp>("checkOrder", new());
    }

    /// <summary>
    /// The id can be replaced to check that a claim naming another card is refused even while the
    /// month card runs.
    /// </summary>
    private async Task<bool> MonthDay(string id = "pay_yueka") =>
        (await Send<ServerAccept, VelkRewardMonthCardResp>("GetMonthCard", new() { accStr = id })).status;

    private async Task<bool> MonthGift() =>
        (await Send<ServerAccept, VelkRewardMonthCardGiftResp>("GetMonthCardGift", new())).success;

    private async Task<bool> Welfare(int id) =>
        (await Send<RewardWelfareReq, VelkRewardWelfareResp>("RewardMonthCardWelfare", new() { id = id })).status;

    private async Task<bool> LifeDay() => (await Send<ServerAccept, RewardLifeTimeCardResp>("GetLifeTimeCard", new())).status;

    private async Task<bool> LifeGift() =>
        (await Send<ServerAccept, RewardLifeTimeCardGiftResp>("GetLifeTimeCardGift", new())).success;

    private async Task<bool> FundStep(int level, string id = "pay_jijin") =>
        (
            await Send<VelkRewardGrowthFundReq, VelkRewardGrowthFundResp>("RewardGrowthFund", new() { id = id, level = level })
        ).success;

    private async Task<bool> FirstGift() =>
        (await Send<VelkRewardFirstPayGiftReq, VelkRewardFirstPayGiftResp>("GetFirstPayGift", new())).status;

    private async Task<bool> DayGift(int id) =>
        (await Send<VelkDayPayLittleReq, DayPayLittleRewardResp>("chaoZhiGiftReward", new() { id = id })).success;

    private async Task<bool> VipGift() => (await Send<ServerAccept, VelkRewardVIPGiftResp>("RewardVIPGift", new())).status;

    private Task<VelkGetFreePowerResp> Meal(int id = 1, string general = ZhaoYun) =>
        Send<VelkGetFreePowerReq, VelkGetFreePowerResp>("GetFreePower", new() { id = id, wuJiangName = general });

    /// <summary>
    /// Returns the status itself, because tests must tell one reason for refusal from another. 0
    /// means that the code was accepted.
    /// </summary>
    private async Task<int> Code(string code) =>
        (await Send<VelkGiftCodeReq, VelkGiftCodeResp>("RewardGiftCode", new() { code = code })).status;

    private Task<VelkCheckBuyGiftResp> CheckPack() => Send<ServerAccept, VelkCheckBuyGiftResp>("checkBuyGift", new());

    /// <summary>
    /// Runs the requests one after another and compares the encoded player before and after each. A
    /// refusal thus has to leave the whole saved state untouched, not merely answer no. The
    /// requests come as functions so that none starts before its snapshot is taken.
    /// </summary>
    private async Task ExpectRefused(params Func<Task<bool>>[] requests)
    {
        byte[] Saved() => Ask(c => Wire.Encode(c.Player));
        foreach (var (number, request) in requests.Index())
        {
            byte[] before = Saved();
            Assert.False(await request(), $"Request {number} was granted.");
            Assert.Equal(before, Saved());
        }
    }

    [Fact]
    public async Task Nothing_is_given_before_it_is_earned_or_twice()
    {
        // A new role has earned nothing. The requests for codes ask whether the status differs
        // from the expected one, so the false that is wanted here proves that exact reason, such
        // as NotOpen.
        await ExpectRefused(
            () => MonthDay(),
            MonthGift,
            () => Welfare(1),
            LifeDay,
            LifeGift,
            () => FundStep(10),
            FirstGift,
            () => DayGift(1),
            VipGift,
            async () => (await Order(Pack)).created,
            async () => (await Order(-1)).created,
            async () => (await CheckPack()).hasRewardItem,
            async () => (await Meal(2)).success,
            async () => (await Meal(1, "wujiang_lvbu")).success,
            async () => await Code("TAOYUAN") != VelkEGiftCodeStatus.NotOpen,
            async () => await Code(new string('A', 5000)) != VelkEGiftCodeStatus.NotExist,
            async () => (await Send<ABOrderReq, ABOrderResp>("doAibeiOrder", new())).success,
            async () => (await Send<checkUnionPayTNReq, checkUnionPayTNResp>("doUnionOrder", new() { orderId = "x" })).success
        );
        // Older roles have every gift from the start.
        Do(c => (c.Player.Level, c.Player.CityGrows) = (12, false));
        // Having bought all three, the role must still be refused what lies beyond them: unknown
        // ids, a fund step for level 15 at level 12, and a second order of something that is
        // running.
        foreach (int product in (int[])[Month, Life, Fund])
            await TopUp(product);
        await ExpectRefused(
            () => MonthDay("other"),
            () => Welfare(2),
            () => Welfare(-1),
            () => FundStep(15),
            () => FundStep(0),
            () => FundStep(10, "other"),
            () => DayGift(int.MaxValue),
            async () => (await Order(Month)).created,
            async () => (await Order(Life)).created,
            async () => (await Order(Fund)).created,
            async () => await Code("CHIBI") != VelkEGiftCodeStatus.NotOpen
        );
        Func<Task<bool>>[] daily = [() => MonthDay(), LifeDay, VipGift, async () => (await Meal()).success];
        // The code was refused in capitals before level 12 and is accepted here in mixed case, so
        // its letters are compared without regard to case.
        Func<Task<bool>>[] once =
        [
            MonthGift,
            LifeGift,
            FirstGift,
            () => Welfare(1),
            () => FundStep(10),
            () => DayGift(3),
            async () => await Code("taoYuan") == 0,
        ];
        foreach (var claim in daily.Concat(once))
            Assert.True(await claim());
        // The same functions are called a second time on the same day, and now the daily claims
        // must be refused as well.
        await ExpectRefused([.. daily, .. once]);
        // The role's first 200 and all that was bought and claimed come to 2540. As this is read
        // after the repeated claims, it also shows that they paid nothing.
        Assert.Equal(200 + 300 + 980 + 500 + 100 + 60 + 200 + 100 + 100, Ask(c => c.Count(Purse.Gold)));

        PassDays(1);
        // Loads the new day first, so that whatever this changes in the player is done before
        // ExpectRefused takes its bytes.
        await State();
        await ExpectRefused(once);
        foreach (var claim in daily)
            Assert.True(await claim());
    }

    /// <summary>
    /// The gift is claimed at 100 points, and 5000 more then raise the VIP level. For the rest of
    /// that day the list must still show the reward of 10,000 that belongs to the claim; on the
    /// next day it follows the new level.
    /// </summary>
    [Fact]
    public async Task Who_rises_after_his_daily_gift_still_sees_what_he_was_given()
    {
        Do(c => c.Give(Purse.VipPoints, 100));
        Assert.True(await VipGift());
        Do(c => c.Give(Purse.VipPoints, 5000));
        Assert.Contains((await TopUp(Gold)).vipGiftResp!.rewardItemList, reward => reward.count == 10_000);
        PassDays(1);
        Assert.DoesNotContain((await State()).vipGiftResp!.rewardItemList, reward => reward.count == 10_000);
    }

    [Theory]
    [InlineData("uses", "0", VelkEGiftCodeStatus.NoCount)]
    [InlineData("uses", "1", VelkEGiftCodeStatus.Success)]
    [InlineData("channel", "elsewhere", VelkEGiftCodeStatus.WrongChannel)]
    [InlineData("first", "900", VelkEGiftCodeStatus.InvalidDate)]
    [InlineData("last", "0", VelkEGiftCodeStatus.InvalidDate)]
    [InlineData("last", "900", VelkEGiftCodeStatus.Success)]
    public void A_gift_code_keeps_its_limit(string limit, string value, int status)
    {
        string[] columns = ["code", "batch", "level", "uses", "channel", "first", "last"];
        // Builds a table of one row in which the tested column alone has a value, so that no other
        // limit can decide the result. Judge is asked directly, without a request.
        var file = new ResFile
        {
            items = [.. columns.Select(column => new ResItem { key = column, value = [column == limit ? value : ""] })],
        };
        Do(c => c.Player.Level = 15);
        Assert.Equal(status, Ask(c => GiftCodeFeature.Judge(c, new Table("codes", file).Rows.Single())));
    }

    [Fact]
    public async Task The_month_card_runs_thirty_days_and_can_then_be_renewed()
    {
        // Without a card the remaining days are -1, not 0, and the day counts as received, so
        // nothing is offered. An expired card, by contrast, shows 0 below.
        Assert.Equal((-1, true), ((await State()).monthCard!.remainDays, (await State()).monthCard!.received));
        await Pay(Month);
        // A second order is refused from the payment on, although the first has not been delivered
        // yet.
        Assert.False((await Order(Month)).created);
        var delivered = await Send<VelkCheckOrderReq, VelkCheckOrderResp>("checkOrder", new());
        Assert.Equal((30, CardGiftStatus.Ready), (delivered.monthCard!.remainDays, delivered.monthCard.monthCardGiftStatus));
        Assert.Equal(VelkFirstPayGiftStatus.CanReceive, delivered.firstPay!.ReceivedStatus);
        Assert.Equal([1, 1, 0], delivered.dayPayLittleResp!.items.Select(tier => tier.status));
        // 30 less 29 leaves one day, on which the claim still works. One day more brings 0, the
        // claim is refused, and a new card can be ordered.
        PassDays(29);
        Assert.True(await MonthDay());
        PassDays(1);
        Assert.Equal((false, 0), (await MonthDay(), (await State()).monthCard!.remainDays));
        var renewed = (await TopUp(Month)).monthCard!;
        Assert.Equal((30, false), (renewed.remainDays, renewed.received));
        Assert.Equal([1, 1, 0], renewed.items.Select(tier => tier.status));
    }

    [Fact]
    public async Task A_pack_is_sold_once_on_its_day_and_waits_until_it_is_fetched()
    {
        Do(c => c.Player.Level = 37);
        var delivered = await TopUp(Pack);
        // The delivery succeeds but lists no goods, since a pack is handed out by CheckPack and
        // waits on the server until then.
        Assert.Equal((true, 0), (delivered.success, delivered.giftItems.Count));
        Assert.False((await Order(Pack)).created);
        PassDays(1);
        Assert.True((await State()).showBuyGift);
        // The first fetch brings the three rewards and clears the mark; the one after it finds
        // nothing, and the main screen no longer offers the pack.
        var fetched = await CheckPack();
        Assert.Equal((false, 3), (fetched.hasShowItem, fetched.buyGiftResp!.rewardItems.Count));
        Assert.Equal((false, false), ((await CheckPack()).hasRewardItem, (await State()).showBuyGift));
    }

    [Fact]
    public async Task Receipts_prove_nothing_and_that_of_an_open_order_is_kept()
    {
        // The order exists but is unpaid, so its receipt earns no goods. The reply names the
        // receipts that are done with: the unknown one is listed, while the open one is missing
        // from the list and so remains for later.
        string open = PayRoutes.Receipt((await Order(Gold)).serialNum);
        var reply = await Send<VelkCheckOrderIosReq, VelkCheckOrderIosResp>(
            "checkReceipts",
            new() { receipts = [open, "forged"] }
        );
        Assert.False(reply.resp!.success);
        Assert.Equal(["forged"], reply.receipts);
    }
}
