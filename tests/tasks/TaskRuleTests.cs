/*
 * Checks the server's rules for daily tasks, main tasks and the vitality chests. Claim and Open go
 * through the client like a player's requests, while Listed and Reach look at or change the player
 * inside the realm. Tests set level and deeds first, then claim, and compare the answer with the
 * state left behind.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Tasks;

public sealed class TaskRuleTests : RealRealm
{
    private async Task<DailyTaskResp> Claim(string task) =>
        (await Client.Send<ServerAccept, DailyTaskResp>("clickReward", new() { accStr = task }))!;

    private async Task<VelkDailyTaskVitalityRewardResp> Open(string box) =>
        (await Client.Send<ServerAccept, VelkDailyTaskVitalityRewardResp>("getVitalityBoxreWard", new() { accStr = box }))!;

    /// <summary>
    /// Builds the list afresh from the current player; null means that the task is not listed.
    /// </summary>
    private VelkTaskContent? Listed(string task) => Ask(c => new TaskFeature().Tasks(c).FirstOrDefault(t => t.taskId == task));

    /// <summary>For older roles the level alone is enough.</summary>
    private void Reach(int level) => Do(c => (c.Player.Level, c.Player.CityGrows) = (level, false));

    [Theory]
    [InlineData(6, "dailyPve", 10)] // tasks are not open yet
    [InlineData(30, "dailyPve", 9)] // not done
    [InlineData(30, "dailyHard", 10)] // done, but not listed before chapter 1 is won
    [InlineData(30, "nothing", 10)]
    public async Task A_claim_that_is_not_due_changes_nothing(int level, string task, int times)
    {
        Reach(level);
        Do(c => Array.ForEach([Deed.Stage, Deed.HardStage], deed => c.Did(deed, times)));
        // The whole player is encoded before and after, so a refused claim that altered any
        // encoded field would show, not just one that paid out.
        byte[] before = Ask(c => Wire.Encode(c.Player));
        Assert.False((await Claim(task)).success);
        Assert.False((await Open("1")).success);
        Assert.False((await Open("-1")).success);
        Assert.Equal(before, Ask(c => Wire.Encode(c.Player)));
    }

    [Fact]
    public async Task Daily_tasks_pay_once_fill_the_chests_and_begin_anew_with_the_day()
    {
        Reach(30);
        Do(c =>
        {
            c.Did(Deed.Stage, 12);
            // The day began when other tasks were set.
            c.Player.TaskDay.Tasks = ["dailyFormer"];
        });
        var claim = await Claim("dailyPve");
        // At level 30 the task pays 16 * 30 = 480 experience and ten tickets. The first chest
        // turns to status 1, ready to be opened, and the others stay at 2.
        Assert.Equal((true, 16 * 30, 10L), (claim.success, claim.playerInfo!.Exp, Ask(c => c.Count("item_xiaohao_saodangling"))));
        Assert.Equal([1, 2, 2, 2], claim.dailyTaskVitalityBoxes.Select(box => box.status));
        Assert.False((await Claim("dailyPve")).success);
        Assert.Equal(claim.playerInfo.gold + 10, (await Open("1")).playerInfo!.gold);
        Assert.False((await Open("1")).success);
        // Opening a chest does not use up vitality: the 30 points are still there.
        Assert.Equal(30, (await State()).boxInfo!.curVitality);

        PassDays(1);
        Assert.All((await State()).boxInfo!.dailyTaskVitalityBoxes, box => Assert.Equal(2, box.status));
        Assert.Equal((0, false), (Listed("dailyPve")!.curTime, Listed("dailyPve")!.clickReward));
    }

    [Fact]
    public void Only_who_can_still_rise_is_promised_experience()
    {
        // One level below the last, experience is still among the rewards; at the last level only
        // the tickets remain.
        int last = Ask(c => c.Rules.MaxLevel);
        Reach(last - 1);
        Assert.Equal([Purse.PlayerExp, "item_xiaohao_saodangling"], Listed("dailyPve")!.rewards.Select(reward => reward.id));
        Reach(last);
        Assert.Equal(["item_xiaohao_saodangling"], Listed("dailyPve")!.rewards.Select(reward => reward.id));
    }

    [Fact]
    public async Task A_main_task_brings_one_goal_after_the_other_until_none_is_left()
    {
        Reach(25);
        // Two goals lie within level 25, so the same id can be claimed twice in a row. The third
        // goal is 30 and has to wait.
        Assert.True((await Claim("playerLevel1")).success);
        Assert.True((await Claim("playerLevel1")).success);
        // Unlike a daily task, a main task keeps its progress over the change of day: it still
        // stands at 25 of 30.
        PassDays(1);
        Assert.False((await Claim("playerLevel1")).success);
        Assert.Equal((25, 30), (Listed("playerLevel1")!.curTime, Listed("playerLevel1")!.totalTime));
        Reach(60);
        // Level 60 covers the goals 30, 40, 50 and 60, which makes four claims; after the last one
        // the task leaves the list.
        for (int goal = 30; goal <= 60; goal += 10)
            Assert.True((await Claim("playerLevel1")).success);
        Assert.Null(Listed("playerLevel1"));
    }
}
