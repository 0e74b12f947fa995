using Banners.Messages;

namespace Banners.Server;

/// <summary>One row of the level curve, for players and generals alike.</summary>
/// <param name="PlayerExp">What a player needs to leave the level.</param>
/// <param name="GeneralExp">The same for a general.</param>
/// <param name="Gold">Gold, silver and stamina are paid to a player who reaches the level.</param>
/// <param name="Par">Power of an ordinary team.</param>
/// <param name="Lead">By how much the strongest rival is ahead of a player.</param>
public sealed record LevelRule(
    int Level,
    int PlayerExp,
    int GeneralExp,
    int MaxStamina,
    int Gold,
    int Silver,
    int Stamina,
    int Par,
    double Lead
);

/// <param name="Level">Level that the player needs.</param>
/// <param name="Stage">Campaign stage to have won, counted from 1; 0 for none.</param>
/// <param name="Before">The level that is enough for older roles; 0 where they need the same as all others.</param>
public sealed record UnlockRule(int Level, int Stage, int Before = 0);

/// <param name="Type">Category that the client's bag sorts by.</param>
/// <param name="Gives">What one unit holds; the player picks one of them when <paramref name="Choose"/> is set.</param>
/// <param name="Drops">List of table srv_drop that is rolled, so many times for each unit.</param>
public sealed record ItemRule(string Name, int Type, int Price, List<Goods> Gives, bool Choose, string Drops, int Rolls)
{
    /// <summary>Skill books in one unit, of the kinds that the player lacks.</summary>
    public int Books { get; init; }

    public bool Usable => Gives.Count > 0 || Drops != "" || Books > 0;
}

/// <param name="Chance">1 always falls.</param>
/// <param name="Weight">Above 0: exactly one of the list's rows with a weight falls, whatever their chance.</param>
public sealed record DropRule(string Item, double Chance, int Least, int Most, int Weight);

/// <param name="Title">The cell of a text column.</param>
public sealed record ZoneRule(string Name, int Number, string Title);

/// <summary>The numbers that only the server knows, each table read when it is first needed.</summary>
public sealed class Rules
{
    private readonly GameContent _data;
    private readonly Lazy<Dictionary<string, double>> _numbers;
    private readonly Lazy<LevelRule[]> _levels;
    private readonly Lazy<Dictionary<string, UnlockRule>> _unlocks;
    private readonly Lazy<Dictionary<string, ItemRule>> _items;
    private readonly Lazy<ILookup<string, DropRule>> _drops;
    private readonly Lazy<List<ZoneRule>> _zones;
    private readonly Lazy<StageRules> _stages;
    private readonly Lazy<ConquestRules> _conquest;
    private readonly Lazy<ILookup<string, DestinyRule>> _destinies;
    private readonly Lazy<List<CalendarRun>> _calendar;
    private readonly HashSet<string> _known = [];

    /// <summary>No player reaches this level: it keeps a feature closed that nobody serves yet.</summary>
    public const int Never = 999;

    public Rules(GameContent data)
    {
        _data = data;
        Fighters = new(data);
        _numbers = new(() => data["srv_rule"].Rows.ToDictionary(r => r.Key, r => r.Number("value")));
        _levels = new(() =>
            [
                .. data["srv_level"]
                    .Rows.Select(r => new LevelRule(
                        int.Parse(r.Key),
                        r.Int("playerExp"),
                        r.Int("generalExp"),
                        r.Int("maxPower"),
                        r.Int("gold"),
                        r.Int("silver"),
                        r.Int("power"),
                        r.Int("par"),
                        r.Number("lead")
                    )),
            ]
        );
        _unlocks = new(() =>
            data["srv_unlock"].Rows.ToDictionary(r => r.Key, r => new UnlockRule(r.Int("level"), r.Int("stage"), r.Int("before")))
        );
        _items = new(() =>
            data["srv_item"]
                .Rows.ToDictionary(
                    r => r.Key,
                    r => new ItemRule(
                        r.Key,
                        r.Int("type"),
                        r.Int("price"),
                        r.GoodsIn("gives"),
                        r["choose"] == "1",
                        r["drops"],
                        Math.Max(1, r.Int("rolls"))
                    )
                    {
                        Books = r.Int("books"),
                    }
                )
        );
        _drops = new(() =>
            data["srv_drop"]
                .Rows.ToLookup(
                    r => r["list"],
                    r => new DropRule(r["item"], r.Number("chance"), r.Int("least"), r.Int("most"), r.Int("weight"))
                )
        );
        _zones = new(() => [.. data["srv_zone"].Rows.Select((r, i) => new ZoneRule(r.Key, i + 1, r["title"]))]);
        _destinies = new(() => data["srv_destiny"].Rows.SelectMany(DestinyRule.Read).ToLookup(destiny => destiny.Owner));
        _stages = new(() => new(data));
        _conquest = new(() => new(data));
        _calendar = new(() => [.. data["srv_calendar"].Rows.Select(Server.Calendar.Read)]);
    }

    public GameContent Data => _data;
    public Fighters Fighters { get; }
    public List<ZoneRule> Zones => _zones.Value;
    public StageRules Stages => _stages.Value;
    public ConquestRules Conquest => _conquest.Value;

    /// <summary>By the general whom they strengthen.</summary>
    public ILookup<string, DestinyRule> Destinies => _destinies.Value;
    internal List<CalendarRun> Calendar => _calendar.Value;

    /// <summary>Whether the tables have a thing or a general of that name.</summary>
    public bool Knows(string name)
    {
        // Asked for all that a player owns whenever he is read. Only what is known is remembered, since there is an end to that.
        if (_known.Contains(name))
            return true;
        var (table, key) = ItemNames.Find(name);
        return _data[table].Find(key) != null && _known.Add(name);
    }

    public MapRule Map(string scene) => MapRule.Read(_data["srv_map"][scene]);

    /// <summary>The break level that opens a general's first, second or third skill.</summary>
    public int SkillBreakLevel(int skill) => skill == 0 ? 0 : Whole(skill == 1 ? "secondSkillBreak" : "thirdSkillBreak");

    /// <exception cref="InvalidDataException">Table srv_rule lacks the name.</exception>
    public double Number(string name) =>
        _numbers.Value.TryGetValue(name, out double value)
            ? value
            : throw new InvalidDataException($"No row \"{name}\" in table srv_rule.");

    public int Whole(string name) => (int)Number(name);

    public int MaxLevel => _levels.Value.Length;

    public LevelRule Level(int level) => _levels.Value[Math.Clamp(level, 1, MaxLevel) - 1];

    /// <summary>Whatever opens at some time.</summary>
    public IEnumerable<string> Features => _unlocks.Value.Keys;

    /// <summary>A feature without a row stays closed.</summary>
    public UnlockRule Unlock(string feature) => _unlocks.Value.GetValueOrDefault(feature) ?? new(Never, 0);

    /// <summary>Skill books and other names that stand for whole families need no row.</summary>
    public ItemRule Item(string name) =>
        _items.Value.GetValueOrDefault(name)
        ?? new(name, name.StartsWith("skill_", StringComparison.Ordinal) ? 4 : 1, 0, [], false, "", 1);

    public IEnumerable<DropRule> Drops(string list) => _drops.Value[list];
}
