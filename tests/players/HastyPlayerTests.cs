using Banners.Client;
using Banners.Engine;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;
using Control = Banners.Game.Players.Control;

namespace Banners.Tests.Players;

/// <summary>
/// He presses whatever he sees, often twice, often the next thing before the first has answered, while hours and days go by.
/// Any refusal, warning or dead end is a fault, and so is anything that the second half of a double click takes from him.
/// </summary>
public sealed class HastyPlayerTests
{
    private const int Presses = 1500;

    private readonly List<string> trail = [];
    private readonly Dictionary<string, int> pressed = [];
    private readonly List<string> losses = [];
    private Dictionary<string, long> goods = [];

    [Theory]
    [InlineData("day1", 1)]
    [InlineData("day30", 2)]
    public void Nothing_pressed_in_haste_goes_wrong(string save, int seed)
    {
        var dice = new Random(seed);
        using var game = new PlayedGame(
            GameData.Setup with
            {
                Save = Save.Named(save),
                Language = "en",
                ShowsWarnings = true,
                AnnouncesEvents = true,
                Seed = seed,
            }
        );
        Enter();
        game.Server.Realm.Kept += Book;
        try
        {
            for (int i = 0; i < Presses; i++)
                GoOn(game, dice);
        }
        catch (PlayFault fault)
        {
            throw new PlayFault($"{fault.Message}\nHe came by {string.Join(", ", trail.TakeLast(15))}");
        }
    }

    private void GoOn(PlayedGame game, Random dice)
    {
        if (Fights)
        {
            Frames(300);
            return;
        }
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
            case < 35:
                PressOne(dice);
                Frames(dice.Next(1, 12));
                PressOne(dice);
                break;
            default:
                PressOne(dice);
                break;
        }
        if (!Fights)
            Settle();
    }

    /// <summary>Until it is decided: in an end window, and in a show of skills, he presses on.</summary>
    private static bool Fights =>
        Current is "ui_win_BattleTemp"
        || VelkBattleLoading.instance is { VelkisShowing: true }
        || LevelBehaviour.instance is { IsGaming: true } && Current != "ui_win_showskill";

    /// <summary>Rather what he has seldom pressed. He never leaves for the start screen.</summary>
    private void PressOne(Random dice)
    {
        List<Control> choice = [];
        Until(
            () => (choice = Controls.InReach().FindAll(control => control.Object.Name != "UserBtn")).Count > 0,
            "something can be pressed"
        );
        var next = choice.MinBy(control => (pressed.GetValueOrDefault(NameOf(control)) + 1) * dice.NextDouble())!;
        pressed[NameOf(next)] = pressed.GetValueOrDefault(NameOf(next)) + 1;
        trail.Add(NameOf(next));
        var at = PlaceOf(next.Object);
        bool isForRows = next.Object.Get<HitArea>()!.IsQuick;
        Click(at);
        if (isForRows || Fights || dice.Next(2) == 0)
            return;
        Frames(dice.Next(7));
        losses.Clear();
        Click(at);
        if (losses.Count > 0)
            throw new PlayFault($"The second half of a double click cost him something: {string.Join(", ", losses)}");
    }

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
