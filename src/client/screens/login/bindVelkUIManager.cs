/*
 * Binds a guest session to a name and password that the player types in. OnBindVelkClick checks
 * the fields, and only input that passes is sent, the password as a digest in Base64. Reply status
 * 0 marks the session as no longer anonymous, remembers the account and closes the screen; any
 * other answer leaves it open for another try.
 */
using System.Text;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Makes an account of a guest, so that he can play elsewhere too.</summary>
public sealed class bindVelkUIManager : AccountScreen
{
    private TextInput rAccount = null!,
        rPassword = null!,
        repassword = null!;

    /// <summary>How many windows close with this one when it has done its work.</summary>
    private int level = 1;

    public override void VelkInitOther()
    {
        ShowShadow = ShowWindowAni = BackWindowAni = true;
        (rAccount, rPassword, repassword) = (Inputs[0], Inputs[1], Inputs[2]);
    }

    /// <param name="windows">So many close once he is bound.</param>
    public static WindowCall With(int windows) => new("ui_win_bind", [windows]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Matches only when the first argument is an int; with null, an empty array or another
        // type, level keeps its value.
        if (pars is [int windows, ..])
            level = windows;
        onFinished();
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseBtnVelkClick);

    public void OnCloseBtnVelkClick(object sender) => VelkReturnBack(Object, null);

    public void OnCancelVelkClick(object sender) => VelkReturnBack(Object, null);

    public void OnBindVelkClick(object sender)
    {
        string name = NameIn(rAccount);
        // One failed check ends the attempt, and its warning hands the focus back to the field
        // concerned.
        if (FaultIn(rAccount, rPassword, repassword) is { } fault)
            Warn(fault.Text, then: fault.Field.Focus);
        else if (!VelkWordFilter.IsValid(name))
            Warn("warning_name_invalid", "tip", rAccount.Focus);
        else
            Bind(name, VelkMd5Pwd(rPassword.Text));
    }

    private void Bind(string name, string digest) =>
        HttpBehaviour.instance.Request(
            "newBindUser",
            new VelkBindUserReq { user = name, pwd = HttpBehaviour.ToBase64Bytes(Encoding.UTF8.GetBytes(digest)) },
            WhileOpen<VelkBindUserResp>(
                (error, reply) =>
                {
                    // The reply is read only when error is null, here and in the next check.
                    // Success is announced too: status 0 looks up bindStatus_0.
                    Hint(Local(error ?? $"bindStatus_{reply!.status}"));
                    if (error != null || reply!.status != 0)
                        return;
                    Session.VelkIsAnonLogin = false;
                    Remembered = (name, digest);
                    DeviceOwner = name;
                    VelkReturnBack(Object, level, null);
                }
            ),
            er: true,
            dr: true,
            showLoading: true,
            retry: true,
            includeOther: false
        );
}
