/*
 * Turns touches into callbacks for 3D objects. VelkCreate puts one picker on an owner and gives it
 * a camera; callers then register a root object with VelkListen. Every Update casts a ray at the
 * finger's position, climbs from the part it hits to its root and looks that root up in listener.
 * A tap needs both a press and a release that hit something.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Tells which 3D object the player taps. What lies in front of it keeps its taps.</summary>
public sealed class VelkObjectPicker : Component
{
    public Camera? mainCam;
    public readonly Dictionary<SceneObject, Action<SceneObject>> listener = [];
    public bool isMouseDown;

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
        // Without a 3D root the climb runs up to the topmost parent; a null child stays null.
        while (child?.Parent is { } parent && parent != root)
            child = parent;
        return child;
    }

    protected override void Update()
    {
        foreach (var touch in Input.Touches)
        {
            // Other fingers and phases between press and release leave isMouseDown as it is.
            if (touch is not { Id: 0, Phase: TouchPhase.Began or TouchPhase.Ended })
                continue;
            var hit =
                mainCam == null || IsInFront(touch.Position)
                    ? null
                    : Physics.Ray(mainCam.RayAt(touch.Position), mainCam.Mask)?.Object;
            // Read before the next line overwrites isMouseDown: the release needs what the press
            // left there, and itself resets it to false.
            bool isTap = touch.Phase == TouchPhase.Ended && isMouseDown;
            isMouseDown = touch.Phase == TouchPhase.Began && hit != null;
            if (isTap && VelkFindRoot(hit) is { } root && listener.TryGetValue(root, out var callback))
                callback(root);
        }
    }

    private static bool IsInFront(Vector2 at) => Pointer.At(at)?.Layer == LayerManager.Before3DUILayer;
}
