using Banners.Client;
using Banners.Engine;
using Banners.Server;

namespace Banners.Game;

/// <summary>Opens the window first of all; everything else begins beside it.</summary>
internal static class Game
{
    /// <param name="clock">The server's, if it is not that of the machine.</param>
    public static int Run(Options options, TimeProvider? clock = null)
    {
        GameFolders.Use(null, options.Data);
        string language = options.Language ?? InstalledData.Language();
        GenSDKHelper.Use(new() { Route = options.Pay });
        using var signals = new StopSignals(Window.Quit);
        using var host = options is { Server: null, Battle: null }
            ? new ServerHost(
                language: language,
                clock: clock,
                zoneDay: options.ZoneDay,
                pay: options.Pay,
                review: options.Review,
                oldChat: options.OldChat
            )
            : null;
        Screen.Resize(options.Width, options.Height);
        Emblem.PaintAhead();
        try
        {
            Window.Open(Languages.GameTitle(language), options.Width, options.Height);
        }
        catch (InvalidOperationException e)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
        var files = Task.Run(InstalledData.Check);
        var logo = LogoScript.Open(
            new Preparation(host == null ? [files] : [files, host.Ready]),
            () =>
            {
                if (options.Battle is { } level)
                {
                    BareBattle.Play(level, language);
                    return;
                }
                _ = Task.Run(HttpBehaviour.WarmUp);
                GameScene.Load(config =>
                {
                    config.Set(Languages.Setting, language);
                    if (host != null)
                        host.Settle(config);
                    else
                        config.Set("LoginURL", options.Server!);
                });
            }
        );
        // A bare battle opens no window.
        if (options.Battle != null)
            logo.MayFade = static () => BattleCamera.instance.camera!.Enabled;
        Window.Run();
        LocalPrefs.SaveToDisk();
        return 0;
    }
}
