using System.Text;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class MainChangePasswordVelkUIManager : AccountScreen
{
    private TextInput oldPassword = null!,
        newPassword = null!,
        repassword = null!;

    public override string VelkgroupName => "MainChangePassword";

    public override void VelkInitOther()
    {
        ShowShadow = true;
        (oldPassword, newPassword, repassword) = (Inputs[0], Inputs[1], Inputs[2]);
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OncloseBtnVelkClick);

    public void OncloseBtnVelkClick(object sender) => VelkReturnBack(Object, null);

    public void OnCancelVelkClick(object sender) => VelkReturnBack(Object, null);

    public void OnConfirmVelkClick(object sender)
    {
        string secret = newPassword.Text;
        string? fault =
            oldPassword.Text == "" ? "NullSecret"
            : secret == "" ? "NullNewSecret"
            : !HasLength(secret) ? "ShortSecret"
            : secret.Contains(' ') ? "changepassword_no_blank"
            : secret != repassword.Text ? "NotMacthPassword"
            : null;
        if (fault != null)
        {
            Warn(fault);
            return;
        }
        VelkDoChange(Player.playerId, VelkMd5Pwd(oldPassword.Text), VelkMd5Pwd(secret));
        oldPassword.Text = newPassword.Text = repassword.Text = "";
    }

    public void VelkDoChange(string usrName, string oldPwdStr, string newPwdStr)
    {
        var request = new VelkChangePasswordReq
        {
            userName = usrName,
            oldPassword = Sent(oldPwdStr),
            changePassword = Sent(newPwdStr),
        };
        Session.VelkHttpRequest<VelkChangePasswordReq, VelkChangePasswordResp>(
            "repassword",
            request,
            reply =>
            {
                if (!reply.success)
                {
                    Warn("changepassword_fail");
                    return;
                }
                // Else the next start would greet the player with a wrong password.
                if (Remembered is { Account: not "" } last)
                    Remembered = last with { Digest = newPwdStr };
                Warn("changepassword_success", "Hint", () => VelkReturnBack(Object, 2, null));
            },
            null,
            er: true,
            dr: true,
            showLoading: true,
            retry: true
        );
    }

    private static byte[] Sent(string digest) => HttpBehaviour.ToBase64Bytes(Encoding.UTF8.GetBytes(digest));
}
