/*
 * Runs the main screen of the cross-server arena: score, ranks, attempts, worship and the ways
 * into its other windows. Opening it asks the server for the state, loads the scene, fills the
 * labels and only then lets the window show. The state lives in crossPvpInfo, and VelkloadValue
 * redraws from it after each new answer. Between answers a routine runs the counters down,
 * measured by ageing, so fresh counters need a fresh ageing. VelkDoShow3D sets up the figures, and
 * each plate appears once its figure has loaded.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The palace steps of the cross-server arena, on which last season's three stand. It holds the arena's whole state.</summary>
public sealed partial class CrossPvpVelkUIManager : UIManager
{
    private const string Scene = "pvpnew";
    private const int Unranked = -1,
        MayWorship = 1,
        FirstWorshipBtn = 6;

    /// <summary>
    /// Index 0 is the first place. The same index picks the stage, the plate and the entry of
    /// lastSeasonRank, so all four must keep one order. The length also sets how many worship
    /// buttons and figures there are.
    /// </summary>
    private static readonly Placement[] podium =
    [
        new(new(0, 2.8f, 28), 180, 3),
        new(new(-5, 1.2f, 18.5f), 165, 2),
        new(new(5, 1.2f, 18.5f), 195, 2),
    ];

    private Label officialRank = null!,
        official = null!,
        myScore = null!,
        recoverTime = null!,
        leaveCount = null!,
        cdTime = null!,
        curRank = null!,
        lastRank = null!;
    private SceneObject tiaozhan = null!,
        reset = null!,
        resetCD = null!;
    private SceneObject? ruleObj;
    private List<SceneObject> worshBtns = [];
    private VelkInitCrossPvpInfo crossPvpInfo = new();
    private VelkCrossPvpRewardResp? rewardResp;
    private SceneObject? cfwCam;
    private Camera? PlayerCamera;
    private VelkCrossPvpTitle rank1Script = null!,
        rank2Script = null!,
        rank3Script = null!;

    /// <summary>One for each place; the first also holds scene and camera.</summary>
    private List<FigureStage> stages = [];

    public override string VelkgroupName => "CrossPvp";

    /// <summary>
    /// Creates the counters if the state holds none, and stores them, so that callers change the
    /// one object that crossPvpInfo keeps.
    /// </summary>
    private VelkCrossPvpInfo Counters => crossPvpInfo.crossPvpInfo ??= new();
    private VelkCrossPvpTitle[] Plates => [rank1Script, rank2Script, rank3Script];

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        ShowShadow = false;
        officialRank = Labels[0];
        official = Labels[1];
        myScore = Labels[2];
        recoverTime = Labels[3];
        leaveCount = Labels[4];
        cdTime = Labels[5];
        curRank = Labels[6];
        lastRank = Labels[7];
        tiaozhan = Objects[0];
        reset = Objects[1];
        resetCD = Objects[2];
        rank1Script = Objects[3].Add<VelkCrossPvpTitle>();
        rank2Script = Objects[4].Add<VelkCrossPvpTitle>();
        rank3Script = Objects[5].Add<VelkCrossPvpTitle>();
        worshBtns = [.. Enumerable.Range(FirstWorshipBtn, podium.Length).Select(place => Objects[place])];
        stages = [.. podium.Select(_ => new FigureStage(this))];
        changeOpp = VelkChangeCrossPVPOpp;
        lastFightTime = Clock.Real;
    }

    /// <summary>
    /// The base call, which gets onFinished, is made only in Open, after both the answer and the
    /// scene have arrived.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        CrossRealm.Ask<VelkInitCrossPvpInfo>("initCrossPvp", Take);

        void Take(VelkInitCrossPvpInfo state)
        {
            VelkPVPBottomView.VelkShow(Object, EPVPType.HuangCheng);
            crossPvpInfo = state;
            stages[0].LoadScene(Scene, LightmapTime.None, Open, "ui_win_rule");
        }

        void Open()
        {
            // Hidden until Honour fills them, so a place without a lord shows no plate.
            foreach (var plate in Plates)
                plate.Object.ActiveSelf = false;
            ageing = new();
            VelkloadValue();
            base.VelkDoInitShow(pars, onFinished);
        }
    }

    /// <summary>Others fight for the places too.</summary>
    public override void AfterDealings() => AskAnew(null);

    /// <summary>A new day brings new bows, and perhaps another season.</summary>
    public override void VelkAfterReloadValue() =>
        AskAnew(() =>
        {
            // The answer may come while the window is hidden. The figures are then left to
            // VelkdoUnhide, which loads the scene first.
            if (Object.Active)
                VelkDoShow3D();
        });

    private void AskAnew(Action? then) =>
        CrossRealm.Ask<VelkInitCrossPvpInfo>(
            "initCrossPvp",
            state =>
            {
                // The windows above this one hold the list of its teams.
                state.formations = crossPvpInfo.formations;
                crossPvpInfo = state;
                // Starts the count afresh, or the next Tick would take the seconds from before the
                // answer off the new counters.
                ageing = new();
                VelkloadValue();
                then?.Invoke();
            }
        );

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        PlayerCamera = stages[0].Watch("CrossPvp", new(-0.6f, 4, -6), Vector3.Zero, 30);
        PlayerCamera.Far = 800;
        cfwCam = stages[0].Camera;
        AudioManager.instance.PlayMainMusic();
        // If VelkloadValue ran while the object was inactive, StartClock only ticked once and
        // started no routine, so it is called again here.
        StartClock();
    }

    public override void VelkDoShow3D()
    {
        stages[0].ShowScene(Scene, LightmapTime.None);
        foreach (var (place, lord) in crossPvpInfo.lastSeasonRank.Take(podium.Length).Index())
            stages[place].ShowStanding(lord.headTexture, podium[place], onLoaded: model => Honour(model, place, lord));
    }

    private void Honour(SceneObject model, int place, VelkCrossRank lord)
    {
        FigureStage.Shine(model, lord.headTexture);
        Plates[place].Object.ActiveSelf = true;
        Plates[place].VelkBindValue(lord);
    }

    // The top-up hides this screen, and may use the stage itself.
    public override void VelkdoHide()
    {
        Utils.FreeAndNull(ref cfwCam);
        stages.ForEach(stage => stage.Clear());
    }

    /// <summary>
    /// VelkdoHide has cleared the stages, so the scene is loaded again and the figures follow in
    /// the callback.
    /// </summary>
    public override void VelkdoUnhide() => stages[0].LoadScene(Scene, LightmapTime.None, VelkDoShow3D);

    public override void VelkDeActive()
    {
        base.VelkDeActive();
        stages.ForEach(stage => stage.Close());
    }

    // ---- drawing ----

    private void VelkloadValue()
    {
        foreach (var (button, status) in worshBtns.Zip(crossPvpInfo.worshipStaus))
        {
            VelkButtonHelper.VelkSetButtonEnabledOrange(button, status == MayWorship, forceEnabled: true);
            button.Find("smoke")!.ActiveSelf = status != MayWorship;
        }
        VelkloadbaseValue();
        StartClock();
    }

    private void VelkloadbaseValue()
    {
        var standing = Counters.pvpInfo;
        officialRank.Text = standing.officialRank == "" ? Local("crosspvp_NoRank") : standing.officialRank;
        official.Text = standing.official == "" ? Local("crosspvp_NoOfficial") : standing.official;
        myScore.Text = $"{standing.score}";
        // The number shown is pvpInfo.rank, but it counts only if the table has entries and
        // curRank is not -1; otherwise the "unrank" text appears.
        curRank.Text = Place(crossPvpInfo.ranks.Count > 0 && crossPvpInfo.curRank != Unranked ? standing.rank : Unranked);
        lastRank.Text = Place(crossPvpInfo.lastSeasonSelfRank);

        // They stand below the score, and a bare number would be taken for one.
        static string Place(int rank) => rank == Unranked ? Local("unrank") : Local("CrossPVP_rankReward", rank);
    }

    // ---- the two countdowns ----

    // It outlasts the routine, which a hidden window loses.
    private SecondCounter ageing = new();

    /// <summary>
    /// Copies into the present counters and draws nothing itself: the countdown labels follow at
    /// the next Tick, score and ranks at the next VelkloadbaseValue.
    /// </summary>
    private void TakeCounters(VelkCrossPvpInfo? counters)
    {
        Counters.CopyFrom(counters);
        ageing = new();
    }

    private void StartClock()
    {
        // Without this, a second call would leave two routines running. The Tick after it draws at
        // once, as showTime waits a second before its first.
        Stop(nameof(showTime));
        Tick();
        if (Object.Active)
            Start(showTime(), nameof(showTime));
    }

    private IEnumerator showTime()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            Tick();
        }
    }

    private void Tick()
    {
        // ageing counts in milliseconds. After a minute without ticks, one call takes off 60
        // seconds, so a hidden window catches up when it returns.
        RunDown(Counters, (int)(ageing.Take() / 1000));
        bool rests = Counters.nextFightTime > 0;
        bool hasAttempts = Counters.leaveCount > 0;
        cdTime.Object.ActiveSelf = rests;
        cdTime.Text = TimeText("crosspvp_cdTime", Counters.nextFightTime);
        recoverTime.Text =
            Counters.leaveCount < Counters.totalCount
                ? TimeText("crosspvp_recoverTime", Counters.nextRecoverTime)
                : Local("crosspvp_max");
        leaveCount.Text = $"[ff5a00]{Counters.leaveCount}[-][ffe5d2]/{Counters.totalCount}[-]";
        // Exactly one of these three shows: reset with no attempts left, tiaozhan with attempts
        // and no rest, resetCD with attempts during a rest.
        reset.ActiveSelf = !hasAttempts;
        tiaozhan.ActiveSelf = hasAttempts && !rests;
        resetCD.ActiveSelf = hasAttempts && rests;
        // Recovery matters only when no attempt is left: a rest of 120 and a recovery of 900 then
        // give 900, while with one attempt left the same numbers give 120.
        int wait = Math.Max(Counters.nextFightTime, hasAttempts ? 0 : Counters.nextRecoverTime);
        Session.pvpCache.crossFightFrom = Clock.Passed + wait;
    }

    private static void RunDown(VelkCrossPvpInfo counters, int seconds)
    {
        if (counters.nextFightTime > 0)
            counters.nextFightTime -= seconds;
        if (counters.leaveCount < counters.totalCount)
            counters.nextRecoverTime -= seconds;
        // A long gap can bring several attempts. With recoverStep 600, nextRecoverTime 30 and 700
        // seconds gone, the time falls to -670, then climbs to -70 and 530, and leaveCount grows
        // by two if totalCount allows it. At exactly 0 nothing is added yet. A recoverStep of 0
        // adds none, where without the test it would fill up every attempt at once.
        while (counters is { nextRecoverTime: < 0, recoverStep: > 0 } && counters.leaveCount < counters.totalCount)
        {
            counters.leaveCount++;
            counters.nextRecoverTime += counters.recoverStep;
        }
    }

    /// <summary>
    /// Durations.Hours is given milliseconds. The long factor keeps the product from overflowing an
    /// int, which would happen from 2,147,484 seconds on.
    /// </summary>
    private static string TimeText(string key, int seconds) => Local(key, Durations.Hours(seconds * 1000L));

    // ---- worship ----

    public void OnWorship1VelkClick(SceneObject sender) => Worship(1);

    public void OnWorship2VelkClick(SceneObject sender) => Worship(2);

    public void OnWorship3VelkClick(SceneObject sender) => Worship(3);

    private void Worship(int place)
    {
        // Read before the request, so that Show can tell the gain: 5000 before and 5800 after give
        // 800. This counts on Player.silver having been raised by the time Show runs.
        long purse = Player.silver;
        // Places count from 1 and the list from 0. A missing entry reads as 0 and is refused with
        // the same hint.
        if (crossPvpInfo.worshipStaus.ElementAtOrDefault(place - 1) == MayWorship)
            Session.VelkgetWorshipReward($"{place}", Show, null);
        else
            Hint(Local("WorshipFail"));

        void Show(VelkWorshipResp reply)
        {
            if (!reply.success)
                return;
            MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged);
            crossPvpInfo.worshipStaus = reply.worshStatus;
            Hint(Local("WorshipSuccess", Player.silver - purse));
            VelkloadValue();
        }
    }

    // ---- other windows ----

    private void Open(WindowCall window) => VelkShowWindow(UIController.instance.uiManager?.Object, window, true, null);

    public void OnRankVelkClick(SceneObject sender) => Open(CrossPvpRankVelkUIManager.With(crossPvpInfo.ranks));

    public void OnRewardVelkClick(SceneObject sender)
    {
        if (rewardResp != null)
            Show(rewardResp);
        else
            CrossRealm.Ask<VelkCrossPvpRewardResp>("CheckCrossPvpReward", Show);

        void Show(VelkCrossPvpRewardResp table)
        {
            rewardResp = table;
            // The table is asked for once and then reused, but the player's own title is read at
            // each opening, as it may have changed since.
            Open(CrossPvpRankRewardVelkUIManager.With(table.crossPvpRewardItems, Counters.pvpInfo.official));
        }
    }

    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.CrossPvp, view => ruleObj = view);

    public void OnStoreBtnVelkClick(SceneObject sender) => VelkTransTo(Object, storeVelkUIManager.With("hc"), false, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);
}

/// <summary>The plate that hangs over one of last season's three.</summary>
public sealed class VelkCrossPvpTitle : CachedBehaviour
{
    private Label official = null!,
        nickName = null!;

    protected override void Wake()
    {
        official = Labels[0];
        nickName = Labels[1];
    }

    public void VelkBindValue(VelkCrossRank lord)
    {
        // The text "-1" marks a lord who holds no title.
        official.Text = lord.official == "-1" ? Local("NoRank") : lord.official;
        nickName.Text = CrossRealm.NameOf(lord.zoneNum, lord.nickName);
    }
}
