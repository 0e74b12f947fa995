/*
 * Runs two cards that each bring daily goods and a single gift, and the welfare gifts for having
 * had several month cards. Every handler that takes something tries the taking first and then
 * builds the card's state with MonthCard or LifeCard, so the reply shows what is true afterwards.
 * The month card runs on MonthCardEnd and MonthCards, which BeginMonth moves on; the lifetime card
 * depends only on whether its product was delivered.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The month card and the lifetime card: something each day, and a gift for taking them.</summary>
public sealed class CardFeature : IFeature
{
    private const int MonthDays = 30;
    /// <summary>
    /// Each key is used twice: with GiveDaily for the goods of the day and with GiveOnce for the
    /// gift. Changing one would lose track of what players have already taken.
    /// </summary>
    private const string Month = "monthCard",
        Life = "lifeTimeCard";

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkMonthCardResp>("InitMonthCard", (c, _) => MonthCard(c));
        router.Map<ServerAccept, VelkRewardMonthCardResp>("GetMonthCard", TakeMonthDay);
        router.Map<ServerAccept, VelkRewardMonthCardGiftResp>("GetMonthCardGift", (c, _) => TakeMonthGift(c));
        router.Map<RewardWelfareReq, VelkRewardWelfareResp>("RewardMonthCardWelfare", TakeWelfare);
        router.Map<ServerAccept, LifeTimeCardResp>("InitLifeTimeCard", (c, _) => LifeCard(c));
        router.Map<ServerAccept, RewardLifeTimeCardResp>("GetLifeTimeCard", (c, _) => TakeLifeDay(c));
        router.Map<ServerAccept, RewardLifeTimeCardGiftResp>("GetLifeTimeCardGift", (c, _) => TakeLifeGift(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.monthCard = MonthCard(c);
        main.lifeTimeCardResp = LifeCard(c);
    }

    public void Times(Call c, VelkLoadTimeResp times) => times.monthCardPersonCount = c.Player.Shop.MonthCards;

    public void Delivered(Call c, VelkCheckOrderResp reply)
    {
        // Both cards go into the reply, whatever the order was for.
        reply.monthCard = MonthCard(c);
        reply.lifeTimeCardResp = LifeCard(c);
    }

    /// <summary>The city speaks of a card from a level on. Who has found it earlier gets his gift at once.</summary>
    private static int GiftStatus(Call c, Product? card, string present, string feature) =>
        card == null || c.HasTaken(present) ? CardGiftStatus.Taken
        : card.WasDelivered(c) ? CardGiftStatus.Ready
        : c.IsUnlocked(feature) ? CardGiftStatus.NeedsCard
        : CardGiftStatus.Taken;

    /// <summary>What it has given; nothing when it is not due.</summary>
    private static List<Goods> TakeGift(Call c, int kind, string present) =>
        Product.OfKind(c, kind) is { } card && card.WasDelivered(c) && c.GiveOnce(present, card.Gift) ? card.Gift : [];

    // ---- for thirty days ----

    /// <summary>Today included; -1 for a player who never had the card.</summary>
    public static int DaysLeft(Call c) => c.Player.Shop.MonthCards == 0 ? -1 : Math.Max(0, c.Player.Shop.MonthCardEnd - c.Today);

    /// <summary>
    /// Days still left are kept, and a card that has run out starts from today. On day 100 an end
    /// of 110 becomes 140, which leaves 40 days; an end of 90 becomes 130, which leaves 30, the
    /// last of them day 129. MonthCards goes up as well, and it counts towards the welfare gifts.
    /// </summary>
    public static void BeginMonth(Call c)
    {
        var shop = c.Player.Shop;
        shop.MonthCardEnd = Math.Max(shop.MonthCardEnd, c.Today) + MonthDays;
        shop.MonthCards++;
    }

    private static VelkMonthCardResp MonthCard(Call c)
    {
        // Without a product of this kind the id and both lists are empty. The field received is
        // also true when no card is running, so false means that something can be taken now.
        var card = Product.OfKind(c, ProductKind.MonthCard);
        return new()
        {
            id = card?.Item ?? "",
            remainDays = DaysLeft(c),
            received = DaysLeft(c) <= 0 || c.HasTakenToday(Month),
            rewardItemList = card?.Daily.Rewards() ?? [],
            monthCardGiftStatus = GiftStatus(c, card, Month, "monthcard"),
            buyItemList = card?.Gift.Rewards() ?? [],
            count = c.Player.Shop.MonthCards,
            items = [.. c.Rules.Data["srv_welfare"].Rows.Select(row => Welfare(c, row))],
        };
    }

    private static VelkRewardMonthCardResp TakeMonthDay(Call c, ServerAccept request)
    {
        var card = Product.OfKind(c, ProductKind.MonthCard);
        // The request must name the card's own item. GiveDaily stands last because it hands out
        // the goods, and the && keeps it from running unless the other tests hold.
        bool taken = card?.Item == request.accStr && DaysLeft(c) > 0 && c.GiveDaily(Month, card.Daily);
        return new()
        {
            status = taken,
            monthCard = MonthCard(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static VelkRewardMonthCardGiftResp TakeMonthGift(Call c)
    {
        // An empty list stands for a missing card, one not delivered or a gift already taken, so
        // success is read from the count. Days left are not asked for: the gift can still be taken
        // after the month has ended.
        var given = TakeGift(c, ProductKind.MonthCard, Month);
        return new()
        {
            success = given.Count > 0,
            rewardItemList = given.Rewards(),
            monthCardResp = MonthCard(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    /// <summary>
    /// The row's key is both the id and the number of month cards needed: row 3 is ready once
    /// MonthCards is 3. A key that is not a whole number throws here, and with it MonthCard and
    /// Load.
    /// </summary>
    private static VelkWelfareItem Welfare(Call c, Table.Row row) =>
        new()
        {
            id = int.Parse(row.Key),
            needCount = int.Parse(row.Key),
            curCount = c.Player.Shop.MonthCards,
            status = Presents.Status(c.Player.Shop.MonthCards >= int.Parse(row.Key), c.HasTaken($"welfare/{row.Key}")),
            items = row.GoodsIn("goods").Rewards(),
        };

    private static VelkRewardWelfareResp TakeWelfare(Call c, RewardWelfareReq request)
    {
        // Since the key is also the number needed, the id can be compared with MonthCards
        // directly. With 2 cards, id 3 is refused; with 3 it is given once, under the key
        // welfare/3. An id without a row gives nothing.
        bool taken =
            c.Rules.Data["srv_welfare"].Find($"{request.id}") is { } row
            && c.Player.Shop.MonthCards >= request.id
            && c.GiveOnce($"welfare/{row.Key}", row.GoodsIn("goods"));
        return new()
        {
            status = taken,
            monthCard = MonthCard(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    // ---- for good ----

    private static LifeTimeCardResp LifeCard(Call c)
    {
        var card = Product.OfKind(c, ProductKind.LifeTimeCard);
        // For a player without the card, received is true, as with the month card, so that nothing
        // looks ready to take.
        bool isOwned = card != null && card.WasDelivered(c);
        return new()
        {
            isbuy = isOwned,
            received = !isOwned || c.HasTakenToday(Life),
            rewardItemList = card?.Daily.Rewards() ?? [],
            lifeTimeCardGiftStatus = GiftStatus(c, card, Life, "lifecard"),
            buyItemList = card?.Gift.Rewards() ?? [],
        };
    }

    private static RewardLifeTimeCardResp TakeLifeDay(Call c)
    {
        // There is no count of days here: once delivered, the card gives its goods every day.
        // GiveDaily comes last because it has the effect.
        bool taken =
            Product.OfKind(c, ProductKind.LifeTimeCard) is { } card && card.WasDelivered(c) && c.GiveDaily(Life, card.Daily);
        return new()
        {
            status = taken,
            lifeTimeCard = LifeCard(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static RewardLifeTimeCardGiftResp TakeLifeGift(Call c)
    {
        // Goes the same way as the month card's gift; only the product kind and the key differ.
        var given = TakeGift(c, ProductKind.LifeTimeCard, Life);
        return new()
        {
            success = given.Count > 0,
            rewardItemList = given.Rewards(),
            lifeTimeCardResp = LifeCard(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
