using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Tells which 3D object the player taps. What lies in front of it keeps its taps.</summary>
public sealed class VelkObjectPicker : Component
{
    // Design units that a finger moves in a tap.
    private const float Tremble = 10;

    public Camera? mainCam;
    public readonly Dictionary<SceneObject, Action<SceneObject>> listener = [];
    public bool isMouseDown;
    private Vector2 start;

    public static VelkObjectPicker VelkCreate(SceneObject owner, Camera mainCam)
    {
        var picker = owner.GetOrAdd<VelkObjectPicker>();
        picker.mainCam = mainCam;
        return picker;
    }

    public void VelkListen(SceneObject tag, Action<SceneObject> callback) => listener[tag] = callback;

    public void VelkRemove(SceneObject tag) => listener.Remove(tag);

    /// <summary>Holds everything in 3D that windows show.</summary>
    public static SceneObject? VelkRoot3D => UI3DManager.instance is { Exists: true } root ? root.Object : null;

    /// <summary>The whole thing of which an object is a part.</summary>
    public static SceneObject? VelkFindRoot(SceneObject? child)
    {
        var root = VelkRoot3D;
        while (child?.Parent is { } parent && parent != root)
            child = parent;
        return child;
    }

    protected override void Update()
    {
        foreach (var touch in Input.Touches)
        {
            if (touch.Id != 0)
                continue;
            if (touch.Phase == TouchPhase.Began)
                (isMouseDown, start) = (Pick(touch.Position) != null, touch.Position);
            else if (touch.Phase == TouchPhase.Ended)
            {
                // A drag turns what lies under the finger.
                bool isTap = isMouseDown && Vector2.Distance(start, touch.Position) < Tremble * Screen.Scale;
                isMouseDown = false;
                if (isTap && VelkFindRoot(Pick(touch.Position)) is { } root && listener.TryGetValue(root, out var callback))
                    callback(root);
            }
        }
    }

    private SceneObject? Pick(Vector2 at) =>
        mainCam == null || Pointer.At(at)?.Get<HitArea>() != null ? null : Physics.Ray(mainCam.RayAt(at), mainCam.Mask)?.Object;
}
