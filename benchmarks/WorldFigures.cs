/*
 * Takes three measurements one after the other: a crowd on its field, one large skill effect on
 * the same field, and a pass of contacts between colliders. The two that draw open their own
 * window, show the scene, time a picture with and without the thing in question, and close the
 * window again. The world is global, so each part is followed by a reset; otherwise its objects
 * would weigh on the next.
 */
using Banners.Engine;
using Banners.Game;

namespace Banners.Bench;

/// <summary>A crowd in full fight against the field that it stands on, and the contacts of a whole battle against a bare loop.</summary>
internal static class WorldFigures
{
    private sealed class Ear : Component, ITouched
    {
        /// <summary>
        /// Does nothing, so that the time goes into finding the contacts and not into answering
        /// them.
        /// </summary>
        public void OnTouch(Collider other) { }
    }

    public static void Run()
    {
        Stage.OpenContent();
        Crowd();
        Roar();
        Contacts();
        World.Reset();
    }

    private static void Crowd()
    {
        Window.Open("bench", 1280, 720);
        var stage = WorldStage.Show("scene_hulao");
        var crowd = new SceneObject("crowd", stage);
        BattleStage.People(crowd);
        // A whole picture waits for everything that is being painted.
        Window.ColorAt(0, 0);
        void Picture(bool crowded)
        {
            // The world's frame runs in both cases, so what the field costs by itself is part of
            // both times.
            crowd.ActiveSelf = crowded;
            World.Frame();
            Window.Picture();
            World.EndFrame();
        }
        foreach (bool plain in (bool[])[false, true])
        {
            Drawing.Plain = plain;
            var (full, empty) = Figure.Time(() => Picture(true), () => Picture(false), 40);
            Figure.Print(
                plain ? "Eighty figures, lowest quality, to their field" : "Eighty figures, to their empty field",
                full,
                empty,
                5.5
            );
            // The counters are wanted for the crowd, and the timing also drew the empty field; one
            // more crowded picture settles whose counts are read.
            Picture(true);
            Figure.Print("  triangles", Drawing.Triangles, plain ? 160_000 : 180_000);
            Figure.Print("  draws", Drawing.Draws, 70);
        }
        World.Reset();
        Window.Close();
    }

    // Of the rage skills, it covers most of the screen. Time stands still at its full spread.
    private static void Roar()
    {
        Window.Open("bench", 1280, 720);
        Drawing.Plain = false;
        var stage = WorldStage.Show("scene_hulao");
        var roar = Templates.Create("fx_person_roar", stage)!.GetBelow<Particles>().ToList();
        var camera = stage.GetBelow<Camera>().First();
        const int unseen = 31;
        // Particles moved to this layer stay alive and are merely not drawn by the camera, so the
        // effect can be hidden without ending it.
        camera.Mask &= ~(1 << unseen);
        Window.ColorAt(0, 0);
        for (int frame = 0; frame < 20; frame++)
            World.Frame();
        void Picture(bool roaring)
        {
            // No frame of the world runs here: the particles stay as the twenty frames above left
            // them, and the two pictures differ in their layer alone.
            roar.ForEach(particles => particles.Object.Layer = roaring ? 0 : unseen);
            Window.Picture();
        }
        var (full, empty) = Figure.Time(() => Picture(true), () => Picture(false), 40);
        Figure.Print("The largest skill effect, to its empty field", full, empty, 2);
        // Taken as the count of the empty field, so that the difference after the next picture is
        // what the effect adds.
        int draws = Drawing.Draws;
        Picture(true);
        Figure.Print("  particles", roar.Sum(particles => particles.Count), 100);
        Figure.Print("  draws of its own", Drawing.Draws - draws, 6);
        World.Reset();
        Window.Close();
    }

    private static void Contacts()
    {
        // The fixed seed puts the colliders in the same places in each run, on a square of 24 by
        // 24.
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
        // Even and odd numbers alternate between the layers: 35 bodies on each here, and 100
        // weapons on each below.
        for (int i = 0; i < 70; i++)
            Make(i % 2 == 0 ? "SBody" : "SBody1").Add<Ear>();
        for (int i = 0; i < 200; i++)
            Make(i % 2 == 0 ? "Weapon" : "Weapon1");
        Figure.PrintMilliseconds("Contacts of 70 bodies with 200 colliders", Figure.Time(Physics.TouchPass), 0.5);
    }
}
