using System.Collections;
using Banners.Client;
using Banners.Engine;

namespace Banners.Game;

/// <summary>One start of a new player's game that says when he sees what, and ends there.</summary>
internal static class Trial
{
    public const string Name = "trial",
        Picture = "first picture",
        StartScreen = "start screen";

    public static int Run()
    {
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        new SceneObject(Name).Add<Witness>();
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

        protected override void Wake() => Start(Watch());

        private static IEnumerator Watch()
        {
            yield return Wait.EndOfFrame;
            Console.WriteLine(Picture);
            while (UIController.instance?.uiManager == null && Clock.Frame < MostFrames)
                yield return null;
            yield return Wait.EndOfFrame;
            if (UIController.instance?.uiManager != null)
                Console.WriteLine(StartScreen);
            Window.Quit();
        }
    }
}
