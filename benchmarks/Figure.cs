using System.Diagnostics;
using Banners.Game.Players;

namespace Banners.Bench;

/// <summary>Times things and prints them as a ratio to the least they can cost, measured in the same run.</summary>
internal static class Figure
{
    /// <summary>The game's data, as the commands have compiled it.</summary>
    public static readonly string Installed = Path.Combine(".build", "bin", "game", "release", "data");

    /// <summary>Milliseconds of a single call.</summary>
    public static double Once(Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    /// <summary>Milliseconds of one call: the median of many, so that a busy machine doesn't decide.</summary>
    public static double Time(Action action, int count = 300)
    {
        for (int i = 0; i < 20; i++)
            action();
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
                if (i >= 0)
                    list.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        return (times[0].Order().ElementAt(count / 2), times[1].Order().ElementAt(count / 2));
    }

    /// <summary>Bytes that so many calls leave to the garbage collector.</summary>
    public static int Allocated(Action frame, int count = 1000)
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < count; i++)
            frame();
        return (int)(GC.GetAllocatedBytesForCurrentThread() - before);
    }

    public static void PrintHead() => Console.WriteLine($"{"", -46} {"measured", 11} {"bare", 11} {"ratio", 7}   target");

    /// <summary>Milliseconds, against the least that it can cost.</summary>
    public static void Print(string what, double ours, double bare, double most) =>
        Line(what, $"{ours:0.00} ms", $"{bare:0.00} ms", $"{ours / bare:0.00}", $"≤ {most:0.#}", ours / bare <= most);

    public static void Print(string what, int count, int most) =>
        Line(what, $"{count:N0}", "", "", $"≤ {most:N0}", count <= most);

    public static void PrintBetween(string what, double value, double least, double most) =>
        Line(what, $"{value:0.0}", "", "", $"{least:0} to {most:0}", value >= least && value <= most);

    /// <summary>The typical month, and the least and most that one of them has.</summary>
    public static void Print(Spread spread) =>
        Line(
            spread.What,
            $"{spread.Typical:0.0}",
            $"{spread.Values.Min():0.0}",
            $"{spread.Values.Max():0.0}",
            $"{spread.Least:0} to {spread.Most:0}",
            spread.Holds
        );

    public static void PrintMilliseconds(string what, double time, double most) =>
        Line(what, $"{time:0.00} ms", "", "", $"≤ {most:0.#} ms", time <= most);

    private static void Line(string what, string measured, string bare, string ratio, string target, bool holds) =>
        Console.WriteLine($"{what, -46} {measured, 11} {bare, 11} {ratio, 7}   {target, -9}{(holds ? "" : " MISSED")}");
}
