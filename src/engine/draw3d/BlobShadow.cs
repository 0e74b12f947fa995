using System.Numerics;

namespace Banners.Engine;

/// <summary>A soft dark patch on the ground under whatever stands there.</summary>
public static class BlobShadow
{
    private const float Radius = 0.42f;
    private const int Rings = 5;

    private static Mesh? mesh;

    public static void Build(SceneObject o) => o.Add<Renderer>().Mesh = mesh ??= Make();

    // Discs on top of one another: the fewer cover a place, the fainter it is.
    private static Mesh Make()
    {
        var m = new Modeller("shadow", ("root", Vector3.Zero));
        for (int i = 0; i < Rings; i++)
        {
            var disc = Shapes.Turned(20, (0, 0), (Radius * (i + 2) / (Rings + 1), 0));
            disc.Seen = Vector3.UnitY;
            m.Add(disc, new(Color.Black.WithAlpha(0.11f), Surface.Clear, Line: 0), 0);
        }
        return m.Finish();
    }
}
