/*
 * Carries the tower run: its state, its floors, and the requests and answers that move it on.
 * VelkTongTianInitResp sends the run together with the floors, while the reset and SaoDang answers
 * send VelkTongTianInfo again with a success flag and the player's data, so the client can replace
 * its copy of the run. Deaths are marked per wuJiang, both for the player's side in
 * VelkTongTianInfo and for the guards of a floor.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>State of the tower run.</summary>
[ProtoContract]
public class VelkTongTianInfo
{
    [ProtoMember(1, IsRequired = true)] public int todayCount;
    [ProtoMember(2, IsRequired = true)] public int totalCount;
    [ProtoMember(3, IsRequired = true)] public int currentFloor;
    [ProtoMember(4, IsRequired = true)] public int minWuJiangLevel;
    /// <summary>
    /// Independent of isGameOver and passed: the three flags allow eight combinations and the class
    /// rules none out, so the code that fills it must keep them consistent.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public bool isStarted;
    [ProtoMember(6, IsRequired = true)] public bool isGameOver;
    [ProtoMember(7, IsRequired = true)] public bool passed;
    [ProtoMember(8, IsRequired = true)] public VelkFormation formation = new();
    /// <summary>
    /// Ties each death mark to a wuJiang by name, not by a place in formation.
    /// </summary>
    [ProtoMember(9, IsRequired = true)] public List<VelkTongTianWuJiangItem> wuJiangs = [];
}

[ProtoContract]
public class VelkTongTianWuJiangItem
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public bool isDead;
}

/// <summary>A floor, its guard and the fight souls it drops.</summary>
[ProtoContract]
public class VelkTongTianFloorItem
{
    [ProtoMember(1, IsRequired = true)] public int floorId;
    [ProtoMember(2, IsRequired = true)] public string guarderName = "";
    [ProtoMember(3, IsRequired = true)] public string guarderNickName = "";
    [ProtoMember(4, IsRequired = true)] public string headTexture = "";
    [ProtoMember(5, IsRequired = true)] public int fight;
    /// <summary>
    /// The doubled prefix of the element type exists only in C#; type names are not sent.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkVelkTongTianGuardWuJiang> wuJiangs = [];
    [ProtoMember(7, IsRequired = true)] public List<string> dropItems = [];
    /// <summary>
    /// Ids alone, while wiseskillDatas at tag 9 carries skill objects. They are separate lists, so
    /// a change to one has to be made in the other too.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public List<string> wiseSkillIds = [];
    [ProtoMember(9, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];
}

[ProtoContract]
public class VelkVelkTongTianGuardWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public int breakLevel;
    [ProtoMember(5, IsRequired = true)] public bool isDead;
    [ProtoMember(6, IsRequired = true)] public bool isAwake;
}

[ProtoContract]
public class VelkTongTianInitResp
{
    /// <summary>
    /// Can be null and is then missing from the stream, whereas floorItems is at worst empty; check
    /// it before reading currentFloor.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkTongTianInfo? info;
    [ProtoMember(2, IsRequired = true)] public List<VelkTongTianFloorItem> floorItems = [];
}

[ProtoContract]
public class VelkTongTianResetResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Nullable like playerInfo, which lets an answer with success false go out without either.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkTongTianInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkTongTianSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
}

[ProtoContract]
public class VelkTongTianSaoDangResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkTongTianInfo? info;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// Fight souls have a list and an element type of their own, so code that adds up the gains
    /// must read rewardItems as well.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public List<FightSoulItem> fightSoulItems = [];
    [ProtoMember(5, IsRequired = true)] public List<BattleDropItem> rewardItems = [];
}

[ProtoContract]
public class VelkTongTianBattleReq
{
    /// <summary>
    /// No floor is sent along, so the receiver has to take it from the run it keeps.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(2, IsRequired = true)] public List<string> wiseSkillIds = [];
}

[ProtoContract]
public class VelkTongTianResultWuJiang
{
    /// <summary>
    /// Has the same members and tags as VelkTongTianWuJiangItem, so equal values give equal bytes;
    /// a change to one class alone ends that match.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public bool isDead;
}
