using ProtoBuf;

namespace Banners.Server;

/// <summary>What a player has bought for money and for gold.</summary>
[ProtoContract]
public sealed class ShopState
{
    /// <summary>Gold of every paid order: it makes the VIP level.</summary>
    [ProtoMember(1)] public int Paid;
    /// <summary>Products bought at least once.</summary>
    [ProtoMember(2)] public HashSet<int> Products = [];
    /// <summary>Orders that wait for their goods, by number.</summary>
    [ProtoMember(3)] public Dictionary<string, int> Orders = [];
    [ProtoMember(4)] public HashSet<int> VipGifts = [];

    [ProtoMember(5)] public int StaminaToday;
    [ProtoMember(6)] public int SilverToday;
}
