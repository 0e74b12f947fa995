/*
 * Sells single and tenfold draws for silver or gold, and lets a player call a general whom he
 * lacks for that general's souls. Draw checks the request, then ForSilver or ForGold settles the
 * price and picks the prizes, and Hand gives them one by one. The times of the next free draws and
 * the counts of past draws are kept in the player's DrawState. Offer turns these into what the
 * client shows, and is built again after a draw so that the reply is up to date.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Draws for silver and gold, and generals who are called with their souls.</summary>
public sealed class RecruitFeature : IFeature
{
    private const int Ten = 10;

    /// <summary>In the bag it is a free draw, so nobody pays while he has one.</summary>
    private const string Order = "item_lookfor_1";

    /// <summary>A new player's first draws fill his back row.</summary>
    private const string FirstForSilver = "wujiang_xiaoqiao",
        FirstForGold = "wujiang_caiwenji";

    public void Map(Router router)
    {
        router.Map<VelkLookForReq, VelkLookForRespExt>("DoLookFor", Draw);
        router.Map<VelkSummonReq, VelkSummonResp>("SummonWuJiang", Summon);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        c.Open("recruiting", (level, stage) => (info.lookForLevel, info.lookForLevelId) = (level, stage));
        c.Open("summoning", (level, stage) => (info.zhaoxiangLevel, info.zhaoxiangLevelId) = (level, stage));
        info.showWuJiangs = [.. Draws.Generals(c)];
        main.lookForInit = Offer(c);
    }

    public void Times(Call c, VelkLoadTimeResp times)
    {
        times.nextFreeTime = Countdown(c, c.Player.Draws.GoldFreeAt);
        times.nextSilverFreeTime = Countdown(c, c.Player.Draws.SilverFreeAt);
    }

    /// <summary>Below 0 tells the client that the draw waits.</summary>
    private static long Countdown(Call c, long moment) => c.Until(moment) is > 0 and var left ? left : -1;

    /// <summary>
    /// Limits how many silver draws can be free, on top of the wait in SilverFreeAt; a free draw
    /// needs both.
    /// </summary>
    private static Attempts FreeForSilver(Call c) => new(c, "silverdraw", c.Rules.Whole("silverDrawsFree"));

    private static VelkLookForInitResp Offer(Call c)
    {
        var state = c.Player.Draws;
        var free = FreeForSilver(c);
        return new()
        {
            isFree = c.Until(state.GoldFreeAt) == 0,
            nextFreeTime = Countdown(c, state.GoldFreeAt),
            money = c.Rules.Whole("goldDrawPrice"),
            tenMoney = c.Rules.Whole("goldDrawTenPrice"),
            isFirstMoneyOne = state.GoldSingles == 0,
            isFirstTen = state.GoldTens == 0,
            isSilverFree = c.Until(state.SilverFreeAt) == 0,
            nextSilverFreeTime = Countdown(c, state.SilverFreeAt),
            silverMoney = c.Rules.Whole("silverDrawPrice"),
            silverTenMoney = c.Rules.Whole("silverDrawTenPrice"),
            isFirstSilverMoneyOne = state.SilverSingles == 0,
            isFirstSilverTen = state.SilverTens == 0,
            silverFreeCount = free.Left,
            silverFreeTotalCount = free.PerDay,
        };
    }

    private static VelkLookForRespExt Draw(Call c, VelkLookForReq request)
    {
        var drawn = new VelkLookForResp { type = VelkLookForResp.Result_success };
        // Refused before anything is paid: only 1 and 10 are valid counts, and the pricing below
        // treats whatever isn't 1 as ten.
        if (request.count is not (1 or Ten) || !c.IsUnlocked("recruiting"))
            drawn.type = VelkLookForResp.Result_fail;
        else if ((request.isSilverLookFor ? ForSilver(c, request.count) : ForGold(c, request.count)) is { } prizes)
        {
            // Prizes are handed over in order, each checked against what the player owns by then.
            // So a general who comes up twice in one ten can be himself first and souls the second
            // time.
            drawn.wuJiangs = prizes.ConvertAll(prize => Hand(c, prize));
            c.Did(Deed.Recruit, request.count);
        }
        else
            drawn.type = VelkLookForResp.Result_noMoney;
        return new()
        {
            resp = drawn,
            initResp = Offer(c),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
            totalGoldLookForCount = new TimedGifts(c, Occasion.RecruitingGifts).Progress,
        };
    }

    /// <summary>Null when he can't pay.</summary>
    private static List<Goods>? ForSilver(Call c, int count)
    {
        var (state, offer) = (c.Player.Draws, Offer(c));
        // Use comes last in the condition, so that no free attempt is spent on a ten or while the
        // wait lasts. If none is left, the draw goes on to the silver price.
        if (count == 1 && offer.isSilverFree && FreeForSilver(c).Use())
            state.SilverFreeAt = c.Now + c.Rules.Whole("silverDrawSeconds") * 1000L;
        else if (!c.Take(Purse.Silver, count == 1 ? offer.silverMoney : offer.silverTenMoney))
            return null;
        // The counters move only once the draw is paid or free. The very first single draw, free
        // or not, skips the roll and gives the fixed general.
        if (count == Ten)
            state.SilverTens++;
        else if (state.SilverSingles++ == 0)
            return [new(FirstForSilver, 1)];
        return Roll(c, Draws.SilverList, count);
    }

    private static List<Goods>? ForGold(Call c, int count)
    {
        var (state, offer) = (c.Player.Draws, Offer(c));
        // A single draw tries the free one first, then an order from the bag, then gold, so an
        // order isn't used up while a draw is free. Ten draws can only be paid with gold.
        if (count == 1 && offer.isFree)
            state.GoldFreeAt = c.Now + c.Rules.Whole("goldDrawSeconds") * 1000L;
        else if (!(count == 1 && c.Take(Order, 1)) && !c.Take(Purse.Gold, count == 1 ? offer.money : offer.tenMoney))
            return null;
        if (count == 1)
            return state.GoldSingles++ == 0 ? [new(FirstForGold, 1)] : Roll(c, Draws.GoldList, 1);

        // Counted in addition to Deed.Recruit, which Draw records for single and tenfold draws
        // alike.
        c.Did(Deed.TenDraw);
        var prizes = Roll(c, Draws.GoldList, Ten);
        // Compares the old count and then raises it, so this is true for the first ten only.
        bool isFirst = state.GoldTens++ == 0;
        // At least one of the ten must have this many stars. With 4 promised and a best roll of 3,
        // one prize is replaced; goods and souls rate 0 stars, so they go before any general. In
        // the first ten a general whom the player owns doesn't fulfil the promise, as Hand would
        // turn him into souls.
        int promised = c.Rules.Whole(isFirst ? "firstTenDrawStars" : "tenDrawStars");
        // The promised general takes the place of the least of the ten. The first one comes in person, not as souls.
        if (
            !prizes.Exists(prize =>
                Draws.StarsOf(c, prize.Name) >= promised && !(isFirst && c.Player.General(prize.Name) != null)
            )
        )
            prizes[prizes.LastIndexOf(prizes.MinBy(prize => Draws.StarsOf(c, prize.Name)))] = isFirst
                ? Draws.NewGeneral(c, promised)
                : Draws.General(c, promised);
        return prizes;
    }

    /// <summary>
    /// Each draw is rolled on its own from the same list, so doubles are possible.
    /// </summary>
    private static List<Goods> Roll(Call c, string list, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => Draws.One(c, list))];

    /// <summary>Gives a prize. A general who is owned already is named as the souls that he becomes.</summary>
    private static VelkLookForRespItem Hand(Call c, Goods prize)
    {
        // Read before the name can change to souls, so the reply still shows the stars of the
        // general who was drawn.
        int star = Draws.StarsOf(c, prize.Name);
        if (c.Player.General(prize.Name) != null)
            prize = new(Purse.Souls + prize.Name, c.Rules.Data["actor"][prize.Name].Int("tradecount"));
        c.Give([prize]);
        // Looks at the name after the exchange: souls have 0 stars, so only a general who really
        // joins is proclaimed.
        if (Draws.StarsOf(c, prize.Name) >= c.Rules.Whole("famousStars"))
            c.Proclaim("recruited", c.Player.NickName, c.Rules.Data["actor"][prize.Name]["title"]);
        return new()
        {
            name = prize.Name,
            count = (int)prize.Count,
            star = star,
        };
    }

    private static VelkSummonResp Summon(Call c, VelkSummonReq request)
    {
        string name = request.name;
        // A name that is no general has 0 stars and is turned away here, before the table is
        // indexed with it and before souls are taken.
        if (Draws.StarsOf(c, name) == 0 || c.Player.General(name) != null || !c.IsUnlocked("summoning"))
            return new();
        // The last condition, because it takes the souls as it tests for them; nothing after it
        // can refuse.
        if (!c.Take(Purse.Souls + name, c.Rules.Data["actor"][name].Int("soulRescruit")))
            return new();
        c.Give(name, 1);
        return new() { success = true, wuJiangBase = c.Summary(name) };
    }
}
