/*
 * Runs a shared donation event: it draws the state, counts down, sends gifts and chest claims, and
 * takes over what the server answers. Whatever the event's own record type, the screen works on
 * Shown, a converted copy. Replies change Shown through TakeState, and LoadValue then redraws
 * everything and writes the copy back to Known. Subclasses supply the request names, the picture
 * for each stage and the place in the session; DonationProgress works out stage and fill.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using ProtoBuf;

namespace Banners.Client;

/// <summary>
/// An event to which the whole realm gives: a picture that grows in four stages above a bar with four chests. The records of
/// the three events are the same on the wire, so it works with the snowman's.
/// </summary>
/// <typeparam name="TState">The event's own record, as the main screen knows it.</typeparam>
/// <typeparam name="TChest">Class of its chests.</typeparam>
/// <typeparam name="TRow">Class of the rows that tell what a gift earns.</typeparam>
public abstract class DonationScreen<TState, TChest, TRow>(string donateRequest, string claimRequest, VelkERuleType rules)
    : UIManager
    where TState : class
    where TChest : DonationChest, new()
    where TRow : DonationRow, new()
{
    /// <summary>
    /// The chests are objects 0 to 3, which is why the single objects start at 4. The last two
    /// numbers size the background of the row panel in LoadValue.
    /// </summary>
    private const int Chests = 4,
        Rows = 3,
        RowHeight = 115,
        AroundRows = 95;

    private List<TChest> targetReward = [];
    private List<TRow> donateRewardList = [];
    private Label myBuild = null!,
        allBuild = null!,
        leaveTime = null!,
        desLabel = null!;
    private Sprite progress = null!,
        background = null!;
    private SceneObject singleRewardObj = null!,
        BuildSonwmanBtn = null!;
    private SceneObject? ruleObj;
    /// <summary>
    /// Stacks in the bag that the event accepts, rebuilt by LoadValue. It decides the look of the
    /// button and fills the question before giving.
    /// </summary>
    private List<VelkPackageItemInfo> matList = [];

    /// <summary>By the server's clock.</summary>
    private long ends;

    /// <summary>
    /// A copy, so a change here reaches the session only when LoadValue stores it in Known.
    /// </summary>
    protected SnowmanInitResp Shown { get; private set; } = new();

    /// <summary>Position of the first row among the window's objects.</summary>
    protected virtual int FirstRow => 6;
    protected virtual string TimeOutKey => "Snowman_Timesout";

    /// <summary>
    /// Made on first use, since a field initialiser cannot refer to the instance's Object.
    /// </summary>
    private Takings Takings => field ??= new(Object);

    /// <param name="stage">From 0 to 3.</param>
    protected abstract void ShowStage(int stage);

    /// <summary>What the session holds, for the red dot of the main screen. Each minute brings it what others have given.</summary>
    protected abstract TState? Known { get; set; }

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        targetReward = [.. CellsAt<TChest>(0, Chests)];
        singleRewardObj = Objects[4];
        BuildSonwmanBtn = Objects[5];
        donateRewardList = [.. CellsAt<TRow>(FirstRow, Rows)];
        myBuild = Labels[0];
        allBuild = Labels[1];
        leaveTime = Labels[2];
        desLabel = Labels[3];
        progress = Sprites[0];
        background = Sprites[1];
    }

    /// <param name="pars">The event's state.</param>
    /// <param name="onFinished">Called at once.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Goes through the wire format, so fields are matched by their numbers and not by their
        // names. It holds only as long as the event records keep the same layout.
        Shown = Serializer.ChangeType<TState, SnowmanInitResp>((TState)pars[0]!);
        // leaveTime is a span, so it is turned into a moment on the server's clock. This must
        // precede LoadValue, whose countdown reads ends and would otherwise show the event as
        // over.
        ends = Session.VelkServerTime + Shown.leaveTime;
        LoadValue();
        onFinished();
        // Played after LoadValue, because ShowStage may move this very effect, as the DaYanSanJun
        // screen does.
        Effects[0].Play();
    }

    public override void AfterDealings()
    {
        // Takes in what the session has learned meanwhile. ends stays as it was, since leaveTime
        // counts from the moment of the server's answer and not from now.
        if (Known is { } state)
            Shown = Serializer.ChangeType<TState, SnowmanInitResp>(state);
        LoadValue();
    }

    public override void VelkDoEnable()
    {
        AudioManager.instance.PlayMainMusic();
        CountDown();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, rules, view => ruleObj = view);

    // ---- drawing ----

    public void LoadValue()
    {
        CountDown();
        // OfType drops the nulls of items that the bag does not hold, and Where drops the empty
        // stacks.
        matList =
        [
            .. Shown
                .singleReward.Select(row => Session.VelkGetPackageItem(row.donateItem))
                .OfType<VelkPackageItemInfo>()
                .Where(stack => stack.count != 0),
        ];
        // A press with nothing to give still has a use: OnBulidSonwmanVelkClick then leads to the
        // sources of the item.
        VelkButtonHelper.VelkSetButtonEnabledOrange(BuildSonwmanBtn, matList.Count > 0, forceEnabled: true);
        desLabel.Text = Shown.activityDes;
        var (stage, fill) = DonationProgress.Of(Shown);
        progress.FillAmount = fill;
        ShowStage(stage);
        foreach (var (cell, chest) in targetReward.Zip(Shown.rewards))
            cell.BindValue(chest, lacksOwnGift: Shown.myBuildCount == 0 && Shown.curCount >= chest.needCount, ClickTargetReward);
        myBuild.Text = Local("Snowman_BuildOne", Shown.myBuildCount);
        allBuild.Text = Local("Snowman_BuildAll", Shown.curCount);
        // Three rows give 3 * 115 + 95 = 440. The next line moves the middle down by half of that,
        // 220, so the upper edge stays in place while the height changes.
        background.Height = Shown.singleReward.Count * RowHeight + AroundRows;
        background.Object.LocalPosition = new(0, -background.Height / 2, 0);
        // Stored last and on each draw, so the red dot of the main screen goes by the same numbers
        // as this window.
        Known = Serializer.ChangeType<SnowmanInitResp, TState>(Shown);
    }

    public void OnShowRewardVelkPress(SceneObject sender)
    {
        singleRewardObj.ActiveSelf = true;
        foreach (var (i, cell) in donateRewardList.Index())
        {
            // Switched on before it is bound, and off when the event has fewer rows than there are
            // cells.
            cell.Object.ActiveSelf = i < Shown.singleReward.Count;
            if (cell.Object.ActiveSelf)
                cell.VelkBindValue(Shown.singleReward[i]);
        }
    }

    public void OnShowRewardVelkRelease(SceneObject sender) => singleRewardObj.ActiveSelf = false;

    private void CountDown() => StartAnew(showLeaveTime(), nameof(showLeaveTime));

    private IEnumerator showLeaveTime()
    {
        // ends is read anew at each pass, so a time brought by a reply counts from the next second
        // on.
        while (ends > Session.VelkServerTime)
        {
            leaveTime.Text = Durations.WithDays("Snowman_leaveTime", ends - Session.VelkServerTime);
            yield return Wait.Seconds(1);
        }
        leaveTime.Text = Local(TimeOutKey);
    }

    // ---- giving and claiming ----

    public void OnBulidSonwmanVelkClick(SceneObject sender)
    {
        // Despite its name, timesup is true while the event still runs; ClickTargetReward reads it
        // the same way.
        if (!Shown.timesup)
            TellStatus(SnowmanStatus.TimeOut);
        else if (matList.Count == 0)
        {
            Hint(Local("Snowman_notEnough"));
            // Only the first accepted item is looked up, so singleReward must not be empty here.
            // LoadValue is handed along to redraw the window with what was found.
            GrowthDesk.FindSources(Shown.singleReward[0].donateItem, 1, LoadValue);
        }
        else
            Confirm(string.Join('\n', matList.Select(Line)), Donate);

        static string Line(VelkPackageItemInfo stack) =>
            Local("SnowmanBulidTips", VelkDropHelper.VelkDropTitle(stack.itemId), stack.count);

        // The request names the player only; the stacks listed in the question are not sent.
        void Donate() => Ask<BuildSnowManResp>(donateRequest, new ServerAccept { accStr = Player.playerId }, Donated);
    }

    private void Donated(BuildSnowManResp reply)
    {
        // After a time-out the reply's state is not taken over, and the window keeps its last
        // numbers. Here rewardsItem is the list of chests, while rewards is what the giver earns.
        if (reply.status != SnowmanStatus.TimeOut)
            TakeState(reply.curCount, reply.rewardsItem, reply.myBuildCount, reply.leaveTime);
        if (reply.status == SnowmanStatus.Success)
            Hint(Local("SnowmanBulid"));
        else
            TellStatus(reply.status);
        if (reply.rewards.Count > 0)
            Takings.Show(reply.rewards);
        ShowBelongings();
    }

    public void ClickTargetReward(int id)
    {
        if (Shown.timesup)
            Ask<SnowManTarfgerRewardResp>(
                claimRequest,
                new SnowManTargertRewardReq { activityID = Shown.activityID, id = id },
                Claimed
            );
        else
            TellStatus(SnowmanStatus.TimeOut);

        void Claimed(SnowManTarfgerRewardResp reply)
        {
            if (reply.status != SnowmanStatus.TimeOut)
                TakeState(reply.curCount, reply.rewards, reply.myBuildCount, reply.leaveTime);
            // In this reply rewards is the list of chests, so what was won is looked up by the id
            // that was clicked. It is shown only on success.
            if (reply.status != SnowmanStatus.Success)
                TellStatus(reply.status);
            else if (reply.rewards.Find(chest => chest.id == id) is { } opened)
                Takings.Show(opened.rewardItems);
            ShowBelongings();
        }
    }

    private void Ask<TResp>(string name, object request, Action<TResp> onReply)
        where TResp : class
    {
        // Comes before the request, so it precedes any Show made by the reply.
        Takings.Expect();
        Session.Claim(name, request, onReply);
    }

    private static void TellStatus(int status) => Hint(Local($"SnowmanStatus_{status}"));

    private void TakeState(int total, List<SnowManRewardItem> chests, int own, long timeLeft)
    {
        // Only these values change; timesup, the description and the accepted items stay. The
        // callers redraw afterwards through ShowBelongings.
        Shown.curCount = total;
        Shown.rewards = chests;
        Shown.myBuildCount = own;
        ends = Session.VelkServerTime + timeLeft;
    }

    private void ShowBelongings()
    {
        TopBar.UpdateValue();
        LoadValue();
    }
}

public static class DonationProgress
{
    /// <summary>The stage is that of the first chest not reached yet. Each chest has an equal part of the bar, however far it is.</summary>
    public static (int Stage, float Fill) Of(SnowmanInitResp state)
    {
        var chests = state.rewards;
        // Needs the chests in rising order. A chest met exactly counts as reached: at 300 of 300
        // the next one is aimed at.
        int next = chests.FindIndex(chest => chest.needCount > state.curCount);
        // All reached gives the last stage and a full bar. An empty list also ends here, and Max
        // keeps its stage at 0 instead of -1.
        if (next < 0)
            return (Math.Max(0, chests.Count - 1), 1);
        int from = next == 0 ? 0 : chests[next - 1].needCount;
        // With needs of 100, 300, 600 and 1000 and a total of 450, next is 2 and from is 300, so
        // the fill is (2 + 150 / 300) / 4 = 0.625. The cast stops the integer division from
        // dropping the half, and the divisor is above zero because chests[next] lies beyond the
        // total.
        return (next, (next + (float)(state.curCount - from) / (chests[next].needCount - from)) / chests.Count);
    }
}
