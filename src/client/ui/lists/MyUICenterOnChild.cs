using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Brings the child nearest to the middle of the view there whenever a drag or a spring ends.</summary>
public sealed class MyUICenterOnChild : Component
{
    public float springStrength = 8;

    /// <summary>A swipe of this length turns to the neighbour, even where the middle one is still nearest. 0: never.</summary>
    public float nextPageThreshold;

    /// <summary>The one in the middle was clicked.</summary>
    public Action<SceneObject>? onClickCenter;

    private ScrollView? mDrag;
    private MyUIGrid? grid;
    private Vector3 dragFrom;

    public SceneObject? centeredObject { get; private set; }

    /// <summary>Lays the line out around the nearest child, without moving the view.</summary>
    public void InitPosition() => OnDrag();

    /// <param name="enableSpring">The way there counts as a motion of the view, which is then corrected once more.</param>
    public void Recenter(bool enableSpring)
    {
        if (mDrag?.Panel != null)
            CenterOn(CalcCenter(), enableSpring);
    }

    public void CenterOn(SceneObject? target) => CenterOn(target, enableSpring: true);

    public void CenterOn(SceneObject? target, bool enableSpring)
    {
        centeredObject = mDrag?.Panel == null ? null : target;
        if (centeredObject == null)
            return;
        var panel = mDrag!.Panel!;
        var way = panel.Object.ToLocal(centeredObject.Position) - new Vector3(panel.ViewCenter, 0);
        way = new(mDrag.MovesAcross ? way.X : 0, mDrag.MovesUp ? way.Y : 0, 0);
        var spring = Spring.Begin(panel.Object, panel.Object.LocalPosition - way * panel.Object.LocalScale, springStrength);
        spring.Stepped = enableSpring ? OnDrag : null;
        spring.Finished = enableSpring ? OnSpringFinished : null;
    }

    /// <summary>The child that a coasting view would come to rest on. The view doesn't coast any farther.</summary>
    public SceneObject? CalcCenter()
    {
        if (mDrag == null || grid == null)
            return null;
        float coasts = grid.Along(new(mDrag.Momentum, 0)) * ScrollView.MomentumAmount * 0.1f;
        mDrag.Momentum = default;
        float Distance(SceneObject child) => MathF.Abs(grid.FromMiddle(child) + coasts);
        var nearest =
            Object.Children.FirstOrDefault(c => Distance(c) < c.LocalScale.X * grid.Along(MyUIGrid.SizeOf(c)) / 2)
            ?? Object.Children.MinBy(Distance);
        if (nextPageThreshold <= 0 || nearest == null || nearest != centeredObject || Input.Touches.Count == 0)
            return nearest;
        // To the right or downwards, where the earlier ones come from.
        var way = mDrag.Object.LocalPosition - dragFrom;
        float dragged = grid.Along(way with { Y = -way.Y });
        int turn =
            dragged > nextPageThreshold ? -1
            : dragged < -nextPageThreshold ? 1
            : 0;
        return Object.Children.ElementAtOrDefault(nearest.Index + turn) ?? nearest;
    }

    public void OnClickCenter(SceneObject obj) => onClickCenter?.Invoke(obj);

    protected override void OnEnable()
    {
        if (mDrag == null && !Init())
            return;
        Recenter(true);
    }

    private bool Init()
    {
        grid = Get<MyUIGrid>();
        mDrag = Object.GetAbove<ScrollView>();
        if (mDrag == null)
        {
            Log.Warning($"{nameof(MyUICenterOnChild)} requires {nameof(ScrollView)} on a parent object in order to work");
            Enabled = false;
            return false;
        }
        mDrag.Moved = mDrag.SpringStepped = OnDrag;
        mDrag.DragStarted = () => dragFrom = mDrag.Object.LocalPosition;
        mDrag.DragEnded = () =>
        {
            if (!mDrag.RestrictWithinBounds(instant: false))
                DoOnDragFinished(false);
        };
        mDrag.SpringEnded = OnSpringFinished;
        return true;
    }

    private void OnDrag()
    {
        var momentum = mDrag?.Momentum ?? default;
        if (CalcCenter() is { } nearest)
            grid!.RepositionMoving(nearest);
        // Only looked at: a drag that goes on keeps its swing.
        if (mDrag is { Dragging: true })
            mDrag.Momentum = momentum;
    }

    private void DoOnDragFinished(bool enableSpring)
    {
        if (!Enabled)
            return;
        Recenter(enableSpring);
        grid?.Reposition(centeredObject, rebound: false);
    }

    private void OnSpringFinished()
    {
        if (CalcCenter() is { } nearest && MathF.Abs(grid!.FromMiddle(nearest)) >= 1)
            DoOnDragFinished(false);
    }
}

/// <summary>On a child of such a line: a click brings it to the middle.</summary>
public sealed class MyUICenterOnClick : Component, IClicked
{
    public void OnClick()
    {
        if (Object.GetAbove<MyUICenterOnChild>() is { } center)
        {
            if (!center.Enabled)
                return;
            var before = center.centeredObject;
            center.Get<MyUIGrid>()?.Reposition(Object, rebound: false);
            center.CenterOn(Object);
            if (before == Object)
                center.OnClickCenter(Object);
        }
        else if (Object.GetAbove<Panel>() is { Clips: true } panel)
            Spring.Begin(
                panel.Object,
                panel.Object.LocalPosition - (panel.Object.ToLocal(Object.Position) - new Vector3(panel.ViewCenter, 0)),
                6
            );
    }
}
