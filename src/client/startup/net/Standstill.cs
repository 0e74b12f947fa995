using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Notices that the game has stood still: its window was minimised, its process stopped, the machine asleep. What was under way has
/// then run out of time without a fault of the line.
/// </summary>
internal sealed class Standstill
{
    /// <summary>No frame takes so long.</summary>
    private const double ShortestSeconds = 5;

    /// <summary>Within it everything that has run out of time says so.</summary>
    private const double EchoSeconds = 2;

    private double frame = Clock.Passed,
        end = double.NegativeInfinity;

    /// <summary>To be asked once a frame.</summary>
    public bool HasJustEnded()
    {
        if (Clock.Passed - frame > ShortestSeconds)
            end = Clock.Passed;
        frame = Clock.Passed;
        return frame - end < EchoSeconds;
    }
}
