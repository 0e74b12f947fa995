/*
 * Fills the static hooks of the delegate classes in stages that follow the start. InitScene.Init
 * binds redrawing before it makes the sdk object, the publisher once the sdk has its
 * configuration, and the first windows when their assets have been cached. Each session then binds
 * the files and, after its windows are opened, the session's hooks. A later stage may replace a
 * hook of an earlier one, as with hasNewGuide, so the order counts.
 */
namespace Banners.Client;

// The framework reaches the game through these. Each call looks up who is there now: windows go and come back with the session.
public static partial class InitScene
{
    /// <summary>
    /// The pattern fails both on a null instance and on one that no longer Exists, so callers get
    /// null in either case and their ?. skips the call. Without the second test a hook could reach
    /// a window that is already gone.
    /// </summary>
    private static T? Living<T>()
        where T : SingletonBehaviour<T> => SingletonBehaviour<T>.instance is { Exists: true } living ? living : null;

    /// <summary>
    /// Static methods, which depend on no window: these hooks hold across sessions, and ClearStatus
    /// leaves them alone.
    /// </summary>
    private static void BindRedrawing()
    {
        UIDelegate.MarkChanged = MarkChangedHelper.MarkChanged;
        UIDelegate.CreatePanel = MarkChangedHelper.CreatePanel;
        UIDelegate.MarkPanelChanged = MarkChangedHelper.MarkPanelChanged;
        UIDelegate.Invalidate = MarkChangedHelper.Invalidate;
        UIDelegate.UpdateWidgets = MarkChangedHelper.UpdateWidgets;
        UIDelegate.UpdatePanels = MarkChangedHelper.UpdatePanels;
        UIDelegate.ResetAnchor = MarkChangedHelper.ResetAnchor;
        UIDelegate.Reshow = MarkChangedHelper.Reshow;
        UIDelegate.RebuildMesh = MarkChangedHelper.RebuildMesh;
        UIDelegate.CalcDepthOffset = MarkChangedHelper.CalcDepthOffset;
        UIDelegate.ResetPanelDepth = MarkChangedHelper.ResetPanelDepth;
    }

    /// <summary>
    /// The lambdas keep the sdk object and read it at each call; a missing sign, idfa or androidid
    /// becomes an empty string. This must run before Init asks AuditMapHelper for the main window,
    /// because LoadValue returns the name unchanged while showAuditWindow is null.
    /// </summary>
    private static void BindPublisher(GenSDKHelper sdk)
    {
        SysDelegate.calcSign = (session, zoneTag, key) => sdk.calcSign(session, zoneTag, key) ?? "";
        SysDelegate.channel = () => sdk.Channel;
        SysDelegate.subChannel = () => sdk.SubChannel;
        SysDelegate.platform = () => sdk.Platform;
        SysDelegate.idfa = () => sdk.idfa ?? "";
        SysDelegate.androidid = () => sdk.androidid ?? "";
        SysDelegate.showAuditWindow = () => sdk.IsPlatformSubmit;
    }

    /// <summary>
    /// Called after the alert, loading and shadow windows have been opened. The lambdas still look
    /// each window up by Living, because afterUpdate destroys and reopens these three when new
    /// files have come.
    /// </summary>
    private static void BindFirstWindows()
    {
        SysDelegate.showAlertView = static (title, content, cancel, onCancel, sure, onSure, is3DFX, forced) =>
            Living<VelkAlertView>()?.VelkShowAlertView(title, content, cancel, onCancel, sure, onSure, is3DFX, forced);
        SysDelegate.showWarning = static (title, content, sure, onSure, is3DFX) =>
            Living<VelkAlertView>()?.VelkShowWarning(title, content, sure, onSure, is3DFX);
        SysDelegate.showBuyCountAlertView = static (title, content, cost, cancel, onCancel, sure, onSure, is3DFX, icon) =>
            Living<VelkAlertView>()
                ?.VelkShowBuyCountAlertView(title, content, cost, cancel, onCancel, sure, onSure, is3DFX, icon);
        SysDelegate.showLoading = static () => Living<VelkLoading>()?.ShowLoading();
        SysDelegate.hideLoading = static () => Living<VelkLoading>()?.HideLoading();
        SysDelegate.hideLoadAll = static () => Living<VelkLoading>()?.HideAll();
        SysDelegate.showLoadCollider = static () => Living<VelkLoading>()?.ShowCollider();
        SysDelegate.hideLoadCollider = static () => Living<VelkLoading>()?.HideCollider();
        // With no loading window alive the answer is false rather than null.
        SysDelegate.isLoadShow = static () => Living<VelkLoading>()?.isLoading() ?? false;
        SysDelegate.showShadow = static (before3D, depth) => Living<VelkShadow>()?.Show(before3D, depth);
        SysDelegate.hideShadow = static () => Living<VelkShadow>()?.Hide();
        SysDelegate.hasTopWindow = static () => Living<VelkTopWindowContent>() != null;
        SysDelegate.hasChatWindow = static () => Living<VelkChatWindow>() != null;
        // Asks only whether the guide is there. BindSessionWindows later puts HasNewGuide in its
        // place, which also looks at the zone.
        SysDelegate.hasNewGuide = static () => Living<VelkNewGuideController>() != null;

        // Unlike the lookups above, these method groups stay tied to the controller of this
        // moment. If UIController were ever made anew, they would have to be bound again, or
        // events would go on to the old one.
        var windows = UIController.instance;
        SysDelegate.OnClick = windows.OnClick;
        SysDelegate.OnDoubleClick = windows.OnDoubleClick;
        SysDelegate.OnHover = windows.OnHover;
        SysDelegate.OnInput = windows.OnInput;
        SysDelegate.OnKey = windows.OnKey;
        SysDelegate.OnLeave = windows.OnLeave;
        SysDelegate.OnPress = windows.OnPress;
        SysDelegate.OnRelease = windows.OnRelease;
        SysDelegate.OnSelect = windows.OnSelect;
        SysDelegate.OnSubmit = windows.OnSubmit;

        SysDelegate.getLocalStr = VelkLocalizationWrapper.getLocalStr;
        SysDelegate.playUISound = AudioManager.instance.PlayUI;
        SysDelegate.playLocalFx = FXManager.instance.PlayLocal;
        SysDelegate.clearAtlas = AtlasManager.instance.clear;
        SysDelegate.clearStarResource = VelkStarHelper.VelkClearResource;
        // Goes through InitManager because that passes on its own Object, the root from which
        // ClearStatus takes LevelBehaviour.
        SysDelegate.clearStatus = InitManager.instance.ClearStatus;
        GlobalDelegate.getPixelScale = static () => ScaleManager.instance.Scale;
        GlobalDelegate.leaveRefusedFight = IntoBattle.Retreat;
    }

    /// <summary>
    /// Each hook gets the same loader closed over another message type, tied to the ResourceManager
    /// of this moment. afterUpdate calls this for each session, after the tables have been reloaded
    /// if files are new.
    /// </summary>
    private static void BindFiles()
    {
        GlobalDelegate.loadFirstBattle = ResourceManager.instance.LoadResTable<Messages.PBLevelInfo>;
        GlobalDelegate.loadShowSkillLevel = ResourceManager.instance.LoadResTable<Messages.LevelInfo>;
        GlobalDelegate.loadWarriorDataDict = ResourceManager.instance.LoadResTable<Messages.WarriorDataDict>;
    }

    /// <summary>
    /// Runs as the last step of OpenSessionWindows. Apart from hideFloatHint, ClearStatus leaves
    /// these hooks set: those that go through Living then find nobody and do nothing until the next
    /// session.
    /// </summary>
    private static void BindSessionWindows()
    {
        SysDelegate.ShowTopWindowContent = static (before3D, depth) => Living<VelkTopWindowContent>()?.Show(before3D, depth);
        SysDelegate.HideTopWindow = static () => Living<VelkTopWindowContent>()?.Hide();
        SysDelegate.BindValue = static () => Living<VelkTopWindowContent>()?.BindValue();
        SysDelegate.HideChatWindow = static () => Living<VelkChatWindow>()?.VelkHide();
        SysDelegate.onBattleLoading = static part => Living<VelkBattleLoading>()?.VelkOnLoading(part);
        SysDelegate.hideBattleLoading = static () => Living<VelkBattleLoading>()?.VelkHide();
        SysDelegate.showMainScene = static show => Living<VelkMainSceneLoader>()?.ShowScene(show);
        SysDelegate.closeBattleCam = static () => Living<BattleCamera>()?.Close();
        SysDelegate.hasNewGuide = HasNewGuide;
        // Without a living guide the ?. skips the argument too, so the cast is tried only when
        // somebody takes the window. Then anything but a UIManager or null throws.
        SysDelegate.changeWindow = static window => Living<VelkNewGuideController>()?.ChangeWindow((UIManager)window);
        SysDelegate.hideFloatHint = static () => Living<VelkFloatView>()?.VelkHide();
        // No Living here: the wrapper is made by Init and is not among the objects taken down with
        // the session.
        SysDelegate.playerId = static () => VelkHttpWrapper.instance.VelkPlayerInfo.playerId;
        SysDelegate.serverDbName = static () => VelkHttpWrapper.instance.VelkserverDbName;
        GlobalDelegate.debate = static (key, init, onFinished, general, again) =>
            Living<VelkUIDialog>()?.Debate(key, init, onFinished, general, again);
        CoreDelegate.playSceneSoldierAni = VelkPlaySceneSoldierAni.VelkPlay;
    }

    // Before a zone is entered, and on a test server, the guide waits until the publisher shows its payments.
    private static bool HasNewGuide()
    {
        if (Living<VelkNewGuideController>() == null)
            return false;
        string zone = VelkHttpWrapper.instance.VelkserverDbName;
        // && binds before ||. A name such as "s12" gives true at once; "" and "s-12" fall through
        // to the publisher's flag and give true only while sdkHideSubmit is false.
        return zone != "" && !zone.Contains('-') || !GenSDKHelper.instance.sdkHideSubmit;
    }
}
