using System.Globalization;
using Banners.Messages;
using Banners.Server;

// Runs the server alone, for instance while the game is being debugged against it.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
var settings = new Dictionary<string, string>();
for (int i = 0; i + 1 < args.Length; i += 2)
    settings[args[i]] = args[i + 1];
string[] known =
[
    "--port",
    "--chat-port",
    "--data",
    "--packs",
    "--content",
    "--language",
    "--zone-day",
    "--pay",
    "--review",
    "--chat",
];
var pay = PayRoutes.Named(settings.GetValueOrDefault("--pay", "sdk"));
if (args.Length % 2 != 0 || settings.Keys.Except(known).Any() || pay == null)
{
    Console.Error.WriteLine(
        "Usage: server [--port N] [--chat-port M] [--data DIR] [--content DIR] [--packs DIR] [--language zh-hans|en] [--zone-day N]"
            + " [--pay sdk|receipt|shop|order|page|ways|bank] [--review on] [--chat old]"
    );
    return 2;
}
int Port(string name, int usual) => settings.TryGetValue(name, out string? text) ? int.Parse(text) : usual;
var stop = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
using var signals = new StopSignals(() => stop.TrySetResult());
try
{
    await using var server = await LocalServer.Start(
        new()
        {
            Port = Port("--port", 8080),
            ChatPort = Port("--chat-port", 8090),
            Database = settings.TryGetValue("--data", out string? data) ? Path.Combine(data, "server.db") : SaveFile.InMemory,
            Content = settings.GetValueOrDefault("--content", ".build/bin/game/release/data"),
            Packs = settings.GetValueOrDefault("--packs"),
            ZoneDay = settings.TryGetValue("--zone-day", out string? day) ? Math.Max(1, int.Parse(day)) : null,
            Pay = pay.Value,
            Review = settings.GetValueOrDefault("--review") == "on",
            OldChat = settings.GetValueOrDefault("--chat") == "old",
            Language = settings.GetValueOrDefault("--language", "zh-hans"),
        }
    );
    Console.WriteLine($"{server.Url} 127.0.0.1:{server.ChatPort}");
    await stop.Task;
    return 0;
}
catch (Exception e) when (e is IOException or System.Net.Sockets.SocketException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
