using System.Text;
using Raylib_cs;

namespace Banners.Engine;

/// <summary>Hands what mouse and keyboard did since the last picture to <see cref="Input"/>.</summary>
internal static class Devices
{
    private static readonly Dictionary<KeyboardKey, Key> keys = new()
    {
        [KeyboardKey.Enter] = Key.Enter, [KeyboardKey.KpEnter] = Key.Enter, [KeyboardKey.Escape] = Key.Escape,
        [KeyboardKey.Backspace] = Key.Backspace, [KeyboardKey.Delete] = Key.Delete, [KeyboardKey.Tab] = Key.Tab,
        [KeyboardKey.Space] = Key.Space, [KeyboardKey.Left] = Key.Left, [KeyboardKey.Right] = Key.Right,
        [KeyboardKey.Up] = Key.Up, [KeyboardKey.Down] = Key.Down, [KeyboardKey.Home] = Key.Home, [KeyboardKey.End] = Key.End,
        [KeyboardKey.PageUp] = Key.PageUp, [KeyboardKey.PageDown] = Key.PageDown,
        [KeyboardKey.LeftControl] = Key.Control, [KeyboardKey.RightControl] = Key.Control, [KeyboardKey.LeftSuper] = Key.Control,
        [KeyboardKey.LeftShift] = Key.Shift, [KeyboardKey.RightShift] = Key.Shift, [KeyboardKey.LeftAlt] = Key.Alt,
        [KeyboardKey.A] = Key.A, [KeyboardKey.C] = Key.C, [KeyboardKey.V] = Key.V, [KeyboardKey.X] = Key.X, [KeyboardKey.Z] = Key.Z,
        [KeyboardKey.F1] = Key.F1, [KeyboardKey.F2] = Key.F2, [KeyboardKey.F3] = Key.F3, [KeyboardKey.F4] = Key.F4,
        [KeyboardKey.F5] = Key.F5, [KeyboardKey.F11] = Key.F11, [KeyboardKey.F12] = Key.F12,
    };

    private static System.Numerics.Vector2 mouse = new(-1);

    public static void Read()
    {
        var at = Raylib.GetMousePosition();
        at.Y = Screen.Height - at.Y;
        if (at != mouse) Input.Move(mouse = at);
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) Input.Press(at);
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) Input.Release(at);
        if (Raylib.GetMouseWheelMove() is var notches and not 0) Input.Scroll(notches);
        foreach (var (key, ours) in keys)
        {
            if (Raylib.IsKeyPressed(key) || Raylib.IsKeyPressedRepeat(key)) Input.Hold(ours);
            if (Raylib.IsKeyReleased(key)) Input.Let(ours);
        }
        // Also what an input method has composed arrives as characters.
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            if (Rune.IsValid(letter) && !Input.IsDown(Key.Control)) Input.Type(new Rune(letter).ToString());
    }
}
