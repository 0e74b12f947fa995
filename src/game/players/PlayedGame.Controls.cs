using System.Numerics;
using System.Runtime.CompilerServices;
using Banners.Client;
using Banners.Engine;

namespace Banners.Game.Players;

// Frames, mouse and keys. They work on any client of this process, also on one that has no played game around it.
internal sealed partial class PlayedGame
{
    public const string MainWindow = "ui_win_main",
        ReviewMainWindow = "ui_win_mainAudit";

    // What takes longer waits for a worker thread, which needs the processor more than the frames do.
    private const int HurriedFrames = 300;

    // Counted in frames: on a busy machine all takes longer, the worker threads' part too. A fight needs up to 4,000.
    private const int MostFrames = 10_000;

    /// <summary>The server of a played game always answers, however busy the machine is. Only one that hangs is given up.</summary>
    private static readonly TimeSpan longestSilence = TimeSpan.FromMinutes(5);

    public static string Current => UIController.instance.currentWindow;

    /// <summary>The object of the current window.</summary>
    public static SceneObject Front => UIController.instance.uiManager!.Object;

    /// <summary>All that can be read in it.</summary>
    public static List<string> FrontTexts => Front.GetBelow<Label>(inactive: false).ConvertAll(label => label.Text);

    public static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            World.Frame();
            World.EndFrame();
            running?.AwaitChat();
            running?.AfterFrame?.Invoke();
            running?.Faults.Check();
        }
    }

    /// <summary>The chat server's replies come in the next frame too.</summary>
    private void AwaitChat()
    {
        if (server == null || Client.Library.ChatManager.instance?.Get<VertxBehaviour>() is not { Exists: true } bus)
            return;
        if (!SpinWait.SpinUntil(() => !bus.IsWaiting, longestSilence))
            Faults.Add("The chat server does not answer.");
    }

    /// <exception cref="PlayFault">It doesn't happen.</exception>
    public static void Until(Func<bool> happened, [CallerArgumentExpression(nameof(happened))] string what = "")
    {
        for (int frame = 0; !happened(); frame++)
        {
            if (frame == MostFrames)
                throw new PlayFault($"It never happened, in {Current}: {what}");
            Frames(1);
            if (frame >= HurriedFrames)
                Thread.Sleep(1);
        }
    }

    /// <summary>Until no request runs and no window moves, and has not for a moment.</summary>
    public static void Settle()
    {
        const int CalmFrames = 10;
        int calm = 0;
        Until(() => (calm = IsBusy ? 0 : calm + 1) > CalmFrames, "the game comes to rest");
    }

    public static bool IsBusy =>
        Pointer.IsEcho(Input.Pointer)
        || UIController.instance.IsShowingWindow
        || UIController.instance.uiManager is mainVelkUIManager { AreBarsMoving: true }
        || VelkHttpWrapper.instance.isRequiring
        // A till that gives receipts keeps the game covered until the player has answered.
        || SysDelegate.isLoadShow?.Invoke() == true && !VelkAlertView.instance.VelkOpened;

    public static SceneObject? Find(string control) => UIController.instance?.uiManager?.Object.Find(control);

    /// <summary>Whether the current window shows a control and it can be touched.</summary>
    public static bool Shows(string control) => Find(control) is { } o && CanTouch(o);

    public static bool CanTouch(SceneObject o) =>
        o.Active && Pointer.PlaceOf(o) is { } at && Pointer.At(at) == o && !Pointer.IsEcho(at);

    public static Vector2 PlaceOf(SceneObject o) => Pointer.PlaceOf(o) ?? throw new PlayFault($"No camera shows {o.Name}.");

    public static void Press(string control)
    {
        Until(() => Shows(control), $"{control} can be pressed");
        Click(PlaceOf(Find(control)!));
    }

    public static void Click(Vector2 at)
    {
        Input.Press(at);
        Input.Release(at);
        // A second click on the same control counts after 0.1 s.
        Frames(5);
    }

    /// <summary>Answers the open question with a click on its main button: Enter doesn't, where something is at stake.</summary>
    public static void Agree()
    {
        Until(() => VelkAlertView.instance.VelkOpened);
        Frames(20);
        Click(PlaceOf(VelkAlertView.instance.Get<OnClickContainer>()!.onClickWrappers[0].Object));
        Settle();
    }

    public static void Strike(params Key[] keys)
    {
        foreach (var key in keys)
        {
            // Two in a row would be a double click.
            if (key == Key.Enter)
                Frames(15);
            Input.Strike(key);
            Frames(1);
        }
    }

    /// <summary>Opens a window as another screen would, for those that no control leads to.</summary>
    public static void Show(WindowCall window)
    {
        running?.ShownByForce.Add(window.Name);
        UIController.instance.ShowWindow(UIController.instance.uiManager!.Object, window, true, null);
        Until(() => Current == window.Name, $"{window.Name} opens");
    }

    public static TextInput Field(int position) => UIController.instance.uiManager!.Get<UIInputContainer>()!.inputs[position]!;

    public static void Fill(int first, params string[] texts)
    {
        for (int i = 0; i < texts.Length; i++)
            Field(first + i).Text = texts[i];
    }

    /// <summary>From the start screen's large button past the notice.</summary>
    public static void Connect()
    {
        Press("LoginGame");
        Until(() => Current == "ui_win_notice");
        Press("CloseBtn");
        Until(() => Restart.AtStartScreen);
    }

    /// <summary>From the start screen into the game, with a new account and a role of that name.</summary>
    public static void EnterAs(string name)
    {
        Connect();
        Press("Register");
        Fill(2, name, "secret", "secret");
        Press("RegBtn");
        EnterZone(name);
    }

    /// <summary>From the start screen into the game as whoever played here last; the first one is a guest.</summary>
    public static void Enter()
    {
        Connect();
        Settle();
        if (Shows("AnonLogin"))
            Press("AnonLogin");
        EnterZone(Save.RoleName);
    }

    /// <summary>From the start screen, logged in, into the game; a new role gets that name.</summary>
    public static void EnterZone(string roleName)
    {
        Press("gotoGame");
        Until(() => Current is "ui_win_nickname" or MainWindow or ReviewMainWindow);
        if (Current != "ui_win_nickname")
            return;
        Until(() => Shows("ConfirmNickName"));
        Fill(0, roleName);
        Press("ConfirmNickName");
        Until(() => Current is MainWindow or ReviewMainWindow);
    }
}
