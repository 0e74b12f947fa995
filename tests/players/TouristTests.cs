using Banners.Client;
using Banners.Engine;
using Xunit.Abstractions;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

public sealed class TouristTests(ITestOutputHelper output)
{
    private static Setup Setup => GameData.Setup with { Save = Save.Day30, ShowsWarnings = true, Language = "en" };

    /// <summary>All, or with TOUR=2/3 every third from the second on: the whole suite tours in several processes.</summary>
    public static TheoryData<string> Areas
    {
        get
        {
            int[] tour = [.. (Environment.GetEnvironmentVariable("TOUR") ?? "1/1").Split('/').Select(int.Parse)];
            var areas = Habits.OfAllAreas().Where(area => area.Sights.Any()).Select(area => area.Area).Order();
            return [.. areas.Where((_, place) => place % tour[1] == tour[0] - 1)];
        }
    }

    [Theory]
    [MemberData(nameof(Areas))]
    public void Whatever_he_presses_works(string area)
    {
        using var game = new PlayedGame(Setup);
        var tourist = new Tourist(game);
        tourist.Tour(Habits.OfAllAreas().Single(habits => habits.Area == area));
        output.WriteLine(
            $"{area}: {tourist.Pressed} controls; never reached: {string.Join(' ', Tourist.NeverReached(tourist.Reached, area))}"
        );
        Assert.True(tourist.Faults.Count == 0, string.Join('\n', tourist.Faults));
    }

    /// <summary>The player's card, after somebody has spoilt it.</summary>
    private sealed class SpoiltHabits(Action spoil) : Habits
    {
        public override IEnumerable<Sight> Sights =>
            [
                new(
                    "ui_win_updatebug",
                    _ =>
                    {
                        Show("ui_win_updatebug");
                        spoil();
                    }
                ),
            ];
    }

    [Theory]
    [InlineData("does nothing")]
    [InlineData("no way out")]
    public void He_notices_a_spoilt_window(string fault)
    {
        using var game = new PlayedGame(Setup);
        var tourist = new Tourist(game);
        tourist.Tour(
            new SpoiltHabits(() =>
            {
                Settle();
                foreach (var button in UIController.instance.uiManager!.Object.GetBelow<Button>())
                    if (fault == "no way out" || !button.TakesEscape)
                        button.Object.Name = "Unheard";
                VelkShadow.instance.BindBackgroundClickAction(_ => { });
            })
        );
        Assert.Contains(tourist.Faults, found => found.Contains(fault));
    }
}
