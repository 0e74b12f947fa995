namespace Banners.Messages;

/// <summary>Which of the game's languages the system speaks.</summary>
public static class SystemLanguage
{
    /// <summary>Chinese for any Chinese locale, else English. The first variable that is set decides, as for every program.</summary>
    public static string Of(Func<string, string?> variable)
    {
        string[] names = ["LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"];
        string locale = names.Select(variable).FirstOrDefault(value => !string.IsNullOrEmpty(value)) ?? "";
        return locale.StartsWith("zh", StringComparison.OrdinalIgnoreCase) ? "zh-hans" : "en";
    }

    /// <summary>For what is told where no texts are loaded.</summary>
    public static string Say(string language, string chinese, string english) => language == "en" ? english : chinese;
}
