/*
 * Defines the protobuf messages for a general's weapon, cloth and accessory, and for levelling
 * them and breaking them up. A piece is addressed by its owner's name and its type, and its stats
 * at the present level sit in a nested detail object. The responses carry the updated general, so
 * a client can replace its copy instead of working out the change. Status numbers differ between
 * the two operations and must be read with the matching constant class.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Messages carry the type as an int, so a cast is needed. An unset type is 0, which is a valid
/// piece, the weapon, and not a sign that the type is missing.
/// </summary>
public enum VelkEquipType
{
    Equip_Weapon = 0,
    Equip_Cloth = 1,
    Equip_Accessory = 2,
}

/// <summary>One piece of a general; extra tells which hand holds a weapon: right, left or both.</summary>
[ProtoContract]
public class VelkEquipment
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int type;
    /// <summary>
    /// Created with the piece, so stats can be read without a null check even when the sender left
    /// the detail out.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkEquipAttrDetail detail = new();
    [ProtoMember(4, IsRequired = true)] public string owner = "";
    [ProtoMember(5, IsRequired = true)] public int nextLevelMoney;
    [ProtoMember(6, IsRequired = true)] public int successRate;
    [ProtoMember(7, IsRequired = true), MergeOnce] public int extra;
}

/// <summary>A piece at one level.</summary>
[ProtoContract]
public class VelkEquipAttrDetail
{
    [ProtoMember(1, IsRequired = true)] public int star;
    [ProtoMember(2, IsRequired = true)] public int leaveBreakLevel;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public string modelName = "";
    [ProtoMember(5, IsRequired = true)] public string assistModelName = "";
    [ProtoMember(6, IsRequired = true)] public int life;
    [ProtoMember(7, IsRequired = true)] public int hurt;
    [ProtoMember(8, IsRequired = true)] public int normalDefense;
    [ProtoMember(9, IsRequired = true)] public int magicDefense;
    [ProtoMember(10, IsRequired = true)] public int hitRate;
    [ProtoMember(11, IsRequired = true)] public int dodge;
    [ProtoMember(12, IsRequired = true)] public int crit;
    [ProtoMember(13, IsRequired = true)] public int breakLevel;
}

[ProtoContract]
public class VelkVelkEquipLevelupReq
{
    [ProtoMember(1, IsRequired = true)] public string owner = "";
    [ProtoMember(2, IsRequired = true)] public int equipType;
    [ProtoMember(3, IsRequired = true)] public int level;
}

[ProtoContract]
public class VelkEquipLevelupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkEquipAutoLevelupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int costMoney;
    /// <summary>
    /// The five counters run in step with Level1 to Level5 of VelkEquipLevelupStatus: counter n is
    /// field n + 2, so the count for Level4 is field 6. Keep that order when adding to the message.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int leave1Count;
    [ProtoMember(4, IsRequired = true)] public int level2Count;
    [ProtoMember(5, IsRequired = true)] public int level3Count;
    [ProtoMember(6, IsRequired = true)] public int leave4Count;
    [ProtoMember(7, IsRequired = true)] public int leave5Count;
}

[ProtoContract]
public class VelkEquipAutoLevelupRespExt
{
    /// <summary>
    /// The tally has no general or player in it, so this wrapper adds both; resp itself can be null
    /// and needs a check.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkEquipAutoLevelupResp? resp;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

/// <summary>
/// Zero is failure here, the reverse of VelkEquipBreakupStatus, where 0 is Success. A response
/// whose status was never set therefore reads as Fail. Codes 1 to 5 are separate outcomes from
/// Success, which is 9, so a comparison with Success alone does not cover them.
/// </summary>
public static class VelkEquipLevelupStatus
{
    public const int Fail = 0;
    public const int Level1 = 1;
    public const int Level2 = 2;
    public const int Level3 = 3;
    public const int Level4 = 4;
    public const int Level5 = 5;
    public const int MaxLevel = 6;
    public const int PlayerLevel = 7;
    public const int NoMoney = 8;
    public const int Success = 9;
}

[ProtoContract]
public class VelkEquipBreakupReq
{
    [ProtoMember(1, IsRequired = true)] public string owner = "";
    [ProtoMember(2, IsRequired = true)] public int equipType;
    [ProtoMember(3, IsRequired = true)] public int breakLevel;
}

[ProtoContract]
public class VelkEquipBreakupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> mats = [];
    /// <summary>
    /// Null unless the sender fills it in; the other equipment responses have no exclusive weapon,
    /// so code shared between them cannot count on one.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public ExclusiveWeapon? weapon;
}

/// <summary>
/// Separate codes tell a limit of the piece (1), missing material (2) and the general's own
/// break-up or level (3 and 4) apart.
/// </summary>
public static class VelkEquipBreakupStatus
{
    public const int Success = 0;
    public const int MaxLevel = 1;
    public const int NoMaterial = 2;
    public const int WuJiangBreakUp = 3;
    public const int WuJiangLevel = 4;
}
