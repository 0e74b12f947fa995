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

/// <summary>What a player has bought for money and for gold.</summary>
[ProtoContract]
public sealed class ShopState : Extensible
{
    /// <summary>Gold of every paid order: it makes the VIP level.</summary>
    [ProtoMember(1)]
    public int Paid;

    /// <summary>Products bought at least once.</summary>
    [ProtoMember(2)]
    public HashSet<int> Products = [];

    /// <summary>Orders that wait for their goods, by number.</summary>
    [ProtoMember(3)]
    public Dictionary<string, int> Orders = [];

    [ProtoMember(4)]
    public HashSet<int> VipGifts = [];

    [ProtoMember(5)]
    public int StaminaToday;

    [ProtoMember(6)]
    public int SilverToday;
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
}
