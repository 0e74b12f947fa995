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
    public string Url => _world.Url;
    public int ChatPort => _chat.Port;

    private LocalServer(KestrelServer web, World world, ChatServer chat) => (_web, _world, _chat) = (web, world, chat);

    /// <exception cref="IOException">A port is taken.</exception>
    public static async Task<LocalServer> Start(ServerOptions options)
    {
        // The database, the web server and the features take about as long to wake up as each other: they do so side by side.
        var opening = Task.Run(() => new Store(options.Database));
        var data = options.Data ?? GameContent.Open(options.Content);
        var sessions = new Sessions(options.Clock);
        var world = new World(options, data, opening, sessions);
        var router = new Router(world);
        var packs = new ResourcePacks(world);
        var web = Web(options);
        var listening = Task.Run(() => web.StartAsync(new Gateway(router, sessions, new(sessions, data, new(() => Task.Run(() => WarmUp(world)))), packs, options), default));
        var chat = new ChatServer(world);
        world.Features =
        [
            packs, new Accounts(world), new NewPlayers(world), new MainScreen(world), new Profile(), new Generals(), new BagDesk(), new Stable(), new Formations(),
            new Campaign(world), new SignIn(world), new GoldShop(), new TopUps(), new Stores(world), new Mailbox(world), new ChatDesk(chat),
        ];
        foreach (var feature in world.Features) feature.Map(router);
        var server = new LocalServer(web, world, chat);
        try
        {
            await Task.WhenAll(opening, listening);
            world.Url = web.Features.Get<IServerAddressesFeature>()!.Addresses.First() + "/";
            chat.Start();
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
        return new(Options.Create(settings), new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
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
