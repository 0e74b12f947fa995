/*
 * Loses replies on purpose and checks that the server still does each deed once and that the
 * client ends up showing the truth. Every sending passes through game.Line, which gets the
 * request's name, whether it is a repeat, and the function that really sends it. A hook can let
 * the server do the work and drop its reply, keep the request from the server, or hold the
 * function back and call it later. Begin installs a hook for one request name that asks the line
 * field what to do, so a test can change the line while the game runs; tests with other needs set
 * game.Line themselves.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Service;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

/// <summary>A line that loses what is sent over it: whatever the player does is done once, paid once and shown once.</summary>
public sealed class LostReplyTests
{
    /// <summary>
    /// The game counts 30 frames to a second, so a minute is 1800.
    /// </summary>
    private const int FramesOfMinute = 60 * 30;

    /// <summary>
    /// Names of the requests that game.Kept has reported, in order. It is cleared where only what
    /// follows shall count, and Play also puts its own mark "over" into it.
    /// </summary>
    private readonly List<string> done = [];

    /// <summary>Whether it loses this sending, and whether the server hears of it before.</summary>
    private Func<bool, (bool IsLost, bool Arrives)> line = static _ => default;

    private static VelkPlayerInfo Player => VelkHttpWrapper.instance.playerInfo;

    /// <summary>
    /// Enters a game whose line can lose only the given request. The caller disposes of it.
    /// </summary>
    private PlayedGame Begin(string request)
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        game.Arrange(static c =>
        {
            // No sweep raises him: what a new level changes is only loaded once he has closed the sweep.
            (c.Player.Level, c.Player.Exp) = (40, 0);
            // Stocked up so that the presses in the tests are not refused for want of gold or
            // goods.
            c.Give(
                Goods.Parse("money_gold*9000, item_xiaohao_saodangling*50, item_xiaohao_xiaolaba*9, item_xiaohao_huanqian1*3")
            );
        });
        game.Kept += (name, _) => done.Add(name);
        game.Line = (name, isRepeat, send) =>
        {
            if (name != request)
                return send();
            // Asked at each sending. (true, true) lets the server do the work and loses its reply,
            // (true, false) keeps the request from the server, and without IsLost the second value
            // does not matter.
            var (isLost, arrives) = line(isRepeat);
            return isLost ? new Troubles.LostReply(arrives ? send() : null) : send();
        };
        return game;
    }

    [Theory]
    [InlineData("ui_win_buypower", "BuyBtn", "BuyPower")]
    [InlineData("ui_win_limitwujiang", "LimitWuJiangTenBtn", "StartLimitWuJiang")]
    [InlineData("ui_win_saodang", "SaoDang10", "PVESaoDang")]
    [InlineData("ui_win_changename", "ConfirmNickName", "changeNickName")]
    [InlineData("ui_win_store.trinkets", "SellBtn", "sellItems")]
    public void What_he_presses_is_done_once(string sight, string control, string request)
    {
        // In the first round the server has already done the deed when the repeat comes, and must
        // not do it again. In the second the repeat is the first it hears of it.
        foreach (bool arrives in (bool[])[true, false])
        {
            using var game = Begin(request);
            Habits.AllSights().Find(known => known.Name == sight)!.Way(game);
            Settle();
            // Set only once the window is open, so that nothing is lost on the way there. The
            // first sending is lost and the repeat gets through.
            line = isRepeat => (!isRepeat, arrives);
            // Begin has been recording since the start; only what the press brings about shall be
            // counted.
            done.Clear();
            var receipts = new Receipts(game);
            receipts.Begin(control);
            Press(control);
            Settle();
            Assert.Equal(1, done.Count(name => name == request));
            Assert.NoFaults(receipts.Close());
            Assert.NoFaults(game.Warnings);
            Assert.NoFaults(Caches.Disagreements(game));
        }
    }

    /// <summary>What the server does of it while the line is dead, and whether it is started again in that time.</summary>
    private static readonly (bool Arrives, bool Restarts)[] deadMinutes =
    [
        (true, false),
        (false, false),
        (true, true),
        (false, true),
    ];

    /// <summary>
    /// The last two rows press the same button and differ in which request finds the line dead: the
    /// one that begins the fight or the one that ends it.
    /// </summary>
    [Theory]
    [InlineData("ui_win_limitwujiang", "LimitWuJiangTenBtn", "StartLimitWuJiang")]
    [InlineData("ui_win_createLegion", "createlegion", "CreateLegion")]
    [InlineData("ui_win_wujiangdetail.talents", "RefreshBtn", "refreshHorseTalent")]
    [InlineData("ui_win_pvexiaoguandetail", "TiaoZhan", "PVEBattle")]
    [InlineData("ui_win_pvexiaoguandetail", "TiaoZhan", "PVEBattleEnd")]
    public void After_a_dead_minute_all_is_as_over_a_good_line(string sight, string control, string request)
    {
        var expected = Play(null);
        // The minute heads both lists, so that a failure shows which of the four it was.
        foreach (var minute in deadMinutes)
            Assert.Equal([$"{minute}", .. expected], [$"{minute}", .. Play(minute)]);

        // Plays the deed in a game of its own and returns what the player then sees: window,
        // purse, goods and texts. Null means a good line, and its result is the model for the
        // others.
        List<string> Play((bool Arrives, bool Restarts)? minute)
        {
            using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30, Language = "en" });
            Enter();
            Habits.AllSights().Find(known => known.Name == sight)!.Way(game);
            Settle();
            done.Clear();
            game.Kept += (name, _) => done.Add(name);
            bool isDead = false;
            Func<AbstractWWWAdapter?>? late = null;
            game.Line = (name, _, send) =>
            {
                // Keeps the first sending of the request, and only that one, to deliver it again
                // at the end.
                late ??= name == request ? send : null;
                // The line dies with the first sending of the request and then loses everything
                // else too, until Play revives it. Neither a standing warning nor a line that is
                // already "over" lets it die again.
                isDead |= name == request && minute != null && game.Warnings.Count == 0 && !done.Contains("over");
                return isDead ? new Troubles.LostReply(minute!.Value.Arrives ? send() : null) : send();
            };
            // The prefix covers both PVEBattle and PVEBattleEnd.
            if (request.StartsWith("PVEBattle", StringComparison.Ordinal))
                Onlooker.Come();
            if (request == "CreateLegion")
                Fill(0, "Vanguard");
            Press(control);
            if (request == "CreateLegion")
            {
                // Founding a legion asks first; the frames let the question open before its button
                // is looked up.
                Frames(20);
                Click(PlaceOf(Sight.AlertButton(yes: true).Object));
            }
            if (minute != null)
            {
                // The warning means that the game has given up repeating by itself. The line then
                // stays dead for another minute.
                Until(() => game.Warnings.Count > 0);
                Frames(FramesOfMinute);
                if (minute.Value.Restarts)
                {
                    // The repeat now meets a server that has been started anew and still has to
                    // know whether the deed was done.
                    game.StopServer();
                    game.StartServer();
                }
                // The line is revived and "over" noted before the answer, because the answer sends
                // the request again, and without the mark that sending would kill the line once
                // more.
                isDead = false;
                done.Add("over");
                game.Answer();
            }
            if (request == "PVEBattle")
                Until(static () => LevelBehaviour.instance.IsGaming);
            else if (request == "PVEBattleEnd")
                Until(static () => Current.Contains("battleend"));
            Settle();
            // The first sending has only been held up, and arrives when all is over.
            if (minute is { Restarts: true })
            {
                // Restarted a second time, so that the late sending too meets a server that was
                // not running when the deed was done.
                game.StopServer();
                game.StartServer();
            }
            // Nobody waits for this reply. The deed has been done by now, so the server must
            // recognise the old sending, and the count below stays at 1.
            if (minute != null)
                late!();
            // What he has won comes up piece by piece.
            Frames(300);
            Assert.NoFaults(game.Warnings);
            Assert.NoFaults(Caches.Disagreements(game));
            var goods = VelkHttpWrapper.instance.wuJCache.packageItems.Select(static stack => $"{stack.itemId} {stack.count}");
            // Neither the repeat nor the late sending may add a second entry.
            Assert.Equal(1, done.Count(name => name == request));
            return [Current, $"{Player.gold} {Player.silver}", .. goods, .. FrontTexts];
        }
    }

    [Fact]
    public void Where_not_even_the_screen_of_a_refused_fight_comes_back_the_city_does()
    {
        using var game = Begin("");
        Sight.Follow("pvpLadder", "Opponent", "Card1", "TiaoZhan");
        var usual = game.Line;
        // Refuses every request but syncMainInfo, so that neither the fight nor the screen he came
        // from can load and only the city is left.
        game.Line = (name, _, send) =>
        {
            var refused = new ServiceStage.Exchange(name, []);
            refused.Refuse(HttpBehaviour.ExceptionConst.DiskFull);
            return name == "syncMainInfo" ? send() : refused;
        };
        Press("FightBtn");
        // Counted by hand because warnings have to be answered while waiting. After 3000 frames
        // the assert names the window he is stuck in.
        for (int frame = 0; Current != MainWindow && frame < 3000; frame++)
        {
            Frames(1);
            if (game.Warnings.Count > 0)
                game.Answer();
        }
        Assert.Equal(MainWindow, Current);
        game.Line = usual;
        Settle();
        game.Warnings.Clear();
        // Over the restored line the ladder must open again, which shows that the city he landed
        // in can be used.
        Sight.Follow("pvpLadder");
    }

    [Theory]
    [InlineData("a new general", true)]
    [InlineData("a new general", false)]
    [InlineData("a gift", true)]
    [InlineData("a gift", false)]
    [InlineData("another question", true)]
    public void The_question_stands_over_whatever_else_there_is_and_Enter_presses_it(string other, bool wasThere)
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en", ShowsWarnings = true });
        Enter();
        Settle();
        // The other window opens either before the question or after it; the question has to be on
        // top both ways.
        if (wasThere)
            Open();
        bool isDead = true,
            isAnswered = false;
        game.Line = (name, _, send) => isDead && name == "loadTime" ? new Troubles.LostReply(null) : send();
        VelkHttpWrapper.instance.VelkLoadTime(() => isAnswered = true);
        Until(static () => Asks("Cannot reach the server"));
        if (!wasThere)
            Open();
        Frames(60);
        // Being shown is not enough: nothing may lie over the button.
        Assert.True(CanTouch(Sight.AlertButton(yes: true).Object));
        // Revived before Enter, because pressing the button sends loadTime again and only its
        // reply sets isAnswered.
        isDead = false;
        Strike(Key.Enter);
        Until(() => isAnswered);
        // A question that was pushed aside must come back once this one is answered; in the other
        // cases there is none to come back.
        Assert.Equal(other == "another question", Asks("Really?"));

        void Open()
        {
            if (other == "a new general")
                Show(ShowWujiangVelkUIManager.With([new("wujiang_dianwei", 3, isNew: true)]));
            else if (other == "a gift")
                VelkReceivedItemView.ShowReceivedItemView(Front, null, [new() { itemName = "money_gold", count = 5 }], [], null);
            else
                VelkAlertView.instance.VelkShowAlertView("Really?", "", "No", null, "Yes", null, is3DFX: false, forced: false);
            Frames(30);
        }

        static bool Asks(string title) =>
            VelkAlertView.instance.VelkOpened
            && VelkAlertView.instance.Object.GetBelow<Label>(inactive: false).Exists(l => l.Text == title);
    }

    [Fact]
    public void What_lost_news_may_have_changed_is_loaded_anew()
    {
        using var game = Begin("syncSysInfo");
        Settle();
        // From here on the server handles each syncSysInfo, but the client never gets the reply,
        // not even to a repeat.
        line = static _ => (true, true);
        game.OnServer(static c => c.Give(Goods.Parse("item_xiaohao_saodangling*5")));
        // The goods given above are news that gets lost. Within these three minutes the client has
        // to load them by some other request.
        Frames(FramesOfMinute * 3);
        Settle();
        Assert.NoFaults(Caches.Disagreements(game));
    }

    [Fact]
    public void What_the_city_asks_for_by_itself_may_get_lost_and_comes_later()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        LegionHabits.Found(game);
        game.Open();
        bool isDead = true;
        // Set between Open and Enter, so that it already catches what the city asks for at the
        // start.
        game.Line = (name, _, send) =>
            isDead && name is ("chatInitInfo" or "InitWiseSkill") ? new Troubles.LostReply(null) : send();
        Enter();
        Settle();
        Assert.False(VelkChatWindow.instance.HasBegun);
        // The stalls of his legion are there without the chat.
        Assert.Superset(new HashSet<string> { "jt", "jg" }, storeVelkUIManager.VelkGetTabKeys().ToHashSet());
        isDead = false;
        Frames(FramesOfMinute * 2);
        // The chat has begun by itself, and no warning has bothered the player meanwhile.
        Assert.Equal((true, 0), (VelkChatWindow.instance.HasBegun, game.Warnings.Count));
    }

    [Fact]
    public void A_level_whose_reply_was_lost_with_the_game_is_told_at_the_next_start()
    {
        using var game = Begin("");
        // Begin left him at level 40 with no experience, so this is just enough for level 41. It
        // happens on the server alone, and the client is opened anew before it can tell him.
        game.OnServer(static c => c.GainExp(c.Rules.Level(40).PlayerExp));
        game.Open();
        Enter();
        Until(static () => Current == "ui_win_playerlevelup");
        Assert.Contains("41", FrontTexts);
        Until(static () => Current == MainWindow);
        Settle();
        // Time in which the news could wrongly come up a second time.
        Frames(300);
        Assert.Equal((MainWindow, 0), (Current, game.Warnings.Count));
    }

    [Fact]
    public void A_question_can_wait_while_the_news_go_on()
    {
        using var game = Begin("newBindUser");
        Habits.AllSights().Find(static known => known.Name == "ui_win_bind")!.Way(game);
        line = static _ => (true, true);
        Fill(0, "liubei", "secret", "secret");
        Press("Bind");
        Until(() => game.Warnings.Count > 0);
        // Twenty minutes with the question unanswered. The hook only touches newBindUser, so all
        // other requests go on over a good line.
        Frames(20 * FramesOfMinute);
        // Changed before the answer, so that the repeat gets through. The server has already bound
        // the account at the first sending and still has to answer with success.
        line = static _ => default;
        game.Answer();
        Until(static () => !VelkHttpWrapper.instance.VelkIsAnonLogin);
    }
}
