namespace Banners.Server;

/// <summary>The lists of table srv_draw: they name kinds of prizes, so that a new general needs no row.</summary>
public static class Draws
{
    public const string GoldList = "recruit_gold",
        SilverList = "recruit_silver";

    public static bool IsList(Call c, string list) => Rows(c, list).Any();

    public static Goods One(Call c, string list) => Pick(c, Rows(c, list));

    /// <summary>Of the gold list, neither a general nor souls.</summary>
    public static Goods Wares(Call c) => Pick(c, Rows(c, GoldList).Where(row => row["kind"] == "goods"));

    /// <summary>Of the gold list, as rare among themselves as they are there.</summary>
    public static Goods General(Call c, int leastStars) =>
        Pick(c, Rows(c, GoldList).Where(row => row["kind"] == "general" && row.Int("leastStars") >= leastStars));

    /// <summary>The same, but nobody whom the player has already, as long as there is anybody else.</summary>
    public static Goods NewGeneral(Call c, int leastStars)
    {
        var general = General(c, leastStars);
        var strangers = Drawn(c).Where(name => StarsOf(c, name) >= leastStars && c.Player.General(name) == null).ToList();
        return strangers.Count == 0 || strangers.Contains(general.Name) ? general : new(c.Random.AnyOf(strangers), 1);
    }

    /// <summary>Everybody who can be owned.</summary>
    public static IEnumerable<string> Generals(Call c) =>
        c.Rules.Data["actor"].Rows.Select(row => row.Key).Where(name => StarsOf(c, name) > 0);

    /// <summary>All but the first whom the campaign promises: until he comes in person, he fights against the player.</summary>
    private static IEnumerable<string> Drawn(Call c)
    {
        var (chapter, promised) = (
            from rule in c.Rules.Stages.Chapters
            from prize in rule.Reward
            where StarsOf(c, prize.Name) > 0
            select (rule.Id, prize.Name)
        ).FirstOrDefault();
        return Generals(c).Where(name => name != promised || c.Player.Campaign.Rewards.Contains(chapter));
    }

    /// <summary>0 for what is no general.</summary>
    public static int StarsOf(Call c, string name) =>
        name.StartsWith("wujiang_", StringComparison.Ordinal) ? c.Rules.Data["actor"].Find(name)?.Int("initialstar") ?? 0 : 0;

    private static IEnumerable<Table.Row> Rows(Call c, string list) =>
        c.Rules.Data["srv_draw"].Rows.Where(row => row["list"] == list);

    private static Goods Pick(Call c, IEnumerable<Table.Row> rows)
    {
        var row = c.Random.ByWeight(rows);
        return new(c.Random.AnyOf(Prizes(c, row)), c.Random.Next(row.Int("least"), row.Int("most") + 1));
    }

    private static IEnumerable<string> Prizes(Call c, Table.Row row)
    {
        if (row["kind"] == "goods")
            return row.GoodsIn("items").Select(goods => goods.Name);
        bool asSouls = row["kind"] == "souls";
        var generals = (asSouls ? Generals(c) : Drawn(c)).Where(name =>
            StarsOf(c, name) >= row.Int("leastStars") && StarsOf(c, name) <= row.Int("mostStars")
        );
        return asSouls ? generals.Select(name => Purse.Souls + name) : generals;
    }
}
