/*
 * Shows the player's own card, switches music and sound, and leads to the windows for name, head,
 * password and account. VelkInitOther fetches the controls, VelkDoInitShow fills them, and
 * VelkDoEnable draws the head and starts a clock that VelkDoDisable stops. The window for the name
 * gets two callbacks, one to redraw the window below and one to redraw the name here; the window
 * for the head gets only the first.
 */
using System.Collections;
using Banners.Client.Library;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The player himself: his card in full, sound and music, his name and head, and his account.</summary>
public sealed partial class mainplayerinfoVelkUIManager : UIManager
{
    private const string Music = "music_main";

    /// <summary>The last moment at which the server has not told its time yet.</summary>
    private const long Unknown = 946_656_000_000;

    private Label playerName = null!,
        level = null!,
        exp = null!,
        playerId = null!,
        lbLevel = null!,
        serverTime = null!;
    private Slider expSlider = null!;
    private Sprite playerHead = null!;
    private SceneObject bindUserObj = null!,
        musicClose = null!,
        soundClose = null!,
        musicOpen = null!,
        soundOpen = null!,
        spMax = null!,
        quitBtn = null!;

    /// <summary>Draws the player's card in the window below.</summary>
    private Action? updatePlayer;

    public override string VelkgroupName => "MainPlayerInfo";
    private SceneObject curVipBtn => Child<SceneObject>("panel/Anchor/content/CurrentVip");

    public override void VelkInitOther()
    {
        ShowShadow = true;
        (playerName, level, exp) = (Labels[1], Labels[2], Labels[3]);
        (playerId, lbLevel, serverTime) = (Labels[4], Labels[5], Labels[6]);
        playerId.Exact = true;
        (expSlider, playerHead, bindUserObj) = (Sliders[0], Sprites[0], Objects[2]);
        (musicClose, soundClose, musicOpen, soundOpen) = (Objects[4], Objects[5], Objects[6], Objects[7]);
        (spMax, quitBtn) = (Objects[8], Objects[9]);
    }

    public static WindowCall With(Action onUpdate) => new("ui_win_mainplayerinfo", [onUpdate]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // Without parameters, or with something else in first place, there is no callback; further
        // parameters are ignored.
        updatePlayer = pars is [Action refresh, ..] ? refresh : null;
        // The panel for another name starts hidden; VelkBindNickName is what shows it.
        HideNickNamePanel();
        ShowCard();
        ShowVip();
        ShowSwitches();
        if (GenSDKHelper.instance.HideSubmit)
            curVipBtn.ActiveSelf = false;
        onFinished();
    }

    public override void VelkDoEnable()
    {
        // The head is drawn here and not in ShowCard, so each enabling picks up the head that the
        // player has by then.
        VelkUpdatePlayerInfo(Player);
        // The name given here is the key by which VelkDoDisable stops the clock, so both have to
        // use the same one.
        StartAnew(ShowTime(), nameof(ShowTime));
    }

    public override void VelkDoAfterEnable()
    {
        if (VelkShadow.instance.IsAlive())
            VelkShadow.instance.BindBackgroundClickAction(OncloseBtnVelkClick);
    }

    public override void VelkDoDisable()
    {
        Stop(nameof(ShowTime));
        serverTime.Text = "";
    }

    // ---- the card ----

    private void ShowCard()
    {
        playerName.Text = Player.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(Player.Level);
        // From the highest level on, the bar is shown full whatever the player has: with 30 of 500
        // the text reads 500/500. Below that level it reads 30/500.
        int now = Player.Level < Session.VelkSysInfo.maxWuJiangLevel ? Player.Exp : Player.NextExp;
        // The cast keeps the fraction, so 30 of 500 gives 0.06. A NextExp of 0 can't be divided by
        // and shows a full bar.
        expSlider.Value = Player.NextExp > 0 ? (float)now / Player.NextExp : 1;
        exp.Text = $"{now}/{Player.NextExp}";
        playerId.Text = Player.playerId;
        Field<Label>("power").Text = Local("me_power", Session.VelkTopFight);
        // Just one of the two is shown: a guest can bind an account, and everybody else can quit.
        bindUserObj.ActiveSelf = Session.VelkIsAnonLogin;
        quitBtn.ActiveSelf = !Session.VelkIsAnonLogin;
    }

    private void ShowVip()
    {
        int vip = Player.VipLevel,
            most = Session.VelkSysInfo.maxVipLevel;
        spMax.ActiveSelf = vip == most;
        // At the highest level there is no next one, so the text gets the level alone. Below it,
        // the text gets the level, the money still missing and the next level: level 3 with 320 of
        // 500 gives 3, 180 and 4. The check in the last argument matters only if the level lies
        // above the highest; then the level itself is repeated.
        lbLevel.Text =
            vip == most
                ? Local("mainplayerinfo_vip", vip)
                : Local(
                    "mainplayerinfo_vipdes",
                    vip,
                    Player.nextVipNeedMoney - Player.currentMoney,
                    vip + 1 > most ? vip : vip + 1
                );
    }

    public void VelkUpdatePlayerInfo(VelkPlayerInfo player) => VelkAtlasHelper.VelkBindPlayerHead(playerHead, player.headTexture);

    private void UpdatePlayerName()
    {
        // The chat is told separately, provided that it exists.
        if (ChatManager.instance.IsAlive())
            ChatManager.instance.UpdateNickName = Player.nickName;
        playerName.Text = Player.nickName;
    }

    private IEnumerator ShowTime()
    {
        // Once the server's time is not known, the label is emptied and the coroutine ends; it
        // doesn't wait for a time to come. The next enabling starts it again.
        while (Session.VelkServerTime > Unknown)
        {
            serverTime.Text = RealmHours.Name($"{RealmHours.Now:yyyy-MM-dd HH:mm:ss}");
            yield return Wait.Seconds(1);
        }
        serverTime.Text = "";
    }

    // ---- sound ----

    private void ShowSwitches()
    {
        // The settings say what is off, so they are turned round here. Of each pair of pictures
        // exactly one is shown.
        bool music = !VelkMusicSetting.VelkMusic_OFF,
            sound = !VelkMusicSetting.VelkSound_OFF;
        (musicOpen.ActiveSelf, musicClose.ActiveSelf) = (music, !music);
        (soundOpen.ActiveSelf, soundClose.ActiveSelf) = (sound, !sound);
    }

    public void OnMusicBtnVelkClick(SceneObject sender)
    {
        // What was off is what will be on: with the setting true, on becomes true and the setting
        // false.
        bool on = VelkMusicSetting.VelkMusic_OFF;
        VelkMusicSetting.VelkMusic_OFF = !on;
        AudioManager.instance.MusicEnabled = on;
        // Only switching on has to start the track, and it does so after the music has been
        // enabled.
        if (on)
            AudioManager.instance.PlayBg(Music, true, 2, 1);
        ShowSwitches();
    }

    public void OnSoundBtnVelkClick(SceneObject sender)
    {
        // Read before the setting is turned round, as for the music.
        bool on = VelkMusicSetting.VelkSound_OFF;
        VelkMusicSetting.VelkSound_OFF = !on;
        AudioManager.instance.SoundEnabled = on;
        ShowSwitches();
    }

    // ---- ways to other windows ----

    public void OncloseBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    public void OnchangeNameBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, changenameVelkUIManager.With(updatePlayer, UpdatePlayerName), true, null);

    public void OnChangeHeadBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, chooseheadVelkUIManager.With(updatePlayer), true, null);

    public void OnBugBtnVelkClick(SceneObject sender) => VelkShowWindow(Object, "ui_win_updatebug", true, null);

    /// <summary>A guest has no password yet: he makes an account first.</summary>
    public void OnChangePswBtnVelkClick(SceneObject sender)
    {
        if (Session.VelkIsAnonLogin)
            OnBindUserVelkClick(sender);
        else
            VelkShowWindow(Object, "ui_win_mainChangePassword", true, null);
    }

    /// <summary>Two windows close when the guest has an account: that one and this.</summary>
    public void OnBindUserVelkClick(SceneObject sender)
    {
        if (Session.VelkIsAnonLogin)
            VelkShowWindow(Object, bindVelkUIManager.With(2), true, null);
    }

    public void OnCopyBtnVelkClick(SceneObject sender)
    {
        // Takes the text of the label, so what is copied is what the player sees.
        GenSDKHelper.instance.copyTextToClipboard(playerId.Text);
        Hint(Local("me_copied"));
    }

    // ---- the account ----

    /// <summary>Forgets who plays; the publisher then lets somebody else in.</summary>
    public void onUserBtnVelkClick(SceneObject sender)
    {
        // Only a guest leaves his name behind as the owner of the device.
        if (Session.VelkIsAnonLogin)
            AccountScreen.DeviceOwner = Player.nickName;
        // The saved login is cleared before the publisher is called, so whatever happens there
        // finds no old player in the preferences. The Player object is not touched, and its values
        // are still passed on below.
        LocalPrefs.SetBool("IsLogin", false);
        LocalPrefs.SetString("PlayerId", "");
        GenSDKHelper.instance.userCenter(
            Session.VelkserverDbName,
            Session.VelkserverName,
            Player.playerId,
            Player.nickName,
            Player.Level,
            Player.VipLevel
        );
    }

    /// <summary>
    /// The restart is handed over with the closing instead of running at once. The lambda is
    /// static, so it holds nothing of the window that closes.
    /// </summary>
    public void onquitBtnVelkClick(SceneObject sender) => VelkReturnBack(Object, static () => Restart.Run(hideShadow: true));
}
