/*
 * Sends a tourist through the sights of the game, pressing what he finds, and fails on the faults
 * he gathers. The theories split the sights by area or by start option, and pass them to Tour,
 * which also checks the windows said to have no opener. A bare battle is pressed through directly,
 * without a tourist. The remaining tests turn on the detectors themselves: they first spoil a
 * window, a payment, a list or a cache, and then demand that the matching fault is reported.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;
using Xunit.Abstractions;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

public sealed class TouristTests(ITestOutputHelper output)
{
    private static Setup Setup => GameData.Setup with { Save = Save.Day30, ShowsWarnings = true, Language = "en" };

    /// <summary>
    /// Window names with the reason why no way leads to them. The list is held to the truth from
    /// both sides: a tour fails when it reaches one of these, and the test of openers fails when
    /// one of them turns out to have a way.
    /// </summary>
    private static readonly Dictionary<string, string> withoutOpener = new()
    {
        ["ui_win_choosefirst"] = "a new role is given its first general",
        ["ui_win_playerlevelupunlock"] = "the level-up window names what has opened",
        ["ui_win_choosePayWay"] = "ui_win_PayWay offers the ways",
        ["ui_win_legiondec"] = "the motto is written in the legion's settings",
        ["ui_win_ChooseLegionFlag"] = "the flag is chosen in the legion's settings",
        ["ui_win_donate"] = "donations are a tab of the legion's hall",
        ["ui_win_legiontech"] = "techs are a tab of the legion's hall",
    };

    private static readonly string[] topUps =
    [
        "ui_win_pay",
        "ui_win_dayPayLittle",
        "ui_win_monthcardgift",
        "ui_win_lifetimecardgift",
        "ui_win_buygift",
    ];

    /// <summary>The whole suite tours in several processes: with TOUR=2/3 this one takes every third row from the second on.</summary>
    private static TheoryData<string> Share(IEnumerable<string> rows)
    {
        // With 2/3 the rows at places 1, 4, 7 and so on are kept, since their remainder by 3 is 1.
        // Unset, it is 1/1, and as the remainder by 1 is 0 for each place, all rows stay.
        int[] tour = [.. (Environment.GetEnvironmentVariable("TOUR") ?? "1/1").Split('/').Select(int.Parse)];
        return [.. rows.Where((_, place) => place % tour[1] == tour[0] - 1)];
    }

    private static IEnumerable<string> AreaNames =>
        Habits.OfAllAreas().Where(area => area.Sights.Any()).Select(area => area.Area);

    public static TheoryData<string> Areas => Share(AreaNames);

    /// <summary>Backwards, so that no process has the longest tour twice.</summary>
    public static TheoryData<string> AreasAgain => Share(AreaNames.Reverse());

    /// <summary>The usual route, the review and the older chat are among the sights of their areas.</summary>
    public static TheoryData<string> StartOptions =>
        Share([.. Enum.GetValues<PayRoute>()[1..].Select(route => $"--pay {route}"), "--zone-day 1", "--zone-day 200"]);

    public static TheoryData<string> BareLevels => [.. BareBattle.Levels];

    /// <summary>
    /// Single throws when two areas share a name, so names must stay unique for the rows to be
    /// usable.
    /// </summary>
    private static List<Sight> SightsOf(string area) => [.. Habits.OfAllAreas().Single(habits => habits.Area == area).Sights];

    [Theory]
    [MemberData(nameof(Areas))]
    public void Whatever_he_presses_works(string area)
    {
        using var game = new PlayedGame(Setup);
        Tour(new(game), SightsOf(area));
    }

    [Theory]
    [MemberData(nameof(AreasAgain))]
    public void Whatever_he_presses_works_in_Chinese_in_a_tall_window_and_in_trouble(string area)
    {
        using var game = new PlayedGame(Setup with { Language = Languages.Chinese, Width = 960, Height = 1080 });
        var troubles = new Troubles(game);
        var sights = SightsOf(area);
        Tour(new(game) { Troubles = troubles }, sights);
        output.WriteLine($"{troubles.RepliesLost} replies lost, {troubles.Restarts} restarts, {troubles.DaysTurned} days");
        // Guards against an empty success: a tour in which no reply was lost and no day turned
        // would prove nothing about trouble. Restarts may be missing only where all the sights are
        // staged.
        Assert.True(troubles.RepliesLost > 0 && troubles.DaysTurned > 0);
        Assert.True(troubles.Restarts > 0 || sights.TrueForAll(sight => sight.Staged));
    }

    [Theory]
    [MemberData(nameof(StartOptions))]
    public void Whatever_he_presses_works_where_an_option_changes_it(string option)
    {
        var options = Options.Read(option.Split(' '), out _)!;
        using var game = new PlayedGame(Setup with { Pay = options.Pay, ZoneDay = options.ZoneDay });
        // An option is toured only where it shows: a zone day in three windows, the shop route in
        // one, another route in all the top-up windows. Sights made for the chosen route join them
        // below.
        string[] changed =
            options.ZoneDay != null ? [MainWindow, "ui_win_jianianhua", "ui_win_huodongguide"]
            : options.Pay == PayRoute.Shop ? ["ui_win_pay"]
            : topUps;
        var sights = Habits
            .AllSights()
            .Where(sight => changed.Contains(sight.Name) || sight.Pay == options.Pay && sight.Pay != default);
        // Each sight takes on the route of this run, also those that were written for none.
        Tour(new(game), [.. sights.Select(sight => sight with { Pay = options.Pay })]);
        if (options.ZoneDay is { } day)
            Assert.InRange(game.OnServer(c => c.ZoneDay()), day, day + 14);
        else
            Assert.Equal(options.Pay.PayType(), GenSDKHelper.instance.PayType);
    }

    /// <summary>The option --battle has neither server nor windows.</summary>
    [Theory]
    [MemberData(nameof(BareLevels))]
    public void The_buttons_of_a_bare_battle_work(string level)
    {
        using var data = new GameData();
        World.Reset();
        using var faults = new FaultWatch();
        BareBattle.Play(level, level == BareBattle.Levels[0] ? Languages.Chinese : "en");
        int pressedInFight = 0;
        for (int second = 0; second < 60; second++)
        {
            // The filter is lazy, so it asks just before each press whether the control still
            // lives; an earlier press in the same round may have destroyed it.
            foreach (var control in Controls.InReach().Where(control => control.Object.IsAlive()))
            {
                // Counted before the click, because the click may end the fight.
                pressedInFight += LevelBehaviour.instance.IsGaming ? 1 : 0;
                Click(PlaceOf(control.Object));
            }
            Frames(30);
            Assert.NoFaults(Legibility.MissingPictures());
        }
        faults.Check();
        // Presses on menus alone would not show that the fight's own buttons work.
        Assert.NotEqual(0, pressedInFight);
    }

    [Fact]
    public void Every_window_with_an_opener_is_a_sight_to_which_he_comes_as_a_player_would()
    {
        using var game = new PlayedGame(GameData.Setup);
        // Shortcuts are left out, so a window that only a shortcut leads to counts as unreached.
        var unreached = Tourist.NeverReached(Habits.AllSights().Where(sight => !sight.Shortcut));
        // The launcher has nothing to show: he passes through it on the way to every fight.
        Assert.NoFaults(unreached.Except([.. withoutOpener.Keys, "ui_win_BattleTemp"]));
        // The other direction: an entry whose window has since gained a way must be removed from
        // the list.
        Assert.NoFaults(withoutOpener.Keys.Except(unreached));
    }

    private void Tour(Tourist tourist, List<Sight> sights)
    {
        // The count of presses is written before the assertion, so a failed tour shows it as well.
        tourist.Tour(sights);
        output.WriteLine($"{tourist.Pressed} controls");
        var faults = tourist.Faults.Concat(
            tourist.Reached.Intersect(withoutOpener.Keys).Select(name => $"{name} has an opener.")
        );
        Assert.True(!faults.Any(), string.Join('\n', faults));
    }

    /// <summary>The player's card, after somebody has spoilt it.</summary>
    private static Sight Spoilt(Action spoil) =>
        new(
            "ui_win_updatebug",
            _ =>
            {
                // The way must be walked first, since the spoiling works on the window that is
                // then in front.
                Sight.Follow("nickname", "BugBtn");
                spoil();
            }
        );

    [Theory]
    [InlineData("does nothing")]
    [InlineData("no way out")]
    public void He_notices_a_spoilt_window(string fault)
    {
        using var game = new PlayedGame(Setup);
        var tourist = new Tourist(game);
        tourist.Tour([
            Spoilt(() =>
            {
                Settle();
                // For "no way out" each button is renamed. For "does nothing" those that take
                // Escape keep their names, so that he can still leave and the dead buttons are
                // what remains to be noticed.
                foreach (var button in UIController.instance.uiManager!.Object.GetBelow<Button>())
                    if (fault == "no way out" || !button.TakesEscape)
                        button.Object.Name = "Unheard";
                // A click beside the window is also made to do nothing, or it could remain as a
                // way out.
                VelkShadow.instance.BindBackgroundClickAction(_ => { });
            }),
        ]);
        Assert.Contains(tourist.Faults, found => found.Contains(fault));
    }

    [Fact]
    public void He_notices_what_is_paid_without_a_word_and_what_is_told_and_not_paid()
    {
        using var game = new PlayedGame(Setup);
        Enter();
        Settle();
        // An odd amount is easy to recognise in the fault's text below.
        long letter = game.OnServer(c => c.Post(new("", "", ""), new Goods(Purse.Silver, 76543))).id;
        var receipts = new Receipts(game);
        receipts.Begin("a claim");
        // Claimed by a bare request with no callbacks, so the silver arrives and no window tells
        // of it. Single also demands that nothing else is reported.
        VelkHttpWrapper.instance.VelkclickMailAttachement(true, letter, null, null);
        Settle();
        Assert.Contains("money_silver*76543", Assert.Single(receipts.Close()));

        // The reverse case: gold is shown as taken, though nothing was asked of the server.
        receipts.Begin("a boast");
        new Takings(Front).Show(Purse.Gold, 765);
        Settle();
        Assert.Contains("money_gold*765", Assert.Single(receipts.Close()));
    }

    [Fact]
    public void He_notices_news_that_take_him_back_to_the_top_of_a_list()
    {
        using var game = new PlayedGame(Setup);
        Enter();
        Sight.Follow("Package");
        // The undisturbed list must pass first; otherwise the fault found below could have been
        // there all along.
        Assert.NoFaults(new Interruptions(game).Faults());
        int polls = 0;
        // Each request still goes through to send. Only the second loadTime poll after this point
        // throws the lists back to their top, since the count moves on for that name alone.
        game.Line = (name, _, send) =>
        {
            // The first one comes before he is busy.
            if (name == "loadTime" && ++polls == 2)
                Front.GetBelow<ScrollView>(inactive: false).ForEach(view => view.ResetPosition());
            return send();
        };
        Assert.Contains(new Interruptions(game).Faults(), fault => fault.StartsWith("news"));
    }

    [Fact]
    public void He_notices_what_the_client_was_never_told()
    {
        using var game = new PlayedGame(Setup);
        Enter();
        Assert.NoFaults(Caches.Disagreements(game));
        // Lowered on the server behind the client's back, so the client's copy is now one level
        // too high.
        game.OnServer(c => c.Player.Generals[0].Skills[0].Level--);
        Assert.Contains(Caches.Disagreements(game), found => found.StartsWith("generals."));
    }

    [Fact]
    public void Modes_without_a_team_of_their_own_follow_the_battle_formation()
    {
        using var game = new PlayedGame(Setup with { Save = Save.Day1 });
        Enter();
        var session = VelkHttpWrapper.instance;
        // The first general is dropped from the battle formation. The caches agree afterwards only
        // if the client has carried the change to whatever else the server derives from it.
        session.VelkChangeFormation([.. session.BattleFormation.wuJiangs.Skip(1)], null, null);
        Settle();
        Assert.NoFaults(Caches.Disagreements(game));
    }
}
