using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

// The legion area saves under the tags 900 to 999; those from 950 on are the war's.
public sealed partial class PlayerState
{
    /// <summary>0 for a player without a legion. Only <see cref="Roster"/> changes it.</summary>
    [ProtoMember(900)]
    public int LegionId;

    /// <summary>When he last left one of his own will.</summary>
    [ProtoMember(901)]
    public long QuitLegion;
}

/// <summary>The legions of a zone, and who waits at their gates.</summary>
[ProtoContract]
public sealed class LegionRegister : Extensible
{
    [ProtoMember(1)]
    public List<int> Ids = [];

    /// <summary>0 until the rivals have founded theirs. No number is given out twice.</summary>
    [ProtoMember(2)]
    public int LastId;

    /// <summary>The oldest first.</summary>
    [ProtoMember(3)]
    public List<LegionApplication> Applications = [];

    /// <summary>In which the banners of the rivals' legions are written.</summary>
    [ProtoMember(4, IsRequired = true)]
    public string Language = "zh-hans";
}

[ProtoContract]
public sealed class LegionApplication : Extensible
{
    [ProtoMember(1)]
    public int LegionId;

    [ProtoMember(2)]
    public string PlayerId = "";

    /// <summary>From then on he is let in, unless a person has to decide.</summary>
    [ProtoMember(3)]
    public long Due;
}

/// <summary>One legion. It has exactly one chief for as long as it has members.</summary>
[ProtoContract]
public sealed class Legion : Extensible
{
    [ProtoMember(1)]
    public int Id;

    [ProtoMember(2)]
    public string Name = "";

    [ProtoMember(3)]
    public string Flag = "";

    [ProtoMember(4)]
    public string Motto = "";

    /// <summary>A <see cref="VelkAddLegionCond"/>.</summary>
    [ProtoMember(5)]
    public int Admission;

    /// <summary>That an applicant needs.</summary>
    [ProtoMember(6)]
    public int LeastLevel;

    [ProtoMember(7)]
    public int Level;

    /// <summary>Within the level.</summary>
    [ProtoMember(8)]
    public int Exp;

    /// <summary>In the order of their joining.</summary>
    [ProtoMember(9)]
    public List<LegionMember> Members = [];

    [ProtoMember(10)]
    public Dictionary<string, TechProgress> Techs = [];

    [ProtoMember(11)]
    public List<RedEnvelope> Envelopes = [];

    [ProtoMember(12)]
    public int LastEnvelope;

    [ProtoMember(13)]
    public Dictionary<string, LegionBossState> Bosses = [];

    /// <summary>The day of its last letter to all.</summary>
    [ProtoMember(14)]
    public int MailDay;

    /// <summary>The last hour in which its rivals have done their part, counted like the days.</summary>
    [ProtoMember(15)]
    public int SettledHour;

    public LegionMember Chief => Members.First(member => member.IsChief);
    public IEnumerable<LegionMember> RivalMembers => Members.Where(member => member.IsRival);
    public bool HasRivalLeader => RivalMembers.Any(member => member.Leads);

    public LegionMember? Member(string id) => Members.Find(member => member.Id == id);
}

[ProtoContract]
public sealed class LegionMember : Extensible
{
    [ProtoMember(1)]
    public string Id = "";

    /// <summary>A <see cref="VelkMemberType"/>.</summary>
    [ProtoMember(2)]
    public string Duty = "";

    [ProtoMember(3)]
    public long Joined;

    [ProtoMember(4)]
    public long Seen;

    /// <summary>Merit of his donations, by day, for the last week.</summary>
    [ProtoMember(5)]
    public Dictionary<int, int> Donated = [];

    /// <summary>How many he has made since he joined.</summary>
    [ProtoMember(6)]
    public int Donations;

    public bool IsRival => Rivals.IsRival(Id);
    public bool IsChief => Duty == VelkMemberType.DUTY_CHIEF;
    public bool IsDeputy => Duty == VelkMemberType.DUTY_SUBCHIEF;
    public bool Leads => IsChief || IsDeputy;
}

[ProtoContract]
public sealed class TechProgress : Extensible
{
    [ProtoMember(1)]
    public int Level;

    [ProtoMember(2)]
    public int Exp;
}

[ProtoContract]
public sealed class RedEnvelope : Extensible
{
    [ProtoMember(1)]
    public int Id;

    [ProtoMember(2)]
    public string Owner = "";

    [ProtoMember(3)]
    public long Laid;

    /// <summary>Its gold, in the order in which it is taken.</summary>
    [ProtoMember(4, IsPacked = true)]
    public List<int> Shares = [];

    /// <summary>Who has the first share, the second, and so on.</summary>
    [ProtoMember(5)]
    public List<string> Takers = [];

    public bool IsEmpty => Takers.Count >= Shares.Count;
}

[ProtoContract]
public sealed class LegionBossState : Extensible
{
    /// <summary>How often he has fallen.</summary>
    [ProtoMember(1)]
    public int Defeats;

    /// <summary>0 while he rests.</summary>
    [ProtoMember(2)]
    public long Life;

    [ProtoMember(3)]
    public long Summoned;

    [ProtoMember(4)]
    public long Rested;

    /// <summary>By player, since he was summoned.</summary>
    [ProtoMember(5)]
    public Dictionary<string, long> Hurts = [];

    /// <summary>Name of who felled him last.</summary>
    [ProtoMember(6)]
    public string Victor = "";

    /// <summary>The last of those in which he fell, for fights that began in them and are still to end.</summary>
    [ProtoMember(7)]
    public List<LegionHunt> Past = [];

    public bool IsOut => Life > 0;
}

/// <summary>From the summons of a foe to his fall.</summary>
[ProtoContract]
public sealed class LegionHunt : Extensible
{
    [ProtoMember(1)]
    public long Summoned;

    /// <summary>The foe's row of table legionboss.</summary>
    [ProtoMember(2)]
    public string Foe = "";

    [ProtoMember(3)]
    public Dictionary<string, long> Hurts = [];

    /// <summary>The rank for which each player has had his spoils.</summary>
    [ProtoMember(4)]
    public Dictionary<string, int> Paid = [];
}
