using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    /// <summary>His teams for the legion war. They keep their roads from round to round.</summary>
    [ProtoMember(950)]
    public List<WarPosting> WarPostings = [];
}

/// <summary>A team, and the road on which it is to march.</summary>
[ProtoContract]
public sealed class WarPosting : Extensible
{
    public const int Roads = 3;

    /// <summary>From 1 for the top one.</summary>
    [ProtoMember(1)]
    public int Road;

    [ProtoMember(2, IsRequired = true)]
    public Team Team = new();
}

/// <summary>How far a zone's legion war has come in its season.</summary>
[ProtoContract]
public sealed class WarBook : Extensible
{
    /// <summary>The day that it has been played up to; 0 before anybody has looked.</summary>
    [ProtoMember(1)]
    public int Day;

    /// <summary>The legions of this round.</summary>
    [ProtoMember(2)]
    public List<int> Registered = [];

    /// <summary>When they are paired; 0 until somebody waits for it.</summary>
    [ProtoMember(3)]
    public long MatchDue;

    [ProtoMember(4)]
    public bool IsMatched;

    [ProtoMember(5)]
    public List<WarMatch> Matches = [];

    /// <summary>Of the season's finished rounds.</summary>
    [ProtoMember(6)]
    public List<WarResult> Results = [];

    /// <summary>The zone's first day, by which its rounds are counted; 0 in older saves.</summary>
    [ProtoMember(7)]
    public int FirstDay;

    public void BeginRound()
    {
        Registered = [];
        Matches = [];
        MatchDue = 0;
        IsMatched = false;
    }

    public int Wins(int legion) => Results.Count(result => result.Legion == legion && result.Won);

    public WarMatch? MatchOf(int legion) => Matches.Find(match => match.Armies.Exists(army => army.Legion == legion));
}

[ProtoContract]
public sealed class WarResult : Extensible
{
    /// <summary>Within the season, from 1.</summary>
    [ProtoMember(1)]
    public int Round;

    [ProtoMember(2)]
    public int Legion;

    [ProtoMember(3)]
    public bool Won;

    /// <summary>0 when there was none.</summary>
    [ProtoMember(4)]
    public int Enemy;

    [ProtoMember(5)]
    public string EnemyName = "";

    /// <summary>The players who had a team in it.</summary>
    [ProtoMember(6)]
    public List<string> Veterans = [];
}

/// <summary>Two legions in one round, or the one that was left over.</summary>
[ProtoContract]
public sealed class WarMatch : Extensible
{
    /// <summary>The stronger first.</summary>
    [ProtoMember(1)]
    public List<WarArmy> Armies = [];

    /// <summary>The earliest first.</summary>
    [ProtoMember(2)]
    public List<WarFight> Fights = [];

    /// <summary>The players who have seen its map.</summary>
    [ProtoMember(3)]
    public List<string> Onlookers = [];

    /// <summary>Its teams stand in the field. Among themselves rivals are spared that.</summary>
    [ProtoMember(4)]
    public bool IsMustered;

    public WarArmy Of(int legion) => Armies.First(army => army.Legion == legion);

    public WarArmy? Against(int legion) => Armies.Find(army => army.Legion != legion);
}

/// <summary>A legion as it went to war. Its teams stay for the round, whoever leaves meanwhile.</summary>
[ProtoContract]
public sealed class WarArmy : Extensible
{
    [ProtoMember(1)]
    public int Legion;

    [ProtoMember(2)]
    public string Name = "";

    [ProtoMember(3)]
    public string Flag = "";

    [ProtoMember(4)]
    public int Level;

    [ProtoMember(5)]
    public long Power;

    [ProtoMember(6)]
    public int Score;

    /// <summary>In the order in which the enemy meets them.</summary>
    [ProtoMember(7)]
    public List<WarTeam> Teams = [];

    public WarTeam? Team(string owner, string name) => Teams.Find(team => team.Owner == owner && team.Name == name);

    /// <summary>What the enemy calls a team: its own name would give away the first general of a hidden one.</summary>
    public string AliasOf(WarTeam team) => $"{Teams.FindAll(other => other.Owner == team.Owner).IndexOf(team) + 1}";

    public WarTeam? TeamCalled(string owner, string alias) => Teams.Find(team => team.Owner == owner && AliasOf(team) == alias);

    public List<WarTeam> Defending(int road) => Teams.FindAll(team => team.Road == road && team.Defenders.Stand);

    public int KillsOf(string owner) => Teams.Where(team => team.Owner == owner).Sum(team => team.Kills);
}

/// <summary>A team in the field. It has two lives: what it suffers attacking doesn't weaken its defence.</summary>
[ProtoContract]
public sealed class WarTeam : Extensible
{
    [ProtoMember(1)]
    public string Owner = "";

    [ProtoMember(2)]
    public int Road;

    [ProtoMember(3)]
    public List<string> WiseSkills = [];

    /// <summary>As it was mustered. It decides the fights that nobody watches, whenever they are worked out.</summary>
    [ProtoMember(4)]
    public int Power;

    [ProtoMember(5, IsRequired = true)]
    public WarTroop Attackers = new();

    [ProtoMember(6, IsRequired = true)]
    public WarTroop Defenders = new();

    /// <summary>Generals, in both of its lives.</summary>
    [ProtoMember(7)]
    public int Kills;

    [ProtoMember(8)]
    public bool IsHidden;

    /// <summary>When a rival's team makes its one attack; 0 after it, and for a player's.</summary>
    [ProtoMember(9)]
    public long Marches;

    /// <summary>Who last began a fight against it that has not ended.</summary>
    [ProtoMember(10)]
    public string HeldBy = "";

    [ProtoMember(11)]
    public long HeldUntil;

    public string Name => Attackers.Generals[0].Name;
}

/// <summary>What is left of five generals.</summary>
[ProtoContract]
public sealed class WarTroop : Extensible
{
    [ProtoMember(1)]
    public List<WarGeneral> Generals = [];

    public int Living => Generals.Count(general => !general.IsDead);
    public bool Stand => Living > 0;

    /// <summary>From 0 to 1.</summary>
    public double Life => Generals.Average(general => 1 - general.Lost);

    public static WarTroop Of(Team team) => new() { Generals = team.Generals.ConvertAll(name => new WarGeneral { Name = name }) };

    public WarTroop Copy() => Serializer.DeepClone(this);
}

[ProtoContract]
public sealed class WarGeneral : Extensible
{
    [ProtoMember(1)]
    public string Name = "";

    /// <summary>A share of his life, so that a wound stays what it was when he grows.</summary>
    [ProtoMember(2)]
    public double Lost;

    [ProtoMember(3)]
    public float Rage;

    public bool IsDead => Lost >= 1;
}

[ProtoContract]
public sealed class WarFight : Extensible
{
    [ProtoMember(1)]
    public long Moment;

    [ProtoMember(2)]
    public int Road;

    /// <summary>That attacked.</summary>
    [ProtoMember(3)]
    public int Legion;

    [ProtoMember(4)]
    public bool AttackerWon;

    [ProtoMember(5)]
    public string Attacker = "";

    [ProtoMember(6)]
    public string Defender = "";

    /// <summary>As the fight has left them.</summary>
    [ProtoMember(7, IsRequired = true)]
    public WarTroop Attackers = new();

    [ProtoMember(8, IsRequired = true)]
    public WarTroop Defenders = new();
}
