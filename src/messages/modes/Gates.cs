/*
 * Carries the gates mode over protobuf: one run, its gates, their enemies and the daily chest.
 * VelkGuoGuanInfo is the root and nests VelkGuoGuanGuanQiaInfo, which nests VelkGuoGuanEnemy, so
 * one message brings back the run with its wounds and dead generals. VelkGuoGuanBattleReq sends
 * the chosen generals, and VelkRewardGuoGuanResp answers for the chest apart from the run state.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One run through the gates.</summary>
[ProtoContract]
public class VelkGuoGuanInfo
{
    [ProtoMember(1, IsRequired = true)] public int current;
    [ProtoMember(2, IsRequired = true)] public int minWuJiangLevel;
    [ProtoMember(3, IsRequired = true)] public List<string> deadWuJs = [];
    [ProtoMember(4, IsRequired = true)] public bool todayRewarded;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkGuoGuanGuanQiaInfo> guanQias = [];
}

[ProtoContract]
public class VelkGuoGuanGuanQiaInfo
{
    [ProtoMember(1, IsRequired = true)] public int GuanQia;
    [ProtoMember(2, IsRequired = true)] public List<VelkGuoGuanEnemy> enemies = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> drops = [];
}

/// <summary>An enemy general with the wounds of earlier tries.</summary>
[ProtoContract]
public class VelkGuoGuanEnemy
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int totalBlood;
    /// <summary>
    /// Damage taken, not life left: a totalBlood of 1000 with a bloodLoss of 400 leaves 600.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int bloodLoss;
    [ProtoMember(4, IsRequired = true)] public bool isDead;
    [ProtoMember(5, IsRequired = true)] public int anger;
    [ProtoMember(6, IsRequired = true)] public int maxAnger;
    [ProtoMember(7, IsRequired = true)] public int star;
    [ProtoMember(8, IsRequired = true)] public int breakLevel;
}

[ProtoContract]
public class VelkGuoGuanBattleReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
}

/// <summary>The daily chest of the gates; status 0 means taken.</summary>
[ProtoContract]
public class VelkRewardGuoGuanResp
{
    /// <summary>
    /// Success is 0 here, unlike a bool success flag, and 0 is also the default, so a refusal must
    /// set another value.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> drops = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}
