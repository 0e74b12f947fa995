/*
 * Lets the player claim gifts for targets, on six carnival pages that share this logic. Show
 * stores the event's data in Shown and opens the page, and LoadValue fills the list from it by way
 * of Session's helper. A click sends the activity ID and gift ID under a request name looked up by
 * the page's type. Claimed then writes the new status into the stored data, binds the rows again
 * and reports the result.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A page of targets, each with a gift. The six differ in their asset and their request.</summary>
public abstract class TargetPage<T>(int type) : JiaNianHuaUIBase<T>
    where T : TargetPage<T>, new()
{
    private const int RowsInSight = 2;

    protected firstActivityList rows = null!;

    /// <summary>
    /// Starts as an empty activity, so a read before the first Show does not meet null.
    /// </summary>
    protected static FirstActivity Shown { get; private set; } = new();

    protected static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data,
        string window
    )
    {
        // Two targets or fewer lose the flag that LetDrag-style rows go by; three or more keep
        // what they came with.
        if (data.firstsinglelist.Count <= RowsInSight)
            data.firstsinglelist.ForEach(row => row.isSlider = false);
        // Comes before Open, because a page that already exists may be filled from Shown within
        // that call.
        Shown = data;
        Open(parent, obj, update, cacheObj, window, firstActivityList.Cell);
    }

    protected override void Wake()
    {
        base.Wake();
        rows = Objects[0].Add<firstActivityList>();
        rows.OnBtnVelkClick = OnGetBtnClick;
    }

    public override void LoadValue()
    {
        base.LoadValue();
        Bind();
    }

    /// <summary>
    /// Called again after each claim, since a changed status can move a row.
    /// </summary>
    protected void Bind() => Fill(rows, Session.VelkGetJiaNianHuaGiftItems(Shown.firstsinglelist));

    public void OnGetBtnClick(FirstSingleActivity item)
    {
        // Both IDs are read at the click, so a later change of Shown does not alter the request.
        var request = new rightActivityClickReq { activityID = Shown.activityID, giftID = item.giftID };
        Ask<VelkGetHuoDongGiftResp>(CarnivalType.TargetRequests[type], request, reply => Claimed(item, reply));
    }

    /// <summary>
    /// The item is the row that was clicked, so its own rewards are shown even if Shown has moved
    /// on to other data.
    /// </summary>
    private void Claimed(FirstSingleActivity item, VelkGetHuoDongGiftResp reply)
    {
        // A reply without a gift, or a gift ID that Shown does not hold, changes no status; the
        // steps below still run.
        if (reply.gift is { } gift)
            Shown.FindFirstSingleActivity(item.giftID)?.ReceivedStatus = gift.ReceivedStatus;
        // Follows the status change and precedes Tell, whose first act is the hall's update
        // callback.
        jianianhuaVelkUIManager.addJiaNianHuaList(jianianhuaVelkUIManager.totaldataresp);
        jianianhuaVelkUIManager.isSocket = true;
        Bind();
        Tell(reply.success, item.rewardItemList);
    }
}

/// <summary>
/// The type picks the request name and the window name picks the asset. Naming itself as T gives
/// the page its own Shown.
/// </summary>
public sealed class daychongzhiVelkUIManager() : TargetPage<daychongzhiVelkUIManager>(CarnivalType.DailyTopUp)
{
    /// <summary>
    /// These five parameters match the hall's PageShow delegate; the call goes on to the base's
    /// longer Show, which also takes the window name.
    /// </summary>
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_daychongzhi");
}

public sealed class dayxiaofeiVelkUIManager() : TargetPage<dayxiaofeiVelkUIManager>(CarnivalType.DailySpending)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_dayxiaofei");
}

public sealed class leijixiaofeiVelkUIManager() : TargetPage<leijixiaofeiVelkUIManager>(CarnivalType.TotalSpending)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_leijixiaofei");
}

public sealed class leijichongzhiVelkUIManager() : TargetPage<leijichongzhiVelkUIManager>(CarnivalType.TotalTopUp)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_leijichongzhi");
}

public sealed class leijidengluVelkUIManager() : TargetPage<leijidengluVelkUIManager>(CarnivalType.Login)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_leijidenglu");
}

public sealed class lianxuchongzhiVelkUIManager() : TargetPage<lianxuchongzhiVelkUIManager>(CarnivalType.TopUpRow)
{
    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        FirstActivity data
    ) => Show(parent, obj, update, cacheObj, data, "ui_win_lianxuchongzhi");
}
