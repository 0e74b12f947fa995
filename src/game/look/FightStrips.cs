/*
 * Plays named fights in a hidden window and saves pictures of them. Run sets up a temporary player
 * folder and makes one FightStrips for each name. Make plays the fight through once and lets Plan
 * turn the noted moments into a first step and a distance; Shoot then begins the fight afresh and
 * takes the pictures. Both passes go through Begin and StepTo, so a step number learnt in the
 * first means the same in the second.
 */
using System.Globalization;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Game;

/// <summary>
/// Strips of frames of a fight in its real window. Each fight is fought twice with the same dice: unseen, to learn when what
/// happens, and then for the pictures.
/// </summary>
internal sealed class FightStrips(FightOptions options, string name)
{
    private const string Folder = ".build/look";
    /// <summary>
    /// The limit is 7200 steps, four minutes of fight at 30 steps a second, and holds for each call
    /// of StepTo.
    /// </summary>
    private const int PicturesInFile = 12,
        MostSteps = 30 * 240;

    // So many steps before a moment its strip begins, and so many lie between its pictures.
    private static readonly Dictionary<string, (int Lead, int Every)> timing = new()
    {
        ["start"] = (-2, 12),
        ["blow"] = (10, 2),
        ["death"] = (6, 6),
        ["skill"] = (2, 7),
        ["boss"] = (30, 10),
        ["victory"] = (8, 12),
    };

    /// <summary>
    /// Set by Level when the name is a general's. Begin must therefore have run before Make or
    /// StepTo reads it.
    /// </summary>
    private bool showsSkill;

    public static int Run(string[] args)
    {
        if (FightOptions.Read(args) is not { } options)
        {
            Console.Error.WriteLine(FightOptions.Usage);
            return 2;
        }
        int faults = 0;
        // Make reports an unknown name or moment as an error too, so that the exit code becomes 1
        // while the other names still get their turn.
        Log.Written += (level, _) => faults += level == Log.Level.Error ? 1 : 0;
        string player = Directory.CreateTempSubdirectory("banners").FullName;
        GameFolders.Use(null, player);
        Window.Open("look", options.Size.Width, options.Size.Height, hidden: true);
        foreach (string name in options.Names)
            new FightStrips(options, name).Make();
        Window.Close();
        LocalPrefs.SaveToDisk();
        Directory.Delete(player, true);
        return faults == 0 ? 0 : 1;
    }

    private void Make()
    {
        if (Begin() is not { } rehearsal)
        {
            Log.Error($"There is no fight \"{name}\"\n{FightOptions.Usage}");
            return;
        }
        // Runs until the fight is over or the limit is reached; either way the moments noted so
        // far are used.
        StepTo(rehearsal, MostSteps);
        var moments = rehearsal.First.Select(moment => $"{moment.Key} {Seconds(moment.Value)}");
        Console.WriteLine($"{name}: {string.Join(", ", moments)}, over {Seconds(rehearsal.Frame)}");
        // A general's name alone asks for his skill; other names without a moment get a strip of
        // the whole fight.
        string? moment = options.On ?? (showsSkill ? "skill" : null);
        if (Plan(moment, rehearsal) is var (first, every))
            Shoot(string.Join('_', new[] { $"{Folder}/fight", name, options.Field, options.On }.OfType<string>()), first, every);
        else
            Log.Error($"{name} has no \"{moment}\"");
    }

    private (int First, int Every)? Plan(string? moment, FightMoments rehearsal)
    {
        if (moment == null)
        {
            // A fight of 600 steps in 12 pictures gives a distance of 50 and begins at 25, so the
            // last picture is at 575, before the end. The minimum of 1 serves fights with fewer
            // steps than pictures.
            int spread = options.Every ?? Math.Max(1, rehearsal.Frame / options.Frames);
            return (spread / 2, spread);
        }
        // A number is a time in seconds: at 30 steps a second, 12.5 is step 375.
        if (float.TryParse(moment, CultureInfo.InvariantCulture, out float second))
            return ((int)MathF.Round(second / Clock.Step), options.Every ?? 5);
        if (!rehearsal.First.TryGetValue(moment, out int frame))
            return null;
        // A first blow at step 100 starts the strip at 90, with a picture every 2 steps. The lead
        // of "start" is negative, so its strip begins 2 steps after the moment. Each moment that
        // FightMoments notes needs an entry in the timing table.
        return (frame - timing[moment].Lead, options.Every ?? timing[moment].Every);
    }

    private void Shoot(string path, int first, int every)
    {
        // Can't be null here, since the rehearsal has already found a level for the same name and
        // options.
        var fight = Begin()!;
        using var strip = new Strip();
        int files = 0;
        // A fight that ends early leaves the strip shorter than asked for.
        for (int picture = 0; picture < options.Frames && StepTo(fight, first + picture * every); picture++)
        {
            if (options.Full)
                Window.Screenshot(NextFile());
            else
                strip.Take(Caption(fight.Frame));
            if (strip.Count == PicturesInFile)
                strip.Save(NextFile());
        }
        if (strip.Count > 0)
            strip.Save(NextFile());

        string NextFile()
        {
            // The first file has the plain path, the second ends in "_2".
            string file = files++ == 0 ? $"{path}.png" : $"{path}_{files}.png";
            Console.WriteLine(file);
            return file;
        }
    }

    private static string Caption(int frame) =>
        LevelBehaviour.instance is { IsSpecLevel: true } level ? $"{Seconds(frame)}, phase {level.SpecPhase}" : Seconds(frame);

    private static string Seconds(int frames) => string.Create(CultureInfo.InvariantCulture, $"{frames * Clock.Step:0.00} s");

    /// <summary>False when the fight is over before that step.</summary>
    private bool StepTo(FightMoments fight, int frame)
    {
        // The fight's own frame stays at 0 until the level has loaded, so steps are counted apart
        // from it; otherwise a load that never ends would loop for ever. At least frame 1 is
        // awaited, which also covers strips planned to begin before the fight.
        for (int step = 0; fight.Frame < Math.Max(1, frame) && !fight.IsOver && step < MostSteps; step++)
        {
            ProvingGround.Step();
            // Rage is filled after each step from the first blow until the skill is seen, in the
            // rehearsal and in the pictures alike, so that both take the same course.
            if (showsSkill && fight.First.ContainsKey("blow") && !fight.First.ContainsKey("skill"))
                FillRage();
        }
        return !fight.IsOver;
    }

    private void FillRage()
    {
        foreach (var unit in LevelBehaviour.instance.GetUs(Soldier.CampType.Red))
            if (unit.Object.Name == FightOptions.Generals(name)[0])
                unit.SetMainQ(float.MaxValue);
    }

    private FightMoments? Begin()
    {
        World.Reset();
        BareBattle.Open(options.Language);
        if (Level() is not { } level)
            return null;
        level.map.name = options.Field ?? level.map.name;
        Onlooker.Come();
        // Loading takes more steps on a busy machine, and must not use up the dice.
        MsgCenter.instance.Subscribe(MsgDef.Notify_LevelLoaded, _ => World.Random = new(options.Seed));
        // Must be there before the level is shown, or it could miss the message that starts its
        // count.
        var moments = new SceneObject("moments").Add<FightMoments>();
        BareBattle.Show(level);
        return moments;
    }

    /// <summary>
    /// The kinds of name are tried in turn: scripted levels, campaign stages by their leading
    /// digit, generals, and last the modes. Null means that none fits.
    /// </summary>
    private LevelInfo? Level()
    {
        if (name == "prologue" || BareBattle.Levels.Contains(name))
            return SampleLevels.Told(
                name == "prologue" ? Story.Prologue : Array.IndexOf(BareBattle.Levels, name) + 1,
                options.Seed
            );
        var samples = new SampleLevels();
        string[] team = options.Team ?? samples.Team(options.Seed);
        if (char.IsAsciiDigit(name[0]))
            return ServedStage.Level(name, team, options.Seed);
        var mode = LevelBehaviour.Mode.PVE;
        string general = FightOptions.Generals(name)[0];
        // The general leads the team, followed by those of --team or else the first two of the
        // sample team. Except keeps him from standing there twice.
        showsSkill = samples.Generals.Contains(general);
        if (showsSkill)
            team = [general, .. (options.Team ?? team[..2]).Except([general])];
        else if (!Enum.TryParse(name, ignoreCase: true, out mode))
            return null;
        // Only generals and modes come this far, so --foes changes nothing for scripted levels and
        // campaign stages. With foes given, the mode read from the name isn't used.
        if (options.Foes is { } foes)
            return samples.Duel(team, foes, options.Seed, LevelBehaviour.Mode.PVE_LIEZHUAN);
        return samples.Of(mode, team, options.Seed);
    }
}
