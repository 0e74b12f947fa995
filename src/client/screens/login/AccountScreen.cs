using System.Text;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Base of the screens in which players type accounts and passwords.</summary>
public abstract class AccountScreen : UIManager
{
    private const int Shortest = 2,
        Longest = 32;
    private const string AccountKey = "Account",
        PasswordKey = "Password",
        NewPasswordKey = "NewPassword",
        DeviceOwnerKey = "DeviceOwner";

    /// <summary>What the server and this device know in place of a password.</summary>
    public string VelkMd5Pwd(string originPwd) => Utils.Md5(originPwd + GameFolders.Deployment.PasswordSalt);

    public string VelkEncode(string str) => MyStrHelper.Text(MyStrHelper.Encode(Encoding.UTF8.GetBytes(str)));

    public string VelkDecode(string str) => MyStrHelper.Text(MyStrHelper.Decode(Encoding.UTF8.GetBytes(str)));

    /// <summary>The login that the current user needs no keyboard for next time.</summary>
    protected (string Account, string Digest) Remembered
    {
        get =>
            OfTheUser(() =>
                (VelkDecode(LocalPlayerData.GetString(AccountKey)), VelkDecode(LocalPlayerData.GetSecret(PasswordKey)))
            );
        set =>
            OfTheUser(() =>
            {
                LocalPlayerData.SetString(AccountKey, VelkEncode(value.Account));
                LocalPlayerData.SetSecret(PasswordKey, VelkEncode(value.Digest));
                LocalPlayerData.SetSecret(NewPasswordKey, "");
                LocalPlayerData.SaveToDisk();
                return value;
            });
    }

    /// <summary>Digest of a password that the server has been asked to take, and has not said that it did.</summary>
    protected static string NewDigest
    {
        get => OfTheUser(static () => LocalPlayerData.GetSecret(NewPasswordKey));
        set =>
            OfTheUser(() =>
            {
                LocalPlayerData.SetSecret(NewPasswordKey, value);
                LocalPlayerData.SaveToDisk();
                return value;
            });
    }

    /// <summary>Whose game this device opens without a password: the name of his login, or the lord's while he is a guest.</summary>
    public static string DeviceOwner
    {
        get => LocalPrefs.GetString(DeviceOwnerKey);
        set => LocalPrefs.SetString(DeviceOwnerKey, value);
    }

    /// <summary>Why no account can be made of what was typed, and which field to mend; null when it can.</summary>
    protected static (string Text, TextInput Field)? FaultIn(TextInput account, TextInput password, TextInput repeated) =>
        account.Text == "" ? ("NullAccount", account)
        : password.Text == "" ? ("NullSecret", password)
        : !HasLength(password.Text) ? ("ShortSecret", password)
        : !HasLength(account.Text) ? ("ShortAccount", account)
        : !VelkAccountValidator.VelkIsValidAccount(account.Text) ? ("InvalidAccount", account)
        : password.Text != repeated.Text ? ("NotMacthPassword", repeated)
        : null;

    /// <summary>Takes the blanks around a name away: nobody sees them, and no account has any.</summary>
    protected static string NameIn(TextInput account) => account.Text = account.Text.Trim();

    protected static bool HasLength(string text) => text.Length is >= Shortest and <= Longest;

    /// <summary>A reply is of no interest to a screen that has closed.</summary>
    protected OnServerResponse<T> WhileOpen<T>(OnServerResponse<T> then) =>
        (error, reply) =>
        {
            if (!Closed)
                Act(() => then(error, reply));
        };

    // An account is the same in every zone.
    private static T OfTheUser<T>(Func<T> action)
    {
        string zone = LocalPlayerData.CurrentZoneName;
        LocalPlayerData.CurrentZoneName = "";
        try
        {
            return action();
        }
        finally
        {
            LocalPlayerData.CurrentZoneName = zone;
        }
    }
}
