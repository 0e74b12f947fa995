/*
 * Runs an event in which one general at a time is drawn for, singly or ten at once, with chests
 * that open at set numbers of draws and a ranking per general. Draw takes the price, rolls the
 * prizes and counts them; State and Boxes then derive the whole reply from that count, the
 * calendar run and the player's kept state. Claim hands out a chest that Boxes reports as open.
 * Kept ties the free-draw time and the claimed chests to one run, so a new run starts clean.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The days on which one great general can be drawn for.</summary>
public sealed class LimitedGeneralFeature : IFeature
{
    private const string Token = "summon_limithero";
    private const int ShownRanks = 30,
        Claimable = 1,
        Claimed = 2;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkLimitWuJiangResp>(
            "InitLimitWuJiang",
            (c, _) => State(c, c.Running(Occasion.LimitedGeneral) ?? throw new GameError(GameError.Locked))
        );
        router.Map<VelkStartLimitWuJiangReq, VelkStartLimitWuJiangResp>("StartLimitWuJiang", Draw);
        router.Map<VelkRewardLimitWuJiangReq, VelkRewardLimitWuJiangResp>("RewardLimitWuJiang", Claim);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // Without an announced run the fields below stay untouched.
        if (c.Announce(main, Occasion.LimitedGeneral) is not { } run)
            return;
        main.limitedDrawWait = c.Until(Kept(c, run).FreeAt);
        main.showMainWuJiang = c.Realm.Options.AnnouncesEvents;
        main.showMainWuJiangName = Featured(c);
    }

    /// <summary>Each general has a ranking of his own, since it pays in his souls.</summary>
    public static Ranking Race(Call c) => Ranking.Of(c, Featured(c));

    /// <summary>Those of table showwujiang take turns.</summary>
    private static string Featured(Call c)
    {
        // Counts the runs from the zone's days up to today, so the latest run picks the row and
        // each further one moves to the next. With 3 rows, run 1 gives index 0, run 3 index 2 and
        // run 4 index 0 again; with no run yet, Math.Max keeps the index at 0. Reordering or
        // adding rows changes who is featured.
        var generals = c.Rules.Data["showwujiang"].Rows.ToList();
        int runs = c.Runs(new(c.Today - c.ZoneDay() + 1, c.Today), Occasion.LimitedGeneral).Count();
        return generals[Math.Max(0, runs - 1) % generals.Count].Key;
    }

    /// <summary>
    /// Even a mere look at the state can write: if the stored run is another one, a fresh state
    /// replaces it, with no chest claimed and FreeAt at 0. Go through here rather than reading the
    /// player's field, or an earlier run's claims would count.
    /// </summary>
    private static LimitedGeneralState Kept(Call c, CalendarRun run) =>
        c.Player.LimitedGeneral.Run == run.Id ? c.Player.LimitedGeneral : c.Player.LimitedGeneral = new() { Run = run.Id };

    private static VelkLimitWuJiangResp State(Call c, CalendarRun run)
    {
        var standings = Race(c).Standings();
        long wait = c.Until(Kept(c, run).FreeAt);
        return new()
        {
            timesup = true,
            leaveTime = c.Until(run.Days.End(c)),
            startTimeString = c.DayText(run.Days.First),
            endTimeString = c.DayText(run.Days.Last),
            isFree = wait == 0,
            nextFreeTime = wait,
            money = c.Rules.Whole("goldDrawPrice"),
            tenMoney = c.Rules.Whole("goldDrawTenPrice"),
            limitWuJiangCount = c.DoneIn(Deed.LimitedDraw, run.Days),
            limitWuJiang = Featured(c),
            rewards = [.. Boxes(c, run)],
            singleRankResp = new() { players = standings.Rows(ShownRanks) },
            myRank = standings.Of(c.Player.Id)?.Rank ?? 0,
        };
    }

    private static IEnumerable<VelkBoxRewardItem> Boxes(Call c, CalendarRun run)
    {
        // The draws are counted over the days of the run, not stored with the chests, so a draw
        // must be recorded with Did before this is asked.
        int draws = c.DoneIn(Deed.LimitedDraw, run.Days);
        string general = Featured(c);
        foreach (var row in c.Rules.Data["srv_limitedbox"].Rows)
        {
            // The row's key is the number of draws that opens the chest, and it is also what
            // Claimed stores.
            int needed = int.Parse(row.Key);
            Goods[] goods =
            [
                new(general, row.Int("general")),
                new(Purse.Souls + general, row.Int("souls")),
                .. row.GoodsIn("goods"),
            ];
            // Claimed is tested first, because the draws still reach the needed number after a
            // claim. Parts with a count of 0 are left out of the reward.
            yield return new()
            {
                status =
                    Kept(c, run).Claimed.Contains(needed) ? Claimed
                    : draws >= needed ? Claimable
                    : 0,
                count = draws,
                needCount = needed,
                rewardItems = [.. goods.Where(part => part.Count > 0).Select(part => part.Reward)],
            };
        }
    }

    private static VelkStartLimitWuJiangResp Draw(Call c, VelkStartLimitWuJiangReq request)
    {
        var run = c.Running(Occasion.LimitedGeneral) ?? throw new GameError(GameError.Locked);
        List<Goods> prizes = [];
        // Ten draws cost one token if he has it, and gold only otherwise. When nothing can be paid
        // the list stays empty, so nothing is given, 0 draws are counted and success is false.
        if (request.isOne ? PayOne(c, Kept(c, run)) : c.Take(Token, 1) || c.Take(Purse.Gold, c.Rules.Whole("goldDrawTenPrice")))
            prizes.AddRange(Enumerable.Range(0, request.isOne ? 1 : 10).Select(_ => Prize(c)));
        c.Give(prizes);
        // Comes before State, which reports the count, the chests and the free time as they are
        // after this draw.
        c.Did(Deed.LimitedDraw, prizes.Count);
        return new()
        {
            success = prizes.Count > 0,
            resp = State(c, run),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
            rewardItems = prizes.ConvertAll(prize => prize.Reward),
        };
    }

    private static bool PayOne(Call c, LimitedGeneralState kept)
    {
        // While the wait lasts the draw costs gold and leaves the wait as it is. Otherwise it is
        // free and starts the next wait, in milliseconds: 60 seconds would add 60000.
        if (c.Until(kept.FreeAt) > 0)
            return c.Take(Purse.Gold, c.Rules.Whole("goldDrawPrice"));
        kept.FreeAt = c.Now + c.Rules.Whole("goldDrawSeconds") * 1000L;
        return true;
    }

    private static Goods Prize(Call c)
    {
        // One roll serves both chances, since the first is subtracted. With chances 0.01 and 0.2,
        // a roll of 0.005 gives the general, 0.15 leaves 0.14 and gives souls, and 0.5 leaves 0.49
        // and gives wares.
        double luck = c.Random.NextDouble() - c.Rules.Number("limitedGeneralChance");
        if (luck < 0)
            return new(Featured(c), 1);
        if (luck < c.Rules.Number("limitedSoulChance"))
            return new(
                Purse.Souls + Featured(c),
                c.Random.Next(c.Rules.Whole("limitedLeastSouls"), c.Rules.Whole("limitedMostSouls") + 1)
            );
        return Draws.Wares(c);
    }

    private static VelkRewardLimitWuJiangResp Claim(Call c, VelkRewardLimitWuJiangReq request)
    {
        var run = c.Running(Occasion.LimitedGeneral);
        // Without a run, or for a number that no chest has, box is null. The pattern below refuses
        // that just like a chest that is still shut or already claimed.
        var box = run == null ? null : Boxes(c, run).FirstOrDefault(box => box.needCount == request.limitWuJiangCount);
        if (box is not { status: Claimable })
            return new() { item = box, playerInfo = c.PlayerInfo() };
        Kept(c, run!).Claimed.Add(box.needCount);
        // The box was built before the claim was noted, so its status has to be set by hand for
        // the reply.
        box.status = Claimed;
        c.Give(box.rewardItems.Select(reward => new Goods(reward.itemName, reward.count)));
        return new()
        {
            success = true,
            item = box,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
