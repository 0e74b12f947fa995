/*
 * Offers one pack a day while its occasion runs, and keeps delivery apart from the hand-out. A
 * delivered order reaches SetAside, which spends the day's attempt and raises PacksWaiting. The
 * goods are given when the client next calls checkBuyGift: Check then describes the pack and lets
 * HandOut empty the count.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The pack that can be ordered once on each of its days. Its goods wait until its own window asks for them.</summary>
public sealed class LimitedGiftFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkCheckBuyGiftResp>("checkBuyGift", (c, _) => Check(c));
        router.Map<ServerAccept, ServerAccept>("DoBuyGift", (_, _) => new());
    }

    /// <summary>
    /// The window stays reachable after the offer ends or is used up, as long as a paid order or an
    /// undelivered pack is left; otherwise its goods could not be fetched.
    /// </summary>
    public void Load(Call c, VelkMainPBRespExt main) =>
        main.showBuyGift =
            Product.OfKind(c, Product.Pack) is { } pack && (IsOffered(c) || c.Player.Shop.PacksWaiting > 0 || IsPaid(c, pack));

    private static Attempts Today(Call c) => new(c, "limitedgift", 1);

    private static bool IsPaid(Call c, Product pack) => c.Player.Shop.Orders.ContainsValue(pack.Id);

    public static bool IsOffered(Call c) => c.Running(Occasion.LimitedGift) != null && Today(c).Left > 0;

    /// <summary>Its order has been delivered.</summary>
    public static void SetAside(Call c)
    {
        Today(c).Use();
        c.Player.Shop.PacksWaiting++;
    }

    private static VelkCheckBuyGiftResp Check(Call c)
    {
        if (Product.OfKind(c, Product.Pack) is not { } pack)
            return new();
        // The initialisers run in written order: hasRewardItem must read PacksWaiting before
        // HandOut sets it to 0.
        return new()
        {
            hasShowItem = IsOffered(c) || IsPaid(c, pack),
            showItem = new()
            {
                id = pack.Id,
                itemId = pack.Item,
                price = pack.Points,
                point = pack.Gold,
                items = pack.Gift.Rewards(),
            },
            hasRewardItem = c.Player.Shop.PacksWaiting > 0,
            buyGiftResp = c.Player.Shop.PacksWaiting > 0 ? HandOut(c, pack) : null,
        };
    }

    private static VelkBuyGiftResp HandOut(Call c, Product pack)
    {
        // Several packs go out in one reply, so the count multiplies the goods before it is
        // cleared.
        var goods = pack.Gift.ConvertAll(one => one * c.Player.Shop.PacksWaiting);
        c.Player.Shop.PacksWaiting = 0;
        c.Give(goods);
        return new()
        {
            rewardItems = goods.Rewards(),
            playerInfo = c.PlayerInfo(),
            wuJiangs = c.ChangedSummaries(),
            items = c.ChangedStacks(),
        };
    }
}
