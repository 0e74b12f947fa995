/*
 * Checks how the language is chosen from the environment variables of the system, and sets Chinese
 * for the whole test assembly before any test runs.
 */
using System.Runtime.CompilerServices;
using Banners.Client;
using Banners.Messages;

namespace Banners.Tests.Core;

public sealed class LanguageTests
{
    /// <summary>No test depends on the locale of whoever runs it.</summary>
    [ModuleInitializer]
    internal static void SpeakChinese() => Languages.OfSystem = Languages.Chinese;

    /// <summary>
    /// LC_ALL beats LANG, but an empty LC_ALL counts as unset. In the last case LANGUAGE then
    /// decides, and its first entry is Chinese.
    /// </summary>
    [Theory]
    [InlineData("", "en")]
    [InlineData("LANG=zh_TW.UTF-8", "zh-hans")]
    [InlineData("LANG=de_DE.UTF-8", "en")]
    [InlineData("LANG=zh_CN.UTF-8 LC_ALL=C", "en")]
    [InlineData("LANG=en_US.UTF-8 LC_ALL= LANGUAGE=zh_CN:en", "zh-hans")]
    public void The_game_speaks_as_the_system_does(string environment, string expected)
    {
        // "LC_ALL=" becomes a name with an empty value, while a variable that is not listed yields
        // null.
        var set = environment
            .Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(v => v.Split('='))
            .ToDictionary(v => v[0], v => v[1]);
        Assert.Equal(expected, SystemLanguage.Of(set.GetValueOrDefault));
    }
}
