using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// Goes to the sights of an area and presses whatever can be pressed there, and whatever that brings up, once each. He stops at
/// the windows of other areas: they have their own tour.
/// </summary>
internal sealed class Tourist
{
    /// <summary>A control, by the presses that lead to it from a sight; the last one is its own.</summary>
    private sealed record Stop(Sight Sight, string[] Presses)
    {
        public string Control => Presses[^1];

        public override string ToString() => string.Join(" > ", [Sight.Name, .. Presses.Select(Path.GetFileName)]);
    }

    private readonly PlayedGame game;
    private readonly Walker walker;
    private readonly HashSet<string> avoided = [.. Habits.OfAllAreas().SelectMany(area => area.Avoided)];
    private readonly HashSet<string> known = [];
    private readonly Stack<Stop> ahead = [];
    private HashSet<string> foreign = [];

    /// <param name="game">Must show its warnings.</param>
    public Tourist(PlayedGame game)
    {
        this.game = game;
        walker = new(game);
    }

    /// <summary>Errors, unserved requests, missing texts and pictures, idle buttons and dead ends, each with the way to it.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>Every window that he has seen.</summary>
    public HashSet<string> Reached { get; } = [];

    public int Pressed { get; private set; }

    /// <summary>Windows that have their screen and are not among those given, of one area or of all.</summary>
    public static List<string> NeverReached(IEnumerable<string> reached, string? area = null) =>
        [
            .. Assets
                .Names(".xml")
                .Where(name => name.StartsWith("ui_win_", StringComparison.Ordinal) && UIController.ScreenClass(name) != null)
                .Where(name => area == null || new FileInfo(Assets.Find(name, ".xml")!).Directory!.Parent!.Name == area)
                .Except(reached),
        ];

    public void Tour(Habits area)
    {
        var sights = area.Sights.ToList();
        foreign =
        [
            .. Habits.OfAllAreas().SelectMany(other => other.Sights).Select(s => s.Window).Except(sights.Select(s => s.Window)),
        ];
        foreach (var sight in sights)
            Try(
                sight.Name,
                () =>
                {
                    walker.Visit(sight);
                    LookAround(new(sight, []));
                    if (sight.Staged)
                        walker.ComeAgain();
                    else
                        walker.GoHome();
                }
            );
        while (ahead.TryPop(out var stop))
            Try($"{stop}", () => Press(stop));
        Try("the way home", walker.GoHome);
    }

    private void Press(Stop stop)
    {
        if (Reach(stop) is not { } control)
            return;
        VelkFloatView.instance?.VelkHide();
        foreach (var field in World.All<TextInput>().Where(field => field.Text == ""))
            field.Text = "tourist";
        bool isButton = control.Get<Button>() != null;
        var before = (game.Sent.Count, Controls.Appearance());
        Click(PlaceOf(control));
        Settle();
        Pressed++;
        // A tab or a cell may be the chosen one already.
        if (isButton && before == (game.Sent.Count, Controls.Appearance()))
            Faults.Add($"{stop}: the button does nothing.");
        LookAround(stop);
    }

    /// <summary>Null when the control is gone, as the last item of a bag is once it has been used.</summary>
    private SceneObject? Reach(Stop stop)
    {
        if (InReach(stop.Control) is { } near)
            return near;
        walker.Visit(stop.Sight);
        foreach (string path in stop.Presses[..^1])
        {
            if (InReach(path) is not { } step)
                return null;
            Click(PlaceOf(step));
            Settle();
        }
        return InReach(stop.Control);
    }

    private static SceneObject? InReach(string path) => Controls.InReach().Find(control => control.Path == path)?.Object;

    private void LookAround(Stop here)
    {
        Reached.Add(Current);
        Faults.AddRange(Legibility.MissingPictures().Where(known.Add).Select(fault => $"{here}: {fault}"));
        if (here.Sight.Staged || foreign.Contains(Current))
            return;
        foreach (var control in Controls.InReach())
            if (!avoided.Contains($"{Current}/{control.Object.Name}") && known.Add(control.Path))
                ahead.Push(here with { Presses = [.. here.Presses, control.Path] });
    }

    private void Try(string where, Action step)
    {
        try
        {
            step();
        }
        catch (PlayFault fault)
        {
            Faults.Add($"{where}: {fault.Message}");
            walker.ComeAgain();
        }
    }
}
