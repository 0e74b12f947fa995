/*
 * Redeems a typed gift code: the button sends the trimmed text through Session, and Redeemed
 * either hints at the failure or reports the gold and shows the items.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class giftcodeVelkUIManager : VelkJiangLiUIBase<giftcodeVelkUIManager>
{
    private TextInput input = null!;

    private OnClickWrapper giftCodeBtn => Clicks[0];

    public static void Show(SceneObject parent, SceneObject? cached, Action? update, Action<SceneObject> keep) =>
        Show(parent, cached, update, keep, "ui_win_giftcode");

    protected override void Wake()
    {
        base.Wake();
        input = Inputs[0];
        giftCodeBtn.onClick = OnGiftCodeBtnVelkClick;
    }

    public override void VelkLoadValue()
    {
        base.VelkLoadValue();
        // The currencies change by themselves, and that must not wipe what the player is typing.
        if (Pointer.Selected != input.Object)
            input.Text = "";
    }

    public void OnGiftCodeBtnVelkClick(SceneObject sender)
    {
        string code = input.Text.Trim();
        // Trimming comes first, so a code of nothing but spaces is refused here without a request.
        if (code == "")
        {
            Hint(Local("giftcodenull"));
            return;
        }
        Takings.Expect();
        Session.VelkRewardGiftCode(code, reply => Redeemed(code, reply), null);
    }

    private void Redeemed(string code, VelkGiftCodeResp reply)
    {
        if (reply.status != VelkEGiftCodeStatus.Success)
        {
            // The status name becomes part of the text key, so a new status needs a text of its
            // own.
            Hint(Local($"giftcode_{reply.status}"));
            return;
        }
        // The code is the one sent with the request, whatever the input holds by now.
        Takings.ReportGold(string.Format(GeneralSDKDef.GiftCode, code));
        Claimed(reply.items);
    }
}
