using Banners.Client;
using Banners.Messages;

namespace Banners.Game.Players;

/// <summary>Something to look at, and the way there from the main screen.</summary>
/// <param name="Name">The window; another state of it has a word behind a dot: "ui_win_package.sale".</param>
internal sealed record Sight(string Name, Action<PlayedGame> Way)
{
    /// <summary>The way is a row of controls to press.</summary>
    public Sight(string name, params string[] controls)
        : this(name, _ => Follow(controls)) { }

    /// <summary>No player could come here like this: the tourist looks, and presses nothing.</summary>
    public bool Staged { get; init; }

    /// <summary>He is told of a success, and the window takes it in when he has read that.</summary>
    public bool Celebrates { get; init; }

    /// <summary>The way begins at the plain main screen that a store's reviewers see.</summary>
    public bool InReview { get; init; }

    /// <summary>How orders are confirmed on this way.</summary>
    public PayRoute Pay { get; init; }

    /// <summary>The older chat screen stands in for the chat window.</summary>
    public bool OldChat { get; init; }

    /// <summary>Events open their windows by themselves on this way.</summary>
    public bool AnnouncesEvents { get; init; }

    /// <summary>A new role fights the opening battle on this way.</summary>
    public bool Prologue { get; init; }

    /// <summary>The way opens the window itself, where a player needs the game to do it. That does not count as reaching it.</summary>
    public bool Shortcut { get; init; }

    public string Window => Name.Split('.')[0];

    /// <summary>Presses one control after the other, and lets the game come to rest after each.</summary>
    public static void Follow(params string[] controls)
    {
        foreach (string control in controls)
        {
            PlayedGame.Settle();
            if (!PlayedGame.Shows(control))
                throw new WayGone($"{PlayedGame.Current} shows no {control}.");
            PlayedGame.Press(control);
        }
        PlayedGame.Settle();
    }

    /// <summary>The right or the left one of the game's dialog.</summary>
    public static OnClickWrapper AlertButton(bool yes) =>
        VelkAlertView.instance.Get<OnClickContainer>()!.onClickWrappers[yes ? 0 : 1];

    public static void Answer(bool yes)
    {
        if (!VelkAlertView.instance.VelkOpened)
            throw new WayGone($"{PlayedGame.Current} asks nothing.");
        PlayedGame.Click(PlayedGame.PlaceOf(AlertButton(yes).Object));
        PlayedGame.Settle();
    }

    /// <summary>Starts the game morning after morning until that window greets him.</summary>
    public static void WaitForGreeting(PlayedGame game, string window)
    {
        for (int day = 0; day < 14; day++)
        {
            game.Time.Add(TimeSpan.FromDays(1));
            game.Open();
            PlayedGame.Enter();
            PlayedGame.Settle();
            if (PlayedGame.Current == window)
                return;
        }
        throw new WayGone($"{window} never opens by itself.");
    }

    /// <summary>Lets days go by until the main screen has the first control.</summary>
    public static void WaitFor(PlayedGame game, params string[] controls)
    {
        for (int day = 0; day < 14 && !PlayedGame.Shows(controls[0]); day++)
            NextDay(game);
        Follow(controls);
    }

    /// <summary>Comes back to the main screen a day later, and closes what greets him there.</summary>
    public static void NextDay(PlayedGame game)
    {
        game.Skip(TimeSpan.FromDays(1));
        PlayedGame.Settle();
        while (PlayedGame.Current != PlayedGame.MainWindow)
            Follow("CloseBtn");
    }
}

/// <summary>
/// What one area teaches the steady player and the tourist. Each area has one such class in the folder "areas", named like it;
/// nothing else needs to know of it.
/// </summary>
internal abstract class Habits
{
    protected static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>"campaign" for CampaignHabits.</summary>
    public string Area => GetType().Name[..^nameof(Habits).Length].ToLowerInvariant();

    /// <summary>Its windows, in the states that are worth a picture. Each way must work for every account.</summary>
    public virtual IEnumerable<Sight> Sights => [];

    /// <summary>Controls that the tourist leaves alone, as "window/control".</summary>
    public virtual IEnumerable<string> Avoided => [];

    /// <summary>Takes what is free and waits for him. When he comes, and before he leaves.</summary>
    public virtual void Claim(SteadyPlayer player) { }

    /// <summary>Spends what he has on getting stronger. Between the fights, so it asks for nothing unless there is something to do.</summary>
    public virtual void Raise(SteadyPlayer player) { }

    /// <summary>One fight or sweep; false when there is none for now. The areas take turns until his time is up.</summary>
    public virtual bool Fight(SteadyPlayer player) => false;

    public static List<Sight> AllSights() => [.. OfAllAreas().SelectMany(area => area.Sights)];

    /// <summary>A new one of each area.</summary>
    public static List<Habits> OfAllAreas() =>
        [
            .. typeof(Habits)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(Habits)))
                .OrderBy(type => type.Name, StringComparer.Ordinal)
                .Select(type => (Habits)Activator.CreateInstance(type)!),
        ];
}
