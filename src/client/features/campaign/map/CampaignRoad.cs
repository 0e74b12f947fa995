using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The dotted road through a chapter's stages, red as far as the player has come.</summary>
public sealed class CampaignRoad : Component
{
    private const float Gap = 17,
        Clearance = 30;
    private const int Samples = 80,
        DotSize = 11;

    private readonly List<Sprite> dots = [];

    /// <param name="places">Of the stages, in their order.</param>
    /// <param name="won">So many stretches lie behind him.</param>
    public void Show(List<Vector3> places, int won)
    {
        int used = 0;
        for (int stretch = 0; stretch < places.Count - 1; stretch++)
            foreach (var place in DotsOf(places, stretch))
            {
                var dot = Dot(used++);
                dot.Name = stretch < won ? "road_dot_won" : "road_dot";
                dot.Object.LocalPosition = place;
                dot.Object.Jump();
            }
        foreach (var (index, dot) in dots.Index())
            dot.Object.ActiveSelf = index < used;
    }

    private static IEnumerable<Vector3> DotsOf(List<Vector3> places, int stretch)
    {
        Vector3 Place(int offset) => places[Math.Clamp(stretch + offset, 0, places.Count - 1)];
        var last = Place(0);
        for (int sample = 1; sample < Samples; sample++)
        {
            var point = Curve(Place(-1), Place(0), Place(1), Place(2), (float)sample / Samples);
            bool isClear = Vector3.Distance(point, Place(0)) > Clearance && Vector3.Distance(point, Place(1)) > Clearance;
            if (isClear && Vector3.Distance(point, last) >= Gap)
                yield return last = point;
        }
    }

    /// <summary>From b to c, bent so that it goes on smoothly towards its neighbours.</summary>
    private static Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));

    private Sprite Dot(int index)
    {
        if (index < dots.Count)
            return dots[index];
        var dot = new SceneObject("dot", Object) { Layer = Object.Layer }.Add<Sprite>();
        dot.Width = dot.Height = DotSize;
        dot.Depth = Get<Widget>()!.Depth;
        dots.Add(dot);
        return dot;
    }
}
