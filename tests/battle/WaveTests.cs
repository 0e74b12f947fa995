/*
 * Has the server build a level for each normal stage, then fights it on the client's field until
 * it is over. While Until polls for the end, its condition also looks for enemies that first turn
 * up inside the width of the picture. They are gathered and asserted once after the last stage, so
 * one run names all the stages concerned.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

/// <summary>The levels that the server builds, on the client's field.</summary>
public sealed class WaveTests : RealRealm
{
    [Fact]
    public void Every_stage_is_fought_to_an_end_and_its_waves_run_in_from_beyond_the_edge()
    {
        using var stage = new FightStage();
        List<string> popped = [];
        foreach (var (number, rule) in Ask(c => c.Rules.Stages.Normal).Index())
        {
            stage.Ground.Begin(Ask(c => LevelOf(c, rule, stage.Levels.Team(number))));
            // Those who stand there at the start are exempt. Add returns true only for an id not
            // seen before, so each later arrival is judged once, at his first sighting.
            HashSet<int> known = [.. Theirs.Select(unit => unit.SoldierID)];
            Until(
                () =>
                {
                    foreach (var unit in Theirs.Where(unit => !unit.IsSummon && !unit.IsDoor && known.Add(unit.SoldierID)))
                        if (
                            BattleCamera.instance.camera!.ToViewport(unit.Object.Position).X is > 0 and < 1
                            && !Sallies(rule, unit)
                        )
                            popped.Add($"{rule.Key} at {unit.Pos.Y}");
                    return stage.Ground.IsOver;
                },
                6000
            );
        }
        Assert.Empty(popped);
    }

    /// <summary>The last defenders of a siege have no room to step back: they burst out of a cloud of dust at the gate.</summary>
    private static bool Sallies(StageRule rule, Soldier unit) => rule.Mode == BattleMode.Siege && unit.Pos.Y >= 34;

    private static LevelInfo LevelOf(Call c, StageRule rule, string[] team)
    {
        var own = Side.Army(c, rule.Level, team.Select(name => new Goods(name, 1)));
        return Levels.Build(c, rule.Mode, rule.Map, own, CampaignFeature.Enemy(c, rule));
    }
}
