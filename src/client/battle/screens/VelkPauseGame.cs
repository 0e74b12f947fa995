using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>A pause, and waits that stand still during it. It leaves the speed of the game alone.</summary>
public sealed class VelkPauseGame : SingletonBehaviour<VelkPauseGame>
{
    public const float MIN_TIME_EPS = 0.001f;

    public delegate bool Signal();

    private bool paused;

    // Spent in pauses that have ended, and when the present one began.
    private float pauseTime,
        pauseRealTime,
        startPauseTime,
        startPauseRealTime;

    public bool Paused
    {
        get => paused;
        set
        {
            if (paused == value)
                return;
            paused = value;
            if (paused)
            {
                startPauseTime = Clock.Game;
                startPauseRealTime = Clock.Real;
                return;
            }
            pauseTime += Clock.Game - startPauseTime;
            pauseRealTime += Clock.Real - startPauseRealTime;
        }
    }

    public float GameTime => Clock.Game - pauseTime;
    public float RealTime => Clock.Real - pauseRealTime;

    public Routine Wait() => WaitFor(static () => true);

    public Routine WaitFor(Signal signal) => Start(_WaitFor(signal));

    public Routine WaitForRealTime(float seconds) => Start(_WaitForTime(seconds, realTime: true));

    public Routine WaitForTime(float seconds) => Start(_WaitForTime(seconds, realTime: false));

    /// <summary>Hands on the part of the time that has passed, and exactly 1 at the end. The caller starts it.</summary>
    public IEnumerator Time01(float duration, bool useRealTime, Action<float> handler)
    {
        float Now() => useRealTime ? RealTime : GameTime;
        for (float start = Now(); Now() < start + duration; )
        {
            handler(Math.Clamp((Now() - start) / duration, 0, 1));
            do yield return null;
            while (paused);
        }
        handler(1);
    }

    private IEnumerator _WaitFor(Signal signal)
    {
        while (!signal() || paused)
            yield return null;
    }

    private IEnumerator _WaitForTime(float seconds, bool realTime)
    {
        for (float last = Utils.Now(realTime); seconds > MIN_TIME_EPS; last = Utils.Now(realTime))
        {
            yield return null;
            if (!paused)
                seconds -= Utils.Now(realTime) - last;
        }
    }
}
