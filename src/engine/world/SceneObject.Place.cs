using System.Numerics;

namespace Banners.Engine;

/// <summary>Where an object is. Left-handed world: x right, y up, z forward.</summary>
public sealed partial class SceneObject
{
    private Vector3 localPosition,
        localScale = Vector3.One;
    private Quaternion localRotation = Quaternion.Identity;
    private Matrix4x4 matrix = Matrix4x4.Identity;
    private Matrix4x4 before;
    private int beforeFrame = -1;
    private int shownFrame = Clock.Frame;
    private bool moved = true;
    private Vector3 aside,
        asideBefore;
    private int asideFrame = -1;

    /// <summary>Changes whenever this object or an ancestor moves: a cheap test for cached results.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition != value)
            {
                localPosition = value;
                Moved();
            }
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation != value)
            {
                localRotation = value;
                Moved();
            }
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale != value)
            {
                localScale = value;
                Moved();
            }
        }
    }

    /// <summary>Sets place, turn and size at once: moving once is cheaper than three times.</summary>
    internal void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        if (localPosition == position && localRotation == rotation && localScale == scale)
            return;
        (localPosition, localRotation, localScale) = (position, rotation, scale);
        Moved();
    }

    public Vector3 LocalAngles
    {
        get => Angles.Of(localRotation);
        set => LocalRotation = Angles.Turn(value);
    }

    public Vector3 Position
    {
        get => Matrix.Translation;
        set => LocalPosition = Parent == null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent == null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent == null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    /// <summary>Product of the scales from the root down.</summary>
    public Vector3 Scale => Parent == null ? localScale : Parent.Scale * localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From local to world, for row vectors.</summary>
    public Matrix4x4 Matrix
    {
        get
        {
            if (!moved)
                return matrix;
            matrix = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
            matrix.Translation = localPosition;
            if (Parent != null)
                matrix *= Parent.Matrix;
            moved = false;
            return matrix;
        }
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, Matrix);

    public Vector3 ToLocal(Vector3 world) =>
        Matrix4x4.Invert(Matrix, out var back) ? Vector3.Transform(world, back) : Vector3.Zero;

    /// <summary>Turns to face a direction; a zero direction keeps the present one.</summary>
    public void Face(Vector3 direction)
    {
        if (Angles.Facing(direction) is { } rotation)
            Rotation = rotation;
    }

    /// <summary>
    /// Where to draw it: between its place before this frame and the present one, by <see cref="Clock.Blend"/>,
    /// so that the picture moves more smoothly than the game steps.
    /// </summary>
    public Matrix4x4 Drawn
    {
        get
        {
            var drawn = Gliding ? Matrix4x4.Lerp(before, Matrix, Clock.Blend) : Matrix;
            drawn.Translation += asideFrame == Clock.Frame ? Vector3.Lerp(asideBefore, aside, Clock.Blend) : aside;
            return drawn;
        }
    }

    /// <summary>
    /// How far from its place it is drawn, with all that it carries. Only the picture changes: contacts, clips and whoever
    /// asks for its position know nothing of it.
    /// </summary>
    public Vector3 Aside
    {
        get => aside;
        set
        {
            if (aside == value)
                return;
            if (asideFrame != Clock.Frame)
                (asideBefore, asideFrame) = (aside, Clock.Frame);
            aside = value;
            foreach (var child in children)
                child.Aside = value;
        }
    }

    /// <summary>Moved in this frame, so that its picture still changes between two steps.</summary>
    internal bool Gliding => beforeFrame == Clock.Frame && Clock.Blend < 1 && shownFrame != Clock.Frame;

    /// <summary>Gliding, and not so far that it was a jump: a reused list cell doesn't fly to its new place.</summary>
    internal bool GlidesWithin(float farthest) =>
        Gliding && (Matrix.Translation - before.Translation).LengthSquared() <= farthest * farthest;

    /// <summary>How far a point of its own has come in this frame.</summary>
    internal float Pace(Vector3 point) =>
        Gliding ? Vector3.Distance(Vector3.Transform(point, before), Vector3.Transform(point, Matrix)) : 0;

    /// <summary>Draws this frame's place as it is: after a jump, nothing glides there.</summary>
    public void Jump()
    {
        beforeFrame = asideFrame = -1;
        foreach (var child in children)
            child.Jump();
    }

    private void Moved()
    {
        if (!moved && beforeFrame != Clock.Frame)
        {
            before = matrix;
            beforeFrame = Clock.Frame;
        }
        moved = true;
        Version++;
        foreach (var child in children)
            child.Moved();
    }
}
