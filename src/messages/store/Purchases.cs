/*
 * Covers the purchase of stamina, silver and consumable goods. BuyResp and VelkBuySilver quote
 * what the next purchase costs; BuyPowerResp and VelkBuySilverResp nest such a quote beside the
 * player data. Consumable goods have no quote, only a request by name and count and an answer with
 * the package entry.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class BuyReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
}

/// <summary>What stamina costs now.</summary>
[ProtoContract]
public class BuyResp
{
    [ProtoMember(1, IsRequired = true)] public int price;
    [ProtoMember(2, IsRequired = true)] public int num;
    [ProtoMember(3, IsRequired = true)] public int buyCount;
    [ProtoMember(4, IsRequired = true)] public int totalCount;
    /// <summary>
    /// BuyPowerResp has no flag of its own, so the outcome of a purchase is read here, through its
    /// resp, after a check for null.
    /// </summary>
    [ProtoMember(5, IsRequired = true)] public bool success;
}

[ProtoContract]
public class BuyPowerResp
{
    [ProtoMember(1, IsRequired = true)] public BuyResp? resp;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
}

/// <summary>What silver costs now, once and ten times.</summary>
[ProtoContract]
public class VelkBuySilver
{
    /// <summary>
    /// The first five members match BuyResp in number and type; the prices for ten purchases follow
    /// from 6 on.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int price;
    [ProtoMember(2, IsRequired = true)] public int num;
    [ProtoMember(3, IsRequired = true)] public int buyCount;
    [ProtoMember(4, IsRequired = true)] public int totalCount;
    [ProtoMember(5, IsRequired = true)] public bool success;
    [ProtoMember(6, IsRequired = true)] public int tenOldPrice;
    /// <summary>
    /// To be read as it is and not worked out as ten times price, since it can lie below
    /// tenOldPrice: 200 and 160 would mean 40 saved.
    /// </summary>
    [ProtoMember(7, IsRequired = true)] public int tenPrice;
    [ProtoMember(8, IsRequired = true)] public int tenNum;
}

/// <summary>
/// One entry of results. Purchases made together can each have their own multiple, which the single
/// multiple in VelkBuySilverResp could not show.
/// </summary>
[ProtoContract]
public class VelkBuySilverResult
{
    [ProtoMember(1, IsRequired = true)] public int multiple;
    [ProtoMember(2, IsRequired = true)] public int addSilver;
    [ProtoMember(3, IsRequired = true)] public int gold;
}

[ProtoContract]
public class VelkBuySilverResp
{
    [ProtoMember(1, IsRequired = true)] public VelkBuySilver? resp;
    [ProtoMember(2, IsRequired = true)] public int multiple;
    [ProtoMember(3, IsRequired = true)] public int addSilver;
    [ProtoMember(4, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(5, IsRequired = true)] public List<VelkBuySilverResult> results = [];
}

[ProtoContract]
public class BuyConsumeGoodReq
{
    [ProtoMember(1, IsRequired = true)] public int count;
    /// <summary>
    /// The good is named by a text, whereas StoreBuyItemReq goes by the number of an offer.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public string itemName = "";
}

[ProtoContract]
public class BuyConsumeGoodResp
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    [ProtoMember(2, IsRequired = true)] public VelkPlayerInfo? playerInfo;
    [ProtoMember(3, IsRequired = true)] public VelkPackageItemInfo? item;
}
