/*
 * Draws the player's teams on the three roads and turns every change to them into one request that
 * carries his full list of formations. A button stores its road in index, the editor hands back a
 * result, and the new list goes through Save to VelkChangeFormation. An accepted reply replaces
 * allFormationCache and curAllTeamsInfo and then redraws the window; a refused one shows a hint
 * and leaves both as they were. Who is free to be posted is worked out from allFormationCache.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The three roads on which the player posts his teams while the legion prepares.
public sealed partial class legionWarVelkUIManager
{
    /// <summary>With so many of his teams on a road, its beacon burns.</summary>
    private const int TeamsForBeacon = 4;

    private VelkUnAssignTeamList upTeams = null!,
        middleTeams = null!,
        bottomTeams = null!;
    private SceneObject upBtn = null!,
        middleBtn = null!,
        bottomBtn = null!;
    private UI3DFX upFX = null!,
        middleFX = null!,
        bottomFX = null!;

    /// <summary>
    /// The formations grouped by road, as ShowRoad reads them. Built when the window opens and
    /// again from the reply to an accepted change.
    /// </summary>
    public VelkLegionWarAllTeamManager curAllTeamsInfo = null!;
    /// <summary>
    /// Copies of the player's formations, so that VelkDoUnAssignTeam can take a team off its road
    /// here without altering allFormationCache.
    /// </summary>
    public readonly List<VelkLegionWarFormation> myTeams = [];
    private VelkLegionWarFormation curFormation = new();
    private Action<VelkLegionWarChangeFormationReq>? ChangeTeamAction;

    /// <summary>The road to which a team is added.</summary>
    public int index;

    /// <summary>
    /// Objects 0 to 2 hold the lists and 3 to 5 the buttons, both in the order top, middle, bottom;
    /// the round cards follow from 6.
    /// </summary>
    private void TakeRoads()
    {
        upTeams = TakeList(0);
        middleTeams = TakeList(1);
        bottomTeams = TakeList(2);
        upBtn = Objects[3];
        middleBtn = Objects[4];
        bottomBtn = Objects[5];
        upBtn.Get<OnClickWrapper>()!.onClick = OnAddUpTeamBtnVelkClick;
        middleBtn.Get<OnClickWrapper>()!.onClick = OnAddMiddleTeamBtnVelkClick;
        bottomBtn.Get<OnClickWrapper>()!.onClick = OnAddBottomTeamBtnVelkClick;
        upFX = Effects[0];
        middleFX = Effects[1];
        bottomFX = Effects[2];

        VelkUnAssignTeamList TakeList(int position)
        {
            var list = Objects[position].Add<VelkUnAssignTeamList>();
            list.OnDetailVelkClick = OnDetialVelkClick;
            return list;
        }
    }

    private void CopyMyTeams()
    {
        foreach (var team in allFormationCache.myformations)
        {
            var copy = new VelkLegionWarFormation();
            copy.CopyFrom(team);
            myTeams.Add(copy);
        }
    }

    private void ShowMyTeams()
    {
        ShowRoad(WarRoad.Top, upTeams, upFX);
        ShowRoad(WarRoad.Middle, middleTeams, middleFX);
        ShowRoad(WarRoad.Bottom, bottomTeams, bottomFX);
    }

    /// <summary>
    /// The road's number is also part of the control names, so a road needs its own "vacant" and
    /// "posted" controls in the window. Three teams leave the beacon out, a fourth lights it.
    /// </summary>
    private void ShowRoad(int pos, VelkUnAssignTeamList list, UI3DFX beacon)
    {
        var teams = curAllTeamsInfo.MyTeamsOn(pos);
        list.UpdateList(teams, 0, false);
        Field<SceneObject>($"vacant{pos}").ActiveSelf = teams.Count == 0;
        // This number comes from the legion's detail and not from the list above, so it need not
        // equal the count of the player's own teams.
        Field<Label>($"posted{pos}").Text = Local("war_posted", myLegionWarInfo.myLegionDetail.At(pos).totalAttackCount);
        if (teams.Count >= TeamsForBeacon)
            beacon.Play();
        else
            beacon.Stop();
    }

    public void OnDetialVelkClick(VelkUnAssignTeamFormation team) => OpenSetTeam(team.pos);

    private void OpenSetTeam(int pos) =>
        VelkShowWindow(
            Object,
            legionWarSetTeamVelkUIManager.With(allFormationCache, legionInfo.id, pos, ChangeTeamAction),
            true,
            null
        );

    // ---- who is free ----

    private List<VelkLegionWarFormation> TeamsBesides(VelkLegionWarFormation? team) =>
        allFormationCache.myformations.FindAll(other => other.pos != team?.pos || other.formation.name != team.formation.name);

    /// <summary>
    /// A general is taken if a formation other than the excluded one contains him. The exclusion
    /// compares road and formation name together, so a team being edited does not block its own
    /// generals. With null the comparison of roads is true for each formation, and none is left
    /// out.
    /// </summary>
    public bool VelkIsUsedWujiang(VelkLegionWarFormation? excluded, string name) =>
        TeamsBesides(excluded).Exists(team => team.formation.wuJiangs.Contains(name));

    private void Edit(VelkLegionWarFormation? team, Action<object?[]> onSave) =>
        Edit(team?.formation ?? new(), TeamsBesides(team), name => VelkIsUsedWujiang(team, name), onSave);

    // ---- adding ----

    public void OnAddUpTeamBtnVelkClick(SceneObject sender) => AddTo(WarRoad.Top, sender);

    public void OnAddMiddleTeamBtnVelkClick(SceneObject sender) => AddTo(WarRoad.Middle, sender);

    public void OnAddBottomTeamBtnVelkClick(SceneObject sender) => AddTo(WarRoad.Bottom, sender);

    /// <summary>
    /// The road has to be stored before the editor opens, because VelkAddFormation reads it when
    /// the editor returns its result.
    /// </summary>
    private void AddTo(int pos, SceneObject sender)
    {
        index = pos;
        OnAddTeamBtnVelkClick(sender);
    }

    public void OnAddTeamBtnVelkClick(SceneObject sender) => Edit(null, VelkAddFormation);

    public void VelkAddFormation(object?[] result)
    {
        // FindAll gives a new list, so the insertion below leaves allFormationCache untouched
        // until the server has agreed.
        var teams = TeamsBesides(null);
        var added = new VelkLegionWarFormation { pos = index is WarRoad.Top or WarRoad.Middle ? index : WarRoad.Bottom };
        TakeResult(added.formation, result);
        // If one of the generals already serves in another team, the new team is left out, and the
        // request then repeats the present teams.
        if (!added.formation.wuJiangs.Exists(name => VelkIsUsedWujiang(null, name)))
            teams.Insert(0, added);
        CloseEditor(() => Save(teams));
    }

    // ---- saving ----

    private void Save(List<VelkLegionWarFormation> teams) =>
        VelkChangeFormation(new() { legionId = legionInfo.id, formations = teams });

    /// <summary>
    /// Also handed to the team window as ChangeTeamAction. The request holds the whole list, so a
    /// team missing from it is a team given up.
    /// </summary>
    public void VelkChangeFormation(VelkLegionWarChangeFormationReq request) =>
        Ask(
            ChangeTeams,
            request,
            (VelkLegionWarChangeFormationResp reply) =>
            {
                if (reply.status != VelkLegionWarChangeFormationStatus.Success)
                {
                    Hint(Local($"legionwar_ChangeFormationStatus{reply.status}"));
                    return;
                }
                myLegionWarInfo.myLegionDetail.UpdateLegionDetail(reply.myLegionDetail);
                // Must precede UpdateFormation, whose redraw reads the roads from curAllTeamsInfo.
                curAllTeamsInfo = new(reply.allFormation!);
                UpdateFormation(reply.allFormation!);
            }
        );

    public void UpdateFormation(VelkLegionWarAllFormation formations)
    {
        allFormationCache = formations;
        VelkLoadValue();
    }

    // ---- one team at a time; no control of this window offers these ----

    public void VelkDoSetTeam(VelkLegionWarFormation team)
    {
        curFormation = team;
        Edit(team, DoAssignTeam);
    }

    public void DoAssignTeam(object?[] result)
    {
        if (curAllTeamsInfo.LegionTeamsOn(index) is { } teams && teams.Find(team => team.nickName == "") is { } nameless)
            teams.Remove(nameless);
        VelkLoadValue();
    }

    public void VelkSetFormation(object?[] result)
    {
        // The others are collected before TakeResult touches curFormation, because the exclusion
        // depends on its present road and name.
        var others = TeamsBesides(curFormation);
        TakeResult(curFormation.formation, result);
        CloseEditor(() => Save([curFormation, .. others]));
    }

    public void VelkDoRemoveTeam(VelkLegionWarFormation team)
    {
        curFormation = team;
        ConfirmLoss(Local("legionwar_isRemoveFormtion"), VelkRemoveFormation);
    }

    public void VelkRemoveFormation() => Save(TeamsBesides(curFormation));

    public void VelkDoUnAssignTeam(VelkLegionWarMemberFormation team)
    {
        // The team is recognised by its first general, so the formations searched must have at
        // least one. The change stays in memory; no request is sent.
        myTeams.Find(own => own.formation.wuJiangs[0] == team.wuJiangs[0].name)?.pos = WarRoad.None;
        curAllTeamsInfo.LegionTeamsOn(index)?.Remove(team);
        VelkLoadValue();
    }
}
