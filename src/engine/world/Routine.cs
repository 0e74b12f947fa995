using System.Collections;

namespace Banners.Engine;

/// <summary>What a routine may yield besides null (one frame) and another routine.</summary>
public abstract class Wait
{
    /// <summary>Goes on in the first frame in which that much game time has passed.</summary>
    public static Wait Seconds(float seconds) => new ForSeconds(seconds);

    /// <summary>Goes on after this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new ForEndOfFrame();

    internal sealed class ForSeconds(float seconds) : Wait
    {
        public readonly float Length = seconds;
    }

    private sealed class ForEndOfFrame : Wait;
}

/// <summary>
/// A procedure that is resumed once a frame. Its first step runs inside the start, the second one
/// in the next frame at the earliest. It may be stopped from anywhere, also from inside itself.
/// </summary>
public sealed class Routine
{
    private static readonly List<Routine> running = [];

    private readonly Component owner;
    private readonly IEnumerator steps;
    private object? waitsFor;
    private double due;
    private int lastFrame;
    private bool inStep;

    private Routine(Component owner, IEnumerator steps, string? name)
    {
        this.owner = owner;
        this.steps = steps;
        Name = name;
    }

    public string? Name { get; }

    /// <summary>True when it has run out, was stopped, dropped or failed.</summary>
    public bool Ended { get; private set; }

    internal static Routine Start(Component owner, IEnumerator steps, string? name)
    {
        var r = new Routine(owner, steps, name);
        if (!owner.Exists || !owner.Object.Active)
        {
            r.Ended = true;
            if (owner.Exists)
                Log.Warning(
                    $"{owner.GetType().Name} of \"{owner.Object.Name}\" is inactive: routine {name ?? steps.GetType().Name} not started"
                );
            return r;
        }
        (owner.routines ??= []).Add(r);
        running.Add(r);
        r.Step();
        return r;
    }

    public void Stop()
    {
        if (Ended)
            return;
        Ended = true;
        owner.routines?.Remove(this);
        if (!inStep)
            Release();
    }

    internal static void StepAll()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var r = running[i];
            if (r.Ready())
                r.Step();
        }
        running.RemoveAll(static r => r.Ended);
    }

    internal static void StepEndOfFrame()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var r = running[i];
            if (!r.Ended && ReferenceEquals(r.waitsFor, Wait.EndOfFrame))
                r.Step();
        }
    }

    private bool Ready() =>
        !Ended
        && lastFrame != Clock.Frame
        && waitsFor switch
        {
            null => true,
            Wait.ForSeconds => Clock.GameExact >= due,
            Routine other => other.Ended,
            _ => false,
        };

    private void Step()
    {
        lastFrame = Clock.Frame;
        inStep = true;
        bool more = false;
        try
        {
            more = steps.MoveNext();
        }
        catch (Exception e)
        {
            Log.Error($"Routine {Name ?? steps.GetType().Name} of {owner.GetType().Name}", e);
        }
        inStep = false;
        if (Ended)
        {
            Release();
            return;
        }
        if (!more)
        {
            Stop();
            ResumeWaiters();
            return;
        }
        waitsFor = steps.Current;
        if (waitsFor is Wait.ForSeconds wait)
            due = Clock.GameExact + wait.Length;
        else if (waitsFor is not (null or Wait or Routine))
        {
            Log.Error($"Routine {Name ?? steps.GetType().Name} yielded a {waitsFor.GetType().Name}: waiting one frame instead");
            waitsFor = null;
        }
    }

    // Whoever waited for this routine goes on at once, so that nesting costs no frames.
    private void ResumeWaiters()
    {
        for (int i = 0; i < running.Count; i++)
        {
            var r = running[i];
            if (ReferenceEquals(r.waitsFor, this) && r.Ready())
                r.Step();
        }
    }

    private void Release()
    {
        try
        {
            (steps as IDisposable)?.Dispose();
        }
        catch (Exception e)
        {
            Log.Error($"End of routine {Name ?? steps.GetType().Name}", e);
        }
    }
}
