/*
 * Turns rows of srv_unit into fighters for a battle. The constructor checks each row against the
 * skills, the actor, its job and its role, and remembers the keys that pass; so the SkillBook must
 * be filled before. Build relies on that set: it looks up the related rows without asking again,
 * scales numbers of the role by the factors of the unit, and lets Arm put weapons in the hands. A
 * unit that did not pass yields a WarriorData given nothing but its name.
 */
using System.Globalization;
using Banners.Compiler.Tables;
using Banners.Messages;

namespace Banners.Compiler.Units;

/// <summary>Builds the fighters of table srv_unit.</summary>
public sealed class UnitBook
{
    public const string Source = "srv_unit",
        Roles = "srv_role";
    /// <summary>
    /// A hand of 0, which has no name here, means the right one alone.
    /// </summary>
    private const int LeftHand = 1,
        BothHands = 2;

    /// <summary>Words of the column "kind" and their bits in the flag of a fighter.</summary>
    private static readonly Dictionary<string, int> Kinds = new()
    {
        ["general"] = 1,
        ["boss"] = 2,
        ["raider"] = 4,
        ["object"] = 8,
        ["door"] = 0x10,
        ["piercing"] = 0x20,
        ["worldboss"] = 0x40,
        ["summon"] = 0x80,
        ["wise"] = 0x100000,
    };

    private readonly Content _content;
    private readonly SkillBook _skills;
    private readonly Faults _faults;
    /// <summary>
    /// Keys of the units that passed Check. The lookups marked with ! in Build and Stats count on
    /// it.
    /// </summary>
    private readonly HashSet<string> _sound = [];

    public UnitBook(Content content, SkillBook skills, Faults faults)
    {
        (_content, _skills, _faults) = (content, skills, faults);
        foreach (var row in content[Source].Rows)
            if (Check(row))
                _sound.Add(row.Key);
    }

    public bool Has(string unit) => _content[Source].Find(unit) != null;

    /// <summary>Units that come when a skill of this one calls them.</summary>
    public IEnumerable<string> Called(string unit) =>
        !_sound.Contains(unit)
            ? []
            : Words(_content[Source].Find(unit)!, "skills")
                .SelectMany(s => _content[Source].Rows.Where(r => r.Key.StartsWith("zhaohuan_" + s)))
                .Select(r => r.Key);

    /// <summary>
    /// Units that failed the check are in here too, with only their name.
    /// </summary>
    public WarriorDataDict All() => new() { wdData = [.. _content[Source].Rows.Select(r => Build(r.Key, 1))] };

    public WarriorData Build(string unit, int level)
    {
        // Its faults are known already: the run goes on only to find the others.
        if (!_sound.Contains(unit))
            return new() { warriorName = unit };
        var row = _content[Source].Find(unit)!;
        var actor = _content["actor"].Find(unit)!;
        var role = _content[Roles].Find(Get(row, "role"))!;
        float size = Factor(row, "size");
        // A size of 2 gives height 3.6, radius 1.2 and mass 280, as mass grows with the square. It
        // stretches the reach only of those who do not shoot. The bits of "kind" are summed, so
        // "general boss" is 3; this equals an OR as long as no word comes twice.
        var warrior = new WarriorData
        {
            warriorName = unit,
            data = Stats(role, row)
                .At(level, int.TryParse(_content["actor"].Get(actor, "initialstar"), out int star) ? star : 1, 0),
            skill = _skills.InAllGrades(Words(row, "skills")),
            height = 1.8f * size,
            bodyRadius = 0.6f * size,
            mass = 70 * size * size,
            speed = RoleNumber(role, "speed"),
            visionRange = RoleNumber(role, "sight"),
            atkRange = RoleNumber(role, "reach") * (RoleNumber(role, "shotSpeed") > 0 ? 1 : size),
            rangeSpeed1 = RoleNumber(role, "shotSpeed"),
            rangeSpeedY1 = RoleNumber(role, "shotRise"),
            flag = Words(row, "kind").Sum(k => Kinds[k]),
            startOffsetZ = Get(row, "role") == "tank" ? 1.5f : 0,
            country = int.TryParse(_content["actor"].Get(actor, "country"), out int country) ? country : -1,
        };
        // InAllGrades starts with the first skill named in the row, so only a rage skill written
        // first sets these two.
        if (warrior.skill.Count > 0 && warrior.skill[0].triggerType == SkillData.TRIGGER_QI)
            (warrior.mainSkillId, warrior.lq) = (0, 30);
        // The list goes grade after grade, so its last entry has the highest grade.
        warrior.maxGrade = warrior.skill.LastOrDefault()?.grade ?? 0;
        Arm(warrior, Get(row, "weapon"), _content["actor"].Get(actor, "job"));
        return warrior;
    }

    private void Arm(WarriorData warrior, string weapon, string job)
    {
        var shown = _content["startAni"].Find(warrior.warriorName);
        // assist starts as a copy, so a "twin" fighter with a weapon from srv_unit holds the same
        // in both hands.
        string assist = weapon,
            style = _content["job"].Get(_content["job"].Find(job)!, "style");
        int hand = style switch
        {
            "bow" or "crossbow" => LeftHand,
            "twin" => BothHands,
            _ => 0,
        };
        // Only a unit without a weapon of its own takes all three from startAni, and the hand
        // there overrules the style of the job.
        if (weapon == "" && shown != null)
        {
            weapon = _content["startAni"].Get(shown, "weapon");
            assist = _content["startAni"].Get(shown, "assistWeapon");
            hand = int.Parse(_content["startAni"].Get(shown, "weaponHandType"), CultureInfo.InvariantCulture);
        }
        if (weapon == "")
            return;
        if (hand != LeftHand)
            (warrior.hasRightHandWeapon, warrior.rightHandWeapon.weaponName) = (true, weapon);
        if (hand == LeftHand)
            assist = weapon;
        if (hand is LeftHand or BothHands && assist != "")
            (warrior.hasLeftHandWeapon, warrior.leftHandWeapon.weaponName) = (true, assist);
    }

    /// <summary>
    /// Life and attack are the role's numbers times the unit's factors: 1000 with a factor of 1.5
    /// is 1500. The rest comes from the role alone, save the last, which asks whether the actor has
    /// a country.
    /// </summary>
    private RoleStats Stats(Row role, Row unit) =>
        new(
            RoleNumber(role, "life") * Factor(unit, "life"),
            RoleNumber(role, "attack") * Factor(unit, "attack"),
            RoleNumber(role, "magic") > 0,
            RoleNumber(role, "phyDefense"),
            RoleNumber(role, "magDefense"),
            (int)RoleNumber(role, "hit"),
            (int)RoleNumber(role, "dodge"),
            (int)RoleNumber(role, "crit"),
            RoleNumber(role, "interval"),
            _content["actor"].Get(_content["actor"].Find(unit.Key)!, "country") != ""
        );

    /// <summary>Whether the unit can be built.</summary>
    private bool Check(Row row)
    {
        // The count tells at the end whether this row has added faults, whatever was found before
        // it.
        int before = _faults.Count;
        void Fault(string column, string message) => _faults.Add(row.File, row.Line, column, message);
        foreach (string kind in Words(row, "kind").Where(k => !Kinds.ContainsKey(k)))
            Fault("kind", $"\"{kind}\" is none of {string.Join(", ", Kinds.Keys)}");
        string job = _content["actor"].Find(row.Key) is { } actor ? _content["actor"].Get(actor, "job") : "";
        foreach (string skill in Words(row, "skills"))
            if (_skills.Find(skill) == null)
                Fault("skills", $"no row \"{skill}\" in table {SkillBook.Source}");
            else if (_content["skill_res"].Find($"skill_{job}_{skill}") == null)
                Fault("skills", $"no row \"skill_{job}_{skill}\" in table skill_res: {skill} would show and sound like nothing");
        // A missing job or role adds no fault here but still keeps the unit out, as Build could
        // not do without their rows.
        return _faults.Count == before && _content["job"].Find(job) != null && _content[Roles].Find(Get(row, "role")) != null;
    }

    private string Get(Row row, string column) => _content[Source].Get(row, column);

    private string[] Words(Row row, string column) => Get(row, column).Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Empty means 1 here, as it multiplies, whereas an empty cell of a role is 0.
    /// </summary>
    private float Factor(Row row, string column) => Get(row, column) is "" ? 1 : Number(Get(row, column));

    private float RoleNumber(Row role, string column) =>
        _content[Roles].Get(role, column) is "" ? 0 : Number(_content[Roles].Get(role, column));

    /// <summary>One that is mistyped is known already, like any other cell that is no number.</summary>
    private static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float value) ? value : 0;
}
