using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>Hands what mouse and keyboard did since the last picture to <see cref="Input"/>.</summary>
internal static class Devices
{
    private static readonly Dictionary<KeyboardKey, Key> keys = new()
    {
        [KeyboardKey.Enter] = Key.Enter,
        [KeyboardKey.KpEnter] = Key.Enter,
        [KeyboardKey.Escape] = Key.Escape,
        [KeyboardKey.Backspace] = Key.Backspace,
        [KeyboardKey.Delete] = Key.Delete,
        [KeyboardKey.Tab] = Key.Tab,
        [KeyboardKey.Space] = Key.Space,
        [KeyboardKey.Left] = Key.Left,
        [KeyboardKey.Right] = Key.Right,
        [KeyboardKey.Up] = Key.Up,
        [KeyboardKey.Down] = Key.Down,
        [KeyboardKey.Home] = Key.Home,
        [KeyboardKey.End] = Key.End,
        [KeyboardKey.PageUp] = Key.PageUp,
        [KeyboardKey.PageDown] = Key.PageDown,
        [KeyboardKey.LeftControl] = Key.Control,
        [KeyboardKey.RightControl] = Key.Control,
        [KeyboardKey.LeftSuper] = Key.Control,
        [KeyboardKey.LeftShift] = Key.Shift,
        [KeyboardKey.RightShift] = Key.Shift,
        [KeyboardKey.LeftAlt] = Key.Alt,
        [KeyboardKey.A] = Key.A,
        [KeyboardKey.C] = Key.C,
        [KeyboardKey.V] = Key.V,
        [KeyboardKey.X] = Key.X,
        [KeyboardKey.Z] = Key.Z,
        [KeyboardKey.F1] = Key.F1,
        [KeyboardKey.F2] = Key.F2,
        [KeyboardKey.F3] = Key.F3,
        [KeyboardKey.F4] = Key.F4,
        [KeyboardKey.F5] = Key.F5,
        [KeyboardKey.F11] = Key.F11,
        [KeyboardKey.F12] = Key.F12,
    };

    private static System.Numerics.Vector2 mouse = new(-1);

    public static void Read()
    {
        Clicks.Poll();
        var at = Raylib.GetMousePosition();
        at.Y = Screen.Height - at.Y;
        if (at != mouse)
            Input.Move(mouse = at);
        if (Raylib.GetMouseWheelMove() is var notches and not 0)
            Input.Scroll(notches);
        // The queue also holds keys that are up again already. Each one that writes takes its letter along, so
        // that typing and editing keep their order.
        for (int pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            if (keys.TryGetValue((KeyboardKey)pressed, out var ours))
                Input.Hold(ours);
            if (Writes(pressed))
                Type(Raylib.GetCharPressed());
        }
        foreach (var (key, ours) in keys)
        {
            if (Raylib.IsKeyPressedRepeat(key))
                Input.Hold(ours);
            if (Input.IsDown(ours) && Raylib.IsKeyUp(key) && !OtherIsDown(key, ours))
                Input.Let(ours);
        }
        // Also what an input method has composed arrives as characters.
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            Type(letter);
    }

    private static void Type(int letter)
    {
        if (
            letter != 0
            && Rune.IsValid(letter)
            && !Raylib.IsKeyDown(KeyboardKey.LeftControl)
            && !Raylib.IsKeyDown(KeyboardKey.RightControl)
        )
            Input.Type(new Rune(letter).ToString());
    }

    private static bool Writes(int key) => key is >= 32 and < 256 or >= (int)KeyboardKey.Kp0 and <= (int)KeyboardKey.KpAdd;

    // Left and right shift are one key to the game.
    private static bool OtherIsDown(KeyboardKey key, Key ours)
    {
        foreach (var (other, same) in keys)
            if (same == ours && other != key && Raylib.IsKeyDown(other))
                return true;
        return false;
    }
}
