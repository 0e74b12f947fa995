using System.Net;
using System.Net.Sockets;
using Banners.Messages;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Banners.Server;

/// <summary>
/// The game's own server, for this machine only: it answers the game's requests, hands out resource packs, carries the chat and keeps every player.
/// </summary>
public sealed class LocalServer : IAsyncDisposable
{
    private readonly KestrelServer _web;
    private readonly Realm _realm;
    private readonly ChatServer _chat;

    /// <summary>Where the client sends every request.</summary>
    public string Url { get; private set; } = "";
    public int ChatPort => _chat.Port;

    /// <summary>Those who had a role when it started.</summary>
    public int PlayerCount { get; private set; }

    /// <summary>For tests and measurements, which set up what no request could.</summary>
    public Realm Realm => _realm;

    private LocalServer(KestrelServer web, Realm realm, ChatServer chat) => (_web, _realm, _chat) = (web, realm, chat);

    /// <exception cref="IOException">A port is taken, or the save cannot be used.</exception>
    public static async Task<LocalServer> Start(ServerOptions options)
    {
        // The database, the web server and the features take about as long to wake up as each other: they do so side by side.
        var opening = Task.Run(() => new Database(options.SaveFile));
        var data = options.Data ?? GameContent.Open(options.Content);
        var sessions = new Sessions(options.Time);
        var realm = new Realm(options, data, opening, sessions);
        var router = new Router(realm);
        var packs = new ResourcePacks(realm);
        var chat = realm.Chat;
        var web = Web(options);
        // Who comes early, since he knows the address from before, waits.
        var isReady = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var listening = Task.Run(() =>
            Listen(
                web,
                new Gateway(
                    router,
                    sessions,
                    new(sessions, data, chat, options, new(() => Task.Run(() => WarmUp(realm)))),
                    packs,
                    new(realm),
                    options,
                    isReady.Task
                ),
                options
            )
        );
        realm.Features = AllFeatures.Of(realm, packs);
        foreach (var feature in realm.Features)
            feature.Map(router);
        var server = new LocalServer(web, realm, chat);
        try
        {
            await Task.WhenAll(opening, listening);
            var database = await opening;
            options.Time.Resume(database.Clock);
            realm.Days = RealmDays.Of(database, options.DayZone, realm.Now);
            realm.Language = database.SettleLanguage(options.Language, options.KeeperLanguage);
            sessions.TakeUp(database);
            server.PlayerCount = database.PeopleCount;
            server.Url = web.Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/";
            realm.Opened = realm.Now;
            chat.Start();
            packs.Inspect();
            isReady.SetResult();
        }
        catch
        {
            await server.DisposeAsync();
            throw;
        }
        return server;
    }

    private static KestrelServer Web(ServerOptions options)
    {
        var settings = new KestrelServerOptions { AddServerHeader = false };
        settings.Limits.MaxRequestBodySize = Gateway.LargestBody;
        settings.Listen(IPAddress.Loopback, options.Port);
        return new(
            Options.Create(settings),
            new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance),
            NullLoggerFactory.Instance
        );
    }

    private static async Task Listen(KestrelServer web, Gateway gateway, ServerOptions options)
    {
        try
        {
            await web.StartAsync(gateway, default);
        }
        catch (Exception e) when (e is IOException or SocketException)
        {
            throw Refused(options, options.Port, "--port", e);
        }
    }

    /// <summary>Says why a port cannot be listened on, and how to choose another.</summary>
    internal static IOException Refused(ServerOptions options, int port, string option, Exception cause) =>
        cause is SocketException { SocketErrorCode: SocketError.AccessDenied }
            ? new(
                options.Say(
                    $"端口 {port} 只有系统管理员可以使用。请用 {option} 换一个 1023 以上的端口。",
                    $"Only the superuser may use port {port}. Choose one above 1023 with {option}."
                ),
                cause
            )
            : new(
                options.Say(
                    $"端口 {port} 已被其他程序占用。请关闭该程序，或用 {option} 换一个端口。",
                    $"Another program uses port {port}. End it, or choose another port with {option}."
                ),
                cause
            );

    /// <summary>Prepares what the first player will need while he still looks at the start screen.</summary>
    private static void WarmUp(Realm realm)
    {
        try
        {
            Wire.Encode(new VelkObjPackage<VelkMainPBRespExt> { obj = FullState.Closed() });
            Wire.Encode(new PlayerState());
            _ = realm.Rules.Stages;
        }
        catch (Exception e)
        {
            realm.Options.Log($"The content cannot be used: {e}");
        }
    }

    public async ValueTask DisposeAsync()
    {
        await _chat.DisposeAsync();
        using (var now = new CancellationTokenSource(TimeSpan.FromSeconds(1)))
            await _web.StopAsync(now.Token);
        _web.Dispose();
        _realm.Dispose();
    }
}
