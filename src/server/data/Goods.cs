using System.Globalization;
using Banners.Messages;

namespace Banners.Server;

/// <summary>So many of one thing, written "money_gold*100" in the tables; several stand behind one another with commas.</summary>
public readonly record struct Goods(string Name, long Count)
{
    public static List<Goods> Parse(string list)
    {
        var goods = new List<Goods>();
        foreach (string part in list.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            int star = part.LastIndexOf('*');
            goods.Add(
                star < 0 ? new(part, 1) : new(part[..star], long.Parse(part.AsSpan(star + 1), CultureInfo.InvariantCulture))
            );
        }
        return goods;
    }

    /// <summary>One entry for each name, in the order in which they came.</summary>
    public static List<Goods> Sum(IEnumerable<Goods> goods) =>
        [
            .. goods
                .GroupBy(g => g.Name)
                .Select(same => new Goods(same.Key, same.Aggregate(0L, (sum, g) => Cap.Sum(sum, g.Count)))),
        ];

    public static Goods operator *(Goods goods, long times) =>
        goods with
        {
            Count = long.CreateSaturating((Int128)goods.Count * times),
        };

    /// <summary>Money and experience are told as plain numbers; all else has a picture and a name.</summary>
    public bool IsNumber =>
        Name.StartsWith("money_", StringComparison.Ordinal) || Name.StartsWith("exp_", StringComparison.Ordinal);

    public override string ToString() => $"{Name}*{Count}";

    public VelkRewardItem Reward => new() { itemName = Name, count = Cap.Int(Count) };
    public BattleDropItem Drop => new() { name = Name, count = Cap.Int(Count) };
}

/// <summary>Amounts stop at their cap instead of overflowing.</summary>
public static class Cap
{
    /// <summary>Most counts travel as 32-bit numbers, and the client adds a little to some.</summary>
    public const int Most = 2_000_000_000;

    public static int Int(long amount) => (int)Math.Clamp(amount, -Most, Most);

    public static long Sum(long a, long b) => long.CreateSaturating((Int128)a + b);

    /// <summary>Adds to a saved count, which stays between 0 and the cap.</summary>
    public static void Add(ref int count, long more) => count = Math.Max(0, Int(Sum(count, more)));
}
