namespace Banners.Server;

/// <summary>One thing out of many.</summary>
public static class Chance
{
    public static T AnyOf<T>(this Random random, IEnumerable<T> things)
    {
        List<T> all = [.. things];
        return all[random.Next(all.Count)];
    }

    /// <summary>One of the rows; the more it has in that column, the more often.</summary>
    public static Table.Row ByWeight(this Random random, IEnumerable<Table.Row> rows, string column = "weight")
    {
        List<Table.Row> all = [.. rows];
        int pick = random.Next(all.Sum(row => row.Int(column)));
        return all.First(row => (pick -= row.Int(column)) < 0);
    }
}
