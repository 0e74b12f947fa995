/*
 * Takes the offered pack from the server's answer to its sale and delivery. Opening the window
 * calls VelkdoCheckBuyGift, which keeps the reply in resp and draws it; the pay button leads
 * through Order and OrderChecked to a second check. The first check hands on VelkdoBack and the
 * second VelkReceivedBack, so a level-up is looked for after an order, not on opening. Both read
 * resp, which must therefore be replaced before they run.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The pack that is on offer on some days only.</summary>
public sealed class buygiftVelkUIManager : OfferScreen
{
    private VelkReceivedItemScrollList rewardList = null!;
    private VelkCheckBuyGiftResp resp = new();
    private int oldVip;

    public override string VelkgroupName => "buyGift";

    private SceneObject payBtn => Objects[1];

    public override void VelkInitOther()
    {
        BePopup();
        rewardList = Objects[0].Add<VelkReceivedItemScrollList>();
        rewardList.grid = Grids[0];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        WithAssets(() => VelkdoCheckBuyGift(onFinished, VelkdoBack), "ui_item_receiveditem");

    public override void VelkDoEnable() => PlayEffects();

    /// <param name="onDelivered">Runs when the player has seen what came.</param>
    private void VelkdoCheckBuyGift(Action? onChecked, Action onDelivered)
    {
        Takings.Expect();
        Session.VelkcheckBuyGift(reply =>
        {
            resp = reply;
            VelkBindValue(onDelivered);
            onChecked?.Invoke();
        });
    }

    private void VelkBindValue(Action onDelivered)
    {
        if (resp.showItem is { } pack)
        {
            Labels[0].Text = Local("buygift_title", pack.price);
            Labels[1].Text = Local("buygift_desp", pack.price, pack.point);
            rewardList.VelkShow(pack.items);
        }
        // With neither a pack nor goods to deliver the button is left as it is, and the warning
        // gets VelkdoBack, which closes the window because hasShowItem is false.
        if (resp.hasShowItem || resp.hasRewardItem)
            VelkButtonHelper.VelkSetButtonEnabledOrange(payBtn, true, false);
        else
            Warn("noTodayBuyGift", "Hint", VelkdoBack);
        if (resp.hasRewardItem)
            Takings.Show(resp.buyGiftResp!.rewardItems, onDelivered);
    }

    public void OnPayBtnVelkClick(SceneObject sender)
    {
        if (IsNoPay)
            Hint(Local("payfunctionnotopen"));
        else if (!Session.VelkShowBuyGift)
            Hint(Local("todaynoGift"));
        else
        {
            // Noted before the order, because VelkReceivedBack compares it with the level in the
            // reply.
            oldVip = Player.VipLevel;
            Session.VelkdoBuyGift(Order);
        }
    }

    private void Order()
    {
        if (GenSDKHelper.instance.is3rdSubmit)
        {
            Hint(Local("payfunctionnotopen"));
            return;
        }
        var pack = resp.showItem!;
        var product = new VelkGiftItem
        {
            id = pack.id,
            itemId = pack.itemId,
            price = pack.price,
            count = pack.point,
        };
        // The balance before the order gives the gain: 100 before and 160 after makes 60. A failed
        // reply counts as 0, which brings no hint, but an open window still checks again.
        int gold = Player.gold;
        Session.Buy(product, reply => OrderChecked(reply.success ? Player.gold - gold : 0), null);
    }

    // A pack whose window has gone waits on the server until the player comes again.
    private void OrderChecked(int gold)
    {
        if (Closed)
            return;
        if (gold > 0)
            Hint(Local("topup_delivered", gold));
        Act(() => VelkdoCheckBuyGift(null, VelkReceivedBack));
    }

    private void VelkdoBack()
    {
        // A pack that is still on offer keeps the window open.
        if (!resp.hasShowItem)
            VelkReturnBack(Object, null);
    }

    private void VelkReceivedBack()
    {
        // Level 3 before and 4 in the reply opens the level-up window with 3; an unchanged level
        // goes straight to VelkdoBack.
        if (resp.hasRewardItem && oldVip < resp.buyGiftResp!.playerInfo!.VipLevel)
            VelkShowWindow(Object, viplevelupVelkUIManager.With(oldVip, VelkdoBack), true, null);
        else
            VelkdoBack();
    }
}
