using Banners.Client;
using Xunit.Abstractions;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

public sealed class SteadyPlayerTests(ITestOutputHelper output)
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    private static string Standing =>
        $"level {Session.VelkPlayerInfo.Level}, stage {Session.CurrentLevelId + 1}, power {Session.FormationFight}, "
        + $"{Session.VelkGetAllWuJiangs().Count} generals, {Session.VelkPlayerInfo.gold} gold, {Session.VelkPlayerInfo.silver} silver";

    /// <summary>Whoever teaches him an area that brings experience raises these levels.</summary>
    [Theory]
    [InlineData("day1", 15)]
    [InlineData("day7", 30)]
    [InlineData("day30", 45)]
    public void His_saves_open_and_show_the_pace(string name, int leastLevel)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Named(name) });
        Enter();
        Settle();
        output.WriteLine($"{name}: {Standing}");
        Assert.InRange(Session.VelkPlayerInfo.Level, leastLevel, Session.VelkSysInfo.maxWuJiangLevel);
        // He has the VIP points of each day played, this one included, and none from a top-up.
        Assert.Equal(60 * (Save.Named(name)!.Days + 1), Session.VelkPlayerInfo.currentMoney);
    }

    [Fact]
    public void The_same_seed_plays_the_same_day()
    {
        static string Day(int seed)
        {
            using var game = new PlayedGame(GameData.Setup with { Seed = seed });
            new SteadyPlayer(game).PlayDay();
            return $"{Standing} {string.Join(' ', Session.GetPackageItems(null).Select(item => $"{item.itemId}*{item.count}"))}";
        }
        string first = Day(5);
        Assert.Equal(first, Day(5));
        Assert.NotEqual(first, Day(6));
    }
}
