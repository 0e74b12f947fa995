using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// The hint: a shadow over the screen, and above it a copy of the control with a hand, an arrow and a few words.
public sealed partial class VelkNewGuideController
{
    private const string SoundGroup = "GuideSound";
    private const int ShadowDepth = 40;
    private const float FadeSeconds = 0.2f,
        HaloRim = 70,
        HandBelow = 10,
        HandSize = 50,
        HandLength = 66,
        CaptionHeight = 34;

    private SceneObject arrow = null!,
        hint = null!,
        parent = null!;
    private Panel window = null!,
        shadow = null!;
    private Label hintLabel = null!;
    private Sprite halo = null!,
        bubble = null!;
    private UI3DFX hand = null!;
    private float shownAt;

    /// <summary>The speed of the game, while a hint has stopped it.</summary>
    private float? timeScale;

    /// <summary>What the player is asked to press.</summary>
    public SceneObject? Copy { get; private set; }

    protected override void Wake()
    {
        base.Wake();
        arrow = Objects[0];
        hint = Objects[1];
        parent = Objects[2];
        window = Objects[3].Get<Panel>()!;
        shadow = Objects[4].Get<Panel>()!;
        hintLabel = Labels[0];
        halo = Sprites[0];
        bubble = Sprites[1];
        hand = Effects[0];
    }

    protected override void OnDestroy() => LetTimeRun();

    // The control may still move, and the screen may get another shape.
    protected override void LateUpdate()
    {
        if (Copy != null && currentHint!.clickObj.Exists)
            Arrange(currentHint.clickObj);
    }

    public void Show()
    {
        isHint = true;
        shownAt = Clock.Real;
        window.Object.ActiveSelf = shadow.Object.ActiveSelf = true;
    }

    public void Hide()
    {
        isHint = false;
        window.Object.ActiveSelf = shadow.Object.ActiveSelf = false;
        Copy?.Destroy();
        Copy = null;
        currentHint = null;
        LetTimeRun();
    }

    private void LetTimeRun()
    {
        if (timeScale is { } before)
            Utils.SetTimeScale(before);
        timeScale = null;
    }

    private void DoHint(GuideItem item, VelkGuideStepItem target)
    {
        if (item.pause)
        {
            timeScale = Clock.Scale;
            Utils.SetTimeScale(0);
        }
        shadow.Depth = UIController.instance.CalcDepthOffset() + ShadowDepth;
        window.Depth = shadow.Depth + 1;
        currentHint = target;
        DoHintStep(item, target);
    }

    private void DoHintStep(GuideItem item, VelkGuideStepItem target)
    {
        Copy = CopyOf(target.clickObj);
        hintLabel.Text = item.hint;
        Show();
        Arrange(target.clickObj);
        window.Object.Jump();
        hand.Play();
        if (item.sound != "")
            ObjectCache.instance.CacheAssets(false, SoundGroup, null, () => AudioManager.instance.PlayUI(item.sound), item.sound);
    }

    /// <summary>Only its look is copied: the behaviour of a cell would wake a second time, and a part could take the click.</summary>
    private SceneObject CopyOf(SceneObject control)
    {
        var copy = control.Clone(parent, part => part is Painted or Label || part.Object == control && part is HitArea or Button);
        Utils.SetLayer(copy, parent.Layer);
        copy.LocalPosition = default;
        copy.LocalScale = Vector3.One;
        EnableButton(copy);
        copy.Add<PressScale>();
        var click = copy.Add<OnClickWrapper>();
        click.onClick = onClick;
        // The control has a sound of its own.
        click.soundName = "";
        return copy;
    }

    private static void EnableButton(SceneObject copy)
    {
        var button = copy.GetOrAdd<Button>();
        button.IsEnabled = true;
        button.TakesEnter = true;
        button.TakesEscape = false;
    }

    private void Arrange(SceneObject control)
    {
        parent.Position = control.Position;
        parent.LocalScale = new(control.Scale.X / Object.Scale.X);
        var bounds = Range(Copy!);
        var place = HintPlace.Beside(bounds, new(bubble.Width, bubble.Height), Edge.ScreenSize);
        arrow.LocalAngles = new(0, 0, place.Turn);
        // It nods towards the control.
        arrow.LocalPosition = new Vector3(place.Arrow, 0) - arrow.Right * 4 * MathF.Abs(MathF.Sin(Clock.Real * 4));
        hint.LocalPosition = new(place.Bubble, 0);
        // Off the middle, so that a caption can still be read; but not off the screen.
        var room = Edge.ScreenSize / 2 - new Vector2(HandSize);
        var finger = bounds.Center + new Vector2(bounds.Width / 4, -HandBelow);
        // An entry has its caption at its foot.
        if (bounds.Width < 2 * bounds.Height)
            finger.Y = Math.Clamp(
                bounds.Bottom + CaptionHeight + HandLength,
                finger.Y,
                Math.Max(finger.Y, bounds.Top - HandBelow)
            );
        hand.Object.LocalPosition = new(Math.Min(finger.X, room.X), Math.Max(finger.Y, -room.Y), 0);
        halo.Object.LocalPosition = new(bounds.Center, 0);
        halo.Width = bounds.Width + 2 * HaloRim;
        halo.Height = bounds.Height + 2 * HaloRim;
        shadow.Alpha = Math.Min(1, (Clock.Real - shownAt) / FadeSeconds);
    }

    /// <summary>Around all that is seen of the copy, and what takes its touches; in design units from the middle of the screen.</summary>
    private Rect Range(SceneObject copy)
    {
        var corners = copy.GetBelow<Widget>(inactive: false)
            .Where(widget => widget is not (Label { Text: "" } or Sprite { Name: "" }))
            .SelectMany(widget => Corners(widget.Object, widget.Area))
            .Concat(Corners(copy, copy.Get<HitArea>()?.Area ?? default))
            .ToList();
        var low = corners.Aggregate(Vector3.Min);
        var high = corners.Aggregate(Vector3.Max);
        return new(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    private Vector3[] Corners(SceneObject o, Rect area) =>
        [Object.ToLocal(o.ToWorld(new(area.Left, area.Bottom, 0))), Object.ToLocal(o.ToWorld(new(area.Right, area.Top, 0)))];
}
