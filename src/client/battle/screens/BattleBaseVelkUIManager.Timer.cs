using System.Collections;
using System.Globalization;
using Banners.Engine;

namespace Banners.Client;

// The timer. It runs in game time, so that slow motion and dialogues cost the player nothing.
public abstract partial class BattleBaseVelkUIManager
{
    public const int FightSeconds = 90;
    private const int UrgentSeconds = 10,
        CalmSize = 30,
        UrgentSize = 32;

    private static readonly Color urgentColor = Color.FromBytes(255, 70, 50);

    protected Label time = null!;

    /// <summary>Whole seconds that the timer has run.</summary>
    protected int duaration;

    /// <summary>The timer shows hundredths.</summary>
    protected bool showms;

    public void VelkStartShowSec()
    {
        StopTimer();
        Start(ShowTime(), nameof(ShowTime));
    }

    protected void StopTimer() => Stop(nameof(ShowTime));

    // The winner's pose is no part of the fight's time.
    private void OnDecided(object? kills) => StopTimer();

    private IEnumerator ShowTime()
    {
        duaration = -1;
        for (double run = 0; Enabled; run += Clock.Delta)
        {
            if (showms || (int)run != duaration)
                ShowTimeLeft(TimeSpan.FromSeconds(Math.Max(0, FightSeconds - (showms ? run : (int)run))));
            duaration = (int)run;
            if (run >= FightSeconds)
            {
                LevelBehaviour.instance.TimeOut();
                yield break;
            }
            yield return null;
        }
    }

    private void ShowTimeLeft(TimeSpan left)
    {
        bool urgent = (int)left.TotalSeconds <= UrgentSeconds;
        time.Text = showms ? Durations.Hundredths(left) : left.ToString(@"mm\:ss", CultureInfo.InvariantCulture);
        time.Color = urgent ? urgentColor : Color.White;
        time.Size = urgent ? UrgentSize : CalmSize;
    }
}
