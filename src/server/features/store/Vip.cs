namespace Banners.Server;

/// <summary>The levels of table srv_vip, from 0.</summary>
public static class Vip
{
    public static IEnumerable<Table.Row> Levels(Call c) => c.Rules.Data["srv_vip"].Rows;

    public static int Level(Call c) => Levels(c).Count(r => r.Int("gold") <= c.Player.Shop.VipPoints) - 1;

    public static Table.Row Row(Call c) => c.Rules.Data["srv_vip"][$"{Level(c)}"];

    /// <summary>What the next level takes; at the top what that one took.</summary>
    public static int Next(Call c) => (c.Rules.Data["srv_vip"].Find($"{Level(c) + 1}") ?? Row(c)).Int("gold");
}
