/*
 * Draws the card of one round of the legion war with one of three faces: coming, running or ended.
 * VelkBindValue finds the round's schedule and picks the face by its step. The running face also
 * shows the dates of the three steps and the state of registration or matching, and starts
 * CountDown, which rewrites the time left every second and calls OnNextPhase when the step is
 * over.
 */
using System.Collections;
using System.Globalization;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.WarWords;

namespace Banners.Client;

/// <summary>The card of one round: still to come, running or over. The running one tells when its step has ended.</summary>
public sealed class VelkLegionWarRoundProp : CachedBehaviour
{
    public const int EndedHeight = 135;
    private const int ComingHeight = 60,
        RunningHeight = 415;

    // The card binds these by name.
    public SceneObject notStartObj = null!,
        startObj = null!,
        endObj = null!,
        stepMark = null!,
        outlook = null!;
    public Sprite end_seal = null!;
    public Label notStart_round = null!,
        notStart_time = null!,
        start_round = null!,
        start_time = null!,
        start_register_step = null!,
        start_register_time = null!,
        start_register_leaveTime = null!,
        start_prepare_step = null!,
        start_prepare_time = null!,
        start_prepare_enemyLegionName = null!,
        start_prepare_tips = null!,
        start_prepare_attackTeams = null!,
        start_prepare_leaveTime = null!,
        start_fight_time = null!,
        start_fight_leaveTime = null!,
        start_enemyTips = null!,
        end_round = null!,
        end_time = null!,
        end_reslut = null!,
        end_enemyName = null!;

    /// <summary>Of the step; the window keeps it up to date.</summary>
    public long leaveTime { get; set; }
    /// <summary>
    /// Set by ShowFace to suit the face shown; a card without a schedule keeps its last value.
    /// </summary>
    public int Height { get; private set; }

    protected override void Wake() => TakeFields();

    /// <param name="round">The card's place, from 0.</param>
    public void VelkBindValue(int round, VelkInitLegionWarResp val, Action OnNextPhase)
    {
        // An earlier countdown would go on writing into the labels and call its old OnNextPhase,
        // so it is stopped before anything else, even if the card ends up hidden.
        Stop(nameof(CountDown));
        // Places count from 0 and rounds from 1: the card at place 0 shows round 1. A round
        // without a schedule hides its card.
        var schedule = val.schedule!.schedules.Find(schedule => schedule.round == round + 1);
        Object.ActiveSelf = schedule != null;
        if (schedule == null)
            return;
        if (schedule.step == VelkLegionWarStep.End)
            VelkBindEndValue(schedule);
        else if (schedule.step == VelkLegionWarStep.NotStart)
            BindNotStartValue(schedule);
        else
            BindStartValue(schedule, val, OnNextPhase);
    }

    /// <summary>
    /// Reads the text independently of the player's culture and passes month and day to the local
    /// format: the fifth of March gives month_3 and 5. Text that is no date throws.
    /// </summary>
    public static string GetDateFormat(string text)
    {
        var date = DateTime.Parse(text, CultureInfo.InvariantCulture);
        return Local("legionwar_timeformat", Local($"month_{date.Month}"), date.Day);
    }

    /// <summary>
    /// Shows one face and hides the other two, then fills the round and date labels that belong to
    /// it.
    /// </summary>
    private void ShowFace(SceneObject face, int height, Label round, Label time, VelkLegionWarSchedule schedule)
    {
        foreach (var other in (SceneObject[])[notStartObj, startObj, endObj])
            other.ActiveSelf = other == face;
        Height = height;
        round.Text = Round(schedule.round);
        time.Text = GetDateFormat(schedule.startTimeStr);
    }

    private void BindNotStartValue(VelkLegionWarSchedule schedule) =>
        ShowFace(notStartObj, ComingHeight, notStart_round, notStart_time, schedule);

    private void VelkBindEndValue(VelkLegionWarSchedule schedule)
    {
        ShowFace(endObj, EndedHeight, end_round, end_time, schedule);
        bool hadEnemy = schedule is not { zone: "", legionName: "" };
        // Who is left without an enemy wins, so a round with neither is one that the legion did not enter.
        bool tookPart = schedule.win || hadEnemy;
        end_reslut.Text = tookPart
            ? Local("legionwar_end", Local(schedule.win ? "pvprecordwin" : "pvprecordlose"))
            : Local("war_satOut");
        end_enemyName.Text = hadEnemy ? WarWords.Legion(schedule.zone, schedule.legionName) : "";
        // The seal tells of a win or a loss, so it is hidden for a round that was sat out.
        end_seal.Object.ActiveSelf = tookPart;
        end_seal.Name = Seal(schedule.win);
    }

    private void BindStartValue(VelkLegionWarSchedule schedule, VelkInitLegionWarResp info, Action OnNextPhase)
    {
        ShowFace(startObj, RunningHeight, start_round, start_time, schedule);
        start_register_time.Text = DateOf(VelkLegionWarStep.Register);
        start_prepare_time.Text = DateOf(VelkLegionWarStep.Prepare);
        start_fight_time.Text = DateOf(VelkLegionWarStep.Fight);
        // Steps count from 1 and the marks from 0, so at step 2 the second mark is lit and the
        // others are dark.
        foreach (var (index, mark) in stepMark.Children.Index())
            mark.ActiveSelf = index + 1 == info.step;

        // A card lives through all steps of its round, so it keeps no word of an earlier one.
        start_prepare_enemyLegionName.Text = start_enemyTips.Text = start_prepare_tips.Text = start_prepare_attackTeams.Text = "";
        start_register_leaveTime.Text = start_prepare_leaveTime.Text = start_fight_leaveTime.Text = "";
        // Once registration is over its label tells whether the legion is in. During registration
        // CountDown writes the time there instead.
        if (info.step != VelkLegionWarStep.Register)
            start_register_leaveTime.Text = Local(
                info.registered ? "legionwar_registeredEndTip_registed" : "legionwar_registeredEndTip_unRegister"
            );
        // The outlook gives way to the details of the match only for a registered legion that is
        // preparing or fighting.
        outlook.ActiveSelf = info is not { registered: true, step: VelkLegionWarStep.Prepare or VelkLegionWarStep.Fight };
        if (!outlook.ActiveSelf)
            ShowPreparation(info);
        // On an inactive card nothing counts down and OnNextPhase is not called; it has to be
        // bound again once active.
        if (Object.Active)
            Start(CountDown(info, OnNextPhase), nameof(CountDown));

        // First throws when a step has no entry, so stepTimes must hold Register, Prepare and
        // Fight.
        string DateOf(int step) => GetDateFormat(info.schedule!.stepTimes.First(time => time.step == step).startTimeStr);
    }

    /// <summary>
    /// Tells three cases apart: an enemy is known, matching is over without one, which is a bye, or
    /// matching still goes on. During the fight step a bye gets no tip, as there is nothing to have
    /// prepared for.
    /// </summary>
    private void ShowPreparation(VelkInitLegionWarResp info)
    {
        bool isPreparing = info.step == VelkLegionWarStep.Prepare;
        bool hasBye = info is { matched: true, enemyLegionDetail: null };
        if (isPreparing || !hasBye)
            start_prepare_tips.Text = Local(isPreparing ? "legionwar_preparing" : "legionwar_prepared");
        if (info.enemyLegionDetail is { } enemy)
        {
            start_enemyTips.Text = Local("legionwar_enemyTips");
            start_prepare_enemyLegionName.Text = enemy.legionName;
            start_prepare_attackTeams.Text = Local("legionwar_assignedTeamsCount", info.myLegionDetail.allAttackTeamCount);
        }
        else if (hasBye)
        {
            start_enemyTips.Text = Local("legionwar_DnotFindEnemyLegionTip");
            start_prepare_enemyLegionName.Text = Local("legionwar_DnotFindEnemyLegion");
        }
        else
            start_enemyTips.Text = Local("legionwar_matching");
    }

    /// <summary>
    /// Does not lower the time itself: the loop ends when the schedule's leaveTime, aged elsewhere,
    /// reaches 0, while the text comes from the card's own leaveTime. If the schedule's is 0 from
    /// the start, OnNextPhase is called without any time being written.
    /// </summary>
    private IEnumerator CountDown(VelkInitLegionWarResp info, Action OnNextPhase)
    {
        while (info.schedule!.leaveTime > 0)
        {
            string time = Durations.InWords("legionwar_leaveTime", leaveTime);
            // While leaveRegisterTime is above 0 registration has not opened yet, so that is told
            // instead of the time left.
            if (info.step == VelkLegionWarStep.Register)
                start_register_leaveTime.Text = info.schedule.leaveRegisterTime > 0 ? Local("legionwar_register_notStart") : time;
            else if (info.step == VelkLegionWarStep.Prepare)
                start_prepare_leaveTime.Text = time;
            else if (info.step == VelkLegionWarStep.Fight)
                start_fight_leaveTime.Text = time;
            yield return Wait.Seconds(1);
        }
        OnNextPhase();
    }
}
