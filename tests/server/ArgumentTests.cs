/*
 * Checks how the server's command line is read: what is refused is named in the keeper's language,
 * and what is accepted ends up in the options.
 */
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class ArgumentTests
{
    /// <summary>
    /// Port 65536 is one above the highest there is.
    /// </summary>
    [Theory]
    [InlineData("", "--data")]
    [InlineData("--data x --port", "--port")]
    [InlineData("--data x --port abc", "--port \"abc\"")]
    [InlineData("--data x --port 65536", "--port \"65536\"")]
    [InlineData("--prot 80 --data x", "--prot")]
    [InlineData("--data x --packs nowhere", "--packs \"nowhere\"")]
    [InlineData("--data x --least 1.2", "--least \"1.2\"")]
    [InlineData("--data x --review yes", "--review \"yes\"")]
    public void What_is_not_understood_is_named_in_either_language(string line, string named)
    {
        // The empty line becomes no arguments at all, so its fault is the missing --data.
        string[] arguments = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (string language in (string[])["zh-hans", "en"])
        {
            Assert.Null(Arguments.Read(arguments, language, out string fault));
            Assert.Contains(named, fault);
            // English faults must be pure ASCII, and Chinese ones must hold at least one character
            // that is not.
            Assert.Equal(language == "en", fault.All(char.IsAscii));
        }
    }

    [Fact]
    public void The_keeper_reads_his_systems_language_whatever_the_rivals_speak()
    {
        var options = Arguments.Read(["--data", "x", "--language", "zh-hans", "--port", "0"], "en", out _)!;
        // Port 0 is accepted as given, while ChatPort was not given and shows its default.
        Assert.Equal(("zh-hans", "en", 0, 8090), (options.Language, options.KeeperLanguage, options.Port, options.ChatPort));
        Assert.Null(Arguments.Read(["--data", "x"], "en", out _)!.Language);
        Assert.Contains("cannot be", options.SaveFile.Explain(new UnauthorizedAccessException()).Message);
    }
}
