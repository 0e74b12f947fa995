/*
 * Serves what depends on the VIP level: a daily gift multiplied by the level, and one pack for
 * each level above 0, paid in gold. Load sends both along with the limits of the levels, and
 * Delivered sends the gift and packs again after an order, which may have raised the level.
 * Vip.Level works the level out anew at each call, so the state shown and the claims follow it at
 * once. What is saved are the packs bought and the level at which the daily gift was last taken,
 * both in the player's Shop.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What the VIP levels allow, the gift that they bring each day, and the pack that each of them sells once.</summary>
public sealed class VipFeature : IFeature
{
    private const string Daily = "vipDaily";

    public void Map(Router router)
    {
        router.Map<VelkRewardVIPLevelGiftReq, VelkRewardVIPLevelGiftResp>("RewardVIPLevelGift", BuyPack);
        router.Map<ServerAccept, VelkRewardVIPGiftResp>("RewardVIPGift", (c, _) => TakeDailyGift(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.vipLevelGiftResp = Packs(c);
        main.vipGiftResp = DailyGift(c);
        var levels = Vip.Levels(c).ToList();
        // Levels count from 0, so a table of 13 rows has 12 as its highest. The sysInfo record
        // must already exist when Load runs.
        main.sysInfo!.maxVipLevel = levels.Count - 1;
        main.sysInfo.vipLevelInfos = levels.ConvertAll(LevelInfo);
        main.sysInfo.buyCountList = levels.ConvertAll(Allowances);
    }

    public void Delivered(Call c, VelkCheckOrderResp reply)
    {
        reply.vipLevelGiftResp = Packs(c);
        reply.vipGiftResp = DailyGift(c);
    }

    public void NewDay(Call c) => c.Give(Purse.VipPoints, c.Rules.Whole("vipPointsADay"));

    private static VelkVIPLevelInfo LevelInfo(Table.Row row) =>
        new()
        {
            vip = int.Parse(row.Key),
            payMoney = row.Int("gold"),
            pvpCount = row.Int("ladder"),
            alwaysAttackCount = row.Int("endless"),
            tongTianCount = row.Int("tower"),
        };

    private static VelkBuyCount Allowances(Table.Row row) =>
        new()
        {
            vip = int.Parse(row.Key),
            silverCount = row.Int("silver"),
            pveCount = row.Int("stamina"),
            pveGuanQiaCount = row.Int("stage"),
            pvpCount = row.Int("ladder"),
            liezhuanGuanQiaCount = row.Int("biography"),
            alwaysAttackCount = row.Int("endless"),
            wangZheCount = row.Int("king"),
            tavernTalkCount = row.Int("tavern"),
        };

    // ---- the gift of the day ----

    private static List<Goods> DailyGoods(Call c, int level) =>
        Presents.Named(c, Daily).ConvertAll(goods => goods * Math.Max(1, level));

    private static VelkVIPGiftResp DailyGift(Call c)
    {
        // DailyGiftLevel is trusted only if today's gift is taken; otherwise it may stem from an
        // earlier day.
        bool taken = c.HasTakenToday(Daily);
        // Who has risen since then sees what he was given, not what he would be.
        int level = taken && c.Player.Shop.DailyGiftLevel > 0 ? c.Player.Shop.DailyGiftLevel : Vip.Level(c);
        // At level 0 there is nothing to claim, so the gift is reported as received. DailyGoods
        // multiplies by at least 1, so the list still shows what level 1 would bring.
        return new() { received = taken || level == 0, rewardItemList = DailyGoods(c, level).Rewards() };
    }

    private static VelkRewardVIPGiftResp TakeDailyGift(Call c)
    {
        int level = Vip.Level(c);
        bool taken = level > 0 && c.GiveDaily(Daily, DailyGoods(c, level));
        // Saved only after a successful claim, and before DailyGift builds the reply from it. Who
        // takes the gift at level 3 and reaches 5 the same day goes on seeing three times the
        // goods.
        if (taken)
            c.Player.Shop.DailyGiftLevel = level;
        return new()
        {
            status = taken,
            vipGiftResp = DailyGift(c),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
        };
    }

    // ---- packs ----

    private static VelkVIPLevelGiftResp Packs(Call c) => new() { items = [.. Vip.Levels(c).Skip(1).Select(row => Pack(c, row))] };

    /// <summary>
    /// Also decides for BuyPack whether the pack may be sold, so a change to the status here
    /// changes what can be bought.
    /// </summary>
    private static VelkVIPLevelGiftItem Pack(Call c, Table.Row row)
    {
        int level = int.Parse(row.Key);
        return new()
        {
            vipLevel = level,
            status = Presents.Status(isEarned: Vip.Level(c) >= level, isTaken: c.Player.Shop.VipGifts.Contains(level)),
            rewardItems = row.GoodsIn("gift").Rewards(),
            nowPrice = row.Int("price"),
            oriPrice = row.Int("worth"),
        };
    }

    private static VelkRewardVIPLevelGiftResp BuyPack(Call c, VelkRewardVIPLevelGiftReq request)
    {
        // Level 0 has a row in the table but no pack, as Packs skips it, so finding a row isn't
        // enough. An invalid level is an error, while a pack that can't be bought now gets a reply
        // without success.
        if (request.vipLevel < 1 || c.Rules.Data["srv_vip"].Find($"{request.vipLevel}") is not { } row)
            throw new GameError(GameError.CannotUse);
        // Take charges the gold, so it runs only once the status is Waiting; a pack not reached or
        // already bought costs nothing.
        bool bought = Pack(c, row).status == Presents.Waiting && c.Take(Purse.Gold, row.Int("price"));
        if (bought)
        {
            // Entered before the reply is built, so that Pack reports it as taken and a second
            // request fails.
            c.Player.Shop.VipGifts.Add(request.vipLevel);
            c.Give(row.GoodsIn("gift"));
        }
        return new()
        {
            success = bought,
            item = Pack(c, row),
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }
}
