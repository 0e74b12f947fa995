using System.IO.Compression;

namespace Banners.Messages;

/// <summary>
/// Texts and tables fit the game that they were made beside: its code, windows and pictures. Its mark lies among the settings, so
/// that an update pack brings along for which game it is.
/// </summary>
public static class BuildMark
{
    public const string File = "config/build.txt";

    /// <summary>Lies in the installed data, and changes with everything that they are made from.</summary>
    public const string Installation = "made-from.txt";

    /// <param name="folder">Holds texts, tables and settings.</param>
    /// <returns>Empty when there is none.</returns>
    public static string In(string folder)
    {
        string path = Path.Combine(folder, File);
        return System.IO.File.Exists(path) ? System.IO.File.ReadAllText(path) : "";
    }

    /// <summary>Empty in packs of the first versions.</summary>
    public static string In(ZipArchive pack)
    {
        if (pack.GetEntry(File) is not { } entry)
            return "";
        using var text = new StreamReader(entry.Open());
        return text.ReadToEnd();
    }
}
