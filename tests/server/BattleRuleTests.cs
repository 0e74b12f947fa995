/*
 * Checks how battles are built, ended and carried on, by calling the server's rules inside a realm
 * and comparing the numbers. Start opens a battle of kind "fight" against the target "there"; a
 * test then reads the level it returns, or moves the clock and hands a report to EndBattle. Small
 * nested features are added to the realm where a test needs bonuses or drop sources with known
 * values. The expected places, counts and stars are literals, so a changed rule shows up here as a
 * changed number.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class BattleRuleTests : RealRealm
{
    private const string Giant = "wujiang_bosszhangjiao",
        Soldier = "xiaobing_dao",
        Summoner = "wujiang_huangyueying";

    /// <summary>
    /// The 400 on Own shows in the life the client is sent. The 7 and the percentages on Added and
    /// Rated show only in the fighter's life, though the Added ones also raise the general's fight
    /// number.
    /// </summary>
    private sealed class Generous : QuietFeature, IFeature
    {
        public void Bonus(Call owner, GeneralState general, Bonus bonus)
        {
            bonus.Own.Life += 400;
            bonus.Added.LifePercent += 10;
            bonus.Added.Life += 7;
            bonus.Added.BlowPercent += 25;
            bonus.Added.SkillPercent += 50;
            bonus.Added.BlowCritPercent += 20;
            bonus.Rated.LifePercent += 15;
            bonus.Rated.CritDefense += 30;
            // Reaches the fighter multiplied by ten: 1.5 here is 15 more desWu in the test below.
            bonus.Rated.FactionAttackPercent[2] += 1.5f;
            bonus.PowerPercent += 10;
        }

        public float FightRate(Call owner) => 0.5f;
    }

    [Fact]
    public async Task Window_battle_and_ranking_have_the_same_numbers()
    {
        // Builds the side afresh on each call, so the same function gives the numbers before and
        // after the feature is added. Single also demands that the formation holds exactly one
        // general.
        WarriorData Fighter() => Ask(c => Side.Of(c, c.BattleFormation()).Fighters.Single());
        var plain = Fighter();
        int plainFight = (await State()).wuJiangs[0].fight;
        Add(new Generous());
        Do(c => c.Give(Purse.Gold, 1));
        var state = await State();
        var sent = state.wuJiangDetails.Single().detail;
        var fighter = Fighter();

        // Percentages add up, and are taken on what the client is sent.
        Assert.Equal((plain.data.life + 400, plain.data.normalDamage), (sent.life, sent.hurt));
        // The 10 and 15 percent are summed to 25 before they are applied, and the flat 7 comes
        // after them. A sent life of 1000 gives 1000 * 5 / 4 + 7 = 1257; applying one percentage
        // after the other would give 1265 and the 7.
        Assert.Equal(
            (sent.life * 5 / 4 + 7, 30, plain.data.desWu + 15),
            (fighter.data.life, fighter.data.antiCritRate, fighter.data.desWu)
        );
        Assert.Equal(plain.data.critMulti + 0.2, fighter.data.critMulti, 0.001);
        Assert.Equal(1.25, (double)fighter.data.normalDamage / sent.hurt, 0.01);
        // A skill hits for normalDamage times damFactor, and normalDamage already holds the 25
        // percent for blows. The factor may therefore grow only by 1.5 / 1.25 = 1.2, or the skill
        // would gain both bonuses.
        Assert.Equal(1.5, fighter.data.normalDamage * fighter.skill[0].damFactor / (sent.hurt * plain.skill[0].damFactor), 0.01);

        // What is rated counts once, through its rate.
        Assert.Equal(plainFight + (400 + sent.life / 10 + 7) / 10 + 950, sent.fight, 1.0);
        // PowerPercent 10 makes the 110 and FightRate 0.5 the factor 1.5, so a fight of 2000 is
        // shown as 2000 * 110 * 1.5 / 100 = 3300. The cast drops the fraction, and the ranking
        // must hold the same whole number.
        int shown = (int)(sent.fight * 110f * (state.fightRate + 1) / 100);
        Assert.Equal((0.5f, shown), (state.fightRate, (int)Ask(c => Leaderboards.ByPower(c).Of(c.Player.Id))!.Value));
    }

    /// <summary>
    /// Each row gives the break level of all equipment, the skills of grade 0 expected from it, and
    /// whether a summoned fighter joins the side. Summons appear only in the row with level 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(1, 2, false)]
    [InlineData(3, 3, true)]
    public void Skills_fight_and_summon_once_they_are_open(int breakLevel, int skills, bool summons)
    {
        var level = Ask(c =>
        {
            c.Give(Summoner, 1);
            c.Player.General(Summoner)!.Equipment.ForEach(piece => piece.BreakLevel = breakLevel);
            // Only this one of the two wise skills in the team is owned. The other is asked for as
            // well, and Single below shows that it does not get into the level.
            c.Player.WiseSkills["junshi_huogong"] = new() { Level = 5 };
            var own = Side.Of(c, c.RequireTeam([Summoner], ["junshi_huogong", "junshi_leigu"]));
            return Levels.Build(c, BattleMode.Campaign, c.Rules.Map("scene_julu"), own, Side.Army(c, 1, [new Goods(Soldier, 1)]));
        });
        Assert.Equal(skills, level.playerWarrior[0].skill.Count(skill => skill.grade == 0));
        Assert.Equal(summons, level.playerWarrior.Exists(fighter => fighter.warriorName.StartsWith("zhaohuan_")));
        Assert.Equal("huogong", level.playerWiseSkill.skill.Single().name);
        Assert.True(level.playerWiseSkill.data.magicDamage > 0);
    }

    /// <summary>
    /// The army is written as groups parted by "/", with commas between the kinds of one group and
    /// "*" before a count. The empty name between the two generals is a free slot, so the own side
    /// has two fighters in every battle started here.
    /// </summary>
    private LevelInfo Start(BattleMode mode, string army, string map = "scene_julu") =>
        Ask(c =>
        {
            c.Give(ZhangFei, 1);
            var own = Side.Of(c, c.RequireTeam([ZhaoYun, "", ZhangFei], []));
            return c.StartBattle(
                new("fight", "there", mode, c.Rules.Map(map), own, Side.Army(c, 10, army.Split('/').Select(Goods.Parse)))
            );
        });

    /// <summary>Each group as its place, its kind, how many enter at once and how many it has.</summary>
    private static string Groups(List<FlockData> groups) =>
        string.Join(
            " | ",
            groups.Select(group => $"{group.posY} t{group.typeId} {group.createCnt}/{group.warriorId.Count(id => id >= 0)}")
        );

    /// <summary>
    /// "16 t3 12/300" reads as place 16, kind 3, twelve at once out of three hundred. Biography
    /// joins its two groups into one of 6 + 1 = 7, while Campaign keeps them apart. Defence adds a
    /// group of one to the own side, and Siege a fourth enemy group of one behind the three it was
    /// given.
    /// </summary>
    [Theory]
    [InlineData(BattleMode.Campaign, "xiaobing_dao*5/xiaobing_gong*2", "0 t2 2/2", "16 t2 5/5 | 30 t2 2/2")]
    [InlineData(BattleMode.Arena, "wujiang_lvbu,wujiang_guojia", "-6 t2 2/2", "6 t2 2/2")]
    [InlineData(BattleMode.Biography, "xiaobing_dao*6/wujiang_lvbu", "-6 t2 2/2", "6 t2 7/7")]
    [InlineData(BattleMode.EndlessRoad, "xiaobing_dao*200,xiaobing_gong*100", "0 t2 2/2", "16 t3 12/300")]
    [InlineData(BattleMode.WorldBoss, Giant, "-10 t2 2/2", "2 t2 1/1")]
    [InlineData(BattleMode.LimitedBoss, Giant, "-10 t2 2/2", "2 t2 1/1")]
    [InlineData(BattleMode.Defence, "xiaobing_dao*3/xiaobing_dao*4", "0 t2 2/2 | -8 t2 1/1", "20 t2 3/3 | 20 t2 4/4")]
    [InlineData(
        BattleMode.Siege,
        "xiaobing_dao*3/xiaobing_dao*4/xiaobing_dao",
        "0 t2 2/2",
        "14 t2 3/3 | 24 t2 4/4 | 34 t2 1/1 | 40 t2 1/1"
    )]
    public void Each_mode_stands_its_sides_up(BattleMode mode, string army, string own, string enemy)
    {
        var level = Start(
            mode,
            army,
            mode switch
            {
                BattleMode.Defence => "scene_julu_defence",
                BattleMode.Siege => "scene_julu_siege",
                _ => "scene_julu",
            }
        );
        Assert.Equal((own, enemy), (Groups(level.playerFlockData), Groups(level.enemyFlockData)));
        Assert.Equal(mode is BattleMode.Campaign or BattleMode.Siege, level.map.camTheme != "");
        Assert.Equal(mode == BattleMode.EndlessRoad, level.map.roadLength == 0);
        // TrueForAll is also true for an empty list, so in the other modes this demands at least
        // one enemy without the bit.
        Assert.Equal(mode == BattleMode.Defence, level.enemyWarrior.TrueForAll(fighter => (fighter.flag & 4) != 0));
        Assert.Equal(mode == BattleMode.Siege, level.enemyWarrior.Exists(fighter => fighter.flag == 0x1a));
    }

    /// <summary>
    /// Every row passes true, so a zero comes from the other figures. No survivors cost a campaign
    /// its stars but leave a defence one. Hurt of 500 is accepted against the boss, while -1 and
    /// int.MaxValue are not; lost life that is negative or far too high likewise brings zero. The
    /// 91 and 92 seconds are both below the 95 that the test lets pass, so elapsed time alone does
    /// not part them.
    /// </summary>
    public static TheoryData<BattleMode, BattleReport, int> Reports =>
        new()
        {
            {
                BattleMode.Campaign,
                new(true) { Seconds = 91, Survivors = 1 },
                2
            },
            {
                BattleMode.Campaign,
                new(true) { Seconds = 92 },
                0
            },
            {
                BattleMode.Campaign,
                new(true) { Survivors = 0 },
                0
            },
            {
                BattleMode.Defence,
                new(true) { Survivors = 0 },
                1
            },
            {
                BattleMode.WorldBoss,
                new(true) { Hurt = 500 },
                3
            },
            {
                BattleMode.WorldBoss,
                new(true) { Hurt = int.MaxValue },
                0
            },
            {
                BattleMode.WorldBoss,
                new(true) { Hurt = -1 },
                0
            },
            {
                BattleMode.Gates,
                new(true) { Own = [new() { Name = ZhaoYun, LifeLost = -1 }] },
                0
            },
            {
                BattleMode.Gates,
                new(true) { Own = [new() { Name = ZhaoYun, LifeLost = 1_000_000 }] },
                0
            },
            {
                BattleMode.Gates,
                new(true) { Enemy = [new() { Name = Giant, LifeLost = int.MaxValue }] },
                0
            },
        };

    [Theory, MemberData(nameof(Reports))]
    public void An_end_is_held_against_its_start(BattleMode mode, BattleReport report, int stars)
    {
        Start(mode, Giant, "scene_julu_defence");
        Clock.Now += TimeSpan.FromSeconds(95);
        var outcome = Ask(c => c.EndBattle("fight", report))!;
        // A report that earns no stars must not leave its damage behind either, so Hurt is
        // expected as 0 there and as reported otherwise.
        Assert.Equal((stars, stars == 0 ? 0 : report.Hurt), (outcome.Stars, outcome.Hurt));
        // The first end uses the battle up. Sending the same report again gives null, so nothing
        // can be earned twice.
        Assert.Null(Ask(c => c.EndBattle("fight", report)));
    }

    /// <summary>
    /// The battle was started as "fight" against "there", so one row has the wrong kind and the
    /// other the wrong target. A report without a target is accepted elsewhere in these tests when
    /// the kind fits.
    /// </summary>
    [Theory]
    [InlineData("other", null)]
    [InlineData("fight", "elsewhere")]
    public void The_end_of_another_battle_counts_for_nothing(string kind, string? target)
    {
        Start(BattleMode.Arena, "wujiang_lvbu");
        Assert.Null(Ask(c => c.EndBattle(kind, new(true) { Target = target })));
    }

    [Fact]
    public void A_run_keeps_the_dead_the_wounds_and_the_rage()
    {
        Start(BattleMode.Gates, "wujiang_lvbu,wujiang_guojia");
        var report = new BattleReport(false)
        {
            Own =
            [
                new() { Name = ZhaoYun, Dead = true },
                new()
                {
                    Name = ZhangFei,
                    LifeLost = 100,
                    Rage = -5,
                },
            ],
            Enemy =
            [
                new() { Name = "wujiang_guojia", Dead = true },
                new() { Name = "zhaohuan_zuoci1_huashen", LifeLost = 9 },
                new()
                {
                    Name = "wujiang_lvbu",
                    LifeLost = 300,
                    Rage = 70,
                },
            ],
        };
        // EndBattle checks the report against the started battle first, and only its outcome is
        // recorded in the run.
        Do(c => Run.Of(c, "gates").Record(c.EndBattle("fight", report)!));
        PassDays(1);
        Do(c =>
        {
            var run = Run.Of(c, "gates");
            // The dead general is still in the saved team, while the empty slot has gone. Leaving
            // out the dead is the work of Carry, not of the team.
            Assert.Equal([ZhaoYun, ZhangFei], c.SavedTeam("fight").Generals);
            Assert.Equal((false, false, true), (run.CanFight(c, c.SavedTeam("fight"), 1), run.IsOver(c, 1), run.IsOver(c, 2)));
            // Both sides are built anew at full life, and Carry then applies what the run
            // remembers. The army must be the same as at the start, because the run finds its
            // fighters by name.
            Side[] sides =
            [
                Side.Of(c, c.SavedTeam("fight")).Carry(run.Own),
                Side.Army(c, 10, Goods.Parse("wujiang_lvbu,wujiang_guojia")).Carry(run.Enemy),
            ];
            // The dead are missing on both sides, and the summoned fighter in the report adds
            // nobody. Wounds come back as total life less life, and a reported rage of -5 has
            // become 0.
            Assert.Equal(
                [(ZhangFei, 100, 0), ("wujiang_lvbu", 300, 70)],
                sides.SelectMany(side => side.Fighters).Select(f => (f.warriorName, f.data.totalLife - f.data.life, f.lq))
            );
        });
    }

    /// <summary>
    /// The third source offers another item and must be left out of the guide; the first two offer
    /// the one asked for.
    /// </summary>
    private sealed class Hunt : QuietFeature, IFeature
    {
        public IEnumerable<DropSource> Sources(Call c, string item) =>
            [
                new(VelkDropSourceType.JJCExchange, VelkGuanQiaStatus.Unlocked, [item]),
                new(VelkDropSourceType.HuntHorse, VelkGuanQiaStatus.Unlocked, [item]),
                new(VelkDropSourceType.huntSoul, VelkGuanQiaStatus.Unlocked, ["something else"]),
            ];
    }

    [Fact]
    public async Task The_drop_guide_names_the_best_sweep_first_and_few_locked_places()
    {
        Add(new Hunt());
        string item = Ask(c =>
        {
            // Three stars on the first two stages make them the ones that can be swept, and leave
            // the third as the next to play.
            foreach (var stage in c.Rules.Stages.Normal.Take(2))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            return c.DropsOf(c.Rules.Stages.Normal[0])[0];
        });
        var guide = (await Client.Send<VelkDropGuideReq, VelkDropGuideResp>("DropGuide", new() { itemName = item }))!;
        // Of the two cleared stages the later comes first, then stage 3, then the feature's two
        // sources, whose id2 is empty. Stages 4 to 6 close the list, so only a few of the places
        // still out of reach are named.
        Assert.Equal(
            ["1:2", "1:1", "1:3", "9:", "5:", "1:4", "1:5", "1:6"],
            guide.dropSourceItems.Select(row => $"{row.dropSource!.type}:{row.dropSource.id2}")
        );
    }
}
