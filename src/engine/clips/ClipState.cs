namespace Banners.Engine;

/// <summary>A clip as one model plays it. Its time runs on beyond the length; only what is shown wraps or stops there.</summary>
public sealed class ClipState
{
    /// <summary>For each bone of the clip, its place in the player's list; -1 where the model has none.</summary>
    internal readonly int[] Bones;

    internal float Target,
        Fade;

    internal ClipState(Clip clip, string name, int[] bones) => (Clip, Name, Wrap, Bones) = (clip, name, clip.Wrap, bones);

    public Clip Clip { get; }
    public string Name { get; }
    public Wrap Wrap { get; set; }
    public float Length => Clip.Length;

    /// <summary>In seconds of the clip; never wraps.</summary>
    public float Time { get; set; }

    /// <summary>1 after the clip was shown once.</summary>
    public float NormalizedTime
    {
        get => Length > 0 ? Time / Length : 0;
        set => Time = value * Length;
    }

    public float Speed { get; set; } = 1;

    /// <summary>Its share in the pose, 0 to 1.</summary>
    public float Weight { get; internal set; }

    public bool Playing { get; internal set; }

    /// <summary>The time of the clip that is shown now.</summary>
    internal float Shown
    {
        get
        {
            if (Length <= 0)
                return 0;
            switch (Wrap)
            {
                case Wrap.Loop:
                    return Time - MathF.Floor(Time / Length) * Length;
                case Wrap.PingPong:
                    float there = Time - MathF.Floor(Time / (2 * Length)) * 2 * Length;
                    return there <= Length ? there : 2 * Length - there;
                default:
                    return Math.Clamp(Time, 0, Length);
            }
        }
    }
}
