using Banners.Compiler.Tables;

namespace Banners.Compiler.Output;

/// <summary>Windows, figures, clips and the like: files that the game loads as they stand, by their name alone.</summary>
public static class AssetFiles
{
    /// <summary>Folders and files that the compiler turns into something else.</summary>
    private static readonly string[] Compiled =
    [
        "tables",
        InterfaceTexts.File,
        Schema.File,
        "levels",
        "sounds",
        ConfigFiles.Folder,
    ];

    /// <summary>From the asset's name to its file below the content directory.</summary>
    public static SortedDictionary<string, string> Find(string root, Faults faults)
    {
        var files = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string path in Directory.GetFiles(root, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string file = Path.GetRelativePath(root, path).Replace('\\', '/'),
                name = Path.GetFileNameWithoutExtension(file);
            string home = Areas.Within(file).Split('/')[0];
            if (Compiled.Contains(home) || home == GeneralFile.Folder && !file.EndsWith(".xml") || file.EndsWith(".md"))
                continue;
            if (files.TryGetValue(name, out string? other))
                faults.Add(file, 1, "", $"{other} has the same name: the game would find only one of them");
            files[name] = file;
        }
        return files;
    }
}
