/*
 * Lists gifts for days played on two tabs and claims them one by one. VelkInit fetches the state
 * and VelkLoadValue checks a starting tab; OnPageChange makes a tab current and redraws the list
 * through VelkUpdateList. A press on a row goes to OnGetBtnVelkClick, and a successful reply to
 * Answered, which refreshes the list and shows the goods. The tab's VIP level travels from the
 * window to the list and on to each row, which uses it to decide how the gift is drawn.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gifts for the days played in all, on two tabs.</summary>
public sealed class LeiJiLoginGiftVelkUIManager : OfferScreen
{
    /// <summary>
    /// VipTab is compared with a tab's tabType, not with a gift's status, though it shares the
    /// value 1 with Claimable.
    /// </summary>
    private const int Unearned = 0,
        Claimable = 1,
        Taken = 2,
        VipTab = 1;

    private LeiJiLoginGiftList leiJiLoginGiftList = null!;
    private Label[] tabTitleLabels = [];
    private VelkLeiJiLoginGiftResp myResp = new();
    private VelkLeiJiLoginTab curTabItem = new();
    private int oldVip;

    public override string VelkgroupName => "LeiJiLoginGift";

    private Label titleLabel => Labels[0];
    private Label descLabel => Labels[1];
    private UIPageTable pageTable => Tabs[0];
    private UI3DFX fx => Effects[0];

    public override void VelkInitOther()
    {
        ShowWindowAni = ShowShadow = true;
        tabTitleLabels = [Labels[2], Labels[3]];
        // Bound before VelkLoadValue first uses the table, so that the first page shown is handled
        // too.
        pageTable.doOnShow = OnPageChange;
        leiJiLoginGiftList = Objects[0].Add<LeiJiLoginGiftList>();
        leiJiLoginGiftList.OnBtnVelkClick = gift => Act(() => OnGetBtnVelkClick(gift));
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_leijiLoginGift", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        TakeUpdateAction(pars);
        WithAssets(() => VelkInit(onFinished), "ui_item_receiveditem", LeiJiLoginGiftList.Cell);
    }

    public override void VelkAfterReloadValue() => VelkInit(null);

    public override void VelkDoEnable() => fx.Play();

    private void VelkInit(Action? onFinished)
    {
        // VelkLoadValue reads myResp directly after this call, so it relies on the callback having
        // set it by then. A missing state becomes an empty one.
        Session.VelkInitLeiJiLoginGift(state => myResp = state ?? new());
        VelkLoadValue();
        onFinished?.Invoke();
    }

    private void VelkLoadValue()
    {
        pageTable.Init();
        pageTable.Check(VelkCheckHasReward());
        // Zip stops at the shorter side: with one tab in the answer the second label keeps its
        // text.
        foreach (var (label, tab) in tabTitleLabels.Zip(myResp.tabs))
            label.Text = tab.tabTitle;
    }

    /// <summary>The tab to begin with: the red dot that led here shall be found at once.</summary>
    private int VelkCheckHasReward()
    {
        // A tab with a claimable gift wins, then the first with anything not yet taken. If tab 0
        // is all taken and tab 1 has an unearned gift, the result is 1; if all are taken,
        // FindIndex gives -1 and Max makes it 0.
        int ready = myResp.tabs.FindIndex(tab => tab.leiJiItems.Exists(gift => gift.status == Claimable));
        return ready >= 0
            ? ready
            : Math.Max(0, myResp.tabs.FindIndex(tab => tab.leiJiItems.Exists(gift => gift.status != Taken)));
    }

    private void OnPageChange(int index, SceneObject? page)
    {
        // An index without a tab keeps the current one.
        curTabItem = myResp.tabs.ElementAtOrDefault(index) ?? curTabItem;
        VelkUpdateList();
        titleLabel.Text = curTabItem.title;
        descLabel.Text = curTabItem.desc;
    }

    private void VelkUpdateList()
    {
        // Set before UpdateList, because the rows copy the level while they are being bound.
        leiJiLoginGiftList.VelkVipLevel = curTabItem.vipLevel;
        VelkSortList(curTabItem.leiJiItems);
        leiJiLoginGiftList.UpdateList(curTabItem.leiJiItems, 0, false);
    }

    /// <summary>What can be taken, what is still to come, what has been taken.</summary>
    public static void VelkSortList(List<VelkLeiJiLoginGiftItem> gifts)
    {
        // Sorts the list in place, with false before true: claimable gives (false, true), unearned
        // (true, false), taken (true, true). Equals follow by VIP level, then by days.
        gifts.Sort((a, b) => Place(a).CompareTo(Place(b)));

        static (bool, bool, int, int) Place(VelkLeiJiLoginGiftItem gift) =>
            (gift.status != Claimable, gift.status != Unearned, gift.vipLevel, gift.totalDays);
    }

    public void OnGetBtnVelkClick(VelkLeiJiLoginGiftItem gift)
    {
        if (gift.status == Taken)
            return;
        // On the VIP tab a level that is too low leads to an offer to top up, and no request is
        // sent.
        if (curTabItem.tabType == VipTab && Player.VipLevel < gift.vipLevel)
        {
            string text = Local("leiJiLogin_getRewardTip", gift.vipLevel);
            Confirm(text, ToTopUps);
            return;
        }
        // Either the tab's level or the days suffice. With tab level 5, a player at 3 and 4 of 7
        // days, nothing is sent; at level 5, or with 7 days, the request goes out.
        if (Player.VipLevel < curTabItem.vipLevel && gift.curDays < gift.totalDays)
            return;
        oldVip = Player.VipLevel;
        Takings.Expect();
        Session.VelkGetLeiJiLoginReward(curTabItem.tabType, gift.id, reply => Answered(gift, reply), null);
    }

    private void ToTopUps() => VelkChangeWindow(Object, TopUpWindow, true, null);

    private void Answered(VelkLeiJiLoginGiftItem gift, LeiJiLoginGiftRewardResp reply)
    {
        if (!reply.success)
            return;
        // Sorted again, so that a gift whose status has changed moves to its new place. The gift
        // was caught when pressed, so its own goods are shown even if the tab has changed since.
        VelkUpdateList();
        onUpdate?.Invoke();
        TopBar.UpdateValue();
        Takings.Show(gift.rewardItems, CelebrateVip);
    }

    private void CelebrateVip()
    {
        if (Player.VipLevel > oldVip)
            VelkShowWindow(Object, viplevelupVelkUIManager.With(oldVip), true, null);
    }
}

public sealed class LeiJiLoginGiftList : VelkListBase<VelkLeiJiLoginGiftItem>
{
    public const string Cell = "ui_item_leijiLoginGift";

    /// <summary>From this level on the rows need no days.</summary>
    public int VelkVipLevel { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(LeiJiLoginGiftProp);

    protected override void VelkBindValue(VelkLeiJiLoginGiftItem val, SceneObject cell)
    {
        // Has to precede the base call, since the row reads the level while it binds.
        cell.Get<LeiJiLoginGiftProp>()?.VelkVipLevel = VelkVipLevel;
        base.VelkBindValue(val, cell);
    }
}

public sealed class LeiJiLoginGiftProp : GiftRow<VelkLeiJiLoginGiftItem>
{
    public int VelkVipLevel { get; set; }

    protected override void VelkDoBindValue(VelkLeiJiLoginGiftItem gift)
    {
        // Changes only what is drawn; gift.status stays as sent. A gift with status 0 and 7 of 7
        // days is drawn as claimable, and so is one at 2 of 7 when the player has reached the
        // tab's level. The day count is capped, so 9 of 7 reads as 7.
        bool isDue = gift.curDays >= gift.totalDays || Player.VipLevel >= VelkVipLevel;
        int status = gift.status == Unearned && isDue ? Claimable : gift.status;
        string vip = gift.vipLevel == 0 ? "" : $"{gift.vipLevel}";
        Draw(
            string.Format(gift.loginDesc, vip, Math.Min(gift.curDays, gift.totalDays), gift.totalDays),
            gift.rewardItems,
            status
        );
        btnGetLabel.Text = status switch
        {
            Unearned => Local("leiJiLogin_CANNOT_RECEIVE"),
            Claimable => Local("leiJiLogin_CAN_RECEIVE"),
            Claimed => Local("leiJiLogin_RECEIVED"),
            _ => btnGetLabel.Text,
        };
    }
}
