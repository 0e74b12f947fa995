/*
 * Answers the requests by which a session gets its account and then its zone. Setting or trying a
 * password is kept outside realm.Act: the handlers read the account in one Act, do the password
 * work, and check in a second Act that nothing has changed before they save or let anybody in.
 * Login, Register and LoginAsGuest end in Enter, which ties the session to the account and clears
 * its zone; ChooseZone sets the zone afterwards. Register, Bind and ChangePassword prepare a name
 * and password in a loose Account, which Name copies into the stored one.
 */
using System.Security.Cryptography;
using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>Registration, login, guests, and the choice of a zone.</summary>
public sealed class AccountFeature(Realm realm) : IFeature
{
    private const string ForbiddenInNames = "%#$&+:?<>^";

    /// <summary>Whoever guesses at the password of the account that he is in.</summary>
    private const string LoggedIn = "in";
    private readonly Passwords _passwords = new(realm.Options.Time, realm.Options.PasswordRounds);

    public void Map(Router router)
    {
        router.MapOpen<UserLoginRequest, UserLoginResponse>("newUserLogin", Login);
        router.MapOpen<RegisterRequest, UserLoginResponse>("newRegister", Register);
        router.MapOpen<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", LoginAsGuest);
        router.MapOpen<VelkBindUserReq, VelkBindUserResp>("newBindUser", Bind);
        router.MapOpen<VelkChangePasswordReq, VelkChangePasswordResp>("repassword", ChangePassword);
        router.MapOpen<VelkLoginZoneRequest, VelkLoginZoneResponse>("doChooseZone", ChooseZone);
        // A second name for the same request; both end in ChooseZone.
        router.MapOpen<VelkLoginZoneRequest, VelkLoginZoneResponse>("ChooseGorm31Zone", ChooseZone);
    }

    /// <summary>
    /// Goes by the names given in Map, so a new request that sets or tries a password must be added
    /// here as well. The guest's login is not among them, as it does neither.
    /// </summary>
    public static bool HashesPassword(string request) => MakesAccount(request) || request is "newUserLogin" or "repassword";

    /// <summary>
    /// Those that give an account its name and password. A guest's login may add an account too,
    /// but one without a name, and doesn't count here.
    /// </summary>
    public static bool MakesAccount(string request) => request is "newRegister" or "newBindUser";

    private UserLoginResponse Login(Session session, UserLoginRequest request)
    {
        string device = KnownDevices.NameOf(request.udid);
        var (account, isKnown) = realm.Act(
            session,
            c =>
            {
                // An unknown name ends here, before any password is tried.
                var named = c.Database.AccountNamed(request.usr) ?? throw new GameError(GameError.AccountMissing);
                return (named, KnownDevices.Has(c, named, device));
            }
        );
        // The device's name is passed on only if the account knows it. With orToken, the word that
        // LoginAsGuest handed out opens the account as well as the password does.
        bool fits = _passwords.Fits(account, Passwords.Read(request.pwd), isKnown ? device : "", orToken: true);
        Call.Require(fits, GameError.WrongPassword);
        // A full disk keeps nobody out: he can still look.
        return realm.Act(
            session,
            c =>
            {
                // The hash was read in the first Act and may be outdated by now. This covers entry
                // by token after a password change too, since Name sets the new hash and drops the
                // token together.
                Call.Require(HasPasswordStill(c, account), GameError.WrongPassword);
                return Enter(c, account, request.channel, request.udid);
            },
            isLook: true
        );
    }

    /// <summary>A password is tried beside other requests, and one of them may have changed it meanwhile.</summary>
    private static bool HasPasswordStill(Call c, Account tried) =>
        c.Database.AccountOf(tried.Id)!.Hash.AsSpan().SequenceEqual(tried.Hash);

    private UserLoginResponse Register(Session session, RegisterRequest request)
    {
        if (!IsName(request.account) || Passwords.Read(request.pwd) is not { } digest)
            throw new GameError(GameError.Unreadable);
        // Looked up before the password is hashed, so that a name already taken doesn't cost that
        // work.
        if (Find(session, database => database.AccountNamed(request.account)) != null)
            return RegisterAgain(session, request);
        // Only carries the name, salt, rounds and hash to Name. It is never saved itself and has
        // no id to go by.
        var named = new Account { Name = request.account };
        _passwords.Set(named, digest);
        return realm.Act(
            session,
            c =>
            {
                // Asked again, because somebody else may have taken the name while the password
                // was being hashed. Whoever loses that race gets the plain refusal, without a try
                // at logging in.
                Call.Require(c.Database.AccountNamed(request.account) == null, GameError.NameTaken);
                // Added without a device, so LoginAsGuest doesn't find this account by one.
                return Enter(c, Name(c, c.Database.AddAccount(null), named), request.channel, request.udid);
            }
        );
    }

    /// <summary>
    /// Whoever has not heard that his account was made asks for it again, and gets in by its password. All others hear only that the
    /// name is taken.
    /// </summary>
    private UserLoginResponse RegisterAgain(Session session, RegisterRequest request)
    {
        try
        {
            return Login(
                session,
                new()
                {
                    usr = request.account,
                    pwd = request.pwd,
                    udid = request.udid,
                    channel = request.channel,
                }
            );
        }
        catch (GameError)
        {
            // A wrong password and any other GameError of the login come out alike. Other
            // exceptions pass through unchanged.
            throw new GameError(GameError.NameTaken);
        }
    }

    /// <summary>
    /// A device has one guest. Once that guest is bound to an account, the device gets a word that opens it like the password;
    /// the password itself never leaves the server.
    /// </summary>
    private VelkAnonLoginResp LoginAsGuest(Session session, VelkAnonLoginReq request) =>
        realm.Act(
            session,
            c =>
            {
                // Without this, all clients that send no device id would share one guest.
                if (request.udid == "")
                    throw new GameError(GameError.Unreadable);
                // Accounts are found by the hash of the device id, so a change to how it is made
                // would part every guest from his account.
                byte[] device = SHA256.HashData(Encoding.UTF8.GetBytes(request.udid));
                var account = c.Database.AccountOnDevice(device) ?? c.Database.AddAccount(device);
                // No name means that the guest is still unbound, and the device alone lets him in.
                if (account.Name == null)
                    return new VelkAnonLoginResp { isAnnoLogin = true, resp = Enter(c, account, request.channel, request.udid) };
                // 32 lower-case hex digits, that is 128 random bits. Each such login replaces the
                // account's token, so only the latest word works.
                string token = RandomNumberGenerator.GetHexString(32, true);
                account.Token = Passwords.Token(token);
                c.Database.Save(account);
                return new()
                {
                    resp = Enter(c, account, request.channel, request.udid),
                    userId = account.Name,
                    pwd = Passwords.Write(token),
                };
            }
        );

    private VelkBindUserResp Bind(Session session, VelkBindUserReq request)
    {
        // These go to the client as the status, so their numbers must stay as they are. Only a
        // session without an account is answered with an error instead.
        const int bound = 0,
            nameTaken = 1,
            alreadyBound = 2,
            invalid = 3;
        if (session.Account is not { } id)
            throw new GameError(GameError.SessionLost);
        if (!IsName(request.user) || Passwords.Read(request.pwd) is not { } digest)
            return new() { status = invalid };
        var named = new Account { Name = request.user };
        _passwords.Set(named, digest);
        return new()
        {
            status = realm.Act(
                session,
                c =>
                {
                    var account = c.Database.AccountOf(id)!;
                    // Comes before the look at the name: a bound account that asks for a taken
                    // name hears alreadyBound.
                    if (account.Name != null)
                        return alreadyBound;
                    // Checked in the same Act that gives the name away, as the hashing before it
                    // left time for others to take it.
                    if (c.Database.AccountNamed(request.user) != null)
                        return nameTaken;
                    // The guest's own account gets the name and keeps its id, by which Enter finds
                    // his nicknames.
                    Name(c, account, named);
                    return bound;
                }
            ),
        };
    }

    private VelkChangePasswordResp ChangePassword(Session session, VelkChangePasswordReq request)
    {
        if (session.Account is not { } id)
            throw new GameError(GameError.SessionLost);
        var account = Find(session, database => database.AccountOf(id))!;
        // An unreadable new password is turned down before the old one is tried. The token doesn't
        // count as the old password here: whoever came in by his device must know the real one.
        // Every refusal is the same empty answer, with success false.
        if (
            Passwords.Read(request.changePassword) is not { } digest
            || !_passwords.Fits(account, Passwords.Read(request.oldPassword), LoggedIn, orToken: false)
        )
            return new();
        // Takes the old name along, because Name overwrites the name together with the password.
        var renewed = new Account { Name = account.Name };
        _passwords.Set(renewed, digest);
        bool changed = realm.Act(
            session,
            c =>
            {
                // Two changes may both have passed with the same old password. The first one saved
                // sets a new hash, and the second stops here with nothing changed.
                if (!HasPasswordStill(c, account))
                    return false;
                Name(c, c.Database.AccountOf(id)!, renewed);
                c.Database.ForgetOthers(session);
                return true;
            }
        );
        // Only after Act has returned: if it throws, or the change was refused, the other sessions
        // go on.
        if (changed)
            realm.Sessions.EndOthers(session);
        return new() { success = changed };
    }

    private VelkLoginZoneResponse ChooseZone(Session session, VelkLoginZoneRequest request)
    {
        if (session.Account is not { } id)
            throw new GameError(GameError.SessionLost);
        if (!realm.Rules.Zones.Exists(z => z.Name == request.zone))
            throw new GameError(GameError.ZoneMissing);
        return realm.Act(
            isLook: true,
            session: session,
            act: c =>
            {
                var account = c.Database.AccountOf(id)!;
                account.LastZone = request.zone;
                c.Database.Save(account);
                session.Zone = request.zone;
                // Enter had the database forget this session. It is kept again now, after its zone
                // is set, so that the zone is in what is kept.
                c.Database.Keep(session);
                // Left until after the commit, so that a choice that fails puts no other session
                // out.
                c.AfterCommit(() => realm.Sessions.ReplaceOthers(session));
                return new VelkLoginZoneResponse { needNickName = !c.HasPlayer, url = realm.Url };
            }
        );
    }

    /// <summary>
    /// The answer may be outdated as soon as this Act ends. Whoever builds on it has to check again
    /// in the Act that saves.
    /// </summary>
    private Account? Find(Session session, Func<Database, Account?> find) => realm.Act(session, c => find(c.Database));

    /// <summary>
    /// Runs inside the caller's Act once he has been let in. The zone is cleared even if the
    /// session had one, so he must choose again; LastZone is only told to the client. Zones in
    /// which the account has no nickname get an empty one.
    /// </summary>
    private UserLoginResponse Enter(Call c, Account account, string channel, string device)
    {
        // A guest's only device is known by his account.
        if (account.Name != null)
            KnownDevices.Of(c, account).Add(device);
        (c.Session.Account, c.Session.Zone) = (account.Id, null);
        c.Session.HasPlayed = false;
        c.Session.Channel = channel;
        c.Database.Forget(c.Session);
        var names = c.Database.Nicknames(account.Id);
        return new()
        {
            playerId = $"{account.Id}",
            ip = "127.0.0.1",
            lastZone = account.LastZone,
            zones =
            [
                .. realm.Rules.Zones.Select(z => new ZoneStatus
                {
                    name = z.Name,
                    chName = c.Text(z.Title),
                    zoneId = z.Number,
                    status = 1,
                    nickName = names.GetValueOrDefault(z.Name, ""),
                }),
            ],
        };
    }

    /// <summary>
    /// Salt, rounds and hash belong together: a hash can be checked only with the salt and rounds
    /// it was made with, so all of them are copied. The token goes, so a word handed out under the
    /// old password no longer opens the account.
    /// </summary>
    private static Account Name(Call c, Account account, Account named)
    {
        account.Name = named.Name;
        account.Salt = named.Salt;
        account.Rounds = named.Rounds;
        account.Hash = named.Hash;
        account.Token = null;
        c.Database.Save(account);
        return account;
    }

    /// <summary>
    /// From 2 to 32 characters, with no space at either end, though inside they may stand. "ab" and
    /// "a b" pass; "a" is too short, " ab" begins with a space, and "a#b" has a forbidden sign.
    /// </summary>
    private static bool IsName(string name) =>
        name.Length is >= 2 and <= 32
        && !name.Any(letter => char.IsControl(letter) || ForbiddenInNames.Contains(letter))
        && name == name.Trim();
}
