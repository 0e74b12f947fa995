/*
 * Carries the heroes mode over protobuf as a tree: VelkQunXiongInitPB holds chapters, and a
 * VelkQunXiongDaGuanAll joins one chapter's own data with its stages. VelkStartQunXiongReq,
 * VelkQunXiongEndPB and VelkQunXiongSaoDangReq address a stage by chapter id plus stage id, both
 * ints. VelkQunXiongEndPB also reports the result and the kills of the fight.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>The chapters of the heroes mode.</summary>
[ProtoContract]
public class VelkQunXiongInitPB
{
    [ProtoMember(1, IsRequired = true)] public List<VelkQunXiongDaGuanAll> daGuans = [];
}

[ProtoContract, MergeInPlace]
public class VelkQunXiongDaGuanAll
{
    [ProtoMember(1, IsRequired = true)] public VelkQunXiongDaGuanInfo info = new();
    [ProtoMember(2, IsRequired = true)] public List<VelkQunXiongXiaoGuanInfo> xiaoguans = [];
}

[ProtoContract]
public class VelkQunXiongDaGuanInfo
{
    [ProtoMember(1, IsRequired = true)] public int id;
    /// <summary>
    /// True means closed, so the default false sends the chapter as open unless the writer sets it.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public bool islocked;
    [ProtoMember(3, IsRequired = true)] public int power;
    /// <summary>
    /// Kept on the chapter, while VelkQunXiongXiaoGuanInfo has no such count, so it cannot be read
    /// per stage.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int leaveCount;
    [ProtoMember(5, IsRequired = true)] public int totalCount;
    [ProtoMember(6, IsRequired = true)] public VelkFormation? formation;
}

[ProtoContract]
public class VelkQunXiongXiaoGuanInfo
{
    /// <summary>
    /// Repeats the id of the enclosing chapter, so a stage taken out of its list still gives both
    /// ids a request needs.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int daguanId;
    [ProtoMember(2, IsRequired = true)] public int id;
    [ProtoMember(3, IsRequired = true)] public int unlockLevel;
    [ProtoMember(4, IsRequired = true)] public List<string> dropItems = [];
    [ProtoMember(5, IsRequired = true)] public int star;
    [ProtoMember(6, IsRequired = true)] public int fight;
}

[ProtoContract]
public class VelkQunXiongEndPB
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public bool isWin;
    [ProtoMember(4, IsRequired = true)] public int activePlayerCount;
    [ProtoMember(5, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
    [ProtoMember(6, IsRequired = true)] public int duration;
}

[ProtoContract]
public class VelkQunXiongSaoDangReq
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    [ProtoMember(3, IsRequired = true)] public int count;
}

[ProtoContract]
public class VelkStartQunXiongReq
{
    [ProtoMember(1, IsRequired = true)] public int daGuanId;
    [ProtoMember(2, IsRequired = true)] public int xiaoGuanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseSkillIds = [];
}
