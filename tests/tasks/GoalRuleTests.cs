/*
 * Checks two sets of server rules: the reward goals with their limited offers and grand reward,
 * and the arrow donation drive. The helpers send one request through the client that RealRealm
 * supplies and hand back the answer or the one field a test compares. A test shapes the player
 * with Do, moves the calendar with PassDays and then compares answers with what State reports.
 * Order matters, because the awaits inside a tuple run from left to right and a repeated claim
 * meets what the first one left behind.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Tasks;

public sealed class GoalRuleTests : RealRealm
{
    private async Task<bool> Claim(string id) =>
        (await Client.Send<VelkRewardGoalTaskReq, VelkRewardGoalTaskResp>("RewardGoalTask", new() { taskId = id }))!.success;

    /// <summary>
    /// The space at the end belongs to the message name that is sent; trimming it would ask for
    /// another name.
    /// </summary>
    private async Task<bool> Buy(string id) =>
        (
            await Client.Send<VelkBuyOnSaleItemReq, VelkRewardGoalTaskLimitTimeBuy>(
                "RewardGoalTaskLimitTimeBuy ",
                new() { taskId = id }
            )
        )!.success;

    private async Task<int> GrandReward() =>
        (await Client.Send<ServerAccept, VelkRewardGoalTaskTotalResp>("RewardGoalTaskTotal", new()))!.rewardItem!.count;

    /// <summary>
    /// Passes the days one by one with an empty action on each, so PlayOn(8) gives eight days with
    /// the player present, while PassDays(20) is a single jump with nothing done in between.
    /// </summary>
    private void PlayOn(int days)
    {
        for (int day = 0; day < days; day++)
        {
            PassDays(1);
            Do(_ => { });
        }
    }

    [Fact]
    public async Task Goals_and_offers_keep_to_the_days_played_and_the_grand_reward_outlasts_them()
    {
        Assert.True((await State()).nothingAtGoals);
        Do(c =>
        {
            c.Player.Level = 28;
            c.Give(Purse.Gold, 1000);
        });
        Assert.False((await State()).nothingAtGoals);
        // The first claim of g101 pays and its repeat fails. The offer s101 fails here because it
        // is sent as a goal; Buy accepts the same id just below.
        Assert.Equal(
            (true, false, false, false, false),
            (await Claim("g101"), await Claim("g101"), await Claim("g102"), await Claim("g201"), await Claim("s101"))
        );
        Assert.Equal((true, false, false, false), (await Buy("s101"), await Buy("s101"), await Buy("s201"), await Buy("g101")));

        PassDays(20);
        Assert.Equal((true, false), (await Claim("g201"), await Claim("g301")));
        Assert.Equal(0, await GrandReward());

        // These days make 28 since the start. Goal and offer are refused by now, yet showGoalTask
        // holds until the grand reward is taken, so it has to be read before GrandReward is
        // called.
        PlayOn(8);
        Assert.Equal((false, false, true), (await Claim("g301"), await Buy("s301"), (await State()).showGoalTask));
        Assert.Equal((40, 0), (await GrandReward(), await GrandReward()));
        Assert.False((await State()).showGoalTask);
    }

    [Fact]
    public async Task The_grand_reward_calls_as_soon_as_it_can_grow_no_more()
    {
        // Skip(1) leaves one row of srv_goal unclaimed, and that is enough to keep the grand
        // reward from calling. Adding g101 to the claimed ones makes the notice appear.
        PlayOn(6);
        Do(c => c.Player.Goals.Claimed = [.. c.Rules.Data["srv_goal"].Rows.Skip(1).Select(row => row.Key)]);
        Assert.True((await State()).nothingAtGoals);
        Do(c => c.Player.Goals.Claimed.Add("g101"));
        Assert.False((await State()).nothingAtGoals);
    }
}

public sealed class DonationRuleTests : RealRealm
{
    private const string Arrow = "item_huodong_yujian";

    private async Task<SnowmanInitResp> Look() =>
        (await Client.Send<ServerAccept, SnowmanInitResp>("arrowByGrasShipInit", new()))!;

    private async Task<BuildSnowManResp> Give(TestClient client) =>
        (await client.Send<ServerAccept, BuildSnowManResp>("arrowByGrasShipDonate", new()))!;

    private async Task<int> Open(int run, int chest) =>
        (
            await Client.Send<SnowManTargertRewardReq, SnowManTarfgerRewardResp>(
                "arrowByGrasShipActivityReward",
                new() { activityID = run, id = chest }
            )
        )!.status;

    /// <summary>
    /// Each refused case misses one condition: on day 0 the level suffices but not the day, and on
    /// day 1 level 5 is too low.
    /// </summary>
    [Theory]
    [InlineData(0, 12, false)]
    [InlineData(1, 5, false)]
    [InlineData(1, 12, true)]
    public async Task The_campaign_drops_what_is_wanted_only_while_the_drive_is_on_for_him(int days, int level, bool drops)
    {
        PassDays(days);
        Do(c =>
        {
            c.Player.Level = level;
            // Tickets, stamina, VIP points and a stage already won with three stars let the five
            // sweeps below go through.
            c.Give([new Goods(StagePlay.SweepTicket, 10), new(Purse.Stamina, 100), new(Purse.VipPoints, 5000)]);
            c.Player.Campaign.Stages["PVE_01_01"] = new() { Stars = 3 };
        });
        for (int sweep = 0; sweep < 5; sweep++)
            await Client.Send<VelkPVESaoDangReq, VelkPVEBattleResp>(
                "PVESaoDang",
                new()
                {
                    daguanID = 1,
                    xiaoguanID = 1,
                    count = 1,
                }
            );
        // The count of five stage deeds shows that the sweeps took place, so a missing arrow
        // cannot come from a refused request.
        Assert.Equal((5, drops), Ask(c => (c.Total(Deed.Stage), c.Count(Arrow) > 0)));
    }

    [Fact]
    public async Task Chests_open_once_for_those_who_gave_and_the_last_needs_the_players()
    {
        var second = await Join("second");
        foreach (var client in (TestClient[])[Client, second])
            Do(
                c =>
                {
                    c.Player.Level = 12;
                    c.Give(Arrow, 30);
                },
                client
            );
        Assert.Equal(SnowmanStatus.TimeOut, (await Give(Client)).status);

        PassDays(3);
        // The run's number comes from the server's answer, so that run + 1 below is sure to be a
        // different run.
        int run = (await Look()).activityID;
        Assert.Equal(SnowmanStatus.NotEnough, await Open(run, 1));
        var thanks = await Give(Client);
        // The 30 arrows lift the total from 1400 to 1430. They are then used up, so the next gift
        // is answered with NotEnough.
        Assert.Equal((1430, 30, 30), (thanks.curCount, thanks.myBuildCount, thanks.rewards.Single().count));
        Assert.Equal(SnowmanStatus.NotEnough, (await Give(Client)).status);
        // Chest 1 opens once and its repeat gets a status of its own. Chest 4 is still out of
        // reach and answers like number 5, which is beyond the four chests listed.
        Assert.Equal(
            (0, 2, 3, 3, 1),
            (await Open(run, 1), await Open(run, 1), await Open(run, 4), await Open(run, 5), await Open(run + 1, 2))
        );
        // Another 30 arrows from the second player bring the total to 1460, and now chest 4 opens
        // for the first player.
        await Give(second);
        Assert.Equal(SnowmanStatus.Success, await Open(run, 4));
        Assert.Equal([2, 1, 1, 2], (await State()).caoChuanJieJianInitResp!.rewards.Select(chest => chest.status));

        PassDays(1);
        Assert.Equal((SnowmanStatus.TimeOut, 4), (await Open(run, 2), (await Look()).rewards.Count));
        // Seventeen days after the start a new run is on: the total is back at 1400, and neither
        // the own gifts nor the opened chests carry over.
        PassDays(13);
        var next = await Look();
        Assert.Equal((1400, 0, 0), (next.curCount, next.myBuildCount, next.rewards.Sum(chest => chest.status)));
    }
}
