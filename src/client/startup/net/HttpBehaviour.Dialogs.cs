using Banners.Engine;

namespace Banners.Client;

// What the player is asked when the connection or the session is gone.
public sealed partial class HttpBehaviour
{
    /// <summary>A request as it was sent, so that it can be sent again.</summary>
    public sealed class LastRec(
        string url,
        object? request,
        Type requestPBType,
        Type responsePBType,
        Delegate onResponse,
        bool er,
        bool dr,
        bool showloading,
        bool needRetry,
        bool includeOther
    )
    {
        public readonly string url = url;
        public readonly object? request = request;
        public readonly Type requestPBType = requestPBType,
            responsePBType = responsePBType;
        public readonly Delegate onResponse = onResponse;
        public readonly bool er = er,
            dr = dr,
            showloading = showloading,
            needRetry = needRetry,
            includeOther = includeOther;

        internal string? timeStamp;
        internal Action Again = static () => { };
        internal int? number;

        public override string ToString() =>
            $"LastRec: \nrequestPBType{requestPBType}\nresponsePBType{responsePBType}\nurl{url}\n";
    }

    // The game has one dialog for all, and whoever opens it may drop what it asked before. So every question waits here until it is answered.
    private readonly List<Question> questions = [];
    private LastRec? lastRec;
    private string ended = "";

    /// <summary>Opens again what was open when the first of them came.</summary>
    private Action? bringBack;

    private sealed record Question(string Title, string Text, string Button, Action OnAnswer);

    /// <summary>He is asked, and nothing goes on before he has answered.</summary>
    public bool IsAsking => questions.Count > 0;

    /// <summary>Sends again what was sent last with the wish to be repeated.</summary>
    public void Retry() => lastRec?.Again();

    /// <summary>Whether that is a request of this name.</summary>
    public bool CanRepeat(string url) => lastRec?.url == url;

    protected override void Update()
    {
        if (questions.Count > 0 && VelkAlertView.instance.IsAlive() && !VelkAlertView.instance.VelkOpened)
            Show(questions[0]);
    }

    /// <summary>Says that the connection failed, until the player has pressed the button that tries again.</summary>
    /// <param name="error">Key of the reason.</param>
    public void AskToRetry(string error, Action again) => Ask("networking_cannotConnect", error, "networking_retry", again);

    /// <summary>The player has left. What failed in his session must not be sent again in that of the next.</summary>
    public void EndSession()
    {
        questions.Clear();
        bringBack = null;
        if (cookie != noCookie)
            ended = cookie;
    }

    private void TellSessionLost(int code) =>
        Ask("main_gonggao", $"{code}", "sure", static () => MsgCenter.instance.Broadcast(SysMsgDef.Notify_SessionExpired));

    /// <summary>A session is reported lost once, and an old one not at all.</summary>
    private bool IsNews(string session)
    {
        if (session != cookie || session == ended)
            return false;
        if (session != noCookie)
            ended = session;
        return true;
    }

    private void Ask(string title, string text, string button, Action onAnswer)
    {
        questions.Add(new(Local(title), Local(text), Local(button), onAnswer));
        // Whoever wants to quit needs no server for that.
        if (questions.Count == 1 && !Clock.Stands)
            Show(questions[0]);
    }

    /// <summary>Nothing goes on without the server, so it comes before whatever else is asked.</summary>
    private void Show(Question question)
    {
        if (VelkAlertView.instance.IsAlive())
            bringBack ??= VelkAlertView.instance.SetAside();
        SysDelegate.showWarning!(
            question.Title,
            question.Text,
            question.Button,
            () =>
            {
                if (!questions.Remove(question))
                    return;
                if (questions.Count > 0)
                    Show(questions[0]);
                else
                {
                    if (isServerConnect)
                        bringBack?.Invoke();
                    bringBack = null;
                }
                question.OnAnswer();
            },
            false
        );
    }

    private static string Local(string key) => SysDelegate.getLocalStr!(key);
}
