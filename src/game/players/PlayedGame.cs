using System.Diagnostics.CodeAnalysis;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>How a played game begins.</summary>
/// <param name="Installed">What the content compiler wrote.</param>
internal sealed record Setup(string Installed)
{
    public int Seed { get; init; } = 1;
    public string Language { get; init; } = Languages.Chinese;
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Who has played here before; nobody without one.</summary>
    public Save? Save { get; init; }

    /// <summary>A new role fights the opening battle before it gets its name.</summary>
    public bool Prologue { get; init; }

    /// <summary>The game shows the plain windows that are meant for a store's reviewers.</summary>
    public bool Review { get; init; }
    public PayRoute Pay { get; init; }
    public bool OldChat { get; init; }

    /// <summary>Makes the first day this one of the realm's calendar.</summary>
    public int? ZoneDay { get; init; }

    /// <summary>The guides lead him. Otherwise he knows them all, and his save keeps that.</summary>
    public bool Guided { get; init; }

    /// <summary>The carnival, the limited general and the notice of events open by themselves on their days, as they do for a person.</summary>
    public bool AnnouncesEvents { get; init; }

    /// <summary>Warnings appear on the screen instead of in <see cref="PlayedGame.Warnings"/>.</summary>
    public bool ShowsWarnings { get; init; }
}

/// <summary>
/// The whole game in a folder of its own: real windows, real server, real content, and no display. Time passes with the frames
/// and every reply comes in the next one, so the same seed plays the same game. Whatever <see cref="Faults"/> sees ends it.
/// </summary>
internal sealed partial class PlayedGame : IDisposable
{
    // Reading the tables is most of what a server's start costs.
    private static readonly Dictionary<string, GameContent> contents = [];

    private static PlayedGame? running;

    private Setup setup;
    private LocalServer? server;
    private HeldPort port = null!,
        chatPort = null!;

    /// <summary>Ends at the start screen.</summary>
    public PlayedGame(Setup setup)
    {
        this.setup = setup;
        // First of all: a save that is still to be made is played for here.
        setup.Save?.Prepare(setup.Installed, setup.Language);
        Faults = new();
        running = this;
        try
        {
            Begin();
        }
        catch
        {
            End();
            throw;
        }
    }

    /// <summary>Everything that player and server keep.</summary>
    public string Folder { get; private set; }

    /// <summary>Updates that the server hands out.</summary>
    public string Packs => Path.Combine(Folder, "packs");

    /// <summary>Older clients are refused from the next <see cref="StartServer"/> on.</summary>
    public System.Version Least { get; set; } = new(0, 0, 0);

    /// <summary>By which the client knows the server from the next <see cref="Open"/> on, as if that were a friend's; null for the game's own.</summary>
    public Uri? Host { get; set; }

    /// <summary>The server's clock.</summary>
    public FrameTime Time { get; private set; }

    public FaultWatch Faults { get; }
    public LocalServer Server => server ?? throw new InvalidOperationException("The server has been stopped.");

    /// <summary>The name of every request and of every file that was fetched so far.</summary>
    public List<string> Sent { get; } = [];

    /// <summary>The address of every web page that the game would have opened.</summary>
    public List<string> Pages { get; } = [];

    /// <summary>Every warning that nobody has answered yet, with what its button does.</summary>
    public List<(string Text, Action? Press)> Warnings { get; } = [];

    /// <summary>Windows that were opened by <see cref="Show"/> and not by the game.</summary>
    public HashSet<string> ShownByForce { get; } = [];

    /// <summary>Lies between client and server. Gets a request's name, whether it is a repeat, and what sends it.</summary>
    public Func<string, bool, Func<AbstractWWWAdapter?>, AbstractWWWAdapter?> Line { get; set; } = (_, _, send) => send();

    public event Action? AfterFrame;

    /// <summary>The same as the realm's, over every restart of the server.</summary>
    public event Action<string, Call>? Kept;

    /// <summary>Back to the start screen, with account and time as they were at first.</summary>
    public void StartOver()
    {
        Close();
        Directory.Delete(Folder, true);
        Begin();
    }

    /// <summary>Holds from the next <see cref="StartOver"/> on; false when it is so already.</summary>
    public bool SwitchTo(Sight sight)
    {
        var before = setup;
        setup = setup with
        {
            Review = sight.InReview,
            Pay = sight.Pay,
            OldChat = sight.OldChat,
            Prologue = sight.Prologue,
            AnnouncesEvents = sight.AnnouncesEvents,
        };
        return setup != before;
    }

    public void StartServer()
    {
        if (!contents.TryGetValue(setup.Installed, out var content))
            contents[setup.Installed] = content = GameContent.Open(setup.Installed);
        content.HasPrologue = setup.Prologue;
        var options = new ServerOptions
        {
            Data = content,
            Database = ServerHost.DatabaseIn(Folder),
            Packs = Packs,
            LeastVersion = Least,
            Store = "https://example.org/newest",
            Port = port.Number,
            ChatPort = chatPort.Number,
            Clock = Time,
            Seed = setup.Seed,
            Language = setup.Language,
            Review = setup.Review,
            Pay = setup.Pay,
            OldChat = setup.OldChat,
            ZoneDay = setup.ZoneDay,
            AnnouncesEvents = setup.AnnouncesEvents,
            PasswordRounds = 1,
            Log = Log.Error,
        };
        server = Task.Run(() => LocalServer.Start(options)).GetAwaiter().GetResult();
        server.Realm.Kept += (request, call) => Kept?.Invoke(request, call);
    }

    /// <summary>Reaches into the server as the player who is in the game. The client knows nothing of it until it loads again.</summary>
    public T OnServer<T>(Func<Call, T> act) => Server.Realm.Act(Server.Realm.Sessions.Find(HttpBehaviour.instance.cookie), act);

    public void OnServer(Action<Call> act) =>
        OnServer(c =>
        {
            act(c);
            return true;
        });

    /// <summary>Changes the player's state behind his back, and lets the client load it.</summary>
    public void Arrange(Action<Call> change)
    {
        OnServer(change);
        VelkHttpWrapper.instance.BeginDay();
        Settle();
    }

    public void StopServer()
    {
        if (server is { } stopping)
            Task.Run(() => stopping.DisposeAsync().AsTask()).Wait();
        server = null;
    }

    /// <summary>Starts the client, for the first time or again with what it has kept.</summary>
    public void Open()
    {
        ForgetClient();
        GameFolders.Use(setup.Installed, Folder, Host);
        GenSDKHelper.Use(new() { Route = setup.Pay });
        Browser.Launch = Pages.Add;
        RealmHours.Here = new ServerOptions().DayZone;
        Screen.Resize(setup.Width, setup.Height);
        GameScene.Load(config =>
        {
            config.Set("LoginURL", Host?.AbsoluteUri ?? Own);
            config.Set(Languages.Setting, setup.Language);
            config.Set(VelkNewGuideController.Setting, setup.Guided);
        });
        SysDelegate.wwwPost = Post;
        SysDelegate.wwwGet = url =>
        {
            Sent.Add(url[(url.LastIndexOf('/') + 1)..]);
            return WWWAdapter.WWWGet(Reach(url));
        };
        Until(() => Current == Restart.StartWindow);
        if (!setup.ShowsWarnings)
            SysDelegate.showWarning = (_, text, _, press, _) => Note(text, press);
    }

    /// <summary>Waits for the next warning, answers it, and gives its text back.</summary>
    public string Answer()
    {
        Until(() => Warnings.Count > 0);
        var (text, press) = Warnings[0];
        Warnings.RemoveAt(0);
        press?.Invoke();
        return text;
    }

    /// <summary>Minutes or hours in which the player looks on: the client's countdowns run with the server's.</summary>
    public void Pass(TimeSpan time)
    {
        // The frame itself is a step of the clock, too.
        Time.Add(time - TimeSpan.FromSeconds(Clock.Step));
        World.Frame((float)time.TotalSeconds);
        Frames(1);
    }

    /// <summary>Hours or days in which he is away. Back in the game, he gets everything anew.</summary>
    public void Skip(TimeSpan time)
    {
        Time.Add(time);
        if (!VelkHttpWrapper.instance.isEnteredGame)
            return;
        VelkHttpWrapper.instance.BeginDay();
        Until(() => VelkHttpWrapper.instance.isInited);
    }

    /// <summary>Ends client and server, so that the folder holds all there is.</summary>
    public void Close()
    {
        ForgetClient();
        StopServer();
    }

    /// <exception cref="PlayFault">Something went wrong since the last frame.</exception>
    public void Dispose()
    {
        End();
        Faults.Check();
    }

    /// <summary>Takes down all that a client leaves in its process.</summary>
    public static void ForgetClient()
    {
        World.Reset();
        ResTableContainer.UnloadAll();
        QualityManager.Forget();
        LocalizationHelper.Forget();
        NameMapHelper.Destroy();
        AuditMapHelper.Destroy();
        LocalVerison.Destroy();
        mainVelkUIManager.clear();
        mainVelkUIManager.ForgetLogin();
        mainVelkUIManager.ShowHuoDongFlag = mainVelkUIManager.ShowMainWuJiangFlag = true;
        pveVelkUIManager.currentDaGuan = pveVelkUIManager.currentXiaoGuan = 0;
        GenSDKHelper.Use(new());
        TopUpScreen.ForgetOrders();
        VelkMainDialogManager.Destroy();
        VelkFreePowerDialogManager.Destroy();
        LocalPlayerData.CurrentZoneName = "";
        // What start-up has bound goes with what it was bound to.
        foreach (var table in (Type[])[typeof(SysDelegate), typeof(UIDelegate), typeof(GlobalDelegate), typeof(CoreDelegate)])
        foreach (var hook in table.GetFields())
            hook.SetValue(null, null);
        // Nothing may still be about to be written.
        LocalPrefs.SaveToDisk();
    }

    [MemberNotNull(nameof(Folder), nameof(Time))]
    private void Begin()
    {
        Folder = Directory.CreateTempSubdirectory("banners").FullName;
        Time = new(setup.Save?.OpensAt ?? Save.FirstMorning);
        setup.Save?.CopyTo(Folder, setup.Installed, setup.Language);
        GameFolders.Use(setup.Installed, Folder);
        World.Random = new(setup.Seed);
        port = new();
        chatPort = new();
        StartServer();
        Open();
    }

    private void End()
    {
        Close();
        Faults.Dispose();
        running = null;
        port.Dispose();
        chatPort.Dispose();
        Directory.Delete(Folder, true);
    }

    // A question about the connection is put again in every frame in which no dialog is seen.
    private void Note(string warning, Action? press)
    {
        if (!Warnings.Exists(open => open.Text == warning))
            Warnings.Add((warning, press));
    }

    private AbstractWWWAdapter? Post(string url, byte[] body, Dictionary<string, string> headers) =>
        Line(headers["URL"], headers["Retry"] == bool.TrueString, () => Send(url, body, headers));

    private string Own => $"http://127.0.0.1:{port.Number}/";

    /// <summary>A proxy would do the same. Whatever leaves the address by which the player has come would never arrive.</summary>
    private string Reach(string url)
    {
        string known = Host?.AbsoluteUri ?? Own;
        if (!url.StartsWith(known, StringComparison.Ordinal))
            Faults.Add($"{url} is not at {known}.");
        return url.Replace(known, Own);
    }

    private PromptReply? Send(string url, byte[] body, Dictionary<string, string> headers)
    {
        string name = headers["URL"];
        Sent.Add(name);
        if (WWWAdapter.Post(Reach(url), body, headers, longestSilence) is not { } transfer)
            return null;
        var reply = new PromptReply(transfer);
        if (server != null && reply.Failure is { } failure)
            Faults.Add($"The request \"{name}\" {failure}.");
        return reply;
    }
}
