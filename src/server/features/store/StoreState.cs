using ProtoBuf;

namespace Banners.Server;

// The store area saves under the tags 1100 to 1199.
public sealed partial class PlayerState
{
    [ProtoMember(20, IsRequired = true)]
    public ShopState Shop = new();

    [ProtoMember(22)]
    public Dictionary<string, StorePage> Stores = [];
}

/// <summary>What a player has ordered, bought and been given.</summary>
[ProtoContract, ProtoReserved(5, 6, "purchases of a day")]
public sealed class ShopState : Extensible
{
    /// <summary>They make the VIP level.</summary>
    [ProtoMember(1)]
    public int VipPoints;

    /// <summary>Products bought at least once.</summary>
    [ProtoMember(2)]
    public HashSet<int> Products = [];

    /// <summary>Paid orders that wait for their goods: the product of each number.</summary>
    [ProtoMember(3)]
    public Dictionary<string, int> Orders = [];

    [ProtoMember(4)]
    public HashSet<int> VipGifts = [];

    /// <summary>The one order that waits to be paid; empty without one.</summary>
    [ProtoMember(7)]
    public string OpenOrder = "";

    [ProtoMember(8)]
    public int OpenProduct;

    /// <summary>Number of orders that have been delivered.</summary>
    [ProtoMember(9)]
    public int Deliveries;

    [ProtoMember(10)]
    public int MonthCards;

    /// <summary>The first day on which the month card runs no longer.</summary>
    [ProtoMember(11)]
    public int MonthCardEnd;

    /// <summary>Names of the gifts that come once in a role's life, and have.</summary>
    [ProtoMember(12)]
    public HashSet<string> Taken = [];

    /// <summary>Limited gifts whose goods have not been asked for yet.</summary>
    [ProtoMember(13)]
    public int PacksWaiting;

    /// <summary>The moment of the last meal.</summary>
    [ProtoMember(14)]
    public long MealAt;

    /// <summary>The VIP level for which the last daily gift was taken.</summary>
    [ProtoMember(15)]
    public int DailyGiftLevel;
}

/// <summary>The goods that one player finds on one page today.</summary>
[ProtoContract]
public sealed class StorePage : Extensible
{
    [ProtoMember(1)]
    public List<int> Goods = [];

    [ProtoMember(2)]
    public HashSet<int> Bought = [];

    [ProtoMember(3)]
    public int Refreshes;

    /// <summary>The day for which it was drawn.</summary>
    [ProtoMember(4)]
    public int Day;

    [ProtoMember(5)]
    public HashSet<int> Cheaper = [];
}
