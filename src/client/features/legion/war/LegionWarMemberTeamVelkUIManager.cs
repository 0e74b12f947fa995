/*
 * Lists the legion's teams road by road, with the tabs numbered as the roads are. Once the cell
 * has loaded, Open checks the tab of the road passed to With, and each change of page fetches that
 * road's teams from the manager, sorts them and fills the list.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Every team that the legion has on a road, the strongest first.</summary>
public sealed class LegionWarMemberTeamVelkUIManager : LegionPopup
{
    private VelkLegionWarAllTeamManager info = null!;
    private VelkLegionWarMemberTeamList teamList = null!;
    private List<VelkLegionWarMemberFormation> allTeams = [];
    private UIPageTable pageTable = null!;
    private int pageIndex;

    public override string VelkgroupName => "LegionWarMemberTeam";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        teamList = Objects[0].Add<VelkLegionWarMemberTeamList>();
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageChanged;
    }

    public static WindowCall With(int road, VelkLegionWarAllTeamManager teams) =>
        new("ui_win_legionWarMemberTeam", [road, teams]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        pageIndex = (int)pars[0]!;
        info = (VelkLegionWarAllTeamManager)pars[1]!;
        WithAssets(Open, VelkLegionWarMemberTeamList.Cell);

        void Open()
        {
            pageTable.Init();
            pageTable.Check(pageIndex);
            onFinished();
        }
    }

    private void VelkOnPageChanged(int index, SceneObject? page)
    {
        // An index that is no road gives null, and the teams shown before stay.
        allTeams = info.LegionTeamsOn(index) ?? allTeams;
        VelkLoadValue();
    }

    public void VelkLoadValue()
    {
        teamList.UpdateList(Sort(allTeams), 0, false);
        Field<SceneObject>("nothing").ActiveSelf = allTeams.Count == 0;
    }

    /// <summary>
    /// Sorts the given list in place, so the manager's own road list is reordered too. Comparing b
    /// with a puts 900 before 700; equal powers may come in either order.
    /// </summary>
    public static List<VelkLegionWarMemberFormation> Sort(List<VelkLegionWarMemberFormation> teams)
    {
        teams.Sort((a, b) => VelkLegionWarMemberTeamItem.Power(b).CompareTo(VelkLegionWarMemberTeamItem.Power(a)));
        return teams;
    }
}
