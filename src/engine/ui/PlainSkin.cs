/*
 * Paints a small white tile, found by exact name, which Painted can stretch to a widget's size.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>"white": an even ground that takes any colour.</summary>
internal sealed class PlainSkin : Skin
{
    public override SKSize Size => new(12, 12);
    /// <summary>
    /// Being above 0, it makes Painted key the piece by Size, so widgets of different sizes share
    /// one per scale.
    /// </summary>
    public override float Rim => 4;

    public override void Paint(SKCanvas canvas, SKSize size)
    {
        using var white = new SKPaint { Color = SKColors.White };
        canvas.DrawRect(0, 0, size.Width, size.Height, white);
    }

    public static Skin? Find(string name) => name == "white" ? new PlainSkin() : null;
}
