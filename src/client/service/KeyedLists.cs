namespace Banners.Client;

/// <summary>Lists of the model in which a key finds an entry. What a reply brings goes into the entry of the same key, or to the end.</summary>
internal static class KeyedLists
{
    /// <returns>The entry that is now held.</returns>
    public static T? Merge<T, TKey>(this List<T> held, T? given, Func<T, TKey> key)
        where T : class
    {
        if (given == null)
            return null;
        var wanted = key(given);
        if (held.Find(h => EqualityComparer<TKey>.Default.Equals(key(h), wanted)) is { } found)
            return found.CopyFrom(given);
        held.Add(given);
        return given;
    }

    /// <summary>An empty list takes everything as it comes: the full state has each key once, and is long.</summary>
    public static void MergeAll<T, TKey>(this List<T> held, List<T>? given, Func<T, TKey> key)
        where T : class
    {
        if (held.Count == 0)
            held.AddRange(given ?? []);
        else
            foreach (var each in given ?? [])
                held.Merge(each, key);
    }

    /// <returns>The record that is now held.</returns>
    public static T Merge<T>(this Dictionary<string, T> held, string key, T given)
        where T : class => held.TryGetValue(key, out var found) ? found.CopyFrom(given) : held[key] = given;

    /// <summary>
    /// The rows of a newer reply. Those that a window knows stay the same records, with the new values: the player may have chosen
    /// one, and a window above may hold it. While news are taken in they keep their places too, and new rows come last: nobody
    /// presses a button that has just become another's.
    /// </summary>
    public static List<T> Renewed<T, TKey>(this List<T> held, List<T> given, Func<T, TKey> key)
        where T : class
        where TKey : notnull
    {
        var known = held.DistinctBy(key).ToDictionary(key);
        var rows = given.ConvertAll(row => known.GetValueOrDefault(key(row))?.CopyFrom(row) ?? row);
        return UIManager.IsNews ? [.. held.Intersect(rows), .. rows.Except(held)] : rows;
    }
}
