/*
 * Lets a player replace his password: OnConfirmVelkClick checks the three fields, and VelkDoChange
 * sends the digests of the old and new one. The new digest is stored through AccountScreen before
 * the request leaves, and the reply decides whether it is withdrawn or becomes the remembered
 * login.
 */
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
        // The first fault in this order wins and its field gets the focus. A new password of one
        // blank is thus reported as too short, not as containing a blank.
        string secret = newPassword.Text;
        (string Text, TextInput Field)? fault =
            oldPassword.Text == "" ? ("NullSecret", oldPassword)
            : secret == "" ? ("NullNewSecret", newPassword)
            : !HasLength(secret) ? ("ShortSecret", newPassword)
            : secret.Contains(' ') ? ("changepassword_no_blank", newPassword)
            : secret != repassword.Text ? ("NotMacthPassword", repassword)
            : null;
        if (fault is var (text, field))
        {
            Warn(text, then: field.Focus);
            return;
        }
        VelkDoChange(Player.playerId, VelkMd5Pwd(oldPassword.Text), VelkMd5Pwd(secret));
        // The digests are already made, so the typed passwords needn't stay in the fields until
        // the reply.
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
        // A digest from an earlier change may still be waiting for its answer, so a refusal puts
        // that one back instead of emptying the store.
        string before = NewDigest;
        // Should its answer get lost, the next start will know which of the two is right.
        NewDigest = newPwdStr;
        Session.VelkHttpRequest<VelkChangePasswordReq, VelkChangePasswordResp>(
            "repassword",
            request,
            reply =>
            {
                if (!reply.success)
                {
                    NewDigest = before;
                    Warn("changepassword_fail", then: oldPassword.Focus);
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
            showLoading: true
        );
    }

    /// <summary>
    /// The request carries the digest as the Base64 form of its UTF-8 bytes, for the old and the
    /// new password alike.
    /// </summary>
    private static byte[] Sent(string digest) => HttpBehaviour.ToBase64Bytes(Encoding.UTF8.GetBytes(digest));
}
