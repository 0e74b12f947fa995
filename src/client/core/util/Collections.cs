namespace Banners.Client;

/// <summary>Compares by one rule after the other until one tells a difference.</summary>
public sealed class VelkSort<T> : IComparer<T>
{
    private readonly Comparison<T>[] Comparers;

    private VelkSort(Comparison<T>[] comparers) => Comparers = comparers;

    public static VelkSort<T> By(params Comparison<T>[] comparers) => new(comparers);

    public int Compare(T? x, T? y)
    {
        foreach (var compare in Comparers)
            if (compare(x!, y!) is var result and not 0)
                return result;
        return 0;
    }
}
