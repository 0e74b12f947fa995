namespace Banners.Server;

/// <summary>What falls by chance.</summary>
public static class Loot
{
    /// <param name="list">A list of table srv_drop or srv_draw; an empty name drops nothing.</param>
    public static IEnumerable<Goods> Roll(this Call c, string list)
    {
        if (list == "")
            yield break;
        var drops = c.Rules.Drops(list).ToList();
        if (drops.Count == 0 && Draws.IsList(c, list))
            yield return Draws.One(c, list);
        foreach (var drop in drops.Where(d => d.Weight == 0))
            if (c.Random.NextDouble() < drop.Chance)
                yield return Fallen(drop);
        int pick = c.Random.Next(Math.Max(1, drops.Sum(d => d.Weight)));
        if (drops.Find(d => (pick -= d.Weight) < 0) is { } picked)
            yield return Fallen(picked);

        Goods Fallen(DropRule drop) => new(drop.Item, c.Random.Next(drop.Least, drop.Most + 1));
    }
}
