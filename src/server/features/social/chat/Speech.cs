using System.Text;

namespace Banners.Server;

/// <summary>What players write for others to read, and what the server itself says.</summary>
public static class Speech
{
    /// <summary>Without control characters, colour marks and forbidden words, and no longer than so many letters.</summary>
    public static string Cleaned(this Call c, string text, int longest)
    {
        var letters = text.EnumerateRunes().Where(letter => !Rune.IsControl(letter)).Take(longest);
        string clean = string.Concat(letters).Replace('[', '［').Trim();
        foreach (var row in c.Rules.Data["dirtyWords"].Rows.Reverse())
        {
            string word = c.Text(row.Key);
            clean = clean.Replace(word, new string('*', word.Length));
        }
        return clean;
    }

    /// <summary>A row of table srv_phrase in the server's language, with the values in the places {0}, {1} and so on.</summary>
    public static string Phrase(this Call c, string key, params object[] values) =>
        string.Format(c.Text(c.Rules.Data["srv_phrase"][key]["text"]), values);
}
