/*
 * Carries the protobuf messages of the cross-server arena: the opening screen, the choice of an
 * opponent, the teams, the duels, the purchase of attempts, the rewards and the worship.
 * VelkInitCrossPvpInfo gathers what the screen needs at first, and later answers bring back
 * VelkCrossPvpInfo or VelkPlayerInfo so that the receiver can replace its copy. Several answers
 * pair an int status with a msg text. Nullable members are left out of the message while null, and
 * lists start empty, so a reader checks the former for null and can simply walk the latter.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkInitCrossPvpInfo
{
    [ProtoMember(1, IsRequired = true)] public VelkCrossPvpInfo? crossPvpInfo;
    [ProtoMember(2, IsRequired = true)] public List<VelkCrossRank> ranks = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkFormation> formations = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkCrossRank> lastSeasonRank = [];
    [ProtoMember(5, IsRequired = true)] public int lastSeasonSelfRank;
    /// <summary>
    /// The spelling does not matter to protobuf, which sends the tag 6, but code that uses the
    /// member has to follow it.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<int> worshipStaus = [];
    [ProtoMember(7, IsRequired = true)] public int curRank;
}

/// <summary>Attempts, prices and waiting times in seconds.</summary>
[ProtoContract]
public class VelkCrossPvpInfo
{
    [ProtoMember(1, IsRequired = true)] public int leaveCount;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int buyMoney;
    [ProtoMember(4, IsRequired = true)] public bool canBuy;
    /// <summary>
    /// An int in seconds, while the members of the same name in VelkPVPInfo and VelkWangZheInfo are
    /// longs, so do not copy a value across without checking its unit.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public int nextFightTime;
    [ProtoMember(6, IsRequired = true)] public int resetCDMoney;
    /// <summary>
    /// Starts as an empty object, so it is written even when nobody has filled it; a null check
    /// does not tell whether the standing is known.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public VelkCrossPvpRemoteInfo pvpInfo = new();
    [ProtoMember(8, IsRequired = true)] public int nextRecoverTime;
    /// <summary>
    /// Without IsRequired a 0 is not written, and a reader that finds no tag 200 keeps 0, so an
    /// absent step and a step of 0 look the same.
    /// </summary>
    [ProtoMember(200)] public int recoverStep;
}

/// <summary>The player's standing among all servers.</summary>
[ProtoContract]
public class VelkCrossPvpRemoteInfo
{
    [ProtoMember(1, IsRequired = true)] public string playeId = "";
    [ProtoMember(2, IsRequired = true)] public string officialRank = "";
    [ProtoMember(3, IsRequired = true)] public string official = "";
    [ProtoMember(4, IsRequired = true)] public bool hasStartBattle;
    /// <summary>
    /// Travels as text, beside the flag hasStartBattle, so test the flag rather than the text to
    /// learn whether a battle has begun.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public string startBattleTime = "";
    [ProtoMember(6, IsRequired = true)] public int score;
    [ProtoMember(7, IsRequired = true)] public int rank;
}

/// <summary>
/// One row of a ranking. It repeats the name, level and picture of the player, so that a list can
/// be drawn without asking for players of other servers one by one.
/// </summary>
[ProtoContract]
public class VelkCrossRank
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string zone = "";
    [ProtoMember(3, IsRequired = true)] public string nickName = "";
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public string headTexture = "";
    [ProtoMember(6, IsRequired = true)] public int rank;
    [ProtoMember(7, IsRequired = true)] public int score;
    [ProtoMember(8, IsRequired = true)] public string zoneNum = "";
    [ProtoMember(9, IsRequired = true)] public string official = "";
}

[ProtoContract]
public class VelkSelectCrossPvpOppResp
{
    /// <summary>
    /// Written even when 0, so the receiver can read it before it uses the opponent's data, which
    /// stays at its defaults when it was not filled.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public string zone = "";
    [ProtoMember(3, IsRequired = true)] public string zoneNum = "";
    [ProtoMember(4, IsRequired = true)] public string playerId = "";
    [ProtoMember(5, IsRequired = true)] public string nickName = "";
    [ProtoMember(6, IsRequired = true)] public string officialRank = "";
    [ProtoMember(7, IsRequired = true)] public string official = "";
    [ProtoMember(8, IsRequired = true)] public int level;
    [ProtoMember(9, IsRequired = true)] public string headTexture = "";
    [ProtoMember(10, IsRequired = true)] public List<VelkFormation> formations = [];
    [ProtoMember(11, IsRequired = true)] public List<WuJiangBase> wuJiangs = [];
    [ProtoMember(12, IsRequired = true)] public string msg = "";
    [ProtoMember(13, IsRequired = true)] public int hideCount;
    /// <summary>
    /// The capital letter sets it apart from its neighbours in C#; on the wire it is just tag 14.
    /// </summary>
    [ProtoMember(14, IsRequired = true)] public int OppScore;
}

[ProtoContract]
public class VelkCrossFormationPB
{
    [ProtoMember(1, IsRequired = true)] public List<VelkFormation> formations = [];
    [ProtoMember(2, IsRequired = true)] public bool isRevenge;
    /// <summary>
    /// A long, as is the time in VelkCrossRevengeReq.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public long time;
}

[ProtoContract]
public class VelkCrossFormationResp
{
    [ProtoMember(1, IsRequired = true)] public VelkCrossFormationPB? formation;
    [ProtoMember(2, IsRequired = true)] public VelkCrossPvpInfo? pvpInfo;
}

/// <summary>
/// Nothing but the time is sent, so the fight to be avenged has to be found from it and from who is
/// asking.
/// </summary>
[ProtoContract]
public class VelkCrossRevengeReq
{
    [ProtoMember(1, IsRequired = true)] public long time;
}

/// <summary>Which teams fight next, and the level that they fight in.</summary>
[ProtoContract]
public class VelkBattleResp
{
    [ProtoMember(1, IsRequired = true)] public int myFormationId;
    [ProtoMember(2, IsRequired = true)] public int oppFormationId;
    [ProtoMember(3, IsRequired = true)] public int status;
    /// <summary>
    /// May be null, and is then absent from the message, so look at status before entering the
    /// level.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public LevelInfo? levelInfo;
    [ProtoMember(5, IsRequired = true)] public string msg = "";
}

/// <summary>A survivor of one duel.</summary>
[ProtoContract]
public class VelkCrossPvpBattleWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string wuJ = "";
    [ProtoMember(2, IsRequired = true)] public int anger;
    [ProtoMember(3, IsRequired = true)] public int bloodloss;
    /// <summary>
    /// Sent on its own, so that a reader learns of a death without comparing bloodloss with a
    /// maximum that this message does not hold.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public bool isDead;
}

[ProtoContract]
public class VelkCrossPvpBuyResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    /// <summary>
    /// Both this and crossPvpInfo are nullable, so keep the copies already held when one of them is
    /// missing.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkCrossPvpInfo? crossPvpInfo;
    [ProtoMember(4, IsRequired = true)] public string msg = "";
}

/// <summary>Earned by place, or by score when the rank is below 1.</summary>
[ProtoContract]
public class VelkCrossPvpRewardItem
{
    /// <summary>
    /// A row with rank 3 is for the third place. With rank 0 the place says nothing, and minScore
    /// and maxScore decide.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int rank;
    [ProtoMember(2, IsRequired = true)] public int minScore;
    [ProtoMember(3, IsRequired = true)] public int maxScore;
    [ProtoMember(4, IsRequired = true)] public string officialRank = "";
    [ProtoMember(5, IsRequired = true)] public string official = "";
    /// <summary>
    /// Uses the name and count pairs of battle drops, so a change to BattleDropItem reaches these
    /// rewards as well.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<BattleDropItem> dropItems = [];
}

[ProtoContract]
public class VelkCrossPvpRewardResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkCrossPvpRewardItem> crossPvpRewardItems = [];
}

[ProtoContract]
public class VelkWorshipResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public List<int> worshStatus = [];
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
