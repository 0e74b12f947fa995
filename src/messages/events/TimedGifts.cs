/*
 * Carries timed gift campaigns between client and server. Six status responses, each with its own
 * ground for a reward, list their steps as VelkHuoDongGift entries. To take one, the client sends
 * a request with the campaign id and the gift id, and VelkGetHuoDongGiftResp brings back the gift
 * with the player data. The six responses use the member numbers 1 to 7 for the same fields and
 * differ only after that. The member numbers are the wire format, so a changed or reused one
 * breaks a peer that has the old layout.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A reward for a count; received status 0 not reached, 1 can be taken, 2 taken.</summary>
[ProtoContract, MergeInPlace]
public class VelkHuoDongGift
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// Progress to be held against needCount: with count 3 and needCount 5 two are missing and the
    /// status is 0.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int count;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    /// <summary>
    /// Not reached is 0, and protobuf-net leaves zeros out of members that are not required;
    /// IsRequired gets it written.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int ReceivedStatus;
    /// <summary>
    /// An empty list writes nothing, required or not. The initializer is what gives the reader an
    /// empty list instead of null.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewarItemList = [];
    [ProtoMember(6, IsRequired = true), MergeOnce] public int subTaskId;
}

/// <summary>
/// Holds no progress and no status, so the receiver has to find out from its own records whether
/// the gift can be taken.
/// </summary>
[ProtoContract]
public class VelkGetHuoDongGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public int giftID;
}

[ProtoContract]
public class VelkGetHuoDongGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Even a required member is left out when it is null, so the reader has to test for null
    /// before he uses it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkHuoDongGift? gift;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

/// <summary>
/// Has the same first two members as VelkGetHuoDongGiftReq and then narrows the choice by the
/// sub-task, as in VelkHuoDongGift.subTaskId.
/// </summary>
[ProtoContract]
public class GetHuoDongTaskGiftReq
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public int giftID;
    [ProtoMember(3, IsRequired = true)] public int subTaskId;
    [ProtoMember(4, IsRequired = true)] public int receivedType;
}

/// <summary>Gifts for money spent.</summary>
[ProtoContract]
public class VelkPayGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    /// <summary>
    /// The period goes out twice, as numbers here and as text in members 5 and 6. Fill both from
    /// the same values, or they will disagree.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
    /// <summary>
    /// Number 8 is an int here but a message in VelkPayDayGiftResp, so one response cannot be read
    /// as the other.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int tatalPayCount;
}

/// <summary>Gifts for days with a payment.</summary>
[ProtoContract]
public class VelkPayDayGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
    /// <summary>
    /// Stands outside the list, so a loop over huoDongGifts misses it.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public VelkHuoDongGift? totalGift;

    /// <summary>So many days he can still have in the end; a server may not say.</summary>
    [ProtoMember(201)] public int? mostDays;
}

/// <summary>Gifts for money spent in a day.</summary>
[ProtoContract]
public class VelkDailyPayGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    /// <summary>
    /// Progress in these entries is for one day, while VelkPayGiftResp uses the same type without
    /// that limit.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
}

/// <summary>Gifts for gold spent in a day.</summary>
[ProtoContract]
public class VelkSpendGoldGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    /// <summary>
    /// What count measures depends on the response around it, here gold. Entries from different
    /// responses must not be compared or mixed.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
}

/// <summary>Gifts for generals drawn.</summary>
[ProtoContract]
public class VelkLookForGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
}

/// <summary>Gifts for fight souls hunted.</summary>
[ProtoContract]
public class VelkHuntSoulGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public List<VelkHuoDongGift> huoDongGifts = [];
}
