namespace Banners.Server;

/// <summary>One tech of a legion: a row of table srv_legiontech, and how far the members have brought it.</summary>
public sealed class LegionTech(Rules rules, Legion legion, Table.Row row)
{
    private TechProgress? Progress => legion.Techs.GetValueOrDefault(Key);

    public string Key => row.Key;
    public int Level => Progress?.Level ?? 0;
    public int Exp => Progress?.Exp ?? 0;
    public int NeededExp => (Level + 1) * rules.Whole("techExpPerLevel");
    public int TopLevel => rules.Whole("techTopLevel");

    /// <summary>The highest level that the legion's own allows.</summary>
    public int Cap => Math.Min(TopLevel, legion.Level * rules.Whole("techLevelsPerLegionLevel"));
    public int NeededLegionLevel => row.Int("legionLevel");
    public bool IsOpen => legion.Level >= NeededLegionLevel;
    public bool CanRise => IsOpen && Level < Cap;
    public double Value => ValueAt(Level);

    public double ValueAt(int level) => Math.Round(level * row.Number("perLevel"), 4);

    /// <summary>What is too much for the cap is kept, short of another level.</summary>
    public void Gain(int exp)
    {
        var progress = Progress ?? (legion.Techs[Key] = new());
        progress.Exp += exp;
        while (CanRise && progress.Exp >= NeededExp)
        {
            progress.Exp -= NeededExp;
            progress.Level++;
        }
        progress.Exp = Level == TopLevel ? 0 : Math.Min(progress.Exp, NeededExp - 1);
    }
}

public static class LegionTechs
{
    public static IEnumerable<LegionTech> Of(Call c, Legion legion) =>
        c.Rules.Data["srv_legiontech"].Rows.Select(row => new LegionTech(c.Rules, legion, row));

    /// <summary>What a tech of his legion gives the player; 0.05 is a twentieth more. Nothing without a legion.</summary>
    public static double Share(Call c, string tech) =>
        Legions.Peek(c) is { } legion ? new LegionTech(c.Rules, legion, c.Rules.Data["srv_legiontech"][tech]).Value : 0;
}
