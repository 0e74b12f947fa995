using Banners.Messages;

namespace Banners.Server;

/// <summary>A row of table srv_product: what a top-up can be.</summary>
public sealed record Product(Table.Row Row)
{
    /// <summary>The limited gift and the earned packs have windows of their own, and no number among the client's kinds.</summary>
    public const int Pack = -1,
        EarnedPack = -2;

    public int Id => int.Parse(Row.Key);
    public string Item => Row["item"];

    /// <summary>VIP points that it adds.</summary>
    public int Points => Row.Int("price");
    public int Gold => Row.Int("gold");

    /// <summary>The gold on top: the first time it is doubled.</summary>
    public int Bonus(bool hadBefore) => Row.Int(hadBefore ? "more" : "first");

    public List<Goods> Daily => Row.GoodsIn("daily");
    public List<Goods> Gift => Row.GoodsIn("gift");

    public int Kind =>
        Row["kind"] switch
        {
            "month" => ProductKind.MonthCard,
            "fund" => ProductKind.GrowthFund,
            "life" => ProductKind.LifeTimeCard,
            "pack" => Pack,
            "earned" => EarnedPack,
            _ => ProductKind.Gold,
        };

    public static IEnumerable<Product> All(Call c) => c.Rules.Data["srv_product"].Rows.Select(row => new Product(row));

    public static Product? Find(Call c, int id) => c.Rules.Data["srv_product"].Find($"{id}") is { } row ? new(row) : null;

    public static Product? OfKind(Call c, int kind) => All(c).FirstOrDefault(product => product.Kind == kind);

    public bool WasDelivered(Call c) => c.Player.Shop.Products.Contains(Id);

    /// <summary>Only gold can be ordered again while an order of it waits for its delivery.</summary>
    public bool IsOnSale(Call c) =>
        Kind == ProductKind.Gold
        || !c.Player.Shop.Orders.ContainsValue(Id)
            && Kind switch
            {
                ProductKind.MonthCard => CardFeature.DaysLeft(c) <= 0,
                Pack => LimitedGiftFeature.IsOffered(c),
                EarnedPack => EarnedPackFeature.IsOffered(c, this),
                _ => !WasDelivered(c),
            };

    public VelkGiftItem Record(Call c) =>
        new()
        {
            id = Id,
            itemId = Item,
            giftType = Kind,
            price = Points,
            count = Gold,
            addCount = Bonus(hadBefore: true),
            firstAddCount = Bonus(hadBefore: false),
            isFirstPay = Kind == ProductKind.Gold && !WasDelivered(c),
            isRecommend = Kind != ProductKind.Gold,
            isCanBuy = IsOnSale(c),
        };
}
