/*
 * Measures one run of the game from inside it. The witness is put into the world before the game
 * starts, because starting it blocks until the window quits. Its coroutine then runs along with
 * the frames, prints each milestone or figure as a line, and quits the window itself. The player's
 * folder is a new temporary one, deleted however the run ends.
 */
using System.Collections;
using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>
/// One start of a new player's game that says when he sees what, and ends there. If he stays, it also says what the start screen
/// takes from the machine while nothing moves, and how many pictures there are while something does.
/// </summary>
internal static class Trial
{
    public const string Name = "trial",
        Picture = "first picture",
        StartScreen = "start screen",
        Stay = "stay",
        CoresAtRest = "cores at rest",
        PicturesAtRest = "pictures at rest",
        MegabytesAtRest = "megabytes at rest",
        PicturesInMotion = "pictures in motion";

    public static int Run(bool stays)
    {
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        new SceneObject(Name).Add<Witness>().Begin(stays);
        try
        {
            return Game.Run(new(null, player, 1280, 720));
        }
        finally
        {
            Directory.Delete(player, true);
        }
    }

    private sealed class Witness : Component
    {
        private const int MostFrames = 1000;

        private const float Seconds = 4,
            Settling = 8;

        public void Begin(bool stays) => Start(Watch(stays));

        private IEnumerator Watch(bool stays)
        {
            yield return Wait.EndOfFrame;
            Console.WriteLine(Picture);
            // Gives up after 1000 frames; the start screen's line is then left out, but the run
            // still ends.
            while (UIController.instance?.uiManager == null && Clock.Frame < MostFrames)
                yield return null;
            yield return Wait.EndOfFrame;
            if (UIController.instance?.uiManager != null)
                Console.WriteLine(StartScreen);
            if (stays)
                yield return Start(LookOn());
            Window.Quit();
        }

        private IEnumerator LookOn()
        {
            yield return Wait.Seconds(Settling);
            // These are running totals, so only the difference from here counts: 2 processor
            // seconds over 4 real ones print as 0.50 cores.
            var (from, pictures, processors) = (Clock.Real, Drawing.Pictures, Environment.CpuUsage.TotalTime);
            yield return Wait.Seconds(Seconds);
            float passed = Clock.Real - from;
            Say(CoresAtRest, (Environment.CpuUsage.TotalTime - processors).TotalSeconds / passed);
            Say(PicturesAtRest, (Drawing.Pictures - pictures) / passed);
            Say(MegabytesAtRest, Environment.WorkingSet / (double)(1 << 20));
            Object.Add<Sprite>();
            (from, pictures) = (Clock.Real, Drawing.Pictures);
            // The sign flips each frame, so the sprite jumps 9 units and back and no frame leaves
            // it where it was.
            for (int way = 1; Clock.Real < from + Seconds; way = -way)
            {
                Object.LocalPosition += new System.Numerics.Vector3(9 * way, 0, 0);
                yield return null;
            }
            // Divides by the time really passed, since the last frame can overrun the four
            // seconds.
            Say(PicturesInMotion, (Drawing.Pictures - pictures) / (Clock.Real - from));
        }

        /// <summary>
        /// The invariant culture keeps the decimal sign a point on every machine, for whoever
        /// parses the lines.
        /// </summary>
        private static void Say(string what, double value) =>
            Console.WriteLine(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{what}: {value:0.00}"));
    }
}
