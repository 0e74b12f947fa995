/*
 * Turns the words of the fight command into one immutable set of options. Read goes through the
 * words once, gathering plain ones as names and handing each option with its value to With, which
 * returns a changed copy or null. A single null ends the reading, so a caller gets either complete
 * options with at least one name or nothing.
 */
using System.Globalization;
using Banners.Client;

namespace Banners.Game;

/// <summary>What a person may say to ./look fight.</summary>
internal sealed record FightOptions(string[] Names)
{
    public const string Usage = """
        ./look fight NAME… makes strips of frames of a fight. A name is one of
          prologue, spec1 … spec4   a scripted level
          1-3                       a stage of the campaign, as the server builds it
          pve, pvp, pve_siege …     a sample level of that mode
          zhaoyun                   that general's rage skill
        Options:
          --on MOMENT     where the strip begins: start, blow, death, skill, boss, victory, or a second such as 12.5;
                          without it the strip spans the whole fight
          --frames N      how many pictures, twelve to a file
          --every N       steps of 1/30 s from one to the next
          --team A,B      the player's generals; --foes A,B those of the other side, in a duel
          --field NAME    another battlefield, such as chibi
          --seed N        other dice
          --full yes      each picture in a file of its own, at full size
          --size WxH, --language zh-hans|en
        """;

    public string? On { get; private init; }
    public int Frames { get; private init; } = 12;
    /// <summary>
    /// Null leaves the distance to FightStrips, which picks it by the moment or by the length of
    /// the fight.
    /// </summary>
    public int? Every { get; private init; }
    /// <summary>
    /// Holds full names, with the prefix that Generals puts before them.
    /// </summary>
    public string[]? Team { get; private init; }
    public string[]? Foes { get; private init; }
    public string? Field { get; private init; }
    public int Seed { get; private init; } = 1;
    public bool Full { get; private init; }
    public (int Width, int Height) Size { get; private init; } = (1280, 720);
    public string Language { get; private init; } = "zh-hans";

    /// <summary>Null when something isn't understood, or nothing is named.</summary>
    public static FightOptions? Read(string[] args)
    {
        var options = new FightOptions([]);
        // An option takes the next word as its value, whatever that is. At the end of the line the
        // value is empty, which the number options refuse.
        for (int i = 0; i < args.Length && options != null; i++)
            if (args[i].StartsWith("--", StringComparison.Ordinal))
                options = options.With(args[i], args.ElementAtOrDefault(++i) ?? "");
            else
                options = options with { Names = [.. options.Names, args[i]] };
        return options is { Names.Length: > 0 } ? options : null;
    }

    private FightOptions? With(string option, string value)
    {
        // Zero, negative numbers and numbers too large for an int don't count, so "--frames 0"
        // falls through to null below, just as an unknown option does.
        bool counts = int.TryParse(value, CultureInfo.InvariantCulture, out int number) && number > 0;
        // The moment, the field and the generals are taken unchecked here. Any value of "--full"
        // but "yes" means no.
        return option switch
        {
            "--on" => this with { On = value },
            "--frames" when counts => this with { Frames = number },
            "--every" when counts => this with { Every = number },
            "--seed" when counts => this with { Seed = number },
            "--team" => this with { Team = Generals(value) },
            "--foes" => this with { Foes = Generals(value) },
            "--field" => this with { Field = value },
            "--full" => this with { Full = value == "yes" },
            "--size" when Options.Size(value) is { } size => this with { Size = size },
            "--language" when Languages.IsKnown(value) => this with { Language = value },
            _ => null,
        };
    }

    /// <summary>
    /// "zhaoyun,zhangfei" becomes "wujiang_zhaoyun" and "wujiang_zhangfei". Split yields at least
    /// one part, so callers may take the first element for a single name.
    /// </summary>
    public static string[] Generals(string names) => [.. names.Split(',').Select(name => "wujiang_" + name)];
}
