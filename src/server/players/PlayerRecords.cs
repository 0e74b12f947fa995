/*
 * Turns a player's saved state and the rule tables into the records that the client displays,
 * computed anew from `c.Player` and `c.Rules` at every call. There are three views of a general:
 * `Figure` for what others see, `Summary` for lists, which also works for generals not owned, and
 * `Detail` for an owned one in full. `Detail` fills its own fields first, then passes the record
 * to every feature, and `Figure` with a lone general builds on that result. `ChangedSummaries` and
 * `ChangedDetails` read the set that the request collects in `c.ChangedGenerals`, so they tell
 * only of changes made before they are called.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A player and his generals as the client is told about them.</summary>
public static class PlayerRecords
{
    /// <summary>
    /// On the last level `Exp` stays 0, while `NextExp` still shows that level's number from the
    /// table. The shown price of a new name is 0 as long as `Renames` is 0.
    /// </summary>
    public static VelkPlayerInfo PlayerInfo(this Call c)
    {
        var player = c.Player;
        // Adds the prefix under which `Purse` counts currencies: "jjc" reads "money_jjc", and one
        // never received gives 0. Silver must not go through here, since its ceiling of
        // 9,000,000,000,000 does not fit an int; it is passed on as a long.
        int Money(string kind) => (int)c.Count("money_" + kind);
        return new()
        {
            playerId = player.Id,
            nickName = player.NickName,
            headTexture = player.Head,
            Level = player.Level,
            Exp = player.Exp,
            NextExp = c.Rules.Level(player.Level).PlayerExp,
            VipLevel = Vip.Level(c),
            currentMoney = player.Shop.VipPoints,
            nextVipNeedMoney = Vip.Next(c),
            gold = Money("gold"),
            silver = c.Count(Purse.Silver),
            power = c.StaminaNow(),
            maxPower = c.Rules.Level(player.Level).MaxStamina,
            powerStep = c.StaminaRule().Step,
            nextPowerTime = player.Stamina.Left(c.Now, c.StaminaRule()),
            skillNum = player.SkillPoints.At(c.Now, c.SkillPointRule()),
            nextSkillNumTime = player.SkillPoints.Left(c.Now, c.SkillPointRule()),
            maxSkillNum = c.Rules.Whole("maxSkillPoints"),
            skillNumRecoverTime = c.Rules.Whole("skillPointStep"),
            resetSkillNumMoney = c.Rules.Whole("skillPointPrice"),
            popularity = Money("gcbz"),
            honor = Money("jjc"),
            moneyWZ = Money("wz"),
            jt = Money("jt"),
            hb = Money("hb"),
            jg = Money("jg"),
            zl = Money("zl"),
            zj = Money("zj"),
            jf = Money("jf"),
            hc = Money("hc"),
            guoGuanRewarded = GateFeature.HasTakenChest(c),
            todaySpendGold = c.DoneToday(Deed.GoldSpent),
            changenamePrice = player.Renames == 0 ? 0 : c.Rules.Whole("renamePrice"),
        };
    }

    /// <summary>Any player as others see him in a list.</summary>
    public static VelkPlayerBaseInfo Card(this Call c) =>
        new()
        {
            playerID = c.Player.Id,
            playerName = c.Player.NickName,
            headTexture = c.Player.Head,
            level = c.Player.Level,
            vipLevel = Vip.Level(c),
            fight = c.Shown(c.FightPower()),
            armyName = Legions.Peek(c)?.Name ?? "",
        };

    /// <summary>The same with one of his teams, and that team's power, to which the client adds what the wise skills bring.</summary>
    public static VelkPlayerBaseInfo Card(this Call c, Team team)
    {
        var card = c.Card();
        // Every name in the team must belong to a general the player owns; the `!` only silences
        // the compiler, and a missing one fails inside `Figure`.
        card.wuJiangs = team.Generals.ConvertAll(name => c.Figure(c.Player.General(name)!));
        // Replaces the player's overall power, set by the plain card, with that of this team
        // alone. The sum runs in long because `Sum` over ints throws on overflow.
        card.fight = Cap.Int(card.wuJiangs.Sum(general => (long)general.fight));
        card.wiseskillDatas = team.WiseSkills.ConvertAll(c.WiseSkill);
        return card;
    }

    /// <summary>
    /// Builds the whole `Detail` for just two fields, which makes it far more work than the
    /// overload with given stats. `Detail` does not set `wujiangAwakeInfo` itself, so `isAwake`
    /// depends on what the features add in `Describe`.
    /// </summary>
    private static VelkPlayerWuJiangInfo Figure(this Call c, GeneralState general)
    {
        var figure = c.Figure(general, c.Stats(general));
        var detail = c.Detail(general);
        figure.isAwake = detail.wujiangAwakeInfo.curAwakeItems.Count > 0;
        figure.fightGrades = detail.fightGrades;
        return figure;
    }

    /// <summary>Anybody with these numbers, without the grades that tell how far his owner has raised him.</summary>
    internal static VelkPlayerWuJiangInfo Figure(this Call c, GeneralState general, GeneralStats stats)
    {
        // Without a unit in the data the figure still comes out, with height 0, hand type 0 and
        // empty weapon names. `fight` is `stats.Power` here, whereas `Summary` and `Attributes`
        // show `stats.Fight`.
        var unit = c.Rules.Data.Unit(general.Name);
        return new()
        {
            wuJiangName = general.Name,
            weaponHandType = HandType(unit),
            weaponModelName = MainWeapon(unit),
            weaponAssistName = SecondWeapon(unit),
            star = general.Star,
            level = general.Level,
            breakLevel = general.BreakLevel,
            fight = stats.Power,
            height = unit?.height ?? 0,
        };
    }

    public static VelkWiseSkillData WiseSkill(this Call c, string id) => WiseSkillFeature.Record(c, id);

    /// <summary>
    /// The names are copied into new lists, so a later change of the formation does not reach a
    /// record already built.
    /// </summary>
    public static VelkFormation Formation(this Call c) =>
        new()
        {
            wuJiangs = [.. c.Player.Formation],
            wiseSkillIds = [.. c.Player.FormationWiseSkills],
            wiseSkillDatas = c.Player.FormationWiseSkills.ConvertAll(c.WiseSkill),
        };

    public static VelkFormation Formation(this Call c, Team team) =>
        new()
        {
            wuJiangs = [.. team.Generals],
            wiseSkillIds = [.. team.WiseSkills],
            wiseSkillDatas = team.WiseSkills.ConvertAll(c.WiseSkill),
            choseNoWiseSkills = team.ChoseNoWiseSkills,
        };

    /// <summary>Everybody the player knows: owned, or only collected as souls or tokens.</summary>
    public static List<WuJiangBase> Summaries(this Call c) =>
        [
            .. c
                .Player.Generals.Select(g => g.Name)
                .Union(
                    c.Player.Goods.Keys.Where(k => k.StartsWith("soul_wujiang_") || k.StartsWith("jiangling_wujiang_"))
                        .Select(k => k[(k.IndexOf('_') + 1)..])
                )
                .Select(c.Summary),
        ];

    /// <summary>
    /// Includes generals who are not owned: souls received for "wujiang_x" put that name into
    /// `ChangedGenerals`, and the client needs the new count.
    /// </summary>
    public static List<WuJiangBase> ChangedSummaries(this Call c) => [.. c.ChangedGenerals.Select(c.Summary)];

    /// <summary>
    /// Names without an owned general become null and are dropped by `OfType`, so a change of souls
    /// alone yields a summary but no detail.
    /// </summary>
    public static List<VelkWuJiang> ChangedDetails(this Call c) =>
        [.. c.ChangedGenerals.Select(c.Player.General).OfType<GeneralState>().Select(c.Detail)];

    public static WuJiangBase Summary(this Call c, string name)
    {
        var actor = c.Rules.Data["actor"][name];
        var unit = c.Rules.Data.Unit(name);
        // Starts as if the general were not owned: the star from the table, level 1, and the souls
        // and tokens collected so far.
        var summary = new WuJiangBase
        {
            name = name,
            star = actor.Int("initialstar"),
            level = 1,
            posType = actor.Int("posType"),
            county = actor.Int("country"),
            hurtType = HurtType(unit),
            height = unit?.height ?? 0,
            weaponHandType = HandType(unit),
            weapon = MainWeapon(unit),
            assistWeapon = SecondWeapon(unit),
            soulCount = c.Player.SoulsOf(name),
            jianglingCount = c.Player.TokensOf(name),
            soulRescruit = actor.Int("soulRescruit"),
            price = c.Rules.Whole("soulPrice"),
        };
        // Equipment, skills and next steps exist only for an owned general; for others those
        // fields keep their defaults.
        if (c.Player.General(name) is not { } general)
            return summary;

        // From here his own star and level replace the starting values set above.
        var stats = c.Stats(general);
        (summary.isWuJiang, summary.star, summary.level, summary.breakLevel) = (
            true,
            general.Star,
            general.Level,
            general.BreakLevel
        );
        summary.fight = stats.Fight;
        // Windows hold the wounds of a run against it.
        summary.life = Cap.Int(stats.Total.life);
        summary.nextStarupSoul = StarSouls(c, general);
        (summary.weaponLevel, summary.armLevel, summary.accLevel) = (
            general.Equipment[0].Level,
            general.Equipment[1].Level,
            general.Equipment[2].Level
        );
        (summary.weaponBreakLevel, summary.armBreakLevel, summary.accBreakLevel) = (
            general.Equipment[0].BreakLevel,
            general.Equipment[1].BreakLevel,
            general.Equipment[2].BreakLevel
        );
        (summary.skill0Level, summary.skill1Level, summary.skill2Level) = (
            general.Skills[0].Level,
            general.Skills[1].Level,
            general.Skills[2].Level
        );
        (summary.skill0BreakLevel, summary.skill1BreakLevel, summary.skill2BreakLevel) = (
            general.Skills[0].BreakLevel,
            general.Skills[1].BreakLevel,
            general.Skills[2].BreakLevel
        );
        (summary.killLevel, summary.killNum) = (general.KillRank, general.Kills);
        AddNextSteps(c, general, summary);
        return summary;
    }

    /// <summary>What the red dots go by.</summary>
    private static void AddNextSteps(Call c, GeneralState general, WuJiangBase summary)
    {
        // The order of `Equipment` is fixed here, in `Summary` and in `Detail`: 0 weapon, 1
        // armour, 2 accessory. Another order would show prices and levels on the wrong piece.
        summary.weaponNextMoney = GearFeature.Price(c, general.Equipment[0]);
        summary.armNextMoney = GearFeature.Price(c, general.Equipment[1]);
        summary.accNextMoney = GearFeature.Price(c, general.Equipment[2]);
        summary.nextBreakWeaponLevel = GearFeature.NeededLevel(c, general.Equipment[0]);
        summary.nextBreakClothLevel = GearFeature.NeededLevel(c, general.Equipment[1]);
        summary.nextBreakAccLevel = GearFeature.NeededLevel(c, general.Equipment[2]);
        summary.skill0Money = SkillFeature.Price(c, general.Skills[0]);
        summary.skill1Money = SkillFeature.Price(c, general.Skills[1]);
        summary.skill2Money = SkillFeature.Price(c, general.Skills[2]);
        // This list and the next run in the order of `general.Souls`, so the same index means the
        // same soul in both.
        summary.equipedSoulTypes = general.Souls.ConvertAll(soul => soul.Type);
        summary.equipedSoulGains = general.Souls.ConvertAll(c.Gain);
        summary.fightSoulNeedTotalExp = general.Souls.Sum(soul => c.Progress(soul).Needed);
        summary.fightSoulExp = general.Souls.Sum(c.FoodValue);
        summary.isAwake = general.Awakening > 0;
        summary.canAwaken = StarFeature.CanAwaken(c, general);
        summary.soulsToGrow = StarFeature.SoulsToGrow(c, general);
        summary.FactionSkillFightRate = FactionTalentFeature.Gains(c, general.Talent).fightRate;
    }

    public static VelkWuJiang Detail(this Call c, GeneralState general)
    {
        var data = c.Rules.Data;
        var actor = data["actor"][general.Name];
        var unit = data.Unit(general.Name);
        var skills = data["wujiangskill"].Find(general.Name);
        var pieces = c.Rules.Data["srv_general"].Find(general.Name);
        // The star is raised on a copy, because raising it on `general` would change the player's
        // saved state. A general with 3 stars gets `nextStarAttr` worked out as if he had 4.
        var withNextStar = general.Copy();
        withNextStar.Star++;
        var detail = new VelkWuJiang
        {
            name = general.Name,
            county = actor.Int("country"),
            posType = actor.Int("posType"),
            hurtType = HurtType(unit),
            height = unit?.height ?? 0,
            currentExp = general.Exp,
            nextLevelExp = c.Rules.Level(general.Level).GeneralExp,
            nextStarupSoul = StarSouls(c, general),
            detail = Attributes(general, c.Stats(general)),
            nextStarAttr = Attributes(withNextStar, c.Stats(withNextStar)),
            activeSkill = Skill(0, "activeskill"),
            autoSkill1 = Skill(1, "autoskill1"),
            autoSkill2 = Skill(2, "autoskill2"),
            weapon = Piece(0, MainWeapon(unit)),
            cloth = Piece(1, pieces?["cloth"] ?? ""),
            accessory = Piece(2, pieces?["accessory"] ?? ""),
        };
        // `Piece` sets no `detail`, so these lines rely on `VelkEquipment` creating its own.
        detail.weapon.extra = HandType(unit);
        detail.weapon.detail.modelName = MainWeapon(unit);
        detail.weapon.detail.assistModelName = SecondWeapon(unit);
        // Features write into a record whose basic fields are already filled, so this loop must
        // stay behind the initializer.
        foreach (var feature in c.Realm.Features)
            feature.Describe(c, general, detail);
        // Comes last because the grades are worked out from the record, including what the
        // features have just added.
        detail.fightGrades = Grades.Of(c, detail);
        return detail;

        // `type` counts from 1 although `index` counts from 0: the second automatic skill has
        // index 2 and type 3. Without a row in the table the name is empty, but the levels are
        // still told.
        VelkSkill Skill(int index, string column) =>
            new()
            {
                name = skills?[column] ?? "",
                type = index + 1,
                owner = general.Name,
                detail = new()
                {
                    resName = skills?[column] ?? "",
                    level = general.Skills[index].Level,
                    breakLevel = general.Skills[index].BreakLevel,
                },
            };

        // Unlike skills, pieces count their `type` from 0, the same number as their place in
        // `Equipment`.
        VelkEquipment Piece(int type, string name) =>
            new()
            {
                name = name,
                type = type,
                owner = general.Name,
            };
    }

    /// <summary>
    /// The count stands in a column named after the material's: for "item" it reads "item" and
    /// "itemCount". A missing row gives an empty record instead of null.
    /// </summary>
    internal static VelkUseMaterial Material(Table.Row? row, string column) =>
        row is { } r ? new() { name = r[column], needCount = r.Int(column + "Count") } : new();

    /// <summary>
    /// Uses `stats.Own`, while `Summary` takes its life from `stats.Total`, so the two can differ.
    /// Star and level come from the general passed in, which lets `Detail` pass the copy with one
    /// more star.
    /// </summary>
    internal static VelkWuJiangAttrDetail Attributes(GeneralState general, GeneralStats stats)
    {
        var own = stats.Own;
        return new()
        {
            star = general.Star,
            level = general.Level,
            life = Cap.Int(own.life),
            hurt = own.normalDamage + own.magicDamage,
            normalDefense = own.normalDefense,
            magicDefense = own.magicDefense,
            hitRate = own.hitRate,
            dodge = own.dodgeRate,
            crit = own.critRate,
            fight = stats.Fight,
        };
    }

    /// <summary>
    /// The table is keyed by the star to be reached: with 4 stars the row "5" is read. Where no
    /// such row exists the answer is 0.
    /// </summary>
    private static int StarSouls(Call c, GeneralState general) =>
        c.Rules.Data["srv_star"].Find($"{general.Star + 1}")?.Int("souls") ?? 0;

    /// <summary>Who has no physical attack fights with magic.</summary>
    public static int HurtType(WarriorData? unit) => unit?.data.normalDamage > 0 ? 0 : 1;

    /// <summary>
    /// A name without a unit counts as a mage too, since `HurtType` answers 1 for null.
    /// </summary>
    public static bool IsMage(this Call c, string general) => HurtType(c.Rules.Data.Unit(general)) == 1;

    /// <summary>
    /// 2 means a weapon in both hands, 1 only in the left. Everything else is 0: only in the right,
    /// none, or no unit.
    /// </summary>
    private static int HandType(WarriorData? unit) =>
        unit is { hasLeftHandWeapon: true }
            ? unit.hasRightHandWeapon
                ? 2
                : 1
            : 0;

    /// <summary>
    /// The right hand goes first. With a sword on the right and a shield on the left this gives the
    /// sword and `SecondWeapon` the shield; with a bow only on the left this gives the bow and
    /// `SecondWeapon` is empty.
    /// </summary>
    private static string MainWeapon(WarriorData? unit) =>
        unit == null ? ""
        : unit.hasRightHandWeapon ? unit.rightHandWeapon.weaponName
        : unit.leftHandWeapon.weaponName;

    private static string SecondWeapon(WarriorData? unit) =>
        unit is { hasLeftHandWeapon: true, hasRightHandWeapon: true } ? unit.leftHandWeapon.weaponName : "";
}
