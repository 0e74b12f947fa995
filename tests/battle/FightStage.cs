/*
 * Sets up the game's data, a fixed screen size and a proving ground, and takes them down again
 * after a test. Tests begin a level on Ground, move it on with Frames or Until, and read both
 * sides through the shared LevelBehaviour.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;

namespace Banners.Tests.Battle;

/// <summary>Fights with the real content and without a window. An error that is logged and not taken fails the test.</summary>
internal sealed class FightStage : IDisposable
{
    private readonly GameData data = new();

    public FightStage()
    {
        Screen.Resize(1280, 720);
        // Listens before the ground is opened, so that errors logged while opening count as well.
        Log.Written += Note;
        Ground = ProvingGround.Open();
        Levels = new();
    }

    public ProvingGround Ground { get; }
    public SampleLevels Levels { get; }
    public List<string> Errors { get; } = [];

    public static LevelBehaviour Level => LevelBehaviour.instance;
    public static List<Soldier> Ours => Level.GetUs(Soldier.CampType.Red);
    public static List<Soldier> Theirs => Level.GetUs(Soldier.CampType.Black);

    public static void Frames(int count)
    {
        for (int i = 0; i < count; i++)
            ProvingGround.Step();
    }

    /// <summary>
    /// The condition is tested before each step, so one that already holds costs no frame.
    /// </summary>
    public static void Until(Func<bool> happened, int mostFrames = 3000)
    {
        for (int frame = 0; !happened(); frame++)
        {
            Assert.True(frame < mostFrames, "It never happened");
            ProvingGround.Step();
        }
    }

    /// <summary>
    /// The check of the errors comes last, so that everything is released even when it fails, and
    /// errors logged by Clear are still counted.
    /// </summary>
    public void Dispose()
    {
        Ground.Clear();
        Log.Written -= Note;
        data.Dispose();
        Assets.Clear();
        Assert.True(Errors.Count == 0, string.Join('\n', Errors.Distinct()));
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            Errors.Add(text);
    }
}
