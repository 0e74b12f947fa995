/*
 * Moves an object between a departure point beyond the design area and its resting place, frame by
 * frame. Play or FirstFrame calls Init, which puts the object at its departure and sets factor and
 * rate; Update then adds to factor, and Sample turns that into a position by way of Ease and
 * PostionCurve. Once motion ends beyond 0 or 1, may swell through ScaleCurve, and switches the
 * component off, while Loop and PingPong bring factor back into range and go on. Wake must have
 * noted to_Position before any of this, since the departure is worked out from it.
 */
using System.Numerics;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A motion that a window plays when it is shown.</summary>
public abstract class UISelfTweenBase : Component
{
    public abstract void Play(bool forward);
}

/// <summary>Brings its object from the edge of the screen to where it rests, and may end with a short swelling.</summary>
public sealed class UISelfTween : UISelfTweenBase
{
    public enum Method
    {
        Linear,
        EaseIn,
        EaseOut,
        EaseInOut,
        BounceIn,
        BounceOut,
    }

    public enum DeparturePos
    {
        None,
        Up,
        Down,
        Left,
        Right,
    }

    public enum Style
    {
        Once,
        Loop,
        PingPong,
    }

    public Method method;
    public DeparturePos InitialPosition;
    public Style style;

    /// <summary>Seconds before it begins, and of one pass.</summary>
    public float delay,
        duration = 0.3f;

    public Vector3 from_Position,
        to_Position;

    /// <summary>Further shapes of the way and of the swelling.</summary>
    public Curve PostionCurve = new((0, 0, 0, 1), (1, 1, 0, 0)),
        ScaleCurve = new((0, 0, 0, 1), (0.5f, 1, 0, 0), (1, 0, -1, 0));

    /// <summary>
    /// Takes effect with Style.Once only, because Update returns before the swelling for the other
    /// styles.
    /// </summary>
    public bool hasQuake;
    public float quakeTime = 0.1f,
        quakeScale = 1.05f;

    /// <summary>Keeps real time, so that windows move while the game stands still.</summary>
    public bool ignoreTimeScale = true;
    /// <summary>
    /// Changes EaseIn, EaseOut and EaseInOut; the other methods ignore it.
    /// </summary>
    public bool steeperCurves;

    /// <summary>
    /// factor is the share of the way done, rate its change per second, negative when running back;
    /// timer counts the swelling.
    /// </summary>
    private float rate,
        factor,
        startTime,
        timer;
    /// <summary>
    /// play stays true while a motion is under way, counted once a frame has been let pass, started
    /// once startTime is set.
    /// </summary>
    private bool play,
        started,
        counted;

    public Vector3 value_Position
    {
        get => Object.LocalPosition;
        set => Object.LocalPosition = value;
    }

    public Vector3 value_Scale
    {
        get => Object.LocalScale;
        set => Object.LocalScale = value;
    }

    public override void Play(bool forward)
    {
        // Must come before the sign is turned, as InitPosition sets rate anew and positive.
        Init();
        if (!forward)
            rate = -rate;
        Enabled = true;
    }

    public void Init()
    {
        (started, counted, play) = (false, false, true);
        InitPosition();
    }

    /// <summary>Puts the object where it departs from.</summary>
    public void InitPosition()
    {
        factor = 0;
        // 0.3 seconds give about 3.33 a second; without a duration, 1000 lets a frame of over a
        // millisecond cover the whole way.
        rate = duration > 0 ? 1 / duration : 1000;
        var scale = ScaleManager.instance;
        Vector3 way = InitialPosition switch
        {
            DeparturePos.Up => new(0, scale.DesignHeight, 0),
            DeparturePos.Down => new(0, -scale.DesignHeight, 0),
            DeparturePos.Left => new(-scale.DesignWidth, 0, 0),
            DeparturePos.Right => new(scale.DesignWidth, 0, 0),
            _ => default,
        };
        // From the resting place, however often it is set: from the present one the way would grow each time.
        from_Position = way == default ? to_Position : (to_Position + way) * scale.Scale;
        Object.LocalPosition = from_Position;
        Object.Jump();
    }

    protected override void Wake()
    {
        // A later change of the resting place has to be made here in to_Position, not only on the
        // object.
        to_Position = Object.LocalPosition;
        // Pictures without the game show where it rests.
        if (Templates.Samples)
            Enabled = false;
    }

    protected override void FirstFrame()
    {
        // After Play a second Init would lose the direction that Play gave to rate.
        if (!play)
            Init();
    }

    protected override void OnDisable()
    {
        // Loop and PingPong keep play and factor, so switched on again they wait out the delay
        // anew and go on from where they were.
        started = false;
        // Switched off on its way, it is found at its place.
        if (!play || style != Style.Once)
            return;
        play = false;
        Object.LocalPosition = to_Position;
        Object.LocalScale = Vector3.One;
    }

    protected override void Update()
    {
        if (!play)
            return;
        float delta = ignoreTimeScale ? Clock.RealDelta : Clock.Delta,
            now = ignoreTimeScale ? Clock.Real : Clock.Game;
        if (!started)
        {
            // A frame to draw the departure first.
            if (!counted)
            {
                counted = true;
                return;
            }
            (started, startTime, timer) = (true, now + delay, 0);
        }
        if (now < startTime)
            return;
        factor += delta * rate;
        if (style == Style.Loop && factor > 1)
            factor -= MathF.Floor(factor);
        else if (style == Style.PingPong && factor is < 0 or > 1)
        {
            // 1.2 turns back to 0.8 and -0.1 to 0.1, so the overshoot is walked in the new
            // direction.
            factor = factor > 1 ? 1 - (factor - MathF.Floor(factor)) : -factor - MathF.Floor(-factor);
            rate = -rate;
        }
        if (style != Style.Once || factor is >= 0 and <= 1)
        {
            Sample(factor);
            return;
        }
        // Held at the end, factor is pushed past it again by the next frame's step, which leads
        // back here until the swelling is over.
        factor = Math.Clamp(factor, 0, 1);
        Sample(factor);
        if (hasQuake && timer <= quakeTime)
        {
            timer += delta;
            // A curve value of 0 gives scale 1, and 1 gives quakeScale: 1 * 0.05 + 1 = 1.05.
            value_Scale = new(ScaleCurve.At(timer / quakeTime) * (quakeScale - 1) + 1);
            return;
        }
        Object.LocalScale = Vector3.One;
        // Cleared before switching off, so that OnDisable leaves the position of the last sample
        // alone.
        play = false;
        Enabled = false;
    }

    private void Sample(float at)
    {
        float part = PostionCurve.At(Ease(Math.Clamp(at, 0, 1)));
        value_Position = from_Position * (1 - part) + to_Position * part;
    }

    private float Ease(float v)
    {
        switch (method)
        {
            case Method.EaseIn:
                // Half way gives 1 - 0.707 = 0.293, or 0.086 when steeper.
                v = 1 - MathF.Sin((1 - v) * MathF.PI / 2);
                return steeperCurves ? v * v : v;
            case Method.EaseOut:
                v = MathF.Sin(v * MathF.PI / 2);
                return steeperCurves ? 1 - (1 - v) * (1 - v) : v;
            case Method.EaseInOut:
                v -= MathF.Sin(v * MathF.Tau) / MathF.Tau;
                if (!steeperCurves)
                    return v;
                float w = 2 * v - 1,
                    side = w < 0 ? -1 : 1,
                    rest = 1 - Math.Abs(w);
                // Works on the distance from the middle: v = 0.25 has become 0.091 above, and ends
                // here at about 0.017.
                return side * (1 - rest * rest) * 0.5f + 0.5f;
            // Bounces at the far end of the way, BounceOut at its beginning.
            case Method.BounceIn:
                return Bounce(v);
            case Method.BounceOut:
                return 1 - Bounce(1 - v);
            default:
                return v;
        }
    }

    /// <summary>
    /// Four parabolas that meet at 1: it first arrives at v = 0.3636, then falls back to 0.75,
    /// 0.9375 and 0.984375 before resting at 1.
    /// </summary>
    private static float Bounce(float v) =>
        v switch
        {
            < 0.363636f => 7.5625f * v * v,
            < 0.727272f => 7.5625f * (v - 0.545454f) * (v - 0.545454f) + 0.75f,
            < 0.90909f => 7.5625f * (v - 0.818181f) * (v - 0.818181f) + 0.9375f,
            _ => 7.5625f * (v - 0.9545454f) * (v - 0.9545454f) + 0.984375f,
        };
}
