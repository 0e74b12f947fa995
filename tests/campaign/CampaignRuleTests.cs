/*
 * Checks the campaign's rules on a realm without any windows: what is refused, which rewards can
 * be claimed, whether the game's tables are complete, and how fast a player advances. Do and Ask
 * change and read the player directly, while Client.Send goes through the requests a real client
 * makes, so tests prepare with the former and judge by the latter. The month-long run skips the
 * requests: Next picks a stage, Win plays it, and the clock is moved by hand.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using Xunit.Abstractions;

namespace Banners.Tests.Campaign;

public sealed class CampaignRuleTests(ITestOutputHelper output) : RealRealm
{
    private Rules Rules => Server.Realm.Rules;
    private IEnumerable<StageRule> AllStages => Rules.Stages.Chapters.SelectMany(chapter => chapter.Stages);

    [Theory]
    [InlineData("sweep", 1, 1, -1)]
    [InlineData("sweep", 1, 1, 0)]
    [InlineData("sweep", 1, 1, 11)]
    [InlineData("sweep", 1, 1, int.MaxValue)]
    [InlineData("sweep", 1, 10, 1)] // two stars
    [InlineData("sweep", 2, 2, 1)] // not reached
    [InlineData("sweep", 101, 1, 1)] // level too low
    [InlineData("sweep", 1, 11, 1)]
    [InlineData("attempts", 1, 1, 0)] // some are left
    [InlineData("attempts", 77, 1, 0)]
    [InlineData("box", 1, 10, 0)] // taken
    [InlineData("box", 1, 30, 0)]
    [InlineData("box", 1, 5, 0)]
    [InlineData("box", -1, 10, 0)]
    [InlineData("reward", 1, 0, 0)] // taken
    [InlineData("reward", 2, 0, 0)]
    [InlineData("reward", 101, 0, 0)] // has none
    [InlineData("fight", 2, 2, 0)]
    [InlineData("fight", 101, 1, 0)]
    public async Task What_he_may_not_have_is_refused_and_changes_nothing(string what, int chapter, int number, int count)
    {
        // He gets plenty of gold, stamina and tickets, so that a refusal comes from the rule in
        // question and not from an empty purse.
        Do(c =>
        {
            c.Give([
                new Goods(Purse.Gold, 1000),
                new(Purse.Stamina, 500),
                new(StagePlay.SweepTicket, 99),
                new("exp_vip", 5000),
                new(ZhangFei, 1),
            ]);
            // Stage 10 gets two stars, the others three. The ten stages of chapter 1 thus add up
            // to 9 x 3 + 2 = 29, one short of the box at 30.
            foreach (var stage in AllStages.Where(stage => stage.Chapter is 1 or 101))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = stage.Number == 10 ? 2 : 3 };
            c.Player.Campaign.Boxes.Add("1_10");
            c.Player.Campaign.Rewards.Add(1);
        });
        // Asked before the snapshot, so that anything this request itself settles in the player is
        // not mistaken for a change by the refused one.
        await State();
        byte[] before = Ask(c => Wire.Encode(c.Player));
        // The number is a stage for sweeps, attempts and fights, but a count of stars for a box,
        // and chapter rewards ignore it; only sweeps use the count. A missing answer also counts
        // as refused, because null == true is false.
        bool granted = what switch
        {
            "sweep" => (
                await Client.Send<VelkPVESaoDangReq, VelkPVEBattleResp>(
                    "PVESaoDang",
                    new()
                    {
                        daguanID = chapter,
                        xiaoguanID = number,
                        count = count,
                    }
                )
            )?.battleEndResp!.resp!.isWin == true,
            "attempts" => (
                await Client.Send<VelkBuyPVECountReq, VelkBuyPVECountResp>(
                    "BuyPVECount",
                    new() { daguanID = chapter, xiaoguanID = number }
                )
            )?.success == true,
            "box" => (
                await Client.Send<VelkGetDaguanRewardReq, VelkGetDaguanRewardResp>(
                    "GetDaguanReward",
                    new() { daguanID = chapter, star = number }
                )
            )?.success == true,
            "reward" => (
                await Client.Send<VelkPveChapterRewardReq, VelkGetPassChapterRewardResp>(
                    "GetPassChapterReward",
                    new() { daguanId = chapter }
                )
            )?.success == true,
            _ => await Client.Send<VelkStartPVEPB, LevelInfo>(
                "PVEBattle",
                new()
                {
                    daguanID = chapter,
                    xiaoguanID = number,
                    wuJiangs = [ZhangFei],
                }
            ) != null,
        };
        Assert.False(granted);
        // Comparing the whole encoded player catches a change in any field that is encoded, not
        // only in those the request is about.
        Assert.Equal(before, Ask(c => Wire.Encode(c.Player)));
    }

    [Fact]
    public async Task Rewards_for_coming_so_far_are_claimed_once_and_in_their_order()
    {
        Do(c =>
        {
            foreach (var stage in Rules.Stages.Normal.Take(12))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 1 };
        });
        // One number for each of three rows of rewards: the next stage whose reward can still be
        // claimed there.
        Assert.Equal([5, 1004, 2004], (await State()).nextPassRewardLevelId);
        int souls = Ask(c => c.Player.SoulsOf(ZhaoYun));
        List<int> claimed = [];
        // With twelve stages won, 10 is refused while 5 is open, then 5 is granted once and 10
        // after it. 20 lies beyond the twelve, 1004 belongs to a row he has not begun, and the
        // rest name no reward.
        foreach (int stage in (int[])[10, 5, 5, 10, 20, 1004, 999, 0, -1])
        {
            var request = new VelkGetPassRewardReq { levelId = stage };
            if ((await Client.Send<VelkGetPassRewardReq, VelkGetPassRewardResp>("GetPassReward", request))!.success)
                claimed.Add(stage);
        }
        Assert.Equal([5, 10], claimed);
        // The two granted claims bring five souls together, so the refused ones have brought none.
        Assert.Equal(souls + 5, Ask(c => c.Player.SoulsOf(ZhaoYun)));
        Assert.Equal([20, 1004, 2004], (await State()).nextPassRewardLevelId);
    }

    [Fact]
    public void Every_stage_is_told_a_soul_that_falls_does_so_twice_and_no_sweep_brings_a_whole_general()
    {
        var dialogues = Rules.Data["guanqiadialog"].Rows.Select(line => line["guanqia"]).ToHashSet();
        // A stage whose Story is 0 needs a dialogue of its own, under its key with "_START" behind
        // it.
        Assert.DoesNotContain(AllStages, stage => stage.Story == 0 && !dialogues.Contains($"{stage.Key}_START"));
        // Counts for each soul the stages above chapter 100 that drop it; each has to come up at
        // least twice. The minimum of 26 souls keeps the check from passing on an empty list.
        var souls = AllStages.Where(stage => stage.Chapter > 100).CountBy(stage => stage.Soul);
        Assert.DoesNotContain(souls, soul => soul.Value < 2);
        Assert.True(souls.Count() >= 26);
        Assert.DoesNotContain(AllStages.SelectMany(stage => Rules.Drops(stage.Drops)), drop => drop.Item.StartsWith("wujiang_"));
    }

    [Fact]
    public async Task The_drop_guide_knows_a_place_for_what_generals_grow_by()
    {
        string[] kinds =
        [
            "item_cailiao_",
            "item_xiaohao_jingyan_",
            "item_xiaohao_zhanqian_",
            "wiseskillChip_",
            "item_moulue_",
            "forage",
            "item_yanxi",
            "item_lingwu",
        ];
        var generals = Rules.Data["actor"].Rows.Where(row => row.Int("initialstar") > 0 && row.Key.StartsWith("wujiang_"));
        // Items are matched by the beginning of their name, horses are all taken, and each general
        // with an initial star is asked for by his soul.
        string[] items =
        [
            .. Rules.Data["item"].Rows.Select(row => row.Key).Where(item => kinds.Any(item.StartsWith)),
            .. Rules.Data["srv_horse"].Rows.Select(kind => kind.Key),
            .. generals.Select(general => $"soul_{general.Key}"),
        ];
        // Gathers every item without a source before failing, so that one run names them all.
        List<string> nowhere = [];
        foreach (string item in items)
            if (
                (await Client.Send<VelkDropGuideReq, VelkDropGuideResp>("DropGuide", new() { itemName = item }))!
                    .dropSourceItems
                    .Count == 0
            )
                nowhere.Add(item);
        Assert.NoFaults(nowhere);
    }

    /// <summary>
    /// One evening a day: the stamina that has come back, a hundred more from meals and friends, and a hundred times the level in
    /// experience from the day's tasks. He wins what is new, then twelve hard or hell runs, then his furthest normal stages.
    /// </summary>
    [Fact]
    public void An_evening_a_day_lasts_for_a_month()
    {
        List<(int Level, int Won)> days = [];
        for (int day = 1; day <= 30; day++)
        {
            // The experience follows the level at which he starts the evening, not the one he
            // reaches during it.
            Do(c => c.Give([new Goods(Purse.Stamina, 100), new(Purse.PlayerExp, 100 * c.Player.Level)]));
            int eliteRuns = 0;
            // The evening ends when Next finds nothing. New stages above chapter 100 count towards
            // the twelve as well, although they are played whatever the count says.
            while (Ask(c => Next(c, eliteRuns < 12)) is { } stage)
            {
                eliteRuns += stage.Chapter > 100 ? 1 : 0;
                Win(stage);
            }
            days.Add(Ask(c => (c.Player.Level, c.Player.Campaign.Stages.Count)));
            // A day on, stamina and attempts have come back for the next evening.
            Clock.Now = Clock.Now.AddDays(1);
        }
        output.WriteLine(string.Join(' ', days));
        Assert.InRange(days[0].Level, 17, 23);
        Assert.InRange(days[2].Level, 28, 35);
        Assert.InRange(days[5].Level, 37, 43);
        Assert.InRange(days[12].Level, 47, 53);
        // Adding one turns the index into the day. If it never happens, FindIndex gives -1, which
        // becomes 0 and falls outside the range, so the check fails as it should.
        Assert.InRange(days.FindIndex(day => day.Level == Rules.MaxLevel) + 1, 23, 30);
        Assert.InRange(days.FindIndex(day => day.Won == AllStages.Count()) + 1, 23, 30);
    }

    private StageRule? Next(Call c, bool wantsElite)
    {
        var open = AllStages
            .Where(stage => c.IsOpen(stage) && c.AttemptsAt(stage).Left > 0 && c.StaminaNow() >= stage.Stamina)
            .ToList();
        // Stages without progress come first, in the order of the chapters and whatever kind is
        // wanted. Only when none is left does he repeat the one of the wanted kind that brings the
        // most experience.
        return open.Find(stage => c.Progress(stage) == null)
            ?? open.Where(stage => stage.Chapter > 100 == wantsElite).MaxBy(stage => stage.PlayerExp);
    }

    private void Win(StageRule stage) =>
        Do(c =>
        {
            // Marks the stage as won, so that Next no longer takes it for new. The spoils then
            // come from a single sweep that needs no ticket, since this player is never given any.
            c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            var play = new StagePlay(c, "PVEBattle", stage)
            {
                IsOpen = true,
                Deeds = [],
                SweepTakesTicket = false,
            };
            Assert.True(play.Sweep(1, c.BattleFormation()).isWin);
        });
}
