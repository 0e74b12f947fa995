/*
 * Carries the pages of the store. StoreReq asks for a page by typeId, and StoreResp returns its
 * goods and what a refresh costs. StoreBuyItemReq buys by the id of a StoreItem, and the answers
 * to a refresh or a purchase nest the page or the good again.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class StoreReq
{
    [ProtoMember(1, IsRequired = true)] public string typeId = "";
}

/// <summary>A page of the store; refreshTypeId names the currency that a refresh costs.</summary>
[ProtoContract]
public class StoreResp
{
    [ProtoMember(1, IsRequired = true)] public string typeId = "";
    [ProtoMember(2, IsRequired = true)] public string refreshTypeId = "";
    [ProtoMember(3, IsRequired = true)] public int refreshCount;
    /// <summary>
    /// Means nothing without refreshTypeId: 50 can be 50 of one currency on this page and of
    /// another on the next.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int refreshMoney;
    [ProtoMember(5, IsRequired = true)] public List<StoreItem> items = [];
}

/// <summary>A good; levelId is the campaign stage that must lie behind the player.</summary>
[ProtoContract]
public class StoreItem
{
    /// <summary>
    /// Names the offer, while itemId names the thing sold. The same itemId can stand in two offers
    /// with different prices, so a purchase has to send this id.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string typeId = "";
    [ProtoMember(3, IsRequired = true)] public string itemId = "";
    [ProtoMember(4, IsRequired = true)] public int price;
    [ProtoMember(5, IsRequired = true)] public int count;
    [ProtoMember(6, IsRequired = true)] public int disCount;
    [ProtoMember(7, IsRequired = true)] public bool isBought;
    [ProtoMember(8, IsRequired = true)] public int levelId;
}

[ProtoContract]
public class StoreRefreshItem
{
    [ProtoMember(1, IsRequired = true)] public string typeId = "";
    [ProtoMember(2, IsRequired = true)] public long time;
    [ProtoMember(3, IsRequired = true)] public string timeStr = "";
}

[ProtoContract]
public class StoreRefreshResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public StoreResp? storeResp;
}

[ProtoContract]
public class StoreBuyItemReq
{
    /// <summary>
    /// The request has neither count nor price, so an offer is bought whole, on the terms that its
    /// StoreItem states.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int id;
}

[ProtoContract]
public class StoreBuyItemResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    /// <summary>
    /// What was bought can be a package item, a general or a fight soul, and each has its own
    /// member. Check which of them is not null instead of relying on this one.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? item;
    [ProtoMember(4, IsRequired = true)] public WuJiangBase? info;
    [ProtoMember(5, IsRequired = true)] public StoreItem? storeItem;
    [ProtoMember(6, IsRequired = true)] public FightSoulItem? fightSoulItem;
    /// <summary>
    /// Of the same type as item but a separate entry, so code that handles item alone would miss
    /// it.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public VelkPackageItemInfo? secretItem;
}
