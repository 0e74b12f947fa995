/*
 * Collects what the daily tasks, the vitality boxes and the sign-in calendar hold ready, and
 * offers the sights of the task window. Claim signs in first and then claims the tasks, while
 * Raise claims the tasks alone. Both go by the caches in Session, and the loop over the tasks
 * needs each claim to show there before the next search.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

internal sealed class TasksHabits : Habits
{
    private const int Ready = 1;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_dailyTask", "DailyTask"),
            new("ui_win_dailyTask.main", _ => MainTasks()),
            new("ui_win_dailyTask.chest", HalfDone) { Staged = true },
        ];

    private static void MainTasks()
    {
        Sight.Follow("DailyTask");
        PlayedGame.Click(PlayedGame.PlaceOf(UIController.instance.uiManager!.Object.GetBelow<UIPageItem>()[1].Object));
    }

    /// <summary>Half the day's work is done, and he holds a finger on the next chest.</summary>
    private static void HalfDone(PlayedGame game)
    {
        game.Arrange(c =>
        {
            c.Did(Deed.Stage, 10);
            c.Player.TaskDay.Tasks = ["dailyHard", "dailyPvp"];
        });
        Sight.Follow("DailyTask");
        UIController.instance.uiManager!.Object.GetBelow<VelkVitalityBoxRewardProp>()[1].OnPress(true);
    }

    public override void Claim(SteadyPlayer player)
    {
        SignIn(player);
        ClaimTasks(player);
    }

    /// <summary>A task that is done brings experience, and with it stamina: he doesn't let it wait.</summary>
    public override void Raise(SteadyPlayer player) => ClaimTasks(player);

    private static void ClaimTasks(SteadyPlayer player)
    {
        // Searches afresh after each claim and ends when no task is both done and unclaimed. A
        // refusal has to throw, or the same task would be found again without end.
        while (Session.taskCache.taskContents.Find(task => task.curTime >= task.totalTime && !task.clickReward) is { } done)
            if (!player.Ask<bool>(answer => Session.VelkclickDailyTaskReward(done.taskId, (success, _) => answer(success), null)))
                throw new PlayFault($"The task {done.taskId} is listed as done, but cannot be claimed.");
        // Looked up after the tasks, so that a box which those claims have made receivable is
        // taken in the same visit. FindAll gives a list of its own, so the cached one may change
        // during the loop.
        foreach (
            var box in Session.dailyTaskBoxCache.dailyTaskVitalityBoxes.FindAll(box =>
                box.status == EDailyTaskBoxType.CAN_RECEIVE
            )
        )
            player.Do(() => Session.VelkgetVitalityBoxreWard(box.boxId, null, null));
    }

    private static void SignIn(SteadyPlayer player)
    {
        // Without a sign-in response both conditions fail and nothing is sent. The total reward
        // comes second, so that it is judged by its status after today's signing.
        if (Session.signCache.signInitResp?.signRewards.Find(reward => reward.signStatus == Ready) is { } today)
            player.Do(() => Session.VelkSignToday(today.day, null, null));
        if (Session.signCache.signInitResp?.totalSignReward is { status: Ready })
            player.Do(() => Session.VelkGetTotalSignReward(null, null));
    }
}
