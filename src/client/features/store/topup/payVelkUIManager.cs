using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Top-ups, which cost nothing, and the VIP levels that they bring.</summary>
public sealed class payVelkUIManager : TopUpScreen
{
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
        Objects[10].ActiveSelf = !GenSDKHelper.instance.IsPlatformSubmit;
        Effects[2].Play();
        Effects[3].Play();
        VelkLoadValue();
    }

    protected override void VelkLoadValue()
    {
        base.VelkLoadValue();
        var small = Session.payCache.dayPayLittleResp;
        Field<SceneObject>("smallGifts").ActiveSelf = small is { isShow: true };
        Field<SceneObject>("smallGiftsHint").ActiveSelf =
            small != null && small.items.Exists(static tier => tier.status == VelkDayPayLittleStatus.CanReceive);
    }

    protected override void DrawLevels(int current, int next)
    {
        Labels[4].Text = $"VIP{current}";
        Labels[5].Text = $"VIP{next}";
        lbNeedPay.Text = string.Format(Local("mainplayerinfo_needPay"), PointsMissing);
    }

    protected override void DrawBrowsed(int level)
    {
        Labels[6].Text = $"VIP{level - 1}";
        Labels[7].Text = $"VIP{level + 1}";
        Labels[8].Text = $"VIP{level}";
    }

    public void OnCheckOrderVelkClick(SceneObject sender)
    {
        // Without a receipt there is nothing to ask about, and no answer would come.
        if (GenSDKHelper.instance.paysByReceipt && VelkOrders.loadOrders().allOrders.Count == 0)
            Hint(Local("Tevucheckordertip"));
        else
            Session.VelkCheckOrder(Checked);
    }

    public void OnDayPayLittleVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, "ui_win_dayPayLittle", [onUpdate], true, null);
}

/// <summary>The plain one that reviewers see. It sets its levels in painted digits.</summary>
public sealed class payauditVelkUIManager : TopUpScreen
{
    public override void VelkInitOther()
    {
        if (!GenSDKHelper.instance.IsPlatformSubmit)
            BePopup();
        productList = Objects[1].Add<VelkPayItemAuditList>();
        base.VelkInitOther();
    }

    protected override void DrawLevels(int current, int next)
    {
        BindVipLevel(current, Sprites[2], Sprites[3], Sprites[1]);
        BindVipLevel(next, Sprites[4], Sprites[5]);
        Sprites[6].Object.ActiveSelf = current == maxLevel;
        lbNeedPay.Text = PointsMissing.ToString();
    }

    protected override void DrawBrowsed(int level)
    {
        BindVipLevel(level, Sprites[7], Sprites[8]);
        BindVipLevel(level - 1, Sprites[9], Sprites[10]);
        BindVipLevel(level + 1, Sprites[11], Sprites[12]);
    }

    protected override void AfterGiftBought() => onUpdate?.Invoke();

    public static void BindVipLevel(int level, Sprite first, Sprite second, Sprite? icon = null)
    {
        if (icon != null)
            VelkAtlasHelper.VelkBindSprite(icon, "", level == 0 ? "ui_com_vip00" : "ui_com_vip11", true);
        string digits = level == 0 ? "" : level.ToString();
        ShowDigit(first, 0);
        ShowDigit(second, 1);

        void ShowDigit(Sprite place, int position)
        {
            place.Object.ActiveSelf = position < digits.Length;
            if (position < digits.Length)
                VelkAtlasHelper.VelkBindSprite(place, "", $"ui_com_vip{digits[position]}", true);
        }
    }
}
