using System.Numerics;

namespace Banners.Engine;

/// <summary>Ground that never ends, with a trodden road along z, and what stands on it.</summary>
internal static class Ground
{
    // Ground is made of squares, so that its far corners fade softly.
    private const float Far = 260;

    public static Mesh Make(Color color, Color road, float wide)
    {
        var m = new Modeller("ground", ("root", Vector3.Zero));
        float[] columns = [-Far, -90, -30, -wide * 1.35f, -wide * 0.95f, wide * 0.95f, wide * 1.35f, 30, 90, Far];
        float[] rows = [-Far, -90, -30, 0, 30, 90, Far];
        var plane = Shapes.Net(columns.Length - 1, rows.Length - 1, false, (u, v) =>
            new(columns[(int)MathF.Round(u * (columns.Length - 1))], 0, rows[(int)MathF.Round(v * (rows.Length - 1))]));
        plane.Seen = Vector3.UnitY;
        m.Add(plane, new(color, Surface.Ground, Line: 0), _ => 0, p => MathF.Abs(p.X) < wide ? road : color);
        return m.Finish();
    }

    /// <summary>Puts props together. A mesh can hold only so many points: what is left over begins the next one.</summary>
    public static List<Mesh> Furnish(IEnumerable<(string Kind, Props.Look Look, Vector3 At, float Turn, float Size, int Seed)> props)
    {
        const int Full = 50000;
        var meshes = new List<Mesh>();
        Modeller? m = null;
        foreach (var (kind, look, at, turn, size, seed) in props)
        {
            m ??= new("props", ("root", Vector3.Zero));
            var target = m;
            Props.Make(kind, look, new(seed), (piece, paint) => target.Add(piece.Scale(size).Turn(0, turn, 0).Move(at), paint, 0));
            if (m.Points < Full) continue;
            meshes.Add(m.Finish());
            m = null;
        }
        if (m != null) meshes.Add(m.Finish());
        return meshes;
    }
}
