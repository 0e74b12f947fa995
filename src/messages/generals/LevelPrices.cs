namespace Banners.Messages;

/// <summary>
/// Silver for the levels of gear and skills. The client tells by the same rule what a press will cost by which the server takes it.
/// </summary>
public static class LevelPrices
{
    /// <param name="rate">Silver for the first level.</param>
    public static int Gear(int rate, int level) => rate * level * level;

    /// <param name="rate">Silver for the first level.</param>
    public static int Skill(int rate, int level) => rate * level;

    /// <summary>What one press buys: the lowest level first, as far as the silver goes.</summary>
    /// <param name="levels">Of each piece.</param>
    /// <param name="most">The level that none of them can pass.</param>
    /// <param name="price">Of the level after this one.</param>
    /// <returns>Which piece each level is for, and what it costs.</returns>
    public static IEnumerable<(int Piece, int Price)> Bought(List<int> levels, int most, long silver, Func<int, int> price)
    {
        levels = [.. levels];
        while (true)
        {
            int piece = levels.IndexOf(levels.Min());
            int next = price(levels[piece]);
            if (levels[piece] >= most || next > silver)
                yield break;
            yield return (piece, next);
            levels[piece]++;
            silver -= next;
        }
    }
}
