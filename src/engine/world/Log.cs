namespace Banners.Engine;

/// <summary>One line for each thing worth knowing. Tests listen; the game writes to standard error.</summary>
public static class Log
{
    public enum Level
    {
        Info,
        Warning,
        Error,
    }

    /// <summary>Called for every line, on the thread that wrote it.</summary>
    public static event Action<Level, string>? Written;

    public static void Info(string text) => Write(Level.Info, text);

    public static void Warning(string text) => Write(Level.Warning, text);

    public static void Error(string text) => Write(Level.Error, text);

    /// <summary>A failure that was survived: what was being done, and the first place it came from.</summary>
    public static void Error(string doing, Exception failure)
    {
        string? place = failure.StackTrace?.Split('\n').FirstOrDefault()?.Trim();
        Write(Level.Error, $"{doing}: {failure.GetType().Name}: {failure.Message} {place}");
    }

    private static void Write(Level level, string text)
    {
        Written?.Invoke(level, text);
        if (level != Level.Info)
            Console.Error.WriteLine($"{level}: {text}");
    }
}
