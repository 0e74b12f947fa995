using Banners.Messages;

namespace Banners.Server;

/// <summary>A player at a stage of any mode: its fight, its sweeps and what a win pays. A mode says only what is its own.</summary>
/// <param name="c">The player.</param>
/// <param name="kind">Name of the request that starts the fight.</param>
/// <param name="stage">Its row.</param>
public sealed class StagePlay(Call c, string kind, StageRule stage)
{
    public const string SweepTicket = "item_xiaohao_saodangling";
    private const int MostSweeps = 50;

    /// <summary>What the mode asks for beside the level, such as the stage before.</summary>
    public required bool IsOpen { get; init; }

    /// <summary>Reported for each win or sweep.</summary>
    public required Deed[] Deeds { get; init; }

    /// <summary>A win takes one. They are the stage's own unless the mode counts by chapter.</summary>
    public Attempts Attempts { get; init; } = new(c, stage.Key, stage.Attempts);

    /// <summary>For a mode that remembers a team for each chapter.</summary>
    public string? TeamKey { get; init; }
    public bool SweepTakesTicket { get; init; } = true;
    public int StarsToSweep { get; init; } = 3;
    public double SoulChance { get; init; } = 1;

    /// <summary>A list that an event adds to the stage's own.</summary>
    public string EventDrops { get; init; } = "";

    /// <summary>2 on bonus days.</summary>
    public int ItemFactor { get; init; } = 1;
    public int SoulFactor { get; init; } = 1;

    private bool MayEnter => IsOpen && c.Player.Level >= stage.Needs;

    public LevelInfo Start(List<string> generals, List<string> wiseSkills, Side enemy)
    {
        Call.Require(MayEnter, GameError.Locked);
        Call.Require(Attempts.Left > 0, GameError.NoAttempts);
        Call.Require(c.StaminaNow() >= stage.Stamina, GameError.NoStamina);
        var own = Side.Of(c, c.RequireTeam(generals, wiseSkills));
        return c.StartBattle(
            new(kind, stage.Key, stage.Mode, stage.Map, own, enemy)
            {
                Story = c.Progress(stage) == null ? stage.Story : 0,
                TeamKey = TeamKey ?? kind,
            }
        );
    }

    public VelkBattleEndResp End(BattleReport report)
    {
        var outcome = c.EndBattle(kind, report with { Target = stage.Key });
        return outcome is { Won: true } && Attempts.Use(1, new Goods(Purse.Stamina, stage.Stamina))
            ? Win(outcome.Battle.Team, outcome.Stars, 1, name => outcome.KillsOf(name))
            : Loss();
    }

    /// <summary>Wins a stage again without showing it; only one that has been won with enough stars.</summary>
    public VelkBattleEndResp Sweep(int times, Team team)
    {
        Goods[] price = [new Goods(Purse.Stamina, stage.Stamina) * times, new(SweepTicket, SweepTakesTicket ? times : 0)];
        bool swept = MayEnter && times <= MostSweeps && c.Progress(stage)?.Stars >= StarsToSweep && Attempts.Use(times, price);
        return swept ? Win(team.Generals, c.Progress(stage)!.Stars, times, _ => null) : Loss();
    }

    private VelkBattleEndResp Loss() => new() { needPower = stage.Stamina, leaveCount = Attempts.Left };

    private VelkBattleEndResp Win(List<string> team, int stars, int times, Func<string, int?> kills)
    {
        var drops = Drops(times);
        var progress = c.Player.Campaign.Stages[stage.Key] = c.Progress(stage) ?? new();
        progress.Stars = Math.Max(progress.Stars, stars);
        foreach (var deed in Deeds)
            c.Did(deed, times);

        var result = new VelkBattleEndResp
        {
            isWin = true,
            star = stars,
            count = times,
            moneyAdd = stage.Silver * times,
            playerExpAdd = c.ExpFor(stage.PlayerExp * times),
            playerOldLevel = c.Player.Level,
            oldPlayerExpRate = c.ExpRate(),
            items = drops.ConvertAll(goods => goods.Drop),
            needPower = stage.Stamina,
            leaveCount = Attempts.Left,
        };
        c.Give(Purse.PlayerExp, result.playerExpAdd);
        c.Give(Purse.Silver, result.moneyAdd);
        foreach (var general in team.Select(c.Player.General).OfType<GeneralState>())
            result.wuJiangs.Add(c.Reward(general, stage.GeneralExp * times, kills(general.Name)));
        c.Give(drops);
        result.playerNewLevel = c.Player.Level;
        result.newPlayerExpRate = c.ExpRate();
        return result;
    }

    private List<Goods> Drops(int times)
    {
        List<Goods> drops = c.Progress(stage) == null ? [.. stage.FirstWin] : [];
        for (int i = 0; i < times; i++)
        {
            drops.AddRange(
                c.Roll(stage.Drops).Select(goods => goods * (goods.Name.StartsWith(Purse.Souls) ? SoulFactor : ItemFactor))
            );
            drops.AddRange(c.Roll(EventDrops));
            if (stage.Soul != "" && c.Random.NextDouble() < SoulChance)
                drops.Add(new(Purse.Souls + stage.Soul, SoulFactor));
        }
        return Goods.Sum(drops);
    }
}

/// <summary>What the modes tell the client alike.</summary>
public static class StageRecords
{
    /// <summary>Null until the stage has been won.</summary>
    public static StageState? Progress(this Call c, StageRule stage) => c.Player.Campaign.Stages.GetValueOrDefault(stage.Key);

    /// <summary>Everything that can fall there.</summary>
    public static List<string> DropsOf(this Call c, StageRule stage) =>
        [.. c.Rules.Drops(stage.Drops).Select(drop => drop.Item).Union(stage.Soul == "" ? [] : [Purse.Souls + stage.Soul])];

    /// <summary>Gives a general the experience and the kills of a fight, and answers his row in its end window.</summary>
    /// <param name="kills">Null where none are counted.</param>
    public static VelkBattleEndWuJiang Reward(this Call c, GeneralState general, int exp, int? kills)
    {
        int oldLevel = general.Level;
        float oldExpRate = c.ExpRate(general);
        c.GainExp(general, exp);
        Cap.Add(ref general.Kills, kills ?? 0);
        return new()
        {
            name = general.Name,
            oldLevel = oldLevel,
            oldExpRate = oldExpRate,
            newLevel = general.Level,
            newExpRate = c.ExpRate(general),
            expAdd = exp,
            star = general.Star,
            breakLevel = general.BreakLevel,
            addNum = kills ?? -1,
            killNum = general.Kills,
            killLevel = general.KillRank,
            isAwake = general.Awakening > 0,
        };
    }

    /// <summary>A fight's result with everything of the player that the request has changed.</summary>
    public static VelkBattleEndRespExt BattleEnd(this Call c, VelkBattleEndResp result) =>
        new()
        {
            resp = result,
            playerInfo = c.PlayerInfo(),
            formation = c.Formation(),
            wuJiangDetails = c.ChangedDetails(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
}
