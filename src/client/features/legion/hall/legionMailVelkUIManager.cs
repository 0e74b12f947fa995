/*
 * Edits, checks and sends a letter to the legion. Typing drives the counter and the clear button
 * through the input's Changed event; sending goes from OnSendMailVelkClick, which checks, through
 * Letter, which builds the request, to Sent, which acts on the answer. The window works on its own
 * copy of the legion's record and gives that copy to OnFinish after a successful send.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A leader writes the day's letter to all members.</summary>
public sealed class legionMailVelkUIManager : LegionPopup
{
    private TextInput input = null!;
    private Label count = null!;
    private SceneObject sendMail = null!,
        clearMail = null!;

    /// <summary>
    /// Filled with CopyFrom, so setting hasSendMail here leaves the caller's record alone until
    /// OnFinish carries the change back.
    /// </summary>
    private readonly VelkLegionInfo legionInfo = new();
    private VelkSelfInfo selfInfo = new();
    private VelkPlayerBaseInfo myInfo = new();
    private Action<VelkLegionInfo>? OnFinish;

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        input = Inputs[0];
        input.Changed += VelkOnInputValuChange;
        count = Labels[0];
        sendMail = Objects[0];
        clearMail = Objects[1];
    }

    public static WindowCall With(
        VelkLegionInfo legion,
        VelkSelfInfo membership,
        VelkPlayerBaseInfo card,
        Action<VelkLegionInfo> onSent
    ) => new("ui_win_legionMail", [legion, membership, card, onSent]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        legionInfo.CopyFrom((VelkLegionInfo)pars[0]!);
        selfInfo = (VelkSelfInfo)pars[1]!;
        myInfo = (VelkPlayerBaseInfo)pars[2]!;
        OnFinish = pars[3] as Action<VelkLegionInfo>;
        // Called by hand so that the counter starts at 0 and the clear button is disabled before
        // anything is typed.
        VelkOnInputValuChange("");
        onFinished();
    }

    public void VelkOnInputValuChange(string text)
    {
        count.Text = $"{text.Length}/{LongestText}";
        VelkButtonHelper.VelkSetButtonEnabledOrange(clearMail, text != "", false);
    }

    public void OnClearMailVelkClick(SceneObject sender) => input.Text = "";

    /// <summary>
    /// The flag is tried before the length, so a second letter is stopped without a request,
    /// whatever it says.
    /// </summary>
    public void OnSendMailVelkClick(SceneObject sender)
    {
        if (legionInfo.hasSendMail)
            Tell("SendMailStatus_3");
        else if (CheckLength(input.Text, LongestText, "Legion_mailMin", "Legion_mailMax"))
            Ask<VelkSendMailReq, VelkSendMailResp>("SendLegionMail", Letter(), Sent);
    }

    /// <summary>
    /// The word filter works on the outgoing text only; the input keeps what was typed.
    /// </summary>
    private VelkSendMailReq Letter() =>
        new()
        {
            sender = myInfo.playerName,
            title = Local("Legion_mailTitle"),
            abs = Local("Legion_mailabstract", Local($"legionMemberType_{selfInfo.memberType}"), myInfo.playerName),
            content = VelkWordFilter.FilterInvalid(input.Text),
            armyId = legionInfo.id,
        };

    /// <summary>
    /// The flag is stored before the status is read, so a further tap is answered without the
    /// server. A letter already sent gives a hint and the window stays; any other failure gives a
    /// message with Back as its callback; on success the hint and OnFinish run as the callback of
    /// closing.
    /// </summary>
    private void Sent(VelkSendMailResp reply)
    {
        legionInfo.hasSendMail = reply.hasSendMail;
        VelkButtonHelper.VelkSetButtonEnabledOrange(sendMail, !reply.hasSendMail, true);
        if (reply.status == VelkSendMailStatus.status_hasSend)
            Hint(Local("SendMailStatus_3"));
        else if (reply.status != VelkSendMailStatus.status_success)
            Tell($"SendMailStatus_{reply.status}", Back);
        else
            VelkReturnBack(
                Object,
                () =>
                {
                    Hint(Local("SendMailStatus_0"));
                    OnFinish?.Invoke(legionInfo);
                }
            );
    }
}
