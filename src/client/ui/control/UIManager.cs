using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Base of all screens. The window controller finds a screen by the name of its window, "ui_win_bag" belongs to
/// bagVelkUIManager, and calls its steps in this order: <see cref="VelkInitOther"/>, <see cref="VelkDoActive"/>,
/// <see cref="VelkDoInitShow"/>, and when that reports the window ready <see cref="VelkDoShowUI"/>, <see cref="VelkDoEnable"/>,
/// and after the opening motion <see cref="VelkDoAfterEnable"/> and <see cref="VelkDoShow3D"/>.
/// What a screen has subscribed to, asked for and started ends when its window closes.
/// </summary>
public abstract partial class UIManager : CachedBehaviour
{
    /// <summary>The window springs open, and shut when it is left for the one below.</summary>
    public bool ShowWindowAni,
        BackWindowAni;

    /// <summary>Dims what lies behind the window.</summary>
    public bool ShowShadow;

    /// <summary>Shows the bar of currencies above this window, or hides it; without either the bar stays as it is.</summary>
    public bool resetTopWindow,
        hideTopWindow;

    public UISelfTweenBase[] selfTweens = [];

    /// <summary>So much of the screen's foot is never covered by a hint.</summary>
    public virtual float TakenFoot => 0;

    /// <summary>What it was opened with. A window that has given way to another one is made anew with the same.</summary>
    internal object?[] Parameters { get; private set; } = [];

    /// <summary>Closed for good, though it may still be seen leaving.</summary>
    internal bool Closed { get; private set; }

    /// <summary>Brings the newer answer to a window that shows one.</summary>
    private Action<Action<WindowCall>>? askAnew;

    private bool isStale,
        hasMissedReload;

    /// <summary>Takes the widgets; once.</summary>
    public virtual void VelkInitOther() { }

    /// <summary>Once, before the window loads its data.</summary>
    public virtual void VelkDoActive() { }

    /// <summary>Group of the assets that the screen loads for itself.</summary>
    public virtual string VelkgroupName => "";

    public virtual void VelkClearGroup()
    {
        SysDelegate.clearStarResource?.Invoke();
        if (InitBehaviour.NeedSaveMem && VelkgroupName != "")
            ObjectCache.instance.ClearGroup(VelkgroupName);
    }

    /// <summary>The window closes for good.</summary>
    public virtual void VelkDeActive() { }

    /// <summary>The window stands still, ready for the player.</summary>
    public virtual void VelkDoAfterEnable() { }

    /// <summary>Lets the guide go on with this window.</summary>
    public virtual void VelkDoAfterChangeWindow()
    {
        if (SysDelegate.hasNewGuide?.Invoke() == true)
            SysDelegate.changeWindow?.Invoke(this);
    }

    /// <summary>Each time the window becomes the current one.</summary>
    public virtual void VelkDoEnable() { }

    /// <summary>Hidden behind a window that hides the others, and shown again.</summary>
    public virtual void VelkdoHide() { }

    public virtual void VelkdoUnhide() { }

    /// <summary>Set by who leads the player away to win what this window counts: draws it anew, once, when he is back.</summary>
    internal Action? RedrawOnReturn;

    /// <summary>Another window lies above this one, or it closes.</summary>
    public virtual void VelkDoDisable() { }

    public virtual void VelkDoShowUI()
    {
        if (!Object.ActiveSelf)
            VelkShowSceneObject(Object);
    }

    public virtual void VelkDoShow3D() { }

    /// <summary>Loads what the window shows, and calls back once it can be seen.</summary>
    public virtual void VelkDoInitShow(object?[] pars, Action onFinished) => onFinished();

    /// <summary>The day has changed and everything was loaded anew.</summary>
    public virtual void VelkAfterReloadValue()
    {
        if (ClosesOnReload)
            CloseWhenCurrent();
    }

    /// <summary>
    /// It shows one thing, such as a stage, whose record is another one once everything has been loaded anew. A new day closes it;
    /// what a new level changes is loaded when the player has closed it himself.
    /// </summary>
    public virtual bool ClosesOnReload => false;

    /// <summary>
    /// Others may have done something that this window shows: it asks anew. Called with the minute's news while the window can be
    /// seen, and when the player comes back to it.
    /// </summary>
    public virtual void AfterDealings() => askAnew?.Invoke(newer => InitShow(newer.Parameters, static () => { }));

    /// <summary>The window could not load its data and is gone before it was seen.</summary>
    public virtual void VelkGivenUp() { }

    protected override void Wake()
    {
        selfTweens = [.. Object.GetBelow<UISelfTweenBase>()];
        foreach (var tween in selfTweens)
            if (tween.Object.Active)
                tween.Enabled = false;
        VelkInitOther();
    }

    protected override void OnDestroy() => End();

    public void doactive() => VelkDoActive();

    public void InitShow(object?[] pars, Action onFinished)
    {
        Parameters = pars;
        VelkDoInitShow(pars, onFinished);
    }

    /// <summary>For a window that keeps for itself what it shows, or asks for it: the way back needs no parameters.</summary>
    protected void ForgetParameters() => Parameters = [];

    public void ShowUI()
    {
        VelkDoShowUI();
        foreach (var tween in selfTweens)
            if (tween.IsAlive() && tween.Object.Active)
                tween.Play(true);
    }

    public void doEnable()
    {
        VelkDoEnable();
        UIDelegate.Reshow?.Invoke(Object);
    }

    public void AfterEnable()
    {
        if (!hideTopWindow)
            SysDelegate.BindValue?.Invoke();
        VelkDoAfterEnable();
        VelkDoAfterChangeWindow();
        // A window that was hidden has lost its routines.
        if (isStale)
            CloseWhenCurrent();
    }

    public void Show3D() => VelkDoShow3D();

    /// <summary>A hidden window can draw nothing: it hears of the new day when the player comes back to it.</summary>
    internal void TellReloaded()
    {
        hasMissedReload = !Object.Active;
        if (!hasMissedReload)
            Hear(VelkAfterReloadValue);
    }

    internal void TellDealings()
    {
        if (Object.Active)
            Hear(AfterDealings);
    }

    public void unhide()
    {
        VelkdoUnhide();
        if (hasMissedReload)
            TellReloaded();
        TellDealings();
        var redraw = RedrawOnReturn;
        RedrawOnReturn = null;
        redraw?.Invoke();
    }

    public void dodisable()
    {
        // Nobody types into a window that is covered.
        if (Pointer.Selected?.GetAbove<UIManager>() == this)
            Pointer.Select(null);
        VelkDoDisable();
    }

    public void deactive()
    {
        try
        {
            VelkDeActive();
        }
        finally
        {
            End();
            VelkClearGroup();
        }
    }

    private void End()
    {
        Closed = true;
        StopAll();
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Forget(this);
    }

    // ---- other windows ----

    /// <param name="sender">What the player touched.</param>
    /// <param name="window">Its name; or, for one that takes parameters, the With of its class.</param>
    /// <param name="before3D">Lies in front of 3D models, also of its own.</param>
    /// <param name="onFinished">Runs when the window stands open.</param>
    public void VelkShowWindow(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        VelkShowWindow(sender, window.Name, window.Parameters, before3D, onFinished);

    public void VelkTransTo(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        VelkTransTo(sender, window.Name, window.Parameters, before3D, onFinished);

    public void VelkChangeWindow(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        VelkChangeWindow(sender, window.Name, window.Parameters, before3D, onFinished);

    public void VelkShowWindowWithOthersHide(SceneObject? sender, WindowCall window, bool before3D, Action? onFinished) =>
        VelkShowWindowWithOthersHide(sender, window.Name, window.Parameters, before3D, onFinished);

    /// <summary>Opens a window that shows an answer of the server. While it is open, it gets the newer one whenever others have been busy.</summary>
    /// <param name="ask">Sends the request, and hands on the window that the reply makes.</param>
    protected void VelkShowAnswer(Action<Action<WindowCall>> ask) =>
        ask(answer => VelkShowWindow(Object, answer, true, () => UIController.instance.uiManager!.askAnew = ask));

    // What those rest on. Which place of the array holds what is the window's own business.

    public void VelkShowWindow(SceneObject? sender, string windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        UIController.instance.ShowWindow(sender, windowName, pars, before3D, onFinished);

    public void VelkTransTo(SceneObject? sender, string windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        UIController.instance.TransTo(sender, windowName, pars, before3D, onFinished);

    public void VelkChangeWindow(SceneObject? sender, string windowName, object?[]? pars, bool before3D, Action? onFinished) =>
        UIController.instance.ChangeWindow(sender, windowName, pars, before3D, onFinished);

    public void VelkShowWindowWithOthersHide(
        SceneObject? sender,
        string windowName,
        object?[]? pars,
        bool before3D,
        Action? onFinished
    ) => UIController.instance.ShowWindowWithOthersHide(sender, windowName, pars, before3D, onFinished);

    public void VelkReturnBack(SceneObject? sender, Action? onFinished) => UIController.instance.ReturnBack(sender, onFinished);

    public void VelkReturnBack(SceneObject? sender, int level, Action? onFinished) =>
        UIController.instance.ReturnBack(sender, level, onFinished);

    public void VelkReturnHome(SceneObject? sender, Action? onFinished) => UIController.instance.ReturnHome(sender, onFinished);

    /// <summary>Lets the screen in front do something, if it is of that kind.</summary>
    protected static void WithCurrent<T>(Action<T> step)
    {
        if (UIController.instance.uiManager is { } current and T screen)
            current.Act(() => step(screen));
    }

    /// <summary>A routine that waits until this window is in front and at rest: a window is refused while another one opens or closes.</summary>
    protected IEnumerator WhenCurrent(Action open)
    {
        while (UIController.instance.uiManager != this || UIController.instance.IsShowingWindow)
            yield return null;
        Act(open);
    }

    /// <summary>For a window whose data has gone stale. A covered one closes when the player comes back to it.</summary>
    protected void CloseWhenCurrent()
    {
        isStale = true;
        if (Object.Active)
            Start(WhenCurrent(() => VelkReturnBack(Object, null)));
    }

    // ---- what the player is told ----

    /// <summary>A question that can be cancelled.</summary>
    /// <param name="text">As the player reads it.</param>
    /// <param name="title">Key of the title.</param>
    /// <param name="sure">Key of the button that agrees.</param>
    public void Confirm(string text, Action? onSure, string title = "tip", string sure = "sure", bool is3DFX = false) =>
        VelkShowAlertView(Local(title), text, Local("cancel"), null, Local(sure), onSure, is3DFX);

    /// <summary>Asks before something is spent or given up for good. A stray Enter doesn't answer.</summary>
    public void ConfirmLoss(string question, Action onSure, bool is3DFX = false)
    {
        Confirm(question, onSure, is3DFX: is3DFX);
        if (VelkAlertView.instance.IsAlive())
            VelkAlertView.instance.IgnoreEnter();
    }

    /// <summary>Waits until the player has read it.</summary>
    /// <param name="text">Key of the text.</param>
    /// <param name="title">Key of the title.</param>
    /// <param name="then">What follows.</param>
    protected void Warn(string text, string title = "error", Action? then = null) =>
        VelkShowWarning(Local(title), Local(text), Local("sure"), then, false);

    public void VelkShowAlertView(
        string title,
        string content,
        string canceltitle,
        Action? OnCancelClickMethod,
        string suretitle,
        Action? OnSureClickMethod,
        bool is3DFX
    ) =>
        SysDelegate.showAlertView?.Invoke(
            title,
            content,
            canceltitle,
            InItsName(OnCancelClickMethod),
            suretitle,
            InItsName(OnSureClickMethod),
            is3DFX,
            false
        );

    public void VelkShowWarning(string title, string content, string btntitle, Action? OnBackClickMethod, bool is3DFX) =>
        SysDelegate.showWarning?.Invoke(title, content, btntitle, InItsName(OnBackClickMethod), is3DFX);

    public void VelkShowBuyCountAlertView(
        string title,
        string content,
        int cost,
        string canceltitle,
        Action? OnCancelClickMethod,
        string suretitle,
        Action? OnSureClickMethod,
        bool is3DFX,
        string iconSpriteName
    ) =>
        SysDelegate.showBuyCountAlertView?.Invoke(
            title,
            content,
            cost,
            canceltitle,
            InItsName(OnCancelClickMethod),
            suretitle,
            InItsName(OnSureClickMethod),
            is3DFX,
            iconSpriteName
        );

    // The dialog belongs to nobody. What the player agrees to is asked for this screen, and answered to it while it is open.
    private Action? InItsName(Action? answer) =>
        answer == null
            ? null
            : () =>
            {
                if (Closed)
                    answer();
                else
                    Act(answer);
            };

    // ---- widgets and assets ----

    /// <summary>Loads assets into the screen's group and goes on in its name, unless it has closed meanwhile.</summary>
    protected void WithAssets(Action then, params IEnumerable<string> assets)
    {
        bool isNews = IsNews;
        ObjectCache.instance.CacheAssets(false, VelkgroupName, null, GoOn, [.. assets]);

        void GoOn()
        {
            if (!Closed)
                Hear(then, isNews);
        }
    }

    public void VelkAddAsset(List<string> assets, string? asset) => VelkAssetHelper.VelkAddAsset(assets, asset);

    public void VelkAddAsset(List<string> assets, IEnumerable<string> pars)
    {
        foreach (string asset in pars)
            VelkAddAsset(assets, asset);
    }

    public void VelkEnableButton(SceneObject btn) => VelkButtonHelper.VelkSetButtonEnabled(btn, true);

    public void VelkDisableButton(SceneObject btn) => VelkButtonHelper.VelkSetButtonEnabled(btn, false);

    public void VelkShowSceneObject(SceneObject? obj) => Utils.SetActive(obj, true);

    public void VelkHideSceneObject(SceneObject? obj) => Utils.SetActive(obj, false);

    public void VelkShowChildren(SceneObject obj) => Utils.SetChildrenActive(obj, true);

    public void VelkHideChildren(SceneObject obj) => Utils.SetChildrenActive(obj, false);
}
