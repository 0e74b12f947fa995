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

/// <summary>Which feature a player can look forward to. Beginners reach the next one by a stage of the campaign, others by a level.</summary>
public static class NextUnlock
{
    public const int ByStageUntil = 14;

    /// <summary>Key of the row in the table; -1 when everything is open.</summary>
    public static int After(int level, int stage)
    {
        int[] levels = Column(VelkPlayerCourseTbl.level),
            stages = Column(VelkPlayerCourseTbl.levelId);
        if (level > ByStageUntil)
        {
            int next = Array.FindIndex(levels, l => level < l);
            return next < 0 ? -1 : levels[next];
        }
        int ahead = Array.FindIndex(stages, s => stage <= s);
        return ahead < 0 || levels[ahead] < 0 ? ByStageUntil + 1 : levels[ahead];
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
