using System.Numerics;
using Rectangle = System.Drawing.Rectangle;

namespace Banners.Engine;

/// <summary>Size of the picture in pixels. Tests set it; the window keeps it up to date.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1280;
    public static int Height { get; private set; } = 720;

    public static Vector2 Size => new(Width, Height);
    internal static Rectangle Area => new(0, 0, Width, Height);

    /// <summary>Pixels of a design unit: 1280 × 720 of them are always visible.</summary>
    public static float Scale => Math.Min(Width / 1280f, Height / 720f);

    /// <summary>How much higher the screen is than one of the design's shape and the same width; 1 for wider ones.</summary>
    public static float Tallness => Height / (720 * Scale);

    /// <summary>Dots per inch, 100 when the system doesn't tell.</summary>
    public static float Dpi { get; internal set; } = 100;

    /// <summary>Called after the size has changed.</summary>
    public static event Action? Resized;

    public static void Resize(int width, int height)
    {
        width = Math.Max(1, width);
        height = Math.Max(1, height);
        if (width == Width && height == Height)
            return;
        Width = width;
        Height = height;
        Resized?.Invoke();
    }
}
