using System.Collections;
using System.Globalization;
using System.Numerics;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// A picture of moving parts, the element "skel". Its clips are the groups in it that say how long they last; one of them is
/// seen at a time, and whatever stands beside them always.
/// </summary>
public sealed class SkeletalAnimation : Component
{
    /// <summary>Runs in a loop until another is asked for; without a name the first clip does.</summary>
    public string firstClip = "";

    private Routine? playing;

    private IEnumerable<SkeletalClip> Clips =>
        Object.Children.Select(static child => child.Get<SkeletalClip>()).OfType<SkeletalClip>();

    /// <summary>From its beginning. A clip that doesn't loop stays at its end.</summary>
    /// <param name="name">Empty for the first one.</param>
    /// <param name="loop">Begins anew for ever.</param>
    /// <param name="onFinished">Not called when another clip takes over, or the picture is hidden before.</param>
    public void Play(string name = "", bool loop = false, Action? onFinished = null)
    {
        Stop(playing);
        var clip = Clips.FirstOrDefault(clip => name == "" || clip.Object.Name == name);
        if (clip == null && name != "")
            Log.Error($"{Object.Name} has no clip \"{name}\"");
        foreach (var other in Clips)
            other.Object.ActiveSelf = false;
        clip?.Object.ActiveSelf = true;
        foreach (var part in Object.GetBelow<Keyframes>())
            part.Begin(loop ? clip?.seconds ?? 0 : 0);
        foreach (var effect in Object.GetBelow<UI3DFX>(inactive: false))
            effect.Play();
        if (!loop && Object.Active)
            playing = Start(Finish(clip?.seconds ?? 0, onFinished));
    }

    protected override void FirstFrame()
    {
        if (firstClip != "" && playing == null)
            Play(firstClip, loop: true);
    }

    private static IEnumerator Finish(float seconds, Action? onFinished)
    {
        yield return Wait.Seconds(seconds);
        onFinished?.Invoke();
    }
}

public sealed class SkeletalClip : Component
{
    public float seconds;
}

/// <summary>Moves, turns, scales and fades its object along keys in time, from the moment it is shown.</summary>
public sealed class Keyframes : Component
{
    /// <summary>Offsets from where the window has put the object.</summary>
    public readonly record struct Key(float Time, float X, float Y, float Turn, float Scale, float Alpha);

    public Key[] keys = [];
    public Vector3 home;

    private float start;
    private float period;

    /// <summary>"0 scale=0.2 alpha=0; 0.4 scale=1 alpha=1 y=30": seconds, then what has changed by then. Null when unreadable.</summary>
    public static Key[]? Read(string text)
    {
        List<Key> keys = [];
        var key = new Key(0, 0, 0, 0, 1, 1);
        foreach (string part in text.Split(';'))
        {
            foreach (string word in part.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                int sign = word.IndexOf('=');
                if (!float.TryParse(word.AsSpan(sign + 1), CultureInfo.InvariantCulture, out float value))
                    return null;
                switch (word[..(sign + 1)])
                {
                    case "":
                        key = key with { Time = value };
                        break;
                    case "x=":
                        key = key with { X = value };
                        break;
                    case "y=":
                        key = key with { Y = value };
                        break;
                    case "turn=":
                        key = key with { Turn = value };
                        break;
                    case "scale=":
                        key = key with { Scale = value };
                        break;
                    case "alpha=":
                        key = key with { Alpha = value };
                        break;
                    default:
                        return null;
                }
            }
            keys.Add(key);
        }
        return [.. keys];
    }

    /// <param name="period">Seconds after which it begins anew; 0 for never.</param>
    public void Begin(float period)
    {
        this.period = period;
        start = Clock.Real;
        Update();
        Object.Jump();
    }

    protected override void OnEnable() => Begin(period);

    protected override void Update()
    {
        float time = period > 0 ? (Clock.Real - start) % period : Clock.Real - start;
        int next = 0;
        while (next < keys.Length - 1 && keys[next].Time <= time)
            next++;
        var to = keys[next];
        var from = keys[Math.Max(0, next - 1)];
        float part = to.Time > from.Time ? Math.Clamp((time - from.Time) / (to.Time - from.Time), 0, 1) : 1;
        float Mix(float a, float b) => MyTween.EaseInOutSine(a, b, part);
        Object.LocalPosition = home + new Vector3(Mix(from.X, to.X), Mix(from.Y, to.Y), 0);
        Object.LocalAngles = new(0, 0, -Mix(from.Turn, to.Turn));
        Object.LocalScale = new(Math.Max(0.001f, Mix(from.Scale, to.Scale)));
        Get<Widget>()?.Alpha = Mix(from.Alpha, to.Alpha);
    }
}
