using System.Text.Json;

namespace Banners.Client;

/// <summary>Files are there as a whole or as they were before, whenever the game stops; and nobody goes on with a part of one.</summary>
public static class WholeFile
{
    public static void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using (var draft = Draft(path))
        {
            draft.Write(bytes);
            draft.Flush(flushToDisk: true);
        }
        File.Move(DraftOf(path), path, overwrite: true);
    }

    public static void Write(string path, Action<Stream> write)
    {
        using (var draft = Draft(path))
        {
            write(draft);
            draft.Flush(flushToDisk: true);
        }
        File.Move(DraftOf(path), path, overwrite: true);
    }

    private static string DraftOf(string path) => path + ".new";

    private static FileStream Draft(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        return new(DraftOf(path), FileMode.Create, FileAccess.Write, FileShare.None);
    }

    /// <exception cref="InvalidDataException">The bytes make no sense to the parser; the message names the file.</exception>
    public static T Parse<T>(string path, byte[] bytes, Func<byte[], T> parse)
    {
        try
        {
            return parse(bytes);
        }
        catch (Exception e) when (e is InvalidDataException or JsonException)
        {
            throw new InvalidDataException(
                bytes.Length == 0 ? $"{path} is missing or empty." : $"{path} is damaged: {e.Message}",
                e
            );
        }
    }
}
