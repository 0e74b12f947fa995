using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// Plays an hour a day through the client's own requests and never tops up. What he does, the areas teach him as
/// <see cref="Habits"/>. He asks only for what he may have: a warning fails him.
/// </summary>
internal sealed class SteadyPlayer
{
    /// <summary>Hours after his morning, and for how many minutes.</summary>
    private static readonly (double Hours, int Minutes)[] visits = [(0, 15), (4.5, 15), (12, 30)];

    /// <summary>Finding a control and pressing it.</summary>
    private static readonly TimeSpan pressing = TimeSpan.FromSeconds(2);

    private readonly PlayedGame game;
    private readonly List<Habits> habits = Habits.OfAllAreas();
    private DateTimeOffset morning;
    private string fightsIn = "";

    /// <param name="game">At its start screen.</param>
    public SteadyPlayer(PlayedGame game)
    {
        this.game = game;
        morning = game.Time.GetUtcNow();
        Enter();
        Settle();
        // He needs no screens, and on this one no story or guide gets in his way.
        UIController.instance.ResetMain(Restart.StartWindow, true, null);
        Settle();
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private DateTimeOffset Now => game.Time.GetUtcNow();

    /// <summary>For what he does once a day.</summary>
    public DateOnly Today => DateOnly.FromDateTime(morning.Date);

    /// <summary>How long he has been in the game on his latest day.</summary>
    public TimeSpan Played { get; private set; }

    /// <summary>The battles of that day.</summary>
    public List<DecidedFight> Fights { get; } = [];

    public void PlayDay()
    {
        Played = TimeSpan.Zero;
        Fights.Clear();
        foreach (var (hours, minutes) in visits)
        {
            var comes = morning.AddHours(hours);
            game.Skip(comes > Now ? comes - Now : TimeSpan.Zero);
            var came = Now;
            Visit(came.AddMinutes(minutes));
            Played += Now - came;
        }
        morning = morning.AddDays(1);
    }

    /// <summary>Calls a request of the client and waits until its reply is in the model.</summary>
    public void Do(Action request)
    {
        request();
        Until(() => !Session.isRequiring, "the reply comes");
        if (game.Warnings is [var warning, ..])
            throw new PlayFault($"The steady player's \"{game.Sent[^1]}\" was refused: {warning.Text}");
        game.Pass(pressing);
    }

    /// <summary>The same, for a request that calls back with something.</summary>
    public T Ask<T>(Action<Action<T>> request)
    {
        List<T> answers = [];
        Do(() => request(answers.Add));
        Until(() => answers.Count > 0, "the request calls back");
        return answers[0];
    }

    /// <summary>Starts a battle, lets power decide it, and waits as long as it would take. The caller reports its end.</summary>
    public Outcome Battle<TRequest>(string name, TRequest request)
        where TRequest : class
    {
        var (error, level) = Ask<(string?, LevelInfo?)>(answer =>
            HttpBehaviour.instance.Request<TRequest, LevelInfo>(
                name,
                request,
                (e, reply) => answer((e, reply)),
                er: true,
                dr: true,
                showLoading: false,
                retry: false,
                includeOther: false
            )
        );
        return Watch(level ?? throw new PlayFault($"The steady player's \"{name}\" was refused: {error}"));
    }

    /// <summary>The same for a level that he has been sent already.</summary>
    public Outcome Watch(LevelInfo level)
    {
        var outcome = Outcome.ByPower(level);
        Fights.Add(new(fightsIn, Session.VelkPlayerInfo.Level, Server.Wire.Encode(level)));
        game.Pass(TimeSpan.FromSeconds(outcome.Seconds));
        return outcome;
    }

    private void Visit(DateTimeOffset leaves)
    {
        Claim();
        bool fought = true;
        while (fought && Now < leaves)
        {
            Raise();
            fought = false;
            foreach (var area in habits)
            {
                fightsIn = area.Area;
                fought |= area.Fight(this);
            }
        }
        Claim();
        Raise();
    }

    private void Claim() => habits.ForEach(area => area.Claim(this));

    private void Raise() => habits.ForEach(area => area.Raise(this));
}
