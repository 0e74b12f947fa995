using System.Collections;
using Banners.Engine;

namespace Banners.Client.LocalUtils;

/// <summary>Steps and waits over time, and the speed of the game.</summary>
public static partial class Utils
{
    /// <summary>Seconds of the chosen clock since the start.</summary>
    internal static float Now(bool realTime) => realTime ? Clock.Real : Clock.Game;

    /// <summary>Length of a physics step at the present speed.</summary>
    public static float PhysicsStep { get; private set; } = Clock.Step;

    /// <summary>Every change of the game's speed goes through here.</summary>
    public static void SetTimeScale(float scale)
    {
        Clock.Scale = scale;
        PhysicsStep = Clock.Step * scale;
    }

    /// <summary>How much of the way to go in this frame when following something.</summary>
    public static float AlphaBydeltaTime(float damp) => Math.Clamp(Clock.Delta * damp, 0, 1);

    /// <summary>Hands on the part of the time that has passed, from 0 up to 1. The duration must be above 0.</summary>
    /// <param name="duringSec">How long.</param>
    /// <param name="userRealTime">On the real clock.</param>
    /// <param name="handler">Gets the part.</param>
    /// <param name="force01">Ends with exactly 1.</param>
    /// <param name="onFinish">Called at the end.</param>
    public static IEnumerator TimeLerp01(
        float duringSec,
        bool userRealTime,
        Action<float> handler,
        bool force01 = false,
        Action? onFinish = null
    )
    {
        float elapsed = 0,
            last = Now(userRealTime);
        while (elapsed / duringSec <= 1)
        {
            handler(elapsed / duringSec);
            yield return null;
            float now = Now(userRealTime);
            elapsed += now - last;
            last = now;
        }
        if (force01)
            handler(1);
        onFinish?.Invoke();
    }

    /// <summary>0, 1/n, 2/n … 1: one value a frame.</summary>
    public static IEnumerator NLerp01(int nCnt, Action<float> handler)
    {
        for (int i = 0; i <= nCnt; i++)
        {
            handler((float)i / nCnt);
            yield return null;
        }
    }

    public static IEnumerator DoWaitFor(float sec, Action onTime)
    {
        yield return Wait.Seconds(sec);
        onTime();
    }

    /// <summary>Calls back after that much game time, unless the component's object is switched off before.</summary>
    public static void WaitFor(Component component, float sec, Action onTime) => component.Start(DoWaitFor(sec, onTime));
}
