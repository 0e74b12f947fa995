/*
 * Enters the city through a PlayedGame, as players of chosen level and progress, and checks which
 * entries stand there, which carry a running dot, which count down, and what the next step is said
 * to open. Come writes the wanted state into the player's record and enters anew; the helpers then
 * read whatever the scene below Front holds at that moment. Every test enters and settles once
 * with its own game before it changes or reads anything. The language is fixed to English because
 * the promises are compared as text.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;
using Xunit.Abstractions;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Main;

/// <summary>The entries of the city: whatever has a picture there and can be pressed.</summary>
public sealed class CityTests(ITestOutputHelper output)
{
    /// <summary>Level, stages won, and how many entries there may be at most.</summary>
    public static TheoryData<int, int, int> Lords =>
        new()
        {
            { 1, 0, 11 },
            { 4, 3, 11 },
            { 10, 16, 19 },
            { 21, 33, 26 },
        };

    /// <summary>
    /// Searched afresh at every access, so a list taken before Come tells nothing about the screen
    /// after it. Hidden entries are left out.
    /// </summary>
    private static List<SceneObject> Entries => Front.GetBelow<Lively>(inactive: false).ConvertAll(entry => entry.Object);

    /// <summary>
    /// A child named "hint" is not enough: its sprite must be running. An entry without the child
    /// or without a sprite has no dot.
    /// </summary>
    private static bool HasDot(SceneObject entry) => entry.Find("hint")?.Get<Sprite>() is { Running: true };

    /// <summary>
    /// Two colons mark a clock with hours, as in "01:02:05"; a text like "12:30" has one and does
    /// not count.
    /// </summary>
    private static bool CountsDown(SceneObject entry) =>
        entry.GetBelow<Label>(inactive: false).Exists(label => label.Text.Count(letter => letter == ':') == 2);

    /// <summary>
    /// The text is both log and evidence, since one test compares two of them whole. Names, their
    /// order, dots (*) and countdowns (~) therefore all have to agree there.
    /// </summary>
    private string Describe(string who)
    {
        var entries = Entries;
        string text =
            $"{who}: {entries.Count} entries, {entries.Count(HasDot)} with a dot, {entries.Count(CountsDown)} counting down:"
            + string.Concat(
                entries.Select(entry => $" {entry.Name}{(HasDot(entry) ? "*" : "")}{(CountsDown(entry) ? "~" : "")}")
            );
        output.WriteLine(text);
        return text;
    }

    /// <summary>
    /// Wins the first stages in the order of the rules with three stars each. It only adds: a call
    /// with fewer stages than before leaves the earlier ones won, so whoever goes back must clear
    /// them first.
    /// </summary>
    private static void Come(PlayedGame game, int level, int won, bool isOlder = false)
    {
        game.Arrange(c =>
        {
            (c.Player.Level, c.Player.CityGrows) = (level, !isOlder);
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });
        game.Open();
        Enter();
        Settle();
    }

    [Theory]
    [MemberData(nameof(Lords))]
    public void It_grows_with_its_lord(int level, int won, int most)
    {
        using var game = new PlayedGame(GameData.Setup with { Language = "en" });
        Enter();
        Settle();
        Come(game, level, won);
        string city = Describe($"level {level}, {won} stages");
        Assert.True(Entries.Count <= most, city);
    }

    [Fact]
    public void Older_roles_keep_every_entry_and_in_the_end_nobody_lacks_one()
    {
        using var game = new PlayedGame(GameData.Setup with { Language = "en" });
        Enter();
        Settle();
        Come(game, 10, 16, isOlder: true);
        string[] early =
        [
            .. "CreateRoleReward DailyTask FirstPaygift FreePower GoalTask Jiangli LeiJiLoginGift LifeTimeCardgift".Split(' '),
            .. "MonthCardGift OnlineGift Rank RewardWuJiang ZhaoXiang buyGiftBtn friend hailiangyuanbao".Split(' '),
        ];
        // Except yields the names missing from the city, so further entries are no fault.
        Assert.NoFaults(early.Except(Entries.ConvertAll(entry => entry.Name)));

        // Level and stages are the same in both visits and only CityGrows differs; at this height
        // it must make no difference.
        Come(game, 45, 90, isOlder: true);
        string older = Describe("all");
        Come(game, 45, 90);
        Assert.Equal(older, Describe("all"));
    }

    /// <summary>Level, stages won, whether he is an older role, and what the city has him look forward to.</summary>
    [Fact]
    public void It_promises_all_that_the_next_step_opens_and_nothing_that_is_there()
    {
        using var game = new PlayedGame(GameData.Setup with { Language = "en" });
        Enter();
        Settle();
        foreach (
            var (level, won, isOlder, promise) in (ReadOnlySpan<(int, int, bool, string?)>)
                [
                    (3, 3, false, "Clear stage 1-4\nto open Gear & Welcome Gift"),
                    (3, 3, true, "Clear stage 1-4\nto open Gear"),
                    (10, 18, false, "Reach Lv. 11\nto open Chronicles & Goals"),
                    (11, 17, false, "Clear stage 2-8\nto open Chronicles"),
                    (40, 12, false, "Clear stage 2-4\nto open The Arena"),
                    (14, 24, false, "Reach Lv. 15\nto open Rewards & Feats"),
                    (14, 24, true, "Reach Lv. 15\nto open Feats"),
                    (45, 67, false, null),
                ]
        )
        {
            // Come takes no stage away. Without this the row with 17 stages would keep the 18 of
            // the row before it, and stage 2-8 would already be won.
            game.Arrange(c => c.Player.Campaign.Stages.Clear());
            Come(game, level, won, isOlder);
            var main = (mainVelkUIManager)UIController.instance.uiManager!;
            // A hidden hint counts as null, which is what the last row expects; its label may
            // still hold an old text.
            Assert.Equal(promise, main.nextUnlock!.ActiveSelf ? main.nextUnlockLabel!.Text : null);
        }
        // Whoever takes his time misses the goals of the first days.
        game.Arrange(c => (c.Player.Deeds[nameof(Deed.Login)].Total, c.Player.Campaign.Stages) = (GoalDays.Closed, []));
        // The same level and stages as in the table, where Goals was promised too. Only the count
        // of logins differs.
        Come(game, 10, 18);
        Assert.Equal(
            "Reach Lv. 11\nto open Chronicles",
            ((mainVelkUIManager)UIController.instance.uiManager!).nextUnlockLabel!.Text
        );
        Come(game, 3, 3);
        VelkHttpWrapper.instance.VelkSysInfo.openings.Clear();
        Assert.Empty(NextUnlock.Rows());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(30)]
    public void It_calls_a_newcomer_to_a_few_things_and_who_is_at_home_there_to_all(int days)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Named($"day{days}"), Language = "en" });
        Enter();
        Settle();
        int level = VelkHttpWrapper.instance.VelkPlayerInfo.Level;
        string city = Describe($"after {days} days, at level {level}");
        // Counts hints that are shown, whether or not their sprite runs. Below level 30 at most
        // five of them may run: with eight waiting, five dots; from level 30 on, eight.
        int waiting = Entries.Count(entry => entry.Find("hint") is { Active: true });
        Assert.True(Entries.Count(HasDot) == (level < 30 ? Math.Min(waiting, 5) : waiting), $"{city} ({waiting} wait)");
    }
}
