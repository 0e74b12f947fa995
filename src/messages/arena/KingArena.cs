/*
 * Carries the protobuf messages of the Kings' Arena, where a player fights with several teams.
 * VelkWangZhePB opens the screen, a selection request brings a list of opponents, and a battle
 * request is answered with the levels to fight in their order. Counters and waiting time travel
 * together in VelkWangZheInfo, which the answers to a purchase and to a reset bring anew. The
 * selection and battle requests can change the teams on the way, so a separate change request need
 * not come first.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The player's three teams, counters and the rewards by rank.</summary>
[ProtoContract]
public class VelkWangZhePB
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFormation> formations = [];
    /// <summary>
    /// Starts as an object here, while the answers below declare theirs nullable, so the opening
    /// screen can read it without a null check.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkWangZheInfo info = new();
    [ProtoMember(3, IsRequired = true)] public List<VelkRewardRecord> records = [];
}

[ProtoContract]
public class VelkWangZheInfo
{
    [ProtoMember(1, IsRequired = true)] public int leaveCount;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int rank;
    [ProtoMember(4, IsRequired = true)] public int buyCount;
    [ProtoMember(5, IsRequired = true)] public int buyMoney;
    /// <summary>
    /// A long, unlike the int of the same name in VelkCrossPvpInfo; the two are separate types, so
    /// code for one arena's wait does not fit the other unchanged.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public long nextFightTime;
    [ProtoMember(7, IsRequired = true)] public int resetCDMoney;
}

[ProtoContract]
public class VelkWangZheOpp
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int rank;
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public string headTexture = "";
    /// <summary>
    /// Do not index a fixed three teams. KingSecrets.TeamsShown sets how many of a lord's teams are
    /// told: none at rank 1, one at rank 50, two at 51 and at 300, three from 301 on and also for a
    /// rank below 1.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkFormation> formations = [];
    [ProtoMember(7, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(8, IsRequired = true)] public int vipLevel;
    [ProtoMember(9, IsRequired = true)] public string armyName = "";
}

[ProtoContract]
public class VelkWangZheRankPlayerInfo
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string nickName = "";
    [ProtoMember(3, IsRequired = true)] public int rank;
    [ProtoMember(4, IsRequired = true)] public string headTexture = "";
    [ProtoMember(5, IsRequired = true)] public int level;
    /// <summary>
    /// What it counts is not said in the message, so the receiver has to know it from the ranking
    /// it asked for.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int val;
    /// <summary>
    /// The limit of KingSecrets.TeamsShown concerns a ranked player's teams, so expect a list
    /// shorter than three.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<VelkFormation> formations = [];
    [ProtoMember(8, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
}

[ProtoContract]
public class VelkWangZheHositility
{
    [ProtoMember(1, IsRequired = true)] public VelkWangZheOpp? opp;
    [ProtoMember(2, IsRequired = true)] public string time = "";
}

[ProtoContract]
public class VelkWangZheRank
{
    [ProtoMember(1, IsRequired = true)] public int rank;
}

[ProtoContract]
public class VelkWangZheChangeFormationReq
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFormation> formations = [];
}

[ProtoContract]
public class VelkWangZheChangeFormationResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
}

[ProtoContract]
public class VelkWangZheSelectOppReq
{
    /// <summary>
    /// Tells whether formations is meant to replace the teams. An empty list and a list that was
    /// not sent look alike to the reader, so the flag is what separates keeping the teams from
    /// changing them.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public bool changeFormation;
    [ProtoMember(2, IsRequired = true)] public List<VelkFormation> formations = [];
}

[ProtoContract]
public class VelkSelectWangZheOppResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkWangZheOpp> opps = [];
}

[ProtoContract]
public class VelkWangZheBattleReq
{
    [ProtoMember(1, IsRequired = true)] public string oppId = "";
    /// <summary>
    /// Works as in VelkWangZheSelectOppReq: the flag, not the length of the list, says whether the
    /// teams change.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool changeFormation;
    [ProtoMember(3, IsRequired = true)] public List<VelkFormation> formations = [];
}

/// <summary>The battles of one challenge in the order in which they are fought.</summary>
[ProtoContract]
public class VelkWangZheBattleResp
{
    [ProtoMember(1, IsRequired = true)] public List<LevelInfo> levelInfos = [];
}

[ProtoContract]
public class VelkBuyWangZheResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Nullable together with playerInfo, so read success first and keep the values already held
    /// when either is missing.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkWangZheInfo? wangZheInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkWangZheResetCDResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWangZheInfo? wangZheInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
