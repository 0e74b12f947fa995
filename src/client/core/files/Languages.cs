namespace Banners.Client;

/// <summary>Which of the game's languages a player gets.</summary>
public static class Languages
{
    public const string Chinese = "zh-hans",
        English = "en";

    /// <summary>The setting that names the language, and its value for "as the system speaks".</summary>
    public const string Setting = "defaultLanguage",
        AsSystem = "system";

    public static string OfSystem { get; set; } = OfLocale(Environment.GetEnvironmentVariable);

    public static bool IsKnown(string language) => language is Chinese or English;

    public static string Of(Configuration config)
    {
        string language = config.Text(Setting, Chinese);
        return language == AsSystem ? OfSystem : language;
    }

    /// <summary>Chinese for any Chinese locale, else English. The first variable that is set decides, as for every program.</summary>
    public static string OfLocale(Func<string, string?> variable)
    {
        string[] names = ["LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"];
        string locale = names.Select(variable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "";
        return locale.StartsWith("zh", StringComparison.OrdinalIgnoreCase) ? Chinese : English;
    }

    /// <summary>The game's name, for where it must stand before any text is loaded.</summary>
    public static string GameTitle(string language) => language == Chinese ? "汉旗" : "Banners of Han";

    /// <summary>A file of running text has a twin for each other language: "notice.en" beside "notice".</summary>
    public static string Twin(string name) => $"{name}.{LocalizationHelper.getLanguage()}";
}
