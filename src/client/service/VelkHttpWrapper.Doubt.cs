using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The line was dead, and the game went on without an answer. Before it asks for anything else, it asks what became of that: the
// server tells, or will never do it, however late it arrives. So at most one request is ever in doubt.
public sealed partial class VelkHttpWrapper
{
    private const string Question = "settle";
    private const double SecondsBetweenQuestions = 5;

    private sealed record Doubt(string Request, int Number, bool WasWaitedFor)
    {
        public bool WasDone { get; set; }
    }

    private Doubt? inDoubt;

    /// <summary>What the player presses now would have to wait.</summary>
    public bool IsInDoubt => inDoubt != null;

    private double settlesAt;

    /// <summary>How often the player has gone on over a dead line.</summary>
    private int timesPutOff;

    /// <summary>Tells what a settled request has done, once all that it changed has been loaded.</summary>
    private Action? tellOutcome;

    /// <summary>A fight must not be lost, and nobody is in the game before it has come whole.</summary>
    private bool CanWait => isEnteredGame && LevelBehaviour.instance is not { IsLeveling: true };

    /// <param name="isWaitedFor">By a player who wants something else.</param>
    private void Settle(bool isWaitedFor)
    {
        var doubt = inDoubt!;
        int asked = session;
        (inFlight, asking) = (Question, default);
        HttpBehaviour.instance.Request<ServerAccept, Settlement>(
            Question,
            new(),
            (error, outcome) =>
            {
                if (asked != session)
                    return;
                inFlight = null;
                settlesAt = Clock.Passed + SecondsBetweenQuestions;
                if (!HttpBehaviour.IsUnanswered(error))
                    End(doubt, error, outcome);
            },
            er: true,
            dr: true,
            showLoading: isWaitedFor,
            retry: isWaitedFor,
            includeOther: true,
            onPutOff: CanWait
                ? () =>
                {
                    if (asked != session)
                        return;
                    inFlight = null;
                    timesPutOff++;
                }
                : null,
            doubt.Number
        );
    }

    private void End(Doubt doubt, string? error, Settlement? outcome)
    {
        inDoubt = null;
        asksAgainAt = 0;
        // An older server does not know the question. Then only the player's whole state can tell.
        doubt.WasDone = error != null || outcome!.reply != null;
        if (!doubt.WasDone)
        {
            // What he only looked at has never come.
            if (doubt.WasWaitedFor)
                UIController.instance.tranverseEachWindow(static window => window.TellDealings());
            return;
        }
        MarkStale();
        var owned = GetAllWuJiangNames();
        tellOutcome += () =>
        {
            if (outcome is { given.Count: > 0 })
                VelkReceivedItemView.ShowReceivedItemView(
                    UIController.instance.uiManager!.Object,
                    null,
                    outcome.given,
                    owned,
                    null
                );
            else if (outcome != null && doubt.WasWaitedFor)
                Hint(Local("networking_done"));
        };
    }
}
