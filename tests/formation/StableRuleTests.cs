/*
 * Checks the rules for horses and stratagems by sending requests to a realm's server and comparing
 * the replies with the state behind them. Begin stocks the player, the short helpers each send one
 * request, and Ask and Do read or change the server's state directly. Horse tests mount first,
 * because the later requests and ChangeRidden act on the horse that ZhaoYun rides. State carries
 * over from one request to the next, so the order of the lines within a test matters. Refusals
 * show in the reply's code and, through AssertUnchanged, in a saved state that stays the same.
 */
using Banners.Client;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using ProtoBuf;

namespace Banners.Tests.Formation;

/// <summary>Horses and stratagems, by real requests.</summary>
public sealed class StableRuleTests : RealRealm
{
    private const string Drums = "junshi_leigu",
        Fire = "junshi_huogong";

    /// <summary>
    /// Clears the goods first, so that the counts a test expects follow from its own list alone.
    /// Horses and activated stratagems stay, which matters where a test calls it a second time.
    /// </summary>
    private void Begin(string goods, int level = 40) =>
        Do(c =>
        {
            c.Player.Level = level;
            c.Player.Goods.Clear();
            c.Give(Goods.Parse(goods));
        });

    private long Count(string item) => Ask(c => c.Count(item));

    private Task<VelkActivateWiseSkillResp> Activate(string id) =>
        Send<VelkActivateWiseSkillReq, VelkActivateWiseSkillResp>("ActivateWiseSkill", new() { skillId = id });

    /// <summary>
    /// Without an item the request asks for one-click feeding, and the server chooses what is
    /// eaten. With an item the flag is false and only that item is named.
    /// </summary>
    private Task<VelkIntensifyWiseSkillResp> Intensify(string id, string item = "") =>
        Send<VelkIntensifyWiseSkillReq, VelkIntensifyWiseSkillResp>(
            "IntensifyWiseSkill",
            new()
            {
                skillId = id,
                isOneVelkKey = item == "",
                item = new() { itemId = item },
            }
        );

    private Task<VelkAdvanceWiseSkillResp> Advance(string id) =>
        Send<VelkAdvanceWiseSkillReq, VelkAdvanceWiseSkillResp>("AdvanceWiseSkill", new() { skillId = id });

    /// <summary>
    /// Ids follow the order in which horses were given, so the default of 1 is the first horse in a
    /// test's stock.
    /// </summary>
    private Task<VelkEquipHorseResp> Mount(int id = 1, string general = ZhaoYun) =>
        Send<VelkEquipHorseReq, VelkEquipHorseResp>("equipHorse", new() { wuJiang = general, horseId = id });

    private Task<VelkEatFodderResp> Feed(string fodder) =>
        Send<VelkEatFodderReq, VelkEatFodderResp>("eatFodder", new() { wuJiang = ZhaoYun, fodderName = fodder });

    /// <summary>
    /// False takes the horse up a single level, as from 1 to 2 below; true feeds it on to its cap,
    /// as from 16 to 20.
    /// </summary>
    private Task<VelkAutoEatFodderResp> FeedMuch(bool toCap) =>
        Send<VelkAutoEatFodderReq, VelkAutoEatFodderResp>("autoEatFodder", new() { wuJiang = ZhaoYun, isLevelUpMax = toCap });

    private Task<VelkHorseBreakupResp> BreakThrough() =>
        Send<VelkHorseBreakupReq, VelkHorseBreakupResp>("horseBreakup", new() { wuJiang = ZhaoYun });

    private Task<VelkHorseConciseResp> Refine(string general = ZhaoYun) =>
        Send<VelkHorseConciseReq, VelkHorseConciseResp>("horseConcise", new() { wuJiang = general });

    private Task<SaveConciseResp> KeepRefining() =>
        Send<SaveConciseReq, SaveConciseResp>("saveConcise", new() { wuJiang = ZhaoYun });

    /// <summary>
    /// Locks are positions in the horse's talent list, counted from 0, and not talent ids: lock 0
    /// on [16, 23, 33, 43] spares the 16.
    /// </summary>
    private Task<VelkHorseTalentRefreshResp> Roll(int count, params int[] locks) =>
        Send<VelkHorseTalentRefreshReq, VelkHorseTalentRefreshResp>(
            "refreshHorseTalent",
            new()
            {
                wuJiang = ZhaoYun,
                refreshCount = count,
                lockTalentIds = [.. locks],
            }
        );

    /// <summary>
    /// The id comes from one of the refreshResults that Roll returned; nothing changes on the horse
    /// until it is sent.
    /// </summary>
    private Task<VelkHorseTalentRefreshSureResp> KeepRoll(int id) =>
        Send<VelkHorseTalentRefreshSureReq, VelkHorseTalentRefreshSureResp>(
            "sureTalent",
            new() { wuJiang = ZhaoYun, talentResultId = id }
        );

    private Task<VelkHuntHorseResp> Hunt(int count) =>
        Send<VelkHuntHorseReq, VelkHuntHorseResp>("DoHuntHorse", new() { count = count });

    private Task<VelkHorseDecomposeResp> Release(int id) =>
        Send<VelkHorseDecomposeReq, VelkHorseDecomposeResp>("horseDecompose", new() { horseId = id });

    /// <summary>
    /// Needs ZhaoYun's entry among the ridden horses, so call it only after Mount.
    /// </summary>
    private void ChangeRidden(Action<HorseState> change) => Do(c => change(c.Player.Stable.Ridden[ZhaoYun]));

    [Fact]
    public async Task A_stratagem_eats_shards_first_stops_at_its_cap_and_keeps_what_is_over()
    {
        // Activation takes ten of the 21 shards, which leaves the eleven that the feeding below
        // starts with.
        Begin("wiseskillChip_leigu*21, item_moulue_3*3, item_moulue_jinjie1*9, item_moulue_jinjie2*9");
        Assert.Equal((0, 1), ((await Activate(Drums)).code, (await Activate(Drums)).code));

        // Levels 1 to 9 take 450: eleven shards give 220, and one book 250 more.
        var fed = await Intensify(Drums);
        // Of the 470 fed, 450 pay for the levels up to 10 and the remaining 20 stay as experience.
        Assert.Equal(
            (470, 10, 20, 2),
            (fed.totalAddExp, fed.wiseSkillData.intensifyLevel, fed.wiseSkillData.exp, fed.wiseSkillData.state)
        );
        // Only one of the three books is gone, so feeding stopped as soon as the cap was reached.
        Assert.Equal((0, 2), (Count("wiseskillChip_leigu"), Count("item_moulue_3")));
        // At the cap a book named outright is refused too, so two are still there for the steps
        // below.
        Assert.NotEqual(0, (await Intensify(Drums, "item_moulue_3")).code);

        // The first advance lifts the cap. The second is refused because level 10 is now below the
        // new one.
        Assert.Equal((0, 1), ((await Advance(Drums)).code, (await Advance(Drums)).code));
        // One advance costs two of the first material and one of the second; the refused one has
        // cost nothing.
        Assert.Equal((7, 8), (Count("item_moulue_jinjie1"), Count("item_moulue_jinjie2")));
        // The book's 250 joins the 20 kept from before. Of these 270, levels 10 and 11 take 210,
        // which leaves 60 at level 12.
        var once = (await Intensify(Drums, "item_moulue_3")).wiseSkillData;
        Assert.Equal((12, 60, 1, 1), (once.intensifyLevel, once.exp, once.advanceLevel, Count("item_moulue_3")));
    }

    /// <summary>
    /// The second place opens at level 40, so the two rows stand on either side of that border.
    /// </summary>
    [Theory]
    [InlineData(39, 1)]
    [InlineData(40, 2)]
    public async Task Stratagems_fight_at_their_level_and_only_in_open_places(int level, int places)
    {
        Begin("wiseskillChip_leigu*10, wiseskillChip_huogong*30, item_moulue_3*9, money_tili*50", level);
        await Activate(Fire);
        await Activate(Drums);
        // Asks for one skill twice and for one that was never activated, so the reply shows that
        // both are dropped without the battle being refused.
        Task<LevelInfo> Fight() =>
            Send<VelkStartPVEPB, LevelInfo>(
                "PVEBattle",
                new()
                {
                    daguanID = 1,
                    xiaoguanID = 1,
                    wuJiangs = [ZhaoYun],
                    wiseSkillIds = [Fire, "junshi_gunshi", Fire, Drums],
                }
            );
        var first = (await Fight()).playerWiseSkill.skill;
        // Places are filled in the order asked for, Fire first, so at level 39 it is Drums that
        // stays out.
        Assert.Equal(((string[])["huogong", "leigu"])[..places], first.Select(skill => skill.name));
        await Intensify(Fire);
        // Dividing by the factor of the first fight cancels the skill's base value and leaves only
        // the effect of its levels, 165 / 120 = 1.375.
        Assert.Equal(165f / 120, (await Fight()).playerWiseSkill.skill[0].damFactor / first[0].damFactor, 0.001f);
    }

    [Fact]
    public async Task Hunts_keep_their_chances_and_their_promises()
    {
        const int tens = 400;
        // Ten hunts cost 360, so 400 rounds use up 144,000 gold. The 40 left over pay for exactly
        // one single hunt further down.
        Begin($"money_gold*{tens * 360 + 40}");
        List<string> found = [];
        for (int i = 0; i < tens; i++)
        {
            var hunt = await Hunt(10);
            Assert.Equal((10, 10), (hunt.items.Count, hunt.resp!.nextBest));
            found.AddRange(hunt.items.Select(item => item.name));
            // What was shown has arrived.
            Assert.Equal(hunt.items.Count(item => item.name.StartsWith("horse_")), Ask(c => c.Player.Stable.Horses.Count));
            // Empties the stable so that the next round counts only its own horses and never meets
            // the limit on how many he may keep.
            Do(c => c.Player.Stable.Horses.Clear());
        }
        var colours = Ask(c => c.Rules.Data["horse"].Rows.ToDictionary(row => row.Key, row => row["color"]));
        // Draws are numbered from 0 across all rounds, so a remainder of 9 marks the tenth hunt of
        // each ten. A horse is grouped by its colour; a name missing from the horse table is
        // grouped by its first four letters, "fora" or "chip".
        var kinds = found
            .Select((name, i) => (Sure: i % 10 == 9, Kind: colours.GetValueOrDefault(name) ?? name[..4]))
            .ToLookup(x => x.Sure, x => x.Kind);
        // The very first hunt has a fixed result, whatever the chances say.
        Assert.Equal("horse_dawan", found[0]);
        AssertShares(kinds[false], ("fora", 0.3), ("2", 0.25), ("chip", 0.34), ("3", 0.08), ("4", 0.025), ("5", 0.005));
        // The tenth hunt of each round never yields fodder, chips or a horse of colour 2. These
        // shares rest on 400 draws, the ones above on 3600.
        AssertShares(kinds[true], ("3", 0.6), ("4", 0.33), ("5", 0.07));

        // One is free, then one is paid, and the next free one takes twenty hours.
        Assert.Equal((1, 1, 2), ((await Hunt(1)).type, (await Hunt(1)).type, (await Hunt(1)).type));
        // With the gold gone, a single hunt answers 1 only when it is free. After 19.9 hours it
        // must still answer 2, and the last 0.1 completes the twenty.
        PassDays(19.9 / 24);
        Assert.Equal(2, (await Hunt(1)).type);
        PassDays(0.1 / 24);
        Assert.Equal(1, (await Hunt(1)).type);
        // The 360 gold would pay for ten hunts, so only the 200 horses in the stable can be the
        // reason for the refusal.
        Do(c => c.Give([new("horse_huangbiao", 200), new(Purse.Gold, 360)]));
        Assert.Equal(VelkHuntHorseResp.Result_full, (await Hunt(10)).type);
    }

    /// <summary>Nothing else falls, and each lies within three standard deviations.</summary>
    private static void AssertShares(IEnumerable<string> drawn, params (string Kind, double Share)[] expected)
    {
        int all = drawn.Count();
        // Catches a kind that nobody expected, which the shares below would not name.
        Assert.Empty(drawn.Except(expected.Select(e => e.Kind)));
        // The spread of a share p over n draws is sqrt(p * (1 - p) / n). For 0.3 in 3600 draws
        // that is about 0.0076, so anything from about 0.277 to 0.323 passes.
        foreach (var (kind, share) in expected)
            Assert.Equal(share, (double)drawn.Count(k => k == kind) / all, 3 * Math.Sqrt(share * (1 - share) / all));
    }

    [Fact]
    public async Task A_released_horse_gives_back_exactly_what_it_has_eaten()
    {
        Begin("horse_dawan, horse_huangbiao*2, forage1*7, forage2*3, forage3*2, forage4*2");
        // Values the whole stock of fodder in experience, so it does not matter in which kinds the
        // fodder comes back.
        long Stored() => Ask(c => Fodder.Kinds(c).Sum(kind => kind.Exp * c.Count(kind.Name)));
        long before = Stored();
        await Mount();
        Assert.Equal(2, (await FeedMuch(toCap: false)).wuJiang!.horse.level);
        // Experience beyond the cap at level 10 is kept and not lost, here 1620.
        var capped = (await Feed("forage4")).wuJiang!.horse;
        Assert.Equal((10, 1620, true), (capped.level, capped.curExp, capped.canBreakup));
        // Once the cap is reached more fodder is refused, even though experience could still pile
        // up.
        Assert.Equal(3, (await Feed("forage1")).status);

        // What was over lifts it at once; a second click takes no second horse.
        Assert.Equal(16, (await BreakThrough()).wuJiang!.horse.level);
        // Mounting took one of the three horses out of the stable and the breakthrough used up
        // another. The one still there shows that the refused second try took nothing.
        Assert.Equal((2, 1), ((await BreakThrough()).status, Ask(c => c.Player.Stable.Horses.Count)));
        Assert.Equal(20, (await FeedMuch(toCap: true)).wuJiang!.horse.level);

        // A horse that is being ridden cannot be released; it has to be unloaded first.
        Assert.NotEqual(0, (await Release(1)).status);
        await Send<VelkUnloadHorseReq, VelkUnloadHorseResp>("unloadHorse", new() { wuJiang = ZhaoYun });
        Assert.Equal((0, 1), ((await Release(1)).status, (await Release(1)).status));
        // What the horse yields by itself, 420, on top of all the fodder it was fed.
        const int ofItsKind = 6 * 20 + 3 * 100;
        Assert.Equal(before + ofItsKind, Stored());
    }

    [Fact]
    public async Task A_horse_and_its_talents_fight_with_their_rider()
    {
        Begin("horse_chitu");
        FightData Fighter() => Ask(c => c.Stats(c.Player.General(ZhaoYun)!).Fighter().data);
        // Taken before mounting, as the base that every gain below is measured against.
        var walking = Fighter();
        await Mount();
        ChangeRidden(horse =>
        {
            horse.Level = 50;
            horse.Aptitudes = [2000, 1500, 100, 1850];
            horse.Talents = [15, 65, 44, 73];
        });
        var riding = Fighter();
        // The first aptitude goes into life and the second into normal damage, each counted 150
        // higher than it was set. At level 50 that makes 2150 * 50 / 25 = 4300 life, besides 5% of
        // the walking life, and 1650 * 50 / 375 = 220 damage.
        Assert.Equal(walking.life + walking.life * 5 / 100 + 2150 * 50 / 25, riding.life);
        Assert.Equal(walking.normalDamage + 1650 * 50 / 375, riding.normalDamage);
        Assert.Equal(
            (50, 20, 30),
            (riding.critRate - walking.critRate, riding.dodgeRate - walking.dodgeRate, riding.antiWu - walking.antiWu)
        );
    }

    [Fact]
    public async Task Refining_counts_only_when_kept_and_awakens_in_the_end()
    {
        Begin("horse_dawan, item_horse_xilianshi*2, money_gold*1000");
        // Kept to show later that refining alone leaves the horse's own aptitudes as they were.
        var born = (await Mount()).wuJiang!.horse.AptitudeValues;
        VelkHorseConciseResp last;
        int tries = 0;
        do
        {
            last = await Refine();
            // The floor rises by 15 with each try, from 450 at the first. At the 51st it reaches
            // 1200, which is enough to awaken, so the loop is sure to end.
            Assert.InRange(last.horse!.AptitudeValues.Min(), 15 * (30 + tries++), 1500);
            Assert.Equal(last.horse!.AptitudeValues.Min() >= 1200, last.wuJiang!.horse.isAwake);
        } while (!last.horse!.isAwake);
        // The two stones pay for the first two tries and each later one costs 10 gold: 30 tries
        // leave 1000 - 280 = 720. Once awake, the limit on life stands at 1725, above the 1500
        // that bounds the rolls.
        Assert.Equal((1000 - 10 * Math.Max(0, tries - 2), 1725), (Count(Purse.Gold), last.horse!.lifeMaxAptitude));
        Assert.Equal(born, last.wuJiang!.horse.AptitudeValues);
        Assert.Equal(last.horse!.AptitudeValues, (await KeepRefining()).wuJiang!.horse.AptitudeValues);
        // Keeping a second time changes nothing more.
        Assert.Equal(last.horse!.AptitudeValues, (await KeepRefining()).wuJiang!.horse.AptitudeValues);
    }

    [Fact]
    public async Task Rolls_spare_what_is_locked_repeat_no_kind_and_are_kept_once()
    {
        Begin("horse_chitu, item_horse_juanzhou*4, money_gold*1000");
        await Mount();
        ChangeRidden(horse => (horse.Level, horse.Talents) = (10, [16, 23, 33, 43]));
        var rolls = (await Roll(10, 0)).refreshResults;
        // Ten rolls need ten scrolls. Four are in stock, six are bought at 20 gold, and the lock
        // costs 10 for each roll, which leaves 780.
        Assert.Equal((0, 1000 - 6 * 20 - 10 * 10), (Count("item_horse_juanzhou"), Count(Purse.Gold)));
        // The tens of a talent id are its kind, so the locked 16 is of kind 1. With that 1 added,
        // four different kinds mean that the roll's own three differ from each other and from the
        // locked one.
        Assert.All(
            rolls,
            roll => Assert.Equal(4, roll.talentInfos.Select(talent => talent.talentId / 10).Append(1).Distinct().Count())
        );
        // Keeps a roll from the middle of the ten, so that taking the first or the last by mistake
        // would show.
        var kept = (await KeepRoll(rolls[3].talentResultId)).wuJiang!.horse.horseTalent;
        Assert.Equal([16, .. rolls[3].talentInfos.Select(talent => talent.talentId)], kept.Select(talent => talent.talentId));
        // Keeping one roll discards the other nine.
        Assert.False((await KeepRoll(rolls[4].talentResultId)).success);
    }

    [Fact]
    public async Task What_must_not_be_changes_nothing()
    {
        Begin(
            "horse_chitu, horse_dawan, forage1, money_gold*5000, wiseskillChip_leigu*10, wiseskillChip_jianbi*9, item_moulue_jinjie1*9, item_moulue_jinjie2*9"
        );
        await Mount();
        await Activate(Drums);
        // Three talents make 0 to 2 the valid positions, so the locks on 3 and -1 below miss on
        // either side.
        ChangeRidden(horse => (horse.Level, horse.Talents) = (10, [16, 23, 33]));
        (string What, Func<Task<bool>> Refused)[] cases =
        [
            ("too few shards", async () => (await Activate("junshi_jianbi")).code != 0),
            ("no such skill", async () => (await Activate("junshi_none")).code != 0),
            ("another skill's shard", async () => (await Intensify(Drums, "wiseskillChip_jianbi")).code != 0),
            ("nothing to eat", async () => (await Intensify(Drums)).code != 0),
            ("not active", async () => (await Intensify("junshi_jianbi")).code != 0),
            ("advance below the cap", async () => (await Advance(Drums)).code != 0),
            ("a second horse", async () => (await Mount(2)).status != 0),
            ("a stranger mounts", async () => (await Mount(2, "wujiang_lvbu")).status != 0),
            ("no such horse", async () => (await Mount(99)).status != 0),
            ("gold as fodder", async () => (await Feed(Purse.Gold)).status != 0),
            ("the wrong horse as material", async () => (await BreakThrough()).status != 0),
            ("refining on foot", async () => (await Refine("wujiang_lvbu")).status != 0),
            ("a negative count", async () => (await Roll(-10)).status != 0),
            ("a huge count", async () => (await Roll(int.MaxValue)).status != 0),
            ("a lock twice", async () => (await Roll(1, 0, 0)).status != 0),
            ("a lock on nothing", async () => (await Roll(1, 3)).status != 0),
            ("a lock nowhere", async () => (await Roll(1, -1)).status != 0),
            ("locks beyond his VIP level", async () => (await Roll(1, 0, 1, 2)).status != 0),
            ("a roll never made", async () => !(await KeepRoll(1)).success),
            ("five hunts", async () => (await Hunt(5)).type != 1),
            ("minus one hunt", async () => (await Hunt(-1)).type != 1),
        ];
        // Goods are ample where money or material is not the point: gold for hunts and rolls, and
        // both materials for the advance. Each case then fails for the reason it names.
        await AssertUnchanged(cases);
        // Ten shards and plenty of gold leave the low level as the only ground for refusal.
        Begin("wiseskillChip_jianbi*10, money_gold*5000", level: 23);
        await AssertUnchanged([
            ("an early hunt", async () => (await Hunt(1)).type != 1),
            ("an early skill", async () => (await Activate("junshi_jianbi")).code != 0),
        ]);
    }

    /// <summary>
    /// Runs the cases one after another against a single snapshot taken at the start, so a case
    /// that changes something fails under its own name.
    /// </summary>
    private async Task AssertUnchanged((string What, Func<Task<bool>> Refused)[] cases)
    {
        // Covers the stable, the stratagems and the goods. The goods are sorted by key, so that a
        // mere change of order does not count as a difference.
        string Saved() =>
            Ask(c =>
            {
                using var bytes = new MemoryStream();
                Serializer.Serialize(bytes, c.Player.Stable);
                Serializer.Serialize(bytes, c.Player.WiseSkills);
                return Convert.ToHexString(bytes.ToArray()) + string.Join(',', c.Player.Goods.OrderBy(goods => goods.Key));
            });
        string before = Saved();
        foreach (var (what, refused) in cases)
            Assert.True(await refused() && Saved() == before, what);
    }
}
