using System.Collections;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// The first screen. One large button connects to the server and brings the game's files up to date; then the player logs in,
/// chooses a zone and enters it.
/// </summary>
public sealed partial class startVelkUIManager : AccountScreen
{
    private const string Music = "music_login";

    private SceneObject login = null!,
        register = null!,
        zone = null!;
    private SceneObject progressPanel = null!,
        loginPanel = null!,
        sdkPanel = null!,
        guest = null!;
    private SceneObject? facebookLoginGameBtn;
    private Slider progress = null!;
    private Label status = null!,
        total = null!,
        zoneName = null!,
        accountName = null!;
    private Sprite zoneStatus = null!;
    private TextInput account = null!,
        password = null!,
        rAccount = null!,
        rPassword = null!,
        repassword = null!;
    private VelkZoneProp zones = null!;
    private VelkSceneType sceneType = null!;

    private static GenSDKHelper Sdk => GenSDKHelper.instance;

    /// <summary>On a test server the store's reviewers get another main window, and no account to type.</summary>
    private bool IsReviewed => Sdk.IsTest && Sdk.sdkHideSubmit && !sceneType.VelkisGeneralMain;

    public override string VelkgroupName => "Start";

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        progress = Sliders[0];
        (status, total, zoneName, accountName) = (Labels[0], Labels[1], Labels[2], Field<Label>("accountName"));
        zoneStatus = Sprites[0];
        (password, account, rAccount, rPassword, repassword) = (Inputs[0], Inputs[1], Inputs[2], Inputs[3], Inputs[4]);
        (login, register, zone) = (Objects[0], Objects[1], Objects[2]);
        (progressPanel, loginPanel, sdkPanel) = (Panels[0].Object, Panels[1].Object, Panels[3].Object);
        (fx, fxback, fx1) = (Effects[0], Effects[1], Effects.Find(2));
        guest = Field<SceneObject>("guest");
        // Only a window that has the button is so long.
        facebookLoginGameBtn = Objects.Count > 6 ? Field<SceneObject>("facebookLoginGameBtn") : null;
        facebookLoginGameBtn?.ActiveSelf = Sdk.isShowFacebookLoginBtn;
        zones = Panels[2].Object.GetOrAdd<VelkZoneProp>();
        zones.Init();
        ButtonList.Clear();
        sceneType = new();

        password.Changed += _ => VelkOnInputPwd();
        progress.Value = 0;
        status.Text = total.Text = "";
        AudioManager.instance.MusicEnabled = !VelkMusicSetting.VelkMusic_OFF;
        AudioManager.instance.SoundEnabled = !VelkMusicSetting.VelkSound_OFF;
        VelkSetActive(false, false, false, false);
        Velkinit();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        SysDelegate.hideLoading?.Invoke();
        ResTableContainer.LoadTables();
        AudioManager.instance.InitAudios(PlayMusic);
        PrepareScene(onFinished);
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        if (Object.Find("title")?.Get<Sprite>() is { } title)
            Start(Write(title));
    }

    public override void VelkDoEnable()
    {
        EnableScene();
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_ResetStart, VelkOnRestart);
        MsgCenter.instance.Subscribe(VelkWorkMsg.Notify_ResetZone, VelkOnNickBack);
        PlayMusic();
        // A window that lay above this one took them away.
        if (loginPanel.ActiveSelf)
            VelkSetActive(curZoneIndex < 0, false, false, curZoneIndex >= 0);
    }

    public override void VelkDoDisable()
    {
        login.ActiveSelf = register.ActiveSelf = zone.ActiveSelf = false;
        MsgCenter.instance.Unsubscribe(SysMsgDef.Notify_ResetStart, VelkOnRestart);
        MsgCenter.instance.Unsubscribe(VelkWorkMsg.Notify_ResetZone, VelkOnNickBack);
    }

    /// <summary>The publisher has logged the player out, or the server has forgotten him.</summary>
    public void VelkOnRestart(object? info)
    {
        VelkSetActive(false, false, false, false);
        VelkConnectServer();
    }

    /// <summary>The player has given up making a role.</summary>
    public void VelkOnNickBack(object? info) => VelkSetActive(false, false, false, true);

    /// <summary>Shows one of the four, or none. Account, registration and zone share a panel that is there with them only.</summary>
    public void VelkSetActive(bool login, bool sdk, bool register, bool zone)
    {
        (this.login.ActiveSelf, this.register.ActiveSelf, this.zone.ActiveSelf) = (login, register, zone);
        loginPanel.ActiveSelf = login || register || zone;
        sdkPanel.ActiveSelf = sdk;
        // The player can type at once.
        if (login)
        {
            guest.GetBelow<Label>()[0].Text = DeviceOwner == "" ? Local("start_guest") : Local("start_guestNamed", DeviceOwner);
            Pointer.Select((account.Text == "" ? account : password).Object);
        }
        else if (register)
            Pointer.Select((rAccount.Text == "" ? rAccount : rPassword).Object);
    }

    /// <summary>The name of the game appears as a brush would write it.</summary>
    private static IEnumerator Write(Sprite title)
    {
        const float Seconds = 1.1f;
        float start = Clock.Real;
        do
        {
            title.FillAmount = (Clock.Real - start) / Seconds;
            yield return null;
        } while (title.FillAmount < 1);
    }

    private static void PlayMusic() => AudioManager.instance.PlayBg(Music, true, 2, 1);
}
