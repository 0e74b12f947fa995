/*
 * Shows and pays out the rewards that follow from purchases: a bought fund with steps by player
 * level, a single gift once something has been bought, and tiers measured by what was topped up
 * today. Load puts the state of the three into the login reply, and Delivered puts it again into
 * the reply to a checked order, since a purchase can change them. The Take methods answer claims:
 * they test the conditions, let GiveOnce or GiveDaily pay, and only then fill the reply. The key
 * given to those calls must match the one that the status methods ask HasTaken or HasTakenToday
 * about.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What follows from top-ups: the steps of the growth fund, the gift for the first one, and three for those of each day.</summary>
public sealed class TopUpGiftFeature : IFeature
{
    private const string First = "firstTopUp";

    public void Map(Router router)
    {
        router.Map<VelkRewardGrowthFundReq, VelkRewardGrowthFundResp>("RewardGrowthFund", TakeFundStep);
        router.Map<VelkRewardFirstPayGiftReq, VelkRewardFirstPayGiftResp>("GetFirstPayGift", (c, _) => TakeFirstGift(c));
        router.Map<VelkDayPayLittleReq, DayPayLittleRewardResp>("chaoZhiGiftReward", TakeDayGift);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Without a fund product Fund returns null, and the list is then empty instead of holding
        // a null.
        main.growthFundResps = Fund(c) is { } fund ? [fund] : [];
        main.firstPayGift = FirstGift(c);
        main.dayPayLittleResp = DayGifts(c);
    }

    public void Delivered(Call c, VelkCheckOrderResp reply)
    {
        reply.growthFundResp = Fund(c);
        reply.firstPay = FirstGift(c);
        reply.dayPayLittleResp = DayGifts(c);
    }

    // ---- the fund ----

    private static VelkGrowthFundResp? Fund(Call c)
    {
        if (Product.OfKind(c, ProductKind.GrowthFund) is not { } fund)
            return null;
        // Owning the fund is enough for a step to count as earned here; the player's level is
        // tested only in TakeFundStep.
        bool isOwned = fund.WasDelivered(c);
        var steps = c
            .Rules.Data["srv_fund"]
            .Rows.Select(row => new VelkGrowthFundLevelItem
            {
                level = int.Parse(row.Key),
                gold = row.Int("gold"),
                status = Presents.Status(isOwned, c.HasTaken($"fund/{row.Key}")),
            });
        return new()
        {
            id = fund.Item,
            isBought = isOwned,
            levelItems = [.. steps],
        };
    }

    private static VelkRewardGrowthFundResp TakeFundStep(Call c, VelkRewardGrowthFundReq request)
    {
        // The order matters: GiveOnce pays, so it stands last and is reached only when the fund is
        // bought, the id fits, the step exists and the player's level suffices. A player of level
        // 20 who asks for step 30 is refused before anything is given.
        bool taken =
            Fund(c) is { isBought: true } fund
            && fund.id == request.id
            && fund.levelItems.Find(step => step.level == request.level) is { } step
            && c.Player.Level >= step.level
            && c.GiveOnce($"fund/{step.level}", [new(Purse.Gold, step.gold)]);
        return new()
        {
            success = taken,
            resp = Fund(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    // ---- the first top-up ----

    private static VelkFirstPayGiftResp FirstGift(Call c)
    {
        bool isEarned = c.Player.Shop.Products.Count > 0;
        // The && binds before the ||: the gift passes for taken if it was claimed, or if nothing
        // has been bought and the feature is still locked. A purchase made before the unlock
        // therefore still shows it as earned.
        return new()
        {
            ReceivedStatus = Presents.Status(isEarned, c.HasTaken(First) || !isEarned && !c.IsUnlocked("firsttopup")),
            rewardItemList = Presents.Named(c, First).Rewards(),
        };
    }

    private static VelkRewardFirstPayGiftResp TakeFirstGift(Call c)
    {
        // Tests the purchase again, since the status in FirstGift is only shown and doesn't guard
        // the claim.
        bool taken = c.Player.Shop.Products.Count > 0 && c.GiveOnce(First, Presents.Named(c, First));
        return new()
        {
            status = taken,
            firstPayGift = FirstGift(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    // ---- today's top-ups ----

    private static bool IsEarned(Call c, Table.Row tier) => c.DoneToday(Deed.TopUp) >= tier.Int("points");

    private static VelkDayPayLittleResp DayGifts(Call c)
    {
        List<VelkDayPayLittleItem> tiers = [.. c.Rules.Data["srv_daygift"].Rows.Select(row => DayGift(c, row))];
        return new() { isShow = tiers.Count > 0, items = tiers };
    }

    /// <summary>
    /// The row's points serve three times: as the threshold in IsEarned, as the amount shown, and
    /// as the number put for {0} in the description.
    /// </summary>
    private static VelkDayPayLittleItem DayGift(Call c, Table.Row row) =>
        new()
        {
            id = int.Parse(row.Key),
            status = Presents.Status(IsEarned(c, row), c.HasTakenToday($"daygift/{row.Key}")),
            accMoney = row.Int("points"),
            rewardItems = row.GoodsIn("goods").Rewards(),
            title1 = c.Text(row["title"]),
            title2 = c.Text(row["motto"]),
            desc = c.Text(row["about"]).Replace("{0}", row["points"]),
        };

    private static DayPayLittleRewardResp TakeDayGift(Call c, VelkDayPayLittleReq request)
    {
        // An unknown id finds no row and ends the chain before GiveDaily. The claim is kept under
        // row.Key, as DayGift reads it.
        bool taken =
            c.Rules.Data["srv_daygift"].Find($"{request.id}") is { } row
            && IsEarned(c, row)
            && c.GiveDaily($"daygift/{row.Key}", row.GoodsIn("goods"));
        return new()
        {
            success = taken,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
