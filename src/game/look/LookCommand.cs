using System.Globalization;
using Banners.Engine;

namespace Banners.Game;

/// <summary>Makes pictures of windows, cells, models and effects with the samples that their files hold.</summary>
internal static class LookCommand
{
    private const string Folder = ".build/look";

    public static int Run(string[] args)
    {
        var (names, width, height) = Read(args);
        if (names.Count == 0)
        {
            Console.Error.WriteLine("./look NAME… or ./look all, with --size 1920x1080 for another screen");
            return 2;
        }
        int faults = 0;
        Log.Written += (level, _) => faults += level == Log.Level.Error ? 1 : 0;
        Stage.OpenContent();
        bool all = names is ["all"];
        if (all)
            names = [.. Stage.AllAssets()];
        Window.Open("look", width, height, hidden: true);
        foreach (string name in names)
            Shoot(name);
        if (all)
            Sheet.Make(Folder, names);
        Window.Close();
        return faults == 0 ? 0 : 1;
    }

    private static void Shoot(string name)
    {
        using var stage = new Stage();
        if (stage.Show(name) is not { } shown)
            return;
        // Long enough for lists to fill and for clips to be in full swing.
        int frames = 20;
        if (name.StartsWith("fx_", StringComparison.Ordinal))
        {
            // An effect is tried out once, to find out when there is most to see.
            frames = Fullest(shown);
            shown.Destroy();
            shown = stage.Show(name)!;
        }
        Step(frames);
        string file = $"{Folder}/{name}.png";
        Window.Screenshot(file);
        Console.WriteLine($"{file}: {Drawing.Draws} draws");
        shown.Destroy();
    }

    private static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            World.Frame();
            World.EndFrame();
        }
    }

    private static int Fullest(SceneObject effect)
    {
        var (best, most) = (20, 0);
        var systems = effect.GetBelow<Particles>();
        for (int i = 1; i < 45; i++)
        {
            Step(1);
            int count = systems.Sum(p => p.Count);
            if (count > most)
                (best, most) = (i + 2, count);
        }
        return best;
    }

    private static (List<string> Names, int Width, int Height) Read(string[] args)
    {
        var names = new List<string>();
        var (width, height) = (1280, 720);
        for (int i = 0; i < args.Length; i++)
        {
            if (args[i] != "--size")
            {
                names.Add(args[i]);
                continue;
            }
            string[] parts = i + 1 < args.Length ? args[++i].Split('x') : [];
            if (
                parts.Length == 2
                && int.TryParse(parts[0], CultureInfo.InvariantCulture, out int w)
                && int.TryParse(parts[1], CultureInfo.InvariantCulture, out int h)
                && w > 0
                && h > 0
            )
                (width, height) = (w, h);
            else
                return ([], 0, 0);
        }
        return (names, width, height);
    }
}
