using Banners.Messages;

namespace Banners.Server;

/// <summary>Things of several sizes that each fill a general's bar by a fixed amount: potions, and merit tokens.</summary>
/// <param name="deed">Counts those that are used.</param>
public sealed class Doses(Call c, string table, Deed? deed = null)
{
    public List<VelkYaoShuiItem> Kinds { get; } =
    [
        .. c
            .Rules.Data[table]
            .Rows.Select(row => new VelkYaoShuiItem
            {
                id = int.Parse(row.Key),
                name = row["item"],
                exp = row.Int("exp"),
            }),
    ];

    public bool AreGone => Kinds.TrueForAll(kind => c.Count(kind.name) == 0);

    /// <exception cref="GameError">There is no such kind.</exception>
    public VelkYaoShuiItem this[int id] => Kinds.Find(kind => kind.id == id) ?? throw new GameError(GameError.CannotUse);

    public bool Use(VelkYaoShuiItem kind, long count)
    {
        if (!c.Take(kind.name, count))
            return false;
        if (deed is { } counted)
            c.Did(counted, count);
        return true;
    }

    /// <summary>Large ones first, as long as none of them is wasted; a smaller one covers the rest. Answers what they gave.</summary>
    public long Spend(long need)
    {
        if (need <= 0)
            return 0;
        long gained = 0;
        var largestFirst = Kinds.OrderByDescending(kind => kind.exp).ToList();
        foreach (var kind in largestFirst)
        {
            long count = Math.Min(c.Count(kind.name), (need - gained) / kind.exp);
            Use(kind, count);
            gained += count * kind.exp;
        }
        if (gained < need && largestFirst.FindLast(kind => c.Count(kind.name) > 0) is { } last && Use(last, 1))
            gained += last.exp;
        return gained;
    }
}
