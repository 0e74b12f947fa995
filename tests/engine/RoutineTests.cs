/*
 * Checks when the steps of a routine run, and what ends it. Tests start iterators on an Actor,
 * drive static World frame by frame, and compare the order of the entries in the shared list seen.
 * Starting a routine already runs its first step, so entries appear before any frame has passed.
 * Dispose resets World, which would otherwise carry objects from one test into the next.
 */
using System.Collections;
using Banners.Engine;

namespace Banners.Tests.Engine;

public sealed class RoutineTests : IDisposable
{
    private sealed class Actor : Component;

    private readonly List<string> seen = [];
    private readonly Actor actor = new SceneObject("actor").Add<Actor>();

    public void Dispose() => World.Reset();

    private IEnumerator Steps(string name, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // Noted before the yield, so an entry shows that the step has run. The routine ends
            // one move after its last entry: with a count of 2 that is the second frame after the
            // start.
            seen.Add($"{name}{i}");
            yield return null;
        }
    }

    private void Frames(int count)
    {
        for (int i = 0; i < count; i++)
        {
            World.Frame();
            World.EndFrame();
        }
    }

    [Fact]
    public void The_first_step_runs_in_the_start_and_the_second_in_the_next_frame()
    {
        var r = actor.Start(Steps("a", 2));
        Assert.Equal(["a0"], seen);
        World.Frame();
        Assert.Equal(["a0", "a1"], seen);
        Assert.False(r.Ended);
        World.Frame();
        Assert.True(r.Ended);
    }

    [Fact]
    public void A_routine_started_by_a_routine_has_no_second_step_in_that_frame()
    {
        IEnumerator Outer()
        {
            yield return null;
            actor.Start(Steps("b", 3));
            yield return null;
            seen.Add("outer");
        }
        actor.Start(Outer());
        World.Frame();
        Assert.Equal(["b0"], seen);
        World.Frame();
        // b1 comes a frame after b0, though b was started in the middle of a frame. The older
        // routine goes first, hence "outer" before "b1".
        Assert.Equal(["b0", "outer", "b1"], seen);
    }

    [Fact]
    public void A_waiter_goes_on_when_the_awaited_routine_ends_is_stopped_or_has_ended_before()
    {
        IEnumerator WaitFor(Routine other, string name)
        {
            yield return other;
            seen.Add(name);
        }
        var ends = actor.Start(Steps("x", 1));
        var stopped = actor.Start(Steps("y", 99));
        actor.Start(WaitFor(ends, "ended"));
        actor.Start(WaitFor(stopped, "stopped"));
        Frames(1);
        // x ends in this frame and its waiter goes on at once, even before y takes its next step.
        Assert.Equal(["x0", "y0", "ended", "y1"], seen);
        stopped.Stop();
        Frames(1);
        Assert.Equal("stopped", seen[^1]);
        actor.Start(WaitFor(stopped, "later"));
        // Waiting for a routine that is already over still costs a frame; the waiter does not run
        // on within Start.
        Assert.Equal("stopped", seen[^1]);
        Frames(1);
        Assert.Equal("later", seen[^1]);
    }

    [Fact]
    public void A_routine_may_stop_itself_and_switch_its_own_object_off()
    {
        bool cleaned = false;
        IEnumerator Suicide()
        {
            try
            {
                yield return null;
                // Ends both routines of the actor, but the running step is carried through to its
                // next yield. The finally block still runs, and o1 is not reached because this
                // routine was started first.
                actor.Object.ActiveSelf = false;
                seen.Add("finishes its step");
                yield return null;
                seen.Add("never");
            }
            finally
            {
                cleaned = true;
            }
        }
        var r = actor.Start(Suicide());
        var other = actor.Start(Steps("o", 99));
        Frames(3);
        Assert.Equal(["o0", "finishes its step"], seen);
        Assert.True(r.Ended && other.Ended && cleaned);
        actor.Object.ActiveSelf = true;
        // Switching the object on again does not revive routines that ended when it went off.
        Frames(2);
        Assert.Equal(2, seen.Count);
    }

    [Fact]
    public void Timed_waits_follow_game_time_and_frame_waits_do_not()
    {
        IEnumerator Timed()
        {
            yield return Wait.Seconds(0.1f);
            seen.Add("timed");
        }
        actor.Start(Timed());
        actor.Start(Steps("f", 20));
        Clock.Scale = 0;
        Frames(10);
        // f0 from the start and f1 to f10 from ten frames make 11. The frame waits went on at
        // scale 0, while the timed one has not moved.
        Assert.Equal(11, seen.Count);
        Clock.Scale = 1;
        Frames(2);
        // The ten frames at scale 0 do not count towards the 0.1 seconds: two frames at normal
        // speed are too few, four are enough.
        Assert.DoesNotContain("timed", seen);
        Frames(2);
        Assert.Contains("timed", seen);
    }

    [Fact]
    public void A_failing_step_ends_its_routine_only()
    {
        IEnumerator Fails()
        {
            yield return null;
            // The exception must not leave World.Frame, and the routine started after this one
            // still gets its step in the same frame.
            throw new InvalidOperationException("on purpose");
        }
        var failing = actor.Start(Fails());
        actor.Start(Steps("s", 3));
        Frames(2);
        Assert.True(failing.Ended);
        Assert.Equal(["s0", "s1", "s2"], seen);
    }
}
