using System.Collections;
using System.Globalization;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The bar with the player's silver, gold and stamina, above every window that wants it.</summary>
public sealed class VelkTopWindowContent : SingletonBehaviour<VelkTopWindowContent>
{
    private const float CountSeconds = 1;
    private const string Above = "[ffdf7f]", Normal = "[fff5c8]", Rising = "[58E3FF]";

    /// <summary>Windows that sell what the bar would offer.</summary>
    public static readonly List<string> windows = ["ui_win_buypower", "ui_win_buysilver", "ui_win_pay"];

    public Label silver = null!, gold = null!, power = null!, maxPower = null!;

    /// <summary>The gold "+" button.</summary>
    public SceneObject payBtn = null!;

    private Panel panel = null!;
    private Action? onUpdateOther, onUpdateAnother;

    // A newer value ends the counting towards an older one.
    private readonly Dictionary<Label, Routine> counting = [];

    private static VelkPlayerInfo Player => VelkHttpWrapper.instance.VelkPlayerInfo;

    protected override void Wake()
    {
        base.Wake();
        (silver, gold, power, maxPower) = (Labels[0], Labels[1], Labels[2], Labels[3]);
        panel = Panels[0];
        payBtn = Child<SceneObject>("window/top/value/gold/addgold");
        MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, UpdateValue);
        Init();
    }

    protected override void OnDestroy()
    {
        if (MsgCenter.instance.IsAlive()) MsgCenter.instance.Forget(this);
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
        Stop(nameof(powerAdd));
        if (Object.Active) Start(powerAdd(), nameof(powerAdd));
    }

    public void Hide()
    {
        onUpdateOther = onUpdateAnother = null;
        Utils.SetLayer(Object, LayerManager.NoShow);
        Stop(nameof(powerAdd));
    }

    /// <summary>Shows the values at once and lets the buttons work.</summary>
    public void BindValue()
    {
        Write(silver, Player.silver);
        Write(gold, Player.gold);
        Write(maxPower, Player.maxPower);
        setPowerText();
        (Clicks[0].onClick, Clicks[1].onClick, Clicks[2].onClick) = (AddSilver, AddGold, AddPower);
    }

    public void UpdateValue()
    {
        UpdateValueWithOutOther();
        onUpdateOther?.Invoke();
        onUpdateAnother?.Invoke();
    }

    private void UpdateValue(object? info) => UpdateValue();

    /// <summary>What rises counts up, what falls is written at once.</summary>
    public void UpdateValueWithOutOther()
    {
        Update(silver, Player.silver);
        UpdateGold();
        string color = Shown(power) > Player.maxPower ? Rising : "";
        if (Shown(power) is { } now && now < Player.power && Object.Active) Count(power, now, Player.power, color, setPowerText);
        else setPowerText();
        Update(maxPower, Player.maxPower);
    }

    public void UpdateGold() => Update(gold, Player.gold);

    /// <summary>Runs after each refresh while the present window is shown.</summary>
    public void BindUpdateOther(Action? updateOther) => onUpdateOther = updateOther;
    public void BindUpdateAnother(Action? updateAnother) => onUpdateAnother = updateAnother;

    public void setPowerText()
    {
        EndCounting(power);
        power.Text = $"{(Player.power > Player.maxPower ? Above : Normal)}{Player.power}[-]";
    }

    private void Update(Label label, long value)
    {
        if (Shown(label) is { } now && now < value && Object.Active) Count(label, now, value, "", null);
        else Write(label, value);
    }

    private void Write(Label label, long value)
    {
        EndCounting(label);
        label.Text = value.ToString(CultureInfo.InvariantCulture);
    }

    private void Count(Label label, long from, long to, string color, Action? onFinished)
    {
        EndCounting(label);
        counting[label] = Start(Run());

        IEnumerator Run()
        {
            for (float start = Clock.Real; Clock.Real - start < CountSeconds;)
            {
                Set(from + (long)((to - from) * (double)((Clock.Real - start) / CountSeconds)));
                yield return null;
            }
            Set(to);
            onFinished?.Invoke();
        }

        void Set(long value) => label.Text = color == "" ? value.ToString(CultureInfo.InvariantCulture) : $"{color}{value}[-]";
    }

    private void EndCounting(Label label)
    {
        if (counting.Remove(label, out var routine)) routine.Stop();
    }

    /// <summary>The number in a label, without its colour; null before anything was written.</summary>
    private static long? Shown(Label label)
    {
        string text = label.Text.Contains('[') && label.Text.Length > 11 ? label.Text[8..^3] : label.Text;
        return long.TryParse(text, CultureInfo.InvariantCulture, out long value) ? value : null;
    }

    /// <summary>Stamina comes back while it is below its cap.</summary>
    private IEnumerator powerAdd()
    {
        while (Player.power < Player.maxPower)
        {
            yield return Wait.Seconds(Math.Max(1, VelkHttpWrapper.instance.NextPowerTime / 1000f));
            setPowerText();
        }
    }

    // ---- buying ----

    private object?[] Refresh => [(Action)UpdateValue];

    private static UIManager? Buyer => UIController.instance.uiManager is { } screen && !windows.Contains(screen.Object.Name) ? screen : null;

    public void AddSilver(SceneObject? sender)
    {
        if (VelkCheckStatusHelper.VelkCheckAddSilver() && Buyer is { } screen)
            screen.VelkShowWindowWithOthersHide(screen.Object, "ui_win_buysilver", Refresh, true, null);
    }

    public void AddGold(SceneObject? sender)
    {
        if (Buyer is { } screen && !Payment.ByPublisher()) screen.VelkShowWindowWithOthersHide(screen.Object, "ui_win_pay", Refresh, true, null);
    }

    public void AddPower(SceneObject? sender) => Buyer?.VelkShowWindow(Buyer.Object, "ui_win_buypower", Refresh, true, null);

    public void VIPRight(SceneObject? sender)
    {
        if (UIController.instance.uiManager is { } screen) screen.VelkChangeWindow(screen.Object, "ui_win_pay", [(Action)UpdateValue, true], true, null);
    }

    // Each tells whether there is enough, and offers more when there isn't. Nothing is spent.
    public bool CheckSilver(int needSilver) => Player.silver >= needSilver || Offer("buy_silver", () => AddSilver(null));
    public bool CheckGold(int needGold) => Player.gold >= needGold || Offer("buy_gold", () => AddGold(null));
    public bool CheckPower(int needPower) => Player.power >= needPower || Offer("buy_power", () => AddPower(null));

    private static bool Offer(string text, Action onSure)
    {
        static string Local(string key) => VelkLocalizationWrapper.getLocalStr(key);
        UIController.instance.uiManager?.VelkShowAlertView(Local("BuyTitle"), Local(text), Local("cancel"), null, Local("sure"), onSure, false);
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
        if (!sdk.is3rdSubmit) return false;
        var (session, player) = (VelkHttpWrapper.instance, VelkHttpWrapper.instance.VelkPlayerInfo);
        sdk.submit(session.VelkserverDbName, session.VelkserverName, player.playerId, player.nickName, player.Level, player.VipLevel);
        return true;
    }
}
