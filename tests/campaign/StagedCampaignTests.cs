/*
 * Tests campaign windows on a ScreenStage, where replies are written by hand instead of coming
 * from a server. A test first registers the reply, then opens a window and presses its buttons,
 * and last reads the requests that were sent or what the window shows. The stage and its session
 * are shared by the helpers, so the stage is created before the constructor fills the session and
 * is disposed after each test.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Screens;
using static Banners.Tests.Screens.ScreenStage;

namespace Banners.Tests.Campaign;

/// <summary>What the campaign's windows do for other modes, and with replies that our server never gives.</summary>
public sealed class StagedCampaignTests : IDisposable
{
    private readonly ScreenStage stage = new();

    /// <summary>
    /// Power, VIP and sweep tokens are set high or low enough not to limit a sweep, so that only
    /// the attempts decide its count. Twelve attempts at 6 power take 72 of 200, and 12 of the 30
    /// tokens.
    /// </summary>
    public StagedCampaignTests()
    {
        Session.VelkPlayerInfo.power = 200;
        Session.VelkSysInfo.saodangVIPLevel = 0;
        Stock("item_xiaohao_saodangling", 30);
    }

    public void Dispose() => stage.Dispose();

    private static void Stock(string item, int count) => Session.VelkUpdatePackageItem(new() { itemId = item, count = count });

    private static void SweepAll(WindowCall sweep)
    {
        Open<saodangVelkUIManager>(sweep);
        Press("SaoDang10");
        Frames(5);
    }

    [Fact]
    public void A_biography_sweeps_all_its_attempts_and_a_refusal_is_told()
    {
        // The reply carries an empty result and no success, which the window has to tell as a
        // failure.
        stage.Reply("LieZhuanSaoDang", new VelkLieZhuanBattleResp { battleEndResp = new() { resp = new() } });
        SweepAll(
            saodangVelkUIManager.With(
                new VelkLieZhuanXiaoGuan
                {
                    xiaoguanId = 2,
                    leaveCount = 12,
                    power = 6,
                },
                null,
                "wujiang_sunjian"
            )
        );
        Assert.Equal(12, Assert.Single(stage.Requests<VelkLieZhuanSaoDangReq>("LieZhuanSaoDang")).count);
        Assert.Equal(Text("saodang_failure"), Hint);
    }

    /// <summary>
    /// Free attempts are used first: 3 give 3, and 14 are cut to 10. With none free, the 4 pieces
    /// of material pay for 4, but only after a question. The stage itself has 20 attempts left and
    /// never limits the count.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 3)]
    [InlineData(14, 0, 10)]
    [InlineData(0, 4, 4)]
    public void An_event_stage_sweeps_ten_at_most_and_asks_before_it_takes_material(int free, int material, int swept)
    {
        Stock("item_huodong_meijiu", material);
        stage.Reply("ActivityPveSaoDang", new ActivityPveBattleResp { battleEndResp = new() { resp = new() } });
        SweepAll(
            saodangVelkUIManager.With(
                new ActivityXiaoGuan { xiaoguanLeaveCount = 20, xiaoguanCount = 20 },
                null,
                new ActivityPveInitResp { leaveCount = free, useMaterial = "item_huodong_meijiu" }
            )
        );
        // Agree holds the answer to an open question and is null where nothing was asked. The
        // request may be sent only after it is invoked.
        Assert.Equal(free == 0, stage.Agree != null);
        stage.Agree?.Invoke();
        Frames(5);
        Assert.Equal(swept, Assert.Single(stage.Requests<ActivityPveSaoDangReq>("ActivityPveSaoDang")).count);
    }

    [Theory]
    [InlineData(true, "win_buyattempts")]
    [InlineData(false, "saodang_spent")]
    public void Attempts_are_offered_only_where_they_are_sold(bool areSold, string caption)
    {
        var sweep = areSold
            ? saodangVelkUIManager.With(new VelkXiaoGuan(), null)
            : saodangVelkUIManager.With(new VelkQunXiongXiaoGuanInfo(), null, new VelkQunXiongDaGuanInfo());
        // Both stages are new objects with no attempts left, so the button's caption depends on
        // the kind of stage alone.
        Assert.Equal(Text(caption), Open<saodangVelkUIManager>(sweep).Object.Find("Reset")!.GetBelow<Label>().Single().Text);
    }

    [Fact]
    public void The_drop_guide_never_opens_a_store_by_itself_and_counts_horse_goods_as_the_server_does()
    {
        static VelkDropSourceItem Place(int kind, int status) =>
            new()
            {
                dropSource = new() { type = kind, status = status },
            };
        stage.Reply(
            "DropGuide",
            new VelkDropGuideResp
            {
                itemName = "forage3",
                count = 7,
                dropSourceItems =
                [
                    Place(VelkDropSourceType.JJCExchange, VelkGuanQiaStatus.Unlocked),
                    Place(VelkDropSourceType.huntSoul, VelkGuanQiaStatus.Locked),
                    Place(VelkDropSourceType.HuntHorse, VelkGuanQiaStatus.Unlocked),
                ],
            }
        );
        // The exchange is unlocked but is a store, and the soul hunt is locked, so the third place
        // is the one chosen. The label shows the reply's count of 7 against the 5 that are wanted.
        var window = Open<dropguideVelkUIManager>(dropguideVelkUIManager.With("forage3", 5)).Object;
        Assert.Equal([false, false, true], window.GetBelow<VelkdropGuideItem>().Select(cell => cell.VelkChecked));
        Assert.False(window.Find("SaoDang")!.Active);
        Assert.Equal(0, window.Find("TiaoZhan")!.LocalPosition.X);
        Assert.Contains(window.GetBelow<Label>(), label => label.Text == "[e2c9b7]7/5[-]");
    }

    /// <summary>
    /// Level 10 is the next reward to claim. Level 5 lies before it and counts as received; 10 is
    /// ready once stage 10 is reached, but not at 9; 20 has to wait although 30 is reached, because
    /// 10 comes first.
    /// </summary>
    [Theory]
    [InlineData(5, 30, true, false)]
    [InlineData(10, 9, false, false)]
    [InlineData(10, 10, false, true)]
    [InlineData(20, 30, false, false)]
    public void Pass_rewards_are_claimed_in_their_order(int levelId, int reached, bool received, bool ready)
    {
        Session.VelkNextPassRewardLevelId = 10;
        Session.VelkSysInfo.passRewards = [new() { levelId = 10 }];
        var cell = Templates.Create("ui_item_passreward", UIController.instance.Object)!;
        var reward = new VelkPassReward { levelId = levelId, rewardItems = [new() { itemName = "money_gold", count = 5 }] };
        cell.Add<VelkPassRewardProp>().VelkBindValue(reward, _ => { }, CampaignTables.Normal, reached);
        Assert.Equal(received, cell.Get<SceneObjectContainer>()!.pars[5]!.ActiveSelf);
        // A cell that cannot be claimed has no click handler at all.
        Assert.Equal(ready, cell.GetBelow<OnClickWrapper>()[0].onClick != null);
    }
}
