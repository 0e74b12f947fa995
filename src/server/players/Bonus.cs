namespace Banners.Server;

/// <summary>What the features give one general. Each adds the same numbers that it sends to the client.</summary>
public sealed class Bonus
{
    /// <summary>Equipment and kill rank. They become part of his own values, on which all percentages are taken.</summary>
    public Gains Own { get; } = new();

    /// <summary>Fight souls, horse, books, awakening, exclusive weapon, sworn bond, conquest.</summary>
    public Gains Added { get; } = new();

    /// <summary>Destinies, legion techs, faction talent, trigrams: they fight too, but reach the shown power by a rate only.</summary>
    public Gains Rated { get; } = new();

    /// <summary>Per cent by which destinies, legion techs and faction talent raise his shown power.</summary>
    public float PowerPercent;
}

/// <summary>Percentages are written as such, 5 for a twentieth. They add up and never multiply each other.</summary>
public sealed class Gains
{
    public int Life,
        Attack,
        PhyDefense,
        MagDefense,
        Hit,
        Dodge,
        Crit,
        CritDefense;
    public float LifePercent,
        AttackPercent;

    /// <summary>More damage of plain blows, of skills, and of the critical ones of each.</summary>
    public float BlowPercent,
        SkillPercent,
        BlowCritPercent,
        SkillCritPercent;

    /// <summary>Attack and defence against each faction: Wei, Shu, Wu, Qun.</summary>
    public float[] FactionAttackPercent { get; } = new float[4];
    public float[] FactionDefensePercent { get; } = new float[4];
}
