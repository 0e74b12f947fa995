/*
 * Shows targets and tasks with the player's progress, and pays the gift of each one once. Progress
 * counts the deed over the event's span, and Status turns that count and the note of an earlier
 * claim into one of three states. The pages, the claims and the carnival's hint all ask Status, so
 * they agree on what can be claimed. Both public claims end in one private Claim and differ only
 * in how they pick the row.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Targets and tasks: a count of a deed, and a gift that is claimed once for it.</summary>
internal static class CarnivalTargets
{
    private const string Table = "srv_carnivaltarget";

    /// <summary>
    /// True as soon as one row has a gift that is earned and not yet taken.
    /// </summary>
    public static bool HasClaim(CarnivalEvent e) => e.RowsIn(Table).Exists(row => Status(e, row) == ClaimStatus.Claimable);

    public static FirstActivity Page(CarnivalEvent e) =>
        new()
        {
            activityID = e.Run.Id,
            firstsinglelist = e.RowsIn(Table)
                .ConvertAll(row => new FirstSingleActivity
                {
                    giftID = int.Parse(row.Key),
                    activityTarget = Words(e, row),
                    havaCount = Progress(e, row),
                    needCount = row.Int("count"),
                    ReceivedStatus = Status(e, row),
                    rewardItemList = Rewards(row),
                }),
        };

    public static FifthActivity TaskPage(CarnivalEvent e) =>
        new()
        {
            activityID = e.Run.Id,
            fifthSinglelist = e.RowsIn(Table)
                .ConvertAll(row => new FifthSingleActivity
                {
                    taskType = row.Int("task"),
                    subTaskType = row.Int("step"),
                    activityTarget = Words(e, row),
                    havaCount = Progress(e, row),
                    needCount = row.Int("count"),
                    ReceivedStatus = Status(e, row),
                    rewarItemList = Rewards(row),
                }),
        };

    /// <summary>
    /// Targets are asked for by row key alone.
    /// </summary>
    public static VelkGetHuoDongGiftResp Claim(Call c, int type, rightActivityClickReq request) =>
        Claim(c, CarnivalEvent.Find(c, type, request.activityID), row => row.Key == $"{request.giftID}", request.giftID);

    /// <summary>
    /// Tasks are asked for by task and step together, since a task may have several steps. A
    /// receivedType of 2 means Tasks, and any other value is treated as DailyTasks.
    /// </summary>
    public static VelkGetHuoDongGiftResp ClaimTask(Call c, GetHuoDongTaskGiftReq request) =>
        Claim(
            c,
            CarnivalEvent.Find(c, request.receivedType == 2 ? CarnivalType.Tasks : CarnivalType.DailyTasks, request.activityID),
            row => row.Int("task") == request.giftID && row.Int("step") == request.subTaskId,
            request.giftID
        );

    private static VelkGetHuoDongGiftResp Claim(Call c, CarnivalEvent? e, Predicate<Table.Row> isAsked, int giftId)
    {
        // The event must be found and the predicate must fit exactly one row. None or several give
        // a reply with only the player's info.
        if (e?.RowsIn(Table).FindAll(isAsked) is not [var row])
            return new() { playerInfo = c.PlayerInfo() };
        // Kept in a variable because NoteTaken changes the answer: asked again below, Status says
        // Claimed, and success would be lost.
        bool isDue = Status(e, row) == ClaimStatus.Claimable;
        if (isDue)
        {
            e.NoteTaken(row);
            c.Give(row.GoodsIn("goods"));
        }
        // Count and status are worked out anew here, so after a claim the client sees the row as
        // Claimed.
        return new()
        {
            success = isDue,
            gift = new()
            {
                id = giftId,
                subTaskId = row.Int("step"),
                count = Progress(e, row),
                needCount = row.Int("count"),
                ReceivedStatus = Status(e, row),
                rewarItemList = Rewards(row),
            },
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static int Progress(CarnivalEvent e, Table.Row row)
    {
        // Throws if the table names a deed that the enum doesn't have.
        var deed = Enum.Parse<Deed>(row["deed"]);
        // The measure decides what is counted: days with the deed, the longest row, or, for any
        // other word, the deeds themselves.
        int done = row["measure"] switch
        {
            "days" => e.Call.DaysWith(deed, e.Span),
            "row" => e.Call.LongestRow(deed, e.Span),
            _ => e.Call.DoneIn(deed, e.Span),
        };
        // Capped at the goal, so 8 deeds for a goal of 5 show as 5 of 5. Status still works, as it
        // asks only whether the goal is reached.
        return Math.Min(done, row.Int("count"));
    }

    /// <summary>
    /// An earlier claim is tested first, or a reached target would stay claimable. For a goal of 3,
    /// a progress of 2 is NotReached and 3 is Claimable.
    /// </summary>
    private static int Status(CarnivalEvent e, Table.Row row) =>
        e.Taken(row) > 0 ? ClaimStatus.Claimed
        : Progress(e, row) >= row.Int("count") ? ClaimStatus.Claimable
        : ClaimStatus.NotReached;

    private static string Words(CarnivalEvent e, Table.Row row) => e.Call.Phrase(row["phrase"], row.Int("count"));

    private static List<VelkRewardItem> Rewards(Table.Row row) => row.GoodsIn("goods").ConvertAll(goods => goods.Reward);
}
