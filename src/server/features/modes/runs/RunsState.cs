using ProtoBuf;

namespace Banners.Server;

// Tower, endless siege, gates, maze and trigrams save under the tags 800 to 829.
public sealed partial class PlayerState
{
    /// <summary>The last day on which the tower may be swept.</summary>
    [ProtoMember(800)]
    public int TowerPassedUntil;

    /// <summary>The most cities that one siege has taken.</summary>
    [ProtoMember(801)]
    public int MostCities;

    /// <summary>By their number; only those that have been trained.</summary>
    [ProtoMember(802)]
    public Dictionary<int, Trigram> Trigrams = [];
}

[ProtoContract]
public sealed class Trigram : Extensible
{
    [ProtoMember(1)]
    public int Level;

    [ProtoMember(2)]
    public int Exp;
}

/// <summary>Who holds the floors of one player's tower.</summary>
[ProtoContract]
public sealed class TowerGuards : Extensible
{
    /// <summary>On which they were drawn.</summary>
    [ProtoMember(1)]
    public int Day;

    [ProtoMember(2)]
    public List<Guard> Floors = [];
}

/// <summary>How far one player has come in the maze.</summary>
[ProtoContract]
public sealed class Maze : Extensible
{
    /// <summary>The conditions are those of this day.</summary>
    [ProtoMember(1)]
    public int Day;

    /// <summary>Those that he has reached.</summary>
    [ProtoMember(2)]
    public List<MazeLayer> Layers = [];
}

[ProtoContract]
public sealed class MazeLayer : Extensible
{
    [ProtoMember(1)]
    public List<MazeGate> Gates = [];

    [ProtoMember(2)]
    public bool Passed;

    [ProtoMember(3)]
    public bool ChestTaken;
}

[ProtoContract]
public sealed class MazeGate : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public Guard Guard = new();

    /// <summary>In a passed layer: won or swept today.</summary>
    [ProtoMember(2)]
    public bool Passed;

    [ProtoMember(3)]
    public List<MazeCondition> Conditions = [];
}
