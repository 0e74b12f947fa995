namespace Banners.Client;

/// <summary>The table of features in the order in which they open.</summary>
public static class VelkPlayerCourseTbl
{
    public const string tblName = "playerCourse",
        feature = "feature",
        levelId = "levelId",
        level = "level",
        desp = "desp",
        atlas = "atlas",
        icon = "icon";
}

/// <summary>What a player can look forward to.</summary>
public static class NextUnlock
{
    /// <summary>Rows of the table: all that his next level or stage opens. Empty when he has everything.</summary>
    public static List<string> Rows()
    {
        var closed = (ResTableContainer.GetTable(VelkPlayerCourseTbl.tblName)?.GetCol(VelkPlayerCourseTbl.feature) ?? [])
            .Where(static feature => Features.Of(feature) is { IsOpen: false })
            .ToList();
        return closed.FindAll(feature => Features.Of(feature)?.Lacks == Features.Of(closed[0])?.Lacks);
    }

    public static string Text(List<string> rows)
    {
        string names = rows.Select(row => Cell(row, VelkPlayerCourseTbl.desp))
            .Aggregate(static (some, last) => Local("nextUnlockBoth", some, last));
        var (level, won) = Features.Of(rows[0])!.Value.Lacks;
        if (won == 0)
            return Local("nextUnlockTitle", level, names);
        var (chapter, stage) = ((won - 1) / 10 + 1, (won - 1) % 10 + 1);
        return Local("nextUnlockTitle1", chapter, stage, CampaignTables.Stage(chapter, stage, "title"), names);
    }

    public static string Cell(string row, string column) =>
        ResTableFullNameWrapper.GetItem(VelkPlayerCourseTbl.tblName, row, column);
}
