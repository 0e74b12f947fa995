using ProtoBuf;

namespace Banners.Messages;

/// <summary>What one level of a destiny adds: percent for hurt, life and fight, points for the others.</summary>
[ProtoContract]
public class VelkDestinyLvItem
{
    [ProtoMember(1, IsRequired = true)] public int lv;
    [ProtoMember(2, IsRequired = true)] public int hurt;
    [ProtoMember(3, IsRequired = true)] public int life;
    [ProtoMember(4, IsRequired = true)] public int crit;
    [ProtoMember(5, IsRequired = true)] public int defCrit;
    [ProtoMember(6, IsRequired = true)] public int fight;
    [ProtoMember(7, IsRequired = true)] public string name = "";
}

[ProtoContract]
public class VelkDestinyUpReq
{
    [ProtoMember(1, IsRequired = true)] public int id;
}

[ProtoContract]
public class VelkDestinyUpResp
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public VelkDestiny? destiny;
}
