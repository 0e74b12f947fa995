using ProtoBuf;

namespace Banners.Server;

/// <summary>A row of fights that remembers the dead, the wounds and the rage of both sides. It lasts over the turn of the day.</summary>
[ProtoContract]
public sealed class Run : Extensible
{
    /// <summary>Fights won so far.</summary>
    [ProtoMember(1)]
    public int Position;

    /// <summary>Set by the mode when it takes the day's attempt.</summary>
    [ProtoMember(2)]
    public bool Started;

    [ProtoMember(3)]
    public Dictionary<string, Wound> Own = [];

    /// <summary>Of those who stand at the present position.</summary>
    [ProtoMember(4)]
    public Dictionary<string, Wound> Enemy = [];

    /// <summary>The player has been told so. A general who grows up afterwards waits for the next run.</summary>
    [ProtoMember(5)]
    public bool Ended;

    /// <summary>The player's run in a mode; one that has not started at first.</summary>
    public static Run Of(Call c, string mode) => c.Player.Runs.GetValueOrDefault(mode) ?? Restart(c, mode);

    public static Run Restart(Call c, string mode) => c.Player.Runs[mode] = new();

    /// <summary>The player's own.</summary>
    public IEnumerable<string> Dead => Own.Keys.Where(HasLost);

    public bool HasLost(string general) => Own.GetValueOrDefault(general) is { Dead: true };

    public bool HasSlain(string enemy) => Enemy.GetValueOrDefault(enemy) is { Dead: true };

    /// <summary>A run's first step takes an attempt; false when there is none.</summary>
    public bool Begin(Attempts attempts) => Started = Started || attempts.Use();

    public bool CanFight(GeneralState general, int leastLevel) => general.Level >= leastLevel && !HasLost(general.Name);

    /// <summary>The team that a request names, without those who cannot fight. Somebody must be left.</summary>
    public Team RequireLiving(Call c, List<string> generals, List<string> wiseSkills, int leastLevel)
    {
        var team = c.RequireTeam(generals, wiseSkills);
        team.Generals.RemoveAll(name => !CanFight(c.Player.General(name)!, leastLevel));
        Call.Require(team.Generals.Count > 0, GameError.CannotUse);
        return team;
    }

    public bool CanFight(Call c, Team team, int leastLevel) =>
        team.Generals.TrueForAll(name => CanFight(c.Player.General(name)!, leastLevel));

    public bool IsOver(Call c, int leastLevel) => !c.Player.Generals.Exists(general => CanFight(general, leastLevel));

    /// <summary>Keeps what a fight has left; a win leads on to fresh enemies.</summary>
    /// <param name="outcome">Of the fight at the present position.</param>
    /// <param name="lifeReturns">Only the dead are remembered.</param>
    public void Record(BattleOutcome outcome, bool lifeReturns = false)
    {
        foreach (var wound in outcome.Own.Where(wound => wound.Dead || !lifeReturns))
            Own[wound.Name] = wound;
        foreach (var wound in outcome.Enemy.Where(wound => wound.Dead || !lifeReturns))
            Enemy[wound.Name] = wound;
        if (outcome.Won)
        {
            Position++;
            Enemy.Clear();
        }
        else if (outcome.Battle.EnemyLife.Keys.All(HasSlain))
            LeaveOneStanding(outcome.Battle, lifeReturns);
    }

    /// <summary>Both sides have fallen together. Somebody must hold the place, or it could never be won.</summary>
    private void LeaveOneStanding(PendingBattle battle, bool lifeReturns)
    {
        var (name, life) = battle.EnemyLife.First();
        Enemy[name] = new() { Name = name, LifeLost = lifeReturns ? 0 : life - 1 };
    }
}

/// <summary>How a fight has left one fighter.</summary>
[ProtoContract]
public sealed class Wound : Extensible
{
    [ProtoMember(1)]
    public string Name = "";

    /// <summary>Against his full life.</summary>
    [ProtoMember(2)]
    public long LifeLost;

    [ProtoMember(3)]
    public float Rage;

    [ProtoMember(4)]
    public bool Dead;

    /// <summary>In the fight that left it; 0 where no window shows what is left.</summary>
    [ProtoMember(5)]
    public long FullLife;
}
