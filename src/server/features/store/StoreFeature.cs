/*
 * Runs the store pages from the tables srv_store and srv_good, and keeps each player's drawn page
 * in Player.Stores. Show, Refresh and Buy look up the store's row and then go through Page, which
 * returns the saved page or has Draw make a new one when its day has passed. Offer turns a good
 * into what the client sees, and Buy charges by that same offer, so the shown and the paid price
 * agree. Load and Times only announce turn times and the mystery page's entry; they draw nothing.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>
/// All pages of the store. A page opens with its mode and sells for its own currency. Some goods are always there;
/// the others are drawn at the first look of each day and with every paid refresh, and are sold once.
/// </summary>
public sealed class StoreFeature : IFeature
{
    private const string Mystery = "shenmi";
    /// <summary>
    /// The first is how much of the mystery page's money a player must hold before its entry shows.
    /// The second sets the odds of a discount: a drawn good gets one when Next(6) gives 0.
    /// </summary>
    private const int TokensThatCallTheTrader = 3,
        OneCheaperIn = 6;
    private const double Cheaper = 0.8;

    /// <summary>The pages that the drop guide can lead to.</summary>
    private static readonly (string Type, int Kind)[] Guided =
    [
        ("jjc", VelkDropSourceType.JJCExchange),
        ("gcbz", VelkDropSourceType.GCBZExchange),
        ("zlzy", VelkDropSourceType.ConquestExchange),
    ];

    public void Map(Router router)
    {
        router.Map<StoreReq, StoreResp>("InitStore", (c, request) => Show(c, Store(c, request.typeId)));
        router.Map<StoreReq, StoreRefreshResp>("RefreshStore", Refresh);
        router.Map<StoreBuyItemReq, StoreBuyItemResp>("buyStoreItem", Buy);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.storeRefreshItems = [.. c.Rules.Data["srv_store"].Rows.Select(store => NextTurn(c, store))];
        if (c.Rules.Data["srv_store"].Find(Mystery) is not { } mystery)
            return;
        main.secretStoreMoneyId = mystery["money"];
        main.secretStoreMoneyIcon = c.Rules.Data["item"][mystery["money"]]["logo"];
        (main.secretStoreStartTime, main.secretStoreEndTime) = TraderTimes(c);
    }

    public void Times(Call c, VelkLoadTimeResp times) => (times.secretStoreStartTime, times.secretStoreEndTime) = TraderTimes(c);

    /// <summary>
    /// Lists the whole stock of a store, not today's page, so a good named here may be missing from
    /// what the player has drawn. Stores whose feature can never be unlocked are left out.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        foreach (var (type, kind) in Guided)
            if (c.Rules.Data["srv_store"].Find(type) is { } store && c.Rules.Unlock(store["feature"]).Level != Rules.Never)
                yield return new(
                    kind,
                    DropSource.StatusOf(IsOpen(c, store)),
                    [.. Stock(c, store).Select(good => good["item"]).Distinct()]
                );
    }

    /// <summary>The mystery page always sells, but has an entry on the main screen only while the player can buy something.</summary>
    private static (long Start, long End) TraderTimes(Call c) =>
        c.Rules.Data["srv_store"].Find(Mystery) is { } mystery && c.Has(mystery["money"], TokensThatCallTheTrader)
            ? (0, c.UntilMidnight)
            : (FullState.Never, FullState.Never);

    /// <summary>The client writes "today" before a time that is still to come, and "tomorrow" before one of 0.</summary>
    private static StoreRefreshItem NextTurn(Call c, Table.Row store) =>
        new()
        {
            typeId = store.Key,
            time = Math.Max(0, store.Int("turns") * Hour - c.SinceMidnight),
            timeStr = $"{store.Int("turns"):00}:00",
        };

    /// <summary>
    /// For a type without a row it throws, so callers can rely on having one.
    /// </summary>
    private static Table.Row Store(Call c, string type) =>
        c.Rules.Data["srv_store"].Find(type) ?? throw new GameError(GameError.CannotUse);

    /// <summary>
    /// An empty feature needs no unlock, and a legion store also needs membership of a legion.
    /// </summary>
    private static bool IsOpen(Call c, Table.Row store) =>
        (store["feature"] == "" || c.IsUnlocked(store["feature"])) && (store.Int("legion") == 0 || c.Player.LegionId != 0);

    private static IEnumerable<Table.Row> Stock(Call c, Table.Row store) =>
        c.Rules.Data["srv_good"].Rows.Where(good => good["store"] == store.Key);

    /// <summary>A closed page is empty.</summary>
    private static StorePage Page(Call c, Table.Row store)
    {
        // This empty page is not saved, so the first look after the unlock still draws a proper
        // one.
        if (!IsOpen(c, store))
            return new();
        // A page belongs to the day on which its turn hour last struck. With turns 21, a look at
        // 20:00 still belongs to yesterday and one at 21:00 to today. The remainder makes 24 mean
        // midnight, so such a page changes with the date.
        int day = c.Today + (c.Until(c.Realm.StartOf(c.Today) + store.Int("turns") % 24 * Hour) == 0 ? 0 : -1);
        if (c.Player.Stores.GetValueOrDefault(store.Key) is { } page && page.Day == day)
            return page;
        // The new page replaces the old one whole, which also clears what was bought, the
        // discounts and the number of refreshes.
        return c.Player.Stores[store.Key] = Draw(c, store, day);
    }

    private static StorePage Draw(Call c, Table.Row store, int day)
    {
        // Goods of weight 0 go under false and are all put on the page first, even beyond its
        // size. Only the weighted ones are left to chance.
        var stock = Stock(c, store).ToLookup(good => good.Int("weight") > 0);
        var page = new StorePage { Day = day, Goods = [.. stock[false].Select(good => int.Parse(good.Key))] };
        var rest = stock[true].ToList();
        // Fills what room is left, without drawing a good twice: size 8 with 3 fixed goods leaves
        // 5 draws, or fewer when the stock runs out.
        while (page.Goods.Count < store.Int("size") && rest.Count > 0)
        {
            var drawn = c.Random.ByWeight(rest);
            rest.Remove(drawn);
            page.Goods.Add(int.Parse(drawn.Key));
            if (c.Random.Next(OneCheaperIn) == 0)
                page.Cheaper.Add(page.Goods[^1]);
        }
        return page;
    }

    /// <summary>
    /// Each refresh costs one step more: with a base of 20 the prices run 20, 40, 60. The 1L makes
    /// the product a long, so it cannot overflow before Cap.Int turns it into an int.
    /// </summary>
    private static int RefreshPrice(Table.Row store, StorePage page) => Cap.Int(store.Int("refresh") * (1L + page.Refreshes));

    private static StoreResp Show(Call c, Table.Row store)
    {
        var page = Page(c, store);
        // A saved page may name goods that the table has since dropped or moved to another store;
        // the first are left out here, the others by the filter on items.
        var goods = page.Goods.Select(id => c.Rules.Data["srv_good"].Find($"{id}")).OfType<Table.Row>();
        return new()
        {
            typeId = store.Key,
            refreshTypeId = store.Key,
            refreshCount = page.Refreshes,
            refreshMoney = RefreshPrice(store, page),
            items = [.. goods.Where(good => good["store"] == store.Key).Select(good => Offer(page, good))],
        };
    }

    private static StoreItem Offer(StorePage page, Table.Row good)
    {
        int id = int.Parse(good.Key);
        // Rounding can swallow the discount: 13 becomes 10, but 2 becomes 1.6 and then 2 again.
        // That is why disCount compares the prices instead of asking Cheaper. The price is for one
        // piece.
        int price = (int)Math.Round(good.Int("price") * (page.Cheaper.Contains(id) ? Cheaper : 1));
        return new()
        {
            id = id,
            typeId = good["store"],
            itemId = good["item"],
            price = price,
            disCount = price < good.Int("price") ? 1 : 0,
            count = good.Int("count"),
            // The client compares it with a stage counted from 0 that has been reached: -1 is open to everybody.
            levelId = good.Int("stage") - 1,
            isBought = page.Bought.Contains(id),
        };
    }

    private static StoreRefreshResp Refresh(Call c, StoreReq request)
    {
        var store = Store(c, request.typeId);
        var page = Page(c, store);
        // The open check stands first, so a closed page takes no money.
        bool paid = IsOpen(c, store) && c.Take(store["money"], RefreshPrice(store, page));
        if (paid)
        {
            // Draw starts its page at 0 refreshes, so the count is carried over by hand; without
            // that the price would not rise. Keeping page.Day lets the next turn replace this page
            // like any other.
            var fresh = c.Player.Stores[store.Key] = Draw(c, store, page.Day);
            fresh.Refreshes = page.Refreshes + 1;
        }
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
        var offer = Offer(page, good);
        // StagesWon is compared with a level that is one below the table's stage: stage 5 gives
        // level 4 and needs 5 stages won, and stage 0 gives -1, which no count of stages fails.
        bool onSale = page.Goods.Contains(request.id) && !offer.isBought && c.StagesWon() > offer.levelId;
        // Taking the money is the last condition, so a refused purchase costs nothing. The cast
        // keeps price times count from overflowing an int.
        bool bought = onSale && c.Take(store["money"], (long)offer.price * offer.count);
        if (bought)
        {
            // Goods that are always there never run out.
            if (good.Int("weight") > 0)
                page.Bought.Add(request.id);
            c.Give(offer.itemId, offer.count);
        }
        // The offer is built anew, since isBought may have changed with the purchase.
        return new()
        {
            success = bought,
            playerInfo = c.PlayerInfo(),
            storeItem = Offer(page, good),
            info = c.ChangedSummaries().FirstOrDefault(),
            fightSoulItem = c.ChangedSoulItems().FirstOrDefault(),
            item = c.ChangedGoods.Contains(offer.itemId) ? c.Stack(offer.itemId) : null,
            secretItem = c.ChangedGoods.Contains(store["money"]) ? c.Stack(store["money"]) : null,
        };
    }
}
