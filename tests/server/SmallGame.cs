/*
 * Builds the content of a tiny game from lines of text, for servers in tests to run on. Root turns
 * the lines into tables, column by column, then fills the gaps in two steps: rules that the lines
 * do not set come from the real game's files, and tables and columns that they do not mention are
 * added empty. For joins these tables with a few fighters under given words, and Data is the one
 * instance that tests share. What a test works out by hand must therefore stand in the lines
 * themselves, or it moves with the real game.
 */
using Banners.Compiler.Tables;
using Banners.Compiler.Units;
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

/// <summary>A game of three generals and two chapters whose numbers never change, for every rule that a test works out by hand.</summary>
public static class SmallGame
{
    /// <summary>
    /// A line with a colon and a space opens a table: its name, then its columns. The lines below
    /// it are rows until the next such line, with cells parted by single spaces and "-" for an
    /// empty cell, so a cell can hold no space. "PVE_01_02 second - -" thus has an id, a title and
    /// two empty cells. A table may have no rows, as srv_book. Tests count on these values: the
    /// rows of guide_1 and guide_2 decide which guide steps get stored. The list must also stay
    /// above Data, since static members are initialised from top to bottom.
    /// </summary>
    private static readonly string[] Tables =
    [
        "actor: name country initialstar posType tradecount soulRescruit",
        "wujiang_guanyu 1 3 0 8 20",
        "wujiang_xiaoqiao 2 2 1 5 10",
        "wujiang_lvbu 3 5 0 30 100",
        "xiaobing_dao 3 - 0 - -",
        "wujiangskill: wujiang activeskill autoskill1 autoskill2",
        "wujiang_guanyu guanyu0 guanyu1 guanyu2",
        "guide: index skip skipServer",
        "1 0 0",
        "2 1 1",
        "guide_1: step windowName",
        "1 main",
        "2 main",
        "guide_2: step windowName",
        "1 main",
        "pve_xiaoguan: id title reward1 reward1Count",
        "PVE_01_01 first wujiang_xiaoqiao 1",
        "PVE_01_02 second - -",
        "WiseSkill: id name",
        "wise1 storm",
        "wise2 calm",
        "wujiangkill: level needCount",
        "1 50",
        "srv_killtoken: id item exp",
        "srv_destiny: id name",
        "srv_book: book step",
        "srv_grade: grade start end",
        "dirtyWords: index",
        "srv_chatter: id channel text",
        "srv_phrase: key text",
        "srv_carnival: event type",
        "srv_goal: id day",
        "srv_drive: drive drops",
        "srv_rule: name value",
        "famousStars 6",
        "friendCap 30",
        "stateTopLevel 10",
        "destinyLevels 7",
        "killRankLife 0",
        "killRankAttack 0",
        "killRankDefense 0",
        "staminaStep 360",
        "fullFavour 300",
        "bondStarPercent 0.1",
        "giftsBeforeOath 10",
        "silverDrawPrice 10000",
        "silverDrawTenPrice 90000",
        "silverDrawsFree 5",
        "silverDrawSeconds 600",
        "goldDrawPrice 100",
        "goldDrawTenPrice 900",
        "goldDrawSeconds 72000",
        "rewardGeneralPeriod 14",
        "rewardGeneralDays 5",
        "rewardGeneralSouls 10",
        "gearPrice 5",
        "gearBreakPercent 5",
        "skillPrice 40",
        "lampSouls 5",
        "lastAwakening 4",
        "breaksPerStone 3",
        "mostSouls 100",
        "soulHuntPrice 30",
        "soulHuntTenPrice 270",
        "huntsToSureSoul 10",
        "secondSkillBreak 1",
        "thirdSkillBreak 3",
        "vipPointsADay 0",
        "maxSkillPoints 10",
        "skillPointStep 600",
        "skillPointPrice 20",
        "renamePrice 100",
        "soulPrice 10",
        "soulChance 0",
        "staminaPrice 30",
        "staminaBought 60",
        "wiseSkillExpStep 5",
        "wiseShardExp 20",
        "horseExpStep 20",
        "horseTalentLevel 10",
        "horseHuntPrice 40",
        "horseHuntTenPrice 360",
        "horseHuntFineEvery 10",
        "silverPrice 10",
        "silverBought 1000",
        "srv_role: role life attack magic phyDefense magDefense hit dodge crit interval",
        "blade 1 1 0 1 1 110 0 0 2",
        "srv_unit: unit role life attack",
        "wujiang_guanyu blade - -",
        "wujiang_xiaoqiao blade - -",
        "wujiang_lvbu blade 2 -",
        "xiaobing_dao blade 0.25 0.3",
        "srv_level: level playerExp generalExp maxPower gold silver power might par lead",
        "1 100 50 60 0 0 0 1 4000 2",
        "2 200 100 61 10 1000 5 1 4000 2",
        "3 300 200 62 10 2000 5 1 4000 2",
        "4 400 400 63 10 3000 5 1 4000 2",
        "srv_start: item count",
        "wujiang_guanyu 1",
        "money_silver 5000",
        "money_gold 120",
        "box_first 3",
        "box_draw 1",
        "box_choice 2",
        "item_xiaohao_saodangling 2",
        "item_xiaohao_xiaolaba 5",
        "chip_horse_fast 5",
        "box_gifted 2",
        "horse_slow 2",
        "horse: horseName color",
        "horse_fast 4",
        "horse_slow 2",
        "horseTalent: id talentName",
        "15 iron",
        "25 blade",
        "35 wind",
        "11 weak",
        "item: id color",
        "forage1 1",
        .. "money_gold money_silver money_tili box_first box_draw box_choice box_gifted item_wood item_xiaohao_jingyan_1 item_xiaohao_jingyan_2 item_xiaohao_saodangling item_xiaohao_xiaolaba".Split(
            ' '
        ),
        "srv_horse: horse souls fodder aptitude",
        "horse_fast 4 forage1*9 100",
        "horse_slow 2 forage1*2 100",
        "srv_fodder: item exp",
        "forage1 20",
        "srv_horsetalent: kind raises step recommended",
        "1 life 1 1",
        "2 attack 1 1",
        "3 dodge 5 0",
        "srv_talentlock: locks gold vip",
        "srv_wiseskill: id type shard shards effort",
        "wise1 0 item_wood 10 2",
        "wise2 1 item_wood 10 2",
        "srv_wisebook: item exp",
        "srv_wiseadvance: level first firstCount second secondCount",
        "srv_gifted: item horse talents",
        "box_gifted horse_fast 5",
        "srv_unlock: feature level stage before",
        "gifted 1 0",
        "moneytree 1 0",
        "campaign 1 0",
        "bag 1 0",
        "generals 1 0",
        "training 1 0",
        "chat 1 0",
        "garden 2 0",
        "harbour 2 9",
        "PlayerLevelUpInfo: id",
        "training",
        "garden",
        "harbour",
        "srv_rewardgeneral: general",
        "wujiang_lvbu",
        "srv_gear: piece",
        "weapon",
        "arm",
        "acc",
        "srv_talent: level break",
        "1 6",
        "srv_talenttext: name",
        "asleep",
        "gains",
        "unmet",
        "fightsoul: id eatAddVal",
        "1_4 270",
        "srv_soulslot: slot level",
        "1 1",
        "2 2",
        "3 3",
        "4 4",
        "5 5",
        "srv_first: general",
        "wujiang_xiaoqiao",
        "wujiang_lvbu",
        "startAni: actorName weaponHandType weapon assistWeapon",
        "wujiang_xiaoqiao 0 equip1_12_10b -",
        "wujiang_lvbu 0 equip1_23_1 -",
        "srv_item: item type price gives choose drops rolls",
        "box_first 0 0 item_xiaohao_jingyan_1*10,money_silver*100 - - -",
        "box_choice 0 0 wujiang_lvbu*1,money_gold*50 1 - -",
        "box_draw 0 0 - - draw 10",
        "item_wood 1 30 - - - -",
        "item_xiaohao_jingyan_1 3 5 - - - -",
        "item_xiaohao_jingyan_2 3 20 - - - -",
        "srv_potion: id item exp",
        "1 item_xiaohao_jingyan_1 30",
        "2 item_xiaohao_jingyan_2 200",
        "srv_drop: id list item chance least most weight",
        "1 grove item_wood 1 2 2 -",
        "2 grove soul_wujiang_lvbu 0 1 1 -",
        "3 draw wujiang_xiaoqiao - 1 1 1",
        "4 draw item_wood - 5 5 9",
        "srv_map: scene length offset camera",
        "scene_grove 60 15 camseq_pve_atk",
        "srv_army: id wave1 wave2 wave3",
        "bandits xiaobing_dao*5 xiaobing_dao*3 -",
        "srv_stage: id needs level map army boss power exp generalExp silver attempts price drops",
        "PVE_01_01 1 1 scene_grove bandits - 6 60 40 200 2 50 grove",
        "PVE_01_02 1 2 scene_grove bandits wujiang_lvbu 6 60 40 200 10 50 grove",
        "PVE_02_01 1 3 scene_grove bandits - 6 60 40 200 10 50 grove",
        "PVE_101_01 2 9 scene_grove bandits - 12 60 40 200 3 50 grove",
        "srv_chapter: id box1 box2 box3 reward heading rewardName about bigIcon smallIcon effect",
        "1 money_gold*10 money_gold*20 money_gold*30 wujiang_lvbu*1 - - - - - -",
        "2 money_gold*10 - - - - - - - - -",
        "101 money_gold*10 - - - - - - - - -",
        "srv_vip: level gold stamina silver stage gift price",
        "0 0 1 10 1 - -",
        "1 300 2 20 1 wujiang_lvbu*1 100",
        "2 1000 3 30 2 money_silver*9 200",
        "srv_product: id item price gold first more",
        "1 pay_gold1 60 60 60 5",
        "2 pay_gold2 300 300 300 10",
        "srv_consumable: item price most",
        "item_xiaohao_saodangling 2 10",
        "srv_store: type money size refresh turns",
        "yuanbao money_gold 3 20 24",
        "shenmi item_wood 1 1 12",
        "srv_good: id store item count price weight stage",
        "1 yuanbao item_xiaohao_saodangling 2 5 - -",
        "2 yuanbao soul_wujiang_lvbu 3 10 1 -",
        "3 yuanbao money_silver 9 1 1 1",
        "4 shenmi wujiang_lvbu 1 2 1 -",
        "srv_mail: id level title content sender goods",
        "1 1 Hello a b item_wood*4",
        "2 1 News a b -",
        "3 9 Later a b item_wood*4",
        "srv_vitality: box vitality goods",
        "srv_signin: day goods vip",
        "1 money_gold*20 -",
        "2 item_wood*3 -",
        "3 money_gold*30 -",
        .. "levelgift logingift powergift loyaltytab welcomegift onlinegift timedgift pack"
            .Split(' ')
            .Select(table => $"srv_{table}: id"),
        "srv_signintotal: days goods",
        "2 wujiang_lvbu*1",
        "srv_zone: name title",
        "1 Peach",
        "2 Plum",
        "srv_guide: guide feature stage until",
        "1 campaign 0",
        "2 dancing 0",
        "srv_guidereward: step goods",
        "1_2 money_gold*5",
    ];

    /// <summary>
    /// Made once and used by every server that takes the fixture's options, so a test that changed
    /// it would change the game for the others. A test that needs other words calls For instead.
    /// For hands over two functions rather than finished data, and each call of them builds new
    /// tables and new fighters, so no two calls share a list.
    /// </summary>
    public static GameContent Data { get; } =
        For(
            new()
            {
                TablePassPhrase = "t",
                SettingsSalt = "t",
                SettingsKeys = [],
                SessionKeyPrefix = "kkkk",
                SessionIvPrefix = "iiii",
                DefaultKeyWord = "abcdefgh",
                CertificateSalt = "salt123",
                PasswordSalt = "12345",
            }
        );

    /// <summary>The same game under other words.</summary>
    /// <param name="build">The client that takes its updates.</param>
    public static GameContent For(Deployment words, string build = "") =>
        new(
            words,
            () => [Root()],
            () =>
                new()
                {
                    wdData =
                    [
                        Fighter("wujiang_guanyu"),
                        Fighter("wujiang_xiaoqiao", 12),
                        Fighter("wujiang_lvbu"),
                        Fighter("xiaobing_dao"),
                    ],
                }
        )
        {
            Build = build,
        };

    /// <summary>
    /// Names and tables lie in two lists side by side: the table of fileNames[i] is files[i].
    /// Whatever adds to one must add to the other at once, or every later lookup by IndexOf finds
    /// the wrong table.
    /// </summary>
    private static ResRoot Root()
    {
        var root = new ResRoot();
        foreach (string line in Tables)
        {
            // The pattern fits only a line that falls into exactly two parts at a colon and a
            // space. Any other line counts as a row, so a row must not contain that pair of
            // characters.
            if (line.Split(": ") is [var name, var columns])
            {
                root.fileNames.Add(name);
                // Each column starts without cells; the order of the names here decides which cell
                // of a row goes where.
                root.files.Add(new() { items = [.. columns.Split(' ').Select(c => new ResItem { key = c })] });
                continue;
            }
            string[] cells = line.Split(' ');
            // Cells go to the newest table, so a row before the first heading would fail, as would
            // one with more cells than columns. Fewer are allowed, but a column keeps its cells by
            // position and knows nothing of a gap. In item only forage1 has a color and it comes
            // first, so its "1" is at position 0 in both columns. Put after the bare names, its
            // color would still land at position 0 and belong to money_gold.
            for (int i = 0; i < cells.Length; i++)
                root.files[^1].items[i].value.Add(cells[i] == "-" ? "" : cells[i]);
        }
        // Has to wait until all lines are read: it looks srv_rule up by name and must know each
        // rule that the lines set.
        AddRealRules(root.files[root.fileNames.IndexOf("srv_rule")].items);
        AddWhatIsLeftOut(root);
        return root;
    }

    /// <summary>A number that this game does not set is that of the real one.</summary>
    private static void AddRealRules(List<ResItem> columns)
    {
        var files = Directory.EnumerateFiles(Repository.Content, "srv_rule.tsv", SearchOption.AllDirectories);
        // The first line of each file holds the column names and is skipped.
        foreach (string line in files.SelectMany(file => File.ReadLines(file).Skip(1)))
        {
            // Lines with fewer than two fields are passed over, and a rule that is already there
            // wins: staminaStep stays 360 whatever the real game says. The same check keeps a rule
            // that occurs in two files from being added twice.
            if (line.Split('\t') is not [var name, var value, ..] || columns[0].value.Contains(name))
                continue;
            // Name and value are added as a pair, which keeps both columns equally long and each
            // value beside its name.
            columns[0].value.Add(name);
            columns[1].value.Add(value);
        }
    }

    /// <summary>Every other table and column of the real game is there too, and empty.</summary>
    private static void AddWhatIsLeftOut(ResRoot root)
    {
        // Added without asking whether it is there, so the lines above must not hold a table of
        // this name. It goes in before the loop, which then finds it and does not add it again.
        root.fileNames.Add(SkillBook.Growth);
        root.files.Add(new());
        // Tables marked Many are left out, so of those only what the lines spell out exists here.
        foreach (var table in Schema.Read(Repository.Content, new()).Tables.Where(table => !table.Many))
        {
            if (!root.fileNames.Contains(table.Name))
            {
                root.fileNames.Add(table.Name);
                root.files.Add(new());
            }
            // Looked up only now, when the table is there in any case, whether from the lines or
            // just added.
            var columns = root.files[root.fileNames.IndexOf(table.Name)].items;
            // The filter is asked anew for each column, after the ones before it were added, so a
            // name that came twice would still be added once. A new column gets no cells, even in
            // a table that has rows.
            foreach (var column in table.Columns.Where(column => !columns.Exists(given => given.key == column.Name)))
                columns.Add(new() { key = column.Name });
        }
    }

    /// <summary>
    /// All fighters share weapon, height and damage, so they differ here in name and shot speed
    /// alone. The speed stays 0 unless it is given, as it is for wujiang_xiaoqiao with 12.
    /// </summary>
    private static WarriorData Fighter(string name, float shotSpeed = 0) =>
        new()
        {
            warriorName = name,
            hasRightHandWeapon = true,
            rightHandWeapon = new() { weaponName = "sword" },
            rangeSpeed1 = shotSpeed,
            height = 1.8f,
            data = new() { normalDamage = 200 },
        };
}
