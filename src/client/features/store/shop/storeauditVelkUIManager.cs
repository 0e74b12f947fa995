/*
 * Fills a small store window whose widgets, goods list and detail panel are mostly fields
 * inherited from StoreScreen. VelkInitOther finds the widgets and hooks the list's clicks, and
 * VelkDoInitShow then hands Open the page loading and the assets that the cells need. A press on a
 * cell goes through the list to ClickOnItem, and the buttons of the detail end in BuyCurrentItem
 * or HideDetail. The current page, curType, decides the title, the money icon and what gets
 * loaded.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The plain store that reviewers see: one page, and little to read.</summary>
public sealed class storeauditVelkUIManager : StoreScreen
{
    private Label title = null!;
    private Sprite moneyIcon = null!;

    public override void VelkInitOther()
    {
        // The base declares most of these fields and can use them only after this has run. Each
        // path has to match the hierarchy of the window's prefab.
        refreshPrice = Child<Label>("window_panel/spendgold/name_lbl");
        refreshIcon = Child<Sprite>("window_panel/spendgold/yuanbao_sp");
        nextRefresh = Child<Label>("window_panel/spendgold/text_lbl");
        balanceLabel = Child<Label>("window_panel/Mygold/name_lbl");
        moneyIcon = Child<Sprite>("window_panel/Mygold/yuanbao_sp");
        title = Child<Label>("window_panel/brg/name_lbl");
        // The detail and the list are components added here to plain scene objects, so they have
        // to exist before the click handler below is hooked up.
        detail = Child<SceneObject>("tips_panel").Add<VelkStoreDetailAuditProp>();
        goodsList = Child<SceneObject>("window_panel/buy_ScrollView/ScrollRect").Add<VelkStoreItemAuditList>();
        goodsList.OnDetailVelkClick = VelkClickOnItem;
    }

    public static WindowCall With(string page) => new("ui_win_storeaudit", [page]);

    /// <summary>
    /// The loading is passed as a lambda, so curType is read when it runs and not when the window
    /// is called.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished) =>
        Open(pars, onFinished, () => LoadPage(curType), "ui_item_storeaudit", "ui_item_package");

    /// <summary>There is only one page to change to.</summary>
    public override void OnPageChanged(string type) => base.OnPageChanged(TYPE_YUANBAO);

    public void VelkClickOnItem(StoreItem good) => ClickOnItem(good);

    /// <summary>
    /// Four types have no balance of their own here and show that of TYPE_JT; the others are passed
    /// on unchanged.
    /// </summary>
    protected override int Balance(string type) =>
        base.Balance(type is TYPE_ZL or TYPE_ZJ or TYPE_JF or TYPE_HC ? TYPE_JT : type);

    /// <summary>
    /// The head of the window draws yuanbao with a different icon from the one beside prices. The
    /// other types use the same icon in both places.
    /// </summary>
    protected override string MoneyIcon(string type) => type == TYPE_YUANBAO ? "ui_main_yuanbao" : PriceIcon(type);

    /// <summary>
    /// Static, because the detail panel also calls it, with the type of a single good. A type
    /// without an arm of its own falls to the last icon, so a new currency needs its own arm.
    /// </summary>
    internal static string PriceIcon(string type) =>
        type switch
        {
            TYPE_YUANBAO => "ui_com_yuanbao",
            TYPE_JJC => "ui_com_rongyu1",
            TYPE_GCBZ => "ui_com_shengwang1",
            TYPE_WZ => "ui_com_wangzhe0",
            TYPE_HB => "ui_com_cailiao77",
            TYPE_JG => "ui_com_jungong",
            TYPE_SM => ICON_SM,
            _ => "ui_com_gongxian",
        };

    /// <summary>
    /// The text key is built from the type, so a new type also needs a store_type_ text, and a
    /// store_title_ text for DrawStall.
    /// </summary>
    protected override string MoneyName(string type) => Local($"store_type_{type}");

    protected override void DrawStall()
    {
        title.Text = Local($"store_title_{curType}");
        ShowMoney(moneyIcon, MoneyIcon(curType));
    }

    public void OnconfirmBtnVelkClick(SceneObject sender) => BuyCurrentItem();

    public void Onclose1BtnVelkClick(SceneObject sender) => HideDetail();

    public void OncancelBtnVelkClick(SceneObject sender) => HideDetail();

    public void Onmengban_spVelkClick(SceneObject sender) => HideDetail();
}

public sealed class VelkStoreItemAuditList : VelkStoreItemList
{
    /// <summary>
    /// This has to stay the same as the first asset name in VelkDoInitShow, which loads the cell
    /// before the list builds any.
    /// </summary>
    protected override string PrefabName => "ui_item_storeaudit";
    protected override Type ItemType => typeof(VelkStoreItemAuditProp);
}

public sealed class VelkStoreItemAuditProp : VelkListItemBase<StoreItem>
{
    private SceneObject head = null!;
    private ItemFace face = null!;
    private Label itemName = null!,
        price = null!;
    private Sprite ground = null!;

    protected override void Wake()
    {
        head = Child<SceneObject>("head");
        face = new(Child<Sprite>("head/icon"), Child<Sprite>("head/frame"));
        (itemName, price, ground) = (Child<Label>("text_lbl"), Child<Label>("name_lbl"), Child<Sprite>("bg_sp"));
        onDetailVelkClick = Clicks[0];
    }

    protected override void VelkDoBindValue(StoreItem good)
    {
        // The outcome of the itemId test is kept in head.ActiveSelf and steers the rest. When it
        // fails, the price is blanked and the return skips icon and frame, which lie under the
        // hidden head anyway.
        head.ActiveSelf = good.itemId != "";
        itemName.Text = VelkDropHelper.VelkDropTitle(good.itemId);
        // The price is per piece, so a good at 30 with a count of 5 shows 150.
        price.Text = head.ActiveSelf ? (good.price * good.count).ToString() : "";
        // Ground and text colour change together to stay readable: white on dark once bought,
        // black on white before. Both cases are written out, so a cell that is bound again keeps
        // no old colour.
        ground.Color = good.isBought ? Color.FromBytes(50, 50, 50) : Color.White;
        itemName.Color = good.isBought ? Color.White : Color.FromBytes(0, 0, 0);
        if (!head.ActiveSelf)
            return;
        VelkAtlasHelper.VelkBindDropSprite(face.Icon, good.itemId);
        VelkStarHelper.VelkBindItemFrame(face.Frame, VelkDropHelper.VelkDropColor(good.itemId), false);
    }
}

public sealed class VelkStoreDetailAuditProp : StoreDetail
{
    private ItemFace face = null!;
    private Label price = null!;
    private Sprite priceIcon = null!;

    /// <summary>Of the horse whose souls are shown; this window has no place for it.</summary>
    public int HorseSouls { get; private set; }

    protected override void Wake()
    {
        face = new(Child<Sprite>("head/icon"), Child<Sprite>("head/frame"));
        (price, priceIcon) = (Child<Label>("spend/name_lbl"), Child<Sprite>("spend/yuanbao_sp"));
        MoveTo(Child<SceneObject>("close1Btn"), 200);
    }

    public override void VelkBindValue(StoreItem good)
    {
        // This comes first because the soul case below draws its own frame over the one set here.
        face.Show(good.itemId);
        if (good.itemId.StartsWith("soul_", StringComparison.Ordinal))
            VelkStarHelper.VelkBindHeadFrame(face.Frame, 0, false);
        // The count arrives through a callback, and HorseSouls changes only when that runs.
        if (good.itemId.StartsWith(HorseSoul, StringComparison.Ordinal))
            CountHorseSouls(good.itemId, count => HorseSouls = count);
        price.Text = (good.price * good.count).ToString();
        // The icon follows the good's own typeId and not the page of the window.
        StoreScreen.ShowMoney(priceIcon, storeauditVelkUIManager.PriceIcon(good.typeId));
    }
}
