using System.IO.Compression;

namespace Banners.Client;

/// <summary>A downloaded archive of assets.</summary>
public sealed class AssetBundle : IDisposable
{
    private readonly ZipArchive archive;

    private AssetBundle(ZipArchive archive) => this.archive = archive;

    /// <exception cref="InvalidDataException">The file is no archive.</exception>
    public static AssetBundle Load(string path) => new(ZipFile.OpenRead(path));

    /// <summary>The asset whose file has that name, whatever its folder and ending; null when there is none.</summary>
    public byte[]? Read(string name)
    {
        if (archive.Entries.FirstOrDefault(e => Path.GetFileNameWithoutExtension(e.Name) == name) is not { } entry)
            return null;
        using var stream = entry.Open();
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        return bytes.ToArray();
    }

    /// <summary>Closes the archive; what was read from it stays.</summary>
    public void Unload() => archive.Dispose();

    public void Dispose() => Unload();
}
