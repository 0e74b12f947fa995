using Banners.Messages;

namespace Banners.Server;

/// <summary>The pages of the store. Some goods are always there, the others are drawn anew each day and with every paid refresh.</summary>
public sealed class StoreFeature(Realm realm) : IFeature
{
    public void Map(Router router)
    {
        router.Map<StoreReq, StoreResp>("InitStore", (c, q) => Show(c, Store(c, q.typeId)));
        router.Map<StoreReq, StoreRefreshResp>("RefreshStore", Refresh);
        router.Map<StoreBuyItemReq, StoreBuyItemResp>("buyStoreItem", Buy);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.storeRefreshItems =
        [
            .. c
                .Rules.Data["srv_store"]
                .Rows.Select(r => new StoreRefreshItem
                {
                    typeId = r.Key,
                    time = realm.UntilMidnight,
                    timeStr = "00:00",
                }),
        ];
        if (c.Rules.Data["srv_store"].Find("shenmi") is { } secret)
            (main.secretStoreMoneyId, main.secretStoreMoneyIcon) = (
                secret["money"],
                c.Rules.Data["item"].Find(secret["money"])?["logo"] ?? ""
            );
    }

    public void NewDay(Call c) => c.Player.Stores.Clear();

    private static Table.Row Store(Call c, string type) =>
        c.Rules.Data["srv_store"].Find(type) ?? throw new GameError(GameError.CannotUse);

    private static IEnumerable<Table.Row> Goods(Call c, string type) =>
        c.Rules.Data["srv_good"].Rows.Where(r => r["store"] == type);

    private static StorePage Page(Call c, Table.Row store)
    {
        if (!c.Player.Stores.TryGetValue(store.Key, out var page))
            c.Player.Stores[store.Key] = page = new() { Goods = Draw(c, store) };
        return page;
    }

    private static List<int> Draw(Call c, Table.Row store)
    {
        var goods = Goods(c, store.Key).ToList();
        var drawn = goods.FindAll(g => g.Int("weight") == 0);
        var rest = goods.FindAll(g => g.Int("weight") > 0);
        while (drawn.Count < store.Int("size") && rest.Count > 0)
        {
            int pick = c.Random.Next(rest.Sum(g => g.Int("weight")));
            var good = rest.Find(g => (pick -= g.Int("weight")) < 0);
            drawn.Add(good);
            rest.Remove(good);
        }
        return [.. drawn.Select(g => int.Parse(g.Key))];
    }

    private static StoreResp Show(Call c, Table.Row store)
    {
        var page = Page(c, store);
        return new()
        {
            typeId = store.Key,
            refreshTypeId = "yuanbao",
            refreshCount = page.Refreshes,
            refreshMoney = store.Int("refresh"),
            items =
            [
                .. page
                    .Goods.Select(id => c.Rules.Data["srv_good"].Find($"{id}"))
                    .OfType<Table.Row>()
                    .Select(good => Good(page, good)),
            ],
        };
    }

    private static StoreItem Good(StorePage page, Table.Row good) =>
        new()
        {
            id = int.Parse(good.Key),
            typeId = good["store"],
            itemId = good["item"],
            price = good.Int("price"),
            count = good.Int("count"),
            // The client compares it with a stage counted from 0 that has been reached: -1 is open to everybody.
            levelId = good.Int("stage") - 1,
            isBought = page.Bought.Contains(int.Parse(good.Key)),
        };

    private static StoreRefreshResp Refresh(Call c, StoreReq request)
    {
        var store = Store(c, request.typeId);
        var page = Page(c, store);
        bool paid = c.Take(Purse.Gold, store.Int("refresh"));
        if (paid)
            c.Player.Stores[store.Key] = new() { Goods = Draw(c, store), Refreshes = page.Refreshes + 1 };
        return new()
        {
            success = paid,
            playerInfo = c.PlayerInfo(),
            storeResp = Show(c, store),
        };
    }

    private static StoreBuyItemResp Buy(Call c, StoreBuyItemReq request)
    {
        var good = c.Rules.Data["srv_good"].Find($"{request.id}") ?? throw new GameError(GameError.NoItem);
        var store = Store(c, good["store"]);
        var page = Page(c, store);
        var offer = Good(page, good);
        bool bought =
            page.Goods.Contains(request.id)
            && !offer.isBought
            && c.StagesWon() > offer.levelId
            && c.Take(store["money"], (long)offer.price * offer.count);
        if (bought)
        {
            // Goods that are always there never run out.
            if (good.Int("weight") > 0)
                page.Bought.Add(request.id);
            c.Give(offer.itemId, offer.count);
        }
        return new()
        {
            success = bought,
            playerInfo = c.PlayerInfo(),
            storeItem = Good(page, good),
            info = c.ChangedSummaries().FirstOrDefault(),
            item = c.ChangedGoods.Contains(offer.itemId) ? c.Stack(offer.itemId) : null,
            secretItem = c.ChangedGoods.Contains(store["money"]) ? c.Stack(store["money"]) : null,
        };
    }
}
