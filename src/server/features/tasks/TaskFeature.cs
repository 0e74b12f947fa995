/*
 * Lists the daily and main tasks with their progress, and pays for finished ones and for the boxes
 * that daily vitality opens. Listed picks the open rows of srv_task, and Task turns each into a
 * record by asking the deeds how far the player is. Claim and OpenBox look for their target in
 * these same lists, so only what is shown as ready can be claimed. They save the claim, give the
 * goods, and then build the reply from the new state. TaskDay holds the day's claims and is
 * replaced by NewDay, while MainTasks stays.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// Tasks for every day, whose vitality opens four boxes, and main tasks with one goal after the other. Their progress is a question
/// to the deeds; only the claims are saved.
/// </summary>
public sealed class TaskFeature : IFeature
{
    private const string Feature = "dailytasks";
    private const int Daily = 1,
        Main = 2;

    /// <summary>Of a task that is no longer set: who has claimed it today keeps what it brought.</summary>
    private const int FormerVitality = 10;

    public void Map(Router router)
    {
        router.Map<ServerAccept, DailyTaskResp>("clickReward", Claim);
        router.Map<ServerAccept, VelkDailyTaskVitalityRewardResp>("getVitalityBoxreWard", OpenBox);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Feature, (level, stage) => (main.sysInfo!.dailyTaskLevel, main.sysInfo.dailyTaskLevelId) = (level, stage));
        main.boxInfo = new() { curVitality = Vitality(c), dailyTaskVitalityBoxes = Boxes(c) };
    }

    /// <summary>
    /// Empties claimed tasks and boxes together: vitality is summed from the claimed tasks, so it
    /// falls back to 0 as the boxes close again.
    /// </summary>
    public void NewDay(Call c) => c.Player.TaskDay = new();

    public IEnumerable<VelkTaskContent> Tasks(Call c) => Listed(c);

    /// <summary>Nothing that the client would hide: its red dot could never be put out.</summary>
    private static IEnumerable<VelkTaskContent> Listed(Call c)
    {
        if (!c.IsUnlocked(Feature))
            return [];
        // Counted once here and handed on, not again for each row.
        int stagesWon = c.StagesWon();
        return c
            .Rules.Data["srv_task"]
            .Rows.Where(row => IsOpen(c, row, stagesWon))
            .Select(row => Task(c, row))
            .OfType<VelkTaskContent>();
    }

    /// <summary>
    /// Feature, level, stages won and general must all fit. An empty general asks for none.
    /// </summary>
    private static bool IsOpen(Call c, Table.Row row, int stagesWon) =>
        c.IsUnlocked(row["feature"])
        && c.Player.Level >= row.Int("level")
        && stagesWon >= row.Int("stage")
        && (row["general"] == "" || c.Player.General(row["general"]) != null);

    /// <summary>Null once its last goal is claimed.</summary>
    private static VelkTaskContent? Task(Call c, Table.Row row)
    {
        // Vitality is what tells the two kinds apart: a row with none is a main task.
        bool isDaily = row.Int("vitality") > 0;
        // The number of claimed goals is also the index of the next one. With goals "10,20,50" and
        // one claimed, the next is 20; with three claimed there is no element, and the task drops
        // out of the list. A daily task stays at index 0, so it uses only its first goal.
        int claimed = isDaily ? 0 : c.Player.MainTasks.GetValueOrDefault(row.Key);
        if (row["goals"].Split(',').ElementAtOrDefault(claimed) is not { } next)
            return null;
        int goal = int.Parse(next);
        var deed = Enum.Parse<Deed>(row["deed"]);
        // The experience grows with the player's present level, so the reward shown can rise until
        // it is claimed. Entries that come to 0 are left out below.
        List<Goods> rewards = [new(Purse.PlayerExp, c.ExpFor(row.Int("exp") * c.Player.Level)), .. row.GoodsIn("goods")];
        return new()
        {
            taskId = row.Key,
            taskType = isDaily ? Daily : Main,
            totalTime = goal,
            curTime = Math.Min(goal, isDaily ? c.DoneToday(deed) : Progress(c, deed, goal, row["general"] + row["chapter"])),
            clickReward = isDaily && c.Player.TaskDay.Tasks.Contains(row.Key),
            activityPower = row.Int("vitality"),
            rewards =
            [
                .. rewards
                    .Where(g => g.Count > 0)
                    .Select(g => new VelkTaskContent.VelkReward { id = g.Name, count = (int)g.Count }),
            ],
        };
    }

    /// <summary>A rank gets better as it falls: it is reached or not.</summary>
    private static int Progress(Call c, Deed deed, int goal, string subject) =>
        deed != Deed.LadderRank ? c.Total(deed, subject)
        : c.HasReached(deed, goal) ? goal
        : 0;

    private static DailyTaskResp Claim(Call c, ServerAccept request)
    {
        // Kept from before the gift, whose experience may raise the level; the reply compares the
        // two.
        int level = c.Player.Level;
        // An unknown, unfinished or already claimed task finds nothing, and the reply then reports
        // no success. Progress is cut off at the goal, so a finished task has exactly curTime
        // equal to totalTime.
        var task = Listed(c).FirstOrDefault(t => t.taskId == request.accStr && t.curTime >= t.totalTime && !t.clickReward);
        if (task != null)
        {
            // A daily task is remembered by its id until the day changes; a main task moves on to
            // its next goal. The rewards were worked out before this, so they are still those of
            // the goal just met.
            if (task.taskType == Daily)
                c.Player.TaskDay.Tasks.Add(task.taskId);
            else
                c.Player.MainTasks[task.taskId] = c.Player.MainTasks.GetValueOrDefault(task.taskId) + 1;
            c.Give(task.rewards.Select(reward => new Goods(reward.id, reward.count)));
        }
        return new()
        {
            success = task != null,
            levelup = c.Player.Level > level,
            activityPower = task?.activityPower ?? 0,
            dailyTaskVitalityBoxes = Boxes(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    // ---- boxes ----

    private static int Vitality(Call c) =>
        c.Player.TaskDay.Tasks.Sum(task => c.Rules.Data["srv_task"].Find(task)?.Int("vitality") ?? FormerVitality);

    private static List<VelkDailyTaskVitalityBox> Boxes(Call c) =>
        [.. c.Rules.Data["srv_vitality"].Rows.Select(row => Box(c, row))];

    /// <summary>
    /// Opened is tested before vitality, so an opened box never shows as ready again. The status is
    /// worked out on each call, and OpenBox relies on it.
    /// </summary>
    private static VelkDailyTaskVitalityBox Box(Call c, Table.Row row) =>
        new()
        {
            boxId = row.Key,
            vitality = row.Int("vitality"),
            items = row.GoodsIn("goods").ConvertAll(goods => goods.Reward),
            status =
                c.Player.TaskDay.Boxes.Contains(row.Key) ? EDailyTaskBoxType.RECEIVED
                : Vitality(c) >= row.Int("vitality") ? EDailyTaskBoxType.CAN_RECEIVE
                : EDailyTaskBoxType.CAN_NOT_RECEIVE,
        };

    private static VelkDailyTaskVitalityRewardResp OpenBox(Call c, ServerAccept request)
    {
        // Only a box that can be received is found, so asking again for an opened one gives
        // nothing.
        var box = Boxes(c).Find(b => b.boxId == request.accStr && b.status == EDailyTaskBoxType.CAN_RECEIVE);
        if (box != null)
        {
            c.Player.TaskDay.Boxes.Add(box.boxId);
            c.Give(box.items.Select(item => new Goods(item.itemName, item.count)));
        }
        return new()
        {
            success = box != null,
            items = box?.items ?? [],
            dailyTaskVitalityBoxes = Boxes(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }
}
