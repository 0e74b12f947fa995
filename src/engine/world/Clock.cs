namespace Banners.Engine;

/// <summary>
/// The times of the game. One frame is always 1/30 s of game time at scale 1: a slow machine
/// gives a slower game, never a longer step, so that whatever counts frames stays true.
/// </summary>
public static class Clock
{
    public const float Step = 1f / 30;

    private static double game,
        real,
        passed;

    /// <summary>Length of this frame in game seconds.</summary>
    public static float Delta { get; private set; }

    /// <summary>Length of this frame in real seconds.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Sum of all <see cref="Delta"/>.</summary>
    public static float Game => (float)game;

    /// <summary>How far the picture is between the last step (0) and this one (1).</summary>
    public static float Blend { get; internal set; } = 1;

    /// <summary>All real seconds since the start, also those in which the game <see cref="Stands"/>.</summary>
    public static double Passed => passed;

    /// <summary>The game is held: frames go on, but neither game time nor <see cref="Real"/> does.</summary>
    public static bool Stands { get; set; }

    public static double GameExact => game;
    public static double RealExact => real;

    /// <summary>Unscaled seconds since the start.</summary>
    public static float Real => (float)real;

    /// <summary>Factor on game time; 0 stops it while frames go on.</summary>
    public static float Scale { get; set; } = 1;

    public static int Frame { get; private set; }

    /// <summary>This step gets a picture of its own. A machine that draws slowly makes two steps for one.</summary>
    public static bool Shown { get; internal set; } = true;

    internal static void Advance(float realSeconds)
    {
        Frame++;
        passed += realSeconds;
        RealDelta = Stands ? 0 : realSeconds;
        real += RealDelta;
        Delta = Stands ? 0 : Step * Scale;
        game += Delta;
    }

    internal static void Reset()
    {
        game = real = passed = 0;
        Delta = RealDelta = 0;
        Scale = Blend = 1;
        Shown = true;
        Stands = false;
    }
}
