/*
 * Finds out who the player is and logs him in: by account name and password digest, as a guest of
 * this device, or through the publisher's SDK. The buttons check the input and go through a
 * connection first if none stands; a registration that succeeds goes on to an ordinary login. Each
 * way ends in VelkafterLogin, which stores the player, clears the session and shows the zones. The
 * field pwdStr carries the digest from input to request, so it has to be set before
 * VelkDoLogin(false) or VelkDoRegister is called.
 */
using System.Text;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// Who the player is: an account of his own, a guest, or somebody whom the publisher knows.
public sealed partial class startVelkUIManager
{
    /// <summary>Stands in the field for a password that only its digest is known of.</summary>
    private const string UnknownPassword = "******";

    /// <summary>Digest of the password; null while the one in the field has none yet.</summary>
    private string? pwdStr;

    public void OnLoginVelkClick(object sender)
    {
        string name = NameIn(account);
        if (name == "")
            Warn("NullAccount");
        else if (password.Text == "")
            Warn("NullSecret");
        else if (!VelkAccountValidator.VelkIsValidAccount(name))
            Warn("InvalidAccount");
        else
        {
            // A digest that is already there is kept. After VelkSetPanelPwd the field shows only
            // the placeholder, and a digest of that would match no account.
            pwdStr ??= VelkMd5Pwd(password.Text);
            LoginOrConnect(false);
        }
    }

    public void OnAnonLoginVelkClick(object sender) => LoginOrConnect(true);

    /// <summary>Takes a name along that was typed before he saw that it needs an account.</summary>
    public void OnRegisterVelkClick(object sender)
    {
        // The placeholder means that the name beside it belongs to a remembered account, which
        // needs no registration.
        if (password.Text != UnknownPassword)
            rAccount.Text = account.Text;
        VelkSetActive(false, false, true, false);
    }

    public void OnCancelVelkClick(object sender) => VelkSetActive(true, false, false, false);

    /// <summary>Another account, before the game is entered.</summary>
    public void OnAccountVelkClick(object sender)
    {
        if (Sdk.isSelfLogin)
            VelkSetActive(true, false, false, false);
    }

    public void OnRegBtnVelkClick(object sender)
    {
        string name = NameIn(rAccount),
            secret = rPassword.Text;
        // Input is checked before anything is sent, first the three fields together and then the
        // wording of the name.
        if (FaultIn(rAccount, rPassword, repassword) is { } fault)
            Warn(fault.Text, then: rAccount.Focus);
        else if (!VelkWordFilter.IsValid(name))
        {
            // Unlike the other ways through this method, this one leaves the fields as typed, so
            // that the name can be corrected.
            Warn("warning_name_invalid", "tip", rAccount.Focus);
            return;
        }
        else
        {
            // VelkDoRegister takes only the name and reads the digest from pwdStr, perhaps much
            // later, when the connection stands.
            pwdStr = VelkMd5Pwd(secret);
            if (IsReady)
                VelkDoRegister(name);
            else
                Connect(DoConnectAndRegister(name));
        }
        // Name and digest have been taken over by now, so the fields can be emptied even while the
        // request is under way.
        rAccount.Text = rPassword.Text = repassword.Text = "";
    }

    /// <summary>
    /// Typing makes the digest outdated; the next login by button computes a new one.
    /// </summary>
    public void VelkOnInputPwd() => pwdStr = null;

    public void VelkSetPanelPwd(string pwd)
    {
        // The text goes first: should the field report the change to VelkOnInputPwd, the digest
        // would be wiped if it were set before.
        password.Text = UnknownPassword;
        pwdStr = pwd;
    }

    private void LoginOrConnect(bool anonLogin)
    {
        if (IsReady)
            VelkDoLogin(anonLogin);
        else
            Connect(DoConnectAndLogin(anonLogin));
    }

    public void VelkDoRegister(string usrName)
    {
        // Copied, because pwdStr can change before the reply comes.
        string digest = pwdStr ?? "";
        VelkLoginWrapper.VelkRegister(
            usrName,
            digest,
            WhileOpen<UserLoginResponse>(
                (error, _) =>
                {
                    if (error != null)
                    {
                        VelkSetActive(false, false, true, false);
                        Warn(error, then: rAccount.Focus);
                        return;
                    }
                    // The login that follows reads the account field and pwdStr, so both are
                    // filled before it is called.
                    account.Text = usrName;
                    VelkSetActive(false, false, false, false);
                    VelkSetPanelPwd(digest);
                    VelkDoLogin(false);
                    Sdk.DoRegister(usrName);
                }
            )
        );
    }

    public void VelkDoLogin(bool anonLogin)
    {
        // Only a guest's reply sets this again, so a change from guest to account leaves no trace
        // of the guest.
        Session.VelkIsAnonLogin = false;
        if (Sdk.isSelfLogin)
            VelkselfLogin(anonLogin);
        else
            Sdk.login(said => Session.VelkGenLogin(Said(said), VelkafterLogin, null));
    }

    /// <summary>Through a network of friends that the publisher offers.</summary>
    public void OnFacebookLoginGameVelkClick(object sender) => Sdk.FBLogin(FriendsAnswered);

    private void FriendsAnswered(bool success, string playerId, string?[] said)
    {
        // Said reads seven entries by position, so the array must be at least that long; null
        // entries become empty strings. On failure it is not read at all.
        if (success)
            VelkHttpWrapper.instance.VelkGenLogin(Said(said), Entered, null);
        else
            Log.Info("FacebookLoginGame Failure");

        void Entered(UserLoginResponse reply)
        {
            LocalPrefs.SetBool("IsSelfLogin", false);
            VelkafterLogin(reply);
            Sdk.doFaceBookLogin();
        }
    }

    // What the publisher says about the player, in its order.
    private static VelkGenLoginReq Said(string?[] said) =>
        new()
        {
            msg = said[0] ?? "",
            channel = said[1] ?? "",
            subChannel = said[2] ?? "",
            platform = said[3] ?? "",
            udid = said[4] ?? "",
            imei = said[5] ?? "",
            androidid = said[6] ?? "",
        };

    public void VelkselfLogin(bool anonLogin)
    {
        if (anonLogin)
            LoginAsGuest();
        else
            LoginByName(account.Text, pwdStr ?? "");
    }

    // A login is remembered only once it has worked: a slip of the finger must not cost the one that did.
    private void LoginByName(string name, string digest) =>
        VelkLoginWrapper.VelkLogin(
            name,
            digest,
            WhileOpen<UserLoginResponse>(
                (error, reply) =>
                {
                    // A refused password gets a second try only if the pair sent was the
                    // remembered one and a newer digest is kept. That digest is cleared before the
                    // retry, so a second refusal is shown to the player and cannot go round in a
                    // circle.
                    if (
                        error == $"{HttpBehaviour.ExceptionConst.wrongPwd}"
                        && Remembered == (name, digest)
                        && NewDigest is { Length: > 0 } newer
                    )
                    {
                        NewDigest = "";
                        LoginByName(name, newer);
                        return;
                    }
                    if (error != null)
                    {
                        ShowFailedLogin(error);
                        return;
                    }
                    LocalPrefs.SetBool("IsAnonLogin", false);
                    accountName.Text = name;
                    VelkafterLogin(reply!);
                    // Written after VelkafterLogin has made this player the current user, matching
                    // LoginAgain, which loads the current user before it reads the pair.
                    Remembered = (name, digest);
                }
            )
        );

    private void LoginAsGuest() =>
        HttpBehaviour.instance.Request(
            "newAnonLogin",
            GuestOfThisDevice(),
            WhileOpen<VelkAnonLoginResp>(
                (error, reply) =>
                {
                    if (error != null)
                    {
                        ShowFailedLogin(error);
                        return;
                    }
                    LocalPrefs.SetBool("IsAnonLogin", true);
                    // The server may know the device as belonging to a real account; then its user
                    // id is shown instead of the word for a visitor.
                    accountName.Text = reply!.isAnnoLogin ? Local("start_visitor") : reply.userId;
                    VelkafterLogin(reply.resp!);
                    // Has to follow VelkafterLogin, which clears the session.
                    Session.VelkIsAnonLogin = reply.isAnnoLogin;
                    // LordIn needs the last zone that VelkafterLogin has just stored.
                    DeviceOwner = reply.isAnnoLogin ? LordIn(lastZone) : reply.userId;
                    // A guest leaves an empty pair. For an account the bytes are text in Base64
                    // that holds the digest as text: the bytes of "YWJj" would give "abc".
                    Remembered = reply.isAnnoLogin
                        ? ("", "")
                        : (reply.userId, Encoding.UTF8.GetString(Convert.FromBase64String(Encoding.UTF8.GetString(reply.pwd))));
                }
            ),
            er: true,
            dr: true,
            showLoading: false,
            retry: false,
            includeOther: false
        );

    private string LordIn(string zone) => zoneInfo.Find(z => z.name == zone)?.nickName ?? "";

    private static VelkAnonLoginReq GuestOfThisDevice() =>
        new()
        {
            udid = Sdk.Udid,
            channel = Sdk.Channel,
            imei = Sdk.idfa ?? "",
            androidid = Sdk.androidid ?? "",
        };

    private void ShowFailedLogin(string error)
    {
        VelkSetActive(true, false, false, false);
        Warn(error);
    }

    /// <summary>Every login ends here: the last player's session is forgotten, and the zones of this one are shown.</summary>
    public void VelkafterLogin(UserLoginResponse x)
    {
        // The publisher's logins come here without WhileOpen, so the closed window is checked for
        // once more.
        if (Closed)
            return;
        // With two parts the second counts: "77,1234" gives "1234", while a plain "1234" stays as
        // it is. Sdk.UserId below takes the first part instead.
        string id = VelkcheckPlayerId(x.playerId);
        lastZone = x.lastZone;
        LocalPrefs.SetBool("IsLogin", true);
        LocalPrefs.SetString("PlayerId", id);
        LocalPlayerData.SetCurrentUser(VelkEncode(id));
        Player.playerId = id;
        Session.VelkClear();
        DialogManager.instance.InitDialog();
        if (VelkNewGuideController.instance.IsAlive())
        {
            VelkNewGuideController.instance.GuideHelper = VelkNewGuideHelpler.instance;
            VelkNewGuideController.instance.InitGuide();
        }
        if (TopBar.IsAlive())
            TopBar.Init();
        (Sdk.IP, Sdk.UserId, Sdk.PlayerId) = (x.ip, x.playerId.Split(',')[0], id);
        // By now the login is already stored; without usable zones only the step to the zone panel
        // is left out.
        if (!VelkCheckZoneInfo(x.zones))
            return;

        VelkSetActive(false, false, false, true);
        zones.Object.ActiveSelf = false;
        // Should that fail, the zone is there to be entered by hand.
        if (Sdk.HideChannel || IsReviewed && curZoneDbName.Contains('-'))
            OngotoGameVelkClick(Object);
    }

    /// <summary>A publisher's own id of the player may stand before the game's.</summary>
    public string VelkcheckPlayerId(string id) => id.Split(',') is [_, var own, ..] ? own : id;
}
