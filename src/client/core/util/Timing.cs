using Banners.Engine;

namespace Banners.Client.LocalUtils;

/// <summary>Slow motion that several may ask for at once.</summary>
public sealed class SlowTime(float scale)
{
    private int scaleCnt;

    public float Scale => scale;
    public int ScaleCnt => scaleCnt;
    public bool IsRunning => scaleCnt > 0;

    public void SlowOne()
    {
        scaleCnt++;
        Utils.SetTimeScale(scale);
    }

    public void StopOne()
    {
        if (scaleCnt < 1)
            return;
        if (--scaleCnt == 0)
            Utils.SetTimeScale(1);
    }

    public void Clear()
    {
        scaleCnt = 0;
        Utils.SetTimeScale(1);
    }
}

/// <summary>True once in so many questions.</summary>
public sealed class EveryNTime
{
    private readonly int maxN,
        trigerN;
    private int cnt;

    /// <param name="period">How many questions.</param>
    /// <param name="trigger">Which of them, from 0; any other number leaves it to chance.</param>
    public EveryNTime(int period, int trigger = -1)
    {
        maxN = Math.Max(period, 1);
        trigerN = trigger >= 0 && trigger < maxN ? trigger : World.Random.Next(maxN);
    }

    /// <summary>Asking counts.</summary>
    public bool IsReady
    {
        get
        {
            bool ready = cnt == trigerN;
            cnt = (cnt + 1) % maxN;
            return ready;
        }
    }
}

/// <summary>True when so many real seconds have passed since it was true.</summary>
public sealed class EveryDeltaTime(float intervalSec)
{
    private float lastRunTime = -1e10f;

    /// <summary>A true answer starts the next interval.</summary>
    public bool IsReady
    {
        get
        {
            if (Clock.Real - lastRunTime < intervalSec)
                return false;
            lastRunTime = Clock.Real;
            return true;
        }
    }
}

/// <summary>Pictures a second while the game runs at full speed.</summary>
public sealed class PausableFPSDetector
{
    // A computer that has slept is not a slow one.
    private const float LongestFrame = 2;

    private int frame;
    private float accSec;

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (Clock.Scale <= 0.95f || Clock.Stands || Clock.RealDelta > LongestFrame)
            return;
        if (Clock.Shown)
            frame++;
        // How long the frame really took: game time advances by the same step on every machine.
        accSec += Clock.RealDelta;
    }

    public float FPS => accSec != 0 ? frame / accSec : -1;
    public float AccSec => accSec;

    public void Clear() => (frame, accSec) = (0, 0);
}

/// <summary>Tells in which windows of frames a playing clip is.</summary>
public sealed class FrameTest
{
    public enum Type
    {
        FirstEnable,
        FirstDisable,
        Enable,
        Disable,
        Ended,
    }

    // Borders in seconds. Odd pieces between them are windows, even ones gaps.
    private readonly float[] points = [];
    private int lastId;

    public FrameTest(int startFrame, int endFrame, float frameRate)
    {
        if (startFrame >= endFrame)
            Log.Error("StartFrame >= EndFrame");
        else
            points = [float.MinValue, startFrame / frameRate, endFrame / frameRate, float.MaxValue];
    }

    public FrameTest(int[] startFrame, int[] endFrame, float frameRate)
    {
        if (startFrame.Length == 0)
            Log.Error("StartFrame Cnt == 0");
        else if (startFrame.Length != endFrame.Length)
            Log.Error("StartFrame Cnt != EndFrame Cnt");
        else
            points =
            [
                float.MinValue,
                .. startFrame.Zip(endFrame).SelectMany(w => new[] { w.First / frameRate, w.Second / frameRate }),
                float.MaxValue,
            ];
    }

    /// <summary>The time must not run backwards between two questions. Without the flag it counts half.</summary>
    public Type Test(float nowT, bool useAniStateTime)
    {
        if (lastId + 2 == points.Length)
            return Type.Ended;
        if (!useAniStateTime)
            nowT *= 0.5f;
        for (int i = lastId; i + 1 < points.Length; i++)
        {
            if (nowT < points[i] || nowT > points[i + 1])
                continue;
            bool same = i == lastId;
            lastId = i;
            return i % 2 == 1
                ? same
                    ? Type.Enable
                    : Type.FirstEnable
                : same
                    ? Type.Disable
                    : Type.FirstDisable;
        }
        return Type.Ended;
    }

    public void Clear() => lastId = 0;
}
