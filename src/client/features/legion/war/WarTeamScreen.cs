using Banners.Messages;

namespace Banners.Client;

/// <summary>A window from which the player puts a team for the war together.</summary>
public abstract class WarTeamScreen : LegionScreen
{
    protected const string ChangeTeams = "LegionWarChangeFormation";

    /// <summary>Opens the editor with the generals and wise skills that his other teams leave him.</summary>
    /// <param name="onSave">Gets the generals' names, the wise skills' ids and their records, and has to close the editor.</param>
    protected void Edit(
        VelkFormation team,
        IEnumerable<VelkLegionWarFormation> others,
        Func<string, bool> isUsed,
        Action<object?[]> onSave
    )
    {
        pveformationVelkUIManager.OtherFormationWiseSkillId.AddRange(others.SelectMany(other => other.formation.wiseSkillIds));
        VelkShowWindow(
            Object,
            pveformationVelkUIManager.With(
                team.wuJiangs.Count == 0 ? Session.Proposed(team) : team,
                result => Act(() => onSave(result)),
                Local("legionwar_saveFormationTips"),
                general => general.isWuJiang && !isUsed(general.name),
                CheckWhole
            ),
            true,
            null
        );
    }

    private static bool CheckWhole(List<string> slots)
    {
        bool isWhole = !slots.Exists(string.IsNullOrEmpty);
        if (!isWhole)
            Hint(Local("legionwar_addTeam_wujiangCountNotEnoungh"));
        return isWhole;
    }

    protected void CloseEditor(Action then) => VelkReturnBack(UIController.instance.uiManager?.Object, () => Act(then));

    protected static void TakeResult(VelkFormation team, object?[] result)
    {
        team.wuJiangs = [.. (List<string>)result[0]!];
        team.wiseSkillIds = [.. (List<string>)result[1]!];
        team.wiseSkillDatas = [.. (List<VelkWiseSkillData>)result[2]!];
    }
}
