namespace Banners.Messages;

/// <summary>
/// How far a general has come, from 0 to 1, in what no level of the player's limits: he is expected to keep step with it. The
/// server grades him by this, and the client advises by it after a defeat.
/// </summary>
/// <remarks>"Way" is the player's level as a part of the highest one.</remarks>
public static class GrowthPace
{
    private const int MostStars = 7;

    public static double Stars(int stars, double way) => Math.Min(1, stars / (MostStars * (1 + way) / 2));

    /// <summary>A soul is known by what its next level needs, which grows ever faster. Full are epic ones that have kept pace.</summary>
    /// <param name="needed">By all his souls together.</param>
    /// <param name="slots">That are open.</param>
    /// <param name="epicNeeds">What each level of an epic soul needs, from the first on.</param>
    public static double Souls(int needed, int slots, IReadOnlyList<int> epicNeeds, double way)
    {
        int expected = Math.Max(1, (int)(epicNeeds.Count * way));
        return (double)epicNeeds.Take(expected).Count(need => need <= needed / Math.Max(1, slots)) / expected;
    }
}
