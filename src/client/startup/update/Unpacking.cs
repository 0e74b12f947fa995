using System.IO.Compression;
using System.Text;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Unpacks one pack on a worker thread, on top of what the directory holds. No entry is written outside of it.</summary>
public sealed class Unpacking
{
    /// <summary>A small pack can hold more than any disk.</summary>
    public const long MostBytes = 1 << 30;

    /// <summary>Keeps over which installation the updates of a directory were laid.</summary>
    public const string Below = "installation.txt";

    private readonly Task work;
    private volatile int done,
        total;

    public Unpacking(byte[] pack, string directory) => work = Task.Run(() => Run(pack, directory));

    public bool Ended => work.IsCompleted;

    /// <summary>Null when all went well, once ended.</summary>
    public Exception? Failure => work.Exception?.GetBaseException();

    public int Done => done;
    public int Total => total;

    /// <summary>The pack brought a code file, once ended.</summary>
    public bool HasCode { get; private set; }

    /// <summary>The pack was made for another version of the game and was left packed, once ended.</summary>
    public bool IsForAnotherGame { get; private set; }

    private void Run(byte[] pack, string directory)
    {
        Directory.CreateDirectory(directory);
        using var archive = new ZipArchive(new MemoryStream(pack), ZipArchiveMode.Read);
        // An entry never yields more than it says.
        if (archive.Entries.Sum(entry => entry.Length) > MostBytes)
            throw new InvalidDataException("The pack holds more than any update needs");
        IsForAnotherGame = BuildMark.In(archive) != InstalledData.Build;
        if (IsForAnotherGame)
            return;
        total = archive.Entries.Count;
        foreach (var entry in archive.Entries)
        {
            if (!entry.FullName.EndsWith('/') && Target(directory, entry.FullName) is { } target)
            {
                HasCode |= entry.FullName.EndsWith(PathManager.codeFile, StringComparison.Ordinal);
                using var content = entry.Open();
                WholeFile.Write(target, content.CopyTo);
            }
            done++;
        }
        WholeFile.Write(Path.Combine(directory, Below), Encoding.UTF8.GetBytes(InstalledData.Installation));
    }

    /// <summary>Where an entry goes; null when that is not below the directory.</summary>
    public static string? Target(string directory, string entry)
    {
        // Packs may come from another system, and a drive or a stream of a file hides behind a colon.
        string name = entry.Replace('\\', '/');
        if (name.StartsWith('/') || name.AsSpan().ContainsAny(':', '\0'))
            return null;
        string root = Path.GetFullPath(directory).TrimEnd(Path.DirectorySeparatorChar) + Path.DirectorySeparatorChar;
        string full = Path.GetFullPath(Path.Combine(root, name));
        return full.Length > root.Length && full.StartsWith(root, StringComparison.Ordinal) ? full : null;
    }
}
