/*
 * Tests the content compiler by writing a small game as source files into a temporary folder,
 * compiling it and reading the results back. WriteSmallContent lays the base, a test adds or
 * replaces files, Compile runs a fresh Compilation, and its faults or the output in Target are
 * examined, with Load and Cell decoding the tables. Later tests leave the small game and check the
 * repository's real content and the installed sounds. Expected faults name line numbers, so they
 * depend on how many lines the small files have.
 */
using Banners.Compiler;
using Banners.Compiler.Checks;
using Banners.Compiler.Sound;
using Banners.Messages;

namespace Banners.Tests.Compiler;

public sealed class CompilerTests : IDisposable
{
    /// <summary>
    /// Source and Target lie side by side in a folder of this instance, so tests do not meet, and
    /// Dispose removes both together.
    /// </summary>
    private readonly string _directory = Directory.CreateTempSubdirectory("banners").FullName;
    private string Source => Path.Combine(_directory, "content");
    private string Target => Path.Combine(_directory, "out");

    public void Dispose() => Directory.Delete(_directory, true);

    /// <summary>
    /// A bar stands for the tab between cells, which keeps rows readable here; a text can therefore
    /// hold no bar of its own. An existing file is replaced, and tests rely on that to swap a table
    /// of the small game.
    /// </summary>
    private void Write(string file, params string[] lines)
    {
        string path = Path.Combine(Source, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllLines(path, lines.Select(l => l.Replace('|', '\t')));
    }

    /// <summary>A small game: two generals, their horse and a greeting.</summary>
    private void WriteSmallContent()
    {
        Write(
            "schema.tsv",
            "table|column|type|rule|meaning",
            "actor|name|name|key|",
            "actor|job|ref|required to=job|",
            "actor|modName|name||",
            "actor|title|text|required|",
            "actor|initialstar|int|range=1..5|",
            "actor|country|int||",
            "actor|actorType|int||",
            "actor|quality|name||",
            "job|job|name|key|",
            "job|atk1StartF|int||",
            "job|atk1EndF|int||",
            "job|style|name||",
            "*_state|res|name|key|",
            "*_state|stand|name||",
            "horse|horseName|name|key|",
            "horse|desc|text||",
            "horse|color|int|required|",
            "dialog|id|name|key|",
            "dialog|wujiang|speaker|required|",
            "dialog|content|text|required|",
            "book|id|name|key|",
            "book|owner|ref|required to=actor|",
            "book|desc|text|required|"
        );
        // These lines come from the real schema, so the server's tables are checked by their true
        // columns. The tab ends a name: without it, longer names with the same beginning would
        // match too.
        string[] shared = ["@", "srv_", "skillupgrade\t", "wiseskillupgrade\t"];
        File.AppendAllLines(
            Path.Combine(Source, "schema.tsv"),
            Areas
                .Files(Repository.Content, "schema.tsv")
                .SelectMany(file => File.ReadLines(Path.Combine(Repository.Content, file)))
                .Where(l => shared.Any(l.StartsWith))
        );
        // These tables are declared with a key and nothing else, and get no rows here. They are
        // legal without a file; a test sees skill arrive as an empty table.
        foreach (
            string table in (string[])
                [
                    "equip_mod",
                    "WiseSkill",
                    "scene",
                    "skill",
                    "wujiangskill",
                    "guanqiadialog",
                    "guide",
                    "hudInfo",
                    "dirtyWords",
                    "pve_daguan",
                    "legionboss",
                    "pve_liezhuan",
                    "startAni",
                    "mainAni",
                    "sound_state",
                    "skillbreakuplevel",
                    "breakupunlocklevel",
                    "skill_res",
                    "wujiangskillupmat",
                    "wujiangbreakupmat",
                ]
        )
            File.AppendAllText(Path.Combine(Source, "schema.tsv"), $"{table}\tid\tname\tkey\t\n");
        File.AppendAllText(Path.Combine(Source, "schema.tsv"), "skill\ticonFullName\tsprite\t\t\n");
        foreach (string column in (string[])["shootFxFullName", "flyFxFullName", "colliderFullName"])
            File.AppendAllText(Path.Combine(Source, "schema.tsv"), $"skill_res\t{column}\tasset\t\t\n");
        // A row with {general} is a template and gives one row for each folder under people. Its
        // words come from that general's file, and {stars=3} falls back to 3 where the word is
        // missing, so Zhao Yun has 3 stars and Lü Bu his own 5. The row of wujiang_wise is plain
        // and has no folder.
        Write(
            "tables/actor.tsv",
            "name|job|modName|title|title@en|initialstar",
            "{general}|{job}|{name}|{title}|{title}|{stars=3}",
            "wujiang_wise|job1|wise|军师|Strategist|"
        );
        WriteGeneral("zhaoyun", "number|9", "title|赵云|Zhao Yun", "job|job80");
        WriteGeneral("lvbu", "number|21", "title|吕布|Lü Bu", "job|job1", "stars|5");
        Write("tables/job.tsv", "job|atk1StartF|atk1EndF", "job80|5|9", "job1|6|9", "job60||");
        Write("tables/{job}_state.tsv", "res|stand", "actionFullName|{job}_stand");
        Write(
            "tables/horse.tsv",
            "horseName|color|desc|desc@en",
            "# the fast one",
            "horse_chitu|5|日行千里\\n快|A thousand miles\\na day",
            "horse_plain|2|100%|"
        );
        // A speaker is either a general, shown by his title, or a key of texts.tsv such as
        // default.
        Write("tables/dialog.tsv", "id|wujiang|content|content@en", "1|wujiang_lvbu|哼|Hm", "2|default|你好|Hello");
        // The template would also make book_lvbu_1, but the plain row with that key takes its
        // place, so two books remain and not three. {0} is left alone, for the game to fill.
        Write(
            "tables/book.tsv",
            "id|owner|desc|desc@en",
            "book_{name}_1|{general}|{title}之书 {0}|Book of {title} {0}",
            "book_lvbu_1|wujiang_lvbu|方天画戟 {0}|Halberd {0}"
        );
        Write("texts.tsv", "key|zh-hans|en", "default|侍从|Servant");
        Write("sounds/sound_tick.txt", "hit wood at 0 pitch 500");
        // The real configuration is used because Load derives the key of the table files from it.
        // File.Copy refuses to overwrite, so a test may call this method only once.
        foreach (string file in (string[])["config.json", "deployment.json"])
        {
            Directory.CreateDirectory(Path.Combine(Source, "config"));
            File.Copy(Path.Combine(Repository.Content, "config", file), Path.Combine(Source, "config", file));
        }
    }

    private void WriteGeneral(string name, params string[] lines)
    {
        Write($"people/{name}/{name}.tsv", ["word|zh-hans|en", .. lines]);
        Write($"people/{name}/{name}.xml", $"<look><figure name=\"{name}\"/></look>");
    }

    /// <summary>
    /// Faults do not throw. The caller has to look at them, or it may read output that was never
    /// written.
    /// </summary>
    private Compilation Compile()
    {
        var compilation = new Compilation(Source, Target);
        compilation.Run();
        return compilation;
    }

    /// <summary>Table, key and column of a compiled cell, as the game sees it in one language.</summary>
    private static string Cell(ResRoot root, string table, string key, string column, string language)
    {
        // Names and files are parallel lists. A file is stored by columns, with the key column
        // first, so the position of the key there is the row in the others.
        var items = root.files[root.fileNames.IndexOf(table)].items;
        int row = items[0].value.IndexOf(key);
        Assert.True(row >= 0, $"no row {key} in {table}");
        string cell = items.Single(i => i.key == column).value[row];
        // A translated cell holds a key that begins with local_. It is looked up once more in the
        // table localization, where the language is the column.
        return cell.StartsWith("local_") ? Cell(root, "localization", cell, language, "") : cell;
    }

    private static ResRoot Load(string target)
    {
        string installed = Path.Combine(target, "LocalResource.bundle");
        var deployment = Deployment.Parse(File.ReadAllText(Path.Combine(installed, "config", Deployment.FileName)));
        return TableFile.Read<ResRoot>(
            File.ReadAllBytes(Path.Combine(installed, "ResTable", "resRoot.res")),
            TableFile.Key(deployment.TablePassPhrase)
        );
    }

    [Fact]
    public void Cells_templates_and_both_languages_reach_the_game()
    {
        WriteSmallContent();
        Assert.NoFaults(Compile().Faults.All);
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
        foreach (var (table, key, column, language, expected) in cells)
            Assert.Equal(expected, Cell(root, table, key, column, language));
        // Lü Bu's own row has replaced the one from the template. Below, job60, which no general
        // has, gets no table of movements.
        Assert.Equal(2, root.files[root.fileNames.IndexOf("book")].items[0].value.Count);
        Assert.DoesNotContain("job60_state", root.fileNames);
        Assert.Empty(root.files[root.fileNames.IndexOf("skill")].items[0].value);
        Assert.Equal(
            "// 1 texts\ndefault=Servant\n",
            File.ReadAllText(Path.Combine(Target, "LocalResource.bundle/Languages/en.txt"))
        );
    }

    [Fact]
    public void Texts_tell_the_numbers_of_the_rules_in_digits_or_words()
    {
        WriteSmallContent();
        Write("tables/srv_rule.tsv", "name|value", "alone|1", "fights|2", "foes|3", "loss|-10", "crowd|12");
        // Two signs ask for words and one for digits. In Chinese, 2 becomes 两 before a measure
        // word and 二 before 星. In English a word that begins a sentence gets a capital, 12 stays
        // in digits, and foes becomes foe after one, in words or digits.
        Write(
            "tables/horse.tsv",
            "horseName|color|desc|desc@en",
            "horse_chitu|5|##fights匹##fights星|##fights. ##foes of #foes, ##crowd foes, ##alone foes, #alone foes"
        );
        // The sign of -10 is dropped, because the sentence already says that it is lost, and "two
        // times" becomes "twice".
        Write("texts.tsv", "key|zh-hans|en", "default|每日##fights次，败则扣#loss分|Fight ##fights times a day, or lose #loss");
        Assert.NoFaults(Compile().Faults.All);
        Assert.Equal("两匹二星", Cell(Load(Target), "horse", "horse_chitu", "desc", "zh-hans"));
        Assert.Equal("Two. Three of 3, 12 foes, one foe, 1 foe", Cell(Load(Target), "horse", "horse_chitu", "desc", "en"));
        string Texts(string language) => File.ReadAllText(Path.Combine(Target, "LocalResource.bundle/Languages", language));
        Assert.Equal("// 1 texts\ndefault=每日两次，败则扣10分\n", Texts("zh-hans.txt"));
        Assert.Equal("// 1 texts\ndefault=Fight twice a day, or lose 10\n", Texts("en.txt"));
    }

    /// <summary>The signs of the numbers tell a battle what they are: thousandths above zero, plain amounts below.</summary>
    [Fact]
    public void Skills_are_written_in_words_and_fought_in_numbers()
    {
        WriteSmallContent();
        Write("tables/skill.tsv", "id|iconFullName", "lvbu0|ui_skill_lvbu0");
        // The numbers that players read are the ones that fight: in srv_skill, #1 and #2 stand for
        // the values of lvbu0_1 and lvbu0_2. So 160% becomes a damFactor of 1.6 and 15 the amount
        // of rage.
        Write(
            "tables/skillupgrade.tsv",
            "id|wujiangskill|effect|effect@en|initialValue|initialUpgrade",
            "lvbu0_1|lvbu0|{0}|{0}|160%|2",
            "lvbu0_2|lvbu0|{0}|{0}|15|0.2"
        );
        Write("tables/skill_res.tsv", "id", "skill_job1_lvbu0");
        Write(
            "tables/srv_skill.tsv",
            "skill|trigger|value|aim|scope|shape|damage|give|inflict",
            "lvbu0|rage|100|nearest|here|sector 90 0 4|#1|all incAtk 20% 8s; me rage #2|push 50% 0.3s; pushParam 3 1; decAtk 10% always"
        );
        Write(
            "tables/srv_role.tsv",
            "role|life|attack|magic|phyDefense|magDefense|hit|dodge|crit|interval|reach|speed|sight",
            "blade|1|1|0|1|1|100|0|0|2|2|4|10"
        );
        Write("tables/srv_unit.tsv", "unit|role|skills|kind", "wujiang_lvbu|blade|lvbu0|general");
        Assert.NoFaults(Compile().Faults.All);

        var key = TableFile.Key(
            Deployment.Parse(File.ReadAllText(Path.Combine(Source, "config", Deployment.FileName))).TablePassPhrase
        );
        var unit = TableFile
            .Read<WarriorDataDict>(File.ReadAllBytes(Path.Combine(Target, "LocalResource.bundle/ResTable/allWarrior.res")), key)
            .wdData.Single();
        Assert.Equal((3000 * 1.4, 280, 0, 1), (unit.data.life, unit.data.normalDamage, unit.mainSkillId, unit.flag));
        var skill = unit.skill.Single();
        Assert.Equal(
            (SkillData.TRIGGER_QI, SkillData.LOCK_NEAREST, SkillData.SCOPE_PARAM_BOX_LOCAL, 1.6f),
            (skill.triggerType, skill.lockType, skill.scopeType, skill.damFactor)
        );
        Assert.Equal([90f, 0, 4], skill.paramBoxData!.param);
        // Each gift is four numbers: target, effect, value and time. 20% for 8s is 200 thousandths
        // for 8000 milliseconds, while 15 rage is a plain amount and so turns into -15.
        Assert.Equal(
            [
                SkillData.ENBUFF_TARGET_ALL,
                SkillData.BuffIds.incAtk,
                200,
                8000,
                SkillData.ENBUFF_TARGET_ME,
                SkillData.BuffIds.rage,
                -15,
                990,
            ],
            skill.enbuffs
        );
        // What is inflicted has no target, so three numbers make an entry: 50% for 0.3s gives 500
        // and 300. The plain 3 of pushParam becomes -3, and "always" is written as -1000.
        Assert.Equal(
            [SkillData.BuffIds.push, 500, 300, SkillData.BuffIds.pushParam, -3, 1, SkillData.BuffIds.decAtk, 100, -1000],
            skill.debuffs
        );

        var server = TableFile.Read<ResRoot>(File.ReadAllBytes(Path.Combine(Target, "server/resRoot.res")), key);
        var growth = server.files[server.fileNames.IndexOf("srv_skillgrowth")].items;
        // Growth names a field, a position in it and the step per level. 2 percent makes 0.02 for
        // damFactor. Position 6 of enbuffs, counted from 0, is the -15 above, so its step is
        // negative as well: -0.2.
        Assert.Equal(
            ["damFactor 0 0.02", "enbuffs 6 -0.2"],
            Enumerable.Range(0, 2).Select(i => $"{growth[2].value[i]} {growth[3].value[i]} {growth[4].value[i]}")
        );
    }

    /// <summary>
    /// Each skill has one flaw and is sound otherwise, as Single demands. Skill b, for example,
    /// promises the player 160% in skillupgrade, but its row has no damage and never uses #1, so
    /// the fault points at initialValue.
    /// </summary>
    [Theory]
    [InlineData("a|rage|nearest|here|sector 120 0 4|1|||", "job1_a|", "shape: only sectors of 90 and 180")]
    [InlineData("a|rage|none|none||1|||", "job1_a|", "scope: is none")]
    [InlineData("a|rage|nearest|one|||||", "job1_a|", "damage: is empty, and nothing is inflicted")]
    [InlineData("b|rage|nearest|one|||||stun 100% 1s", "job1_b|", "initialValue: is promised to the player")]
    [InlineData("a|rage|nearest|one||1|||", "job1_a|fx_glow_fire", "shootFxFullName: loops")]
    [InlineData("a|begin|none|all||1|||", "job200_a|fx_flash", "shootFxFullName: would not be seen")]
    [InlineData("huangyueying2|time|none|none||||me summon 0.3s 20s|", "job1_a|", "give: must come once")]
    [InlineData("a|rage|nearest|area||1|||stun 100% 1s @1", "job1_a|", "colliderFullName: must name an effect with windows")]
    [InlineData("a|rage|nearest|pierce||1|0.4 9 0.6 9||stun 100% 1s @1", "job1_b|", "inflict: would never come")]
    [InlineData("a|rage|nearest|pierce||1|0.4 9||stun 100% 1s", "job1_b|", "inflict: must name its stage")]
    [InlineData("a|rage|nearest|one||1||me incAtk 2o% 4s|", "job1_a|", "give: \"2o\" is no number like 20%")]
    [InlineData("a|rage|nearest|one||1|||stun 100% 4x", "job1_a|", "inflict: \"4x\" is no number like 4s, #2 or always")]
    [InlineData("a|rage|nearest|one||1|||stun 100% 1,5s", "job1_a|", "inflict: \"1,5\" is no number")]
    public void A_skill_that_would_go_wrong_in_a_fight_is_refused(string skill, string look, string fault)
    {
        WriteSmallContent();
        Write("effects/fx_glow.xml", "<effect><particles loops=\"yes\"/></effect>");
        Write("effects/fx_flash.xml", "<effect><particles burst=\"1\"/></effect>");
        Write("tables/srv_skill.tsv", "skill|trigger|aim|scope|shape|damage|stages|give|inflict", skill);
        Write("tables/skill.tsv", "id|iconFullName", "b|ui_skill_b");
        Write("tables/skillupgrade.tsv", "id|wujiangskill|effect|effect@en|initialValue|initialUpgrade", "b_1|b|{0}|{0}|160%|2");
        Write("tables/skill_res.tsv", "id|shootFxFullName", "skill_" + look);
        Assert.Contains(fault, Assert.Single(Compile().Faults.All).ToString());
    }

    [Theory]
    [InlineData("tables/horse.tsv", "horse_blue|many|蓝|Blue", "tables/horse.tsv:5 color: \"many\" is no whole number")]
    [InlineData("tables/horse.tsv", "horse_blue||蓝|Blue", "tables/horse.tsv:5 color: is empty")]
    [InlineData(
        "tables/horse.tsv",
        "horse_chitu|2|蓝|Blue",
        "tables/horse.tsv:5 horseName: \"horse_chitu\" stands already in tables/horse.tsv:3"
    )]
    [InlineData("tables/horse.tsv", "horse_blue|2|蓝|", "tables/horse.tsv:5 desc: has no English text")]
    [InlineData(
        "tables/horse.tsv",
        "horse_blue|2|蓝 {0}|Blue {1}",
        "tables/horse.tsv:5 desc: the places for values differ: \"{0}\" in Chinese, \"{1}\" in English"
    )]
    [InlineData("tables/horse.tsv", "horse_blue|2|蓝|Blue|more", "tables/horse.tsv:5: 5 cells, but line 1 names 4 columns")]
    [InlineData("tables/actor.tsv", "wujiang_a|job9|a|甲|A|3", "tables/actor.tsv:4 job: no row \"job9\" in table job")]
    [InlineData(
        "tables/actor.tsv",
        "wujiang_a|job1|a|甲|Lü Bu|3",
        "tables/actor.tsv:4 title: \"Lü Bu\" is also the title of wujiang_lvbu"
    )]
    [InlineData("tables/book.tsv", "{generl}_2|{general}|100%|", "tables/book.tsv:4 id: {generl}_2 is no general")]
    [InlineData(
        "tables/book.tsv",
        "x{name}|{general}|{weapon}|",
        "people/lvbu/lvbu.tsv:1 weapon: is missing: tables/book.tsv:4 asks for it"
    )]
    [InlineData("people/lvbu/lvbu.tsv", "wepon|halberd", "people/lvbu/lvbu.tsv:6 wepon: no table asks for this word")]
    [InlineData("people/lvbu/lvbu.tsv", "[horse]", "people/lvbu/lvbu.tsv:6: no file of a table horse has the line [generals]")]
    [InlineData(
        "people/a/a.tsv",
        "word|zh-hans|en\nnumber|9",
        "people/zhaoyun/zhaoyun.tsv:2 number: 9 is also in people/a/a.tsv: 22 is free"
    )]
    [InlineData("people/a/a.tsv", "word|zh-hans|en\nstars|9", "people/a/a.tsv:2 initialstar: 9 lies outside 1 to 5")]
    [InlineData("people/a/a.tsv", "word|zh-hans|en", "people/a/a.tsv:1: no figure is called \"a\": he would have no body")]
    [InlineData("texts.tsv", "sure|确定|", "texts.tsv:3 en: is empty: players would read the key")]
    [InlineData(
        "texts.tsv",
        "a=b|确定|Yes",
        "texts.tsv:3 key: \"a=b\" cannot be a key: the language file drops empty ones, comments (//) and whatever follows \"=\""
    )]
    [InlineData("texts.tsv", "hint|每日#fights次|#fights a day", "texts.tsv:3 hint: no row \"fights\" in table srv_rule")]
    [InlineData("sounds/sound_tick.txt", "voice wood\n1 2", "sounds/sound_tick.txt:3 1 2: this bar has 2 steps instead of 8")]
    [InlineData(
        "sounds/sound_tick.txt",
        "phrase A A\nvoice wood\nA",
        "sounds/sound_tick.txt:4 A: this bar has 1 steps instead of 8"
    )]
    [InlineData(
        "sounds/sound_tick.txt",
        "enter 0 1\nvoice wood\n1 2 3 5 6 5 3 2",
        "sounds/sound_tick.txt:2 enter 1: the piece has no such bar"
    )]
    [InlineData(
        "levels/spec9.json",
        """{ "map": "julu", "roadLength": 9, "roadBehind": 1, "mode": "PVE", "spec": 9, "seed": 1, "player": { "level": 1, "groups": [] }, "enemy": { "level": 1, "groups": [{ "x": 0, "y": 0, "rows": ["melee xiaobing_x"] }] } }""",
        "levels/spec9.json:1 xiaobing_x: no row \"xiaobing_x\" in table srv_unit"
    )]
    [InlineData(
        "levels/spec9.json",
        """{ "map": "julu", "roadLength": 9, "roadBehind": 1, "mode": "PVE", "spec": 9, "seed": 1, "player": { "level": 1, "groups": [] }, "enemy": { "level": 1, "groups": [{ "x": 0, "y": 0, "mode": "atack", "rows": [] }] } }""",
        "levels/spec9.json:1 atack: is none of attack, hold, alarm, lane"
    )]
    [InlineData(
        "tables/srv_hours.tsv",
        "id|feature|from|to\n1|worldboss|12:05|23.55",
        "tables/srv_hours.tsv:2 to: \"23.55\" is no time like 00:05"
    )]
    public void A_fault_is_told_with_its_place_and_nothing_is_written(string file, string line, string expected)
    {
        WriteSmallContent();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(Source, file))!);
        File.AppendAllText(Path.Combine(Source, file), line.Replace('|', '\t') + "\n");
        // One mistake may bring further faults with it, so the expected one has only to be among
        // them, but word for word.
        Assert.Contains(expected, Compile().Faults.All.Select(f => f.ToString()));
        // The output folder is not even created when there is a fault.
        Assert.False(Directory.Exists(Target));
    }

    [Fact]
    public void Areas_add_rows_and_columns_and_may_not_say_anything_twice()
    {
        WriteSmallContent();
        Write("features/arena/schema.tsv", "table|column|type|rule|meaning", "horse|fame|int||");
        Write("features/arena/tables/horse.tsv", "horseName|color|fame", "horse_prize|4|90");
        Write("styles.xml", """<styles><color name="sand" value="ffeecc"/></styles>""");
        Assert.NoFaults(Compile().Faults.All);
        Assert.Equal("90", Cell(Load(Target), "horse", "horse_prize", "fame", "en"));
        Assert.Equal("5", Cell(Load(Target), "horse", "horse_chitu", "color", "en"));

        // The arena's additions have just compiled without a fault, so the three faults below come
        // from the legion alone. Its row, text and colour each repeat a key from another area, and
        // each fault names both places.
        Write("features/legion/tables/horse.tsv", "horseName|color", "horse_prize|1");
        Write("features/legion/texts.tsv", "key|zh-hans|en", "default|门客|Retainer");
        Write("features/legion/legion.styles.xml", """<styles><color name="sand" value="000000"/></styles>""");
        Assert.Equal(
            [
                "features/legion/legion.styles.xml:1 name: color \"sand\" stands already in styles.xml:1",
                "features/legion/tables/horse.tsv:2 horseName: \"horse_prize\" stands already in features/arena/tables/horse.tsv:2",
                "features/legion/texts.tsv:2 key: \"default\" stands already in texts.tsv:2",
            ],
            Compile().Faults.All.Select(fault => fault.ToString())
        );
    }

    [Fact]
    public void Generals_bring_words_and_rows_of_their_own_and_keep_their_order()
    {
        WriteSmallContent();
        string[] rows = ["[horse]", "horseName|color|desc|desc@en", "{name}_white|3|白马|White horse"];
        // A section in a general's own file adds rows to the table in brackets, under a header of
        // its own. This replaces the file that WriteSmallContent wrote.
        WriteGeneral("zhaoyun", ["number|9", "title|赵云|Zhao Yun", "job|job80", "color|4", .. rows]);
        // Templates run by the generals' numbers, 9 before 21, and not by name. Their own rows
        // enter where [generals] stands, so zhaoyun_white follows both. {job1} makes a row for the
        // general with that job, Lü Bu. He has no word color, so {color=2} gives 2, and the nested
        // default takes his stars, 5.
        Write(
            "tables/horse.tsv",
            "horseName|color|desc|desc@en",
            "horse_{name}|{color=2}|{title}|{title}",
            "[generals]",
            "{job1}|{color={stars}}|100%|"
        );
        Assert.NoFaults(Compile().Faults.All);
        var root = Load(Target);
        var horse = root.files[root.fileNames.IndexOf("horse")].items;
        Assert.Equal(["horse_zhaoyun", "horse_lvbu", "zhaoyun_white", "wujiang_lvbu"], horse[0].value);
        Assert.Equal(["4", "2", "3", "5"], horse.Single(column => column.key == "color").value);
        Assert.Equal("White horse", Cell(root, "horse", "zhaoyun_white", "desc", "en"));
    }

    [Fact]
    public void The_same_source_gives_the_same_bytes()
    {
        WriteSmallContent();
        // A second target is needed, since a repeated run into the first one would find nothing
        // changed and write nothing.
        string second = Path.Combine(_directory, "second");
        Compile();
        new Compilation(Source, second).Run();
        string[] files =
        [
            .. Directory.GetFiles(Target, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(Target, f)),
        ];
        // Makes sure that the comparison includes a generated sound and not just tables and texts.
        Assert.Contains(files, f => f.EndsWith("sound_tick.wav"));
        Assert.All(
            files,
            f => Assert.Equal(File.ReadAllBytes(Path.Combine(Target, f)), File.ReadAllBytes(Path.Combine(second, f)))
        );
    }

    [Fact]
    public void Only_a_change_compiles_again_and_a_fault_leaves_the_old_files()
    {
        WriteSmallContent();
        Assert.True(new Compilation(Source, Target).Run());
        // Run tells whether it compiled: false means that the source has not changed since the
        // last output.
        Assert.False(new Compilation(Source, Target).Run());
        byte[] before = File.ReadAllBytes(Path.Combine(Target, "LocalResource.bundle/ResTable/resRoot.res"));

        File.AppendAllText(Path.Combine(Source, "tables/horse.tsv"), "horse_blue\tx\t\t\n");
        Assert.Single(Compile().Faults.All);
        Assert.Equal(before, File.ReadAllBytes(Path.Combine(Target, "LocalResource.bundle/ResTable/resRoot.res")));
        // Nothing but source and output may remain, so a failed run leaves no working folder
        // beside them.
        Assert.Equal(["content", "out"], Directory.GetDirectories(_directory).Select(Path.GetFileName).Order());
    }

    /// <summary>
    /// One word of a real general is changed in memory after reading, and just the game's checks
    /// are run. The cell belongs to the table actor, but the fault has to name the general's own
    /// file, where a writer would correct it.
    /// </summary>
    [Theory]
    [InlineData("sunshangxiang", "job", "job80", "job80 (pole) has the movements of those who fight hand to hand")]
    [InlineData("zhouyu", "job", "job28", "job28 (bow) has the movements of those who shoot arrows")]
    [InlineData("zhaoyun", "quality", "神将", "is \"神将\", but the other generals with 3 stars have \"名将\"")]
    [InlineData("zhaoyun", "actorType", "3", "is \"3\", but the other generals with role blade have \"2\"")]
    public void A_general_whose_words_contradict_each_other_is_named(string general, string column, string value, string fault)
    {
        var faults = new Faults();
        var content = Content.Read(Repository.Content, faults);
        var actor = content["actor"];
        int at = actor.ColumnNames.IndexOf(column);
        var cells = actor.Find($"wujiang_{general}")!.Cells;
        cells[at] = cells[at] with { Zh = value };
        new GameChecks(content, faults).Run();
        var found = Assert.Single(faults.All, found => found.Message.StartsWith(fault));
        Assert.Equal(($"people/{general}/{general}.tsv", column), (found.File, found.Column));
    }

    /// <summary>A table without a file is legal, so nothing else would miss one.</summary>
    [Fact]
    public void Every_table_has_rows_but_those_that_the_game_can_do_without()
    {
        var root = Load(GameData.Installed);
        // The key column is enough to tell: a table without keys has no rows. The list is exact,
        // so a table that gains its first rows has to be taken out of it.
        Assert.Equal(["actor_res", "pve_daguanjiangli"], root.fileNames.Where((_, i) => root.files[i].items[0].value.Count == 0));
    }

    [Fact]
    public void Every_sound_of_the_real_content_can_be_heard()
    {
        string[] sounds = Directory.GetFiles(Path.Combine(GameData.Installed, "Resources/sounds"), "*.wav");
        Assert.NotEmpty(sounds);
        Assert.All(sounds, CheckSound);
        Assert.True(sounds.Sum(s => new FileInfo(s).Length) < 80_000_000, "the sounds take more room than the game can spare");
    }

    /// <summary>Whatever is heard over it, music never clashes.</summary>
    [Fact]
    public void All_sounds_keep_to_the_same_five_notes()
    {
        // Semitones above A: A, C, D, F and G, in any octave.
        int[] scale = [0, 3, 5, 8, 10];
        string[] files = [.. Directory.GetFiles(Repository.Content, "*.txt", SearchOption.AllDirectories).Where(IsSound)];
        // A search that finds too few files would let the next check pass without proving
        // anything.
        Assert.True(files.Length > 90);
        Assert.DoesNotContain(files, file => Notes(file).Except(scale).Any());

        static bool IsSound(string file) =>
            Path.GetFileName(file).StartsWith("sound_") || Path.GetFileName(file).StartsWith("music_");

        // From A upwards.
        static IEnumerable<int> Notes(string file) =>
            new ScoreReader(file, new())
                .Read(file)
                .Tones.Where(t => Instruments.IsTuned(t.Instrument))
                .Select(t => (int)Math.Round(12 * Math.Log2(t.Hertz / 440) + 120) % 12);
    }

    /// <summary>Loud enough, nowhere cut off, and without a click where music begins again.</summary>
    private static void CheckSound(string path)
    {
        string name = Path.GetFileNameWithoutExtension(path);
        byte[] file = File.ReadAllBytes(path);
        // Reads the plain WAV header: channels at byte 22, the length of the data at 40 and the
        // samples from 44 on. They have 16 bits, and those of several channels take turns.
        int channels = file[22];
        var samples = System
            .Runtime.InteropServices.MemoryMarshal.Cast<byte, short>(file.AsSpan(44, BitConverter.ToInt32(file, 40)))
            .ToArray();
        // The cast comes first because Math.Abs throws for the lowest short. 32767 is the highest
        // sample, so a peak below 32000 has not been cut off.
        int peak = samples.Max(s => Math.Abs((int)s));
        Assert.True(peak is > 3000 and < 32000, $"{name} peaks at {peak}");
        Assert.True(Math.Abs(samples.Average(s => (double)s)) < 50, $"{name} is not centred");
        // Steps between neighbours of the same channel, sorted by size, show how rough the sound
        // is anyway.
        int[] steps =
        [
            .. Enumerable
                .Range(channels, samples.Length - channels)
                .Select(i => Math.Abs(samples[i] - samples[i - channels]))
                .Order(),
        ];
        // The step from the last sample back to the first must not stand out: it may be as large
        // as the one at 99.5 percent of the sorted steps, number 995 of 1000, plus 30 so that very
        // smooth sounds are not refused for a trifle.
        for (int c = 0; c < channels; c++)
            Assert.True(
                Math.Abs(samples[c] - samples[samples.Length - channels + c]) <= steps[(int)(steps.Length * 0.995)] + 30,
                $"{name} clicks where it ends and begins"
            );
    }
}
