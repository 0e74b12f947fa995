namespace Banners.Compiler;

/// <summary>The content is what all areas share and, laid out alike, a folder for each area below "features".</summary>
public static class Areas
{
    public const string Folder = "features";

    /// <summary>The shared file of that name, then those of the areas; as paths below the content directory.</summary>
    public static IEnumerable<string> Files(string root, string name) =>
        Homes(root).Select(home => home + name).Where(file => File.Exists(Path.Combine(root, file)));

    /// <summary>What lies in the shared folder of that name, then in those of the areas.</summary>
    public static IEnumerable<string> Files(string root, string folder, string pattern) =>
        from home in Homes(root)
        where Directory.Exists(Path.Combine(root, home + folder))
        from path in Directory.GetFiles(Path.Combine(root, home + folder), pattern).Order(StringComparer.Ordinal)
        select $"{home}{folder}/{Path.GetFileName(path)}";

    /// <summary>The path of a file below its area's folder; that of a shared file as it is.</summary>
    public static string Within(string file) => file.Split('/', 3) is [Folder, _, var rest] ? rest : file;

    private static IEnumerable<string> Homes(string root)
    {
        string areas = Path.Combine(root, Folder);
        string[] folders = Directory.Exists(areas) ? Directory.GetDirectories(areas) : [];
        return folders.Order(StringComparer.Ordinal).Select(area => $"{Folder}/{Path.GetFileName(area)}/").Prepend("");
    }
}
