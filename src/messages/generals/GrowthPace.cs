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

    /// <summary>How many levels an epic soul would have with the experience of his; part of a level counts, too.</summary>
    /// <param name="exp">Of all his souls together.</param>
    /// <param name="slots">That are open.</param>
    /// <param name="epicExp">What an epic soul begins with.</param>
    /// <param name="epicNeeds">What each of its levels needs, from the first on.</param>
    public static double Souls(int exp, int slots, int epicExp, IReadOnlyList<int> epicNeeds, double way)
    {
        int expected = Math.Max(1, (int)(epicNeeds.Count * way));
        double left = (double)exp / Math.Max(1, slots);
        double levels = 0;
        foreach (int step in epicNeeds.Prepend(epicExp).Take(expected))
        {
            levels += Math.Min(1, left / step);
            left = Math.Max(0, left - step);
        }
        return levels / expected;
    }
}
