using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Looks at the figures that stand between a window's background and its controls.</summary>
public static class StageCamera
{
    /// <summary>From the front and a little from above.</summary>
    public static readonly Vector3 Frontal = new(7.5f, 180, 0);

    /// <summary>On an object of its own, which the screen destroys when it goes.</summary>
    public static Camera Make(string name, Vector3 place, Vector3 angles, float fieldOfView, float far = 300, float depth = 2)
    {
        var camera = new SceneObject(name) { LocalPosition = place, LocalAngles = angles }.Add<Camera>();
        camera.Mask = LayerManager.GetAllLayerMask(LayerManager.Body, LayerManager.Weapon, LayerManager.Default);
        camera.Depth = depth;
        camera.FieldOfView = fieldOfView;
        camera.Near = 0.01f;
        camera.Far = far;
        return camera;
    }

    /// <summary>Puts a painted scene behind the figures and the bar of currencies.</summary>
    public static void SendBehind(Panel scenery)
    {
        Utils.SetLayer(scenery.Object, LayerManager.After3DUILayer);
        scenery.Depth = 0;
    }
}
