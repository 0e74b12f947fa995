using System.Globalization;

namespace Banners.Bench;

/// <summary>
/// The time of all processors together from its making on. The compiler's is left out: it works beside these games for minutes,
/// and the player's is compiled ahead.
/// </summary>
internal sealed class Processors
{
    private const string Compiler = ".NET Tiered Com";

    private readonly Dictionary<string, double> compiling = Compiling();
    private readonly TimeSpan before = Environment.CpuUsage.TotalTime;

    /// <summary>Milliseconds.</summary>
    public double Spent
    {
        get
        {
            double all = (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
            return all - Compiling().Sum(thread => thread.Value - compiling.GetValueOrDefault(thread.Key));
        }
    }

    /// <summary>Milliseconds of each of its threads so far.</summary>
    private static Dictionary<string, double> Compiling() =>
        Directory
            .GetDirectories("/proc/self/task")
            .Where(static thread => Read(thread, "comm").Trim() == Compiler)
            .ToDictionary(
                static thread => thread,
                static thread =>
                    Read(thread, "schedstat").Split(' ') is [{ Length: > 0 } spent, ..]
                        ? double.Parse(spent, CultureInfo.InvariantCulture) / 1e6
                        : 0
            );

    // Threads come and go.
    private static string Read(string thread, string file)
    {
        try
        {
            return File.ReadAllText(Path.Combine(thread, file));
        }
        catch (IOException)
        {
            return "";
        }
    }
}
