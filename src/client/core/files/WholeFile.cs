using System.Text.Json;

namespace Banners.Client;

/// <summary>Files are there as a whole or as they were before, whenever the game stops; and nobody goes on with a part of one.</summary>
public static class WholeFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string draft = path + ".new";
        using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(draft, path, overwrite: true);
    }

    /// <exception cref="InvalidDataException">The bytes make no sense to the parser; the message names the file.</exception>
    public static T Parse<T>(string path, byte[] bytes, Func<byte[], T> parse)
    {
        try { return parse(bytes); }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            throw new InvalidDataException($"{path} is {(bytes.Length == 0 ? "missing or empty" : "damaged")}: {e.Message}", e);
        }
    }
}
