/*
 * Draws the top-up window in two forms over the shared TopUpScreen. Each form creates its own
 * product list in VelkInitOther before it calls the base, and overrides DrawLevels for the
 * player's level and DrawBrowsed for the level being looked at. payVelkUIManager writes levels as
 * text and adds the small daily gifts and the order check; payauditVelkUIManager builds them from
 * digit sprites through BindVipLevel. The onUpdate action given to With is passed on to the daily
 * gifts window by the first and run after a gift is bought by the second.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Top-ups, which cost nothing, and the VIP levels that they bring.</summary>
public sealed class payVelkUIManager : TopUpScreen
{
    private Label lbCurrentLevel => Labels[4];
    private Label lbNextLevel => Labels[5];
    private Label lbLeftLevel => Labels[6];
    private Label lbRightLevel => Labels[7];
    private Label lbUpLevel => Labels[8];
    private SceneObject checkOrderBtn => Objects[10];
    private UI3DFX denglong => Effects[2];
    private UI3DFX checkOrderFx => Effects[3];

    /// <param name="toRights">Shows what each rank is given, in place of the goods.</param>
    public static WindowCall With(Action? onUpdate = null, bool toRights = false) => new("ui_win_pay", [onUpdate, toRights]);

    public override void VelkInitOther()
    {
        productList = Objects[1].Add<VelkPayItemList>();
        base.VelkInitOther();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        SysDelegate.showMainScene?.Invoke(true);
    }

    public override void VelkDoEnable()
    {
        checkOrderBtn.ActiveSelf = !GenSDKHelper.instance.IsPlatformSubmit;
        denglong.Play();
        checkOrderFx.Play();
        // Runs at each enabling, so the small gifts are drawn from what the cache holds at that
        // moment.
        VelkLoadValue();
    }

    protected override void VelkLoadValue()
    {
        base.VelkLoadValue();
        // The cached reply may be null. Then the gifts and their hint are hidden and the caption
        // is the ordinary one.
        var small = Session.payCache.dayPayLittleResp;
        Field<SceneObject>("smallGifts").ActiveSelf = small is { isShow: true };
        // One tier that can be claimed is enough for the hint, whatever the state of the others.
        Field<SceneObject>("smallGiftsHint").ActiveSelf =
            small != null && small.items.Exists(static tier => tier.status == VelkDayPayLittleStatus.CanReceive);
        // With tiers Received and CanReceive this is false; with both Received it is true. An
        // empty list also counts as all taken, since TrueForAll holds for no elements.
        bool allTaken = small != null && small.items.TrueForAll(static tier => tier.status == VelkDayPayLittleStatus.Received);
        Field<Label>("smallGiftsAbout").Text = Local(allTaken ? "topup_daygifts_taken" : "topup_daygifts_about");
    }

    protected override void DrawLevels(int current, int next)
    {
        lbCurrentLevel.Text = $"VIP{current}";
        lbNextLevel.Text = $"VIP{next}";
        lbNeedPay.Text = Local("mainplayerinfo_needPay", PointsMissing);
    }

    protected override void DrawBrowsed(int level)
    {
        // The neighbours come straight from the browsed level, without a clamp: 5 gives VIP4 on
        // the left and VIP6 on the right.
        lbLeftLevel.Text = $"VIP{level - 1}";
        lbRightLevel.Text = $"VIP{level + 1}";
        lbUpLevel.Text = $"VIP{level}";
    }

    public void OnCheckOrderVelkClick(SceneObject sender)
    {
        // Without a receipt there is nothing to ask about, and no answer would come.
        if (GenSDKHelper.instance.paysByReceipt && VelkOrders.loadOrders().allOrders.Count == 0)
            Hint(Local("Tevucheckordertip"));
        else
        {
            // Must be read before the request, so that it holds the balance from before the check.
            goldBefore = Player.gold;
            Session.VelkCheckOrder(Checked);
        }
    }

    public void OnDayPayLittleVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, DayPayLittleVelkUIManager.With(onUpdate), true, null);
}

/// <summary>The plain one that reviewers see. It sets its levels in painted digits.</summary>
public sealed class payauditVelkUIManager : TopUpScreen
{
    private Sprite spCurrentLevelIcon => Sprites[1];
    private Sprite spCurrentLevel1 => Sprites[2];
    private Sprite spCurrentLevel2 => Sprites[3];
    private Sprite spNextLevel1 => Sprites[4];
    private Sprite spNextLevel2 => Sprites[5];
    private Sprite spMax => Sprites[6];
    private Sprite spCurrentLevelTitle1 => Sprites[7];
    private Sprite spCurrentLevelTitle2 => Sprites[8];
    private Sprite spLeftLevel1 => Sprites[9];
    private Sprite spLeftLevel2 => Sprites[10];
    private Sprite spRightLevel1 => Sprites[11];
    private Sprite spRightLevel2 => Sprites[12];

    public static WindowCall With(Action onUpdate) => new("ui_win_payaudit", [onUpdate]);

    public override void VelkInitOther()
    {
        // Under a platform submit the window is not made a popup.
        if (!GenSDKHelper.instance.IsPlatformSubmit)
            BePopup();
        productList = Objects[1].Add<VelkPayItemAuditList>();
        base.VelkInitOther();
    }

    protected override void DrawLevels(int current, int next)
    {
        BindVipLevel(current, spCurrentLevel1, spCurrentLevel2, spCurrentLevelIcon);
        BindVipLevel(next, spNextLevel1, spNextLevel2);
        // The mark depends on the player's own level, not on the one being browsed.
        spMax.Object.ActiveSelf = current == maxLevel;
        lbNeedPay.Text = PointsMissing.ToString();
    }

    protected override void DrawBrowsed(int level)
    {
        BindVipLevel(level, spCurrentLevelTitle1, spCurrentLevelTitle2);
        BindVipLevel(level - 1, spLeftLevel1, spLeftLevel2);
        BindVipLevel(level + 1, spRightLevel1, spRightLevel2);
    }

    protected override void AfterGiftBought() => onUpdate?.Invoke();

    /// <summary>
    /// Paints a level into two places, filled from the left: 7 shows one digit and hides the second
    /// place, 12 shows 1 and 2. Two places hold levels up to 99. Level 0 hides both, and is seen
    /// only through the icon where a caller passes one.
    /// </summary>
    public static void BindVipLevel(int level, Sprite first, Sprite second, Sprite? icon = null)
    {
        if (icon != null)
            VelkAtlasHelper.VelkBindSprite(icon, "", level == 0 ? "ui_com_vip00" : "ui_com_vip11", true);
        string digits = level == 0 ? "" : level.ToString();
        ShowDigit(first, 0);
        ShowDigit(second, 1);

        void ShowDigit(Sprite place, int position)
        {
            // Set on each call both ways, so a place hidden for 7 comes back for 12. The test is
            // repeated below because digits may be indexed only where that position exists.
            place.Object.ActiveSelf = position < digits.Length;
            if (position < digits.Length)
                VelkAtlasHelper.VelkBindSprite(place, "", $"ui_com_vip{digits[position]}", true);
        }
    }
}
