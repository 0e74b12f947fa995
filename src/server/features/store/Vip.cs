namespace Banners.Server;

/// <summary>The levels of table srv_vip, from 0.</summary>
public static class Vip
{
    /// <summary>The first of what has to do with top-ups.</summary>
    private const string TopUps = "packs";

    public static IEnumerable<Table.Row> Levels(Call c) => c.Rules.Data["srv_vip"].Rows;

    /// <summary>A rival has one from where on a player is told of top-ups.</summary>
    public static int Level(Call c) =>
        c.Player.IsRival && c.Player.Level < c.Rules.Unlock(TopUps).Level
            ? 0
            : Levels(c).Count(r => r.Int("gold") <= c.Player.Shop.VipPoints) - 1;

    /// <summary>Nobody hears of VIP levels before he is offered what brings them, unless he has one.</summary>
    public static bool IsKnown(Call c) => c.IsUnlocked(TopUps) || Level(c) > 0;

    public static Table.Row Row(Call c) => c.Rules.Data["srv_vip"][$"{Level(c)}"];

    /// <summary>What the next level takes; at the top what that one took.</summary>
    public static int Next(Call c) => (c.Rules.Data["srv_vip"].Find($"{Level(c) + 1}") ?? Row(c)).Int("gold");
}
