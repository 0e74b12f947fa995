using System.Runtime.InteropServices;
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using Banners.Game.Players;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Bench;

/// <summary>The tourist walks the same round for an hour, in one sitting: what was new in his first round has to be all there is.</summary>
internal static class TourFigures
{
    private const int FramesOfAnHour = 30 * 3600,
        FramesToAPicture = 120;

    private sealed record Memory(long Managed, long Textures, long Native, int Objects);

    public static void Run()
    {
        var setup = new Setup(Path.Combine(".build", "bin", "game", "release", "data"))
        {
            Save = Save.Day30,
            ShowsWarnings = true,
        };
        using var game = new PlayedGame(setup);
        OpenWindow();
        game.AfterFrame += () =>
        {
            // The frames are faster than a fight's field is painted: it would be over before the loading screen goes.
            SpinWait.SpinUntil(() => !Renderer.AreUnfinished);
            if (Clock.Frame % FramesToAPicture == 0)
                Window.Picture();
        };
        Enter();
        // His comrades have nothing left to research: the client counts with it a minute after their hall has shown it.
        game.Arrange(static c => LegionTechs.Of(c, Legions.Peek(c)!).ToList().ForEach(static tech => tech.Gain(1_000_000)));
        var sitting = GameScene.Root;
        var faults = Round(game);
        var before = Measure(game);
        var after = before;
        for (int end = Clock.Frame + FramesOfAnHour; Clock.Frame < end; after = Measure(game))
        {
            faults.AddRange(Round(game));
            if (GameScene.Root != sitting)
                throw new InvalidOperationException("The client was started anew, and has forgotten whatever it had lost.");
        }
        Print("An hour's tour: managed", before.Managed, after.Managed, 4);
        Print("  textures", before.Textures, after.Textures, 20);
        Print("  native", before.Native, after.Native, 40);
        // A pool of cells may be filled for the first time in a late round.
        Figure.Print($"  objects more than {before.Objects:N0}", after.Objects - before.Objects, before.Objects / 10);
        Figure.Print("  faults on the way", faults.Count, 0);
        faults.ForEach(Console.Error.WriteLine);
        Window.Close();
    }

    /// <summary>The first sight of every area that needs no new start, with all that can be pressed there, and a fight.</summary>
    private static List<string> Round(PlayedGame game)
    {
        var tourist = new Tourist(game, startsOver: false);
        var areas = Habits.OfAllAreas().Where(area => area is not LoginHabits);
        tourist.Tour([.. areas.SelectMany(area => area.Sights.Where(sight => !sight.Staged).Take(1))]);
        new Walker(game) { StartsOver = false }.Visit(Habits.AllSights().Single(sight => sight.Name == "ui_win_pveformation"));
        var onlooker = Onlooker.Come();
        Press("FightBtn");
        for (int second = 0; second < 300 && Current != "ui_win_battleend"; second++)
            Frames(30);
        onlooker.Object.Destroy();
        return tourist.Faults;
    }

    private static void OpenWindow() => Window.Open("bench", 1280, 720);

    private static Memory Measure(PlayedGame game)
    {
        new Walker(game) { StartsOver = false }.GoHome();
        // The pictures that were left out count as drawn: scenes leave the graphics card after so many.
        Pages.Picture += FramesOfAnHour;
        Pictures.Rest();
        game.Sent.Clear();
        long textures = Pages.Bytes + Painting.Bytes;
        // A driver that draws in software has its textures in the process, and many deleted ones for as long as it likes.
        Window.Close();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GiveBackFreedMemory(0);
        long native = Environment.WorkingSet - GC.GetGCMemoryInfo().TotalCommittedBytes;
        OpenWindow();
        var memory = new Memory(GC.GetTotalMemory(false), textures, native, World.Roots.Sum(Count));
        Console.Error.WriteLine($"  minute {Clock.Frame * 60 / FramesOfAnHour}: {memory}");
        return memory;

        static int Count(SceneObject o) => 1 + o.Children.Sum(Count);
    }

    /// <summary>The C library keeps what has been freed for later, which would count as lost.</summary>
    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern void GiveBackFreedMemory(nuint kept);

    private static void Print(string what, long before, long after, int most) =>
        Figure.Print($"{what}, MB more than {before >> 20}", (int)((after - before) >> 20), most);
}
