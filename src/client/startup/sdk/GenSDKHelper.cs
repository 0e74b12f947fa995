namespace Banners.Client;

/// <summary>
/// The bridge to the publisher. Calls go out to <see cref="activity"/>; answers come back as messages to this component's
/// object, which is named "sdk".
/// </summary>
public sealed partial class GenSDKHelper : SingletonBehaviour<GenSDKHelper>
{
    private const string DefaultChannel = "os",
        DefaultPlatform = "os";

    private static DesktopActivity activity = new();

    private Configuration? config;
    private string channel = DefaultChannel,
        subChannel = "",
        platform = DefaultPlatform;
    private bool hasPrologue = true;

    /// <summary>Another publisher takes the place of the desktop's own before the bridge is made.</summary>
    public static void Use(DesktopActivity publisher) => activity = publisher;

    /// <summary>As the last login reply gave it.</summary>
    public string? IP { get; set; }
    public string PlayerId { get; set; } = "";
    public string UserId { get; set; } = "";

    /// <summary>Hides the notice, several entries of the main screen and the running notices, and enters the game without a click.</summary>
    public bool HideChannel { get; set; }

    /// <summary>The store reviews the game: windows have other looks, and payments go through the publisher only.</summary>
    public bool IsPlatformSubmit { get; set; }

    public bool IsTest { get; private set; }

    /// <summary>A new player sees the opening fight first; never on a test server.</summary>
    public bool HasPrologue
    {
        get => hasPrologue && !IsTest;
        set => hasPrologue = value;
    }

    protected override void Wake()
    {
        base.Wake();
        activity.init("", Object.Name, nameof(doLoginSuccess), nameof(doSubmitSuccess), nameof(doLogout), nameof(DoGameQuit));
        var installed = ResourceManager.instance.LoadConfig();
        channel = installed.Text("channel", DefaultChannel);
        subChannel = installed.Text("subchannel", "");
        platform = installed.Text("platform", DefaultPlatform);
        VelkWebViewer.init();
    }

    protected override void OnDestroy()
    {
        lock (queue)
            queue.Clear();
    }

    public void setConfig(Configuration config) => this.config = config;

    public T loadValue<T>(string key, T byDefault) => config == null ? byDefault : config.Value(key, byDefault);

    public bool isShowFacebookLoginBtn => loadValue("isShowFacebookLoginBtn", false);

    // Asked anew each time: the publisher may change its mind while the game runs.
    public string Channel => activity.channel() ?? channel;
    public string SubChannel => activity.subChannel() ?? subChannel;
    public string Platform => activity.platform() ?? platform;
    public string Udid => activity.Udid() is { Length: > 0 } id ? id : Device.Identifier;
    public string? idfa => activity.idfa();
    public string? androidid => activity.androidid();

    /// <summary>Players have accounts of the game itself.</summary>
    public bool isSelfLogin => activity.isSelfLogin() == 1;

    /// <summary>The publisher handles every purchase.</summary>
    public bool is3rdSubmit => activity.is3rdPay() == 1;

    /// <summary>A payment gives a receipt that the server checks.</summary>
    public bool isStandIOSSubmit => activity.isStandardClientPay() == 1;
    public bool submitShowLoading => activity.payShowLoading() == 1;

    /// <summary>On a test server: start screen and nickname window take their review path.</summary>
    public bool sdkHideSubmit => activity.hidePay() == 1;
    public bool HideActivity => IsTest && activity.hideActivity() == 1;
    public bool ShowUserCenter => activity.usercenter() == 1;
    public bool HideSubmit => false;

    public void setMode(bool isTest)
    {
        IsTest = isTest;
        activity.setMode(isTest);
    }

    public string? calcSign(string session, string zoneTag, string key) => activity.calcSign(session, zoneTag, key);

    public void userCenter(string serverId, string serverName, string playerId, string playerName, int level, int vipLevel) =>
        activity.userCenter(serverId, serverName, UserId, playerId, playerName, level, vipLevel);

    public void copyTextToClipboard(string text) => activity.CopyTextToClipboard(text);

    public void gameUpdate(string storeAddress) => activity.gameUpdate(storeAddress);

    public void webView(string address) => activity.loadWebView(address);

    public void doInstall() => activity.doInstall();

    public void setSDKConfig(string key, string value) => activity.setSDKConfig(key, value);

    // What this publisher has no use for. Who waits for an answer gets none.
    public void openAppStore(string storeId) { }

    public void FBLogin(Action<bool, string, string?[]>? onAnswer) { }

    public void ShareScreenShot(string title, string description, Action? onSuccess) { }

    public void ShareLink(string link, string linkName, string caption, string description, Action? onSuccess) { }
}
