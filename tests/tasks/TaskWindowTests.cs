/*
 * Checks the daily task window in a played game, along with the fill of its vitality cord and the
 * router behind the go buttons. The window tests start from a save, arrange the player, and then
 * click and press Escape as a player would. Settle or Frames follows an input so that windows and
 * answers have arrived before anything is compared.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Tasks;

public sealed class TaskWindowTests
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>
    /// The chests stand at 40, 80, 120 and 160 points, so 30 points fill 30 / 160 = 0.1875 and 100
    /// fill 0.625. With 170 the cord is full and stops at 1.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 0.1875f)]
    [InlineData(100, 2, 0.625f)]
    [InlineData(170, 4, 1)]
    public void The_cord_reaches_each_chest_at_its_quarter(int points, int reached, float fill)
    {
        var boxes = Enumerable
            .Range(1, 4)
            .Select(n => new VelkDailyTaskVitalityBox { vitality = 40 * n, status = n <= reached ? 3 : 2 });
        Assert.Equal(fill, dailyTaskVelkUIManager.FillOf(new() { curVitality = points, dailyTaskVitalityBoxes = [.. boxes] }));
    }

    [Fact]
    public void A_claim_opens_a_chest_and_a_go_button_leads_there_and_back()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7 });
        Enter();
        game.Arrange(c =>
        {
            // Ten won stages are just what dailyPve asks for, so there is a reward to claim.
            c.Did(Deed.Stage, 10);
            c.Player.TaskDay.Tasks = ["dailyHard"];
        });
        Sight.Follow("DailyTask");
        Frames(30);
        // Read before the claim, since the chest opened further down must add at least 10 to it.
        int gold = Session.VelkPlayerInfo.gold;
        Sight.Follow("Claim");
        Assert.DoesNotContain(Front.GetBelow<VelkDailyTaskContentProp>(false), cell => cell.VelkValue.taskId == "dailyPve");
        // Closes whatever the claim has put on top. The loop ends when the close button shows or
        // when Escape finds nothing more to do.
        while (!Shows("close") && Keyboard.Escape())
            Settle();
        Click(PlaceOf(Front.GetBelow<VelkVitalityBoxRewardProp>()[0].Object));
        Settle();
        Assert.True(Session.VelkPlayerInfo.gold >= gold + 10);
        Assert.Equal([3, 2, 2, 2], Session.dailyTaskBoxCache.dailyTaskVitalityBoxes.Select(box => box.status));
        Keyboard.Escape();
        Settle();

        // What lies in one that is still shut is shown, and Escape closes that before the window.
        var shut = Front.GetBelow<VelkVitalityBoxRewardProp>()[1];
        Click(PlaceOf(shut.Object));
        Assert.True(shut.detailPanel.Object.Active);
        Strike(Key.Escape);
        Settle();
        Assert.Equal((false, "ui_win_dailyTask"), (shut.detailPanel.Object.Active, Current));

        // A task with nothing but its id is enough for the button to find its way.
        Front.GetBelow<VelkDailyTaskContentList>(false).Single().OnBtnVelkClick!(new() { taskId = "wujiangStar1" });
        Settle();
        Assert.Equal("ui_win_wujiangdetail", Current);
        Assert.NotEmpty(Front.GetBelow<StarupVelkUIManager>(false));
        Sight.Follow("CloseBtn");
        Assert.Equal("ui_win_dailyTask", Current);
    }

    [Fact]
    public void The_router_opens_only_what_the_player_has_reached()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1 });
        Enter();
        Sight.Follow("DailyTask");
        Session.VelkSysInfo.unlockHorseLevel = 1;
        // The level alone is met, but the stage asked for is one past the current one, so the
        // router stays where it is. Lowering the id by one below makes them equal and opens the
        // way.
        Session.VelkSysInfo.unlockHorseLevelId = Session.CurrentLevelId + 1;
        Go("fightHorseLevel", "ui_win_dailyTask");
        Go("Roulette", "ui_win_dailyTask");
        Session.VelkSysInfo.unlockHorseLevelId--;
        Go("fightHorseLevel", "ui_win_wujiangdetail");
        Sight.Follow("CloseBtn");
        // With the way back cleared, closing the window leads to the main window and not to the
        // tasks.
        Go("fightHorseLevel", "ui_win_wujiangdetail", clearsTheWayBack: true);
        Sight.Follow("CloseBtn");
        Assert.Equal(MainWindow, Current);

        static void Go(string goal, string window, bool clearsTheWayBack = false)
        {
            TaskGoToHelper.VelkGoToMethed(Front, goal, clearsTheWayBack);
            Settle();
            Assert.Equal(window, Current);
        }
    }
}
