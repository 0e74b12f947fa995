/*
 * Builds and clears what lasts as long as a session. InitManager.afterUpdate leads here: old
 * objects go first, tables are reloaded if files are new, then cameras and loaders are made, and
 * CacheAssets calls OpenSessionWindows, which binds the hooks last. ClearStatus is the way back.
 * The list ofTheSession ties both ends together: a root object made here but missing there would
 * outlive its session and be made a second time by the next.
 */
using Banners.Client.Library;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

// What belongs to a session: made each time the start screen has connected, taken down when the player leaves.
public static partial class InitScene
{
    /// <summary>
    /// Destroy compares these with the names of root objects exactly, case included, and passes
    /// over a name that no root bears. LevelBehaviour is not listed because it is a component on
    /// the game's own root and is removed by itself.
    /// </summary>
    private static readonly string[] ofTheSession =
    [
        "BattleCam",
        "HudTextCamera",
        "SysNoticeCam",
        "MainSceneLoader",
        "xqPush",
        "levelup",
        "HudTextRoot",
        "FightHUDInfo",
        "Dialog",
        "BattleLoading",
        "topwindow",
        "floatView",
        "sysnoticeview",
        "guide",
        "MainCam",
        "centerview",
        "chatwindow",
        "descWindow",
        "talentDescWindow",
        "WiseskillDesWindow",
    ];

    /// <param name="updated">New files have come: tables and windows made from the old ones are made anew.</param>
    public static void afterUpdate(SceneObject root, bool updated)
    {
        root.Get<LevelBehaviour>()?.Destroy();
        // The start screen may connect again without a logout before it.
        Destroy(ofTheSession);
        if (updated)
        {
            // Init made these three, and they normally outlive a session. OpenSessionWindows opens
            // them again under the same flag, so both tests must stay alike: otherwise the windows
            // would be missing or there twice.
            Destroy("alertview", "Loading", "shadow");
            ObjectCache.instance.ClearGroup(FirstGroup);
            ResTableContainer.UnloadAll();
            ResTableContainer.LoadTables();
        }
        BindFiles();
        SysDelegate.getLocalStr = VelkLocalizationWrapper.getLocalStr;
        // The start screen needs only two of them.
        Figures.MakeAhead();
        root.Add<LevelBehaviour>();
        createBattleCamera();
        createUICamera("HudTextCamera", 4, Layers.Number("HudText"), 320, -100, 20);
        createUICamera("SysNoticeCam", 8, Layers.Number("SysNotice"), 320, -200, 200);
        Make<VelkMainSceneLoader>("MainSceneLoader");
        Make<VelkPlayerLevelUpBehaviour>("levelup");
        MakeFloatingTexts();
        // The windows are opened in the callback and not after this call, because Open silently
        // returns when the cache cannot create the object.
        ObjectCache.instance.CacheAssets(
            false,
            FirstGroup,
            null,
            () => OpenSessionWindows(updated),
            "alertview",
            "Dialog",
            "Loading",
            "topwindow",
            "guide",
            "BattleLoading",
            "floatView",
            "shadow",
            "sysnoticeview",
            "centerview",
            "chatwindow",
            VelkChatMessageList.Cell,
            "WiseskillDesWindow",
            "couplebackfx",
            "descWindow",
            "talentDescWindow"
        );
    }

    public static void ClearStatus(SceneObject root)
    {
        root.Get<LevelBehaviour>()?.Destroy();
        // The view must still be alive for this, so it comes before Destroy(ofTheSession), which
        // takes it down.
        Living<VelkSysNoticeView>()?.EndMove();
        HttpBehaviour.instance.EndSession();
        VelkHttpWrapper.instance.VelkClear();
        ChatManager.instance.clear();
        mainVelkUIManager.clear();
        mainVelkUIManager.ForgetLogin();
        pveVelkUIManager.currentDaGuan = pveVelkUIManager.currentXiaoGuan = 0;
        Destroy(ofTheSession);
        // BindSessionWindows sets this again for the next session.
        SysDelegate.hideFloatHint = null;
        LocalPlayerData.CurrentZoneName = "";
    }

    /// <summary>
    /// Texts and titles hang under one root that MyUIRoot scales to the screen, with the texts on
    /// the higher panel depth. The child bears its parent's name, but Destroy looks at roots alone
    /// and so matches the outer object.
    /// </summary>
    private static void MakeFloatingTexts()
    {
        int layer = Layers.Number("HudText");
        var root = new SceneObject("HudTextRoot") { Layer = layer };
        root.Add<MyUIRoot>();
        var texts = new SceneObject("HudTextRoot", root) { Layer = layer };
        texts.Add<Panel>().Depth = 1;
        texts.Add<HUDTextManager>().assetName = "ui_item_hudtext";
        var titles = new SceneObject("HudTitleRoot", root) { Layer = layer };
        titles.Add<Panel>().Depth = 0;
        titles.Add<HudTitleManager>().assetName = "ui_item_hudtitle";
        var styles = Make<FightHUDInfo>("FightHUDInfo");
        GlobalDelegate.showFightHUDText = static (target, fromLeftToRight, type, val) =>
            Living<FightHUDInfo>()?.VelkShowText(target, fromLeftToRight, type, val);
        SysDelegate.clearHudText = static () => Living<HUDTextManager>()?.VelkClearText();
        styles.VelkInitHudInfo();
    }

    private static void OpenSessionWindows(bool updated)
    {
        Open<VelkUIDialog>("Dialog");
        Open<VelkBattleLoading>("BattleLoading");
        // Without new files the alert window from Init is still open, and opening it here would
        // make a second one. The same holds for Loading and shadow below.
        if (updated)
            Open<VelkAlertView>("alertview");
        if (updated)
            Open<VelkLoading>("Loading");
        Open<VelkTopWindowContent>("topwindow");
        Open<DescProp>("descWindow");
        Open<TalentDescProp>("talentDescWindow");
        Open<WiseskillDesView>("WiseskillDesWindow");
        Open<VelkNewGuideController>("guide");
        // Open has just made the guide active, so it is hidden again. The lookup may find nobody
        // if the cache lacked the asset.
        Living<VelkNewGuideController>()?.Hide();
        Open<VelkFloatView>("floatView");
        if (updated)
            Open<VelkShadow>("shadow");
        Open<VelkSysNoticeView>("sysnoticeview");
        Open<VelkCenterView>("centerview");
        Open<VelkChatWindow>("chatwindow");
        BindSessionWindows();
    }

    // Only objects that stand by themselves: parts of a window may bear the same names.
    private static void Destroy(params ReadOnlySpan<string> names)
    {
        // ToArray fixes the matches first, since freeing an object may change World.Roots while it
        // is being walked.
        foreach (string name in names)
        foreach (var o in World.Roots.Where(r => r.Name == name).ToArray())
            Utils.Free(o);
    }
}
