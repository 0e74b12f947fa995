/*
 * Opens a window by name, or by the sender's object name when none is given, and decides what
 * remains of the window that is left. The public methods go through Open or
 * ShowWindowWithOthersHide, which claim the one running change in BeginOpening, load the window
 * and, once it is there, disable the old screen and call Appear. Appear shows the new screen and
 * hands Finish a settle step, in which Push records the old window in Windows and Enter makes the
 * new one current. Push reads the fields that Enter overwrites, so that order must stay.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// Ways to another window. They differ in what becomes of the one that is left.
public sealed partial class UIController
{
    public void ShowWindow(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        ShowWindow(sender, window.Name, window.Parameters, before3D, onFinished);

    public void TransTo(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        TransTo(sender, window.Name, window.Parameters, before3D, onFinished);

    public void ChangeWindow(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        ChangeWindow(sender, window.Name, window.Parameters, before3D, onFinished);

    public void ShowWindowWithOthersHide(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        ShowWindowWithOthersHide(sender, window.Name, window.Parameters, before3D, onFinished);

    /// <summary>Opens a window above the current one, which stays in sight.</summary>
    public void ShowWindow(SceneObject? sender, string? windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        Open(sender, CheckWindow(windowName), pars, before3D, onFinished, destroyOld: false, clear: false);

    /// <summary>Closes the current window; the way back makes it anew.</summary>
    public void TransTo(SceneObject? sender, string? windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        Open(sender, CheckWindow(windowName), pars, before3D, onFinished, destroyOld: true, clear: false);

    /// <summary>Closes everything; the way back leads to the root window.</summary>
    public void ChangeWindow(SceneObject? sender, string? windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        Open(sender, CheckWindow(windowName), pars, before3D, onFinished, destroyOld: true, clear: true);

    /// <summary>Closes what lies above an open window, to which the way back leads; null for the root window.</summary>
    public void ChangeAbove(WindowRecord? below, SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        Open(
            sender,
            CheckWindow(window.Name),
            window.Parameters,
            before3D,
            onFinished,
            destroyOld: true,
            clear: true,
            kept: below == null ? 0 : Windows.IndexOf(below) + 1
        );

    /// <summary>
    /// Null when nothing is to open: it is there already, another window is on its way, or an answer has come so late that the player
    /// is busy with a window above the one that asked.
    /// </summary>
    private Change? BeginOpening(SceneObject? sender, string name) =>
        name == currentWindow || Utils.FindInParents<UIManager>(sender) is { } asking && asking != uiManager ? null : Begin();

    /// <summary>
    /// With destroyOld the left window is closed and its record, if it gets one, holds no object;
    /// clear also drops the records from index kept upwards. ChangeAbove passes the index of its
    /// window plus one, so a window that is not in Windows gives -1 + 1 = 0, the same as null.
    /// </summary>
    private void Open(
        SceneObject? sender,
        string? windowName,
        object?[]? pars,
        bool before3D,
        Action? onFinished,
        bool destroyOld,
        bool clear,
        int kept = 0
    )
    {
        string name = NameOf(sender, windowName);
        // A refused opening ends here without calling onFinished, so a caller can't rely on that
        // callback.
        if (BeginOpening(sender, name) is not { } change)
            return;
        // Measured from the window that is current before loading, then used unchanged to load,
        // show and enter the new one.
        int depthOffset = CalcDepthOffset();
        Load(
            change,
            name,
            depthOffset,
            pars,
            covers: true,
            hideChat: destroyOld,
            () =>
            {
                // Held in a local because the settle step still needs the old screen after Enter
                // has replaced uiManager. It is null before the first window.
                var left = uiManager;
                Disable(left, close: destroyOld);
                if (clear)
                {
                    Close(Windows[kept..]);
                    // The lowest record outlives its window, so that a way back remains. With
                    // records root, a, b, c and kept = 2, b and c are closed and removed. With
                    // kept = 0 all four are closed, but the root's record stays and a return loads
                    // it anew.
                    int staying = Math.Max(1, kept);
                    if (Windows.Count > staying)
                        Windows.RemoveRange(staying, Windows.Count - staying);
                }
                Appear(
                    change,
                    before3D,
                    depthOffset,
                    onFinished,
                    () =>
                    {
                        // When clearing from a window above the root, the records that stayed
                        // already give the way back, so the left window gets none. The root has no
                        // record while it is current, so it must be pushed here.
                        if (!clear || currentWindow == MainWindow)
                            Push(left, destroyOld);
                        Enter(change.Next!, name, depthOffset, before3D);
                        if (destroyOld)
                            Recycle(left?.Object);
                    }
                );
            }
        );
    }

    /// <summary>Opens a window alone: all others are hidden until the player comes back.</summary>
    public void ShowWindowWithOthersHide(
        SceneObject? sender,
        string? windowName,
        object?[]? pars,
        bool before3D,
        Action? onFinished
    )
    {
        string name = NameOf(sender, CheckWindow(windowName));
        if (BeginOpening(sender, name) is not { } change)
            return;
        int depthOffset = CalcDepthOffset();
        Load(
            change,
            name,
            depthOffset,
            pars,
            covers: true,
            hideChat: true,
            () =>
            {
                var left = uiManager;
                // The list is made at once because the filter asks for ActiveSelf: evaluated again
                // after the windows are switched off, it would find none to record. Windows that
                // were hidden before are left out, so this record won't bring them back.
                var others = Windows.Select(r => ScreenOf(r.Kept)).OfType<UIManager>().Where(s => s.Object.ActiveSelf).ToList();
                foreach (var other in others)
                    other.Act(other.VelkdoHide);
                Disable(left, close: false);
                // Before the new window shows anything in 3D: who is hidden clears that stage.
                if (left.IsAlive())
                    left.Act(left.VelkdoHide);
                Appear(
                    change,
                    before3D,
                    depthOffset,
                    onFinished,
                    () =>
                    {
                        // Until this step the others have only been told to hide; their objects
                        // stay active while the new window appears.
                        foreach (var other in others)
                            Utils.SetActiveSelf(other.Object, false);
                        Utils.SetActiveSelf(left?.Object, false);
                        // ReturnTo compares these object names with the windowName of the records,
                        // so a window's object has to bear the name it was opened by.
                        if (Push(left, destroyed: false) is { } record)
                            record.backShowWindows.AddRange(others.Select(o => o.Object.Name));
                        Enter(change.Next!, name, depthOffset, before3D);
                    }
                );
            }
        );
    }

    /// <summary>
    /// Shared end of both ways of opening. It needs change.Next, so it may run only from the
    /// callback of Load.
    /// </summary>
    private void Appear(Change change, bool before3D, int depthOffset, Action? onFinished, Action settle)
    {
        Present(change, before3D);
        Uncover(change);
        var next = change.Next!;
        SetShadow(next, before3D, depthOffset);
        SetTopBar(next, before3D, depthOffset);
        Finish(change, DoAni(next.Object, next.ShowWindowAni), () => Arrive(next, with3D: true), settle, onFinished);
    }

    /// <summary>
    /// A freshly loaded screen gets both calls, AfterEnable first; one that was kept and is
    /// returned to passes with3D: false and skips Show3D.
    /// </summary>
    private static void Arrive(UIManager screen, bool with3D)
    {
        screen.Act(screen.AfterEnable);
        if (with3D)
            screen.Act(screen.Show3D);
    }

    private WindowRecord? Push(UIManager? left, bool destroyed)
    {
        // Before the first window there is nothing to return to, and callers must cope with null.
        if (currentWindow == "")
            return null;
        // Without a kept object, the name, depth and parameters stored here are what DoReturnBack
        // loads the window from.
        var record = new WindowRecord(currentWindow, currentDepthOffset, before3D)
        {
            Kept = destroyed ? null : left?.Object,
            Parameters = left?.Parameters ?? [],
        };
        Windows.Add(record);
        return record;
    }

    /// <summary>
    /// Last step of an opening: from here on, input is checked against the new screen.
    /// </summary>
    private void Enter(UIManager screen, string name, int depthOffset, bool before3D)
    {
        (uiManager, currentWindow, currentDepthOffset, this.before3D) = (screen, name, depthOffset, before3D);
        if (currentWindow != MainWindow)
            return;
        // Nobody can return from the root window.
        Close(Windows);
        Windows.Clear();
    }
}
