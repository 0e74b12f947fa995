/*
 * Carries the protobuf messages for the result of a battle, and the small records that other
 * messages share. VelkBattleEndRespExt wraps the result itself, VelkBattleEndResp, together with
 * the player data it changed, so that the receiver can show the one and replace its copies with
 * the other. BattleDropItem also serves the cross-server rewards, and VelkHurtRecord the fight
 * history and the battle reports of two arenas, so a change to either reaches beyond this result.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The outcome of a fight, with everything of the player that it changed.</summary>
[ProtoContract]
public class VelkBattleEndRespExt
{
    /// <summary>
    /// The wrapper can arrive without it, since null is not written, so check it before reading the
    /// outcome.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkBattleEndResp? resp;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkFormation? formation;
    [ProtoMember(4, IsRequired = true)] public List<VelkWuJiang> wuJiangDetails = [];
    [ProtoMember(5, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkPackageItemInfo> packageItems = [];
}

[ProtoContract]
public class VelkBattleEndResp
{
    [ProtoMember(1, IsRequired = true)] public int playerExpAdd;
    [ProtoMember(2, IsRequired = true)] public int moneyAdd;
    [ProtoMember(3, IsRequired = true)] public int playerOldLevel;
    [ProtoMember(4, IsRequired = true)] public int playerNewLevel;
    /// <summary>
    /// Has to be read together with the levels. Going from 0.8 at level 10 to 0.1 at level 11 is a
    /// gain although the rate falls, so comparing the rates alone misleads.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public float oldPlayerExpRate;
    [ProtoMember(6, IsRequired = true)] public float newPlayerExpRate;
    [ProtoMember(7, IsRequired = true)] public bool isWin;
    [ProtoMember(8, IsRequired = true)] public List<VelkBattleEndWuJiang> wuJiangs = [];
    [ProtoMember(9, IsRequired = true)] public List<BattleDropItem> items = [];
    [ProtoMember(10, IsRequired = true)] public int count;
    [ProtoMember(11, IsRequired = true)] public int needPower;
    [ProtoMember(12, IsRequired = true)] public int leaveCount;
    [ProtoMember(13, IsRequired = true)] public int star;
}

/// <summary>
/// One general's part in the result. Old and new values stand side by side, so his progress can be
/// shown even after the held copy of him has been replaced.
/// </summary>
[ProtoContract]
public class VelkBattleEndWuJiang
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int oldLevel;
    [ProtoMember(3, IsRequired = true)] public int newLevel;
    [ProtoMember(4, IsRequired = true)] public int expAdd;
    /// <summary>
    /// As with the player's rates, the level has to be compared first, because a rise in level
    /// starts the rate anew.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public float oldExpRate;
    [ProtoMember(6, IsRequired = true)] public float newExpRate;
    [ProtoMember(7, IsRequired = true)] public int star;
    [ProtoMember(8, IsRequired = true)] public int breakLevel;
    [ProtoMember(9, IsRequired = true)] public int killNum;
    [ProtoMember(10, IsRequired = true)] public int addNum;
    [ProtoMember(11, IsRequired = true)] public int killLevel;
    [ProtoMember(12, IsRequired = true)] public bool isAwake;
}

[ProtoContract]
public class BattleDropItem
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    /// <summary>
    /// Written even when 0, so a row with no items in it is still told apart by its count.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int count;
}

[ProtoContract]
public class KillWuJiangItem
{
    [ProtoMember(1, IsRequired = true)] public string wuJiang = "";
    [ProtoMember(2, IsRequired = true)] public int killCount;
}

/// <summary>Damage dealt in one fight.</summary>
[ProtoContract]
public class VelkHurtRecord
{
    [ProtoMember(1, IsRequired = true)] public List<VelkHurtRecordItem> myHurts = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkHurtRecordItem> enemyHurts = [];
}

[ProtoContract]
public class VelkHurtRecordItem
{
    /// <summary>
    /// He is named by a string and described by the three ints below, so a row can be drawn for an
    /// opponent's general whom the player does not own.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int hurt;
    [ProtoMember(3, IsRequired = true)] public int breakLevel;
    [ProtoMember(4, IsRequired = true)] public int star;
    [ProtoMember(5, IsRequired = true)] public int level;
}
