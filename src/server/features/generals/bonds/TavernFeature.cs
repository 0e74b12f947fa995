/*
 * Seats four guests in the player's saved tavern and lets him talk to them. Guests fills the room
 * when the day has changed, and a paid Refresh fills it again through Welcome. Talk uses one of
 * the day's talks on a single guest, who sells his gift or grows fonder of the player. Room builds
 * the view that all these requests answer with, and it reads the guests through Guests, so the
 * unlock is checked there too.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Merchants with gifts, and generals who warm to a talk.</summary>
public sealed class TavernFeature : IFeature
{
    private const string Drink = "0",
        Feast = "1";
    private const int Seats = 4;

    /// <summary>Rows of table Tavern: the merchants' lines by their kind, then those of visits by their quality.</summary>
    private const int MerchantLines = 4;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkTavernInviteResp>("initJiuGuanInfo", (c, _) => Room(c));
        router.Map<TavernRefreshReq, TavernRefreshResp>("jiuGuanRefreshEvent", Refresh);
        router.Map<TavernReq, VelkRewardTavernResp>("jiuGuanTalk", Talk);
        router.Map<ServerAccept, VelkBuyTavernCountResp>("jiuGuanTalkVipBuy", (c, _) => BuyTalk(c));
    }

    private static Attempts Talks(Call c) => new(c, "taverntalks", c.Rules.Whole("tavernTalks"));

    /// <summary>Those that silver pays for.</summary>
    private static Attempts Drinks(Call c) => new(c, "taverndrinks", c.Rules.Whole("tavernSilverDrinks"));

    private static List<GuestState> Guests(Call c)
    {
        Call.Require(c.IsUnlocked(Bonds.Feature), GameError.Locked);
        var tavern = c.Player.Tavern;
        // Besides a new day, a saved name that the rules don't know also empties the room, since
        // Shown and TalkTo look guests up by name.
        if (tavern.Day != c.Today || !tavern.Guests.TrueForAll(guest => c.Rules.Knows(guest.Name)))
            Welcome(c, isFeast: false);
        return tavern.Guests;
    }

    private static void Welcome(Call c, bool isFeast)
    {
        var tavern = c.Player.Tavern;
        tavern.Day = c.Today;
        // Cleared first and then filled one by one, because Ware and Visitor both look at who is
        // already seated.
        tavern.Guests.Clear();
        while (tavern.Guests.Count < Seats)
        {
            // For a feast only the rows marked for it take part in the draw.
            var quality = c.Random.ByWeight(c.Rules.Data["srv_guest"].Rows.Where(row => !isFeast || row.Int("feast") == 1));
            bool isMerchant = c.Random.NextDouble() < c.Rules.Number("tavernMerchantChance");
            // A merchant also takes the seat when no general can come.
            string name = (isMerchant ? null : Visitor(c)) ?? Ware(c, quality);
            // Arrivals goes on counting when the room is cleared, so a number from an earlier room
            // doesn't fit a guest of this one.
            tavern.Guests.Add(
                new()
                {
                    Number = ++tavern.Arrivals,
                    Quality = int.Parse(quality.Key),
                    Name = name,
                }
            );
        }
    }

    /// <summary>Each type of gift has its one merchant.</summary>
    private static string Ware(Call c, Table.Row quality)
    {
        string? TypeOf(string name) => c.Rules.Data["giftItem"].Find(name)?["type"];
        // Generals have no gift type and give null here, which bars no gift. Three seated
        // merchants bar three types, so the gifts of a quality must span at least four for the
        // last seat to have a choice.
        var present = c.Player.Tavern.Guests.ConvertAll(guest => TypeOf(guest.Name));
        return c.Random.AnyOf(quality.GoodsIn("gifts").Where(gift => !present.Contains(TypeOf(gift.Name)))).Name;
    }

    /// <summary>Nobody sits at two tables. Null when there is nobody left to come.</summary>
    private static string? Visitor(Call c)
    {
        // Settles first whether he should be one of the player's own generals. If nobody of that
        // kind is away the answer is null, even when some of the other kind are.
        bool isOwned = c.Random.NextDouble() < c.Rules.Number("tavernOwnedChance");
        var away = Draws.Generals(c).Where(name => !c.Player.Tavern.Guests.Exists(guest => guest.Name == name)).ToList();
        var meant = away.FindAll(name => c.Player.General(name) != null == isOwned);
        return meant.Count > 0 ? c.Random.AnyOf(meant) : null;
    }

    private static VelkTavernInviteResp Room(Call c) =>
        new()
        {
            items = Guests(c).ConvertAll(guest => Shown(c, guest)),
            talkLeaveCount = Talks(c).Left,
            talkTotalCount = Talks(c).PerDay,
            buyCount = Talks(c).Bought,
            buyPrice = c.Rules.Whole("tavernTalkPrice"),
            drinkSilverPrice = c.Rules.Whole("tavernDrinkSilver"),
            drinkGoldPrice = c.Rules.Whole("tavernDrinkGold"),
            curDrinkCount = Drinks(c).Used,
            maxSliverDrinkCount = Drinks(c).PerDay,
            feastGoldPrice = c.Rules.Whole("tavernFeastGold"),
        };

    /// <summary>What a talk brings with a general who may hardly be able to think more of the player.</summary>
    private static int Favour(Call c, Table.Row quality, GeneralState general) =>
        Math.Clamp(c.Lack(general.Bond), 0, quality.Int("favour"));

    private static TavernItem Shown(Call c, GuestState guest)
    {
        var quality = c.Rules.Data["srv_guest"][$"{guest.Quality}"];
        var item = new TavernItem
        {
            uuId = $"{guest.Number}",
            eventLevel = guest.Quality,
            status = guest.Talked,
            priceType = (int)TavernChatPriceType.SILVER,
        };
        // Whether the name is in giftItem decides between merchant and general; the saved guest
        // has no other mark.
        if (c.Rules.Data["giftItem"].Find(guest.Name) is { } gift)
        {
            var price = quality.GoodsIn("price")[0];
            item.id = item.eventId = gift.Int("type");
            item.rewardItem = new Goods(guest.Name, quality.Int("count")).Reward;
            item.price = (int)price.Count;
            item.priceType = (int)(price.Name == Purse.Gold ? TavernChatPriceType.GOLD : TavernChatPriceType.SILVER);
        }
        else
        {
            item.id = MerchantLines + guest.Quality;
            item.eventId = (int)VelkTavernEventType.WuJiang;
            var general = c.Player.General(guest.Name);
            // For an owned general the favour shown is cut to what he has room for. One who isn't
            // owned has no bond to measure and is shown the full amount.
            item.rewardItem = new Goods(guest.Name, general == null ? quality.Int("favour") : Favour(c, quality, general)).Reward;
            item.detail = general == null ? null : c.Detail(general);
        }
        return item;
    }

    private static TavernRefreshResp Refresh(Call c, TavernRefreshReq request)
    {
        // The arms are tried in order: while silver drinks are left a drink is paid in silver, and
        // a refusal there doesn't go on to gold. Gold pays for drinks after those and for feasts.
        // An unknown type pays nothing and leaves the guests seated.
        bool paid =
            c.IsUnlocked(Bonds.Feature)
            && request.typeId switch
            {
                Drink when Drinks(c).Left > 0 => Drinks(c).Use(1, new Goods(Purse.Silver, c.Rules.Whole("tavernDrinkSilver"))),
                Drink => c.Take(Purse.Gold, c.Rules.Whole("tavernDrinkGold")),
                Feast => c.Take(Purse.Gold, c.Rules.Whole("tavernFeastGold")),
                _ => false,
            };
        if (paid)
            Welcome(c, request.typeId == Feast);
        return new()
        {
            success = paid,
            tavernResp = Room(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkRewardTavernResp Talk(Call c, TavernReq request)
    {
        // On a new day Guests refills the room first, so a number from yesterday finds nobody, and
        // the answer shows the new guests without success.
        var guest = Guests(c).Find(guest => $"{guest.Number}" == request.id && !guest.Talked);
        bool talked = guest != null && TalkTo(c, guest);
        return new()
        {
            success = talked,
            tarvernResp = Room(c),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            wuJangBase = c.ChangedSummaries().FirstOrDefault(),
        };
    }

    private static bool TalkTo(Call c, GuestState guest)
    {
        var quality = c.Rules.Data["srv_guest"][$"{guest.Quality}"];
        // Using the talk comes last in both conditions, so none is spent on a general without room
        // for more favour or on one who isn't owned. Warm limits the favour by itself, and a
        // merchant's price is paid together with the talk.
        if (c.Player.General(guest.Name) is { } general && Favour(c, quality, general) > 0 && Talks(c).Use())
            c.Warm(general, quality.Int("favour"));
        else if (c.Rules.Data["giftItem"].Find(guest.Name) != null && Talks(c).Use(1, quality.GoodsIn("price")))
            c.Give(guest.Name, quality.Int("count"));
        else
            return false;
        // Reached only after a success; a refused guest can be tried again.
        guest.Talked = true;
        return true;
    }

    private static VelkBuyTavernCountResp BuyTalk(Call c)
    {
        var price = new Goods(Purse.Gold, c.Rules.Whole("tavernTalkPrice"));
        // The unlock is tested first, so nothing is bought while the feature is locked, and the
        // answer then reports no success instead of an error.
        bool bought = c.IsUnlocked(Bonds.Feature) && Talks(c).Buy(1, price, Vip.Row(c).Int("tavern"));
        return new()
        {
            success = bought,
            leaveCount = Talks(c).Left,
            totalCount = Talks(c).PerDay,
            playerInfo = c.PlayerInfo(),
        };
    }
}
