/*
 * Carries the chat gift over protobuf: one message describes the gift and its state, a request
 * names it by giftId, and the reply brings the changed player data. The ProtoMember numbers are
 * the wire format, so fields may be renamed but not renumbered.
 */
using ProtoBuf;

namespace Banners.Messages;

public static class VelkCallOutGiftStatus
{
    /// <summary>
    /// The value 1 has no constant here, so a status that is not Received need not be
    /// CanNotReceive.
    /// </summary>
    public const int CanNotReceive = 0;
    public const int Received = 2;
}

/// <summary>A gift for posting a given text in the chat.</summary>
[ProtoContract]
public class VelkCallOutGiftResp
{
    [ProtoMember(1, IsRequired = true)] public int giftId;
    [ProtoMember(2, IsRequired = true), MergeOnce] public string description = "";
    [ProtoMember(3, IsRequired = true), MergeOnce] public string ruleContent = "";
    [ProtoMember(4, IsRequired = true), MergeOnce] public string content = "";
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
    [ProtoMember(8, IsRequired = true)] public int status;
    [ProtoMember(9, IsRequired = true)] public long reminTime;
    [ProtoMember(10, IsRequired = true)] public bool timesup;
}

[ProtoContract]
public class CallOutGiftRewardsReq
{
    [ProtoMember(1, IsRequired = true)] public int giftId;
}

[ProtoContract]
public class VelkRewardCallOutGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    /// <summary>
    /// Stays null when the reply does not carry it, unlike the lists beside it, which start empty.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public int status;
}
