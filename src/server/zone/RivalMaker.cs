namespace Banners.Server;

/// <summary>Gives a rival his name and generals, and raises them until his first team has a given power.</summary>
internal sealed class RivalMaker(Call c)
{
    public const int LeastLevel = 8;
    private const int HighestVip = 8,
        LevelsPerWiseSkill = 9;
    private const double LeastEdge = 0.05;

    /// <summary>A player's kills grow with the square of his power, from his first day on and long after his last level.</summary>
    private const double PowerForOneKill = 430;

    /// <summary>Where the generals of an ordinary player stand at the levels 0, 20, 40 and 60.</summary>
    private static readonly int[] Stars = [2, 3, 4, 6],
        Breaks = [0, 2, 6, 10],
        SkillLevels = [1, 12, 25, 50],
        KillRanks = [0, 2, 6, 8];

    /// <summary>At the same levels, the per cent that make a rival an even match for a player who shows his power (./bench ladder).</summary>
    private static readonly int[] Rates = [0, 2, 7, 15];

    /// <summary>His second and third team lag behind.</summary>
    private static readonly double[] TeamLevels = [1, 0.8, 0.6];

    /// <summary>Among so many of the best that lag shrinks to nothing, or a deep bench alone would take the Kings' throne.</summary>
    private const int DeepBenches = 15;

    /// <summary>The two halves of which names are made.</summary>
    private readonly string[] _family = c.Rules.Data.Names("name1", c.Realm.Language),
        _given = c.Rules.Data.Names("name2", c.Realm.Language);

    private readonly Table _actors = c.Rules.Data["actor"];
    private readonly ILookup<bool, string> _generalsInFront = c
        .Rules.Data["actor"]
        .Rows.Where(row => row.Key.StartsWith("wujiang_", StringComparison.Ordinal) && row.Int("initialstar") > 0)
        .ToLookup(row => row.Int("posType") == 0, row => row.Key);

    public Call Create(string id)
    {
        var chance = c.Seeded("rival", id);
        var vips = Vip.Levels(c).Take(HighestVip + 1).ToList();
        int vip = (int)Math.Round((vips.Count - 1) * Rivals.Standing(id) * (0.4 + 0.6 * chance.NextDouble()));
        var rival = new PlayerState
        {
            Id = id,
            NickName = FreeName(chance, []),
            Created = c.Now,
            Day = c.Today,
        };
        rival.Shop.VipPoints = vips[vip].Int("gold");
        return c.CreateRival(rival);
    }

    /// <summary>Changes only what makes his strength: whatever features have saved with him stays.</summary>
    public void Fit(Call rival, double power)
    {
        var player = rival.Player;
        var chance = c.Seeded("generals", player.Id);
        player.Level = Math.Min(LeastLevel, c.Rules.MaxLevel);
        while (player.Level < c.Rules.MaxLevel && c.Rules.Level(player.Level).Par < power)
            player.Level++;
        Enlist(rival, chance);
        player.Head = player.Formation[chance.Next(player.Formation.Count)];
        int kills = Cap.Int((long)(Math.Pow(power / PowerForOneKill, 2) * (0.8 + 0.4 * chance.NextDouble())));
        foreach (string name in player.Formation)
            player.General(name)!.Kills = kills / player.Formation.Count;
        Learn(player, chance);

        player.RivalRate = At(Rates, player.Level) / 100f;
        // Power rises with the edge in a straight line.
        player.Edge = 1;
        int plain = rival.FightPower();
        player.Edge = 2;
        player.Edge = Math.Max(LeastEdge, 1 + (power - plain) / (rival.FightPower() - plain));
    }

    private void Enlist(Call rival, Random chance)
    {
        var player = rival.Player;
        var front = Shuffled(_generalsInFront[true], chance);
        var back = Shuffled(_generalsInFront[false], chance);
        double depth = Math.Max(0, 1 - (1 - Rivals.Standing(player.Id)) * Rivals.Count / DeepBenches);
        player.Generals = [];
        for (int number = 1; number <= Rivals.TeamCount; number++)
        {
            var names = Draw(front, chance.Next(2, 4));
            names.AddRange(Draw(back, Team.Slots - names.Count));
            int level = Math.Max(1, (int)(player.Level * double.Lerp(TeamLevels[number - 1], 1, depth)));
            player.Generals.AddRange(names.Select(name => General(name, level)));
            rival.SaveTeam(Rivals.TeamKey(number), new() { Generals = names });
        }
        player.Formation = [.. player.Teams[Rivals.TeamKey(1)].Generals];
    }

    private GeneralState General(string name, int level)
    {
        var general = GeneralState.New(name, Math.Max(_actors[name].Int("initialstar"), At(Stars, level)));
        general.Level = level;
        general.KillRank = At(KillRanks, level);
        foreach (var piece in general.Equipment)
        {
            piece.Level = level;
            piece.BreakLevel = At(Breaks, level);
        }
        foreach (var skill in general.Skills)
            skill.Level = At(SkillLevels, level);
        return general;
    }

    private void Learn(PlayerState player, Random chance)
    {
        int beyond = player.Level - c.Rules.Unlock("wiseskills").Level;
        int count = beyond < 0 ? 0 : Math.Min(Team.WiseSkillSlots, 1 + beyond / LevelsPerWiseSkill);
        var known = Draw(Shuffled(c.Rules.Data["WiseSkill"].Rows.Select(row => row.Key), chance), count);
        player.WiseSkills = known.ToDictionary(
            id => id,
            _ => new LearntWiseSkill { Level = 1 + beyond, BreakLevel = beyond / 10 }
        );
        player.FormationWiseSkills = known;
        player.Teams[Rivals.TeamKey(1)].WiseSkills = [.. known];
    }

    /// <param name="others">Names besides those of the zone's players that are taken too.</param>
    public string FreeName(Random chance, ICollection<string> others)
    {
        const int attempts = 20;
        for (int attempt = 0; ; attempt++)
        {
            // When the lists run short, a number stands in for the given name.
            string name = attempt < attempts ? Pick(_family) + Pick(_given) : $"{Pick(_family)}{chance.Next(10_000)}";
            if (NewPlayerFeature.IsNickname(name) && !others.Contains(name) && !c.Database.IsNicknameTaken(c.Zone, name))
                return name;
        }

        string Pick(string[] parts) => parts.Length == 0 ? "" : parts[chance.Next(parts.Length)];
    }

    private static int At(int[] steps, int level)
    {
        int step = Math.Min(level / 20, steps.Length - 2);
        return steps[step] + (steps[step + 1] - steps[step]) * (level - 20 * step) / 20;
    }

    private static List<string> Shuffled(IEnumerable<string> names, Random chance)
    {
        string[] all = [.. names];
        chance.Shuffle(all);
        return [.. all];
    }

    private static List<string> Draw(List<string> from, int count)
    {
        List<string> drawn = [.. from.Take(count)];
        from.RemoveRange(0, drawn.Count);
        return drawn;
    }
}
