using System.Globalization;
using System.Reflection;
using Banners.Compiler.Tables;
using Banners.Messages;

namespace Banners.Compiler.Units;

/// <summary>Turns the lines of table srv_skill into the numbers that a battle reads.</summary>
public sealed class SkillBook
{
    public const string Source = "srv_skill",
        Growth = "srv_skillgrowth";

    private static readonly string[] Triggers =
    [
        "",
        "rage",
        "round",
        "pound",
        "time",
        "begin",
        "lifebelow",
        "rest",
        "hurt",
        "",
        "",
        "",
        "teamdead",
        "teambelow",
    ];
    private static readonly string[] Aims = ["", "none", "weakest", "backrow", "nearest", "enemies", "target", "random", "dense"];
    private static readonly string[] Friends =
    [
        "",
        "me",
        "melee",
        "ranged",
        "all",
        "weakest",
        "random",
        "",
        "lowest",
        "angriest",
        "archers",
        "mages",
    ];
    private static readonly Dictionary<string, int> Effects = typeof(SkillData.BuffIds)
        .GetFields(BindingFlags.Public | BindingFlags.Static)
        .Where(f =>
            f.IsLiteral && f.Name is not (nameof(SkillData.BuffIds.RUN_BEFORE_SKILL) or nameof(SkillData.BuffIds.totalCnt))
        )
        .ToDictionary(f => f.Name, f => (int)f.GetRawConstantValue()!);

    /// <summary>Every way to take a fighter's will: taunt, pull, flight, freezing, stun, silence, spell and all pushes.</summary>
    private const int Control = 0b1_1110_1111_1100_0000;

    private readonly Content _content;
    private readonly Faults _faults;
    private readonly Dictionary<string, SkillData> _skills = [];
    private readonly List<(string Skill, string List, int Index, double Step)> _growth = [];
    private Row _row = null!;

    public SkillBook(Content content, Faults faults)
    {
        (_content, _faults) = (content, faults);
        foreach (var row in content[Source].Rows)
        {
            _row = row;
            _skills[row.Key] = Read();
        }
    }

    public SkillData? Find(string name) => _skills.GetValueOrDefault(name);

    /// <summary>What each further level of a skill adds, and where: to "damFactor", or to a place in "enbuffs" or "debuffs".</summary>
    public ResFile GrowthTable()
    {
        var file = new ResFile();
        foreach (string column in (string[])["id", "skill", "field", "index", "step"])
            file.items.Add(new() { key = column });
        for (int i = 0; i < _growth.Count; i++)
        {
            var (skill, list, index, step) = _growth[i];
            string[] cells = [$"{i + 1}", skill, list, $"{index}", step.ToString(CultureInfo.InvariantCulture)];
            for (int c = 0; c < cells.Length; c++)
                file.items[c].value.Add(cells[c]);
        }
        return file;
    }

    private string Cell(string column) => _content[Source].Get(_row, column);

    private void Fault(string column, string message) => _faults.Add(_row.File, _row.Line, column, message);

    private static double Number(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double value) ? value : 0;

    private SkillData Read()
    {
        bool flies = Cell("fly") != "";
        var skill = new SkillData
        {
            name = _row.Key,
            triggerType = Array.IndexOf(Triggers, Cell("trigger")),
            triggerVal = (float)Number(Cell("value")),
            lockType = Array.IndexOf(Aims, Cell("aim")),
            scopeType = Cell("scope") switch
            {
                "all" => SkillData.SCOPE_ALL,
                "here" => SkillData.SCOPE_PARAM_BOX_LOCAL,
                "there" => SkillData.SCOPE_PARAM_BOX_WORLD,
                _ => flies ? SkillData.SCOPE_FLY_SINGLE_TRACE : SkillData.SCOPE_SINGLE,
            },
            effectDist = (float)Number(Cell("reach")),
            flySpeed = (float)Number(Cell("fly")),
            flyStart = flies ? 0.3f : 0,
            hitTime = 0.35f,
        };
        skill.skillType = skill.triggerType == SkillData.TRIGGER_QI ? SkillData.SKILLTYPE_POSITIVE : SkillData.SKILLTYPE_PASSIVE;
        if (Cell("shape") != "")
            skill.paramBoxData = Shape(Cell("shape").Split(' '));
        else if (Cell("scope") is "here" or "there")
            Fault("shape", "is empty: nothing would be hit");
        if (Cell("damage") != "")
            skill.damFactor = (float)Damage(Cell("damage"));
        foreach (string effect in Parts("give"))
            Effect(skill.enbuffs, "enbuffs", "give", effect, true);
        foreach (string effect in Parts("inflict"))
            Effect(skill.debuffs, "debuffs", "inflict", effect, false);
        return skill;
    }

    private string[] Parts(string column) =>
        Cell(column).Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    private ParamBoxData Shape(string[] words)
    {
        int type = words[0] switch
        {
            "circle" => ParamBoxData.TYPE_CIRCLE,
            "sector" => ParamBoxData.TYPE_SECTOR,
            "rect" => ParamBoxData.TYPE_RECT,
            _ => 0,
        };
        int numbers = type switch
        {
            ParamBoxData.TYPE_CIRCLE => 1,
            ParamBoxData.TYPE_SECTOR => 3,
            _ => 2,
        };
        if (type == 0 || words.Length != numbers + 1)
            Fault("shape", $"\"{string.Join(' ', words)}\" is no shape");
        return new() { type = type, param = [.. words.Skip(1).Select(w => (float)Number(w))] };
    }

    private double Damage(string text)
    {
        if (text[0] != '#')
            return Number(text);
        var (value, step) = Line("damage", text);
        _growth.Add((_row.Key, nameof(SkillData.damFactor), 0, step.Amount / 100));
        return value.Amount / 100;
    }

    private void Effect(List<int> list, string listName, string column, string text, bool friends)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        if (friends)
        {
            int who = Array.IndexOf(Friends, words[0]);
            if (who < 1)
                Fault(column, $"\"{words[0]}\" is none of {string.Join(", ", Friends.Where(f => f != ""))}");
            list.Add(who);
            words.RemoveAt(0);
        }
        if (words.Count == 0 || !Effects.TryGetValue(words[0], out int id))
        {
            Fault(column, $"\"{text}\" names no effect");
            return;
        }
        list.Add(id);
        bool parameter = id >= SkillData.BuffIds.push;
        list.Add(Value(list, listName, column, words.ElementAtOrDefault(1) ?? "0"));
        string time = words.ElementAtOrDefault(2) ?? (parameter ? "0" : "0.1s");
        list.Add(
            time == "always" ? -1000
            : time.EndsWith('s') || time[0] == '#' ? Value(list, listName, column, time)
            : (int)Number(time)
        );
    }

    /// <summary>Percentages and seconds are written in thousandths, plain numbers below zero: that is how a battle tells them apart.</summary>
    private int Value(List<int> list, string listName, string column, string text)
    {
        if (text == "control")
            return -Control;
        bool seconds = text.EndsWith('s');
        if (seconds)
            text = text[..^1];
        (double Amount, bool Percent) value,
            step = default;
        if (text[0] == '#')
            (value, step) = Line(column, text);
        else
            value = Amount(text);
        double unit =
            seconds ? 1000
            : value.Percent ? 10
            : -1;
        if (step.Amount != 0)
            _growth.Add((_row.Key, listName, list.Count, step.Amount * unit));
        return (int)Math.Round(value.Amount * unit);
    }

    private static (double, bool) Amount(string text) => (Number(text.TrimEnd('%')), text.EndsWith('%'));

    /// <summary>"#2" is what the skill's second line in table skillupgrade promises the player.</summary>
    private ((double Amount, bool Percent) Value, (double Amount, bool Percent) Step) Line(string column, string text)
    {
        string key = $"{_row.Key}_{text[1..]}";
        foreach (string name in (string[])["skillupgrade", "wiseskillupgrade"])
            if (_content[name].Find(key) is { } line)
                return (Amount(_content[name].Get(line, "initialValue")), Amount(_content[name].Get(line, "initialUpgrade")));
        Fault(column, $"no row \"{key}\" in table skillupgrade or wiseskillupgrade");
        return default;
    }
}
