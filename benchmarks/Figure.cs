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

    public static void Print(string what, double ours, double bare, double most) =>
        Console.WriteLine($"{what,-46} {ours,7:0.00} ms  {ours / bare,5:0.00} × bare ({bare:0.00} ms), at most {most:0.#}{(ours / bare > most ? "  TOO SLOW" : "")}");

    public static void Print(string what, int count, int most) =>
        Console.WriteLine($"{what,-46} {count,7}     at most {most}{(count > most ? "  TOO MANY" : "")}");
}
