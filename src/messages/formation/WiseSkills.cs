/*
 * Carries wise skills: the rules common to all players, the progress of one player and the
 * exchanges that change it. VelkInitWiseSkillResp brings both rules and progress, which are joined
 * by skillId. Activating, intensifying and advancing each send a skillId and get back a code, the
 * new VelkWiseSkillData and package items. States and types travel as plain ints and have to be
 * matched to the enums by the reader.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The player's state of one wise skill.</summary>
[ProtoContract]
public class VelkWiseSkillData
{
    /// <summary>What each level adds to the power of the team that it goes with, as a share of it.</summary>
    public const float PowerPerLevel = 0.001f;

    [ProtoMember(1, IsRequired = true)] public string skillId = "";
    /// <summary>
    /// PowerPerLevel makes ten levels worth 0.01 of the team's power: 500 for a team of 50,000.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int intensifyLevel;
    [ProtoMember(3, IsRequired = true)] public int advanceLevel;
    /// <summary>
    /// Holds a VelkWiseSkillState as an int that nothing checks, so a switch over it needs a
    /// default case.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int state;
    [ProtoMember(5, IsRequired = true)] public int exp;
}

/// <summary>
/// The numbers go over the wire in VelkWiseSkillData.state and must not be moved. As inactive is 0,
/// an object that nobody filled reads as inactive.
/// </summary>
public enum VelkWiseSkillState
{
    inactive = 0,
    intensify = 1,
    advance = 2,
    maxLevel = 3,
}

/// <summary>When the skill fires: at the start, in the middle, or on damage.</summary>
public enum VelkWiseSkillType
{
    pre = 0,
    mid = 1,
    dam = 2,
}

/// <summary>What is the same for every player about one wise skill.</summary>
[ProtoContract]
public class VelkWiseSkill
{
    [ProtoMember(1, IsRequired = true)] public string skillId = "";
    [ProtoMember(2, IsRequired = true)] public int expCoefficient;
    [ProtoMember(3, IsRequired = true)] public string activateItemId = "";
    [ProtoMember(4, IsRequired = true)] public int activateItemNum;
    [ProtoMember(5, IsRequired = true)] public string fragmentItemId = "";
    [ProtoMember(6, IsRequired = true)] public int fragmentExp;
    /// <summary>
    /// A VelkWiseSkillType, with -1 for not set. IsRequired matters here: without it a 0 would not
    /// be written, and the reader would keep -1 where pre was meant.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int type = -1;
}

/// <summary>
/// Has no skillId, so this table of levels holds for all skills, while VelkAdvanceConsume has its
/// own rows for each skill.
/// </summary>
[ProtoContract]
public class VelkIntensify
{
    [ProtoMember(1, IsRequired = true)] public int level;
    [ProtoMember(2, IsRequired = true)] public int requiredExp;
}

[ProtoContract]
public class VelkIntensifyItem
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int exp;
}

/// <summary>The price of one advance step.</summary>
[ProtoContract]
public class VelkAdvanceConsume
{
    [ProtoMember(1, IsRequired = true)] public string skillId = "";
    /// <summary>
    /// A price is found by skillId and level together; neither is enough alone.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public string consume1Id = "";
    [ProtoMember(4, IsRequired = true)] public int consume1Num;
    /// <summary>
    /// Two fixed places for materials and no list, so a third material would need new members.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public string consume2Id = "";
    [ProtoMember(6, IsRequired = true)] public int consume2Num;
}

[ProtoContract]
public class VelkSkillConstantData
{
    [ProtoMember(1, IsRequired = true)] public int maxIntensifyLevel;
    [ProtoMember(2, IsRequired = true)] public int maxAdvanceLevel;
}

[ProtoContract]
public class VelkInitWiseSkillResp
{
    [ProtoMember(1, IsRequired = true)] public List<VelkWiseSkill> wiseSkills = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkIntensify> skillIntensifys = [];
    [ProtoMember(3, IsRequired = true)] public List<VelkIntensifyItem> intensifyItems = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkAdvanceConsume> advanceConsumes = [];
    /// <summary>
    /// Starts as an object and not as null, so an answer without it shows both limits as 0, and a
    /// reader cannot tell this from limits sent as 0.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public VelkSkillConstantData skillConstantData = new();
    [ProtoMember(6, IsRequired = true)] public List<VelkWiseSkillData> wiseSkillDatas = [];
    [ProtoMember(7, IsRequired = true)] public List<int> openLevels = [];
    [ProtoMember(8, IsRequired = true)] public int code;
}

/// <summary>
/// Does not send the price, which is in activateItemId and activateItemNum of VelkWiseSkill.
/// </summary>
[ProtoContract]
public class VelkActivateWiseSkillReq
{
    [ProtoMember(1, IsRequired = true)] public string skillId = "";
}

[ProtoContract]
public class VelkActivateWiseSkillResp
{
    [ProtoMember(1, IsRequired = true)] public int code;
    /// <summary>
    /// Not null even when the server sent none; it is then a blank object. Look at code before it
    /// replaces the progress held.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkWiseSkillData wiseSkillData = new();
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

/// <summary>Feeds the item, or with one key whatever the server picks.</summary>
[ProtoContract]
public class VelkIntensifyWiseSkillReq
{
    [ProtoMember(1, IsRequired = true)] public string skillId = "";
    [ProtoMember(2, IsRequired = true)] public bool isOneVelkKey;
    /// <summary>
    /// The initializer makes it go out as a blank item even if nobody set it, so the receiver has
    /// to look at isOneVelkKey first.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo item = new();
}

[ProtoContract]
public class VelkIntensifyWiseSkillResp
{
    [ProtoMember(1, IsRequired = true)] public int code;
    [ProtoMember(2, IsRequired = true)] public VelkWiseSkillData wiseSkillData = new();
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
    /// <summary>
    /// A long, while the exp of a single item is an int, so the sum of many items can pass
    /// 2,147,483,647.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public long totalAddExp;
}

/// <summary>
/// The step is not named, so the receiver takes the current level from its own records.
/// </summary>
[ProtoContract]
public class VelkAdvanceWiseSkillReq
{
    [ProtoMember(1, IsRequired = true)] public string skillId = "";
}

[ProtoContract]
public class VelkAdvanceWiseSkillResp
{
    [ProtoMember(1, IsRequired = true)] public int code;
    [ProtoMember(2, IsRequired = true)] public VelkWiseSkillData wiseSkillData = new();
    [ProtoMember(3, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}
