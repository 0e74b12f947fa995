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

    /// <summary>He was proposed those of the battle formation, and left them out.</summary>
    [ProtoMember(5)] public bool choseNoWiseSkills;
}

[ProtoContract]
public class VelkChangeFormationReq
{
    [ProtoMember(1, IsRequired = true)] public string formationName = "";
    [ProtoMember(2, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(3, IsRequired = true)] public List<string> wiseSkillIds = [];
}
