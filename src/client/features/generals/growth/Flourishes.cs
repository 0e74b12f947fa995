using System.Collections;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The motions with which a step of growth is greeted. They go by real time.</summary>
public static class Flourishes
{
    public const string Success = "music_succeed",
        Hammer = "sound_forge";

    private static readonly Color gained = Color.FromBytes(134, 194, 61),
        unchanged = Color.FromBytes(196, 176, 158);

    /// <summary>Starts a show that yields other shows. They run as parts of it, and stop with it. One with a name takes the place of the last.</summary>
    public static Routine Perform(this Component owner, IEnumerator show, string? name = null)
    {
        if (name != null)
            owner.Stop(name);
        return owner.Start(Flatten(show), name);
    }

    /// <summary>Writes a text letter by letter.</summary>
    public static IEnumerator ShowTitle(Label label, string text)
    {
        label.Text = "";
        foreach (char letter in text)
        {
            label.Text += letter;
            // A word of letters takes about as long as one character.
            yield return char.IsAscii(letter) ? null : Wait.Seconds(0.1f);
        }
    }

    public static IEnumerator Hold(float seconds) => Over(seconds, static _ => { });

    /// <summary>Grows from a dot, a little beyond its size and back.</summary>
    public static IEnumerator Grow(SceneObject banner, float seconds, float size)
    {
        banner.ActiveSelf = true;
        return Over(seconds, part => banner.LocalScale = new(MyTween.EaseOutBack(0.1f, size, part)));
    }

    /// <summary>Springs up from its parent's middle and is gone after a second.</summary>
    public static IEnumerator Rise(SceneObject banner)
    {
        banner.ActiveSelf = true;
        return Over(
            1,
            part =>
            {
                banner.LocalPosition = new(0, MyTween.EaseOutBack(0, 80, part), 0);
                banner.ActiveSelf = part < 1;
            }
        );
    }

    /// <summary>Tells every frame what part of so many seconds has passed, and at the end that all has.</summary>
    public static IEnumerator Over(float seconds, Action<float> show) =>
        MyTween.TimeTween01(seconds, true, MyTween.TweenType.Linear, show);

    /// <summary>"+120" in the label's own colour, or "-50" in red.</summary>
    public static string Change(int amount) => amount < 0 ? $"[e52c2c]{amount}[-]" : $"+{amount}";

    /// <summary>What a step would leave as it is stays as plain as before, so that the gains stand out.</summary>
    public static void StressGain(Label before, Label after) => after.Color = after.Text == before.Text ? unchanged : gained;

    public static void Sound(string name, string group) =>
        ObjectCache.instance.CacheAssets(false, group, null, () => AudioManager.instance.PlayUI(name), name);

    /// <summary>Anew, even if it is playing.</summary>
    public static void Replay(this UI3DFX effect)
    {
        effect.Stop();
        effect.Play();
    }

    private static IEnumerator Flatten(IEnumerator show)
    {
        while (show.MoveNext())
        {
            if (show.Current is not IEnumerator part)
            {
                yield return show.Current;
                continue;
            }
            for (var steps = Flatten(part); steps.MoveNext(); )
                yield return steps.Current;
        }
    }
}

/// <summary>Shows by how much a general's power has changed since it last did.</summary>
/// <param name="owner">The window.</param>
/// <param name="change">Its parent rises.</param>
public sealed class PowerChange(Component owner, Label change)
{
    private Routine? rising;

    public int Shown { get; set; }

    public void Show(int power)
    {
        if (power == Shown)
            return;
        change.Text = Flourishes.Change(power - Shown);
        Shown = power;
        owner.Stop(rising);
        rising = owner.Start(Flourishes.Rise(change.Object.Parent!));
    }
}
