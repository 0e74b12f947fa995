/*
 * Shows the enemies on three roads and lets the player send one of his own teams against one of
 * them. Take receives each set of teams, draws the map and, if the battle window is open, redraws
 * that too. A click on an enemy sets pos, enemyTeam and the proposed myTeam, from which the battle
 * window, the fight button and the request are all built. RefreshTime lowers the lock times of the
 * enemies, and ShowTime displays the one that concerns the chosen enemy. The server has the last
 * word on a challenge, and its answer leads into the fight, out of the map or back to a redrawn
 * one.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The war's map. The player picks an enemy on one of three roads, and one of his teams there to attack him.</summary>
public sealed class legionwarselectVelkUIManager : WiseSkillDisplayVelkUIManager, ILegionWarFront
{
    private const int Generals = 5,
        EnemiesOfRoad = 3;

    /// <summary>The chosen road.</summary>
    public static int pos;

    private List<VelkLegionWarBattleWuJiangProp> enemyWuJiangs = [],
        wuJiangs = [];
    private List<VelkLegionWarTeamItem> upEnemies = [],
        middleEnemies = [],
        downEnemies = [];
    private List<SceneObject> allDeadObjs = [];
    private Label myFight = null!,
        enemyFight = null!,
        posLabel = null!,
        leaveFightTime = null!;
    private SceneObject battleWindow = null!,
        myFormationObj = null!,
        fightBtnObj = null!;
    private VelkLegionWarTeamList myTeamList = null!;
    private VelkLegionWarTopWindowProp topWindow = null!;
    private ScrollView mapScrollView = null!;

    private VelkLegionInfo legionInfo = new();
    private VelkLegionWarAllTeam allTeam = new();
    private VelkInitLegionWarResp legionWarResp = new();
    /// <summary>
    /// Null when the player has no team on the chosen road. The battle window then shows "nobody"
    /// and offers no fight.
    /// </summary>
    private VelkLegionWarTeam? myTeam;
    private VelkLegionWarTeam enemyTeam = new();

    /// <summary>Counts from the arrival of the teams.</summary>
    private SecondCounter ageing = new();

    public override string VelkgroupName => "legionwarselect";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        hideTopWindow = true;
        // The cells lie one group after another: generals of the enemy from 0, his own from 5, and
        // three enemies for each road from 10, 13 and 16.
        enemyWuJiangs = [.. CellsAt<VelkLegionWarBattleWuJiangProp>(0, Generals)];
        wuJiangs = [.. CellsAt<VelkLegionWarBattleWuJiangProp>(5, Generals)];
        upEnemies = [.. CellsAt<VelkLegionWarTeamItem>(10, EnemiesOfRoad)];
        middleEnemies = [.. CellsAt<VelkLegionWarTeamItem>(13, EnemiesOfRoad)];
        downEnemies = [.. CellsAt<VelkLegionWarTeamItem>(16, EnemiesOfRoad)];
        // VelkBindEnemyTeam finds the marker of a road at its number less one, so the roads must
        // come in ascending order from 1.
        allDeadObjs = [.. WarRoad.All.Select(road => Field<SceneObject>($"cleared{road}"))];
        battleWindow = Field<SceneObject>("battleWindow");
        myFormationObj = Field<SceneObject>("myFormationObj");
        fightBtnObj = Field<SceneObject>("fightBtnObj");
        myTeamList = Field<SceneObject>("myTeamList").Add<VelkLegionWarTeamList>();
        myTeamList.OnDetailVelkClick = VelkClickMyTeam;
        topWindow = Field<SceneObject>("topWindow").Add<VelkLegionWarTopWindowProp>();
        mapScrollView = Field<ScrollView>("mapScrollView");
        // The whole map is in sight; a touch must not let it spring to the top.
        mapScrollView.Restricted = false;
        myFight = Labels[0];
        enemyFight = Labels[1];
        posLabel = Labels[2];
        leaveFightTime = Labels[3];
    }

    public static WindowCall With(VelkLegionInfo legion, VelkLegionWarAllTeam teams, VelkInitLegionWarResp war) =>
        new("ui_win_legionwarselect", [legion, teams, war]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        legionInfo = (VelkLegionInfo)pars[0]!;
        // Stored before Take can run, because drawing the map reads both legions' details from it.
        legionWarResp = (VelkInitLegionWarResp)pars[2]!;
        pos = WarRoad.Middle;
        WithAssets(Open, VelkLegionWarTeamList.Cell);

        void Open()
        {
            Take((VelkLegionWarAllTeam)pars[1]!);
            onFinished();
        }
    }

    public override void VelkDoShowUI()
    {
        var screen = ScaleManager.instance;
        mapScrollView.Panel!.ClipCenter = Vector2.Zero;
        // Makes the visible part of the map as large as the screen in the window's own units. With
        // both rates at 1, a scale of 1 gives 1280 by 720 and a scale of 2 gives 640 by 360.
        mapScrollView.Panel.ClipSize = new Vector2(screen.XRate * 1280, screen.YRate * 720) / screen.Scale;
    }

    public override void VelkDoEnable()
    {
        AudioManager.instance.PlayMainMusic();
        StartAnew(RefreshTime(), nameof(RefreshTime));
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public override void VelkDeActive() => Stop(nameof(RefreshTime));

    // ---- the map ----

    private void Take(VelkLegionWarAllTeam teams)
    {
        // Old and new teams are paired by player and formation name together, since one player may
        // have several teams in the war.
        teams.myTeams = allTeam.myTeams.Renewed(teams.myTeams, KeyOf);
        teams.enemyTeams = allTeam.enemyTeams.Renewed(teams.enemyTeams, KeyOf);
        allTeam = teams;
        // The new teams bring their own lock times, so counting begins again from here.
        ageing = new();
        VelkLoadValue();
        if (battleWindow.ActiveSelf)
            VelkBindBattleDetail();

        static (string, string) KeyOf(VelkLegionWarTeam team) => (team.playerId, team.formationName);
    }

    /// <summary>His comrades fight too, and so do the enemies.</summary>
    public override void AfterDealings() => VelkReloadValue();

    public void VelkReloadValue() =>
        Session.Send(
            "RefreshLegionDetail",
            new VelkLegionWarReq { legionId = legionInfo.id },
            (VelkRefreshLegionDetailResp reply) =>
            {
                // Without teams there is no map left to draw, so the window closes and the war's
                // main window refreshes itself.
                if (reply.allTeam == null)
                {
                    OnCloseBtnVelkClick(Object);
                    return;
                }
                // The details are brought up to date before Take, which draws the top window and
                // the cleared roads from them.
                legionWarResp.myLegionDetail.UpdateLegionDetail(reply.myLegionDetail);
                legionWarResp.enemyLegionDetail?.UpdateLegionDetail(reply.enemyLegionDetail);
                Take(reply.allTeam);
            }
        );

    public void VelkLoadValue()
    {
        topWindow.BindValue(legionWarResp);
        VelkBindEnemyTeam(upEnemies, WarRoad.Top);
        VelkBindEnemyTeam(middleEnemies, WarRoad.Middle);
        VelkBindEnemyTeam(downEnemies, WarRoad.Bottom);
    }

    private static List<VelkLegionWarTeam> Living(List<VelkLegionWarTeam> teams, int road) =>
        teams.FindAll(team => team.pos == road && !team.AllDead);

    private void VelkBindEnemyTeam(List<VelkLegionWarTeamItem> cells, int road)
    {
        // The cells show at most three living enemies, as Zip ends with the shorter list, while
        // the label counts them all. Five living fill three cells and read as five; one living
        // leaves two cells hidden.
        var enemies = Living(allTeam.enemyTeams, road);
        foreach (var (place, cell) in cells.Index())
            cell.Object.ActiveSelf = place < enemies.Count;
        foreach (var (cell, team) in cells.Zip(enemies))
            cell.VelkBindValue(team, VelkClickEnemyTeam);
        Field<Label>($"foes{road}").Text = Local("war_foesLeft", enemies.Count);
        Field<Label>($"ready{road}").Text = Local("war_teamsReady", Living(allTeam.myTeams, road).Count);

        // A road without enemies counts as cleared once the legion has attacked there; one that
        // was empty from the start gets no marker.
        bool isCleared = enemies.Count == 0 && legionWarResp.myLegionDetail.At(road).totalAttackCount >= 1;
        // The marker still holds the former state here, so the effect plays when the road becomes
        // cleared and not at each redraw. Setting the marker first would silence it.
        if (isCleared && !allDeadObjs[road - 1].ActiveSelf)
            Effects[road - 1].Play();
        allDeadObjs[road - 1].ActiveSelf = isCleared;
    }

    private IEnumerator RefreshTime()
    {
        while (true)
        {
            // Time is taken from living enemies that cannot be chosen yet; the others have no lock
            // to wait for.
            if (ageing.Take() is > 0 and var passed)
                foreach (var team in allTeam.enemyTeams.Where(team => !team.AllDead && !team.CanSelect))
                    team.leaveFightTime -= passed;
            yield return null;
        }
    }

    public void OnSituationBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, legionWarSituationVelkUIManager.With(legionInfo), true, null);

    public void OnCloseBtnVelkClick(SceneObject sender) =>
        VelkReturnBack(Object, () => WithCurrent<ILegionWarScreen>(war => war.VelkRefreshValue()));

    // ---- team against team ----

    public void VelkClickEnemyTeam(VelkLegionWarTeam team)
    {
        pos = team.pos;
        enemyTeam = team;
        battleWindow.ActiveSelf = true;
        // False sorts before true, so the living come first and the strongest of them leads.
        // Living teams of 700 and 900 and a fallen one of 1000 give 900, 700, 1000, and 900 is
        // proposed. If all have fallen, a fallen one is proposed and the fight button stays
        // disabled.
        var mine = allTeam
            .myTeams.Where(own => own.pos == pos)
            .OrderBy(own => own.AllDead)
            .ThenByDescending(own => own.Fight)
            .ToList();
        myTeamList.UpdateList(mine, 0, false);
        myTeam = mine.FirstOrDefault();
        if (myTeam != null)
            myTeamList.VelkCheckedValue = myTeam;
        VelkBindBattleDetail();
    }

    public void VelkClickMyTeam(VelkLegionWarTeam team)
    {
        // A fallen team cannot be chosen, and the earlier choice remains.
        if (team.AllDead)
            return;
        myTeam = team;
        myTeamList.VelkCheckedValue = team;
        VelkBindBattleDetail();
    }

    private void VelkBindBattleDetail()
    {
        posLabel.Text = Local($"legionwar_pos_{pos}");
        // A running countdown may belong to the enemy shown before. It is ended and its text
        // cleared, and a new one starts below if this enemy is locked.
        Stop(nameof(ShowTime));
        leaveFightTime.Text = "";
        myFormationObj.ActiveSelf = myTeam != null;
        Field<SceneObject>("nobody").ActiveSelf = myTeam == null;
        PaintFightBtn();
        if (myTeam != null)
        {
            ShowTeam(myTeam, wuJiangs, myFight);
            if (enemyTeam is { AllDead: false, CanSelect: false })
                Start(ShowTime(), nameof(ShowTime));
        }
        ShowTeam(enemyTeam, enemyWuJiangs, enemyFight);
        // The skills of an enemy whose generals are hidden are withheld as well, as they would
        // give away part of what the cells conceal.
        VelkInitWiseSkillData(
            myTeam?.wiseskillDatas,
            enemyTeam.showWuJiang ? enemyTeam.wiseskillDatas : null,
            VelkWiseskillDesPanelOffset.LegionWar
        );
    }

    private static void ShowTeam(VelkLegionWarTeam team, List<VelkLegionWarBattleWuJiangProp> cells, Label power)
    {
        // A team with fewer than five generals passes null to the remaining cells, so that they
        // too are bound anew and keep nothing of the team shown before.
        foreach (var (place, cell) in cells.Index())
            cell.BindValue(team.wuJiangs.ElementAtOrDefault(place), team.showWuJiang);
        float factor = WiseSkillVelkUIManager.GetWiseskillDataFightAddCoefficient(team.wiseskillDatas);
        // The skills multiply the strength and the fraction is cut off: 1001 with a factor of 1.5
        // shows 1501. A hidden team shows a placeholder in place of the number.
        power.Text = team.showWuJiang ? $"{(int)(team.Fight * factor)}" : VelkLegionWarTeamItem.Unknown;
    }

    private void PaintFightBtn() =>
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            fightBtnObj,
            myTeam is { AllDead: false } && enemyTeam.CanSelect,
            myTeam != null
        );

    private IEnumerator ShowTime()
    {
        // Reads the enemy from the field on each turn and leaves the counting to RefreshTime. When
        // the lock ends, the button has to be painted again, for nothing else redraws it at that
        // moment.
        while (!enemyTeam.CanSelect)
        {
            string left = Durations.Minutes(enemyTeam.leaveFightTime);
            leaveFightTime.Text = Local("legionwar_leavefighttime", enemyTeam.attackNickName, left);
            yield return Wait.Seconds(1);
        }
        leaveFightTime.Text = "";
        PaintFightBtn();
    }

    public void OnBattleWindowCloseVelkClick(SceneObject sender)
    {
        battleWindow.ActiveSelf = false;
        Stop(nameof(ShowTime));
    }

    public void OnShadowVelkClick(SceneObject sender) => OnBattleWindowCloseVelkClick(sender);

    // ---- the challenge ----

    public void OnTiaoZhanVelkClick(SceneObject sender)
    {
        // Needs a chosen team of his own. A fallen team is refused before a locked enemy, and in
        // both cases nothing is sent.
        if (myTeam!.AllDead)
            Refuse(VelkStartLegionWarStatus.AllDead);
        else if (!enemyTeam.CanSelect)
            Refuse(VelkStartLegionWarStatus.Locked);
        else
        {
            // Closed before the request goes out, so a refusal that brings new teams redraws the
            // map alone.
            battleWindow.ActiveSelf = false;
            Session.Send("StartLegionWar", VelkgetStartLegionWarReq(), (Action<VelkStartLegionWarResp>)TakeAnswer);
        }
    }

    private static void Refuse(int status) => Hint(Local($"legionwar_startLegionWarStatus{status}"));

    /// <summary>
    /// Names the enemy by the same pair of player and formation that pairs the teams in Take. Used
    /// for the challenge and again for the fight, so both chosen teams must stay the same in
    /// between.
    /// </summary>
    private VelkStartLegionWarReq VelkgetStartLegionWarReq() =>
        new()
        {
            legionId = legionInfo.id,
            myFormationName = myTeam!.formationName,
            enemyPlayerId = enemyTeam.playerId,
            enemyFormationName = enemyTeam.formationName,
        };

    private void TakeAnswer(VelkStartLegionWarResp reply)
    {
        if (reply.status == VelkStartLegionWarStatus.Success)
            IntoBattle.Behind(this, () => EnterFight(reply.levelInfo));
        else if (reply.status == VelkStartLegionWarStatus.WrongDate)
        {
            // On a wrong date the map itself is out of place, so the window closes after the hint;
            // other refusals keep it open.
            Refuse(reply.status);
            OnCloseBtnVelkClick(Object);
        }
        else
        {
            Refuse(reply.status);
            // If the reply brings no teams, the present ones are taken again, which still redraws
            // the map.
            Take(reply.allTeam ?? allTeam);
        }
    }

    private void EnterFight(LevelInfo? level)
    {
        var enemy = new Opponent(enemyTeam.playerId, enemyTeam.nickName, enemyTeam.headTexture);
        var fight = new LegionWarFight(level, enemy, VelkgetStartLegionWarReq());
        VelkShowWindowWithOthersHide(UIController.instance.uiManager?.Object, BattleTempVelkUIManager.With(fight), true, null);
    }
}
