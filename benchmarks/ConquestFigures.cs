/*
 * Holds two separate measurements of the conquest. RunCampaigns has the server lay out each
 * distinct foe of a campaign for saves of different days, fights them without a window and prints
 * the barriers lost and the life left. Run opens the map in a window and times its pictures while
 * it is dragged and then zoomed, against a quiet main screen.
 */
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

    private sealed record March(Save Save, int Difficulty, (int Least, int Most) Lost, (int Least, int Most) LifeLeft);

    /// <summary>
    /// Real fights of the steady player at each army and each general of the three campaigns. After a month the first is easy, the
    /// second costs blood and the third is beyond him; yet neither is a wall by the time that he comes to its end.
    /// </summary>
    public static void RunCampaigns()
    {
        var day60 = new Save(60, Save.Day30);
        var day90 = new Save(90, day60);
        // Lost is a range in barriers, LifeLeft one in percent.
        March[] marches =
        [
            new(Save.Day30, 1, Lost: (0, 2), LifeLeft: (85, 100)),
            new(Save.Day30, 2, Lost: (0, 15), LifeLeft: (35, 75)),
            new(Save.Day30, 3, Lost: (20, 50), LifeLeft: (0, 45)),
            new(day60, 2, Lost: (0, 2), LifeLeft: (60, 90)),
            new(day90, 3, Lost: (0, 5), LifeLeft: (35, 85)),
        ];
        // ToList lays out every level before BlindFights opens. Difficulty counts from 1, while
        // Campaign wants the number of campaigns before, hence the 1 taken off.
        var campaigns = marches.Select(march => march.Save.Ask(c => Campaign(c, march.Difficulty - 1))).ToList();
        using var blind = new BlindFights();
        foreach (var ((save, difficulty, lost, lifeLeft), levels) in marches.Zip(campaigns))
        {
            var fights = levels.ConvertAll(barrier => StageFigures.Play(blind.Ground, barrier.Level));
            Figure.PrintBetween(
                $"Day {save.Days}, campaign {difficulty}: lost of {fights.Count} barriers",
                fights.Count(fight => !fight.Won),
                lost.Least,
                lost.Most
            );
            // LifeLeft is a fraction, and lost fights count in the average too.
            Figure.PrintBetween("  % of life left", 100 * fights.Average(fight => fight.LifeLeft), lifeLeft.Least, lifeLeft.Most);
            Console.WriteLine(
                $"  {string.Join(' ', levels.Zip(fights, (barrier, fight) => $"{barrier.Foe} {100 * fight.LifeLeft:0}"))}"
            );
        }
    }

    /// <summary>
    /// Keeps the first row of each boss, or of each army where no boss is named, so a foe that
    /// returns is fought once. Barriers are numbered through all campaigns: row 5 of the third is 2
    /// * OfMap + 5.
    /// </summary>
    private static List<(string Foe, LevelInfo Level)> Campaign(Call c, int campaignsBefore)
    {
        var team = c.RequireTeam(c.Player.Formation, c.Player.FormationWiseSkills);
        return
        [
            .. c
                .Rules.Data["srv_barrier"]
                .Rows.DistinctBy(row => row["boss"] == "" ? row["army"] : row["boss"])
                .Select(row =>
                    (row, stage: BarrierFeature.StageOf(c.Rules, new(campaignsBefore * ConquestBarrier.OfMap + row.Index)))
                )
                .Select(barrier =>
                    (
                        barrier.row["boss"] == "" ? barrier.row["army"] : barrier.row["boss"],
                        Levels.Build(
                            c,
                            barrier.stage.Mode,
                            barrier.stage.Map,
                            Side.Of(c, team),
                            BarrierFeature.Enemy(c, barrier.stage)
                        )
                    )
                ),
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
        // Measured before the map opens, so that it stands for the main screen.
        double quiet = Figure.Time(Step, Count);

        ConquestHabits.OpenMap();
        Rest();
        var middle = new Vector2(850, 360);
        int picture = 0;
        // Held down through all the timed pictures, and released before the zoom so that scrolling
        // is not mixed with a drag.
        Input.Press(middle);
        Figure.Print("Dragging the map of the conquest", Figure.Time(Drag, Count), quiet, TimesQuiet);
        Input.Release(middle);
        Figure.Print("  zooming it", Figure.Time(Zoom, Count), quiet, TimesQuiet);
        Window.Close();

        void Drag()
        {
            float angle = picture++ * 0.1f;
            // Traces a figure of eight up to 200 pixels around the middle. At 0.1 a picture, one
            // loop takes about 63 pictures, and the map keeps moving without running off to one
            // side.
            Input.Move(middle + 200 * new Vector2(MathF.Sin(angle), MathF.Sin(2 * angle)));
            Step();
        }

        void Zoom()
        {
            // Twelve pictures scroll one way and the next twelve back, so the zoom swings around
            // its start instead of resting at a limit. The counter runs on from the drag.
            Input.Scroll(picture++ / 12 % 2 == 0 ? 0.5f : -0.5f);
            Step();
        }
    }
}
