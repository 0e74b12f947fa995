/*
 * Draws the rows of the recruiting board, where a row shows the isApplied it finds on its legion,
 * so checkIsApplied has to run against the current ids before the list is drawn.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkLegionList : VelkCheckedListBase<VelkLegion>
{
    public const string Cell = "ui_item_legion";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionItem);
}

/// <summary>One legion's bill on the recruiting board.</summary>
public sealed class VelkLegionItem : VelkCheckedItemBase<VelkLegion>
{
    private Label legionId = null!,
        legionName = null!,
        level = null!,
        member = null!,
        cheifName = null!;
    private SceneObject isApplied = null!;

    /// <summary>"3/20", in two colours.</summary>
    public static string OutOf(int count, int most) => $"[FFE17F]{count}[-][E5D4C7]/{most}[-]";

    /// <summary>
    /// Widgets are taken by position, so these indexes have to agree with the order in the
    /// ui_item_legion prefab.
    /// </summary>
    protected override void Wake()
    {
        legionId = Labels[0];
        legionId.Exact = true;
        legionName = Labels[1];
        level = Labels[2];
        member = Labels[3];
        cheifName = Labels[4];
        onDetailVelkClick = Clicks[0];
        isApplied = Objects[0];
        checkObj = Objects[1];
    }

    protected override void VelkDoBindValue(VelkLegion val)
    {
        legionId.Text = $"{val.id}";
        legionName.Text = val.name;
        level.Text = $"{val.level}";
        member.Text = OutOf(val.member, val.maxMember);
        cheifName.Text = val.cheifName;
        isApplied.ActiveSelf = val.isApplied;
    }
}

public static class LegionApplications
{
    /// <summary>
    /// Overwrites the mark both ways: with applied ids 4 and 9, legion 4 becomes true and legion 5
    /// false, even if it was true before.
    /// </summary>
    public static void checkIsApplied(this VelkLegion legion, List<int> appliedIds) =>
        legion.isApplied = appliedIds.Contains(legion.id);
}
