using System.Diagnostics;
using System.Text;
using Banners.Messages;

namespace Banners.Compiler.Output;

/// <summary>
/// The installed data directory while it is being written. It stands beside the old one and takes its place
/// in one step, so that a fault or a stopped run leaves the old one whole.
/// </summary>
public sealed class Installation : IDisposable
{
    /// <summary>Tells which sources and which compiler made the directory.</summary>
    private const string StampFile = BuildMark.Installation;
    private readonly string _target,
        _draft;

    public Installation(string target)
    {
        _target = Path.TrimEndingDirectorySeparator(Path.GetFullPath(target));
        if (
            Directory.Exists(_target)
            && Directory.EnumerateFileSystemEntries(_target).Any()
            && !File.Exists(Path.Combine(_target, StampFile))
        )
            throw new IOException($"{_target} holds something else than compiled content: name another directory or empty it.");
        _draft = _target + ".new";
        Delete(_draft);
        Directory.CreateDirectory(_draft);
    }

    /// <summary>Two runs for one directory take turns; the second then finds the work done.</summary>
    public static IDisposable WaitForTurn(string target)
    {
        string file = Path.TrimEndingDirectorySeparator(Path.GetFullPath(target)) + ".lock";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        for (var patience = Stopwatch.StartNew(); ; Thread.Sleep(50))
        {
            try
            {
                return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (patience.Elapsed < TimeSpan.FromMinutes(3))
            {
                // Somebody else is at it.
            }
        }
    }

    public static bool IsMadeFrom(string target, string stamp)
    {
        string file = Path.Combine(target, StampFile);
        return File.Exists(file) && File.ReadAllText(file) == stamp;
    }

    public void Write(string file, byte[] bytes)
    {
        string path = Path.Combine(_draft, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    public void Write(string file, string text) => Write(file, Encoding.UTF8.GetBytes(text));

    public void Write<T>(string file, T record, byte[]? key) => Write(file, TableFile.Write(record, key));

    /// <summary>A file of the old directory; null when there is none.</summary>
    public byte[]? Old(string file)
    {
        string path = Path.Combine(_target, file);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public void Finish(string stamp)
    {
        Write(StampFile, stamp);
        string old = _target + ".old";
        Delete(old);
        if (Directory.Exists(_target))
            Directory.Move(_target, old);
        Directory.Move(_draft, _target);
        Delete(old);
    }

    public void Dispose() => Delete(_draft);

    private static void Delete(string directory)
    {
        if (Directory.Exists(directory))
            Directory.Delete(directory, true);
    }
}
