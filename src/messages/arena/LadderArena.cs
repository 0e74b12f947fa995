/*
 * Carries the protobuf messages of the ladder arena, from the player's standing and the lists of
 * opponents to buying attempts, ending the wait and starting a fight. VelkPVPInfo is the shared
 * state: the answers to a purchase and to a reset bring a new one beside the player's info, to
 * replace the held copies.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkPVPInfo
{
    [ProtoMember(1, IsRequired = true)] public int rank;
    [ProtoMember(2, IsRequired = true)] public int leaveCount;
    [ProtoMember(3, IsRequired = true)] public int totalCount;
    [ProtoMember(4, IsRequired = true)] public int buyCount;
    [ProtoMember(5, IsRequired = true)] public int buyMoney;
    /// <summary>
    /// Starts as an object, so a fresh VelkPVPInfo has a formation to read even before one is
    /// chosen.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public VelkFormation formation = new();
    [ProtoMember(7, IsRequired = true)] public long nextFightTime;
    [ProtoMember(8, IsRequired = true)] public int resetCDMoney;
}

[ProtoContract]
public class VelkPVPReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

/// <summary>Asks for so many rows of a ranking or of fight records.</summary>
[ProtoContract]
public class VelkPVPLadderReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkPVPLadderResp
{
    /// <summary>
    /// The name sets no limit; the number of rows wished for is the count in VelkPVPLadderReq, so
    /// walk the list by its own length.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkRankPlayerInfo> first20 = [];
}

[ProtoContract]
public class VelkPVPOppReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkPVPOppResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkRankPlayerInfo> opponents = [];
}

[ProtoContract]
public class VelkBuyPvpCountReq
{
    [ProtoMember(1, IsRequired = true)] public int val;
}

[ProtoContract]
public class VelkBuyPvpCountResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Null is left out of the message, so check it and playerInfo before replacing what is held.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkPVPInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkPVPResetCDResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPVPInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkStartPVPReq
{
    /// <summary>
    /// The opponent is given by id and by name, the same two things that VelkPVPBattleEndReq
    /// reports when the fight is over.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string oppId = "";
    [ProtoMember(2, IsRequired = true)] public string oppName = "";
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseskillIds = [];
}

[ProtoContract]
public class VelkPVPChangeFormationReq
{
    /// <summary>
    /// The four places have tags of their own, so a place left empty does not shift the others:
    /// without a second general the third still arrives as wuJiang3, where in a list he would move
    /// up.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string wuJiang1 = "";
    [ProtoMember(2, IsRequired = true)] public string wuJiang2 = "";
    [ProtoMember(3, IsRequired = true)] public string wuJiang3 = "";
    [ProtoMember(4, IsRequired = true)] public string wuJiang4 = "";
}

[ProtoContract]
public class VelkPVPChangeFormationResp
{
    [ProtoMember(1, IsRequired = true)] public VelkFormation? formation;
}
