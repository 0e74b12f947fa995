using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

// The steps that all changes of windows share.
public sealed partial class UIController
{
    /// <summary>The way from one window to the next.</summary>
    private sealed class Change
    {
        public UIManager? Next;
        public bool Covered,
            Ready;

        /// <summary>Makes the next window the current one; set once it is seen.</summary>
        public Action? Settle;

        /// <summary>What all open windows were told meanwhile.</summary>
        public readonly List<Action<UIManager>> Missed = [];
    }

    private Change? change;

    private Change? Begin() => change != null ? null : change = new();

    /// <summary>
    /// Loads a window out of sight, and goes on once its screen says that it is ready. Until then nothing of the present
    /// windows changes, so that the way back from a window that can't be loaded is to forget it.
    /// </summary>
    private void Load(
        Change change,
        string name,
        int depthOffset,
        object?[]? pars,
        bool covers,
        bool hideChat,
        Action onReady,
        Action? onMissing = null
    )
    {
        ObjectCache.instance.CacheAssets(
            false,
            groupName,
            null,
            () =>
            {
                if (this.change != change)
                    return;
                if (Create(name, depthOffset) is not { } next)
                {
                    Miss();
                    return;
                }
                change.Next = next;
                if (change.Covered = covers)
                    SysDelegate.showLoading?.Invoke();
                next.Act(next.doactive);
                if (hideChat)
                    SysDelegate.HideChatWindow?.Invoke();
                // A screen that fails here shows what it has.
                if (!next.Act(() => next.InitShow(pars ?? [], Ready)))
                    Ready();
            },
            name
        );

        void Miss()
        {
            Undo(change);
            if (VelkFloatView.instance.IsAlive())
                Hint(Local("featureNotOpenYet"));
            onMissing?.Invoke();
        }

        void Ready()
        {
            if (this.change != change || change.Ready)
                return;
            change.Ready = true;
            onReady();
        }
    }

    private static UIManager? Create(string name, int depthOffset)
    {
        if (ObjectCache.instance.CreateObject(name, createActive: false) is not { } window)
            return null;
        UIDelegate.ResetPanelDepth!(window, depthOffset);
        Utils.SetActive(window, true);
        UIDelegate.Reshow?.Invoke(window);
        Utils.SetLayer(window, NoShow);
        var screen = checkUIManager(window);
        if (screen != null)
            return screen;
        Log.Error($"no ui manager for \"{name}\"");
        Utils.Free(window);
        return null;
    }

    /// <summary>Puts a loaded window before the player.</summary>
    private void Present(Change change, bool before3D)
    {
        var next = change.Next!;
        MakeRelation(next.Object, Object);
        SetUILayer(next.Object, before3D);
        UIDelegate.ResetAnchor?.Invoke(next.Object);
        next.Act(next.ShowUI);
        next.Act(next.doEnable);
    }

    private static void Uncover(Change change)
    {
        if (change.Covered)
            SysDelegate.hideLoading?.Invoke();
        change.Covered = false;
    }

    /// <summary>Waits for the motion of a window, then lets the next one be the current one.</summary>
    private void Finish(Change change, IEnumerator motion, Action arrive, Action settle, Action? onFinished)
    {
        if (this.change != change)
            return;
        SysDelegate.showLoadCollider?.Invoke();
        change.Settle = () =>
        {
            settle();
            SysDelegate.hideLoadCollider?.Invoke();
        };
        Start(Run());

        IEnumerator Run()
        {
            while (motion.MoveNext())
            {
                yield return null;
                if (this.change != change)
                    yield break;
            }
            arrive();
            change.Settle();
            End(change);
            onFinished?.Invoke();
        }
    }

    /// <summary>The window that has arrived hears what the others were told while it was on its way.</summary>
    private void End(Change change)
    {
        this.change = null;
        foreach (var action in change.Missed)
            uiManager!.Act(() => action(uiManager));
    }

    /// <summary>Stops a change where it is: a window that is already seen becomes the current one, one that still loads is gone.</summary>
    private void Abandon()
    {
        if (change is not { } running)
            return;
        if (running.Settle == null)
            Undo(running);
        else
        {
            change = null;
            running.Settle();
        }
    }

    /// <summary>A window that waits for data it will not get is given up; everything is as before.</summary>
    internal void GiveUp(UIManager screen)
    {
        if (change is not { Ready: false } running || running.Next != screen)
            return;
        Undo(running);
        screen.VelkGivenUp();
    }

    private void Undo(Change change)
    {
        this.change = null;
        if (change.Next is { } next)
        {
            next.Act(next.deactive);
            Recycle(next.Object);
        }
        Uncover(change);
    }

    // ---- closing ----

    private static void Disable(UIManager? screen, bool close)
    {
        if (!screen.IsAlive())
            return;
        screen.Act(screen.dodisable);
        if (close)
            screen.Act(screen.deactive);
    }

    /// <summary>Closes windows that nobody will return to, topmost first.</summary>
    private void Close(IEnumerable<WindowRecord> records)
    {
        var kept = records.Reverse().Select(r => r.Kept).Where(o => o.IsAlive()).ToList();
        foreach (var window in kept)
            Disable(ScreenOf(window), close: true);
        foreach (var window in kept)
            Recycle(window);
    }

    private void Recycle(SceneObject? window)
    {
        Utils.Free(window);
        if (InitBehaviour.NeedSaveMem)
            ObjectCache.instance.ClearGroup(groupName);
        SysDelegate.clearAtlas?.Invoke();
    }

    // ---- what lies around windows ----

    private static void SetUILayer(SceneObject window, bool before3D) =>
        Utils.SetLayer(window, before3D ? Before3DUILayer : After3DUILayer);

    private static void SetShadow(UIManager screen, bool before3D, int depthOffset)
    {
        if (screen.ShowShadow)
            SysDelegate.showShadow?.Invoke(before3D, depthOffset);
        else
            SysDelegate.hideShadow?.Invoke();
    }

    private static void SetTopBar(UIManager screen, bool before3D, int depthOffset)
    {
        if (SysDelegate.hasTopWindow?.Invoke() != true)
            return;
        if (screen.resetTopWindow)
            SysDelegate.ShowTopWindowContent?.Invoke(before3D, depthOffset);
        else if (screen.hideTopWindow)
            SysDelegate.HideTopWindow?.Invoke();
    }

    // ---- motion, in real time: windows also open and close while the game stands ----

    private static IEnumerator DoAni(SceneObject window, bool hasAni)
    {
        for (double start = Clock.Passed; hasAni && Clock.Passed - start < ScaleTime; )
        {
            window.LocalScale = new Vector3(MyTween.EaseOutBack(0.1f, 1, (float)(Clock.Passed - start) / ScaleTime));
            yield return null;
        }
        window.LocalScale = Vector3.One;
        UIDelegate.MarkPanelChanged?.Invoke(window);
    }

    private static IEnumerator DoBackAni(SceneObject window, bool hasAni)
    {
        for (double start = Clock.Passed; hasAni && window.Exists && Clock.Passed - start < ScaleTime; )
        {
            window.LocalScale = new Vector3(MyTween.EaseInBack(1, 0.1f, (float)(Clock.Passed - start) / ScaleTime));
            yield return null;
        }
    }
}
