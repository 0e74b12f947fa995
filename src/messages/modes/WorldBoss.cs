/*
 * Carries the world boss's state, the purchase of a bonus and the start of a fight. After a
 * purchase VelkMoWangBuffResp nests the state beside the player's data, so both can be refreshed
 * from one answer. Tags 1 to 19 of VelkMoWangResp match XianRenResp in name and type, but tag 20
 * is a long here and an int there, so the two must not be read as each other.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the world boss; two windows a day, times in milliseconds from now.</summary>
[ProtoContract]
public class VelkMoWangResp
{
    [ProtoMember(1, IsRequired = true)] public bool timesup;
    /// <summary>
    /// Being relative, it ages: a window that opens in one minute gives 60000, and ten seconds
    /// after arrival only 50000 of that is left. The reader has to subtract the time passed since
    /// then.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public long startTime;
    [ProtoMember(3, IsRequired = true)] public long endTime;
    [ProtoMember(4, IsRequired = true)] public long checkOutTime;
    [ProtoMember(5, IsRequired = true)] public bool isunlocked;
    [ProtoMember(6, IsRequired = true)] public int myRank;
    [ProtoMember(7, IsRequired = true)] public int leaveCount;
    [ProtoMember(8, IsRequired = true)] public int totalCount;
    [ProtoMember(9, IsRequired = true)] public VelkFormation formation = new();
    [ProtoMember(10, IsRequired = true)] public int buffType;
    /// <summary>
    /// Stands beside buffValueLife and buffValueAttack at tags 24 and 25; nothing here keeps the
    /// three in agreement, so the code that fills the state has to.
    /// </summary>
    [ProtoMember(11, IsRequired = true)] public double buffValue;
    [ProtoMember(12, IsRequired = true)] public int attackLowerLimit;
    [ProtoMember(13, IsRequired = true)] public int attackHigherLimit;
    [ProtoMember(14, IsRequired = true)] public int attackMoney;
    [ProtoMember(15, IsRequired = true)] public int lifeLowerLimit;
    [ProtoMember(16, IsRequired = true)] public int lifeHigherLimit;
    [ProtoMember(17, IsRequired = true)] public int lifeMoney;
    [ProtoMember(18, IsRequired = true)] public string startTimeStr = "";
    [ProtoMember(19, IsRequired = true)] public string endTimeStr = "";
    /// <summary>
    /// The second window has its own tags, 20 to 23, so the first keeps the numbers 2, 3, 18 and
    /// 19.
    /// </summary>
    [ProtoMember(20, IsRequired = true)] public long secondStartTime;
    [ProtoMember(21, IsRequired = true)] public long secondEndTime;
    [ProtoMember(22, IsRequired = true)] public string secondStartTimeStr = "";
    [ProtoMember(23, IsRequired = true)] public string secondEndTimeStr = "";
    [ProtoMember(24, IsRequired = true)] public double buffValueLife;
    [ProtoMember(25, IsRequired = true)] public double buffValueAttack;
}

[ProtoContract]
public class VelkMoWangReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

/// <summary>Buys a bonus: 1 attack, 2 life.</summary>
[ProtoContract]
public class VelkMoWangBuffReq
{
    /// <summary>
    /// Any int can arrive, so the receiver has to handle values other than 1 and 2. An unset member
    /// is sent as 0.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int buffType;
}

[ProtoContract]
public class VelkMoWangBuffResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Null is not written, so check it before replacing the state held so far.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkMoWangResp? moWangResp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkStartMoWangReq
{
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public List<string> wiseSkillIds = [];
}
