/*
 * Lets the player trade things he holds for another thing, on two carnival pages that differ in
 * request, asset and order of rows. The hall calls a page's static Show, which stores the event's
 * data in Shown and opens the page; LoadValue then fills the list from it and shows the ticket
 * count. A click sends the row's gift ID, and Traded writes the reply into the stored data before
 * it redraws the rows.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of exchanges.</summary>
public abstract class ExchangePage<T>(int type) : JiaNianHuaUIBase<T>
    where T : ExchangePage<T>, new()
{
    private const int RowsInSight = 2;
    private const string Ticket = "item_huodong_jianianhua";

    protected thirdActivityList rows = null!;

    /// <summary>
    /// Static in a generic class, so each page class has a copy of its own.
    /// </summary>
    protected static ThirdActivity Shown { get; private set; } = new();

    /// <summary>What is used up for today moves to the end; the rows of a whole run keep their places.</summary>
    private bool IsSorted => type == CarnivalType.DailyExchange;

    protected static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        ThirdActivity data,
        string window
    )
    {
        if (data.thirdsinglelist.Count <= RowsInSight)
            data.thirdsinglelist.ForEach(row => row.isSlider = false);
        Shown = data;
        Open(parent, obj, update, cacheObj, window, thirdActivityList.Cell);
    }

    protected override void Wake()
    {
        base.Wake();
        rows = Objects[0].Add<thirdActivityList>();
        rows.OnBtnVelkClick = OnGetBtnClick;
    }

    public override void LoadValue()
    {
        base.LoadValue();
        Bind();
        ShowTickets();
    }

    protected void Bind() =>
        Fill(rows, IsSorted ? Session.VelkGetJiaNianHuaGiftItems(Shown.thirdsinglelist) : Shown.thirdsinglelist);

    /// <summary>A row tells only whether they are enough for it.</summary>
    private void ShowTickets() => Field<Label>("tickets").Text = $"{Session.VelkGetPackageItemNum(Ticket)}";

    public void OnGetBtnClick(ThirdSingleActivity item)
    {
        var request = new rightActivityClickReq { activityID = Shown.activityID, giftID = item.giftID };
        Ask<DuiHuanGiftResp>(CarnivalType.ExchangeRequests[type], request, reply => Traded(item, reply));
    }

    private void Traded(ThirdSingleActivity item, DuiHuanGiftResp reply)
    {
        // The rows read these when they count what the player holds, so they are replaced before
        // the rows are drawn again.
        jianianhuaVelkUIManager.Pages.horses = reply.horses;
        jianianhuaVelkUIManager.Pages.horsesFood = reply.horsesFood;
        // Found anew by gift ID, since Shown may have been replaced while the request was under
        // way; without a match nothing is written.
        if (reply.gift is { } gift && Shown.FindThirdSingleActivity(item.giftID) is { } row)
        {
            row.isCan = gift.status;
            row.itemWord = gift.itemWord;
        }
        // The new status can change a row's place only where the list is ordered.
        if (IsSorted)
            Bind();
        else
            rows.VelkRefresh();
        ShowTickets();
        // The last entry is what the player gets, and those before it are the price; [^1] needs at
        // least one entry.
        Tell(reply.success, [item.rewardItemList[^1]]);
    }
}

public sealed class duihuanVelkUIManager() : ExchangePage<duihuanVelkUIManager>(CarnivalType.DailyExchange)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        ThirdActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_duihuan");
}

public sealed class leijiduihuanVelkUIManager() : ExchangePage<leijiduihuanVelkUIManager>(CarnivalType.Exchange)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        ThirdActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_leijiduihuan");
}
