/*
 * Runs a board game of 15 stations in which throws are earned, not bought directly. Earned adds
 * the gold spent in the run to an amount for each day with a login, and ThrowsLeft turns that into
 * throws and subtracts those made. Throw moves the piece, pays for each landing, and adds the
 * steps to the ranking; TakeLap pays for finished laps one at a time. Position and laps both come
 * from one saved number, the steps since the run began. State shows the whole game and is built
 * again after throwing.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The journey round the board: days played and gold spent earn throws, and the station on which the piece lands pays.</summary>
public sealed class DiceFeature : IFeature
{
    private const string Race = "dice";
    private const int Stations = 15,
        Six = 6,
        Ten = 10;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkDiceResp>("InitDice", (c, _) => State(c));
        router.Map<ServerAccept, VelkStartDiceResp>("StartDice", (c, _) => Throw(c, 1));
        router.Map<ServerAccept, VelkStartDiceResp>("StartTenDices", (c, _) => Throw(c, Ten));
        router.Map<ServerAccept, VelkRewardDiceResp>("RewardDiceLap", (c, _) => TakeLap(c));
    }

    public void Load(Call c, VelkMainPBRespExt main) => c.Announce(main, Occasion.Dice);

    private static bool IsOn(Call c) => c.Running(Occasion.Dice) != null;

    /// <summary>
    /// State and Earned read this run without asking IsOn, so they also work while throwing is
    /// refused.
    /// </summary>
    private static CalendarRun Run(Call c) => LuckGames.Shown(c, Occasion.Dice);

    private static DiceState Kept(Call c)
    {
        // A new run is noticed here, at the first look, and starts with an empty state. Read the
        // state through Kept, as c.Player.Dice itself may still belong to an earlier run.
        if (c.Player.Dice.Run != Run(c).Id)
            c.Player.Dice = new() { Run = Run(c).Id };
        return c.Player.Dice;
    }

    /// <summary>The gold that counts towards throws.</summary>
    private static int Earned(Call c)
    {
        var days = Run(c).Days;
        // The cast makes the product and the sum long, so they can't overflow an int before
        // Cap.Int narrows them.
        return Cap.Int(c.DoneIn(Deed.GoldSpent, days) + (long)c.Rules.Whole("diceGoldADay") * c.DaysWith(Deed.Login, days));
    }

    /// <summary>
    /// Not saved, but worked out from the deeds: at a price of 100, 250 gold make 2 throws, and
    /// with one made 1 is left. Recording Deed.Throw is therefore what uses a throw up.
    /// </summary>
    private static int ThrowsLeft(Call c) => Earned(c) / c.Rules.Whole("diceGold") - c.DoneIn(Deed.Throw, Run(c).Days);

    private static VelkDiceResp State(Call c)
    {
        var (run, kept) = (Run(c), Kept(c));
        var (best, own) = LuckGames.Race(c, Race);
        int price = c.Rules.Whole("diceGold");
        return new()
        {
            timesup = IsOn(c),
            leaveTime = c.TimeLeft(Occasion.Dice),
            startTimeString = c.DayText(run.Days.First),
            endTimeString = c.DayText(run.Days.Last),
            laps = kept.Steps / Stations,
            pos = kept.Steps % Stations,
            sixCount = kept.Sixes,
            sixRewardMaxCount = c.Rules.Whole("diceSixes"),
            diceCount = c.DoneIn(Deed.Throw, run.Days),
            // In this order the client finds the new prize of each station that the piece leaves.
            items = [.. Enumerable.Range(kept.Steps + 1, Stations).Select(step => Prize(c, step))],
            lapRewardItem = LapBox(c),
            singleRankResp = best,
            myRank = own,
            useGold = Earned(c),
            unlockLevel = run.Level,
            diceNeedGold = price,
            progressCur = Earned(c) % price,
            progressNeed = price,
        };
    }

    /// <summary>What waits at a step of the journey. It stays until the piece has passed it.</summary>
    private static VelkVelkDiceItem Prize(Call c, int step)
    {
        // Step 15, 30 and so on is the gate and draws from its own prizes.
        var prizes = LuckGames.Prizes(c, step % Stations == 0 ? "gate" : "station");
        // Seeded by player, run and lap, so the order is the same whenever it is asked for and
        // needn't be saved. State and Move must both use Prize, or the piece would be paid
        // something other than what was shown.
        c.Seeded("board", c.Player.Id, Kept(c).Run, step / Stations).Shuffle(prizes);
        // Step 32 is station 2 of lap 2. The second remainder wraps round if there are fewer
        // prizes than stations.
        var prize = prizes[step % Stations % prizes.Length].Reward;
        return new()
        {
            id = step,
            itemName = prize.itemName,
            count = prize.count,
        };
    }

    private static VelkStartDiceResp Throw(Call c, int times)
    {
        // All or nothing: with nine throws left, a request for ten is refused whole.
        var reply = new VelkStartDiceResp { success = IsOn(c) && ThrowsLeft(c) >= times };
        if (reply.success)
        {
            List<Goods> forSixes = [];
            // Landing prizes are given within Move; those for sixes are gathered, then summed for
            // the reply and given once after the loop.
            for (int i = 0; i < times; i++)
                Move(c, reply, forSixes);
            reply.sixRewardItems = Goods.Sum(forSixes).Rewards();
            c.Give(forSixes);
            // Recorded before State is built, so the reply shows the throws that remain.
            c.Did(Deed.Throw, times);
            Ranking.Of(c, Race).Add(reply.stepsList.Sum());
        }
        reply.resp = State(c);
        reply.playerInfo = c.PlayerInfo();
        reply.infos = c.ChangedSummaries();
        reply.packageItems = c.ChangedStacks();
        return reply;
    }

    private static void Move(Call c, VelkStartDiceResp reply, List<Goods> forSixes)
    {
        var kept = Kept(c);
        // The upper bound of Next is exclusive, so this gives 1 to 6. After ten throws steps holds
        // the last, while stepsList has them all.
        reply.steps = c.Random.Next(1, Six + 1);
        reply.stepsList.Add(reply.steps);
        // Moved before Prize is asked, since the station landed on pays, not the one left.
        kept.Steps += reply.steps;
        var prize = Prize(c, kept.Steps);
        reply.resultItems.Add(prize);
        c.Give(prize.itemName, prize.count);
        // The count goes up with each six, also past the limit; only the reward stops. With a
        // limit of 3, the fourth six is counted but pays nothing.
        if (reply.steps == Six && ++kept.Sixes <= c.Rules.Whole("diceSixes"))
            forSixes.AddRange(Presents.Named(c, "diceSix"));
    }

    /// <summary>That of the first lap that he has not been paid for.</summary>
    private static VelkBoxRewardItem LapBox(Call c)
    {
        var kept = Kept(c);
        // After 32 steps two laps are done. With one paid, needCount is 2 and the box is ready;
        // with both paid it is 3 and not yet earned. It is never shown as taken, because it moves
        // on to the next lap.
        return new()
        {
            count = kept.Steps / Stations,
            needCount = kept.LapsTaken + 1,
            status = Presents.Status(IsOn(c) && kept.Steps / Stations > kept.LapsTaken, isTaken: false),
            rewardItems = Presents.Named(c, "diceLap").Rewards(),
        };
    }

    private static VelkRewardDiceResp TakeLap(Call c)
    {
        bool opens = LapBox(c).status == Presents.Waiting;
        if (opens)
        {
            // Raised before LapBox is built for the reply, which then shows the following lap.
            // Several unpaid laps take a request each.
            Kept(c).LapsTaken++;
            c.Give(Presents.Named(c, "diceLap"));
        }
        return new()
        {
            success = opens,
            item = LapBox(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
