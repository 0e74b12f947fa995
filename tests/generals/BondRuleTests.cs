/*
 * Checks the rules of friendship between the player and his generals: gifts that raise favour, the
 * oath once favour is full, wine and tea after it, chapters of a life story, and guests in the
 * tavern. The helpers send one request each, while Grow and Swear set the level and the bond
 * directly on the server, so that a test can start at the stage it is about. A refusal shows as a
 * null reply or as a false success, depending on the request. The last test sends nothing and
 * checks that the game data is complete.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Generals;

public sealed class BondRuleTests : RealRealm
{
    private const string XiaoQiao = "wujiang_xiaoqiao",
        DiaoChan = "wujiang_diaochan";

    /// <summary>
    /// Level 30 is enough for gifts and oaths. Goods are added to what the player has, and a call
    /// without any raises only the level.
    /// </summary>
    private void Grow(params Goods[] goods) =>
        Do(c =>
        {
            c.Player.Level = 30;
            c.Give(goods);
        });

    /// <summary>
    /// Sets the level without favour, oath or cost. The player must already own the general.
    /// </summary>
    private void Swear(string general, int level) => Do(c => c.Player.General(general)!.Bond.Level = level);

    /// <summary>
    /// Serves the requests that carry nothing but a general's name; a refused one gives null.
    /// </summary>
    private async Task<T?> About<T>(string request, string general)
        where T : class => await Client.Send<VelkWuJiangReq, T>(request, new() { wuJiangName = general });

    private async Task<UseGiftResp?> Give(string gift, int count, string general = ZhaoYun) =>
        await Client.Send<UseGiftReq, UseGiftResp>(
            "useJieYiGift",
            new()
            {
                wujName = general,
                itemId = gift,
                count = count,
            }
        );

    private async Task<SwornDrinkOrSleepResp?> Drink(string general, int count) =>
        await Client.Send<SwornDrinkOrSleepReq, SwornDrinkOrSleepResp>(
            "jieYiDrinkOrSleep",
            new() { wujName = general, count = count }
        );

    private async Task<BiographyResp?> Chapter(int id) =>
        await Client.Send<BiographyReq, BiographyResp>("biographyRewards", new() { wuJiangName = ZhaoYun, id = id });

    /// <summary>
    /// Talk and Refresh count on a reply even when the request is refused, so the tests read its
    /// success and not null.
    /// </summary>
    private async Task<VelkRewardTavernResp> Talk(string guest) =>
        (await Client.Send<TavernReq, VelkRewardTavernResp>("jiuGuanTalk", new() { id = guest }))!;

    private async Task<TavernRefreshResp> Refresh(string kind) =>
        (await Client.Send<TavernRefreshReq, TavernRefreshResp>("jiuGuanRefreshEvent", new() { typeId = kind }))!;

    [Fact]
    public async Task Gifts_count_by_taste_tell_it_and_are_taken_only_until_favour_is_full()
    {
        Grow(new("gift_jiu1", 5), new("gift_bing1", 5), new("gift_wan1", 5), new("gift_bing3", 5));
        // The first three tastes are still hidden as -1. Giving such a gift below reveals its
        // status.
        Assert.Equal(
            ["-1", "-1", "-1", "4"],
            (await About<InitGiftResp>("initPackageInfo", ZhaoYun))!.gifts.Select(gift => gift.status)
        );

        // Favour adds up from row to row: two gifts bring 10, then 30, then 20, which is 5, 15 and
        // 10 apiece.
        foreach (
            var (gift, status, favour, used) in new[]
            {
                ("gift_jiu1", "0", 10, 2),
                ("gift_bing1", "2", 40, 2),
                ("gift_wan1", "4", 60, 2),
            }
        )
        {
            var reply = (await Give(gift, 2))!;
            Assert.Equal((status, favour, used), (reply.giftItem!.status, reply.detail!.favorInfo.curDegree, reply.useCount));
        }
        // Before favour is full no oath is possible.
        Assert.Null(await About<SwornResp>("jieYi", ZhaoYun));
        Assert.False((await Give("gift_bing3", 5))!.success);
        var last = (await Give("gift_bing3", 4))!;
        // He had room for no more.
        Assert.Equal((2, 3, 300, 240), (last.useCount, last.giftItem!.count, last.detail!.favorInfo.curDegree, last.gained));

        // Read before the oath, which must raise it.
        int power = Ask(c => c.PowerOf([ZhaoYun]));
        var oath = (await About<SwornResp>("jieYi", ZhaoYun))!;
        Assert.Equal(0.0015f, oath.fightRate, 5);
        // The oath reveals all of his tastes, also those no gift has tried.
        Assert.True(
            oath.detail!.favorInfo.swornInfo.prefer
                is { likeItems: [{ status: true }], likeTypes: [{ status: true }], hateTypes: [{ status: true }] }
        );
        Assert.True(Ask(c => c.PowerOf([ZhaoYun])) > power);
        // An oath is sworn only once.
        Assert.Null(await About<SwornResp>("jieYi", ZhaoYun));
    }

    [Fact]
    public async Task Wine_is_counted_for_each_brother_tea_for_all_ladies_and_nothing_is_paid_beyond_the_last_level()
    {
        Grow(new(XiaoQiao, 1), new(DiaoChan, 1), new(ZhangFei, 1), new(Purse.Gold, 200));
        foreach (string general in (string[])[ZhaoYun, ZhangFei, XiaoQiao, DiaoChan])
            Swear(general, 1);
        // Read before the first cup, so that the final sum also proves that tea costs no gold.
        long gold = Ask(c => c.Count(Purse.Gold));

        Assert.Equal([XiaoQiao, DiaoChan], (await About<InitSwornResp>("enterHongYanJieYi", DiaoChan))!.wujNames);
        Assert.Equal(60, (await Drink(XiaoQiao, 2))!.val);
        // XiaoQiao has used up the two cups of tea that all ladies share, so nothing is left for
        // DiaoChan.
        Assert.Null(await Drink(DiaoChan, 2));
        // Ten cups of 10 bring 100: 70 carry him from level 1 to 5, and 30 remain. They are all he
        // may drink, so the next is refused.
        Assert.True((await Drink(ZhaoYun, 10))!.detail!.favorInfo.swornInfo is { curSwornLevel: 5, curSwornExp: 30 });
        Assert.Null(await Drink(ZhaoYun, 1));

        Swear(ZhangFei, 49);
        // Two cups of 10 are enough for the last level, so of the ten asked for only two are drunk
        // and paid.
        Do(c => c.Player.General(ZhangFei)!.Bond.Exp = 196);
        Assert.Equal(20, (await Drink(ZhangFei, 10))!.val);
        // ZhaoYun's ten cups and ZhangFei's two cost 5 gold each.
        Assert.Equal(gold - 50 - 10, Ask(c => c.Count(Purse.Gold)));
        Assert.Null(await About<SwornTalkResp>("jieYiTalk", ZhangFei));
    }

    [Fact]
    public async Task What_a_hostile_client_asks_for_changes_nothing()
    {
        // The level is not raised yet, so the gift below is refused although it is in stock.
        Do(c => c.Give([new("gift_jiu1", 3), new(XiaoQiao, 1), new(Purse.Gold, 500)]));
        Assert.Null(await Give("gift_jiu1", 1));
        Grow();
        Swear(ZhaoYun, 10);
        // Claims the first chapter, so that asking for it again further down has to be refused.
        Assert.NotNull(await Chapter(1));
        // Opens the tavern before the snapshot, so that whatever this stores is already part of
        // it.
        await Client.Send<ServerAccept, VelkTavernInviteResp>("initJiuGuanInfo", new());
        // Covers the whole player and not just his bonds, so a side effect anywhere shows.
        var before = Ask(c => Wire.Encode(c.Player));

        // Zero, a negative number, one more than the ten cups a brother may drink, and the largest
        // int, which would overflow if multiplied by a price.
        foreach (int count in (int[])[0, -1, 11, int.MaxValue])
        {
            await Give("gift_jiu1", count);
            await Drink(ZhaoYun, count);
        }
        // Gold is no gift, DiaoChan is not his, and XiaoQiao is his but has sworn no oath.
        await Give(Purse.Gold, 1);
        await Give("gift_jiu1", 1, DiaoChan);
        await Drink(XiaoQiao, 1);
        await About<SwornTalkResp>("jieYiTalk", XiaoQiao);
        foreach (int chapter in (int[])[0, 1, 2, -1, 99])
            await Chapter(chapter);
        await Talk("99");
        await Refresh("2");
        await Client.Send<ServerAccept, VelkBuyTavernCountResp>("jiuGuanTalkVipBuy", new());

        Assert.Equal(before, Ask(c => Wire.Encode(c.Player)));
    }

    [Fact]
    public async Task The_tavern_sells_once_to_each_guest_five_times_a_day_and_a_feast_brings_only_the_best()
    {
        Grow(new(Purse.Gold, 2000), new(Purse.Silver, 100_000));
        int talks = 0;
        // Goes on refreshing after the five talks are used up, so that the refusals beyond them
        // are tested as well.
        for (int feast = 0; feast < 6; feast++)
            foreach (var guest in (await Refresh("1")).tavernResp!.items)
            {
                Assert.True(guest.eventLevel >= 3);
                var (name, count) = (guest.rewardItem!.itemName, guest.rewardItem.count);
                (long Gold, long Won) Held() =>
                    Ask(c => (c.Count(Purse.Gold), c.Player.General(name)?.Bond.Favour ?? c.Count(name)));
                var before = Held();
                // A general who comes without detail cannot be talked to; any other guest can, as
                // long as talks are left.
                bool possible = talks < 5 && (guest.detail != null || guest.eventId != (int)VelkTavernEventType.WuJiang);

                Assert.Equal(possible, (await Talk(guest.uuId)).success);
                // Whether or not the first talk succeeded, a second with the same guest is
                // refused.
                Assert.False((await Talk(guest.uuId)).success);
                // Held takes favour for a general he owns and the number of goods for anything
                // else, so one comparison serves both kinds of reward. A refused talk must leave
                // gold and reward untouched.
                Assert.Equal(possible ? (before.Gold - guest.price, before.Won + count) : before, Held());
                talks += possible ? 1 : 0;
            }
        Assert.Equal(5, talks);
    }

    [Fact]
    public async Task Nobody_spends_a_talk_on_a_friend_who_cannot_like_him_more()
    {
        Grow(new Goods(Purse.Gold, 5000));
        // With room for one more point, the next guest who is a friend can offer exactly 1.
        Do(c => c.Player.Generals.ForEach(general => general.Bond.Favour = c.Rules.Whole("fullFavour") - 1));
        VelkTavernInviteResp room;
        // Guests are drawn by chance, so it refreshes until a general with detail is among them.
        do room = (await Refresh("1")).tavernResp!;
        while (!room.items.Exists(guest => guest.detail != null));
        var friend = room.items.Find(guest => guest.detail != null)!;
        Assert.Equal((1, true), (friend.rewardItem!.count, (await Talk(friend.uuId)).success));

        // The friend from above is now full, and only such a guest offers 0. Without the talk
        // before it this loop would have nothing to find.
        do room = (await Refresh("1")).tavernResp!;
        while (!room.items.Exists(guest => guest.rewardItem is { count: 0 }));
        var reply = await Talk(room.items.Find(guest => guest.rewardItem is { count: 0 })!.uuId);
        // The talk fails and the number of talks left stays what the room showed.
        Assert.Equal((false, room.talkLeaveCount), (reply.success, reply.tarvernResp!.talkLeaveCount));
    }

    [Fact]
    public void Every_general_has_tastes_a_life_to_tell_and_words_for_every_relation() =>
        Do(c =>
        {
            var lines = c.Rules.Data["SwornTalk"].Rows.ToList();
            foreach (string general in Draws.Generals(c))
            {
                var taste = c.Rules.Data["srv_taste"][general];
                Assert.NotEqual(taste["liked"], taste["hated"]);
                Assert.NotEmpty(c.Rules.Data["lifestory"][general]["chapter4"]);
                // Counts different pairs of type and level, so that two lines for the same pair
                // cannot hide a missing one.
                Assert.Equal(
                    10,
                    lines.Where(line => line["wujId"] == general).DistinctBy(line => (line["type"], line["levelId"])).Count()
                );
            }
        });
}
