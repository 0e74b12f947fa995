using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Pages open in the system's browser, where the player's own passwords and protections are. The game keeps the window
/// that ends the visit.
/// </summary>
public static class WebView
{
    private static Action<bool> onLoaded = static _ => { };

    /// <param name="loaded">Told whether the last page that was asked for has opened.</param>
    public static void Init(Action<bool> loaded) => onLoaded = loaded;

    public static void Load(string url)
    {
        if (url == "about:blank")
            return;
        bool opened = Browser.Open(url);
        World.Post(() => onLoaded(opened));
    }

    // The browser has its own window: there is nothing to lay over the game's picture.
    public static void Show(int left, int top, int right, int bottom) { }

    public static void Hide() { }
}
