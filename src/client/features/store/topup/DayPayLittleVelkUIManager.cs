/*
 * Shows the tiers of today's top-up offer on tabs and lets the player claim those reached. The
 * offer arrives in VelkLoadValue, which selects a tab; OnPageChange then makes that tier
 * curTabItem, from which texts, goods and button are drawn. The button leads to the top-up or
 * claims the gift, depending on the tier's status. After a successful claim, Taken marks the tier
 * locally and redraws without asking for the offer again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Three gifts for today's top-ups, one on each tab.</summary>
public sealed class DayPayLittleVelkUIManager : OfferScreen
{
    private VelkPayGiftItemRewardProp[] rewardList = [];
    private VelkDayPayLittleResp myResp = new();
    /// <summary>
    /// Once a tab has been shown, this is the same object as the entry in myResp.items, so a status
    /// written here is also seen by ShowHints and VelkCheckHasReward.
    /// </summary>
    private VelkDayPayLittleItem curTabItem = new();

    public override string VelkgroupName => "DayPayLittle";

    private Label titleLabel1 => Labels[0];
    private Label titleLabel2 => Labels[1];
    private Label descLabel => Labels[2];
    private Label payBtnLabel => Labels[3];
    private Label[] priceLabels => [Labels[4], Labels[5], Labels[6]];
    private SceneObject payBtn => Objects[4];

    public override void VelkInitOther()
    {
        ShowShadow = ShowWindowAni = true;
        rewardList = VelkPayGiftItemRewardProp.Row(Objects, 4);
        // The handler has to be in place before VelkLoadValue checks a tab, because it is what
        // fills the page.
        Tabs[0].doOnShow = OnPageChange;
    }

    public static WindowCall With(Action? onUpdate) => new("ui_win_dayPayLittle", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        // onFinished follows straight after the request, and nothing here waits for the offer.
        VelkAfterReloadValue();
        onFinished();
    }

    public override void VelkDoEnable() => PlayEffects();

    public override void VelkAfterReloadValue() => Session.VelkInitDayPayLittle(VelkLoadValue);

    private void VelkLoadValue(VelkDayPayLittleResp? offer)
    {
        // A null offer keeps the last one, so the window redraws what it already had.
        myResp = offer ?? myResp;
        Tabs[0].Init();
        // With the first tier received and the second not, this checks index 1. When all are
        // received, FindIndex gives -1 and Math.Max turns it into 0.
        Tabs[0].Check(VelkCheckHasReward());
        // Zip stops at the shorter side, so with fewer than three tiers the remaining labels keep
        // their text.
        foreach (var (label, tier) in priceLabels.Zip(myResp.items))
            label.Text = Local("dayPayLittle_money", tier.accMoney);
        ShowHints();
    }

    private void ShowHints()
    {
        // A missing tier comes back as null, fails the pattern and so hides its hint.
        for (int i = 0; i < priceLabels.Length; i++)
            Field<SceneObject>($"hint{i}").ActiveSelf =
                myResp.items.ElementAtOrDefault(i) is { status: VelkDayPayLittleStatus.CanReceive };
    }

    /// <summary>The first tab whose gift is still to be had, else the very first.</summary>
    private int VelkCheckHasReward() =>
        Math.Max(0, myResp.items.FindIndex(static tier => tier.status != VelkDayPayLittleStatus.Received));

    public void OnPageChange(int pageIndex, SceneObject? page)
    {
        // An index without a tier leaves the current one in place.
        curTabItem = myResp.items.ElementAtOrDefault(pageIndex) ?? curTabItem;
        VelkPayGiftItemRewardProp.FillCentred(rewardList, curTabItem.rewardItems);
        titleLabel1.Text = curTabItem.title1;
        titleLabel2.Text = curTabItem.title2;
        descLabel.Text = curTabItem.desc;
        VelkCheckBtnStatus();
    }

    private void VelkCheckBtnStatus()
    {
        payBtnLabel.Text = Local(
            curTabItem.status switch
            {
                VelkDayPayLittleStatus.CanNotReceive => "dayPayLittle_CanNotReceive",
                VelkDayPayLittleStatus.CanReceive => "dayPayLittle_CanReceive",
                _ => "gift_RECEIVED",
            }
        );
        // The button stays enabled while the gift can't be received yet, because it then leads to
        // the top-up.
        VelkButtonHelper.VelkSetButtonEnabledOrange(payBtn, curTabItem.status != VelkDayPayLittleStatus.Received, false);
    }

    public void OnPayBtnVelkClick(SceneObject sender)
    {
        if (curTabItem.status == VelkDayPayLittleStatus.CanNotReceive)
            VelkChangeWindow(Object, TopUpWindow, true, null);
        else if (curTabItem.status != VelkDayPayLittleStatus.Received)
        {
            // Expect comes before the request, so that it precedes the Show in Taken however soon
            // the reply comes.
            Takings.Expect();
            Session.VelkGetDayPayLittleReward(curTabItem.id, Taken, null);
        }
    }

    private void Taken(DayPayLittleRewardResp reply)
    {
        if (!reply.success)
            return;
        // The status has to change first, as the two redraws below read it.
        curTabItem.status = VelkDayPayLittleStatus.Received;
        VelkCheckBtnStatus();
        ShowHints();
        TopBar.UpdateValue();
        onUpdate?.Invoke();
        Takings.Show(curTabItem.rewardItems);
    }
}
