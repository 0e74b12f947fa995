/*
 * Carries two series of timed gifts, one for being online and one for new players. In both, a
 * state message shows the next gift and its wait, and the reply to a claim wraps such a state
 * together with the changed player data.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The next gift for being online; it can be taken once nextTime is over.</summary>
[ProtoContract]
public class VelkOnlineGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool allRecieved;
    [ProtoMember(2, IsRequired = true)] public long nextTime;
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewarItemList = [];
}

[ProtoContract]
public class VelkGetOnlineGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Can be null, so test it before replacing the state at hand.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkOnlineGiftResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
}

/// <summary>The next gift for a new player; it can be taken once nextTime is over.</summary>
[ProtoContract]
public class CreateRoleRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool allRecieved;
    /// <summary>
    /// Tags 2 and 3 are swapped against VelkOnlineGiftResp, so the two classes look alike but
    /// cannot read each other's bytes.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewarItemList = [];
    [ProtoMember(3, IsRequired = true)] public long nextTime;
}

[ProtoContract]
public class GetCreateRoleRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public CreateRoleRewardResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// This list is on tag 4 and packageItems on 5, the reverse of VelkGetOnlineGiftResp.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> wujiangInfo = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
