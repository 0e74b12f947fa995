using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The bar with the player's silver, gold and stamina, above every window that wants it.</summary>
public sealed class VelkTopWindowContent : SingletonBehaviour<VelkTopWindowContent>
{
    /// <summary>Windows that sell what the bar would offer.</summary>
    public static readonly List<string> windows = ["ui_win_buypower", "ui_win_buysilver", "ui_win_pay"];

    public Label silver = null!,
        gold = null!,
        power = null!,
        maxPower = null!;

    /// <summary>The gold "+" button.</summary>
    public SceneObject payBtn = null!;

    private Panel panel = null!;
    private Purses purses = null!;

    /// <summary>What runs after each refresh, and the window that has bound it.</summary>
    private (Action Update, UIManager? Screen)? onUpdateOther,
        onUpdateAnother;

    private OnClickWrapper onAddSilverVelkClick => Clicks[0];
    private OnClickWrapper onAddGoldVelkClick => Clicks[1];
    private OnClickWrapper onAddPowerVelkClick => Clicks[2];

    protected override void Wake()
    {
        base.Wake();
        (silver, gold, power, maxPower) = (Labels[0], Labels[1], Labels[2], Labels[3]);
        purses = new(this, silver, gold, power, maxPower, normal: "[fff5c8]", above: "[ffdf7f]");
        panel = Panels[0];
        payBtn = Child<SceneObject>("window/top/value/gold/addgold");
        MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, UpdateValue);
        Init();
    }

    protected override void OnDestroy()
    {
        if (MsgCenter.instance.IsAlive())
            MsgCenter.instance.Forget(this);
    }

    /// <summary>Out of sight until the first window wants it.</summary>
    public void Init()
    {
        Utils.SetLayer(Object, LayerManager.NoShow);
        Utils.SetChildrenActive(Object, true);
    }

    /// <param name="depth">Of the window that it is shown for.</param>
    public void Show(bool before3D, int depth)
    {
        Utils.SetLayer(Object, before3D ? LayerManager.Before3DUILayer : LayerManager.After3DUILayer);
        MarkChangedHelper.ResetAnchor(Object);
        panel.Depth = Math.Max(0, depth - 1);
        UpdateValueWithOutOther();
        StartAnew(powerAdd(), nameof(powerAdd));
    }

    /// <summary>The bar lies under its window, where a painting that fills the screen would hide it.</summary>
    public void RiseTo(int depth) => panel.Depth = Math.Max(panel.Depth, depth);

    public void Hide()
    {
        onUpdateOther = onUpdateAnother = null;
        Utils.SetLayer(Object, LayerManager.NoShow);
        Stop(nameof(powerAdd));
    }

    /// <summary>Shows the values at once and lets the buttons work.</summary>
    public void BindValue()
    {
        purses.Write(Player);
        onAddSilverVelkClick.onClick = AddSilver;
        onAddGoldVelkClick.onClick = AddGold;
        onAddPowerVelkClick.onClick = AddPower;
    }

    public void UpdateValue()
    {
        UpdateValueWithOutOther();
        Tell(onUpdateOther);
        Tell(onUpdateAnother);
    }

    // In the name of that window, whoever's news it is: what it asks for then is no business of anybody once it has closed.
    private static void Tell((Action Update, UIManager? Screen)? bound)
    {
        if (bound is (var update, { } screen))
            screen.Act(update);
        else
            bound?.Update();
    }

    private void UpdateValue(object? info) => UpdateValue();

    /// <summary>What rises counts up, what falls is written at once.</summary>
    public void UpdateValueWithOutOther() => purses.Update(Player);

    public void UpdateGold() => purses.UpdateGold(Player);

    /// <summary>Runs after each refresh while the present window is shown.</summary>
    public void BindUpdateOther(Action updateOther) => onUpdateOther = (updateOther, UIManager.Acting);

    /// <summary>A window often closes when the next one has bound its own action already: that one stays.</summary>
    public void UnbindUpdateOther(Action own)
    {
        if (onUpdateOther?.Update == own)
            onUpdateOther = null;
    }

    public void BindUpdateAnother(Action updateAnother) => onUpdateAnother = (updateAnother, UIManager.Acting);

    public void UnbindUpdateAnother(Action own)
    {
        if (onUpdateAnother?.Update == own)
            onUpdateAnother = null;
    }

    public void setPowerText() => purses.WritePower();

    /// <summary>Stamina comes back while it is below its cap.</summary>
    private IEnumerator powerAdd()
    {
        while (Player.power < Player.maxPower)
        {
            yield return Wait.Seconds(Math.Max(1, Session.NextPowerTime / 1000f));
            setPowerText();
        }
    }

    // ---- buying ----

    private static UIManager? Buyer =>
        UIController.instance.uiManager is { } screen && !windows.Contains(screen.Object.Name) ? screen : null;

    public void AddSilver(SceneObject? sender)
    {
        if (VelkCheckStatusHelper.VelkCheckAddSilver() && Buyer is { } screen)
            screen.VelkShowWindowWithOthersHide(screen.Object, buysilverVelkUIManager.With(UpdateValue), true, null);
    }

    public void AddGold(SceneObject? sender)
    {
        if (Buyer is { } screen && !Payment.ByPublisher())
            screen.VelkShowWindowWithOthersHide(screen.Object, payVelkUIManager.With(UpdateValue), true, null);
    }

    /// <summary>Opens the shop and orders the first product of a kind there, so that whoever was promised a card gets that.</summary>
    public void Order(int kind)
    {
        if (Buyer is { } screen && !Payment.ByPublisher())
            screen.VelkShowWindowWithOthersHide(
                screen.Object,
                payVelkUIManager.With(UpdateValue),
                true,
                () =>
                {
                    if (UIController.instance.uiManager is TopUpScreen shop)
                        shop.Act(() => shop.ClickFirst(kind));
                }
            );
    }

    public void AddPower(SceneObject? sender) =>
        Buyer?.VelkShowWindow(Buyer.Object, buypowerVelkUIManager.With(UpdateValue), true, null);

    public void VIPRight(SceneObject? sender)
    {
        if (Buyer is { } screen)
            screen.VelkShowWindowWithOthersHide(screen.Object, payVelkUIManager.With(UpdateValue, toRights: true), true, null);
    }

    // Each tells whether there is enough, and offers more when there isn't. Nothing is spent.
    public bool CheckSilver(int needSilver) => Player.silver >= needSilver || Offer("buy_silver", () => AddSilver(null));

    public bool CheckGold(int needGold) => Player.gold >= needGold || Offer("buy_gold", () => AddGold(null));

    public bool CheckPower(int needPower) => Player.power >= needPower || Offer("buy_power", () => AddPower(null));

    private static bool Offer(string text, Action onSure)
    {
        UIController.instance.uiManager?.Confirm(Local(text), onSure, "BuyTitle");
        return false;
    }
}

/// <summary>Who sells gold.</summary>
internal static class Payment
{
    /// <summary>Hands the player over to the publisher's own store; false when the game has to sell itself.</summary>
    public static bool ByPublisher()
    {
        var sdk = GenSDKHelper.instance;
        if (!sdk.is3rdSubmit)
            return false;
        var (session, player) = (Session, Session.VelkPlayerInfo);
        sdk.submit(
            session.VelkserverDbName,
            session.VelkserverName,
            player.playerId,
            player.nickName,
            player.Level,
            player.VipLevel
        );
        return true;
    }
}
