using System.Text;
using Banners.Messages;

namespace Banners.Server;

/// <summary>What players write for others to read, and what the server itself says.</summary>
public static class Speech
{
    /// <summary>Without hidden letters, colour marks and forbidden words, and no longer than so many letters.</summary>
    public static string Cleaned(this Call c, string text, int longest)
    {
        var letters = Lettering.Shown(text).EnumerateRunes().Take(longest);
        return c.Starred(string.Concat(letters).Replace('[', '［').Trim());
    }

    /// <summary>With stars for what is forbidden.</summary>
    public static string Starred(this Call c, string text) =>
        c
            .Rules.Data["dirtyWords"]
            .Rows.Reverse()
            .Select(row => c.Text(row.Key))
            .Aggregate(text, (rest, word) => rest.Replace(word, new('*', word.Length)));

    /// <summary>A row of table srv_phrase for the player, with the values in the places {0}, {1} and so on.</summary>
    /// <param name="values">The cell of a text column is worded too.</param>
    public static string Phrase(this Call c, string key, params object[] values) => Phrase(c.Text, c, key, values);

    /// <summary>The same in the server's language.</summary>
    public static string CommonPhrase(this Call c, string key, params object[] values) => Phrase(c.CommonText, c, key, values);

    private static string Phrase(Func<string, string> words, Call c, string key, object[] values) =>
        string.Format(words(c.Rules.Data["srv_phrase"][key]["text"]), [.. values.Select(value => words($"{value}"))]);
}
