namespace Banners.Client;

/// <summary>Settings of the current user, and of the zone when one is chosen.</summary>
public static class LocalPlayerData
{
    private const string currentUserKey = "currentUser";

    public static string CurrentUserName { get; private set; } = "";

    /// <summary>Name of the zone's database; known while the game runs.</summary>
    public static string CurrentZoneName { get; set; } = "";

    public static void SetCurrentUser(string userName)
    {
        CurrentUserName = userName;
        LocalPrefs.SetString(currentUserKey, userName);
    }

    /// <summary>Takes up the user of the last time; false when there was none.</summary>
    public static bool LoadCurrentUser()
    {
        CurrentUserName = LocalPrefs.GetString(currentUserKey);
        return CurrentUserName != "";
    }

    public static string GetKey(string key) =>
        CurrentZoneName == "" ? $"{CurrentUserName}_{key}" : $"{CurrentUserName}_{CurrentZoneName}_{key}";

    public static void SetInt(string key, int value) => LocalPrefs.SetInt(GetKey(key), value);

    public static void SetBool(string key, bool value) => LocalPrefs.SetBool(GetKey(key), value);

    public static void SetString(string key, string value) => LocalPrefs.SetString(GetKey(key), value);

    public static void SetObj<T>(string key, T value) => LocalPrefs.SetObj(GetKey(key), value);

    // The default stands for a value that was never stored; one without a valid record reads as nothing.
    public static int GetInt(string key, int defVal = 0) => HasKey(key) ? LocalPrefs.GetInt(GetKey(key)) : defVal;

    public static bool GetBool(string key, bool defVal = false) => HasKey(key) ? LocalPrefs.GetBool(GetKey(key)) : defVal;

    public static string GetString(string key, string defVal = "") => HasKey(key) ? LocalPrefs.GetString(GetKey(key)) : defVal;

    public static bool GetObj<T>(string key, out T? value) => LocalPrefs.GetObj(GetKey(key), out value);

    /// <summary>Stores a text that nobody else may read, such as the password's digest.</summary>
    public static void SetSecret(string key, string value)
    {
        LocalPrefs.DeleteKey(GetKey(key));
        SetString(key + Secrets.Suffix, Secrets.Encrypt(value));
    }

    /// <summary>Empty when there is none or when it was stored on another device.</summary>
    public static string GetSecret(string key)
    {
        // Older clients left it readable.
        if (HasKey(key))
            SetSecret(key, GetString(key));
        return Secrets.Decrypt(GetString(key + Secrets.Suffix));
    }

    public static bool HasKey(string key) => LocalPrefs.HasKey(GetKey(key));

    public static void DeleteKey(string key) => LocalPrefs.DeleteKey(GetKey(key));

    public static void SaveToDisk() => LocalPrefs.SaveToDisk();
}
