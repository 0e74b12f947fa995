/*
 * Runs the screen of the silver patrol: VelkDoInitShow takes the opener's record or asks the
 * session for one, and Begin binds it and places the carriage. Later replies go through Follow,
 * which copies them into the Patrol record, redraws the widgets and restarts the countdown. While
 * the patrol is away, ShowLookForTime lowers Patrol.nextRecoverTime each second; the clock texts,
 * the gold price and the carriage's place derive from it. When it reaches zero the session is
 * asked again, and a patrol that has ended can then be fetched with its reward.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The realm on a table: the patrol travels over it for a day, and may be hurried.</summary>
public sealed partial class ConquerLookForVelkUIManager : ConquestScreen
{
    /// <summary>
    /// Hours that count as the whole way. The carriage's place and the price of ending early are
    /// both scaled by it.
    /// </summary>
    private const int LookForTotalTime = 24;
    /// <summary>
    /// In milliseconds, like the patrol's times; Clock.Passed is multiplied by it.
    /// </summary>
    private const long Second = 1000;

    private VelkInitConquerLookFor initLookFor = new();
    private List<VelkRewardItem> rewardItems = [];

    /// <summary>The generals that the player had before the last reward.</summary>
    private List<string> allWuJiangs = [];
    /// <summary>
    /// The price last written to curSpendGold. Each tick of the countdown renews it, and UpSpeedNow
    /// checks the player's gold against it.
    /// </summary>
    private int curSpendGoldCount;
    private SceneObject? viewObj;

    private SceneObject silverLookForBtn = null!,
        LookForObj = null!,
        timeObj = null!,
        routeObj = null!,
        restTimeObj = null!,
        silverObj = null!;
    private OnClickWrapper fiveBtn = null!,
        tenBtn = null!;
    private SkeletalAnimation silverLookForFx = null!;
    private Label silverLookForLabel = null!,
        silverCount = null!,
        leaveTime = null!,
        lookForLable = null!,
        upToTime = null!,
        lingpai5 = null!,
        lingpai10 = null!,
        curSpendGold = null!;

    public override string VelkgroupName => "ConquerLookFor";

    /// <summary>
    /// Throws on use while the record has no silver part, so Begin must have run before anything
    /// reads it.
    /// </summary>
    private VelkSilverLookFor Patrol => initLookFor.silverLookFor!;
    /// <summary>
    /// Turns false as soon as the countdown writes 0, even before the session has answered that the
    /// patrol has ended.
    /// </summary>
    private bool IsAway => Patrol is { lookForStatus: VelkLookforStatus.Lookfor, nextRecoverTime: > 0 };

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        // The widgets are found by their position in the window's lists, so a change of order
        // there must be repeated here.
        silverLookForBtn = Objects[0];
        LookForObj = Objects[1];
        timeObj = Objects[2];
        routeObj = Objects[6];
        restTimeObj = Objects[7];
        silverObj = Objects[14];
        silverLookForFx = Objects[15].GetOrAdd<SkeletalAnimation>();
        silverLookForLabel = Labels[2];
        silverCount = Labels[3];
        leaveTime = Labels[4];
        lookForLable = Labels[5];
        upToTime = Labels[6];
        lingpai5 = Labels[7];
        lingpai10 = Labels[8];
        curSpendGold = Labels[9];
        (fiveBtn, tenBtn) = (Clicks[3], Clicks[4]);
        var (NowBtn, strench) = (Clicks[5], Clicks[6]);
        fiveBtn.onClick = UpSpeedFive;
        tenBtn.onClick = UpSpeedTen;
        NowBtn.onClick = UpSpeedNow;
        strench.onClick = VelkCloseRestTimePanel;
        TakeAudienceWidgets();
        TakeEventWidgets();
        NameStates();
    }

    /// <summary>Below their seals, which not everybody can read.</summary>
    private void NameStates()
    {
        const float BelowSeal = 24;
        for (int id = 1; id <= ConquestTables.StateCount; id++)
        {
            var name = Field<Label>($"state{id}");
            name.Text = ConquestTables.StateName(id);
            name.Object.LocalPosition =
                ConquestTables.Point(ConquestTables.States, id, "routePos") - new Vector3(0, BelowSeal, 0);
        }
    }

    public static WindowCall With(VelkInitConquerLookFor patrol) => new("ui_win_ConquerLookFor", [patrol]);

    /// <summary>The map has asked for the patrol before it opens this; the drop guide has not.</summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Only a list of exactly one record matches. A null, an empty list or anything else leads
        // to the request.
        if (pars is [VelkInitConquerLookFor known])
            Begin(known, onFinished);
        else
            Session.VelkGetConquerLookForResp(reply => Begin(reply, onFinished), null);
        ForgetParameters();
    }

    /// <summary>
    /// Adopts the record itself and not a copy, so the countdown also writes into the object that
    /// the opener passed.
    /// </summary>
    private void Begin(VelkInitConquerLookFor patrol, Action onFinished)
    {
        initLookFor = patrol;
        LookForObj.ActiveSelf = Patrol.lookForStatus != VelkLookforStatus.Lookfor;
        restTimeObj.ActiveSelf = false;
        VelkBindGoldLookforValue();
        VelkBindSliverLookforValue();
        GetRandomEvent();
        // The combined delegate runs onFinished first and places the carriage after it.
        WithAssets(onFinished + PlaceCarriage, "ui_item_receiveditem");
    }

    public override void VelkDoEnable() => VelkMainSceneLoader.instance.ShowScene(true);

    public override void VelkdoHide() => VelkMainSceneLoader.instance.ShowScene(false);

    // The countdowns have stood still while he bought gold or silver.
    public override void VelkdoUnhide()
    {
        ReloadPatrol();
        GetRandomEvent();
    }

    public override void VelkAfterReloadValue() => ReloadPatrol();

    public void OnLookForVelkClick(SceneObject sender) => Unfolding.Toggle(LookForObj, sender);

    public void OnCloseLookForVelkClick(SceneObject sender) => LookForObj.ActiveSelf = false;

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, 1, null);

    private void ShowReceived(List<VelkRewardItem> rewards)
    {
        VelkReceivedItemView.ShowReceivedItemView(Object, viewObj, rewards, allWuJiangs, view => viewObj = view);
        ShowStock();
    }

    // ---- where the patrol is ----

    private void ReloadPatrol() =>
        Session.VelkGetConquerLookForResp(
            reply =>
            {
                initLookFor.goldLookFor!.CopyFrom(reply.goldLookFor);
                VelkBindGoldLookforValue();
                Follow(reply.silverLookFor);
                // Can close the panel but never opens it. It must come after Follow, because
                // IsAway reads the time just copied.
                restTimeObj.ActiveSelf &= IsAway;
            },
            null
        );

    /// <summary>
    /// Copies into the record that is already held, so Patrol stays the same object. The copy comes
    /// first because both calls below read it.
    /// </summary>
    private void Follow(VelkSilverLookFor? patrol)
    {
        Patrol.CopyFrom(patrol);
        VelkBindSliverLookforValue();
        PlaceCarriage();
    }

    public void VelkBindSliverLookforValue()
    {
        // Stopped before anything else, so that binding again never leaves two countdowns writing
        // to the same labels.
        Stop(nameof(ShowLookForTime));
        // Goes by the status alone, unlike IsAway: a patrol whose time has run out still shows the
        // clock until a reply changes its status.
        bool isAway = Patrol.lookForStatus == VelkLookforStatus.Lookfor;
        timeObj.ActiveSelf = isAway;
        silverObj.ActiveSelf = !isAway;
        // What he comes to fetch is paid for already.
        silverCount.Object.Parent!.ActiveSelf = Patrol.lookForStatus == VelkLookforStatus.NoStart;
        Field<SceneObject>("arrived").ActiveSelf = Patrol.lookForStatus == VelkLookforStatus.End;
        lookForLable.Text = Local("conquerVisit");
        silverCount.Text = $"{Patrol.needSiliver}";
        silverLookForLabel.Text = Local($"conquerVisit_silverLookfor{Patrol.lookForStatus}");
        Field<Label>("route").Text =
            $"{ConquestTables.StateName(Patrol.visitStateID)} → {ConquestTables.StateName(Patrol.nextVisitStateID)}";
        ShowStock();
        if (isAway && Object.Active)
            Start(ShowLookForTime(), nameof(ShowLookForTime));
    }

    private void ShowStock()
    {
        Show(lingpai5, fiveBtn, Patrol.fiveHoresSpend);
        Show(lingpai10, tenBtn, Patrol.tenHoresSpend);
        TopBar.UpdateValue();

        static void Show(Label owned, OnClickWrapper button, VelkSpendMat? orders)
        {
            int count = Session.VelkGetPackageItemNum(orders?.name);
            owned.Text = $"{count}";
            button.Offer(count > 0);
        }
    }

    /// <summary>Tells each second what is left, by the clock: a late frame doesn't put the end off.</summary>
    private static IEnumerator CountDown(long milliseconds, Action<long> tell)
    {
        double start = Clock.Passed;
        // Tells at once and already one second less: 3500 ms gives 2500, 1500, 500 and 0, a second
        // apart. After the 0 it still waits a second before it ends.
        for (long left = milliseconds; left > 0; )
        {
            left = Math.Max(0, milliseconds - Second * (1 + (long)(Clock.Passed - start)));
            tell(left);
            yield return Wait.Seconds(1);
        }
    }

    public IEnumerator ShowLookForTime()
    {
        // Without this, a reply that still says Lookfor but has no time left would lead to a
        // reload at once, and its answer to the next one.
        if (Patrol.nextRecoverTime <= 0)
            yield break;
        // Steps the inner countdown by hand, so that the carriage moves after each wait and
        // stopping this one routine stops both.
        for (var ticks = CountDown(Patrol.nextRecoverTime, ShowTimeLeft); ticks.MoveNext(); PlaceCarriage())
            yield return ticks.Current;
        Act(ReloadPatrol);
    }

    private void ShowTimeLeft(long left)
    {
        // Written back into the record, since IsAway and PlaceCarriage read the time from there.
        Patrol.nextRecoverTime = left;
        leaveTime.Text = upToTime.Text = Durations.Hours(left);
        lookForLable.Text = $"{Local("conquerVisit")}\n{leaveTime.Text}";
        // Only whole minutes are paid for; in the last 59 seconds they are 0 and the price is
        // leastGold.
        curSpendGoldCount = VelkCalculateSpendGold((int)TimeSpan.FromMilliseconds(left).TotalMinutes);
        curSpendGold.Text = Local("conquerVisit_UPtoNowGold", curSpendGoldCount);
    }

    /// <summary>
    /// The share of dayGold for the minutes left, rounded down but not below leastGold. With a
    /// dayGold of 480, 90 minutes cost 90 * 480 / 1440 = 30. Multiplying first matters, as 90 /
    /// 1440 alone would be 0.
    /// </summary>
    public int VelkCalculateSpendGold(int minutes) =>
        Math.Max(Patrol.leastGold, minutes * Patrol.dayGold / (LookForTotalTime * 60));

    private void PlaceCarriage() => ShowLookForAnimation(Patrol.visitStateID, Patrol.nextVisitStateID, Patrol.nextRecoverTime);

    public void ShowLookForAnimation(int startState, int endState, long left)
    {
        silverLookForFx.Play("loop", loop: true);
        var from = ConquestTables.Point(ConquestTables.States, startState, "routePos");
        var to = ConquestTables.Point(ConquestTables.States, endState, "routePos");
        // Mirrors the picture when the goal lies to the left.
        silverLookForFx.Object.LocalScale = new(to.X < from.X ? -1 : 1, 1, 1);
        LayRoute(from, to);
        // Goes from the goal back to the start by the share of the day that is left: with 6 hours
        // the share is 0.25, so the carriage has done three quarters. Where status and time don't
        // agree, as at zero before the reply, it stays where it is.
        routeObj.LocalPosition = (Patrol.lookForStatus, left > 0) switch
        {
            (VelkLookforStatus.NoStart, false) => from,
            (VelkLookforStatus.End, false) => to,
            (VelkLookforStatus.Lookfor, true) => Vector3.Lerp(
                to,
                from,
                (float)(left / TimeSpan.FromHours(LookForTotalTime).TotalMilliseconds)
            ),
            _ => routeObj.LocalPosition,
        };
    }

    private void LayRoute(Vector3 from, Vector3 to)
    {
        const float Gap = 14;
        // A way of 100 gives 7 steps, so dots 1 to 6 show, each a seventh further on. Dot 0 and
        // those from 7 on are hidden, which keeps both ends free.
        int steps = (int)(Vector3.Distance(from, to) / Gap);
        foreach (var (step, dot) in Field<SceneObject>("dots").Children.Index())
        {
            dot.ActiveSelf = step > 0 && step < steps;
            // At least 1, because two places closer than one gap give 0 steps and the division
            // would yield no usable position.
            dot.LocalPosition = Vector3.Lerp(from, to, (float)step / Math.Max(1, steps));
        }
        Field<SceneObject>("goal").LocalPosition = to;
    }

    // ---- setting out, hurrying, coming home ----

    public void OnSliverLookForBtnVelkClick(SceneObject sender)
    {
        // A patrol that is still marked Lookfor with no time left fits none of the cases, so a
        // press does nothing until the reload has answered.
        if (IsAway)
            restTimeObj.ActiveSelf = true;
        else if (Patrol is { lookForStatus: VelkLookforStatus.NoStart, nextRecoverTime: <= 0 })
            StartSilverLookFor();
        else if (Patrol is { lookForStatus: VelkLookforStatus.End, nextRecoverTime: <= 0 })
            RewardSilverLookFor();
    }

    public void StartSilverLookFor()
    {
        if (TopBar.CheckSilver(Patrol.needSiliver))
            Session.StartPatrol(Follow);
    }

    public void UpSpeedFive(SceneObject sender) => Hurry(5, Patrol.fiveHoresSpend!, "conquerVisit_jiasu5LingpaiNotEnough");

    public void UpSpeedTen(SceneObject sender) => Hurry(10, Patrol.tenHoresSpend!, "conquerVisit_jiasu10LingpaiNotEnough");

    private void Hurry(int hours, VelkSpendMat orders, string tooFew)
    {
        // Asks for at least one order even if needCount is 0, so an empty stock always ends in the
        // hint.
        if (Session.VelkGetPackageItemNum(orders.name) >= Math.Max(1, orders.needCount))
            UptoSpeed(hours, orders);
        else
            Hint(Local(tooFew));
    }

    public void UpSpeedNow(SceneObject sender)
    {
        if (!TopBar.CheckGold(curSpendGoldCount))
            return;
        PublisherReports.SpendsGold(curSpendGoldCount, "ZlzyUpSpeedVisit");
        UptoSpeed(0, null);
    }

    /// <param name="hours">0 ends the patrol for gold.</param>
    public void UptoSpeed(int hours, VelkSpendMat? material)
    {
        if (!IsAway)
            return;
        Session.HurryPatrol(
            hours,
            material,
            reply =>
            {
                // A patrol that has only become shorter keeps the panel open, so that the player
                // can hurry it again.
                if (reply.gold > 0 || reply.silverLookFor is { nextRecoverTime: <= 0 })
                    restTimeObj.ActiveSelf = false;
                if (reply.gold > 0)
                    Hint(Local("conquerVisit_goldcost", reply.gold));
                Follow(reply.silverLookFor);
            }
        );
    }

    public void VelkCloseRestTimePanel(SceneObject sender) => restTimeObj.ActiveSelf = false;

    public void OnCloseRestTimeVelkClick(SceneObject sender) => VelkCloseRestTimePanel(sender);

    public void RewardSilverLookFor()
    {
        // Read before the request goes out, because a read in the reply could already include a
        // general just won.
        allWuJiangs = Session.GetAllWuJiangNames();
        Session.VelkGetSilverLookForReward(
            reply =>
            {
                // Any other status only shows its own hint and leaves the patrol as it was, so the
                // button can be pressed again.
                if (reply.status != VelkLingDiLookforStatus.Success)
                {
                    Hint(Local($"conquerVisit_Lingdiresp_{reply.status}"));
                    return;
                }
                rewardItems = reply.rewards;
                ShowReceived(rewardItems);
                Follow(reply.silverLookFor);
            },
            null
        );
    }
}
