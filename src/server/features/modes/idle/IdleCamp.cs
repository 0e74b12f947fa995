using Banners.Messages;
using ProtoBuf;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

public sealed partial class PlayerState
{
    /// <summary>By mode, from his first visit on.</summary>
    [ProtoMember(862)]
    public Dictionary<string, IdleState> Idle = [];
}

[ProtoContract]
public sealed class IdleState : Extensible
{
    [ProtoMember(1)]
    public int Silver;

    /// <summary>Up to this moment the stage's yield has been added.</summary>
    [ProtoMember(2)]
    public long Counted;

    [ProtoMember(3)]
    public int Stage;

    /// <summary>Of the lent generals; 1 for whoever is missing.</summary>
    [ProtoMember(4)]
    public Dictionary<string, int> Levels = [];

    /// <summary>Life that the stage's boss has lost, and on which day.</summary>
    [ProtoMember(5)]
    public long BossWound;

    [ProtoMember(6)]
    public int WoundDay;
}

/// <summary>
/// A player in one of the two idle modes: three lent generals, a purse that fills by itself, and a row of stages. Nothing of it
/// leaves the mode.
/// </summary>
public sealed class IdleCamp
{
    /// <summary>The price of a step that would lead beyond the last level; no purse holds as much.</summary>
    private const int Unaffordable = Cap.Most;

    private static readonly int[] steps = [1, 10, 100];

    private readonly Call _call;
    private readonly string _mode;

    /// <param name="mode">Its row in the tables srv_unlock and srv_ranking.</param>
    /// <exception cref="GameError">It is not open yet.</exception>
    public IdleCamp(Call c, string mode)
    {
        Call.Require(c.IsUnlocked(mode), GameError.Locked);
        _call = c;
        _mode = mode;
        State = c.Player.Idle.GetValueOrDefault(mode) ?? Found();
        CollectYield();
    }

    public IdleState State { get; }

    public Table.Row Stage => Stages[$"{State.Stage}"];

    public int EnemyLevel => Stage.Int("level");

    public int Prize => State.Stage * Rules.Whole("idlePrize");

    public List<string> Generals => [.. Rules.Data["srv_idlegeneral"].Rows.Select(row => row.Key)];

    private Rules Rules => _call.Rules;

    private Table Stages => Rules.Data["srv_idlestage"];

    private IdleState Found()
    {
        Ranking.Of(_call, _mode).Achieve(1);
        return _call.Player.Idle[_mode] = new()
        {
            Silver = Rules.Whole("idleFirstSilver"),
            Counted = _call.Now,
            Stage = 1,
        };
    }

    private void CollectYield()
    {
        long beat = Rules.Whole("idleSeconds") * 1000L;
        long beats = Math.Max(0, _call.Now - State.Counted) / beat;
        State.Counted += beats * beat;
        Earn(State.Stage * Math.Min(beats, Rules.Whole("idleHours") * Hour / beat));
    }

    public void Earn(long silver) => State.Silver = (int)Math.Min(Unaffordable - 1, State.Silver + silver);

    /// <summary>The last stage repeats.</summary>
    public void Advance()
    {
        State.Stage = Math.Min(State.Stage + 1, Stages.Rows.Count());
        State.BossWound = 0;
        Ranking.Of(_call, _mode).Achieve(State.Stage);
    }

    // ---- the generals ----

    private int LevelOf(string general) => State.Levels.GetValueOrDefault(general, 1);

    private int Price(string general, int levels) =>
        LevelOf(general) + levels > Rules.Whole("idleLastLevel")
            ? Unaffordable
            : Rules.Whole("idleLevelPrice") * Enumerable.Range(LevelOf(general), levels).Sum();

    /// <summary>Does nothing for a stranger, an unknown step, or too little silver.</summary>
    /// <param name="step">1 for one level, 2 for ten, 3 for a hundred.</param>
    public void Raise(string general, int step)
    {
        if (!Generals.Contains(general) || step < 1 || step > steps.Length)
            return;
        int levels = steps[step - 1];
        int price = Price(general, levels);
        if (price > State.Silver)
            return;
        State.Silver -= price;
        State.Levels[general] = LevelOf(general) + levels;
    }

    public Side Own() =>
        new() { Waves = [Generals.ConvertAll(name => Rules.Fighters.Bare(name, LevelOf(name)))], Level = Generals.Max(LevelOf) };

    /// <summary>They have nothing but their level, like the lent generals.</summary>
    public Side Enemies(params IEnumerable<List<Goods>> waves)
    {
        var kinds = waves
            .SelectMany(wave => wave)
            .DistinctBy(units => units.Name)
            .ToDictionary(units => units.Name, units => Rules.Fighters.Bare(units.Name, EnemyLevel));
        return new() { Waves = [.. waves.Select(wave => wave.SelectMany(Many).ToList())], Level = EnemyLevel };

        IEnumerable<WarriorData> Many(Goods units) => Enumerable.Repeat(kinds[units.Name], (int)units.Count);
    }

    // ---- what the client is told ----

    /// <summary>The two modes have a record each for it, with the same fields.</summary>
    public List<T> Cards<T>() =>
        Generals.ConvertAll(name =>
        {
            var stats = Rules.Fighters.Bare(name, LevelOf(name)).data;
            var card = new GuajiwujiangInfo
            {
                nickName = name,
                Lv = LevelOf(name),
                ATK = stats.normalDamage + stats.magicDamage,
                HP = Cap.Int(stats.totalLife),
                level1 = Price(name, steps[0]),
                level10 = Price(name, steps[1]),
                level100 = Price(name, steps[2]),
            };
            return Serializer.ChangeType<GuajiwujiangInfo, T>(card);
        });

    public Standings Standings() => Ranking.Of(_call, _mode).Standings();

    /// <summary>In either mode's record.</summary>
    public List<T> Best<T>(Standings standings) =>
        standings
            .Top(Rules.Whole("idleRanks"))
            .ConvertAll(standing => new GuajiPlayersInfo
            {
                rank = standing.Rank,
                nickName = _call.Other(standing.PlayerId)!.Player.NickName,
                Guanqia = Cap.Int(standing.Value),
                PlayerID = standing.PlayerId,
            })
            .ConvertAll(Serializer.ChangeType<GuajiPlayersInfo, T>);
}
