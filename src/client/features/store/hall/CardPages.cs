/*
 * Shows the month card and the lifetime card as pages with a daily reward. CardPage holds the
 * shared flow: it draws from the cached card, asks the server once, and draws again when the reply
 * comes. Its button orders the product while no card is running and claims the reward otherwise,
 * with the reply passing through Taken. The subclasses supply the card's state, its texts and its
 * requests. The month card page adds a list of welfare rewards, each claimed on its own.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A card's page: its reward of the day, and one button that takes it or leads to the card.</summary>
public abstract class CardPage<T> : VelkJiangLiUIBase<T>
    where T : CardPage<T>, new()
{
    private VelkPayGiftItemRewardProp[] rewards = [];
    /// <summary>
    /// Limits the request to the first load of the page. Later loads draw from the cache, while the
    /// reply itself calls Draw and not VelkLoadValue.
    /// </summary>
    private bool hasAsked;

    protected abstract bool IsRunning { get; }
    protected abstract string GiftWindow { get; }
    protected abstract int Product { get; }

    private Label lbBtn => Labels[0];
    private Button btnLingqu => Buttons[0];
    private OnClickWrapper lingquBtn => Clicks[0];
    private OnClickWrapper checkBtn => Clicks[1];

    /// <summary>Asks the server for the card, and then draws.</summary>
    protected abstract void Refresh();

    protected abstract void Draw();

    protected abstract void Take();

    protected override void Wake()
    {
        base.Wake();
        rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
        lingquBtn.onClick = OnLingquBtnVelkClick;
        checkBtn.onClick = VelkOnCheckBtnClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        // Drawn before asking, so the page shows the cached card while the reply is on its way.
        Draw();
        if (hasAsked)
            return;
        hasAsked = true;
        Refresh();
    }

    /// <param name="caption">Key of the button's caption.</param>
    protected void DrawDay(List<VelkRewardItem> daily, string caption, bool received)
    {
        VelkPayGiftItemRewardProp.FillCentred(rewards, daily);
        // A claim counts only while the card runs. An expired card that still says received keeps
        // the given caption.
        lbBtn.Text = Local(IsRunning && received ? "gift_RECEIVED" : caption);
        // Disabled in one case, a running card whose reward is taken. Without a running card the
        // button has to stay usable, because it then places the order.
        VelkButtonHelper.VelkSetButtonEnabledOrange(btnLingqu, !IsRunning || !received, false);
        checkBtn.Object.ActiveSelf = false;
    }

    public void OnLingquBtnVelkClick(SceneObject sender)
    {
        if (!IsRunning)
        {
            TopBar.Order(Product);
            return;
        }
        // Comes before the request, while the matching ReportGold waits in Taken for a successful
        // reply.
        Takings.Expect();
        Take();
    }

    /// <summary>
    /// A failed claim changes nothing on the page and reports no gold.
    /// </summary>
    protected void Taken(bool success, List<VelkRewardItem> daily, string reason)
    {
        if (!success)
            return;
        Takings.ReportGold(reason);
        Claimed(daily);
    }

    public void VelkOnCheckBtnClick(SceneObject sender) => UIController.instance.ShowWindow(sender, GiftWindow, true, null);
}

public sealed class monthcardVelkUIManager : CardPage<monthcardVelkUIManager>
{
    private VelkWelfareRewardList welfareList = null!;

    /// <summary>
    /// Read from the cache at each use, so a callback sees the card as it is when the reply
    /// arrives. The blank card spares the callers a null check.
    /// </summary>
    private static VelkMonthCardResp Card => Session.payCache.monthCard ?? new();

    protected override bool IsRunning => Card.remainDays > 0;
    protected override string GiftWindow => "ui_win_monthcardgift";
    protected override int Product => ProductKind.MonthCard;

    private Label remainDay => Labels[1];
    private Label monthcardCount => Labels[2];
    private SceneObject xufei => Objects[4];
    private SceneObject monthCardHint => Objects[6];
    private SceneObject welfareHint => Objects[7];

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(
            parent,
            cached,
            update,
            page =>
            {
                // Selects the first tab before the page is handed to the caller to keep.
                page.Get<monthcardVelkUIManager>()!.Tabs[0].Check(0);
                keep(page);
            },
            "ui_win_monthcard",
            "ui_item_welfarereward"
        );

    protected override void Wake()
    {
        base.Wake();
        welfareList = Objects[5].Add<VelkWelfareRewardList>();
        welfareList.OnBtnVelkClick = OnGetBtnVelkClick;
    }

    /// <summary>
    /// The reply's argument is ignored, because Draw reads the card from the cache.
    /// </summary>
    protected override void Refresh() => Session.VelkRefreshMonthCard(_ => Draw(), null);

    protected override void Draw()
    {
        VelkLoadMonthCard(Card);
        VelkBindWelfareGift();
    }

    private void VelkLoadMonthCard(VelkMonthCardResp card)
    {
        // With -1 days the caption is monthCard_buy, with 0 monthCard_xufei and with 12
        // monthCard_lingqu. IsRunning needs more than 0 days, so the first two captions both lead
        // to an order.
        string caption = card.remainDays switch
        {
            < 0 => "monthCard_buy",
            0 => "monthCard_xufei",
            _ => "monthCard_lingqu",
        };
        DrawDay(card.rewardItemList, caption, card.received);
        // Stays visible from 0 days up, so also while the card is still running.
        xufei.ActiveSelf = card.remainDays >= 0;
        remainDay.Text = $"{card.remainDays}/30";
        monthcardCount.Text = card.count.ToString();
        monthCardHint.ActiveSelf = !card.received || card.monthCardGiftStatus == CardGiftStatus.NeedsCard;
        // One claimable tier is enough to light the hint.
        welfareHint.ActiveSelf = card.items.Exists(static tier => tier.status == VelkWelfareRewardStatus.CanReceive);
    }

    /// <summary>
    /// The list takes its tiers from the cached card and not from the reply handed to the callback.
    /// </summary>
    private void VelkBindWelfareGift() => Session.VelkInitWelfareReward(_ => welfareList.UpdateList(Card.items, 0, false));

    protected override void Take() =>
        Session.VelkGetMonthCard(Card.id, reply => Taken(reply.status, Card.rewardItemList, GeneralSDKDef.MonthCard), null);

    public void OnGetBtnVelkClick(VelkWelfareItem tier)
    {
        Takings.Expect();
        Session.VelkGetWelfareReward(
            tier.id,
            reply =>
            {
                // The reply is asked just for its status. The items shown come from the tier that
                // was pressed.
                if (reply.status)
                    Claimed(tier.items);
            },
            null
        );
    }
}

public sealed class LifeTimeCardVelkUIManager : CardPage<LifeTimeCardVelkUIManager>
{
    private static LifeTimeCardResp Card => Session.payCache.lifeTimeCard ?? new();

    protected override bool IsRunning => Card.isbuy;
    protected override string GiftWindow => "ui_win_lifetimecardgift";
    protected override int Product => ProductKind.LifeTimeCard;

    public static void VelkShow(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(parent, cached, update, keep, "ui_win_lifetimecard");

    protected override void Refresh() => Session.RefreshLifeTimeCard(_ => Draw(), null);

    /// <summary>
    /// DrawDay replaces the first caption with gift_RECEIVED once the day's reward of a bought card
    /// is taken.
    /// </summary>
    protected override void Draw() =>
        DrawDay(Card.rewardItemList, Card.isbuy ? "monthCard_lingqu" : "monthCard_buy", Card.received);

    protected override void Take() =>
        Session.GetLifeTimeCard(reply => Taken(reply.status, Card.rewardItemList, GeneralSDKDef.LifeTimeCard), null);
}

public sealed class VelkWelfareRewardList : VelkListBase<VelkWelfareItem>
{
    /// <summary>
    /// Also named in monthcardVelkUIManager.Show, so both have to change together.
    /// </summary>
    protected override string PrefabName => "ui_item_welfarereward";
    protected override Type ItemType => typeof(VelkWelfareRewardItemProp);
}

/// <summary>A reward for so many month cards.</summary>
public sealed class VelkWelfareRewardItemProp : HallRow<VelkWelfareItem>
{
    private VelkPayGiftItemRewardProp[] rewardList = [];

    private Label progressLabel => Labels[0];
    private Label btnDesp => Labels[1];
    private Sprite btnBg => Sprites[0];
    private SceneObject getBtn => Objects[2];

    protected override void Wake()
    {
        rewardList = VelkPayGiftItemRewardProp.Row(Objects, 2);
        onBtnVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkWelfareItem tier)
    {
        // Caps the progress at the goal: 7 cards bought for a tier of 5 read as 5 of 5.
        int done = Math.Min(tier.curCount, tier.needCount);
        bool canTake = tier.status == VelkWelfareRewardStatus.CanReceive;
        progressLabel.Text = Local("monthcard_welfareBuyProgress", tier.needCount, done, tier.needCount);
        VelkPayGiftItemRewardProp.Fill(rewardList, tier.items);
        DrawClaim(btnBg, btnDesp, canTake, tier.status == VelkWelfareRewardStatus.Received);
        VelkButtonHelper.VelkSetButtonEnabled(getBtn, canTake);
    }
}
