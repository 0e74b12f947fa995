using Banners.Messages;
using Banners.Server;

// The server alone: for several games on this machine, or one that is being debugged.
const string Usage = """
    Options:
      --data DIR        keep every player there; must be given
      --port N          8080 if not given
      --chat-port N     8090 if not given
      --language L      of the rivals' names and talk: zh-hans if not given, or en
      --zone-day N      makes today the realm's day N
      --pay ROUTE       sdk (if not given), receipt, shop, order, page, ways or bank
      --review on       the plain windows that are meant for a store's reviewers
      --chat old        the older chat screen in place of the chat window
      --packs DIR       hands out the updates in it
      --least VERSION   refuses games with older data, such as 1.0.2
      --store URL       where players whom no update helps find the newest game
      --notice TEXT     what players read before they log in
      --events TEXT     goes to their games with it
      --test on         no notice, and no opening fight
      --hide-channel on no notices and fewer entries, and players enter without choosing a realm
      --content DIR     the game's data, if they lie elsewhere
    """;
if (Read(args) is not { } options)
{
    Console.Error.WriteLine(Usage);
    return 2;
}
var stop = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
using var signals = new StopSignals(() => stop.TrySetResult());
try
{
    using var claim =
        FolderClaim.Take(options.SaveFile)
        ?? throw new IOException(
            $"Another server keeps its players in {options.SaveFile.Folder}. Join that one, or name another folder."
        );
    await using var server = await LocalServer.Start(options);
    Console.WriteLine($"{server.Url} is open. Join it with: ./play --server {server.Url}");
    await stop.Task;
    return 0;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

// Null when something isn't understood or missing.
static ServerOptions? Read(string[] args)
{
    string[] known =
    [
        "--port",
        "--chat-port",
        "--data",
        "--packs",
        "--least",
        "--store",
        "--notice",
        "--events",
        "--test",
        "--hide-channel",
        "--content",
        "--language",
        "--zone-day",
        "--pay",
        "--review",
        "--chat",
    ];
    if (args.Length % 2 != 0)
        return null;
    var settings = new Dictionary<string, string>();
    foreach (string[] pair in args.Chunk(2))
        settings[pair[0]] = pair[1];
    bool allNumbers = true;
    int? Number(string name, int least, int most)
    {
        if (!settings.TryGetValue(name, out string? text))
            return null;
        if (int.TryParse(text, out int value) && value >= least && value <= most)
            return value;
        allNumbers = false;
        return null;
    }
    int port = Number("--port", 0, ushort.MaxValue) ?? 8080,
        chatPort = Number("--chat-port", 0, ushort.MaxValue) ?? 8090;
    int? zoneDay = Number("--zone-day", 1, 9999);
    string language = settings.GetValueOrDefault("--language", "zh-hans");
    if (
        !allNumbers
        || settings.Keys.Except(known).Any()
        || !settings.TryGetValue("--data", out string? data)
        || PayRoutes.Named(settings.GetValueOrDefault("--pay", "sdk")) is not { } pay
        || language is not ("zh-hans" or "en")
        || !Version.TryParse(settings.GetValueOrDefault("--least", "0.0.0"), out var least)
        || least is not { Build: >= 0, Revision: < 0 }
    )
        return null;
    return new()
    {
        Port = port,
        ChatPort = chatPort,
        Database = Path.Combine(data, "server.db"),
        Content = settings.GetValueOrDefault("--content", ".build/bin/game/release/data"),
        Packs = settings.GetValueOrDefault("--packs"),
        LeastVersion = least,
        Store = settings.GetValueOrDefault("--store", ""),
        Notice = settings.GetValueOrDefault("--notice", ""),
        Events = settings.GetValueOrDefault("--events", ""),
        IsTest = settings.GetValueOrDefault("--test") == "on",
        HidesChannel = settings.GetValueOrDefault("--hide-channel") == "on",
        DayZone = TimeZoneInfo.Local,
        ZoneDay = zoneDay,
        Pay = pay,
        Review = settings.GetValueOrDefault("--review") == "on",
        OldChat = settings.GetValueOrDefault("--chat") == "old",
        Language = language,
    };
}
