using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The three teams of one side. The player's own can be swapped and edited here, in the very records that it was given; an
/// opponent keeps the more of his secret the better his rank is.
/// </summary>
public sealed class VelkWangZheBaseWindow : CachedBehaviour
{
    public const int TeamCount = 3;

    /// <summary>The rank of somebody who hides nothing.</summary>
    public const int NoRank = -1;

    private Sprite? formationBtnSprite;
    private List<VelkWangZheOneFormation> formations = [];
    private List<VelkFormation> oneFormations = [];
    private List<WuJiangBase>? list;
    private string changingIndex = "";
    private Action? onRefresh;
    private bool changed;
    private VelkWangZheOneFormation? currentCheckFormation;

    /// <summary>Stays true from the first swap or edit on.</summary>
    public bool VelkFormationChanged => changed;

    private static UIController Windows => UIController.instance;

    protected override void Wake()
    {
        formationBtnSprite = Sprites.Find(0);
        formations = [.. CellsAt<VelkWangZheOneFormation>(0, TeamCount)];
    }

    public void BindOwn(List<VelkFormation> teams, Action refresh) =>
        VelkBindValue(teams, Session.VelkGetAllWuJiangs(), refresh, NoRank, isBasic: false);

    public void BindOpponent(List<VelkFormation> teams, List<WuJiangBase> generals, int rank) =>
        VelkBindValue(teams, generals, null, rank, isBasic: true);

    /// <param name="teams">Are sorted by their names.</param>
    public void VelkBindValue(List<VelkFormation> teams, List<WuJiangBase> generals, Action? refresh, int rank, bool isBasic)
    {
        oneFormations = teams;
        list = generals;
        onRefresh = refresh;
        teams.Sort(VelkSort<VelkFormation>.By(static (a, b) => string.CompareOrdinal(a.name, b.name)));
        formationBtnSprite?.Name = "ui_com_jiaohuanduiwu";

        int shown = KingSecrets.TeamsShown(rank);
        foreach (var (i, cell) in formations.Index())
            cell.VelkBindValue(
                WithGenerals(teams.ElementAtOrDefault(i) ?? new()),
                OnChangeTeamVelkClick,
                OnFormationVelkClick,
                i < shown,
                isBasic
            );
    }

    private VelkFormationEx WithGenerals(VelkFormation team) => new() { formation = team, wuJiangs = list };

    /// <summary>The first click marks a team, and one on another team lets the two change places.</summary>
    public void OnChangeTeamVelkClick(VelkFormation team, VelkWangZheOneFormation cell)
    {
        if (currentCheckFormation is not { VelkIsChecked: true } marked || marked == cell)
        {
            cell.VelkIsChecked = !cell.VelkIsChecked;
            currentCheckFormation = cell;
            return;
        }
        (marked.VelkFormation.name, team.name) = (team.name, marked.VelkFormation.name);
        formations.ForEach(static each => each.VelkIsChecked = false);
        currentCheckFormation = null;
        changed = true;
        onRefresh?.Invoke();
        PopIn.Begin(marked.Object, 0);
        PopIn.Begin(cell.Object, 0);
        SaveOnMainScreen();
    }

    public void OnFormationVelkClick(VelkFormation team, VelkWangZheOneFormation cell)
    {
        changingIndex = team.name;
        var others = oneFormations.FindAll(other => other.name != team.name);
        pveformationVelkUIManager.OtherFormationWiseSkillId.AddRange(others.SelectMany(other => other.wiseSkillIds));
        Predicate<WuJiangBase> isFree = general => general.isWuJiang && !others.Exists(other => other.IsBattled(general.name));
        Windows.ShowWindow(
            Windows.uiManager?.Object,
            pveformationVelkUIManager.With(team, VelkonFormationChecked, Local("sure"), isFree),
            true,
            null
        );
    }

    /// <param name="pars">The names of the generals, the ids of the wise skills, and their records.</param>
    public void VelkonFormationChecked(object?[] pars)
    {
        changed = true;
        if (oneFormations.Find(each => each.name == changingIndex) is { } team)
        {
            team.wuJiangs = (List<string>)pars[0]!;
            team.wiseSkillIds = (List<string>)pars[1]!;
            team.wiseSkillDatas = (List<VelkWiseSkillData>)pars[2]!;
        }
        onRefresh?.Invoke();
        Windows.ReturnBack(Windows.uiManager?.Object, SaveOnMainScreen);
    }

    // Every other window sends its teams along with its challenge.
    private static void SaveOnMainScreen() => (Windows.uiManager as wangzheVelkUIManager)?.VelkChangeFormation();
}
