using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Service;

/// <summary>Client and server share no list of requests, so a name that one of them misspells or lacks shows only here.</summary>
public sealed class ServedRequestTests : RealRealm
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
        string[] written = [.. new WrittenRequests().Names];
        // Each way must find what only it can see.
        Assert.Contains("StartTenDices", sent);
        Assert.Contains("SingleAgree", written);
        // A constant, one of two, and one that is handed on as a later argument.
        Assert.Contains("LegionWarChangeFormation", written);
        Assert.Contains("MeleePVPEquipHorse", written);
        Assert.Contains("CrossPvpResetCD", written);

        var unserved = sent.Concat(written)
            .Select(name => name.Trim())
            .Where(name => name != "" && !router.Requests.ContainsKey(name))
            .Except(PublisherLogins);
        Assert.NoFaults(
            unserved.Order().Select(name => $"{Repository.Place($"\"{name}", "src/client", "*.cs")}: nothing serves \"{name}\"")
        );
    }

    [Fact]
    public async Task No_feature_stays_locked_for_ever()
    {
        var rules = (await Client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!.sysInfo!;
        var closed = rules.GetType().GetFields().Where(field => field.GetValue(rules) is Rules.Never);
        Assert.NoFaults(closed.Select(field => field.Name));
    }

    private static string[] SentByTheService()
    {
        using var stage = new ServiceStage();
        stage.ReplyEmpty();
        foreach (var request in RequestTests.Requests)
            RequestTests.Call(request);
        return stage.Names;
    }
}
