using Banners.Messages;

namespace Banners.Server;

/// <summary>What the stage modes make of their enemies.</summary>
public static class Foes
{
    /// <summary>
    /// A stage's army in which nobody with a name is tougher than another: many of them were made to end a chapter on their own.
    /// </summary>
    /// <param name="leaderLife">Its boss has so many times the life of an ordinary general.</param>
    public static Side Evened(Call c, StageRule stage, double leaderLife)
    {
        var army = Side.Army(c, stage);
        foreach (
            var named in army.Fighters.Where(fighter => fighter.warriorName.StartsWith("wujiang_", StringComparison.Ordinal))
        )
        {
            double own = c.Rules.Data["srv_unit"][named.warriorName].Number("life");
            named.data.Scale((named.warriorName == stage.Boss ? leaderLife : 1) / own, 1);
        }
        return army;
    }

    /// <summary>A stage's army with the columns armour and ward of its row: percent of its physical and its magic defence.</summary>
    public static Side Armoured(Call c, StageRule stage, Table.Row row)
    {
        var army = Side.Army(c, stage);
        foreach (FightData stats in army.Fighters.Select(fighter => fighter.data))
        {
            stats.normalDefense = stats.normalDefense * row.Int("armour") / 100;
            stats.magicDefense = stats.magicDefense * row.Int("ward") / 100;
        }
        return army;
    }

    /// <summary>Of a team that is a match for the stage. Beyond the highest level it goes on rising as it did last.</summary>
    public static int Power(Call c, StageRule stage)
    {
        int top = c.Rules.MaxLevel;
        int lastStep = c.Rules.Level(top).Par - c.Rules.Level(top - 1).Par;
        return c.Rules.Level(Math.Min(stage.Level, top)).Par + Math.Max(0, stage.Level - top) * lastStep;
    }
}
