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

    // A letter that is struck with one of these need not write anything.
    private static readonly KeyboardKey[] modifiers =
    [
        KeyboardKey.LeftControl,
        KeyboardKey.RightControl,
        KeyboardKey.LeftAlt,
        KeyboardKey.RightAlt,
        KeyboardKey.LeftSuper,
        KeyboardKey.RightSuper,
    ];

    // Without one, each letter comes with its key. The window library looks here as well.
    private static readonly bool hasInputMethod =
        Environment.GetEnvironmentVariable("XMODIFIERS") is not (null or "" or "@im=none");

    private static readonly Typing typing = new();
    private static readonly List<Struck> struck = [];
    private static readonly Queue<string> written = [];
    private static bool isModified;
    private static System.Numerics.Vector2 mouse = new(-1);

    public static void Read()
    {
        Poll();
        // Whoever types fast must not be a picture ahead of his input method.
        for (int tries = 3; typing.Waits && tries > 0; tries--)
        {
            Thread.Sleep(2);
            Poll();
        }
    }

    private static void Poll()
    {
        Clicks.Poll();
        var at = Raylib.GetMousePosition();
        at.Y = Screen.Height - at.Y;
        if (at != mouse)
            Input.Move(mouse = at);
        if (Raylib.GetMouseWheelMove() is var notches and not 0)
            Input.Scroll(notches);
        ReadKeys();
    }

    private static void ReadKeys()
    {
        bool wasModified = isModified;
        isModified = Array.Exists(modifiers, static key => Raylib.IsKeyDown(key));
        // The input method knows nothing of fields: it keeps its word from one to the next, and until the window is left.
        bool mayCompose = hasInputMethod && Raylib.IsWindowFocused(),
            isPlain = mayCompose && !wasModified && !isModified;
        struck.Clear();
        // The queue also holds keys that are up again already.
        for (int pressed = Raylib.GetKeyPressed(); pressed != 0; pressed = Raylib.GetKeyPressed())
        {
            var key = (KeyboardKey)pressed;
            isPlain &= !modifiers.Contains(key);
            struck.Add(new(keys.GetValueOrDefault(key), WhatWrites(key, isPlain)));
        }
        // Also what an input method has composed arrives as characters.
        for (int letter = Raylib.GetCharPressed(); letter != 0; letter = Raylib.GetCharPressed())
            if (Rune.IsValid(letter) && !Raylib.IsKeyDown(KeyboardKey.LeftControl) && !Raylib.IsKeyDown(KeyboardKey.RightControl))
                written.Enqueue(new Rune(letter).ToString());
        if (!mayCompose)
            typing.Forget();
        // Whoever goes on with a word means the field, even if he has pressed something else meanwhile.
        if (typing.HasWord && (struck.Count > 0 || written.Count > 0))
            Caret.Return();
        typing.HasField = Pointer.Selected?.Get<TextInput>() != null;
        typing.Take(struck, written, Uptime.Seconds);
        foreach (var (key, ours) in keys)
        {
            if (Raylib.IsKeyPressedRepeat(key))
                typing.Repeat(ours);
            if (Input.IsDown(ours) && Raylib.IsKeyUp(key) && !OtherIsDown(key, ours))
                Input.Let(ours);
        }
    }

    private static Writes WhatWrites(KeyboardKey key, bool isPlain) =>
        key switch
        {
            >= KeyboardKey.A and <= KeyboardKey.Z when isPlain => Writes.Letter,
            >= KeyboardKey.Space and < (KeyboardKey)256 or >= KeyboardKey.Kp0 and <= KeyboardKey.KpAdd => Writes.Other,
            _ => Writes.Nothing,
        };

    // Left and right shift are one key to the game.
    private static bool OtherIsDown(KeyboardKey key, Key ours)
    {
        foreach (var (other, same) in keys)
            if (same == ours && other != key && Raylib.IsKeyDown(other))
                return true;
        return false;
    }
}
