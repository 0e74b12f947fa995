namespace Banners.Server;

/// <summary>One of the foes whom a legion hunts together. Each time he has fallen he comes back a tier higher.</summary>
public sealed class LegionBoss(Call c, Legion legion, string unit)
{
    private const int KeptHunts = 5;

    private Table Tiers => c.Rules.Data["srv_legiontier"];

    public string Unit => unit;
    public LegionBossState State { get; } = legion.Bosses.GetValueOrDefault(unit) ?? new();
    public int Tier => Math.Min(State.Defeats + 1, Tiers.Rows.Count());
    public long FullLife => Tiers[$"{Tier}"].Int("life");

    /// <summary>His row of table legionboss.</summary>
    public Table.Row Row => c.Rules.Data["legionboss"][$"{unit}{Tier}"];

    public MapRule Field => c.Rules.Map(Row["map"]);

    /// <summary>As he stands in a fight, with the life that the legion has left him.</summary>
    public Side Side
    {
        get
        {
            var side = Side.Army(c, Row.Int("level"), [new Goods(unit, 1)]);
            var stats = side.Fighters.Single().data;
            (stats.totalLife, stats.life) = (FullLife, State.Life);
            return side;
        }
    }

    /// <summary>The members who have hurt him, the best first.</summary>
    public List<Standing> Ranking => Ranked(State.Hurts);

    private List<Standing> Ranked(Dictionary<string, long> hurts) =>
        [
            .. hurts
                .Where(hurt => legion.Member(hurt.Key) != null)
                .OrderByDescending(hurt => hurt.Value)
                .ThenBy(hurt => hurt.Key, StringComparer.Ordinal)
                .Select((hurt, place) => new Standing(place + 1, hurt.Key, hurt.Value)),
        ];

    public void Summon(Call leader, long moment)
    {
        legion.Bosses[unit] = State;
        State.Life = FullLife;
        State.Summoned = moment;
        State.Hurts = [];
        LegionLog.Note(c, legion, moment, "summoned", leader.Player.NickName, Row["title"]);
        LetRivalsStrike(c.Rules.Number("legionBossFirstBlow"));
    }

    /// <summary>All of it counts for the player, also when others have meanwhile left the foe less life than that.</summary>
    public void Hurt(string player, long damage)
    {
        if (damage <= 0)
            return;
        State.Life = Math.Max(0, State.Life - damage);
        State.Hurts[player] = State.Hurts.GetValueOrDefault(player) + damage;
    }

    public void Fall(Call victor, long moment)
    {
        var hunt = new LegionHunt
        {
            Summoned = State.Summoned,
            Foe = Row.Key,
            Hurts = State.Hurts,
        };
        foreach (var standing in Ranking.Where(standing => !Rivals.IsRival(standing.PlayerId)))
            Pay(hunt, standing, moment);
        if (State.Past.Count == KeptHunts)
            State.Past.RemoveAt(0);
        State.Past.Add(hunt);
        LegionLog.Note(c, legion, moment, "felled", victor.Player.NickName, Row["title"]);
        State.Life = 0;
        State.Victor = victor.Player.NickName;
        State.Defeats++;
        State.Rested = moment + c.Rules.Whole("legionBossRestHours") * LegionHours.Hour;
    }

    /// <summary>A fight that began before he fell counts, however late it ends.</summary>
    /// <returns>All that the player has done to him in that hunt.</returns>
    public long HurtLate(Call player, long damage, long started)
    {
        if (State.Past.FindLast(hunt => hunt.Summoned <= started) is not { } hunt || damage <= 0)
            return damage;
        string id = player.Player.Id;
        hunt.Hurts[id] = hunt.Hurts.GetValueOrDefault(id) + damage;
        Pay(hunt, Ranked(hunt.Hurts).Find(standing => standing.PlayerId == id)!, player.Now);
        return hunt.Hurts[id];
    }

    /// <summary>Who has had spoils of this hunt already gets what a better rank adds to them.</summary>
    private void Pay(LegionHunt hunt, Standing standing, long moment)
    {
        var tiers = LegionBosses.Spoils(c);
        List<Goods> SpoilsOf(int rank) => tiers.Find(tier => rank <= tier.Last)?.Goods ?? [];
        var goods = SpoilsOf(standing.Rank);
        if (hunt.Paid.TryGetValue(standing.PlayerId, out int paid))
        {
            goods = Goods.Sum([.. goods, .. SpoilsOf(paid).Select(had => had * -1)]).FindAll(more => more.Count > 0);
            if (goods.Count == 0)
                return;
        }
        hunt.Paid[standing.PlayerId] = standing.Rank;
        string title = c.Rules.Data["legionboss"][hunt.Foe]["title"];
        var letter = c.Letter("legionBoss", title, standing.Rank, standing.Value) with { Day = c.Realm.DayOf(moment) };
        c.Other(standing.PlayerId)!.Post(letter, goods);
    }

    /// <summary>Rivals wear him down through his first day, and finish him only when no player has come to do it.</summary>
    public void PassHour(long moment)
    {
        double hours = (double)(moment - State.Summoned) / LegionHours.Hour;
        int siege = c.Rules.Whole("legionBossSiegeHours");
        if (hours <= siege)
            LetRivalsStrike((1 - c.Rules.Number("legionBossFirstBlow") - c.Rules.Number("legionBossLeft")) / siege);
        else if (hours >= c.Rules.Whole("legionBossLastHour") && legion.RivalMembers.MaxBy(Strength) is { } best)
        {
            ShareAmongRivals(State.Life);
            Fall(c.Other(best.Id)!, moment);
        }
    }

    private void LetRivalsStrike(double shareOfLife)
    {
        long leftToPlayers = (long)(FullLife * c.Rules.Number("legionBossLeft"));
        ShareAmongRivals(Math.Min((long)(FullLife * shareOfLife), State.Life - leftToPlayers));
    }

    private void ShareAmongRivals(long damage)
    {
        double all = legion.RivalMembers.Sum(Strength);
        foreach (var rival in legion.RivalMembers)
            Hurt(rival.Id, (long)(damage * Strength(rival) / all));
    }

    /// <summary>A rival's power rises with his standing, which unlike the power is the same whenever it is asked for.</summary>
    private static double Strength(LegionMember rival) => 0.1 + Rivals.Standing(rival.Id);
}

public static class LegionBosses
{
    public static int NeededLevel(Call c) => c.Rules.Whole("legionBossLevel");

    public static bool AreOpen(Call c, Legion legion) => legion.Level >= NeededLevel(c);

    public static List<LegionBoss> Of(Call c, Legion legion) =>
        [
            .. c
                .Rules.Data["legionboss"]
                .Rows.Select(row => row.Key.TrimEnd("0123456789".ToCharArray()))
                .Distinct()
                .Select(unit => new LegionBoss(c, legion, unit)),
        ];

    public static List<RankTier> Spoils(Call c)
    {
        var tiers = new List<RankTier>();
        foreach (var row in c.Rules.Data["srv_legionspoil"].Rows)
            tiers.Add(new(tiers.Count == 0 ? 1 : tiers[^1].Last + 1, int.Parse(row.Key), row.GoodsIn("goods")));
        return tiers;
    }

    public static void PassHour(Call c, Legion legion, long moment)
    {
        if (legion.Bosses.Count > 0)
            foreach (var boss in Of(c, legion).Where(boss => boss.State.IsOut))
                boss.PassHour(moment);
        LetRivalSummon(c, legion, moment);
    }

    /// <summary>A rival leader keeps a foe in the field. Among themselves rivals hunt none, so a newcomer begins with the weakest.</summary>
    public static void LetRivalSummon(Call c, Legion legion, long moment)
    {
        if (
            !AreOpen(c, legion)
            || legion.Members.TrueForAll(member => member.IsRival)
            || legion.Bosses.Values.Any(boss => boss.IsOut)
        )
            return;
        if (legion.RivalMembers.FirstOrDefault(member => member.Leads) is { } leader)
            Of(c, legion)
                .Where(boss => boss.State.Rested <= moment)
                .MinBy(boss => boss.Tier)
                ?.Summon(c.Other(leader.Id)!, moment);
    }
}
