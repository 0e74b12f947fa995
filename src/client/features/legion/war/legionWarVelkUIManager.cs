/*
 * Runs the war's main window from the state the server last sent. Take stores that state and
 * restarts the clocks, and VelkLoadValue draws it, choosing by the war's step what the main button
 * shows and whether it is enabled. RefreshTime lowers the countdowns in every frame, while the
 * slower routines read them and ask for a new state when one runs out. A press on the main button
 * is sorted by the same step into registering, posting teams or opening the map. Take must come
 * before any drawing, since the drawing methods read the fields it fills.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The hub of the legion war: its rounds, the two legions, and one button that does what the present step asks for.</summary>
public sealed partial class legionWarVelkUIManager : WarTeamScreen, ILegionWarScreen
{
    private const int FirstCard = 6,
        Cards = 8,
        TopOfCards = 188;

    private VelkLegionInfo legionInfo = new();
    private VelkSelfInfo selfInfo = new();
    /// <summary>
    /// Starts with an empty schedule so that Schedule can be read before the first state arrives.
    /// </summary>
    private VelkInitLegionWarResp myLegionWarInfo = new() { schedule = new() };
    private VelkLegionWarAllFormation allFormationCache = new();

    private SceneObject mutilBtnObj = null!,
        recordBtnObj = null!,
        allRoundObj = null!,
        teamObj = null!;
    private SceneObject? ruleObj;
    private Label mutilFuncitonLbl = null!,
        titleRound = null!;
    private List<VelkLegionWarRoundProp> rounds = [];
    private VelkLegionWarTopWindowProp topWindow = null!;

    // Both count from the arrival of the war's state.
    private SecondCounter ageing = new();
    /// <summary>
    /// Time until the opponents are drawn; zero when there is nothing to wait for, and then
    /// RefreshPaint is not started.
    /// </summary>
    private long matchingLeft;

    private VelkLegionWarScheduleResp Schedule => myLegionWarInfo.schedule!;
    private VelkLegionWarReq Request => new() { legionId = legionInfo.id };
    /// <summary>
    /// Being matched is not enough: a legion left over in the draw is matched too, but has no enemy
    /// detail.
    /// </summary>
    private bool HasEnemy => myLegionWarInfo is { matched: true, enemyLegionDetail: not null };
    private bool MayRegister => selfInfo.memberType != VelkMemberType.DUTY_SOLDIER && !myLegionWarInfo.registered;

    public override string VelkgroupName => "LegionWar";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        TakeRoads();
        // Eight cards from 6 take the objects 6 to 13, so the single objects below begin at 14. A
        // change to either constant shifts them.
        rounds = [.. CellsAt<VelkLegionWarRoundProp>(FirstCard, Cards)];
        topWindow = Objects[14].Add<VelkLegionWarTopWindowProp>();
        mutilBtnObj = Objects[15];
        recordBtnObj = Objects[16];
        allRoundObj = Objects[17];
        teamObj = Objects[18];
        mutilFuncitonLbl = Labels[0];
        titleRound = Labels[1];
    }

    public static WindowCall With(VelkLegionInfo legion, VelkSelfInfo membership, VelkInitLegionWarResp war) =>
        new("ui_win_legionWar", [legion, membership, war]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        ChangeTeamAction = VelkChangeFormation;
        WithAssets(Open, VelkUnAssignTeamList.Cell);

        void Open()
        {
            legionInfo = (VelkLegionInfo)pars[0]!;
            selfInfo = (VelkSelfInfo)pars[1]!;
            // Take comes first because it fills allFormationCache, from which the copies and the
            // grouping by road are made.
            Take((VelkInitLegionWarResp)pars[2]!);
            CopyMyTeams();
            curAllTeamsInfo = new(allFormationCache);
            VelkLoadValue();
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        ScrollToPresentRound();
    }

    /// <summary>A fight has hidden the window, and with that ended its routines.</summary>
    public override void VelkDoEnable()
    {
        StartClocks();
        VelkLoadValue();
    }

    public override void AfterDealings() => VelkRefreshValue();

    /// <summary>
    /// Replaces the whole state by a fresh one. The expired countdowns, the round cards and the map
    /// on its closing all come through here.
    /// </summary>
    public void VelkRefreshValue() =>
        Ask(
            "InitLegionWar",
            Request,
            (VelkInitLegionWarResp war) =>
            {
                Take(war);
                VelkLoadValue();
                if (!IsNews)
                    ScrollToPresentRound();
            }
        );

    private void Take(VelkInitLegionWarResp war)
    {
        myLegionWarInfo = war;
        allFormationCache = war.allFormation!;
        // Flag, name and level are filled in from the legion info with which the window was
        // opened, so they keep those values through later refreshes.
        war.myLegionDetail.icon = legionInfo.flag;
        war.myLegionDetail.legionName = legionInfo.name;
        war.myLegionDetail.level = legionInfo.level;
        // The new state brings its own countdowns, so the counter must start at zero; time
        // gathered before its arrival would otherwise be taken off them as well.
        ageing = new();
        // The wait counts for a registered legion that has no opponent yet during preparation. In
        // other cases zero keeps RefreshPaint from asking the server.
        matchingLeft = war is { step: VelkLegionWarStep.Prepare, registered: true, matched: false } ? war.matchTime : 0;
        StartClocks();
    }

    // ---- drawing ----

    private void ScrollToPresentRound()
    {
        // Three ended rounds move the calendar by three times EndedHeight, which brings the first
        // round not yet ended to the top.
        int ended = Schedule.schedules.Count(round => round.step == VelkLegionWarStep.End);
        allRoundObj.LocalPosition = new(0, VelkLegionWarRoundProp.EndedHeight * ended, 0);
        // Late in the season there is room for the last result above it.
        Field<ScrollView>("calendar").RestrictWithinBounds(instant: true);
    }

    public void VelkLoadValue()
    {
        BindRounds();
        // Takes the first round between registration and fight, both included. Between rounds
        // there is none, and the title stays blank.
        var present = Schedule.schedules.Find(round =>
            round.step is >= VelkLegionWarStep.Register and <= VelkLegionWarStep.Fight
        );
        titleRound.Text = present == null ? "" : WarWords.Round(present.round);
        // Both button countdowns end before the step is examined, or one from an earlier step
        // would go on writing over the new label. The method for the step starts its own again if
        // time is left.
        Stop(nameof(RegisterShowTime));
        Stop(nameof(FightShowTime));
        if (myLegionWarInfo.step == VelkLegionWarStep.Register)
            ShowRegistration();
        else if (myLegionWarInfo.step == VelkLegionWarStep.Prepare)
            ShowPreparation();
        else if (myLegionWarInfo.step == VelkLegionWarStep.Fight)
            ShowFighting();
        // Asked after the branches above, because they decide whether the teams are visible. Hosts
        // and teams share the place, so one hides the other.
        if (teamObj.ActiveSelf)
            ShowMyTeams();
        Field<SceneObject>("hosts").ActiveSelf = !teamObj.ActiveSelf;
        // Nobody comes to meet a legion that was left over.
        Field<SceneObject>("rival").ActiveSelf =
            myLegionWarInfo is not { registered: true, matched: true, enemyLegionDetail: null };
        // The advice is chosen by the first arm that fits. The two for registration must stay
        // ahead of the one for an absent legion, or a legion that can still register would be told
        // that it takes no part.
        ShowAdvice();
        topWindow.BindValue(myLegionWarInfo);
    }

    private void BindRounds()
    {
        // Cards hang downwards, each by the height of the one before: with heights of 60 and 40
        // the first three stand at 188, 128 and 88.
        int y = TopOfCards;
        foreach (var (place, card) in rounds.Index())
        {
            card.leaveTime = Schedule.leaveTime;
            card.VelkBindValue(place, myLegionWarInfo, VelkRefreshValue);
            card.Object.LocalPosition = new(0, y, 0);
            y -= card.Height;
        }
    }

    private static void Enable(SceneObject button, bool enable, bool forced = false) =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(button, enable, forced);

    private void ShowRegistration()
    {
        teamObj.ActiveSelf = false;
        Enable(recordBtnObj, false);
        // While the wait lasts the button shows it and is disabled; at zero or below the offer is
        // made at once.
        if (Schedule.leaveRegisterTime > 0)
            StartAnew(RegisterShowTime(), nameof(RegisterShowTime));
        else
            OfferRegistration();
    }

    private void OfferRegistration()
    {
        mutilFuncitonLbl.Text = Local(myLegionWarInfo.registered ? "legionwar_registered" : "legionwar_register");
        // Grey for a plain soldier and for a legion already registered. The label changes with the
        // registration alone, so a soldier of an unregistered legion still reads the invitation.
        Enable(mutilBtnObj, MayRegister, forced: true);
    }

    private void ShowPreparation()
    {
        teamObj.ActiveSelf = myLegionWarInfo.registered;
        mutilFuncitonLbl.Text = Local("legionwar_setTeam");
        Enable(mutilBtnObj, myLegionWarInfo.registered);
        Enable(recordBtnObj, false);
    }

    private void ShowFighting()
    {
        teamObj.ActiveSelf = false;
        // The countdown is for those who will be able to fight. Without an enemy or the right to
        // fight, OfferFight runs at once and leaves the fight button grey.
        if (HasEnemy && myLegionWarInfo.canFight && Schedule.leaveFightTime > 0)
            StartAnew(FightShowTime(), nameof(FightShowTime));
        else
            OfferFight();
    }

    private void OfferFight()
    {
        mutilFuncitonLbl.Text = Local("leigonwar_fight");
        Enable(mutilBtnObj, HasEnemy && myLegionWarInfo.canFight);
        // The record does not depend on canFight: a member without a team in the war can still
        // read it.
        Enable(recordBtnObj, HasEnemy && myLegionWarInfo.registered);
    }

    /// <summary>One line on what there is to do, or why the button is grey.</summary>
    private void ShowAdvice() =>
        Field<Label>("advice").Text = myLegionWarInfo switch
        {
            { step: VelkLegionWarStep.Register, registered: true } => Local("war_adviceRegistered"),
            { step: VelkLegionWarStep.Register } => Local(MayRegister ? "war_adviceRegister" : "war_adviceSoldier"),
            { registered: false } => Local("war_adviceAbsent"),
            { step: VelkLegionWarStep.Prepare } => Local("war_advicePrepare"),
            { enemyLegionDetail: null } => Local("legionwar_DnotFindEnemyLegionTip"),
            { canFight: false } => Local("war_adviceNoTeam"),
            _ => Local("war_adviceFight"),
        };

    // ---- time ----

    private void StartClocks()
    {
        // Called for each new state and when the window is enabled again, as its routines have
        // ended by then. RefreshPaint is stopped first, since the new state may have no wait at
        // all.
        StartAnew(RefreshTime(), nameof(RefreshTime));
        Stop(nameof(RefreshPaint));
        if (matchingLeft > 0)
            StartAnew(RefreshPaint(), nameof(RefreshPaint));
    }

    /// <summary>
    /// The one place where the countdowns are lowered. The routines that wait a second at a time
    /// read the result and must not subtract anything themselves.
    /// </summary>
    private IEnumerator RefreshTime()
    {
        while (true)
        {
            long passed = ageing.Take();
            if (myLegionWarInfo.step == VelkLegionWarStep.Fight)
                Age(ref Schedule.leaveFightTime, passed);
            if (myLegionWarInfo.step == VelkLegionWarStep.Register)
                Age(ref Schedule.leaveRegisterTime, passed);
            Age(ref Schedule.leaveTime, passed);
            Age(ref matchingLeft, passed);
            // The cards hold a plain number, which does not follow the schedule, so it is handed
            // to them again in each frame.
            rounds.ForEach(card => card.leaveTime = Schedule.leaveTime);
            // Every frame: with two waits of a second side by side, the shown clock would skip now and then.
            yield return null;
        }

        // A countdown may end below zero and then rests: with 2 left and 5 passed it becomes -3
        // and stays there. Readers must therefore test for "greater than zero" and not for zero.
        static void Age(ref long countdown, long passed) => countdown -= countdown > 0 ? passed : 0;
    }

    private IEnumerator RefreshPaint()
    {
        while (matchingLeft > 0)
            yield return Wait.Seconds(1);
        // The draw should be due now. If the reply still shows no opponent but a new matchTime,
        // Take starts the wait again.
        VelkRefreshValue();
    }

    private IEnumerator RegisterShowTime() => CountOnButton(() => Schedule.leaveRegisterTime, OfferRegistration);

    private IEnumerator FightShowTime() => CountOnButton(() => Schedule.leaveFightTime, OfferFight);

    /// <summary>
    /// Takes a function because the value keeps falling while the routine waits, and an iterator
    /// cannot have a ref parameter.
    /// </summary>
    private IEnumerator CountOnButton(Func<long> countdown, Action offer)
    {
        Enable(mutilBtnObj, false);
        Enable(recordBtnObj, false);
        while (countdown() > 0)
        {
            mutilFuncitonLbl.Text = Durations.Hours(countdown());
            yield return Wait.Seconds(1);
        }
        // The offer comes before the request, so the button can be used while the reply is still
        // on its way.
        offer();
        VelkRefreshValue();
    }

    // ---- buttons ----

    public void OnmutilFunctionBtnVelkClick(SceneObject sender) => CheckFormation();

    /// <summary>
    /// A step other than these three does nothing. The fight first asks for the teams, and OpenMap
    /// decides with the reply whether there is a map to show.
    /// </summary>
    private void CheckFormation()
    {
        if (myLegionWarInfo.step == VelkLegionWarStep.Register)
            Register();
        else if (myLegionWarInfo.step == VelkLegionWarStep.Prepare)
            OpenSetTeam(WarRoad.Top);
        else if (myLegionWarInfo.step == VelkLegionWarStep.Fight)
            Ask("LegionWarGetBattleTeam", Request, (Action<VelkLegionWarAllTeam>)OpenMap);
    }

    private void Register()
    {
        if (selfInfo.memberType == VelkMemberType.DUTY_SOLDIER)
            Hint(Local("legionwar_register_1"));
        else if (myLegionWarInfo.registered)
            Hint(Local("legionwar_register_3"));
        else
            Ask("LegionWarRegister", Request, (VelkLegionWarRegisterResp reply) => TakeRegistration(reply.status));
    }

    private void TakeRegistration(int status)
    {
        // The status is part of the text's key, so a number outside the known range gives an empty
        // hint instead of a key without a text.
        bool isKnown = status is >= VelkLegionWarRegisterStatus.Success and <= VelkLegionWarRegisterStatus.Registered;
        Hint(isKnown ? Local($"legionwar_register_{status}") : "");
        // Registered counts like Success: the legion is in the war either way, even if a comrade
        // was quicker.
        if (status is not (VelkLegionWarRegisterStatus.Success or VelkLegionWarRegisterStatus.Registered))
            return;
        // Button and advice are corrected here by hand, because no new state is requested after
        // registering.
        myLegionWarInfo.registered = true;
        mutilFuncitonLbl.Text = Local("legionwar_registered");
        Enable(mutilBtnObj, false, forced: true);
        ShowAdvice();
    }

    private void OpenMap(VelkLegionWarAllTeam teams)
    {
        // TrueForAll is also true for an empty list, so a legion without any enemy teams gets the
        // same hint as one whose enemies have all fallen.
        if (teams.enemyTeams.TrueForAll(team => team.AllDead))
            Hint(Local("legionwar_enemyteamalldead"));
        else
            VelkShowWindow(Object, legionwarselectVelkUIManager.With(legionInfo, teams, myLegionWarInfo), true, null);
    }

    /// <summary>
    /// The ranking window opens from inside the reply, since its call needs the ranking as an
    /// argument.
    /// </summary>
    public void OnRankBtnVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            Session.Send(
                "LegionWarRank",
                new ServerAccept(),
                (VelkLegionWarRankResp ranking) => show(LegionWarRankVelkUIManager.With(ranking, legionInfo, myLegionWarInfo))
            )
        );

    public void OnWarRecordBtnVelkClick(SceneObject sender) =>
        VelkShowAnswer(show =>
            Session.Send(
                "LegionWarFightRecord",
                Request,
                (VelkLegionWarFightRecordResp records) => show(legionWarBattleRecordVelkUIManager.With(records, myLegionWarInfo))
            )
        );

    /// <summary>
    /// The view that comes back is kept and passed in again on the next click.
    /// </summary>
    public void OnruleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Object, ruleObj, VelkERuleType.LegionWar, view => ruleObj = view);
}
