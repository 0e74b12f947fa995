using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;

namespace Banners.Bench;

/// <summary>
/// Whether any stage of the campaign is a wall or a gift. Several teams fight each of them for real: as strong as the server takes
/// a player to be who has just come there, and with half their life and attack. STAGES names a beginning of keys, such as PVE_07,
/// and prints a line for each of those: what is needed to set their columns life and attack.
/// </summary>
internal static class StageFigures
{
    private const double FarBelow = 0.5;

    /// <summary>Four fights can't tell a stage that is won every fourth time from one that is won every second time.</summary>
    private const int RoundsToBeSure = 4;

    /// <summary>The first is the one that the story gives, in the order in which it joins.</summary>
    public static readonly string[][] LineUps =
    [
        ["zhaoyun", "wangyi", "weiyan", "zhangfei", "sunshangxiang"],
        ["xiahoudun", "huangyueying", "guojia", "dianwei", "zhangliao"],
        ["sunce", "zhouyu", "caiwenji", "sunjian", "diaochan"],
        ["zhaoyun", "sunshangxiang", "xiaoqiao", "zhangfei", "jiangwei"],
    ];

    /// <summary>How many march in the first stages, for a player who fields few more than the guide tells him to.</summary>
    private static readonly int[] earlyTeamSizes = [2, 2, 2, 2, 3, 3, 3, 3, 3, 3, 4, 4, 4, 4, 4, 4];

    /// <summary>From which level an ordinary general has his first, second and third skill.</summary>
    private static readonly int[] skillLevels = [1, 10, 25];

    /// <param name="LeaderSeconds">How long an enemy's general has stood, once he was wounded.</param>
    public sealed record Fight(bool Won, bool Unharmed, float Seconds, double LifeLeft, int Kills, float LeaderSeconds);

    private sealed record Trial(StageRule Stage, List<Fight> AtPar, List<Fight> Below)
    {
        public bool IsNormal => Stage.Chapter < 100;
        public bool IsWall => AtPar.Count(fight => fight.Won) * 2 <= AtPar.Count;

        /// <summary>The first three teach, and Zhao Yun must be able to win them alone.</summary>
        public bool IsLesson => Stage is { Chapter: 1, Number: <= 3 };
        public bool IsGift => !IsLesson && Below.Count(fight => fight.Won) * 2 >= Below.Count;

        public override string ToString() =>
            $"{Stage.Key}\twon {AtPar.Count(fight => fight.Won)} of {AtPar.Count}\tthree stars {AtPar.Count(fight => fight.Unharmed)}"
            + $"\tseconds {AtPar.Average(fight => fight.Seconds):0.0}\tlife left {AtPar.Average(fight => fight.LifeLeft):0.00}"
            + $"\twon from below {Below.Count(fight => fight.Won)}"
            + (Stage.Boss == "" ? "" : $"\t{Stage.Boss} stands {AtPar.Average(fight => fight.LeaderSeconds):0.0} s");
    }

    public static void Run()
    {
        string? only = Environment.GetEnvironmentVariable("STAGES");
        var trials = Try(
            rules => rules.Stages.Chapters.SelectMany(chapter => chapter.Stages).Where(stage => stage.Key.StartsWith(only ?? "")),
            Side.Army
        );
        foreach (var trial in trials.Where(trial => only != null || trial.IsWall || trial.IsGift))
            Console.WriteLine(trial);
        if (only == null)
            Print(trials);
    }

    /// <summary>The same for the conquest: each army and each general once, against teams of the barrier's own level.</summary>
    public static void RunBarriers()
    {
        var trials = Try(
            rules =>
                rules
                    .Data["srv_barrier"]
                    .Rows.DistinctBy(row => row["boss"] == "" ? row["army"] : row["boss"])
                    .Select(row => StageRule.Read(rules.Data, row) with { Needs = row.Int("level") }),
            BarrierFeature.Enemy
        );
        trials.ForEach(Console.WriteLine);
        Figure.Print($"Walls among {trials.Count} barriers", trials.Count(trial => trial.IsWall), 0);
        Figure.Print("  gifts", trials.Count(trial => trial.IsGift), 0);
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
                .Select(i => (Stage: stages[i * stages.Count / count], Team: LineUps[i % LineUps.Length]))
                .Select(fight => server.Realm.Act(session, c => Level(c, fight.Stage, fight.Team, 1, Side.Army(c, fight.Stage)))),
        ];
        server.DisposeAsync().AsTask().Wait();
        return levels;
    }

    private static List<Trial> Try(Func<Rules, IEnumerable<StageRule>> stages, Func<Call, StageRule, Side> enemy)
    {
        using var blind = new BlindFights();
        var content = GameContent.Open(Figure.Installed);
        var server = LocalServer.Start(new() { Data = content, Seed = 1 }).Result;
        var session = server.Realm.Sessions.Open(new byte[16]);
        List<Trial> trials = [.. stages(server.Realm.Rules).Select(Judge)];
        server.DisposeAsync().AsTask().Wait();
        return trials;

        Trial Judge(StageRule stage)
        {
            var trial = new Trial(stage, Fights(stage, 1), Fights(stage, FarBelow));
            bool isDoubtful = trial.IsWall || trial.IsGift;
            for (int round = 1; isDoubtful && round < RoundsToBeSure; round++)
            {
                trial.AtPar.AddRange(Fights(stage, 1));
                trial.Below.AddRange(Fights(stage, FarBelow));
            }
            return trial;
        }

        List<Fight> Fights(StageRule stage, double strength) =>
            [
                .. LineUps.Select(team =>
                    Play(blind.Ground, server.Realm.Act(session, c => Level(c, stage, team, strength, enemy(c, stage))))
                ),
            ];
    }

    private static void Print(List<Trial> trials)
    {
        var normal = trials.Where(trial => trial.IsNormal).SelectMany(trial => trial.AtPar).ToList();
        var elite = trials.Where(trial => !trial.IsNormal).SelectMany(trial => trial.AtPar).ToList();
        Figure.Print($"Walls among {trials.Count} stages", trials.Count(trial => trial.IsWall), 0);
        Figure.Print("  gifts", trials.Count(trial => trial.IsGift), 0);
        Figure.PrintBetween("  normal: % won on arrival", Percent(normal, fight => fight.Won), 97, 100);
        Figure.PrintBetween("    with three stars", Percent(normal, fight => fight.Unharmed), 70, 100);
        Figure.PrintBetween("    middle length, s", Figure.Median(normal.ConvertAll(fight => (double)fight.Seconds)), 45, 70);
        Figure.PrintBetween("  hard and hell: % won on arrival", Percent(elite, fight => fight.Won), 85, 100);
        Figure.PrintBetween("    with three stars", Percent(elite, fight => fight.Unharmed), 10, 60);
        Figure.PrintBetween(
            "  % won at half strength",
            Percent([.. trials.Where(trial => !trial.IsLesson).SelectMany(trial => trial.Below)], fight => fight.Won),
            0,
            5
        );
    }

    private static double Percent(List<Fight> fights, Func<Fight, bool> counts) => 100.0 * fights.Count(counts) / fights.Count;

    private static LevelInfo Level(Call c, StageRule stage, string[] team, double strength, Side enemy)
    {
        int place = c.Rules.Stages.Normal.IndexOf(stage);
        int size = place >= 0 && place < earlyTeamSizes.Length ? earlyTeamSizes[place] : team.Length;
        int level = LevelOnArrival(c.Rules, stage);
        return Levels.Build(c, stage.Mode, stage.Map, Team(c, team[..size], level, strength), enemy);
    }

    /// <summary>As the server takes a player's generals of that level to be.</summary>
    public static Side Team(Call c, string[] names, int level, double strength)
    {
        var own = Side.Army(c, level, names.Select(name => new Goods($"wujiang_{name}", 1)));
        foreach (var general in own.Fighters)
            general.skill.RemoveAll(skill => level < skillLevels[skill.name.First(char.IsDigit) - '0']);
        return own.Scale(strength, strength);
    }

    /// <summary>The first chapters ask for no level: there it is what one win at each earlier stage has brought.</summary>
    private static int LevelOnArrival(Rules rules, StageRule stage)
    {
        if (stage.Needs > 1)
            return stage.Needs;
        int exp = rules.Stages.Normal.TakeWhile(earlier => earlier != stage).Sum(earlier => earlier.PlayerExp);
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
