/*
 * Runs the two pages of the top-up window, the products and the VIP levels, while subclasses draw
 * the levels themselves. VelkDoInitShow loads the cells, picks the level to browse and turns to
 * the opening page, and VelkAfterReloadValue then fetches the products. Redraw brings the head,
 * the list and a visible VIP page up to date whenever the player's data changes. The flag
 * isVipRight names the page that comes next, so it is the opposite of what is showing. A subclass
 * has to set productList before VelkInitOther runs here.
 */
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
    /// <summary>
    /// The level being browsed, which may differ from the player's own. The arrows keep it between
    /// 1 and maxLevel.
    /// </summary>
    private int selectedLevel;

    public override string VelkgroupName => "VipDetail";

    protected static int maxLevel => Session.VelkSysInfo.maxVipLevel;
    /// <summary>
    /// Never below zero: with 500 needed and 620 reached it gives 0.
    /// </summary>
    protected static int PointsMissing => Math.Max(0, Player.nextVipNeedMoney - Player.currentMoney);
    /// <summary>
    /// When the SDK helper submits through a third party, this window neither fetches nor orders
    /// products, and shows the elsewhere object in place of its product page.
    /// </summary>
    private static bool SellsItself => !GenSDKHelper.instance.is3rdSubmit;

    public static bool hasVipReward => Session.hasUnRewardVipLevelGiftItem;

    private Label lbMoney => Labels[0];
    private Label title => Labels[2];
    private Label vipBtnTitle => Labels[3];
    private Slider sliderMoney => Sliders[0];
    private SceneObject goRightInfo => Objects[0];
    private SceneObject pay => Objects[2];
    private SceneObject vipPage => Objects[3];
    private SceneObject left => Objects[4];
    private SceneObject right => Objects[5];
    private SceneObject hint => Objects[9];
    private UI3DFX leftFX => Effects[0];
    private UI3DFX rightFX => Effects[1];

    /// <summary>The player's level, the next one, and what is missing for that.</summary>
    protected abstract void DrawLevels(int current, int next);

    /// <summary>The level that the VIP page shows, and those on its arrows.</summary>
    protected abstract void DrawBrowsed(int level);

    /// <summary>
    /// Runs after a VIP gift was bought and its goods were shown; a failed purchase doesn't reach
    /// it.
    /// </summary>
    protected virtual void AfterGiftBought() { }

    public override void VelkInitOther()
    {
        lbNeedPay = Labels[1];
        vipRight = Field<SceneObject>("vipRight").Add<VelkVIPRightProp>();
        productList.OnDetailVelkClick = ClickOnItem;
    }

    /// <summary>Goods also come by the check that runs unseen, and from the publisher's own shop.</summary>
    public override void VelkDoActive() => MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, PlayerChanged);

    /// <summary>
    /// The message is ignored, as Redraw reads everything from Player and Session.
    /// </summary>
    private void PlayerChanged(object? message) => Redraw();

    /// <param name="pars">What runs after a delivery, and whether it opens on the VIP page. Both may be missing.</param>
    /// <param name="onFinished">Called once the cells are loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        resetTopWindow = true;
        TakeUpdateAction(pars);
        // Set to the wanted page, so that the simulated press below shows it and flips the flag.
        // Opening with true shows the VIP page and leaves the flag false.
        isVipRight = pars is [_, true, ..];
        WithAssets(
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
        // Redraw doesn't wait for the list, which updates itself when the products arrive.
        if (SellsItself)
            Session.VelkGetGiftList(products => productList.UpdateList(products.ToArray(), 0, false));
        Redraw();
    }

    public void OnStretchVelkClick(SceneObject sender) => OnCloseBtnVelkClick(sender);

    // ---- the head of the window ----

    private void Redraw()
    {
        VelkLoadValue();
        productList.VelkRefresh();
        // The VIP page is drawn only while visible; turning to it draws it anyway.
        if (vipPage.ActiveSelf)
            VelkLoadRightInfo();
    }

    protected virtual void VelkLoadValue()
    {
        bool atTop = Player.VipLevel >= maxLevel;
        // At the top level the points are set equal to the need, so the text shows a full count
        // and the slider is 1 without a division. Below it, 120 of 500 points give 120/500 and
        // 0.24.
        int points = atTop ? Player.nextVipNeedMoney : Player.currentMoney;
        DrawLevels(Player.VipLevel, Math.Min(Player.VipLevel + 1, maxLevel));
        goRightInfo.ActiveSelf = !atTop;
        lbMoney.Text = $"{points}/{Player.nextVipNeedMoney}";
        sliderMoney.Value = atTop ? 1 : (float)points / Player.nextVipNeedMoney;
        // A true flag means that the products are showing, so the title names them and the button
        // names the VIP page.
        title.Text = Local(isVipRight ? "PayTitle" : "VipRightTitle");
        vipBtnTitle.Text = Local(isVipRight ? "VipRight" : "PayTitle");
        // The hint sits on the product page only, where it points to gifts waiting on the other
        // one.
        hint.ActiveSelf = isVipRight && hasVipReward;
    }

    /// <summary>Switches between the two pages.</summary>
    public void OnVipBtnVelkClick(SceneObject sender)
    {
        // The page to show is remembered before the flag flips. VelkLoadValue has to come after
        // the flip, since title, button text and hint depend on it.
        bool showsVip = isVipRight;
        isVipRight = !showsVip;
        pay.ActiveSelf = !showsVip && SellsItself;
        vipPage.ActiveSelf = showsVip;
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
        // Presses the switch only if it leads to the VIP page; otherwise that page is already
        // showing and a press would leave it.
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
        // The step is clamped at both ends: at level 1, going down gives 0 and ends at 1 again,
        // and going up from maxLevel stays there.
        selectedLevel = Math.Max(1, Math.Min(selectedLevel + (way == 1 ? 1 : -1), maxLevel));
        VelkLoadRightInfo();
    }

    private void VelkLoadRightInfo()
    {
        DrawBrowsed(selectedLevel);
        ShowArrow(left, leftFX, selectedLevel > 1);
        ShowArrow(right, rightFX, selectedLevel < maxLevel);
        // The arrows hint at packs beyond the browsed level and leave that level out. With packs
        // on sale at 2 and 5, browsing 5 lights only the left hint.
        var onSale = Session.VelkGetVIPLevelGiftItems().Where(static pack => pack.status == VipPacks.OnSale).ToList();
        Field<SceneObject>("leftHint").ActiveSelf = onSale.Exists(pack => pack.vipLevel < selectedLevel);
        Field<SceneObject>("rightHint").ActiveSelf = onSale.Exists(pack => pack.vipLevel > selectedLevel);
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
        // The status is tested first because CheckGold may open a dialog, which should not appear
        // for a pack that isn't on sale.
        if (gift.status == VipPacks.OnSale && CheckGold(gift.nowPrice))
            VipPacks.Offer(this, gift, Takings, success => GiftBought(gift, success));
    }

    public bool CheckGold(int needed)
    {
        if (Player.gold >= needed)
            return true;
        // Agreeing flips the page, which leads from the VIP page to the products. The method
        // returns false without waiting for the answer, so the purchase isn't resumed afterwards.
        Confirm(Local("buy_gold"), () => OnVipBtnVelkClick(Object), "BuyTitle");
        return false;
    }

    private void GiftBought(VelkVIPLevelGiftItem gift, bool success)
    {
        // The page is redrawn after a failure as well; goods and the hook follow only on success.
        VelkLoadRightInfo();
        if (!success)
            return;
        Takings.Show(gift.rewardItems);
        AfterGiftBought();
    }
}
