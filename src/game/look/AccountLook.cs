using Banners.Client;
using Banners.Engine;
using Banners.Game.Players;

namespace Banners.Game;

/// <summary>Makes pictures of the real screens, with a save of the steady player on the real server.</summary>
internal static class AccountLook
{
    // Long enough for numbers to count up and rewards to pop in.
    private const int StillFrames = 30;

    public static int Run(LookOptions options, Save save)
    {
        var all = Habits.AllSights();
        bool IsMeant(Sight sight, string name) => name == sight.Name || name == sight.Window;
        if (!options.All && options.Names.Find(name => !all.Exists(sight => IsMeant(sight, name))) is { } unknown)
        {
            string like = LookOptions.NamesLike(unknown, all.Select(sight => sight.Name));
            Console.Error.WriteLine($"Nobody has taught the way to {unknown}. Like it are: {like}");
            return 2;
        }
        var sights = all.FindAll(sight => options.All || options.Names.Exists(name => IsMeant(sight, name)));
        string folder = $"{LookCommand.Folder}/{save.Name}-{options.Language}-{options.Width}x{options.Height}";
        var setup = new Setup(GameFolders.Installed)
        {
            Save = save,
            Language = options.Language,
            Width = options.Width,
            Height = options.Height,
            ShowsWarnings = true,
        };
        var taken = new List<string>();
        int faults = 0;
        using (var game = new PlayedGame(setup))
        {
            Window.Open("look", options.Width, options.Height, hidden: true);
            var walker = new Walker(game);
            foreach (var sight in sights)
            {
                try
                {
                    // No picture depends on those before it.
                    walker.VisitAfresh(sight);
                    HideNews();
                    PlayedGame.Frames(StillFrames);
                    if (PlayedGame.Current != sight.Window)
                        throw new PlayFault("It has closed before its picture was taken.");
                    faults += LookCommand.Keep(folder, sight.Name);
                    taken.Add(sight.Name);
                }
                // The oldest account has everything; a younger one need not.
                catch (WayGone) when (save != Save.Day30)
                {
                    Console.WriteLine($"{sight.Name}: not open to this account");
                }
                catch (PlayFault fault)
                {
                    Console.Error.WriteLine($"{sight.Name}: {fault.Message}");
                    faults++;
                }
            }
        }
        if (options.All)
            Sheet.Make(folder, taken);
        Window.Close();
        return faults == 0 ? 0 : 1;
    }

    /// <summary>It passes over whatever is open for a few seconds, and is no part of it.</summary>
    private static void HideNews()
    {
        foreach (var news in (Component[])[VelkSysNoticeView.instance, VelkCenterView.instance])
            if (news.IsAlive())
                news.Get<Panel>()!.Alpha = 0;
    }
}
