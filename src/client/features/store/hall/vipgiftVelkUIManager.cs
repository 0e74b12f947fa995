/*
 * Offers the daily gift of the player's VIP level and a list of packs sold for gold. Each load
 * asks Session for the gift, and the reply redraws both the list and the gift. The gift is claimed
 * through Taken, while a pack goes through VipPacks.Offer and ends in Bought. HallRow also lives
 * here and gives list rows their glow and the look of their claim button.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The day's gift of the player's VIP level, and the packs of all levels.</summary>
public sealed class vipgiftVelkUIManager : VelkJiangLiUIBase<vipgiftVelkUIManager>
{
    /// <summary>
    /// Shared by the gift above and the pack rows, so that their rewards come out equally large.
    /// </summary>
    internal const int RewardSize = 60;

    private VelkPayGiftItemRewardProp[] vipRewards = [];
    private VelkVIPGiftList vipGiftList = null!;

    private Label vipLevel => Labels[0];
    private Label lingqulabel => Labels[1];
    private OnClickWrapper vipLingqu => Clicks[0];
    private OnClickWrapper payBtn => Clicks[1];

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(parent, cached, update, keep, "ui_win_vipgift", "ui_item_vipgift");

    protected override void Wake()
    {
        base.Wake();
        vipRewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
        vipGiftList = Objects[4].Add<VelkVIPGiftList>();
        vipGiftList.OnBtnVelkClick = OnBuyVIPGiftVelkClick;
        vipLingqu.onClick = OnVipLingquBtnVelkClick;
        payBtn.onClick = OnPayBtnVelkClick;
        Clicks[2].onClick = OnVIPRightBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        // Without a gift from the server a blank one marked as received stands in, which leaves
        // the claim button disabled and the packs still listed.
        Session.VelkInitVIPGift(gift => VelkBindVIPGift(gift ?? new() { received = true }));
    }

    private void VelkBindVIPGift(VelkVIPGiftResp gift)
    {
        VelkBindVipGiftList();
        VelkPayGiftItemRewardProp.FillCentred(vipRewards, gift.rewardItemList, RewardSize);
        VelkLoadVIPGift(gift);
    }

    private void VelkBindVipGiftList() => vipGiftList.UpdateList(Session.VelkGetVIPLevelGiftItems(), 0, false);

    private void VelkLoadVIPGift(VelkVIPGiftResp gift)
    {
        // Shows the player's current level and not one taken from the gift.
        vipLevel.Text = Local("vipgift_level", Player.VipLevel);
        lingqulabel.Text = Local(gift.received ? "gift_RECEIVED" : "gift_CAN_RECEIVE");
        VelkButtonHelper.VelkSetButtonEnabledOrange(vipLingqu.Object, !gift.received, forceEnabled: false);
    }

    public void OnVipLingquBtnVelkClick(SceneObject sender)
    {
        Takings.Expect();
        Session.VelkRewardVIPGift(Taken, null);
    }

    private void Taken(VelkRewardVIPGiftResp reply)
    {
        // Checked first because vipGiftResp is used below without a null check, which relies on a
        // successful reply carrying it.
        if (!reply.status)
            return;
        Takings.ReportGold(string.Format(GeneralSDKDef.VIPGift, Player.VipLevel));
        Claimed(reply.vipGiftResp!.rewardItemList);
    }

    public void OnBuyVIPGiftVelkClick(VelkVIPLevelGiftItem pack)
    {
        // The status is tested first, so CheckGold doesn't run for a pack that isn't on sale. The
        // price checked is nowPrice, not oriPrice.
        if (pack.status == VipPacks.OnSale && TopBar.CheckGold(pack.nowPrice))
            VipPacks.Offer(UIController.instance.uiManager!, pack, Takings, success => Bought(pack, success));
    }

    private void Bought(VelkVIPLevelGiftItem pack, bool success)
    {
        // Unlike a failed claim of the daily gift, a failed purchase updates the page before it
        // ends.
        if (!success)
        {
            VelkUpdateValue();
            return;
        }
        Takings.ReportGold(string.Format(GeneralSDKDef.VIPLevelGift, pack.vipLevel));
        // The items come from the pack that was offered, since the callback receives just a
        // success flag.
        Claimed(pack.rewardItems);
    }

    public void OnVIPRightBtnVelkClick(SceneObject sender) => TopBar.VIPRight(Object);
}

public sealed class VelkVIPGiftList : VelkListBase<VelkVIPLevelGiftItem>
{
    protected override string PrefabName => "ui_item_vipgift";
    protected override Type ItemType => typeof(VelkVIPGiftItemProp);
}

/// <summary>A row of a page of the hall. It glows while something can be had from it.</summary>
public abstract class HallRow<T> : VelkListItemBase<T>
{
    /// <summary>
    /// Names a sprite for both states, so a row that is bound again loses an earlier glow.
    /// </summary>
    protected void Glow(bool on) => Field<Sprite>("ground").Name = on ? "paper_row_on" : "paper_row";

    /// <summary>Without its button, a row that is taken shows the seal that lies below that.</summary>
    protected void DrawClaim(Sprite button, Label caption, bool canTake, bool isTaken)
    {
        Glow(canTake);
        // Taken is tested before claimable, here and in the caption, whereas the glow follows
        // canTake alone. The callers derive both flags from a single status, so at most one of
        // them is true.
        button.Name =
            isTaken ? ""
            : canTake ? "btn_orange"
            : "ui_com_anniu2";
        caption.Text = Local(
            isTaken ? "gift_RECEIVED"
            : canTake ? "gift_CAN_RECEIVE"
            : "gift_CANNOT_RECEIVE"
        );
    }
}

public sealed class VelkVIPGiftItemProp : HallRow<VelkVIPLevelGiftItem>
{
    private VelkPayGiftItemRewardProp[] rewards = [];

    private Label oriPrice => Labels[0];
    private Label nowPrice => Labels[1];
    private Label lbTitle => Labels[3];
    private SceneObject btnGet => Objects[4];

    protected override void Wake()
    {
        // The slots are collected once, when the row wakes, and filled again at each binding.
        rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);
        onBtnVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(VelkVIPLevelGiftItem pack)
    {
        VelkPayGiftItemRewardProp.Fill(rewards, pack.rewardItems, vipgiftVelkUIManager.RewardSize);
        oriPrice.Text = pack.oriPrice.ToString();
        nowPrice.Text = pack.nowPrice.ToString();
        lbTitle.Text = Local("VIPGiftTitle", pack.vipLevel);
        // Labels[2] is the button's caption and has no property of its own. The last argument is a
        // text key.
        VipPacks.DrawButton(btnGet, Labels[2], pack.status, "VIPGift_CanNotBuy");
        // Follows the status and not the player's gold, so a pack that costs more than he has
        // still glows.
        Glow(pack.status == VipPacks.OnSale);
    }
}
