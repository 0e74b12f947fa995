using System.Globalization;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// Whether the campaign's stages need their player. The steady player's teams, as he brings them there in several months, fight every
/// stage for real with three hands: one that lets no skill loose, Auto, and one that waits and breaks. The same fight has the same
/// dice for all. STAGES names a beginning of keys, such as PVE_07, and prints lines for each of those, also on who should march;
/// ROUNDS says how often each team fights.
/// </summary>
internal static class StageFigures
{
    private static readonly Hand[] hands = [Hand.None, Hand.Auto, Hand.Attentive];

    /// <summary>The first is the one that the story gives, in the order in which it joins.</summary>
    private static readonly string[][] lineUps =
    [
        ["zhaoyun", "wangyi", "weiyan", "zhangfei", "sunshangxiang"],
        ["xiahoudun", "huangyueying", "guojia", "dianwei", "zhangliao"],
        ["sunce", "zhouyu", "caiwenji", "sunjian", "diaochan"],
        ["zhaoyun", "sunshangxiang", "xiaoqiao", "zhangfei", "jiangwei"],
    ];

    /// <summary>Neither suits every general of the enemy: some hit all who stand round them, others the crowd behind.</summary>
    private static readonly (string Name, string[] Team)[] leanings =
    [
        ("four in front", ["zhaoyun", "zhangfei", "xiahoudun", "dianwei", "sunshangxiang"]),
        ("three behind, one a healer", ["zhaoyun", "zhangfei", "caiwenji", "xiaoqiao", "sunshangxiang"]),
    ];

    /// <summary>How many march in the first stages, for a player who fields all whom the guides give him.</summary>
    private static readonly int[] earlyTeamSizes = [2, 2, 4, 4];

    /// <summary>From which level an ordinary general has his first, second and third skill.</summary>
    private static readonly int[] skillLevels = [1, 10, 25];

    /// <param name="LeaderSeconds">How long an enemy's general has stood, once he was wounded.</param>
    public sealed record Fight(bool Won, bool Unharmed, float Seconds, double LifeLeft, int Kills, float LeaderSeconds)
    {
        /// <summary>Which of the stage's teams.</summary>
        public int Team { get; init; }
    }

    public sealed record Trial(StageRule Stage, Dictionary<Hand, List<Fight>> Fights)
    {
        /// <summary>The first six teach.</summary>
        public bool IsLesson => Stage is { Chapter: 1, Number: <= 6 };
        public bool IsWall => Share(Hand.Auto, fight => fight.Won) <= 50;

        public double Share(Hand hand, Func<Fight, bool> counts) => Percent(Fights[hand], counts);

        public override string ToString()
        {
            var shares = hands.Select(hand => $"{Share(hand, fight => fight.Won):0}/{Share(hand, fight => fight.Unharmed):0}");
            var auto = Fights[Hand.Auto];
            var teams = auto.GroupBy(fight => fight.Team).Select(own => Percent([.. own], fight => fight.Unharmed));
            return $"{Stage.Key}\twon/three stars % {string.Join("  ", shares)}\tby team {string.Join(' ', teams.Select(stars => $"{stars:0}"))}"
                + $"\tseconds {auto.Average(fight => fight.Seconds):0.0}\tlife left {auto.Average(fight => fight.LifeLeft):0.00}\tslain {auto.Average(fight => fight.Kills):0}"
                + (Stage.Boss == "" ? "" : $"\t{Stage.Boss} stands {auto.Average(fight => fight.LeaderSeconds):0.0} s");
        }
    }

    public static void Run()
    {
        string? only = Environment.GetEnvironmentVariable("STAGES");
        var trials = Try(Named, CampaignFeature.Enemy);
        foreach (var trial in trials.Where(trial => only != null || trial.IsWall))
            Console.WriteLine(trial);
        if (only == null)
            Print(trials);
        else
            PrintLeanings(Named);

        IEnumerable<StageRule> Named(Call c) =>
            c.Rules.Stages.Chapters.SelectMany(chapter => chapter.Stages).Where(stage => stage.Key.StartsWith(only ?? ""));
    }

    private static void PrintLeanings(Func<Call, IEnumerable<StageRule>> stages)
    {
        const int EnoughToTell = 16;
        var shares = leanings
            .Select(leaning =>
                Try(stages, CampaignFeature.Enemy, (c, level) => [Team(c, leaning.Team, level)], [Hand.Auto], EnoughToTell)
            )
            .ToList();
        for (int number = 0; number < shares[0].Count; number++)
        {
            var stars = leanings.Select(
                (leaning, i) => $"{leaning.Name} {shares[i][number].Share(Hand.Auto, fight => fight.Unharmed):0}"
            );
            Console.WriteLine($"{shares[0][number].Stage.Key}\tthree stars % with {string.Join(", ", stars)}");
        }
    }

    /// <summary>The same for the conquest: each army and each general once, against teams of the barrier's own level.</summary>
    public static void RunBarriers()
    {
        var trials = Try(
            c =>
                c.Rules.Data["srv_barrier"]
                    .Rows.DistinctBy(row => row["boss"] == "" ? row["army"] : row["boss"])
                    .Select(row => StageRule.Read(c.Rules.Data, row) with { Needs = row.Int("level") }),
            BarrierFeature.Enemy
        );
        trials.ForEach(Console.WriteLine);
        Figure.Print($"Walls among {trials.Count} barriers", trials.Count(trial => trial.IsWall), 0);
        Figure.PrintBetween(
            "  % won without a skill",
            trials.Average(trial => trial.Share(Hand.None, fight => fight.Won)),
            0,
            67
        );
        Figure.PrintBetween("  % won on Auto", trials.Average(trial => trial.Share(Hand.Auto, fight => fight.Won)), 97, 100);
    }

    /// <summary>Fights from the campaign's first stage to its last, each as an ordinary team meets it.</summary>
    public static List<LevelInfo> OnTheWay(int count)
    {
        var server = LocalServer.Start(new() { Data = GameContent.Open(Figure.Installed), Seed = 1 }).Result;
        var session = server.Realm.Sessions.Open(new byte[16]);
        var stages = server.Realm.Rules.Stages.Normal;
        List<LevelInfo> levels =
        [
            .. Enumerable
                .Range(0, count)
                .Select(i => (Stage: stages[i * stages.Count / count], Team: lineUps[i % lineUps.Length]))
                .Select(fight => server.Realm.Act(session, c => Ordinary(c, fight.Stage, fight.Team))),
        ];
        server.DisposeAsync().AsTask().Wait();
        return levels;
    }

    private static LevelInfo Ordinary(Call c, StageRule stage, string[] team)
    {
        int place = c.Rules.Stages.Normal.IndexOf(stage);
        int size = place < earlyTeamSizes.Length ? earlyTeamSizes[place] : team.Length;
        var own = Team(c, team[..size], LevelOnArrival(c.Rules, stage));
        return Levels.Build(c, stage.Mode, stage.Map, own, CampaignFeature.Enemy(c, stage));
    }

    public static List<Trial> Try(Func<Call, IEnumerable<StageRule>> stages, Func<Call, StageRule, Side> enemy) =>
        Try(
            stages,
            enemy,
            (_, level) => Arrivals.At(level),
            hands,
            int.Parse(Environment.GetEnvironmentVariable("ROUNDS") ?? "1", CultureInfo.InvariantCulture)
        );

    private static List<Trial> Try(
        Func<Call, IEnumerable<StageRule>> stages,
        Func<Call, StageRule, Side> enemy,
        Func<Call, int, List<Side>> teamsAt,
        Hand[] hands,
        int rounds
    )
    {
        using var blind = new BlindFights();
        var content = GameContent.Open(Figure.Installed);
        var server = LocalServer.Start(new() { Data = content, Seed = 1 }).Result;
        var session = server.Realm.Sessions.Open(new byte[16]);
        List<Trial> trials =
        [
            .. server
                .Realm.Act(session, c => stages(c).ToList())
                .Select(stage => new Trial(stage, hands.ToDictionary(hand => hand, hand => Fights(stage, hand)))),
        ];
        server.DisposeAsync().AsTask().Wait();
        return trials;

        List<Fight> Fights(StageRule stage, Hand hand)
        {
            blind.Ground.Hand = hand;
            return
            [
                .. Enumerable
                    .Range(0, rounds)
                    .SelectMany(round => server.Realm.Act(session, c => Round(c, stage, round)).Select(Fought)),
            ];
        }

        List<LevelInfo> Round(Call c, StageRule stage, int round)
        {
            var teams = teamsAt(c, LevelOnArrival(c.Rules, stage));
            return
            [
                .. teams.Select(
                    (own, team) =>
                    {
                        var level = Levels.Build(c, stage.Mode, stage.Map, own, enemy(c, stage));
                        level.randomSeed = round * teams.Count + team + 1;
                        return level;
                    }
                ),
            ];
        }

        Fight Fought(LevelInfo level, int team) => Play(blind.Ground, level) with { Team = team };
    }

    private static void Print(List<Trial> trials)
    {
        Figure.Print($"Walls among {trials.Count} stages", trials.Count(trial => trial.IsWall), 0);
        Print("Normal from 1-7 on", trials.FindAll(trial => trial.Stage.Chapter < 100 && !trial.IsLesson));
        Print("Hard", trials.FindAll(trial => trial.Stage.Chapter is > 100 and < 200));
        Print("Hell", trials.FindAll(trial => trial.Stage.Chapter > 200));
    }

    private static void Print(string what, List<Trial> trials)
    {
        Figure.PrintBetween($"{what}: % won without a skill", Of(Hand.None, fight => fight.Won), 0, 65);
        Figure.PrintBetween("  with three stars", Of(Hand.None, fight => fight.Unharmed), 0, 20);
        Figure.PrintBetween("  % won on Auto", Of(Hand.Auto, fight => fight.Won), 97, 100);
        Figure.PrintBetween("  with three stars", Of(Hand.Auto, fight => fight.Unharmed), 50, 65);
        Figure.PrintBetween(
            "  middle length, s",
            Figure.Median(trials.SelectMany(trial => trial.Fights[Hand.Auto]).Select(fight => (double)fight.Seconds).ToList()),
            45,
            70
        );
        Figure.PrintBetween("  % won by a hand that waits and breaks", Of(Hand.Attentive, fight => fight.Won), 97, 100);
        Figure.PrintBetween("  more three stars than on Auto", Gain(trials), 15, 50);
        var (led, others) = (trials.FindAll(trial => trial.Stage.Boss != ""), trials.FindAll(trial => trial.Stage.Boss == ""));
        if (others.Count > 0)
            Figure.PrintBetween("  the same against a general", Gain(led), Math.Max(15, Gain(others)), 50);

        double Of(Hand hand, Func<Fight, bool> counts) => trials.Average(trial => trial.Share(hand, counts));
    }

    /// <summary>By how much more often the hand that waits gets three stars than Auto, in per cent.</summary>
    private static double Gain(List<Trial> trials) =>
        trials.Average(trial =>
            trial.Share(Hand.Attentive, fight => fight.Unharmed) - trial.Share(Hand.Auto, fight => fight.Unharmed)
        );

    private static double Percent(List<Fight> fights, Func<Fight, bool> counts) => 100.0 * fights.Count(counts) / fights.Count;

    /// <summary>As the server takes a player's generals of that level to be.</summary>
    private static Side Team(Call c, string[] names, int level)
    {
        var own = Side.Army(c, level, names.Select(name => new Goods($"wujiang_{name}", 1)));
        foreach (var general in own.Fighters)
            general.skill.RemoveAll(skill => level < skillLevels[skill.name.First(char.IsDigit) - '0']);
        return own;
    }

    /// <summary>
    /// The first chapters ask for no level: there it is what one win at each earlier stage has brought, and what newcomers gain
    /// beside that from tasks, gifts and second tries.
    /// </summary>
    private static int LevelOnArrival(Rules rules, StageRule stage)
    {
        if (stage.Needs > 1)
            return stage.Needs;
        const double WithTheRest = 1.25;
        double exp = WithTheRest * rules.Stages.Normal.TakeWhile(earlier => earlier != stage).Sum(earlier => earlier.PlayerExp);
        int level = 1;
        while ((exp -= rules.Level(level).PlayerExp) >= 0)
            level++;
        return level;
    }

    public static Fight Play(ProvingGround ground, LevelInfo level)
    {
        var generals = level.playerWarrior.FindAll(fighter => WarriorData.IsWujiang(fighter.flag));
        double life = generals.Sum(general => general.data!.totalLife);
        double left = life;
        float leaderSeconds = 0;
        var summary = ground.Fight(level, NoteLife)!;
        return new(
            summary.isWin,
            summary.isWin && summary.alivePlayerCnt >= generals.Count,
            ground.Seconds,
            left / life,
            summary.playerInfo.Sum(general => general.killCnt),
            leaderSeconds
        );

        void NoteLife()
        {
            if (!ProvingGround.Level.IsGaming)
                return;
            left = ProvingGround.Level.GetUs(Soldier.CampType.Red).Where(unit => unit.IsWujiang).Sum(unit => (double)unit.Hp);
            if (
                ProvingGround
                    .Level.GetUs(Soldier.CampType.Black)
                    .Exists(unit => unit.IsWujiang && unit.Hp > 0 && unit.Hp < unit.TotalLife)
            )
                leaderSeconds += Clock.Delta;
        }
    }
}
