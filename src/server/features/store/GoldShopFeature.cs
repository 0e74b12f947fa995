/*
 * Sells stamina, silver and consumables for gold. Stamina and silver have a daily number of
 * purchases taken from the player's VIP row, and their offers are built by Stamina and Silver,
 * which serve both the main reply and the answers to a purchase. Consumables go through Buy, which
 * checks the table srv_consumable and limits only the count of one request.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Stamina, silver and small things for gold.</summary>
public sealed class GoldShopFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<BuyReq, BuyPowerResp>("BuyPower", BuyStamina);
        router.Map<BuyReq, VelkBuySilverResp>("BuySilver", BuySilver);
        // The fields are filled from top to bottom, so Buy has run before the player's info and
        // the stack are read. In another order the reply would show the state before the purchase.
        router.Map<BuyConsumeGoodReq, BuyConsumeGoodResp>(
            "BuyConsumeGood",
            (c, q) =>
                new()
                {
                    success = Buy(c, q.itemName, q.count),
                    playerInfo = c.PlayerInfo(),
                    item = c.Stack(q.itemName),
                }
        );
        router.Map<VelkBuySaodanglingReq, VelkBuySaodanglingResp>(
            "BuySaodangling",
            (c, q) =>
                new()
                {
                    success = Buy(c, StagePlay.SweepTicket, q.count),
                    playerInfo = c.PlayerInfo(),
                    item = c.Stack(StagePlay.SweepTicket),
                }
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        (main.buyPower, main.buySilver) = (Stamina(c), Silver(c));
        var info = main.sysInfo!;
        info.consumeGoodInfos =
        [
            .. c
                .Rules.Data["srv_consumable"]
                .Rows.Select(r => new BuyConsumeGoodInfo
                {
                    itemId = r.Key,
                    itemPrice = r.Int("price"),
                    itemMaxBuyCount = r.Int("most"),
                }),
        ];
        // The sweep ticket is an ordinary row of the table, whose price and limit are copied into
        // two fields of their own. Without that row they stay as they are.
        if (info.consumeGoodInfos.Find(i => i.itemId == StagePlay.SweepTicket) is { } ticket)
            (info.saodanglingPrice, info.saodanglingMaxBuyCount) = (ticket.itemPrice, ticket.itemMaxBuyCount);
        c.Announce(main, Occasion.DoubleStamina);
        c.Open("moneytree", (level, stage) => (info.cashcowLevel, info.cashcowLevelId) = (level, stage));
    }

    private static Attempts StaminaPurchases(Call c) => new(c, "stamina", Vip.Row(c).Int("stamina"));

    private static Attempts Shakes(Call c) => new(c, "moneytree", Vip.Row(c).Int("silver"));

    /// <summary>
    /// Read anew at each call, so the reply after a purchase must call it again to show the new
    /// buyCount. The amount doubles while the DoubleStamina occasion runs.
    /// </summary>
    private static BuyResp Stamina(Call c, bool success = false) =>
        new()
        {
            price = c.Rules.Whole("staminaPrice"),
            num = c.Rules.Whole("staminaBought") * (c.Running(Occasion.DoubleStamina) == null ? 1 : 2),
            buyCount = StaminaPurchases(c).Used,
            totalCount = StaminaPurchases(c).PerDay,
            success = success,
        };

    private static BuyPowerResp BuyStamina(Call c, BuyReq request)
    {
        // Price and amount come from one offer, read before paying. The count in the request is
        // ignored: each request buys once.
        var offer = Stamina(c);
        bool bought = StaminaPurchases(c).Use(1, new Goods(Purse.Gold, offer.price));
        if (bought)
            c.Give(Purse.Stamina, offer.num);
        return new() { resp = Stamina(c, bought), playerInfo = c.PlayerInfo() };
    }

    private static VelkBuySilver Silver(Call c, bool success = false)
    {
        // It multiplies before it divides, so that the whole-number division cuts off only at the
        // end. A base of 1000 gives 1000 at level 1, 1400 at level 5 and 2000 at level 11. Ten at
        // once cost as much as nine.
        int price = c.Rules.Whole("silverPrice"),
            amount = c.Rules.Whole("silverBought") * (9 + c.Player.Level) / 10;
        return new()
        {
            price = price,
            num = amount,
            buyCount = Shakes(c).Used,
            totalCount = Shakes(c).PerDay,
            success = success,
            tenOldPrice = price * 10,
            tenPrice = price * 9,
            tenNum = amount * 10,
        };
    }

    /// <summary>Once or ten times; every time the tree may give more.</summary>
    private static VelkBuySilverResp BuySilver(Call c, BuyReq request)
    {
        var offer = Silver(c);
        int count = request.count,
            price = count == 10 ? offer.tenPrice : offer.price;
        // Use stands last because it spends attempts and gold, and a wrong count or a locked tree
        // must cost nothing. The price passed is for all the shakes together. A refusal sends back
        // the offer with success false.
        if (count is not (1 or 10) || !c.IsUnlocked("moneytree") || !Shakes(c).Use(count, new Goods(Purse.Gold, price)))
            return new() { resp = offer, playerInfo = c.PlayerInfo() };
        var reply = new VelkBuySilverResp();
        for (int i = 0; i < count; i++)
        {
            // The arms are tried in order, so each covers only what the ones above leave: 2% give
            // tenfold, 8% threefold, 20% double and 70% the plain amount. Each shake draws for
            // itself.
            int multiple = c.Random.NextDouble() switch
            {
                < 0.02 => 10,
                < 0.1 => 3,
                < 0.3 => 2,
                _ => 1,
            };
            // The gold shown is the share of one shake: with a price of 50, ten cost 450 and each
            // entry shows 45.
            reply.results.Add(
                new()
                {
                    multiple = multiple,
                    addSilver = offer.num * multiple,
                    gold = price / count,
                }
            );
        }
        c.Did(Deed.MoneyTree, count);
        reply.addSilver = reply.results.Sum(r => r.addSilver);
        // The highest single multiple, not the sum; the silver itself is the sum over all shakes.
        reply.multiple = reply.results.Max(r => r.multiple);
        c.Give(Purse.Silver, reply.addSilver);
        (reply.resp, reply.playerInfo) = (Silver(c, true), c.PlayerInfo());
        return reply;
    }

    private static bool Buy(Call c, string item, int count)
    {
        // Take pays and therefore comes last, after the item and the count have passed. The cast
        // to long keeps a large product from overflowing: 100000 times 30000 is already more than
        // an int can hold. The limit holds for one request, and no purchases are counted over the
        // day.
        if (
            c.Rules.Data["srv_consumable"].Find(item) is not { } offer
            || count < 1
            || count > offer.Int("most")
            || !c.Take(Purse.Gold, (long)offer.Int("price") * count)
        )
            return false;
        c.Give(item, count);
        return true;
    }
}
