namespace Banners.Client;

/// <summary>The table of features in the order in which they open.</summary>
public static class VelkPlayerCourseTbl
{
    public const string tblName = "playerCourse",
        levelId = "levelId",
        level = "level",
        desp = "desp",
        atlas = "atlas",
        icon = "icon";
}

/// <summary>Which feature a player can look forward to. The first ones open by a stage of the campaign as well.</summary>
public static class NextUnlock
{
    public const int ByStageUntil = 14;

    /// <summary>Key of the row in the table, and whether the player still lacks its stage; -1 when everything is open.</summary>
    public static (int Row, bool LacksStage) After(int level, int stage)
    {
        int[] levels = Column(VelkPlayerCourseTbl.level),
            stages = Column(VelkPlayerCourseTbl.levelId);
        foreach (var (row, at) in levels.Zip(stages))
        {
            bool lacksStage = row <= ByStageUntil && stage <= at;
            if (lacksStage || level < row)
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

    private static int[] Column(string name) =>
        [
            .. (ResTableContainer.GetTable(VelkPlayerCourseTbl.tblName)?.GetCol(name) ?? []).Select(static cell =>
                int.TryParse(cell, out int n) ? n : -1
            ),
        ];
}
