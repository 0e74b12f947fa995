using System.Security.Cryptography;
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// The top-up window. Nobody pays real money here: an order counts as paid once it has been made,
/// and the check that follows hands out its goods, once.
/// </summary>
public sealed class TopUpFeature : IFeature
{
    private const int MostOrders = 20;

    public void Map(Router router)
    {
        router.Map<VelkCreateOrderReq, VelkCreateOrderResp>("CreateOnlyOrder", Order);
        // Which of the names the client asks under depends on how it was told to pay.
        foreach (
            string name in (string[])["checkOrder", "checkSelfPayOrder", "checkAibeiOrder", "checkBFBOrder", "checkUnionOrder"]
        )
            router.Map<VelkCheckOrderReq, VelkCheckOrderResp>(name, Deliver);
        router.Map<VelkRewardVIPLevelGiftReq, VelkRewardVIPLevelGiftResp>("RewardVIPLevelGift", BuyGift);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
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

    private static IEnumerable<Table.Row> Products(Call c) => c.Rules.Data["srv_product"].Rows;

    private static VelkGiftItem Product(Call c, Table.Row row)
    {
        int id = int.Parse(row.Key);
        return new()
        {
            id = id,
            itemId = row["item"],
            price = (float)row.Number("price"),
            count = row.Int("gold"),
            addCount = row.Int("more"),
            firstAddCount = row.Int("first"),
            isFirstPay = !c.Player.Shop.Products.Contains(id),
            isCanBuy = true,
        };
    }

    private static VelkCreateOrderResp Order(Call c, VelkCreateOrderReq request)
    {
        if (c.Rules.Data["srv_product"].Find($"{request.productId}") == null || c.Player.Shop.Orders.Count >= MostOrders)
            return new();
        string number = RandomNumberGenerator.GetHexString(24, true);
        c.Player.Shop.Orders[number] = request.productId;
        return new() { created = true, serialNum = number };
    }

    private static VelkCheckOrderResp Deliver(Call c, VelkCheckOrderReq request)
    {
        var shop = c.Player.Shop;
        if (shop.Orders.Count == 0)
            return new() { playerInfo = c.PlayerInfo() };
        int level = Vip.Level(c);
        var delivered = new List<Table.Row>();
        foreach (int id in shop.Orders.Values)
        {
            var row = c.Rules.Data["srv_product"][$"{id}"];
            c.Give(Purse.Gold, row.Int("gold") + row.Int(shop.Products.Add(id) ? "first" : "more"));
            shop.Paid += row.Int("gold");
            delivered.Add(row);
        }
        shop.Orders.Clear();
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
