using System.Globalization;
using Banners.Compiler.Tables;
using Banners.Messages;

namespace Banners.Compiler.Units;

/// <summary>The skills of table srv_skill as a battle reads them.</summary>
public sealed class SkillBook
{
    public const string Source = "srv_skill",
        Growth = "srv_skillgrowth";

    private readonly Dictionary<string, SkillData> _skills = [];
    private readonly List<SkillGrowth> _growth = [];

    /// <summary>The rage skills that can stop another one, and can from their first cast on.</summary>
    private readonly HashSet<string> _interrupting = [];

    public SkillBook(Content content, Faults faults)
    {
        var checks = new SkillChecks(content, faults);
        HashSet<string> kept = [];
        foreach (var row in content[Source].Rows)
        {
            var reader = new SkillReader(content, row, faults);
            var skill = _skills[row.Key] = reader.Read();
            _growth.AddRange(reader.Growth);
            kept.UnionWith(reader.Kept);
            if (reader.Interrupts && skill is { triggerType: SkillData.TRIGGER_QI, grade: 0 })
                _interrupting.Add(row.Key);
            checks.Check(row, skill);
        }
        foreach (var promise in content["skillupgrade"].Rows.Concat(content["wiseskillupgrade"].Rows))
            if (promise.Key.Split('_') is [var skill, var line] && _skills.ContainsKey(skill) && !kept.Contains(promise.Key))
                faults.Add(
                    promise.File,
                    promise.Line,
                    "initialValue",
                    $"is promised to the player, but in table {Source} nothing of {skill} is #{line}"
                );
    }

    public SkillData? Find(string name) => _skills.GetValueOrDefault(name);

    /// <summary>What the player reads of such a skill ends with it.</summary>
    public void TellWhatInterrupts(Content content)
    {
        if (content.Texts.Find("skill_interrupts") is not { } text)
            return;
        var told = content["skill"];
        int about = told.ColumnNames.IndexOf("desp1");
        foreach (var row in told.Rows.Where(row => _interrupting.Contains(row.Key)))
            row.Cells[about] = new Cell(row.Cells[about].Zh + text.Zh, $"{row.Cells[about].En} {text.En}");
    }

    /// <summary>The skills of a unit, grade after grade. One that has no row for a grade stands there as it was before.</summary>
    public List<SkillData> InAllGrades(string[] names)
    {
        var forms = names.Select(FormsOf).ToList();
        int highest = forms.SelectMany(form => form).Select(skill => skill.grade).DefaultIfEmpty().Max();
        return [.. Enumerable.Range(0, highest + 1).SelectMany(grade => forms.Select(form => InGrade(form, grade)))];
    }

    /// <summary>What each further level of a skill adds, and where: to "damFactor", or to a place in "enbuffs" or "debuffs".</summary>
    public ResFile GrowthTable()
    {
        var file = new ResFile();
        foreach (string column in (string[])["id", "skill", "field", "index", "step"])
            file.items.Add(new() { key = column });
        for (int i = 0; i < _growth.Count; i++)
        {
            var (skill, field, index, step) = _growth[i];
            string[] cells = [$"{i + 1}", skill, field, $"{index}", step.ToString(CultureInfo.InvariantCulture)];
            for (int c = 0; c < cells.Length; c++)
                file.items[c].value.Add(cells[c]);
        }
        return file;
    }

    private List<SkillData> FormsOf(string name) =>
        [.. _skills.Values.Where(skill => skill.name == name || skill.grade > 0 && skill.name[..^1] == name)];

    private static SkillData InGrade(List<SkillData> forms, int grade)
    {
        var copy = ProtoBuf.Serializer.DeepClone(forms.Where(form => form.grade <= grade).MaxBy(form => form.grade) ?? forms[0]);
        copy.grade = grade;
        return copy;
    }
}

/// <summary>What one number of a skill gains with each level.</summary>
public sealed record SkillGrowth(string Skill, string Field, int Index, double Step);
