/*
 * Reads one row of srv_skill into a SkillData, with one reader for each row. Read fills the plain
 * fields first, then flight, scope and times, and last the damage and effects, whose parsing leans
 * on the grade and shots read before. A value such as #1 goes through Promise, which fetches it
 * from the upgrade tables and notes in Kept that it was used, while its gain per level goes to
 * Growth. SkillBook collects both, and Interrupts, after Read. A faulty cell is reported and
 * reading goes on, so that one run can find many faults.
 */
using System.Globalization;
using System.Reflection;
using Banners.Compiler.Tables;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Compiler.Units;

/// <summary>Turns the words of one line of table srv_skill into numbers.</summary>
public sealed class SkillReader(Content content, Row row, Faults faults)
{
    // Each word stands at the place of its number.
    private static readonly string[] Triggers = " rage round pound time begin lifebelow rest hurt    teamdead teambelow".Split(
        ' '
    );
    /// <summary>
    /// The leading blank makes an empty word at place 0, so an empty cell gives 0 and "none" gives
    /// 1.
    /// </summary>
    private static readonly string[] Aims = " none weakest backrow nearest enemies target random dense allies camera".Split(' ');
    private static readonly string[] Scopes = "none shot all area weapon here there pierce one".Split(' ');
    /// <summary>
    /// An empty word holds place 0, so "me" is 1 and ReadEffect can refuse anything below 1.
    /// </summary>
    private static readonly string[] Friends = " me melee ranged all weakest random fragile lowest angriest archers mages".Split(
        ' '
    );

    /// <summary>
    /// Taken from the constants of BuffIds by reflection, so a new constant there is at once a word
    /// for the table. Each must be an int, or the cast would throw.
    /// </summary>
    private static readonly Dictionary<string, int> Effects = typeof(BuffIds)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(f => f.IsLiteral && f.Name is not (nameof(BuffIds.RUN_BEFORE_SKILL) or nameof(BuffIds.totalCnt)))
        .ToDictionary(f => f.Name, f => (int)f.GetRawConstantValue()!);

    /// <summary>What "immune" can keep off.</summary>
    private static readonly Dictionary<string, Immunities> Guards = new()
    {
        ["control"] =
            Immunities.Taunt
            | Immunities.Pull
            | Immunities.Flee
            | Immunities.Freeze
            | Immunities.Stun
            | Immunities.Silence
            | Immunities.Enchant
            | Immunities.Push
            | Immunities.Bounce
            | Immunities.BreakHit,
        ["blows"] = Immunities.Blows,
        ["magic"] = Immunities.Magic,
        // A curse.
        ["recovery"] = Immunities.Healing | Immunities.Rage,
    };

    private readonly SkillData _skill = new() { name = row.Key };

    public List<SkillGrowth> Growth { get; } = [];

    /// <summary>Keys of the lines that promise the player a value which the skill has.</summary>
    public HashSet<string> Kept { get; } = [];

    /// <summary>It can stop what an enemy is about to let loose.</summary>
    public bool Interrupts { get; private set; }

    /// <summary>
    /// To be called once: the lists of effects and growth are only ever added to. The order counts:
    /// Promise needs the grade, ReadScope and ReadTimes need the flight speed, TakeStage needs the
    /// stages.
    /// </summary>
    public SkillData Read()
    {
        _skill.grade = (int)Single("grade");
        _skill.triggerType = Array.IndexOf(Triggers, Cell("trigger"));
        _skill.triggerVal = Single("value");
        _skill.skillType = _skill.triggerType == TRIGGER_QI ? SKILLTYPE_POSITIVE : SKILLTYPE_PASSIVE;
        _skill.lockType = Array.IndexOf(Aims, Cell("aim"));
        _skill.effectDist = Single("reach");
        _skill.rightWeaponName = Cell("weapon");
        ReadFlight();
        ReadScope();
        ReadTimes();
        ReadGain();
        if (Cell("damage") != "")
            _skill.damFactor = (float)Damage(Cell("damage"));
        foreach (string effect in Parts("give"))
            ReadEffect("give", effect);
        foreach (string effect in Parts("inflict"))
            ReadEffect("inflict", effect);
        return _skill;
    }

    /// <param name="like">How such a number is written.</param>
    private double Number(string column, string text, string like = "1.5")
    {
        // A failed parse leaves 0 in value, so the caller can go on after the fault. The invariant
        // culture keeps the point as decimal sign on any machine.
        if (!double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value))
            Fault(column, $"\"{text}\" is no number like {like}");
        return value;
    }

    private string Cell(string column) => content[SkillBook.Source].Get(row, column);

    private float Single(string column) => Cell(column) is var text and not "" ? (float)Number(column, text) : 0;

    private List<float> Numbers(string column) =>
        [.. Cell(column).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => (float)Number(column, word))];

    private string[] Parts(string column) =>
        Cell(column).Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    private void Fault(string column, string message) => faults.Add(row.File, row.Line, column, message);

    private void ReadFlight()
    {
        _skill.flySpeed = Single("fly");
        _skill.flyInfo = Numbers("stages");
        // Delays and speeds alternate: "0 12 0.3 15" is two shots, and the 12 then replaces what
        // "fly" said.
        if (_skill.flyInfo.Count % 2 == 1)
            Fault("stages", "needs a delay and a speed for each shot");
        else if (_skill.flyInfo is [_, var speed, ..])
            // An arc knows only this speed.
            _skill.flySpeed = speed;
    }

    private void ReadScope()
    {
        // "one" has two meanings: without flight it is SCOPE_SINGLE, with a flight speed it takes
        // its place in Scopes. So ReadFlight must have run.
        _skill.scopeType = Cell("scope") == "one" && _skill.flySpeed == 0 ? SCOPE_SINGLE : Array.IndexOf(Scopes, Cell("scope"));
        if (Cell("scope") is "shot" or "pierce" && _skill.flySpeed == 0)
            Fault("fly", "is empty: nothing would fly");
        if (Cell("shape") != "")
            _skill.paramBoxData = Shape(Cell("shape").Split(' '));
        else if (Cell("scope") is "here" or "there")
            Fault("shape", "is empty: nothing would be hit");
    }

    private void ReadTimes()
    {
        _skill.hitTime = Single("hit");
        _skill.flyStart = _skill.flySpeed > 0 ? _skill.hitTime : 0;
        _skill.bootTime = Single("boot");
        _skill.delayReleaseSec = Single("delay");
        _skill.breakableAfterPrepare = Cell("breakable") == "1";
        // An empty cell leaves the field untouched, where Single would write a 0.
        if (Cell("prepare") != "")
            _skill.prepareSec = Single("prepare");
    }

    private void ReadGain()
    {
        if (Numbers("gain") is [var start, var rage, var times])
        {
            _skill.incQiStartSec = start;
            _skill.incQiValEverySec = rage;
            _skill.incQiTotalCnt = (int)times;
        }
        else if (Cell("gain") != "")
            Fault("gain", "needs three numbers: after how many seconds, how much a second, how often");
    }

    private ParamBoxData Shape(string[] words)
    {
        // The second value tells how many numbers must follow the word: "rect 3 8" has 2 + 1
        // words. For an unknown word, -1 asks for 0 words, which no text has, so it is always
        // reported.
        var (type, numbers) = words[0] switch
        {
            "circle" => (ParamBoxData.TYPE_CIRCLE, 1),
            "sector" => (ParamBoxData.TYPE_SECTOR, 3),
            "rect" => (ParamBoxData.TYPE_RECT, 2),
            _ => (ParamBoxData.TYPE_NONE, -1),
        };
        if (words.Length != numbers + 1)
            Fault("shape", $"\"{string.Join(' ', words)}\" is no shape");
        return new() { type = type, param = [.. words.Skip(1).Select(word => (float)Number("shape", word))] };
    }

    private double Damage(string text)
    {
        if (text[0] != '#')
            return Number("damage", text, "1.5, #1, #1*1.3 or #1/3");
        string[] parts = text.Split('*', '/');
        double factor = parts.Length > 1 ? Number("damage", parts[1]) : 1;
        if (factor <= 0 || parts.Length > 2)
            Fault("damage", $"\"{text}\" must be like #1, #1*1.3 or #1/3");
        // Brings a percentage to a factor: with 150% promised, #1 gives 1.5, and #1/3 gives 150 *
        // (1/3) / 100 = 0.5. The step per level is scaled alike, so that growth keeps the same
        // share.
        double unit = (text.Contains('/') ? 1 / factor : factor) / 100;
        var (value, step) = Promise("damage", parts[0]);
        Growth.Add(new(row.Key, nameof(SkillData.damFactor), 0, step * unit));
        return value.Number * unit;
    }

    /// <summary>
    /// Appends one effect to the flat list as whom (only for "give"), effect, value, time and, in a
    /// skill with stages, the stage. "me heal 20% 4s" becomes 1, the number of heal, 200, 4000. The
    /// order of these steps is the order in the list, which SkillChecks reads by place.
    /// </summary>
    private void ReadEffect(string column, string text)
    {
        var list = ListOf(column);
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        int? stage = TakeStage(column, words);
        if (column == "give" && words.Count > 0)
        {
            int who = Array.IndexOf(Friends, words[0]);
            if (who < 1)
                Fault(column, $"\"{words[0]}\" is none of {string.Join(", ", Friends.Skip(1))}");
            list.Add(who);
            words.RemoveAt(0);
        }
        if (words.Count == 0 || !Effects.TryGetValue(words[0], out int id))
        {
            Fault(column, $"\"{text}\" names none of the effects {string.Join(", ", Effects.Keys)}");
            return;
        }
        list.Add(id);
        // Once true it stays so: one such effect among many is enough.
        Interrupts |= column == "inflict" && BuffIds.WillBreakSkill(id);
        AddValue(column, words.ElementAtOrDefault(1) ?? "0");
        AddTime(column, words.ElementAtOrDefault(2) ?? UsualTime(id));
        if (stage != null)
            list.Add(stage.Value);
    }

    private List<int> ListOf(string column) => column == "give" ? _skill.enbuffs : _skill.debuffs;

    /// <summary>Counted from 0; null in a skill without stages.</summary>
    private int? TakeStage(string column, List<string> words)
    {
        bool named = words[^1][0] == '@';
        int stage = named ? (int)Number(column, words[^1][1..], "that of @1") : 0;
        if (named)
            words.RemoveAt(words.Count - 1);
        if (named != _skill.IsMultiStage)
            Fault(column, named ? "names a stage, but the skill has none" : "must name its stage, as in @1");
        else if (named && stage is < 1 or > 10)
            Fault(column, "stages go from @1 to @10");
        else if (named && column == "inflict" && _skill.flyInfo.Count > 0 && stage != _skill.flyInfo.Count / 2)
            Fault(column, "would never come: all shots hit with the effects of the last stage");
        return _skill.IsMultiStage ? stage - 1 : null;
    }

    private static string UsualTime(int id) =>
        id switch
        {
            >= BuffIds.push => "0",
            // These work on a beat of one second, which may be running already: so they get exactly one tick.
            BuffIds.heal or BuffIds.rage or BuffIds.calm => "0.99s",
            _ => "0.1s",
        };

    private void AddTime(string column, string time)
    {
        // "always" ends with an s too, so it must be kept apart from the seconds.
        if (time.EndsWith('s') && time != "always" || time[0] == '#')
            AddValue(column, time);
        else
            ListOf(column).Add(time == "always" ? -1000 : (int)Number(column, time, "4s, #2 or always"));
    }

    /// <summary>Percentages and seconds are written in thousandths, plain numbers below zero: that is how a battle tells them apart.</summary>
    private void AddValue(string column, string text)
    {
        var list = ListOf(column);
        if (Guards.TryGetValue(text, out var kinds))
        {
            list.Add(-(int)kinds);
            return;
        }
        bool seconds = text.EndsWith('s');
        string number = seconds ? text[..^1] : text;
        var (value, step) = number.StartsWith('#') ? Promise(column, number) : (Amount(column, number), 0);
        // The first match decides: "4s" gives 4000, "20%" gives 200, and "15" gives -15.
        double unit =
            seconds ? 1000
            : value.IsPercent ? 10
            : -1;
        // list.Count is the place the value is about to take, so this must come before the Add
        // below.
        if (step != 0)
            Growth.Add(
                new(row.Key, column == "give" ? nameof(SkillData.enbuffs) : nameof(SkillData.debuffs), list.Count, step * unit)
            );
        // Rounded, as the cast alone would cut a product that falls just short of a whole number.
        list.Add((int)Math.Round(value.Number * unit));
    }

    /// <summary>"#2" is what the skill's second line in table skillupgrade promises the player.</summary>
    private ((double Number, bool IsPercent) Value, double Step) Promise(string column, string text)
    {
        // Further grades share the promises of the first: a row "boom2" with grade 2 drops its
        // last character, so #1 looks for "boom_1". This works for grades of one digit.
        string key = $"{(_skill.grade > 0 ? row.Key[..^1] : row.Key)}_{text[1..]}";
        foreach (var table in (Table[])[content["skillupgrade"], content["wiseskillupgrade"]])
            if (table.Find(key) is { } line)
            {
                Kept.Add(key);
                return (
                    Amount(column, table.Get(line, "initialValue")),
                    Amount(column, table.Get(line, "initialUpgrade")).Number
                );
            }
        Fault(column, $"no row \"{key}\" in table skillupgrade or wiseskillupgrade");
        return default;
    }

    /// <summary>
    /// The number stays as written, 20 for "20%"; the flag leaves the scaling to the caller.
    /// </summary>
    private (double Number, bool IsPercent) Amount(string column, string text) =>
        text.EndsWith('%')
            ? (Number(column, text[..^1], "20%"), true)
            : (Number(column, text, "20, 20%, 4s or #1, nor one of " + string.Join(", ", Guards.Keys)), false);
}
