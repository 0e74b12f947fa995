namespace Banners.Client;

/// <summary>Words that players may not write.</summary>
public static class VelkWordFilter
{
    private static IResTable? source;
    private static string[] dirtyWords = [];

    private static string[] Words
    {
        get
        {
            var table = ResTableContainer.GetTable("dirtyWords");
            if (table != source)
                (source, dirtyWords) = (table, table?.GetCol("index") ?? []);
            return dirtyWords;
        }
    }

    /// <summary>For names: no forbidden word and no comma.</summary>
    public static bool IsValid(string word) => !Words.Any(word.Contains) && !word.Contains(',');

    /// <summary>Puts stars in the place of forbidden words, the last of the table first.</summary>
    public static string FilterInvalid(string word)
    {
        var words = Words;
        for (int i = words.Length - 1; i >= 0; i--)
            word = word.Replace(words[i], new string('*', words[i].Length));
        return word;
    }
}
