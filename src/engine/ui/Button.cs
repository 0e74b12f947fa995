namespace Banners.Engine;

/// <summary>Its own switch: switched off it shows the disabled look and takes no touches.</summary>
public sealed class Button : Component
{
    /// <summary>Skin of the background while it is off; without one everything on the button is greyed.</summary>
    public string DisabledSkin = "";

    /// <summary>The Enter key presses it while nothing lies above it.</summary>
    public bool TakesEnter;

    /// <summary>What it does costs something: a first Enter only marks it.</summary>
    public bool Spends;

    /// <summary>The Escape key presses it while nothing lies above it.</summary>
    public bool TakesEscape;

    [Authored]
    private bool isEnabled = true;

    [Authored]
    private string enabledSkin = "";

    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;
            isEnabled = value;
            if (Object.GetBelow<HitArea>().FirstOrDefault() is { } area)
                area.Enabled = value;
            if (DisabledSkin != "" && Object.GetBelow<Sprite>().FirstOrDefault() is { } ground)
            {
                if (!value)
                    enabledSkin = ground.Name;
                ground.Name = value ? enabledSkin : DisabledSkin;
            }
            Shade(
                value ? 1
                : DisabledSkin != "" ? 0.85f
                : 0.5f
            );
        }
    }

    private void Shade(float shade)
    {
        foreach (var widget in Object.GetBelow<Widget>())
            widget.Shade = shade;
    }

    // A copy of a switched-off button looks like its model.
    protected override void Wake()
    {
        if (!isEnabled)
            Shade(DisabledSkin != "" ? 0.85f : 0.5f);
    }
}

/// <summary>A pressed button shrinks a little and darkens. Switched off, nothing moves.</summary>
public sealed class PressScale : Component, IPressed
{
    private const float Smallest = 0.94f,
        Seconds = 0.08f;

    private float pressed;
    private bool down;
    private System.Numerics.Vector3 normal;

    public void OnPress(bool isDown)
    {
        if (isDown && pressed == 0)
            normal = Object.LocalScale;
        down = isDown;
    }

    protected override void Update()
    {
        if (!down && pressed == 0)
            return;
        pressed = Math.Clamp(pressed + (down ? 1 : -1) * Clock.Step / Seconds, 0, 1);
        Object.LocalScale = normal * (1 - (1 - Smallest) * pressed);
        foreach (var widget in Object.GetBelow<Widget>())
            widget.Shade = 1 - 0.18f * pressed;
    }

    protected override void OnDisable()
    {
        if (pressed > 0)
        {
            Object.LocalScale = normal;
            foreach (var widget in Object.GetBelow<Widget>())
                widget.Shade = 1;
        }
        (pressed, down) = (0, false);
    }
}
