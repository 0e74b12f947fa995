using System.Numerics;
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>A crowd in full run against its bare instanced draw, and the contacts of a whole battle against a bare loop.</summary>
internal static class WorldFigures
{
    private static readonly string[] people =
    [
        "zhaoyun",
        "zhangfei",
        "zhugeliang",
        "diaochan",
        "lvbu",
        "dao",
        "qiang",
        "gong",
        "dun",
        "fu",
    ];

    private sealed class Ear : Component, ITouched
    {
        public void OnTouch(Collider other) { }
    }

    public static void Run()
    {
        Stage.OpenContent();
        Crowd();
        Contacts();
        World.Reset();
    }

    private static void Crowd()
    {
        Window.Open("bench", 1280, 720);
        var camera = new SceneObject("camera") { LocalPosition = new(0, 12, -20), LocalAngles = new(32, 0, 0) }.Add<Camera>();
        for (int i = 0; i < 100; i++)
        {
            var model = Templates.Create("mod_job80_" + people[i % people.Length])!;
            model.LocalPosition = new(i % 10 * 1.6f - 7, 0, i / 10 * 1.6f - 7);
            var player = model.Get<ClipPlayer>()!;
            var run = player.Add(Clips.Find("@pole_run")!, "run");
            run.Time = i * 0.03f;
            player.Play(run);
        }
        void Picture()
        {
            World.Frame();
            Window.Picture();
        }
        Picture();
        double least = Figure.Time(() => Window.BarePicture(() => SolidPass.Repeat(camera)), 100);
        Figure.Print("A hundred running figures", Figure.Time(Picture, 100), least, 2);
        Figure.Print("  draws", Drawing.Draws, 60);
        Figure.Print("  bytes allocated in 100 pictures", Figure.Allocated(Picture, 100), 0);
        World.Reset();
        Window.Close();
    }

    private static void Contacts()
    {
        var random = new Random(1);
        SceneObject Make(string layer)
        {
            var o = new SceneObject
            {
                Layer = Layers.Number(layer),
                LocalPosition = new(random.NextSingle() * 24, 0, random.NextSingle() * 24),
            };
            o.Add<Collider>();
            return o;
        }
        for (int i = 0; i < 70; i++)
            Make(i % 2 == 0 ? "SBody" : "SBody1").Add<Ear>();
        for (int i = 0; i < 200; i++)
            Make(i % 2 == 0 ? "Weapon" : "Weapon1");
        Figure.PrintMilliseconds("Contacts of 70 bodies with 200 colliders", Figure.Time(Physics.TouchPass), 0.5);
    }
}
