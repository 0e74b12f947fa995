using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;
using Control = Banners.Game.Players.Control;

namespace Banners.Tests.Players;

/// <summary>
/// He presses whatever he sees, often twice, and mostly the next thing before the first has answered, while hours and days go by.
/// His fights are decided within seconds. Whatever leads to where nothing goes on is a fault, and so is anything that the second
/// half of a double click takes from him.
/// </summary>
public sealed class HastyPlayerTests
{
    private const int Presses = 2000,
        Second = 30,
        Minute = 60 * Second,
        // What takes longer waits for a worker thread.
        Hurried = 10 * Second;

    private readonly List<string> trail = [];
    private readonly Dictionary<string, int> pressed = [];
    private readonly List<string> losses = [];
    private Dictionary<string, long> goods = [];
    private PlayedGame game = null!;
    private Random dice = null!;

    /// <summary>Frames for which nothing could be pressed, and for which the loading screen has stood.</summary>
    private int covered,
        loading;

    /// <summary>So many replies still get lost, one after the other.</summary>
    private int lost;

    /// <summary>With SEEDS=20 he plays so many times on each account; otherwise a few of them stand for all.</summary>
    public static TheoryData<string, int> Runs
    {
        get
        {
            if (!int.TryParse(Environment.GetEnvironmentVariable("SEEDS"), out int seeds))
                return new()
                {
                    { "new", 1 },
                    { "day1", 3 },
                    { "day30", 2 },
                };
            TheoryData<string, int> runs = [];
            foreach (string save in (string[])["new", "day1", "day7", "day30"])
                for (int seed = 1; seed <= seeds; seed++)
                    runs.Add(save, seed);
            return runs;
        }
    }

    [Theory]
    [MemberData(nameof(Runs))]
    public void Nothing_pressed_in_haste_goes_wrong(string save, int seed)
    {
        dice = new(seed);
        // Every other newcomer.
        bool isGuided = save == "new" && seed % 2 == 1;
        using var played = game = new(
            GameData.Setup with
            {
                Save = Save.Named(save),
                Language = "en",
                ShowsWarnings = true,
                AnnouncesEvents = true,
                Guided = isGuided,
                Seed = seed,
            }
        );
        Enter();
        game.Server.Realm.Kept += Book;
        // Every third line is a bad one.
        game.Line = seed % 3 == 0 ? LoseSome : Delay;
        game.AfterFrame += MindLoading;
        try
        {
            for (int i = 0; i < Presses; i++)
                GoOn();
            lost = int.MinValue;
            EndFights();
            // A hint lets him go nowhere else.
            if (!isGuided)
                new Walker(game) { StartsOver = false }.GoHome();
        }
        catch (PlayFault fault)
        {
            throw new PlayFault($"{fault.Message}\nHe came by {string.Join(", ", trail.TakeLast(15))}");
        }
    }

    private void GoOn()
    {
        switch (dice.Next(100))
        {
            case < 8:
                trail.Add("Escape");
                Keyboard.Escape();
                break;
            case < 10:
                trail.Add("an hour");
                game.Pass(TimeSpan.FromHours(1));
                break;
            case < 11:
                trail.Add("a day");
                game.Pass(TimeSpan.FromDays(1));
                break;
            default:
                PressOne();
                break;
        }
        if (LevelBehaviour.instance is { IsGaming: true } level && dice.Next(4) == 0)
            Decide(level);
        // Windows that open by themselves come within two seconds.
        Frames(dice.Next(4) == 0 ? dice.Next(3 * Second) : dice.Next(Second / 3));
    }

    /// <summary>Nobody leaves a fight that he has begun, nor a series of them.</summary>
    private void EndFights()
    {
        // So long the winners of a round cheer at most.
        for (int calm = 0; calm < 10; calm++)
        {
            if (LevelBehaviour.instance is { IsGaming: true } level)
                Decide(level);
            if (LevelBehaviour.instance is { IsGaming: true } || VelkBattleLoading.instance is { VelkisShowing: true })
                calm = 0;
            Frames(Second);
        }
    }

    private void Decide(LevelBehaviour level)
    {
        var (losers, winners) = (Soldier.CampType.Black, Soldier.CampType.Red);
        if (dice.Next(3) == 0)
            (losers, winners) = (winners, losers);
        if (level.GetUs(winners) is not [var slayer, ..])
            return;
        trail.Add($"{losers} fall");
        foreach (var unit in level.GetUs(losers).ToList())
            unit.DecHp(unit.TotalLife * 2, default, slayer);
    }

    /// <summary>Often what leads to the next fight, else rather what he has seldom pressed. He never leaves for the start screen.</summary>
    private void PressOne()
    {
        var choice = Controls.InReach().FindAll(control => control.Object.Name != "UserBtn");
        if (dice.Next(3) == 0 && WayToFight is { } way && choice.Exists(control => control.Object == way))
            choice.RemoveAll(control => control.Object != way);
        if (choice.Count == 0)
        {
            Wait();
            return;
        }
        covered = 0;
        var next = choice.MinBy(control => (pressed.GetValueOrDefault(NameOf(control)) + 1) * dice.NextDouble())!;
        pressed[NameOf(next)] = pressed.GetValueOrDefault(NameOf(next)) + 1;
        trail.Add(NameOf(next));
        var at = PlaceOf(next.Object);
        bool isForRows = next.Object.Get<HitArea>()!.IsQuick;
        // What waits in a queue would be taken for the deed of the second half; and a window that still opens hears only that one.
        bool isAlone = !VelkHttpWrapper.instance.isRequiring && !UIController.instance.IsShowingWindow;
        Click(at);
        if (isForRows || LevelBehaviour.instance is { IsGaming: true } || dice.Next(2) == 0)
            return;
        Frames(dice.Next(7));
        losses.Clear();
        Click(at);
        if (isAlone && losses.Count > 0)
            throw new PlayFault($"The second half of a double click cost him something: {string.Join(", ", losses)}");
    }

    private static SceneObject? WayToFight =>
        Current switch
        {
            MainWindow => Find("Chuzheng"),
            "ui_win_pve" => Front.Get<pveVelkUIManager>()!.WayOn(),
            "ui_win_pvexiaoguandetail" => Find("TiaoZhan"),
            _ => null,
        };

    private void Wait()
    {
        const int Moment = 5;
        Frames(Moment);
        covered += Moment;
        if (covered > Minute)
            throw new PlayFault($"Nothing can be pressed in {Current} any more.");
        if (covered > Hurried)
            Thread.Sleep(Moment);
    }

    private void MindLoading()
    {
        loading = VelkBattleLoading.instance is { VelkisShowing: true } && !VelkAlertView.instance.VelkOpened ? loading + 1 : 0;
        if (loading > Minute)
            throw new PlayFault($"The loading screen stays, over {Current}.");
        if (loading > Hurried)
            Thread.Sleep(1);
    }

    private AbstractWWWAdapter? LoseSome(string name, bool isRepeat, Func<AbstractWWWAdapter?> send)
    {
        // Sometimes until the game gives up and asks him.
        if (lost == 0 && !isRepeat && dice.Next(60) == 0)
            lost = dice.Next(1, 2 * HttpBehaviour.Sendings);
        if (lost <= 0)
            return Delay(name, isRepeat, send);
        lost--;
        trail.Add($"{name} is lost");
        return send() is { } reply ? new Troubles.LostReply(reply) : null;
    }

    /// <summary>Most answers come within a few frames, and some after half a second.</summary>
    private AbstractWWWAdapter? Delay(string name, bool isRepeat, Func<AbstractWWWAdapter?> send) =>
        send() is { } reply ? new LateReply(reply, dice.Next(10) == 0 ? dice.Next(Second / 2) : dice.Next(4)) : null;

    private void Book(string request, Call c)
    {
        // A line of chat takes nothing.
        if (request == "")
            return;
        var now = c.Player.Goods;
        losses.AddRange(
            goods.Where(good => now.GetValueOrDefault(good.Key) < good.Value).Select(good => $"{request} {good.Key}")
        );
        goods = new(now);
    }

    private static string NameOf(Control control) => $"{Current}:{control.Object.Name}";
}
