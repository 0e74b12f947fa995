using System.Globalization;
using System.Text;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Texts of the interface by their keys, from the file of the current language.</summary>
public static class Localization
{
    private const string CountBefore = "// ", CountAfter = " texts";

    private static Dictionary<string, string> texts = [];

    public static string Language { get; private set; } = "";

    /// <exception cref="InvalidDataException">The file is damaged; the message names it.</exception>
    public static void Load(string language)
    {
        if (!ResourceManager.instance.LanguageExist(language)) Log.Error($"there are no texts in \"{language}\"");
        texts = Parse(ResourceManager.instance.LoadLanguage(language));
        Language = language;
    }

    /// <summary>The text, or the key itself when there is none.</summary>
    public static string Get(string key) => texts.GetValueOrDefault($"{key} Mobile".Trim()) ?? texts.GetValueOrDefault(key, key);

    /// <summary>
    /// One "key = text" a line; "//" begins a comment and \n stands for a line break. The first line may tell how many
    /// texts there are, so that a part of a file is not taken for the whole.
    /// </summary>
    /// <exception cref="InvalidDataException">Texts are missing.</exception>
    public static Dictionary<string, string> Parse(byte[] file)
    {
        var found = new Dictionary<string, string>();
        int count = 0, expected = -1;
        foreach (string each in MyStrHelper.Text(file).Split('\n', '\r'))
        {
            string line = each.TrimStart([.. each.TakeWhile(char.IsControl)]);
            if (line.StartsWith("//"))
            {
                if (expected < 0 && line.StartsWith(CountBefore) && line.EndsWith(CountAfter)
                    && int.TryParse(line[CountBefore.Length..^CountAfter.Length], CultureInfo.InvariantCulture, out int told)) expected = told;
                continue;
            }
            string[] parts = line.Split('=', 2, StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length != 2) continue;
            found[parts[0].Trim()] = parts[1].Trim().Replace("\\n", "\n");
            count++;
        }
        if (expected >= 0 && count != expected) throw new InvalidDataException($"It holds {count} of {expected} texts.");
        return found;
    }
}

/// <summary>The current language, and the texts that stand for cells of the tables.</summary>
public static class LocalizationHelper
{
    private static string language = "zh-hans";

    public static bool isLocalizationTbl(string tblName) => tblName == LocalizationTbl.tblName;
    public static bool isLocalStr(string val) => val.StartsWith("local_", StringComparison.Ordinal);

    /// <summary>
    /// The text behind a cell: the cell itself when it stands for none, its key when the tables lack it, null when they lack
    /// the language.
    /// </summary>
    public static string? getTblStr(string key)
    {
        if (!isLocalStr(key)) return key;
        var table = ResTableContainer.GetTable(LocalizationTbl.tblName);
        return table != null && table.HasKey(key) ? table.Get(key, language) : key;
    }

    public static string getLanguage() => language;

    /// <summary>Changes the texts of the tables and those of the interface together.</summary>
    public static void resetLanguage(string lan)
    {
        Localization.Load(lan);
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
    /// <summary>The text of a key from the interface's texts, else from the tables, else the key itself.</summary>
    public static string getLocalStr(string key)
    {
        string text = Localization.Get(key);
        if (text != "" && text != key) return text;
        var table = ResTableContainer.GetTable(VelkLocalizationTbl.tblName);
        if (table == null || !table.HasKey(key)) return text;
        string value = table.Get(key, VelkLocalizationTbl.valueName) ?? "";
        // A text that the tables hold for each language has no common one.
        if (value == "") return LocalizationHelper.getTblStr(key) ?? text;
        return table.Get(key, VelkLocalizationTbl.isBase64) == "1" ? FromBase64Str(value) : value;
    }

    public static string FromBase64Str(string str) => Encoding.UTF8.GetString(Convert.FromBase64String(str));
}

public enum LanguageCode { hans, hant, unknown }

/// <summary>The language of the device.</summary>
public static class LocalLanguageWrapper
{
    public static string CurrentLanguageCodeStr => "zh-Hans";

    public static LanguageCode CurrentLanguageCode
    {
        get
        {
            Log.Info("currentlanguage:" + LanguageCode.hans);
            return LanguageCode.hans;
        }
    }
}
