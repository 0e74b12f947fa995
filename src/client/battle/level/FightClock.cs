using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The game's clocks, set anew for every level. A float of all the time since the game began rounds differently from hour to
/// hour, and a blow that is due on the dot would fall a frame earlier or later: the same seed would not give the same fight.
/// </summary>
public static class FightClock
{
    // Whatever a unit remembers as having happened at 0 is long ago.
    private const double Beginning = 100;

    private static double gameAtStart,
        realAtStart;

    public static float Game => (float)(Clock.GameExact - gameAtStart + Beginning);
    public static float Real => (float)(Clock.RealExact - realAtStart + Beginning);

    internal static void Restart()
    {
        gameAtStart = Clock.GameExact;
        realAtStart = Clock.RealExact;
    }
}
