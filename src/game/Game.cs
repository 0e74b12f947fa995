/*
 * Starts the game and keeps it going until its window closes. Run opens the window on its own
 * thread while a task finds the language and, where one is needed, makes the game's own server;
 * both are joined before anything depends on them. The logo then gets the preparing tasks and a
 * callback that starts either a scripted battle or the normal scene. The server host exists only
 * without a chosen server and without a battle, so a null host tells the later steps to do without
 * it.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game;

/// <summary>Opens the window first of all; everything else begins beside it.</summary>
internal static class Game
{
    /// <param name="clock">The server's, if it is not that of the machine.</param>
    /// <param name="notice">What the player reads before he logs in; the game's own notice if empty.</param>
    public static int Run(Options options, TimeProvider? clock = null, string notice = "")
    {
        GameFolders.Use(null, options.Data, options.Server);
        GameFolders.ClosePlayer();
        GenSDKHelper.Use(new() { Route = options.Pay });
        using var signals = new StopSignals(Window.Quit);
        var beside = Task.Run(() => LanguageAndHost(options, clock, notice));
        // Subscribed before the window opens, so that trouble during opening finds it. It waits
        // for the task, since the message needs the language.
        Window.Undrawable += () => TellOfGraphics(beside.Result);
        var fault = OpenWindow(options);
        // Blocks until the task is done; an exception from it comes out here wrapped in an
        // AggregateException.
        var (language, ownHost) = beside.Result;
        // Null is allowed here. A host is disposed on both ways out, after the settings are saved
        // on the normal one.
        using var host = ownHost;
        if (fault != null)
        {
            Console.Error.WriteLine(SystemLanguage.Say(language, fault.Chinese, fault.Message));
            return 1;
        }
        // OpenWindow didn't wait for the task and may have used the system's language for the
        // title; this sets the one that was found.
        Window.Rename(Languages.GameTitle(language));
        var files = Task.Run(InstalledData.Check);
        var logo = LogoScript.Open(
            new Preparation([files, host?.Ready ?? Task.Run(() => GetIdentity(options, language))]),
            () =>
            {
                // Returns before the scene loads, so a battle touches neither the downloads nor
                // the login address.
                if (options.Battle is { } level)
                {
                    BareBattle.Play(level, language);
                    return;
                }
                _ = Task.Run(HttpBehaviour.WarmUp);
                // The game's own server hands out no updates. Older games left here what they had from servers that they visited.
                if (host != null)
                    DownloadManager.DeleteFiles(PathManager.instance.DownloadPath);
                GameScene.Load(config =>
                {
                    config.Set(Languages.Setting, language);
                    if (host != null)
                        host.Settle(config);
                    else
                        config.Set("LoginURL", options.Server!.AbsoluteUri);
                });
            }
        );
        // A bare battle opens no window.
        if (options.Battle != null)
            logo.MayFade = static () => BattleCamera.instance.camera!.Enabled;
        Window.Run();
        LocalPrefs.SaveToDisk();
        if (HttpBehaviour.instance.IsAlive())
            HttpBehaviour.instance.Leave(TimeSpan.FromSeconds(1));
        return 0;
    }

    /// <summary>The game's own server tells when the player's folder can't be written; on another one this does.</summary>
    private static void GetIdentity(Options options, string language)
    {
        if (options.Server == null)
            return;
        try
        {
            // Read only for its effect: a folder that can't be used throws here. That fails the
            // task handed to Preparation, with an explanation in the player's language.
            _ = Device.Identifier;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new SaveFile(GameFolders.Player, language).Explain(e);
        }
    }

    private static (string Language, ServerHost? Host) LanguageAndHost(Options options, TimeProvider? clock, string notice)
    {
        string language = options.Language ?? InstalledData.Language();
        // True as soon as either is set: "--battle spec1" alone gets no host, just as "--server"
        // does.
        if (options is not { Server: null, Battle: null })
            return (language, null);
        var host = new ServerHost(
            language: language,
            clock: clock,
            notice: notice,
            zoneDay: options.ZoneDay,
            pay: options.Pay,
            review: options.Review,
            oldChat: options.OldChat
        );
        return (language, host);
    }

    private static void TellOfGraphics((string Language, ServerHost? Host) beside)
    {
        beside.Host?.Dispose();
        Console.Error.WriteLine(
            SystemLanguage.Say(
                beside.Language,
                "无法打开窗口：游戏需要 OpenGL 3.3，而这里没有。请安装或更新显卡驱动，然后重新启动。"
                    + "如果显卡太旧，可以用 LIBGL_ALWAYS_SOFTWARE=1 ./play 启动：不靠显卡也能玩，只是慢一些。",
                "No window can be opened: the game needs OpenGL 3.3, and there is none here. Install or update the driver of your "
                    + "graphics card, then start again. If the card is too old, start with LIBGL_ALWAYS_SOFTWARE=1 ./play: "
                    + "the game then does without it, and is slower."
            )
        );
    }

    /// <returns>Why there is none; null if there is one.</returns>
    private static NoDisplayException? OpenWindow(Options options)
    {
        try
        {
            // Without a chosen size 1280x720 grows with the desktop: at scale 1.5 it becomes
            // 1920x1080. A chosen size is taken as it is, and isn't fitted below either.
            float scale = options.HasSize ? 1 : Window.DesktopScale;
            Screen.Resize((int)(options.Width * scale), (int)(options.Height * scale));
            Emblem.PaintAhead();
            Window.Open(Languages.GameTitle(options.Language ?? Languages.OfSystem), Screen.Width, Screen.Height);
            if (!options.HasSize)
                Window.Fit();
            return null;
        }
        catch (NoDisplayException e)
        {
            // Handed back rather than thrown, because Run can word it only once the language is
            // known.
            return e;
        }
    }
}
