using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Server;
using Banners.Tests.Server;
using Banners.Tests.Startup;
using World = Banners.Engine.World;

namespace Banners.Tests.Screens;

/// <summary>The whole game with its real windows and a server of its own, played with mouse and keyboard.</summary>
internal sealed class PlayedGame : IAsyncDisposable
{
    private readonly GameData data = new();
    private readonly string files = Directory.CreateTempSubdirectory("banners").FullName;
    private LocalServer? server;
    private int port;

    /// <summary>Every warning that nobody has answered yet, with what its button does.</summary>
    public readonly List<(string Text, Action? Press)> Warnings = [];

    /// <summary>Updates that the server hands out.</summary>
    public string Packs => Path.Combine(files, "packs");

    public static async Task<PlayedGame> Start()
    {
        var game = new PlayedGame();
        await game.StartServer();
        game.Open();
        return game;
    }

    public async Task StartServer()
    {
        server = await LocalServer.Start(
            new()
            {
                Data = SmallGame.For(GameFolders.Deployment),
                Database = Path.Combine(files, "state.db"),
                Packs = Packs,
                Port = port,
                PasswordRounds = 1,
            }
        );
        port = new Uri(server.Url).Port;
    }

    public async Task StopServer()
    {
        await server!.DisposeAsync();
        server = null;
    }

    /// <summary>Starts the program, for the first time or again with what it has kept.</summary>
    public void Open()
    {
        LocalPrefs.SaveToDisk();
        World.Reset();
        LocalPlayerData.CurrentZoneName = "";
        Screen.Resize(1280, 720);
        GameScene.Load(config => config.Set("LoginURL", $"http://127.0.0.1:{port}/"));
        Until(() => Current == "ui_win_start");
        SysDelegate.showWarning = (_, text, _, press, _) => Warnings.Add((text, press));
    }

    public async ValueTask DisposeAsync()
    {
        AuditMapHelper.Destroy();
        LocalVerison.Destroy();
        data.Dispose();
        if (server != null)
            await server.DisposeAsync();
        Directory.Delete(files, true);
    }

    public static string Current => UIController.instance.currentWindow;

    public static void Until(Func<bool> happened) => NetClient.Until(happened);

    /// <summary>Waits for the next warning, answers it, and gives its text back.</summary>
    public string Answer()
    {
        Until(() => Warnings.Count > 0);
        var (text, press) = Warnings[0];
        Warnings.RemoveAt(0);
        press?.Invoke();
        return text;
    }

    /// <summary>Whether the current window shows a control and it can be touched.</summary>
    public static bool Shows(string control) => Find(control) is { } o && CanTouch(o);

    public static bool CanTouch(SceneObject o) => o.Active && Pointer.At(PlaceOf(o)) == o && !Pointer.IsEcho(PlaceOf(o));

    public static void Press(string control)
    {
        Until(() => Shows(control));
        var at = PlaceOf(Find(control)!);
        Input.Press(at);
        Input.Release(at);
        // A second click on the same control counts after 0.1 s.
        for (int i = 0; i < 5; i++)
            World.Frame();
    }

    public static void Strike(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Input.Strike(key);
            World.Frame();
        }
    }

    /// <summary>From the start screen into the game, with a new account and a role of that name.</summary>
    public static void EnterAs(string name)
    {
        Press("LoginGame");
        Until(() => Current == "ui_win_notice");
        Press("CloseBtn");
        Until(() => Current == "ui_win_start");
        Press("Register");
        Fill(2, name, "secret", "secret");
        Press("RegBtn");
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        Fill(0, name);
        Press("ConfirmNickName");
        Until(() => Current == "ui_win_main");
    }

    public static TextInput Field(int position) => UIController.instance.uiManager!.Get<UIInputContainer>()!.inputs[position]!;

    public static void Fill(int first, params string[] texts)
    {
        for (int i = 0; i < texts.Length; i++)
            Field(first + i).Text = texts[i];
    }

    public static SceneObject? Find(string control) => UIController.instance?.uiManager?.Object.Find(control);

    public static Vector2 PlaceOf(SceneObject o)
    {
        var at = Drawing
            .Cameras.Last(c => c.Sees(o.Layer) && c.Get<EventCamera>() != null)
            .ToScreen(o.ToWorld(new(o.Get<HitArea>()!.Area.Center, 0)));
        return new(at.X, at.Y);
    }
}
