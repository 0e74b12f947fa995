using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class VelkGrowthFundResp
{
    [ProtoMember(1, IsRequired = true)] public string id = "";
    [ProtoMember(2, IsRequired = true)] public bool isBought;
    [ProtoMember(3, IsRequired = true)] public List<VelkGrowthFundLevelItem> levelItems = [];
}

/// <summary>A step; status 0 fund not bought, 1 can be taken from that level on, 2 taken.</summary>
[ProtoContract]
public class VelkGrowthFundLevelItem
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int level;
    [ProtoMember(3, IsRequired = true)] public int gold;
}

[ProtoContract]
public class VelkRewardGrowthFundReq
{
    [ProtoMember(1, IsRequired = true)] public string id = "";
    [ProtoMember(2, IsRequired = true)] public int level;
}

[ProtoContract]
public class VelkRewardGrowthFundResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkGrowthFundResp? resp;
    [ProtoMember(3, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}
