using Banners.Client.Library;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What the windows of the legions share: how they ask the server, and how they speak to the player.</summary>
public abstract class LegionScreen : UIManager
{
    protected const int ShortestText = 8,
        LongestMotto = 54,
        LongestText = 60;

    protected static bool Leads(string duty) => duty is VelkMemberType.DUTY_CHIEF or VelkMemberType.DUTY_SUBCHIEF;

    /// <summary>The player has joined a legion, or with null left his: chat, stores and the power of his generals follow.</summary>
    public static void Belong(int? legionId)
    {
        ChatManager.instance.resetLegion(legionId?.ToString());
        Session.VelkHasLegion = legionId != null;
        Session.MarkStale();
    }

    /// <summary>Also from a cell or a dialog it is this screen that asks, so no answer reaches it once it has closed.</summary>
    protected void Ask<TRequest, TReply>(string name, TRequest request, Action<TReply> onFinished, Action? onError = null)
        where TRequest : class => Act(() => Session.Send(name, request, onFinished, onError));

    protected void Tell(string key, Action? then = null) => Warn(key, "tip", then);

    protected void TellText(string text, Action? then = null) => VelkShowWarning(Local("tip"), text, Local("sure"), then, false);

    /// <summary>Tells the player when a text is too short or too long.</summary>
    protected bool CheckLength(string text, int longest, string tooShort = "Legion_decMin", string tooLong = "Legion_decMax")
    {
        bool fits = text.Length >= ShortestText && text.Length <= longest;
        if (!fits)
            Tell(text.Length < ShortestText ? tooShort : tooLong);
        return fits;
    }

    protected virtual void Back() => VelkReturnBack(Object, null);

    /// <summary>Closes this window and the one that opened it.</summary>
    protected void BackTwice() => VelkReturnBack(Object, 2, null);

    // Each tells whether there is enough, and offers more when there isn't.

    protected bool CheckSilver(int price, Action? updateAction)
    {
        if (Player.silver < price)
            Confirm(
                Local("buy_silver"),
                () => VelkShowWindow(Object, buysilverVelkUIManager.With(updateAction), true, null),
                "BuyTitle"
            );
        return Player.silver >= price;
    }

    protected bool CheckGold(int price, Action? updateAction)
    {
        if (Player.gold < price)
            Confirm(Local("legion_lacksgold", price, Player.gold), TopUp, "BuyTitle");
        return Player.gold >= price;

        void TopUp()
        {
            if (!GenSDKHelper.instance.HideSubmit && !Payment.ByPublisher())
                VelkShowWindowWithOthersHide(Object, payVelkUIManager.With(updateAction), true, null);
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public void OnCloseVelkClick(SceneObject sender) => Back();

    public void OnCloseBtnVelkClick(SceneObject sender) => Back();
}

/// <summary>One that springs open over the dimmed hall.</summary>
public abstract class LegionPopup : LegionScreen
{
    public override void VelkInitOther() => ShowShadow = ShowWindowAni = true;
}
