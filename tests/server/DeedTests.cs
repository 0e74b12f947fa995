/*
 * Checks the counters of what a player has done: by request, by day, over a period and as a best
 * value. Some tests write deeds directly through the call, others send real requests and compare
 * the counters before and after. The last test follows the task list that is built on such a
 * counter and looks at which replies carry it to the client.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class DeedTests : RealRealm
{
    private Task Sweep(int chapter, int count) =>
        Client.Send<VelkPVESaoDangReq, VelkPVEBattleResp>(
            "PVESaoDang",
            new()
            {
                daguanID = chapter,
                xiaoguanID = 1,
                count = count,
            }
        );

    private Task Shake(int count) => Client.Send<BuyReq, VelkBuySilverResp>("BuySilver", new() { count = count });

    private Task Drink(int potion) =>
        Client.Send<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>(
            "WuJiangLevelup",
            new() { wuJiangName = ZhaoYun, yaoshuiID = potion }
        );

    [Fact]
    public async Task Requests_report_what_they_did_and_refusals_nothing()
    {
        Do(c =>
        {
            c.Player.Level = 20;
            // Three stars are set on the first twenty normal stages and on stage 1 of chapter 101,
            // so the sweeps below find cleared stages.
            foreach (var stage in c.Rules.Stages.Normal.Take(20).Append(c.Rules.Stages.Find(101, 1)!))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            c.Give(Goods.Parse("item_xiaohao_saodangling*20, money_tili*200"));
        });
        (Func<Task> Request, string Deeds)[] cases =
        [
            (() => Sweep(1, 4), "Stage 4"),
            (() => Sweep(101, 2), "Stage 2, HardStage 2"),
            (() => Sweep(101, 2), ""),
            (() => Sweep(1, -1), ""),
            (() => Shake(1), "GoldSpent 10, MoneyTree 1"),
            (() => Shake(10), ""),
            (() => Drink(1), "Potion 1"),
            (() => Drink(5), ""),
        ];
        // Goes by the order of the enum: only deeds placed before TowerTop are watched, so a new
        // counted deed must stand before it to be covered here.
        var counted = Enum.GetValues<Deed>().Where(deed => deed < Deed.TowerTop).ToList();
        foreach (var (request, deeds) in cases)
        {
            // The cases run one after another in the same realm, so each is measured by its
            // difference. That is also why the second sweep of chapter 101 is refused: the first
            // one has gone before it.
            var before = Ask(c => counted.ToDictionary(deed => deed, c.DoneToday));
            await request();
            var done = Ask(c =>
                counted
                    .Where(deed => c.DoneToday(deed) != before[deed])
                    .Select(deed => $"{deed} {c.DoneToday(deed) - before[deed]}")
                    .ToList()
            );
            Assert.Equal(deeds, string.Join(", ", done));
        }
    }

    [Fact]
    public void A_new_day_empties_today_and_leaves_total_and_run()
    {
        int first = Ask(c => c.Today);
        foreach (int spins in (int[])[2, 0, 3, 4, 0])
        {
            Do(c => c.Did(Deed.Spin, spins));
            PassDays(1);
        }
        // Starts one day after the first spins and ends today, so the 2 of the first day count for
        // the total but not for the run.
        var run = new Period(first + 1, first + 5);
        // Today has no spins yet, and the total is 2 + 0 + 3 + 4 + 0 = 9. The run holds 0, 3, 4, 0
        // and today's 0, which makes 7 on two days, and those two stand in a row.
        Assert.Equal(
            (0, 9, 7, 2, 2),
            Ask(c =>
                (
                    c.DoneToday(Deed.Spin),
                    c.Total(Deed.Spin),
                    c.DoneIn(Deed.Spin, run),
                    c.DaysWith(Deed.Spin, run),
                    c.LongestRow(Deed.Spin, run)
                )
            )
        );
        // Five days were passed, so with the first there are six logins, each worth 60: 360 in
        // all.
        Assert.Equal((6, 6 * 60), Ask(c => (c.Total(Deed.Login), c.PlayerInfo().currentMoney)));
    }

    [Fact]
    public void The_best_is_the_highest_and_of_a_rank_the_lowest()
    {
        // For ranks lower is better, so having no rank yet must not be taken for one better than
        // 100.
        Assert.False(Ask(c => c.HasReached(Deed.LadderRank, 100)));
        foreach (int value in (int[])[40, 90, 20, 60])
            Do(c =>
            {
                c.Achieved(Deed.LadderRank, value);
                // Values under 50 go to one general and the rest to the other. The best of ZhaoYun
                // is therefore 40 out of 40 and 20, while the total without a name is 90 over
                // both.
                c.Achieved(Deed.Chronicle, value, value < 50 ? ZhaoYun : ZhangFei);
            });
        Assert.Equal(
            (20, 40, 90),
            Ask(c => (c.Total(Deed.LadderRank), c.Total(Deed.Chronicle, ZhaoYun), c.Total(Deed.Chronicle)))
        );
    }

    /// <summary>
    /// Ties one task to today's potions, so its curTime tells whether a reply carries the old or
    /// the new count.
    /// </summary>
    private sealed class DrinkingTask : QuietFeature, IFeature
    {
        public IEnumerable<VelkTaskContent> Tasks(Call c) => [new() { taskId = "drink", curTime = c.DoneToday(Deed.Potion) }];
    }

    [Fact]
    public async Task Tasks_ride_with_the_whole_state_and_with_the_first_envelope_after_a_change()
    {
        Add(new DrinkingTask());
        Do(c =>
        {
            c.Player.Level = c.Rules.Unlock("training").Level;
            c.Player.Campaign.Stages[c.Rules.Stages.Normal.First().Key] = new() { Stars = 3 };
        });
        // Posts by hand because the test needs the envelope around the reply. The first byte is
        // skipped and the rest decrypted with the client's key. Null means that no tasks came
        // along, which is different from a task standing at 0.
        async Task<int?> Carried(string name)
        {
            byte[] reply = await Client.Post(name, TestClient.Seal(new ServerAccept(), Client.Key), true, "1", false);
            var package = Wire.Decode<VelkObjPackage<Anything>>(Xxtea.Decrypt(reply.AsSpan(1), Client.Key)!);
            return package.finishTask ? package.taskContents.Single(task => task.taskId == "drink").curTime : null;
        }
        // The calls run from left to right: the whole state brings the tasks each time, loadTime
        // brings none while nothing has changed.
        Assert.Equal((0, null, 0), (await Carried("syncMainInfo"), await Carried("loadTime"), await Carried("syncMainInfo")));
        await Client.Send<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>(
            "WuJiangLevelup",
            new() { wuJiangName = ZhaoYun, yaoshuiID = 1 },
            enveloped: false
        );
        // The potion changed the task, so the next reply carries it with 1. The one after that has
        // nothing new to tell.
        Assert.Equal((1, null), (await Carried("loadTime"), await Carried("loadTime")));
    }

    /// <summary>
    /// Has no fields, and the decoder passes over those it does not know, so one type can stand for
    /// the content of any reply.
    /// </summary>
    [ProtoBuf.ProtoContract]
    private sealed class Anything;
}
