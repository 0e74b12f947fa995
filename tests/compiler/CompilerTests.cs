using Banners.Compiler;
using Banners.Messages;

namespace Banners.Tests.Compiler;

public sealed class CompilerTests : IDisposable
{
    private readonly string _directory = Directory.CreateTempSubdirectory("banners").FullName;
    private string Source => Path.Combine(_directory, "content");
    private string Target => Path.Combine(_directory, "out");

    public void Dispose() => Directory.Delete(_directory, true);

    private static string RealContent()
    {
        var directory = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(directory.FullName, "banners.slnx"))) directory = directory.Parent!;
        return Path.Combine(directory.FullName, "content");
    }

    private void Write(string file, params string[] lines)
    {
        string path = Path.Combine(Source, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines.Select(l => l.Replace('|', '\t')));
    }

    /// <summary>A small game: two generals, their horse and a greeting.</summary>
    private void WriteSmallContent()
    {
        Write("schema.tsv",
            "table|column|type|rule|meaning",
            "actor|name|name|key|", "actor|job|ref|required to=job|", "actor|modName|name||", "actor|title|text|required|", "actor|initialstar|int|range=1..5|",
            "job|job|name|key|", "job|atk1StartF|int||",
            "*_state|res|name|key|", "*_state|stand|name||",
            "horse|horseName|name|key|", "horse|desc|text||", "horse|color|int|required|",
            "dialog|id|name|key|", "dialog|wujiang|speaker|required|", "dialog|content|text|required|",
            "book|id|name|key|", "book|owner|ref|required to=actor|", "book|desc|text|required|");
        foreach (string table in (string[])["skill", "wujiangskill", "guanqiadialog", "guide", "hudInfo", "dirtyWords", "pve_daguan", "legionboss", "pve_liezhuan",
            "startAni", "mainAni", "skillbreakuplevel", "breakupunlocklevel", "skill_res", "wujiangskillupmat", "wujiangbreakupmat"])
            File.AppendAllText(Path.Combine(Source, "schema.tsv"), $"{table}\tid\tname\tkey\t\n");
        Write("tables/actor.tsv", "name|job|modName|title|title@en|initialstar", "wujiang_zhaoyun|job80|zhaoyun|赵云|Zhao Yun|3", "wujiang_lvbu|job1|lvbu|吕布|Lü Bu|5", "wujiang_wise|job1|wise|军师|Strategist|");
        Write("tables/job.tsv", "job|atk1StartF", "job80|5", "job1|6", "job60|");
        Write("tables/{job}_state.tsv", "res|stand", "actionFullName|{job}_stand");
        Write("tables/horse.tsv", "horseName|color|desc|desc@en", "# the fast one", "horse_chitu|5|日行千里\\n快|A thousand miles\\na day", "horse_plain|2|100%|");
        Write("tables/dialog.tsv", "id|wujiang|content|content@en", "1|wujiang_lvbu|哼|Hm", "2|default|你好|Hello");
        Write("tables/book.tsv", "id|owner|desc|desc@en", "book_{name}_1|{general}|{title}之书 {0}|Book of {title} {0}", "book_lvbu_1|wujiang_lvbu|方天画戟 {0}|Halberd {0}");
        Write("texts/ui.tsv", "key|zh-hans|en", "default|侍从|Servant");
        foreach (string file in (string[])["config.json", "deployment.json"])
        {
            Directory.CreateDirectory(Path.Combine(Source, "config"));
            File.Copy(Path.Combine(RealContent(), "config", file), Path.Combine(Source, "config", file));
        }
    }

    private Compilation Compile()
    {
        var compilation = new Compilation(Source, Target);
        compilation.Run();
        return compilation;
    }

    /// <summary>Table, key and column of a compiled cell, as the game sees it in one language.</summary>
    private static string Cell(ResRoot root, string table, string key, string column, string language)
    {
        var items = root.files[root.fileNames.IndexOf(table)].items;
        int row = items[0].value.IndexOf(key);
        Assert.True(row >= 0, $"no row {key} in {table}");
        string cell = items.Single(i => i.key == column).value[row];
        return cell.StartsWith("local_") ? Cell(root, "localization", cell, language, "") : cell;
    }

    private static ResRoot Load(string target)
    {
        string installed = Path.Combine(target, "LocalResource.bundle");
        var deployment = Deployment.Parse(File.ReadAllText(Path.Combine(installed, "config", Deployment.FileName)));
        return TableFile.Read<ResRoot>(File.ReadAllBytes(Path.Combine(installed, "ResTable", "resRoot.res")), TableFile.Key(deployment.TablePassPhrase));
    }

    [Fact]
    public void Cells_templates_and_both_languages_reach_the_game()
    {
        WriteSmallContent();
        Assert.Empty(Compile().Faults.All);
        var root = Load(Target);
        (string Table, string Key, string Column, string Language, string Expected)[] cells =
        [
            ("actor", "wujiang_zhaoyun", "job", "en", "job80"),
            ("actor", "wujiang_zhaoyun", "title", "en", "Zhao Yun"),
            ("horse", "horse_chitu", "desc", "zh-hans", "日行千里\n快"),
            ("horse", "horse_plain", "desc", "en", "100%"),
            ("dialog", "1", "wujiang", "en", "Lü Bu"),
            ("dialog", "2", "wujiang", "zh-hans", "侍从"),
            ("book", "book_zhaoyun_1", "desc", "en", "Book of Zhao Yun {0}"),
            ("book", "book_lvbu_1", "desc", "zh-hans", "方天画戟 {0}"),
            ("job80_state", "actionFullName", "stand", "en", "job80_stand"),
        ];
        foreach (var (table, key, column, language, expected) in cells) Assert.Equal(expected, Cell(root, table, key, column, language));
        Assert.Equal(2, root.files[root.fileNames.IndexOf("book")].items[0].value.Count);
        Assert.DoesNotContain("job60_state", root.fileNames);
        Assert.Empty(root.files[root.fileNames.IndexOf("skill")].items[0].value);
        Assert.Equal("// 1 texts\ndefault=Servant\n", File.ReadAllText(Path.Combine(Target, "LocalResource.bundle/Languages/en.txt")));
    }

    [Theory]
    [InlineData("tables/horse.tsv", "horse_blue|many|蓝|Blue", "tables/horse.tsv:5 color: \"many\" is no whole number")]
    [InlineData("tables/horse.tsv", "horse_blue||蓝|Blue", "tables/horse.tsv:5 color: is empty")]
    [InlineData("tables/horse.tsv", "horse_chitu|2|蓝|Blue", "tables/horse.tsv:5 horseName: \"horse_chitu\" stands already in line 3")]
    [InlineData("tables/horse.tsv", "horse_blue|2|蓝|", "tables/horse.tsv:5 desc: has no English text")]
    [InlineData("tables/horse.tsv", "horse_blue|2|蓝 {0}|Blue {1}", "tables/horse.tsv:5 desc: the places for values differ: \"{0}\" in Chinese, \"{1}\" in English")]
    [InlineData("tables/horse.tsv", "horse_blue|2|蓝|Blue|more", "tables/horse.tsv:5: 5 cells, but line 1 names 4 columns")]
    [InlineData("tables/actor.tsv", "wujiang_a|job9|a|甲|A|3", "tables/actor.tsv:5 job: no row \"job9\" in table job")]
    [InlineData("tables/actor.tsv", "wujiang_a|job1|a|甲|Lü Bu|3", "tables/actor.tsv:5 title: \"Lü Bu\" is also the title of wujiang_lvbu")]
    [InlineData("tables/book.tsv", "x{name}|{general}|{weapon}|", "tables/book.tsv:4 desc: nothing is called {weapon} here")]
    [InlineData("texts/ui.tsv", "sure|确定|", "texts/ui.tsv:3 en: is empty: players would read the key")]
    [InlineData("texts/ui.tsv", "a=b|确定|Yes", "texts/ui.tsv:3 key: \"a=b\" cannot be a key: the language file drops empty ones, comments (//) and whatever follows \"=\"")]
    public void A_fault_is_told_with_its_place_and_nothing_is_written(string file, string line, string expected)
    {
        WriteSmallContent();
        File.AppendAllText(Path.Combine(Source, file), line.Replace('|', '\t') + "\n");
        Assert.Contains(expected, Compile().Faults.All.Select(f => f.ToString()));
        Assert.False(Directory.Exists(Target));
    }

    [Fact]
    public void Only_a_change_compiles_again_and_a_fault_leaves_the_old_files()
    {
        WriteSmallContent();
        Assert.True(new Compilation(Source, Target).Run());
        Assert.False(new Compilation(Source, Target).Run());
        byte[] before = File.ReadAllBytes(Path.Combine(Target, "LocalResource.bundle/ResTable/resRoot.res"));

        File.AppendAllText(Path.Combine(Source, "tables/horse.tsv"), "horse_blue\tx\t\t\n");
        Assert.Single(Compile().Faults.All);
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(Target, "LocalResource.bundle/ResTable/resRoot.res")));
        Assert.Equal(["content", "out"], Directory.GetDirectories(_directory).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void The_real_content_has_no_faults()
    {
        var compilation = new Compilation(RealContent(), Target);
        compilation.Run();
        Assert.Empty(compilation.Faults.All);
        Assert.Contains("localization", Load(Target).fileNames);
    }
}
