/*
 * Shows a list of reward rows, one for each grade or place, with up to four rewards in a row. With
 * packs three values that VelkDoInitShow unpacks by position, so the two must keep the same order.
 * Once the row prefab is loaded, VelkLoadValue gives both grades to the list and fills it. The
 * list hands the grades on to each row, and the row compares its own grade with the highest to
 * decide whether it names the places it covers.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What each grade wins at the end of a melee season, and each place within the highest.</summary>
public sealed class MeleePvpRankRewardVelkUIManager : ArenaPopup
{
    private VelkMeleePvpRewardList rewardList = null!;
    private List<VelkMeleePvpRewardItem> ranks = [];
    private int grade,
        maxGrade;

    public override string VelkgroupName => "MeleePvpRankReward";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        rewardList = Objects[0].Add<VelkMeleePvpRewardList>();
    }

    public static WindowCall With(List<VelkMeleePvpRewardItem> tiers, int grade, int maxGrade) =>
        new("ui_win_MeleePvpRankReward", [tiers, grade, maxGrade]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        ranks = (List<VelkMeleePvpRewardItem>)pars[0]!;
        grade = (int)pars[1]!;
        maxGrade = (int)pars[2]!;
        WithAssets(Open, VelkMeleePvpRewardList.Cell);

        void Open()
        {
            VelkLoadValue();
            onFinished();
        }
    }

    public void VelkLoadValue()
    {
        // Both grades go in before UpdateList, because the list copies them into a row at the
        // moment it binds that row.
        rewardList.VelkMaxGrade = maxGrade;
        rewardList.VelkGrade = grade;
        rewardList.UpdateList(ranks, 0, false);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        rewardList.Reposition();
    }
}

public sealed class VelkMeleePvpRewardList : VelkListBase<VelkMeleePvpRewardItem>
{
    public const string Cell = "ui_item_meleepvprankreward";

    public int VelkGrade { get; set; }
    public int VelkMaxGrade { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkMeleePvpRankRewardProp);

    protected override void VelkBindValue(VelkMeleePvpRewardItem val, SceneObject cell)
    {
        if (cell.Get<VelkMeleePvpRankRewardProp>() is { } row)
        {
            // Set before the base binds the row, since VelkDoBindValue reads VelkMaxGrade to
            // choose the score text.
            row.VelkMyGrade = VelkGrade;
            row.VelkMaxGrade = VelkMaxGrade;
        }
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkMeleePvpRankRewardProp : VelkListItemBase<VelkMeleePvpRewardItem>
{
    private const int Cells = 4;

    private Sprite grade = null!;
    private Label title = null!,
        score = null!;
    private SceneObject myOfficialHint = null!;

    public int VelkMyGrade { get; set; }
    public int VelkMaxGrade { get; set; }

    protected override void Wake()
    {
        grade = Sprites[0];
        title = Labels[0];
        score = Labels[1];
        // Objects 0 to 3 are the reward cells, so the hint follows at index 4 and moves if Cells
        // changes.
        myOfficialHint = Objects[Cells];
    }

    protected override void VelkDoBindValue(VelkMeleePvpRewardItem val)
    {
        grade.Name = MeleePvpVelkUIManager.VelkGetGradeIcon(val.grade);
        title.Text = MeleePvpVelkUIManager.GradeName(val.grade);
        score.Text = val.grade == VelkMaxGrade ? Coverage(val) : "";
        myOfficialHint.ActiveSelf = false;
        // All four cells are bound each time: with two rewards, cells 2 and 3 get the default
        // value, so nothing is kept from a row shown there before.
        for (int i = 0; i < Cells; i++)
            Objects[i].GetOrAdd<VelkRankRewardItemProp>().VelkBindValue(val.rewardItems.ElementAtOrDefault(i));
    }

    /// <summary>
    /// The first fitting arm wins. Rank 5 with start and end 0 names the single place 5; rank 11
    /// with end 20 names 11 to 20; rank 0 with start 10 and end 20 uses the start and end text;
    /// anything else stays blank.
    /// </summary>
    private static string Coverage(VelkMeleePvpRewardItem row) =>
        row switch
        {
            { rank: >= 1, start: <= 0, end: <= 0 } => Local("meleePvp_rankRewardItem", row.rank),
            { rank: >= 1 } => Local("MeleePvpScorePos1", row.rank, row.end),
            { start: > 0, end: > 0 } => Local("MeleePvpScorePos", row.start, row.end),
            _ => "",
        };
}
