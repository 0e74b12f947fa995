using System.Text.Json;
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

    private static StoredSettings Store => StoredSettings.Current;

    public static void SetInt(string key, int value)
    {
        Store.Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetFloat(string key, float value)
    {
        Store.Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetString(string key, string value)
    {
        Store.Set(key, value);
        SaveEncrypt(key, value);
    }

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public static int GetInt(string key, int defaultValue = 0) => CheckEncrypt(key, 0) ? Store.GetInt(key) : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        CheckEncrypt(key, 0f) ? Store.GetFloat(key) : defaultValue;

    public static string GetString(string key, string defaultValue = "") =>
        CheckEncrypt(key, "") ? Store.GetText(key) : defaultValue;

    public static bool GetBool(string key, bool defaultValue = false) =>
        CheckEncrypt(key, 0) ? Store.GetInt(key) == 1 : defaultValue;

    public static void SetObj<T>(string key, T value) => SetString(key, Utils.ToJson(value));

    public static bool GetObj<T>(string key, out T? value)
    {
        bool known = CheckEncrypt(key, "");
        value = known ? Utils.FromJson<T>(Store.GetText(key)) : default;
        return known;
    }

    public static bool HasKey(string key) => Store.Has(key);

    public static void DeleteKey(string key)
    {
        Store.Delete(key);
        Store.Delete(key + Check);
        Store.Delete(key + UsedKey);
    }

    public static void SaveToDisk() => Store.Save();

    /// <summary>Writes the record of a value; the value itself does not enter it.</summary>
    public static void SaveEncrypt<T>(string key, T value)
    {
        int i = Random.Shared.Next(GameFolders.Deployment.SettingsKeys.Length);
        Store.Set(key + Check, Digest<T>(key, i));
        Store.Set(key + UsedKey, i);
    }

    /// <summary>Whether a value of that kind was written under the key.</summary>
    public static bool CheckEncrypt<T>(string key, T value)
    {
        int i = Store.GetInt(key + UsedKey);
        return i >= 0 && i < GameFolders.Deployment.SettingsKeys.Length && Store.GetText(key + Check) == Digest<T>(key, i);
    }

    private static string Digest<T>(string key, int i) =>
        Utils.Md5($"{key}_{typeof(T).Name}{GameFolders.Deployment.SettingsSalt}{GameFolders.Deployment.SettingsKeys[i]}");
}
