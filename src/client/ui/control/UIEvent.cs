using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Turns what the player does with a control into an event by name: a click on "Buy" becomes "OnBuyVelkClick" and calls the
/// screen's method of that name.
/// </summary>
public sealed class UIEvent : Component, IClicked, IDoubleClicked, IHovered, IPressed, ISubmitted, ISelected, ITyped, IKeyed
{
    /// <summary>What a control sounds like unless its window says otherwise.</summary>
    internal const string ClickSound = "sound_b_1";

    public enum Trigger
    {
        OnReturnHome,
        OnReturnBack,
        OnTransTo,
        OnShowWindow,
        OnSubmit,
        OnSelect,
        OnClick,
        OnDoubleClick,
        OnHover,
        OnLeave,
        OnPress,
        OnRelease,
        OnInput,
        OnKey,
        OnNoWaitClick,
    }

    private static readonly string[] suffixes =
    [
        "",
        "",
        "",
        "",
        "VelkSubmit",
        "VelkSelect",
        "VelkClick",
        "VelkClick",
        "VelkHover",
        "VelkLeave",
        "VelkPress",
        "VelkRelease",
        "VelkInput",
        "VelkKey",
        "VelkClick",
    ];

    public Trigger trigger = Trigger.OnClick;

    /// <summary>Played with the event.</summary>
    public string soundName = ClickSound;

    private readonly Debounce debounce = new();

    public string EventName =>
        NameMapHelper.instance.loadValue(
            suffixes[(int)trigger] is { Length: > 0 } suffix ? $"On{Object.Name}{suffix}" : Object.Name
        );

    public void OnClick()
    {
        if (trigger != Trigger.OnNoWaitClick && (trigger != Trigger.OnClick || !debounce.Accepts()))
            return;
        Play();
        SysDelegate.hideFloatHint?.Invoke();
        SysDelegate.OnClick?.Invoke(Object, EventName);
    }

    public void OnDoubleClick() => Send(Trigger.OnDoubleClick, SysDelegate.OnDoubleClick);

    public void OnHover(bool over) =>
        Send(over ? Trigger.OnHover : Trigger.OnLeave, over ? SysDelegate.OnHover : SysDelegate.OnLeave);

    public void OnPress(bool pressed) =>
        Send(pressed ? Trigger.OnPress : Trigger.OnRelease, pressed ? SysDelegate.OnPress : SysDelegate.OnRelease);

    public void OnSubmit() => Send(Trigger.OnSubmit, SysDelegate.OnSubmit);

    public void OnSelect(bool selected) => Send(Trigger.OnSelect, (o, name) => SysDelegate.OnSelect?.Invoke(o, name, selected));

    public void OnInput(string text) => Send(Trigger.OnInput, (o, name) => SysDelegate.OnInput?.Invoke(o, name, text));

    public void OnKey(Key key) => Send(Trigger.OnKey, (o, name) => SysDelegate.OnKey?.Invoke(o, name, (int)key));

    private void Send(Trigger kind, Action<SceneObject, string>? hook)
    {
        if (trigger != kind)
            return;
        Play();
        hook?.Invoke(Object, EventName);
    }

    private void Play()
    {
        if (soundName != "")
            SysDelegate.playUISound?.Invoke(soundName);
    }
}

/// <summary>A control whose click calls what code has bound to it.</summary>
public sealed class OnClickWrapper : Component, ITabStop
{
    public Action<SceneObject>? onClick;

    /// <summary>Played after the action.</summary>
    public string soundName = UIEvent.ClickSound;

    private readonly Debounce debounce = new();

    public bool IsStop => onClick != null;

    public void OnClick()
    {
        var screen = Object.GetAbove<UIManager>();
        if (onClick == null || screen is { Closed: true } || !debounce.Accepts())
            return;
        SysDelegate.hideFloatHint?.Invoke();
        if (screen != null)
            screen.Act(() => onClick(Object));
        else
            onClick(Object);
        if (soundName != "")
            SysDelegate.playUISound?.Invoke(soundName);
    }
}

/// <summary>Tells a second click on a control that follows too fast to be meant.</summary>
internal sealed class Debounce
{
    private const float Seconds = 0.1f;

    private double last = double.NegativeInfinity;

    public bool Accepts()
    {
        // Also while the game stands: its question must be answered.
        if (Clock.Passed - last < Seconds)
            return false;
        last = Clock.Passed;
        return true;
    }
}
