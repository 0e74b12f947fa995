using Banners.Client;
using Banners.Engine;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// Goes to some sights and presses whatever can be pressed there, and whatever that brings up, once each. He stops at the windows
/// of other sights: they have their own tour.
/// </summary>
/// <param name="game">Must show its warnings.</param>
/// <param name="startsOver">See <see cref="Walker.StartsOver"/>.</param>
internal sealed class Tourist(PlayedGame game, bool startsOver = true)
{
    /// <summary>A control, by the presses that lead to it from a sight; the last one is its own.</summary>
    /// <param name="Window">In which he has seen it: the bars belong to many.</param>
    private sealed record Stop(Sight Sight, string[] Presses, string Window = "")
    {
        public string Control => Presses[^1];

        public override string ToString() => string.Join(" > ", [Sight.Name, .. Presses.Select(Path.GetFileName)]);
    }

    private readonly Interruptions interruptions = new(game);
    private readonly Walker walker = new(game) { StartsOver = startsOver };
    private readonly HashSet<string> avoided = [.. Habits.OfAllAreas().SelectMany(area => area.Avoided)];
    private readonly HashSet<string> known = [];
    private readonly Stack<Stop> ahead = [];
    private HashSet<string> foreign = [];
    private readonly Receipts receipts = new(game);

    /// <summary>Kinds of requests whose replies have been looked after, with the windows in which they came.</summary>
    private readonly HashSet<(string Window, string Request)> heard = [];
    private int sent;

    /// <summary>The client has been told something new since its caches were last looked at.</summary>
    private bool isUnchecked;

    /// <summary>Null on a good day.</summary>
    public Troubles? Troubles { get; init; }

    /// <summary>Errors, unserved requests, missing texts and pictures, idle buttons and dead ends, each with the way to it.</summary>
    public List<string> Faults { get; } = [];

    /// <summary>Every window that the game has opened for him.</summary>
    public HashSet<string> Reached { get; } = [];

    public int Pressed { get; private set; }

    /// <summary>Windows that have their screen and to which none of the sights leads.</summary>
    public static List<string> NeverReached(IEnumerable<Sight> sights) =>
        [
            .. Assets
                .Names(".xml")
                .Where(name => name.StartsWith("ui_win_", StringComparison.Ordinal) && UIController.ScreenClass(name) != null)
                .Except(sights.Select(sight => sight.Window)),
        ];

    public void Tour(IReadOnlyList<Sight> sights)
    {
        foreign = [.. Habits.AllSights().Select(sight => sight.Window).Except(sights.Select(sight => sight.Window))];
        foreach (var sight in sights)
            Try(sight.Name, () => See(sight));
        while (ahead.TryPop(out var stop))
            Try($"{stop}", () => Press(stop));
        Faults.AddRange(receipts.Close());
        Try("the way home", walker.GoHome);
    }

    private void See(Sight sight)
    {
        game.ShownByForce.Clear();
        walker.Visit(sight);
        if (!sight.Shortcut && game.ShownByForce.Contains(sight.Window))
            Faults.Add($"{sight.Name}: the way opens the window itself, and is not marked as a shortcut.");
        LookAround(new(sight, []));
        if (Troubles == null && sight is { Staged: false, Celebrates: false })
            Faults.AddRange(interruptions.Faults().Select(fault => $"{sight.Name}: {fault}"));
        if (sight.Staged)
            walker.ComeAgain();
        else
            walker.GoHome();
    }

    private void Press(Stop stop)
    {
        if (Reach(stop) is not { } control)
            return;
        VelkFloatView.instance?.VelkHide();
        foreach (var field in World.All<TextInput>().Where(field => field.Text == ""))
            field.Text = "tourist";
        bool isButton = control.Get<Button>() != null;
        var before = (game.Sent.Count, game.Pages.Count, Controls.Appearance());
        if (Troubles == null)
        {
            receipts.Begin($"{stop}");
            ClickOn(control);
            Faults.AddRange(receipts.End());
        }
        else if (!Troubles.Press(() => ClickOn(control)))
        {
            // From the beginning of its way: half of it may have happened.
            ahead.Push(stop with { Window = "" });
            return;
        }
        Pressed++;
        // A tab or a cell may be the chosen one already.
        if (isButton && before == (game.Sent.Count, game.Pages.Count, Controls.Appearance()))
            Faults.Add($"{stop}: the button does nothing.");
        LookAround(stop);
    }

    /// <summary>Null when the control is gone, as the last item of a bag is once it has been used.</summary>
    private SceneObject? Reach(Stop stop)
    {
        if (Current == stop.Window && InReach(stop.Control) is { } near)
            return near;
        walker.Visit(stop.Sight);
        foreach (string path in stop.Presses[..^1])
        {
            if (InReach(path) is not { } step)
                return null;
            ClickOn(step);
        }
        return InReach(stop.Control);
    }

    private static void ClickOn(SceneObject control)
    {
        Click(PlaceOf(control));
        Settle();
    }

    private static SceneObject? InReach(string path) => Controls.InReach().Find(control => control.Path == path)?.Object;

    private void LookAround(Stop here)
    {
        if (!game.ShownByForce.Contains(Current))
            Reached.Add(Current);
        Faults.AddRange(Legibility.MissingPictures().Where(known.Add).Select(fault => $"{here}: {fault}"));
        if (foreign.Contains(Current))
            return;
        if (!here.Sight.Staged)
            foreach (var control in Controls.InReach())
                if (!avoided.Contains($"{Current}/{control.Object.Name}") && known.Add(control.Path))
                    ahead.Push(here with { Presses = [.. here.Presses, control.Path], Window = Current });
        // First what the press has left: the new day would put it right.
        CheckCaches($"{here}");
        if (Troubles?.TurnDay() == true)
            CheckCaches($"{here} > midnight");
    }

    /// <summary>
    /// After a trouble, and on a good day after every kind of request in every window: as soon as the client believes that it knows.
    /// </summary>
    private void CheckCaches(string where)
    {
        if (Troubles != null)
            isUnchecked |= Troubles.HaveStruck();
        else
            for (; sent < game.Sent.Count; sent++)
                isUnchecked |= heard.Add((Current, game.Sent[sent]));
        // Some replies are taken in when the player has read what they tell.
        if (
            !isUnchecked
            || VelkAlertView.instance is { Exists: true, VelkOpened: true }
            || VelkHttpWrapper.instance is not { isEnteredGame: true, isInited: true }
        )
            return;
        isUnchecked = false;
        Faults.AddRange(Caches.Disagreements(game).Where(known.Add).Take(3).Select(fault => $"{where}: {fault}"));
    }

    private void Try(string where, Action step)
    {
        try
        {
            step();
            CheckCaches(where);
        }
        catch (WayGone) when (!startsOver) { }
        catch (PlayFault fault)
        {
            Faults.Add($"{where}: {fault.Message}");
            walker.ComeAgain();
        }
    }
}
