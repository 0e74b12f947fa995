using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>When an event runs, as its record tells at this moment.</summary>
public readonly record struct EventTime(bool Runs, long StartsIn, long EndsIn, string From = "", string To = "")
{
    public bool IsOpen => StartsIn <= 0 && EndsIn > 0;

    /// <summary>Tells the player when it is not.</summary>
    public bool AllowsClaim()
    {
        if (!IsOpen)
            Hint(Local("huodongjieshu"));
        return IsOpen;
    }
}

/// <summary>The time that an event has left, and the block that takes its place at the end. For the template "eventClock".</summary>
public sealed class EventCountdown(SceneObject timeObj, SceneObject endObj, Label leaveDayLabel, Label leaveTimeLabel)
{
    /// <summary>The word for days stands in the time's label, and is left out on the last day.</summary>
    public bool NamesDays { get; init; }

    /// <summary>Replaces the owner's last countdown. The session ages the time; this only reads it.</summary>
    public void Follow(Component owner, Func<EventTime> time) => owner.StartAnew(ShowTime(time), nameof(ShowTime));

    private IEnumerator ShowTime(Func<EventTime> time)
    {
        while (true)
        {
            var now = time();
            timeObj.ActiveSelf = now is { Runs: true, EndsIn: > 0 };
            endObj.ActiveSelf = !timeObj.ActiveSelf;
            Write(Math.Max(0, now.EndsIn));
            yield return Wait.Seconds(1);
        }
    }

    private void Write(long left)
    {
        int days = TimeSpan.FromMilliseconds(left).Days;
        leaveDayLabel.Text = NamesDays && days < 1 ? "" : $"{days}";
        leaveTimeLabel.Text = (NamesDays && days >= 1 ? Local("day") + " " : "") + Durations.HoursOfDay(left);
    }
}
