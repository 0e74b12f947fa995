/*
 * Tests how the service's records take in news about generals, item stacks, gifts and whole
 * states, and what is computed from them, such as fight power and the order of the team. Three
 * tests feed the same messages in each order that Orders can make and expect the same end. The
 * service keeps its state between calls, so those loops call VelkClear before they set up the next
 * order. Whether an object stays the same counts as much as its values, since a screen may hold it
 * while news arrive.
 */
using Banners.Client;
using Banners.Messages;

namespace Banners.Tests.Service;

public sealed class ModelTests : IDisposable
{
    private readonly ServiceStage stage = new();

    private static VelkHttpWrapper Service => ServiceStage.Service;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Gives all orders of the items: each item in turn comes first, followed by the orders of the
    /// rest. Three items give 6 arrays and four give 24; an array with one item or none gives just
    /// itself.
    /// </summary>
    private static IEnumerable<T[]> Orders<T>(T[] items) =>
        items.Length < 2
            ? [items]
            : items.SelectMany((first, i) => Orders([.. items[..i], .. items[(i + 1)..]]).Select(rest => (T[])[first, .. rest]));

    [Fact]
    public void News_of_a_general_add_up_in_any_order()
    {
        // The first message carries soul count and price, the second only the detail and fight
        // souls of the same general, the third a general who is not held yet.
        foreach (
            var news in Orders<Action>([
                () =>
                    Service.VelkUpdateWuJiangs([
                        new()
                        {
                            name = "guanyu",
                            isWuJiang = true,
                            level = 20,
                            soulCount = 7,
                            price = 3,
                        },
                        new() { name = "lvbu", soulCount = 1 },
                    ]),
                () =>
                    Service.VelkupdateWuJiang(
                        new()
                        {
                            name = "guanyu",
                            detail = new() { level = 20, star = 4 },
                            fightSouls = [new() { needExp = 5 }, new() { needExp = 6 }],
                        }
                    ),
                () =>
                    Service.VelkupdateWuJiang(
                        new()
                        {
                            name = "zhangfei",
                            detail = new() { level = 9 },
                        }
                    ),
            ])
        )
        {
            Service.VelkClear();
            Service.VelkUpdateWuJiangs([
                new()
                {
                    name = "guanyu",
                    level = 1,
                    soulCount = 2,
                },
            ]);
            // Fetched before the news arrive, to show that they are written into this object and
            // do not replace it.
            var held = Service.VelkGetWuJiang("guanyu")!;
            foreach (var each in news)
                each();
            Assert.Same(held, Service.VelkGetWuJiang("guanyu"));
            // Level 20 comes with either message about guanyu, but 7 and 3 come with the first
            // only. The second says nothing of them and must not set them back to 0, even when it
            // comes last.
            Assert.Equal((true, 20, 7, 3), (held.isWuJiang, held.level, held.soulCount, held.price));
            // zhangfei counts as owned although his message does not set isWuJiang, because it
            // brings his detail. lvbu has only a soul, so he is missing here but is one of the
            // three below.
            Assert.Equal(["guanyu", "zhangfei"], Service.GetAllWuJiangNames().Order());
            Assert.Equal(3, Service.VelkGetSummonWuJiangs().Count);
        }
    }

    [Fact]
    public void Stacks_hold_what_the_server_last_said()
    {
        // Four messages give 24 orders; the empty one must change nothing. Counts are totals and
        // not differences: wood goes from 3 to 5, not to 8.
        foreach (
            var news in Orders<List<VelkPackageItemInfo>>([
                [Stack("wood", 5), Stack("iron", 0)],
                [Stack("box_first", 2)],
                [Stack("rope", 0)],
                [],
            ])
        )
        {
            Service.VelkClear();
            // A full load may list what has just been used up.
            Service.VelkUpdatePackageItems([Stack("wood", 3), Stack("iron", 4), Stack("silk", 0)]);
            var wood = Service.VelkGetPackageItem("wood");
            foreach (var each in news)
                Service.VelkUpdatePackageItems(each);
            Assert.Same(wood, Service.VelkGetPackageItem("wood"));
            // A count of 0 removes a stack or keeps it from being made: iron had 4, while silk and
            // rope were never held. The result is sorted here, so the service's own order is not
            // tested.
            Assert.Equal([("box_first", 2), ("wood", 5)], Service.GetPackageItems(null).Select(s => (s.itemId, s.count)).Order());
            Assert.Null(Service.VelkGetPackageItem("iron"));
            Assert.True(Service.VelkHasBox);
        }
    }

    [Fact]
    public void An_order_in_the_bag_calls_him_to_recruit()
    {
        Assert.False(Service.VelkHasLookFor);
        Service.VelkUpdatePackageItems([Stack("item_lookfor_1", 1)]);
        Assert.True(Service.VelkHasLookFor);
        // The flag follows what the bag holds now, so it must fall when the stack is used up.
        Service.VelkUpdatePackageItems([Stack("item_lookfor_1", 0)]);
        Assert.False(Service.VelkHasLookFor);
    }

    private static VelkPackageItemInfo Stack(string id, int count) => new() { itemId = id, count = count };

    [Fact]
    public void A_claimed_gift_stays_claimed_whichever_reply_comes_last()
    {
        // Each of the six orders must end at status 2. The single update names only id and status,
        // the whole record leaves out subTaskId and rewarItemList, and Keep with null must leave
        // the held record as it is.
        foreach (
            var news in Orders<Action>([
                () => Service.payCache.VelkUpdatePayGift(new() { id = 2, ReceivedStatus = 2 }),
                () =>
                    Service.Keep<VelkPayGiftResp>(
                        new()
                        {
                            timesup = true,
                            tatalPayCount = 1,
                            huoDongGifts = [new() { id = 1 }, new() { id = 2, ReceivedStatus = 2 }],
                        }
                    ),
                () => Service.Keep<VelkPayGiftResp>(null),
            ])
        )
        {
            Service.VelkClear();
            Service.Keep<VelkPayGiftResp>(
                new()
                {
                    timesup = true,
                    huoDongGifts =
                    [
                        new() { id = 1 },
                        new()
                        {
                            id = 2,
                            ReceivedStatus = 1,
                            subTaskId = 8,
                            rewarItemList = [new() { itemName = "silk" }],
                        },
                    ],
                }
            );
            // Step 2 has status 1, so there is something to claim. After the news the statuses are
            // 0 and 2, and the flag must be false.
            Assert.True(Service.VelkHasPayGift);
            var row = Service.payCache.VelkFindPayGift(2)!;
            foreach (var each in news)
                each();
            Assert.False(Service.VelkHasPayGift);
            Assert.Same(row, Service.payCache.VelkFindPayGift(2));
            // Neither reply said again what can be won.
            Assert.Equal((2, 8, "silk"), (row.ReceivedStatus, row.subTaskId, row.rewarItemList.Single().itemName));
        }
    }

    [Fact]
    public void A_whole_state_brings_its_records_and_forgets_those_that_it_lacks()
    {
        stage.ReplyEmpty();
        void Load(VelkMainPBRespExt state)
        {
            stage.Reply("syncMainInfo", state);
            Service.MarkStale();
            Service.VelkLoadMain(null, null);
        }
        // Fetched before the first load. draws and packs are read through these references later,
        // so a load must fill the objects that are already there. sysInfo is read anew each time,
        // because a load puts another object in its place.
        var (draws, packs, limits) = (Service.lookForInit, Service.payCache.vipLevelGiftResp, Service.sysInfo);
        Load(
            new()
            {
                sysInfo = new() { maxWuJiangLevel = 60 },
                lookForInit = new() { silverFreeCount = 3 },
                vipLevelGiftResp = new() { items = [new() { vipLevel = 1 }] },
                signInitResp = new() { monthSignTotal = 4 },
                payGiftResp = new() { timesup = true },
            }
        );
        Assert.Equal((60, 3, 1), (Service.sysInfo.maxWuJiangLevel, draws.silverFreeCount, packs.items.Count));
        Assert.Equal(4, Service.signCache.signInitResp!.monthSignTotal);
        Assert.True(Service.VelkShowPayGift);
        // An empty state sets signInitResp and payGiftResp to null but leaves limits, draws and
        // packs as the first load made them. A null given to Keep differs: it does not remove the
        // pay gift record.
        Load(new());
        Assert.Equal((null, null), (Service.signCache.signInitResp, Service.payCache.payGiftResp));
        Assert.Equal((60, 3, 1), (Service.sysInfo.maxWuJiangLevel, draws.silverFreeCount, packs.items.Count));
        Assert.NotSame(limits, Service.sysInfo);
    }

    [Fact]
    public void Copies_keep_objects_where_a_screen_holds_them()
    {
        var held = new VelkHuBaoResp
        {
            items =
            [
                new()
                {
                    pos = 1,
                    formation = new() { wuJiangs = ["guanyu"] },
                },
            ],
            formation = new() { wuJiangs = ["a"] },
        };
        var (slot, team) = (held.items[0], held.formation.wuJiangs);
        // A copy onto itself must lose nothing: if the list were cleared before the source is
        // read, "a" would be gone.
        held.CopyFrom(held);
        Assert.Equal(["a"], team);
        var reply = new VelkHuBaoResp
        {
            items = [new() { pos = 1, status = 2 }],
            formation = new() { wuJiangs = ["b", "c"] },
        };
        // Both sides have one slot, so the slot object stays and takes status 2. The reply's slot
        // names no generals, which empties the list that held guanyu. team is still the same list
        // and now holds b and c.
        held.CopyFrom(reply);
        Assert.Same(slot, held.items[0]);
        Assert.Equal((2, 0), (slot.status, slot.formation.wuJiangs.Count));
        Assert.Equal(["b", "c"], team);
        // Another number of slots: another player's, or a new one has opened.
        reply.items.Add(new() { pos = 2 });
        held.CopyFrom(reply);
        Assert.Equal([1, 2], held.items.Select(i => i.pos));
        // The new slot must be a copy, since a shared object would change along with the reply.
        Assert.NotSame(reply.items[1], held.items[1]);
    }

    /// <summary>
    /// Bond 1 is complete and adds 10 percent: 1000 becomes 1100. Bond 2 also needs lvbu, who has
    /// souls but is not owned, so its 20 does not count. The second row fits 999 x 1.105 x 1.1 =
    /// 1214.28, cut to 1214: the talent adds half a percent and the rate a further tenth.
    /// </summary>
    [Theory]
    [InlineData(1000, 0f, 0f, 1100)]
    [InlineData(999, 0.5f, 0.1f, 1214)]
    public void Fight_power_counts_the_bonds_that_are_complete(int own, float talent, float rate, int shown)
    {
        Service.sysInfo = new() { destinyItems = [Bond(1, 10, "zhangfei"), Bond(2, 20, "zhangfei", "lvbu")] };
        Service.VelkFightRate = rate;
        Service.VelkUpdateWuJiangs([
            new()
            {
                name = "guanyu",
                isWuJiang = true,
                fight = own,
                FactionSkillFightRate = talent,
            },
            new() { name = "zhangfei", isWuJiang = true },
            new() { name = "lvbu", soulCount = 3 },
        ]);
        Assert.Equal(shown, Service.VelkGetWuJiang("guanyu")!.Fight);
        // The empty place and the unknown name add nothing, so the team's power is that of guanyu
        // alone.
        Assert.Equal(shown, Service.VelkGetFormationFight(new() { wuJiangs = ["guanyu", "", "nobody"] }));
    }

    /// <summary>
    /// Builds a bond that belongs to guanyu and is complete when the service owns each of the
    /// members; fight is its gain in percent.
    /// </summary>
    private static VelkDestiny Bond(int id, int fight, params string[] members) =>
        new()
        {
            id = id,
            wuJiang = "guanyu",
            wuJiangs = [.. members],
            currentdestinyLv = new() { fight = fight },
        };

    [Fact]
    public void The_team_stands_first_then_the_strongest()
    {
        Service.VelkUpdateWuJiangs([
            General("a", 5, 10, false),
            General("b", 1, 1),
            General("c", 3, 5),
            General("d", 3, 9),
            General("e", 1, 2),
        ]);
        Service.wuJCache.VelkUpdateFormation(new() { wuJiangs = ["e", "", "b"] });
        Service.wuJCache.VelkSort(battledFirst: true);
        // e and b lead because they are in the team, although d and c are stronger. a comes last
        // in both sorts despite the highest star and fight, since he is not owned.
        Assert.Equal(["e", "b", "d", "c", "a"], Service.VelkGetSummonWuJiangs().Select(g => g.name));
        Service.wuJCache.VelkSort(battledFirst: false);
        // Without regard to the team the stronger lead: d and c both have 3 stars, and d's fight
        // of 9 beats c's 5.
        Assert.Equal(["d", "c", "e", "b", "a"], Service.VelkGetSummonWuJiangs().Select(g => g.name));
        static WuJiangBase General(string name, int star, int fight, bool owned = true) =>
            new()
            {
                name = name,
                star = star,
                fight = fight,
                isWuJiang = owned,
            };
    }
}
