using System.Numerics;

namespace Banners.Engine;

/// <summary>Ground that never ends, with a trodden road along z, and what stands on it.</summary>
internal static class Ground
{
    private const float Far = 260;

    public static Mesh Make(Skin field, Color color, Color road, float wide)
    {
        var m = new Modeller("ground", ("root", Vector3.Zero));
        // Squares, so that the far corners fade softly. The rims of the road run somewhere between the inner columns.
        float[] columns = [-Far, -90, -30, -wide * 1.5f, -wide * 0.8f, wide * 0.8f, wide * 1.5f, 30, 90, Far];
        float[] rows = [-Far, -90, -30, 0, 30, 90, Far];
        var plane = Shapes.Net(
            columns.Length - 1,
            rows.Length - 1,
            false,
            (u, v) => new(columns[(int)MathF.Round(u * (columns.Length - 1))], 0, rows[(int)MathF.Round(v * (rows.Length - 1))])
        );
        plane.Seen = Vector3.UnitY;
        m.Add(plane, new(road, Surface.Ground, Line: 0), _ => 0, p => road.WithAlpha(MathF.Abs(p.X) < wide ? 1 : 0));
        var mesh = m.Finish();
        mesh.Painting = Painting.Endless(field, color, 1024);
        return mesh;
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
            Props.Make(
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
