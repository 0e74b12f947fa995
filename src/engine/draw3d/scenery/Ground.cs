using System.Numerics;
using SkiaSharp;

namespace Banners.Engine;

/// <summary>Ground that never ends, with a road along z, and what stands on it.</summary>
internal static class Ground
{
    private const float Far = 260;

    // A skin of the ground has so many of its own units for one of the world.
    private const float Fine = 32;

    /// <summary>The field, and the road if it has one. Each point of the picture lies on only one of them.</summary>
    public static IEnumerable<Mesh> Make(Skin field, Color color, Skin? road)
    {
        using var growth = Strokes(field);
        void PaintField(SKCanvas canvas, SKRect area)
        {
            canvas.Clear(color.ToSkia());
            canvas.Translate(0, -area.Top);
            for (float x = -field.Size.Width; x <= area.Right; x += field.Size.Width)
            for (float y = -2 * field.Size.Height; y <= area.Bottom + field.Size.Height; y += field.Size.Height)
                canvas.DrawPicture(growth, x, y);
        }
        var whole = SKRect.Create(field.Size);
        var open = Endless(whole, 1024, 1024, canvas => PaintField(canvas, whole));
        float half = road == null ? 0 : road.Size.Height / Fine / 2;
        yield return Plane(open, whole, [-Far, -90, -30, -half], [half, 30, 90, Far]);
        if (road == null)
            yield break;
        var strip = SKRect.Create(0, -half * Fine, road.Size.Width, road.Size.Height);
        // It is seen from its side at a flat angle, so it needs fewer pixels across than along.
        var trodden = Endless(
            strip,
            2048,
            640,
            canvas =>
            {
                PaintField(canvas, strip);
                canvas.Translate(0, strip.Top);
                road.Paint(canvas, road.Size);
            }
        );
        yield return Plane(trodden, strip, [-half, half]);
    }

    private static Painting Endless(SKRect area, int width, int height, Action<SKCanvas> paint) =>
        new(
            width,
            height,
            Painting.Edges.Repeat,
            canvas =>
            {
                canvas.Scale(width / area.Width, height / area.Height);
                paint(canvas);
            }
        );

    /// <summary>With all that reaches over its edges: what leaves on one side has to come in on the other.</summary>
    private static SKPicture Strokes(Skin skin)
    {
        const float Over = 160;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Inflate(SKRect.Create(skin.Size), Over, Over));
        skin.Paint(canvas, skin.Size);
        return recorder.EndRecording();
    }

    /// <param name="area">What the painting shows: z runs to the right and x down.</param>
    /// <param name="strips">For each strip along z, where its squares meet.</param>
    private static Mesh Plane(Painting painting, SKRect area, params float[][] strips)
    {
        float[] rows = [-Far, -90, -30, 0, 30, 90, Far];
        var fit = new Vector3(Fine / area.Width, Fine / area.Height, -area.Top / area.Height);
        var vertices = new List<Mesh.Vertex>();
        var indices = new List<ushort>();
        foreach (float[] columns in strips)
            for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < columns.Length; column++)
            {
                int at = vertices.Count,
                    before = at - columns.Length;
                vertices.Add(
                    new()
                    {
                        Position = new(columns[column], 0, rows[row]),
                        Normal = fit,
                        Kind = (byte)Surface.Ground,
                    }
                );
                if (row > 0 && column > 0)
                    indices.AddRange([
                        (ushort)(before - 1),
                        (ushort)before,
                        (ushort)at,
                        (ushort)(before - 1),
                        (ushort)at,
                        (ushort)(at - 1),
                    ]);
            }
        return new("ground", [.. vertices], [.. indices], ["root"], [default]) { Painting = painting };
    }

    /// <summary>Puts props together. A mesh can hold only so many points: what is left over begins the next one.</summary>
    public static IEnumerable<Mesh> Furnish(IEnumerable<Prop> props)
    {
        const int Full = 50000;
        Modeller? m = null;
        foreach (var p in props)
        {
            m ??= new("props", ("root", Vector3.Zero));
            var target = m;
            PropMaker.Make(
                p.Kind,
                p.Colors,
                new(p.Seed),
                (piece, paint) => target.Add(piece.Scale(p.Size).Turn(0, p.Turn ?? 0, 0).Move(p.At), paint, 0)
            );
            if (m.Points < Full)
                continue;
            yield return m.Finish();
            m = null;
        }
        if (m != null)
            yield return m.Finish();
    }
}
