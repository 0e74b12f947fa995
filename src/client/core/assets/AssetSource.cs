using Banners.Engine;

namespace Banners.Client;

/// <summary>A picture that the kit shows by its name.</summary>
public sealed record PictureAsset(string Name);

/// <summary>Where assets come from: what a name begins with tells how it is made.</summary>
public static class AssetSource
{
    /// <summary>Takes up what was installed, before the first asset is asked for.</summary>
    public static void Open()
    {
        string root = Path.Combine(GameFolders.Installed, "Resources"),
            clips = Path.Combine(root, "clips");
        WindowElements.Register();
        Assets.Clear();
        Assets.AddFolder(root);
        Art.Open(root);
        if (Directory.Exists(clips))
            Clips.Load(clips);
    }

    /// <summary>Null when nobody has made such an asset.</summary>
    internal static object? Load(string name)
    {
        if (name.Contains('@'))
            return Clips.Find(name);
        if (Templates.Exists(name))
            return Templates.Find(name);
        if (Sound.Find(name) is { } sound)
            return sound;
        if (name.StartsWith("mat_", StringComparison.Ordinal))
            return Materials.Find(name);
        if (name.StartsWith("atlas_", StringComparison.Ordinal) || Art.Has(name))
            return new PictureAsset(name);
        return Assets.Text(name);
    }
}
