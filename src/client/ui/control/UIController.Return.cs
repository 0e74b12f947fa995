/*
 * Leads the player back to a recorded window, and replaces the root window. DoReturnBack picks a
 * record by its level from the top of Windows; ReturnTo wakes a window that was kept, while a
 * destroyed one is loaded again. Both ways call Leave to drop the records from the target upwards,
 * then GoBack, whose settle step makes the target current. ResetMain and LoadMain share LoadRoot,
 * which sets the new root at once, without an animation. Like the openings, all of this runs under
 * the one current change.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// The way back, and the root window.
public sealed partial class UIController
{
    public void ReturnBack(SceneObject? sender, Action? onBack) => DoReturnBack(sender, 1, onBack);

    public void ReturnBack(SceneObject? sender, int level, Action? onBack) => DoReturnBack(sender, level, onBack);

    /// <summary>
    /// The level equals the number of records, so Windows[^level] is the lowest one. With no
    /// records it is 0, which DoReturnBack turns down.
    /// </summary>
    public void ReturnHome(SceneObject? sender, Action? onBackHome) => DoReturnBack(sender, Windows.Count, onBackHome);

    public void ReturnHome() => ReturnHome(uiManager?.Object, null);

    private void DoReturnBack(SceneObject? sender, int level, Action? onBack)
    {
        if (Begin() is not { } change)
            return;
        // With records root, a, b, level 1 means b and level 3 the root; 0 and 4 are refused, as
        // is a sender outside the current screen.
        if (!IsOnCurrent(sender) || level < 1 || level > Windows.Count)
        {
            Log.Info("no window to return back or sender has not the same uimanager");
            // Begin has already claimed the change. Left in place, it would keep isShowingWindow
            // true and block later openings.
            this.change = null;
            return;
        }
        var target = Windows[^level];
        // A kept window is shown again as it is. Otherwise it is made from the record, and
        // onMissing takes that record out so that later returns no longer count it.
        if (ScreenOf(target.Kept) is { } kept)
            ReturnTo(change, target, kept, onBack);
        else
            Load(
                change,
                target.windowName,
                target.depthOffset,
                target.Parameters,
                covers: true,
                hideChat: false,
                () =>
                {
                    var left = uiManager!;
                    Leave(left, target);
                    // Calls that went out while the window was destroyed join those gathered
                    // during this change, before Present runs.
                    change.Missed.AddRange(target.Missed);
                    Present(change, target.before3D);
                    if (change.Next!.ShowShadow)
                        SetShadow(change.Next, target.before3D, target.depthOffset);
                    Uncover(change);
                    GoBack(change, left, target, change.Next, with3D: true, onBack);
                },
                onMissing: () => Windows.Remove(target)
            );
    }

    private void ReturnTo(Change change, WindowRecord target, UIManager screen, Action? onBack)
    {
        var left = uiManager!;
        // Must come first: it takes the target and all above it out of Windows, so the loop below
        // searches just the records beneath the target.
        Leave(left, target);
        foreach (
            var other in Windows
                .Where(r => target.backShowWindows.Contains(r.windowName))
                .Select(r => ScreenOf(r.Kept))
                .OfType<UIManager>()
        )
        {
            Utils.SetActiveSelf(other.Object, true);
            other.Hear(other.unhide);
            UIDelegate.Reshow?.Invoke(other.Object);
        }
        // Read before the object is switched on, since afterwards it would tell nothing. A window
        // that ShowWindow left in sight hears doEnable alone; one hidden by
        // ShowWindowWithOthersHide hears unhide as well.
        bool wasHidden = !screen.Object.ActiveSelf;
        Utils.SetActiveSelf(screen.Object, true);
        // He finds it as he has left it.
        screen.Hear(screen.doEnable);
        if (wasHidden)
            screen.Hear(screen.unhide);
        if (screen.ShowShadow)
            SetShadow(screen, target.before3D, target.depthOffset);
        GoBack(change, left, target, screen, with3D: false, onBack);
    }

    /// <summary>Closes the current window and those between it and the target.</summary>
    private void Leave(UIManager left, WindowRecord target)
    {
        Disable(left, close: true);
        // With records root, a, b, c and target a, at is 1: b and c are closed, then a, b and c
        // are removed, leaving root. The target's own window is not closed, and its record goes
        // because the current window is not kept in Windows.
        int at = Windows.IndexOf(target);
        Close(Windows[(at + 1)..]);
        Windows.RemoveRange(at, Windows.Count - at);
    }

    private void GoBack(Change change, UIManager left, WindowRecord target, UIManager screen, bool with3D, Action? onBack)
    {
        Finish(
            change,
            DoBackAni(left.Object, left.BackWindowAni),
            () =>
            {
                // If the target has a shadow, the caller has already set it; hiding is needed just
                // when the left window had one and the target has none.
                if (!screen.ShowShadow && left.ShowShadow)
                    SysDelegate.hideShadow?.Invoke();
                SetTopBar(screen, target.before3D, target.depthOffset);
                Arrive(screen, with3D);
            },
            () =>
            {
                // The left object is recycled in the settle step because the closing animation
                // plays on it. Until then uiManager still points to it.
                Recycle(left.Object);
                (uiManager, currentWindow, currentDepthOffset, before3D) = (
                    screen,
                    target.windowName,
                    target.depthOffset,
                    target.before3D
                );
            },
            onBack
        );
    }

    // ---- root window ----

    /// <summary>Makes another window the root, whatever is going on, and closes everything else.</summary>
    public void ResetMain(string mainWindow, bool before3D, Action? onFinished)
    {
        // LoadRoot takes the result of Begin for granted, so a running change must be given up
        // first. This happens even when the wanted window is already there and the method returns
        // without calling onFinished.
        Abandon();
        string name = CheckWindow(mainWindow);
        if (uiManager.IsAlive() && uiManager.Object.Name == name)
            return;
        bool toStart = isStartWindow(name);
        // The start screen begins with nothing of the last player around it.
        if (toStart)
            clearWindow();
        var left = uiManager;
        LoadRoot(
            name,
            before3D,
            covers: true,
            () =>
            {
                // For other roots the old windows stay until the new one has loaded, so they are
                // cleared here instead of before loading.
                if (!toStart)
                    clearWindow();
                Recycle(left?.Object);
                onFinished?.Invoke();
            }
        );
    }

    private void LoadMain(bool before3D, Action? onFinished) => LoadRoot(MainWindow, before3D, covers: false, onFinished);

    private void LoadRoot(string name, bool before3D, bool covers, Action? onFinished)
    {
        var change = Begin()!;
        Load(
            change,
            name,
            0,
            null,
            covers,
            hideChat: false,
            () =>
            {
                // Changed after loading, so the former root's name holds until its successor is
                // there.
                MainWindow = name;
                Disable(uiManager, close: true);
                Present(change, before3D);
                var next = change.Next!;
                SetShadow(next, before3D, 0);
                SetTopBar(next, before3D, 0);
                Arrive(next, with3D: true);
                (uiManager, currentWindow, currentDepthOffset, this.before3D) = (next, name, 0, before3D);
                // The fields are set already, so nothing is left to settle for this change.
                change.Settle = static () => { };
                onFinished?.Invoke();
                Uncover(change);
                // onFinished may have ended this change or begun another one, which must not be
                // ended here.
                if (this.change == change)
                    End(change);
            }
        );
    }

    private void clearWindow()
    {
        // The list is emptied after closing because Close reads it. The current window is not in
        // it and stays untouched.
        Close(Windows);
        Windows.Clear();
    }

    /// <summary>The server doesn't know the player any more. Who has not left the start screen yet needs no new one: it connects again.</summary>
    private void onReConnect(object? info)
    {
        Abandon();
        if (Restart.AtStartScreen)
            MsgCenter.instance.Broadcast(SysMsgDef.Notify_ResetStart);
        else
            Restart.Run(hideShadow: false);
    }

    /// <summary>
    /// Falls back to the key itself when no translator is set or it returns null.
    /// </summary>
    private static string Local(string key) => SysDelegate.getLocalStr?.Invoke(key) ?? key;
}
