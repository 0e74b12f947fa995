/*
 * Every skill that a unit owns is cast in a small fight of its own and watched for its buffs, its
 * wounds, its end and anything left on the field. Try runs one such fight: it makes chance
 * certain, opens the level, has Provoke start the cast and Follow watch it, and then checks what
 * remains. Faults are gathered over all fights and reported together. The sets of buffs, hints,
 * markers and flights grow along the way, and the test compares them at the end with what the game
 * should show.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

/// <summary>All skills of the game, each cast by a unit that has it.</summary>
public sealed class SkillSpreadTests : IDisposable
{
    private const int Second = 30;

    /// <summary>
    /// The game's written content, read to check that each skill row has an owner and that the
    /// descriptions name the interruption.
    /// </summary>
    private readonly Banners.Compiler.Content written = Banners.Compiler.Content.Read(Repository.Content, new());
    private readonly SkillRange range = new();
    private readonly HashSet<int> buffs = [];
    private readonly HashSet<string> hints = [],
        markers = [],
        flights = [];
    private readonly List<string> faults = [];

    public void Dispose() => range.Dispose();

    [Fact]
    public void EverySkillDoesWhatItSaysAndLeavesNothingBehind()
    {
        var owned = range.Units.Values.SelectMany(unit => unit.skill.Select(skill => (Unit: unit, Skill: skill.name))).ToList();
        // The same skill may look and strike differently in another's hands.
        foreach (var (unit, skill) in owned.DistinctBy(pair => (JobOf(pair.Unit.warriorName), pair.Skill)))
            Try(unit.warriorName, range.Definition(skill));

        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // A skill in the written table that no unit owns would never be cast here, so it counts as
        // a fault.
        Assert.NoFaults(written["srv_skill"].Rows.Select(row => row.Key).Except(owned.Select(pair => pair.Skill)));
        // Every buff id but this one must have been seen at work in some fight. A new buff that no
        // skill lays fails here.
        Assert.Equal([BuffIds.trigger], Enumerable.Range(0, BuffIds.totalCnt).Except(buffs));
        // The exact lists also guard the test's reach: if the last skill with some kind of hint,
        // marker or flight goes, the comparison fails.
        Assert.Equal(
            [
                "HintAllEnemy",
                "HintEnbuff",
                "HintFlyColliderBox",
                "HintOne",
                "HintParamBox",
                "HintStaticColliderBox",
                "HintWeaponBox",
            ],
            hints.Order()
        );
        Assert.Equal(["sh_aim", "sh_banyuan", "sh_juxing", "sh_sanxing90", "sh_yuan", "sh_zhixian"], markers.Order());
        Assert.Equal(
            ["arc at a person", "arc at a point", "homing", "line at a person", "line at a point", "line through all"],
            flights.Order()
        );
    }

    private static string JobOf(string unit) => ResTableFullNameWrapper.GetItem("actor", unit, "job");

    private static IEnumerable<Soldier> Everybody => Ours.Concat(Theirs);

    private static IEnumerable<int> Ids(SkillData skill)
    {
        // Groups that help start with a target, so they are one number longer and hold the id
        // second; groups that harm start with the id. Multi-stage skills have one more number in
        // both.
        int size = skill.IsMultiStage ? 4 : 3;
        return skill
            .enbuffs.Chunk(size + 1)
            .Select(group => group[1])
            .Concat(skill.debuffs.Chunk(size).Select(group => group[0]));
    }

    private void Try(string owner, SkillData data)
    {
        // A fault is noted and the run goes on, so one pass lists the faults of all skills.
        void Expect(bool holds, string fault)
        {
            if (!holds)
                faults.Add($"{data.name} of {owner}: {fault}");
        }

        MakeCertain(data);
        // The look is stored by job and skill, which is why the same skill is tried again for
        // another job.
        var look = new SkillResources(ResTableContainer.GetTable("skill_res")!.GetRowAll($"skill_{JobOf(owner)}_{data.name}")!);
        // Open returns null for a strategist, who is in no list of units, so he is looked up in
        // the world.
        var caster = range.Open(owner, [data]) ?? World.All<Soldier>().First(unit => unit.IsWise);
        var skill = caster.skills.GetSkill(0);
        Provoke(caster, skill, data);
        var (seen, wounds, ended) = Follow(caster, data);

        // A skill of a higher grade has one more character at the end of its name, and its text is
        // stored under the name without it.
        string told = data.grade > 0 ? data.name[..^1] : data.name;
        if (skill.CanInterruptEnemy && data.triggerType == TRIGGER_QI && ResTableContainer.GetTable("skill")!.HasKey(told))
            Expect(
                ResTableFullNameWrapper.GetItem("skill", told, "desp1").EndsWith(written.Texts.Find("skill_interrupts")!.Zh),
                "its text doesn't say that it interrupts"
            );
        Expect(ended, "the cast does not end");
        Expect(wounds > 0 || !skill.HasDamage, "it hurts nobody");
        // Ids from totalCnt on are left out, as IsLaid is asked only about those below it.
        foreach (int id in Ids(data).Where(id => id < BuffIds.totalCnt).Except(seen))
            Expect(false, $"nobody gets buff {id}");
        Expect(!Ids(data).Contains(BuffIds.summon) || Ours.Exists(unit => unit.summonOwner == caster), "nobody comes");
        Expect(
            Everybody.All(unit => float.IsFinite(unit.pos.X + unit.pos.Y + unit.fightData.atk + unit.RageVal)),
            "a number is lost"
        );
        // Five seconds are given for effects to fade; what still shows after that is a leftover.
        Frames(5 * Second);
        // A skill that begins with the fight may keep its halo, so that one effect is excused.
        string lasting = data.triggerType == TRIGGER_BEGIN ? look.shootHaloFxFullName : "";
        foreach (
            string effect in Shown().Intersect([.. look.CastEffects, .. look.HitEffects, look.colliderFullName]).Except([lasting])
        )
            Expect(false, $"{effect} is left over");
        foreach (string marker in Markers())
            Expect(false, $"{marker} still marks the field");
        Expect(InitBehaviour.Intensity == 1, "the field stays dark");
        range.Errors.ForEach(error => Expect(false, error));
        range.Errors.Clear();

        buffs.UnionWith(seen);
        if (skill.prepareHint != null)
            hints.Add(skill.prepareHint.GetType().Name);
        if (data.IsFlySkill)
            flights.Add(FlightOf(data, look));
    }

    /// <summary>What is left to chance happens, and what waits for a long time comes once and soon.</summary>
    private static void MakeCertain(SkillData skill)
    {
        for (int i = 0; i < skill.debuffs.Count; i += skill.IsMultiStage ? 4 : 3)
            if (skill.debuffs[i] is BuffIds.stun or BuffIds.silence or BuffIds.freeze or BuffIds.enchant)
                skill.debuffs[i + 1] = 1000;
        // The kinds named here come by themselves, through rage, blows or the start. The others
        // are turned into skills that wait for ToRelease.
        if (skill.triggerType is not (TRIGGER_QI or TRIGGER_ROUND or TRIGGER_POUND or TRIGGER_BEGIN))
            skill.triggerType = TRIGGER_PROCEDURE;
    }

    private static void Provoke(Soldier caster, Soldier.Skill skill, SkillData data)
    {
        // Such a skill starts with the fight, so waiting here would make Follow miss it.
        if (data.triggerType == TRIGGER_BEGIN)
            return;
        // All have struck their one blow, and the last shot has landed.
        Frames(6 * Second);
        foreach (var unit in Everybody)
        {
            // One good and one bad buff are laid on everybody as tokens. They last 60 seconds,
            // longer than the watch, so a missing one means that dispel or purify has taken it.
            unit.buff.Enable(BuffIds.incDodge, unit, null, 1, 60);
            unit.buff.Enable(BuffIds.decCritChance, unit, null, 1, 60);
        }
        if (data.triggerType is not (TRIGGER_ROUND or TRIGGER_POUND))
        {
            skill.ToRelease();
            return;
        }
        // These skills ride on blows, so he strikes every two seconds until the skill runs, and is
        // then disarmed so that no further blow blurs the result.
        caster.fightData.attackInterval = 2;
        Until(() => skill.IsRunning);
        SkillRange.Disarm(caster);
    }

    private (HashSet<int> Buffs, long Wounds, bool Ended) Follow(Soldier caster, SkillData data)
    {
        HashSet<int> seen = [];
        // Wounds are the fall in the enemies' summed life over the whole watch, not a count of
        // hits.
        long life = Theirs.Sum(unit => unit.Hp);
        var from = caster.pos;
        for (int frame = 0; frame < 8 * Second; frame++)
        {
            // Buffs are looked for before each step, for up to 240 frames, so one that ends during
            // the watch is still caught.
            seen.UnionWith(Ids(data).Where(id => id < BuffIds.totalCnt && Everybody.Any(unit => IsLaid(id, unit, caster, from))));
            if (caster.IsMainSkillRunning)
                markers.UnionWith(Markers());
            Frames(1);
        }
        return (seen, life - Theirs.Sum(unit => unit.Hp), !caster.isSkilling);
    }

    // Three buffs work at once and leave no record: they are seen by what they undo or move.
    private static bool IsLaid(int id, Soldier unit, Soldier caster, System.Numerics.Vector2 from) =>
        id switch
        {
            BuffIds.purify => !unit.buff.IsEnabled(BuffIds.decCritChance),
            BuffIds.dispel => !unit.buff.IsEnabled(BuffIds.incDodge),
            BuffIds.teleport => (caster.pos - from).Length() > 2,
            _ => unit.buff.IsEnabled(id),
        };

    // The rings that tell friend from foe stay all through a fight.
    private static IEnumerable<string> Markers() => Shown().Where(name => name.StartsWith("sh_")).Except(["sh_friend", "sh_foe"]);

    /// <summary>
    /// Particles are named after their parent object, renderers after their own, so both can be
    /// compared with the names in the skill's resources.
    /// </summary>
    private static IEnumerable<string> Shown() =>
        World.All<Particles>().Select(p => p.Object.Parent!.Name).Concat(World.All<Renderer>().Select(r => r.Object.Name));

    /// <summary>
    /// Homing and piercing shots are known by their scope alone. For the rest a positive upward
    /// speed makes an arc, and a single target makes it a shot at a person.
    /// </summary>
    private static string FlightOf(SkillData skill, SkillResources look) =>
        skill.scopeType switch
        {
            SCOPE_FLY_SINGLE_TRACE => "homing",
            SCOPE_FLY_COLLIDER_BOX => "line through all",
            _ => $"{(look.flySpeedY > 0 ? "arc" : "line")} at a {(skill.scopeType == SCOPE_SINGLE ? "person" : "point")}",
        };
}
