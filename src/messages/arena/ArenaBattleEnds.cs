/*
 * Carries the protobuf messages that report how an arena or legion war fight ended and bring back
 * what it changed. A request tells the outcome as a win flag or as counts of wins and losses, and
 * for some arenas adds damage records or the state of the generals. The answer brings the new
 * standing, a reward or a status code. There is no logic here: sender and receiver agree through
 * the member numbers, so renumbering a member breaks the exchange. The static classes name the
 * codes that travel as plain ints.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkPVPBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public string opponentId = "";
    [ProtoMember(2, IsRequired = true)] public string opponentName = "";
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    /// <summary>
    /// Null is not written although the member is marked required, so the reader gets null back and
    /// has to check.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkHurtRecord? hurtRecord;
}

[ProtoContract]
public class VelkPVPBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndRespExt? battleEnd;
    [ProtoMember(2, IsRequired = true)] public VelkPVPInfo? pvpInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerMailDetail? rankMail;
    /// <summary>
    /// Both ranks are sent so that the move can be shown without remembering the earlier one: 120
    /// and 95 give 25 places.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int oldRank;
    [ProtoMember(5, IsRequired = true)] public int newRank;
    [ProtoMember(6, IsRequired = true)] public int rewardGold;
}

[ProtoContract]
public class VelkWangZheBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public string oppId = "";
    /// <summary>
    /// A challenge is made of several battles, so the request sends counts, for example 2 and 1,
    /// and the answer sums them up in one isWin.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int winCount;
    [ProtoMember(3, IsRequired = true)] public int loseCount;
    [ProtoMember(4, IsRequired = true)] public List<VelkHurtRecord> hurtRecords = [];
}

[ProtoContract]
public class VelkWangZheBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public VelkWangZheInfo? wangZheInfo;
}

/// <summary>A fight that does not end its series.</summary>
[ProtoContract]
public class VelkCrossPvpBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public List<VelkCrossPvpBattleWuJiang> myWuJs = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkCrossPvpBattleWuJiang> oppWuJs = [];
}

/// <summary>The fight that ends its series.</summary>
[ProtoContract]
public class VelkCrossPvpAllBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
}

[ProtoContract]
public class VelkCrossPvpBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public int scoreChange;
    [ProtoMember(3, IsRequired = true)] public VelkCrossPvpRemoteInfo? remoteInfo;
}

[ProtoContract]
public class VelkMeleePvpBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
}

[ProtoContract]
public class VelkMeleePvpBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public VelkMeleePVPFightRecord? record;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public int status;
}

public static class VelkEMeleePVPBattleendStatus
{
    /// <summary>
    /// GameOver is 0, the default of an int, so a status that nobody set reads as GameOver.
    /// </summary>
    public const int GameOver = 0, Next = 1, TimeInvalid = 2;
}

[ProtoContract]
public class VelkLegionWarBattleEndReq
{
    /// <summary>
    /// The request that started the fight travels inside this one, so a change to its members
    /// changes this message too.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkStartLegionWarReq? startReq;
    [ProtoMember(2, IsRequired = true)] public bool isWin;
    [ProtoMember(3, IsRequired = true)] public List<VelkLegionWarBattleWuJiang> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkLegionWarBattleWuJiang> enemies = [];
}

/// <summary>
/// The two members numbered from 200 lack IsRequired, so protobuf-net leaves them out while they
/// are 0, and a reader that knows just the tags 1 to 4 skips them.
/// </summary>
[ProtoContract]
public class VelkLegionWarBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public bool isWin;
    [ProtoMember(3, IsRequired = true)] public List<VelkLegionWarTeamWuJiang> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkLegionWarTeamWuJiang> enemies = [];

    /// <summary>What the fight has added to the legion's score.</summary>
    [ProtoMember(200)] public int score;

    /// <summary>War medals due to him so far, which come by mail after the round.</summary>
    [ProtoMember(201)] public int medals;
}

public static class VelkLegionWarBattleEndStatus
{
    /// <summary>
    /// Success is 0 and so also the value of an unset status; a refusal has to be set explicitly.
    /// </summary>
    public const int Success = 0, NoMatchLegion = 1, AttackInvalid = 2, AlreadyDead = 3, WrongDate = 4;
}

[ProtoContract]
public class VelkHuBaoBattleEndReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public bool isWin;
}

/// <summary>What the reward val counts is told by type, a VelkEHuBaoType.</summary>
[ProtoContract]
public class VelkHuBaoBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public bool isWin;
    [ProtoMember(2, IsRequired = true)] public int type;
    /// <summary>
    /// With type 1 a val of 300 means 300 Exp; gold is counted apart from it in its own member.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int val;
    [ProtoMember(4, IsRequired = true)] public int gold;
    [ProtoMember(5, IsRequired = true)] public VelkHuBaoResp? resp;
    [ProtoMember(6, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(7, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

public static class VelkEHuBaoType
{
    public const int Silver = 0, Exp = 1, Item = 2;
}
