using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the store and its plain twin share: one page of goods at a time, which are bought, and refreshed for a price or by the clock.</summary>
public abstract class StoreScreen : BaseVelkUIManager
{
    public const string TYPE_YUANBAO = "yuanbao",
        TYPE_JJC = "jjc",
        TYPE_GCBZ = "gcbz",
        TYPE_WZ = "wz",
        TYPE_JT = "jt",
        TYPE_JG = "jg",
        TYPE_HB = "hb",
        TYPE_SM = "shenmi",
        TYPE_ZL = "zlzy",
        TYPE_ZJ = "zj",
        TYPE_JF = "jf",
        TYPE_HC = "hc";

    protected string curType = TYPE_YUANBAO;
    protected StoreResp storeResp = new();
    protected VelkListBase<StoreItem> goodsList = null!;
    protected Label balanceLabel = null!,
        refreshPrice = null!,
        nextRefresh = null!;
    protected Sprite refreshIcon = null!;
    protected StoreDetail detail = null!;

    private List<StoreRefreshItem> refreshItems = [];

    /// <summary>When the page that the player has opened gets its next goods. That may come while another window hides this one.</summary>
    private StoreRefreshItem? nextTurn;
    private StoreItem? currentItem;

    public static string ICON_SM => Session.VelkSecretStoreMoneyIcon;

    public override string VelkgroupName => "Store";

    protected Takings Takings => field ??= new(Object);

    /// <summary>Picture of what pays on a page.</summary>
    protected abstract string MoneyIcon(string type);

    protected abstract string MoneyName(string type);

    /// <summary>Draws what tells this page from the others.</summary>
    protected abstract void DrawStall();

    protected virtual void GoodsDrawn() { }

    protected virtual int Balance(string type) => Holdings(type);

    /// <summary>How much the player has of what pays on a page.</summary>
    public static int Holdings(string type) =>
        type switch
        {
            TYPE_YUANBAO => Player.gold,
            TYPE_JJC => Player.honor,
            TYPE_GCBZ => Player.popularity,
            TYPE_WZ => Player.moneyWZ,
            TYPE_ZL => Player.zl,
            TYPE_ZJ => Player.zj,
            TYPE_JF => Player.jf,
            TYPE_JG => Player.jg,
            TYPE_HB => Player.hb,
            TYPE_HC => Player.hc,
            TYPE_SM => Session.VelkGetPackageItem(Session.VelkSecretStoreMoneyId)?.count ?? 0,
            _ => Player.jt,
        };

    /// <summary>Loads the cells, lets the window appear, and then opens the page that the first parameter names.</summary>
    protected void Open(object?[] pars, Action onFinished, Action openPage, params string[] cells)
    {
        curType = pars is [string type, ..] ? type : TYPE_YUANBAO;
        WithAssets(Loaded, cells);

        void Loaded()
        {
            HideDetail();
            LoadHint();
            openPage();
            onFinished();
            SysDelegate.showMainScene?.Invoke(true);
        }
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        TopBar.BindUpdateOther(UpdateValue);
        StartAnew(AutoRefresh(), nameof(AutoRefresh));
    }

    public override void VelkDeActive() => TopBar?.UnbindUpdateOther(UpdateValue);

    /// <summary>Yesterday's goods are gone, and so are the refresh times that were being watched.</summary>
    public override void VelkAfterReloadValue() => OnPageChanged(curType);

    public void UpdateValue() => balanceLabel.Text = Balance(curType).ToString();

    // ---- the page ----

    public virtual void OnPageChanged(string type)
    {
        LoadPage(type);
        nextTurn = FindNextTurn();
        StartAnew(AutoRefresh(), nameof(AutoRefresh));
    }

    protected void LoadPage(string type)
    {
        curType = type;
        refreshItems = Session.VelkGetStoreRefreshItemList(type);
        LoadList();
    }

    private void LoadList() => Session.VelkInitStore(curType, initList, null);

    private IEnumerator AutoRefresh()
    {
        for (; nextTurn != null; nextTurn = FindNextTurn())
        {
            while (nextTurn.time > 0)
                yield return Wait.Seconds(1);
            Hear(LoadList);
        }
    }

    /// <summary>Otherwise it has not come, what he sees belongs to another one, and it is asked for again.</summary>
    private bool HasPage()
    {
        bool has = storeResp.typeId == curType;
        if (!has)
            LoadList();
        return has;
    }

    private StoreRefreshItem? FindNextTurn() => refreshItems.Find(static turn => turn.time > 0);

    private void initList(StoreResp page)
    {
        storeResp = page;
        KeepDetail(page);
        DrawStall();
        UpdateValue();
        ShowMoney(refreshIcon, MoneyIcon(page.refreshTypeId));
        refreshPrice.Text = page.refreshMoney.ToString();
        nextRefresh.Text = NextRefreshText();
        // A copy, since the list adds its empty places to what it is given.
        goodsList.UpdateList(new List<StoreItem>(page.items), 0, false);
        GoodsDrawn();
    }

    private string NextRefreshText()
    {
        if (FindNextTurn() is { } today)
            return Local("today") + RealmHours.Name(today.timeStr);
        return refreshItems is [var first, ..] ? Local("tomorrow") + RealmHours.Name(first.timeStr) : "";
    }

    internal static void ShowMoney(Sprite icon, string picture)
    {
        icon.Name = picture;
        icon.UseNormalSize();
    }

    // ---- buying ----

    public void ClickOnItem(StoreItem good)
    {
        Takings.Hide();
        if (good.itemId == "" || !HasPage())
            return;
        if (good.isBought)
            Hint(Local("storeitemsoldout"));
        else if (IsLocked(good))
            VelkFloatView.instance.VelkShow(LockText(good.levelId), 3, 1);
        else
        {
            currentItem = good;
            detail.Object.ActiveSelf = true;
            detail.VelkBindValue(good);
        }
    }

    internal static bool IsLocked(StoreItem good) => good.levelId >= Session.CurrentLevelId;

    private static string LockText(int levelId) => Local("storeitemlocked", VelkCheckStatusHelper.VelkLevelTitle(levelId + 1));

    /// <summary>A good that the player looks at stays before him as long as it is offered.</summary>
    private void KeepDetail(StoreResp page)
    {
        var same = page.items.Find(good => good.id == currentItem?.id && good.itemId == currentItem.itemId);
        if (IsNews && detail.Object.ActiveSelf && same is { isBought: false })
            detail.VelkBindValue(currentItem = same);
        else
            HideDetail();
    }

    protected void HideDetail() => detail.Object.ActiveSelf = false;

    protected void BuyCurrentItem()
    {
        if (currentItem is not { } good || !CheckMoney(curType, good.price * good.count))
            return;
        ReportPurchase(good);
        Takings.Expect();
        Session.VelkbuyStoreItem(
            good.id,
            success =>
            {
                if (success)
                    Bought(good);
                else
                    LoadList();
            },
            null
        );
    }

    private void ReportPurchase(StoreItem good)
    {
        GenSDKHelper.instance.getItem(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            curType,
            good.itemId,
            good.itemId,
            good.price,
            good.count
        );
        if (curType == TYPE_YUANBAO)
            PublisherReports.SpendsGold(good.price * good.count, string.Format(GeneralSDKDef.BuyStoreItem, good.id));
    }

    private void Bought(StoreItem good)
    {
        HideDetail();
        goodsList.VelkUpdateValue(good);
        Takings.Show(good.itemId, good.count);
        TopBar.UpdateValue();
    }

    private bool CheckMoney(string type, int cost)
    {
        if (Balance(type) >= cost)
            return true;
        string text = Local("store_buy_error_notEnough", moneyTitle(type));
        VelkShowWarning(Local("store_buy_error"), text, Local("sure"), null, false);
        return false;
    }

    private string moneyTitle(string type) =>
        type == TYPE_SM ? ResTableFullNameWrapper.GetItem("item", Session.VelkSecretStoreMoneyId, "name") : MoneyName(type);

    // ---- other goods for a price ----

    public void OnRefreshBtnVelkClick(SceneObject sender)
    {
        if (!HasPage())
            return;
        if (!CheckMoney(storeResp.refreshTypeId, storeResp.refreshMoney))
            return;
        VelkShowBuyCountAlertView(
            Local("tip"),
            Local("refreshstore"),
            storeResp.refreshMoney,
            Local("cancel"),
            null,
            Local("sure"),
            () => Act(Refresh),
            false,
            MoneyIcon(storeResp.refreshTypeId)
        );
    }

    private void Refresh()
    {
        // The reply is copied into the page, with the price of the next refresh.
        int price = storeResp.refreshMoney;
        PublisherReports.SpendsGold(price, string.Format(GeneralSDKDef.RefreshStore, curType));
        Session.VelkRefreshStore(curType, reply => Refreshed(reply, price), null);
    }

    /// <summary>They lie in the bag, of which the reply to a refresh tells nothing.</summary>
    private static void TakeTokens(int count)
    {
        if (Session.VelkGetPackageItem(Session.VelkSecretStoreMoneyId) is not { } tokens)
            return;
        var left = new VelkPackageItemInfo().CopyFrom(tokens);
        left.count -= count;
        Session.wuJCache.VelkUpdatePackageItem(left);
    }

    private void Refreshed(StoreRefreshResp reply, int price)
    {
        if (!reply.success)
            return;
        if (storeResp.refreshTypeId == TYPE_SM)
            TakeTokens(price);
        initList(reply.storeResp!);
        TopBar.UpdateValue();
    }
}

/// <summary>Tells about one good before it is bought.</summary>
public abstract class StoreDetail : CachedBehaviour
{
    protected const string HorseSoul = "chip_";

    public abstract void VelkBindValue(StoreItem good);

    /// <summary>The souls of horses lie in the stable, which the client hears of only when it asks.</summary>
    protected static void CountHorseSouls(string itemId, Action<int> onCounted) =>
        Session.Send(
            "checkHorseSoulCount",
            new VelkHorseSoulCountReq { horseName = itemId[HorseSoul.Length..] },
            (VelkHorseSoulCountResp reply) => onCounted(reply.count)
        );

    protected static void MoveTo(SceneObject block, float x) => block.LocalPosition = block.LocalPosition with { X = x };
}
