using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Messages;
using Banners.Server;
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
            c.Player.Level = 40;
            c.Give(
                Goods.Parse("money_gold*9000, item_xiaohao_saodangling*50, item_xiaohao_xiaolaba*9, item_xiaohao_huanqian1*3")
            );
        });
        game.Kept += (name, _) => done.Add(name);
        game.Line = (name, isRepeat, send) =>
        {
            if (name != request)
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

    [Theory]
    [InlineData(true, "tries again", 1)]
    [InlineData(false, "tries again", 1)]
    [InlineData(true, "does something else", 1)]
    [InlineData(false, "does something else", 0)]
    public void Over_a_dead_line_he_can_close_the_window_and_pays_only_for_what_he_wants(bool arrives, string then, int purchases)
    {
        using var game = Begin("BuyPower");
        line = _ => (true, arrives);
        done.Clear();
        Sight.Follow("addtili");
        Press("BuyBtn");
        PutOff();
        Press("CloseBtn");
        Until(static () => Current == MainWindow);
        line = static _ => default;
        if (then == "tries again")
            Sight.Follow("addtili", "BuyBtn", "CloseBtn");
        else
            Sight.Follow("Mail", "Close");
        Assert.Equal(purchases, done.Count(static name => name == "BuyPower"));
        Until(static () => VelkHttpWrapper.instance.isInited);
        Assert.NoFaults(Caches.Disagreements(game));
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
        game.Answer();
        Until(static () => Current == "ui_win_pve");
        line = static _ => default;
        Assert.Equal(stamina, game.OnServer(static c => c.Count(Purse.Stamina)));
        new Walker(game).GoHome();
        stage.Way(game);
        Onlooker.Come();
        Press("TiaoZhan");
        Until(static () => LevelBehaviour.instance.IsGaming);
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
