using System.Text.RegularExpressions;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Service;

/// <summary>Client and server share no list of requests, so a name that one of them misspells or lacks shows only here.</summary>
public sealed partial class ServedRequestTests : RealRealm
{
    /// <summary>Only a publisher could vouch for these, and a server on the player's own machine knows none.</summary>
    private static readonly string[] PublisherLogins =
    [
        "publisherLogin",
        "ozzLogin",
        "q8Login",
        "WvLogin",
        "GamePellocLogin",
        "NerrowLogin",
        "Gorm31Login",
        "GameJupLogin",
    ];

    [Fact]
    public void The_server_serves_every_request_that_the_client_can_send()
    {
        var router = new Router(Server.Realm);
        foreach (var feature in Server.Realm.Features)
            feature.Map(router);
        string[] sent = SentByTheService();
        string[] written = [.. WrittenInTheSources()];
        // Each way must find what only it can see.
        Assert.Contains("StartTenDices", sent);
        Assert.Contains("SingleAgree", written);

        var unserved = sent.Concat(written)
            .Select(name => name.Trim())
            .Where(name => name != "" && !router.Serves(name))
            .Except(PublisherLogins);
        Assert.Equal("", string.Join(' ', unserved.Order()));
    }

    private static string[] SentByTheService()
    {
        using var stage = new ServiceStage();
        stage.ReplyEmpty();
        foreach (var request in RequestTests.Requests)
            RequestTests.Call(request);
        return stage.Names;
    }

    /// <summary>Many screens send their own, and so does the start of a battle. The chat has a server of its own.</summary>
    private static IEnumerable<string> WrittenInTheSources() =>
        Directory
            .EnumerateFiles(Path.Combine(Repository.Root, "src", "client"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !Path.GetFileName(file).StartsWith("ChatManager", StringComparison.Ordinal))
            .SelectMany(file => Sending().Matches(File.ReadAllText(file)))
            .Select(call => call.Groups["name"].Value);

    // Keys of texts, which dialogs are asked with, have an underscore.
    [GeneratedRegex(
        """\b(Ask|AskAbout|AnswerAll|Fetch|Send|Report|Request|VelkHttpRequest|StartLevel|VelkStartLevel|ChooseZone|ChangeSouls|ChangeHorse)(<[^(]*>)?\(\s*"(?<name>[A-Za-z0-9/ ]+)",""",
        RegexOptions.ExplicitCapture
    )]
    private static partial Regex Sending();
}
