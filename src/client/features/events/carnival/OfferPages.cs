/*
 * Sells wares for gold on four carnival pages that differ in request name and asset. Show stores
 * the event's data in Shown and opens the page, whose LoadValue fills the list. A click must pass
 * a gold check, then a question is put to the player, and the request goes out from that
 * question's callback. Bought copies the reply's figures into the stored row, refreshes the list
 * and reports the result.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of wares for gold. A purchase leaves them in their places.</summary>
public abstract class OfferPage<T>(int type) : JiaNianHuaUIBase<T>
    where T : OfferPage<T>, new()
{
    private const int RowsInSight = 5;

    protected fourthActivityList rows = null!;

    protected static FourthActivity Shown { get; private set; } = new();

    protected static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FourthActivity data,
        string window
    )
    {
        // With five wares the flag is cleared on each row; with six the rows keep the flag they
        // came with. It is written into the event's own data, not into a copy.
        if (data.fourthsinglelist.Count <= RowsInSight)
            data.fourthsinglelist.ForEach(row => row.isSlider = false);
        // Set before Open, as the page's LoadValue reads it.
        Shown = data;
        Open(parent, obj, update, cacheObj, window, fourthActivityList.Cell);
    }

    protected override void Wake()
    {
        base.Wake();
        rows = Objects[0].Add<fourthActivityList>();
        rows.OnBtnVelkClick = OnGetBtnClick;
    }

    public override void LoadValue()
    {
        base.LoadValue();
        Bind();
    }

    protected void Bind() => Fill(rows, Shown.fourthsinglelist);

    public void OnGetBtnClick(FourthSingleActivity item)
    {
        // A failed gold check ends the purchase before the question and the request.
        if (!TopBar.CheckGold(item.yuanbao))
            return;
        // The day may turn while he makes up his mind: he buys from the run that he was looking at, or not at all.
        var request = new rightActivityClickReq { activityID = Shown.activityID, giftID = item.giftID };
        // Buy is only handed over here, not called; with no uiManager no question is put and
        // nothing is sent.
        UIController.instance.uiManager?.ConfirmLoss(Local("buyxiangou_tips", WaresOf(item), item.yuanbao), Buy);

        void Buy() => Ask<QiangGouGiftResp>(CarnivalType.OfferRequests[type], request, reply => Bought(item, reply));
    }

    /// <summary>
    /// Two wares give a text such as "A x2  B x1", with two spaces between them.
    /// </summary>
    private static string WaresOf(FourthSingleActivity item) =>
        string.Join("  ", item.rewardItemList.Select(ware => $"{VelkDropHelper.VelkDropTitle(ware.itemName)} x{ware.count}"));

    private void Bought(FourthSingleActivity item, QiangGouGiftResp reply)
    {
        // The reply may lack the gift, and Shown may no longer hold this gift ID; either way the
        // row's figures stay as they are.
        if (reply.gift is { } gift && Shown.FindFourthSingleActivity(item.giftID) is { } row)
        {
            row.isBuy = gift.status;
            row.cishu = gift.cishuWord;
            // Only the two rush types take quanfu from the reply; on the other two pages the row
            // keeps the value it had.
            if (type is CarnivalType.DailyRush or CarnivalType.Rush)
                row.quanfu = gift.quanfuWord;
        }
        rows.VelkRefresh();
        // Raised before Tell, which begins by calling the hall's update callback.
        jianianhuaVelkUIManager.isSocket = true;
        Tell(reply.success, item.rewardItemList);
    }
}

public sealed class xianshiVelkUIManager() : OfferPage<xianshiVelkUIManager>(CarnivalType.Offers)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FourthActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_xianshi");
}

public sealed class dayxianshiVelkUIManager() : OfferPage<dayxianshiVelkUIManager>(CarnivalType.DailyOffers)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FourthActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_dayxianshi");
}

public sealed class dayqianggouVelkUIManager() : OfferPage<dayqianggouVelkUIManager>(CarnivalType.DailyRush)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FourthActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_dayqianggou");
}

public sealed class qianggouVelkUIManager() : OfferPage<qianggouVelkUIManager>(CarnivalType.Rush)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FourthActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_qianggou");
}
