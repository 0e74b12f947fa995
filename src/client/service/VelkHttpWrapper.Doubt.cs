using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The line was dead, and the game went on without an answer. Before it asks for anything else, it asks what became of that: the
// server tells, or will never do it, however late it arrives. So at most one request is ever in doubt.
public sealed partial class VelkHttpWrapper
{
    private const string Question = "settle";
    private const double SecondsBetweenQuestions = 5;

    /// <param name="Content">Whoever asks for the same again wants the same.</param>
    private sealed record Doubt(string Request, byte[] Content, int Number, bool WasWaitedFor)
    {
        public bool WasDone { get; set; }

        /// <summary>The record of the first answer. Without one it has not been done, and never will be.</summary>
        public byte[]? Reply { get; set; }

        /// <summary>Shows what came of it, once all that it changed has been loaded.</summary>
        public Action Tell { get; set; } = static () => { };
    }

    private Doubt? inDoubt;

    /// <summary>What the player presses now would have to wait.</summary>
    public bool IsInDoubt => inDoubt != null;

    private double settlesAt;

    /// <summary>How often the player has gone on over a dead line.</summary>
    private int timesPutOff;

    /// <summary>Settled, and the player does not know it yet.</summary>
    private readonly List<Doubt> untold = [];

    /// <summary>Requests that wait for their turn. They go before whatever is loaded by itself.</summary>
    private int waiting;

    /// <summary>A fight must not be lost, and nobody is in the game before it has come whole.</summary>
    private bool CanWait => isEnteredGame && LevelBehaviour.instance is not { IsLeveling: true };

    /// <param name="isWaitedFor">By a player who wants something else.</param>
    private void Settle(bool isWaitedFor)
    {
        var doubt = inDoubt!;
        int asked = session;
        (inFlight, asking) = (Question, default);
        HttpBehaviour.instance.Request<ServerAccept, VelkObjPackage<byte[]>>(
            Question,
            new(),
            (error, answer) =>
            {
                if (asked != session)
                    return;
                inFlight = null;
                settlesAt = Clock.Passed + SecondsBetweenQuestions;
                if (!HttpBehaviour.IsUnanswered(error))
                    End(doubt, error, answer);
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

    private void End(Doubt doubt, string? error, VelkObjPackage<byte[]>? answer)
    {
        inDoubt = null;
        asksAgainAt = 0;
        if (answer is { finishTask: true })
            taskCache.VelkAddTaskContents(answer.taskContents);
        doubt.Reply = answer?.obj;
        // An older server does not know the question. Then only the player's whole state can tell.
        doubt.WasDone = doubt.Reply != null || error == $"{HttpBehaviour.ExceptionConst.InvalidURL}";
        if (doubt.WasDone)
            MarkStale();
        else if (doubt.WasWaitedFor)
            // What he only looked at has never come.
            UIController.instance.tranverseEachWindow(static window =>
            {
                if (!window.ClosesOnReload)
                    window.TellReloaded();
                window.TellDealings();
            });
        var given = doubt.WasDone && answer != null ? answer.given : [];
        if (!doubt.WasWaitedFor && given.Count == 0)
            return;
        var owned = GetAllWuJiangNames();
        doubt.Tell = () =>
        {
            if (given.Count > 0)
            {
                // In the city a general's words would lie over it.
                if (HUDTextManager.instance.IsAlive())
                    HUDTextManager.instance.VelkClearText();
                VelkReceivedItemView.ShowReceivedItemView(UIController.instance.uiManager!.Object, null, given, owned, null);
            }
            else if (error == null)
                Hint(Local(doubt.WasDone ? "networking_done" : "networking_undone"));
        };
        untold.Add(doubt);
    }

    /// <summary>What the player has asked for in the same words, and does not know yet what became of it.</summary>
    private Doubt? Earlier<T>(string url, T request) =>
        untold
            .Append(inDoubt)
            .FirstOrDefault(doubt =>
                doubt is { WasWaitedFor: true }
                && doubt.Request == url
                && doubt.Content.SequenceEqual(HttpBehaviour.Encode(request))
            );
}
