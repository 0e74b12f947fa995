/*
 * Gathers text keys from the client's code, the window and cell templates, the skins and the
 * server's error codes, and looks each up in the English texts. Each of these tests turns its
 * source into AskedKey entries, which hold the key, whether it is only a beginning, and the place
 * to report; AssertWritten does the comparison for them all. One more test checks the search
 * through code itself, on a small class with a known answer.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Banners.Client;
using Banners.Engine;
using Banners.Server;

namespace Banners.Tests.UI;

/// <summary>Whatever key the code, a window or a picture names has a text. A text may be there before anybody names it.</summary>
public sealed partial class TextKeyTests : IDisposable
{
    private readonly GameData data = new();
    private readonly Dictionary<string, string> texts;

    public TextKeyTests() => texts = Texts.Read(MyStrHelper.Text(ResourceManager.instance.LoadLanguage(Languages.English)));

    public void Dispose() => data.Dispose();

    private void AssertWritten(IEnumerable<AskedKey> asked, int atLeast)
    {
        var all = asked.ToList();
        // A family is a key whose end is known only at run time, such as family_ from
        // $"family_{n}". One text that begins that way is enough for it.
        bool IsWritten(AskedKey one) =>
            one.IsFamily ? texts.Keys.Any(key => key.StartsWith(one.Key, StringComparison.Ordinal)) : texts.ContainsKey(one.Key);
        Assert.NoFaults(all.Where(one => !IsWritten(one)).Select(one => $"{one.Place}: no text for \"{one.Key}\""));
        // Without a least number, a search that finds nothing would pass.
        Assert.True(all.Count >= atLeast, $"Only {all.Count} keys were found");
    }

    private static IEnumerable<(string Name, string Text)> Files(string folder, string pattern) =>
        Directory
            .GetFiles(Path.Combine(Repository.Root, folder), pattern, SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(Repository.Root, file), File.ReadAllText(file)));

    [Fact]
    public void Keys_in_the_code() => AssertWritten(AskedKeys.In(Files("src/client", "*.cs")), 100);

    [Fact]
    public void Keys_in_windows_and_cells()
    {
        AssetSource.Open();
        var assets = Assets
            .Names(".xml")
            .Where(name => new FileInfo(Assets.Find(name, ".xml")!).Directory!.Name is "windows" or "cells");
        AssertWritten(
            assets.SelectMany(name =>
                Templates.Find(name)!.GetBelow<Caption>().Where(IsWord).Select(caption => new AskedKey(caption.Key, false, name))
            ),
            100
        );
    }

    /// <summary>Digits and signs stand for themselves in every language.</summary>
    private static bool IsWord(Caption caption) => caption.Key.Any(char.IsLetter);

    /// <summary>A skin paints the words of "@key"; the key ends where the skin's next part begins.</summary>
    [Fact]
    public void Keys_in_pictures()
    {
        // From "btn_@Buy_Now_red" the pattern takes Buy_Now_red; then Buy, Buy_Now and Buy_Now_red
        // are tried, and the shortest that has a text is the key. If none has, the whole is
        // reported.
        var painted =
            from file in Files("content", "*.xml")
            from Match found in PaintedKey().Matches(file.Text)
            let parts = found.Groups[1].Value.Split('_')
            let starts = Enumerable.Range(1, parts.Length).Select(count => string.Join('_', parts[..count]))
            select new AskedKey(starts.FirstOrDefault(texts.ContainsKey) ?? found.Groups[1].Value, false, file.Name);
        AssertWritten(painted, 3);
    }

    /// <summary>
    /// The value of each public static field, written as text, is the key, and the field's name is
    /// the place.
    /// </summary>
    [Fact]
    public void Codes_of_the_server() =>
        AssertWritten(
            typeof(GameError)
                .GetFields(BindingFlags.Public | BindingFlags.Static)
                .Select(code => new AskedKey($"{code.GetValue(null)}", false, code.Name)),
            10
        );

    [Fact]
    public void A_key_is_found_however_it_travels()
    {
        const string Code = """
            using Banners.Engine;
            class Screen
            {
                const string Fixed = "constant";
                static string Local(string key) => Texts.Find(key);
                static void Warn(int count, string text, string title = "default") => Local(count > 0 ? text : title);
                static string? Why(int n) => n switch { 0 => "returned", _ => null };
                void Run(int n)
                {
                    Warn(1, "handed");
                    Warn(title: "named", text: Fixed, count: 1);
                    Local($"family_{n}");
                    Console.WriteLine("no key");
                    if (Why(n) is { } why)
                        Local(why);
                }
            }
            """;
        var found = AskedKeys.In([("screen", Code)]).Select(one => one.Key + (one.IsFamily ? "*" : ""));
        // The first call of Warn gives handed and, for the title left out, default; the second
        // gives named and, through Fixed, constant. The string for Console never reaches
        // Texts.Find and must be absent. Duplicates aren't removed, so a key found twice fails
        // too.
        Assert.Equal("constant default family_* handed named returned", string.Join(' ', found.Order(StringComparer.Ordinal)));
    }

    /// <summary>
    /// The @ must follow the opening quotation mark of an attribute directly, or an underscore or
    /// quotation mark later on the same line. Underscores belong to \w, so the match runs on to the
    /// closing mark.
    /// </summary>
    [GeneratedRegex("""(?<==".*[_"]|=")@(\w+)(?=")""")]
    private static partial Regex PaintedKey();
}
