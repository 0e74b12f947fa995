/*
 * Describes the limited-time boss and carries the request that starts a fight against it.
 * VelkLimitBossResp has a start and an end of its own and lists in times the separate windows,
 * each with an id and its limits both as numbers and as text. VelkStartLimitBossReq names neither
 * boss nor window, so the receiver has to settle from its own state which one applies.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the limited-time boss.</summary>
[ProtoContract]
public class VelkLimitBossResp
{
    [ProtoMember(1, IsRequired = true)] public long startTime;
    [ProtoMember(2, IsRequired = true)] public long endTime;
    [ProtoMember(3, IsRequired = true)] public string bossName = "";
    [ProtoMember(4, IsRequired = true)] public int myRank;
    [ProtoMember(5, IsRequired = true)] public int leaveCount;
    [ProtoMember(6, IsRequired = true)] public int totalCount;
    [ProtoMember(7, IsRequired = true)] public VelkFormation formation = new();
    [ProtoMember(8, IsRequired = true)] public string startTimeStr = "";
    [ProtoMember(9, IsRequired = true)] public string endTimeStr = "";
    [ProtoMember(10, IsRequired = true)] public List<VelkLimitBossTime> times = [];
    [ProtoMember(11, IsRequired = true)] public int maxWuJiangCount;
}

/// <summary>A window in which the boss can be fought.</summary>
[ProtoContract]
public class VelkLimitBossTime
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public long startTime;
    [ProtoMember(3, IsRequired = true)] public long endTime;
    [ProtoMember(4, IsRequired = true)] public string startTimeStr = "";
    [ProtoMember(5, IsRequired = true)] public string endTimeStr = "";
}

[ProtoContract]
public class VelkStartLimitBossReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    /// <summary>
    /// Spelled with a small s in skill, unlike wiseSkillIds in the immortal mode; C# code must
    /// follow that, while the wire goes by tag 2 alone.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<string> wiseskillIds = [];
}
