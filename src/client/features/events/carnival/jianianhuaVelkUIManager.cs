/*
 * Shows the running carnival events beside the page of the chosen one, all drawn from one server
 * answer held in static state. VelkDoInitShow stores that answer, and once the cell asset is
 * cached Open fills the list, starts the clock and picks the first event.
 * OnJiaNianHuaItemVelkClick then draws the heading, countdown and page of a choice. ReduceEndTime
 * wears down the remaining times, which ShowTime only reads and prints. Later answers come in two
 * ways: Replace swaps the whole record, while ShowDots copies nothing but the red dots.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The carnival: the running events hang as flags on the left, and beside them lies the page of the chosen one.</summary>
public sealed partial class jianianhuaVelkUIManager : HallScreen
{
    public const string Group = "jianianhua";

    /// <summary>
    /// Static so that the static refresh methods can reach the list. It may outlast its window, so
    /// the reply handlers test IsAlive before they touch it.
    /// </summary>
    private static JiaNiaHuaList? jianianhuaList;
    /// <summary>
    /// The purse as last noted by updateplayerdata. UpdateAll and NoteMoneyMoved measure against
    /// it, so a stale value here means a needless request.
    /// </summary>
    private static int playInfo_gold;
    private static long playInfo_silver;

    private SceneObject window = null!,
        checkBtn = null!,
        timeLeft = null!;
    private Label title = null!,
        time = null!,
        content = null!,
        dayLabel = null!,
        timeDesp = null!,
        dayDesp = null!;
    private Vector3 timePlace;
    private Picture topBackGround = null!;
    private UI3DFX denglong = null!;
    private LeftSingledata? curLeftSingledata;
    private string activityRule = "",
        activityTitle = "";
    private static SecondCounter ageing = new();

    /// <summary>The pages read it, and change its rows after their claims.</summary>
    public static TotalDataResp totaldataresp { get; private set; } = new();

    /// <summary>Of the list of events; the pages lie above it.</summary>
    public static int depth { get; private set; }
    public static int activityType { get; private set; }
    public static int activityID { get; private set; }

    /// <summary>A claim may have brought horses or fodder, which an exchange page knows only from the server.</summary>
    public static bool isSocket { get; set; }

    /// <summary>Gold spent on one page counts for the targets and races of others.</summary>
    private static bool HasSpent { get; set; }

    /// <summary>
    /// A missing half of the answer is filled with an empty record and stored there, so that
    /// repeated reads give the same object and callers need no null check.
    /// </summary>
    public static RightData Pages => totaldataresp.rightdata ??= new();
    private static LeftData Events => totaldataresp.leftdata ??= new();

    public override string VelkgroupName => Group;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        title = Labels[0];
        time = Labels[1];
        // Taken before ShowEnded can move the label, since ShowTime needs the first place to put
        // it back.
        timePlace = time.Object.LocalPosition;
        content = Labels[2];
        dayLabel = Labels[3];
        timeDesp = Labels[4];
        dayDesp = Labels[5];
        jianianhuaList = Objects[0].Add<JiaNiaHuaList>();
        jianianhuaList.OnDetailVelkClick = OnJiaNianHuaItemVelkClick;
        window = Objects[1];
        checkBtn = Objects[2];
        timeLeft = Objects[3];
        denglong = Effects[0];
        topBackGround = Textures[0];
    }

    public static WindowCall With(TotalDataResp carnival) => new("ui_win_jianianhua", [carnival]);

    /// <param name="onFinished">Called once the list stands.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        totaldataresp = (TotalDataResp)pars[0]!;
        // A new answer brings fresh remaining times, so the clock that wears them down has to
        // begin anew with it.
        ageing = new();
        HasSpent = false;
        ObjectCache.instance.CacheAssets(false, Group, null, () => Act(Open), JiaNiaHuaList.Cell);

        void Open()
        {
            // The list must be filled before an event is checked in it, and the purse is noted
            // last, as the base for later comparisons.
            LoadValue();
            Start(ReduceEndTime(), nameof(ReduceEndTime));
            depth = jianianhuaList!.Get<Panel>()!.Depth;
            jianianhuaList.VelkCheckedValue = Events.leftsingledata[0];
            onFinished();
            jianianhuaList.Reposition();
            updateplayerdata();
        }
    }

    public override void VelkDoEnable()
    {
        TopBar.BindUpdateAnother(UpdateAll);
        denglong.Play();
    }

    public override void VelkDeActive() => TopBar?.UnbindUpdateAnother(UpdateAll);

    /// <summary>
    /// The reply goes through Replace, which looks the chosen event up again by its type.
    /// </summary>
    public override void VelkAfterReloadValue() => AskAgain();

    /// <summary>A hidden window has lost its routines, and time has gone on without them.</summary>
    public override void VelkdoUnhide()
    {
        // The clock in ageing is not renewed here, unlike after a new answer, because the records
        // are still the old ones.
        StartAnew(ReduceEndTime(), nameof(ReduceEndTime));
        if (curLeftSingledata != null)
            OnJiaNianHuaItemVelkClick(curLeftSingledata);
    }

    public void OnCheckBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, jianianhuaruleVelkUIManager.With(activityTitle, activityRule), true, null);

    // ---- the list ----

    public static void LoadValue()
    {
        // The dots come first, for the cells read IsGet when they are bound. Events marked
        // isNotShow are left out of the list only; they are still aged and still count for the
        // main screen's hint.
        addJiaNianHuaList(totaldataresp);
        jianianhuaList!.UpdateList(Events.leftsingledata.FindAll(entry => !entry.isNotShow), 0, false);
    }

    public static void UpdateValue() => jianianhuaList?.VelkRefresh();

    /// <summary>Sets the red dots: those of the events, and that of the main screen.</summary>
    public static void addJiaNianHuaList(TotalDataResp resp)
    {
        // When either half is missing, neither the dots nor the hint change.
        if (resp is not { leftdata: { } events, rightdata: { } pages })
            return;
        // One row that can be claimed is enough for a dot. A page without an event in the list is
        // passed over, and an event without a page in either loop keeps the IsGet it had.
        foreach (var page in pages.firstactivitylist)
            events.FindLeftSingledataId(page.activityID)?.IsGet = page.firstsinglelist.Exists(row => row.IsGet());
        foreach (var page in pages.fifthSingleActivity)
            events.FindLeftSingledataId(page.activityID)?.IsGet = page.fifthSinglelist.Exists(row => row.IsGet());
        Session.VelkJiaNianHuaHint = events.leftsingledata.Exists(entry => entry.IsGet);
    }

    public void OnJiaNianHuaItemVelkClick(LeftSingledata entry)
    {
        // Remembered for VelkdoUnhide, which runs the same choice again.
        curLeftSingledata = entry;
        activityType = entry.activityType;
        activityID = entry.activityID;
        title.Text = activityTitle = entry.activityTitle;
        content.Text = entry.activityContent;
        activityRule = entry.activityRule;
        checkBtn.ActiveSelf = entry.isShowRule;
        // The notices always hang there.
        timeLeft.ActiveSelf = activityType != CarnivalType.Bulletin;
        topBackGround.Name = entry.topBackground;
        // Stopped for each choice, or the former event's countdown would write over the text that
        // ShowEnded sets for the result types.
        Stop(nameof(ShowTime));
        if (activityType is CarnivalType.PowerResult or CarnivalType.SpendingResult)
            ShowEnded();
        else
            Start(ShowTime(), nameof(ShowTime));
        // HasSpent asks again for whichever event is chosen, isSocket only for an exchange type;
        // on other types isSocket stays set and waits.
        if (HasSpent || isSocket && CarnivalType.ExchangeRequests.ContainsKey(activityType))
        {
            // Both flags fall before the request, so one spending leads to one request. The page
            // is still drawn at once from the rows at hand, and the reply replaces them later.
            isSocket = HasSpent = false;
            UpdateDuiHuan();
        }
        ShowPage(entry);
    }

    // ---- asking again ----

    /// <summary>Money that has moved behind the hall's back may have reached a target.</summary>
    public static void UpdateAll()
    {
        if (Player.gold != playInfo_gold || Player.silver != playInfo_silver)
            AskAgain();
    }

    public static void UpdateDuiHuan() => AskAgain();

    /// <summary>
    /// Called after an own request too, so that UpdateAll finds no difference and does not ask a
    /// second time for the same change.
    /// </summary>
    public static void updateplayerdata()
    {
        playInfo_gold = Player.gold;
        playInfo_silver = Player.silver;
    }

    /// <summary>After a page's own request: its rows stay until another event is chosen, and only the red dots follow at once.</summary>
    public static void NoteMoneyMoved()
    {
        // Only a fall in gold counts as spending: 500 noted and 450 now sets the flag, while 500
        // to 600, or a change in silver, is merely noted.
        if (Player.gold < playInfo_gold)
        {
            HasSpent = true;
            Ask(ShowDots);
        }
        updateplayerdata();
    }

    private static void ShowDots(TotalDataResp reply)
    {
        if (!jianianhuaList.IsAlive())
            return;
        // Works out the dots on the reply's own records, then carries them over to the events on
        // show. An event that the reply lacks loses its dot.
        addJiaNianHuaList(reply);
        foreach (var entry in Events.leftsingledata)
            entry.IsGet = reply.leftdata?.FindLeftSingledataId(entry.activityID) is { IsGet: true };
        UpdateValue();
    }

    private static void AskAgain() => Ask(Replace);

    private static void Ask(Action<TotalDataResp> onReply) =>
        Session.Send<firstJiaNianHuaReq, TotalDataResp>("getActivityList", new(), onReply);

    private static void Replace(TotalDataResp reply)
    {
        if (!jianianhuaList.IsAlive())
            return;
        totaldataresp = reply;
        ageing = new();
        // Cleared before an event is checked below, since a choice made with the flag still set
        // would send another request.
        HasSpent = false;
        LoadValue();
        // The chosen event may have ended with the day.
        if ((Events.FindLeftSingledataType(activityType) ?? Events.leftsingledata.FirstOrDefault()) is { } entry)
            jianianhuaList.VelkCheckedValue = entry;
        updateplayerdata();
    }

    private static IEnumerator ReduceEndTime()
    {
        // Takes the time passed since the last round in every frame, for as long as the routine
        // lives.
        while (true)
        {
            LetPass(ageing.Take());
            yield return null;
        }
    }

    private static void LetPass(long milliseconds)
    {
        // Ages all events, not just the chosen one, so that a later choice finds the right time.
        // With 300 ms left and 1000 gone the result is 0, not -700, and that 0 ends ShowTime.
        foreach (var entry in Events.leftsingledata)
            entry.endTime = Math.Max(0, entry.endTime - milliseconds);
    }

    private IEnumerator ShowTime()
    {
        timeDesp.Text = Local("limitwujiang_time");
        dayDesp.Text = Local("day");
        // Undoes the shift that ShowEnded may have made for the event before.
        Place(time, Pivot.Right, timePlace);
        // Looked up anew each second, because Replace may have swapped the records meanwhile. The
        // loop ends at zero and also when the type is gone from the list. An endTime of 90,000,000
        // ms is 25 hours and prints 1 day.
        while (Events.FindLeftSingledataType(activityType) is { endTime: > 0 } entry)
        {
            dayLabel.Text = $"{TimeSpan.FromMilliseconds(entry.endTime).Days}";
            time.Text = Durations.HoursOfDay(entry.endTime);
            yield return Wait.Seconds(1);
        }
        ShowEnded();
    }

    private void ShowEnded()
    {
        timeDesp.Text = dayDesp.Text = dayLabel.Text = "";
        time.Text = Local("caishen_end");
        // It begins where the caption has made room.
        Place(time, Pivot.Left, timeDesp.Object.LocalPosition);
    }

    private static void Place(Label label, Pivot pivot, Vector3 at)
    {
        label.Pivot = pivot;
        label.Object.LocalPosition = at;
    }
}

public sealed class JiaNiaHuaList : VelkCheckedListBase<LeftSingledata>
{
    public const string Cell = "ui_item_jianianhua";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(JiaNianHuaItemProp);
}

/// <summary>An event's flag.</summary>
public sealed class JiaNianHuaItemProp : VelkCheckedItemBase<LeftSingledata>
{
    private Label intro = null!,
        iconName = null!;
    private SceneObject isGet = null!;
    private Sprite iconBackground = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        intro = Labels[0];
        iconName = Labels[1];
        isGet = Objects[0];
        checkObj = Objects[1];
        iconBackground = Sprites[1];
    }

    /// <summary>
    /// The dot is drawn only on binding, so a change to IsGet is seen after VelkRefresh or
    /// UpdateList.
    /// </summary>
    protected override void VelkDoBindValue(LeftSingledata entry)
    {
        isGet.ActiveSelf = entry.IsGet;
        intro.Text = entry.activityIntro;
        iconName.Text = entry.iconName;
        iconBackground.Name = entry.iconBackground;
    }
}
