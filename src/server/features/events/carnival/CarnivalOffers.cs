/*
 * Lists the goods of an offer event and sells them for gold. Each row has a limit for the player
 * and may also have a stock that the whole zone shares. Offer works out the texts and the state of
 * a row for both Page and Buy, and IsOnSale decides for both whether it can be bought. Sales holds
 * the zone's count, which Buy raises and Stock subtracts.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>Goods below their usual price, so many for each player. In a rush the whole zone shares one stock.</summary>
internal static class CarnivalOffers
{
    private const string Table = "srv_carnivaloffer";

    public static FourthActivity Page(CarnivalEvent e) =>
        new() { activityID = e.Run.Id, fourthsinglelist = e.RowsIn(Table).ConvertAll(row => Offer(e, row)) };

    public static QiangGouGiftResp Buy(Call c, int type, rightActivityClickReq request)
    {
        var e = CarnivalEvent.Find(c, type, request.activityID);
        // Unless exactly one row has the key, the reply holds only the player's info and success
        // keeps its default.
        if (e?.RowsIn(Table).FindAll(row => row.Key == $"{request.giftID}") is not [var row])
            return new() { playerInfo = c.PlayerInfo() };
        // The gold is asked for only after both limits have passed, so goods that are sold out
        // cost nothing.
        bool isSold = IsOnSale(e, row) && c.Take(Purse.Gold, row.Int("price"));
        if (isSold)
        {
            e.NoteTaken(row);
            // Only rows with a shared stock are counted for the zone. The player's own count is
            // noted for every sale.
            if (IsShared(row))
                Sales(e)[row.Key] = Sales(e).GetValueOrDefault(row.Key) + 1;
            c.Give(row.GoodsIn("goods"));
        }
        // Read after the sale is noted, so the reply shows what is left now. Whoever buys the last
        // one gets success together with an isBuy of false.
        var offer = Offer(e, row);
        return new()
        {
            success = isSold,
            gift = new()
            {
                id = offer.giftID,
                cishuWord = offer.cishu,
                quanfuWord = offer.quanfu,
                status = offer.isBuy,
                rewardItemList = offer.rewardItemList,
            },
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static FourthSingleActivity Offer(CarnivalEvent e, Table.Row row) =>
        new()
        {
            giftID = int.Parse(row.Key),
            yuanjia = e.Call.Phrase("carnivalUsually", row.Int("usual")),
            xianjia = row["price"],
            yuanbao = row.Int("price"),
            cishu = e.Call.Phrase(e.IsDaily ? "carnivalLeftToday" : "carnivalLeft", Left(e, row), row.Int("limit")),
            quanfu = IsShared(row) ? e.Call.Phrase("carnivalStock", Stock(e, row)) : "",
            isBuy = IsOnSale(e, row),
            rewardItemList = row.GoodsIn("goods").ConvertAll(goods => goods.Reward),
        };

    /// <summary>
    /// A stock of 0 means that the zone has no common limit, not that the goods are sold out.
    /// </summary>
    private static bool IsShared(Table.Row row) => row.Int("stock") > 0;

    /// <summary>
    /// Stock matters only for shared rows. With a stock of 100, 40 rivals, Passed at 0.5 and 30
    /// sold, it is 100 - 20 - 30 = 50.
    /// </summary>
    private static bool IsOnSale(CarnivalEvent e, Table.Row row) => Left(e, row) > 0 && (!IsShared(row) || Stock(e, row) > 0);

    private static int Left(CarnivalEvent e, Table.Row row) => row.Int("limit") - e.Taken(row);

    /// <summary>Rivals buy their share evenly over the time.</summary>
    private static int Stock(CarnivalEvent e, Table.Row row) =>
        Math.Max(0, row.Int("stock") - (int)(row.Int("rivals") * e.Span.Passed(e.Call)) - Sales(e).GetValueOrDefault(row.Key));

    /// <summary>
    /// Returns the live dictionary, so what Buy writes to it is kept in the shared record. The
    /// record is found by the rule, which may run more than once, so a different first day empties
    /// it before use, even when it is only being read.
    /// </summary>
    private static Dictionary<string, int> Sales(CarnivalEvent e)
    {
        var sales = e.Call.Shared<RushSales>($"carnival/{e.Rule.Key}");
        if (sales.Since != e.Span.First)
        {
            sales.Since = e.Span.First;
            sales.Rows.Clear();
        }
        return sales.Rows;
    }
}

/// <summary>What the players of a zone have bought in a rush since the day on which its stock was laid out.</summary>
[ProtoContract]
public sealed class RushSales : Extensible
{
    /// <summary>
    /// Compared with the first day of the event's span. Any difference clears Rows.
    /// </summary>
    [ProtoMember(1)]
    public int Since;

    /// <summary>
    /// Units sold by row key. A row without an entry has sold none.
    /// </summary>
    [ProtoMember(2)]
    public Dictionary<string, int> Rows = [];
}
