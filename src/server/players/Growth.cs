namespace Banners.Server;

/// <summary>Levels of players and generals.</summary>
public static class Growth
{
    /// <summary>Raises the player's level as far as the experience reaches and pays for each level at once: the client may never ask for it.</summary>
    public static void GainExp(this Call c, long exp)
    {
        var player = c.Player;
        int before = player.Level;
        long total = Cap.Sum(player.Exp, exp);
        while (player.Level < c.Rules.MaxLevel && total >= c.Rules.Level(player.Level).PlayerExp)
        {
            total -= c.Rules.Level(player.Level).PlayerExp;
            var reached = c.Rules.Level(player.Level + 1);
            // Until now stamina came back only up to the old limit.
            player.Stamina.Add(c.Now, c.StaminaRule(), reached.Stamina);
            player.Level++;
            c.Add(Purse.Gold, reached.Gold);
            c.Add(Purse.Silver, reached.Silver);
            var pending = player.LevelUps ??= new();
            pending.Levels++;
            pending.Gold += reached.Gold;
            pending.Silver += reached.Silver;
            pending.Stamina += reached.Stamina;
        }
        player.Exp = player.Level == c.Rules.MaxLevel ? 0 : (int)total;
        if (player.Level > before && !player.IsRival)
            Rivals.KeepPace(c);
    }

    /// <summary>No general rises above the player's level; what is too much is lost.</summary>
    public static void GainExp(this Call c, GeneralState general, long exp, int? limit = null)
    {
        int top = Math.Min(limit ?? c.Player.Level, c.Rules.MaxLevel);
        long total = Cap.Sum(general.Exp, exp);
        while (total >= c.Rules.Level(general.Level).GeneralExp && general.Level < top)
        {
            total -= c.Rules.Level(general.Level).GeneralExp;
            general.Level++;
        }
        general.Exp = general.Level == c.Rules.MaxLevel ? 0 : (int)Math.Min(total, c.Rules.Level(general.Level).GeneralExp - 1);
        c.ChangedGenerals.Add(general.Name);
    }

    /// <summary>How much experience he can still take before he stands as high as he may. What lifts him to the last level of all is never too much.</summary>
    public static long Room(this Call c, GeneralState general, int top) =>
        top >= c.Rules.MaxLevel
            ? long.MaxValue / 2
            : Enumerable.Range(general.Level, top - general.Level + 1).Sum(level => (long)c.Rules.Level(level).GeneralExp)
                - 1
                - general.Exp;

    /// <exception cref="GameError">The player has no such general.</exception>
    public static GeneralState Owned(this Call c, string name) => c.Player.General(name) ?? throw new GameError(GameError.NoItem);

    /// <summary>What he gains of so much. On the last level experience is worth nothing, so none is promised and none is told.</summary>
    public static int ExpFor(this Call c, int exp) => c.Player.Level < c.Rules.MaxLevel ? exp : 0;

    public static float ExpRate(this Call c) => (float)c.Player.Exp / c.Rules.Level(c.Player.Level).PlayerExp;

    public static float ExpRate(this Call c, GeneralState general) =>
        (float)general.Exp / c.Rules.Level(general.Level).GeneralExp;
}
