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
    private const int FramesOfMinute = 60 * 30;

    private readonly List<string> done = [];

    /// <summary>Whether it loses this sending, and whether the server hears of it before.</summary>
    private Func<bool, (bool IsLost, bool Arrives)> line = static _ => default;

    private static VelkPlayerInfo Player => VelkHttpWrapper.instance.playerInfo;

    private PlayedGame Begin(string request)
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        game.Arrange(static c =>
        {
            // No sweep raises him: what a new level changes is only loaded once he has closed the sweep.
            (c.Player.Level, c.Player.Exp) = (40, 0);
            c.Give(
                Goods.Parse("money_gold*9000, item_xiaohao_saodangling*50, item_xiaohao_xiaolaba*9, item_xiaohao_huanqian1*3")
            );
        });
        game.Kept += (name, _) => done.Add(name);
        game.Line = (name, isRepeat, send) =>
        {
            if (name != request && name != "settle")
                return send();
            var (isLost, arrives) = line(isRepeat);
            return isLost ? new Troubles.LostReply(arrives ? send() : null) : send();
        };
        return game;
    }

    private static void PutOff()
    {
        Until(static () => VelkAlertView.instance.VelkOpened);
        // A question takes no answer at once.
        Frames(20);
        Sight.Answer(yes: false);
    }

    [Theory]
    [InlineData("ui_win_buypower", "BuyBtn", "BuyPower")]
    [InlineData("ui_win_limitwujiang", "LimitWuJiangTenBtn", "StartLimitWuJiang")]
    [InlineData("ui_win_saodang", "SaoDang10", "PVESaoDang")]
    [InlineData("ui_win_changename", "ConfirmNickName", "changeNickName")]
    [InlineData("ui_win_store.trinkets", "SellBtn", "sellItems")]
    public void What_he_presses_is_done_once(string sight, string control, string request)
    {
        foreach (bool arrives in (bool[])[true, false])
        {
            using var game = Begin(request);
            Habits.AllSights().Find(known => known.Name == sight)!.Way(game);
            Settle();
            line = isRepeat => (!isRepeat, arrives);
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

    /// <summary>What becomes of the request that he has put off.</summary>
    public enum Fate
    {
        Done,
        Lost,
        Late,
    }

    [Theory]
    [InlineData(Fate.Done, "presses again", 1)]
    [InlineData(Fate.Lost, "presses again", 1)]
    [InlineData(Fate.Late, "presses again", 1)]
    [InlineData(Fate.Done, "presses again before he has seen it", 1)]
    [InlineData(Fate.Done, "looks on", 1)]
    [InlineData(Fate.Lost, "looks on", 0)]
    [InlineData(Fate.Late, "looks on", 0)]
    public void What_he_has_put_off_is_settled_before_anything_else(Fate fate, string then, int purchases)
    {
        foreach (bool restarts in (bool[])[false, true])
        {
            using var game = Begin("BuyPower");
            Func<AbstractWWWAdapter?>? late = null;
            bool hidesState = false;
            var usual = game.Line;
            game.Line = (name, isRepeat, send) =>
            {
                late ??= name == "BuyPower" ? send : null;
                return hidesState && name == "syncMainInfo" ? new Troubles.LostReply(null) : usual(name, isRepeat, send);
            };
            line = _ => (true, fate == Fate.Done);
            done.Clear();
            Sight.Follow("addtili");
            Press("BuyBtn");
            PutOff();
            Restart();
            line = static _ => default;
            if (then == "presses again before he has seen it")
            {
                hidesState = true;
                PutOff();
                hidesState = false;
            }
            if (then == "looks on")
                Frames(10 * 30);
            else
                Press("BuyBtn");
            Settle();
            Restart();
            if (fate == Fate.Late)
                late!();
            Frames(30);
            var outcome = (
                Purchases: done.Count(static name => name == "BuyPower"),
                Gold: game.OnServer(static c => c.Count(Purse.Gold)),
                Told: VelkReceivedItemView.IsShown
            );
            Assert.Equal((purchases, Player.gold, fate == Fate.Done && then == "looks on"), outcome);
            Assert.NoFaults(game.Warnings);
            Assert.NoFaults(Caches.Disagreements(game));

            void Restart()
            {
                if (!restarts)
                    return;
                game.StopServer();
                game.StartServer();
            }
        }
    }

    [Fact]
    public void Escape_answers_every_question_over_a_dead_line()
    {
        using var game = Begin("BuyPower");
        line = static _ => (true, false);
        Sight.Follow("addtili");
        // The second press asks what became of the first.
        for (int press = 0; press < 2; press++)
        {
            Press("BuyBtn");
            Until(static () => VelkAlertView.instance.VelkOpened);
            Frames(20);
            Strike(Key.Escape);
            Frames(5);
            Assert.False(VelkAlertView.instance.VelkOpened, $"Question {press + 1} still stands.");
        }
    }

    [Fact]
    public void What_came_of_it_is_told_when_a_new_general_has_had_his_entrance()
    {
        using var game = Begin("BuyPower");
        line = static _ => (true, true);
        Sight.Follow("addtili");
        Press("BuyBtn");
        PutOff();
        line = static _ => default;
        Show(ShowWujiangVelkUIManager.With([new("wujiang_dianwei", 3, isNew: true)]));
        Frames(10 * 30);
        Assert.Equal((ShowWujiangVelkUIManager.WindowName, false), (Current, VelkReceivedItemView.IsShown));
        Press("Background");
        Until(static () => VelkReceivedItemView.IsShown);
    }

    [Theory]
    [InlineData("LimitWuJiangTenBtn", 1)]
    [InlineData("LimitWuJiangBtn", 2)]
    public void Only_the_very_same_press_is_answered_by_the_one_before(string then, int draws)
    {
        using var game = Begin("StartLimitWuJiang");
        Habits.AllSights().Find(static known => known.Name == "ui_win_limitwujiang")!.Way(game);
        Settle();
        line = static _ => (true, true);
        done.Clear();
        Press("LimitWuJiangTenBtn");
        PutOff();
        line = static _ => default;
        Press(then);
        Settle();
        Assert.Equal(
            (draws, game.OnServer(static c => c.Count(Purse.Gold))),
            (done.Count(static name => name == "StartLimitWuJiang"), Player.gold)
        );
        Assert.NoFaults(Caches.Disagreements(game));
    }

    [Fact]
    public void An_older_server_that_cannot_tell_is_not_asked_to_do_it_again()
    {
        using var game = Begin("BuyPower");
        line = static _ => (true, true);
        done.Clear();
        Sight.Follow("addtili");
        Press("BuyBtn");
        PutOff();
        game.Line = (name, _, send) =>
        {
            if (name != "settle")
                return send();
            var unknown = new ServiceStage.Exchange(name, []);
            unknown.Refuse(HttpBehaviour.ExceptionConst.InvalidURL);
            return unknown;
        };
        Frames(10 * 30);
        Settle();
        Assert.Equal(
            (1, game.OnServer(static c => c.Count(Purse.Gold))),
            (done.Count(static name => name == "BuyPower"), Player.gold)
        );
        Press("BuyBtn");
        Settle();
        Assert.Equal(2, done.Count(static name => name == "BuyPower"));
    }

    [Fact]
    public void Over_a_dead_line_every_way_out_of_the_city_leads_back_with_one_question_at_most()
    {
        using var game = new PlayedGame(GameData.Setup with { Save = Save.Day30, Language = "en" });
        Enter();
        Settle();
        bool isDead = false;
        game.Line = (_, _, send) => isDead ? new Troubles.LostReply(null) : send();
        var faults = new List<string>();
        foreach (string entry in Controls.InReach().Select(static control => control.Object.Name).Distinct().ToArray())
        {
            // Another one may have folded it away.
            if (!Shows(entry))
                continue;
            isDead = true;
            Press(entry);
            int asked = 0;
            for (int frame = 0; frame < 200 || Current != MainWindow && frame < 1000; frame++)
            {
                if (VelkAlertView.instance.VelkOpened)
                {
                    PutOff();
                    asked++;
                }
                else if (frame >= 200 && frame % 50 == 0)
                    Strike(Key.Escape);
                Frames(1);
            }
            isDead = false;
            if (Current != MainWindow || asked > 1)
                faults.Add($"{entry}: in {Current} after {asked} questions.");
            Settle();
            var city = UIController.instance.uiManager as mainVelkUIManager;
            if (city?.showWuJiangs.Values.All(static general => general.IsAlive() && general.Active) == false)
                faults.Add($"{entry}: nobody stands in the city any more.");
        }
        Assert.NoFaults(faults);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_fight_that_cannot_begin_leads_back_to_the_map_and_costs_nothing(bool arrives)
    {
        using var game = Begin("PVEBattle");
        var stage = Habits.AllSights().Find(static known => known.Name == "ui_win_pvexiaoguandetail")!;
        stage.Way(game);
        long stamina = game.OnServer(static c => c.Count(Purse.Stamina));
        line = _ => (true, arrives);
        Press("TiaoZhan");
        PutOff();
        Until(static () => Current == "ui_win_pve");
        Assert.NoFaults(game.Warnings);
        line = static _ => default;
        Assert.Equal(stamina, game.OnServer(static c => c.Count(Purse.Stamina)));
        new Walker(game).GoHome();
        stage.Way(game);
        Onlooker.Come();
        Press("TiaoZhan");
        Until(static () => LevelBehaviour.instance.IsGaming);
    }

    [Fact]
    public void Where_not_even_the_screen_of_a_fight_that_cannot_begin_comes_back_the_city_does()
    {
        using var game = Begin("");
        Sight.Follow("pvpLadder", "Opponent", "Card1", "TiaoZhan");
        bool isDead = true;
        game.Line = (_, _, send) => isDead ? new Troubles.LostReply(null) : send();
        Press("FightBtn");
        for (int frame = 0; Current != MainWindow && frame < 3000; frame++)
            if (frame % 50 == 49 && VelkAlertView.instance.VelkOpened)
                Click(PlaceOf(Sight.AlertButton(yes: false).Object));
            else
                Frames(1);
        Assert.Equal(MainWindow, Current);
        isDead = false;
        Settle();
        Sight.Follow("pvpLadder");
    }

    [Fact]
    public void Whoever_tries_another_name_first_sees_that_he_has_the_last_one()
    {
        using var game = Begin("changeNickName");
        Habits.AllSights().Find(static known => known.Name == "ui_win_changename")!.Way(game);
        line = static _ => (true, true);
        Fill(0, "Firstname");
        Press("ConfirmNickName");
        PutOff();
        line = static _ => default;
        Fill(0, "Othername");
        int gold = Player.gold;
        Press("ConfirmNickName");
        Settle();
        Assert.Equal(("Firstname", gold), (Player.nickName, Player.gold));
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
        Frames(20 * FramesOfMinute);
        line = static _ => default;
        game.Answer();
        Until(static () => !VelkHttpWrapper.instance.VelkIsAnonLogin);
    }
}
