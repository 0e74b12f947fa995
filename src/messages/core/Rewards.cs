using ProtoBuf;

namespace Banners.Messages;

/// <summary>What and how many; the prefix of the name tells the kind of thing.</summary>
[ProtoContract, MergeUnlessEmpty]
public class VelkRewardItem
{
    [ProtoMember(1, IsRequired = true)] public string itemName = "";
    [ProtoMember(2, IsRequired = true)] public int count;
}

/// <summary>A box that opens at needCount; status 0 not reached, 1 can be taken, 2 taken.</summary>
[ProtoContract, MergeInPlace]
public class VelkBoxRewardItem
{
    [ProtoMember(1, IsRequired = true)] public int status;
    [ProtoMember(2, IsRequired = true)] public int count;
    [ProtoMember(3, IsRequired = true)] public int needCount;
    [ProtoMember(4, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}
