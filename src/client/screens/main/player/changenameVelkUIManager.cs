/*
 * Lets the player take another name, typed or drawn at random, and pay for it in gold when the
 * change has a price. With packs two callbacks, which VelkDoInitShow unpacks in the same order.
 * Confirming checks the name, then the gold, and only then asks the server. The reply goes to
 * Renamed, which refreshes the windows below through the callbacks and leaves this window open.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Gives the player another name. The first change is free.</summary>
public sealed class changenameVelkUIManager : UIManager
{
    private readonly RoleNames names = new();
    private TextInput nickname = null!;
    private Label consumeTip = null!;

    /// <summary>Draw the player's card, and his name, in the windows below.</summary>
    private Action? onUpdate,
        onUpdatePlayerName;

    public override string VelkgroupName => "ui_win_changename";

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        (nickname, consumeTip) = (Inputs[0], Labels[1]);
    }

    public static WindowCall With(Action? onUpdate, Action? onRenamed) => new("ui_win_changename", [onUpdate, onRenamed]);

    /// <summary>
    /// Parameters that are missing or of another type become null here, so the window works without
    /// callbacks too.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        (onUpdate, onUpdatePlayerName) = (pars.ElementAtOrDefault(0) as Action, pars.ElementAtOrDefault(1) as Action);
        nickname.Text = names.Next();
        ShowPrice();
        onFinished();
    }

    public override void VelkDoAfterEnable()
    {
        if (VelkShadow.instance.IsAlive())
            VelkShadow.instance.BindBackgroundClickAction(OncloseBtnVelkClick);
    }

    private void ShowPrice()
    {
        int price = Player.changenamePrice;
        consumeTip.Text = price == 0 ? Local("ThisTimeForFree") : Local("MoneyForChangeName", price);
        Object.Find("ConfirmNickName")!.Get<Button>()!.Spends = price > 0;
    }

    public void OncloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnRandomNickNameVelkClick(SceneObject sender)
    {
        nickname.Text = names.Next();
        nickname.Focus();
    }

    public void OnConfirmNickNameVelkClick(SceneObject sender)
    {
        string name = nickname.Text;
        // The order matters: a faulty name is reported before the gold is looked at, so nobody is
        // sent to buy gold for a name that can't be taken. With 50 gold and a price of 100 the
        // question comes up; with exactly 100 the request goes out.
        if (RoleNames.FaultIn(name) is { } fault)
            Warn(fault, "tip");
        else if (Player.gold < Player.changenamePrice)
            Confirm(Local("buy_gold"), BuyGold, "BuyTitle");
        else
            Session.VelkChangename(name, Renamed, null);
    }

    private void BuyGold()
    {
        if (!Payment.ByPublisher())
            VelkTransTo(Object, payVelkUIManager.With(onUpdate), true, null);
    }

    private void Renamed(VelkChangeNicknameResp reply)
    {
        // Each status but 0 is a refusal, and its number picks the text: 3 shows
        // changenameStatus3. Neither callback runs then.
        if (reply.changenameStatus != 0)
        {
            Hint(Local($"changenameStatus{reply.changenameStatus}"));
            return;
        }
        onUpdate?.Invoke();
        onUpdatePlayerName?.Invoke();
        Hint(Local("changenameSuccess"));
        // The price is read again, since it may differ after this change.
        ShowPrice();
    }
}
