using System.Numerics;

namespace Banners.Engine;

/// <summary>A value from 0 to 1. With a hit area the player sets it; without one it is a bar.</summary>
public sealed class Slider : Component, IPressed, IDragged
{
    /// <summary>The filled part.</summary>
    public Painted? Bar;

    /// <summary>Moves along with the value.</summary>
    public SceneObject? Handle;

    /// <summary>Number of values it can take; below 2 any.</summary>
    public int Steps;

    [Authored]
    private float value;

    /// <summary>Called with the new value after every change, whoever made it.</summary>
    public event Action<float>? Changed;

    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (Steps > 1)
                value = MathF.Round(value * (Steps - 1)) / (Steps - 1);
            if (this.value == value)
                return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public void OnPress(bool pressed)
    {
        if (pressed)
            Follow();
    }

    public void OnDrag(Vector2 delta) => Follow();

    protected override void Wake() => Show();

    private void Follow()
    {
        if (Get<HitArea>() is not { } area || Pointer.Locate(Object) is not { } point || area.Area.Width <= 0)
            return;
        Value = (point.X - area.Area.Left) / area.Area.Width;
    }

    internal void Show()
    {
        // Also while a copy is being made, when its parts don't live yet.
        if (Bar != null)
            Bar.FillAmount = value;
        if (Handle == null)
            return;
        var area = (Get<Widget>() ?? Bar)?.Area ?? Get<HitArea>()?.Area ?? default;
        Handle.LocalPosition = Handle.LocalPosition with { X = area.Left + area.Width * value };
    }
}

/// <summary>On or off; a click turns it.</summary>
public sealed class Toggle : Component, ITabStop
{
    /// <summary>Seen while it is on.</summary>
    public SceneObject? Mark;

    /// <summary>Seen while it is off.</summary>
    public SceneObject? OffMark;

    [Authored]
    private bool value;

    /// <summary>Called with the new value after every change, whoever made it.</summary>
    public event Action<bool>? Changed;

    public bool Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            this.value = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public bool IsStop => true;

    public void OnClick() => Value = !Value;

    protected override void Wake() => Show();

    private void Show()
    {
        if (Mark.IsAlive())
            Mark.ActiveSelf = value;
        if (OffMark.IsAlive())
            OffMark.ActiveSelf = !value;
    }
}
