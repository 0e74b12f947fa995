/*
 * Defines the protobuf messages for the weapons that belong to single generals, from quenching
 * with materials through forging to completion. ExclusiveForgeResp delivers the weapons together
 * with the shared limits and material tables, and the later requests name a general to act on that
 * general's weapon. Their responses return the changed weapon with a success flag and a tip text,
 * plus whichever general, player or bag data goes with that step. weaponState tells how far a
 * weapon has come.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Has no fields and serializes to zero bytes; the request is known only by its message type, so
/// the class must exist even though it is empty.
/// </summary>
[ProtoContract]
public class ExclusiveForgeReq
{
}

/// <summary>Times are in milliseconds.</summary>
[ProtoContract]
public class ExclusiveForgeResp
{
    [ProtoMember(1, IsRequired = true)] public List<ExclusiveWeapon> exclusiveWeapons = [];
    [ProtoMember(2, IsRequired = true)] public List<QuenchingMaterialItem> quenchingMaterials = [];
    [ProtoMember(3, IsRequired = true)] public List<ForgeMaterialItem> forgeMaterials = [];
    /// <summary>
    /// This limit and the two after it are sent once beside the lists, not per weapon, so they
    /// apply to all weapons in the answer.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int limitNum;
    [ProtoMember(5, IsRequired = true)] public int maxForgeLevel;
    [ProtoMember(6, IsRequired = true)] public int requireQuenchingExp;
    /// <summary>
    /// An int of milliseconds reaches at most 2,147,483,647, about 24.8 days; a longer forging time
    /// would overflow.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int forgeTotalTime;
}

/// <summary>The weapon that only one general can carry.</summary>
[ProtoContract]
public class ExclusiveWeapon
{
    [ProtoMember(1, IsRequired = true)] public string weaponName = "";
    [ProtoMember(2, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(3, IsRequired = true)] public int weaponState;
    /// <summary>
    /// Progress towards requireQuenchingExp in ExclusiveForgeResp: with 30 here and 100 there, 70
    /// are still needed.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int currentQuenchingExp;
    [ProtoMember(5, IsRequired = true)] public int alreadyInputNum;
    /// <summary>
    /// A remaining span, not a point in time, so a client showing a countdown must note when the
    /// message arrived and subtract from there.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public long forgeRestTime;
    [ProtoMember(7, IsRequired = true)] public List<ExclusiveAttributeItem> exclusiveAttributes = [];
    [ProtoMember(8, IsRequired = true)] public int forgeLevel;
    [ProtoMember(9, IsRequired = true)] public int breakLevel;
}

/// <summary>
/// Values rise with progress, and the negative ones mean there is no weapon to work on yet. A
/// weapon whose state was never set reads as InQuenching, because that is 0. Protobuf writes a
/// negative int32 as ten bytes, so -1 and -2 cost more than the other states but arrive intact.
/// </summary>
public static class ExclusiveWeaponState
{
    public const int NotOpen = -2;
    public const int NotObtained = -1;
    public const int InQuenching = 0;
    public const int ReadyToForge = 1;
    public const int InForging = 2;
    public const int ForgeDone = 3;
    public const int Finished = 4;
}

[ProtoContract]
public class QuenchingMaterialItem
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int expAddition;
    [ProtoMember(3, IsRequired = true)] public int cost;
}

/// <summary>One attribute now and after the next forging.</summary>
[ProtoContract]
public class ExclusiveAttributeItem
{
    [ProtoMember(1, IsRequired = true)] public string attributeName = "";
    [ProtoMember(2, IsRequired = true)] public float formerAttribute;
    [ProtoMember(3, IsRequired = true)] public float laterAttribute;
}

/// <summary>
/// Keys for attributeName. Compare through the constants, as name and value can differ: MagDam is
/// "maghurt", and the capital letters inside "hitRate" count.
/// </summary>
public static class ExclusiveAttributeItemType
{
    public const string Life = "life";
    public const string Hurt = "hurt";
    public const string Crit = "crit";
    public const string Dodge = "dodge";
    public const string HitRate = "hitRate";
    public const string MagDam = "maghurt";
    public const string PhyCritDam = "phyCritDam";
    public const string MagCritDam = "magCritDam";
}

/// <summary>What one forge level of a general's weapon costs.</summary>
[ProtoContract]
public class ForgeMaterialItem
{
    [ProtoMember(1, IsRequired = true)] public List<ForgeMaterialItemInfo> itemsInfo = [];
    /// <summary>
    /// forgeMaterials is one flat list, so finding a cost takes both this level and wujiangName;
    /// the level alone can match entries of several generals.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int forgeLevel;
    [ProtoMember(3, IsRequired = true)] public int goldConsume;
    [ProtoMember(4, IsRequired = true)] public string wujiangName = "";
}

[ProtoContract]
public class ForgeMaterialItemInfo
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int requireNum;
}

[ProtoContract]
public class ExclusiveWeaponsAttributeResp
{
    [ProtoMember(1, IsRequired = true)] public List<ExclusiveWeapon> exclusiveWeapons = [];
}

[ProtoContract]
public class QuenchingReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public VelkPackageItemInfo? item;
}

/// <summary>
/// Uses its own field numbers: tips is 5 and success 6, against 3 and 4 in the three forging
/// responses. Only this response returns both the player and the bag items.
/// </summary>
[ProtoContract]
public class QuenchingResp
{
    [ProtoMember(1, IsRequired = true)] public ExclusiveWeapon? weapon;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> packageItemInfo = [];
    [ProtoMember(4, IsRequired = true)] public WuJiangBase? wuJ;
    [ProtoMember(5, IsRequired = true)] public string tips = "";
    [ProtoMember(6, IsRequired = true)] public bool success;
    [ProtoMember(7, IsRequired = true)] public VelkWuJiang? wujiangdetial;
}

/// <summary>
/// Has the same layout as FastForgeReq and ForgeCompleteReq, so equal names give equal bytes. Only
/// the message type sent along can tell which action is wanted.
/// </summary>
[ProtoContract]
public class ForgeReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class ForgeResp
{
    [ProtoMember(1, IsRequired = true)] public ExclusiveWeapon? weapon;
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> packageItemInfo = [];
    [ProtoMember(3, IsRequired = true)] public string tips = "";
    [ProtoMember(4, IsRequired = true)] public bool success;
}

[ProtoContract]
public class FastForgeReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

/// <summary>
/// Returns the player where ForgeResp returns bag items, so a handler shared by the two must
/// refresh different data.
/// </summary>
[ProtoContract]
public class FastForgeResp
{
    [ProtoMember(1, IsRequired = true)] public ExclusiveWeapon? weapon;
    [ProtoMember(2, IsRequired = true)] public WuJiangBase? wuJ;
    [ProtoMember(3, IsRequired = true)] public string tips = "";
    [ProtoMember(4, IsRequired = true)] public bool success;
    [ProtoMember(5, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class ForgeCompleteReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class ForgeCompleteResp
{
    [ProtoMember(1, IsRequired = true)] public ExclusiveWeapon? weapon;
    [ProtoMember(2, IsRequired = true)] public WuJiangBase? wuJ;
    [ProtoMember(3, IsRequired = true)] public string tips = "";
    [ProtoMember(4, IsRequired = true)] public bool success;
    /// <summary>
    /// The general comes in two shapes, wuJ and this fuller-typed one; each can be null on its own,
    /// so check them separately.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkWuJiang? wujiangdetial;
}
