namespace Banners.Client;

/// <summary>How the client speaks to the player. Every file has these at hand.</summary>
public static class Wording
{
    public static string Local(string key) => VelkLocalizationWrapper.getLocalStr(key);

    /// <summary>The text of a key with its gaps filled.</summary>
    public static string Local(string key, params object?[] values) => string.Format(Local(key), values);

    /// <summary>A line that rises and is gone.</summary>
    public static void Hint(string text) => VelkFloatView.instance.VelkShow(text, 2, 0.5f);
}
