using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

/// <summary>Every screen loads its data from the real server and comes before the player, without a fault.</summary>
public sealed class FirstShowTests
{
    [Fact]
    public void Every_screen_gets_through_its_first_show()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30, ShowsWarnings = true });
        var walker = new Walker(game);
        var taught = Habits.OfAllAreas().SelectMany(area => area.Sights).DistinctBy(sight => sight.Window).ToList();
        // A screen that needs parameters gets them on its taught way; the others can do without.
        var others = Tourist.NeverReached(taught).Select(window => new Sight(window, _ => Show(window)));
        var faults = new List<string>();
        foreach (var sight in taught.Concat(others))
        {
            try
            {
                walker.VisitAfresh(sight);
            }
            catch (PlayFault fault)
            {
                faults.Add($"{sight.Name}: {fault.Message}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
