namespace Banners.Engine;

/// <summary>
/// The interface without a mouse: Tab marks one control after the other in reading order, Enter presses the marked one, or
/// the main button of what lies in front, Escape closes it. Page Up and Page Down turn the list in front.
/// </summary>
public static class Keyboard
{
    private static SceneObject? mark;

    /// <summary>The button that was reached with Tab; a mouse that presses something takes the mark away.</summary>
    public static SceneObject? Marked => mark.IsAlive() ? mark.Parent : null;

    internal static void Step()
    {
        if (Marked is { } marked && (marked != Pointer.Selected || !marked.Active))
            mark!.Destroy();
        // What a key does may bring up other controls; the next key is theirs.
        if (Input.Pressed(Key.Tab))
            Go(Input.IsDown(Key.Shift) ? -1 : 1);
        else if (Input.Pressed(Key.Enter))
            Enter();
        else if (Input.Pressed(Key.Space))
            Space();
        else
        {
            if (Input.Strokes.Count > 0)
                Turn();
            Caret.Step();
        }
    }

    /// <summary>Closes what lies in front; false when nothing there can be closed.</summary>
    public static bool Escape()
    {
        var unfolded = Reachable().LastOrDefault(static c => c.Object.Get<Unfolding>() is { IsOpen: true });
        if ((unfolded?.Object ?? InFront(static b => b.TakesEscape)) is not { } button)
            return false;
        Pointer.Strike(button);
        return true;
    }

    /// <summary>There is something that Escape closes, if not at once: it may lie behind what is being played.</summary>
    public static bool HasWayOut => Interface.Areas.Any(static area => area.Get<Button>() is { TakesEscape: true });

    private static void Enter()
    {
        if (Pointer.Selected?.Get<TextInput>() is { Label.Fit: Fit.Wrap })
            return;
        var main = Marked ?? InFront(static b => b.TakesEnter);
        if (main == null || main == Marked || main.Get<Button>() is not { Spends: true })
            Strike(Key.Enter, main);
        else if (!Input.Repeats(Key.Enter))
        {
            Mark(main);
            Pointer.Begin(main);
        }
    }

    // Where a touch anywhere goes on, so does the space bar.
    private static void Space()
    {
        if (Pointer.Selected?.Get<TextInput>() != null)
            return;
        Strike(Key.Space, Marked ?? InFront(static b => b.TakesEnter && b.Get<HitArea>()!.IsBackdrop));
    }

    // A key that stays down presses once, unless pressing in a row is what the button is for.
    private static void Strike(Key key, SceneObject? button)
    {
        if (button != null && (!Input.Repeats(key) || Pointer.IsQuick(button)))
            Pointer.Strike(button);
    }

    // Home and End belong to the text that is being typed, if there is one.
    private static void Turn()
    {
        if (Input.Pressed(Key.PageDown))
            ScrollInFront()?.Turn(1);
        else if (Input.Pressed(Key.PageUp))
            ScrollInFront()?.Turn(-1);
        else if (Pointer.Selected?.Get<TextInput>() != null)
            return;
        else if (Input.Pressed(Key.Home))
            ScrollInFront()?.ResetPosition();
        else if (Input.Pressed(Key.End))
            ScrollInFront()?.ShowEnd();
    }

    /// <summary>The one under the mouse, else the last one that nothing covers.</summary>
    private static ScrollView? ScrollInFront() =>
        Pointer.Over?.GetAbove<ScrollView>() is { Fits: false } under
            ? under
            : Interface
                .Areas.Select(static area => area.Get<ScrollView>())
                .LastOrDefault(static view =>
                    view is { Fits: false }
                    && Pointer.PlaceOf(view.Object) is { } middle
                    && Pointer.At(middle)?.GetAbove<ScrollView>() == view
                );

    private static SceneObject? InFront(Func<Button, bool> wanted) =>
        Reachable().LastOrDefault(c => c.Object.Get<Button>() is { } b && wanted(b))?.Object;

    private static void Go(int by)
    {
        var controls = Control.InReadingOrder(Reachable().Where(static c => !c.IsBackdrop));
        if (controls.Count == 0)
            return;
        int now = Pointer.Selected == null ? -1 : controls.IndexOf(Pointer.Selected);
        var next = controls[now < 0 && by < 0 ? ^1 : (now + by + controls.Count) % controls.Count];
        if (next.Get<TextInput>() is { } field)
        {
            Pointer.Select(next);
            if (mark.IsAlive())
                mark.Destroy();
            field.Focus();
        }
        else
            Mark(next);
    }

    private static void Mark(SceneObject o)
    {
        const float Rim = 8;
        Pointer.Select(o);
        if (mark.IsAlive())
            mark.Destroy();
        var area = o.Get<HitArea>()!.Area;
        mark = new("mark", o) { Layer = o.Layer, LocalPosition = new(area.Center, 0) };
        var frame = mark.Add<Sprite>();
        (frame.Name, frame.Width, frame.Height, frame.Depth) = (
            "choice",
            area.Width + Rim,
            area.Height + Rim,
            (o.Get<Widget>()?.Depth ?? 0) + 1
        );
    }

    private static bool IsControl(HitArea area) =>
        area.Get<Button>() is { } button
            ? button.IsEnabled
            : area.Get<TextInput>() != null || area.Get<ITabStop>() is { IsStop: true };

    /// <summary>What a mouse could press now, back to front.</summary>
    private static IEnumerable<Control> Reachable() =>
        Interface.Areas.ToArray().Where(IsControl).Select(Control.InReach).OfType<Control>();
}
