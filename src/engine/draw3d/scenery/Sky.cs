using System.Numerics;

namespace Banners.Engine;

/// <summary>Sky and far hills: one painting that goes around the world four times, every other time mirrored.</summary>
internal static class Sky
{
    // What the painting shows of the sky, in degrees. Below the horizon it goes on as mist.
    private const float Wide = 90,
        Top = 20,
        Bottom = -2.5f;
    private const int Columns = 64;

    // Above the painting the sky has the colour of one place on its rim: a star there would be drawn out to the zenith.
    private static readonly (float Up, bool IsPlain)[] rows =
    [
        (-89, false),
        (Bottom, false),
        (0, false),
        (5, false),
        (10, false),
        (15, false),
        (Top, false),
        (Top, true),
        (45, true),
        (89, true),
    ];

    public static Mesh Make(Skin skin)
    {
        var vertices = new List<Mesh.Vertex>();
        var indices = new List<ushort>();
        foreach (var (up, isPlain) in rows)
            for (int i = 0; i <= Columns; i++)
            {
                float turn = i * 360f / Columns;
                // The seams between the paintings lie where nobody looks for long.
                vertices.Add(
                    new()
                    {
                        Position = Vector3.Transform(Vector3.UnitZ * 100, Angles.Turn(-up, turn, 0)),
                        Normal = new(0, isPlain ? 0.5f : turn / Wide + 0.5f, (Top - up) / (Top - Bottom)),
                        R = 255,
                        G = 255,
                        B = 255,
                        Kind = (byte)Surface.Far,
                    }
                );
            }
        for (int row = 0; row + 1 < rows.Length; row++)
        for (int i = 0; i < Columns; i++)
        {
            int low = row * (Columns + 1) + i,
                high = low + Columns + 1;
            indices.AddRange([(ushort)low, (ushort)(low + 1), (ushort)(high + 1), (ushort)low, (ushort)(high + 1), (ushort)high]);
        }
        // Twice as sharp on large screens, where the hills would look washed out.
        int factor = Screen.Scale > 1.25f ? 2 : 1;
        return new("sky", [.. vertices], [.. indices], ["root"], [default])
        {
            Painting = Painting.Of(skin, 2048 * factor, 512 * factor, Painting.Edges.MirrorAcross),
        };
    }
}
