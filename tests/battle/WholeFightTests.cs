/*
 * Plays whole fights with sample teams, to prove that a fight can be repeated exactly and that it
 * comes to an end in each listed mode. The callback given to Fight looks at the field while the
 * fight runs: one test records positions and life through it, the other checks that nobody has
 * left the field or has a broken number.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.LevelBehaviour;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

public sealed class WholeFightTests : IDisposable
{
    private readonly FightStage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(Mode.PVP)]
    [InlineData(Mode.PVE_ALLWAYSATTACK)]
    public void The_same_record_and_seed_give_the_same_fight(Mode mode)
    {
        const int Seed = 20;
        // What only the picture needs, such as the way a blow shakes it, has dice of its own.
        List<(Vector2, long)> Course(int seed, int pictures)
        {
            List<(Vector2, long)> course = [];
            // Seeds the picture's dice apart from the fight's. The last check passes 40 where the
            // first course had 39 and still expects the two to be equal.
            World.Random = new(pictures);
            stage.Ground.Fight(stage.Levels.Of(mode, stage.Levels.Team(1), seed), Note);
            return course;

            void Note()
            {
                if (Level.IsGaming)
                    course.AddRange(Ours.Concat(Theirs).Select(unit => (unit.Pos, unit.Hp)));
            }
        }

        var first = Course(Seed, 39);
        // Guards against a course that is the same whatever the seed, such as an empty one.
        Assert.NotEqual(first, Course(Seed + 1, 39));
        Assert.Equal(first, Course(Seed, 40));
    }

    [Theory]
    [InlineData(Mode.PVE)]
    [InlineData(Mode.PVP)]
    [InlineData(Mode.PVE_ART)]
    [InlineData(Mode.PVE_ALLWAYSATTACK)]
    [InlineData(Mode.PVE_LIEZHUAN)]
    [InlineData(Mode.PVE_WORLDBOSS)]
    [InlineData(Mode.PVP_TONGTIAN)]
    [InlineData(Mode.PVE_DEF)]
    [InlineData(Mode.PVE_SIEGE)]
    [InlineData(Mode.PVE_HEROS)]
    [InlineData(Mode.PVE_GUOGUAN)]
    [InlineData(Mode.PVE_LIMIT_WORLDBOSS)]
    public void Every_general_fights_in_every_mode_to_an_end_and_stays_on_the_field(Mode mode)
    {
        string[] generals = stage.Levels.Generals;
        // A fixed seed for each mode makes up the same teams on each run, so a failure can be
        // repeated.
        new Random((int)mode).Shuffle(generals);
        int seed = 100 * (int)mode,
            before = World.Roots.Count(root => root.Active);
        foreach (string[] team in generals.Chunk(5))
        {
            var level = stage.Levels.Of(mode, team, ++seed);
            var summary = stage.Ground.Fight(level, () => AssertOnTheField(level))!;
            // Both lists are sorted because the order of the generals in the summary does not
            // matter here.
            Assert.Equal(team.Order(), summary.playerInfo.Select(general => general.name).Order());
            Assert.True(summary.playerInfo.Sum(general => general.totalDam) > 0, $"Nobody struck in fight {seed}");
            Assert.Equal(1, Clock.Scale);
        }
        stage.Ground.Clear();
        Assert.Equal(before, World.Roots.Count(root => root.Active));
    }

    private static void AssertOnTheField(LevelInfo level)
    {
        // A body that is pushed at the edge may stand over it for a step.
        const float Leeway = 1;
        Assert.True(float.IsFinite(BattleCamera.instance.Object.Position.Length()));
        foreach (var unit in Ours.Concat(Theirs))
        {
            // The wall test moves this copy back inside through the ref, so its distance from the
            // unit's own position tells how far he stands outside.
            var inside = unit.Pos;
            Level.TestIfOutOfWall(ref inside);
            // The comparison is negated so that a NaN distance fails too, since NaN <= 1 is false.
            // One sum covers three values, because a single infinite or NaN term makes the whole
            // sum non-finite.
            if (
                !(Vector2.Distance(inside, unit.Pos) <= Leeway)
                || !float.IsFinite(unit.Object.Position.Length() + unit.RageVal + unit.TotalDam)
            )
                Assert.Fail($"{unit.Object.Name} is at {unit.Pos} in fight {level.randomSeed}");
        }
    }
}
