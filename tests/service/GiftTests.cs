/*
 * Tests what the service does with rewards and payments: how replies merge into records that a
 * screen holds, how lists are sorted, when a claim counts and how long receipts are kept. A test
 * usually puts a record in place with Service.Keep or sets replies on the stage, calls the
 * service, and then looks at the record, the callback's argument or the requests in stage.Sent and
 * stage.Names. In the gift steps a ReceivedStatus of 0 is not yet earned, 1 can be claimed and 2
 * has been claimed.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Tests.Service;

/// <summary>What is earned, bought and claimed.</summary>
public sealed class GiftTests : IDisposable
{
    private readonly ServiceStage stage = new();

    private static VelkHttpWrapper Service => ServiceStage.Service;

    public void Dispose()
    {
        // Runs after each test, so a fault that the stage has noted fails even a test whose own
        // assertions have passed.
        Assert.NoFaults(stage.Faults);
        stage.Dispose();
    }

    private static VelkHuoDongGift Step(int id, int status, int needCount = 0) =>
        new()
        {
            id = id,
            ReceivedStatus = status,
            needCount = needCount,
        };

    /// <summary>
    /// Writes the steps as id:status in list order, such as "1:2 2:1", so that one comparison
    /// covers both order and status.
    /// </summary>
    private static string Show(IEnumerable<VelkHuoDongGift> steps) =>
        string.Join(' ', steps.Select(s => $"{s.id}:{s.ReceivedStatus}"));

    /// <summary>
    /// The rows are the 3 x 2 x 1 = 6 orders in which the three replies can arrive.
    /// </summary>
    [Theory]
    [InlineData("claim", "event", "order")]
    [InlineData("claim", "order", "event")]
    [InlineData("event", "claim", "order")]
    [InlineData("event", "order", "claim")]
    [InlineData("order", "claim", "event")]
    [InlineData("order", "event", "claim")]
    public void A_screen_sees_every_reply_in_the_record_that_it_holds(params string[] order)
    {
        // The player claims the first step while his payment earns the third.
        static List<VelkHuoDongGift> Steps() => [Step(1, 2), Step(2, 1), Step(3, 1)];
        // Keep returns the record that the service goes on using, and shown plays the screen that
        // has it open. Step 1 can be claimed; step 3 and the total are not earned yet.
        var shown = Service.Keep<VelkPayDayGiftResp>(
            new()
            {
                activityID = 8,
                huoDongGifts = [Step(1, 1), Step(2, 1), Step(3, 0)],
                totalGift = Step(9, 0),
            }
        )!;
        var first = shown.huoDongGifts[0];
        foreach (string reply in order)
        {
            switch (reply)
            {
                case "claim":
                    // This reply knows step 1 only and must change that step alone: when it comes
                    // last, step 3 has to stay at the 1 that an earlier reply brought.
                    stage.Reply("GetPayDayGift", new VelkGetHuoDongGiftResp { success = true, gift = Step(1, 2) });
                    Service.VelkGetPayDayGift(1, false, Assert.True, null);
                    break;
                case "event":
                    // Steps() builds new objects on each call, so a service that took over this
                    // list instead of copying into its own would fail Assert.Same below.
                    Service.Keep<VelkPayDayGiftResp>(
                        new()
                        {
                            activityID = 8,
                            huoDongGifts = Steps(),
                            totalGift = Step(9, 1),
                        }
                    );
                    break;
                case "order":
                    Service.VelkDoCheckOrderResp(
                        new()
                        {
                            success = true,
                            payDayGiftResp = new()
                            {
                                activityID = 8,
                                huoDongGifts = Steps(),
                                totalGift = Step(9, 1),
                            },
                        },
                        null
                    );
                    break;
            }
        }
        Assert.Equal("1:2 2:1 3:1", Show(shown.huoDongGifts));
        Assert.Same(first, shown.huoDongGifts[0]);
        // The other two replies are handed to the service directly, so the claim is the first
        // request on the stage in each order.
        Assert.Equal(8, stage.Sent[0].Read<VelkGetHuoDongGiftReq>().activityID);
        // The total gift is not in the list: with true the reply goes to totalGift, and the steps
        // keep their statuses.
        stage.Reply("GetPayDayGift", new VelkGetHuoDongGiftResp { success = true, gift = Step(9, 2) });
        Service.VelkGetPayDayGift(9, true, Assert.True, null);
        Assert.Equal((2, "1:2 2:1 3:1"), (shown.totalGift!.ReceivedStatus, Show(shown.huoDongGifts)));
    }

    [Fact]
    public void Lists_begin_with_what_can_be_claimed()
    {
        // Status 1 comes first, then 0, then 2, and steps of equal status go by id, so 4:1 and 1:1
        // change places.
        Service.Keep<VelkLookForGiftResp>(new() { huoDongGifts = [Step(5, 2), Step(3, 0), Step(4, 1), Step(1, 1), Step(2, 0)] });
        Assert.Equal("1:1 4:1 2:0 3:0 5:2", Show(Service.VelkGetLookForGiftItems()));
        // Tasks follow the same idea with 3 as the last status: c has 1, a has the unset 0, b has
        // 3.
        Assert.Equal(
            "cab",
            string.Concat(
                Service
                    .VelkGetGoaltaskItems([
                        new() { taskId = "b", status = 3 },
                        new() { taskId = "a" },
                        new() { taskId = "c", status = 1 },
                    ])
                    .Select(t => t.taskId)
            )
        );
        Service.Keep<VelkLevelGiftResp>(
            new() { items = [new() { level = 20, received = true }, new() { level = 30 }, new() { level = 10 }] }
        );
        // The received level 20 goes to the end, and the others rise from 10 to 30.
        Assert.Equal([10, 30, 20], Service.VelkGetLevleGiftItems().Select(g => g.level));
    }

    [Fact]
    public void Gold_spent_counts_as_soon_as_it_is_spent()
    {
        Service.Keep<VelkSpendGoldGiftResp>(
            new() { timesup = true, huoDongGifts = [Step(1, 0, 300), Step(2, 0, 800), Step(3, 2, 100)] }
        );
        // The statuses are worked out from this number. With 500 spent, step 1 (300) goes from 0
        // to 1 and step 2 (800) stays at 0. Step 3 stays at 2 although its 100 is reached, since a
        // claimed step must not open again.
        Service.playerInfo.todaySpendGold = 500;
        VelkSpendGoldGiftResp? shown = null;
        Service.VelkSpendGoldGift(e => shown = e);
        Assert.Equal("1:1 2:0 3:2", Show(shown!.huoDongGifts));
    }

    [Fact]
    public void A_refused_claim_can_be_made_again()
    {
        Service.Keep<VelkLeiJiLoginGiftResp>(
            new() { tabs = [new() { tabType = 2, leiJiItems = [new() { id = 7, status = 1 }] }] }
        );
        Service.Keep<VelkDayPayLittleResp>(new() { items = [new() { id = 7, status = 1 }] });
        // The refusal comes first and must leave both statuses at 1; the second pass then shows
        // that the same claim still goes through and sets them to 2.
        foreach (bool granted in (bool[])[false, true])
        {
            stage.Reply("getAccLoginGift", new LeiJiLoginGiftRewardResp { success = granted });
            stage.Reply("chaoZhiGiftReward", new DayPayLittleRewardResp { success = granted });
            Service.VelkGetLeiJiLoginReward(2, 7, null, null);
            Service.VelkGetDayPayLittleReward(7, null, null);
            int status = granted ? 2 : 1;
            Assert.Equal(
                (status, status),
                (
                    Service.payCache.leiJiLoginGiftResp!.tabs[0].leiJiItems[0].status,
                    Service.payCache.dayPayLittleResp!.items[0].status
                )
            );
        }
        // There is no such event.
        Service.VelkGetDailyPayGift(1, null, null);
        // With no record of the event kept, the call ends before a request goes out.
        Assert.DoesNotContain("GetDailyPayGift", stage.Names);
    }

    [Fact]
    public void Rank_rewards_are_asked_for_once_while_the_event_runs()
    {
        stage.Reply("CheckRankReward", new VelkCheckRewardResp { records = [new() { maxRank = 10 }], myRank = 99 });
        // This rank differs from the 99 above to show where an answer takes it from: type 1 gets
        // the 3 of the roulette, type 4 the 99 of its own reply. The roulette is therefore loaded
        // before the first question.
        stage.Reply("InitRoulette", new VelkRouletteResp { myRank = 3 });
        Service.VelkInitRoulette(null, null);
        List<(int, int)> answers = [];
        foreach (int type in (int[])[1, 1, 4, 4])
            Service.VelkCheckRankReward(type, r => answers.Add((r.records[0].maxRank, r.myRank)));
        Assert.Equal([(10, 3), (10, 3), (10, 99), (10, 99)], answers);
        // Four calls make three requests, so one repeated call is answered from what an earlier
        // one brought.
        Assert.Equal(3, stage.Names.Count(n => n == "CheckRankReward"));
    }

    private sealed class AppStore : DesktopActivity
    {
        /// <summary>
        /// With 1 here the check of orders goes out as a VelkCheckOrderIosReq that carries the
        /// receipts held so far.
        /// </summary>
        public override int isStandardClientPay() => 1;
    }

    [Fact]
    public void Receipts_are_kept_until_the_server_has_seen_them()
    {
        // The helper's activity is shared beyond this test, so the finally block puts a plain one
        // back even when an assertion fails.
        GenSDKHelper.Use(new AppStore());
        try
        {
            // Runs one check and returns the receipts it sent, or none if no request went out.
            // seen is the list of receipts that the server's reply names. Sent is cleared first,
            // so that Single finds just this request.
            string[] Asked(Action check, params List<string> seen)
            {
                stage.Sent.Clear();
                stage.Reply("checkOrder", new VelkCheckOrderIosResp { resp = new(), receipts = seen });
                check();
                return stage.Sent.Count == 0 ? [] : [.. stage.Sent.Single().Read<VelkCheckOrderIosReq>().receipts];
            }
            Assert.Equal(["one"], Asked(static () => Service.VelkonPayBack("one")));
            // The first reply named no receipt, so "one" is still held; handing it in again must
            // not store it twice.
            Assert.Equal(["one"], Asked(static () => Service.VelkonPayBack("one")));
            // "one" is dropped once this reply names it, and "unknown", which was not held,
            // changes nothing. "two" stays for the next check.
            Assert.Equal(["one", "two"], Asked(static () => Service.VelkonPayBack("two"), "one", "unknown"));
            Assert.Equal(["two"], Asked(static () => Service.VelkCheckOrder(null), "two"));
            Assert.Empty(Asked(static () => Service.VelkCheckOrder(null)));
        }
        finally
        {
            GenSDKHelper.Use(new());
        }
    }
}
