using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Looks at what stands between a window's background and its controls, from the front and a little from above.</summary>
public static class ShowCamera
{
    public static SceneObject Make(string name, float depth, float fieldOfView, Vector3 place)
    {
        var stand = new SceneObject(name) { LocalPosition = place, LocalRotation = Angles.Turn(new(7.5f, 180, 0)) };
        var eye = stand.Add<Camera>();
        eye.Mask = LayerManager.GetAllLayerMask(LayerManager.Body, LayerManager.Weapon, LayerManager.Default);
        eye.Depth = depth;
        eye.FieldOfView = fieldOfView;
        eye.Near = 0.01f;
        eye.Far = 300;
        return stand;
    }
}
