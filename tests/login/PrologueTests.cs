/*
 * Takes a new role through the prologue, either played to its closing words or skipped at one of
 * three moments. xUnit builds the class anew for each case, so the constructor has already
 * connected, logged in and entered the game when a test starts. Both ways end in the same shared
 * check, which names the player and waits for the main window.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Login;

/// <summary>A new role's way from its zone through the prologue to its name.</summary>
public sealed class PrologueTests : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Prologue = true });

    public PrologueTests()
    {
        Connect();
        Press("AnonLogin");
        Press("gotoGame");
        Onlooker.Come().TappingFrames = null;
    }

    public void Dispose() => game.Dispose();

    private static int Phase => LevelBehaviour.instance.SpecPhase;

    private static SceneObject Portrait => Assert.Single(World.All<VelkFightWuJiang>()).Object;

    private static void AssertHeNamesHimselfOnAnEmptyField()
    {
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        Assert.Empty(World.All<Soldier>());
        Assert.False(BattleCamera.instance.camera!.Enabled);
        // The prologue stops the clock and changes Intensity on its way, so both must be back at 1
        // whichever way it ended.
        Assert.Equal(1, Clock.Scale);
        Assert.Equal(1, InitBehaviour.Intensity);
        Fill(0, "zilong");
        Press("ConfirmNickName");
        Until(() => Current == MainWindow);
    }

    [Fact]
    public void It_stands_still_for_one_tap_and_its_closing_words_lead_to_the_name()
    {
        Until(() => Clock.Scale == 0);
        // Two hundred frames without a tap must not move the phase on; after that the portrait is
        // clicked.
        Frames(200);
        Assert.Equal(ProloguePhase.Fight, Phase);
        Assert.True(CanTouch(Portrait));
        Click(PlaceOf(Portrait));

        // A second halt of the clock would end this wait too, and the phase must be End in either
        // case.
        Until(() => Shows("background1") || Clock.Scale == 0);
        Assert.Equal(ProloguePhase.End, Phase);
        var labels = UIController.instance.uiManager!.Get<UILabelContainer>()!.labels;
        var (words, goOn) = (labels[0]!, labels[1]!);
        Press("background1");
        Until(() => words.Object.Active);
        Frames(30);
        // A click in haste brings the rest of the words, and doesn't lead past them.
        Press("background1");
        Assert.True(goOn.Object.Active);
        Assert.Equal("ui_win_prologue", Current);
        Assert.NoFaults(Legibility.Faults());
        Press("background1");
        AssertHeNamesHimselfOnAnEmptyField();
    }

    [Theory]
    [InlineData("before the run")]
    [InlineData("while it waits for the tap")]
    [InlineData("during the skill")]
    public void It_can_be_skipped(string when)
    {
        if (when != "before the run")
            Until(() => Clock.Scale == 0);
        if (when == "during the skill")
        {
            Click(PlaceOf(Portrait));
            // Shows that the skill is under way, so the skip has an Intensity to bring back to 1.
            Assert.NotEqual(1, InitBehaviour.Intensity);
        }
        Press("SkipBtn");
        AssertHeNamesHimselfOnAnEmptyField();
    }
}
