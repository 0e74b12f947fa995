using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A window that the player can return to.</summary>
public sealed class WindowRecord(string windowName, int depthOffset, bool before3D)
{
    public string windowName = windowName;
    public int depthOffset = depthOffset;
    public bool before3D = before3D;

    /// <summary>Windows that were hidden when this one was; they come back with it.</summary>
    public List<string> backShowWindows = [];

    /// <summary>The window's object while it is kept; a window that was destroyed is made anew on return.</summary>
    internal SceneObject? Kept;

    /// <summary>What it is made anew with.</summary>
    internal object?[] Parameters = [];

    /// <summary>What all windows were told while it was gone, and its parameters grew old.</summary>
    internal readonly HashSet<Action<UIManager>> Missed = [];
}

/// <summary>
/// Opens windows above each other and finds the way back. One window is current and gets what the player does; below it lie
/// those that he can return to. One change runs at a time, and asking for another one meanwhile does nothing.
/// </summary>
public sealed partial class UIController : SingletonBehaviour<UIController>
{
    /// <summary>Seconds in which a window springs open or shut.</summary>
    public const float ScaleTime = 0.2f;

    private const string WindowPrefix = "ui_win_",
        ScreenSuffix = "VelkUIManager",
        ReviewSuffix = "_audit";

    public static int After3DUILayer => LayerManager.After3DUILayer;
    public static int Before3DUILayer => LayerManager.Before3DUILayer;

    /// <summary>Where a window waits until it has loaded.</summary>
    public static int NoShow => LayerManager.NoShow;

    /// <summary>The current screen; null before the first one.</summary>
    public UIManager? uiManager;

    /// <summary>The window that lies below all others.</summary>
    public string MainWindow = "";

    /// <summary>What the player can return to, lowest first. The current window is not among them.</summary>
    public List<WindowRecord> Windows = [];

    public string currentWindow = "";
    public int currentDepthOffset;

    /// <summary>The current window lies in front of 3D models.</summary>
    public bool before3D;

    /// <summary>Group of the assets of all windows.</summary>
    public string groupName = "UIWindow";

    public bool IsShowingWindow => isShowingWindow;
    public bool isShowingWindow => change != null;

    /// <summary>Calls the screens of all open windows, lowest first.</summary>
    public void tranverseEachWindow(Action<UIManager> action)
    {
        foreach (var record in Windows.ToArray())
            if (ScreenOf(record.Kept) is { } screen)
                screen.Act(() => action(screen));
            else if (record.Parameters.Length > 0)
                record.Missed.Add(action);
        // One that is only seen leaving has nothing to learn any more.
        if (uiManager.IsAlive() && !uiManager.Closed)
            uiManager.Act(() => action(uiManager));
        change?.Missed.Add(action);
    }

    public bool HasWindow(Predicate<UIManager> kind) =>
        Windows.Any(record => ScreenOf(record.Kept) is { } screen && kind(screen))
        || uiManager.IsAlive() && !uiManager.Closed && kind(uiManager);

    /// <summary>Depth at which something lies above the current window.</summary>
    public int CalcDepthOffset() => UIDelegate.CalcDepthOffset!(uiManager.IsAlive() ? uiManager.Object : null);

    public void MakeRelation(SceneObject son, SceneObject parent) => Utils.MakeDirectRelation(son, parent);

    protected override void FirstFrame()
    {
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_SessionExpired, onReConnect);
        if (MainWindow != "")
            LoadMain(true, null);
    }

    // ---- what the player does reaches the current screen only ----

    public void OnClick(SceneObject sender, string eventName) => Of(sender)?.OnClick(sender, eventName);

    public void OnDoubleClick(SceneObject sender, string eventName) => Of(sender)?.OnDoubleClick(sender, eventName);

    public void OnHover(SceneObject sender, string eventName) => Of(sender)?.OnHover(sender, eventName);

    public void OnLeave(SceneObject sender, string eventName) => Of(sender)?.OnLeave(sender, eventName);

    public void OnPress(SceneObject sender, string eventName) => Of(sender)?.OnPress(sender, eventName);

    public void OnRelease(SceneObject sender, string eventName) => Of(sender)?.OnRelease(sender, eventName);

    public void OnSubmit(SceneObject sender, string eventName) => Of(sender)?.OnSubmit(sender, eventName);

    public void OnSelect(SceneObject sender, string eventName, bool selected) =>
        Of(sender)?.OnSelect(sender, eventName, selected);

    public void OnInput(SceneObject sender, string eventName, string text) => Of(sender)?.OnInput(sender, eventName, text);

    public void OnKey(SceneObject sender, string eventName, int keyCode) => Of(sender)?.OnKey(sender, eventName, keyCode);

    private UIManager? Of(SceneObject sender) => IsOnCurrent(sender) ? uiManager : null;

    private bool IsOnCurrent(SceneObject? sender) => uiManager.IsAlive() && Utils.FindInParents<UIManager>(sender) == uiManager;

    private static UIManager? ScreenOf(SceneObject? window) => window.IsAlive() ? window.Get<UIManager>() : null;

    // ---- names ----

    /// <summary>Other windows are shown while the store reviews the game.</summary>
    private static string CheckWindow(string? name) => AuditMapHelper.instance.LoadValue(name ?? "");

    private static string NameOf(SceneObject? sender, string? name) => string.IsNullOrEmpty(name) ? sender?.Name ?? "" : name;

    internal static bool isStartWindow(string name) => name.ToLowerInvariant() is "ui_win_start" or "ui_win_start_audit";

    /// <summary>The screen on a window; it is added when the window has none yet. Null when nobody has written its class.</summary>
    private static UIManager? checkUIManager(SceneObject window)
    {
        if (window.Get<UIManager>() is { } there)
            return there;
        var type = ScreenClass(window.Name);
        return type == null ? null : (UIManager)window.Add(type);
    }

    /// <summary>"ui_win_start_audit" is served by startVelkUIManager, unless the name map says otherwise.</summary>
    public static Type? ScreenClass(string windowName)
    {
        string name = windowName.Contains(WindowPrefix) ? windowName[WindowPrefix.Length..] : windowName;
        if (name.EndsWith(ReviewSuffix, StringComparison.Ordinal))
            name = name[..name.IndexOf(ReviewSuffix, StringComparison.Ordinal)];
        var type = CodeHelper.instance.GetType(NameMapHelper.instance.loadValue(name + ScreenSuffix));
        return typeof(UIManager).IsAssignableFrom(type) ? type : null;
    }
}
