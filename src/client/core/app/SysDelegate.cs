using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Operations of the game that the framework calls without knowing them. Start-up binds each one; before that it is empty.
/// </summary>
public static class SysDelegate
{
    public delegate void ShowAlertView(
        string title,
        string content,
        string canceltitle,
        Action? OnCancelClickMethod,
        string suretitle,
        Action? OnSureClickMethod,
        bool is3DFX,
        bool forced
    );
    public delegate void ShowWarning(string title, string content, string suretitle, Action? OnSureClickMethod, bool is3DFX);
    public delegate void ShowBuyCountAlertView(
        string title,
        string content,
        int cost,
        string canceltitle,
        Action? OnCancelClickMethod,
        string suretitle,
        Action? OnSureClickMethod,
        bool is3DFX,
        string iconSpriteName
    );
    public delegate SceneObject? PlayFxLocal(
        string fxFullName,
        SceneObject parent,
        Action<SceneObject, List<Particles>>? onStart,
        Func<bool>? userHalt,
        Action? onFinish
    );
    public delegate ResTableContainer.ResRoot? LoadResRoot(string tblName, bool decode);

    /// <summary>Hides the toast.</summary>
    public static Action? hideFloatHint;

    /// <summary>Plays a sound of the interface by its name.</summary>
    public static Action<string>? playUISound;

    /// <summary>Plays an effect under an object.</summary>
    public static PlayFxLocal? playLocalFx;

    // Events of widgets: the object, and the name of the event.
    public static Action<SceneObject, string>? OnHover;
    public static Action<SceneObject, string>? OnLeave;
    public static Action<SceneObject, string>? OnPress;
    public static Action<SceneObject, string>? OnRelease;
    public static Action<SceneObject, string>? OnClick;
    public static Action<SceneObject, string>? OnSubmit;
    public static Action<SceneObject, string>? OnDoubleClick;
    public static Action<SceneObject, string, bool>? OnSelect;
    public static Action<SceneObject, string, string>? OnInput;
    public static Action<SceneObject, string, int>? OnKey;

    public static ShowAlertView? showAlertView;

    // The busy overlay, and the invisible one that only keeps clicks away.
    public static Action? showLoading;
    public static Action? hideLoading;
    public static Action? hideLoadAll;
    public static Action? showLoadCollider;
    public static Action? hideLoadCollider;
    public static Func<bool>? isLoadShow;

    /// <summary>Shows the bar of currencies: in front of 3D content or behind it, and how deep.</summary>
    public static Action<bool, int>? ShowTopWindowContent;
    public static Action? HideTopWindow;
    public static Func<bool>? hasTopWindow;

    /// <summary>Progress of the loading battle, 0 to 1.</summary>
    public static Action<float>? onBattleLoading;
    public static Action? hideBattleLoading;
    public static Action<bool>? showMainScene;
    public static Action? closeBattleCam;

    /// <summary>Dims what lies behind a window: in front of 3D content or behind it, and how deep.</summary>
    public static Action<bool, int>? showShadow;
    public static Action? hideShadow;
    public static ShowWarning? showWarning;

    /// <summary>The text of a key in the current language.</summary>
    public static Func<string, string>? getLocalStr;
    public static ShowBuyCountAlertView? showBuyCountAlertView;

    /// <summary>Redraws the values in the bar of currencies.</summary>
    public static Action? BindValue;

    /// <summary>A step of the guide may follow a change of windows.</summary>
    public static Func<bool>? hasNewGuide;

    /// <summary>Tells the guide which screen is now current.</summary>
    public static Action<Component>? changeWindow;

    /// <summary>Reads the file of all tables.</summary>
    public static LoadResRoot? loadResRoot;

    public static Action? clearAtlas;
    public static Action? clearStarResource;

    /// <summary>Tears the session down.</summary>
    public static Action? clearStatus;
    public static Action? clearHudText;

    /// <summary>Starts a transfer: address, body and headers. None when the address is refused.</summary>
    public static Func<string, byte[], Dictionary<string, string>, AbstractWWWAdapter?>? wwwPost;
    public static Func<string, AbstractWWWAdapter?>? wwwGet;

    public static Action? ReportInstall;
    public static Func<string>? playerId;
    public static Func<string>? serverDbName;

    /// <summary>Signs a request: session, tag of the zone, key.</summary>
    public static Func<string, string, string, string>? calcSign;
    public static Func<string>? channel;
    public static Func<string>? subChannel;
    public static Func<string>? platform;
    public static Func<string>? idfa;
    public static Func<string>? androidid;
    public static Action? HideChatWindow;
    public static Func<bool>? hasChatWindow;
    public static Func<bool>? showAuditWindow;
}
