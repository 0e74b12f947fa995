namespace Banners.Client;

/// <summary>The table of features in the order in which they open.</summary>
public static class VelkPlayerCourseTbl
{
    public const string tblName = "playerCourse",
        levelId = "levelId",
        level = "level",
        desp = "desp",
        atlas = "atlas",
        icon = "icon",
        entry = "entry";
}

/// <summary>Which feature a player can look forward to. The first ones open by a stage of the campaign as well.</summary>
public static class NextUnlock
{
    public const int ByStageUntil = 14;

    /// <summary>Key of the row in the table, and whether the player still lacks its stage; -1 when everything is open.</summary>
    /// <param name="stands">Whether an entry stands in the city already: older roles have some earlier than the table says.</param>
    public static (int Row, bool LacksStage) After(int level, int stage, Predicate<string> stands)
    {
        int[] levels = Column(VelkPlayerCourseTbl.level),
            stages = Column(VelkPlayerCourseTbl.levelId);
        foreach (var (row, at) in levels.Zip(stages))
        {
            bool lacksStage = row <= ByStageUntil && stage <= at;
            if ((lacksStage || level < row) && !(EntryOf(row) is { Length: > 0 } entry && stands(entry)))
                return (row, lacksStage);
        }
        return (-1, false);
    }

    public static string AtStage(int id, string feature)
    {
        var (chapter, stage) = (id / 10 + 1, id % 10 + 1);
        string title = ResTableFullNameWrapper.GetItem("pve_xiaoguan", $"PVE_{chapter:00}_{stage:00}", "title");
        return Local("nextUnlockTitle1", chapter, stage, title, feature);
    }

    private static string EntryOf(int row) =>
        ResTableFullNameWrapper.GetItem(VelkPlayerCourseTbl.tblName, $"{row}", VelkPlayerCourseTbl.entry);

    private static int[] Column(string name) =>
        [
            .. (ResTableContainer.GetTable(VelkPlayerCourseTbl.tblName)?.GetCol(name) ?? []).Select(static cell =>
                int.TryParse(cell, out int n) ? n : -1
            ),
        ];
}
