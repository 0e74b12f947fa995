/*
 * Carries the state of a legion's bosses to the client, and the requests to activate one, reload
 * one or start a fight with one. A boss is addressed by legionId and bossId together, and its
 * state comes back as a VelkLegionBossItem, both inside the full list and alone after an
 * activation. These are plain protobuf-net contracts, so limits on levels, counts and times are
 * left to the code that fills and reads them.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkLegionBoss
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionBossItem> bosses = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardRecord> rankRewards = [];
}

/// <summary>A boss; leaveTime is the wait until it can be summoned again.</summary>
[ProtoContract]
public class VelkLegionBossItem
{
    [ProtoMember(1, IsRequired = true)] public string bossId = "";
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public bool isActive;
    [ProtoMember(4, IsRequired = true)] public long leaveTime;
    [ProtoMember(5, IsRequired = true)] public long totalLife;
    [ProtoMember(6, IsRequired = true)] public long leaveLife;
    [ProtoMember(7, IsRequired = true)] public int myRank;
    [ProtoMember(8, IsRequired = true)] public int myHurt;
    [ProtoMember(9, IsRequired = true)] public List<VelkRankPlayerInfo> players = [];
    [ProtoMember(10, IsRequired = true)] public List<VelkRewardItem> rewards = [];
    [ProtoMember(11, IsRequired = true)] public int leaveCount;
    [ProtoMember(12, IsRequired = true)] public int totalCount;
    [ProtoMember(13, IsRequired = true)] public VelkFormation? formation;
}

[ProtoContract]
public class VelkActiveLegionBossReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public string bossId = "";
}

[ProtoContract]
public class VelkActiveLegionBossResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Null when the sender sets no boss, because protobuf-net leaves null references out even with
    /// IsRequired. Check it before replacing the entry with the same bossId.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkLegionBossItem? legionBossItem;
}

/// <summary>
/// Has the same fields and numbers as VelkActiveLegionBossReq, so the bytes of the two are alike.
/// The receiver must learn the message type from outside the payload.
/// </summary>
[ProtoContract]
public class VelkReloadLegionBossItemReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public string bossId = "";
}

[ProtoContract]
public class VelkStartLegionBossReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public string bossId = "";
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(5, IsRequired = true)] public List<string> wiseskillIds = [];
}
