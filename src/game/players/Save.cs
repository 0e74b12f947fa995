using System.Security.Cryptography;
using System.Text;
using Banners.Client;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>
/// The steady player's save after so many days. It is played for when somebody first asks for it, and kept beside the installed
/// data until that or the program changes. Each language has its own: rivals, letters and logs stay as they were written.
/// </summary>
/// <param name="Earlier">The save from which he plays on.</param>
internal sealed record Save(int Days, Save? Earlier)
{
    /// <summary>As long as a name may be, so that every window shows whether it has room for one.</summary>
    public const string RoleName = "SteadyBanner";

    /// <summary>The variable that names a folder whose saves outlast every change, for work that leaves the rules alone.</summary>
    private const string KeptIn = "BANNERS_SAVES";

    public static readonly Save Day1 = new(1, null),
        Day7 = new(7, Day1),
        Day30 = new(30, Day7);

    /// <summary>When every played game without an account begins.</summary>
    public static readonly DateTimeOffset FirstMorning = new(2026, 3, 1, 8, 0, 0, new ServerOptions().DayZone.BaseUtcOffset);

    /// <summary>Above 0 the same days with other dice, for figures that one month alone can't tell.</summary>
    public int Luck { get; private init; }

    public string Name => Luck == 0 ? $"day{Days}" : $"day{Days}-luck{Luck}";

    /// <summary>The next morning: stamina is back, and the day's rewards wait.</summary>
    public DateTimeOffset OpensAt => FirstMorning.AddDays(Days);

    public static Save? Named(string name) => Array.Find([Day1, Day7, Day30], account => account.Name == name);

    public Save With(int luck) => this with { Luck = luck, Earlier = Earlier?.With(luck) };

    /// <summary>Makes it unless it is there, and tells where. No other game may run in this process while it is made.</summary>
    public string Prepare(string installed, string language = Languages.Chinese)
    {
        string save = Path.Combine(Shelf(installed), language == Languages.Chinese ? Name : $"{Name}-{language}");
        if (Directory.Exists(save))
            return save;
        Earlier?.Prepare(installed, language);
        // The tests run in several processes: one plays, the others wait for his save.
        using var turn = TakeTurn(save + ".lock");
        if (!Directory.Exists(save))
            Make(save, installed, language);
        return save;
    }

    /// <summary>Fills a player's folder.</summary>
    public void CopyTo(string folder, string installed, string language = Languages.Chinese) =>
        Copy(Prepare(installed, language), folder);

    /// <summary>His days up to this save.</summary>
    public List<DiaryPage> Pages(string installed, string language = Languages.Chinese) =>
        Diary.Read(DiaryOf(Prepare(installed, language)));

    private static string DiaryOf(string save) => save + ".json";

    private void Make(string save, string installed, string language)
    {
        using var game = new PlayedGame(
            new(installed)
            {
                Save = Earlier,
                // His luck differs between the languages too: whoever looks at both has seen more.
                Seed = Days + 100 * Luck + (language == Languages.Chinese ? 0 : 50),
                Language = language,
            }
        );
        var diary = new Diary(game, Earlier?.Pages(installed, language) ?? []);
        var player = new SteadyPlayer(game);
        while (diary.Pages.Count < Days)
        {
            player.PlayDay();
            diary.EndDay(player);
        }
        game.Close();
        game.Faults.Check();
        diary.Write(DiaryOf(save));
        // A save is there whole or not at all.
        string draft = $"{save}-{Environment.ProcessId}";
        Copy(game.Folder, draft);
        Directory.Move(draft, save);
    }

    private static FileStream TakeTurn(string file)
    {
        while (true)
        {
            try
            {
                return new(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            }
            catch (IOException) when (File.Exists(file))
            {
                Thread.Sleep(100);
            }
        }
    }

    /// <summary>From now on only saves count that this program and content have made.</summary>
    public static void LeaveKept() => Environment.SetEnvironmentVariable(KeptIn, null);

    /// <summary>The folder for the saves of this program and this content. Those of others are thrown away.</summary>
    private static string Shelf(string installed)
    {
        if (Environment.GetEnvironmentVariable(KeptIn) is { Length: > 0 } kept)
            return Directory.CreateDirectory(kept).FullName;
        Type[] parts = [typeof(Save), typeof(GameScene), typeof(LocalServer), typeof(Messages.Deployment)];
        string origin =
            File.ReadAllText(Path.Combine(installed, "made-from.txt"))
            + string.Concat(parts.Select(part => part.Module.ModuleVersionId));
        var shelves = Directory.CreateDirectory(Path.TrimEndingDirectorySeparator(installed) + "-saves");
        var shelf = shelves.CreateSubdirectory(Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(origin)), 0, 6));
        foreach (var old in shelves.GetDirectories().Where(other => other.Name != shelf.Name))
        {
            try
            {
                old.Delete(true);
            }
            // Another process has come first.
            catch (IOException) { }
        }
        return shelf.FullName;
    }

    private static void Copy(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
