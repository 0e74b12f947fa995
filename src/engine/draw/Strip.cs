/*
 * Collects captured pictures with their captions in memory, then lays them out in rows of three,
 * scaled down or up to one width, and writes them as a single PNG. Saving ends by disposing the
 * pictures, which only empties the list, so the same object can take a new series.
 */
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Pictures of the screen, taken one after another and kept side by side in one file: a motion can be judged from them.</summary>
public sealed class Strip : IDisposable
{
    private const int Columns = 3,
        FrameWidth = 640,
        Gap = 4,
        CaptionSize = 16;

    /// <summary>
    /// Owns the pictures until Dispose frees them.
    /// </summary>
    private readonly List<(SKImage Picture, string Caption)> frames = [];

    public int Count => frames.Count;

    /// <summary>Draws the world as it is now.</summary>
    public void Take(string caption) => frames.Add((Window.Capture(), caption));

    /// <summary>Writes a PNG of what has been taken, and begins anew.</summary>
    public void Save(string path)
    {
        // Follows the screen's shape at saving, for all frames: 1280 × 720 gives 360, and pictures
        // of another shape are stretched.
        int height = FrameWidth * Screen.Height / Screen.Width;
        // Rounds up, so four frames get two rows.
        int rows = (Count + Columns - 1) / Columns;
        using var sheet = SKSurface.Create(new SKImageInfo(Math.Min(Count, Columns) * (FrameWidth + Gap), rows * (height + Gap)));
        sheet.Canvas.Clear(SKColors.Black);
        foreach (var (index, (picture, caption)) in frames.Index())
        {
            // Index 4 falls in column 1, row 1, thus at (644, 364) when the height is 360.
            var place = SKRect.Create(index % Columns * (FrameWidth + Gap), index / Columns * (height + Gap), FrameWidth, height);
            sheet.Canvas.DrawImage(picture, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            Write(sheet.Canvas, caption, place);
        }
        using var image = sheet.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        // The full path gives even a bare file name a folder.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, png.ToArray());
        Dispose();
    }

    public void Dispose()
    {
        frames.ForEach(frame => frame.Picture.Dispose());
        frames.Clear();
    }

    private static void Write(SKCanvas canvas, string caption, SKRect frame)
    {
        using var font = new SKFont(Fonts.Find("sans")['a'].Face, CaptionSize);
        using var paint = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        // Drawn before the text, as wide as the caption plus a gap on either side.
        canvas.DrawRect(
            frame.Left,
            frame.Bottom - CaptionSize - Gap,
            font.MeasureText(caption) + 2 * Gap,
            CaptionSize + Gap,
            paint
        );
        paint.Color = SKColors.White;
        canvas.DrawText(caption, frame.Left + Gap, frame.Bottom - Gap, SKTextAlign.Left, font, paint);
    }
}
