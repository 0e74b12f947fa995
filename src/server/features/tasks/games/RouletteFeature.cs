/*
 * Answers the wheel window's requests and puts the wait for the next free spin into the main
 * message. Handlers make their changes first and then answer from the new state. What a player has
 * is reached through Kept, which starts it anew with each run. The prizes are not stored: Wheel
 * works them out from the player, the run and the count of wheels, so a spin draws from the very
 * cells that the window showed.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The lucky wheel: twelve prizes, a free spin now and then, chests for many spins, and a race for the most.</summary>
public sealed class RouletteFeature : IFeature
{
    private const string Race = "roulette",
        Common = "common";
    private const int Ten = 10;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkRouletteResp>("InitRoulette", (c, _) => Open(c));
        router.Map<ServerAccept, VelkRouletteRefreshResp>("RefreshRoulette", (c, _) => Refresh(c));
        router.Map<VelkStartRouletteReq, VelkStartRouletteResp>("StartRoulette", Spin);
        router.Map<VelkRewardRouletteReq, VelkRewardRouletteResp>("RewardRoulette", TakeBox);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        if (c.Announce(main, Occasion.Roulette) == null)
            return;
        // Asking for the race enters it among those that pay at their end.
        Ranking.Of(c, Race);
        main.freeSpinWait = c.Until(Kept(c).FreeAt);
    }

    private static bool IsOn(Call c) => c.Running(Occasion.Roulette) != null;

    private static CalendarRun Run(Call c) => LuckGames.Shown(c, Occasion.Roulette);

    /// <summary>
    /// State of another run is replaced as a whole, so its times and wheel count fall back to 0: a
    /// spin is free and a wheel is due at once. Reading the player's field directly could bring up
    /// the old run's figures.
    /// </summary>
    private static RouletteState Kept(Call c)
    {
        if (c.Player.Roulette.Run != Run(c).Id)
            c.Player.Roulette = new() { Run = Run(c).Id };
        return c.Player.Roulette;
    }

    private static VelkRouletteResp State(Call c)
    {
        var (run, kept) = (Run(c), Kept(c));
        var (best, own) = LuckGames.Race(c, Race);
        return new()
        {
            timesup = IsOn(c),
            leaveTime = c.TimeLeft(Occasion.Roulette),
            startTimeString = c.DayText(run.Days.First),
            endTimeString = c.DayText(run.Days.Last),
            isFree = c.Until(kept.FreeAt) == 0,
            nextFreeTime = c.Until(kept.FreeAt),
            money = c.Rules.Whole("spinPrice"),
            tenMoney = c.Rules.Whole("spinTenPrice"),
            refreshCount = kept.Wheels,
            refreshMoney = c.Rules.Whole("wheelPrice"),
            // At 0 the window would ask for a new wheel without end.
            autoRefreshTime = Math.Max(1000, kept.NextWheelAt - c.Now),
            rouletteCount = c.DoneIn(Deed.Spin, run.Days),
            items = Wheel(c),
            rewards = Boxes(c),
            singleRankResp = best,
            myRank = own,
        };
    }

    // ---- the wheel ----

    /// <summary>Each cell draws from the list of its grade, and no prize comes twice.</summary>
    private static List<VelkRouletteItem> Wheel(Call c)
    {
        // Equal seeds give equal draws, so State and Spin see one wheel. The lists are shuffled in
        // the order in which cells first name them; reordering the rows of srv_wheel or srv_prize
        // changes the wheels that players already have.
        var chance = c.Seeded("wheel", c.Player.Id, Kept(c).Run, Kept(c).Wheels);
        var cells = c.Rules.Data["srv_wheel"].Rows.ToList();
        var lists = cells.Select(cell => cell["list"]).Distinct().ToDictionary(list => list, Shuffled);
        return cells.ConvertAll(cell =>
        {
            // A list needs at least as many prizes as cells that name it: three cells on a list of
            // two would throw here.
            var prize = lists[cell["list"]].Dequeue().Reward;
            return new VelkRouletteItem
            {
                id = int.Parse(cell.Key),
                itemName = prize.itemName,
                count = prize.count,
                isSenior = cell["list"] != Common,
            };
        });

        Queue<Goods> Shuffled(string list)
        {
            var prizes = LuckGames.Prizes(c, list);
            chance.Shuffle(prizes);
            return new(prizes);
        }
    }

    private static bool IsWheelDue(Call c) => c.Until(Kept(c).NextWheelAt) == 0;

    private static void MountWheel(Call c)
    {
        // The count is one of the wheel's seeds, so raising it is what changes the prizes.
        Kept(c).Wheels++;
        Kept(c).NextWheelAt = c.Now + c.Rules.Whole("wheelMinutes") * Minute;
    }

    private static VelkRouletteResp Open(Call c)
    {
        if (IsWheelDue(c))
            MountWheel(c);
        return State(c);
    }

    private static VelkRouletteRefreshResp Refresh(Call c)
    {
        // Take charges, so it comes last: it is reached only while the event runs and no free
        // wheel is due.
        bool isNew = IsOn(c) && (IsWheelDue(c) || c.Take(Purse.Silver, c.Rules.Whole("wheelPrice")));
        if (isNew)
            MountWheel(c);
        return new()
        {
            success = isNew,
            resp = State(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    // ---- spins ----

    private static VelkStartRouletteResp Spin(Call c, VelkStartRouletteReq request)
    {
        List<VelkRouletteItem> won = [];
        if (IsOn(c) && Pay(c, request.isOne))
        {
            // The cells keep the order of the table's rows, so a row's Index finds its prize.
            // Weights of 1 and 3 make four lots, three of them for the second cell.
            var wheel = Wheel(c);
            // Each cell stands there as often as it weighs.
            var lots = c
                .Rules.Data["srv_wheel"]
                .Rows.SelectMany(cell => Enumerable.Repeat(wheel[cell.Index], cell.Int("weight")));
            // Lots are drawn with replacement, so one cell can win several times among ten.
            won = [.. c.Random.GetItems(lots.ToArray(), request.isOne ? 1 : Ten)];
            c.Give(won.Select(prize => new Goods(prize.itemName, prize.count)));
            // Ten at once count as ten towards the chests. State reads this count, so it has to be
            // raised first.
            c.Did(Deed.Spin, won.Count);
        }
        return new()
        {
            success = won.Count > 0,
            resultItems = won,
            resp = State(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static bool Pay(Call c, bool isOne)
    {
        // Ten spins cost gold even while a free one waits, and a paid spin leaves FreeAt alone.
        if (!isOne || c.Until(Kept(c).FreeAt) > 0)
            return c.Take(Purse.Gold, c.Rules.Whole(isOne ? "spinPrice" : "spinTenPrice"));
        // Counted from now and not from the old FreeAt, so unused free spins do not pile up.
        Kept(c).FreeAt = c.Now + c.Rules.Whole("freeSpinMinutes") * Minute;
        return true;
    }

    // ---- chests ----

    private static HashSet<int> Opened(Call c) => GiftClaims.Of(c, Occasion.Roulette, Run(c).Id);

    private static List<VelkBoxRewardItem> Boxes(Call c)
    {
        int spins = c.DoneIn(Deed.Spin, Run(c).Days);
        return
        [
            .. from row in c.Rules.Data["srv_wheelbox"].Rows
            let needed = int.Parse(row.Key)
            select new VelkBoxRewardItem
            {
                // The same total stands on each chest; the row's key is what it needs, and also
                // what marks it as opened.
                count = spins,
                needCount = needed,
                status = Presents.Status(spins >= needed, Opened(c).Contains(needed)),
                rewardItems = row.GoodsIn("goods").Rewards(),
            },
        ];
    }

    private static VelkRewardRouletteResp TakeBox(Call c, VelkRewardRouletteReq request)
    {
        var box = Boxes(c).Find(box => box.needCount == request.rouletteCount);
        // No chest with that count gives null. One that is short of spins or already taken has
        // another status, so asking twice gives nothing more.
        bool opens = IsOn(c) && box?.status == Presents.Waiting;
        if (opens)
        {
            Opened(c).Add(box!.needCount);
            // The box was built before the claim, so its status is set by hand for the answer.
            box.status = Presents.Taken;
            c.Give(box.rewardItems.Select(reward => new Goods(reward.itemName, reward.count)));
        }
        return new()
        {
            success = opens,
            item = box,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
