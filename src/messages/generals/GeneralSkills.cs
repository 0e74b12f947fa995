/*
 * Defines the protobuf messages for a general's three skills and talent: levelling, breaking up,
 * resetting the skill number and describing buffs. A skill is addressed by its owner's name and
 * its type from VelkSkillType. Responses return the changed general, and the player too where
 * player data is refreshed. Levelling and breaking up have separate status classes whose numbers
 * do not agree.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>
/// Starts at 1, so a type left at 0 names no skill, unlike equipment, where 0 is the weapon.
/// </summary>
public static class VelkSkillType
{
    public const int Skill_Active = 1;
    public const int Skill_Auto1 = 2;
    public const int Skill_Auto2 = 3;
}

/// <summary>One of the three skills of a general.</summary>
[ProtoContract]
public class VelkSkill
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public string owner = "";
    /// <summary>
    /// Always created with the skill, so the level can be read without a null check even if the
    /// sender omitted it.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public VelkSkillAttr detail = new();
}

[ProtoContract]
public class VelkSkillAttr
{
    [ProtoMember(1, IsRequired = true)] public string resName = "";
    [ProtoMember(2, IsRequired = true)] public int breakLevel;
    [ProtoMember(3, IsRequired = true)] public int level;
}

[ProtoContract]
public class VelkSkillLevelupReq
{
    [ProtoMember(1, IsRequired = true)] public string owner = "";
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public int level;
    [ProtoMember(4, IsRequired = true)] public bool islevelAll;
}

[ProtoContract]
public class VelkSkillLevelupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

public static class VelkSkillLevelupStatus
{
    public const int success = 0;
    public const int MoneyNotEnough = 1;
    public const int SkillNumNotEnough = 2;
    public const int MaxLevel = 3;
    public const int NotWuJiang = 4;
    public const int Locked = 5;
    public const int NeedBreakup = 6;
}

[ProtoContract]
public class VelkSkillBreakupReq
{
    [ProtoMember(1, IsRequired = true)] public string owner = "";
    [ProtoMember(2, IsRequired = true)] public int type;
    [ProtoMember(3, IsRequired = true)] public int breakLevel;
}

[ProtoContract]
public class VelkSkillBreakupResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkWuJiang? wuJiang;
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? mat;
}

/// <summary>
/// Do not share a handler with VelkSkillLevelupStatus: only success is 0 in both. Locked is 3 here
/// and 5 there, and a 3 there means MaxLevel.
/// </summary>
public static class VelkSkillBreakupStatus
{
    public const int success = 0;
    public const int NoMat = 1;
    public const int maxLevel = 2;
    public const int Locked = 3;
    public const int LevelNotEnough = 4;
}

[ProtoContract]
public class VelkResetSkillNumResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

[ProtoContract]
public class VelkSkillEnBuff
{
    [ProtoMember(1, IsRequired = true)] public int buffID;
    [ProtoMember(2, IsRequired = true)] public int targetType;
    [ProtoMember(3, IsRequired = true)] public int val;
    [ProtoMember(4, IsRequired = true)] public int lastTime;
}

/// <summary>
/// Lacks the targetType of VelkSkillEnBuff, which shifts the later numbers. A debuff with val 5 and
/// lastTime 3, read as an VelkSkillEnBuff, would give targetType 5, val 3 and lastTime 0.
/// </summary>
[ProtoContract]
public class VelkSkillDebuff
{
    [ProtoMember(1, IsRequired = true)] public int buffID;
    [ProtoMember(2, IsRequired = true)] public int val;
    [ProtoMember(3, IsRequired = true)] public int lastTime;
}

[ProtoContract]
public class WuJiangTalentLevelUpReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
}

[ProtoContract]
public class WuJiangTalentLevelUpResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// The request names one general but the answer holds a list, so update each entry by its own
    /// identity and not just the general that was asked for.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public List<VelkWuJiang> wuJiangDetails = [];
}
