/*
 * Shows the bag as a list filtered by tab, with the details of one chosen stack beside it.
 * VelkInitOther collects the window's parts by index, and VelkDoInitShow loads the cells, lists
 * the bag and checks the first tab, which leads through VelkOnPageChanged to VelkinitInfo.
 * allItems is the last listing, currentItems the part under the present tab, and currentItem the
 * stack that selling and using act on. After a reply Renew brings these up to date, either by
 * refreshing the one stack or by listing everything again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The bag: stacks under tabs, and beside them the chosen one with what can be done with it.</summary>
public sealed partial class packageVelkUIManager : BaseVelkUIManager
{
    public enum ETABTYPE
    {
        ALL,
        WUPIN,
        XIAOHAOPIN,
        CAILIAO,
        JIANGHUN,
        JIANGLING,
        Horse,
        horseSoul,
    }

    private const int HorseItem = 8,
        HorseSoulItem = 9,
        FirstPage = 1,
        HorsePage = 7,
        HorseSoulPage = 8;

    private VelkPackageContentList itemList = null!;
    private VelkHorsePackageList horseGrid = null!;
    private VelkPackageLeftInfoProp leftInfo = null!;
    private VelkPackageSellDetailProp sellDetail = null!;
    /// <summary>
    /// Stays null in a window with fewer than eighteen parts; OnBatchUseBtnVelkClick then sends its
    /// request without asking for a number.
    /// </summary>
    private VelkPackageUseDetailProp? useDetail;

    /// <summary>As it was listed last.</summary>
    private VelkPackagePlayerItems allItems = new();

    /// <summary>Of the present tab, with empty places behind.</summary>
    private List<VelkPackageItemInfo> currentItems = [];
    private VelkPackageItemInfo? currentItem;
    private ETABTYPE currentType;
    private Action? backAction;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        itemList = Objects[0].Add<VelkPackageContentList>();
        leftInfo = Objects[1].Add<VelkPackageLeftInfoProp>();
        sellDetail = Objects[2].Add<VelkPackageSellDetailProp>();
        // Simpler bags do without the later parts.
        if (Objects.Count > 3)
            TakeResults();
        if (Objects.Count > 17)
            useDetail = Objects[17].Add<VelkPackageUseDetailProp>();
        if (Objects.Count > 18)
            TakeHorses();
        if (Objects.Count > 25)
            TakeChoices();
        itemList.OnDetailVelkClick = OnItemVelkClick;
        Tabs[0].doOnShow = (page, _) => Act(() => VelkOnPageChanged(page));
    }

    /// <summary>
    /// The callback travels as the first window parameter, where VelkDoInitShow looks for it and
    /// keeps it for the close button.
    /// </summary>
    public static WindowCall With(Action onBack) => new("ui_win_package", [onBack]);

    /// <param name="onFinished">The bag is known already; only its cells have to be loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Without an Action in first place the earlier backAction stays in force.
        if (pars is [Action back, ..])
            backAction = back;
        ObjectCache.instance.CacheAssets(
            false,
            null,
            null,
            () =>
            {
                resultPanel?.ActiveSelf = false;
                // Listing has to come before the tab is checked, since the page change filters
                // allItems.
                List();
                Tabs[0].Init();
                Tabs[0].Check(FirstPage);
                if (Features.Horses.IsOpen)
                    VelkPackageBottomView.VelkShow(Object, VelkEPackageType.Package);
                LoadHint();
                onFinished();
            },
            "ui_win_package_content",
            "ui_win_receiveditemview",
            "ui_item_receiveditem",
            "ui_item_horsepackage",
            "ui_item_packageChooseItem"
        );
    }

    public override void VelkDoShowUI() => itemList.Reposition();

    public override void VelkDoShow3D() => SysDelegate.showMainScene?.Invoke(true);

    public override void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, backAction);

    public void VelkClickHorsePage() => Tabs[0].Check(HorsePage);

    // ---- tabs ----

    private void VelkOnPageChanged(int page)
    {
        // Pages count from 1, and a page without a case of its own, such as 1, falls to ALL.
        currentType = page switch
        {
            2 => ETABTYPE.WUPIN,
            3 => ETABTYPE.XIAOHAOPIN,
            4 => ETABTYPE.CAILIAO,
            5 => ETABTYPE.JIANGHUN,
            6 => ETABTYPE.JIANGLING,
            HorsePage => ETABTYPE.Horse,
            HorseSoulPage => ETABTYPE.horseSoul,
            _ => ETABTYPE.ALL,
        };
        if (currentType == ETABTYPE.Horse)
            ShowHorses();
        // What follows concerns only the item list, so both horse tabs leave here.
        if (currentType is ETABTYPE.Horse or ETABTYPE.horseSoul)
            return;
        horseGrid?.Object.ActiveSelf = false;
        itemList.Object.ActiveSelf = true;
        VelkinitInfo(forceFirst: true);
    }

    /// <summary>
    /// Types below 1 or above 9 fall under XIAOHAOPIN, so a type such as 12 still has a tab besides
    /// ALL. ALL leaves out only type 8; type 9 appears there as well as under its own tab.
    /// </summary>
    private bool IsListed(int type) =>
        currentType switch
        {
            ETABTYPE.WUPIN => type == 1,
            ETABTYPE.XIAOHAOPIN => type is 2 or 3 or 6 or < 1 or > 9,
            ETABTYPE.CAILIAO => type == 4,
            ETABTYPE.JIANGHUN => type == 5,
            ETABTYPE.JIANGLING => type == 7,
            ETABTYPE.Horse => type == HorseItem,
            ETABTYPE.horseSoul => type == HorseSoulItem,
            _ => type != HorseItem,
        };

    // ---- the list ----

    private void List() => Session.VelklistPackageItems(items => allItems = items);

    /// <summary>Lists the bag anew.</summary>
    private void VelkUpdateAllList(bool forceFirst)
    {
        // The lookup that follows reads allItems, so the callback in List has to have run by the
        // time it returns.
        List();
        // Souls and tokens are listed as new stacks each time.
        currentItem = allItems.items.Find(i => i.itemId == currentItem?.itemId) ?? currentItem;
        VelkinitInfo(forceFirst);
        LoadHint();
    }

    private void VelkInitList()
    {
        // Orders by kind, then by higher colour, then by larger count. Type 6 leads with -2 and
        // type 0 follows with -1, types such as 5 and 7 share 0, and type 4 comes last, with ids
        // in skill_ behind its others.
        currentItems =
        [
            .. allItems
                .items.Where(i => IsListed(i.itemType))
                .OrderBy(VelkGetItemTypeSortValue)
                .ThenByDescending(i => VelkDropHelper.VelkDropColor(i.itemId))
                .ThenByDescending(i => i.count),
        ];
        itemList.UpdateList(currentItems, 0, false);
        itemList.VelkCheckedValue = currentItem!;
        itemList.Reposition();
    }

    /// <summary>What the player can use comes first, what he only keeps comes last.</summary>
    private static int VelkGetItemTypeSortValue(VelkPackageItemInfo item) =>
        item.itemType switch
        {
            6 => -2,
            0 => -1,
            3 => 1,
            2 => 2,
            1 => 3,
            4 => item.itemId.StartsWith("skill_", StringComparison.Ordinal) ? 5 : 4,
            _ => 0,
        };

    /// <summary>
    /// The list is built first because the fallback to the first stack reads currentItems[0], which
    /// needs at least one entry. Both detail panels close, as they may be bound to a stack that is
    /// no longer chosen.
    /// </summary>
    private void VelkinitInfo(bool forceFirst)
    {
        VelkInitList();
        VelkinitLeftInfo(forceFirst);
        sellDetail.Object.ActiveSelf = false;
        useDetail?.Object.ActiveSelf = false;
    }

    private void VelkinitLeftInfo(bool forceFirst) =>
        OnItemVelkClick(!forceFirst && currentItem != null ? currentItem : currentItems[0]);

    private void OnItemVelkClick(VelkPackageItemInfo stack)
    {
        // This method also runs whenever the list is rebuilt, so a reward pop-up has to be shown
        // after the rebuilding, not before.
        viewObj?.ActiveSelf = false;
        currentItem = stack;
        leftInfo.VelkBindValue(stack);
        // A stack with an empty id can be chosen but gets no mark in the list.
        if (!string.IsNullOrEmpty(stack.itemId))
            itemList.VelkCheckedValue = stack;
    }

    /// <summary>Shows the bag after a reply. When nothing is left of the chosen stack, the first one takes its place.</summary>
    /// <param name="gained">Something new may have come.</param>
    private void Renew(bool gained)
    {
        bool left = VelkUpdateCurrentItem();
        // If 3 of 5 pieces are left and nothing was gained, refreshing one cell is enough. With 0
        // left, or with something gained, the set of stacks may have changed and all of it is
        // listed again.
        if (!left || gained)
            VelkUpdateAllList(forceFirst: !left);
        else
        {
            leftInfo.VelkBindValue(currentItem!);
            itemList.VelkUpdateValue(currentItem!);
        }
        if (TopBar.IsAlive())
            TopBar.UpdateValue();
    }

    /// <summary>Reads the chosen stack again; false when nothing is left of it.</summary>
    private bool VelkUpdateCurrentItem()
    {
        // Fails for a missing stack and for one with a count of 0; in both cases currentItem keeps
        // its old values.
        if (Session.VelkGetPackageItemIncludeSoul(currentItem!.itemId) is not { count: > 0 } now)
            return false;
        // Copied into the same object, so whoever holds a reference to the chosen stack sees the
        // new values.
        currentItem.CopyFrom(now);
        return true;
    }
}
