using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>Times the busiest second of a fight in its window, against the same field without anybody on it.</summary>
/// <param name="begin">Starts the same fight anew each time, at a level of quality.</param>
internal sealed class FightWatch(Action<int> begin)
{
    private const int StepsASecond = 30,
        StepsBetweenSamples = 10,
        LongestFight = 240 * StepsASecond;

    // No camera of the game looks here.
    private const int SpareLayer = 30;

    private string field = "";

    private static Camera Lens => BattleCamera.instance.Object.GetBelow<Camera>()[0];

    /// <summary>
    /// Milliseconds of a step with its picture and of the empty field, in the mean of the second from a step on; and those that all
    /// processors together spend on the first.
    /// </summary>
    public (double Busy, double Empty, int Triangles, double Processors) Measure(int first, int quality)
    {
        var fight = Begin(quality);
        while (fight.Frame < first - StepsASecond)
            ProvingGround.Step();
        Utils.SetLayer(Templates.Create(field)!, SpareLayer);
        // The second before it is drawn too: a player has seen that, and what is painted once is there by now.
        Window.ColorAt(0, 0);
        while (fight.Frame < first)
            Show();
        double busy = 0,
            empty = 0,
            spent = 0;
        int triangles = 0;
        for (int i = 0; i < StepsASecond; i++)
        {
            // In turns, so that a busy moment of the machine meets both alike.
            var processors = new Processors();
            busy += Figure.Once(Show);
            spent += processors.Spent;
            triangles = Math.Max(triangles, Drawing.Triangles);
            empty += Figure.Once(ShowEmpty);
        }
        return (busy / StepsASecond, empty / StepsASecond, triangles, spent / StepsASecond);
    }

    /// <summary>Its first step: by the time of all processors together, which hardly depends on what else the machine does.</summary>
    public int FindBusiest(int quality)
    {
        const int Samples = StepsASecond / StepsBetweenSamples;
        var fight = Begin(quality);
        var costs = new List<(int Step, TimeSpan Cost)>();
        while (!fight.IsOver && fight.Frame < LongestFight)
        {
            ProvingGround.Step();
            if (fight.Frame % StepsBetweenSamples != 0 || VelkBattleLoading.instance.VelkisShowing)
                continue;
            // What is new in this picture is painted first, and not counted.
            do Window.Picture();
            while (PaintShop.IsBusy);
            var before = Environment.CpuUsage.TotalTime;
            Window.Picture();
            costs.Add((fight.Frame, Environment.CpuUsage.TotalTime - before));
        }
        int busiest = Enumerable.Range(0, costs.Count - Samples).MaxBy(i => costs.GetRange(i, Samples).Sum(c => c.Cost.Ticks));
        return costs[busiest].Step - StepsBetweenSamples / 2;
    }

    private FightMoments Begin(int quality)
    {
        begin(quality);
        Onlooker.Come();
        var fight = new SceneObject("moments").Add<FightMoments>();
        MsgCenter.instance.Subscribe(
            MsgDef.Notify_LevelLoaded,
            message =>
            {
                field = "scene_" + LoadedLevel.Of(message).Level.map.name;
                // Loading takes more steps on a busy machine, and must not use up the dice.
                World.Random = new(1);
            }
        );
        Game.Players.PlayedGame.Until(() => fight.Frame > 0);
        Lens.Mask &= ~(1 << SpareLayer);
        Window.ColorAt(0, 0);
        return fight;
    }

    private static void Show()
    {
        World.Frame();
        Window.Picture();
        World.EndFrame();
    }

    private static void ShowEmpty()
    {
        var masks = Camera.All.Select(camera => (camera, camera.Mask)).ToList();
        foreach (var (camera, _) in masks)
            camera.Mask = camera == Lens ? 1 << SpareLayer : 0;
        Window.Picture();
        foreach (var (camera, mask) in masks)
            camera.Mask = mask;
    }
}
