using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.UI;

/// <summary>
/// The window controller with what it stands on, and windows "ui_win_a", "ui_win_b" … whose screens note every step. A root
/// window is there already.
/// </summary>
internal sealed class WindowStage : IDisposable
{
    private readonly GameData data = new();
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;

    /// <summary>"a.enable", "showShadow 3": in the order in which it happened.</summary>
    public readonly List<string> Steps = [];
    public readonly List<string> Errors = [];

    static WindowStage()
    {
        WindowElements.Register();
        Templates.Extend(
            "window",
            static (e, o) =>
            {
                if (e.Asset is ['u', 'i', '_', 'w', 'i', 'n', '_', >= 'a' and <= 'z'])
                    o.Add<Probe>();
            }
        );
    }

    public WindowStage(string main = "ui_win_r")
    {
        Probe.Stage = this;
        Screen.Resize(1280, 720);
        foreach (char name in "rabcdst")
            Write($"ui_win_{name}", "<window><panel depth=\"2\"/><button name=\"Go\" size=\"50 50\"/></window>");
        Assets.AddFolder(folder);
        Log.Written += Note;
        SysDelegate.showLoading = () => Steps.Add("busy");
        SysDelegate.hideLoading = () => Steps.Add("ready");
        SysDelegate.showLoadCollider = SysDelegate.hideLoadCollider = static () => { };
        SysDelegate.showShadow = (_, depth) => Steps.Add($"shadow {depth}");
        SysDelegate.hideShadow = () => Steps.Add("no shadow");
        UIDelegate.CalcDepthOffset = MarkChangedHelper.CalcDepthOffset;
        UIDelegate.ResetPanelDepth = MarkChangedHelper.ResetPanelDepth;
        UIDelegate.ResetAnchor = MarkChangedHelper.ResetAnchor;
        // The registry of classes brings the files along.
        World.Find("files")!.Destroy();
        var game = new SceneObject("game");
        game.Add<ObjectCache>();
        game.Add<MsgCenter>();
        game.Add<CodeHelper>();
        var scale = game.Add<ScaleManager>();
        (scale.DesignWidth, scale.DesignHeight) = (1280, 720);
        scale.Init();
        var root = new SceneObject("root");
        root.Add<MyUIRoot>();
        root.Add<UIController>().MainWindow = main;
        SysDelegate.OnClick = UIController.instance.OnClick;
        Frames(1);
        Steps.Clear();
    }

    public static UIController Windows => UIController.instance;

    /// <summary>The back stack and the current window: "r a b*", in brackets what was destroyed.</summary>
    public static string Stack =>
        string.Join(
            ' ',
            Windows
                .Windows.Select(w => w.Kept.IsAlive() ? w.windowName[7..] : $"({w.windowName[7..]})")
                .Append(Windows.currentWindow[7..] + "*")
        );

    /// <summary>Objects of windows that exist, without regard to the stack.</summary>
    public static string Alive => string.Concat(Windows.Object.Children.Select(o => o.Name[7..]));

    public void Dispose()
    {
        Log.Written -= Note;
        Probe.Reset();
        Assets.Clear();
        (SysDelegate.showLoading, SysDelegate.hideLoading, SysDelegate.OnClick, SysDelegate.showShadow, SysDelegate.hideShadow) =
            (null, null, null, null, null);
        Directory.Delete(folder, true);
        data.Dispose();
    }

    public void Write(string asset, string xml) => File.WriteAllText(Path.Combine(folder, asset + ".xml"), xml);

    /// <summary>Finds files that were written after the stage was set.</summary>
    public void Index()
    {
        Assets.Clear();
        Assets.AddFolder(folder);
        Templates.Forget();
    }

    public static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            World.Frame();
            World.EndFrame();
        }
    }

    /// <summary>Opens a window and waits until it stands.</summary>
    public static void Open(string name, Action<SceneObject?, string, object?[]?, bool, Action?>? way = null)
    {
        bool open = false;
        (way ?? Windows.ShowWindow)(Windows.uiManager!.Object, "ui_win_" + name, null, true, () => open = true);
        Until(() => open);
    }

    public static void Until(Func<bool> happened)
    {
        for (int frame = 0; !happened(); frame++)
        {
            Assert.True(frame < 100, "It never happened");
            Frames(1);
        }
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            Errors.Add(text);
    }
}

/// <summary>A screen that notes its steps, and loads as long as a test wants.</summary>
internal sealed class Probe : UIManager
{
    public static WindowStage Stage = null!;

    /// <summary>Windows that don't call back by themselves, and what would let them.</summary>
    public static readonly HashSet<string> Slow = [];
    public static readonly Dictionary<string, Action> Waiting = [];

    /// <summary>Called while a window loads.</summary>
    public static Action<Probe, Action>? Loading;

    public static void Reset()
    {
        Slow.Clear();
        Waiting.Clear();
        Loading = null;
    }

    public int Pressed;

    private string Id => Object.Name[7..];

    private void Note(string step) => Stage.Steps.Add($"{Id}.{step}");

    public override void VelkInitOther() => (ShowWindowAni, BackWindowAni, ShowShadow) = (true, true, Id is "s");

    public override void VelkDoActive() => Note("active");

    public override void VelkDoEnable() => Note("enable");

    public override void VelkDoDisable() => Note("disable");

    public override void VelkDeActive() => Note("close");

    public override void VelkdoHide() => Note("hide");

    public override void VelkdoUnhide() => Note("unhide");

    public override void VelkDoShow3D() => Note("3d");

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        if (Loading != null)
            Loading(this, onFinished);
        else if (Slow.Contains(Id))
            Waiting[Id] = onFinished;
        else
            onFinished();
    }

    private void onGoVelkClick(SceneObject sender) => Pressed++;
}
