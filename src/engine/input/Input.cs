using System.Numerics;

namespace Banners.Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Still,
    Ended,

    /// <summary>The player has gone to another window: he means nothing by it any more.</summary>
    Lost,
}

/// <summary>A finger, or the left mouse button as number 0.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Delta, float DeltaTime, TouchPhase Phase);

/// <summary>
/// What the player does, as it stands in this frame. Points are pixels from the bottom left. The window feeds
/// it; tests do the same.
/// </summary>
public static class Input
{
    private enum What
    {
        Move,
        Press,
        Release,
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Leave,
    }

    private record struct Event(
        What What,
        int Touch = 0,
        Vector2 At = default,
        float Amount = 0,
        Key Key = Key.None,
        string Text = ""
    );

    private static readonly List<Event> waiting = [];
    private static readonly List<Touch> touches = [];
    private static readonly List<Stroke> strokes = [];
    private static readonly HashSet<Key> down = [];

    /// <summary>Where the mouse is, or was last touched.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>The same from the middle of the screen, in parts of its width and height: -0.5 at the left and lower edge.</summary>
    public static Vector2 PointerFromMiddle =>
        Vector2.Clamp(Pointer / Screen.Size, Vector2.Zero, Vector2.One) - new Vector2(0.5f);

    public static IReadOnlyList<Touch> Touches => touches;

    /// <summary>Notches of the wheel in this frame, positive away from the player.</summary>
    public static float Wheel { get; private set; }

    /// <summary>Keys and text of this frame; a held key repeats.</summary>
    public static IReadOnlyList<Stroke> Strokes => strokes;

    public static bool IsDown(Key key) => down.Contains(key);

    /// <summary>In this frame the player has gone to another window. The keys that he held are forgotten, not let go.</summary>
    public static bool HasLeft { get; private set; }

    /// <summary>Went down in this frame, or repeats.</summary>
    public static bool Pressed(Key key)
    {
        foreach (var stroke in strokes)
            if (stroke.Key == key)
                return true;
        return false;
    }

    /// <summary>It is held, and has done what it does already.</summary>
    public static bool Repeats(Key key)
    {
        foreach (var stroke in strokes)
            if (stroke.Key == key && !stroke.Repeats)
                return false;
        return true;
    }

    public static void Press(Vector2 at, int touch = 0) => waiting.Add(new(What.Press, touch, at));

    public static void Move(Vector2 to, int touch = 0) => waiting.Add(new(What.Move, touch, to));

    public static void Release(Vector2 at, int touch = 0) => waiting.Add(new(What.Release, touch, at));

    public static void Scroll(float notches) => waiting.Add(new(What.Wheel, Amount: notches));

    public static void Hold(Key key) => waiting.Add(new(What.KeyDown, Key: key));

    public static void Let(Key key) => waiting.Add(new(What.KeyUp, Key: key));

    public static void Type(string text) => waiting.Add(new(What.Text, Text: text));

    /// <summary>The player goes to another window; what he holds is forgotten.</summary>
    public static void Leave() => waiting.Add(new(What.Leave));

    /// <summary>Down and up again.</summary>
    public static void Strike(Key key)
    {
        Hold(key);
        Let(key);
    }

    /// <summary>
    /// Takes over what has come since the last frame. A touch begins or ends at most once in a frame, so that
    /// a click between two frames isn't lost; the rest waits for the next one.
    /// </summary>
    internal static void Step()
    {
        strokes.Clear();
        Wheel = 0;
        HasLeft = false;
        touches.RemoveAll(IsOver);
        for (int i = 0; i < touches.Count; i++)
            touches[i] = touches[i] with { Delta = default, DeltaTime = Clock.RealDelta, Phase = TouchPhase.Still };
        int taken = 0;
        while (taken < waiting.Count && Take(waiting[taken]))
            // What follows is typed into another field, or pressed in another window.
            if (waiting[taken++] is { What: What.KeyDown, Key: Key.Tab or Key.Enter })
                break;
        waiting.RemoveRange(0, taken);
    }

    internal static void Reset()
    {
        waiting.Clear();
        touches.Clear();
        strokes.Clear();
        down.Clear();
        Wheel = 0;
        HasLeft = false;
    }

    private static bool IsOver(Touch touch) => touch.Phase is TouchPhase.Ended or TouchPhase.Lost;

    private static bool Take(in Event e)
    {
        switch (e.What)
        {
            case What.Wheel:
                Wheel += e.Amount;
                return true;
            case What.Text:
                strokes.Add(new(Key.None, e.Text));
                return true;
            case What.KeyUp:
                down.Remove(e.Key);
                return true;
            case What.KeyDown:
                strokes.Add(new(e.Key, Repeats: !down.Add(e.Key)));
                return true;
            case What.Leave:
                return Lose();
        }
        int id = e.Touch,
            at = touches.FindIndex(t => t.Id == id);
        if (at >= 0 && IsOver(touches[at]))
            return false;
        if (id == 0)
            Pointer = e.At;
        if (e.What == What.Press)
        {
            if (at >= 0)
                return true;
            touches.Add(new(id, e.At, default, Clock.RealDelta, TouchPhase.Began));
            return true;
        }
        if (at < 0)
            return true;
        var touch = touches[at];
        if (touch.Phase == TouchPhase.Began)
            return e.What == What.Move && e.At == touch.Position;
        var phase = e.What == What.Release ? TouchPhase.Ended : TouchPhase.Moved;
        touches[at] = touch with { Position = e.At, Delta = touch.Delta + e.At - touch.Position, Phase = phase };
        return true;
    }

    private static bool Lose()
    {
        if (touches.Exists(static t => t.Phase == TouchPhase.Began))
            return false;
        for (int i = 0; i < touches.Count; i++)
            if (!IsOver(touches[i]))
                touches[i] = touches[i] with { Phase = TouchPhase.Lost };
        down.Clear();
        return HasLeft = true;
    }
}
