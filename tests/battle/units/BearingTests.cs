/*
 * Watches whole fights and fails when a unit shows a visual fault for too long. Watch is handed to
 * the fight as a callback; it compares each unit's place with the one it noted last and passes
 * three findings to Note. Note counts how often a fault shows in a row, so brief slips are
 * forgiven and lasting ones are not.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;

namespace Banners.Tests.Battle;

/// <summary>What spoils a fight for the eye, watched over whole fights.</summary>
public sealed class BearingTests : IDisposable
{
    /// <summary>Frames that anybody may need to give way or to give up.</summary>
    private const int Moment = 20;
    /// <summary>
    /// Noticeable is the distance between two looks that counts as movement; GateDepth is halved in
    /// Overlap, so a unit is in a gate when less than 1.75 from its middle line.
    /// </summary>
    private const float Noticeable = 0.02f,
        GateDepth = 3.5f;

    private readonly FightStage stage = new();
    /// <summary>
    /// The last place seen of each unit. A unit not seen before is compared with the origin, which
    /// may count as one movement and is absorbed by Moment.
    /// </summary>
    private readonly Dictionary<int, Vector2> places = [];
    private readonly Dictionary<(int Unit, string Fault), int> frames = [];

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(LevelBehaviour.Mode.PVE)]
    [InlineData(LevelBehaviour.Mode.PVP)]
    [InlineData(LevelBehaviour.Mode.PVE_SIEGE)]
    public void Nobody_slides_runs_on_the_spot_or_stands_inside_another(LevelBehaviour.Mode mode)
    {
        // Those who teleport, grow, hide and summon.
        string[] team = ["wujiang_weiyan", "wujiang_zhangfei", "wujiang_xiaoqiao", "wujiang_zuoci", "wujiang_zhangjiao"];
        for (int seed = 1; seed <= 4; seed++)
            stage.Ground.Fight(stage.Levels.Of(mode, team, seed), Watch);
    }

    private void Watch()
    {
        // In slow motion the steps of a runner get too short to be noticed, and he would seem to
        // run on the spot. Skipped looks leave the counts as they are.
        if (!FightStage.Level.IsGaming || Clock.Scale < 1)
            return;
        var units = FightStage.Ours.Concat(FightStage.Theirs).Where(unit => unit.IsAlive && unit.cc.Enabled).ToList();
        foreach (var unit in units)
        {
            bool moves = Vector2.Distance(unit.pos, places.GetValueOrDefault(unit.SoldierID)) > Noticeable;
            bool runs = unit.IsPlaying(Ani_Soldier.run);
            // Must follow the comparison above, or the unit would be measured against its present
            // place and never move.
            places[unit.SoldierID] = unit.pos;
            Note(unit, "slides", moves && !runs && !unit.IsStunned);
            Note(unit, "runs on the spot", runs && !moves && !unit.IsStunned);
            Note(unit, "stands inside another", units.Exists(other => other != unit && Overlap(unit, other)));
        }
    }

    /// <summary>
    /// Not symmetric: against a gate only the depth counts, while a gate itself is not blamed for a
    /// unit standing in it. Otherwise, with two radii of 0.5, a distance of 0.6 overlaps and 0.8
    /// does not, the limit being 0.7.
    /// </summary>
    private static bool Overlap(Soldier a, Soldier b) =>
        b.IsDoor
            ? MathF.Abs(a.pos.Y - b.pos.Y) < GateDepth / 2
            : !a.IsDoor && Vector2.Distance(a.pos, b.pos) < 0.7f * (a.bodyRadius + b.bodyRadius);

    private void Note(Soldier unit, string fault, bool shows)
    {
        var key = (unit.SoldierID, fault);
        // One look without the fault sets the count back to zero. Twenty in a row still pass; the
        // twenty-first fails.
        frames[key] = shows ? frames.GetValueOrDefault(key) + 1 : 0;
        Assert.True(frames[key] <= Moment, $"{unit} {fault} at {stage.Ground.Seconds:0.0} s");
    }
}
