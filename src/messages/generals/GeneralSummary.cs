/*
 * Carries one general as a flat row of values for protobuf-net, so that a reply can hold many of
 * them without the nested equipment and skill objects of VelkWuJiang. It has no logic: one side
 * fills the fields, the serializer moves them by member number, and the other side reads them.
 * Replies about draws, summoning, the tavern and materials return the same type, so a change here
 * reaches all of them.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A general as lists show it; also stands for generals of whom the player only holds souls.</summary>
[ProtoContract]
public class WuJiangBase
{
    /// <summary>
    /// The member numbers are the wire contract, the field names are not. A field can be renamed
    /// freely, but changing its number or type breaks peers built with the old one, and a new field
    /// needs an unused number. IsRequired makes protobuf-net write zero and false too instead of
    /// leaving them out.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public bool isWuJiang;
    [ProtoMember(5, IsRequired = true)] public int posType;
    [ProtoMember(6, IsRequired = true)] public int fight;
    [ProtoMember(7, IsRequired = true)] public int county;
    [ProtoMember(8, IsRequired = true)] public int weaponHandType;
    [ProtoMember(9, IsRequired = true)] public string weapon = "";
    [ProtoMember(10, IsRequired = true)] public string assistWeapon = "";
    [ProtoMember(11, IsRequired = true)] public float height;
    [ProtoMember(12, IsRequired = true)] public int soulCount;
    [ProtoMember(13, IsRequired = true)] public int price;
    [ProtoMember(14, IsRequired = true)] public int life;
    [ProtoMember(15, IsRequired = true)] public int soulRescruit;
    [ProtoMember(16, IsRequired = true)] public int breakLevel;
    [ProtoMember(17, IsRequired = true)] public int nextStarupSoul;
    [ProtoMember(18, IsRequired = true)] public int weaponBreakLevel;
    [ProtoMember(19, IsRequired = true)] public int armBreakLevel;
    [ProtoMember(20, IsRequired = true)] public int accBreakLevel;
    [ProtoMember(21, IsRequired = true)] public int weaponLevel;
    [ProtoMember(22, IsRequired = true)] public int armLevel;
    [ProtoMember(23, IsRequired = true)] public int accLevel;
    [ProtoMember(24, IsRequired = true)] public int weaponNextMoney;
    [ProtoMember(25, IsRequired = true)] public int armNextMoney;
    [ProtoMember(26, IsRequired = true)] public int accNextMoney;
    [ProtoMember(27, IsRequired = true)] public int skill0BreakLevel;
    [ProtoMember(28, IsRequired = true)] public int skill1BreakLevel;
    [ProtoMember(29, IsRequired = true)] public int skill2BreakLevel;
    [ProtoMember(30, IsRequired = true)] public int killLevel;
    [ProtoMember(31, IsRequired = true)] public int killNum;
    /// <summary>
    /// Runs parallel to equipedSoulGains: the gain at index 2 there belongs to the type at index 2
    /// here. Adding, removing or sorting in one list alone pairs souls with the wrong gains.
    /// </summary>
    [ProtoMember(32, IsRequired = true)] public List<int> equipedSoulTypes = [];
    [ProtoMember(33, IsRequired = true)] public int skill0Level;
    [ProtoMember(34, IsRequired = true)] public int skill1Level;
    [ProtoMember(35, IsRequired = true)] public int skill2Level;
    [ProtoMember(36, IsRequired = true)] public int skill0Money;
    [ProtoMember(37, IsRequired = true)] public int skill1Money;
    [ProtoMember(38, IsRequired = true)] public int skill2Money;
    [ProtoMember(39, IsRequired = true)] public int nextBreakWeaponLevel;
    [ProtoMember(40, IsRequired = true)] public int nextBreakClothLevel;
    [ProtoMember(41, IsRequired = true)] public int nextBreakAccLevel;
    [ProtoMember(42, IsRequired = true)] public int fightSoulNeedTotalExp;
    [ProtoMember(43, IsRequired = true)] public int hurtType;
    [ProtoMember(44, IsRequired = true)] public int jianglingCount;
    [ProtoMember(45, IsRequired = true)] public bool isAwake;
    [ProtoMember(46, IsRequired = true)] public bool canAwaken;

    /// <summary>For all stars and lamps that he still lacks, counted from his last step.</summary>
    [ProtoMember(47, IsRequired = true)] public int soulsToGrow;

    /// <summary>What each worn fight soul adds, in the order of <see cref="equipedSoulTypes"/>.</summary>
    [ProtoMember(48, IsRequired = true)] public List<float> equipedSoulGains = [];

    /// <summary>The experience that lies in the worn fight souls.</summary>
    [ProtoMember(49, IsRequired = true)] public int fightSoulExp;

    /// <summary>
    /// Has no ProtoMember, so protobuf-net neither writes nor reads it. After deserializing it is 0
    /// until the receiving side sets it.
    /// </summary>
    public float FactionSkillFightRate;
}
