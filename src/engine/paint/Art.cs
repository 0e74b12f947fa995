using SkiaSharp;

namespace Banners.Engine;

/// <summary>The game's painted art, for whoever has no canvas of his own: checks, tests and contact sheets.</summary>
public static class Art
{
    private static Look? look;

    /// <summary>Reads all descriptions of the content, and answers for their names.</summary>
    public static void Open(string content)
    {
        if (look == null)
            Skins.AddSource(name => look?.Find(name));
        string[] files = Directory.Exists(content) ? Directory.GetFiles(content, "*.xml", SearchOption.AllDirectories) : [];
        look = new Look(files.Where(Describes).Order(StringComparer.Ordinal));
        Skins.Forget();
    }

    /// <summary>Whether a file describes art: it lies in a folder "look" or "figures", or in a general's own below "people".</summary>
    public static bool Describes(string file)
    {
        string? folder = Path.GetDirectoryName(file);
        return Path.GetFileName(folder) is "look" or "figures" || Path.GetFileName(Path.GetDirectoryName(folder)) == "people";
    }

    internal static IEnumerable<FigureDescription> People => look?.Figures.Values ?? [];

    internal static FigureDescription? Person(string name) => look?.Figures.GetValueOrDefault(name);

    /// <summary>Every name with a description of its own; families stand there with braces.</summary>
    public static IEnumerable<string> Names => look?.Names ?? [];
    public static IEnumerable<string> Shapes => look?.ShapeNames ?? [];
    public static IEnumerable<string> Figures => People.Select(person => person.Name);

    public static bool Has(string name) => Skins.Find(name) != null;

    /// <summary>The share of a picture that is not clear.</summary>
    public static float Coverage(string name, float scale)
    {
        using var image = Paint(name, scale, 0, 0);
        using var pixels = image.PeekPixels();
        var bytes = pixels.GetPixelSpan<byte>();
        int covered = 0;
        for (int i = 3; i < bytes.Length; i += 4)
            covered += bytes[i] > 0 ? 1 : 0;
        return covered * 4f / bytes.Length;
    }

    /// <summary>Whether it goes on beyond its left or right side. What stands in a field like cut out of paper ends there.</summary>
    public static bool SpillsAside(string name)
    {
        const int Room = 40;
        var skin = Skins.Find(name)!;
        var size = skin.Size;
        using var surface = SKSurface.Create(new SKImageInfo((int)size.Width + 2 * Room, (int)size.Height));
        surface.Canvas.Translate(Room, 0);
        skin.Paint(surface.Canvas, size);
        using var pixels = surface.PeekPixels();
        // A line's soft rim may.
        bool IsPainted(int x) => Enumerable.Range(0, pixels.Height).Any(y => pixels.GetPixelColor(x, y).Alpha > 128);
        return IsPainted(Room - 3) || IsPainted(pixels.Width - Room + 2);
    }

    private static SKImage Paint(string name, float scale, float width, float height)
    {
        var skin = Skins.Find(name) ?? throw new ArgumentException($"nobody paints \"{name}\"");
        var size = width > 0 ? new SKSize(width, height) : skin.Size;
        float over = skin.Overhang;
        using var surface = SKSurface.Create(
            new SKImageInfo(
                (int)MathF.Ceiling((size.Width + over * 2) * scale),
                (int)MathF.Ceiling((size.Height + over * 2) * scale)
            )
        );
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(over, over);
        skin.Paint(surface.Canvas, size);
        return surface.Snapshot();
    }
}
