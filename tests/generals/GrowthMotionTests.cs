/*
 * Plays the real game through its client and watches figures and pop-ups move frame by frame. The
 * constructor enters the game, clears what covers the main screen and arranges the growth stock.
 * Each test opens a window through Open, then waits on a condition or a number of frames before it
 * checks.
 */
using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Generals;

/// <summary>What moves in the windows of growth.</summary>
public sealed class GrowthMotionTests : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    public GrowthMotionTests()
    {
        Enter();
        Settle();
        // A false from Escape ends the loop too, so a missing Package control cannot hang it.
        while (!Shows("Package") && Keyboard.Escape())
            Settle();
        game.Arrange(GrowthHabits.Stock);
    }

    public void Dispose() => game.Dispose();

    private static UIManager Open(WindowCall window)
    {
        UIController.instance.ShowWindow(UIController.instance.uiManager!.Object, window, true, null);
        Until(() => Current == window.Name);
        Settle();
        return UIController.instance.uiManager!;
    }

    [Fact]
    public void An_heir_has_his_clips_for_kneeling_and_showing_off()
    {
        // Remembers the earlier figures, so that only one added by the window can end the wait
        // below.
        var others = World.All<AnimationBehaviour>().ToHashSet();
        Open(WuJiangInheritVelkUIManager.With(VelkHttpWrapper.instance.VelkGetWuJiang("wujiang_zhaoyun")!));
        AnimationBehaviour? Figure() =>
            World.All<AnimationBehaviour>().FirstOrDefault(figure => !others.Contains(figure) && figure.HasClip(Heir.Kneel));
        Until(() => Figure() != null);
        Assert.True(Figure()!.HasClip(1));
        // Long enough for several shows, none of which may log an error.
        Frames(900);
    }

    [Fact]
    public void The_pop_up_of_the_smithy_that_has_shrunk_away_comes_back_in_full_size()
    {
        var smithy = (ExclusiveForgeVelkUIManager)Open("ui_win_ExclusiveForge");
        var popUp = smithy.materialWindow;
        smithy.Start(smithy.DoAni(popUp));
        Assert.True(popUp.ActiveSelf && popUp.LocalScale.X < 1);
        Frames(20);
        int Glowing() => smithy.weapons.GetBelow<VelkExclusiveWeaponItem>().Count(cell => cell.fx.IsPlaying);
        Assert.Equal(0, Glowing());
        smithy.Start(smithy.DoBackAni(popUp));
        Until(() => !popUp.ActiveSelf && Glowing() == 1);
        // No wait stands between this click and the check, so the click itself must undo the
        // shrinking of DoBackAni.
        smithy.OnQuenchingBtnVelkClick(popUp);
        Assert.Equal((true, 1f), (popUp.ActiveSelf, popUp.LocalScale.X));
    }
}
