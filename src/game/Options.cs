/*
 * Turns the command line into one immutable record, which the start of the game reads. Read takes
 * the arguments in pairs of name and value and copies the record with each accepted pair, so a
 * repeated option overrides the earlier one. The first pair that fails ends the reading with null
 * and a reason. What options forbid each other is checked only after the last pair, so their order
 * doesn't matter.
 */
using System.Globalization;
using Banners.Client;
using Banners.Game.Players;
using Banners.Messages;

namespace Banners.Game;

/// <summary>What a person may say when starting the game.</summary>
internal sealed record Options(Uri? Server, string? Data, int Width, int Height, string? Language = null, Save? Account = null)
{
    /// <summary>
    /// Has to be kept in step with the cases in Read by hand. Read also takes "--review off" and
    /// "--chat new", which only restate the defaults.
    /// </summary>
    public const string Usage = """
        Options:
          --server URL    play on another server than the game's own: https, or http on this machine
          --data DIR      keep settings and saved games there
          --size WxH      size of the window; if not given 1280x720 times the desktop's scale, or all the room there is on a smaller screen
          --language L    zh-hans or en; that of the system if not given
          --zone-day N    makes today the realm's day N, to try its events; use it with a --data folder of its own
          --pay ROUTE     how the free top-ups are confirmed: sdk (if not given), receipt, shop, order, page, ways or bank
          --review on     the plain windows that are meant for a store's reviewers
          --chat old      the older chat screen in place of the chat window
          --battle NAME   only fight a scripted level, spec1 … spec4, without server and login
          --account A     day1, day7 or day30: play on from a ready-made account; nothing is kept
        """;

    /// <summary>
    /// Tells a chosen 1280x720 from the default one, which the numbers alone can't: only the
    /// default is scaled and fitted to the desktop.
    /// </summary>
    public bool HasSize { get; init; }
    public string? Battle { get; init; }
    public int? ZoneDay { get; init; }
    public PayRoute Pay { get; init; }
    public bool Review { get; init; }
    public bool OldChat { get; init; }

    /// <summary>Null when something isn't understood; the reason tells what.</summary>
    public static Options? Read(string[] args, out string reason)
    {
        var options = new Options(null, null, 1280, 720);
        reason = "";
        // Every option takes a value, so a forgotten one shifts the pairs: "--data --review on"
        // makes "--review" the folder and then fails at "on". A name at the very end gets an empty
        // value.
        for (int i = 0; i < args.Length; i += 2)
        {
            string value = i + 1 < args.Length ? args[i + 1] : "";
            switch (args[i])
            {
                // GetLeftPart drops query and fragment, and trimming first leaves exactly one
                // slash: a path of "/game?x=1" or "/game//" becomes "/game/".
                case "--server" when WebAddress.Accept(value) is { } address:
                    // With its closing slash it can stand before the names of files.
                    options = options with
                    {
                        Server = new(address.GetLeftPart(UriPartial.Path).TrimEnd('/') + "/"),
                    };
                    break;
                case "--data" when value != "":
                    options = options with { Data = value };
                    break;
                case "--language" when Languages.IsKnown(value):
                    options = options with { Language = value };
                    break;
                case "--battle" when BareBattle.Levels.Contains(value):
                    options = options with { Battle = value };
                    break;
                case "--account" when Save.Named(value) is { } save:
                    options = options with { Account = save };
                    break;
                case "--zone-day" when int.TryParse(value, out int day) && day is >= 1 and <= 9999:
                    options = options with { ZoneDay = day };
                    break;
                case "--pay" when PayRoutes.Named(value) is { } route:
                    options = options with { Pay = route };
                    break;
                case "--review" when value is "on" or "off":
                    options = options with { Review = value == "on" };
                    break;
                case "--chat" when value is "old" or "new":
                    options = options with { OldChat = value == "old" };
                    break;
                // A null from Size doesn't match this pattern, so a bad size ends in the default
                // case.
                case "--size" when Size(value) is var (width, height):
                    options = options with { Width = width, Height = height, HasSize = true };
                    break;
                // Reached by unknown names and also by known ones whose value failed its guard,
                // such as "--zone-day 0".
                default:
                    reason = $"Not understood: {args[i]} {value}";
                    return null;
            }
        }
        // Data is still null here for an account; BorrowedGame fills in its scratch folder later,
        // past this check.
        if (options.Account == null || options is { Server: null, Data: null })
            return options;
        reason = "An account brings its own server and folder: leave out --server and --data.";
        return null;
    }

    /// <summary>
    /// Needs exactly two whole numbers around a small x, limits included: "800x600" gives (800,
    /// 600), while "800", "800x600x2" and "300x600" give null.
    /// </summary>
    public static (int, int)? Size(string text) =>
        text.Split('x') is [var w, var h]
        && int.TryParse(w, CultureInfo.InvariantCulture, out int width)
        && int.TryParse(h, CultureInfo.InvariantCulture, out int height)
        && width is >= 320 and <= 16384
        && height is >= 180 and <= 16384
            ? (width, height)
            : null;
}
