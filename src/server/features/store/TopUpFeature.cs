using System.Security.Cryptography;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// The top-up window. Nobody pays real money here: an order is open, then paid by a word at the till,
/// and the check that follows hands out its goods, once.
/// </summary>
public sealed class TopUpFeature : IFeature
{
    private const int MostPaidOrders = 20;

    public void Map(Router router)
    {
        router.Map<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", Order);
        router.Map<ServerAccept, ServerAccept>("standInPay", (c, order) => new() { accStr = Pay(c, order.accStr) });
        // Which of the names the client asks under depends on how it was told to pay.
        foreach (
            string name in (string[])["checkOrder", "checkSelfPayOrder", "checkAibeiOrder", "checkBFBOrder", "checkUnionOrder"]
        )
            router.Map<VelkCheckOrderReq, VelkCheckOrderResp>(name, Deliver);
        router.Map<VelkRewardVIPLevelGiftReq, VelkRewardVIPLevelGiftResp>("RewardVIPLevelGift", BuyGift);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var options = c.Realm.Options;
        main.payType = options.Pay.PayType();
        main.isMSPay = options.Review;
        main.isApplePayLimit = options.IsApplePayLimit;
        main.gifts = [.. Products(c).Select(row => Product(c, row))];
        main.vipLevelGiftResp = Gifts(c);
        var levels = Vip.Levels(c).ToList();
        main.sysInfo!.maxVipLevel = levels.Count - 1;
        main.sysInfo.vipLevelInfos =
        [
            .. levels.Select(r => new VelkVIPLevelInfo
            {
                vip = int.Parse(r.Key),
                payMoney = r.Int("gold"),
                pvpCount = r.Int("ladder"),
                alwaysAttackCount = r.Int("endless"),
                tongTianCount = r.Int("tower"),
            }),
        ];
        main.sysInfo.buyCountList =
        [
            .. levels.Select(r => new VelkBuyCount
            {
                vip = int.Parse(r.Key),
                silverCount = r.Int("silver"),
                pveCount = r.Int("stamina"),
                pveGuanQiaCount = r.Int("stage"),
                pvpCount = r.Int("ladder"),
                liezhuanGuanQiaCount = r.Int("biography"),
                alwaysAttackCount = r.Int("endless"),
                wangZheCount = r.Int("king"),
                tavernTalkCount = r.Int("tavern"),
            }),
        ];
    }

    public void NewDay(Call c) => c.Give(Purse.VipPoints, c.Rules.Whole("vipPointsADay"));

    private static IEnumerable<Table.Row> Products(Call c) => c.Rules.Data["srv_product"].Rows;

    private static VelkGiftItem Product(Call c, Table.Row row)
    {
        int id = int.Parse(row.Key);
        return new()
        {
            id = id,
            itemId = row["item"],
            price = row.Int("price"),
            count = row.Int("gold"),
            addCount = row.Int("more"),
            firstAddCount = row.Int("first"),
            isFirstPay = !c.Player.Shop.Products.Contains(id),
            isCanBuy = true,
        };
    }

    /// <summary>Replaces the order that was open.</summary>
    private static VelkCreateOrderResp Order(Call c, VelkCreateOrderReq request)
    {
        var shop = c.Player.Shop;
        if (c.Rules.Data["srv_product"].Find($"{request.productId}") == null || shop.Orders.Count >= MostPaidOrders)
            return new();
        shop.OpenOrder = RandomNumberGenerator.GetHexString(24, true);
        shop.OpenProduct = request.productId;
        return new() { created = true, serialNum = shop.OpenOrder };
    }

    /// <summary>Answers a receipt, or an empty text when the order is neither open nor waiting for its goods.</summary>
    public static string Pay(Call c, string number)
    {
        var shop = c.Player.Shop;
        if (number != "" && number == shop.OpenOrder)
        {
            shop.Orders[number] = shop.OpenProduct;
            shop.OpenOrder = "";
        }
        return shop.Orders.ContainsKey(number) ? "free-" + number : "";
    }

    private static VelkCheckOrderResp Deliver(Call c, VelkCheckOrderReq request)
    {
        var shop = c.Player.Shop;
        int level = Vip.Level(c);
        var delivered = new List<Table.Row>();
        foreach (var (number, product) in shop.Orders)
        {
            // An order for what the tables no longer have goes on waiting.
            if (c.Rules.Data["srv_product"].Find($"{product}") is not { } row)
                continue;
            shop.Orders.Remove(number);
            c.Give(Purse.Gold, row.Int("gold") + row.Int(shop.Products.Add(product) ? "first" : "more"));
            c.Give(Purse.VipPoints, row.Int("price"));
            c.Did(Deed.TopUp, row.Int("price"));
            delivered.Add(row);
        }
        if (delivered.Count == 0)
            return new() { playerInfo = c.PlayerInfo() };
        return new()
        {
            success = true,
            oldLevel = level,
            giftItems = [.. delivered.Select(row => Product(c, row))],
            playerInfo = c.PlayerInfo(),
            vipLevelGiftResp = Gifts(c),
        };
    }

    // Each VIP level sells one gift for gold

    private static VelkVIPLevelGiftResp Gifts(Call c) => new() { items = [.. Vip.Levels(c).Skip(1).Select(row => Gift(c, row))] };

    private static VelkVIPLevelGiftItem Gift(Call c, Table.Row row)
    {
        int level = int.Parse(row.Key);
        return new()
        {
            vipLevel = level,
            status =
                c.Player.Shop.VipGifts.Contains(level) ? 2
                : Vip.Level(c) >= level ? 1
                : 0,
            rewardItems = [.. row.GoodsIn("gift").Select(g => g.Reward)],
            nowPrice = row.Int("price"),
            oriPrice = row.Int("worth"),
        };
    }

    private static VelkRewardVIPLevelGiftResp BuyGift(Call c, VelkRewardVIPLevelGiftReq request)
    {
        if (request.vipLevel < 1 || c.Rules.Data["srv_vip"].Find($"{request.vipLevel}") is not { } row)
            throw new GameError(GameError.CannotUse);
        bool bought = Gift(c, row).status == 1 && c.Take(Purse.Gold, row.Int("price"));
        if (bought)
        {
            c.Player.Shop.VipGifts.Add(request.vipLevel);
            c.Give(row.GoodsIn("gift"));
        }
        return new()
        {
            success = bought,
            item = Gift(c, row),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }
}
