using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A bar of buttons for features that unlock one after the other. It shows those that are open in a row, folds them into the
/// first one, and makes room for a new one before the player's eyes. What a bar has shown is remembered while the game runs.
/// </summary>
public sealed partial class ButtonList : Component
{
    public enum Style
    {
        FromLeftToRight,
        FromRightToLeft,
        FromTopToBottom,
        FromBottomToTop,
    }

    /// <summary>What every bar shows, by its name and account.</summary>
    public static readonly Dictionary<string, bool[]> allLists = [];

    /// <summary>Seconds to fold or unfold.</summary>
    public float slideTime = 0.5f;

    /// <summary>The first button stays where it is and opens the bar.</summary>
    public bool stayFirst = true;
    public Style style = Style.FromRightToLeft;

    /// <summary>Seconds to make room for a new button, and again to let it appear.</summary>
    public float fadeInSec = 0.25f;
    public int btnHeight = 100,
        btnWidth = 86,
        btnInterval = 14;

    /// <summary>So many stand in a line before the next one begins beside it; 0 for a single line.</summary>
    public int perLine;
    public MyTween.TweenType tweenType = MyTween.TweenType.EaseInQuad;

    /// <summary>All buttons in their order.</summary>
    public SceneObject[] candiButtons = [];
    public bool[] candiStatus = [];

    /// <summary>Ground that grows with the number of buttons shown.</summary>
    public SceneObject? shadow;

    /// <summary>New buttons appear at the end, and nothing moves for them.</summary>
    public bool disableMoveAni;

    /// <summary>Those that are shown, in their order.</summary>
    public readonly List<SceneObject> buttons = [];

    private string selfName = "";

    // What the running animation leads to, for when the bar is switched off in the middle of it.
    private Action? endState;

    private bool Across => style is Style.FromLeftToRight or Style.FromRightToLeft;

    /// <summary>The start screen calls it: a new player begins with new bars.</summary>
    public static void Clear() => allLists.Clear();

    /// <summary>Shows the buttons whose names pass; from the second time on, new ones appear with a motion.</summary>
    public void ForeachEnable(Predicate<string> validCheck, Action? onFinish, bool withoutAni)
    {
        if (withoutAni || !allLists.ContainsKey(selfName))
            ForeachInit(validCheck, onFinish);
        else
            ForeachAniEnable(validCheck, onFinish);
    }

    public void ForeachInit(Predicate<string> validCheck, Action? onFinish)
    {
        Settle();
        candiStatus = [.. candiButtons.Select(b => validCheck(b.Name))];
        allLists[selfName] = [.. candiStatus];
        DirectEnable();
        onFinish?.Invoke();
    }

    public void ForeachAniEnable(Predicate<string> validCheck, Action? onFinish)
    {
        Settle();
        Start(Unlock([.. NewlyValid(validCheck)], onFinish));
    }

    public bool hasNewUnlock(Predicate<string> validCheck) => NewlyValid(validCheck).Any();

    private IEnumerable<int> NewlyValid(Predicate<string> validCheck) =>
        Enumerable.Range(0, candiButtons.Length).Where(i => !candiStatus[i] && validCheck(candiButtons[i].Name));

    /// <summary>Lays the bar out at once.</summary>
    public void DirectEnable()
    {
        buttons.Clear();
        for (int i = 0; i < candiButtons.Length; i++)
            if (candiStatus[i])
                Add(candiButtons[i]);
            else
                Utils.SetActiveSelf(candiButtons[i], false);
        SetShadow(ShownRate);
    }

    public void Add(SceneObject newBtn)
    {
        newBtn.LocalPosition = GetTargetLocalPos(buttons.Count);
        buttons.Add(newBtn);
        Utils.SetActiveSelf(newBtn, true);
    }

    public Vector3 GetTargetLocalPos(int index)
    {
        Vector3 first = style switch
        {
            Style.FromLeftToRight or Style.FromBottomToTop => new(btnWidth / 2f, btnHeight / 2f, 0),
            Style.FromRightToLeft => new(-btnWidth / 2f, btnHeight / 2f, 0),
            _ => new(btnWidth / 2f, -btnHeight / 2f, 0),
        };
        int line = perLine > 0 ? index / perLine : 0;
        return first + Step * (index - line * perLine) + NextLine * line;
    }

    private Vector3 NextLine => Across ? new(0, -btnHeight, 0) : new(btnWidth, 0, 0);

    private Vector3 Step =>
        style switch
        {
            Style.FromLeftToRight => new(btnWidth + btnInterval, 0, 0),
            Style.FromRightToLeft => new(-btnWidth - btnInterval, 0, 0),
            Style.FromTopToBottom => new(0, -btnHeight - btnInterval, 0),
            _ => new(0, btnHeight + btnInterval, 0),
        };

    public void SetShadow(float rate) => shadow?.LocalScale = Across ? new(rate, 1, 1) : new(1, rate, 1);

    public float GetShadowRate() =>
        shadow == null ? 0
        : Across ? shadow.LocalScale.X
        : shadow.LocalScale.Y;

    private float ShownRate => candiButtons.Length == 0 ? 0 : (float)candiStatus.Count(shown => shown) / candiButtons.Length;

    public static void Enable(SceneObject button) => Touchable(button, true);

    public static void Disable(SceneObject button) => Touchable(button, false);

    private static void Touchable(SceneObject button, bool on)
    {
        if (button.GetBelow<HitArea>() is [var area, ..])
            area.Enabled = on;
    }

    public static void FadeIn(SceneObject button, float alpha)
    {
        foreach (var widget in button.GetBelow<Widget>())
            widget.Alpha = alpha;
    }

    protected override void Wake()
    {
        // Looked at without its game, it shows everything in the places that the window gives.
        if (Templates.Samples)
            return;
        selfName = GetSelfName();
        if (candiStatus.Length != candiButtons.Length)
            candiStatus = new bool[candiButtons.Length];
        if (allLists.TryGetValue(selfName, out var known) && known.Length == candiStatus.Length)
            candiStatus = [.. known];
        DirectEnable();
    }

    protected override void OnDisable() => Settle();

    /// <summary>Ends a running animation where it would have led to.</summary>
    private void Settle()
    {
        StopAll();
        var end = endState;
        endState = null;
        end?.Invoke();
    }

    private string GetSelfName()
    {
        string name = Object.Name;
        for (var above = Object.Parent; above != null; above = above.Parent)
            name += "." + above.Name;
        return $"{name}.{LocalPlayerData.CurrentUserName}";
    }
}
