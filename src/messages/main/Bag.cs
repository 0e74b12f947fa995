/*
 * Moves the contents of the bag: the list of stacks, the requests to use or sell them, and one
 * reply for the outcome. VelkPackageResp also has room for generals, the player and other things
 * that an action can change, so a client updates its state from the reply.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>One stack; the count is always the number held, never a difference.</summary>
[ProtoContract]
public class VelkPackageItemInfo
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int itemType;
    /// <summary>
    /// Store it as it comes: with 10 held and 3 used, the reply says 7, and subtracting again would
    /// give 4.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public int count;
    [ProtoMember(4, IsRequired = true)] public int price;
    [ProtoMember(5, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
}

[ProtoContract]
public class VelkPackagePlayerItems
{
    [ProtoMember(1, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
}

[ProtoContract]
public class VelkPackageUseItem
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public bool isBatchUse;
    [ProtoMember(3, IsRequired = true)] public int useCount;
    [ProtoMember(4, IsRequired = true)] public string rewardName = "";
}

[ProtoContract]
public class VelkPackageSellItem
{
    [ProtoMember(1, IsRequired = true)] public string itemId = "";
    [ProtoMember(2, IsRequired = true)] public int sellCount;
}

/// <summary>Sells whole stacks.</summary>
[ProtoContract]
public class VelkPackageSellItems
{
    [ProtoMember(1, IsRequired = true)] public List<string> itemIds = [];
}

[ProtoContract]
public class VelkPackageResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Stacks as they stand afterwards; rewardItems below is a list of another type and no
    /// substitute for these counts.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public List<VelkPackageItemInfo> items = [];
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> infos = [];
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public List<FightSoulItem> fightSoulItems = [];
    [ProtoMember(6, IsRequired = true)] public List<VelkRewardItem> rewardItems = [];
    [ProtoMember(7, IsRequired = true)] public VelkHorseTalentCustom? horseTalentCustom;
}
