/*
 * Lists the fights of one city at one difficulty and starts one of them. A fight is split into its
 * fixed data in VelkBarrier, the player's progress in VelkBarrierDso, and its power and drops in
 * VelkBarrierItem, all joined by the barrier id. VelkBarrierInfoResp brings the three together
 * with the fight limit.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A fight on the way through a city.</summary>
[ProtoContract]
public class VelkBarrier
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public bool begin;
    [ProtoMember(4, IsRequired = true)] public int citySid;
    [ProtoMember(5, IsRequired = true)] public int difficulty;
    /// <summary>
    /// Together with begin this orders the fights: start at the marked one and follow the ids, not
    /// the order of the list.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int nextSid;
}

[ProtoContract]
public class VelkBarrierDso
{
    [ProtoMember(1, IsRequired = true)] public int barrierSid;
    [ProtoMember(2, IsRequired = true)] public bool isPass;
    /// <summary>
    /// An int, while the other times of the conquest are long, so a conversion to this field can
    /// lose the upper half.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int lastGetAwardTime;
}

[ProtoContract]
public class VelkBarrierItem
{
    [ProtoMember(1, IsRequired = true)] public int barrierSid;
    [ProtoMember(2, IsRequired = true)] public int power;
    [ProtoMember(3, IsRequired = true)] public List<string> dropItems = [];
}

[ProtoContract]
public class VelkBarrierInfoReq
{
    [ProtoMember(1, IsRequired = true)] public int StateID;
    [ProtoMember(2, IsRequired = true)] public int cityID;
    [ProtoMember(3, IsRequired = true)] public int difficulty;
}

/// <summary>Entry i of barriersStatus belongs to entry i of barriers.</summary>
[ProtoContract]
public class VelkBarrierInfoResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkBarrierDso> barriersStatus = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkBarrier> barriers = [];
    /// <summary>
    /// The match by position is stated for the other two lists; join this one by barrierSid.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkBarrierItem> barrierItems = [];
    /// <summary>
    /// Starts as an empty object, unlike in VelkConquerSummaryInfo, so it needs no null check, but
    /// a limit that was not sent reads as zero fights and no purchase.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkZlzyFightLimit fightLimit = new();
}

/// <summary>
/// Has no difficulty, since each VelkBarrier has one of its own and barrierSid settles it.
/// </summary>
[ProtoContract]
public class VelkreqConquerBattleBegin
{
    [ProtoMember(1, IsRequired = true)] public int stateId;
    [ProtoMember(2, IsRequired = true)] public int citySid;
    [ProtoMember(3, IsRequired = true)] public int barrierSid;
    [ProtoMember(4, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(5, IsRequired = true)] public List<string> wiseSkillIds = [];
}
