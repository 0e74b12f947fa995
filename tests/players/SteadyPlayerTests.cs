/*
 * Checks the simulated steady player: his saves must open in the state that their last page
 * records, his months must hold their figures, and a day of his must be repeatable. The tests that
 * play a day start a PlayedGame, let SteadyPlayer.PlayDay run in it, and then judge what the
 * client's session shows or what the Kept event gathered on the way.
 */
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

    [Theory]
    [InlineData("day1")]
    [InlineData("day7")]
    [InlineData("day30")]
    public void His_saves_open_as_he_left_them(string name)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Named(name) });
        Enter();
        Settle();
        output.WriteLine($"{name}: {Standing}");
        var evening = Save.Named(name)!.Pages(GameData.Setup.Installed)[^1];
        Assert.Equal((evening.Level, evening.Generals), (Session.VelkPlayerInfo.Level, Session.VelkGetAllWuJiangs().Count));
        // He has the VIP points of each day played, this one included, and none from a top-up.
        Assert.Equal(60 * (Save.Named(name)!.Days + 1), Session.VelkPlayerInfo.currentMoney);
    }

    /// <summary>./bench month shows where a good comes from and goes to, and holds more.</summary>
    [Fact]
    public void His_month_keeps_its_pace_leaves_no_piles_and_brings_something_new_each_day()
    {
        // Range and Reverse turn this into the month numbers 2, 1, 0.
        const int Months = 3;
        // The last first: others play those that they need as well.
        var months = Enumerable
            .Range(0, Months)
            .Reverse()
            .Select(number => Month.Number(number, GameData.Setup.Installed))
            .ToList();
        var figures = Spread.Over(months, month => [.. month.Pace(), .. month.Piles(), .. month.Novelty()]);
        Assert.All(figures, figure => Assert.True(figure.Holds, $"{figure}"));
    }

    [Fact]
    public void A_reply_that_names_rewards_names_all_that_came()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30 });
        HashSet<string> missing = [];
        // Subscribed before the day begins, or its first replies would go unchecked. The set folds
        // a good that the same request leaves out repeatedly into one line.
        game.Kept += (request, call) =>
            missing.UnionWith(NamedRewards.Missing(request, call).Select(goods => $"{request}: {goods}"));
        new SteadyPlayer(game).PlayDay();
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    [Fact]
    public void The_same_seed_plays_the_same_day()
    {
        static string Day(int seed)
        {
            using var game = new PlayedGame(GameData.Setup with { Seed = seed });
            new SteadyPlayer(game).PlayDay();
            // The text is built before the game is disposed. Items are joined in the order in
            // which the client lists them, so a changed order counts as a different day too.
            return $"{Standing} {string.Join(' ', Session.GetPackageItems(null).Select(item => $"{item.itemId}*{item.count}"))}";
        }
        string first = Day(5);
        Assert.Equal(first, Day(5));
        // Without this, the equality above would also hold for a summary that chance doesn't
        // touch.
        Assert.NotEqual(first, Day(6));
    }
}
