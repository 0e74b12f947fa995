/*
 * Sends growth requests to a real realm and checks what they change in the player's saved state,
 * power and battle record. Begin builds a rich, half-grown player, Request turns a name and two
 * numbers into the message for that name, and Send delivers it and drops the reply. The tests then
 * read the realm through Ask, often as the encoded snapshots of Saved and Strength, so a refusal
 * shows as an unchanged state. Apart from the one on experience, the tests call Begin first, and
 * their numbers rest on its levels.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Generals;

/// <summary>Stars, gear, skills, talent, inheritance, forge and fight souls, by real requests.</summary>
public sealed class GrowthRuleTests : RealRealm
{
    /// <summary>
    /// The constants below depend on the order of the souls here. Id 3 is the first of the two
    /// fightsoul_2_1 and id 5 is fightsoul_6_2, so a soul put in between would shift the ids after
    /// it.
    /// </summary>
    private const string Plenty =
        "wujiang_zhaoyun*1, wujiang_zhangfei*1, soul_wujiang_zhaoyun*500, money_silver*9000000, money_gold*90000, inherite_stone*9, "
        + "item_cailiao_tie3*99, item_cailiao_jia3*99, item_cailiao_yu3*99, item_cailiao_lingshi2*99, skill_zhaoyun1_0*9, "
        + "item_cuilian_1*99, item_cuilian_3*99, item_duanzao_1*99, item_duanzao_2*99, "
        + "fightsoul_1_3*1, fightsoul_2_3*1, fightsoul_2_1*2, fightsoul_6_2*9";

    /// <summary>The ids of those souls, in that order.</summary>
    private const int Tiger = 1,
        Dragon = 2,
        LesserDragon = 3,
        Essences = 5;

    /// <summary>
    /// The requests in the tests quote these values back: star 3, gear level 30 and break level 6
    /// are what the first valid request for each has to name. Change one here and the matching
    /// requests no longer fit.
    /// </summary>
    private void Begin() =>
        Do(c =>
        {
            c.Player.Level = 50;
            foreach (var stage in c.Rules.Stages.Chapter(1)!.Stages.Concat(c.Rules.Stages.Chapter(2)!.Stages))
                c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
            c.Give(Goods.Parse(Plenty));
            var hero = c.Owned(ZhaoYun);
            hero.Level = 40;
            hero.Star = 3;
            hero.Equipment.ForEach(piece => piece.Level = 30);
            hero.Equipment.ForEach(piece => piece.BreakLevel = 6);
            // The second skill now needs a breakthrough before another level. SkillBreakup with
            // type 2 therefore works and SkillLevelup with type 2 and level 20 is refused, while
            // for the first skill, type 1, it is the other way round. Types count from 1, but this
            // list from 0.
            hero.Skills[1].Level = 20;
        });

    /// <summary>
    /// The meaning of a and b depends on the name: Quenching with 3 and 3 offers three pieces of
    /// item_cuilian_3, while LevelupEquip with 2 and 30 names gear type 2 at its present level 30.
    /// EatFightSoul sends a single id when b is 0. A name without a case of its own gets a message
    /// that carries just the general.
    /// </summary>
    private static object Request(string name, string who = ZhaoYun, int a = 0, int b = 0) =>
        name switch
        {
            "WuJiangBreakup" or "WuJiangAwakeup" or "wuJiangActive" => new VelkWuJiangBreakupReq { name = who, star = a },
            "LevelupEquip" or "AutoLevelupEquip" or "LevelUpAllEquip" or "AutoLevelupAllEquip" => new VelkVelkEquipLevelupReq
            {
                owner = who,
                equipType = a,
                level = b,
            },
            "EquipBreakup" or "BreakUpAllEquip" => new VelkEquipBreakupReq
            {
                owner = who,
                equipType = a,
                breakLevel = b,
            },
            "SkillLevelup" => new VelkSkillLevelupReq
            {
                owner = who,
                type = a,
                level = b,
            },
            "SkillBreakup" => new VelkSkillBreakupReq
            {
                owner = who,
                type = a,
                breakLevel = b,
            },
            "WuJiangInherit" or "WuJiangInheritInfo" => new WuJiangInheritReq
            {
                leftWuJiangName = ZhaoYun,
                rightWuJiangName = who,
            },
            "Quenching" => new QuenchingReq
            {
                wuJiangName = who,
                item = new() { itemId = $"item_cuilian_{a}", count = b },
            },
            "EquipFightSoul" => new VelkEquipFightSoulReq
            {
                wuJiang = who,
                pos = a,
                soulId = b,
            },
            "UnloadFightSoul" or "autoEatFightSoulExp" => new VelkUnloadFightSoulReq { wuJiang = who, pos = a },
            "EatFightSoulExp" => new VelkEatFightSoulExpReq
            {
                wuJiang = who,
                pos = a,
                star = b,
            },
            "EatFightSoul" => new VelkEatFightSoulReq { wuJiang = who, eatSoulIds = b == 0 ? [a] : [a, b] },
            "DoHuntSoul" => new VelkHuntSoulReq { count = a },
            _ => new VelkWuJiangReq { wuJiangName = who },
        };

    /// <summary>The reply is read as a record without fields, and a refusal by code counts as one.</summary>
    private async Task Send(string name, string who = ZhaoYun, int a = 0, int b = 0) =>
        await Client.Send<object, ExclusiveForgeReq>(name, Request(name, who, a, b));

    /// <summary>
    /// Covers the whole encoded player, so comparing two of these finds a change in any encoded
    /// field, even one that the test does not think of.
    /// </summary>
    private string Saved() => Ask(c => Convert.ToHexString(Wire.Encode(c.Player)));

    /// <summary>
    /// Pairs the number a player sees with the encoded fighter made from the same stats, so that a
    /// step which raises one without touching the other is noticed.
    /// </summary>
    private (int Power, string Record) Strength() =>
        Ask(c => (c.Stats(c.Owned(ZhaoYun)).Power, Convert.ToHexString(Wire.Encode(c.Stats(c.Owned(ZhaoYun)).Fighter()))));

    /// <summary>
    /// The order matters, since steps prepare one another: gear is levelled before it is broken
    /// through, seven stars come before awakening, awakening before the lamps, and the filled bar
    /// before the forge.
    /// </summary>
    [Fact]
    public async Task Every_step_shows_a_gain_and_reaches_the_battle()
    {
        Begin();
        await Gains("LevelupEquip", 0, 30);
        await Gains("LevelupEquip", 2, 30);
        await Gains("AutoLevelupEquip", 1, 30);
        await Gains("AutoLevelupAllEquip");
        await Gains("EquipBreakup", 2, 6);
        await Gains("BreakUpAllEquip");
        await Gains("SkillLevelup", 1, 1);
        await Gains("levelUpFactionSkill");
        // Each request names the star he has now, so 3, 4, 5 and 6 take him to seven stars, where
        // the summary must say that he can awaken.
        for (int star = 3; star < 7; star++)
            await Gains("WuJiangBreakup", star);
        Assert.True(Ask(c => c.Summary(ZhaoYun).canAwaken));
        // Awakening goes through plain Send, as do Forge and FastForge below. No gain is asserted
        // for them, but the steps that follow would fail if they had not worked.
        await Send("WuJiangAwakeup");
        for (int lamp = 0; lamp < 8; lamp++)
            await Gains("wuJiangActive");
        await Gains("Quenching", 3, 3);
        await Send("Forge");
        // Lets ForgeComplete follow at once, without moving the clock.
        await Send("FastForge");
        await Gains("ForgeComplete");
        await Gains("EquipFightSoul", 0, Dragon);
        await Gains("autoEatFightSoulExp");
        await Gains("EquipFightSoulOne");
        // Deeds are not counted by request: the four gear requests score 30 here, while the single
        // skill request scores 1.
        Assert.Equal((30, 1, 7), Ask(c => (c.Total(Deed.GearLevel), c.Total(Deed.SkillLevel), c.Total(Deed.StarUp))));

        async Task Gains(string name, int a = 0, int b = 0)
        {
            var before = Strength();
            await Send(name, ZhaoYun, a, b);
            var after = Strength();
            // Power has to rise, but the record only has to differ, because it is hexadecimal text
            // without a meaningful order.
            Assert.True(
                after.Power > before.Power && after.Record != before.Record,
                $"{name} {a} {b}: {before.Power} to {after.Power}"
            );
        }
    }

    /// <summary>
    /// The bar ends at 3000, so from 2150 it lacks 850. Of the eleven pieces sent, nine are taken
    /// at 500 silver each, 4500 in all, and two stay in the bag. The count of quenchings used also
    /// rises by the nine taken, not by the eleven asked for.
    /// </summary>
    [Fact]
    public async Task The_smithy_takes_no_more_material_than_fills_the_bar()
    {
        Begin();
        Do(c => c.Owned(ZhaoYun).Weapon = new() { Quenched = 2150 });
        (long, long) Held() => Ask(c => (c.Count("item_cuilian_1"), c.Count(Purse.Silver)));
        var (pieces, silver) = Held();
        await Send("Quenching", ZhaoYun, 1, 11);
        Assert.Equal((pieces - 9, silver - 9 * 500), Held());
        Assert.Equal((3000, 9), Ask(c => (c.Owned(ZhaoYun).Weapon!.Quenched, c.Quenchings(ZhaoYun).Used)));
    }

    /// <summary>
    /// A repeat is recognised by what the first request changed. A star, level or break level named
    /// in it is no longer the present one, the bar is already full after Quenching 3, 3, and soul 1
    /// is already worn.
    /// </summary>
    [Theory]
    [InlineData("WuJiangBreakup", 3, 0)]
    [InlineData("LevelupEquip", 0, 30)]
    [InlineData("EquipBreakup", 1, 6)]
    [InlineData("SkillLevelup", 1, 1)]
    [InlineData("SkillBreakup", 2, 0)]
    [InlineData("Quenching", 3, 3)]
    [InlineData("EquipFightSoul", 0, Tiger)]
    public async Task What_is_sent_twice_is_paid_once(string name, int a, int b)
    {
        Begin();
        string before = Saved();
        await Send(name, ZhaoYun, a, b);
        string once = Saved();
        await Send(name, ZhaoYun, a, b);
        // Without this check, a request refused both times would pass as paid once.
        Assert.NotEqual(before, once);
        Assert.Equal(once, Saved());
    }

    [Fact]
    public async Task Hostile_requests_and_closed_features_change_nothing()
    {
        const string Stranger = "wujiang_lvbu";
        Begin();
        // Dragon has to be worn before the list runs. The list then tries to put LesserDragon, of
        // the same type, into slot 1, to give the worn soul to Zhang Fei and to feed it to its own
        // wearer.
        await Send("EquipFightSoul", ZhaoYun, 0, Dragon);
        (string, string, int, int)[] hostile =
        [
            ("WuJiangBreakup", Stranger, 4, 0),
            ("WuJiangBreakup", ZhaoYun, 6, 0),
            ("WuJiangAwakeup", ZhaoYun, 0, 0),
            ("wuJiangActive", ZhaoYun, 0, 0),
            ("LevelupEquip", ZhaoYun, 3, 30),
            ("LevelupEquip", ZhaoYun, -1, 30),
            ("LevelUpAllEquip", ZhangFei, 0, 0),
            ("BreakUpAllEquip", ZhangFei, 0, 0),
            ("SkillLevelup", ZhaoYun, 2, 20),
            ("SkillLevelup", ZhaoYun, int.MinValue, 1),
            ("SkillBreakup", ZhaoYun, 1, 0),
            ("ResetSkillNum", "", 0, 0),
            ("levelUpFactionSkill", ZhangFei, 0, 0),
            ("WuJiangInherit", ZhaoYun, 0, 0),
            ("WuJiangInherit", Stranger, 0, 0),
            ("WuJiangInheritInfo", ZhangFei, 0, 0),
            ("Quenching", ZhaoYun, 1, -5),
            ("Quenching", ZhaoYun, 1, 21),
            ("Quenching", ZhaoYun, 1, int.MaxValue),
            ("Quenching", ZhaoYun, 3, 4),
            ("Quenching", ZhaoYun, 2, 1),
            ("Quenching", ZhangFei, 1, 1),
            ("Forge", ZhaoYun, 0, 0),
            ("FastForge", ZhaoYun, 0, 0),
            ("ForgeComplete", ZhaoYun, 0, 0),
            ("EquipFightSoul", ZhaoYun, 5, Tiger),
            ("EquipFightSoul", ZhaoYun, 1, LesserDragon),
            ("EquipFightSoul", ZhangFei, 0, Dragon),
            ("EquipFightSoul", ZhaoYun, 1, Essences),
            ("EatFightSoul", ZhaoYun, Tiger, Tiger),
            ("EatFightSoul", ZhaoYun, Dragon, 0),
            ("EatFightSoul", ZhaoYun, Tiger, 99),
            ("EatFightSoul", ZhaoYun, Essences, 0),
            ("EatFightSoulExp", ZhaoYun, 0, 5),
            ("EatFightSoulExp", ZhaoYun, 1, 2),
            ("UnloadFightSoul", ZhaoYun, 3, 0),
            ("DoHuntSoul", "", -1, 0),
            ("DoHuntSoul", "", 1000, 0),
        ];
        // The player is at level 50 here, so these fail on their own content: star 6 for a general
        // who has 3, gear types 3 and -1 where the types are 0 to 2, one soul named twice in a
        // meal, or int.MaxValue pieces, whose price at 500 each would not fit an int.
        await NothingChanges(hostile);

        // The level drops only after the first list has run. Much of what follows would succeed at
        // level 50, such as WuJiangBreakup with star 3, so it is the low level that has to stop
        // it.
        Do(c => c.Player.Level = 3);
        await NothingChanges([
            ("WuJiangBreakup", ZhaoYun, 3, 0),
            ("LevelUpAllEquip", ZhaoYun, 0, 0),
            ("BreakUpAllEquip", ZhaoYun, 0, 0),
            ("SkillLevelup", ZhaoYun, 1, 1),
            ("levelUpFactionSkill", ZhaoYun, 0, 0),
            ("WuJiangInherit", ZhangFei, 0, 0),
            ("Quenching", ZhaoYun, 1, 1),
            ("EquipFightSoulOne", ZhaoYun, 0, 0),
            ("DoHuntSoul", "", 1, 0),
        ]);

        async Task NothingChanges((string, string, int, int)[] requests)
        {
            string before = Saved();
            foreach (var (name, who, a, b) in requests)
            {
                await Send(name, who, a, b);
                // The snapshot is compared after each request, so a failure names the one that
                // caused the change instead of printing two long strings.
                Assert.True(before == Saved(), $"{name} {who} {a} {b}");
            }
        }
    }

    /// <summary>
    /// Exchanging twice must bring back the same bytes for the generals. Only they are compared,
    /// not the whole player, because the stones spent on the exchanges do not come back.
    /// </summary>
    [Fact]
    public async Task An_inheritance_is_what_its_preview_showed_and_a_second_one_undoes_it()
    {
        Begin();
        await Send("levelUpFactionSkill");
        await Send("EquipFightSoulOne");
        // Three of these pieces fill the bar, which is why a weapon that is ready to forge turns
        // up in the reply further down.
        await Send("Quenching", ZhaoYun, 3, 3);
        byte[] before = Ask(c => Wire.Encode(c.Player.Generals));
        var request = (WuJiangInheritReq)Request("WuJiangInherit", ZhangFei);
        // The preview has to be asked for first, since the exchange changes the very generals it
        // describes.
        var preview = await Client.Send<WuJiangInheritReq, WuJiangInheritResp>("WuJiangInheritInfo", request);
        var done = await Client.Send<WuJiangInheritReq, WuJiangInheritResp>("WuJiangInherit", request);
        Assert.Equal(Wire.Encode(preview!.leftWuJiang), Wire.Encode(done!.leftWuJiang));
        // Zhang Fei takes over level 40 and the faction skill, but none of the souls that Zhao Yun
        // wore.
        Assert.Equal(
            (40, 1, 0),
            (done.rightWuJiang!.detail.level, done.rightWuJiang.factionSkill.currentLevel, done.rightWuJiang.fightSouls.Count)
        );
        Assert.Equal(ExclusiveWeaponState.ReadyToForge, done.exclusiveWeaponsInfo[0].weaponState);

        await Send("WuJiangInherit", ZhangFei);
        Assert.Equal(before, Ask(c => Wire.Encode(c.Player.Generals)));
        // A forge is under way when the third exchange is requested. By the end six of the nine
        // stones from Begin are gone.
        await Send("Forge");
        await Send("WuJiangInherit", ZhangFei);
        Assert.Equal(3, Ask(c => c.Count("inherite_stone")));
    }

    /// <summary>
    /// The bag is emptied so that the star 2 soul is the only choice at first. When stars 4 and 1
    /// of its type arrive, star 4 takes the slot and star 2 goes back to the bag beside star 1.
    /// </summary>
    [Fact]
    public async Task A_better_soul_takes_the_place_of_a_lesser_one_of_its_kind()
    {
        Begin();
        Do(c =>
        {
            c.Player.SoulBag.Souls.Clear();
            c.Give(Goods.Parse("fightsoul_3_2*1"));
        });
        await Send("EquipFightSoulOne");
        Do(c => c.Give(Goods.Parse("fightsoul_3_4*1, fightsoul_3_1*1")));
        await Send("EquipFightSoulOne");
        Assert.Equal([4], Ask(c => c.Player.General(ZhaoYun)!.Souls.ConvertAll(soul => soul.Star)));
        Assert.Equal([1, 2], Ask(c => c.Player.SoulBag.Souls.ConvertAll(soul => soul.Star).Order()));
    }

    /// <summary>
    /// He holds 100 more experience than level 20 asks for. No request is sent, yet the next
    /// reading must find him at level 21 with those 100 left over.
    /// </summary>
    [Fact]
    public void Experience_from_when_his_level_asked_for_more_lifts_him_at_once()
    {
        Do(c => (c.Player.Level, c.Owned(ZhaoYun).Level, c.Owned(ZhaoYun).Exp) = (22, 20, c.Rules.Level(20).GeneralExp + 100));
        Assert.Equal((21, 100), Ask(c => (c.Owned(ZhaoYun).Level, c.Owned(ZhaoYun).Exp)));
    }

    [Fact]
    public async Task Each_meal_of_a_soul_shows_in_his_grade()
    {
        const int SoulGrade = 5;
        Begin();
        await Send("EquipFightSoul", ZhaoYun, 0, Dragon);
        float before = Grade();
        await Send("EatFightSoul", ZhaoYun, LesserDragon);
        Assert.True(Grade() > before);
        // Types 1 to 5 in slots 0 to 4, each at star 4 and fed with 99,999, are enough for the
        // full 100 percent.
        Do(c =>
            c.Owned(ZhaoYun).Souls = [
                .. Enumerable
                    .Range(0, 5)
                    .Select(slot => new Soul
                    {
                        Type = 1 + slot,
                        Star = 4,
                        Slot = slot,
                        Eaten = 99_999,
                    }),
            ]
        );
        Assert.Equal(100, Grade());

        float Grade() => Ask(c => Grades.Of(c, c.Detail(c.Owned(ZhaoYun))).Find(grade => grade.type == SoulGrade)!.percent);
    }

    /// <summary>
    /// Runs 400 random steps over two generals and checks after each that the total food value is
    /// unchanged. The fixed seed makes a failure repeat with the same steps.
    /// </summary>
    [Fact]
    public async Task Wearing_and_feeding_neither_lose_nor_double_any_experience()
    {
        Begin();
        Do(c => c.Give(Goods.Parse("fightsoul_3_1*9, fightsoul_4_2*9, fightsoul_5_5*9, fightsoul_6_4*20")));
        string[] steps =
        [
            "EquipFightSoul",
            "EquipFightSoul",
            "EatFightSoul",
            "EatFightSoulExp",
            "autoEatFightSoulExp",
            "UnloadFightSoul",
            "EquipFightSoulOne",
            "UnloadFightSoulOne",
        ];
        var chance = new Random(7);
        var before = Worth();
        for (int i = 0; i < 400; i++)
        {
            string step = steps[chance.Next(steps.Length)];
            // Soul ids are drawn from 0 to 33, slots and stars from 0 to 4. Draws that fit nothing
            // are wanted as well, because a refused request must not alter the total either.
            await Send(
                step,
                i % 2 == 0 ? ZhaoYun : ZhangFei,
                chance.Next(step == "EatFightSoul" ? 34 : 5),
                chance.Next(step == "EquipFightSoul" ? 34 : 5)
            );
            Assert.Equal(before.Food, Worth().Food);
        }
        // Shows that souls really were eaten, more than 20 of them. If each step were refused, the
        // check in the loop would hold without proving anything.
        Assert.True(Worth().Pieces < before.Pieces - 20);

        (int Food, int Pieces) Worth() =>
            Ask(c =>
            {
                // Worn and loose souls are summed together, so moving one between a general and
                // the bag changes nothing. A stack is a single Soul, hence the multiplication by
                // its count.
                var all = c.Player.Generals.SelectMany(general => general.Souls).Concat(c.Player.SoulBag.Souls).ToList();
                return (all.Sum(soul => c.FoodValue(soul) * soul.Count), all.Sum(soul => soul.Count));
            });
    }

    /// <summary>
    /// The last catch of each ten is promised to have star 4 and is kept out of the statistics,
    /// which leaves nine a round, or 2700 in all. At 270 gold for ten, the 300 rounds cost 81,000
    /// of the 90,000 that Begin gives, so many more rounds would run out of gold.
    /// </summary>
    [Fact]
    public async Task Hunts_keep_their_chances_and_their_promise()
    {
        const int Rounds = 300;
        Begin();
        List<string> byChance = [];
        for (int round = 0; round < Rounds; round++)
        {
            // Loose souls have a limit, as the last check of this test shows, so the bag is
            // emptied before it can stop the hunts.
            Do(c => c.Player.SoulBag.Souls.Clear());
            var caught = (await Hunt(10))!.items.ConvertAll(item => item.name);
            Assert.Matches("fightsoul_[1-5]_4", caught[^1]);
            byChance.AddRange(caught[..^1]);
        }
        foreach (
            var (pattern, percent) in new[]
            {
                ("_6_", 30),
                ("[1-5]_1", 20),
                ("[1-5]_2", 24),
                ("[1-5]_3", 17),
                ("[1-5]_4", 7),
                ("[1-5]_5", 2),
            }
        )
        {
            double expected = byChance.Count * percent / 100.0;
            int found = byChance.Count(name => System.Text.RegularExpressions.Regex.IsMatch(name, pattern));
            // Allows three and a half times the square root of the expected count. For the 2
            // percent of star 5 that is 54 expected and about 28 to 80 accepted. The hunts are
            // random, so a narrower range would fail now and then.
            Assert.InRange(found, expected - 3.5 * Math.Sqrt(expected), expected + 3.5 * Math.Sqrt(expected));
        }

        // The first single hunt leaves the gold as it was and the second costs 30. After twenty
        // hours the state gives -1 as the next free time.
        int gold = (await Hunt(10))!.playerInfo!.gold;
        var first = (await Hunt(1))!;
        Assert.Equal(gold, first.playerInfo!.gold);
        Assert.Matches("fightsoul_[1-5]_2", first.items[0].name);
        Assert.Equal(gold - 30, (await Hunt(1))!.playerInfo!.gold);
        PassDays(20 / 24.0);
        Assert.Equal(-1, (await State()).huntSoulInitResp!.nextFreeTime);
        // Tops the loose souls up to exactly 90, however many the hunts have left.
        Do(c => c.Give("fightsoul_1_1", 90 - c.LooseSouls()));
        Assert.Equal(VelkHuntSoulResp.Result_full, (await Hunt(10))!.type);

        Task<VelkHuntSoulResp?> Hunt(int count) =>
            Client.Send<VelkHuntSoulReq, VelkHuntSoulResp>("DoHuntSoul", new() { count = count });
    }

    /// <summary>
    /// Collects the materials named by the breakthrough and forging tables, adds three fixed items,
    /// and asks the features for their sources. A source counts only if its own list contains the
    /// item.
    /// </summary>
    [Fact]
    public void Every_material_has_a_source_that_the_guide_names()
    {
        Begin();
        Do(c =>
        {
            var data = c.Rules.Data;
            string[] columns = ["weaponMat1", "weaponMat2", "armMat1", "armMat2", "accMat1", "accMat2"];
            var gear = data["wujiangbreakupmat"]
                .Rows.Where(row => !row.Key.EndsWith("_12"))
                .SelectMany(row => columns.Select(column => row[column]));
            var forge = data["srv_forging"].Rows.SelectMany(row => row.GoodsIn("materials")).Select(part => part.Name);
            string[] needed = [.. gear, .. forge, "item_cuilian_2", "box_skill1", "fightsoul_3_5"];
            // Empty table cells yield an empty name, which is passed over. The query is lazy and
            // does its work when NoFaults goes through it, still inside the Do call that provides
            // c.
            var lacking = needed
                .Distinct()
                .Where(item =>
                    item != ""
                    && !c
                        .Realm.Features.SelectMany(feature => feature.Sources(c, item))
                        .Any(source => source.Items.Contains(item))
                );
            Assert.NoFaults(lacking);
        });
    }

    /// <summary>
    /// Both generals have a skill at level 20, but Begin has already given nine of Zhao Yun's
    /// books. The two chests must therefore both yield the one that Zhang Fei lacks.
    /// </summary>
    [Fact]
    public async Task Chests_hold_the_books_that_are_needed_next()
    {
        Begin();
        Do(c =>
        {
            c.Owned(ZhangFei).Skills[2].Level = 20;
            c.Give("box_skill1", 2);
        });
        await Client.Send<VelkPackageUseItem, VelkPackageResp>(
            "useItem",
            new()
            {
                itemId = "box_skill1",
                isBatchUse = true,
                useCount = 2,
            }
        );
        Assert.Equal(2, Ask(c => c.Count("skill_zhangfei2_0")));
    }
}
