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

    /// <summary>Most of it would be lost on somebody who has only so much room left.</summary>
    public static bool IsWaste(VelkYaoShuiItem kind, long room) => kind.exp > 2 * room;

    /// <summary>
    /// Large ones first, as long as nothing of them is too much; a smaller one covers the rest, unless most of it would be lost.
    /// Answers what they gave.
    /// </summary>
    /// <param name="room">Beyond it everything is lost.</param>
    public long Spend(long need, long room = long.MaxValue / 2)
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
        if (
            gained < need
            && largestFirst.FindLast(kind => c.Count(kind.name) > 0) is { } last
            && !IsWaste(last, room - gained)
            && Use(last, 1)
        )
            gained += last.exp;
        return gained;
    }
}
