using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the top-up window and its plain twin share: the products, the way to the next VIP level, and what each level brings.</summary>
public abstract partial class TopUpScreen : OfferScreen
{
    protected VelkListBase<VelkGiftItem> productList = null!;
    protected Label lbNeedPay = null!;

    /// <summary>The next press of the switch shows the VIP page.</summary>
    protected bool isVipRight;

    private VelkVIPRightProp vipRight = null!;
    private int selectedLevel;

    public override string VelkgroupName => "VipDetail";

    protected static int maxLevel => Session.VelkSysInfo.maxVipLevel;
    protected static int PointsMissing => Math.Max(0, Player.nextVipNeedMoney - Player.currentMoney);
    private static bool SellsItself => !GenSDKHelper.instance.is3rdSubmit;

    public static bool hasVipReward => Session.hasUnRewardVipLevelGiftItem;

    /// <summary>The player's level, the next one, and what is missing for that.</summary>
    protected abstract void DrawLevels(int current, int next);

    /// <summary>The level that the VIP page shows, and those on its arrows.</summary>
    protected abstract void DrawBrowsed(int level);

    protected virtual void AfterGiftBought() { }

    public override void VelkInitOther()
    {
        lbNeedPay = Labels[1];
        vipRight = Field<SceneObject>("vipRight").Add<VelkVIPRightProp>();
        productList.OnDetailVelkClick = ClickOnItem;
    }

    /// <summary>Goods also come by the check that runs unseen, and from the publisher's own shop.</summary>
    public override void VelkDoActive() => MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, PlayerChanged);

    private void PlayerChanged(object? message) => Redraw();

    /// <param name="pars">What runs after a delivery, and whether it opens on the VIP page. Both may be missing.</param>
    /// <param name="onFinished">Called once the cells are loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        resetTopWindow = true;
        TakeUpdateAction(pars);
        isVipRight = pars is [_, true, ..];
        LoadCells(
            () =>
            {
                BrowseOwnLevel();
                OnVipBtnVelkClick(Object);
                VelkAfterReloadValue();
                onFinished();
            },
            "ui_item_pay",
            "ui_item_payaudit"
        );
    }

    public override void VelkAfterReloadValue()
    {
        if (SellsItself)
            Session.VelkGetGiftList(products => productList.UpdateList(products.ToArray(), 0, false), null);
        Redraw();
    }

    public void OnStretchVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);

    // ---- the head of the window ----

    private void Redraw()
    {
        VelkLoadValue();
        productList.VelkRefresh();
        if (Objects[3].ActiveSelf)
            VelkLoadRightInfo();
    }

    protected virtual void VelkLoadValue()
    {
        bool atTop = Player.VipLevel >= maxLevel;
        int points = atTop ? Player.nextVipNeedMoney : Player.currentMoney;
        DrawLevels(Player.VipLevel, Math.Min(Player.VipLevel + 1, maxLevel));
        Objects[0].ActiveSelf = !atTop;
        Labels[0].Text = $"{points}/{Player.nextVipNeedMoney}";
        Sliders[0].Value = atTop ? 1 : (float)points / Player.nextVipNeedMoney;
        Labels[2].Text = Local(isVipRight ? "PayTitle" : "VipRightTitle");
        Labels[3].Text = Local(isVipRight ? "VipRight" : "PayTitle");
        Objects[9].ActiveSelf = isVipRight && hasVipReward;
    }

    /// <summary>Switches between the two pages.</summary>
    public void OnVipBtnVelkClick(SceneObject sender)
    {
        bool showsVip = isVipRight;
        isVipRight = !showsVip;
        Objects[2].ActiveSelf = !showsVip && SellsItself;
        Objects[3].ActiveSelf = showsVip;
        Field<SceneObject>("elsewhere").ActiveSelf = !showsVip && !SellsItself;
        VelkLoadValue();
        if (showsVip)
            VelkLoadRightInfo();
        if (!showsVip)
            Payment.ByPublisher();
        else if (hasVipReward && SellsItself)
            Hint(Local("unrewardVipLevelGift"));
    }

    /// <summary>Whichever page is showing.</summary>
    public void ShowVipPage()
    {
        if (isVipRight)
            OnVipBtnVelkClick(Object);
    }

    // ---- the VIP page ----

    private void BrowseOwnLevel() => selectedLevel = Math.Max(1, Player.VipLevel);

    public void OnLeftBtnVelkClick(SceneObject sender) => MoveLeft();

    public void OnRightBtnVelkClick(SceneObject sender) => MoveRight();

    public void MoveLeft() => VelkChangeLevel(-1);

    public void MoveRight() => VelkChangeLevel(1);

    /// <summary>1 goes up, anything else down.</summary>
    public void VelkChangeLevel(int way)
    {
        selectedLevel = Math.Max(1, Math.Min(selectedLevel + (way == 1 ? 1 : -1), maxLevel));
        VelkLoadRightInfo();
    }

    private void VelkLoadRightInfo()
    {
        DrawBrowsed(selectedLevel);
        ShowArrow(Objects[4], Effects[0], selectedLevel > 1);
        ShowArrow(Objects[5], Effects[1], selectedLevel < maxLevel);
        vipRight.VelkBindValue(selectedLevel, Session.VelkGetVIPLevelGiftItem(selectedLevel), ReceiveVIPLevelGift);
    }

    private static void ShowArrow(SceneObject arrow, UI3DFX effect, bool shown)
    {
        arrow.ActiveSelf = shown;
        if (shown)
            effect.Play();
    }

    public void ReceiveVIPLevelGift(VelkVIPLevelGiftItem gift)
    {
        if (gift.status == VipPacks.OnSale && CheckGold(gift.nowPrice))
            VipPacks.Offer(this, gift, Takings, success => GiftBought(gift, success));
    }

    public bool CheckGold(int needed)
    {
        if (Player.gold >= needed)
            return true;
        Confirm("BuyTitle", "buy_gold", "sure", () => OnVipBtnVelkClick(Object));
        return false;
    }

    private void GiftBought(VelkVIPLevelGiftItem gift, bool success)
    {
        VelkLoadRightInfo();
        if (!success)
            return;
        Takings.Show(gift.rewardItems);
        AfterGiftBought();
    }
}
