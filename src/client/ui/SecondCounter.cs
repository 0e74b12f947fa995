using Banners.Engine;

namespace Banners.Client;

/// <summary>Hands real time out in whole seconds, by which the server's countdowns are aged, also while the game stands. The fraction carries over.</summary>
internal sealed class SecondCounter
{
    private double counted = Clock.Passed;

    /// <summary>Milliseconds since it was made or last asked.</summary>
    public long Take()
    {
        long seconds = (long)(Clock.Passed - counted);
        counted += seconds;
        return seconds * 1000;
    }
}
