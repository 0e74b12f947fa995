using Banners.Client.LocalUtils;

namespace Banners.Client;

/// <summary>
/// Settings of this client. Beside each value stands a record of its kind: a value without one, or of another
/// kind than asked for, reads as the default.
/// </summary>
public static class LocalPrefs
{
    private const string Check = "_encryption_check",
        UsedKey = "_used_key";

    /// <summary>How the game sounds and looks on this machine; all else belongs to the server.</summary>
    private static readonly string[] general = ["Music_OFF", "Sound_OFF", "QualityLevel", Device.OldCopy];

    private static StoredSettings Store(string key) => general.Contains(key) ? StoredSettings.General : StoredSettings.Current;

    public static void SetInt(string key, int value)
    {
        Store(key).Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetFloat(string key, float value)
    {
        Store(key).Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetString(string key, string value)
    {
        Store(key).Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public static int GetInt(string key, int defaultValue = 0) => CheckEncrypt(key, 0) ? Store(key).GetInt(key) : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        CheckEncrypt(key, 0f) ? Store(key).GetFloat(key) : defaultValue;

    public static string GetString(string key, string defaultValue = "") =>
        CheckEncrypt(key, "") ? Store(key).GetText(key) : defaultValue;

    public static bool GetBool(string key, bool defaultValue = false) =>
        CheckEncrypt(key, 0) ? Store(key).GetInt(key) == 1 : defaultValue;

    public static void SetObj<T>(string key, T value) => SetString(key, Utils.ToJson(value));

    public static bool GetObj<T>(string key, out T? value)
    {
        bool known = CheckEncrypt(key, "");
        value = known ? Utils.FromJson<T>(Store(key).GetText(key)) : default;
        return known;
    }

    public static bool HasKey(string key) => Store(key).Has(key);

    public static void DeleteKey(string key)
    {
        Store(key).Delete(key);
        Store(key).Delete(key + Check);
        Store(key).Delete(key + UsedKey);
    }

    public static void SaveToDisk()
    {
        StoredSettings.Current.Save();
        StoredSettings.General.Save();
    }

    /// <summary>Writes the record of a value; the value itself does not enter it.</summary>
    public static void SaveEncrypt<T>(string key, T value)
    {
        int i = Random.Shared.Next(GameFolders.Deployment.SettingsKeys.Length);
        Store(key).Set(key + Check, Digest<T>(key, i));
        Store(key).Set(key + UsedKey, i);
    }

    /// <summary>Whether a value of that kind was written under the key.</summary>
    public static bool CheckEncrypt<T>(string key, T value)
    {
        int i = Store(key).GetInt(key + UsedKey);
        return i >= 0 && i < GameFolders.Deployment.SettingsKeys.Length && Store(key).GetText(key + Check) == Digest<T>(key, i);
    }

    private static string Digest<T>(string key, int i) =>
        Utils.Md5($"{key}_{typeof(T).Name}{GameFolders.Deployment.SettingsSalt}{GameFolders.Deployment.SettingsKeys[i]}");
}
