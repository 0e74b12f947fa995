/*
 * Turns each JSON file of a level into a PBLevelInfo under its file name without extension. Read
 * parses the text into the private records, Build makes the map and the general settings, and Fill
 * does each side. A side becomes two lists that belong together: the warriors, each unit once, and
 * the flocks, whose rows are numbers that point into the warriors by index. Wrong names add a
 * fault and the work goes on; a file that does not parse gives no level.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using Banners.Messages;

namespace Banners.Compiler.Units;

/// <summary>Reads the battles that are told and not sent by the server: one JSON file for each.</summary>
public sealed partial class LevelFiles(Content content, UnitBook units, Faults faults)
{
    private const string Folder = "levels";

    /// <summary>The side of one camp: its groups enter one after the other, "also" are fighters that the story brings in.</summary>
    private sealed record Side(int Level, Group[] Groups, string[]? Also = null);

    /// <summary>Rows from front to back: "melee xiaobing_dao . xiaobing_dao", "3x range …" for three of them. A group may have a level of its own.</summary>
    private sealed record Group(
        float X,
        float Y,
        string[] Rows,
        string? Type = null,
        string? Mode = null,
        int AtOnce = 100,
        int Refill = 1,
        float RefillSeconds = 1,
        int? Level = null,
        bool Harmless = false
    );

    private sealed record Level(
        string Map,
        int RoadLength,
        float RoadBehind,
        string Mode,
        int Spec,
        int Seed,
        Side Player,
        Side Enemy,
        string? Cameras = null
    );

    /// <summary>
    /// Strict on purpose of the faults: an unknown member, a missing one without a default, or a
    /// null for one that allows none throws a JsonException, which Read reports.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
    };

    /// <summary>
    /// The index of a word is what counts in Fill, so the order must stay: "range" is 1. The first
    /// of FightModes and of Types holds when a group names none.
    /// </summary>
    private static readonly string[] Spacing = ["melee", "range", "siege", "pvp"],
        FightModes = ["attack", "hold", "alarm", "lane"],
        Types = ["simple", "sameline"];

    /// <summary>
    /// One to nine units, each after a single space. The limit keeps their count to one digit,
    /// which the row's number in Fill relies on.
    /// </summary>
    [GeneratedRegex(@"^(?:(?<times>\d+)x )?(?<spacing>\w+)(?<units>( \S+){1,9})$")]
    private static partial Regex RowPattern();

    /// <summary>
    /// Matches the full type names in the serializer's messages, which mean nothing to someone who
    /// writes levels.
    /// </summary>
    [GeneratedRegex(@"(type )?'Banners[^']*'")]
    private static partial Regex TypeName();

    public SortedDictionary<string, PBLevelInfo> Read()
    {
        var levels = new SortedDictionary<string, PBLevelInfo>(StringComparer.Ordinal);
        foreach (string file in Areas.Files(content.Root, Folder, "*.json"))
        {
            string text = File.ReadAllText(Path.Combine(content.Root, file));
            try
            {
                levels[Path.GetFileNameWithoutExtension(file)] = new()
                {
                    firstLevelInfo = Build(file, text, JsonSerializer.Deserialize<Level>(text, Options)!),
                };
            }
            catch (JsonException e)
            {
                // JsonException counts lines and bytes from zero, faults count from one. The
                // message is cut before its path.
                faults.Add(
                    file,
                    (int)(e.LineNumber ?? 0) + 1,
                    $"{e.BytePositionInLine + 1}",
                    TypeName().Replace(e.Message.Split(" Path:")[0], "this")
                );
            }
        }
        return levels;
    }

    private LevelInfo Build(string file, string text, Level level)
    {
        void Fault(string word, string message) =>
            faults.Add(
                file,
                text[..Math.Max(0, text.IndexOf(word, StringComparison.Ordinal))].Count(c => c == '\n') + 1,
                word,
                message
            );
        int mode = content.Schema.Lists["@mode"].IndexOf(level.Mode);
        if (mode < 0)
            Fault(level.Mode, "no such kind of battle");
        if (content["scene"].Find("scene_" + level.Map) == null)
            Fault(level.Map, $"no row \"scene_{level.Map}\" in table scene");
        if (level.Cameras != null && !content.Tables.ContainsKey(level.Cameras))
            Fault(level.Cameras, $"there is no table {level.Cameras}");
        var info = new LevelInfo
        {
            map = new()
            {
                name = level.Map,
                roadWidth = 12,
                roadLength = level.RoadLength,
                originYOffset = level.RoadBehind,
                camTheme = level.Cameras ?? "",
            },
            mode = mode,
            specId = level.Spec,
            randomSeed = level.Seed,
        };
        // Each side has lists of its own, so an index of one means nothing in the other. The two
        // face each other: 1 and -1.
        Fill(level.Player, info.playerWarrior, info.playerFlockData, 1, Fault);
        Fill(level.Enemy, info.enemyWarrior, info.enemyFlockData, -1, Fault);
        return info;
    }

    private void Fill(Side side, List<WarriorData> warriors, List<FlockData> groups, int forward, Action<string, string> fault)
    {
        // Gives the unit's index in warriors and adds it at its first use. The first group to name
        // a unit therefore decides its level and whether it is harmless, for the whole side.
        int Index(string unit, Group? group = null)
        {
            int known = warriors.FindIndex(w => w.warriorName == unit);
            if (known >= 0)
                return known;
            if (!units.Has(unit))
            {
                fault(unit, $"no row \"{unit}\" in table {UnitBook.Source}");
                return 0;
            }
            var warrior = units.Build(unit, group?.Level ?? side.Level);
            // Sign keeps which kinds of damage the unit has but makes them tiny: 250 becomes 1,
            // and 0 stays 0.
            if (group is { Harmless: true })
            {
                warrior.data.normalDamage = Math.Sign(warrior.data.normalDamage);
                warrior.data.magicDamage = Math.Sign(warrior.data.magicDamage);
            }
            warriors.Add(warrior);
            return warriors.Count - 1;
        }

        int Word(string[] words, string? word)
        {
            // No word means the first of the list.
            int known = word == null ? 0 : Array.IndexOf(words, word);
            if (known < 0)
                fault(word!, $"is none of {string.Join(", ", words)}");
            return known;
        }

        foreach (var group in side.Groups)
        {
            var flock = new FlockData
            {
                posX = group.X,
                posY = group.Y,
                dirY = forward,
                typeId = Word(Types, group.Type) == 1 ? FlockData.TYPE_CONTI_ORIGIN : FlockData.TYPE_CONTI_SIMPLE,
                fightMode = Word(FightModes, group.Mode),
                createCnt = group.AtOnce,
                supplementCnt = group.Refill,
                supplementDt = group.RefillSeconds,
            };
            foreach (string row in group.Rows)
            {
                var match = RowPattern().Match(row);
                int spacing = Array.IndexOf(Spacing, match.Groups["spacing"].Value);
                // Without a match the group is empty and spacing is -1 as well. The row is left
                // out, and the others of the group still count.
                if (!match.Success || spacing < 0)
                {
                    fault(row, $"is no row: write {string.Join(" or ", Spacing)} and up to nine units, \".\" for a gap");
                    continue;
                }
                string[] names = match.Groups["units"].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                // A repeated row stands between two marks: "3x" opens with LOOP_BASE + 3, and
                // LOOP_BASE alone closes it.
                if (match.Groups["times"].Success)
                    flock.warriorId.Add(FlockData.LOOP_BASE + int.Parse(match.Groups["times"].Value));
                // One negative number for spacing and length: "range a . b" has spacing 1 and
                // three places, so -(10 * 1 + 3) = -13. As many numbers follow, here the index of
                // a, -1 for the gap and the index of b.
                flock.warriorId.Add(-(10 * spacing + names.Length));
                flock.warriorId.AddRange(names.Select(n => n == "." ? -1 : Index(n, group)));
                if (match.Groups["times"].Success)
                    flock.warriorId.Add(FlockData.LOOP_BASE);
            }
            groups.Add(flock);
        }
        // These belong to no group, so they get the side's level, unless a group has brought them
        // in already.
        foreach (string unit in side.Also ?? [])
            Index(unit);
        // Comes last, to cover the units of the groups and of "also". ToList is needed because
        // Index adds to warriors, which must not change while it is being walked.
        foreach (string called in warriors.SelectMany(w => units.Called(w.warriorName)).ToList())
            Index(called);
    }
}
