using Raylib_cs;

namespace Banners.Engine;

/// <summary>The system's clipboard for text; without a window one of its own.</summary>
public static class Clipboard
{
    private static string own = "";

    public static string Text
    {
        get => Window.IsOpen ? Raylib.GetClipboardText_() ?? "" : own;
        set
        {
            own = value;
            if (Window.IsOpen)
                Raylib.SetClipboardText(value);
        }
    }
}
