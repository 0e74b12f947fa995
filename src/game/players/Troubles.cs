using Banners.Client;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

/// <summary>
/// What befalls the tourist on a bad day. Every kind of request loses its reply once; in every window the day turns once, and the
/// server is restarted once under something that he presses. He answers what the game then asks, as a patient player would.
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

    /// <summary>The request that the game will offer to send again.</summary>
    private string? unanswered;
    private bool isRestarted,
        hasFailed,
        hasStruck;

    public Troubles(PlayedGame game)
    {
        this.game = game;
        game.Line = Send;
        game.AfterFrame = AnswerIfAsked;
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
            unanswered = null;
            if (isRestarted)
                restartMetIn.Add(pressingIn!);
            else
                RepliesLost++;
        }
        if (isRestarted || isRepeat || VelkAlertView.instance.VelkOpened)
            return send();
        // The way to a sight cannot go on after a request that has failed for good.
        bool isRepeatable = Session.isRequiring && HttpBehaviour.instance.CanRepeat(name);
        if (!isRepeatable && pressingIn == null)
            return send();
        isRestarted = pressingIn != null && restartedIn.Add(pressingIn);
        if (!isRestarted && !lost.Add(name))
            return send();
        unanswered = isRepeatable ? name : null;
        // Who has not chosen his zone yet begins anew.
        hasFailed |= !isRepeatable || isRestarted && !Session.isEnteredGame;
        hasStruck = true;
        if (isRestarted)
            return SendInVain(send);
        return send() is { } reply ? new LostReply(reply) : null;
    }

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
        // What cannot be sent again fails before his eyes.
        if (unanswered == null && isRestarted)
            restartMetIn.Add(pressingIn!);
        Sight.AlertButton(yes: true).OnClick();
    }

    /// <summary>The server has done what was asked; the client never learns of it.</summary>
    private sealed class LostReply(AbstractWWWAdapter reply) : AbstractWWWAdapter
    {
        public override bool isDone => reply.isDone;
        public override float progress => 0;
        public override byte[] bytes => [];
        public override string? error => "connection reset";

        public override void Dispose() => reply.Dispose();
    }
}
