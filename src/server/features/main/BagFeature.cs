/*
 * Turns items of the bag into goods or silver. Use and Sell check the request first, take the
 * items next and give the proceeds last, so nothing is given for items that could not be taken.
 * Selling one item and selling whole stacks share Sell and Price. Answer comes at the end, because
 * it reports what the call has changed.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Uses and sells what lies in the bag.</summary>
public sealed class BagFeature : IFeature
{
    /// <summary>
    /// Bounds the loop of draws in Use: an item with 3 rolls draws at most 29997 times in a
    /// request.
    /// </summary>
    private const int MostAtOnce = 9999;

    public void Map(Router router)
    {
        router.Map<VelkPackageUseItem, VelkPackageResp>("useItem", Use);
        // Sell is an argument of Answer and so runs before Answer collects the changes.
        router.Map<VelkPackageSellItem, VelkPackageResp>(
            "sellItem",
            (c, request) => Answer(c, Sell(c, request.itemId, request.sellCount))
        );
        router.Map<VelkPackageSellItems, VelkPackageResp>("sellItems", SellWhole);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.packageItems = c.Bag();
        c.Open("bag", (level, stage) => (main.sysInfo!.otherLevel, main.sysInfo.otherLevelId) = (level, stage));
    }

    private static VelkPackageResp Use(Call c, VelkPackageUseItem request)
    {
        // Without the batch flag useCount is ignored and one item is used.
        int count = request.isBatchUse ? request.useCount : 1;
        if (c.Count(request.itemId) > 0 && HorseTalentFeature.Preview(c, request.itemId) is { } horse)
        {
            // The player looks at it first; it is his when he takes it.
            var offer = Answer(c, true);
            offer.horseTalentCustom = horse;
            return offer;
        }
        var item = c.Rules.Item(request.itemId);
        var gives = item.Choose ? item.Gives.FindAll(g => g.Name == request.rewardName).Take(1) : item.Gives;
        // Take stands last, so the items go only when all other checks have passed. An item with a
        // choice needs a reward name from its own list, and only the first match is given.
        if (!item.Usable || item.Choose && !gives.Any() || count is < 1 or > MostAtOnce || !c.Take(request.itemId, count))
            return Answer(c, false);

        // Fixed goods are multiplied, draws are repeated: 3 items with 2 rolls each give three
        // times the goods and 6 separate draws.
        var gained = gives.Select(g => g * count).ToList();
        for (int i = 0; i < count * item.Rolls; i++)
            gained.AddRange(c.Roll(item.Drops));
        if (item.Books > 0)
            gained.AddRange(SkillFeature.OpenChests(c, count * item.Books));
        // A single draw is shown piece by piece.
        if (count > 1)
            gained = Goods.Sum(gained);
        c.Give(gained);
        var reply = Answer(c, true);
        reply.rewardItems = [.. gained.Select(g => g.Reward)];
        return reply;
    }

    private static VelkPackageResp SellWhole(Call c, VelkPackageSellItems request)
    {
        var names = request.itemIds.Distinct().ToList();
        // All names are checked before the first sale, so one worthless or missing item refuses
        // the whole request. Names sent twice count once towards the 200.
        if (names.Count is 0 or > 200 || !names.TrueForAll(name => Price(c, name) > 0 && c.Count(name) > 0))
            return Answer(c, false);
        foreach (string name in names)
            Sell(c, name, c.Count(name));
        return Answer(c, true);
    }

    private static bool Sell(Call c, string name, long count)
    {
        long price = Price(c, name);
        if (price == 0 || count < 1 || !c.Take(name, count))
            return false;
        c.Give(Purse.Silver, price * count);
        return true;
    }

    /// <summary>
    /// Zero means not for sale, and both ways of selling refuse it. Items have prices of their own,
    /// while everything that belongs to generals shares one.
    /// </summary>
    private static long Price(Call c, string name) =>
        Purse.IsStack(name) ? c.Rules.Item(name).Price
        : Purse.IsOfGeneral(name) ? c.Rules.Whole("soulPrice")
        : 0;

    private static VelkPackageResp Answer(Call c, bool success) =>
        new()
        {
            success = success,
            items = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
            fightSoulItems = c.ChangedSoulItems(),
            playerInfo = c.PlayerInfo(),
        };
}
