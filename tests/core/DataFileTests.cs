/*
 * Builds a small installation in a temporary folder and reads it back through the client's tables,
 * texts, settings and name map. The constructor writes the installed files, then creates the
 * GameData over them and starts collecting logged errors. Tests add downloaded files or damage
 * installed ones. The readers are shared and keep what they have loaded, so a changed download is
 * seen only after Refresh, and for tables UnloadAll as well.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Core;

/// <summary>The files of a small game, some of them also downloaded, some of them broken.</summary>
public sealed class DataFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("banners").FullName;
    private readonly GameData data;
    private readonly List<string> errors = [];

    public DataFileTests()
    {
        // The tablePassPhrase must agree with the one given to TableFile.Key in WriteTables, or
        // the tables could not be read.
        File.WriteAllText(
            Installed("config/deployment.json"),
            """
            {"tablePassPhrase":"p","settingsSalt":"s","settingsKeys":["a","b","c"],"sessionKeyPrefix":"","sessionIvPrefix":"","defaultKeyWord":"","certificateSalt":"","passwordSalt":""}
            """
        );
        File.WriteAllText(Installed("config/config.json"), Settings("\"timeout\":15.0"));
        File.WriteAllText(Installed("config/nameMap.json"), """{"pve":"Campaign","PVE":"Other"}""");
        File.WriteAllText(Installed("Languages/zh-hans.txt"), "title = 你好\\n世界\n");
        // Each line tries one rule: a written \n becomes a line break, stray line ends and lines
        // without a key are passed over, // hides a line, and blanks around key and value are cut.
        // Only the first equals sign divides, and "button Mobile" goes before "button".
        File.WriteAllText(
            Installed("Languages/en.txt"),
            "title = Hello\\nWorld\r\r\n=no key\nempty=\n// title=no\n\t sum = 1 = 1\nbutton=Tap\nbutton Mobile=Touch\n"
        );
        // A table is given by columns: the first entry is the column's name, the rest are its
        // cells from top to bottom. The first column holds the row keys.
        WriteTables(
            Installed("ResTable/resRoot.res"),
            (
                "hero",
                [
                    ["id", "a", "b", "c"],
                    ["name", "local_x", "plain", ""],
                    ["level", "7", "", "x"],
                    ["nick", "local_gone", "", ""],
                ]
            ),
            (
                "twice",
                [
                    ["id", "a", "a"],
                    ["name", "one", "two"],
                ]
            ),
            (
                "dirtyWords",
                [
                    ["index", "ab", "b"],
                ]
            ),
            (
                "localization",
                [
                    ["key", "local_x", "coded", "common"],
                    ["value", "", "aGk=", "both"],
                    ["base64", "", "1", ""],
                    ["zh-hans", "赵云", "", ""],
                    ["en", "Zhao Yun", "", ""],
                ]
            )
        );
        data = new(folder);
        LocalizationHelper.resetLanguage("en");
        // Listening starts last, so errors holds only what a test itself brings about.
        Log.Written += Note;
    }

    /// <summary>
    /// The log event is static: without unsubscribing, it would hold on to this object and go on
    /// filling its list during later tests. The folder goes last, after the data that was opened on
    /// it.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Note;
        data.Dispose();
        Directory.Delete(folder, true);
    }

    private void Note(Log.Level level, string text)
    {
        if (level == Log.Level.Error)
            errors.Add(text);
    }

    /// <summary>
    /// The extra settings come last, so they may repeat a name from the fixed part, as a test does
    /// with zoneTag. Only the doubled braces around more are filled in; single ones are JSON.
    /// </summary>
    private static string Settings(string more) =>
        $$"""
            {"LoginURL":"http://127.0.0.1/","zoneTag":"z","useNewWWW":true,"PreCacheBossCnt":1,"PreCacheCnt":4,"minClearMemSize":1024,"battleMusicVolume":1,
            "maxGraphicLevel":3,"waitSec":5,"countSec":10,"targetFPS":24,"MainVersion":1,"SubVersion":2,"MacroVersion":3,{{more}}}
            """;

    private string Installed(string file) => Made(Path.Combine(folder, "LocalResource.bundle", file));

    /// <summary>
    /// Needs data, so it can be used only after the constructor has created it.
    /// </summary>
    private string Downloaded(string file) => Made(Path.Combine(data.Player, "art", file));

    /// <summary>
    /// Creates the directory on the way, so that callers can write to the returned path at once.
    /// </summary>
    private static string Made(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>
    /// Names and tables are two parallel lists matched by position, so both are drawn from the same
    /// array in the same order.
    /// </summary>
    private static void WriteTables(string path, params (string Name, string[][] Columns)[] tables) =>
        File.WriteAllBytes(
            path,
            TableFile.Write(
                new ResRoot
                {
                    fileNames = [.. tables.Select(t => t.Name)],
                    files =
                    [
                        .. tables.Select(t => new ResFile
                        {
                            items = [.. t.Columns.Select(c => new ResItem { key = c[0], value = [.. c[1..]] })],
                        }),
                    ],
                },
                TableFile.Key("p")
            )
        );

    [Fact]
    public void Cells_are_read_by_key_and_column_and_stand_for_texts_in_the_current_language()
    {
        var hero = ResTableContainer.GetTable("hero")!;
        Assert.Equal("plain", hero.Get("b", "name"));
        Assert.Equal("Zhao Yun", hero.Get("a", "name"));
        // A text key without an entry is shown as it stands.
        Assert.Equal("local_gone", hero.Get("a", "nick"));
        // The key column cannot be read as a cell, though GetCol gives it as a column below.
        Assert.Null(hero.Get("a", "id"));
        // Null only if all three are: an unknown row, a null row and an unknown column.
        Assert.Null(hero.Get("d", "name") ?? hero.Get(null, "name") ?? hero.Get("a", "none"));
        Assert.Equal(["Zhao Yun", "plain"], hero.GetCol("name")!);
        Assert.Equal(["a", "b", "c"], hero.GetCol("id")!);
        Assert.Equal(["Zhao Yun", "7", "local_gone"], hero.GetRowAll("a")!);
        // Cells come in the order asked for, and an unknown column gives an empty text, so
        // positions still match the request.
        Assert.Equal(["7", "", "Zhao Yun"], hero.GetRow("a", "level", "none", "name")!);
        LocalizationHelper.resetLanguage("zh-hans");
        // The table object is the one fetched before the switch, so the text must be looked up on
        // reading and not fixed when the table is loaded.
        Assert.Equal("赵云", hero.Get("a", "name"));
        Assert.Equal("你好\n世界", VelkLocalizationWrapper.getLocalStr("title"));
    }

    [Fact]
    public void A_key_that_stands_twice_hides_the_rows_of_its_table_but_not_its_columns()
    {
        var twice = ResTableContainer.GetTable("twice")!;
        Assert.False(twice.HasKey("a"));
        Assert.Null(twice.GetRow("a", "name"));
        Assert.Equal(["one", "two"], twice.GetCol("name")!);
    }

    [Fact]
    public void Whole_numbers_are_read_or_reported()
    {
        Assert.Equal(7, ResTableFullNameWrapper.GetIntItem("hero", "a", "level"));
        Assert.NoFaults(errors);
        // An empty cell and one that holds no number both give int.MinValue, so callers cannot
        // tell them apart by the result.
        Assert.Equal(int.MinValue, ResTableFullNameWrapper.GetIntItem("hero", "b", "level"));
        Assert.Equal(int.MinValue, ResTableFullNameWrapper.GetIntItem("hero", "c", "level"));
        Assert.Equal("tblName: hero, key: b, colName: level is not defined.", errors[0]);
    }

    /// <summary>
    /// An entry without a value counts as missing, so "empty" gives back its key. From the tables,
    /// "coded" is decoded because its base64 cell is 1, and "common" falls back to the value column
    /// as it has no text for the language.
    /// </summary>
    [Theory]
    [InlineData("title", "Hello\nWorld")]
    [InlineData("button", "Touch")]
    [InlineData("sum", "1 = 1")]
    [InlineData("coded", "hi")]
    [InlineData("common", "both")]
    [InlineData("local_x", "Zhao Yun")]
    [InlineData("empty", "empty")]
    [InlineData("no key", "no key")]
    public void Texts_come_from_the_language_file_then_from_the_tables(string key, string expected) =>
        Assert.Equal(expected, VelkLocalizationWrapper.getLocalStr(key));

    [Fact]
    public void Forbidden_words_are_starred_from_the_last_one_on()
    {
        // The list is "ab", "b". Taking "b" first turns "abc" into "a*c", where "ab" no longer
        // matches; the other order would give "**c".
        Assert.Equal("a*c a*", VelkWordFilter.FilterInvalid("abc ab"));
        // "a,c" holds neither word and "ac" passes, so it is the comma that is refused.
        Assert.False(VelkWordFilter.IsValid("xab") || VelkWordFilter.IsValid("a,c"));
        Assert.True(VelkWordFilter.IsValid("ac"));
    }

    [Fact]
    public void A_downloaded_file_wins_until_it_is_gone()
    {
        WriteTables(
            Downloaded("ResTable/resRoot.res"),
            (
                "new",
                [
                    ["id", "a"],
                    ["name", "x"],
                ]
            )
        );
        // A neighbour with the prefix "._" must not be taken for the table file; its content would
        // hide the table "new".
        WriteTables(
            Downloaded("ResTable/._resRoot.res"),
            (
                "wrong",
                [
                    ["id"],
                ]
            )
        );
        ResourceManager.instance.Refresh();
        ResTableContainer.UnloadAll();
        Assert.Equal("x", ResTableFullNameWrapper.GetItem("new", "a", "name"));
        File.Delete(Downloaded("ResTable/resRoot.res"));
        ResourceManager.instance.Refresh();
        // The loaded tables must be dropped as well, or the deleted download would still answer
        // from memory.
        ResTableContainer.UnloadAll();
        Assert.Equal("plain", ResTableFullNameWrapper.GetItem("hero", "b", "name"));
    }

    [Fact]
    public void A_damaged_download_is_reported_and_the_installed_file_is_read()
    {
        string table = Downloaded("ResTable/resRoot.res"),
            config = Downloaded("config/config.json");
        // Both downloads are cut short: the table loses its last 20 bytes, the settings end after
        // 200 characters. The timeout of 15 below shows that the installed settings were read, not
        // the 99.
        File.WriteAllBytes(table, File.ReadAllBytes(Installed("ResTable/resRoot.res"))[..^20]);
        File.WriteAllText(config, Settings("\"timeout\":99")[..200]);
        ResourceManager.instance.Refresh();
        ResTableContainer.UnloadAll();
        Assert.Equal("plain", ResTableFullNameWrapper.GetItem("hero", "b", "name"));
        Assert.Equal(15, ResourceManager.instance.LoadConfig().Int("timeout"));
        // Exactly two errors, in the order of reading, each beginning with the path written with
        // forward slashes.
        Assert.Collection(
            errors,
            e => Assert.StartsWith(table.Replace('\\', '/'), e),
            e => Assert.StartsWith(config.Replace('\\', '/'), e)
        );
    }

    [Theory]
    [InlineData("ResTable/resRoot.res")]
    [InlineData("config/config.json")]
    [InlineData("config/deployment.json")]
    [InlineData("Languages/zh-hans.txt")]
    public void Half_an_installed_file_stops_the_game_with_its_name(string file)
    {
        string path = Installed(file);
        // The first line states the number of texts, which makes a loss at a line's end
        // noticeable: without its last 4 bytes, "c=d" and the line break, the file still reads
        // well but holds one text of 2.
        if (file.StartsWith("Lang"))
            File.WriteAllText(path, "// 2 texts\na=b\nc=d\n");
        byte[] whole = File.ReadAllBytes(path);
        foreach (int length in new[] { whole.Length - 4, whole.Length / 2, 0 })
        {
            File.WriteAllBytes(path, whole[..length]);
            Assert.Contains(path, Assert.Throws<InvalidDataException>(InstalledData.Check).Message);
        }
        // The whole file must pass again, which shows that the cuts alone caused the faults.
        File.WriteAllBytes(path, whole);
        InstalledData.Check();
    }

    [Fact]
    public void All_wrong_settings_are_named_at_once()
    {
        // A text stands where a number is due and a number where a text is due. Both names must be
        // in one exception, so reading may not stop at the first.
        File.WriteAllText(Installed("config/config.json"), Settings("\"timeout\":\"15\",\"zoneTag\":3"));
        var fault = Assert.Throws<InvalidDataException>(() => ResourceManager.instance.LoadConfig());
        Assert.Contains("zoneTag, timeout", fault.Message);
    }

    [Fact]
    public void Names_are_mapped_without_regard_to_capitals()
    {
        // "pve" and "PVE" are the same name here, and the first in the file wins. The way back
        // ignores capitals too, and an unmapped name is returned as it is.
        Assert.Equal("Campaign", NameMapHelper.instance.loadValue("PvE"));
        Assert.Equal("pve", NameMapHelper.instance.checkOriName("CAMPAIGN"));
        Assert.Equal("other", NameMapHelper.instance.loadValue("other"));
    }
}
