using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Lets the player turn a model by dragging it.</summary>
public sealed class VelkSpinWithMouse : Component, IDragged
{
    /// <summary>What turns; empty for the object itself.</summary>
    public SceneObject? target;
    public float speed = 1;

    /// <summary>Gives a general the body by which he is turned.</summary>
    public static void Let(SceneObject general)
    {
        general.GetOrAdd<VelkSpinWithMouse>();
        var body = general.GetOrAdd<Collider>();
        body.Shape = Shape.Capsule;
        body.Radius = 0.5f;
        body.Height = 2;
        body.Center = new(0, 0.9f, 0);
    }

    public void OnDrag(Vector2 delta)
    {
        Pointer.CancelClick(Object);
        var turned = target ?? Object;
        turned.LocalRotation =
            Quaternion.CreateFromAxisAngle(Vector3.UnitY, -0.5f * delta.X * speed * MathF.PI / 180) * turned.LocalRotation;
    }
}

/// <summary>The camera of 3D content inside windows.</summary>
public sealed class VelkUI3DCamera : VelkCameraBase<VelkUI3DCamera>;
