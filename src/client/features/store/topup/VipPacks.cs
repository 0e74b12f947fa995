using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Each VIP level sells one pack for gold, in the top-up window and in the reward hall.</summary>
internal static class VipPacks
{
    public const int NotReached = 0,
        OnSale = 1,
        Bought = 2;

    /// <summary>Asks the player, and buys it if he agrees.</summary>
    /// <param name="onAnswer">Told whether the server has sold it.</param>
    public static void Offer(UIManager screen, VelkVIPLevelGiftItem pack, Takings takings, Action<bool> onAnswer)
    {
        screen.VelkShowBuyCountAlertView(
            Local("BuyTitle"),
            Local("VIPGiftBuyHint", pack.vipLevel),
            pack.nowPrice,
            Local("cancel"),
            null,
            Local("sure"),
            () => screen.Act(Buy),
            false,
            "ui_com_yuanbao"
        );

        void Buy()
        {
            takings.Expect();
            Session.VelkRewardVIPLevelGift(pack.vipLevel, onAnswer, null);
        }
    }

    /// <param name="tooEarly">Key of the caption while the player lacks the level.</param>
    public static void DrawButton(SceneObject button, Label caption, int status, string tooEarly)
    {
        if (status is < NotReached or > Bought)
            return;
        caption.Text = status switch
        {
            NotReached => Local(tooEarly),
            OnSale => Local("VIPGift_Buy"),
            _ => Local("VIPGift_IsBuy"),
        };
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, status == OnSale, false);
    }
}

/// <summary>What a VIP level allows, and its pack.</summary>
public sealed class VelkVIPRightProp : CachedBehaviour
{
    private VelkPayGiftItemRewardProp[] rewards = [];

    private Label content => Labels[0];
    private Label oriPrice => Labels[1];
    private Label nowPrice => Labels[2];
    private Label buyTitle => Labels[3];

    protected override void Wake() => rewards = VelkPayGiftItemRewardProp.Row(Objects, 4);

    /// <param name="gift">A level without one shows only what it allows.</param>
    public void VelkBindValue(int level, VelkVIPLevelGiftItem? gift, Action<VelkVIPLevelGiftItem> onBuy)
    {
        content.Text = ResTableFullNameWrapper.GetItem("VipRight", $"{level}", "right");
        Field<ScrollView>("scroll").ResetPosition();
        Field<SceneObject>("pack").ActiveSelf = gift != null;
        if (gift == null)
            return;
        Clicks[0].onClick = _ => onBuy(gift);
        oriPrice.Text = gift.oriPrice.ToString();
        nowPrice.Text = gift.nowPrice.ToString();
        VelkPayGiftItemRewardProp.FillCentred(rewards, gift.rewardItems);
        VipPacks.DrawButton(Clicks[0].Object, buyTitle, gift.status, "VIPGift_Buy");
    }
}
