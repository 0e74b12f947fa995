/*
 * Carries the rankings and the rewards that depend on a rank. VelkRankReq asks for a number of
 * entries of one ranking, and VelkRankResp returns them with the player's own place;
 * VelkRankPlayerDetailReq then asks about a single player. VelkCheckRewardReq fetches the rewards
 * by rank and counts its rankings by a numbering of its own.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Values for rankType. They are int constants and not an enum, so the field can also carry a
/// number outside 1 to 12.
/// </summary>
public static class VelkRankType
{
    public const int PVP = 1;
    public const int MoWang = 2;
    public const int WangZhe = 3;
    public const int XianRen = 4;
    public const int Level = 5;
    public const int Fight = 6;
    public const int Kill = 7;
    public const int ChangBanPo = 8;
    public const int QiXingGuan = 9;
    public const int Army = 10;
    public const int LimitBoss = 11;
    public const int BigMillionaire = 12;
}

[ProtoContract]
public class VelkRankReq
{
    [ProtoMember(1, IsRequired = true)] public int rankType;
    [ProtoMember(2, IsRequired = true)] public int count;
}

/// <summary>The player's own rank is below 0 without one.</summary>
[ProtoContract]
public class VelkRankResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRankPlayerInfo> infos = [];
    /// <summary>
    /// A fresh object holds 0, which does not mean unranked, so a negative value has to be set for
    /// a player without a rank.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int myRank;
    [ProtoMember(3, IsRequired = true)] public int myVal;
}

[ProtoContract]
public class VelkRankPlayerInfo
{
    [ProtoMember(1, IsRequired = true)] public VelkPlayerBaseInfo playerBaseInfo = new();
    [ProtoMember(2, IsRequired = true)] public int rank;
    [ProtoMember(3, IsRequired = true)] public int val;
}

[ProtoContract]
public class VelkRankPlayerDetailReq
{
    [ProtoMember(1, IsRequired = true)] public int rankType;
    [ProtoMember(2, IsRequired = true)] public string playerId = "";
}

[ProtoContract]
public class VelkRankPlayerDetailResp
{
    /// <summary>
    /// These three also occur in VelkPlayerBaseInfo, but under the numbers 6, 8 and 9, so the bytes
    /// of one message cannot be read as the other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkPlayerWuJiangInfo> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public string armyName = "";
    [ProtoMember(3, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];
}

[ProtoContract]
public class VelkSingleRankReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkSingleRankResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRankPlayerInfo> players = [];
}

/// <summary>Ranking 1 roulette, 2 limited-time general, 3 dice board, 4 spending over all servers.</summary>
[ProtoContract]
public class VelkCheckRewardReq
{
    /// <summary>
    /// Not a VelkRankType: 3 is the dice board here and WangZhe there.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int rewardType;
}

[ProtoContract]
public class VelkCheckRewardResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRewardRecord> records = [];
    [ProtoMember(2, IsRequired = true)] public int myRank;
}

/// <summary>What the ranks from minRank to maxRank win.</summary>
[ProtoContract]
public class VelkRewardRecord
{
    /// <summary>
    /// Both ends belong to the band: 4 and 10 cover seven ranks, and a reward for one rank alone
    /// has the same number twice.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int minRank;
    [ProtoMember(2, IsRequired = true)] public int maxRank;
    [ProtoMember(3, IsRequired = true)] public int silver;
    [ProtoMember(4, IsRequired = true)] public int gold;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> items = [];
}
