/*
 * Keeps the melee's season and the player's record, and redraws the screen from that one record.
 * Opening requests the season, loads the cells and bubbles, then shows tabs, limits and values; a
 * later refresh brings a new record or a whole new season and ends in the same VelkBindValue. From
 * there the labels are filled, a bout or its result is shown, and VelkCheckMatchStatus sets the
 * panels and countdowns. Widgets exist only after VelkInitOther, and the season's limits only
 * after the first reply. Countdowns are started and stopped by name.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The ground of the Heroes' Melee. This file loads the season and draws its record; the countdowns, the bout, the stage and
/// the daily box have files of their own.
/// </summary>
public sealed partial class MeleePvpVelkUIManager : WiseSkillDisplayVelkUIManager, IMeleeHall
{
    /// <summary>Of the record's status; the three behind it all mean that the bout is over.</summary>
    private const int InBout = 2,
        FirstOver = 3,
        LastOver = 5;

    private Label leaveCount = null!,
        nextRecoverTime = null!,
        totalWinCount = null!,
        todayBattleCount = null!,
        winCount = null!,
        getAllScore = null!,
        getAllPower = null!,
        fightCount = null!,
        leaveTime = null!,
        gradeUpExp = null!,
        nextJoinTime = null!,
        wujiangcount = null!;
    private SceneObject matchObj = null!,
        roundObj = null!,
        recoverObj = null!,
        resultObj = null!,
        gradeUpObj = null!,
        nextJoinTimeObj = null!;
    private Sprite gradeIcon = null!,
        rewardIcon = null!,
        beforeIcon = null!,
        nextIcon = null!,
        thumbScore = null!,
        thumbBattleCount = null!;
    private Button matchButton = null!,
        fightButton = null!,
        changeButton = null!;
    private UI3DFX gradeupFx = null!,
        todayRewardFx = null!;
    private VelkMeleeFormationLimitList limitList = null!;
    /// <summary>
    /// Both stay null until their view exists and is handed over: KeepTabBar sets PVPBottomViewObj,
    /// and the callback in OnRuleVelkClick sets ruleObj.
    /// </summary>
    private SceneObject? ruleObj,
        PVPBottomViewObj;

    /// <summary>
    /// Replaced whole by each season reply, so a part taken from it earlier goes stale.
    /// </summary>
    private VelkInitMeleePvpInfo initMeleePvpInfo = new();

    /// <summary>The countdowns lower its times in place.</summary>
    public VelkMeleePvpInfo currentMeleePvpInfo { get; private set; } = new();

    public override string VelkgroupName => "MeleePvp";

    /// <summary>
    /// Read through the season on each use, so a reloaded season brings its own limits without a
    /// second copy to update.
    /// </summary>
    private VelkMeleePvpMode Mode => initMeleePvpInfo.meleePvpMode!;

    /// <summary>
    /// Ties the fields to the window's widgets by position, so the indices must follow the order of
    /// the window's own lists. The rows of generals begin at object 2 and the opponent's card is
    /// object 7, which leaves room for five rows.
    /// </summary>
    public override void VelkInitOther()
    {
        base.VelkInitOther();
        ShowShadow = false;
        hideTopWindow = true;

        leaveCount = Labels[0];
        nextRecoverTime = Labels[1];
        totalWinCount = Labels[2];
        todayBattleCount = Labels[3];
        winCount = Labels[4];
        getAllScore = Labels[5];
        getAllPower = Labels[6];
        fightCount = Labels[7];
        leaveTime = Labels[8];
        gradeUpExp = Labels[9];
        nextJoinTime = Labels[10];
        wujiangcount = Labels[11];

        matchObj = Objects[0];
        roundObj = Objects[1];
        generalRows = [.. CellsAt<VelkPVPOpponentWuJiangItem>(2, Places)];
        opponentCard = Objects[7].Add<VelkPVPOponentItem>();
        recoverObj = Objects[8];
        resultObj = Objects[9];
        gradeUpObj = Objects[10];
        dailyBox = Objects[11].Add<VelkMeleeDailyRewardProp>();
        nextJoinTimeObj = Objects[12];
        limitList = Objects[13].Add<VelkMeleeFormationLimitList>();

        gradeIcon = Sprites[0];
        rewardIcon = Sprites[1];
        beforeIcon = Sprites[2];
        nextIcon = Sprites[3];
        thumbScore = Sprites[4];
        thumbBattleCount = Sprites[5];

        matchButton = Buttons[0];
        fightButton = Buttons[1];
        changeButton = Buttons[2];
        gradeupFx = Effects[0];
        todayRewardFx = Effects[1];
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        MeleeRequests.Send<VelkInitMeleePvpInfo>("InitMeleePvp", LoadAssets);

        void LoadAssets(VelkInitMeleePvpInfo season)
        {
            // Stored before the assets are loaded, because Show reads the limits from it through
            // Mode.
            initMeleePvpInfo = season;
            TakeRecord(season.meleePvpInfo!);
            List<string> assets = [VelkMeleeFormationLimitList.Cell, LeftBubble, RightBubble];
            VelkCheckAssets(assets);
            ObjectCache.instance.CacheAssets(false, sceneGroupName, null, () => Act(Show), assets);
        }

        void Show()
        {
            // The window may have been closed while the reply or the assets were on their way.
            if (Closed)
                return;
            onFinished();
            VelkPVPBottomView.VelkShow(Object, EPVPType.Melee, KeepTabBar);
            limitList.Show(Mode);
            VelkBindValue();
        }
    }

    /// <summary>
    /// The bar may arrive after VelkBindValue has set the panels, which skips a bar that is still
    /// null. So its visibility is set here once more, hidden during a bout.
    /// </summary>
    private void KeepTabBar(SceneObject bar)
    {
        PVPBottomViewObj = bar;
        bar.ActiveSelf = !IsInBout;
    }

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        MakeCamera();
        // The name given with each countdown is the key by which Stop ends it in
        // VelkCheckMatchStatus, so the two must agree.
        StartAnew(RefreshTime(), nameof(RefreshTime));
        StartAnew(NextJoinShowTime(), nameof(NextJoinShowTime));
        StartAnew(NextRecoverShowTime(), nameof(NextRecoverShowTime));
        StartAnew(FightShowTime(), nameof(FightShowTime));
    }

    /// <summary>
    /// Undoes VelkDoEnable: the countdowns end and the 3D objects are given back, and the next
    /// enabling starts the countdowns afresh.
    /// </summary>
    public override void VelkDeActive()
    {
        base.VelkDeActive();
        StopAll();
        VelkRecycle3DObj();
    }

    /// <summary>A new day has emptied the daily box, and may have brought another season.</summary>
    public override void VelkAfterReloadValue() => ReloadSeason(ShowSeason);

    // ---- the record ----

    public void VelkRefreshMeleePVP() =>
        MeleeRequests.Send<VelkMeleePvpInfo>(
            "RefreshMeleePVP",
            record =>
            {
                // Must be worked out before TakeRecord, since VelkisTimeInvalid judges the record
                // still held. With an old startTime of 30 and a new one of 0 with endTime 600, the
                // season has just opened and this is true. After TakeRecord both halves would
                // judge the same record and it could never be true.
                bool hasOpened = !VelkisTimeInvalid() && record is { startTime: <= 0, endTime: >= 0 };
                TakeRecord(record);
                VelkBindValue();
                // Another season has other limits.
                if (hasOpened)
                    ReloadSeason(ShowSeason);
            }
        );

    /// <summary>
    /// Stores the season before calling back, so the callback reads the new one. The player's
    /// record is left alone: ShowSeason takes it from the season, while OnRewardVelkClick only
    /// needs the rewards.
    /// </summary>
    private void ReloadSeason(Action then) =>
        MeleeRequests.Send<VelkInitMeleePvpInfo>(
            "InitMeleePvp",
            season =>
            {
                initMeleePvpInfo = season;
                then();
            }
        );

    private void ShowSeason()
    {
        TakeRecord(initMeleePvpInfo.meleePvpInfo!);
        limitList.Show(Mode);
        VelkBindValue();
    }

    private void TakeRecord(VelkMeleePvpInfo record)
    {
        currentMeleePvpInfo = record;
        // Renewed together with the record. Setting currentMeleePvpInfo alone, as
        // VelkLoadMeleePvpInfo does, leaves ageing as it was.
        ageing = new();
    }

    /// <summary>True while the season is open.</summary>
    public bool VelkisTimeInvalid() => currentMeleePvpInfo is { startTime: <= 0, endTime: >= 0 };

    /// <summary>
    /// The status counts only within an open season: status 2 with a startTime of 5 is no bout.
    /// </summary>
    private bool IsInBout => VelkisTimeInvalid() && currentMeleePvpInfo.status == InBout;

    public static string VelkGetGradeIcon(int grade) => ResTableFullNameWrapper.GetItem("pvp_melee", $"{grade}", "icon");

    // ---- drawing ----

    public void VelkBindValue()
    {
        var record = currentMeleePvpInfo;
        VelkLoadMeleePvpInfo(record);
        // Status 2 draws the opponents and keeps them in opponent; 3 to 5 show the result. Other
        // statuses, and a closed season, draw neither.
        if (IsInBout)
            VelkShowOpponents(opponent = record.oppPlayerInfo);
        else if (VelkisTimeInvalid() && record.status is >= FirstOver and <= LastOver)
            VelkShowAllEndReward();
        // The flag stays up in the record until the player dismisses the panel, so a redraw before
        // that shows the promotion again.
        if (record.isGradeUp)
            StartAnew(GradeuP(), nameof(GradeuP));
        VelkCheckMatchStatus();
    }

    public void VelkLoadMeleePvpInfo(VelkMeleePvpInfo record)
    {
        currentMeleePvpInfo = record;
        leaveCount.Text = Local("MeleeLeaveCount", record.leaveCount, record.totalCount);
        totalWinCount.Text = Local("meleerankWinCount", record.totalWinCount);
        wujiangcount.Text = Local("meleePVP_RuleTodayCount", Mode.wuJiangCount);
        fightCount.Text = Local("meleeBattleCount", record.battleCount);
        // Only the tint of the first sprite changes here: with 1 of 3 changes used the condition
        // is true, with 3 of 3 it is false.
        changeButton.Object.GetBelow<Sprite>()[0].Color = Tints.Of(record.refreshCount < record.CanRefreshCount);
        gradeIcon.Name = VelkGetGradeIcon(record.grade);
        Field<Label>("gradeName").Text = GradeName(record.grade);
        // The score is not capped, so 120 of 100 reads as such beside a full bar. The day's
        // battles below are capped: 7 of 5 reads 5/5.
        ShowProgress(gradeUpExp, thumbScore, record.score, record.nextGradeScore);
        ShowProgress(
            todayBattleCount,
            thumbBattleCount,
            Math.Min(record.todayBattleCount, record.todayNeedCount),
            record.todayNeedCount
        );
        VelkLoadTodayReward();
    }

    internal static string GradeName(int grade) => ResTableFullNameWrapper.GetItem("pvp_melee", $"{grade}", "title");

    private static void ShowProgress(Label label, Sprite bar, int done, int needed)
    {
        label.Text = $"{done}/{needed}";
        // The cast keeps the fraction: 3 of 4 gives 0.75, where whole numbers would give 0. When
        // nothing is needed, 0 of 0 takes the other branch and fills the bar without dividing by
        // zero.
        bar.FillAmount = done < needed ? (float)done / needed : 1;
    }

    /// <summary>Sets the panels for a closed season, for an open one, or for a bout.</summary>
    public void VelkCheckMatchStatus()
    {
        // Panels depend on two questions, whether the season is open and whether a bout is on; a
        // closed season can have no bout, because IsInBout asks for an open one.
        bool isOpen = VelkisTimeInvalid();
        roundObj.ActiveSelf = IsInBout;
        matchObj.ActiveSelf = !IsInBout;
        // Null until the tab bar has loaded; KeepTabBar then applies the same rule.
        PVPBottomViewObj?.ActiveSelf = !IsInBout;
        nextJoinTimeObj.ActiveSelf = !isOpen;
        // In an open season exactly one of this and entriesFull shows: 2 entries of 5 show the
        // recovery, 5 of 5 the full sign. A closed season hides both.
        recoverObj.ActiveSelf = isOpen && LacksEntries;
        Field<SceneObject>("entriesFull").ActiveSelf = isOpen && !LacksEntries;
        AllowMatch(isOpen && currentMeleePvpInfo.leaveCount > 0);
        // Outside a bout nobody is left to speak, so the talk is stopped before the generals are
        // cleared away.
        if (!IsInBout)
        {
            Stop(nameof(RandomSay));
            VelkClearWuJiangs();
        }

        // A closed season has neither entries to recover nor a fight to wait for, so only the
        // countdown to the next opening is started. The return keeps the two others from being
        // started again below.
        if (!isOpen)
        {
            Stop(nameof(NextRecoverShowTime));
            Stop(nameof(FightShowTime));
            StartAnew(NextJoinShowTime(), nameof(NextJoinShowTime));
            return;
        }
        // A time of zero or less means there is nothing to count down, even if entries are
        // missing.
        if (LacksEntries && currentMeleePvpInfo.nextRecoverTime > 0)
            StartAnew(NextRecoverShowTime(), nameof(NextRecoverShowTime));
        if (currentMeleePvpInfo.leaveFightTime > 0)
            StartAnew(FightShowTime(), nameof(FightShowTime));
    }

    private bool LacksEntries => currentMeleePvpInfo.leaveCount < currentMeleePvpInfo.totalCount;

    private void AllowMatch(bool isAllowed) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(matchButton, isAllowed, forceEnabled: false);

    /// <summary>
    /// Adds up power and score over all the fights, lost ones included, while the line of wins
    /// stays blank without a victory. An empty list leaves the panel as it is, which is why
    /// OnResultSureVelkClick empties it: later redraws then find nothing to tell.
    /// </summary>
    public void VelkShowAllEndReward()
    {
        var fights = currentMeleePvpInfo.fightRecords;
        if (fights.Count == 0)
            return;
        int wins = fights.Count(fight => fight.isWin);
        resultObj.ActiveSelf = true;
        getAllPower.Text = $"{fights.Sum(fight => fight.power)}";
        getAllScore.Text = $"{fights.Sum(fight => fight.score)}";
        winCount.Text = wins > 0 ? Local("MeleeAllResult", wins) : "";
    }

    private IEnumerator GradeuP()
    {
        gradeUpObj.ActiveSelf = true;
        gradeupFx.Play();
        // The former grade is taken to be the one just below, so a record at grade 4 shows 3
        // turning into 4.
        beforeIcon.Name = VelkGetGradeIcon(currentMeleePvpInfo.grade - 1);
        nextIcon.Name = VelkGetGradeIcon(currentMeleePvpInfo.grade);
        Field<Label>("newGradeName").Text = GradeName(currentMeleePvpInfo.grade);
        yield return null;
    }

    // ---- what the player does ----

    public void OnResultSureVelkClick(SceneObject sender)
    {
        resultObj.ActiveSelf = false;
        // Or the next drawing of this record would tell it again.
        currentMeleePvpInfo.fightRecords.Clear();
    }

    public void OnupgradeStretchVelkClick(SceneObject sender)
    {
        gradeupFx.Stop();
        // Lowers the record's flag along with the panel; otherwise the next VelkBindValue would
        // start GradeuP again.
        gradeUpObj.ActiveSelf = currentMeleePvpInfo.isGradeUp = false;
    }

    /// <summary>
    /// The window is built only when the ranking arrives, so it gets the record and last season's
    /// figures as they stand at that moment.
    /// </summary>
    public void OnRankbtnVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            MeleeRequests.Send<VelkMeleeRankResp>(
                "MeleeRank",
                ranking =>
                    show(
                        MeleePvpRankVelkUIManager.With(
                            ranking.rankList,
                            currentMeleePvpInfo,
                            initMeleePvpInfo.lastSeasonInfo,
                            initMeleePvpInfo.lastRankList,
                            () => Act(VelkShowScene)
                        )
                    )
            )
        );

    public void OnRewardVelkClick(SceneObject sender)
    {
        // An empty list is asked for once more. Open then runs whatever the reply holds, so a
        // season without rewards opens an empty window and does not ask in a loop.
        if (initMeleePvpInfo.seasonRewardItems.Count > 0)
            Open();
        else
            ReloadSeason(Open);

        void Open() =>
            VelkShowWindow(
                Object,
                MeleePvpRankRewardVelkUIManager.With(
                    initMeleePvpInfo.seasonRewardItems,
                    currentMeleePvpInfo.grade,
                    initMeleePvpInfo.maxGrade
                ),
                true,
                null
            );
    }

    // The window's copy has stood still while the player typed: only its words count.
    public void OnFightDecVelkClick(SceneObject sender) =>
        VelkShowWindow(
            Object,
            MeleedecVelkUIManager.With(currentMeleePvpInfo, edited => currentMeleePvpInfo.declaration = edited.declaration),
            true,
            null
        );

    /// <summary>
    /// The view is kept in ruleObj and passed in again at the next click.
    /// </summary>
    public void OnRuleVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.MellePvp, view => ruleObj = view);

    public void OnStoreBtnVelkClick(SceneObject sender) => VelkTransTo(Object, storeVelkUIManager.With("jf"), true, null);

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);
}
