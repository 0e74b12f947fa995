using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The picture of a button swings up under the mouse and gives way to a finger.</summary>
public sealed class Lively : Component, IHovered, IPressed
{
    private const float Over = 1.1f,
        Down = 0.88f,
        Stiffness = 420,
        Air = 15;

    private SceneObject? icon;
    private float scale = 1,
        speed;
    private bool over,
        down;

    public void OnHover(bool over) => this.over = over;

    public void OnPress(bool pressed) => down = pressed;

    protected override void Wake() => icon = Object.Find("icon");

    protected override void OnDisable()
    {
        (over, down, scale, speed) = (false, false, 1, 0);
        icon?.LocalScale = Vector3.One;
    }

    protected override void Update()
    {
        float target =
            down ? Down
            : over ? Over
            : 1;
        if (scale == target && speed == 0)
            return;
        speed += ((target - scale) * Stiffness - speed * Air) * Clock.Step;
        scale += speed * Clock.Step;
        if (MathF.Abs(speed) < 0.01f && MathF.Abs(target - scale) < 0.002f)
            (scale, speed) = (target, 0);
        icon?.LocalScale = new(scale);
    }
}

/// <summary>The ground under the buttons of a bar that lies across. It reaches as far as they do, also while they move.</summary>
public sealed class BarGround : Component
{
    private const float Margin = 8,
        Speed = 18;

    private ButtonList bar = null!;
    private Widget ground = null!;
    private float width;

    protected override void Wake()
    {
        // Pictures without the game show the places that the window gives.
        if (Templates.Samples)
            Enabled = false;
        ground = Get<Widget>()!;
        bar = Object.GetAbove<ButtonList>()!;
    }

    protected override void LateUpdate()
    {
        float far = 0;
        foreach (var button in bar.candiButtons)
            if (button.ActiveSelf && button.GetBelow<Widget>() is [{ Alpha: > 0.05f }, ..])
                far = MathF.Max(far, MathF.Abs(button.LocalPosition.X) + bar.btnWidth / 2f);
        float target = far == 0 ? 0 : far + 2 * Margin;
        width =
            width == 0 || MathF.Abs(target - width) < 0.5f ? target : width + (target - width) * Math.Min(1, Speed * Clock.Step);
        ground.Alpha = target == 0 ? 0 : 1;
        ground.Width = width;
        float side = bar.style == ButtonList.Style.FromRightToLeft ? -1 : 1;
        Object.LocalPosition = new(side * (width / 2 - Margin), Object.LocalPosition.Y, 0);
    }
}
