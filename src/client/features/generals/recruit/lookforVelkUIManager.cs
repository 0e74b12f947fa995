/*
 * Runs the draw screen from its loaded state to payment and back. Load fetches myInitResp, from
 * which the prices, free badges and timers are bound, and two coroutines rebind the single draws
 * once a second. A draw button works out its price, checks the purse and goes through Draw, which
 * locks input with inLookFor, hides the panel and asks Session. The answer goes to
 * VelkOnRespSuccess, which shows the cards, or on failure to EndResults; either way the panel
 * returns through VelkDoRefreshUI. While resp holds a result, a reload updates the state but
 * leaves the screen alone.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The draw: generals, souls and goods by chance, for silver or gold, one or ten at a time.</summary>
public sealed partial class lookforVelkUIManager : BaseVelkUIManager
{
    private const int Ten = 10;

    public SceneObject right = null!,
        closeBtn = null!,
        goFreeTime = null!,
        free = null!,
        goMoney = null!,
        tendesp = null!,
        goSilverFreeTime = null!,
        silverFree = null!,
        goSilverMoney = null!;
    public Label freeTime = null!,
        money = null!,
        tenmoney = null!,
        orders = null!,
        silverFreeTime = null!,
        silverFreeCount = null!,
        silverMoney = null!,
        silverTenmoney = null!;
    public Sprite moneyIcon = null!;
    public UI3DFX goldFx0 = null!,
        goldFx1 = null!,
        silverFx0 = null!,
        silverFx1 = null!;
    public Picture background = null!;
    public Panel scenery = null!;

    private VelkLookForInitResp myInitResp = new();
    private bool inLookFor,
        hideSubmit;
    private Action? backAction;

    // The minute's poll may bring a timer to its end before the countdown does.
    private bool IsGoldFree => myInitResp.isFree || myInitResp.nextFreeTime < 0;
    /// <summary>
    /// Unlike gold, silver needs free draws left too: with the timer run out and silverFreeCount at
    /// 0, the draw is paid.
    /// </summary>
    private bool IsSilverFree => (myInitResp.isSilverFree || myInitResp.nextSilverFreeTime < 0) && myInitResp.silverFreeCount > 0;
    /// <summary>
    /// An order in hand makes the single draw cost no gold, though the free badge follows
    /// IsGoldFree alone.
    /// </summary>
    private bool IsOneFree => IsGoldFree || Recruiting.FreeDraws > 0;
    private bool ShowSilverFreeTime => !IsSilverFree && myInitResp.silverFreeCount > 0;

    public override string VelkgroupName => "lookforWuJiang";

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        InitCards();
    }

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    public static WindowCall With(Action onBack) => new("ui_win_lookfor", [onBack]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        backAction = pars.FirstOrDefault() as Action;
        hideSubmit = GenSDKHelper.instance.HideSubmit;
        Load(onFinished);
    }

    public override void VelkAfterReloadValue() => Load(null);

    /// <summary>
    /// The state is replaced and onFinished runs in any case; only the redraw depends on resp.
    /// VelkDoInitShow passes a callback here, a later reload passes null.
    /// </summary>
    private void Load(Action? onFinished) =>
        Session.InitLookFor(state =>
        {
            myInitResp = state;
            // What has just been drawn stays in sight; the panel is drawn anew after it anyway.
            if (resp == null)
                VelkDoRefreshUI();
            onFinished?.Invoke();
        });

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        StartCountdowns();
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        background.Name = hideSubmit ? "ui_background_main1_audit" : "ui_background_xf";
        StageCamera.SendBehind(scenery);
    }

    public override void VelkDeActive()
    {
        FXManager.instance.HaltAll();
        if (VelkUI3DHelper.instance.IsAlive())
            VelkUI3DHelper.instance.RecycleAll();
    }

    public override void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, backAction);

    // ---- what the guide asks ----

    public bool ShowHint(SceneObject control) => !inLookFor && right.ActiveSelf;

    public bool ShowHintFree(SceneObject control) => ShowHint(control) && IsGoldFree;

    public bool VelkShowHintClose(SceneObject control) => !inLookFor && closeBtn.ActiveSelf;

    // ---- the two scrolls ----

    private void VelkDoRefreshUI()
    {
        VelkShowCommon();
        StartCountdowns();
        LoadHint();
    }

    private void VelkShowCommon()
    {
        ShowPanel(true);
        HideResults();
        foreach (var effect in (UI3DFX[])[goldFx0, goldFx1, silverFx0, silverFx1])
            Play(effect);
        tenmoney.Text = $"{myInitResp.tenMoney}";
        silverTenmoney.Text = $"{myInitResp.silverTenMoney}";
        tendesp.ActiveSelf = myInitResp.isFirstTen;
    }

    /// <summary>
    /// The two flags are kept up to date even while another window is current; the shared top bar
    /// is touched only when this window is the current one.
    /// </summary>
    private void ShowPanel(bool shown)
    {
        right.ActiveSelf = closeBtn.ActiveSelf = shown;
        resetTopWindow = shown;
        hideTopWindow = !shown;
        var windows = UIController.instance;
        if (windows.uiManager != this)
            return;
        if (shown)
            TopBar.Show(windows.before3D, windows.currentDepthOffset);
        else
            TopBar.Hide();
    }

    /// <summary>
    /// Stopping both loops first keeps repeated calls, from VelkDoEnable and from a refresh, from
    /// running two of a kind. Binding comes before starting, because the loops decide by the
    /// controls' visibility whether to run at all.
    /// </summary>
    private void StartCountdowns()
    {
        Stop(nameof(ShowTime));
        Stop(nameof(ShowSilverTime));
        BindGoldSingle();
        BindSilverSingle();
        Start(ShowTime(), nameof(ShowTime));
        Start(ShowSilverTime(), nameof(ShowSilverTime));
    }

    /// <summary>
    /// Ends once the free badge is up; an order doesn't end it, since the timer for the free draw
    /// still runs.
    /// </summary>
    private IEnumerator ShowTime()
    {
        while (!free.ActiveSelf)
        {
            yield return Wait.Seconds(1);
            BindGoldSingle();
        }
    }

    /// <summary>
    /// Ends when the silver draw turns free or when no free draws are left, as ShowSilverFreeTime
    /// is false in both cases.
    /// </summary>
    private IEnumerator ShowSilverTime()
    {
        while (goSilverFreeTime.ActiveSelf)
        {
            yield return Wait.Seconds(1);
            BindSilverSingle();
        }
    }

    /// <summary>
    /// With two orders and five seconds to wait, the price reads 1 beside the order's icon and the
    /// countdown is hidden; once IsGoldFree holds, the free badge takes the place of the price.
    /// </summary>
    private void BindGoldSingle()
    {
        bool hasOrder = Recruiting.FreeDraws > 0;
        free.ActiveSelf = IsGoldFree;
        goMoney.ActiveSelf = !IsGoldFree;
        goFreeTime.ActiveSelf = !IsOneFree;
        moneyIcon.Name = hasOrder ? VelkAtlasHelper.DropIcon(Recruiting.OneDraw) : "icon_yuanbao";
        money.Text = hasOrder ? "1" : $"{myInitResp.money}";
        VelkShowTimeEx(freeTime, myInitResp.nextFreeTime);
        orders.Object.ActiveSelf = hasOrder;
        orders.Text = Local("draw_orders", Recruiting.FreeDraws);
    }

    private void BindSilverSingle()
    {
        silverFree.ActiveSelf = IsSilverFree;
        goSilverMoney.ActiveSelf = !IsSilverFree;
        goSilverFreeTime.ActiveSelf = ShowSilverFreeTime;
        silverFreeCount.Text = Local("LookForFreeCount", myInitResp.silverFreeCount, myInitResp.silverFreeTotalCount);
        silverMoney.Text = $"{myInitResp.silverMoney}";
        VelkShowTimeEx(silverFreeTime, myInitResp.nextSilverFreeTime);
    }

    /// <summary>
    /// At zero or below, the label keeps its last text.
    /// </summary>
    private static void VelkShowTimeEx(Label label, long milliseconds)
    {
        if (milliseconds > 0)
            label.Text = Durations.InWords("NextLookForFreeTime", milliseconds);
    }

    // ---- paying ----

    public void OnlookforVelkClick(SceneObject sender) => VelkDoLookFor(IsOneFree ? 0 : myInitResp.money, 1);

    public void OnlookfortenVelkClick(SceneObject sender) => VelkDoLookFor(myInitResp.tenMoney, Ten);

    public void OnsilverlookforVelkClick(SceneObject sender) => VelkDoSilverLookFor(IsSilverFree ? 0 : myInitResp.silverMoney, 1);

    public void OnsilverlookfortenVelkClick(SceneObject sender) => VelkDoSilverLookFor(myInitResp.silverTenMoney, Ten);

    /// <summary>
    /// The lock is tested before the purse, so a second press during a draw asks for nothing. A
    /// free draw has price 0 and is left out of the spending report.
    /// </summary>
    private void VelkDoLookFor(int price, int count)
    {
        if (inLookFor || !Recruiting.CheckGold(this, price))
            return;
        if (price > 0)
            PublisherReports.SpendsGold(price, $"GoldLookFor_{count}");
        Draw(count, forSilver: false);
    }

    private void VelkDoSilverLookFor(int price, int count)
    {
        if (!inLookFor && TopBar.CheckSilver(price))
            Draw(count, forSilver: true);
    }

    /// <summary>
    /// The lock is set before the request, so that an answer arriving at once can still release it.
    /// </summary>
    private void Draw(int count, bool forSilver)
    {
        inLookFor = true;
        ShowPanel(false);
        Session.DoLookFor(count, forSilver, VelkOnRespSuccess, EndResults);
    }
}
