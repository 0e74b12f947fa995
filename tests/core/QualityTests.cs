/*
 * Checks how QualityManager picks a level from the frame rate and when it stores the choice in
 * LocalPrefs. Battle simulates frames of a given length, calls DetectOnUpdate after each and
 * clears the detection at the end. The manager's state is static, so Forget runs before and after
 * each test.
 */
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Core;

public sealed class QualityTests : IDisposable
{
    private readonly GameData data = new();

    public QualityTests() => QualityManager.Forget();

    public void Dispose()
    {
        QualityManager.Forget();
        data.Dispose();
    }

    /// <summary>A battle on a machine that draws so many frames a second.</summary>
    private static void Battle(float seconds, float rate)
    {
        for (int i = 0; i < seconds * rate; i++)
        {
            World.Frame(1 / rate);
            QualityManager.DetectOnUpdate();
        }
        QualityManager.ClearDetectState();
    }

    [Fact]
    public void A_fast_machine_keeps_the_highest_level_for_good()
    {
        Assert.Equal(3, QualityManager.GLevel);
        Assert.True(QualityManager.WeaponFx && QualityManager.NoLightmap);
        Battle(30, 30);
        // The second argument is returned when nothing is stored, so a 3 proves that the level was
        // written.
        Assert.Equal(3, LocalPrefs.GetInt("QualityLevel", -1));
    }

    [Fact]
    public void A_slow_machine_goes_down_step_by_step_and_starts_there_the_next_time()
    {
        // A battle that ends on the way down: the next one begins at the top again, with all that is shown there.
        Battle(35, 15);
        // 35 seconds were too short for a verdict: nothing is stored, and the steps already taken
        // down are undone.
        Assert.Equal(-1, LocalPrefs.GetInt("QualityLevel", -1));
        Assert.Equal((3, true, true), (QualityManager.GLevel, QualityManager.StarFx, QualityManager.WeaponFx));
        Battle(90, 15);
        Assert.Equal(0, QualityManager.GLevel);
        Assert.False(QualityManager.HitFx || QualityManager.SoulFx);
        // This drops the level held in memory, so the 0 that follows has to come from the stored
        // setting.
        QualityManager.Forget();
        Assert.Equal(0, QualityManager.GLevel);
        // Once a level is stored, even a fast battle does not raise it.
        Battle(90, 60);
        Assert.Equal(0, LocalPrefs.GetInt("QualityLevel", -1));
        QualityManager.SetShowQuality();
        Assert.Equal(2, QualityManager.Preset);
    }

    [Fact]
    public void A_machine_that_draws_too_seldom_goes_down_although_the_game_keeps_time()
    {
        for (int i = 0; i < 30 * 90; i++)
        {
            // Only every second frame is drawn. The game time still advances normally, so the
            // level can only fall if drawn frames are counted.
            Clock.Shown = i % 2 == 0;
            World.Frame();
            QualityManager.DetectOnUpdate();
        }
        // The flag is static and has to be set back for the other tests.
        Clock.Shown = true;
        Assert.Equal(0, QualityManager.GLevel);
    }

    [Fact]
    public void A_stored_level_that_is_gone_shows_what_the_next_lower_one_does()
    {
        // Level 7 lies above the highest, 3. The number itself is kept, but what is shown comes
        // from the nearest level below it.
        LocalPrefs.SetInt("QualityLevel", 7);
        Assert.True(QualityManager.WeaponFx);
        Assert.Equal(7, QualityManager.GLevel);
    }
}
