/*
 * Describes the conquest map and the player's progress on it. VelkConquerConfigInfo holds the
 * fixed states and cities as two flat lists tied together by ids, while VelkConquerSummaryInfo
 * holds the changing part as a tree of states, cities and barriers. To show a state, code has to
 * join both by its id. The remaining messages are requests that raise a state, take its award,
 * mark it shown or appoint a manager, and the ranking.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The map, the same for every player.</summary>
[ProtoContract]
public class VelkConquerConfigInfo
{
    [ProtoMember(1, IsRequired = true)] public List<VelkState> states = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkCity> cities = [];
}

[ProtoContract]
public class VelkState
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    /// <summary>
    /// Marks where the chain of states starts; nextSid leads on from there. With state 1 as the
    /// beginning and nextSid 2, state 2 comes second, whatever the order of the list.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public bool begin;
    [ProtoMember(4, IsRequired = true)] public int headLevelSid;
    [ProtoMember(5, IsRequired = true)] public int nextSid;
    [ProtoMember(6, IsRequired = true)] public int banCountry;
    [ProtoMember(7, IsRequired = true)] public int vipLevel;
}

[ProtoContract]
public class VelkCity
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public bool begin;
    /// <summary>
    /// Ties the city to VelkState.id. The config does not nest cities in their states, so filter on
    /// this first and then follow begin and nextSid within the state.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int stateSid;
    [ProtoMember(5, IsRequired = true)] public int nextSid;
}

/// <summary>How far the player has come on the map.</summary>
[ProtoContract]
public class VelkConquerSummaryInfo
{
    /// <summary>
    /// Each entry mixes progress with the values of the current level, so replace an entry as a
    /// whole when a new VelkStateFull arrives.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkStateFull> states = [];
    [ProtoMember(2, IsRequired = true)] public long capacity;
    /// <summary>
    /// Also sent with the barriers of a city, so the copy received last is the one to trust. Null
    /// here if not set.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkZlzyFightLimit? fightLimit;
    [ProtoMember(4, IsRequired = true)] public long time;
}

[ProtoContract]
public class VelkStateFull
{
    /// <summary>
    /// Spelled unlike its type VelkStateDso; the wire carries tag 1 and not the name. May be null,
    /// so check before reading the state id from it.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkStateDso? stateDeo;
    [ProtoMember(2, IsRequired = true)] public VelkStateUp? stateUp;
    [ProtoMember(3, IsRequired = true)] public List<VelkStateAttribute> stateAttribute = [];
}

/// <summary>The player's standing in one state.</summary>
[ProtoContract]
public class VelkStateDso
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
    [ProtoMember(2, IsRequired = true)] public int currentLevel;
    [ProtoMember(3, IsRequired = true)] public int currentBoom;
    [ProtoMember(4, IsRequired = true)] public int currentAward;
    [ProtoMember(5, IsRequired = true)] public bool isPass;
    [ProtoMember(6, IsRequired = true)] public bool show;
    /// <summary>
    /// The player's cities, nested in the state, unlike the flat list of the config. Match them by
    /// citySid, not by position.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public List<VelkCityDso> cityInfos = [];
    /// <summary>
    /// The tags jump from 7 to 10 here. Do not close the gap: a peer still using tag 10 would no
    /// longer find this field.
    /// </summary>
    [ProtoMember(10, IsRequired = true)] public int stateArrtributeSid;
    [ProtoMember(11, IsRequired = true)] public int addBoomSpeed;
    [ProtoMember(12, IsRequired = true)] public List<int> difficultyStateAwards = [];
    [ProtoMember(13, IsRequired = true)] public int difficulty;
}

/// <summary>The player's standing in one city.</summary>
[ProtoContract]
public class VelkCityDso
{
    [ProtoMember(1, IsRequired = true)] public int citySid;
    [ProtoMember(2, IsRequired = true)] public bool isPass;
    [ProtoMember(3, IsRequired = true)] public bool show;
    /// <summary>
    /// The general in charge of the city; VelkReqAppointedManager sets it and the answer brings it
    /// back inside the whole state.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(5, IsRequired = true)] public int titleLevel;
    /// <summary>
    /// Holds progress alone. Names, order and difficulty of the fights are in VelkBarrier, joined
    /// by barrierSid.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public List<VelkBarrierDso> barrierDso = [];
    [ProtoMember(7, IsRequired = true)] public List<int> difficultyCityAwards = [];
}

/// <summary>What the current level of a state yields and needs.</summary>
[ProtoContract]
public class VelkStateUp
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    /// <summary>
    /// The limits stand here and the counters in VelkStateDso, so progress needs both: a needBoom
    /// of 100 beside a currentBoom of 30 leaves 70 to go, and awardMax goes with currentAward in
    /// the same way.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int needBoom;
    [ProtoMember(4, IsRequired = true)] public int outResource;
    [ProtoMember(5, IsRequired = true)] public int awardMax;
}

/// <summary>
/// Attack and defence values against each country, one row per title of a state.
/// </summary>
[ProtoContract]
public class VelkStateAttribute
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public int stateSid;
    [ProtoMember(4, IsRequired = true)] public int titleSid;
    [ProtoMember(5, IsRequired = true)] public int atkShu;
    /// <summary>
    /// The pairs run Shu, Wei, Wu, Qun from tag 5, attack on the odd tags and defence on the even.
    /// WarriorData numbers Wei before Shu, so do not work out a field here from a country number.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int defShu;
    [ProtoMember(7, IsRequired = true)] public int atkWei;
    [ProtoMember(8, IsRequired = true)] public int defWei;
    [ProtoMember(9, IsRequired = true)] public int atkWu;
    [ProtoMember(10, IsRequired = true)] public int defWu;
    [ProtoMember(11, IsRequired = true)] public int atkQun;
    [ProtoMember(12, IsRequired = true)] public int defQun;
    [ProtoMember(13, IsRequired = true)] public int defBao;
}

/// <summary>
/// Says how many fights the player may have and whether more can be bought; costGold matters when
/// isCanBuy is true.
/// </summary>
[ProtoContract]
public class VelkZlzyFightLimit
{
    [ProtoMember(1, IsRequired = true)] public int totalFightCount;
    [ProtoMember(2, IsRequired = true)] public int leaveFightCount;
    [ProtoMember(3, IsRequired = true)] public bool isCanBuy;
    [ProtoMember(4, IsRequired = true)] public int costGold;
}

/// <summary>
/// A price in items: so many of the item with this name. The silver patrol uses it both to quote a
/// price and to pay it.
/// </summary>
[ProtoContract]
public class VelkSpendMat
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int needCount;
}

[ProtoContract]
public class VelkReqStateUpLevel
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
}

[ProtoContract]
public class VelkRespStateUpLevel
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// The whole state and not just its level, because raising it also changes the VelkStateUp
    /// values.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkStateFull? stateFull;
}

[ProtoContract]
public class VelkReqStateGetAward
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
    /// <summary>
    /// Widens the request from the one state in stateSid to all of them.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool isAll;
}

[ProtoContract]
public class VelkRespStateGetAward
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// The answer has the amount but no VelkStateDso, so the caller must bring its own currentAward
    /// up to date.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int getAwardCount;
}

/// <summary>
/// Concerns the show flags that both VelkStateDso and VelkCityDso have. The answer is a bare
/// success flag, so the caller has to set its own copy from the ids it sent.
/// </summary>
[ProtoContract]
public class VelkReqZlzyStateShow
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
    [ProtoMember(2, IsRequired = true)] public int citySid;
}

[ProtoContract]
public class VelkRespZlzyStateShow
{
    [ProtoMember(1, IsRequired = true)] public bool success;
}

[ProtoContract]
public class VelkReqAppointedManager
{
    [ProtoMember(1, IsRequired = true)] public int stateSid;
    [ProtoMember(2, IsRequired = true)] public int citySid;
    [ProtoMember(3, IsRequired = true)] public string wujiangName = "";
}

[ProtoContract]
public class VelkRespAppointedManager
{
    [ProtoMember(1, IsRequired = true)] public bool result;
    /// <summary>
    /// Includes all city entries of the state, so it can take the place of the old VelkStateDso
    /// even if the general was moved from another city.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkStateDso? stateDso;
}

/// <summary>
/// A row of the ranking. Zone and player go together, as the list can bring players of different
/// zones.
/// </summary>
[ProtoContract]
public class VelkConquerRank
{
    [ProtoMember(1, IsRequired = true)] public string playerId = "";
    [ProtoMember(2, IsRequired = true)] public string playerName = "";
    [ProtoMember(3, IsRequired = true)] public string zoneId = "";
    [ProtoMember(4, IsRequired = true)] public string zoneName = "";
    [ProtoMember(5, IsRequired = true)] public string headTexture = "";
    [ProtoMember(6, IsRequired = true)] public long capacity;
    [ProtoMember(7, IsRequired = true)] public int rank;
    [ProtoMember(8, IsRequired = true)] public int level;
    [ProtoMember(9, IsRequired = true)] public int breakLevel;
}

[ProtoContract]
public class VelkRespZlzyRankInfo
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// This and rank are the asking player's own, kept outside the list so that they are known even
    /// when the player is not among its rows.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public long capacity;
    [ProtoMember(3, IsRequired = true)] public int rank;
    [ProtoMember(4, IsRequired = true)] public List<VelkConquerRank> playerRankInfos = [];
}
