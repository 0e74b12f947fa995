/*
 * Adds stalls and the sale of trinkets to the page and purchase logic of StoreScreen.
 * VelkInitOther hands the base class its lists and labels; opening then checks a tab, whose
 * handler OnPageChanged loads that page, and the base calls back DrawStall and GoodsDrawn when the
 * goods arrive. Most of what sets a stall apart is read from the Store table by its type. The
 * trinkets run beside this: LoadPackageItems fills the panel, OnSellBtnVelkClick sells all it
 * holds, and Sold loads it again.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The market: a stall for each currency, and a keeper who buys the player's trinkets.</summary>
public sealed class storeVelkUIManager : StoreScreen
{
    /// <summary>
    /// Start of the item ids that the keeper buys; other items never reach the sell list.
    /// </summary>
    private const string Trinkets = "item_xiaohao_huanqian";
    private const int TabsInView = 8,
        GoodsInView = 10;

    private StoreTabList tabList = null!;
    private VelkPackageItemScrollList sellList = null!;
    private List<VelkPackageItemInfo> packageItems = [];

    public Sprite awning = null!,
        keeper = null!;
    public Label greeting = null!;

    internal static string Cell(string type, string column) => ResTableFullNameWrapper.GetItem("Store", type, column);

    public static string VelkGetPriceSpirteName(string type) => Cell(type, "currencySpriteName");

    /// <summary>
    /// StoreScreen uses these lists, labels and the detail without a null check, so they have to be
    /// set before a page opens.
    /// </summary>
    public override void VelkInitOther()
    {
        resetTopWindow = true;
        tabList = Objects[0].Add<StoreTabList>();
        goodsList = Objects[4].Add<VelkStoreItemList>();
        detail = Objects[5].Add<VelkStoreDetailProp>();
        sellList = Objects[6].Add<VelkPackageItemScrollList>();
        (balanceLabel, refreshPrice, nextRefresh, refreshIcon) = (Labels[0], Labels[3], Labels[4], Sprites[1]);
        tabList.OnDetailVelkClick = OnPageChanged;
        goodsList.OnDetailVelkClick = ClickOnItem;
    }

    /// <summary>
    /// The page arrives as the first parameter, where Open reads it into curType.
    /// </summary>
    public static WindowCall With(string page) => new("ui_win_store", [page]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Open(
            pars,
            onFinished,
            () =>
            {
                // Runs after the cells are loaded, as the tabs are built from them.
                LoadTab();
                LoadPackageItems();
            },
            "ui_item_store",
            "ui_item_package",
            "ui_item_storeTab"
        );

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        if (packageItems.Count > 0)
            sellList.Reposition();
    }

    // ---- stalls ----

    private void LoadTab()
    {
        var types = VelkGetTabKeys();
        tabList.UpdateList(types, 0, false);
        Objects[1].ActiveSelf = types.Count > TabsInView;
        // A page that is asked for but still locked gives way to the gold stall: "jjc" opens
        // TYPE_YUANBAO while the ladder is closed.
        tabList.VelkCheckedValue = types.Contains(curType) ? curType : TYPE_YUANBAO;
    }

    /// <summary>
    /// Keeps the order of the table; without the table there are no tabs.
    /// </summary>
    public static List<string> VelkGetTabKeys() =>
        [.. (ResTableContainer.GetTable("Store")?.GetCol("type") ?? []).Where(VelkCheckUnlock)];

    /// <summary>
    /// Types not named here are open, so a new row in the table gets its tab at once unless a
    /// condition is added. The two legion stalls also need the player to be in a legion.
    /// </summary>
    public static bool VelkCheckUnlock(string type) =>
        type switch
        {
            TYPE_JJC => Features.Ladder.IsOpen,
            TYPE_GCBZ => Features.Endless.IsOpen,
            TYPE_WZ => Features.King.IsOpen,
            TYPE_ZL => Features.Conquest.IsOpen,
            TYPE_ZJ => Features.Gates.IsOpen,
            TYPE_JF => Features.Melee.IsOpen,
            TYPE_JT or TYPE_JG => Features.Legion.IsOpen && Session.VelkHasLegion,
            TYPE_HB => Features.Escort.IsOpen,
            TYPE_HC => Features.CrossArena.IsOpen,
            _ => true,
        };

    protected override string MoneyIcon(string type) => VelkGetPriceSpirteName(type);

    protected override string MoneyName(string type) => Cell(curType, "currencyName");

    /// <summary>
    /// Called by the base on each arriving page, also after a refresh; it reads curType, not the
    /// reply.
    /// </summary>
    protected override void DrawStall()
    {
        Labels[5].Text = Cell(curType, "title");
        ShowMoney(Sprites[0], MoneyIcon(curType));
        awning.Name = Cell(curType, "awning");
        keeper.Name = Cell(curType, "keeper");
        greeting.Text = Cell(curType, "greeting");
    }

    protected override void GoodsDrawn()
    {
        ((VelkStoreItemList)goodsList).VelkplayFx();
        // Both arrows play only if the list is longer than the view: 10 entries leave them still,
        // 11 start them.
        foreach (var arrow in (UI3DFX[])[Effects[0], Effects[1]])
            if (goodsList.VelkData!.Length > GoodsInView)
                Play(arrow);
            else
                arrow.Stop();
    }

    public void OnconfirmBuyBtnVelkClick(SceneObject sender) => BuyCurrentItem();

    public void OnDetailCloseVelkClick(SceneObject sender) => HideDetail();

    public void OnStretchVelkClick(SceneObject sender) => HideDetail();

    // ---- trinkets ----

    private long Worth => packageItems.Sum(static stack => (long)stack.count * stack.price);

    public override void VelkAfterReloadValue()
    {
        base.VelkAfterReloadValue();
        // A panel that the player closed, or that had nothing to sell, isn't opened by a new day.
        if (Panels[0].Object.ActiveSelf)
            LoadPackageItems();
    }

    private void LoadPackageItems()
    {
        packageItems = Session.GetPackageItems(static stack =>
            stack.count > 0 && stack.itemId.StartsWith(Trinkets, StringComparison.Ordinal)
        );
        // Hidden when nothing is left, and the list and the sum then stay undrawn.
        Panels[0].Object.ActiveSelf = packageItems.Count > 0;
        if (packageItems.Count == 0)
            return;
        sellList.UpdateList(packageItems, 0, false);
        Labels[2].Text = Worth.ToString();
    }

    public void OnSellBtnVelkClick(SceneObject sender)
    {
        if (packageItems.Count == 0)
            return;
        // Reckoned before the sale, because Sold loads the items again and Worth would then count
        // what remains. Stacks of 3 at 50 and 2 at 200 make 550.
        long silver = Worth;
        // Only ids are sent, without counts.
        Session.VelksellItems(
            new() { itemIds = packageItems.ConvertAll(static stack => stack.itemId) },
            success => Sold(success, silver),
            null
        );
    }

    private void Sold(bool success, long silver)
    {
        // Also done after a failed sale, so that the panel shows what the session now holds.
        LoadPackageItems();
        TopBar.UpdateValue();
        // Takings takes an int, so a larger sum is shown as int.MaxValue instead of overflowing in
        // the cast.
        if (success)
            Takings.Show("money_silver", (int)Math.Min(silver, int.MaxValue));
    }

    /// <summary>
    /// Only hides the panel; packageItems keeps its stacks.
    /// </summary>
    public void OnSellCloseBtnVelkClick(SceneObject sender) => Panels[0].Object.ActiveSelf = false;
}
