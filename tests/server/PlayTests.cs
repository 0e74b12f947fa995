/*
 * Plays the game through the client's requests: campaign fights, bag, training, horses, names,
 * daily signing, purchases, mails and the store. Each test plays an account of its own on the
 * shared server, and the expected numbers follow from what a new player starts with, such as 60
 * stamina, 5000 silver and 120 gold. A fight is begun with Fight and reported with End, which
 * moves the shared clock first because the server checks a report against the time passed. Checks
 * build on each other within a test, so their order matters.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class PlayTests(ServerFixture fixture) : IClassFixture<ServerFixture>
{
    /// <summary>
    /// Gives null when the server refuses the fight; the reason is then in client.Code.
    /// </summary>
    private static Task<LevelInfo?> Fight(TestClient client, int chapter, int stage, params string[] team) =>
        client.Send<VelkStartPVEPB, LevelInfo>(
            "PVEBattle",
            new()
            {
                daguanID = chapter,
                xiaoguanID = stage,
                wuJiangs = [.. team],
            },
            false
        );

    /// <summary>
    /// Reports the end of a fight begun before with Fight. It writes chapter and stage into the
    /// report it is given and lets the given seconds pass on the clock.
    /// </summary>
    private async Task<VelkPVEBattleResp> End(
        TestClient client,
        int chapter,
        int stage,
        VelkPVEBattleEndReq? end = null,
        int seconds = 30
    )
    {
        // The usual report is a believable win: 30 seconds, as many as the clock moves, one
        // survivor, and 8 kills, which is the number of enemies in the first stage.
        end ??= new()
        {
            isWin = true,
            activePlayerCount = 1,
            duration = 30,
            killItems = [new() { wuJiang = "wujiang_guanyu", killCount = 8 }],
        };
        (end.daguanID, end.xiaoguanID) = (chapter, stage);
        fixture.Clock.Now += TimeSpan.FromSeconds(seconds);
        return (await client.Send<VelkPVEBattleEndReq, VelkPVEBattleResp>("PVEBattleEnd", end))!;
    }

    private static async Task<VelkMainPBRespExt> State(TestClient client) =>
        (await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;

    [Fact]
    public async Task The_first_stages_of_the_campaign()
    {
        var client = await fixture.Client().Play("fighter");
        var level = (await Fight(client, 1, 1, "wujiang_guanyu"))!;
        Assert.Equal(("grove", 1, 0), (level.map.name, level.mode, level.specId));
        // Five stand in rows of at most four; a row begins with its code.
        // A row without places at the end of a wave holds the next one back.
        Assert.Equal([-4, 0, 0, 0, 0, -1, 0, -10], level.enemyFlockData[0].warriorId);
        // Three more in the last wave make eight enemies with the five before. No empty row
        // follows, since there is no wave to hold back.
        Assert.Equal([-3, 0, 0, 0], level.enemyFlockData[1].warriorId);
        Assert.Equal(3600, level.playerWarrior.Single().data.life);

        var won = await End(client, 1, 1);
        var outcome = won.battleEndResp!.resp!;
        // A win with three stars gives 60 experience and 200 silver and leaves one of two
        // attempts.
        Assert.Equal(
            (true, 3, 60, 200, 1),
            (outcome.isWin, outcome.star, outcome.playerExpAdd, outcome.moneyAdd, outcome.leaveCount)
        );
        Assert.Equal(["wujiang_xiaoqiao*1", "item_wood*2"], outcome.items.Select(i => $"{i.name}*{i.count}"));
        // The win costs 6 of 60 stamina, and the 200 silver come on top of 5000.
        Assert.Equal((54, 5200), (won.battleEndResp.playerInfo!.power, won.battleEndResp.playerInfo.silver));
        Assert.Equal((1, 2, false), (won.currentDaGuanIndex, won.currentXiaoGuanIndex, won.nextXiaoGuan!.locked));
        Assert.Contains(won.battleEndResp.infos, i => i.name == "wujiang_xiaoqiao" && i.isWuJiang);
        Assert.Contains(won.battleEndResp.packageItems, i => i is { itemId: "item_wood", count: 2, price: 30 });

        // The second stage raises the player, ends the chapter and opens the next ones.
        await Fight(client, 1, 2, "wujiang_guanyu", "wujiang_xiaoqiao");
        won = await End(client, 1, 2);
        outcome = won.battleEndResp!.resp!;
        // Two fight and the report names one survivor, which makes two stars. The first stage had
        // brought 60 of the 100 experience needed for level 2.
        Assert.Equal((2, 1, 2), (outcome.star, outcome.playerOldLevel, outcome.playerNewLevel));
        Assert.Equal((2, 101, 1), (won.newDaGuan!.info.id, won.newHardDaGuan!.info.id, won.pvePassRewardResps.Single().status));
        // Noted before the level-up is fetched. The fetched state has the same value, so the 5
        // stamina of the reward were already added and are not paid by looking.
        int stamina = won.battleEndResp.playerInfo!.power;
        var raised = (await client.Send<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", new()))!;
        Assert.Equal(
            (2, 1, 10, 5, "garden", stamina),
            (
                raised.levelupInfo!.level,
                raised.levelupInfo.levels,
                raised.levelupInfo.yuanbaoReward,
                raised.levelupInfo.powerReward,
                raised.levelupInfo.unlocks.Single().unlockId,
                raised.playerInfo!.power
            )
        );
        // The level-up is announced once; asked again, it holds no reward.
        Assert.Equal(
            0,
            (await client.Send<ServerAccept, VelkPlayerLevelupInfoExt>("getPlayerLevelUp", new()))!.levelupInfo!.yuanbaoReward
        );

        async Task<bool> TakeReward() =>
            (
                await client.Send<VelkPveChapterRewardReq, VelkGetPassChapterRewardResp>(
                    "GetPassChapterReward",
                    new() { daguanId = 1 }
                )
            )!.success;
        // The reward for finishing the chapter is paid the first time and refused the second.
        Assert.Equal((true, false), (await TakeReward(), await TakeReward()));
        // The chapter has brought 3 and 2 stars, too few for the reward at 10.
        Assert.False(
            (
                await client.Send<VelkGetDaguanRewardReq, VelkGetDaguanRewardResp>(
                    "GetDaguanReward",
                    new() { daguanID = 1, star = 10 }
                )
            )!.success
        );

        var state = await State(client);
        // Guan Yu has the 8 kills of each of two fights. The others have none: one fought without
        // a kill in the report, the other was not in a team.
        Assert.Equal(
            [("wujiang_guanyu", 8 + 8), ("wujiang_xiaoqiao", 0), ("wujiang_lvbu", 0)],
            state.wuJiangs.Select(g => (g.name, g.killNum))
        );
        Assert.Equal((2, 1), (state.currentDaGuanID, state.currentXiaoGuanID));
    }

    /// <summary>
    /// Each row gives a description, a report and the seconds that pass. The report is believable
    /// but for one point: 60 seconds fought in 30; 120 seconds, though 150 have passed; two
    /// survivors from a team of one; kills by a general who was not there; a ninth kill among eight
    /// enemies.
    /// </summary>
    public static TheoryData<string, VelkPVEBattleEndReq, int> Impossible =>
        new()
        {
            {
                "faster than the clock",
                new()
                {
                    isWin = true,
                    activePlayerCount = 1,
                    duration = 60,
                },
                30
            },
            {
                "longer than a fight lasts",
                new()
                {
                    isWin = true,
                    activePlayerCount = 1,
                    duration = 120,
                },
                150
            },
            {
                "more survivors than fighters",
                new()
                {
                    isWin = true,
                    activePlayerCount = 2,
                    duration = 30,
                },
                30
            },
            {
                "kills of somebody else",
                new()
                {
                    isWin = true,
                    activePlayerCount = 1,
                    duration = 30,
                    killItems = [new() { wuJiang = "wujiang_lvbu", killCount = 1 }],
                },
                30
            },
            {
                "more kills than enemies",
                new()
                {
                    isWin = true,
                    activePlayerCount = 1,
                    duration = 30,
                    killItems = [new() { wuJiang = "wujiang_guanyu", killCount = 9 }],
                },
                30
            },
        };

    [Theory, MemberData(nameof(Impossible))]
    public async Task What_cannot_have_happened_counts_as_lost(string what, VelkPVEBattleEndReq end, int seconds)
    {
        // The first twelve characters of the description differ from row to row and give each case
        // its own player, for example "faster_than_". Names can have neither spaces nor thirteen
        // letters.
        var client = await fixture.Client().Play(what[..12].Replace(' ', '_'));
        await Fight(client, 1, 1, "wujiang_guanyu");
        var lost = await End(client, 1, 1, end, seconds);
        Assert.False(lost.battleEndResp!.resp!.isWin);
        // A loss costs no stamina, brings no silver and does not open the second stage.
        Assert.Equal(
            (60, 5000, 1),
            (lost.battleEndResp.playerInfo!.power, lost.battleEndResp.playerInfo.silver, lost.currentXiaoGuanIndex)
        );
        // A fight has one end.
        Assert.False((await End(client, 1, 1)).battleEndResp!.resp!.isWin);
    }

    /// <summary>
    /// In order: a stage whose predecessor is not won, a chapter that does not exist, a general the
    /// player does not own, the same general twice, and no general. The empty text splits into one
    /// empty name, not into an empty list.
    /// </summary>
    [Theory]
    [InlineData(1, 2, "wujiang_guanyu", GameError.Locked)]
    [InlineData(7, 1, "wujiang_guanyu", GameError.NoSuchLevel)]
    [InlineData(1, 1, "wujiang_lvbu", GameError.Unreadable)]
    [InlineData(1, 1, "wujiang_guanyu wujiang_guanyu", GameError.Unreadable)]
    [InlineData(1, 1, "", GameError.Unreadable)]
    public async Task Fights_that_do_not_begin(int chapter, int stage, string team, int code)
    {
        // The cases share this player. No fight begins, so he is the same for each of them.
        var client = await fixture.Client().Play("refused");
        Assert.Null(await Fight(client, chapter, stage, team.Split(' ')));
        Assert.Equal(code, client.Code);
    }

    [Fact]
    public async Task Attempts_and_stamina_come_back()
    {
        var client = await fixture.Client().Play("patient");
        // Two wins use up both attempts at the stage, so the third fight is refused.
        for (int i = 0; i < 2; i++)
        {
            await Fight(client, 1, 1, "wujiang_guanyu");
            Assert.True((await End(client, 1, 1)).battleEndResp!.resp!.isWin);
        }
        Assert.Null(await Fight(client, 1, 1, "wujiang_guanyu"));
        Assert.Equal(GameError.NoAttempts, client.Code);
        async Task<bool> Buy() =>
            (
                await client.Send<VelkBuyPVECountReq, VelkBuyPVECountResp>("BuyPVECount", new() { daguanID = 1, xiaoguanID = 1 })
            )!.success;
        // The attempts can be bought back once; the second purchase is refused.
        Assert.Equal((true, false), (await Buy(), await Buy()));
        var swept = (
            await client.Send<VelkPVESaoDangReq, VelkPVEBattleResp>(
                "PVESaoDang",
                new()
                {
                    daguanID = 1,
                    xiaoguanID = 1,
                    count = 2,
                }
            )
        )!;
        // A sweep wins without a fight. Two rounds give twice 200 silver and use both attempts
        // that were bought.
        Assert.Equal(
            (true, 2, 400, 0),
            (
                swept.battleEndResp!.resp!.isWin,
                swept.battleEndResp.resp.count,
                swept.battleEndResp.resp.moneyAdd,
                swept.currentXiaoGuan!.leaveCount
            )
        );

        // Two levels gave 10: 60 - 4 * 6 + 10, and one back every six minutes, up to the limit.
        int power = (await State(client)).resp!.playerInfo!.power;
        // Thirteen minutes hold two whole spans of six, so two points come back.
        fixture.Clock.Now += TimeSpan.FromMinutes(13);
        Assert.Equal(power + 2, (await State(client)).resp!.playerInfo!.power);
        fixture.Clock.Now += TimeSpan.FromDays(1);
        var next = await State(client);
        // A day would bring 240 points, but the stamina stops at its limit.
        Assert.Equal(next.resp!.playerInfo!.maxPower, next.resp.playerInfo.power);
        // The attempts are back the next day without being bought. An empty list of chapters gives
        // 0 and so fails the check.
        Assert.Equal(
            2,
            next.pveDaGuanDetails.Count == 0
                ? 0
                : (await client.Send<VelkDaGuanDetailReq, VelkDaGuanDetail>("LoadPVEDaGuanDetail", new() { daguanID = 1 }))!
                    .xiaoGuans[0]
                    .leaveCount
        );
    }

    [Fact]
    public async Task Bag_and_training()
    {
        var client = await fixture.Client().Play("trader");
        async Task<VelkPackageResp> Use(string item, int count, string reward = "") =>
            (
                await client.Send<VelkPackageUseItem, VelkPackageResp>(
                    "useItem",
                    new()
                    {
                        itemId = item,
                        isBatchUse = true,
                        useCount = count,
                        rewardName = reward,
                    }
                )
            )!;
        // The player has three of these boxes. Both more than he has and a negative count are
        // refused and must leave the boxes for the next use.
        Assert.False((await Use("box_first", 4)).success);
        Assert.False((await Use("box_first", -1)).success);
        var opened = await Use("box_first", 3);
        // Each box gives 10 potions and 100 silver, and the three are added up into one entry per
        // item.
        Assert.Equal(
            [("item_xiaohao_jingyan_1", 30), ("money_silver", 300)],
            opened.rewardItems.Select(r => (r.itemName, r.count))
        );
        // The used-up box is sent with count 0, so that the client learns that it is gone.
        Assert.Equal([("box_first", 0), ("item_xiaohao_jingyan_1", 30)], opened.items.Select(i => (i.itemId, i.count)).Order());

        // A box of choice needs a named reward, and one that it offers. The two refusals use up
        // nothing, so both boxes are still there for the gold, 50 each.
        Assert.False((await Use("box_choice", 2)).success);
        Assert.False((await Use("box_choice", 2, "wujiang_guanyu")).success);
        Assert.Equal(
            "money_gold*100",
            string.Concat((await Use("box_choice", 2, "money_gold")).rewardItems.Select(r => $"{r.itemName}*{r.count}"))
        );
        // A tenfold draw shows ten things.
        var drawn = await Use("box_draw", 1);
        Assert.Equal(10, drawn.rewardItems.Count);
        Assert.All(
            drawn.rewardItems,
            r => Assert.Contains($"{r.itemName}*{r.count}", (string[])["wujiang_xiaoqiao*1", "item_wood*5"])
        );

        // 30 points a potion; level 1 takes 50 and level 2 another 100, but the player himself is at level 1.
        async Task<(int Status, int Level, int Exp)> Train(string request)
        {
            var trained = (
                await client.Send<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(
                    request,
                    new() { name = "wujiang_guanyu" }
                )
            )!;
            return (trained.status, trained.wuJiang!.detail.level, trained.wuJiang.currentExp);
        }
        // A general may not pass the player's level here, so he stops at 49, one short of level 2.
        // That takes two of the 30 potions, the second partly wasted. The next request finds no
        // room, answers 3 and uses none.
        Assert.Equal((0, 1, 49), await Train("WuJiangAutoLevelup"));
        Assert.Equal((3, 1, 49), await Train("WuJiangAutoLevelOnce"));
        // One potion at a time, a beginner's general may run ahead.
        var fed = (
            await client.Send<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>(
                "WuJiangLevelup",
                new() { wuJiangName = "wujiang_guanyu", yaoshuiID = 1 }
            )
        )!;
        // The single potion lifts 49 by 30 to 79: 50 go into level 2 and 29 remain. Of the 30
        // potions 27 are left.
        Assert.Equal((1, 2, 27), (fed.status, fed.wuJiang!.detail.level, fed.yaoshui!.count));
        // He is now ahead of the player, so the automatic training refuses him and changes
        // nothing.
        Assert.Equal((3, 2, 29), await Train("WuJiangAutoLevelup"));

        async Task<VelkPackageResp> Sell(string item, int count) =>
            (await client.Send<VelkPackageSellItem, VelkPackageResp>("sellItem", new() { itemId = item, sellCount = count }))!;
        // One more than the 27 left is refused, and so is selling a currency.
        Assert.False((await Sell("item_xiaohao_jingyan_1", 28)).success);
        Assert.False((await Sell("money_gold", 1)).success);
        // 5300 is the silver at the start with the 300 from the boxes; a potion brings 5.
        Assert.Equal(5300 + 27 * 5, (await Sell("item_xiaohao_jingyan_1", 27)).playerInfo!.silver);
    }

    [Fact]
    public async Task Horses_are_called_and_released()
    {
        var client = await fixture.Client().Play("rider");
        async Task<VelkCheckHorseResp> Stable() => (await client.Send<ServerAccept, VelkCheckHorseResp>("checkHorse", new()))!;
        // Gives the status and the souls left, or null for the souls when the call fails.
        async Task<(int, int?)> Call() =>
            (await client.Send<VelkHorseCompoundReq, VelkHorseCompoundResp>("horseCompound", new() { horseName = "horse_fast" }))!
                is var r
                ? (r.status, r.horseSoul?.count)
                : default;
        // The request name decides what happens: horseDecomposeReward shows the yield,
        // horseDecompose releases the horse for it.
        async Task<VelkHorseDecomposeResp> Release(string request, int id) =>
            (await client.Send<VelkHorseDecomposeReq, VelkHorseDecomposeResp>(request, new() { horseId = id }))!;
        Assert.Equal([("horse_fast", 5, 4)], (await Stable()).horseSouls.Select(s => (s.horseName, s.count, s.needCount)));
        // Of 5 souls 4 are spent, which leaves 1, too few for a second call.
        Assert.Equal(((0, 1), (1, null)), (await Call(), await Call()));
        // Two slow horses were in the stable from the start. The called one comes third, and its
        // number 3 is used below.
        Assert.Equal(
            [("horse_slow", 2), ("horse_slow", 2), ("horse_fast", 4)],
            (await Stable()).horses.Select(h => (h.horseName, h.star))
        );

        // Looking costs nothing; what is released leaves its fodder in the stable, not in the bag.
        Assert.Equal([9], (await Release("horseDecomposeReward", 3)).addFodders.Select(f => f.count));
        // The second release finds the horse gone and answers 1, so its fodder is not paid twice.
        Assert.Equal((0, 1), ((await Release("horseDecompose", 3)).status, (await Release("horseDecompose", 3)).status));
        async Task<VelkBatchHorseDecomposeResp> Many(params int[] colours) =>
            (
                await client.Send<VelkBatchHorseDecomposeReq, VelkBatchHorseDecomposeResp>(
                    "horseDecomposeBatch",
                    new() { horseType = [.. colours] }
                )
            )!;
        // The fast horse is gone already, so no horse has one of these colours and status 1 says
        // that nothing was released.
        Assert.Equal(1, (await Many(3, 4)).status);
        var many = await Many(2);
        // Horses 1 and 2 give 2 fodder each, and these 4 join the 9 of the fast horse to make 13.
        Assert.Equal(
            ("1 2", 4, 13),
            (string.Join(' ', many.horseId), many.addFodders.Single().count, many.fodders.Single().count)
        );
        Assert.DoesNotContain(
            (await State(client)).packageItems,
            i => i.itemId.StartsWith("forage") || i.itemId.StartsWith("chip_")
        );

        // A gifted horse is shown before it is taken. Purple ones have three talents.
        var offer = (
            await client.Send<VelkPackageUseItem, VelkPackageResp>("useItem", new() { itemId = "box_gifted", useCount = 1 })
        )!;
        // The fourth place for a talent is empty, hence level 0. No item changes yet, so the box
        // is not used up by looking.
        Assert.Equal(
            ("5550", 0),
            (string.Concat(offer.horseTalentCustom!.horseTalentInfos.Select(t => t.talentLevel)), offer.items.Count)
        );
        // This request takes the horse that was shown and only now uses a box, of which one is
        // left.
        var gift = (
            await client.Send<VelkHorseTalentCustomGetReq, VelkHorseTalentCustomGetResp>(
                "sureGiftHorse",
                new() { horseCustomBoxId = "box_gifted" }
            )
        )!;
        Assert.Equal((true, 1, "horse_fast"), (gift.success, gift.packageItems.Single().count, gift.horseBase!.horseName));
        // The empty place has the talent number -1; the other three are those of level 5.
        Assert.Equal([-1, 15, 25, 35], gift.horse!.horseTalentInfos.Select(t => t.talentId).Order());
    }

    [Fact]
    public async Task Name_head_and_formation()
    {
        var client = await fixture.Client().Play("plain");
        await fixture.Client().Play("occupied");
        // Gives the status, the name the player then has, and his gold, so each check also shows
        // that a refusal changes neither.
        async Task<(int, string, int)> Rename(string name)
        {
            var renamed = (
                await client.Send<VelkChangeNickNameReq, VelkChangeNicknameResp>("changeNickName", new() { modifiedname = name })
            )!;
            return (renamed.changenameStatus, renamed.playerinfo!.nickName, renamed.playerinfo.gold);
        }
        // A name in use is refused with 1 whatever its case. That does not use up the free change,
        // which "fancy" gets on the next line. The second change costs 100 gold, and the third is
        // refused with 3 because 20 are left.
        Assert.Equal((1, "plain", 120), await Rename("Occupied"));
        Assert.Equal((0, "fancy", 120), await Rename("fancy"));
        Assert.Equal((0, "fancier", 20), await Rename("fancier"));
        Assert.Equal((3, "fancier", 20), await Rename("fanciest"));
        // The older request, without the envelope, is no way around the price.
        async Task<string> RenameBriefly(TestClient who, string name) =>
            (await who.Send<ServerAccept, ServerAccept>("changeNickName", new() { accStr = name }, false))!.accStr;
        // This form answers "1" when the name was changed and "0" when it was not. The first
        // player has had his free change, the second still has it.
        Assert.Equal("0", await RenameBriefly(client, "free"));
        Assert.Equal("1", await RenameBriefly(await fixture.Client().Play("hasty"), "brief"));
        // The name taken by the short form counts as used for the other form too.
        Assert.Equal((1, "fancier", 20), await Rename("brief"));

        // The head of a general he does not own is not accepted, and the old one stays.
        Assert.Equal(
            "wujiang_guanyu",
            (await client.Send<VelkChooseHeadReq, VelkChatInfo>("chooseChatHead", new() { wuJiangId = "wujiang_lvbu" }))!.headTex
        );
        async Task<List<string>> Line(params string[] names) =>
            (
                await client.Send<VelkChangeFormationReq, VelkFormation>("ChangeFormation", new() { wuJiangs = [.. names] })
            )!.wuJiangs;
        // An empty place, a double and a general he does not own do not get into the line; in all
        // three cases it is left with the one general he has.
        Assert.Equal(["wujiang_guanyu"], await Line("", "wujiang_guanyu"));
        Assert.Equal(["wujiang_guanyu"], await Line("wujiang_guanyu", "wujiang_guanyu"));
        Assert.Equal(["wujiang_guanyu"], await Line("wujiang_lvbu"));
        Assert.Equal(
            ["wise1", "wise2"],
            (await client.Send<ServerAccept, VelkInitWiseSkillResp>("InitWiseSkill", new()))!.wiseSkillDatas.Select(s =>
                s.skillId
            )
        );
        Assert.True((await client.Send<UpdateBugReq, UpdateBugRes>("playerFeedback", new() { title = "t", text = "t" }))!.result);
        // A text of 5000 characters is too long to be taken.
        Assert.False(
            (
                await client.Send<UpdateBugReq, UpdateBugRes>("playerFeedback", new() { title = "t", text = new('x', 5000) })
            )!.result
        );
    }

    [Fact]
    public async Task One_reward_for_each_day()
    {
        var client = await fixture.Client().Play("punctual");
        // Gives whether it worked, the status of the day and the days signed this month. Status 0
        // is a day not yet open, 1 one that can be signed and 2 one that is signed.
        async Task<(bool, int, int)> Sign(int day)
        {
            var signed = (await client.Send<SignReq, SignResp>("SignToday", new() { day = day }))!;
            return (signed.success, signed.signStatus, signed.monthSignTotal);
        }
        async Task<bool> TakeTotal() =>
            (await client.Send<ServerAccept, GetTotalSignRewardResp>("GetTotalSignReward", new()))!.success;
        // Days are signed in order and one per calendar day, so day 2 is refused both before day 1
        // and right after it.
        Assert.Equal((false, 0, 0), await Sign(2));
        Assert.Equal((true, 2, 1), await Sign(1));
        Assert.Equal((false, 0, 1), await Sign(2));
        // One signed day is too few for the reward for the total; two are enough, and it is paid
        // once.
        Assert.False(await TakeTotal());
        fixture.Clock.Now += TimeSpan.FromDays(1);
        Assert.Equal((true, 2, 2), await Sign(2));
        Assert.Equal((true, false), (await TakeTotal(), await TakeTotal()));
        // No month is longer than 31 days, so this leads into a new one, where the first day is
        // open again and nothing is signed.
        fixture.Clock.Now += TimeSpan.FromDays(31);
        Assert.Equal([1, 0, 0], (await State(client)).signInitResp!.signRewards.Select(r => r.signStatus));
    }

    [Fact]
    public async Task Gold_is_delivered_once_and_buys_what_the_level_allows()
    {
        var client = await fixture.Client().Play("wealthy");
        async Task<VelkCheckOrderResp> Check() =>
            (await client.Send<VelkCheckOrderReq, VelkCheckOrderResp>("checkOrder", new()))!;
        async Task<string> Order(int product) =>
            (
                await client.Send<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", new() { productId = product })
            )!.serialNum;
        async Task<bool> Pay(string order) =>
            (await client.Send<ServerAccept, ServerAccept>("standInPay", new() { accStr = order }))!.accStr != "";
        // An empty serial number means that the order was refused.
        Assert.Equal("", await Order(3));
        // One that is never paid brings nothing, and the next takes its place.
        string dropped = await Order(1);
        Assert.False((await Check()).success);
        string order = await Order(2);
        // The newer order has replaced the dropped one, which can no longer be paid. Paying the
        // same order twice is answered alike both times, but it is delivered once.
        Assert.Equal((false, false, true, true), (await Pay(dropped), await Pay(""), await Pay(order), await Pay(order)));
        Assert.True(await Pay(await Order(2)));
        var delivered = await Check();
        // One check delivers both paid orders. The product brings 600 gold the first time and 310
        // the second, on top of the 120 at the start.
        Assert.Equal(
            (true, 0, 1, 120 + 600 + 310),
            (delivered.success, delivered.oldLevel, delivered.playerInfo!.VipLevel, delivered.playerInfo.gold)
        );
        // The VIP level counts the value of the orders, 300 each, and not the 910 gold they
        // brought.
        Assert.Equal((600, 1000), (delivered.playerInfo.currentMoney, delivered.playerInfo.nextVipNeedMoney));
        Assert.False((await Check()).success);

        async Task<bool> Gift(int level) =>
            (
                await client.Send<VelkRewardVIPLevelGiftReq, VelkRewardVIPLevelGiftResp>(
                    "RewardVIPLevelGift",
                    new() { vipLevel = level }
                )
            )!.success;
        // The gift of level 1 is given once, and the one of level 2 not before that level is
        // reached.
        Assert.Equal((true, false, false), (await Gift(1), await Gift(1), await Gift(2)));
        async Task<(bool, int)> Stamina()
        {
            var bought = (await client.Send<BuyReq, BuyPowerResp>("BuyPower", new()))!;
            return (bought.resp!.success, bought.playerInfo!.power);
        }
        // Each purchase adds 60 stamina, and the third is refused at this VIP level.
        Assert.Equal(((true, 120), (true, 180), (false, 180)), (await Stamina(), await Stamina(), await Stamina()));
        var shaken = (await client.Send<BuyReq, VelkBuySilverResp>("BuySilver", new() { count = 10 }))!;
        // Each of the ten draws brings 1000 silver times its multiple, so the sum is taken from
        // the reply.
        Assert.Equal((10, 5000 + shaken.results.Sum(r => 1000 * r.multiple)), (shaken.results.Count, shaken.playerInfo!.silver));
        async Task<(bool, int)> Tickets(int count)
        {
            var bought = (
                await client.Send<BuyConsumeGoodReq, BuyConsumeGoodResp>(
                    "BuyConsumeGood",
                    new() { itemName = "item_xiaohao_saodangling", count = count }
                )
            )!;
            return (bought.success, bought.item!.count);
        }
        // He starts with 2 tickets. Eleven at once are too many, ten are sold, and a negative
        // count is refused, as it would otherwise pay him gold for tickets.
        Assert.Equal(((false, 2), (true, 12), (false, 12)), (await Tickets(11), await Tickets(10), await Tickets(-1)));
        // Starts from the 120 + 600 + 310 above. The amounts taken off are those of the purchases
        // that worked, which leaves 760; the refused ones cost nothing.
        Assert.Equal(1030 - 100 - 2 * 30 - 90 - 20, (await State(client)).resp!.playerInfo!.gold);
    }

    [Fact]
    public async Task Where_something_drops()
    {
        var client = await fixture.Client().Play("curious");
        async Task<IEnumerable<(string, string, int)>> Sources(string item) =>
            (
                await client.Send<VelkDropGuideReq, VelkDropGuideResp>("DropGuide", new() { itemName = item })
            )!.dropSourceItems.Select(s => (s.dropSource!.id1, s.dropSource.id2, s.dropSource.status));
        // For a new player the first stage is open and the others that drop the item are listed as
        // locked, also those of the hard chapter 101.
        Assert.Equal(
            [
                ("1", "1", VelkGuanQiaStatus.Unlocked),
                ("1", "2", VelkGuanQiaStatus.Locked),
                ("2", "1", VelkGuanQiaStatus.Locked),
                ("101", "1", VelkGuanQiaStatus.Locked),
            ],
            await Sources("item_wood")
        );
        // An item that no stage drops gives an empty list and no error.
        Assert.Empty(await Sources("box_first"));
    }

    [Fact]
    public async Task Mails_are_paid_once()
    {
        var client = await fixture.Client().Play("reader");
        // Mail 2 holds no goods and has type 1, the other two have type 2.
        Assert.Equal([(1, 2), (2, 1), (3, 2)], (await State(client)).mails!.mails.Select(m => ((int)m.id, m.mailType)));
        async Task<int> Delete(int id) =>
            (await client.Send<VelkMailReq, VelkPlayerMailDetail>("deleteMail", new() { mailId = id }))!.status;
        // A mail whose goods are not taken is not deleted and keeps its status.
        Assert.Equal(VelkPlayerMailDetail.Status_New, await Delete(1));
        // Mail 1 stands twice in the list. The second time it answers 1 and pays nothing, so the
        // wood comes to 4 once. Mail 2 has no goods and still answers 0.
        var all = new VelkAllMailReq { listReq = [new() { mailId = 1 }, new() { mailId = 1 }, new() { mailId = 2 }] };
        var taken = (await client.Send<VelkAllMailReq, VelkGetAllMailItemResp>("getAllMailAttachement", all))!;
        Assert.Equal([0, 1, 0], taken.result.Select(r => r.status));
        Assert.Equal(("item_wood", 4), (taken.packageItems.Single().itemId, taken.packageItems.Single().count));
        // With its goods taken, the same mail can now be deleted.
        Assert.Equal(VelkPlayerMailDetail.Status_DontShow, await Delete(1));
        var early = (await client.Send<VelkMailReq, VelkClickMailAttachementResp>("clickMailAttachement", new() { mailId = 3 }))!;
        // The goods of mail 3 cannot be taken yet: the answer is 2 and the bag gets nothing.
        Assert.Equal((2, 0), (early.status, early.packageItems.Count));
    }

    [Fact]
    public async Task Goods_of_the_store()
    {
        var client = await fixture.Client().Play("customer");
        var page = (await client.Send<StoreReq, StoreResp>("InitStore", new() { typeId = "yuanbao" }))!;
        // Good 4 is not on this page; it is sold for another currency, which the player lacks
        // below.
        Assert.Equal([1, 2, 3], page.items.Select(i => i.id).Order());
        async Task<StoreBuyItemResp> Buy(int id) =>
            (await client.Send<StoreBuyItemReq, StoreBuyItemResp>("buyStoreItem", new() { id = id }))!;
        var souls = await Buy(2);
        // It may have been drawn a fifth cheaper.
        int left = 120 - 3 * (souls.storeItem!.disCount > 0 ? 8 : 10);
        // Three souls cost 30 of 120 gold, or 24 at the lower price, so 90 or 96 are left.
        Assert.Equal(
            (true, left, 3, true),
            (souls.success, souls.playerInfo!.gold, souls.info!.soulCount, souls.storeItem!.isBought)
        );
        // Souls are counted apart from the bag, so no bag item comes back with them.
        Assert.Null(souls.item);
        // Sold out, not yet reached, always there, and not enough of its own currency.
        Assert.Equal(
            (false, false, true, true, false),
            (
                (await Buy(2)).success,
                (await Buy(3)).success,
                (await Buy(1)).success,
                (await Buy(1)).success,
                (await Buy(4)).success
            )
        );
        var fresh = (await client.Send<StoreReq, StoreRefreshResp>("RefreshStore", new() { typeId = "yuanbao" }))!;
        // Two purchases of good 1 at 10 each and 20 for the refresh come off, so 90 turns into 50.
        // The refused purchases took nothing.
        Assert.Equal((true, left - 2 * 10 - 20, 1), (fresh.success, fresh.playerInfo!.gold, fresh.storeResp!.refreshCount));
        // The refresh puts the sold-out goods on sale again.
        Assert.DoesNotContain(fresh.storeResp.items, i => i.isBought);
    }
}
