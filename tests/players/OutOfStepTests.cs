using Banners.Client;
using Banners.Server;
using Banners.Tests.Modes;
using Xunit.Abstractions;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Players;

/// <summary>
/// Most features open at a level and after a stage, and who plays steadily reaches both together. Not so who spends his stamina
/// on sweeps, or who wins everything early.
/// </summary>
public sealed class OutOfStepTests(ITestOutputHelper output) : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>Level, and stages won.</summary>
    public static TheoryData<int, int> Lords =>
        new()
        {
            { 14, 12 },
            { 40, 12 },
            { 9, 40 },
        };

    /// <summary>Rows that no window asks about, since the server says when there is something to see.</summary>
    private static readonly string[] untold =
    [
        .. "comrade firsttopup gifted goals lifecard limitboss loyalty meal melons monthcard packs waiting welcome".Split(' '),
        "wiseslot2",
        "wiseslot3",
    ];

    public void Dispose() => game.Dispose();

    private void Become(int level, int won) =>
        game.Arrange(c =>
        {
            c.Player.Level = level;
            c.Give(Goods.Parse("wujiang_zhaoyun, wujiang_zhangfei, wujiang_sunshangxiang"));
            c.Player.Generals.ForEach(general => general.Level = level);
            c.Player.Campaign.Stages.Clear();
            foreach (var stage in c.Rules.Stages.Normal.Take(won))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
        });

    [Fact]
    public void Client_and_server_agree_on_what_is_open_and_the_reason_is_true()
    {
        Enter();
        foreach (var (level, won) in ((int, int)[])[(1, 0), (14, 12), (9, 40), (22, 24), (24, 23), (27, 40), (39, 5), (60, 41)])
        {
            Become(level, won);
            var open = game.OnServer(c => c.Rules.Features.Except(untold).ToDictionary(key => key, c.IsUnlocked));
            var gates = typeof(Features)
                .GetProperties()
                .ToDictionary(feature => feature.Name.ToLowerInvariant(), feature => (FeatureGate)feature.GetValue(null)!);
            Assert.Equal(open.Keys.Order(), gates.Keys.Order());
            Assert.Equal(
                [],
                game.OnServer(c => c.Rules.Features.Where(name => c.IsUnlocked(name) != Features.Of(name)?.IsOpen).ToList())
            );
            Assert.Equal([], open.Where(row => gates[row.Key].IsOpen != row.Value).Select(row => $"{row.Key} at {level}/{won}"));
            foreach (var gate in gates.Values.Where(gate => !gate.IsOpen))
                Assert.Contains(
                    won < gate.Stage ? VelkCheckStatusHelper.VelkLevelTitle(gate.Stage) : $"{gate.Level}",
                    gate.Demand
                );
            // Nobody is judged by skills that he can't learn yet.
            var judged = Session.VelkGetWuJiangDetail("wujiang_zhaoyun")!.fightGrades.Select(grade => grade.type);
            Assert.Equal(Features.Skills.IsOpen, judged.Contains(4));
        }
    }

    /// <summary>He fights, claims and grows wherever the client says that he may. A refusal fails him.</summary>
    [Theory]
    [MemberData(nameof(Lords))]
    public void What_looks_open_is_served(int level, int won)
    {
        Enter();
        Become(level, won);
        game.Open();
        new SteadyPlayer(game).PlayDay();
    }

    [Theory]
    [MemberData(nameof(Lords))]
    public void Every_way_ends_where_it_says_or_tells_why_not(int level, int won)
    {
        Enter();
        Become(level, won);
        var walker = new Walker(game) { StartsOver = false };
        var watch = System.Diagnostics.Stopwatch.StartNew();
        List<string> faults = [],
            closed = [],
            helped = [];
        // The ways to an oath begin with a request of their own.
        var areas = Habits.OfAllAreas().Where(area => area is not (LoginHabits or BondHabits));
        foreach (var sight in areas.SelectMany(area => area.Sights).Where(IsPlain))
        {
            try
            {
                walker.Visit(sight);
            }
            // Some look for what a lord of his level lacks.
            catch (Exception gone) when (gone is WayGone or InvalidOperationException)
            {
                closed.Add(sight.Name);
            }
            catch (PlayFault fault)
            {
                faults.Add($"{sight.Name}: {fault.Message}");
            }
            // Some ways help him to what they need.
            if (game.OnServer(c => (c.Player.Level, c.StagesWon())) != (level, won))
            {
                helped.Add(sight.Name);
                Become(level, won);
                // As after a new login: what was shown once stays.
                ButtonList.Clear();
                UIController.instance.ResetMain(Restart.StartWindow, true, null);
                Settle();
                UIController.instance.ResetMain(MainWindow, false, null);
                Settle();
                game.Warnings.Clear();
                continue;
            }
            foreach (var (text, press) in game.Warnings.ToList())
            {
                faults.Add($"{sight.Name}: {text}");
                press?.Invoke();
            }
            game.Warnings.Clear();
        }
        output.WriteLine(
            $"{watch.Elapsed.TotalSeconds:0} s; closed: {string.Join(' ', closed)}; helped: {string.Join(' ', helped)}"
        );
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static bool IsPlain(Sight sight) =>
            sight is { Staged: false, InReview: false, Shortcut: false, OldChat: false, AnnouncesEvents: false, Prologue: false }
            && sight.Pay == default;
    }

    [Theory]
    [InlineData("ui_win_liezhuan")]
    [InlineData("ui_win_pve")]
    public void A_fight_that_the_server_refuses_leads_back_to_its_mode_with_the_reason(string mode)
    {
        Veteran.Enter(game);
        if (mode == "ui_win_liezhuan")
        {
            UIController.instance.ChangeWindow(null, liezhuanVelkUIManager.With("wujiang_zhangfei", 1), true, null);
            Until(() => Current == "ui_win_liezhuanxiaoguandetail");
            Settle();
            game.OnServer(c => c.Player.Level = 1);
            Press("TiaoZhan");
        }
        else
        {
            CampaignHabits.ToFront();
            (pveVelkUIManager.currentDaGuan, pveVelkUIManager.currentXiaoGuan) = (4, 1);
            game.OnServer(c => c.Player.Level = 1);
            ((pveVelkUIManager)UIController.instance.uiManager!).VelkDoStartFightClick([
                Session.BattleFormation.wuJiangs,
                new List<string>(),
            ]);
        }
        Assert.Equal(VelkLocalizationWrapper.getLocalStr("929"), game.Answer());
        Settle();
        // A reward may greet him there.
        Assert.Contains(mode, UIController.instance.Windows.Select(window => window.windowName).Append(Current));
        // Nothing is left of the fight: he walks on.
        new Walker(game) { StartsOver = false }.GoHome();
    }
}
