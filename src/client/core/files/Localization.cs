using System.Text;
using Banners.Engine;

namespace Banners.Client;

/// <summary>The current language, and the texts that stand for cells of the tables.</summary>
public static class LocalizationHelper
{
    private static string language = Languages.Chinese;

    public static bool isLocalizationTbl(string tblName) => tblName == LocalizationTbl.tblName;

    public static bool isLocalStr(string val) => val.StartsWith("local_", StringComparison.Ordinal);

    /// <summary>
    /// The text behind a cell: the cell itself when it stands for none, its key when the tables lack it, null when they lack
    /// the language.
    /// </summary>
    public static string? getTblStr(string key)
    {
        if (!isLocalStr(key))
            return key;
        var table = ResTableContainer.GetTable(LocalizationTbl.tblName);
        return table != null && table.HasKey(key) ? table.Get(key, language) : key;
    }

    public static string getLanguage() => language;

    /// <summary>The next client of this process begins as the first did.</summary>
    public static void Forget() => language = Languages.Chinese;

    /// <summary>Changes the texts of the tables and those of the interface together.</summary>
    /// <exception cref="InvalidDataException">The file of texts is damaged; the message names it.</exception>
    public static void resetLanguage(string lan)
    {
        if (!ResourceManager.instance.LanguageExist(lan))
            Log.Error($"there are no texts in \"{lan}\"");
        Texts.Use(MyStrHelper.Text(ResourceManager.instance.LoadLanguage(lan)));
        language = lan;
    }
}

public static class LocalizationTbl
{
    public const string tblName = "localization";
    public const string keyName = "key";
}

public static class VelkLocalizationTbl
{
    public const string tblName = LocalizationTbl.tblName;
    public const string keyName = LocalizationTbl.keyName;
    public const string valueName = "value";
    public const string isBase64 = "base64";
}

public static class VelkLocalizationWrapper
{
    /// <summary>A key has been asked for that has no text.</summary>
    public static event Action<string>? Missed;

    /// <summary>The text of a key from the interface's texts, else from the tables, else the key itself.</summary>
    public static string getLocalStr(string key)
    {
        string text = Texts.Find(key);
        if (text != "" && text != key)
            return text;
        var table = ResTableContainer.GetTable(VelkLocalizationTbl.tblName);
        if (table == null || !table.HasKey(key))
        {
            if (!Texts.Has(key))
                Missed?.Invoke(key);
            return text;
        }
        string value = table.Get(key, VelkLocalizationTbl.valueName) ?? "";
        // A text that the tables hold for each language has no common one.
        if (value == "")
            return LocalizationHelper.getTblStr(key) ?? text;
        return table.Get(key, VelkLocalizationTbl.isBase64) == "1" ? FromBase64Str(value) : value;
    }

    public static string FromBase64Str(string str) => Encoding.UTF8.GetString(Convert.FromBase64String(str));
}
