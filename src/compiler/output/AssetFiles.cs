namespace Banners.Compiler.Output;

/// <summary>Windows, cells, models, clips and the like: files that the game loads as they stand, by their name alone.</summary>
public static class AssetFiles
{
    private static readonly string[] Compiled = ["tables", "texts", "units", "levels", "sounds", ConfigFiles.Folder];

    /// <summary>From the asset's name to its file below the content directory.</summary>
    public static SortedDictionary<string, string> Find(string root)
    {
        var files = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string folder in Directory.GetDirectories(root).Where(d => !Compiled.Contains(Path.GetFileName(d))))
            foreach (string file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                files[Path.GetFileNameWithoutExtension(file)] = Path.GetRelativePath(root, file).Replace('\\', '/');
        return files;
    }
}
