/*
 * Holds two requests for starting a stage as protobuf messages, in which the member numbers, not
 * the names, identify the values, so a name may change but a number must stay.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkStartQunXiongReq
{
    [ProtoMember(1, IsRequired = true)] public int daGuanId;
    [ProtoMember(2, IsRequired = true)] public int xiaoGuanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseSkillIds = [];
}

/// <summary>
/// Tag 1 is a string here and an int in VelkStartQunXiongReq, so bytes of one request cannot be
/// read as the other.
/// </summary>
[ProtoContract]
public class StartActivityPveReq
{
    [ProtoMember(1, IsRequired = true)] public string wuJiangName = "";
    [ProtoMember(2, IsRequired = true)] public int xiaoguanId;
    [ProtoMember(3, IsRequired = true)] public List<string> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<string> wiseskillIds = [];
}
