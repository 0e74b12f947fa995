/*
 * Carries the state of a dice board and the outcome of playing on it, as protobuf records.
 * VelkDiceResp is the whole board: times, position, counts, prizes and ranking. The reply to a
 * throw nests such a board beside the steps and the goods won, so a client can replace its copy
 * rather than work out the new one. The reply to a claimed reward has no board, only the item and
 * the player's goods.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkVelkDiceItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string itemName = "";
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkDiceResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    /// <summary>
    /// A long, as Call.Until returns: in milliseconds an int would run out after about 24.8 days.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public long leaveTime;
    [ProtoMember(3, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(4, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(5, IsRequired = true)] public int laps;
    [ProtoMember(6, IsRequired = true)] public int pos;
    [ProtoMember(7, IsRequired = true)] public int sixCount;
    [ProtoMember(8, IsRequired = true)] public int diceCount;
    [ProtoMember(9, IsRequired = true)] public List<VelkVelkDiceItem> items = [];
    [ProtoMember(10, IsRequired = true)] public VelkBoxRewardItem? lapRewardItem;
    [ProtoMember(11, IsRequired = true)] public int sixRewardMaxCount;
    /// <summary>
    /// Starts as an empty record and not as null, unlike the same member of VelkRouletteResp, so a
    /// board without a ranking still sends one.
    /// </summary>
    [ProtoMember(12, IsRequired = true)] public VelkSingleRankResp singleRankResp = new();
    [ProtoMember(13, IsRequired = true)] public int myRank;
    [ProtoMember(14, IsRequired = true)] public int useGold;
    [ProtoMember(15, IsRequired = true)] public int unlockLevel;
    [ProtoMember(16, IsRequired = true)] public int diceNeedGold;
    [ProtoMember(17, IsRequired = true)] public int progressCur;
    [ProtoMember(18, IsRequired = true)] public int progressNeed;
}

[ProtoContract]
public class VelkStartDiceResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Stays null in a reply that sets success alone, so check it before the board is read.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkDiceResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkVelkDiceItem> resultItems = [];
    [ProtoMember(7, IsRequired = true)] public int steps;
    [ProtoMember(8, IsRequired = true)] public List<VelkRewardItem> sixRewardItems = [];
    /// <summary>
    /// A list keeps its order and its zeroes on the wire, so the entries can be read by position.
    /// An empty one writes nothing and arrives as the empty list set here.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public List<int> stepsList = [];
}

[ProtoContract]
public class VelkRewardDiceResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkBoxRewardItem? item;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(5, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}
