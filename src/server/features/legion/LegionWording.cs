using Banners.Messages;

namespace Banners.Server;

/// <summary>What a player may write on a legion's banner and into its letters. Anything else no client of ours would send.</summary>
internal static class LegionWording
{
    public const int LongestMotto = 54,
        LongestText = 60;
    private const int ShortestText = 8;

    public static string Name(Call c, string name)
    {
        bool fits = name.Sum(letter => letter > 255 ? 2 : 1) is >= 4 and <= 16;
        bool isOneWord = !name.Any(letter => char.IsWhiteSpace(letter) || letter == ',');
        bool isClean = c.Cleaned(name, name.Length) == name && !Lettering.MixesAlphabets(name) && !Lettering.IsOfGame(name);
        Call.Require(fits && isOneWord && isClean, GameError.NotOffered);
        return name;
    }

    public static string Flag(Call c, string flag)
    {
        Call.Require(c.Rules.Data["skill"].Rows.Any(skill => skill["iconFullName"] == flag), GameError.NotOffered);
        return flag;
    }

    /// <summary>On one line, without colour marks and with stars for what is forbidden.</summary>
    public static string Text(Call c, string text, int longest)
    {
        Call.Require(text.Length >= ShortestText && text.Length <= longest, GameError.NotOffered);
        return c.Cleaned(string.Concat(text.Select(letter => char.IsControl(letter) ? ' ' : letter)), longest);
    }
}
