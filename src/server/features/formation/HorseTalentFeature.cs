/*
 * Gives horses their talents in two ways, both drawing through HorseTalent.Draw. For a ridden
 * horse, Refresh takes the payment and stores one or ten rolls in State.Rolls, and the horse
 * changes only when Keep is called with the id of one of them. For a casket, Preview describes the
 * horse and its talent levels without spending anything, and OpenCasket builds on that preview,
 * takes the item and draws the talents at once.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The talents of horses: rolled anew for a horse that is ridden, or born with one that comes in a casket.</summary>
public sealed class HorseTalentFeature : IFeature
{
    public const string Scroll = "item_horse_juanzhou";

    private const string Feature = "gifted";
    private const int CannotPay = 2,
        NoHorse = 3,
        NotOpen = 4,
        BadLocks = 5,
        Batch = 10;

    public void Map(Router router)
    {
        router.Map<VelkHorseTalentRefreshReq, VelkHorseTalentRefreshResp>("refreshHorseTalent", Refresh);
        router.Map<VelkHorseTalentRefreshSureReq, VelkHorseTalentRefreshSureResp>("sureTalent", Keep);
        router.Map<VelkHorseTalentCustomGetReq, VelkHorseTalentCustomGetResp>("sureGiftHorse", OpenCasket);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Needs sysInfo to be set already; this method only fills in its own fields.
        main.sysInfo!.unlockTalentPlayerLevel = c.Rules.Unlock(Feature).Level;
        main.sysInfo.unlockHorseTalentLevel = c.Rules.Whole("horseTalentLevel");
        main.sysInfo.horseLockInfos = LockPrices(c);
    }

    /// <summary>
    /// One entry for each number of locks. The price of a roll is the same in all of them; only the
    /// gold for the locks and the VIP level differ.
    /// </summary>
    private static List<HorseTalentLockInfo> LockPrices(Call c) =>
        [
            .. c
                .Rules.Data["srv_talentlock"]
                .Rows.Select(row => new HorseTalentLockInfo
                {
                    lockNum = row.Int("locks"),
                    refreshCost = c.Rules.Whole("talentRefreshPrice"),
                    lockCost = row.Int("gold"),
                    VIPLimit = row.Int("vip"),
                }),
        ];

    // ---- rolling ----

    private static VelkHorseTalentRefreshResp Refresh(Call c, VelkHorseTalentRefreshReq request)
    {
        if (Horse.RiddenBy(c, request.wuJiang) is not { } horse)
            return Refusal(NoHorse);
        if (!c.IsUnlocked(Feature) || horse.State.Level < c.Rules.Whole("horseTalentLevel"))
            return Refusal(NotOpen);
        int count = request.refreshCount;
        // The positions to roll are those open to this horse, less the locked ones. If nothing is
        // left, the request is refused below.
        int[] rolled = [.. Enumerable.Range(0, Horse.OpenPositions(c, horse.State.Name)).Except(request.lockTalentIds)];
        // LockPrice compares the distinct locks that hold a talent with the full list, so a
        // repeated lock or one on an empty position gives null. A roll without locks also needs a
        // price row, the one for 0 locks.
        if (count is not (1 or Batch) || rolled.Length == 0 || LockPrice(horse, request.lockTalentIds) is not { } prices)
            return Refusal(BadLocks);
        // Each scroll saves the gold for one roll, but locks cost gold on every roll. For 10 rolls
        // with 4 scrolls, a roll price of 50 and a lock price of 20, the gold is 6 * 50 + 10 * 20
        // = 500.
        long scrolls = Math.Min(c.Count(Scroll), count);
        if (
            !c.Take(
                new Goods(Scroll, scrolls),
                new Goods(Purse.Gold, (count - scrolls) * prices.refreshCost + count * prices.lockCost)
            )
        )
            return Refusal(CannotPay);
        // Replaces the rolls of the last refresh, so their ids can no longer be kept. The horse's
        // own talents are untouched.
        horse.State.Rolls = [.. Enumerable.Range(0, count).Select(_ => Roll(horse, rolled))];
        return new()
        {
            refreshResults = horse.State.Rolls.ConvertAll(Result),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };

        VelkHorseTalentRefreshResp Refusal(int status) => new() { status = status, playerInfo = c.PlayerInfo() };

        // Shows only the positions that were rolled; the stored roll holds the locked talents too.
        VelkHorseTalentRefreshResult Result(TalentRoll roll) =>
            new()
            {
                talentResultId = roll.Id,
                talentInfos = [.. rolled.Select(position => new HorseTalent(roll.Talents[position]).Info(c, position))],
            };
    }

    /// <summary>Null unless each lock lies on another talent and the player's VIP level allows so many.</summary>
    private static HorseTalentLockInfo? LockPrice(Horse horse, List<int> locks) =>
        locks.Distinct().Count(position => horse.TalentAt(position) != 0) == locks.Count
            ? LockPrices(horse.Owner).Find(row => row.lockNum == locks.Count && row.VIPLimit <= Vip.Level(horse.Owner))
            : null;

    private static TalentRoll Roll(Horse horse, int[] positions)
    {
        var c = horse.Owner;
        // Starts from the horse's present talents with the positions to roll set to 0, so the old
        // talents there are gone before the first draw.
        int[] talents =
        [
            .. Enumerable.Range(0, Horse.TalentPositions).Select(at => positions.Contains(at) ? 0 : horse.TalentAt(at)),
        ];
        foreach (int position in positions)
        {
            // Each position draws its own level by weight. Draw is handed the array as it stands,
            // with the locked talents and those drawn so far.
            int level = c.Random.ByWeight(c.Rules.Data["srv_talentlevel"].Rows).Int("level");
            talents[position] = HorseTalent.Draw(c, level, talents);
        }
        // The counter belongs to the player and not to the horse, so rolls of two horses don't
        // share an id.
        return new() { Id = ++c.Player.Stable.LastRoll, Talents = talents };
    }

    private static VelkHorseTalentRefreshSureResp Keep(Call c, VelkHorseTalentRefreshSureReq request)
    {
        // A general without a horse and an unknown roll id get the same blank answer, without
        // success.
        if (
            Horse.RiddenBy(c, request.wuJiang)?.State is not { } horse
            || horse.Rolls.Find(roll => roll.Id == request.talentResultId) is not { } kept
        )
            return new();
        // The roll carries a full set of talents, so it can replace the old array whole. Clearing
        // the list then lets only one roll of a batch be kept.
        horse.Talents = kept.Talents;
        horse.Rolls.Clear();
        return new() { success = true, wuJiang = RidingFeature.Rider(c, request.wuJiang) };
    }

    // ---- caskets ----

    /// <summary>What is known of the horse before the casket is opened; null when the item holds none.</summary>
    public static VelkHorseTalentCustom? Preview(Call c, string casket)
    {
        if (c.Rules.Data["srv_gifted"].Find(casket) is not { } rule)
            return null;
        string kind = rule["horse"];
        return new()
        {
            horseName = kind,
            star = Horse.StarOf(c, kind),
            horseTalentInfos = [.. Enumerable.Range(0, Horse.TalentPositions).Select(Promised)],
        };

        // Open positions promise a level but no talent yet. With 3 open positions, 0 to 2 are
        // marked isInit and the rest are shown as closed.
        VelkHorseTalentInfo Promised(int position) =>
            position < Horse.OpenPositions(c, kind)
                ? new()
                {
                    pos = position,
                    talentLevel = rule.Int("talents"),
                    isInit = true,
                }
                : HorseTalent.Closed(position);
    }

    private static VelkHorseTalentCustomGetResp OpenCasket(Call c, VelkHorseTalentCustomGetReq request)
    {
        // Taking the item comes last, so nothing is spent while the feature is locked or when the
        // item is no casket.
        if (
            !c.IsUnlocked(Feature)
            || Preview(c, request.horseCustomBoxId) is not { } gift
            || !c.Take(request.horseCustomBoxId, 1)
        )
            return new() { playerInfo = c.PlayerInfo() };
        var horse = Horse.Add(c, gift.horseName);
        // The state and the local name share one array, so each talent written below lands in the
        // horse itself.
        int[] talents = horse.State.Talents = new int[Horse.TalentPositions];
        // FindAll returns a list of its own, which lets the loop replace entries of
        // horseTalentInfos as it goes.
        foreach (var promised in gift.horseTalentInfos.FindAll(talent => talent.isInit))
        {
            // The promised position is the index into both the talents and the preview, whose
            // entry then shows the real talent.
            talents[promised.pos] = HorseTalent.Draw(c, promised.talentLevel, talents);
            gift.horseTalentInfos[promised.pos] = new HorseTalent(talents[promised.pos]).Info(c, promised.pos);
        }
        return new()
        {
            success = true,
            horse = gift,
            horseBase = horse.Summary(),
            packageItems = c.ChangedStacks(),
            playerInfo = c.PlayerInfo(),
        };
    }
}
