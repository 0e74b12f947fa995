/*
 * Carries the opening data, start request, result and ranking request of a mode built from two
 * fixed daguans, each with a list of xiaoguans. VelkHengSaoInitPB holds both daguans, and each
 * VelkHengSaoDaGuanAll pairs the daguan's own info with its xiaoguans. The start, end and rank
 * messages then address a xiaoguan by two ids, that of the daguan and its own.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkHengSaoInitPB
{
    /// <summary>
    /// A named member rather than a list entry, so a third daguan would need a new member with an
    /// unused tag.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkHengSaoDaGuanAll changbanpo = new();
    [ProtoMember(2, IsRequired = true)] public VelkHengSaoDaGuanAll qixingguan = new();
}

[ProtoContract]
public class VelkHengSaoDaGuanAll
{
    [ProtoMember(1, IsRequired = true)] public VelkHengSaoDaGuanInfo info = new();
    [ProtoMember(2, IsRequired = true)] public List<VelkHengSaoXiaoGuanInfo> xiaoguans = [];
}

[ProtoContract]
public class VelkHengSaoDaGuanInfo
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public bool islocked;
    [ProtoMember(3, IsRequired = true)] public int leaveCount;
    [ProtoMember(4, IsRequired = true)] public int totalCount;
    [ProtoMember(5, IsRequired = true)] public VelkFormation formation = new();
}

[ProtoContract]
public class VelkHengSaoXiaoGuanInfo
{
    [ProtoMember(1, IsRequired = true)] public int daguanId;
    [ProtoMember(2, IsRequired = true)] public int id;
    /// <summary>
    /// A level, not a flag like islocked on the daguan, so the reader has to do the comparison
    /// itself.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int unlockLevel;
    [ProtoMember(4, IsRequired = true)] public List<string> dropItems = [];
    [ProtoMember(5, IsRequired = true)] public int fight;
}

[ProtoContract]
public class VelkHengSaoEndPB
{
    [ProtoMember(1, IsRequired = true)] public int daguanID;
    [ProtoMember(2, IsRequired = true)] public int xiaoguanID;
    /// <summary>
    /// Travels apart from killItems; nothing here ties the number to the length of that list.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int killCount;
    [ProtoMember(4, IsRequired = true)] public List<KillWuJiangItem> killItems = [];
}

[ProtoContract]
public class VelkHengSaoRankReq
{
    /// <summary>
    /// Takes tag 1, which holds the daguan id in VelkStartHengSaoReq, so the two messages cannot be
    /// read as each other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int count;
    [ProtoMember(2, IsRequired = true)] public int daguanId;
    [ProtoMember(3, IsRequired = true)] public int xiaoguanId;
}

[ProtoContract]
public class VelkStartHengSaoReq
{
    [ProtoMember(1, IsRequired = true)] public int daGuanId;
    [ProtoMember(2, IsRequired = true)] public int xiaoGuanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseSkillIds = [];
}
