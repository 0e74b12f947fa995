using ProtoBuf;

namespace Banners.Server;

public sealed partial class PlayerState
{
    [ProtoMember(550, IsRequired = true)]
    public ExploreState Explore = new();
}

[ProtoContract]
public sealed class ExploreState : Extensible
{
    /// <summary>Among the normal chapters, from 0.</summary>
    [ProtoMember(1)]
    public int ChapterIndex;

    /// <summary>Under way, or over and not yet collected.</summary>
    [ProtoMember(2)]
    public Trip? Trip;

    [ProtoMember(3)]
    public long FreeVisitAt;

    [ProtoMember(4)]
    public bool HasVisited;
}

/// <summary>All that happens on a trip is drawn when it begins.</summary>
[ProtoContract]
public sealed class Trip : Extensible
{
    [ProtoMember(1)]
    public int Grade;

    [ProtoMember(2)]
    public long End;

    [ProtoMember(3)]
    public List<Traveller> Party = [];
}

[ProtoContract]
public sealed class Traveller : Extensible
{
    [ProtoMember(1)]
    public string General = "";

    [ProtoMember(2)]
    public List<Encounter> Encounters = [];
}

[ProtoContract]
public sealed class Encounter : Extensible
{
    /// <summary>After the departure.</summary>
    [ProtoMember(1)]
    public int Seconds;

    /// <summary>Place among the cities, from 0: its name changes with the language.</summary>
    [ProtoMember(2)]
    public int City;

    /// <summary>Key of table exploreevent.</summary>
    [ProtoMember(3)]
    public int Tale;

    [ProtoMember(4)]
    public int Ending;

    [ProtoMember(5)]
    public string Find = "";

    [ProtoMember(6)]
    public int Count;
}
