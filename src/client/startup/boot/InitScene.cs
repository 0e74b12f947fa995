using Banners.Client.Library;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// What is made when the game starts, in an order in which each thing finds what it needs. Most of it lives until the end;
/// what belongs to a session is made by <see cref="afterUpdate"/> and taken down by <see cref="ClearStatus"/>.
/// </summary>
public static partial class InitScene
{
    // Windows that must be there before anything can be shown.
    private const string FirstGroup = "first";

    public static void Init(SceneObject root, string mainWindow)
    {
        SysDelegate.loadResRoot = static (name, decode) =>
            ResourceManager.instance.LoadResTable<ResTableContainer.ResRoot>(name, decode);
        SysDelegate.wwwPost = WWWAdapter.WWWPost;
        SysDelegate.wwwGet = WWWAdapter.WWWGet;
        BindRedrawing();
        var sdk = Make<GenSDKHelper>("sdk");
        AssetSource.Open();
        root.Add<InitBehaviour>();
        root.Add<ObjectCache>();
        root.Add<MsgCenter>();
        root.Add<AudioManager>();
        root.Add<FXManager>();
        Make<ChatManager>("chatManager");

        var config = ResourceManager.instance.LoadConfig();
        sdk.setConfig(config);
        var http = root.Add<HttpBehaviour>();
        http.zoneTag = $"{config.Text("zoneTag")},{sdk.Platform.ToLowerInvariant()}";
        http.serverURL = config.Text("LoginURL");
        BindPublisher(sdk);

        var scale = Make<ScaleManager>("ScaleManager");
        (scale.DesignWidth, scale.DesignHeight) = (1280, 720);
        scale.Init();
        createUICamera("Before3DUICamera", 5, LayerManager.Before3DUILayer, 320, -200, 200);
        createUICamera("After3DUICamera", 1, LayerManager.After3DUILayer, 320, -200, 200);
        Make<UI3DManager>("UI3DRoot");
        Make<UI3dSceneCache>("ui3DSceneCache");
        Make<VelkUI3DHelper>("UI3DHelper");

        Make<VelkHttpWrapper>("httpWrapper");
        SysDelegate.ReportInstall = sdk.doInstall;
        if (sdk.is3rdSubmit)
            sdk.onSubmitbackAction = VelkHttpWrapper.instance.VelkonPayBack;
        Make<DownloadManager>("DownloadManager");
        Make<ReachWrapper>("reach");
        Make<AtlasManager>("atlas");
        Make<FontHelper>("font");

        var window = new SceneObject("root");
        window.Add<MyUIRoot>();
        window.Add<UIController>().MainWindow = AuditMapHelper.instance.LoadValue(mainWindow);
        ObjectCache.instance.CacheAssets(
            false,
            FirstGroup,
            null,
            static () =>
            {
                Open<VelkAlertView>("alertview");
                Open<VelkLoading>("Loading");
                Open<VelkShadow>("shadow");
                Open<CoupleBackFxManager>("couplebackfx");
                BindFirstWindows();
            },
            "alertview",
            "Loading",
            "shadow",
            "couplebackfx"
        );
    }

    private static T Make<T>(string name)
        where T : Component, new() => new SceneObject(name).Add<T>();

    /// <summary>Shows a loaded window outside the stack of windows. The cache has said so when it lacks the asset.</summary>
    private static void Open<T>(string name)
        where T : Component, new()
    {
        if (ObjectCache.instance.CreateObject(name, false) is not { } o)
            return;
        Utils.SetLayer(o, LayerManager.Before3DUILayer);
        Utils.SetActive(o, true);
        o.Add<MyUIRoot>();
        o.Add<T>();
    }
}
