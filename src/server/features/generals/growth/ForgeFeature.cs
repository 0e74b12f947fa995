/*
 * Takes a general's weapon through a cycle: Quench fills its bar with material, Begin pays for the
 * forging and sets the time, Hurry buys off the wait, and Collect raises the level and clears bar
 * and time. The current step is not stored; IsAt derives it from level, bar and ReadyAt through
 * WeaponState, and the handlers test it before they charge or change anything. A ReadyAt of 0
 * means that nothing is in the fire. Bonus turns level and bar into battle values.
 */
using Banners.Messages;
using State = Banners.Messages.ExclusiveWeaponState;

namespace Banners.Server;

/// <summary>The smithy: an exclusive weapon is quenched, forged and taken from the fire, level by level.</summary>
public sealed class ForgeFeature : IFeature
{
    // The client shows these texts, and knows a success by them.
    private const string Quenched = "e_tips_quenchingSuccess",
        Begun = "e_tips_startForge",
        Hurried = "e_tips_fastForgeDone",
        Forged = "e_tips_forgeSuccess",
        NotNow = "e_tips_notNow",
        NoMaterial = "e_tips_materialLack",
        NoSilver = "e_tips_silverLack",
        NoGold = "e_tips_goldLack",
        NothingGiven = "e_tips_inputNumZero",
        EnoughForToday = "e_tips_inputNumLack",
        Wasted = "e_tips_expMaxOverTooMuch";
    /// <summary>
    /// In milliseconds, the unit of c.Now and ReadyAt.
    /// </summary>
    private const int Minute = 60_000;

    /// <summary>So many points beyond the full bar are refused.</summary>
    private const int TooMuch = 1000;

    public void Map(Router router)
    {
        router.Map<ServerAccept, ExclusiveForgeResp>("ExclusiveForge", (c, _) => Smithy(c));
        router.Map<ServerAccept, ExclusiveWeaponsAttributeResp>(
            "exclusiveWeapons",
            (c, _) => new() { exclusiveWeapons = c.AllWeapons() }
        );
        router.Map<QuenchingReq, QuenchingResp>("Quenching", Quench);
        router.Map<ForgeReq, ForgeResp>("Forge", Begin);
        router.Map<FastForgeReq, FastForgeResp>("FastForge", Hurry);
        router.Map<ForgeCompleteReq, ForgeCompleteResp>("ForgeComplete", Collect);
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.sysInfo!.unlockExclusiveForgeLevel = c.Rules.Unlock("forge").Level;

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        if (general.Weapon == null)
            return;
        float forgings = owner.Forgings(general.Weapon);
        // A weapon of level 2 with a full bar counts as 2.5 forgings. A rule of 101 then gives
        // 252.5, which becomes 252, since MathF.Round takes the even number on a tie.
        int Gain(string rule) => (int)MathF.Round(owner.Rules.Whole(rule) * forgings);
        bonus.Added.Life += Gain("forgedLife");
        bonus.Added.Attack += Gain("forgedAttack");
        bonus.Added.Crit += Gain("forgedCrit");
        if (owner.IsMage(general.Name))
            bonus.Added.SkillCritPercent += Gain("forgedCritPercent");
        else
            bonus.Added.BlowCritPercent += Gain("forgedCritPercent");
    }

    private static ExclusiveForgeResp Smithy(Call c) =>
        new()
        {
            exclusiveWeapons = c.AllWeapons(),
            quenchingMaterials =
            [
                .. c
                    .Rules.Data["srv_quenching"]
                    .Rows.Select(row => new QuenchingMaterialItem
                    {
                        itemId = row.Key,
                        expAddition = row.Int("points"),
                        cost = row.Int("silver"),
                    }),
            ],
            forgeMaterials =
            [
                .. from weapon in c.Rules.Data["srv_weapon"].Rows
                from level in Enumerable.Range(0, c.LastForging())
                select new ForgeMaterialItem
                {
                    // Each entry is the step from this level to the next, so the levels run from 0
                    // to one below the last.
                    wujiangName = weapon.Key,
                    forgeLevel = level,
                    goldConsume = c.Rules.Whole("forgeMinutePrice"),
                    itemsInfo = Materials(c, level)
                        .ConvertAll(part => new ForgeMaterialItemInfo { itemId = part.Name, requireNum = (int)part.Count }),
                },
            ],
            limitNum = c.Rules.Whole("quenchingsADay"),
            maxForgeLevel = c.LastForging(),
            requireQuenchingExp = c.Rules.Whole("quenchingPoints"),
            forgeTotalTime = c.Rules.Whole("forgeMinutes") * Minute,
        };

    /// <summary>
    /// Rows are keyed by the level that is reached: a weapon of level 0 needs the materials of row
    /// 1. There is no step from the last level, so callers must stay below it.
    /// </summary>
    private static List<Goods> Materials(Call c, int fromLevel) =>
        c.Rules.Data["srv_forging"][$"{fromLevel + 1}"].GoodsIn("materials");

    /// <summary>
    /// Turns away generals without a row in srv_weapon, so that WeaponOf finds one when the replies
    /// are built.
    /// </summary>
    private static GeneralState Owner(Call c, string name) =>
        c.Rules.Data["srv_weapon"].Find(name) != null ? c.Owned(name) : throw new GameError(GameError.NoItem);

    /// <summary>
    /// While the smithy is locked this is false for every state, and the handlers answer NotNow.
    /// </summary>
    private static bool IsAt(Call c, GeneralState general, int state) => c.IsUnlocked("forge") && c.WeaponState(general) == state;

    private static QuenchingResp Quench(Call c, QuenchingReq request)
    {
        var general = Owner(c, request.wuJiangName);
        string tips = IsAt(c, general, State.InQuenching) ? Feed(c, general, request.item ?? new()) : NotNow;
        return new()
        {
            tips = tips,
            success = tips == Quenched,
            weapon = c.WeaponOf(general),
            playerInfo = c.PlayerInfo(),
            packageItemInfo = c.ChangedStacks(),
            wuJ = c.Summary(general.Name),
            wujiangdetial = c.Detail(general),
        };
    }

    /// <summary>
    /// Returns the text for the client. All tests come before the changes, so a refusal leaves bar
    /// and daily count as they were.
    /// </summary>
    private static string Feed(Call c, GeneralState general, VelkPackageItemInfo given)
    {
        if (given.count < 1 || c.Rules.Data["srv_quenching"].Find(given.itemId) is not { } material)
            return NothingGiven;
        var today = c.Quenchings(general.Name);
        // The day's limit is held against all the pieces offered, even if fewer turn out to be
        // needed.
        if (given.count > today.Left)
            return EnoughForToday;
        // Above zero here, because Quench lets only a weapon with an unfilled bar through. A
        // general without a weapon lacks the whole bar.
        int missing = c.Rules.Whole("quenchingPoints") - (general.Weapon?.Quenched ?? 0);
        int each = material.Int("points");
        // With 300 points missing, an offer worth 1299 passes and one worth 1300 is refused.
        if (given.count * each >= missing + TooMuch)
            return Wasted;
        // What the full bar has no room for stays in the bag.
        int pieces = Math.Min(given.count, (missing + each - 1) / each);
        // Material is checked on its own first, so that a failure of the payment below can be put
        // down to silver.
        if (!c.Has(given.itemId, pieces))
            return NoMaterial;
        if (!c.Take(new Goods(given.itemId, pieces), new Goods(Purse.Silver, material.Int("silver")) * pieces))
            return NoSilver;
        today.Use(pieces);
        // The first quenching creates the weapon; until then the general has none.
        general.Weapon ??= new();
        // With 250 points missing and 100 a piece, 3 pieces are used. They are worth 300, but only
        // 250 are added, so the bar stops exactly at full.
        general.Weapon.Quenched += Math.Min(pieces * each, missing);
        return Quenched;
    }

    private static ForgeResp Begin(Call c, ForgeReq request)
    {
        var general = Owner(c, request.wuJiangName);
        // The materials are taken only once the state is right. ReadyToForge implies a weapon
        // below the last level, so neither the weapon nor its row of materials is missing.
        string tips =
            !IsAt(c, general, State.ReadyToForge) ? NotNow
            : !c.Take(Materials(c, general.Weapon!.Level)) ? NoMaterial
            : Begun;
        if (tips == Begun)
            general.Weapon!.ReadyAt = c.Now + c.Rules.Whole("forgeMinutes") * Minute;
        return new()
        {
            tips = tips,
            success = tips == Begun,
            weapon = c.WeaponOf(general),
            packageItemInfo = c.ChangedStacks(),
        };
    }

    private static FastForgeResp Hurry(Call c, FastForgeReq request)
    {
        var general = Owner(c, request.wuJiangName);
        string tips =
            !IsAt(c, general, State.InForging) ? NotNow
            : !c.Take(Purse.Gold, HurryPrice(c, general.Weapon!)) ? NoGold
            : Hurried;
        // Set to now and not to 0: a time that has come makes the state ForgeDone, while 0 would
        // put the weapon back to ReadyToForge. The level rises only in Collect.
        if (tips == Hurried)
            general.Weapon!.ReadyAt = c.Now;
        return new()
        {
            tips = tips,
            success = tips == Hurried,
            weapon = c.WeaponOf(general),
            wuJ = c.Summary(general.Name),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>For every minute begun. The client's clock may be a little ahead: nobody pays more than he was shown.</summary>
    private static long HurryPrice(Call c, ForgedWeapon weapon)
    {
        const int Ahead = 2000;
        // Rounds up after two seconds are let go. With 121,000 ms left, 119,000 count and 2
        // minutes are paid; with 125,000 ms left it is 3. In the last two seconds the price is 0.
        long minutes = (c.Until(weapon.ReadyAt) - Ahead + Minute - 1) / Minute;
        return minutes * c.Rules.Whole("forgeMinutePrice");
    }

    private static ForgeCompleteResp Collect(Call c, ForgeCompleteReq request)
    {
        var general = Owner(c, request.wuJiangName);
        bool isDone = IsAt(c, general, State.ForgeDone);
        if (isDone)
        {
            // The three changes belong together. If ReadyAt stayed, the weapon below its last
            // level would still be ForgeDone and could be collected again; if the bar stayed full,
            // the next level would need no quenching. From level 2 with a full bar, the bonus goes
            // from 2.5 to 3 forgings.
            var weapon = general.Weapon!;
            weapon.Level++;
            weapon.Quenched = 0;
            weapon.ReadyAt = 0;
        }
        return new()
        {
            tips = isDone ? Forged : NotNow,
            success = isDone,
            weapon = c.WeaponOf(general),
            wuJ = c.Summary(general.Name),
            wujiangdetial = c.Detail(general),
        };
    }
}
