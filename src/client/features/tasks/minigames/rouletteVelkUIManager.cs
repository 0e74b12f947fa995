/*
 * Draws prizes, chests, prices and ranks from myResp, and sends spins, refreshes and chest claims
 * through Session. VelkInitValue fetches that state and VelkLoadValue draws it, then starts three
 * routines: one closes the window, one follows the free spin and one waits for the next change of
 * prizes. A spin goes through Spin to ShowRoulette, which keeps canRefresh false while the light
 * runs, so that neither the closing nor a due change of prizes cuts in. VelkInitOther has to come
 * first, since the drawing uses the cells that it collects.
 */
using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The lucky wheel: a light runs round twelve prizes and stops on the one that was drawn.</summary>
public sealed class rouletteVelkUIManager : LuckScreen
{
    /// <summary>
    /// Objects is laid out by these counts: 0 to 11 are the prizes, 12 to 17 the chests, 18 the
    /// rank list, and single objects follow from 19. Changing a count means moving those fixed
    /// indices too.
    /// </summary>
    private const int Cells = 12,
        Boxes = 6,
        Rounds = 2,
        RankRewardType = 1;

    /// <summary>Where on the bar its start and the six chests are.</summary>
    public static readonly float[] progressVals = [0, 0.09f, 0.26f, 0.42f, 0.6f, 0.76f, 1];

    private VelkRouletteItemProp[] items = [];
    private VelkBoxRewardProp[] rewards = [];
    private VelkPointRankList rankList = null!;
    /// <summary>
    /// Empty at first, so that properties and handlers can read it before a reply is there. Only
    /// VelkInitValue assigns it; the replies to spins, refreshes and claims redraw from this same
    /// object.
    /// </summary>
    private VelkRouletteResp myResp = new();

    /// <summary>Not while the light runs.</summary>
    private bool canRefresh = true;

    public override string VelkgroupName => "roulette";

    private SceneObject freeObj => Objects[19];
    private SceneObject nextFreeTimeObj => Objects[20];
    private SceneObject moneyObj => Objects[21];
    protected override SceneObject stretch => Objects[22];
    private Label refreshTime => Labels[0];
    private Label startTime => Labels[1];
    private Label endTime => Labels[2];
    private Label nextFreeTime => Labels[3];
    private Label money => Labels[4];
    private Label tenMoney => Labels[5];
    private Label myRank => Labels[6];
    private Label myCount => Labels[7];
    private Label refreshSilver => Labels[8];
    private Sprite progress => Sprites[0];

    /// <summary>
    /// Either the flag or a timer that has run down is enough. Button, price and countdown hang on
    /// this one answer, so VelkBindFreeTime sets them together.
    /// </summary>
    private bool IsFree => myResp.isFree || myResp.nextFreeTime <= 0;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        items = CellsAt<VelkRouletteItemProp>(0, Cells);
        rewards = CellsAt<VelkBoxRewardProp>(Cells, Boxes);
        rankList = Objects[18].Add<VelkPointRankList>();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        rankList.Reposition();
    }

    /// <summary>A window that was hidden has lost its routines.</summary>
    public override void VelkDoEnable() => StartClocks();

    protected override void VelkInitValue(Action? onFinished) =>
        Session.VelkInitRoulette(
            state =>
            {
                myResp = state;
                VelkLoadValue();
                onFinished?.Invoke();
            },
            null
        );

    // ---- drawing ----

    private void VelkLoadValue()
    {
        stretch.ActiveSelf = false;
        rankList.UpdateList(myResp.singleRankResp?.players ?? [], 0, false);
        // All twelve cells are bound, those beyond the end of the list to null. The chests differ:
        // a box without a reward is left as it was.
        for (int i = 0; i < Cells; i++)
            items[i].VelkBindValue(myResp.items.ElementAtOrDefault(i));
        for (int i = 0; i < Math.Min(Boxes, myResp.rewards.Count); i++)
            rewards[i].VelkBindValue(i, myResp.rewards[i], OnRouletteRewardVelkClick);
        startTime.Text = myResp.startTimeString;
        endTime.Text = myResp.endTimeString;
        myCount.Text = $"{myResp.rouletteCount}";
        refreshSilver.Text = $"{myResp.refreshMoney}";
        myRank.Text = RankText(myResp.myRank);
        VelkBindProgress();
        VelkUpdateValue();
        StartClocks();
    }

    private void VelkUpdateValue()
    {
        money.Text = $"{myResp.money}";
        tenMoney.Text = $"{myResp.tenMoney}";
        VelkBindFreeTime();
    }

    private void VelkBindProgress()
    {
        // progressVals holds the start and six chests, so the bar can't be measured against more.
        // With none or too many it keeps its last fill.
        if (myResp.rewards.Count is > 0 and <= Boxes)
            progress.FillAmount = VelkBoxRewardProp.ProgressOf(myResp.rewards, myResp.rouletteCount, progressVals);
    }

    private void VelkBindFreeTime()
    {
        freeObj.ActiveSelf = IsFree;
        Object.Find("RouletteBtn")!.Get<Button>()!.Spends = !IsFree;
        nextFreeTimeObj.ActiveSelf = moneyObj.ActiveSelf = !IsFree;
        nextFreeTime.Text = Durations.HoursOfDay(myResp.nextFreeTime);
    }

    // ---- time ----

    private void StartClocks()
    {
        // VelkLoadValue comes here after every reload, so the routines are started anew by name.
        // When nothing can run yet, VelkDoEnable makes up for it.
        if (!Running)
            return;
        StartAnew(Refresh(), nameof(Refresh));
        StartAnew(ShowFreeTime(), nameof(ShowFreeTime));
        StartAnew(ShowRefreshTime(), nameof(ShowRefreshTime));
    }

    /// <summary>It leaves with the event, but not before the player has seen his last prizes.</summary>
    private IEnumerator Refresh()
    {
        while (Session.VelkShowRouletteActivity || !canRefresh || Takings.viewObj is { ActiveSelf: true })
            yield return null;
        CloseWhenCurrent();
    }

    private IEnumerator ShowFreeTime()
    {
        while (true)
        {
            VelkBindFreeTime();
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>
    /// The wait can outlast the countdown while a spin or request is pending, and Math.Max then
    /// keeps the display at zero. Once the loop has ended, only StartClocks brings this routine
    /// back.
    /// </summary>
    private IEnumerator ShowRefreshTime()
    {
        // A spin that is on its way is drawn from the prizes that he sees.
        while (myResp.autoRefreshTime > 0 || !canRefresh || Session.isRequiring)
        {
            refreshTime.Text = Durations.HoursOfDay(Math.Max(0, myResp.autoRefreshTime));
            yield return Wait.Seconds(1);
        }
        Act(VelkRefreshRoulette);
    }

    // ---- new prizes ----

    public void OnRefreshBtnVelkClick(SceneObject sender)
    {
        if (TopBar.CheckSilver(myResp.refreshMoney))
            VelkRefreshRoulette();
    }

    /// <summary>
    /// The button checks the silver before it calls this; the countdown comes straight here. After
    /// a success VelkLoadValue restarts the countdown that is stopped first.
    /// </summary>
    private void VelkRefreshRoulette()
    {
        // A second request for a wheel that was due would be paid for.
        Stop(nameof(ShowRefreshTime));
        VelkClearItems();
        Session.VelkRefreshRoulette(
            reply =>
            {
                TopBar.UpdateValue();
                if (reply.success)
                {
                    VelkLoadValue();
                    for (int i = 0; i < Cells; i++)
                        PopIn.Begin(items[i].Object, i * 0.03f);
                }
                // The old wheel goes on. One that is due would be asked for without end.
                else if (myResp.autoRefreshTime > 0)
                    StartClocks();
            },
            null
        );
    }

    private void VelkClearItems() => Array.ForEach(items, static cell => cell.Clear());

    // ---- spins ----

    public void OnRouletteBtnVelkClick(SceneObject sender) => Spin(1, myResp.money, IsFree);

    public void OnRouletteTenBtnVelkClick(SceneObject sender) => Spin(10, myResp.tenMoney, isFree: false);

    /// <summary>
    /// Prices and the free state are read at the click. Only a single spin can be free, as the
    /// button for ten passes false.
    /// </summary>
    private void Spin(int times, int price, bool isFree)
    {
        Takings.Hide();
        if (!isFree && !TopBar.CheckGold(price))
            return;
        PublisherReports.SpendsGold(price, string.Format(GeneralSDKDef.Roulette, times));
        VelkClearItems();
        Takings.Expect();
        Session.VelkStartRoulette(
            times == 1,
            reply =>
            {
                if (!reply.success)
                    return;
                // Only prices and the free spin are redrawn now. The count, bar and chests wait
                // for VelkLoadValue at the end of ShowRoulette, when the light has stopped.
                VelkUpdateValue();
                TopBar.UpdateGold();
                Start(ShowRoulette(reply.resultItems));
            },
            null
        );
    }

    private IEnumerator ShowRoulette(List<VelkRouletteItem> results)
    {
        canRefresh = false;
        BeginShow();
        // Two full rounds and then on to the first prize. For id 5 that makes 29 steps: the last,
        // i = 28, lights 28 % 12 = 4, and the loop over the results then points at 5. Without
        // results there are no steps.
        int steps = results.Count == 0 ? 0 : results[0].id + Rounds * Cells;
        for (int i = 0; i < steps; i++)
        {
            VelkUpdateItems(i <= Cells ? i : i % Cells);
            // The pause grows from 0.05 towards 0.3 seconds as i / steps nears 1, so the light
            // slows down before it stops.
            yield return Wait.Seconds(MyTween.EaseInCirc(0.05f, 0.3f, (float)i / steps));
        }
        VelkClearItems();
        for (int i = 0; i < results.Count; i++)
        {
            PointAt(results[i].id);
            // The ids must belong to the prizes on the wheel, which is why these may not change
            // during a spin. An id without a cell selects nothing.
            Array.Find(items, cell => cell.item?.id == results[i].id)?.Select();
            Recruiting.PlaySound("sound_star");
            yield return Wait.Seconds(i == 0 ? 1 : 0.5f);
        }
        yield return Wait.Seconds(0.5f);
        EndShow();
        // No yield stands between this and Takings.Show, so the closing routine can't slip in
        // before the prizes are on view.
        canRefresh = true;
        Takings.Show(getRewardItems(results));
        VelkLoadValue();
        TopBar.UpdateValue();
    }

    private void VelkUpdateItems(int index)
    {
        foreach (var cell in items)
            cell.VelkUpdateValue(index);
        PointAt(index);
        Recruiting.PlaySound("sound_tick");
    }

    /// <summary>
    /// Ids count from 1 and each cell takes 30 degrees: id 1 gives 0, id 4 gives -90. Index 0,
    /// which the running light passes, gives 30, the same direction as 12.
    /// </summary>
    private void PointAt(int id) => Field<SceneObject>("hand").LocalAngles = new(0, 0, -360f / Cells * (id - 1));

    private static List<VelkRewardItem> getRewardItems(List<VelkRouletteItem> results) =>
        results.ConvertAll(static prize => new VelkRewardItem { itemName = prize.itemName, count = prize.count });

    // ---- chests and ranks ----

    public void OnRouletteRewardVelkClick(VelkBoxRewardItem box)
    {
        // Clicks on chests in any other state do nothing. The chest is named to the server by its
        // needCount, and the prizes shown are those of the clicked box, not of the reply.
        if (box.status != Claimable)
            return;
        Takings.Expect();
        Session.VelkRewardRoulette(
            box.needCount,
            reply =>
            {
                if (!reply.success)
                    return;
                VelkLoadValue();
                TopBar.UpdateValue();
                Takings.Show(box.rewardItems);
            },
            null
        );
    }

    public void OnRewardVelkClick(SceneObject sender) => ShowRankRewards(RankRewardType, myResp.myRank);
}
