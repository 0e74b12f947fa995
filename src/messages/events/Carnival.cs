/*
 * Defines the protobuf messages of the carnival. TotalDataResp pairs a list of running events on
 * the left with the page contents on the right, where the kinds of page have lists of their own;
 * activityID appears on both sides and links an event to its page. Rows of targets, exchanges and
 * offers carry a giftID, and rightActivityClickReq has the same two ids. The exchange and purchase
 * replies bring one gift plus changed player data. Fields without ProtoMember are skipped by the
 * serializer, so they keep the value of their initializer until the client sets them.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class firstJiaNianHuaReq
{
    /// <summary>
    /// IsRequired makes the serializer write the field even at its default: false goes out as the
    /// two bytes 08 00 instead of an empty message.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool timesup;
}

[ProtoContract]
public class rightActivityClickReq
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public int giftID;
}

/// <summary>The running events, and the pages they show.</summary>
[ProtoContract]
public class TotalDataResp
{
    /// <summary>
    /// Both halves are null until the message brings them, so test each before reading its lists.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public LeftData? leftdata;
    [ProtoMember(2, IsRequired = true)] public RightData? rightdata;
}

[ProtoContract]
public class LeftData
{
    [ProtoMember(1, IsRequired = true)] public List<LeftSingledata> leftsingledata = [];
}

/// <summary>One running event; its type selects the page.</summary>
[ProtoContract]
public class LeftSingledata
{
    [ProtoMember(1, IsRequired = true)] public string iconName = "";
    [ProtoMember(2, IsRequired = true)] public string iconBackground = "";
    [ProtoMember(3, IsRequired = true)] public string activityTitle = "";
    [ProtoMember(4, IsRequired = true)] public string activityIntro = "";
    [ProtoMember(5, IsRequired = true)] public string activityContent = "";
    [ProtoMember(6, IsRequired = true)] public long endTime;
    [ProtoMember(7, IsRequired = true)] public int activityID;
    /// <summary>
    /// Holds one of the CarnivalType numbers; for example 13 is an exchange, whose rows are in
    /// thirdactivitylist.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int activityType;
    [ProtoMember(9, IsRequired = true)] public string topBackground = "";
    [ProtoMember(10, IsRequired = true)] public bool isShowRule;
    [ProtoMember(11, IsRequired = true)] public string activityRule = "";
    [ProtoMember(12, IsRequired = true)] public int paixu;
    [ProtoMember(13, IsRequired = true)] public bool isNotShow;

    // Kept by the client, never sent.
    public bool IsGet;
}

[ProtoContract]
public class RightData
{
    [ProtoMember(1, IsRequired = true)] public List<FirstActivity> firstactivitylist = [];
    [ProtoMember(2, IsRequired = true)] public List<SecondActivity> secondactivitylist = [];
    [ProtoMember(3, IsRequired = true)] public List<ThirdActivity> thirdactivitylist = [];
    [ProtoMember(4, IsRequired = true)] public List<FourthActivity> fourthactivitylist = [];
    /// <summary>
    /// Tags 5 and 6 belong to the horse lists, so from here on the tag no longer matches the
    /// ordinal in the name: fifthSingleActivity has tag 7.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<DuiHuanHorse> horses = [];
    [ProtoMember(6, IsRequired = true)] public List<DuiHuanHorse> horsesFood = [];
    /// <summary>
    /// Holds whole events of type FifthActivity; the single rows are one level down, in
    /// fifthSinglelist.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<FifthActivity> fifthSingleActivity = [];
    [ProtoMember(8, IsRequired = true)] public List<SixthActivity> sixthActivity = [];

    // Kept by the client, never sent.
    public string singlehorses = "";
}

/// <summary>An event with targets.</summary>
[ProtoContract]
public class FirstActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public List<FirstSingleActivity> firstsinglelist = [];
}

/// <summary>Received status 0 not reached, 1 can be taken, 2 taken.</summary>
[ProtoContract]
public class FirstSingleActivity
{
    [ProtoMember(1, IsRequired = true)] public string activityTarget = "";
    /// <summary>
    /// The progress counts and ReceivedStatus arrive as separate fields and nothing here keeps them
    /// in step, so a local change to one leaves the others as they were.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int havaCount;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    [ProtoMember(4, IsRequired = true)] public int ReceivedStatus;
    [ProtoMember(5, IsRequired = true)] public int giftID;
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];

    // Kept by the client, never sent.
    public bool isSlider = true;
}

/// <summary>An event with a ranking.</summary>
[ProtoContract]
public class SecondActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public string consume = "";
    [ProtoMember(3, IsRequired = true)] public List<SecondSingleActivity> secondsinglelist = [];
    /// <summary>
    /// A long, while the rank of a row is an int: comparing them works, but storing this in a row
    /// needs a cast.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public long myRank;
}

[ProtoContract]
public class SecondSingleActivity
{
    [ProtoMember(1, IsRequired = true)] public int rank;
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
    [ProtoMember(4, IsRequired = true)] public string head = "";
    [ProtoMember(5, IsRequired = true)] public VelkPlayerBaseInfo? playerBaseInfo;

    // Kept by the client, never sent.
    public bool isSlider = true;
}

/// <summary>An event with exchanges.</summary>
[ProtoContract]
public class ThirdActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public List<ThirdSingleActivity> thirdsinglelist = [];
}

/// <summary>The last item is what the others are exchanged for.</summary>
[ProtoContract]
public class ThirdSingleActivity
{
    [ProtoMember(1, IsRequired = true)] public string itemWord = "";
    /// <summary>
    /// The order carries meaning: of three items the first two are given and the third is received,
    /// so sorting or appending changes the exchange.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
    [ProtoMember(3, IsRequired = true)] public bool isCan;
    [ProtoMember(4, IsRequired = true)] public int giftID;

    // Kept by the client, never sent.
    public bool isSlider = true;
}

/// <summary>An event with offers.</summary>
[ProtoContract]
public class FourthActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public List<FourthSingleActivity> fourthsinglelist = [];
}

/// <summary>Texts of the list price, sale price, own and common stock; yuanbao is the price in gold.</summary>
[ProtoContract]
public class FourthSingleActivity
{
    /// <summary>
    /// These four are finished texts for display; code that compares the price with the player's
    /// gold has to use the number in yuanbao.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string yuanjia = "";
    [ProtoMember(2, IsRequired = true)] public string xianjia = "";
    [ProtoMember(3, IsRequired = true)] public string cishu = "";
    [ProtoMember(4, IsRequired = true)] public string quanfu = "";
    [ProtoMember(5, IsRequired = true)] public int giftID;
    [ProtoMember(6, IsRequired = true)] public int yuanbao;
    [ProtoMember(7, IsRequired = true)] public bool isBuy;
    [ProtoMember(8, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];

    // Kept by the client, never sent.
    public bool isSlider = true;
}

/// <summary>An event with tasks.</summary>
[ProtoContract]
public class FifthActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public List<FifthSingleActivity> fifthSinglelist = [];
}

[ProtoContract]
public class FifthSingleActivity
{
    /// <summary>
    /// Tags 1 to 4 match FirstSingleActivity, but 5 and 6 are the task types where that class has
    /// giftID and the rewards, so the two row classes cannot stand in for each other on the wire.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string activityTarget = "";
    [ProtoMember(2, IsRequired = true)] public int havaCount;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    [ProtoMember(4, IsRequired = true)] public int ReceivedStatus;
    [ProtoMember(5, IsRequired = true)] public int taskType;
    [ProtoMember(6, IsRequired = true)] public int subTaskType;
    [ProtoMember(7, IsRequired = true)] public List<VelkRewardItem> rewarItemList = [];
}

/// <summary>An event that only tells something.</summary>
[ProtoContract]
public class SixthActivity
{
    [ProtoMember(1, IsRequired = true)] public int activityID;
    [ProtoMember(2, IsRequired = true)] public string activityDescption = "";
}

[ProtoContract]
public class DuiHuanGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Null when the reply has no gift, so check it as well as success before updating a row.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public DuiHuanGift? gift;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    /// <summary>
    /// The same two lists as in RightData, but on tags 6 and 7 instead of 5 and 6.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<DuiHuanHorse> horses = [];
    [ProtoMember(7, IsRequired = true)] public List<DuiHuanHorse> horsesFood = [];
}

[ProtoContract]
public class DuiHuanGift
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string itemWord = "";
    [ProtoMember(3, IsRequired = true)] public bool status;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

[ProtoContract]
public class QiangGouGift
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// The two texts have the counterparts cishu and quanfu in FourthSingleActivity; the prices are
    /// not repeated, so an updated row keeps the ones it had.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string cishuWord = "";
    [ProtoMember(3, IsRequired = true)] public string quanfuWord = "";
    [ProtoMember(4, IsRequired = true)] public bool status;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewardItemList = [];
}

[ProtoContract]
public class QiangGouGiftResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public QiangGouGift? gift;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
