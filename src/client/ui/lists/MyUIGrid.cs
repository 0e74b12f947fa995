using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Lays its children in one line along the way that the view scrolls: the one in the middle is large, the others shrink and drift
/// aside with their distance. Each child's size is that of what can be touched on it.
/// </summary>
public sealed class MyUIGrid : Component
{
    public delegate float CalcScaleEvent(int i, int centerPos, int count, float dis, float size);

    /// <summary>Inactive children take no room.</summary>
    public bool hideInactive = true;
    public float space = 10;

    /// <summary>Scales of the middle one and of its neighbours, and the factor for each further step.</summary>
    public float centerScale = 2,
        startScale = 1,
        scaleRate = 0.9f;

    /// <summary>Way aside for each step from the middle; none below 1.</summary>
    public float posDelta = 50;

    private ScrollView? view;
    private bool started,
        waiting;

    public ScrollView? ScrollView => view ??= Object.GetAbove<ScrollView>();
    private Panel? Panel => Object.GetAbove<Panel>();

    private bool Upright => ScrollView?.Direction != Engine.ScrollView.Movement.Horizontal;

    /// <param name="centerObject">The one in the middle; none: all have the same size.</param>
    /// <param name="rebound">Brings the line back into the view.</param>
    public void Reposition(SceneObject? centerObject, bool rebound) => Reposition(CalcScale, true, centerObject, rebound);

    /// <summary>While it moves, sizes change gradually.</summary>
    public void RepositionMoving(SceneObject? centerObject) => Reposition(CalcMovingScale, false, centerObject, false);

    public void Reposition(CalcScaleEvent calcScale, bool isFinishedMove, SceneObject? centerObject, bool rebound)
    {
        if (!started)
        {
            waiting = true;
            return;
        }
        waiting = false;
        var children = Object.Children;
        int centerPos = centerObject == null ? -1 : centerObject.Index;
        float dis = centerObject == null ? 0 : FromMiddle(centerObject),
            size = centerObject == null ? 0 : Along(SizeOf(centerObject)) + space;
        float x = 0,
            lastSize = 0;
        for (int i = 0; i < children.Count; i++)
        {
            if (!children[i].ActiveSelf && hideInactive)
                continue;
            float scale = calcScale(i, centerPos, children.Count, dis, size),
                length = Along(SizeOf(children[i])) * scale;
            x += (lastSize + length) / 2;
            lastSize = length;
            children[i].LocalScale = new(scale, scale, 1);
            float along = x + i * space,
                z = children[i].LocalPosition.Z;
            children[i].LocalPosition = Upright ? new(0, -along, z) : new(along, 0, z);
        }
        if (centerObject != null && MathF.Abs(posDelta) >= 1)
            DriftAside(isFinishedMove, centerObject, centerPos, dis, size);
        if (rebound)
            ScrollView?.RestrictWithinBounds(instant: true);
    }

    private void DriftAside(bool finished, SceneObject center, int centerPos, float dis, float size)
    {
        float edge = -Across(SizeOf(center)) * centerScale / 2;
        for (int i = 0; i < Object.Children.Count; i++)
        {
            var child = Object.Children[i];
            float steps = finished
                ? dis / size + Math.Abs(i - centerPos)
                : MathF.Abs(FromMiddle(child)) / (size * child.LocalScale.X);
            float aside = edge + steps * posDelta + child.LocalScale.X * Across(SizeOf(child)) / 2;
            child.LocalPosition = Upright ? child.LocalPosition with { X = aside } : child.LocalPosition with { Y = aside };
        }
    }

    public float CalcScale(int i, int centerPos, int count, float dis, float size) =>
        centerPos < 0 ? 1
        : i == centerPos ? centerScale
        : startScale * MathF.Pow(scaleRate, Math.Abs(i - centerPos) - 1);

    public float CalcMovingScale(int i, int centerPos, int count, float dis, float size)
    {
        if (centerPos < 0)
            return 1;
        if (i == centerPos)
        {
            bool pastAnEnd = i == 0 && dis > 1 || i == count - 1 && dis < -1;
            return pastAnEnd ? centerScale : startScale + (centerScale - startScale) * (size - MathF.Abs(dis)) / size;
        }
        bool comes = dis > 1 && i == centerPos - 1 || dis < -1 && i == centerPos + 1;
        return comes
            ? startScale + (centerScale - startScale) * MathF.Abs(dis) / size
            : CalcScale(i, centerPos, count, dis, size);
    }

    /// <summary>Distance of a child from the middle of the view along the line, in the view's units.</summary>
    internal float FromMiddle(SceneObject child) =>
        Panel is { } panel ? Along(panel.Object.ToLocal(child.Position)) - Along(new(panel.ViewCenter, 0)) : 0;

    internal float Along(Vector3 v) => Upright ? v.Y : v.X;

    private float Across(Vector3 v) => Upright ? v.X : v.Y;

    internal static Vector3 SizeOf(SceneObject child) =>
        child.Get<HitArea>()?.Area is { } area ? new(area.Width, area.Height, 0) : default;

    protected override void FirstFrame()
    {
        started = true;
        Reposition(null, rebound: true);
        Enabled = false;
    }

    protected override void Update()
    {
        if (waiting)
            Reposition(null, rebound: true);
        Enabled = false;
    }
}
