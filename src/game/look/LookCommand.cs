using Banners.Engine;

namespace Banners.Game;

/// <summary>Makes pictures of windows, cells, models and effects with the samples that their files hold.</summary>
internal static class LookCommand
{
    public const string Folder = ".build/look";

    public static int Run(string[] args)
    {
        if (LookOptions.Read(args) is not { } options)
        {
            Console.Error.WriteLine(LookOptions.Usage);
            return 2;
        }
        if (options.Names is [NewcomerLook.Name])
            return NewcomerLook.Run(options);
        if (options.Account is { } save)
            return AccountLook.Run(options, save);
        int faults = 0;
        Log.Written += (level, _) => faults += level == Log.Level.Error ? 1 : 0;
        Stage.OpenContent(options.Language);
        if (!options.All && options.Names.Find(name => !Stage.Has(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no {unknown}. Like it are: {LookOptions.NamesLike(unknown, Stage.AllAssets())}");
            return 2;
        }
        var names = options.All ? [.. Stage.AllAssets()] : options.Names;
        Window.Open("look", options.Width, options.Height, hidden: true);
        foreach (string name in names)
            Shoot(name, ref faults);
        if (options.All)
            Sheet.Make(Folder, names);
        Window.Close();
        return faults == 0 ? 0 : 1;
    }

    /// <summary>Keeps a picture of the screen as it is. Names what can't be read on it, and tells how much that is.</summary>
    public static int Keep(string folder, string name)
    {
        string file = $"{folder}/{name}.png";
        Window.Screenshot(file);
        Console.WriteLine($"{file}: {Drawing.Draws} draws");
        var faults = Legibility.Faults();
        // The texts of a fight grow as they come, and fly past each other and out of the picture.
        faults.RemoveAll(fault => !fault.StartsWith("cut") && fault.Contains("ui_item_decreasebloodtext"));
        foreach (string fault in faults)
            Console.Error.WriteLine($"{name}: {fault}");
        return faults.Count;
    }

    private static void Shoot(string name, ref int faults)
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
        faults += Keep(Folder, name);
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
}
