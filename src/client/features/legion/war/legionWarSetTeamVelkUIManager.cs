/*
 * Lets the player arrange his teams on the three roads and sends the result as one request. All
 * edits go to the teams in curAllTeamsInfo, and VelkloadValue redraws the open road from it after
 * each change. Editing takes two steps: VelkChangeTeam remembers the team and opens the editor,
 * and VelkChangeFormation later writes the result back into it. Back closes the window and passes
 * the request to the caller's callback, whereas the check button sends it directly and stays open.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The player's teams for the war, road by road. However he leaves the window, they are saved.</summary>
public sealed class legionWarSetTeamVelkUIManager : WarTeamScreen
{
    private VelkLegionWarAllFormation info = new();
    private int legionID,
        pageIndex;
    private VelkLegionWarAllTeamManager curAllTeamsInfo = null!;
    private UIPageTable pageTable = null!;
    private VelkAssignTeamList assignList = null!;
    private Label curPosLegionTeamCount = null!,
        curPosMyTeamCount = null!;
    /// <summary>
    /// Carries the team from VelkChangeTeam to VelkChangeFormation, as the editor's result does not
    /// say which team it belongs to.
    /// </summary>
    private VelkUnAssignTeamFormation currentUnAssignTeamFormation = new();
    private Action<VelkLegionWarChangeFormationReq> ChangeFormation = null!;

    private List<VelkUnAssignTeamFormation> Teams => curAllTeamsInfo.myUnAssignTeam;

    public override string VelkgroupName => "LegionWarSetTeam";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
        curPosLegionTeamCount = Labels[0];
        curPosMyTeamCount = Labels[1];
        assignList = Objects[0].Add<VelkAssignTeamList>();
        assignList.OnBtnVelkClick = VelkDelTeam;
        // A filled place and an empty one both lead to the editor; VelkChangeTeam tells them
        // apart.
        assignList.OnDetailVelkClick = assignList.VelkOnEmptyAction = VelkChangeTeam;
        assignList.VelkOnChangeAssignAction_1 = VelkDoAssignTopBtn;
        assignList.VelkOnChangeAssignAction_2 = VelkDoAssignBottomBtn;
    }

    public static WindowCall With(
        VelkLegionWarAllFormation teams,
        int legion,
        int road,
        Action<VelkLegionWarChangeFormationReq>? onChanged
    ) => new("ui_win_legionWarSetTeam", [teams, legion, road, onChanged]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        info = (VelkLegionWarAllFormation)pars[0]!;
        legionID = int.Parse($"{pars[1]}");
        pageIndex = (int)pars[2]!;
        ChangeFormation = (Action<VelkLegionWarChangeFormationReq>)pars[3]!;
        curAllTeamsInfo = new(info);
        WithAssets(Open, VelkAssignTeamList.Cell);

        void Open()
        {
            // The cell's prefab is loaded by now. The page is filled through VelkOnPageChanged, so
            // doOnShow has to be set earlier, as VelkInitOther does.
            pageTable.Init();
            pageTable.Check(pageIndex);
            onFinished();
        }
    }

    private void VelkOnPageChanged(int index, SceneObject? page)
    {
        pageIndex = index;
        VelkloadValue();
    }

    public void VelkloadValue()
    {
        // An index without a list of legion teams leaves the previous view untouched.
        if (curAllTeamsInfo.LegionTeamsOn(pageIndex) is not { } legionTeams)
            return;
        assignList.UpdateList(curAllTeamsInfo.MyTeamsOn(pageIndex), 0, false);
        curPosLegionTeamCount.Text = $"{legionTeams.Count}";
        curPosMyTeamCount.Text = $"{curAllTeamsInfo.SavedOn(pageIndex)}";
    }

    // ---- moving and deleting ----

    public void VelkDoAssignTopBtn(VelkUnAssignTeamFormation team) => Move(team, VelkAssignTeamItem.UpperRoadFrom(pageIndex));

    /// <summary>
    /// The target depends on the open page: from Top it is Middle, from Middle or Top's neighbour
    /// below, Bottom, it is Bottom or Middle.
    /// </summary>
    public void VelkDoAssignBottomBtn(VelkUnAssignTeamFormation team) => Move(team, VelkAssignTeamItem.LowerRoadFrom(pageIndex));

    private void Move(VelkUnAssignTeamFormation team, int to)
    {
        // An empty place has no road and cannot be sent anywhere, so the player only gets a hint.
        if (team.pos == WarRoad.None)
        {
            Hint(Local("legionwar_myTeamsCountIsZeroTips"));
            return;
        }
        team.pos = to;
        var left = curAllTeamsInfo.LegionTeamsOn(pageIndex)!;
        if (to == WarRoad.Middle && left.Find(other => other.nickName == team.name) is { } namesake)
            left.Remove(namesake);
        VelkDoAssignTeam(team);
    }

    public void VelkDoAssignTeam(VelkUnAssignTeamFormation team)
    {
        // Teams are matched by name; if none has it, nothing is assigned and only the view is
        // redrawn.
        Teams.Find(own => own.name == team.name)?.pos = team.pos;
        VelkloadValue();
    }

    public void VelkDelTeam(VelkUnAssignTeamFormation team)
    {
        // The team is removed only from this window's data; the deletion goes out with the next
        // request, which no longer contains it.
        if (Teams.Find(own => own.name == team.name) is { } own)
            Teams.Remove(own);
        VelkloadValue();
    }

    // ---- creating and editing ----

    public void OnAddBtnVelkClick(SceneObject sender) => VelkChangeTeam(new());

    public void VelkChangeTeam(VelkUnAssignTeamFormation team)
    {
        // A new team gets the open road before the editor appears, as the formation is derived
        // from it. It joins Teams only after saving.
        if (team.pos == WarRoad.None || team.name == null)
            team.pos = pageIndex;
        currentUnAssignTeamFormation = team;
        // The team's own formation is left out of the others, since its wise skills would
        // otherwise be barred from the very team that uses them.
        Edit(
            curAllTeamsInfo.GetFormationFromAssignFormation(team).formation,
            curAllTeamsInfo.GetFormations().Where(other => other.formation.name != team.name),
            name => VelkIsUsedWujiang(team, name),
            VelkChangeFormation
        );
    }

    /// <summary>
    /// A general is taken if another team on any road has him. The edited team is the one that
    /// matches in both pos and name, so its own generals stay available.
    /// </summary>
    public bool VelkIsUsedWujiang(VelkUnAssignTeamFormation team, string name) =>
        Teams.Exists(other =>
            (other.pos != team.pos || other.name != team.name) && other.wujiangs.Exists(general => general.name == name)
        );

    public void VelkChangeFormation(object?[] result)
    {
        var team = currentUnAssignTeamFormation;
        var edited = curAllTeamsInfo.GetFormationFromAssignFormation(team);
        TakeResult(edited.formation, result);
        // The result is copied into the existing object instead of replacing it, so an entry in
        // Teams is updated in place.
        team.copyFrom(curAllTeamsInfo.GetUnAssignTeamsInMyFormation(edited));
        assignList.VelkUpdateValue(team);
        // An edited team is already listed; only a new one is added, which keeps a second save
        // from entering it twice.
        if (!Teams.Contains(team))
            Teams.Add(team);
        // The redraw waits until the editor has closed.
        CloseEditor(VelkloadValue);
    }

    // ---- sending ----

    public VelkLegionWarChangeFormationReq VelkGetReq() =>
        new() { legionId = legionID, formations = curAllTeamsInfo.GetFormations() };

    /// <summary>
    /// The request is built in the callback, after the window has gone back, and covers all roads,
    /// not just the open page.
    /// </summary>
    protected override void Back() => VelkReturnBack(Object, () => ChangeFormation(VelkGetReq()));

    public void OnSureBtnVelkClick(SceneObject sender) => Back();

    public void OnCheckBtnVelkClick(SceneObject sender) =>
        Ask(
            ChangeTeams,
            VelkGetReq(),
            (VelkLegionWarChangeFormationResp reply) =>
            {
                // Any other status keeps the player's edits and does not open the legion's teams.
                if (reply.status != VelkLegionWarChangeFormationStatus.Success)
                    return;
                // The reply replaces the local data, so this window and the next both show the
                // teams as they were accepted.
                curAllTeamsInfo = new(reply.allFormation!);
                VelkloadValue();
                VelkShowWindow(Object, LegionWarMemberTeamVelkUIManager.With(pageIndex, curAllTeamsInfo), true, null);
            }
        );
}
