using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Where the interface shows the point above a thing in 3D, and whether that is in the picture.</summary>
internal readonly record struct HudAnchor(Vector3 Place, bool Visible)
{
    public static HudAnchor Above(SceneObject target, float height, Camera gameCamera, Camera uiCamera)
    {
        var seen = gameCamera.ToViewport((target.Position + target.Aside) with { Y = height });
        bool visible = (gameCamera.Ortho || seen.Z > 0) && seen is { X: > 0 and < 1, Y: > 0 and < 1 };
        var at = uiCamera.FromViewport(seen) / ScaleManager.instance.Scale;
        return new(new(MathF.Floor(at.X), MathF.Floor(at.Y), 0), visible);
    }
}
