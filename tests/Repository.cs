using System.Text.RegularExpressions;

namespace Banners.Tests;

/// <summary>Where the sources of the running tests lie.</summary>
public static class Repository
{
    public static readonly string Root = FindRoot();
    public static readonly string Content = Path.Combine(Root, "content");

    /// <summary>The first line with a word in it, as "src/client/ui/Wording.cs:12"; null when there is none.</summary>
    public static string? Place(string word, string folder, string files) =>
        Directory
            .EnumerateFiles(Path.Combine(Root, folder), files, SearchOption.AllDirectories)
            .Order()
            .SelectMany(file => File.ReadLines(file).Select((line, i) => (File: file, Text: line, Number: i + 1)))
            .Where(line => Regex.IsMatch(line.Text, $@"(?<!\w){Regex.Escape(word)}(?!\w)"))
            .Select(line => $"{Path.GetRelativePath(Root, line.File)}:{line.Number}")
            .FirstOrDefault();

    private static string FindRoot()
    {
        var directory = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(directory.FullName, "banners.slnx")))
            directory = directory.Parent!;
        return directory.FullName;
    }
}
