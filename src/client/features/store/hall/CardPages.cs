using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A card's page: its reward of the day, and one button that takes it or leads to the card.</summary>
public abstract class CardPage<T> : VelkJiangLiUIBase<T>
    where T : CardPage<T>, new()
{
    private VelkPayGiftItemRewardProp[] rewards = [];
    private bool hasAsked;

    protected abstract bool IsRunning { get; }
    protected abstract string GiftWindow { get; }

    /// <summary>Asks the server for the card, and then draws.</summary>
    protected abstract void Refresh();

    protected abstract void Draw();

    protected abstract void Take();

    protected override void Wake()
    {
        base.Wake();
        rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
        Clicks[0].onClick = OnLingquBtnVelkClick;
        Clicks[1].onClick = VelkOnCheckBtnClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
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
        Labels[0].Text = Local(caption);
        VelkButtonHelper.VelkSetButtonEnabledYellow(Buttons[0], !IsRunning || !received, false);
        Clicks[1].Object.ActiveSelf = false;
    }

    public void OnLingquBtnVelkClick(SceneObject sender)
    {
        if (!IsRunning)
        {
            OnPayBtnVelkClick(sender);
            return;
        }
        Takings.Expect();
        Take();
    }

    protected void Taken(bool success, List<VelkRewardItem> daily, string reason)
    {
        if (!success)
            return;
        Takings.ReportGold(reason);
        Claimed(daily);
    }

    public void VelkOnCheckBtnClick(SceneObject sender) => UIController.instance.ShowWindow(sender, GiftWindow, null, true, null);
}

public sealed class monthcardVelkUIManager : CardPage<monthcardVelkUIManager>
{
    private VelkWelfareRewardList welfareList = null!;

    private static VelkMonthCardResp Card => Session.payCache.monthCard ?? new();

    protected override bool IsRunning => Card.remainDays > 0;
    protected override string GiftWindow => "ui_win_monthcardgift";

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(
            parent,
            cached,
            update,
            page =>
            {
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

    protected override void Refresh() => Session.VelkRefreshMonthCard(_ => Draw(), null);

    protected override void Draw()
    {
        var card = Card;
        string caption = card.remainDays switch
        {
            < 0 => "monthCard_buy",
            0 => "monthCard_xufei",
            _ => "monthCard_lingqu",
        };
        DrawDay(card.rewardItemList, caption, card.received);
        Objects[4].ActiveSelf = card.remainDays >= 0;
        Labels[1].Text = $"{card.remainDays}/30";
        Labels[2].Text = card.count.ToString();
        Objects[6].ActiveSelf = !card.received || card.monthCardGiftStatus == CardGiftStatus.NeedsCard;
        Objects[7].ActiveSelf = card.items.Exists(static tier => tier.status == VelkWelfareRewardStatus.CanReceive);
        Session.VelkInitWelfareReward(_ => welfareList.UpdateList(card.items, 0, false), null);
    }

    protected override void Take() =>
        Session.VelkGetMonthCard(Card.id, reply => Taken(reply.status, Card.rewardItemList, GeneralSDKDef.MonthCard), null);

    public void OnGetBtnVelkClick(VelkWelfareItem tier)
    {
        Takings.Expect();
        Session.VelkGetWelfareReward(
            tier.id,
            reply =>
            {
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

    public static void VelkShow(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(parent, cached, update, keep, "ui_win_lifetimecard");

    protected override void Refresh() => Session.RefreshLifeTimeCard(_ => Draw(), null);

    protected override void Draw() =>
        DrawDay(Card.rewardItemList, Card.isbuy ? "monthCard_lingqu" : "monthCard_buy", Card.received);

    protected override void Take() =>
        Session.GetLifeTimeCard(reply => Taken(reply.status, Card.rewardItemList, GeneralSDKDef.LifeTimeCard), null);
}

public sealed class VelkWelfareRewardList : VelkListBase<VelkWelfareItem>
{
    protected override string PrefabName => "ui_item_welfarereward";
    protected override Type ItemType => typeof(VelkWelfareRewardItemProp);
}

/// <summary>A reward for so many month cards.</summary>
public sealed class VelkWelfareRewardItemProp : HallRow<VelkWelfareItem>
{
    private VelkPayGiftItemRewardProp[] rewardList = [];

    protected override void Wake()
    {
        rewardList = VelkPayGiftItemRewardProp.Row(Objects, 2);
        onBtnVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkWelfareItem tier)
    {
        int done = Math.Min(tier.curCount, tier.needCount);
        bool canTake = tier.status == VelkWelfareRewardStatus.CanReceive;
        Labels[0].Text = string.Format(Local("monthcard_welfareBuyProgress"), tier.needCount, done, tier.needCount);
        VelkPayGiftItemRewardProp.Fill(rewardList, tier.items);
        DrawClaim(Sprites[0], Labels[1], canTake, tier.status == VelkWelfareRewardStatus.Received);
        VelkButtonHelper.VelkSetButtonEnabled(Objects[2], canTake);
    }
}
