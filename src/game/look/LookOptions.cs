/*
 * Reads the words of the picture command into a record, and suggests names when one is unknown.
 * Read collects plain words as names and applies each option to a copy of the record, giving up
 * with null at the first that it can't accept. NamesLike stands apart from that and is called once
 * a name has turned out not to exist.
 */
using Banners.Client;
using Banners.Game.Players;

namespace Banners.Game;

/// <summary>What a person may say to ./look.</summary>
internal sealed record LookOptions(
    List<string> Names,
    int Width = 1280,
    int Height = 720,
    string Language = Languages.Chinese,
    Save? Account = null
)
{
    public const string Usage = """
        ./look NAME…, ./look all, or ./look newcomer for the first half hour and all guides. Options:
          --size WxH                size of the screen, 1280x720 if not given
          --language zh-hans|en     language of the texts, Chinese if not given
          --account day1|day7|day30 the real screens with that account, in place of samples
        """;

    /// <summary>
    /// True only when "all" is the single name; beside others it is a name like any other.
    /// </summary>
    public bool All => Names is ["all"];

    /// <summary>Null when something isn't understood, or nothing is named.</summary>
    public static LookOptions? Read(string[] args)
    {
        var options = new LookOptions([]);
        for (int i = 0; i < args.Length; i++)
        {
            string word = args[i];
            if (!word.StartsWith("--", StringComparison.Ordinal))
            {
                // Copies made by "with" share this one list, so names gathered before and after an
                // option end up together.
                options.Names.Add(word);
                continue;
            }
            string value = ++i < args.Length ? args[i] : "";
            // A value that fails its check, or is missing and so empty, doesn't match its case and
            // ends in the default.
            switch (word)
            {
                case "--size" when Options.Size(value) is var (width, height):
                    options = options with { Width = width, Height = height };
                    break;
                case "--language" when Languages.IsKnown(value):
                    options = options with { Language = value };
                    break;
                case "--account" when Save.Named(value) is { } save:
                    options = options with { Account = save };
                    break;
                default:
                    return null;
            }
        }
        return options.Names.Count > 0 ? options : null;
    }

    /// <summary>The few that share most with a name that isn't there.</summary>
    public static string NamesLike(string unknown, IEnumerable<string> names)
    {
        var wanted = Pairs(unknown);
        // Names are ranked by shared pairs of neighbouring letters, the shorter first among
        // equals. "hero" has he, er and ro, and "heroes" shares all three.
        return string.Join(
            ' ',
            names.OrderByDescending(name => Pairs(name).Count(wanted.Contains)).ThenBy(name => name.Length).Take(8)
        );

        static HashSet<string> Pairs(string name) =>
            [.. name.ToLowerInvariant().Zip(name.ToLowerInvariant().Skip(1), (a, b) => $"{a}{b}")];
    }
}
