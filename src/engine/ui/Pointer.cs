using System.Numerics;

namespace Banners.Engine;

/// <summary>Finds what lies under the fingers and tells it what they do.</summary>
public static class Pointer
{
    // Design units that a finger may tremble before it counts as a drag.
    private const float DragFrom = 6;
    private const float DoubleClickWithin = 0.3f;

    // A slow hand's double click, and what a window needs to spring open under it.
    private const float EchoWithin = 0.45f;

    /// <summary>What was pressed last, as it looked before the click.</summary>
    /// <param name="At">None for a key.</param>
    private sealed record FirstHalf(SceneObject On, Vector2? At, double Time, int Look)
    {
        public bool TookEffect;
    }

    private sealed class Grip
    {
        public SceneObject? On;
        public Vector2 Start;
        public bool Dragging,
            Clicks,
            IsEcho;
    }

    private static readonly Dictionary<int, Grip> grips = [];
    private static SceneObject? lastClicked;
    private static double lastClickTime;

    private static FirstHalf? firstHalf;
    private static Key lastKey;

    /// <summary>The object under the mouse; null over nothing that can be touched.</summary>
    public static SceneObject? Over { get; private set; }

    /// <summary>The object that was chosen last; typing goes there.</summary>
    public static SceneObject? Selected { get; private set; }

    /// <summary>The touch whose notifications are running.</summary>
    public static int CurrentTouch { get; private set; }

    /// <summary>The touch began on something that takes touches, and belongs to it wherever it goes.</summary>
    public static bool IsOnInterface(int touch) => grips.TryGetValue(touch, out var grip) && grip.On != null;

    /// <summary>Withdraws the click that would follow the present press of the object.</summary>
    public static void CancelClick(SceneObject o)
    {
        foreach (var grip in grips.Values)
            if (grip.On == o)
                grip.Clicks = false;
    }

    public static void Select(SceneObject? o)
    {
        if (Selected == o)
            return;
        var before = Selected;
        Selected = o;
        Tell<ISelected>(before, static c => c.OnSelect(false));
        Tell<ISelected>(o, static c => c.OnSelect(true));
    }

    /// <summary>The topmost object at a point of the screen that takes touches.</summary>
    public static SceneObject? At(Vector2 point)
    {
        if (point != Vector2.Clamp(point, Vector2.Zero, Screen.Size))
            return null;
        var cameras = Drawing.Cameras;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Get<EventCamera>() is not { Running: true } events)
                continue;
            int mask = camera.Mask & events.Mask;
            var ray = camera.RayAt(point);
            var areas = Interface.Areas;
            for (int a = areas.Count - 1; a >= 0; a--)
                if ((mask & 1 << areas[a].Object.Layer) != 0 && Hits(areas[a], ray))
                    return areas[a].Object;
            if (Physics.Ray(ray, mask) is { } solid)
                return solid.Object;
        }
        return null;
    }

    /// <summary>
    /// A press there now would be the second half of a double click, and mean something else than the first: another control
    /// lies there, or the same one with another face, or what it does has been done. Nobody means that: only a drag can come of it.
    /// </summary>
    public static bool IsEcho(Vector2 point) =>
        firstHalf is { At: { } at } && Vector2.Distance(at, point) < DragFrom * Screen.Scale && IsEchoOn(At(point));

    /// <summary>The click that runs now, or was the last, has asked for something that it alone was meant to ask for.</summary>
    public static void TookEffect() => firstHalf?.TookEffect = true;

    private static bool IsEchoOn(SceneObject? o)
    {
        // What was pressed while a frame took long comes late.
        if (firstHalf == null || Clock.Passed - Clock.RealDelta - firstHalf.Time > EchoWithin)
            return false;
        if (IsQuick(firstHalf.On) && IsQuick(o))
            return false;
        return o != firstHalf.On || firstHalf.TookEffect || firstHalf.Look != LookOf(o);
    }

    /// <summary>Meant to be pressed in a row. So is what closes, and what goes on at a touch anywhere: who does that is in a hurry, not mistaken.</summary>
    internal static bool IsQuick(SceneObject? o) =>
        o is { Exists: true }
        && (o.Get<HitArea>() is { IsQuick: true } or { IsBackdrop: true } || o.Get<Button>() is { TakesEscape: true });

    /// <summary>Changes with each text and picture on it. A field keeps its meaning whatever stands in it.</summary>
    private static int LookOf(SceneObject o)
    {
        var look = new HashCode();
        if (o.Get<TextInput>() == null)
            foreach (var widget in o.GetBelow<Widget>(inactive: false))
                look.Add((widget as Label)?.Text ?? (widget as Sprite)?.Name ?? (widget as Picture)?.Name);
        return look.ToHashCode();
    }

    /// <summary>The middle of a control on the screen; null when no camera takes touches for it.</summary>
    public static Vector2? PlaceOf(SceneObject o)
    {
        var camera = Drawing.Cameras.LastOrDefault(c => c.Sees(o.Layer) && c.Get<EventCamera>() is { Running: true });
        return o.Get<HitArea>() is { } area ? camera?.ToScreen(o.ToWorld(new(area.Area.Center, 0))).AsVector2() : null;
    }

    /// <summary>Where the present touch, or the mouse, is in an object's own units.</summary>
    public static Vector2? Locate(SceneObject o)
    {
        var point = Input.Pointer;
        foreach (var touch in Input.Touches)
            if (touch.Id == CurrentTouch)
                point = touch.Position;
        foreach (var camera in Drawing.Cameras)
            if (
                camera.Get<EventCamera>() is { Running: true }
                && camera.Sees(o.Layer)
                && Meet(o, camera.RayAt(point), out var local, out _)
            )
                return local;
        return null;
    }

    private static bool Hits(HitArea area, Ray ray)
    {
        if (!Meet(area.Object, ray, out var local, out var world) || !area.Contains(local))
            return false;
        return area.ShownBy == null || area.ShownBy.ViewNow().Contains(new(world.X, world.Y));
    }

    // Where a ray goes through the plane of an object.
    private static bool Meet(SceneObject o, Ray ray, out Vector2 local, out Vector3 world)
    {
        (local, world) = (default, default);
        if (!Matrix4x4.Invert(o.Matrix, out var back))
            return false;
        var from = Vector3.Transform(ray.Origin, back);
        var along = Vector3.TransformNormal(ray.Direction, back);
        if (MathF.Abs(along.Z) < 1e-9f)
            return false;
        float distance = -from.Z / along.Z;
        var at = from + along * distance;
        (local, world) = (new(at.X, at.Y), ray.At(distance));
        return true;
    }

    internal static void Step()
    {
        Input.Step();
        if (Selected is { Exists: false } or { Active: false })
            Select(null);
        foreach (var touch in Input.Touches.ToArray())
            Follow(touch);
        CurrentTouch = 0;
        Hover();
        if (Input.Wheel != 0)
            Scroll(Input.Wheel);
        foreach (var stroke in Input.Strokes)
        {
            // Who types or strikes another key between two strokes means both.
            if (stroke.Key == Key.None || stroke.Key != lastKey)
                firstHalf = null;
            lastKey = stroke.Key;
            if (stroke.Key != Key.None)
                Tell<IKeyed, Key>(Selected, static (c, key) => c.OnKey(key), stroke.Key);
        }
    }

    internal static void Reset()
    {
        Input.Reset();
        grips.Clear();
        Over = Selected = lastClicked = null;
        firstHalf = null;
        lastKey = Key.None;
    }

    private static void Follow(Touch touch)
    {
        CurrentTouch = touch.Id;
        if (touch.Phase == TouchPhase.Began)
        {
            var on = At(touch.Position);
            bool isEcho = IsEcho(touch.Position);
            grips[touch.Id] = new()
            {
                On = on,
                Start = touch.Position,
                Clicks = !isEcho,
                IsEcho = isEcho,
            };
            if (isEcho)
                return;
            Select(on);
            Tell<IPressed>(on, static c => c.OnPress(true));
            return;
        }
        if (!grips.TryGetValue(touch.Id, out var grip))
            return;
        if (touch.Delta != default)
            Drag(grip, touch);
        if (touch.Phase is not (TouchPhase.Ended or TouchPhase.Lost))
            return;
        grips.Remove(touch.Id);
        if (grip.Dragging)
            Tell<IDragStarted>(grip.On, static c => c.OnDragStart(false));
        if (!grip.IsEcho)
            Tell<IPressed>(grip.On, static c => c.OnPress(false));
        if (
            touch.Phase == TouchPhase.Lost
            || !grip.Clicks
            || grip.On is not { Exists: true } clicked
            || At(touch.Position) != clicked
        )
            return;
        Click(clicked, touch.Position);
    }

    private static void Drag(Grip grip, Touch touch)
    {
        var delta = touch.Delta;
        if (!grip.Dragging)
        {
            delta = touch.Position - grip.Start;
            if (delta.Length() < DragFrom * Screen.Scale)
                return;
            grip.Dragging = true;
            // Who drags has meant this press.
            if (grip.IsEcho)
                Tell<IPressed>(grip.On, static c => c.OnPress(true));
            grip.IsEcho = false;
            Tell<IDragStarted>(grip.On, static c => c.OnDragStart(true));
        }
        Tell<IDragged, Vector2>(grip.On, static (c, by) => c.OnDrag(by), delta / Screen.Scale);
    }

    /// <summary>A key presses a control. Two strokes are a double click too.</summary>
    internal static void Strike(SceneObject o)
    {
        if (firstHalf is not { At: null } || !IsEchoOn(o))
            Click(o, null);
    }

    /// <summary>A key has marked a control: the second half of a double stroke must not press it.</summary>
    internal static void Begin(SceneObject o) => firstHalf = new(o, null, Clock.Passed, 0);

    private static void Click(SceneObject o, Vector2? at)
    {
        firstHalf = new(o, at, Clock.Passed, LookOf(o));
        bool second = lastClicked == o && Clock.Passed - lastClickTime < DoubleClickWithin;
        (lastClicked, lastClickTime) = (second ? null : o, Clock.Passed);
        Tell<IClicked>(o, static c => c.OnClick());
        if (second)
            Tell<IDoubleClicked>(o, static c => c.OnDoubleClick());
    }

    private static void Hover()
    {
        var now = At(Input.Pointer);
        if (now == Over)
            return;
        var before = Over;
        Over = now;
        Tell<IHovered>(before, static c => c.OnHover(false));
        Tell<IHovered>(now, static c => c.OnHover(true));
    }

    private static void Scroll(float notches)
    {
        for (var o = Over; o != null; o = o.Parent)
            if (o.Get<IScrolled>() != null)
            {
                Tell<IScrolled, float>(o, static (c, by) => c.OnScroll(by), notches);
                return;
            }
    }

    private static void Tell<T>(SceneObject? o, Action<T> what)
        where T : class => Tell<T, Action<T>>(o, static (c, tell) => tell(c), what);

    // A component may end the object, itself or others; those that are gone or off hear nothing.
    private static void Tell<T, TValue>(SceneObject? o, Action<T, TValue> what, TValue value)
        where T : class
    {
        if (o is not { Exists: true })
            return;
        foreach (var component in o.Components.ToArray())
        {
            if (component is not T listener || !component.Exists || !component.Enabled)
                continue;
            try
            {
                what(listener, value);
            }
            catch (Exception e)
            {
                Log.Error($"{component.GetType().Name} of \"{o.Name}\"", e);
            }
        }
    }
}
