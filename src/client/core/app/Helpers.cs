/*
 * Helpers for ordering and collections, beside string constants and a shared integer. They don't
 * call one another; only the comparer and the integer hold state, one instance at a time. A
 * comparer is built through its factory and then handed to a sort.
 */
namespace Banners.Client;

/// <summary>Compares by one rule after the other until one tells a difference.</summary>
public sealed class VelkSort<T> : IComparer<T>
{
    private readonly Comparison<T>[] Comparers;

    private VelkSort(Comparison<T>[] comparers) => Comparers = comparers;

    /// <summary>
    /// An array passed as such is kept, not copied, so later changes to it alter the order.
    /// </summary>
    public static VelkSort<T> By(params Comparison<T>[] comparers) => new(comparers);

    /// <summary>
    /// Results of 0, -1, 1 give -1, and the third rule isn't called. Null elements reach the rules
    /// unchecked.
    /// </summary>
    public int Compare(T? x, T? y)
    {
        foreach (var compare in Comparers)
            if (compare(x!, y!) is var result and not 0)
                return result;
        // Without rules, all elements tie.
        return 0;
    }
}

/// <summary>How much a general likes a gift.</summary>
public static class PerferConst
{
    public const string GIFT_UNKNOWN = "-1";
    public const string GIFT_HATE = "0";
    public const string GIFT_NORMAL = "1";
    public const string GIFT_LIKE = "2";
    public const string GIFT_FAVOR = "3";
    public const string GIFT_COMMON = "4";
}

public static class VelkPlayerCourseTbl
{
    public const string tblName = "playerCourse";
    public const string levelId = "levelId";
    public const string level = "level";
    public const string desp = "desp";
    public const string atlas = "atlas";
    public const string icon = "icon";
}

/// <summary>
/// Being a class, it lets each holder of the reference see a new value.
/// </summary>
public sealed class IntInfo
{
    public int Value;
}

public static class AOTSafe
{
    /// <summary>A missing collection counts as empty.</summary>
    public static void Foreach<T>(IEnumerable<T>? enumerable, Action<T> action)
    {
        foreach (var item in enumerable ?? [])
            action(item);
    }
}

public static class WPUtils
{
    /// <summary>
    /// Unlike Foreach, a null array throws.
    /// </summary>
    public static TOut[] ConvertAll<TIn, TOut>(TIn[] array, Converter<TIn, TOut> converter) => Array.ConvertAll(array, converter);

    public static List<TOut> ConvertAll1<TIn, TOut>(List<TIn> list, Converter<TIn, TOut> converter) => list.ConvertAll(converter);
}
