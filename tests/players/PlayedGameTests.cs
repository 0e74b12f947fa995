/*
 * Proves that the harness notices trouble, by causing it on purpose and demanding a fault in
 * return. A table of mishaps drives two theories, and the PlayFault surfaces at a different moment
 * in each: during the frames of a played game, but at the disposal of a staged screen. The other
 * tests check which windows have their texts judged, and that the client's and the server's clocks
 * move together with the frames.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

/// <summary>All other tests of screens are worth only as much as these.</summary>
public sealed class PlayedGameTests
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    private sealed class Thrower : Component
    {
        protected override void Update() => throw new InvalidOperationException("on purpose");
    }

    private static void Ask(string request) =>
        Session.VelkHttpRequest<ServerAccept, ServerAccept>(request, new(), null, null, true, true, showLoading: false);

    public static TheoryData<string> Mishaps => [.. mishaps.Keys];

    /// <summary>
    /// Each key is both the name of the case and a text that the fault's message must contain, so a
    /// new mishap needs a key that its message quotes.
    /// </summary>
    private static readonly Dictionary<string, Action> mishaps = new()
    {
        ["on purpose"] = () => UIController.instance.uiManager!.Object.Add<Thrower>(),
        ["nobodyServesThis"] = () => Ask("nobodyServesThis"),
        ["nobody_wrote_this"] = () => VelkLocalizationWrapper.getLocalStr("nobody_wrote_this"),
    };

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void What_the_game_survives_fails_a_played_game(string mishap)
    {
        using var game = new PlayedGame(GameData.Setup);
        Enter();
        Settle();
        // The mishap itself must not throw here; the fault has to come out of the frames that
        // follow.
        mishaps[mishap]();
        Assert.Contains(mishap, Assert.Throws<PlayFault>(() => Frames(30)).Message);
    }

    [Theory]
    [MemberData(nameof(Mishaps))]
    public void What_the_game_survives_fails_a_staged_screen(string mishap)
    {
        var stage = new ScreenStage();
        mishaps[mishap]();
        Frames(2);
        // Disposal is the step that must throw, which is why the stage is not held by a using.
        Assert.Contains(mishap, Assert.Throws<PlayFault>(stage.Dispose).Message);
    }

    [Theory]
    [InlineData]
    [InlineData("Package")]
    [InlineData("nickname", "changeNameBtn")]
    public void The_texts_of_the_front_window_are_read_and_no_others(params string[] way)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day1, Language = "en" });
        Enter();
        Sight.Follow(way);
        // The entries pop up one after another.
        Frames(30);
        Assert.NoFaults(Legibility.Faults());
        foreach (var label in World.All<Label>())
            label.Size = 10;
        Assert.Contains(Legibility.Faults(), fault => fault.StartsWith("too small") && fault.Contains($"/{Current}/"));
        // With an empty way the main window is in front and its shrunken labels are reported;
        // behind another window they must not be.
        Assert.Equal(way.Length == 0, Legibility.Faults().Exists(fault => fault.Contains($"/{MainWindow}/")));
    }

    [Fact]
    public void Both_clocks_follow_the_frames_and_a_skipped_day_is_a_new_one()
    {
        using var game = new PlayedGame(GameData.Setup);
        Enter();
        Session.VelkSignToday(1, null, null);
        Frames(30 * 20);
        game.Pass(TimeSpan.FromMinutes(5));
        // The client's idea of the server's time may trail by up to 1.5 seconds, but must not run
        // ahead.
        Assert.InRange(game.Time.GetUtcNow().ToUnixTimeMilliseconds() - Session.VelkServerTime, 0, 1500);
        int before = Session.signCache.signInitResp!.signRewards[1].signStatus;
        game.Skip(TimeSpan.FromDays(1));
        Assert.Equal((0, 1), (before, Session.signCache.signInitResp!.signRewards[1].signStatus));
    }
}
