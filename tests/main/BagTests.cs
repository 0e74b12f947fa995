/*
 * Drives the bag window against a stage that answers requests with prepared replies. A test fills
 * the session through Open, queues the reply for a request with stage.Reply, presses the buttons
 * and then compares the list, the gains shown and the requests in stage.Sent. The reply has to be
 * queued before the press that sends the request. The cases cover sorting and tabs, using and
 * selling stacks, chests with a choice, fight souls without room, and the page of horses, which
 * loads its own data.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Screens;
using static Banners.Tests.Screens.ScreenStage;

namespace Banners.Tests.Main;

public sealed class BagTests : IDisposable
{
    private const string Wine = "item_xiaohao_jingyan_2",
        Chest = "box_cailiao1",
        Choice = "box_kaojun",
        Souls = "box_fightsoul1",
        Ore = "item_cailiao_tie5";

    private readonly ScreenStage stage = new();

    public void Dispose() => stage.Dispose();

    private static VelkPackageItemInfo Stack(string id, int type, int count, int price = 0) =>
        new()
        {
            itemId = id,
            itemType = type,
            count = count,
            price = price,
        };

    /// <summary>
    /// The session is filled before the window opens, so the list is built from these stacks.
    /// Without arguments the bag is empty.
    /// </summary>
    private static void Open(params VelkPackageItemInfo[] stacks)
    {
        Session.VelkUpdatePackageItems([.. stacks]);
        Open<packageVelkUIManager>("ui_win_package");
    }

    /// <summary>
    /// Takes the first component of this type below the current window; the index throws if there
    /// is none, which fails the test at once.
    /// </summary>
    private static T Part<T>()
        where T : Component => UIController.instance.uiManager!.Object.GetBelow<T>()[0];

    private static VelkPackageContentList Items => Part<VelkPackageContentList>();
    /// <summary>
    /// The ids in the order of the list. Entries without an id are left out, so blank cells don't
    /// disturb the comparison.
    /// </summary>
    private static string[] Listed => [.. Items.VelkData!.Select(i => i.itemId).Where(id => !string.IsNullOrEmpty(id))];

    private static string Shown(Component part, string field) => part.Get<FieldContainer>()!.Find<Label>(field)!.Text;

    /// <summary>
    /// The gains on show as one string in their order, for example item_cailiao_tie5*3 for three
    /// pieces of Ore.
    /// </summary>
    private static string Gained =>
        string.Join(
            ' ',
            Part<VelkReceivedItemView>()
                .Object.GetBelow<VelkReceivedItemScrollList>()[0]
                .VelkData!.Select(r => $"{r.itemName}*{r.count}")
        );

    private static void Key(params string[] keys)
    {
        foreach (string key in keys)
            Press(key);
    }

    [Fact]
    public void What_can_be_used_comes_first_and_the_tabs_divide_it()
    {
        // Seven kinds of one quality and number, and two consumables that differ in their number.
        Open(
            Stack("skill_x", 4, 1),
            Stack("d", 4, 1),
            Stack("c", 1, 1),
            Stack("b", 2, 1),
            Stack("b2", 2, 5),
            Stack("a", 3, 1),
            Stack("soul", 5, 1),
            Stack("z", 0, 1),
            Stack("y", 6, 1),
            Stack("horse", 8, 1),
            Stack("odd", 12, 1)
        );
        // The order goes by type, here 6, 0, 5, 12, 3, 2, 1, 4, and not by the order of input,
        // where skill_x came first. Within type 2 the larger stack leads, so b2 with 5 stands
        // before b with 1. The two of type 4 have equal counts and fall in order of their ids. The
        // horse of type 8 isn't listed at all.
        Assert.Equal("y z soul odd a b2 b c d skill_x", string.Join(' ', Listed));
        var tabs = UIController.instance.uiManager!.Object.GetBelow<UIPageTable>()[0];
        // Page 2 holds type 1, page 4 type 4 and page 5 type 5, while page 3 gathers types 6, 0,
        // 12, 3 and 2 in the same order as the full list. Page 6 is empty although a stack of type
        // 8 was given.
        foreach (var (page, expected) in new[] { (2, "c"), (3, "y z odd a b2 b"), (4, "d skill_x"), (5, "soul"), (6, "") })
        {
            tabs.Check(page);
            Assert.Equal(expected, string.Join(' ', Listed));
        }
        // An empty tab has nothing to do, and says so.
        var info = Part<VelkPackageLeftInfoProp>();
        Assert.True(info.Get<FieldContainer>()!.Find<SceneObject>("nothing")!.Active);
        Assert.False(PlayedGame.Shows("UseBtn") || PlayedGame.Shows("SellBtn"));
        // No table knows these items.
        Assert.All(stage.Faults.Take(), fault => Assert.Contains("is not defined", fault));
    }

    [Fact]
    public void What_lights_the_dot_of_the_bag_is_marked_in_it()
    {
        Open(Stack(Chest, 0, 2), Stack(Wine, 2, 5));
        Assert.True(Session.VelkHasBox);
        // Inactive sprites are passed over, so a cell that merely contains a hidden red_dot
        // doesn't count as marked.
        var marked = Items.VelkItems.Where(cell => cell.GetBelow<Sprite>(inactive: false).Exists(part => part.Name == "red_dot"));
        Assert.Equal(Chest, Assert.Single(marked).Get<VelkPackageContentProp>()!.VelkValue.itemId);
    }

    [Fact]
    public void A_general_whom_a_recruiting_order_brings_steps_out()
    {
        Open(Stack("item_lookfor_1", 0, 1));
        stage.Reply(
            "useItem",
            new VelkPackageResp { success = true, rewardItems = [new() { itemName = "wujiang_weiyan", count = 1 }] }
        );
        Press("UseBtn");
        // The general isn't in the session yet, so the bag must give way to the window that
        // presents him.
        Until(() => UIController.instance.uiManager is ShowWujiangVelkUIManager);
    }

    [Fact]
    public void A_recruiting_order_that_brings_a_known_general_shows_his_souls()
    {
        // The general has to be known before the order is used, since that is what turns the same
        // reply into souls.
        Session.VelkUpdateWuJiangs([new() { name = "wujiang_weiyan", isWuJiang = true }]);
        Open(Stack("item_lookfor_1", 0, 1));
        // Kept before the press, so the search below stays with the bag even if another window
        // becomes the current one.
        var bag = UIController.instance.uiManager!.Object;
        stage.Reply(
            "useItem",
            new VelkPackageResp { success = true, rewardItems = [new() { itemName = "wujiang_weiyan", count = 1 }] }
        );
        Press("UseBtn");
        string souls = VelkDropHelper.VelkDropTitle("soul_wujiang_weiyan");
        Until(() =>
            bag.GetBelow<VelkRewardItemProp>().Any(card => card.Object.GetBelow<Label>().Any(label => label.Text == souls))
        );
    }

    [Fact]
    public void A_used_up_stack_gives_way_to_the_first_one()
    {
        Open(Stack(Chest, 0, 2), Stack(Wine, 3, 10, 150));
        var gained = new VelkRewardItem { itemName = Ore, count = 3 };
        // The reply names only the stacks that changed. Chest drops from 2 to 1, Ore is new, and
        // Wine, which isn't mentioned, must stay in the list.
        stage.Reply(
            "useItem",
            new VelkPackageResp
            {
                success = true,
                items = [Stack(Chest, 0, 1), Stack(Ore, 4, 3)],
                rewardItems = [gained],
            }
        );
        Press("UseBtn");
        Assert.Equal((Chest, 1), (Items.VelkCheckedValue.itemId, Items.VelkCheckedValue.count));
        Assert.Equal([Chest, Wine, Ore], Listed);
        Assert.Equal(Ore + "*3", Gained);
        Part<VelkReceivedItemView>().VelkHide();
        // A count of 0 removes the stack. The selection then moves to Wine, now the first of the
        // two stacks left.
        stage.Reply(
            "useItem",
            new VelkPackageResp
            {
                success = true,
                items = [Stack(Chest, 0, 0)],
                rewardItems = [gained],
            }
        );
        Press("UseBtn");
        Assert.Equal((Wine, 2), (Items.VelkCheckedValue.itemId, Listed.Length));
        // Refused: nothing is said and nothing changes.
        stage.Reply("sellItem", new VelkPackageResp());
        Part<VelkReceivedItemView>().VelkHide();
        Press("SellBtn");
        Press("confirmSell");
        PlayedGame.Until(() => PlayedGame.Shows("confirmSell"));
    }

    [Fact]
    public void Numbers_are_typed_and_capped_and_large_sales_reckoned_right()
    {
        Open(Stack(Wine, 3, 40, 2_000_000_000));
        Press("SellBtn");
        var sale = Part<VelkPackageSellDetailProp>();
        // The sale starts with the whole stack: 40 times 2,000,000,000 is 80,000,000,000, far
        // beyond an int, so the total must be reckoned in a wider type.
        Assert.Equal(("40/40", "80000000000"), (Shown(sale, "count"), Shown(sale, "total")));
        sale.Get<FieldContainer>()!.Find<SceneObject>("pad")!.ActiveSelf = true;
        Frames(2);
        // Each cehui takes away the last digit, so 40 becomes 4 and then 0. A sale of 0 must not
        // send a request.
        Key("cehui", "cehui");
        Assert.Equal(0, sale.Total);
        Press("confirmSell");
        Assert.Empty(stage.Sent);
        Key("1", "2");
        Assert.Equal("12/40", Shown(sale, "count"));
        Key("5");
        // The 5 would make 125 out of 12, and the number is capped at the 40 held.
        Assert.Equal("40/40", Shown(sale, "count"));
        // One digit less turns 40 into 4, which is the sellCount the request must carry.
        Key("cehui", "queding");
        stage.Reply("sellItem", new VelkPackageResp { success = true, items = [Stack(Wine, 3, 36, 2_000_000_000)] });
        Press("confirmSell");
        Assert.Equal(4, stage.Requests<VelkPackageSellItem>("sellItem").Single().sellCount);
        // Four at 2,000,000,000 bring 8,000,000,000, and the gain is shown as the largest int
        // instead of a number that wrapped round.
        Assert.Equal($"money_silver*{int.MaxValue}", Gained);
        Assert.Equal(36, Items.VelkCheckedValue.count);
    }

    [Fact]
    public void A_chest_gives_what_was_chosen()
    {
        var chest = Stack(Choice, 0, 3);
        chest.rewardItems = [new() { itemName = Wine, count = 15 }, new() { itemName = Ore, count = 4 }];
        Open(chest);
        Press("BatchUseBtn");
        Press("confirmBatchUse");
        var offers = Part<PackageChooseRewardList>();
        // The offers are shown for the whole batch of three chests: 3 times 15 Wine and 3 times 4
        // Ore.
        Assert.Equal([45, 12], offers.VelkData!.Select(r => r.count));
        Frames(20);
        Press("SureChooseReward");
        // Confirming without a choice gives a hint and sends nothing.
        Assert.Equal((Text("package_chooseRewardTips1"), 0), (Hint, stage.Sent.Count));
        offers.VelkItems[1].Get<OnClickWrapper>()!.OnClick();
        stage.Reply(
            "useItem",
            new VelkPackageResp
            {
                success = true,
                items = [Stack(Choice, 0, 0), Stack(Ore, 4, 12)],
                rewardItems = [new() { itemName = Ore, count = 12 }],
            }
        );
        Press("SureChooseReward");
        var request = stage.Requests<VelkPackageUseItem>("useItem").Single();
        // The second offer was clicked, so the request must name Ore besides the batch of three.
        Assert.Equal((Choice, true, 3, Ore), (request.itemId, request.isBatchUse, request.useCount, request.rewardName));
        Assert.Equal((Ore, false), (Listed.Single(), PlayedGame.Shows("SureChooseReward")));
    }

    /// <summary>
    /// The limit is 100. With 95 held, 5 boxes reach it and the player is asked; 4 boxes make 99
    /// and are used without a question.
    /// </summary>
    [Theory]
    [InlineData(95, 5, true)]
    [InlineData(95, 4, false)]
    public void Fight_souls_that_find_no_room_are_lost_only_when_the_player_agrees(int held, int boxes, bool asks)
    {
        Session.sysInfo.maxFightSoulNum = 100;
        Session.fightSoulCache.soulItems.AddRange(
            Enumerable.Range(0, held).Select(i => new FightSoulItem { type = 1, star = 1 })
        );
        Open(Stack(Souls, 0, boxes));
        stage.Reply("useItem", new VelkPackageResp { success = true });
        Press("BatchUseBtn");
        Press("confirmBatchUse");
        // Either a warning or a request, not both: while the question is open nothing has been
        // sent, and the request goes out once Agree is called.
        Assert.Equal((asks ? 1 : 0, asks ? 0 : 1), (stage.Warnings.Count, stage.Sent.Count));
        if (!asks)
            return;
        stage.Agree!();
        Until(() => stage.Sent.Count == 1);
    }

    [Fact]
    public void Horses_go_only_when_the_player_has_seen_what_they_leave()
    {
        static VelkHorseBase Horse(int id, string name, int star, int level = 1, int exp = 0) =>
            new()
            {
                horseId = id,
                horseName = name,
                star = star,
                level = level,
                curExp = exp,
            };
        // Queued before the horse page is opened, because that page waits for this reply to fill
        // its rows.
        stage.Reply(
            "checkHorse",
            new VelkCheckHorseResp
            {
                horses = [Horse(1, "horse_huangbiao", 2, exp: 5), Horse(2, "horse_chitu", 5, 3)],
                horseSouls =
                [
                    new()
                    {
                        horseName = "horse_dilu",
                        count = 3,
                        needCount = 10,
                    },
                    new()
                    {
                        horseName = "horse_jueying",
                        count = 10,
                        needCount = 10,
                    },
                ],
            }
        );
        Open();
        var screen = (packageVelkUIManager)UIController.instance.uiManager!;
        screen.VelkClickHorsePage();
        Until(() => Part<VelkHorsePackageList>().VelkData != null);
        var rows = Part<VelkHorsePackageList>();
        // Horses come before souls. The horse with 5 stars leads the one with 2, and the souls
        // that are complete at 10 of 10 lead those at 3 of 10, though the reply gave them the
        // other way round.
        Assert.Equal(
            "horse_chitu horse_huangbiao horse_jueying horse_dilu",
            string.Join(' ', rows.VelkData!.Select(r => r.horseName).Where(n => n != ""))
        );
        // Orange horses are asked about first, and a refused preview leaves nothing to agree to.
        stage.Reply("horseDecomposeReward", new VelkHorseDecomposeResp { status = 1 });
        Press("decompose");
        Assert.Single(stage.Warnings);
        screen.Act(stage.Agree!);
        // The preview request must be over before the sure button is pressed, or the check below
        // would say nothing about a refused preview.
        Until(() => !Session.isRequiring);
        Frames(10);
        Press("SureDecomposeBtn");
        Assert.DoesNotContain(stage.Sent, s => s.Name == "horseDecompose");
        Press("CloseDecomposeBtn");
        // A horse that was fed is not among those that go by the dozen.
        Press("BatchDecompose");
        Frames(10);
        Press("Green");
        Press("SureBatchDecompose");
        // The horse_huangbiao has 5 exp, so the choice of Green finds nothing to give away and a
        // hint says so.
        Assert.Equal(Text("horsepackage_nohorsedecompose"), Hint);
        Press("CloseChooseBtn");
        rows.VelkCheckedValue = rows.VelkData!.First(r => r.horseName == "horse_jueying");
        stage.Reply(
            "horseCompound",
            new VelkHorseCompoundResp
            {
                horse = Horse(3, "horse_jueying", 4),
                horseSoul = new() { horseName = "horse_jueying", needCount = 10 },
            }
        );
        Press("compound");
        // The new horse has 4 stars and moves between those with 5 and 2. Its souls, now at 0 in
        // the reply, have lost their row, so the name appears once.
        Assert.Equal(
            "horse_chitu horse_jueying horse_huangbiao horse_dilu",
            string.Join(' ', rows.VelkData!.Select(r => r.horseName).Where(n => n != ""))
        );
        // The rows were changed from the reply to horseCompound alone; the stable was asked for
        // just once, when the page opened.
        Assert.Single(stage.Sent, s => s.Name == "checkHorse");
    }
}
