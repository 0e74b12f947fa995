using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Whether a product can be had now, and what follows its order.
public abstract partial class TopUpScreen
{
    /// <summary>A card or fund is not ordered again so soon: the first order may still be on its way.</summary>
    private const float LockSeconds = 300;

    /// <summary>When each of the two windows last ordered a kind of product. It outlasts window and login.</summary>
    private static readonly Dictionary<(Type Window, int Kind), float> lastOrdered = [];

    protected int goldBefore;

    /// <summary>For a client that begins anew in the same process.</summary>
    public static void ForgetOrders() => lastOrdered.Clear();

    public void ClickMonthCard() => ClickFirst(ProductKind.MonthCard);

    internal void ClickFirst(int kind)
    {
        if (productList.VelkData?.FirstOrDefault(product => product.giftType == kind) is { } first)
            ClickOnItem(first);
    }

    public void ClickOnItem(VelkGiftItem product)
    {
        if (IsNoPay)
        {
            Hint(Local("payfunctionnotopen"));
            return;
        }
        switch (product.giftType)
        {
            case ProductKind.Gold or ProductKind.Always:
                Order(product);
                break;
            case ProductKind.MonthCard:
                OrderOnce(product, "monthCardCantBuy", "monthcardWait");
                break;
            case ProductKind.GrowthFund:
                OrderOnce(product, "growthFundCantBuy", "growthFundWait");
                break;
            case ProductKind.LifeTimeCard:
                OrderOnce(product, "lifeTimeCardCantBuy", "lifeTimeCardWait");
                break;
        }
    }

    private void OrderOnce(VelkGiftItem product, string ownedText, string waitText)
    {
        if (!product.isCanBuy)
            Warn(ownedText, "BuyTitle");
        else if (lastOrdered.TryGetValue((GetType(), product.giftType), out float last) && Clock.Real - last <= LockSeconds)
            Warn(waitText, "BuyTitle");
        else
            Order(product);
    }

    private void Order(VelkGiftItem product)
    {
        goldBefore = Player.gold;
        if (SellsItself)
            Session.Buy(product, reply => Checked(product, reply), null);
    }

    private void Checked(VelkGiftItem product, VelkCheckOrderResp reply)
    {
        lastOrdered[(GetType(), product.giftType)] = Clock.Real;
        // A check that runs unseen may find the order long after the window has gone.
        if (!Closed)
            Act(() => Checked(reply));
    }

    protected void Checked(VelkCheckOrderResp reply)
    {
        if (!reply.success)
        {
            Hint(Local("Tevucheckordertip"));
            return;
        }
        BrowseOwnLevel();
        Redraw();
        onUpdate?.Invoke();
        Hint(Local("topup_delivered", Player.gold - goldBefore));
        if (reply.oldLevel < reply.playerInfo!.VipLevel)
            StartAnew(
                WhenCurrent(() => VelkShowWindow(Object, viplevelupVelkUIManager.With(reply.oldLevel), true, null)),
                nameof(viplevelupVelkUIManager)
            );
    }
}
