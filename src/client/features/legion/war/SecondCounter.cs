using Banners.Engine;

namespace Banners.Client;

/// <summary>Hands real time out in whole seconds, by which the server's countdowns are aged. The fraction carries over.</summary>
internal sealed class SecondCounter
{
    private float counted = Clock.Real;

    /// <summary>Milliseconds since it was made or last asked.</summary>
    public long Take()
    {
        int seconds = (int)(Clock.Real - counted);
        counted += seconds;
        return seconds * 1000L;
    }
}
