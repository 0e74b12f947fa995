/*
 * Lets a new player choose the name of his role. Opening it tells the server that role creation
 * begins and puts a drawn name into the label, which the player may redraw or overwrite.
 * Confirming checks the name here first and then on the server; a refusal only warns and leaves
 * the window open, while success notes the registration time, reports the role to the SDK helper
 * and closes the window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A new player gives his role a name.</summary>
public sealed class nicknameVelkUIManager : UIManager
{
    private readonly RoleNames names = new();

    /// <summary>Holds the name: one that was drawn, until the player writes another.</summary>
    private TextInput label = null!;

    public override string VelkgroupName => "nickName";

    public override void VelkInitOther()
    {
        hideTopWindow = ShowWindowAni = BackWindowAni = ShowShadow = true;
        label = Inputs[0];
        label.Text = VelkGetNickName();
    }

    public static WindowCall With(string? zone, string? channel) => new("ui_win_nickname", [zone, channel]);

    /// <param name="onFinished">Nothing has to be loaded.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // A type pattern does not match null, so without a zone or a channel the request is left
        // out and the window opens all the same.
        if (pars is [string zone, string channel, ..])
            Session.VelkHttpRequest<VelkEnterCreateRoleReq, ServerAccept>(
                "EnterCreateRole",
                new() { zone = zone, channel = channel },
                null,
                null,
                er: true,
                dr: true,
                showLoading: false
            );
        onFinished();
    }

    public string VelkGetNickName() => names.Next();

    public void OnRandomNickNameVelkClick(object sender)
    {
        label.Text = VelkGetNickName();
        label.Focus();
    }

    public void OnConfirmNickNameVelkClick(object sender)
    {
        string name = label.Text;
        if (RoleNames.FaultIn(name) is { } fault)
            Warn(fault, "tip");
        else
            VelkLoginWrapper.VelkSetNickName(
                name,
                (error, reply) =>
                {
                    // The reply may come after the window has gone; it is dropped then.
                    if (!Closed)
                        Act(() => Answer(name, error, reply));
                }
            );
    }

    private void Answer(string name, string? error, VelkSetNicknameResponse? reply)
    {
        // The order matters: reply is looked at only when there is no error.
        if (error != null || reply!.nicknameUsed)
        {
            Warn(error ?? "warning_nick_name_is_used", "tip");
            return;
        }
        var session = Session;
        session.RegTime = reply.regTime;
        GenSDKHelper.instance.createRole(session.VelkserverDbName, session.VelkserverName, session.VelkPlayerInfo.playerId, name);
        // Either callback closes this window first; they differ only in what follows.
        MainEntry.CheckGuide(
            () => VelkReturnBack(Object, MainEntry.Open),
            () => VelkReturnBack(Object, static () => MsgCenter.instance.Broadcast(VelkWorkMsg.Notify_ResetZone))
        );
    }
}
