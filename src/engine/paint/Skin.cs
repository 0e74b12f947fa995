using SkiaSharp;

namespace Banners.Engine;

/// <summary>
/// A picture that paints itself sharply at any scale. Measures are design units (the screen is 1280 × 720
/// of them); the canvas is already scaled, with the origin at the top left of the area.
/// </summary>
internal abstract class Skin
{
    /// <summary>Its natural size.</summary>
    public abstract SKSize Size { get; }

    /// <summary>
    /// Width of the rim that keeps its shape when the picture is stretched. Above 0 it is painted once and
    /// drawn in nine parts; 0 means that every size is painted anew.
    /// </summary>
    public virtual float Rim => 0;

    /// <summary>How far shadows and glows reach beyond the area on each side.</summary>
    public virtual float Overhang => 0;

    /// <summary>It bears letters, and so is never mirrored.</summary>
    public virtual bool IsWritten => false;

    public abstract void Paint(SKCanvas canvas, SKSize size);
}

/// <summary>Finds the skin of a name. Each source is asked in turn until one answers.</summary>
internal static class Skins
{
    private static readonly List<Func<string, Skin?>> sources = [PlainSkin.Find, Emblem.Find];
    private static readonly Dictionary<string, Skin?> known = [];

    public static void AddSource(Func<string, Skin?> source)
    {
        sources.Add(source);
        known.Clear();
    }

    /// <summary>Null when nobody knows the name: the caller draws a grey tile with the name on it.</summary>
    public static Skin? Find(string name)
    {
        if (known.TryGetValue(name, out var skin))
            return skin;
        foreach (var source in sources)
            if ((skin = source(name)) != null)
                break;
        return known[name] = skin;
    }

    /// <summary>After the files that describe skins have changed.</summary>
    public static void Forget() => known.Clear();
}
