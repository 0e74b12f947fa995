/*
 * Turns the command line into ServerOptions, or into a message that says what is wrong with it.
 * One table of options serves the help text, the lookup by name and the check of a value. Read
 * collects the accepted values first and converts them only at the end, so the conversions rely on
 * the checks in the table. A new option therefore needs a row in the table and a line where Read
 * builds the result, and a default that the help mentions must be changed in both places.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What the server is started with.</summary>
public static class Arguments
{
    /// <param name="Form">As it is written, with a word for its value.</param>
    private sealed record Option(string Form, string Chinese, string English, Func<string, bool> Accepts)
    {
        /// <summary>
        /// The first word of Form, so "--port N" gives "--port"; the name must be followed by a
        /// space.
        /// </summary>
        public string Name => Form.Split(' ')[0];
    }

    /// <summary>
    /// The order here is the order in the help. A looser check in a row can make a conversion in
    /// Read throw.
    /// </summary>
    private static readonly Option[] all =
    [
        new("--data DIR", "所有玩家的存档都在这个文件夹；必须给出", "keep every player there; must be given", IsGiven),
        new(
            "--port N",
            "不超过 65535；默认 8080",
            "up to 65535; 8080 if not given",
            value => IsNumber(value, 0, ushort.MaxValue)
        ),
        new(
            "--chat-port N",
            "不超过 65535；默认 8090",
            "up to 65535; 8090 if not given",
            value => IsNumber(value, 0, ushort.MaxValue)
        ),
        new(
            "--language L",
            "对手的名字和话语：zh-hans 或 en；不给出时沿用原有的，新服随系统",
            "of the rivals' names and talk, en or zh-hans; if not given the realm's own, or the system's for a new one",
            OneOf("zh-hans", "en")
        ),
        new(
            "--zone-day N",
            "让今天成为日历的第 N 天，1 到 9999",
            "makes today the realm's day N, 1 to 9999",
            value => IsNumber(value, 1, 9999)
        ),
        new(
            "--pay ROUTE",
            "sdk（默认）、receipt、shop、order、page、ways 或 bank",
            "sdk (if not given), receipt, shop, order, page, ways or bank",
            value => PayRoutes.Named(value) != null
        ),
        new(
            "--review on",
            "供商店审核人员使用的朴素界面",
            "the plain windows that are meant for a store's reviewers",
            OneOf("on", "off")
        ),
        new("--chat old", "用旧的聊天界面代替聊天窗口", "the older chat screen in place of the chat window", OneOf("old", "new")),
        new(
            "--packs DIR",
            "发放该文件夹中的更新；文件夹必须存在",
            "hands out the updates in that folder, which must exist",
            Directory.Exists
        ),
        new(
            "--least VERSION",
            "例如 1.0.2；只有游戏版本与服务器相同，或数据不旧于它的玩家才能进入",
            "such as 1.0.2; only those enter who have the server's version of the game, or data from that one on",
            value => AsVersion(value) != null
        ),
        new("--store URL", "其他玩家在那里找到合适的游戏", "where all others find the right game", _ => true),
        new("--notice TEXT", "玩家登录前看到的公告", "what players read before they log in", _ => true),
        new("--events TEXT", "随公告发给他们的游戏", "goes to their games with it", _ => true),
        new("--test on", "没有公告，也没有开场战斗", "no notice, and no opening fight", OneOf("on", "off")),
        new(
            "--hide-channel on",
            "没有公告，入口更少，玩家不选服直接进入",
            "no notices and fewer entries, and players enter without choosing a realm",
            OneOf("on", "off")
        ),
        new("--content DIR", "游戏数据，如果在别处", "the game's data, if they lie elsewhere", IsGiven),
    ];

    /// <summary>
    /// Forms are padded to 18 characters. The longest, "--hide-channel on", has 17, so one space is
    /// left; a form of 18 or more would run into its description.
    /// </summary>
    public static string Usage(string language) =>
        string.Join(
            '\n',
            all.Select(option => $"  {option.Form, -18}{SystemLanguage.Say(language, option.Chinese, option.English)}")
                .Prepend(SystemLanguage.Say(language, "选项：", "Options:"))
        );

    /// <param name="fault">What isn't understood or missing, in that language.</param>
    public static ServerOptions? Read(string[] args, string language, out string fault)
    {
        var settings = new Dictionary<string, string>();
        // Words are taken in twos, so the last may stand alone. After a forgotten value the next
        // name is taken for it: "--port --data d" is refused because "--data" is no number.
        foreach (string[] pair in args.Chunk(2))
        {
            if (Array.Find(all, option => option.Name == pair[0]) is not { } option)
            {
                fault = SystemLanguage.Say(
                    language,
                    $"没有 {pair[0]} 这个选项。--help 列出所有选项。",
                    $"There is no option {pair[0]}. --help lists all."
                );
                return null;
            }
            // The length is tested first, as a lone last word has no pair[1].
            if (pair.Length < 2 || !option.Accepts(pair[1]))
            {
                // Quotes the value if there is one, otherwise only the name.
                string given = pair is [_, var value] ? $"{option.Name} \"{value}\"" : option.Name;
                fault = SystemLanguage.Say(
                    language,
                    $"无法理解 {given}。用法：{option.Form}，{option.Chinese}。",
                    $"Not understood: {given}. The option is {option.Form}: {option.English}."
                );
                return null;
            }
            // An option given twice keeps its last value.
            settings[option.Name] = pair[1];
        }
        // The only option that must be given. It is looked for after the loop, so a mistake in
        // another option is reported first.
        if (!settings.TryGetValue("--data", out string? data))
        {
            fault = SystemLanguage.Say(
                language,
                "请用 --data DIR 指定存放玩家的文件夹。--help 列出所有选项。",
                "Name the folder that keeps the players with --data DIR. --help lists all options."
            );
            return null;
        }
        fault = "";
        // Defaults don't pass through Accepts, so each must be valid by itself.
        string Value(string name, string otherwise) => settings.GetValueOrDefault(name, otherwise);
        // The parsing and the "!" can't fail on given values, since Accepts has passed them. Where
        // null is kept, as for ZoneDay and Language, it means not given. Language is for the
        // rivals, KeeperLanguage is the one these messages are in.
        return new()
        {
            Port = int.Parse(Value("--port", "8080")),
            ChatPort = int.Parse(Value("--chat-port", "8090")),
            Database = Path.Combine(data, "server.db"),
            Content = Value("--content", ".build/bin/game/release/data"),
            Packs = settings.GetValueOrDefault("--packs"),
            LeastVersion = AsVersion(Value("--least", "0.0.0"))!,
            Store = Value("--store", ""),
            Notice = Value("--notice", ""),
            Events = Value("--events", ""),
            IsTest = Value("--test", "off") == "on",
            HidesChannel = Value("--hide-channel", "off") == "on",
            DayZone = TimeZoneInfo.Local,
            ZoneDay = settings.TryGetValue("--zone-day", out string? day) ? int.Parse(day) : null,
            Pay = PayRoutes.Named(Value("--pay", "sdk"))!.Value,
            Review = Value("--review", "off") == "on",
            OldChat = Value("--chat", "new") == "old",
            Language = settings.GetValueOrDefault("--language"),
            KeeperLanguage = language,
        };
    }

    /// <summary>
    /// Refuses only the empty text; whether the folder exists isn't checked, unlike for --packs.
    /// </summary>
    private static bool IsGiven(string value) => value != "";

    /// <summary>
    /// Both ends are included. Text that isn't a number, or is too large for an int, gives false
    /// and no exception.
    /// </summary>
    private static bool IsNumber(string value, int least, int most) =>
        int.TryParse(value, out int number) && number >= least && number <= most;

    /// <summary>
    /// Compares whole words with their case, so "ON" is not "on".
    /// </summary>
    private static Func<string, bool> OneOf(params string[] words) => words.Contains;

    private static Version? AsVersion(string value) =>
        Version.TryParse(value, out var version) && version is { Build: >= 0, Revision: < 0 } ? version : null;
}
