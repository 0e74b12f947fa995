using ProtoBuf;

namespace Banners.Server;

// The battle area saves under the tags 100 to 199.
public sealed partial class PlayerState
{
    [ProtoMember(17)]
    public PendingBattle? Battle;

    /// <summary>By mode.</summary>
    [ProtoMember(100)]
    public Dictionary<string, Run> Runs = [];
}

/// <summary>The fight that a player is in. It costs nothing until its end is reported.</summary>
[ProtoContract]
public sealed class PendingBattle : Extensible
{
    /// <summary>Name of the request that started it, and what it fights for.</summary>
    [ProtoMember(1)]
    public string Kind = "";

    [ProtoMember(2)]
    public string Target = "";

    [ProtoMember(3)]
    public long Started;

    [ProtoMember(4)]
    public List<string> Team = [];

    [ProtoMember(5)]
    public int Enemies;

    /// <summary>A told battle brings fighters of its own on both sides.</summary>
    [ProtoMember(6)]
    public int Story;

    [ProtoMember(7)]
    public BattleMode Mode;

    /// <summary>Full life of everybody on each side, by name.</summary>
    [ProtoMember(8)]
    public Dictionary<string, long> OwnLife = [];

    [ProtoMember(9)]
    public Dictionary<string, long> EnemyLife = [];
}
