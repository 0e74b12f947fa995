using Banners.Messages;

namespace Banners.Client;

/// <summary>Which of the game's languages a player gets.</summary>
public static class Languages
{
    public const string Chinese = "zh-hans",
        English = "en";

    /// <summary>The setting that names the language, and its value for "as the system speaks".</summary>
    public const string Setting = "defaultLanguage",
        AsSystem = "system";

    public static string OfSystem { get; set; } = SystemLanguage.Of(Environment.GetEnvironmentVariable);

    public static bool IsKnown(string language) => language is Chinese or English;

    public static string Of(Configuration config)
    {
        string language = config.Text(Setting, Chinese);
        return language == AsSystem ? OfSystem : language;
    }

    /// <summary>The game's name, for where it must stand before any text is loaded.</summary>
    public static string GameTitle(string language) => language == Chinese ? "汉旗" : "Banners of Han";

    /// <summary>A file of running text has a twin for each other language: "notice.en" beside "notice".</summary>
    public static string Twin(string name) => $"{name}.{LocalizationHelper.getLanguage()}";
}
