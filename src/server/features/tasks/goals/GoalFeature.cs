/*
 * Works out a player's goals afresh on each request from the totals that Deeds keeps, and stores
 * only what he has claimed and bought and whether he took the grand reward. The count of logins
 * serves as the day: it opens goals and offers one after another and later shuts them all. Claim,
 * ClaimGrandReward and Buy check first, then change the state, and answer from what it has become.
 * HasClaim decides whether the client is told that something waits.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>
/// Goals and offers for a player's first seven days, and a grand reward that grows with each goal. Only days on which he plays
/// count, so a week away loses nothing.
/// </summary>
public sealed class GoalFeature : IFeature
{
    /// <summary>
    /// Only shown to the client. Buy takes the row's price as it stands, with nothing further off.
    /// </summary>
    private const int HalfPrice = 5;
    public const string Feature = "goals";

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkGoalTaskResp>("InitGoalTask", (c, _) => State(c));
        router.Map<VelkRewardGoalTaskReq, VelkRewardGoalTaskResp>("RewardGoalTask", Claim);
        router.Map<ServerAccept, VelkRewardGoalTaskTotalResp>("RewardGoalTaskTotal", (c, _) => ClaimGrandReward(c));
        // The client ends this name with a blank, which no header keeps.
        router.Map<VelkBuyOnSaleItemReq, VelkRewardGoalTaskLimitTimeBuy>("RewardGoalTaskLimitTimeBuy", Buy);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // After closing, the entry stays only for a grand reward still to be fetched; a player who
        // claimed no goal loses it at once.
        main.showGoalTask = c.IsUnlocked(Feature) && !c.Player.Goals.HasGrandReward && (!AreClosed(c) || IsGrandRewardDue(c));
        main.nothingAtGoals = !HasClaim(c);
    }

    public void Times(Call c, VelkLoadTimeResp times) => times.nothingAtGoals = !HasClaim(c);

    /// <summary>
    /// This is a day number only as long as Login is recorded no more than once a day.
    /// </summary>
    private static int Day(Call c) => c.Total(Deed.Login);

    /// <summary>For good, also for somebody who reaches their level only now.</summary>
    public static bool AreClosed(Call c) => Day(c) >= GoalDays.Closed;

    /// <summary>
    /// Earlier days stay open until all close: a goal of day 2 can still be claimed on day 5.
    /// </summary>
    private static bool IsOpen(Call c, Table.Row row) => c.IsUnlocked(Feature) && row.Int("day") <= Day(c) && !AreClosed(c);

    private static bool IsDue(Call c, Table.Row row) => IsOpen(c, row) && Goal(c, row).status == GoalStatus.Claimable;

    /// <summary>
    /// Closing is not asked about, so the reward can still be fetched afterwards. Without a claimed
    /// goal it would be worth 0, hence the count.
    /// </summary>
    private static bool IsGrandRewardDue(Call c) =>
        Day(c) >= GoalDays.Last && c.Player.Goals is { HasGrandReward: false, Claimed.Count: > 0 };

    /// <summary>The grand reward calls only once it can grow no more.</summary>
    private static bool HasClaim(Call c) =>
        CanGrow(c) ? c.Rules.Data["srv_goal"].Rows.Any(row => IsDue(c, row)) : IsGrandRewardDue(c);

    /// <summary>
    /// Any unclaimed goal counts, even one not reached or not yet open. ClaimGrandReward does not
    /// wait for this: from the last day on a player may take the reward early, with fewer shares.
    /// </summary>
    private static bool CanGrow(Call c) =>
        !AreClosed(c) && c.Rules.Data["srv_goal"].Rows.Any(row => !c.Player.Goals.Claimed.Contains(row.Key));

    private static Goods ShareOfGrandReward(Call c) => new(Purse.Gold, c.Rules.Whole("goalGold"));

    private static VelkGoalTaskResp State(Call c) =>
        new()
        {
            tasks = [.. c.Rules.Data["srv_goal"].Rows.Select(row => Goal(c, row))],
            onSaleItems = [.. c.Rules.Data["srv_goaloffer"].Rows.Select(row => Offer(c, row))],
            currentDay = Day(c),
            totalDay = GoalDays.Last,
            expireTime = c.Phrase(AreClosed(c) ? "goalsOver" : "goalsUntil", GoalDays.Closed - 1),
            todayExpireTime = c.UntilMidnight,
            total = c.Player.Goals.Claimed.Count,
            totalReceived = c.Player.Goals.HasGrandReward,
            totalRewards = [ShareOfGrandReward(c).Reward],
            isGoalTaskGet = HasClaim(c),
        };

    private static VelkGoalTaskItem Goal(Call c, Table.Row row)
    {
        var deed = Enum.Parse<Deed>(row["deed"]);
        int count = row.Int("count");
        // Capped, so that equality with count means reached. Totals cover the whole life, so what
        // was done before the goal opened counts too.
        int done = Math.Min(c.Total(deed), count);
        // A stage is won or not; the client names it by its number, counted from 0.
        bool isStage = deed == Deed.StagesWon;
        // Whole division gives 1 only at the full count: for stage 10 with 7 won, 7 / 10 is 0 of
        // 1, and val is 9. A stage row therefore needs a count of at least 1.
        return new()
        {
            day = row.Int("day"),
            taskId = row.Key,
            taskType = row["type"],
            needCount = isStage ? 1 : count,
            currentCount = isStage ? done / count : done,
            val = isStage ? count - 1 : count,
            rewards = row.GoodsIn("goods").ConvertAll(goods => goods.Reward),
            status =
                c.Player.Goals.Claimed.Contains(row.Key) ? GoalStatus.Claimed
                : done == count ? GoalStatus.Claimable
                : GoalStatus.Unfinished,
        };
    }

    /// <summary>
    /// Shows only the first of the row's goods, while Buy gives them all, so a row should hold one.
    /// canBuyTimes carries the purchases already made, not those left.
    /// </summary>
    private static VelkGoalTaskLimitBuyItem Offer(Call c, Table.Row row)
    {
        var goods = row.GoodsIn("goods")[0];
        return new()
        {
            day = row.Int("day"),
            taskId = row.Key,
            itemId = goods.Name,
            count = Cap.Int(goods.Count),
            price = row.Int("price"),
            discount = HalfPrice,
            canBuyTimes = Bought(c, row),
            maxTimes = row.Int("limit"),
        };
    }

    private static int Bought(Call c, Table.Row row) => c.Player.Goals.Bought.GetValueOrDefault(row.Key);

    private static VelkRewardGoalTaskResp Claim(Call c, VelkRewardGoalTaskReq request)
    {
        // A goal already claimed is no longer Claimable, so a repeated request ends here as well.
        if (c.Rules.Data["srv_goal"].Find(request.taskId) is not { } row || !IsDue(c, row))
            return new() { playerInfo = c.PlayerInfo(), total = c.Player.Goals.Claimed.Count };
        c.Player.Goals.Claimed.Add(row.Key);
        c.Give(row.GoodsIn("goods"));
        return new()
        {
            success = true,
            item = Goal(c, row),
            total = c.Player.Goals.Claimed.Count,
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static VelkRewardGoalTaskTotalResp ClaimGrandReward(Call c)
    {
        // Read before the flag is set, which would turn it false. With 12 goals claimed and
        // goalGold at 50 the reward is 600; when not due, the factor is 0.
        bool isDue = IsGrandRewardDue(c);
        var reward = ShareOfGrandReward(c) * (isDue ? c.Player.Goals.Claimed.Count : 0);
        c.Player.Goals.HasGrandReward |= isDue;
        c.Give([reward]);
        return new()
        {
            success = isDue,
            rewardItem = reward.Reward,
            totalReceived = c.Player.Goals.HasGrandReward,
            isCloseInterFace = c.Player.Goals.HasGrandReward,
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkRewardGoalTaskLimitTimeBuy Buy(Call c, VelkBuyOnSaleItemReq request)
    {
        // Take charges, so it stands last, after all that could refuse the purchase. The limit
        // holds for good, not by the day.
        if (
            c.Rules.Data["srv_goaloffer"].Find(request.taskId) is not { } row
            || !IsOpen(c, row)
            || Bought(c, row) >= row.Int("limit")
            || !c.Take(Purse.Gold, row.Int("price"))
        )
            return new() { playerInfo = c.PlayerInfo() };
        c.Player.Goals.Bought[row.Key] = Bought(c, row) + 1;
        c.Give(row.GoodsIn("goods"));
        return new()
        {
            success = true,
            item = Offer(c, row),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            items = c.ChangedStacks(),
        };
    }
}

public sealed partial class PlayerState
{
    [ProtoMember(1450, IsRequired = true)]
    public GoalState Goals = new();
}

[ProtoContract]
public sealed class GoalState : Extensible
{
    /// <summary>
    /// Row keys of srv_goal. Renaming a key there makes its goal claimable again, and the old entry
    /// still adds to the grand reward.
    /// </summary>
    [ProtoMember(1)]
    public HashSet<string> Claimed = [];

    /// <summary>
    /// Purchases by row key of srv_goaloffer; a missing key means none.
    /// </summary>
    [ProtoMember(2)]
    public Dictionary<string, int> Bought = [];

    [ProtoMember(3)]
    public bool HasGrandReward;
}
