/*
 * Plays a game from the save of day 30 and checks the links between daily tasks and windows. Ids
 * from the DailyTask table must turn up in the list the session delivers, and a listed task's go
 * button must end at the window its row names. BackTo returns to the task window after each trip,
 * because the next button is looked up there.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Tasks;

public sealed class TaskLinkTests
{
    private const string Tasks = "ui_win_dailyTask";

    /// <summary>A task waits for a row of srv_unlock, which whoever builds its window can forget.</summary>
    [Fact]
    public void Every_daily_task_whose_window_exists_is_listed_and_every_go_button_leads_there_and_back()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30 });
        Enter();
        DailyTaskInfo listed = new();
        VelkHttpWrapper.instance.VelksyncDailyTask(-1, all => listed = all);
        var daily = ResTableContainer
            .GetTable("DailyTask")!
            .GetCol("id")!
            .Where(id => id.StartsWith("daily", StringComparison.Ordinal));
        Assert.DoesNotContain(daily, id => listed.FindTask(id) == null);

        BackTo(MainWindow);
        Sight.Follow("DailyTask");
        foreach (var task in listed.tasks)
        {
            // A row without a window leads nowhere, so there is nothing to follow.
            string window = VelkDailyTaskContentProp.RowOf(task).Window;
            if (window == "")
                continue;
            // The handler is called directly, so the task's row need not be scrolled into view;
            // Single also demands exactly one active list.
            Front.GetBelow<VelkDailyTaskContentList>(inactive: false).Single().OnBtnVelkClick!(task);
            Settle();
            Assert.Equal(window, Current);
            if (task.taskId == "dailyHard")
                Assert.InRange(pveVelkUIManager.currentDaGuan, 101, 199);
            // The strongest general has long got all his stars.
            if (
                task.taskId == "wujiangStar1"
                && VelkHttpWrapper.instance.VelkGetAllWuJiangs().Exists(general => general.CanStarUp)
            )
                Assert.True(GeneralInTheHall().CanStarUp);
            BackTo(Tasks);
        }
    }

    /// <summary>
    /// The cast holds only while the general's detail window is the current one; call this before
    /// going back.
    /// </summary>
    private static WuJiangBase GeneralInTheHall() =>
        VelkHttpWrapper.instance.VelkGetWuJiang(((wujiangdetailVelkUIManager)UIController.instance.uiManager!).General.name)!;

    /// <summary>Through whatever has come first: an offer, a greeting, a chapter's reward.</summary>
    private static void BackTo(string window)
    {
        Settle();
        // Presses Escape at most four times, one layer at a time, so a window that will not close
        // fails the assertion instead of looping on.
        for (int layer = 0; layer < 4 && Current != window; layer++)
        {
            Strike(Key.Escape);
            Settle();
        }
        Assert.Equal(window, Current);
    }
}
