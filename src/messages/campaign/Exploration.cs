/*
 * Holds the messages for sending generals on journeys. VelkExploreResp is the state of the
 * exploration, with one VelkExploreItem per general and the events of that journey inside. It
 * comes nested in the answers to loading, starting, collecting and visiting, so the receiver can
 * replace its old state after each step. Changing the level id is answered with new weekly and
 * daily generals and leaves that state out.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkExploreResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int grade;
    /// <summary>
    /// A long, as is nextFreeTime; the contract does not fix the unit, so take it from the code
    /// that fills them in.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public long leaveTime;
    [ProtoMember(4, IsRequired = true)] public List<VelkExploreItem> items = [];
    [ProtoMember(5, IsRequired = true)] public long nextFreeTime;
}

/// <summary>One general's journey.</summary>
[ProtoContract]
public class VelkExploreItem
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    /// <summary>
    /// Stays an empty list, not null, when the message brings no events, so it can be looped over
    /// without a check.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkEventResult> results = [];
}

/// <summary>One event of a journey.</summary>
[ProtoContract]
public class VelkEventResult
{
    [ProtoMember(1, IsRequired = true)] public int eventId;
    [ProtoMember(2, IsRequired = true)] public int index;
    [ProtoMember(3, IsRequired = true)] public string city = "";
    [ProtoMember(4, IsRequired = true)] public string rewardName = "";
    [ProtoMember(5, IsRequired = true)] public int rewardCount;
    [ProtoMember(6, IsRequired = true)] public int seconds;
    [ProtoMember(7, IsRequired = true)] public string comboWuJiang = "";

    /// <summary>
    /// Has no ProtoMember and so is not sent. The general's name travels once, in the
    /// VelkExploreItem around the event; copy it here after reading if events are to be handled
    /// apart from their journey.
    /// </summary>
    public string wuJiang = "";
}

[ProtoContract]
public class VelkInitExploreResp
{
    /// <summary>
    /// May be null, so check it before reading status or items.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkExploreResp? resp;
    /// <summary>
    /// This and dailyWuJiangs go with levelId: VelkChangeExploreLevelIdResp sends all three anew,
    /// and they must be replaced together.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string weeklyWuJiang = "";
    [ProtoMember(3, IsRequired = true)] public List<string> dailyWuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public int exploreVisitMoney;
    [ProtoMember(5, IsRequired = true)] public int exploreVisitVIP;
    [ProtoMember(6, IsRequired = true)] public int levelId;
}

[ProtoContract]
public class VelkStartExploreReq
{
    /// <summary>
    /// Several generals can be sent in one request, but they share the single grade below.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public int grade;
}

[ProtoContract]
public class VelkStartExploreResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// The state with the new journeys, which spares the caller a second request.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkExploreResp? resp;
}

/// <summary>
/// Collects the outcome of the journeys. It has nearly the same fields as VelkExploreVisitResp but
/// other tags: resp is 3 here and 6 there, playerInfo 4 here and 3 there, so one cannot be parsed
/// as the other.
/// </summary>
[ProtoContract]
public class VelkExploreRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(3, IsRequired = true)] public VelkExploreResp? resp;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    /// <summary>
    /// Full details that the visit answer lacks; there, infos is all that tells of generals.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<VelkWuJiang> wuJiangDetails = [];
}

[ProtoContract]
public class VelkExploreVisitResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public VelkExploreResp? resp;
}

[ProtoContract]
public class VelkChangeExploreLevelIdReq
{
    [ProtoMember(1, IsRequired = true)] public int levelId;
}

/// <summary>
/// Has no success flag, so compare levelId with the one asked for to see whether the change took
/// hold.
/// </summary>
[ProtoContract]
public class VelkChangeExploreLevelIdResp
{
    [ProtoMember(1, IsRequired = true)] public int levelId;
    [ProtoMember(2, IsRequired = true)] public string weeklyWuJiang = "";
    [ProtoMember(3, IsRequired = true)] public List<string> dailyWuJiangs = [];
}
