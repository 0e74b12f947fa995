using ProtoBuf;

namespace Banners.Server;

// The conquest area saves under the tags 1000 to 1099.
public sealed partial class PlayerState
{
    [ProtoMember(1000, IsRequired = true)]
    public ConquestState Conquest = new();

    [ProtoMember(1001, IsRequired = true)]
    public PatrolState Patrol = new();
}

[ProtoContract]
public sealed class ConquestState : Extensible
{
    /// <summary>Barriers won. They form one chain through all states and difficulties, so this tells all that is taken.</summary>
    [ProtoMember(1)]
    public int Wins;

    /// <summary>The states that he holds.</summary>
    [ProtoMember(2)]
    public Dictionary<int, ProvinceState> Provinces = [];

    /// <summary>By city.</summary>
    [ProtoMember(3)]
    public Dictionary<int, string> Governors = [];

    /// <summary>Only of generals who have been promoted.</summary>
    [ProtoMember(4)]
    public Dictionary<string, int> Titles = [];

    /// <summary>Pass awards taken, as difficulty, state and city.</summary>
    [ProtoMember(5)]
    public HashSet<string> Awards = [];

    public int TitleOf(string general) => Titles.GetValueOrDefault(general, 1);
}

/// <summary>Prosperity and pool are kept in parts of which an hour has one for each millisecond: no time is rounded away.</summary>
[ProtoContract]
public sealed class ProvinceState : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public int Level = 1;

    [ProtoMember(2)]
    public long Prosperity;

    [ProtoMember(3)]
    public long Pool;

    /// <summary>The moment up to which both have grown.</summary>
    [ProtoMember(4)]
    public long Settled;

    [ProtoMember(5)]
    public bool Celebrated;
}

[ProtoContract]
public sealed class PatrolState : Extensible
{
    /// <summary>The state that the patrol reached last.</summary>
    [ProtoMember(1, IsRequired = true)]
    public int From = 1;

    /// <summary>0 while it is at home.</summary>
    [ProtoMember(2)]
    public int To;

    [ProtoMember(3)]
    public long Arrives;

    [ProtoMember(4)]
    public List<RoadsideEvent> Events = [];

    /// <summary>0 until he has looked for the first time.</summary>
    [ProtoMember(5)]
    public long NextEvent;

    /// <summary>What is left of this round of questions.</summary>
    [ProtoMember(6, IsPacked = true)]
    public List<int> Questions = [];
}

/// <summary>A box, or a question that one of the player's generals asks.</summary>
[ProtoContract]
public sealed class RoadsideEvent : Extensible
{
    [ProtoMember(1)]
    public int Place;

    /// <summary>0 for a box.</summary>
    [ProtoMember(2)]
    public int Question;

    [ProtoMember(3)]
    public string Asker = "";
}
