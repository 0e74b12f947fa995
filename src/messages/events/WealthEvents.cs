/*
 * Carries two gold events, the god of wealth and the treasure bowl. For each, a state response
 * holds the period, the gold needed and a list of payouts by player, and a reward response wraps
 * such a state together with the player data and the gold won. The two sets of classes match
 * member for member, numbers included, but are separate types, so a change to one does not reach
 * the other.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the god of wealth.</summary>
[ProtoContract]
public class VelkCaiShenResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    /// <summary>
    /// Apart from timesup: the event can still run when there is nothing more to receive, so a
    /// reader has to look at both.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public bool allRecieved;
    [ProtoMember(8, IsRequired = true)] public int needGold;
    /// <summary>
    /// A message around a list keeps null and empty apart on the wire. A bare list could not, as it
    /// writes nothing when it is empty.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public VelkCaiShenRewardItemList? rewardItemList;
    [ProtoMember(10, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkCaiShenRewardItemList
{
    [ProtoMember(1, IsRequired = true)] public List<VelkCaiShenRewardItem> items = [];
}

[ProtoContract]
public class VelkCaiShenRewardItem
{
    /// <summary>
    /// The entry has a name and no id, so it can be shown but not traced to a player by number.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string playerName = "";
    [ProtoMember(2, IsRequired = true)] public int useGold;
    [ProtoMember(3, IsRequired = true)] public int rewardGold;
}

[ProtoContract]
public class VelkRewardCaiShenResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// A whole state and not a difference, so it can replace the one held; test for null first.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkCaiShenResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public int rewardGold;
}

/// <summary>State of the treasure bowl.</summary>
[ProtoContract]
public class VelkJuBaoPenResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    [ProtoMember(2, IsRequired = true)] public int activityID;
    [ProtoMember(3, IsRequired = true)] public long startTime;
    [ProtoMember(4, IsRequired = true)] public long endTime;
    [ProtoMember(5, IsRequired = true)] public string startTimeString = "";
    [ProtoMember(6, IsRequired = true)] public string endTimeString = "";
    [ProtoMember(7, IsRequired = true)] public bool allRecieved;
    [ProtoMember(8, IsRequired = true)] public int needGold;
    /// <summary>
    /// C# does not accept this for VelkCaiShenRewardItemList in spite of the equal shape, so shared
    /// handling needs a mapping.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public VelkJuBaoPenRewardItemList? rewardItemList;
    [ProtoMember(10, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkJuBaoPenRewardItemList
{
    [ProtoMember(1, IsRequired = true)] public List<VelkJuBaoPenRewardItem> items = [];
}

[ProtoContract]
public class VelkJuBaoPenRewardItem
{
    [ProtoMember(1, IsRequired = true)] public string playerName = "";
    [ProtoMember(2, IsRequired = true)] public int useGold;
    [ProtoMember(3, IsRequired = true)] public int rewardGold;
}

[ProtoContract]
public class VelkRewardJuBaoPenResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkJuBaoPenResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(4, IsRequired = true)] public int rewardGold;
}
