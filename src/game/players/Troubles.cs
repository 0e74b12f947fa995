using Banners.Client;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// What befalls the tourist on a bad day. Every kind of request loses its reply, every other one until the game gives up and asks him;
/// in every window the day turns once, and the server is restarted once under something that he presses. He answers what the game
/// asks, as a patient player would.
/// </summary>
internal sealed class Troubles
{
    private readonly PlayedGame game;
    private readonly HashSet<string> lost = [],
        restartedIn = [],
        restartMetIn = [],
        turnedIn = [];

    /// <summary>The window in which he is pressing something.</summary>
    private string? pressingIn;

    /// <summary>The request that the game will send again, and how often that will be in vain.</summary>
    private string? unanswered;
    private int lostToo;
    private bool isRestarted,
        hasFailed,
        hasStruck;

    public Troubles(PlayedGame game)
    {
        this.game = game;
        game.Line = Send;
        game.AfterFrame += AnswerIfAsked;
    }

    // Each is counted when the client has been seen to meet it.
    public int RepliesLost { get; private set; }
    public int Restarts => restartMetIn.Count;
    public int DaysTurned { get; private set; }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    /// <summary>False when a trouble has spoilt it, so that he has not seen what it does.</summary>
    public bool Press(Action press)
    {
        pressingIn = Current;
        try
        {
            press();
            return !hasFailed;
        }
        finally
        {
            pressingIn = null;
            isRestarted = hasFailed = false;
        }
    }

    /// <summary>He looks at the window until midnight has passed. False when he has done that here before.</summary>
    public bool TurnDay()
    {
        if (!Session.isEnteredGame || !turnedIn.Add(Current))
            return false;
        bool isDue = Session.isInited;
        int asked = game.Sent.Count;
        game.Pass(TimeSpan.FromMilliseconds(game.OnServer(c => c.UntilMidnight)) + TimeSpan.FromSeconds(3));
        Settle();
        hasStruck = true;
        if (game.Sent.Skip(asked).Contains("syncMainInfo"))
            DaysTurned++;
        // A client that doubts what it holds, as in a fight, asks when the main screen needs it.
        else if (isDue)
            throw new PlayFault($"The new day is not noticed in {Current}.");
        return true;
    }

    /// <summary>Whether there was one since this was last asked.</summary>
    public bool HaveStruck()
    {
        bool struck = hasStruck;
        hasStruck = false;
        return struck;
    }

    private AbstractWWWAdapter? Send(string name, bool isRepeat, Func<AbstractWWWAdapter?> send)
    {
        if (isRepeat && name == unanswered)
        {
            if (lostToo-- > 0)
                return SendAndLose(send);
            unanswered = null;
            if (isRestarted)
                restartMetIn.Add(pressingIn!);
            else
                RepliesLost++;
        }
        // Nobody waits for the answer to a farewell.
        if (isRestarted || isRepeat || unanswered != null || name == "leaveGame" || VelkAlertView.instance.VelkOpened)
            return send();
        isRestarted = pressingIn != null && restartedIn.Add(pressingIn);
        if (!isRestarted && !lost.Add(name))
            return send();
        unanswered = name;
        // Who has not chosen his zone yet begins anew.
        hasFailed |= isRestarted && !Session.isEnteredGame;
        hasStruck = true;
        if (isRestarted)
            return SendInVain(send);
        bool willBeAsked = Session.isRequiring && HttpBehaviour.instance.CanRepeat(name);
        lostToo = willBeAsked && lost.Count % 2 == 0 ? HttpBehaviour.Sendings - 1 : 0;
        return SendAndLose(send);
    }

    private static LostReply? SendAndLose(Func<AbstractWWWAdapter?> send) => send() is { } reply ? new(reply) : null;

    private AbstractWWWAdapter? SendInVain(Func<AbstractWWWAdapter?> send)
    {
        game.StopServer();
        var failure = send();
        game.StartServer();
        return failure;
    }

    private void AnswerIfAsked()
    {
        if (unanswered == null && !hasFailed || !VelkAlertView.instance.VelkOpened)
            return;
        Sight.AlertButton(yes: true).OnClick();
    }

    /// <summary>The server has done what was asked; the client never learns of it.</summary>
    /// <param name="reply">Null if the server has not heard of it either.</param>
    internal sealed class LostReply(AbstractWWWAdapter? reply) : AbstractWWWAdapter
    {
        public override bool isDone => reply?.isDone != false;
        public override float progress => 0;
        public override byte[] bytes => [];
        public override string? error => "connection reset";

        public override void Dispose() => reply?.Dispose();
    }
}
