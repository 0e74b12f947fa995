/*
 * Gives gifts for a level, for a number of days and for fighting power, each from a table whose
 * row key is the goal. The three requests share Take, which checks the goal and gives the goods
 * once, and each reply then reads its list again to show the new state. Gifts for power may also
 * be limited in number for the whole zone. For these, Left works out what remains, and Winners
 * keeps the shared count that TakeForPower raises.
 */
using Banners.Messages;
using ProtoBuf;

namespace Banners.Server;

/// <summary>Gifts that a role gets once: for its level, for its first days, and for the power of its five strongest.</summary>
public sealed class MilestoneFeature : IFeature
{
    private const string Hall = "rewards",
        Levels = "srv_levelgift",
        Days = "srv_logingift",
        Powers = "srv_powergift";

    /// <summary>The client shows no count from here on.</summary>
    private const int Countless = 100_000_000;
    /// <summary>
    /// Answers to a request for a power gift. A success is 0.
    /// </summary>
    private const int TooWeak = 1,
        AlreadyTaken = 2,
        NoneLeft = 3;

    public void Map(Router router)
    {
        router.Map<VelkRewardLevelGiftReq, VelkRewardLevelGiftResp>("RewardLevelGift", TakeForLevel);
        router.Map<VelkRewardLoginGiftReq, VelkRewardLoginGiftResp>("RewardLoginGift", TakeForDay);
        router.Map<VelkGetFightRewardReq, VelkGetFightRewardResp>("GetFightReward", TakeForPower);
    }

    /// <summary>
    /// All three lists are sent whether or not the feature is unlocked. The lock is tested only in
    /// Take.
    /// </summary>
    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.levelGiftResp = LevelGifts(c);
        main.loginGiftResp = LoginGifts(c);
        main.fightRewardResp = PowerGifts(c);
    }

    /// <summary>
    /// The key is the goal itself, so it must be a whole number.
    /// </summary>
    private static int Goal(Table.Row row) => int.Parse(row.Key);

    /// <summary>
    /// The table's name is part of it, so level 10 and day 10 don't count as the same gift.
    /// </summary>
    private static string Name(Table.Row row) => $"{row.Table.Name}/{row.Key}";

    /// <summary>
    /// The goal comes from the client and must be a row of the table: someone at 12 may ask for 10,
    /// but asking for 11 without such a row gives nothing. GiveOnce stands last, so nothing is
    /// given before the other tests pass.
    /// </summary>
    private static bool Take(Call c, string table, int goal, int reached) =>
        c.IsUnlocked(Hall)
        && reached >= goal
        && c.Rules.Data[table].Find($"{goal}") is { } row
        && c.GiveOnce(Name(row), row.GoodsIn("goods"));

    // ---- level ----

    private static VelkLevelGiftResp LevelGifts(Call c)
    {
        var items = c
            .Rules.Data[Levels]
            .Rows.Select(row => new VelkLevelGiftItem
            {
                level = Goal(row),
                received = c.HasTaken(Name(row)),
                rewardItems = row.GoodsIn("goods").Rewards(),
            })
            .ToList();
        return new() { items = items, allReceived = items.TrueForAll(item => item.received) };
    }

    private static VelkRewardLevelGiftResp TakeForLevel(Call c, VelkRewardLevelGiftReq request)
    {
        // Must come before LevelGifts, or the reply would still show the gift as not received.
        bool taken = Take(c, Levels, request.Level, c.Player.Level);
        var gifts = LevelGifts(c);
        return new()
        {
            success = taken,
            item = gifts.items.Find(item => item.level == request.Level),
            allReceived = gifts.allReceived,
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }

    // ---- days played ----

    private static VelkLoginGiftResp LoginGifts(Call c)
    {
        // The status combines two questions: whether the days are reached and whether the gift was
        // taken.
        var items = c
            .Rules.Data[Days]
            .Rows.Select(row => new VelkLoginGiftItem
            {
                day = Goal(row),
                status = Presents.Status(c.HasReached(Deed.Login, Goal(row)), c.HasTaken(Name(row))),
                rewardItems = row.GoodsIn("goods").Rewards(),
            })
            .ToList();
        return new() { items = items, allReceived = items.TrueForAll(item => item.status == Presents.Taken) };
    }

    private static VelkRewardLoginGiftResp TakeForDay(Call c, VelkRewardLoginGiftReq request)
    {
        // What counts is the total of the Login deed, the same deed that the list tests.
        bool taken = Take(c, Days, request.day, c.Total(Deed.Login));
        var gifts = LoginGifts(c);
        return new()
        {
            success = taken,
            item = gifts.items.Find(item => item.day == request.day),
            allReceived = gifts.allReceived,
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }

    // ---- power ----

    private static Dictionary<int, int> Winners(Call c) => c.Shared<PowerGiftWinners>("powergifts").Counts;

    /// <summary>Those rivals who have that power take one a day, and leave the last few to those who play.</summary>
    private static int Left(Call c, Table.Row row)
    {
        // An empty cell means that there is no limit, so neither rivals nor winners are
        // subtracted.
        if (row["claims"] == "")
            return Countless;
        // Only rivals whose power reaches the goal can take one.
        int strong = Leaderboards.Powers(c).Count(lord => Rivals.IsRival(lord.Key) && lord.Value >= Goal(row));
        // The smallest of three numbers: strong rivals, full days since the zone's first, and the
        // row's cap. With 5 strong ones on day 4 and a cap of 6 it is 3. On day 1 it is 0.
        int rivals = Math.Min(strong, Math.Min(c.ZoneDay() - 1, row.Int("rivals")));
        // With 10 claims, 3 gone to rivals and 2 to players, 5 are left. The sum never falls below
        // 0.
        return Math.Max(0, row.Int("claims") - rivals - Winners(c).GetValueOrDefault(Goal(row)));
    }

    private static VelkFightRewardResp PowerGifts(Call c)
    {
        var items = c
            .Rules.Data[Powers]
            .Rows.Select(row => new VelkFightRewardItem
            {
                needFight = Goal(row),
                received = c.HasTaken(Name(row)),
                leaveCount = Left(c, row),
                totalCount = row["claims"] == "" ? Countless : row.Int("claims"),
                rewardItemList = row.GoodsIn("goods").Rewards(),
            })
            .ToList();
        // A gift that has run out counts as settled too, so this can be true for a player who
        // never took one.
        return new() { items = items, allReceived = items.TrueForAll(item => item.received || item.leaveCount == 0) };
    }

    private static VelkGetFightRewardResp TakeForPower(Call c, VelkGetFightRewardReq request)
    {
        // The order matters: a player who has the gift hears so even when none are left, and an
        // unknown goal counts as NoneLeft. Only then is Take tried, and whatever makes it fail, a
        // locked feature included, is reported as TooWeak.
        int status = PowerGifts(c).items.Find(item => item.needFight == request.fight) switch
        {
            { received: true } => AlreadyTaken,
            null or { leaveCount: 0 } => NoneLeft,
            _ => Take(c, Powers, request.fight, c.Shown(c.BestPower())) ? 0 : TooWeak,
        };
        // Counted only after the gift was really given, so a refused request uses up nothing.
        if (status == 0)
            Winners(c)[request.fight] = Winners(c).GetValueOrDefault(request.fight) + 1;
        // A second reading, since the first was made before the gift was given and the count
        // raised.
        var gifts = PowerGifts(c);
        return new()
        {
            status = status,
            item = gifts.items.Find(item => item.needFight == request.fight),
            allReceived = gifts.allReceived,
            playerInfo = c.PlayerInfo(),
            packageItems = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }
}

/// <summary>
/// Belongs to the zone and not to a player. A goal that nobody has taken has no entry and is read
/// as 0.
/// </summary>
[ProtoContract]
public sealed class PowerGiftWinners : Extensible
{
    /// <summary>How many players of the zone have taken the gift for each power.</summary>
    [ProtoMember(1)]
    public Dictionary<int, int> Counts = [];
}
