using System.Diagnostics;
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game;

/// <summary>
/// The game's own server. The first start of the game runs it; another start with the same folder joins it, and carries
/// it on when the first one ends.
/// </summary>
internal sealed class ServerHost : IDisposable
{
    private sealed record Place(string Url, int ChatPort);

    private static readonly TimeSpan usualPatience = TimeSpan.FromSeconds(20),
        quickAnswer = TimeSpan.FromSeconds(1);

    private readonly SaveFile save;
    private readonly CancellationTokenSource ending = new();
    private readonly string language;
    private readonly int? zoneDay;
    private readonly PayRoute pay;
    private readonly bool review;
    private readonly bool oldChat;
    private readonly TimeProvider clock;
    private readonly string notice;
    private FileStream? claim;
    private LocalServer? server;
    private Place place = new("", 0);
    private Task succession = Task.CompletedTask;

    /// <summary>Begins at once on a worker thread.</summary>
    /// <param name="patience">How long another start that has the folder may take to answer.</param>
    /// <param name="language">Of the rivals' names and talk.</param>
    public ServerHost(
        TimeSpan? patience = null,
        string language = Languages.Chinese,
        TimeProvider? clock = null,
        string notice = "",
        int? zoneDay = null,
        PayRoute pay = PayRoute.Sdk,
        bool review = false,
        bool oldChat = false
    )
    {
        this.zoneDay = zoneDay;
        this.pay = pay;
        this.review = review;
        this.oldChat = oldChat;
        this.clock = clock ?? TimeProvider.System;
        this.notice = notice;
        this.language = language;
        save = new(DatabaseIn(GameFolders.Player), language);
        Ready = Task.Run(() => Begin(patience ?? usualPatience));
    }

    /// <summary>Ends when there is a server to talk to.</summary>
    public Task Ready { get; }

    public void Settle(Configuration config)
    {
        config.Set("LoginURL", place.Url);
        config.Set("chatHost", "127.0.0.1");
    }

    public void Dispose()
    {
        ending.Cancel();
        // Who closes the game at once meets a server that is still starting. However that ends, it ends here.
        Task.WaitAny(Ready);
        Task.WaitAny(succession);
        server?.DisposeAsync().AsTask().Wait();
        claim?.Dispose();
    }

    public static string DatabaseIn(string playerFolder) => Path.Combine(playerFolder, "server", "players.db");

    private string AddressFile => Path.Combine(save.Folder, "address.json");

    private async Task Begin(TimeSpan patience)
    {
        long start = Stopwatch.GetTimestamp();
        while ((claim = FolderClaim.Take(save)) == null)
        {
            if (await FindOther() is { } other)
            {
                place = other;
                succession = Task.Run(Succeed);
                return;
            }
            if (Stopwatch.GetElapsedTime(start) > patience)
                throw new IOException(
                    $"The game is already running with {GameFolders.Player}, but does not answer. End it, then start again."
                );
            await Task.Delay(100, ending.Token);
        }
        await Serve();
    }

    private async Task Serve()
    {
        server = await LocalServer.Start(
            new()
            {
                Content = GameFolders.Installed,
                Database = DatabaseIn(GameFolders.Player),
                Log = Log.Error,
                Language = language,
                ZoneDay = zoneDay,
                Pay = pay,
                Review = review,
                OldChat = oldChat,
                Clock = clock,
                Notice = notice,
                DayZone = TimeZoneInfo.Local,
                Port = place.Url == "" ? 0 : new Uri(place.Url).Port,
                ChatPort = place.ChatPort,
            }
        );
        place = new(server.Url, server.ChatPort);
        Utils.WriteJson(place, AddressFile);
    }

    private async Task<Place?> FindOther()
    {
        try
        {
            if (Utils.LoadJson<Place>(AddressFile) is not { } other)
                return null;
            // Any answer will do; a program that hangs would still take the connection.
            using var http = new HttpClient(new SocketsHttpHandler { UseProxy = false }) { Timeout = quickAnswer };
            using var answer = await http.GetAsync(other.Url, ending.Token);
            return other;
        }
        catch (Exception e)
            when (e
                    is IOException
                        or HttpRequestException
                        or System.Text.Json.JsonException
                        or TaskCanceledException { InnerException: TimeoutException }
            )
        {
            // It is just starting, or the file is left from an earlier run.
            return null;
        }
    }

    /// <summary>Waits for the end of the start that runs the server, and goes on at the same address.</summary>
    private async Task Succeed()
    {
        try
        {
            while ((claim = FolderClaim.Take(save)) == null)
                await Task.Delay(500, ending.Token);
            await Serve();
        }
        catch (OperationCanceledException) { }
        catch (Exception e)
        {
            Log.Error("The server of the other game cannot be carried on", e);
        }
    }
}
