/*
 * Carries the escort mode over protobuf: four slots that hold escorts, and robberies of other
 * players. VelkInitHuBaoResp pairs the current VelkHuBaoResp with the escorts on offer;
 * VelkStartHuSongReq picks one of these for a slot, and VelkHuBaoRewardReq names the slot by pos
 * to collect. On the robbing side VelkHuBaoSearchReq leads to an opponent, VelkHuBaoBattleReq
 * sends generals against a playerId, and VelkRobRecordResp lists robberies. The members numbered
 * 200 and 201 are not required, so a 0 there is left out and reads back as 0.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkHuBaoReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

/// <summary>State of the escorts, four slots, and the stamina for robberies.</summary>
[ProtoContract]
public class VelkHuBaoResp
{
    [ProtoMember(1, IsRequired = true)] public int robPower;
    [ProtoMember(2, IsRequired = true)] public int maxRobPower;
    [ProtoMember(3, IsRequired = true)] public int searchMoney;
    [ProtoMember(4, IsRequired = true)] public int unlockLevel;
    /// <summary>
    /// Find a slot by its pos rather than by list index, since pos is what the requests carry.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public List<VelkHuBaoItem> items = [];
    [ProtoMember(6, IsRequired = true)] public VelkFormation formation = new();

    // Milliseconds for each point of that stamina, and until the next one; 0 at the limit.
    [ProtoMember(200)] public long robPowerStep;
    /// <summary>
    /// A duration, not a clock time, so it counts from when the state was made. With robPower 3 of
    /// 5, a step of 600000 and 90000 here, the first point comes after 90 seconds and the limit is
    /// reached after 90000 + 600000 = 690000 milliseconds.
    /// </summary>
    [ProtoMember(201)] public long nextRobPowerTime;
}

/// <summary>A slot; status 0 idle, 1 on the road, 2 reward waits; type 0 silver, 1 potions, 2 escort coins.</summary>
[ProtoContract, MergeInPlace]
public class VelkHuBaoItem
{
    [ProtoMember(1, IsRequired = true)] public int pos;
    /// <summary>
    /// Status and type are separate codes whose 0 is a real value, idle and silver. Check status
    /// first, because an untouched slot has type 0 too and that says nothing about a cargo.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int status;
    [ProtoMember(3, IsRequired = true)] public int type;
    [ProtoMember(4, IsRequired = true)] public int grade;
    [ProtoMember(5, IsRequired = true)] public long leaveTime;
    [ProtoMember(6, IsRequired = true)] public int gold;
    [ProtoMember(7, IsRequired = true)] public int val;
    [ProtoMember(8, IsRequired = true)] public int vipLevel;
    [ProtoMember(9, IsRequired = true)] public VelkFormation formation = new();
}

[ProtoContract]
public class VelkInitHuBaoResp
{
    [ProtoMember(1, IsRequired = true)] public VelkHuBaoResp? resp;
    [ProtoMember(2, IsRequired = true)] public List<VelkHuSongItem> items = [];
}

[ProtoContract]
public class VelkHuBaoRewardReq
{
    [ProtoMember(1, IsRequired = true)] public int pos;
}

[ProtoContract]
public class VelkHuBaoRewardResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int rewardGold;
    [ProtoMember(3, IsRequired = true)] public int rewardVal;
    [ProtoMember(4, IsRequired = true)] public VelkHuBaoItem? item;
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(6, IsRequired = true)] public VelkPackageItemInfo? packageItem;
}

/// <summary>An escort that can be chosen.</summary>
[ProtoContract]
public class VelkHuSongItem
{
    [ProtoMember(1, IsRequired = true)] public int type;
    [ProtoMember(2, IsRequired = true)] public int grade;
    [ProtoMember(3, IsRequired = true)] public int hour;
}

/// <summary>
/// Repeats the type and grade of a VelkHuSongItem but not its hour, so the receiver has to look the
/// duration up from that pair.
/// </summary>
[ProtoContract]
public class VelkStartHuSongReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public int pos;
    [ProtoMember(3, IsRequired = true)] public int type;
    [ProtoMember(4, IsRequired = true)] public int grade;
    [ProtoMember(5, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkEndHuSongResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkHuBaoItem? item;
}

/// <summary>An empty player id asks for any opponent.</summary>
[ProtoContract]
public class VelkHuBaoSearchReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

[ProtoContract]
public class VelkHuBaoSearchResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public int searchMoney;
    [ProtoMember(3, IsRequired = true)] public int type;
    /// <summary>
    /// Not the whole prize: gold is a separate member and comes on top, so a total must take in
    /// both.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int canRobVal;
    [ProtoMember(5, IsRequired = true)] public VelkPlayerBaseInfo? oppInfo;
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;

    // What a robber gets beside it.
    [ProtoMember(200)] public int gold;
}

[ProtoContract]
public class VelkHuBaoBattleReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkRobRecordReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkRobRecordResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRobRecord> robRecords = [];
}

[ProtoContract]
public class VelkRobRecord
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public bool isWin;
    /// <summary>
    /// Text, unlike the long leaveTime of a slot, so records cannot be sorted or compared by time
    /// without knowing its format.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public string time = "";
    [ProtoMember(4, IsRequired = true)] public string nickName = "";
    [ProtoMember(5, IsRequired = true)] public int level;
    [ProtoMember(6, IsRequired = true)] public int type;
    [ProtoMember(7, IsRequired = true)] public int grade;
    [ProtoMember(8, IsRequired = true)] public int val;
    [ProtoMember(9, IsRequired = true)] public int gold;
    [ProtoMember(10, IsRequired = true)] public bool revenged;
}
