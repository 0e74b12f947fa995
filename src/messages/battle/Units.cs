/*
 * Describes fighters and their weapons as protobuf-net messages. A WarriorDataDict holds the list
 * of fighters, and each WarriorData nests its weapons, fight data and skills. The tag numbers form
 * the wire format, so a field can be renamed without harm to stored or sent data, but not
 * renumbered.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One fighter as the server describes it.</summary>
[ProtoContract]
public class WarriorData
{
    /// <summary>
    /// Each country is its own bit, so a combined value can be taken apart again: 5 can only be Wei
    /// (1) and Wu (4).
    /// </summary>
    public const int COUNTRY_NONE = 0, COUNTRY_WEI = 1, COUNTRY_SHU = 2, COUNTRY_WU = 4, COUNTRY_QUN = 8;

    [ProtoMember(1, IsRequired = true)] public string warriorName = "";
    [ProtoMember(2, IsRequired = true)] public bool hasLeftHandWeapon;
    [ProtoMember(3, IsRequired = true)] public bool hasRightHandWeapon;
    /// <summary>
    /// Starts non-null even for an empty hand, so ask hasLeftHandWeapon rather than testing for
    /// null; the right hand works alike.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public WeaponData leftHandWeapon = new();
    [ProtoMember(5, IsRequired = true)] public WeaponData rightHandWeapon = new();
    [ProtoMember(6, IsRequired = true)] public FightData data = new();
    [ProtoMember(7, IsRequired = true)] public List<SkillData> skill = [];
    /// <summary>
    /// IsRequired matters here: without it protobuf-net leaves out a 0, and the reader would keep
    /// the -1 set by this initialiser.
    /// </summary>
    [ProtoMember(8, IsRequired = true)] public int mainSkillId = -1;
    [ProtoMember(9, IsRequired = true)] public float height;
    [ProtoMember(10, IsRequired = true)] public float bodyRadius;
    [ProtoMember(11, IsRequired = true)] public float mass;
    [ProtoMember(12, IsRequired = true)] public float speed;
    [ProtoMember(13, IsRequired = true)] public float visionRange;
    [ProtoMember(14, IsRequired = true)] public float atkRange;
    [ProtoMember(15, IsRequired = true)] public float rangeSpeed1;
    [ProtoMember(16, IsRequired = true)] public float rangeSpeedY1;
    [ProtoMember(17, IsRequired = true)] public int flag;
    [ProtoMember(18, IsRequired = true)] public float startOffsetZ;
    [ProtoMember(19, IsRequired = true)] public float lq;
    [ProtoMember(20, IsRequired = true)] public int maxGrade;
    [ProtoMember(21, IsRequired = true)] public int country;

    public override string ToString() => warriorName;
}

[ProtoContract]
public class WeaponData
{
    [ProtoMember(1, IsRequired = true)] public string weaponName = "";
}

public static class WeaponState
{
    /// <summary>
    /// The two negative values sort below Quenching, so a test for &gt;= 0 leaves out NotOpen and
    /// NotGet.
    /// </summary>
    public const int NotOpen = -2, NotGet = -1, Quenching = 0, Forge = 1, Forging = 2, ForgeComplete = 3, MaxForgeLevel = 4;
}

/// <summary>Every known fighter; wdIndex tells the place of each name in wdData.</summary>
[ProtoContract]
public class WarriorDataDict
{
    [ProtoMember(1, IsRequired = true)] public List<WarriorData> wdData = [];
    /// <summary>
    /// Has no ProtoMember, so it does not travel: rebuild it from wdData after reading, and again
    /// whenever entries there move.
    /// </summary>
    public Dictionary<string, int> wdIndex = [];
}
