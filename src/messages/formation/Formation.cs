using ProtoBuf;

namespace Banners.Messages;

/// <summary>A saved team: general names in slot order, an entry may be empty.</summary>
[ProtoContract, MergeInPlace]
public class VelkFormation
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkWiseSkillData> wiseSkillDatas = [];

    /// <summary>If it has no wise skills, that is the player's choice. Otherwise those of the battle formation are proposed.</summary>
    [ProtoMember(5)] public bool choseWiseSkills;
}

[ProtoContract]
public class VelkChangeFormationReq
{
    [ProtoMember(1, IsRequired = true)] public string formationName = "";
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
}
