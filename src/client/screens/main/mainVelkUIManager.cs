using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The main screen: the city, the player's generals standing before it, and the ways to everything else. It lies below all other
/// windows. The window binds the fields by their names, and may lack any of them.
/// </summary>
public sealed partial class mainVelkUIManager : BaseVelkUIManager
{
    private const string Group = "Main",
        BubbleLeft = "ui_item_maindialogleft",
        BubbleRight = "ui_item_maindialogright";

    /// <summary>The notices are still to begin; once a login.</summary>
    public static bool MoveSysNotice = true;

    /// <summary>The publisher knows that the player is in the game; once a login.</summary>
    public static bool hasLogin;

    public UI3DFX? chongzhiBackFx,
        chongzhiFrontFx,
        chuzhengFX,
        snowFx,
        redPackageFx;
    public SceneObject? addBtn,
        dialogObj,
        zhangfeiStretch,
        zhangfeiBtn,
        logoTexture,
        storeObj,
        chatObj,
        payBtn,
        vipBtn,
        payAddBtn;

    /// <summary>The player and the team that he leads into the campaign.</summary>
    public VelkMainPBResponse? resp;

    public Camera? main3DCamera;
    public SceneObject? cfwCam;
    public VelkObjectPicker? objPicker;

    /// <summary>The generals answer a tap.</summary>
    public bool canSelectWuJiang,
        enableListen;

    /// <summary>The windows that open by themselves are still to come.</summary>
    public bool isIniting;

    public bool fromDisable,
        hasShowWindow;

    public override string VelkgroupName => Group;

    /// <summary>By the ways to everything else, and the chat.</summary>
    public override float TakenFoot => 160;

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        (numbers, purses) = (new(this), new(this, silver, gold, power, maxPower));
        storeObj = Object.Path("topwindow/topRight/store");
        chatObj = Object.Path("bottomwindow/leftwindow/Liaotian");
        payBtn = Object.Path("vip/vip");
        vipBtn = Object.Path("topwindow/topleft/vipRight");
        payAddBtn = Object.Path("topwindow/topleft/value/value/gold/addgold");
        wiseskillObj = Object.Path("bottomwindow/bottom/buttons/WiseSkillBtn");
        wiseskillHint = wiseskillObj?.Find("hint");
        freePowerLogo = freePowerObj?.Find("icon")?.Get<Sprite>();
        freePowerLabel = freePowerObj?.Find("Label")?.Get<Label>();
        activityPveTitle = Object.Find("Activitypve")?.Find("Label")?.Get<Label>();
    }

    public override void VelkDoActive()
    {
        SysDelegate.closeBattleCam?.Invoke();
        MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, VelkPlayerInfoChanged);
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        Utils.SetActive(dialogObj, false);
        Utils.SetActive(zhangfeiStretch, false);
        canSelectWuJiang = hasShowWindow = false;
        isIniting = true;
        ObjectCache.instance.CacheAssets(
            false,
            Group,
            null,
            static () =>
            {
                ObjectCache.instance.WarmupPool(BubbleLeft, 3);
                ObjectCache.instance.WarmupPool(BubbleRight, 3);
            },
            BubbleLeft,
            BubbleRight,
            "ui_item_mainchat",
            VelkChatMessageList.Cell
        );
        Session.VelkLoadMain(
            main =>
            {
                Utils.SetActive(addBtn, false);
                if (!hasLogin)
                {
                    ReportEntry(main.playerInfo!);
                    // The game has ended before it could tell him.
                    owesFeast = Session.HasUntoldLevel;
                }
                // Only this reply tells that the game is under review, and so has another main screen.
                if (AuditMapHelper.instance.LoadValue(Object.Name) != Object.Name)
                {
                    UIController.instance.ResetMain(Object.Name, false, null);
                    return;
                }
                resp = main;
                JoinChat();
                VelkDoInit(onFinished);
            },
            () => ShowLastState(onFinished)
        );
    }

    /// <summary>Nobody waits for the chat: should that get lost, the next minute's news bring him in.</summary>
    private void JoinChat()
    {
        if (Features.Chat.IsOpen && VelkChatWindow.instance.IsAlive())
            Hear(VelkChatWindow.instance.VelkInitChatInfo);
    }

    private static void ReportEntry(VelkPlayerInfo player)
    {
        Sdk.enterGame(
            Session.VelkserverDbName,
            Session.VelkserverName,
            player.playerId,
            player.nickName,
            player.Level,
            player.VipLevel
        );
        hasLogin = true;
    }

    /// <summary>The server refuses: what is known of the player is still true. Without a first answer there is nothing to show.</summary>
    private void ShowLastState(Action? onFinished)
    {
        if (!hasLogin)
            return;
        resp = new() { playerInfo = Session.VelkPlayerInfo, formation = Session.BattleFormation };
        VelkDoInit(onFinished);
    }

    private void VelkDoInit(Action? onFinished)
    {
        Utils.SetActiveSelf(chatObj, false);
        if (Sdk.HideSubmit)
            foreach (var shop in (SceneObject?[])[payBtn, vipBtn, payAddBtn, storeObj])
                Utils.SetActiveSelf(shop, false);
        VelkInitPlayerInfo(resp!.playerInfo!);
        Utils.SetActiveSelf(logoTexture, Session.VelkShowLogo);
        LoadHint();
        onFinished?.Invoke();
        canSelectWuJiang = false;
        if (Session.VelkGetAllWuJiangs().Count > 1 || !VelkUIDialog.instance.IsAlive())
            VelkdoInit();
        else
            VelkUIDialog.instance.Debate(
                "FirstMainDialog",
                null,
                VelkdoInit,
                resp.formation?.wuJiangs.FirstOrDefault() ?? "",
                false
            );
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        chongzhiBackFx?.Play();
        chongzhiFrontFx?.Play();
        VelkShowFx(VelkFreePowerHint(), freePowerFx);
        if (Session.VelkNewYearFxsName is [var snow, .. var more])
        {
            snowFx?.Play(snow, null);
            if (World.Random.Next(3) == 0 && more is [{ Length: > 0 } envelopes, ..])
                redPackageFx?.Play(envelopes, null);
        }
        SysDelegate.showMainScene?.Invoke(true);
    }

    public override void VelkDoEnable()
    {
        VelkUpdatePlayer();
        Start(DoEnableListen());
        VelkDoUnlock();
        if (!fromDisable)
            SpringOpenEntries();
        StartAnew(RandomSay(), nameof(RandomSay));
        StartAnew(powerAdd(), nameof(powerAdd));
        StartAnew(MoWangFight(), nameof(MoWangFight));
        StartAnew(LimitBossTime(), nameof(LimitBossTime));
        StartAnew(OnlineGiftTime(), nameof(OnlineGiftTime));
        if (!Sdk.HideSubmit && !Sdk.HideActivity)
            StartAnew(ShowSecretStore(), nameof(ShowSecretStore));
        if (MoveSysNotice)
        {
            MoveSysNotice = false;
            if (VelkSysNoticeView.instance.IsAlive())
                VelkSysNoticeView.instance.StartMove();
            if (VelkCenterView.instance.IsAlive())
                VelkCenterView.instance.VelkShow();
        }
        if (!cfwCam.IsAlive())
            MakeCamera();
        if (!objPicker.IsAlive())
            objPicker = VelkObjectPicker.VelkCreate(cfwCam!, main3DCamera!);
        if (showWuJiangs.Values.Any(static general => !general.IsAlive()))
            VelkDoShow3D();
        AudioManager.instance.PlayMainMusic();
        Play(chuzhengFX);
        MsgCenter.instance.Subscribe(VelkWorkMsg.Notify_RestartLegion, VelkRestartLegion);
    }

    /// <summary>The entries pop up one after another, and are all there before the mouse is.</summary>
    private void SpringOpenEntries()
    {
        float delay = 0;
        foreach (var entry in Object.GetBelow<Lively>(inactive: false))
            PopIn.Begin(entry.Object, delay += 0.008f);
    }

    // The click that closed a window is not meant for the general behind it.
    private IEnumerator DoEnableListen()
    {
        yield return null;
        enableListen = true;
    }

    private void MakeCamera()
    {
        main3DCamera = StageCamera.Make(
            "cfwMainCam",
            new(0, 2.2f, 6.9f),
            StageCamera.Frontal,
            fieldOfView: 32,
            far: 500,
            depth: 0
        );
        cfwCam = main3DCamera.Object;
        cfwCam.Add<EventCamera>();
        cfwCam.Add<CityDrift>();
    }

    public override void VelkDoAfterChangeWindow()
    {
        if (fromDisable && hasShowWindow)
            LetGuideGoOn();
        else if (!isIniting)
            VelkdoChangeWindow();
    }

    /// <summary>Hands the screen to the guide, unless a window opens by itself first.</summary>
    private void VelkdoChangeWindow()
    {
        if (Session.VelkShowMainHuoDong && ShowHuoDongFlag || Session.VelkShowMainWuJiang && ShowMainWuJiangFlag)
            return;
        LetGuideGoOn();
    }

    private void LetGuideGoOn()
    {
        base.VelkDoAfterChangeWindow();
        // It may point at a button of the bar.
        if (Guide is { canGuide: true } && shrinked)
            bottomList?.DirectSlideIn(() => Shrinked(false));
    }

    public override void VelkDoShow3D()
    {
        VelkRecycle();
        VelkClearUnbattledWuJiang();
        VelkDoLoadWuJiangs();
    }

    public override void VelkdoHide()
    {
        base.VelkdoHide();
        Utils.SetActiveSelf(cfwCam, false);
        VelkRecycle();
    }

    public override void VelkdoUnhide()
    {
        Utils.SetActiveSelf(cfwCam, true);
        base.VelkdoUnhide();
        VelkDoShow3D();
        // What was to open by itself has gone with the hidden window's routines.
        if (!hasShowWindow)
            VelkdoInit();
    }

    public override void VelkDoDisable()
    {
        enableListen = false;
        base.VelkDoDisable();
        foreach (var general in showWuJiangs.Values)
            HUDTextManager.instance.VelkClearText(general);
        Stop(nameof(RandomSay));
        if (!Sdk.HideSubmit)
            fromDisable = true;
        MsgCenter.instance.Unsubscribe(VelkWorkMsg.Notify_RestartLegion, VelkRestartLegion);
    }

    public override void VelkDeActive()
    {
        if (HUDTextManager.instance.IsAlive())
            HUDTextManager.instance.VelkClear();
        Utils.FreeAndNull(ref cfwCam);
        (objPicker, main3DCamera) = (null, null);
        VelkRecycle();
    }

    public override void VelkAfterReloadValue() =>
        Session.VelkLoadMain(
            main =>
            {
                resp = main;
                VelkDoInit(null);
                // Events have begun and ended. Under another window the bars wait until that has closed.
                if (UIController.instance.uiManager == this && AreBarsSet)
                    VelkDoUnlock();
            },
            () => ShowLastState(null)
        );

    // ---- chat ----

    public void OnLiaotianVelkClick(SceneObject sender) => VelkLiaoTianClick(null);

    public void VelkLiaoTianClick(string? content)
    {
        if (Session.ChatType != 0)
            VelkShowWindow(Object, chatVelkUIManager.With(Refresh, content), false, null);
    }

    private static GenSDKHelper Sdk => GenSDKHelper.instance;

    /// <summary>For windows that change the player.</summary>
    private Action Refresh => VelkUpdatePlayer;

    public bool VelkinShowWindow() => UIController.instance.IsShowingWindow;
}
