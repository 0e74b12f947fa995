/*
 * Runs the window of the meal from loading to reward. VelkDoInitShow loads the assets and the
 * scene and fetches the meal's state and the generals; VelkDoShowUI then makes the camera and
 * checks the first general. A checked general comes back through VelkLoadWuJiangDetail, which sets
 * currentWuJiang and has his model loaded. A click on his bubble sends the claim, and Served and
 * Celebrate show the result. Meanwhile Refresh watches myResp and switches the table between laid
 * and eaten.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The day's meal: the player chooses a general to share it with, and gets stamina.</summary>
public sealed partial class freepowerVelkUIManager : UIManager
{
    private const string Scene = "cs_chat_night",
        Bubble = "ui_item_freepowerdialog";
    private const int GeneralsInView = 7;

    private VelkLieZhuanWuJiangList wuJiangList = null!;
    private SceneObject successPanel = null!,
        powerObj = null!;
    private VelkFreePowerResp myResp = new();
    private List<WuJiangBase> wujiangs = [];
    private WuJiangBase? currentWuJiang;
    /// <summary>
    /// Cleared by a successful claim and set again by a new day; while it is false, Invite makes no
    /// bubble.
    /// </summary>
    private bool showDialog = true;

    public override string VelkgroupName => "freepower";

    private Label power => Labels[0];
    private SceneObject goCollider => Objects[2];
    private SceneObject stretch => Objects[5];
    private UI3DFX leftFX => Effects[0];
    private UI3DFX rightFX => Effects[1];

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        wuJiangList = Objects[0].Add<VelkLieZhuanWuJiangList>();
        wuJiangList.OnDetailVelkClick = VelkLoadWuJiangDetail;
        var swipe = Objects[1].Add<FingerMove>();
        swipe.onSlideLeft = () => Act(() => Step(1));
        swipe.onSlideRight = () => Act(() => Step(-1));
        (successPanel, powerObj) = (Objects[3], Objects[4]);
    }

    public override void VelkDoActive() => SysDelegate.closeBattleCam?.Invoke();

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        List<string> assets = ["ui_item_liezhuanwujiang", Bubble];
        VelkAssetHelper.VelkAddScene(assets, Scene, LightmapTime.Night);
        WithAssets(Open, assets);

        void Open()
        {
            successPanel.ActiveSelf = false;
            VelkUI3DHelper.instance.Load3DSence(Scene);
            VelkLoadValue();
            onFinished();
        }
    }

    /// <summary>A new day lays the table again.</summary>
    public override void VelkAfterReloadValue()
    {
        showDialog = true;
        VelkLoadValue();
        // The list was fetched anew, so he is sought by name. If he is missing, FindIndex gives -1
        // and Max turns it into 0, the first general.
        Choose(Math.Max(0, wujiangs.FindIndex(general => general.name == currentWuJiang?.name)));
    }

    private void VelkLoadValue()
    {
        // Refresh reads the field on every frame, so a state that is replaced while it waits is
        // noticed.
        Session.VelkInitFreePower(state => myResp = state);
        wujiangs = Session.VelkGetFreePowerWuJiangs();
        wuJiangList.UpdateList(wujiangs, 0, false);
        StartAnew(Refresh(), nameof(Refresh));
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        CreateCamera();
        wuJiangList.Reposition();
        // Only the first showing picks a general; later ones keep the player's choice.
        if (currentWuJiang == null)
            Choose(0);
        if (wujiangs.Count <= GeneralsInView)
            return;
        leftFX.Play();
        rightFX.Play();
    }

    public override void VelkDoEnable() => AudioManager.instance.PlayMainMusic();

    public override void VelkDoAfterEnable()
    {
        Utils.SetLayer(goCollider, LayerManager.After3DUILayer);
        // Brings back the bubble that VelkDoDisable removed. If no model is there yet, this does
        // nothing and DoAni invites after his arrival.
        Invite();
    }

    /// <summary>The bubble lies above all windows.</summary>
    public override void VelkDoDisable() => RemoveBubble();

    public override void VelkDoShow3D()
    {
        SysDelegate.showMainScene?.Invoke(false);
        VelkUI3DHelper.instance.ShowScene(Scene, default, default, LightmapTime.Night);
    }

    public override void VelkdoHide() => cfwCam?.ActiveSelf = false;

    public override void VelkdoUnhide() => cfwCam?.ActiveSelf = true;

    public override void VelkDeActive()
    {
        RemoveModel();
        cfwCam?.Destroy();
        VelkUI3DHelper.instance.RecycleAll();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    // ---- the company ----

    private void Step(int by) => Choose(wujiangs.IndexOf(currentWuJiang!) + by);

    private void Choose(int index)
    {
        // An index outside the list gives null and changes nothing, so a swipe past either end is
        // ignored: with three generals, a step on from index 2 asks for 3 and finds nobody.
        if (wujiangs.ElementAtOrDefault(index) is { } general)
            wuJiangList.VelkCheckedValue = general;
    }

    public void VelkLoadWuJiangDetail(WuJiangBase general)
    {
        // Must be set before loading, since Arrived frees a model whose general isn't the current
        // one.
        currentWuJiang = general;
        power.Text = Local("freepower_explain", VelkAssetHelper.VelkFreePowerCount(general));
        // Empties currentObj first, because Arrived accepts a model only while the place is free.
        RemoveModel();
        VelkLoad3DWuJiang(general);
    }

    // ---- the meal ----

    private IEnumerator Refresh()
    {
        OfferMeal(true);
        // Ends as soon as timesup is false, or the state is null; the bubble goes with the meal.
        while (myResp is { timesup: true })
            yield return null;
        OfferMeal(false);
        RemoveBubble();
    }

    private void OfferMeal(bool isLaid)
    {
        Field<SceneObject>("laid").ActiveSelf = isLaid;
        Field<SceneObject>("eaten").ActiveSelf = !isLaid;
    }

    public void OnSleepBtnVelkClick(SceneObject sender) =>
        Session.VelkGetFreePower(myResp.id, currentWuJiang!.name, 0, Served, null);

    private void Served(VelkGetFreePowerResp reply)
    {
        // A refused claim leaves bubble and table as they were, so he can be asked again.
        if (!reply.success)
            return;
        // Keeps Invite from putting the bubble back when the window is enabled again.
        showDialog = false;
        RemoveBubble();
        // Hidden while the success panel already shows; Celebrate brings it up a second after the
        // bow.
        powerObj.ActiveSelf = false;
        successPanel.ActiveSelf = stretch.ActiveSelf = true;
        Start(Celebrate(reply.addPower));
    }

    private IEnumerator Celebrate(int addPower)
    {
        // Waits until the bow is over.
        yield return Start(Bow());
        yield return Wait.Seconds(1);
        powerObj.ActiveSelf = true;
        Field<UI3DFX>("steam").Play();
        Labels[1].Text = Local("freepower_addpower_shiqin", addPower);
        TopBar.UpdateValue();
        wuJiangList.VelkCheckedValue = currentWuJiang!;
    }

    public void OnSureVelkClick(SceneObject sender) => successPanel.ActiveSelf = false;
}
