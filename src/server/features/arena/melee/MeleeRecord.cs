using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>What the melee remembers of one player. It lies apart from his state, which every request reads.</summary>
[ProtoContract]
public sealed class MeleeRecord : Extensible
{
    [ProtoMember(1, IsRequired = true)]
    public Refilling Entries = new();

    [ProtoMember(2)]
    public string Declaration = "";

    [ProtoMember(3)]
    public MeleeBout? Bout;

    /// <summary>The fights of the last bout, and a rise in grade: each is told once.</summary>
    [ProtoMember(4)]
    public List<VelkMeleePVPFightRecord> Untold = [];

    [ProtoMember(5)]
    public bool HasRisen;

    /// <summary>First day of the season whose reward he is still to get; 0 for none.</summary>
    [ProtoMember(6)]
    public int UnpaidSeason;

    /// <summary>What his generals have been lent, by their names.</summary>
    [ProtoMember(7)]
    public Dictionary<string, MeleeOutfit> Outfits = [];

    public static MeleeRecord Of(Call c) => c.Shared<MeleeRecord>($"melee/{c.Player.Id}");
}

/// <summary>The fights that one entry opens.</summary>
[ProtoContract]
public sealed class MeleeBout : Extensible
{
    [ProtoMember(1)]
    public long Ends;

    /// <summary>Everybody who has been drawn in it, the present opponent last.</summary>
    [ProtoMember(2)]
    public List<string> Met = [];

    /// <summary>How often another opponent has been paid for.</summary>
    [ProtoMember(3)]
    public int Changes;

    [ProtoMember(4)]
    public List<VelkMeleePVPFightRecord> Fights = [];

    public string Opponent => Met[^1];
}

[ProtoContract]
public sealed class MeleeOutfit : Extensible
{
    [ProtoMember(1)]
    public List<Soul> Souls = [];

    /// <summary>Its kind; empty for none.</summary>
    [ProtoMember(2)]
    public string Horse = "";
}

/// <summary>The real players who have fought in one season.</summary>
[ProtoContract]
public sealed class MeleeScores : Extensible
{
    [ProtoMember(1)]
    public List<MeleeScore> Players = [];
}

[ProtoContract]
public sealed class MeleeScore : Extensible
{
    [ProtoMember(1)]
    public string Id = "";

    [ProtoMember(2)]
    public int Score;

    [ProtoMember(3)]
    public int Wins;
}
