using Banners.Engine;

namespace Banners.Client;

/// <summary>What the skills of generals do at each level.</summary>
public static class VelkSkillUpgradeDesp
{
    public const string tblName = "skillupgrade";

    private static Dictionary<string, List<VelkSkillUpgradeValue>> skillUpgrades = [];

    /// <summary>The table that was read: after a restart in another language there is a new one.</summary>
    private static object? loaded;

    public static void loadTbl()
    {
        var table = ResTableContainer.GetTable(tblName);
        if (ReferenceEquals(table, loaded))
            return;
        loaded = table;
        skillUpgrades = VelkSkillUpgradeValue.LinesOf(tblName);
    }

    /// <summary>Empty for a skill without lines.</summary>
    public static string checkSkillDesp(string resName, int level)
    {
        loadTbl();
        return VelkSkillUpgradeValue.Describe(skillUpgrades.GetValueOrDefault(resName), level);
    }
}
