using System.Numerics;
using Banners.Engine;
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;
using static Banners.Bench.Pictures;

namespace Banners.Bench;

/// <summary>The map of the conquest while it is dragged and zoomed, against a quiet picture of the main screen.</summary>
internal static class ConquestFigures
{
    private const double TimesQuiet = 1.5;
    private const int Count = 120;

    /// <summary>
    /// Real fights of the steady player after a month, at each army and each general of all three campaigns: none is a wall for him,
    /// and each costs more blood than the one before.
    /// </summary>
    public static void RunCampaigns()
    {
        (int Least, int Most)[] lifeLeft = [(85, 100), (60, 85), (35, 70)];
        var campaigns = Campaigns();
        using var blind = new BlindFights();
        foreach (var (index, levels) in campaigns.Index())
        {
            var fights = levels.ConvertAll(level => StageFigures.Play(blind.Ground, level));
            var (least, most) = lifeLeft[index];
            Figure.Print($"Day 30, campaign {index + 1}: lost of {fights.Count} barriers", fights.Count(fight => !fight.Won), 2);
            Figure.PrintBetween("  % of life left", 100 * fights.Average(fight => fight.LifeLeft), least, most);
        }
    }

    private static List<List<LevelInfo>> Campaigns()
    {
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day30 });
        PlayedGame.Enter();
        return game.OnServer(c =>
            Enumerable.Range(0, ConquestBarrier.Difficulties).Select(before => Campaign(c, before)).ToList()
        );
    }

    private static List<LevelInfo> Campaign(Call c, int campaignsBefore)
    {
        var team = c.RequireTeam(c.Player.Formation, c.Player.FormationWiseSkills);
        return
        [
            .. c
                .Rules.Data["srv_barrier"]
                .Rows.DistinctBy(row => row["boss"] == "" ? row["army"] : row["boss"])
                .Select(row => BarrierFeature.StageOf(c.Rules, new(campaignsBefore * ConquestBarrier.OfMap + row.Index)))
                .Select(stage => Levels.Build(c, stage.Mode, stage.Map, Side.Of(c, team), Side.Army(c, stage))),
        ];
    }

    public static void Run()
    {
        Window.Open("bench", 1280, 720);
        using var game = new PlayedGame(new(Figure.Installed) { Save = Save.Day7 });
        PlayedGame.Enter();
        // Every city stands on the map.
        game.Arrange(c => ConquestHabits.Advance(c, ConquestBarrier.OfMap + 6 * ConquestBarrier.OfState));
        Rest();
        double quiet = Figure.Time(Step, Count);

        ConquestHabits.OpenMap();
        Rest();
        var middle = new Vector2(850, 360);
        int picture = 0;
        Input.Press(middle);
        Figure.Print("Dragging the map of the conquest", Figure.Time(Drag, Count), quiet, TimesQuiet);
        Input.Release(middle);
        Figure.Print("  zooming it", Figure.Time(Zoom, Count), quiet, TimesQuiet);
        Window.Close();

        void Drag()
        {
            float angle = picture++ * 0.1f;
            Input.Move(middle + 200 * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle)));
            Step();
        }

        void Zoom()
        {
            Input.Scroll(picture++ / 12 % 2 == 0 ? 0.5f : -0.5f);
            Step();
        }
    }
}
