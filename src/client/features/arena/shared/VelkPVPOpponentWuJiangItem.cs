/*
 * Writes a general's coloured name, level and stars, and fills the grade labels of a detail panel
 * that Wake hides. VelkBindValue fills the panel beforehand, so a press has nothing to load. The
 * press itself is handled by HeldDetail, which OnPress calls only while isNull is false.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Name and stars at the feet of another player's general. While he is held it shows his grades.</summary>
public sealed class VelkPVPOpponentWuJiangItem : HeldDetail
{
    private const int Grades = 8,
        StarSize = 25;

    /// <summary>
    /// While true, presses are swallowed and never reach HeldDetail.
    /// </summary>
    public bool isNull;

    private Label wuJiangName = null!;
    private List<Label> gradeLabels = [];
    private SceneObject starRoot = null!;

    protected override void Wake()
    {
        wuJiangName = Labels[0];
        // Takes labels 2 to 9, eight in all; their order is the order of fightGrades.
        gradeLabels = [.. Enumerable.Range(2, Grades).Select(position => Labels[position])];
        detailPanel = Panels[0];
        starRoot = Objects[0];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(VelkPlayerWuJiangInfo info)
    {
        string colored = Local(
            info.isAwake ? $"breakcolorAwake_{info.breakLevel}" : $"breakcolor_{info.breakLevel}",
            VelkDropHelper.VelkDropTitle(info.wuJiangName)
        );
        wuJiangName.Text = $"[3ad5fd]{VelkStarHelper.VelkLevelFormat(info.level)}[-]  {colored}";
        VelkStarHelper.VelkShowStar(
            starRoot,
            info.star,
            wuJiangName.Depth,
            default,
            new(StarSize, 0, 0),
            StarSize,
            center: true,
            smallstar: false
        );
        // Labels beyond the grades are emptied, so a general with 5 grades leaves the last 3 blank
        // and keeps nothing of an earlier binding. Grades after the eighth aren't shown.
        foreach (var (i, label) in gradeLabels.Index())
            label.Text = i < info.fightGrades.Count ? Line(info.fightGrades[i]) : "";
    }

    private static string Line(GradeInfo grade)
    {
        string letter = VelkWuJiangGradeHelper.VelkGetFightGrade(grade.percent / 100);
        return Local($"fightGrade_{grade.type}", $"[{ColorOf(letter)}]{letter}[-]");
    }

    /// <summary>
    /// Gives the hex colour that Line puts in the label's markup; a letter not listed gets the grey
    /// of the last case.
    /// </summary>
    private static string ColorOf(string grade) =>
        grade switch
        {
            "SS" => "ff7a68",
            "S" => "ffb052",
            "A" => "d99af2",
            "B" => "7cc0f5",
            "C" => "8fd67f",
            _ => "b9b4a8",
        };

    public override void OnPress(bool isDown)
    {
        if (!isNull)
            base.OnPress(isDown);
    }
}
