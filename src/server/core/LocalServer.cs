using System.Net;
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
    private readonly World _world;
    private readonly ChatServer _chat;

    /// <summary>Where the client sends every request.</summary>
    public string Url { get; }
    public int ChatPort => _chat.Port;

    private LocalServer(KestrelServer web, World world, ChatServer chat) => (_web, _world, _chat, Url) = (web, world, chat, world.Url);

    /// <exception cref="IOException">A port is taken.</exception>
    public static async Task<LocalServer> Start(ServerOptions options)
    {
        var data = options.Data ?? GameContent.Open(options.Content);
        // The database and the web server take about as long to wake up as each other.
        var opening = Task.Run(() => new Store(options.Database));
        var sessions = new Sessions(options.Clock);
        var settings = new KestrelServerOptions { AddServerHeader = false };
        settings.Limits.MaxRequestBodySize = Gateway.LargestBody;
        settings.Listen(IPAddress.Loopback, options.Port);
        var web = new KestrelServer(Options.Create(settings), new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance), NullLoggerFactory.Instance);

        var world = new World(options, data, await opening, sessions);
        try
        {
            var chat = new ChatServer(world);
            var packs = new ResourcePacks(world);
            world.Features =
            [
                packs, new Accounts(world), new NewPlayers(world), new MainScreen(world), new Profile(), new Generals(), new BagDesk(), new Formations(),
                new Campaign(world), new Purchases(), new ChatDesk(chat),
            ];
            var router = new Router(world);
            foreach (var feature in world.Features) feature.Map(router);
            await web.StartAsync(new Gateway(router, sessions, new(sessions, data), packs, options), default);
            world.Url = web.Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/";
            chat.Start();
            _ = Task.Run(() => WarmUp(world));
            return new(web, world, chat);
        }
        catch
        {
            web.Dispose();
            world.Dispose();
            throw;
        }
    }

    /// <summary>Prepares what the first player will need while he still looks at the start screen.</summary>
    private static void WarmUp(World world)
    {
        try
        {
            Wire.Encode(world.Envelope(FullState.Closed()));
            _ = world.Rules.Stages;
        }
        catch (Exception e)
        {
            world.Options.Log($"The content cannot be used: {e}");
        }
    }

    public async ValueTask DisposeAsync()
    {
        await _chat.DisposeAsync();
        using (var now = new CancellationTokenSource(TimeSpan.FromSeconds(1))) await _web.StopAsync(now.Token);
        _web.Dispose();
        _world.Dispose();
    }
}
