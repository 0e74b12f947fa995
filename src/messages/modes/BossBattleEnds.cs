/*
 * Carries the end of boss fights over protobuf as request and reply pairs, one pair for each of
 * five bosses. The request reports the damage done in hurt, and the reply returns the outcome, in
 * four of the pairs with a totalHurt. Richer replies add the boss state, player data or rewards,
 * so that the receiver can update from one message. The pairs are separate types with their own
 * numbering: member 2 is totalHurt in one reply and silver in another.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkMoWangBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int hurt;
}

[ProtoContract]
public class VelkMoWangBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int totalHurt;
    [ProtoMember(3, IsRequired = true)] public VelkMoWangResp? moWangResp;
}

[ProtoContract]
public class XianRenBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public int hurt;
}

[ProtoContract]
public class XianRenBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int totalHurt;
    [ProtoMember(3, IsRequired = true)] public XianRenResp? xianRenResp;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public int addSilver;
}

[ProtoContract]
public class VelkLimitBossBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int hurt;
}

[ProtoContract]
public class VelkLimitBossBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int totalHurt;
    [ProtoMember(3, IsRequired = true)] public VelkLimitBossResp? limitBossResp;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(7, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

/// <summary>
/// Names the legion and the boss, which the other requests here leave out; hurt alone would not say
/// which boss was hit.
/// </summary>
[ProtoContract]
public class VelkLegionBossBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public string bossId = "";
    [ProtoMember(3, IsRequired = true)] public int hurt;
}

[ProtoContract]
public class VelkLegionBossBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int totalHurt;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public int silver;
    [ProtoMember(5, IsRequired = true)] public int jt;
    [ProtoMember(6, IsRequired = true)] public string lastAttackNickName = "";
}

public static class VelkAttackStatus
{
    /// <summary>
    /// Attack is 0, so an int never assigned reads as Attack and not as unknown. Being const, the
    /// values are compiled into calling assemblies, which need a rebuild after a change.
    /// </summary>
    public const int Attack = 0, Kill = 1, NotActive = 2, NotInTheArmy = 3, NoSuchBoss = 4, NoCount = 5;
}

[ProtoContract]
public class GuajiBossBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public int hurt;
    [ProtoMember(2, IsRequired = true)] public bool isKill;
}

[ProtoContract]
public class GuajiBossBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public int hurt;
    [ProtoMember(2, IsRequired = true)] public int silver;
}
