using System.Diagnostics;

namespace Banners.Bench;

/// <summary>Times things and prints them as a ratio to the least they can cost, measured in the same run.</summary>
internal static class Figure
{
    /// <summary>Milliseconds of one call: the median of many, so that a busy machine doesn't decide.</summary>
    public static double Time(Action action, int count = 300)
    {
        for (int i = 0; i < 20; i++) action();
        var times = new double[count];
        for (int i = 0; i < count; i++)
        {
            long start = Stopwatch.GetTimestamp();
            action();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[count / 2];
    }

    /// <summary>Both in turns, so that a busy moment meets them alike.</summary>
    public static (double Ours, double Bare) Time(Action ours, Action bare, int count)
    {
        var times = new List<double>[] { [], [] };
        for (int i = -20; i < count; i++)
            foreach (var (action, list) in new[] { (ours, times[0]), (bare, times[1]) })
            {
                long start = Stopwatch.GetTimestamp();
                action();
                if (i >= 0) list.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        return (times[0].Order().ElementAt(count / 2), times[1].Order().ElementAt(count / 2));
    }

    public static void Print(string what, double ours, double bare, double most) =>
        Console.WriteLine($"{what,-46} {ours,7:0.00} ms  {ours / bare,5:0.00} × bare ({bare:0.00} ms), at most {most:0.#}{(ours / bare > most ? "  TOO SLOW" : "")}");

    public static void Print(string what, int count, int most) =>
        Console.WriteLine($"{what,-46} {count,7}     at most {most}{(count > most ? "  TOO MANY" : "")}");
}
