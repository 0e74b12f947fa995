/*
 * Spends gold or a free turn on one or ten fight souls and shows them one after another.
 * VelkDoHuntSoul checks room and gold, hides the controls, blocks touches and starts the censer;
 * when its animation ends, Hunt sends the request. Success leads to VelkOnRespSuccess and the
 * Reveal routine, while a refusal or an error leads back to ShowControls. Prices and the free turn
 * come from myInitResp, which VelkAfterReloadValue fetches, and huntCount carries the size of the
 * hunt through these steps.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.GrowthDesk;

namespace Banners.Client;

/// <summary>The censer that lets out fight souls: objects 0 to 9 show ten, object 10 one.</summary>
public sealed class huntsoulVelkUIManager : BaseVelkUIManager
{
    private const int Ten = 10;
    private const string color = "ffdf7f";

    public SceneObject backPanel = null!,
        controls = null!,
        continueObj = null!,
        hei = null!,
        price = null!,
        freeMark = null!;
    public Label huntAgain = null!,
        money = null!,
        tenMoney = null!,
        nextBest = null!,
        freeTime = null!;
    public SkeletalAnimation censer = null!,
        joylog = null!;
    public UI3DFX incense = null!;

    private VelkHuntSoulInitResp myInitResp = null!;
    /// <summary>
    /// Set when a hunt starts and kept afterwards, so that hunting again repeats the same size.
    /// </summary>
    private int huntCount = 1;
    private Action? backAction;

    public override string VelkgroupName => "hunsoul";

    private bool isFree => myInitResp.nextFreeTime <= 0;

    public override void VelkInitOther() => resetTopWindow = true;

    public override void VelkDoActive() => BattleCamera.instance?.Close();

    public static WindowCall With(Action onBack) => new("ui_win_huntsoul", [onBack]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        backAction = pars.FirstOrDefault() as Action;
        VelkHideSuccess();
        VelkAfterReloadValue();
        onFinished();
    }

    public override void VelkAfterReloadValue() =>
        Session.VelkInitHuntSoulResp(state =>
        {
            myInitResp = state!;
            VelkDoLoad();
        });

    public override void VelkDoEnable()
    {
        base.VelkDoEnable();
        // Behind the bar of currencies.
        Utils.SetLayer(backPanel, LayerManager.After3DUILayer);
        AudioManager.instance.PlayMainMusic();
        incense.Play();
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDeActive()
    {
        FXManager.instance.HaltAll();
        // The helper may already be gone when the window is shut down.
        if (VelkUI3DHelper.instance.IsAlive())
            VelkUI3DHelper.instance.RecycleAll();
        LightmapWrapper.Clear();
    }

    public override void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, backAction);

    private void VelkDoLoad()
    {
        money.Text = $"{myInitResp.money}";
        tenMoney.Text = $"{myInitResp.tenMoney}";
        nextBest.Text = Local("huntsoul_nextBest", color, myInitResp.nextBest);
        VelkShowFree();
    }

    private void VelkShowFree()
    {
        freeMark.ActiveSelf = isFree;
        // The price and the waiting time share one state, the opposite of the free mark.
        price.ActiveSelf = freeTime.Object.ActiveSelf = !isFree;
        freeTime.Text = Durations.InWords("NextLookForFreeTime", myInitResp.nextFreeTime);
    }

    private IEnumerator ShowTime()
    {
        while (true)
        {
            // Redraws once a second, so the mark and the price change places while the window is
            // open. The time itself is not lowered here.
            VelkShowFree();
            yield return Wait.Seconds(1);
        }
    }

    private void VelkHideSuccess()
    {
        // Reveal has to stop first, or it would go on showing cells after they have been hidden.
        Stop(nameof(Reveal));
        continueObj.ActiveSelf = hei.ActiveSelf = joylog.Object.ActiveSelf = false;
        // The bound is inclusive: objects 0 to 9 and also 10, the cell for a single soul.
        for (int cell = 0; cell <= Ten; cell++)
            Objects[cell].ActiveSelf = false;
    }

    /// <summary>The guide never points at a hunt that costs gold.</summary>
    public bool ShowHintFree(SceneObject? target) => isFree;

    public void OngoldhuntsoulVelkClick(SceneObject sender) => VelkDoHuntSoul(1);

    public void OngoldhuntsoultenVelkClick(SceneObject sender) => VelkDoHuntSoul(Ten);

    /// <summary>
    /// The price is worked out anew, so repeating a free single hunt costs gold once the free turn
    /// is used up.
    /// </summary>
    public void OnhuntagainVelkClick(SceneObject sender) => VelkDoHuntSoul(huntCount);

    /// <summary>
    /// A click beside the souls cuts the reveal short and brings the controls back.
    /// </summary>
    public void OnbackgroundVelkClick(SceneObject sender) => ShowControls();

    public void OnequipsoulVelkClick(SceneObject sender) =>
        VelkChangeWindow(
            sender,
            "ui_win_wujiangdetail",
            true,
            static () => (UIController.instance.uiManager as wujiangdetailVelkUIManager)?.VelkClickFightSoul()
        );

    private void ShowControls()
    {
        // Also the way back from a full bag, a refused request and a failed one, so it must
        // restore the idle state from any stage of a hunt.
        VelkHideSuccess();
        controls.ActiveSelf = true;
        censer.Play("closeloop", loop: true);
    }

    private static bool VelkCheckFightSoulCount(int count) =>
        Demand(count + Session.VelkVelkFightSoulCount() < Limits.maxFightSoulNum, "huntsoulfull");

    private void VelkDoHuntSoul(int count)
    {
        if (!VelkCheckFightSoulCount(count))
        {
            ShowControls();
            return;
        }
        // The free turn covers a single hunt; ten cost tenMoney even while isFree is true.
        int gold =
            count == Ten ? myInitResp.tenMoney
            : isFree ? 0
            : myInitResp.money;
        // Leaves before anything is hidden, so the souls of the last hunt stay in view when gold
        // is lacking.
        if (!TopBar.CheckGold(gold))
            return;
        VelkHideSuccess();
        controls.ActiveSelf = false;
        huntCount = count;
        // Blocks touches while the censer plays. Hunt lifts this when the animation ends, and
        // OnDisable does if the window goes away before that.
        VelkLoading.instance.ShowCollider();
        Flourishes.Sound("sound_choujiang", VelkgroupName);
        censer.Play("play", onFinished: () => Act(() => Hunt(gold)));
    }

    // The censer never finishes in a window that is hidden, and nothing else would let the player's touches through again.
    protected override void OnDisable()
    {
        // Hidden controls are the sign that a hunt may have left touches blocked. The loading
        // object is checked first because it may be destroyed already.
        if (VelkLoading.instance.IsAlive() && !controls.ActiveSelf)
            VelkLoading.instance.HideCollider();
    }

    private void Hunt(int gold)
    {
        VelkLoading.instance.HideCollider();
        censer.Play("loop", loop: true);
        PublisherReports.SpendsGold(gold, string.Format(GeneralSDKDef.GoldHuntSoul, huntCount));
        Session.DoHuntSoul(
            huntCount,
            reply =>
            {
                // Any result other than success or a full bag is reported as a lack of gold.
                if (
                    Demand(
                        reply.type == VelkHuntSoulResp.Result_success,
                        reply.type == VelkHuntSoulResp.Result_full ? "huntsoulfull" : "e_tips_goldLack"
                    )
                )
                    VelkOnRespSuccess(reply);
                else
                    ShowControls();
            },
            ShowControls
        );
    }

    private void VelkOnRespSuccess(VelkHuntSoulResp reply)
    {
        TopBar.UpdateValue();
        hei.ActiveSelf = joylog.Object.ActiveSelf = true;
        joylog.Play();
        huntAgain.Text =
            huntCount == 1 ? Local("huntanotherone", myInitResp.money) : Local("huntanotherten", myInitResp.tenMoney);
        reply.items.ForEach(static item => GenSDKHelper.instance.LogUnlockedAchievementItem(item.name));
        // There are ten cells in the row; an eleventh item would land in object 10, which belongs
        // to the single hunt. The routine runs under its name so that VelkHideSuccess can stop it.
        this.Perform(Reveal([.. reply.items.Take(Ten)]), nameof(Reveal));
        LoadHint();
        VelkDoLoad();
    }

    private IEnumerator Reveal(List<VelkHuntSoulRespItem> items)
    {
        foreach (var (index, item) in items.Index())
        {
            if (index > 0)
                yield return Flourishes.Hold(0.1f);
            // The number of items received decides the cell, not huntCount: a lone soul goes to
            // object 10, several fill the row from 0. Waiting for each to grow keeps them in turn.
            yield return VelkShowSoul(Objects[items.Count == 1 ? Ten : index], item);
        }
        continueObj.ActiveSelf = true;
    }

    private IEnumerator VelkShowSoul(SceneObject cell, VelkHuntSoulRespItem item)
    {
        // This method is no iterator itself: the cell is shown and filled as soon as it is called,
        // and just the growing is left to the caller's yield.
        cell.ActiveSelf = true;
        cell.GetOrAdd<VelkHuntSoulItemProp>().BindValue(item);
        Flourishes.Sound("sound_star", VelkgroupName);
        return ShowSoulFX(cell);
    }

    private static IEnumerator ShowSoulFX(SceneObject cell) => Flourishes.Grow(cell, 0.2f, 1);
}
