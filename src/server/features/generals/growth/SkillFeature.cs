/*
 * Raises the skills of generals with silver and skill points, breaks their level limits with
 * books, and refills the points for gold. Each break level has a highest skill level, so the two
 * actions take turns: Raise goes up to the limit, Break opens the next one. OpenChests uses the
 * same tables to hand out the books that the player's generals lack. Requests and records count
 * skills from 1, while general.Skills and the keys of the book table count from 0.
 */
using Banners.Messages;
using BreakStatus = Banners.Messages.VelkSkillBreakupStatus;
using LevelStatus = Banners.Messages.VelkSkillLevelupStatus;

namespace Banners.Server;

/// <summary>The three skills of a general: levels for silver and skill points, breakthroughs for books.</summary>
public sealed class SkillFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkSkillLevelupReq, VelkSkillLevelupResp>("SkillLevelup", Raise);
        router.Map<VelkSkillBreakupReq, VelkSkillBreakupResp>("SkillBreakup", Break);
        // Refill runs before PlayerInfo is read, so the answer already shows the new points.
        router.Map<ServerAccept, VelkResetSkillNumResp>(
            "ResetSkillNum",
            (c, _) => new() { success = Refill(c), playerInfo = c.PlayerInfo() }
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        info.maxSkillLevel = c.Rules.MaxLevel;
        info.maxSkillBreakLevel = LastBreak(c);
        info.skillPrice = c.Rules.Whole("skillPrice");
        info.unlockSkill0 = c.Rules.SkillBreakLevel(0);
        info.unlockSkill1 = c.Rules.SkillBreakLevel(1);
        info.unlockSkill2 = c.Rules.SkillBreakLevel(2);
        c.Open("skills", (level, stage) => (info.skillupLevel, info.skillupLevelId) = (level, stage));
    }

    public void Describe(Call c, GeneralState general, VelkWuJiang detail)
    {
        (detail.activeSkillCost, detail.activeSkillMat, detail.activeSkillNextAttr) = Next(detail.activeSkill);
        (detail.autoSkill1Cost, detail.autoSkill1Mat, detail.autoSkill1NextAttr) = Next(detail.autoSkill1);
        (detail.autoSkill2Cost, detail.autoSkill2Mat, detail.autoSkill2NextAttr) = Next(detail.autoSkill2);

        (int, VelkUseMaterial, VelkSkillAttr) Next(VelkSkill record)
        {
            var skill = general.Skills[record.type - 1];
            // The preview moves only the level, up to MaxLevel; the break level stays, since it is
            // bought separately.
            var next = new VelkSkillAttr
            {
                resName = record.detail.resName,
                level = Math.Min(skill.Level + 1, c.Rules.MaxLevel),
                breakLevel = skill.BreakLevel,
            };
            return (Price(c, skill), Book(c, general, record.type - 1, skill.BreakLevel), next);
        }
    }

    /// <summary>Silver for the next level.</summary>
    public static int Price(Call c, Grown skill) => PriceAt(c, skill.Level);

    /// <summary>
    /// Used for the shown price and for each level in Raise, so the two agree.
    /// </summary>
    private static int PriceAt(Call c, int level) => LevelPrices.Skill(c.Rules.Whole("skillPrice"), level);

    /// <summary>
    /// What chests of books hold. There are hundreds of kinds, so chance would hardly ever bring the right one: they hold what is
    /// missing next, for the team before everybody else.
    /// </summary>
    public static IEnumerable<Goods> OpenChests(Call c, int count)
    {
        // Lists each breakthrough that a skill still lacks: at break level 2 with a last one of 5,
        // these are steps 2, 3 and 4. Steps whose level is already reached come first, then
        // generals in the formation, then lower steps. Math.Max keeps the length from going below
        // zero, which Range would reject.
        var needs =
            from general in c.Player.Generals
            from index in Enumerable.Range(0, general.Skills.Count)
            let skill = general.Skills[index]
            from step in Enumerable.Range(skill.BreakLevel, Math.Max(0, LastBreak(c) - skill.BreakLevel))
            let isDue = skill.Level >= MostLevel(c, step)
            orderby isDue descending, c.Player.Formation.Contains(general.Name) descending, step, index
            select Book(c, general, index, step);
        foreach (var book in needs)
        {
            // Fills up only what is short, as far as the chests last: with 5 needed, 2 owned and
            // 10 chests left, it gives 3 and leaves 7.
            int given = (int)Math.Clamp(book.needCount - c.Count(book.name), 0, count);
            count -= given;
            if (given > 0)
                yield return new(book.name, given);
        }
        // Nobody needs any: these wait for a general who is still to come.
        var all = c.Rules.Data["skill_mat"].Rows.Where(row => row.Int("breakLevel") < LastBreak(c)).ToList();
        // Leftover chests give one random book each, from the steps below the last break level, as
        // nothing is broken beyond it.
        for (; count > 0; count--)
            yield return new(c.Random.AnyOf(all).Key, 1);
    }

    /// <summary>
    /// The rows start at break level 0, hence the - 1: six rows, 0 to 5, make 5 the last. Its row
    /// is still needed for the level limit there.
    /// </summary>
    private static int LastBreak(Call c) => c.Rules.Data["skillbreakuplevel"].Rows.Count() - 1;

    private static int MostLevel(Call c, int breakLevel) => c.Rules.Data["skillbreakuplevel"][$"{breakLevel}"].Int("level");

    private static VelkUseMaterial Book(Call c, GeneralState general, int index, int breakLevel) =>
        PlayerRecords.Material(c.Rules.Data["wujiangskillupmat"].Find($"{general.Name}_SK{index}_{breakLevel}"), "skillMat");

    /// <summary>
    /// Type 0 becomes index -1, which finds nothing just like a type that is too high, and both end
    /// in CannotUse.
    /// </summary>
    private static Grown Skill(GeneralState general, int type) =>
        general.Skills.ElementAtOrDefault(type - 1) ?? throw new GameError(GameError.CannotUse);

    /// <summary>
    /// The feature must be unlocked, and the general himself must have broken through far enough
    /// for this particular skill.
    /// </summary>
    private static bool IsOpen(Call c, GeneralState general, int type) =>
        c.IsUnlocked("skills") && general.BreakLevel >= c.Rules.SkillBreakLevel(type - 1);

    private static int Points(Call c) => c.Player.SkillPoints.At(c.Now, c.SkillPointRule());

    private static VelkSkillLevelupResp Raise(Call c, VelkSkillLevelupReq request)
    {
        var general = c.Owned(request.owner);
        var skill = Skill(general, request.type);
        // A skill that isn't open and a level that differs from what the client saw both give
        // Locked. Only then are limits, points and silver looked at.
        int status =
            IsOpen(c, general, request.type) && skill.Level == request.level
                ? LevelRefusal(c, general, skill) ?? LevelStatus.success
                : LevelStatus.Locked;
        // "Level all" may spend every point that is there, otherwise one level is bought.
        // LevelRefusal has made sure of at least one point and the silver for the first level.
        if (status == LevelStatus.success)
            Raise(c, general, skill, request.islevelAll ? Points(c) : 1);
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>
    /// The general's own level is checked before the break limit, so a skill stopped by both is
    /// told MaxLevel, not NeedBreakup.
    /// </summary>
    private static int? LevelRefusal(Call c, GeneralState general, Grown skill) =>
        skill.Level >= general.Level ? LevelStatus.MaxLevel
        : skill.Level >= MostLevel(c, skill.BreakLevel) ? LevelStatus.NeedBreakup
        : Points(c) < 1 ? LevelStatus.SkillNumNotEnough
        : !c.Has(Purse.Silver, Price(c, skill)) ? LevelStatus.MoneyNotEnough
        : null;

    private static void Raise(Call c, GeneralState general, Grown skill, int most)
    {
        // The lower limit wins: with the general at 50 and a break limit of 40, a skill at 38
        // gains at most 2 levels, however many points are left.
        int cap = Math.Min(general.Level, MostLevel(c, skill.BreakLevel));
        var bought = LevelPrices
            .Bought([skill.Level], cap, c.Count(Purse.Silver), level => PriceAt(c, level))
            .Take(most)
            .ToList();
        // Silver, points and levels all follow from the same settled list, one point for each
        // level.
        c.Take(Purse.Silver, bought.Sum(static level => level.Price));
        c.Player.SkillPoints.Add(c.Now, c.SkillPointRule(), -bought.Count);
        skill.Level += bought.Count;
        c.Did(Deed.SkillLevel, bought.Count);
    }

    private static VelkSkillBreakupResp Break(Call c, VelkSkillBreakupReq request)
    {
        var general = c.Owned(request.owner);
        var skill = Skill(general, request.type);
        var book = Book(c, general, request.type - 1, skill.BreakLevel);
        // Taking the book is the last test and also the payment, so an earlier refusal costs
        // nothing. The skill must have reached the limit of its break level first.
        int status =
            !IsOpen(c, general, request.type) || skill.BreakLevel != request.breakLevel ? BreakStatus.Locked
            : skill.BreakLevel >= LastBreak(c) ? BreakStatus.maxLevel
            : skill.Level < MostLevel(c, skill.BreakLevel) ? BreakStatus.LevelNotEnough
            : !c.Take(book.name, book.needCount) ? BreakStatus.NoMat
            : BreakStatus.success;
        if (status == BreakStatus.success)
            skill.BreakLevel++;
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            mat = c.ChangedStacks().FirstOrDefault(),
        };
    }

    private static bool Refill(Call c)
    {
        // Checked before paying, so full points never cost gold. The price is the same however
        // many are missing.
        int missing = c.SkillPointRule().Limit - Points(c);
        if (!c.IsUnlocked("skills") || missing <= 0 || !c.Take(Purse.Gold, c.Rules.Whole("skillPointPrice")))
            return false;
        c.Player.SkillPoints.Add(c.Now, c.SkillPointRule(), missing);
        return true;
    }
}
