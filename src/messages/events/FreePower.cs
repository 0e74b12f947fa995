/*
 * Carries the hours of free stamina and the claim for them. VelkFreePowerResp lists the periods, a
 * claim carries an id, and its reply contains a whole new VelkFreePowerResp, so the client can
 * replace its state instead of patching it.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>Hours in which stamina is free, in milliseconds from now; type 2 is the meal, 1 the watermelon game.</summary>
[ProtoContract, MergeInPlace]
public class VelkFreePowerTime
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public bool received;
    /// <summary>
    /// Relative, so it goes stale: 3,600,000 means one hour after the message, and the time passed
    /// since then has to be subtracted.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public int freePowerType;
}

[ProtoContract]
public class VelkFreePowerResp
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public bool timesup;
    [ProtoMember(3, IsRequired = true)] public List<VelkFreePowerTime> times = [];
    [ProtoMember(4, IsRequired = true)] public int freePowerType;
}

[ProtoContract]
public class VelkGetFreePowerReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(3, IsRequired = true)] public int clickCount;
}

[ProtoContract]
public class VelkGetFreePowerResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int addPower;
    [ProtoMember(3, IsRequired = true)] public VelkFreePowerResp? freePowerResp;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
