/*
 * Looks over each skill right after it has been read, for things that are well written but would
 * fail in a fight. SkillBook calls Check once for each row: it judges the numbers of the skill
 * first, then hands each matching row of skill_res to CheckLook, which opens the effect files
 * through Source. Whatever is found goes to the shared faults with the file and line of the row at
 * issue; the skill itself is left as it is.
 */
using Banners.Compiler.Tables;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Compiler.Units;

/// <summary>Finds skills that can be read but would go wrong in a fight, or could not be seen there.</summary>
public sealed class SkillChecks(Content content, Faults faults)
{
    private const string StrategistJob = "job200";

    /// <summary>The one summoned unit that mends itself while its mistress lives.</summary>
    private const string CompanionSkill = "huangyueying2";

    private readonly Table _looks = content["skill_res"];

    /// <summary>
    /// Two folders may hold files of the same name; one of them is kept, as ToDictionary would
    /// throw on a double key.
    /// </summary>
    private readonly Dictionary<string, string> _effects = Directory
        .EnumerateFiles(content.Root, "fx_*.xml", SearchOption.AllDirectories)
        .DistinctBy(Path.GetFileNameWithoutExtension)
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file));

    public void Check(Row row, SkillData skill)
    {
        if (
            skill.triggerType == TRIGGER_QI
            && skill.paramBoxData is { type: ParamBoxData.TYPE_SECTOR, param: [not (90 or 180), ..] }
        )
            Fault(row, "shape", "only sectors of 90 and 180 degrees have a marker");
        bool harms = skill.damFactor > 0 || skill.debuffs.Count > 0;
        if (skill.scopeType == 0 && harms)
            Fault(row, "scope", "is none: damage and what is inflicted would reach nobody");
        else if (skill.scopeType != 0 && !harms)
            Fault(row, "damage", "is empty, and nothing is inflicted: enemies would be hit without harm");
        // The places are those in which SkillReader appends a given effect: whom, effect, value,
        // time. So the summon must be the first thing given, with a time of 0.
        if (
            skill.name == CompanionSkill
            && (skill.triggerType != TRIGGER_BEGIN || skill.enbuffs is not [_, BuffIds.summon, _, 0, ..])
        )
            Fault(row, "give", "must come once, at the beginning, and for good: a fox that is replaced or runs out rises again");
        // The underscore keeps a skill from taking the looks of one whose name merely ends like
        // its own.
        foreach (var look in _looks.Rows.Where(look => look.Key.EndsWith("_" + skill.name, StringComparison.Ordinal)))
            CheckLook(look, skill);
    }

    private void Fault(Row row, string column, string message) => faults.Add(row.File, row.Line, column, message);

    private void CheckLook(Row look, SkillData skill)
    {
        bool unseen = look.Key.StartsWith($"skill_{StrategistJob}_", StringComparison.Ordinal);
        foreach (
            string column in _looks.ColumnNames.Where(c =>
                c.EndsWith("FxFullName", StringComparison.Ordinal) && _looks.Get(look, c) != ""
            )
        )
        {
            bool isEnded = column == "flyFxFullName" || column == "shootHaloFxFullName" && skill.triggerType == TRIGGER_BEGIN;
            // This searches the plain text, so the attribute counts only when it is spelled
            // exactly like this.
            if (!isEnded && Source(_looks.Get(look, column)).Contains("loops=\"yes\""))
                Fault(look, column, "loops, and nothing would ever end it");
            if (unseen && !column.StartsWith("target") && !column.Contains("hit", StringComparison.OrdinalIgnoreCase))
                Fault(look, column, "would not be seen: the strategist stands far from the field");
        }
        string shot = _looks.Get(look, "flyFxFullName");
        if (skill.flySpeed > 0 && shot == "")
            Fault(look, "flyFxFullName", "is empty: nothing would fly");
        else if (skill.scopeType == SCOPE_FLY_COLLIDER_BOX && !Source(shot).Contains("touch="))
            Fault(look, "flyFxFullName", "has no collider: it would hit nobody");
        if (skill.scopeType == SCOPE_STATIC_COLLIDER_BOX && !Source(_looks.Get(look, "colliderFullName")).Contains("windows="))
            Fault(look, "colliderFullName", "must name an effect with windows: nothing would be hit");
    }

    /// <summary>The text of an effect's file. What its name has beyond the file's are words that colour it.</summary>
    private string Source(string effect)
    {
        // Words are cut from the end until a file fits: fx_fire_red is tried first, then fx_fire.
        // An unknown effect gives an empty text, which passes the search for loops but fails those
        // for touch and windows.
        for (string name = effect; name.Contains('_'); name = name[..name.LastIndexOf('_')])
            if (_effects.TryGetValue(name, out string? file))
                return File.ReadAllText(file);
        return "";
    }
}
