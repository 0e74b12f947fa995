/*
 * Shows the stalls of an exchange event and carries out a trade at one of them. Page builds the
 * stalls for the carnival's list, while Trade answers a click: it finds the event and the row,
 * takes the price, notes the trade, gives the goods and then builds the reply from the new state.
 * Both rely on Left, so the count that is shown and the count that is enforced come from the same
 * sum. Horses and Fodder list what the player could pay with, and Trade sends them anew because a
 * price may have used some up.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Stalls that give one thing for up to four others, horses among them.</summary>
internal static class CarnivalExchange
{
    private const string Table = "srv_carnivaltrade";

    public static ThirdActivity Page(CarnivalEvent e) =>
        new()
        {
            activityID = e.Run.Id,
            thirdsinglelist = e.RowsIn(Table)
                .ConvertAll(row => new ThirdSingleActivity
                {
                    giftID = int.Parse(row.Key),
                    itemWord = Words(e, row),
                    isCan = Left(e, row) > 0,
                    rewardItemList = Things(row),
                }),
        };

    public static List<DuiHuanHorse> Horses(Call c) =>
        [
            .. StableFeature
                .Spare(c)
                .CountBy(horse => horse.State.Name)
                .Select(kind => new DuiHuanHorse { name = kind.Key, count = kind.Value }),
        ];

    public static List<DuiHuanHorse> Fodder(Call c) =>
        [
            .. c
                .Player.Goods.Where(stock => Purse.IsFodder(stock.Key))
                .Select(stock => new DuiHuanHorse { name = stock.Key, count = Cap.Int(stock.Value) }),
        ];

    public static DuiHuanGiftResp Trade(Call c, int type, rightActivityClickReq request)
    {
        var reply = new DuiHuanGiftResp();
        var e = CarnivalEvent.Find(c, type, request.activityID);
        // The pattern matches only if exactly one row has the key. With no such event or row the
        // reply keeps its default success and has no gift, but still carries the player's present
        // state.
        if (e?.RowsIn(Table).FindAll(row => row.Key == $"{request.giftID}") is [var row])
        {
            // The limit is tested first, so a stall that is used up takes no payment.
            reply.success = Left(e, row) > 0 && Take(c, row.GoodsIn("price"));
            if (reply.success)
            {
                e.NoteTaken(row);
                c.Give(row.GoodsIn("goods"));
            }
            // Built after NoteTaken, so the words and the status already count this trade.
            reply.gift = new()
            {
                id = request.giftID,
                itemWord = Words(e, row),
                status = Left(e, row) > 0,
                rewardItemList = Things(row),
            };
        }
        reply.playerInfo = c.PlayerInfo();
        reply.infos = c.ChangedSummaries();
        reply.packageItems = c.ChangedStacks();
        reply.horses = Horses(c);
        reply.horsesFood = Fodder(c);
        return reply;
    }

    /// <summary>All of the price or nothing. Of horses it takes only those that nobody rides or has raised.</summary>
    private static bool Take(Call c, List<Goods> price)
    {
        // A lookup gives an empty sequence for a missing key, so a price without horses needs no
        // case of its own.
        var isHorse = price.ToLookup(part => part.Name.StartsWith("horse_", StringComparison.Ordinal));
        // The list is filled here, before any horse leaves the stable, so the removal below can't
        // disturb the search.
        var horses = isHorse[true]
            .SelectMany(part => StableFeature.Spare(c).Where(horse => horse.State.Name == part.Name).Take((int)part.Count))
            .ToList();
        // Horses are counted before the other goods are taken. If the price asks for 2 and 1 is
        // spare, 1 < 2 ends it here and c.Take never runs.
        if (horses.Count < isHorse[true].Sum(part => part.Count) || !c.Take([.. isHorse[false]]))
            return false;
        horses.ForEach(horse => c.Player.Stable.Horses.Remove(horse.State));
        return true;
    }

    /// <summary>
    /// With a limit of 5 and 2 trades noted, 3 are left.
    /// </summary>
    private static int Left(CarnivalEvent e, Table.Row row) => row.Int("limit") - e.Taken(row);

    private static string Words(CarnivalEvent e, Table.Row row) =>
        e.Call.Phrase(e.IsDaily ? "carnivalLeftToday" : "carnivalLeft", Left(e, row), row.Int("limit"));

    /// <summary>
    /// One list holds both sides of the trade, the price first and then the goods.
    /// </summary>
    private static List<VelkRewardItem> Things(Table.Row row) =>
        [.. row.GoodsIn("price").Concat(row.GoodsIn("goods")).Select(goods => goods.Reward)];
}
