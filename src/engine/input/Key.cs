namespace Banners.Engine;

/// <summary>The keys that the game knows. Letters and digits come as text.</summary>
public enum Key
{
    None,
    Enter,
    Escape,
    Backspace,
    Delete,
    Tab,
    Space,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Control,
    Shift,
    Alt,
    A,
    C,
    V,
    X,
    Z,
    F1,
    F2,
    F3,
    F4,
    F5,
    F11,
    F12,
}

/// <summary>One key or a piece of typed text, in the order they came.</summary>
/// <param name="Repeats">The key has been down for a while.</param>
public readonly record struct Stroke(Key Key, string Text = "", bool Repeats = false);
