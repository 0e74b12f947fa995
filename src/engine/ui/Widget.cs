using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Something flat with a size in design units. It is drawn by the cameras that see its layer: by the depth
/// of its panel, then its own depth, then the order of the objects.
/// </summary>
public abstract class Widget : Component
{
    // A farther move within one step is a jump and not a motion.
    internal const float FarthestGlide = 240;

    // A countdown changes every second, and is lively too.
    private const int LivelyPictures = 90;

    [Authored]
    private float width = 100,
        height = 100;

    [Authored]
    private Pivot pivot = Pivot.Center;

    [Authored]
    private Color color = Color.White;

    [Authored]
    private int depth;

    private float shade = 1;

    private readonly Quads quads = new();
    private bool changed = true,
        wasGliding;
    private int version,
        panelStamp,
        generation,
        changedIn = -LivelyPictures;

    public virtual float Width
    {
        get => width;
        set => Set(ref width, value);
    }
    public virtual float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>A new pivot moves the object to it, so that the widget stays where it is seen.</summary>
    public Pivot Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value)
                return;
            var before = Area;
            pivot = value;
            var now = Area;
            Object.LocalPosition +=
                Vector3.Transform(new(before.Left - now.Left, before.Bottom - now.Bottom, 0), Object.LocalRotation)
                * Object.LocalScale;
            Changed();
        }
    }

    public Color Color
    {
        get => color;
        set => Set(ref color, value);
    }
    public float Alpha
    {
        get => color.A;
        set => Color = color with { A = value };
    }

    public int Depth
    {
        get => depth;
        set
        {
            if (depth == value)
                return;
            depth = value;
            Interface.Rearrange();
        }
    }

    /// <summary>Darkens it on top of its colour, for pressed and disabled buttons.</summary>
    internal float Shade
    {
        get => shade;
        set => Set(ref shade, value);
    }

    /// <summary>The panel that shows it: the nearest one above.</summary>
    public Panel? Panel => Object.GetAbove<Panel>();

    /// <summary>Its area in its own units, seen from its object; y up.</summary>
    public Rect Area
    {
        get
        {
            var (w, h) = (Width, Height);
            var part = pivot.Part();
            return new(-w * part.X, -h * part.Y, w, h);
        }
    }

    /// <summary>The panel it is drawn in, as of the last arrangement.</summary>
    internal Panel? ShownBy;

    internal Quads Quads => quads;

    /// <summary>Changes whenever its quads do.</summary>
    internal int Stamp { get; private set; }

    /// <summary>It has changed a moment ago, and may well do so again.</summary>
    internal bool IsLively => Pages.Picture - changedIn < LivelyPictures;

    /// <summary>True for what can't be made of quads: it is called in its place among the widgets.</summary>
    internal virtual bool DrawsItself => false;

    /// <summary>It looks different in every picture, without a change of its quads.</summary>
    internal virtual bool IsStirring => false;

    /// <summary>It takes only its panel's place in the order: it goes out in a draw of its own, neither cut nor faded.</summary>
    protected internal virtual bool StandsAlone => false;

    /// <param name="isLast">Of those that draw themselves one after the other; until then they may gather for one draw.</param>
    internal virtual void Draw(Camera camera, bool isLast) { }

    /// <summary>Adds what is to be seen, in its own units.</summary>
    internal abstract void Build(Quads quads);

    protected override void OnEnable() => Interface.Add(this);

    protected override void OnDisable() => Interface.Remove(this);

    /// <summary>Its quads are built anew for the next picture.</summary>
    protected internal void Changed() => changed = true;

    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    /// <summary>Brings the quads up to date for the picture that is being drawn.</summary>
    internal void Prepare()
    {
        bool gliding = Object.Gliding;
        int stamp = ShownBy?.Stamp ?? 0;
        if (
            !changed
            && !gliding
            && !wasGliding
            && version == Object.Version
            && panelStamp == stamp
            && generation == Pages.Generation
        )
        {
            quads.Hold();
            return;
        }
        changed = false;
        (wasGliding, version, panelStamp, generation) = (gliding, Object.Version, stamp, Pages.Generation);
        Stamp++;
        changedIn = Pages.Picture;
        if (DrawsItself)
            return;
        var matrix = Object.GlidesWithin(FarthestGlide) ? Object.Drawn : Object.Matrix;
        var clip = ShownBy?.Shown ?? ClipArea.Everything;
        quads.Begin(matrix, clip, ShownBy?.ShownAlpha ?? 1, shade, snap: !gliding);
        if (!clip.Clips || Touches(matrix, clip))
            Build(quads);
        quads.Hold();
    }

    /// <summary>
    /// Pixels of one unit to paint with: those of the screen at rest. Only what is lasting and larger gets
    /// more, so that a window that springs open isn't painted anew at every size.
    /// </summary>
    internal float PixelsPerUnit()
    {
        float own = new Vector2(Object.Matrix.M11, Object.Matrix.M12).Length() / Screen.Scale * (ShownBy?.Zoom ?? 1);
        return Pages.Scale
            * (
                own > 2.6f ? 4
                : own > 1.3f ? 2
                : 1
            );
    }

    private bool Touches(in Matrix4x4 matrix, in ClipArea clip)
    {
        var area = Area;
        // Shadows and outlines reach a little farther.
        const float Rim = 24;
        var a = Vector3.Transform(new(area.Left - Rim, area.Bottom - Rim, 0), matrix);
        var b = Vector3.Transform(new(area.Right + Rim, area.Top + Rim, 0), matrix);
        return Math.Max(a.X, b.X) >= clip.Left
            && Math.Min(a.X, b.X) <= clip.Right
            && Math.Max(a.Y, b.Y) >= clip.Bottom
            && Math.Min(a.Y, b.Y) <= clip.Top;
    }
}
