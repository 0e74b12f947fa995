/*
 * Defines the protobuf messages that make a general stronger: levelling with potions, star-up and
 * awakening, and raising the kill with tokens. Requests name the general, and where one kind of
 * item is used they give its id as listed in VelkYaoShuiItem. Responses return the updated
 * general, and those that spend items also return the bag entries, so general and bag can be
 * refreshed together.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A kind of experience potion or kill token: exp is what one of them gives.</summary>
[ProtoContract]
public class VelkYaoShuiItem
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public int exp;
    [ProtoMember(3, IsRequired = true)] public string name = "";
}

[ProtoContract]
public class VelkWuJiangLevelupReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    /// <summary>
    /// Matches VelkYaoShuiItem.id; the experience gained per potion is looked up there and is not
    /// sent with the request.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int yaoshuiID;
    [ProtoMember(3, IsRequired = true)] public int level;
}

[ProtoContract]
public class VelkWuJiangLevelupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? yaoshui;
}

[ProtoContract]
public class VelkWuJiangAutoLevelupReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
}

[ProtoContract]
public class VelkWuJiangAutoLevelupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    /// <summary>
    /// A list, where the single level-up returns one item, because an automatic run can use several
    /// kinds of potion.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

/// <summary>Star-up and awakening; awakening leaves the star 0.</summary>
[ProtoContract]
public class VelkWuJiangBreakupReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    /// <summary>
    /// Zero is meaningful here, as it marks awakening. IsRequired keeps it on the wire, so a
    /// request for awakening still carries the field explicitly.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int star;
}

[ProtoContract]
public class VelkWuJiangBreakupResp
{
    [ProtoMember(1, IsRequired = true)] public int breakupStatus;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? detail;
    /// <summary>
    /// The same general in a second type beside detail; a client that keeps both must update both,
    /// or its views drift apart.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public WuJiangBase? wuJiangBase;
    [ProtoMember(4, IsRequired = true)] public float fightRate;
}

[ProtoContract]
public class VelkUpgradeWuJiangKillReq
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
}

[ProtoContract]
public class VelkUpgradeWuJiangKillResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    /// <summary>
    /// These seven stats follow the order of VelkEquipAttrDetail, but each number is lower by
    /// three: life is 3 here and 6 there, crit 9 and 12.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int life;
    [ProtoMember(4, IsRequired = true)] public int hurt;
    [ProtoMember(5, IsRequired = true)] public int normalDefense;
    [ProtoMember(6, IsRequired = true)] public int magicDefense;
    [ProtoMember(7, IsRequired = true)] public int hitRate;
    [ProtoMember(8, IsRequired = true)] public int dodge;
    [ProtoMember(9, IsRequired = true)] public int crit;
    [ProtoMember(10, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

[ProtoContract]
public class VelkUseWuJiangKillItemReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int killItemID;
}

/// <summary>
/// Reports an int status, while the upgrade response above uses a bool, so the two results cannot
/// be checked by the same test.
/// </summary>
[ProtoContract]
public class VelkUseWuJiangKillItemResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? item;
}
