using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>How a battle ends that nobody watches. All factors are fitted to real fights; ./bench month tells how well.</summary>
internal sealed record Outcome(int Survivors, int Seconds, int Enemies = 0)
{
    private const int Longest = 90,
        MarchSeconds = 3;

    /// <summary>The share of the time in which a fighter strikes, and what each skill, magic and each stratagem add to his blows.</summary>
    private const double Striking = 0.69,
        PerSkill = 0.07,
        Magic = 0.14,
        PerStratagem = 0.16;

    /// <summary>What a great skill adds for each time that it strikes harder than a player's can: some generals of the enemy threaten so.</summary>
    private const double Threat = 0.3,
        BestStrike = 4;

    /// <summary>Skills strike many at once: blows grow with the number of their targets to this power.</summary>
    private const double Spread = 0.2;

    /// <summary>Wounds are shared until they come to this much of the team's life.</summary>
    private const double FirstFall = 0.45;

    /// <summary>Between equals anybody may win: how far luck can outweigh what a team has.</summary>
    private const double LuckOfDuels = 0.16;

    /// <summary>On the road it decides who falls: whether a cast was broken, and whom it hit.</summary>
    private const double LuckOnRoads = 0.33;

    /// <summary>A rampage's crowd never ends, and comes no faster than this.</summary>
    private const int SmallestCrowd = 100,
        MostKills = 240;

    /// <summary>
    /// Between two teams, what the blows of these generals count: some win by healing and spells, others have little but their arms.
    /// </summary>
    private static readonly Dictionary<string, double> worth = new (double Worth, string Generals)[]
    {
        (2.4, "huatuo luxun"),
        (1.8, "caiwenji yuji guojia huangyueying"),
        (1.25, "zhaoyun zhouyu zuoci simayi zhangjiao sunjian sunshangxiang diaochan xiaoqiao"),
        (0.65, "lvbu wangyi xiahoudun sunce"),
        (0.45, "weiyan jiangwei wangyuanji"),
        (0.2, "dianwei"),
    }
        .SelectMany(tier => tier.Generals.Split(' '), (tier, general) => ($"wujiang_{general}", tier.Worth))
        .ToDictionary();

    /// <summary>The damage done to a giant.</summary>
    public int Hurt { get; init; }

    /// <summary>What was fought.</summary>
    public LevelInfo Level { get; init; } = new();

    public bool Won => Survivors > 0;

    /// <summary>The felled enemies are shared evenly.</summary>
    public List<KillWuJiangItem> KillsOf(List<string> slots)
    {
        var team = slots.FindAll(name => Enemies > 0 && name != "");
        return
        [
            .. team.Select((name, place) => new KillWuJiangItem { wuJiang = name, killCount = (Enemies + place) / team.Count }),
        ];
    }

    public static Outcome ByPower(LevelInfo level)
    {
        // A gate comes in a group of its own, and those whom skills call in none.
        var team = Members(level.playerFlockData[0], level.playerWarrior, level.playerWiseSkill);
        var groups = level.enemyFlockData.ConvertAll(group => Members(group, level.enemyWarrior, level.enemyWiseSkill));
        double roll = new Random(level.randomSeed).NextDouble();
        double luck = Luck(LuckOfDuels);
        var outcome = (BattleMode)level.mode switch
        {
            BattleMode.WorldBoss => AgainstGiant(team, groups[0], zeal: 1.03),
            BattleMode.LimitedBoss => AgainstGiant(team, groups[0], zeal: 1.4),
            BattleMode.EndlessRoad when groups[0].Count >= SmallestCrowd => Rampage(team, groups[0]),
            BattleMode.Arena => Duel(team, groups[0], harm: 0.85 * luck),
            // Here the player casts.
            BattleMode.Tower => Duel(team, groups[0], harm: 0.84 * luck),
            BattleMode.Gates => Duel(team, groups[0], harm: 0.56 * luck),
            BattleMode.Campaign => Meet(team, groups, harm: 0.42 * Luck(LuckOnRoads)),
            var mode => Meet(team, groups, HarmIn(mode)),
        };
        return outcome with { Level = level };

        double Luck(double weight) => Math.Pow(roll / (1 - roll), weight);
    }

    /// <summary>How much of the enemy's blows counts: soldiers on a road come one by one.</summary>
    private static double HarmIn(BattleMode mode) =>
        mode switch
        {
            BattleMode.Defence => 0.4,
            BattleMode.EndlessRoad => 0.3,
            BattleMode.Biography or BattleMode.Heroes => 0.37,
            _ => 0.45,
        };

    private static Outcome Duel(Party team, Party foe, double harm) =>
        Meet(team with { IsInDuel = true }, [foe with { IsInDuel = true }], harm);

    /// <summary>The team meets one group after the other.</summary>
    private static Outcome Meet(Party team, List<Party> groups, double harm)
    {
        double seconds = 0,
            wounds = 0;
        foreach (var group in groups)
        {
            double lasts = group.Life / team.BlowsAt(group);
            wounds += harm * group.BlowsAt(team) * lasts / team.Life;
            seconds += MarchSeconds + lasts;
        }
        if (seconds > Longest || wounds >= 1)
            return new(0, (int)Math.Min(Longest, seconds / Math.Max(1, wounds)));
        int fallen = (int)Math.Ceiling(team.Count * Math.Max(0, wounds - FirstFall) / 2);
        return new(Math.Max(1, team.Count - fallen), (int)seconds, groups.Sum(group => group.Count));
    }

    /// <param name="zeal">Nobody has to walk to his target, and in a great hunt nobody is driven off.</param>
    private static Outcome AgainstGiant(Party team, Party giant, double zeal)
    {
        const double Harm = 0.7;
        double blows = zeal * team.BlowsAt(giant);
        double stands = Math.Min(Longest - MarchSeconds, team.Life / (Harm * giant.BlowsAt(team)));
        double hurt = Math.Min(giant.Life, blows * stands);
        return new(hurt < giant.Life ? 0 : team.Count, MarchSeconds + (int)(hurt / blows)) { Hurt = (int)hurt };
    }

    private static Outcome Rampage(Party team, Party crowd)
    {
        // Of the whole crowd only one or two are in reach at a time.
        const double InReach = 0.27;
        double share = InReach * Longest * team.BlowsAt(crowd) / crowd.Life;
        return new(0, Longest, (int)Math.Min(MostKills, share * crowd.Count));
    }

    /// <summary>Codes for the rows stand between the fighters.</summary>
    private static Party Members(FlockData group, List<WarriorData> side, WiseSkillInfo? stratagems) =>
        new([.. group.warriorId.Where(id => id >= 0).Select(id => side[id])], stratagems?.skill.Count ?? 0);

    private sealed record Party(List<WarriorData> Fighters, int Stratagems)
    {
        public bool IsInDuel { get; init; }
        public int Count => Fighters.Count;
        public double Life => Fighters.Sum(fighter => (double)fighter.data.life);

        /// <summary>Damage in a second.</summary>
        public double BlowsAt(Party foe) =>
            Striking
            * (1 + PerStratagem * Stratagems)
            * Math.Pow(foe.Count, Spread)
            * Fighters.Sum(fighter => Blows(fighter, foe));

        private double Blows(WarriorData fighter, Party foe)
        {
            var own = fighter.data;
            double through =
                own.normalDamage * foe.Lets(stats => stats.normalDefense, FightData.INI_DEF_FACTOR)
                + own.magicDamage * foe.Lets(stats => stats.magicDefense, FightData.INI_DEF_FACTOR);
            double aim = 1 + (own.hitRate - 100) / FightData.INI_DODGE_FACTOR;
            double hits = Math.Min(1, aim * foe.Lets(stats => stats.dodgeRate, FightData.INI_DODGE_FACTOR));
            double crits = 1 + own.critRate * FightData.INI_CRIT_FACTOR * (own.critMulti - 1);
            int skills = Math.Min(3, fighter.skill.Count);
            double strike = fighter.skill.Where(IsGreat).Select(skill => skill.damFactor).DefaultIfEmpty().Max();
            double arts =
                (1 + PerSkill * skills + Threat * Math.Max(0, strike - BestStrike))
                * (skills > 0 && own.magicDamage > 0 ? 1 + Magic : 1);
            double counts = IsInDuel ? worth.GetValueOrDefault(fighter.warriorName, 1) : 1;
            return through * hits * crits * arts * counts / Math.Max(0.5, own.attackInterval);
        }

        private static bool IsGreat(SkillData skill) => skill.triggerType == SkillData.TRIGGER_QI;

        /// <summary>The share of what comes that a rating lets through.</summary>
        private double Lets(Func<FightData, int> rating, double factor) =>
            factor / (factor + Fighters.Average(fighter => rating(fighter.data)));
    }
}
