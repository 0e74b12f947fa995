/*
 * Runs the wise skills, which a player activates with shards, feeds with shards or books and
 * advances for a price. Progress lives in c.Player.WiseSkills, while costs and definitions come
 * from rule tables. StateOf derives from level and advance count whether a skill can be fed,
 * advanced or neither, and InState holds Intensify and Advance to that state. Both finish in Rise,
 * which turns stored experience into levels, and answer with Record. Team building uses OpenSlots
 * to limit how many skills go along.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The strategist's skills: activated with shards, fed up to a cap, and advanced beyond it.</summary>
public sealed class WiseSkillFeature : IFeature
{
    private const int Refused = 1,
        LevelsPerAdvance = 10;
    /// <summary>
    /// Names the feature's own unlock and is also the first entry of slots, so the first place
    /// opens together with the feature.
    /// </summary>
    private const string Feature = "wiseskills";

    /// <summary>The rows of srv_unlock that open a team's places.</summary>
    private static readonly string[] slots = [Feature, "wiseslot2", "wiseslot3"];

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkInitWiseSkillResp>("InitWiseSkill", (c, _) => Everything(c));
        router.Map<VelkActivateWiseSkillReq, VelkActivateWiseSkillResp>("ActivateWiseSkill", Activate);
        router.Map<VelkIntensifyWiseSkillReq, VelkIntensifyWiseSkillResp>("IntensifyWiseSkill", Intensify);
        router.Map<VelkAdvanceWiseSkillReq, VelkAdvanceWiseSkillResp>("AdvanceWiseSkill", Advance);
    }

    /// <summary>
    /// Fills fields of main.sysInfo without creating it, so sysInfo must exist before this runs.
    /// </summary>
    public void Load(Call c, VelkMainPBRespExt main)
    {
        var unlock = c.Rules.Unlock(Feature);
        main.sysInfo!.unlockWiseskillLevel = unlock.Level;
        main.sysInfo.unlockWiseskillLevelId = unlock.Stage;
    }

    /// <summary>How many skills a team of this player may take along.</summary>
    public static int OpenSlots(Call c) => Math.Max(1, slots.Count(c.IsUnlocked));

    /// <summary>
    /// A skill the player has not activated yields a record with nothing but its id set, which lets
    /// Everything list all skills through the same method.
    /// </summary>
    public static VelkWiseSkillData Record(Call c, string id) =>
        c.Player.WiseSkills.TryGetValue(id, out var skill)
            ? new()
            {
                skillId = id,
                intensifyLevel = skill.Level,
                advanceLevel = skill.BreakLevel,
                exp = skill.Exp,
                state = (int)StateOf(c, skill),
            }
            : new() { skillId = id };

    /// <summary>
    /// The row count serves as the highest advance. Advance looks rows up by the current
    /// BreakLevel, so their keys have to run from 0 without gaps: three rows need the keys 0, 1 and
    /// 2.
    /// </summary>
    private static int LastAdvance(Call c) => c.Rules.Data["srv_wiseadvance"].Rows.Count();

    /// <summary>
    /// A skill that was never advanced stops at level 10, after one advance at 20, after two at 30.
    /// </summary>
    private static int LevelCap(int advance) => LevelsPerAdvance * (advance + 1);

    /// <summary>
    /// Cost of leaving a level before the skill's own effort is applied. Rise multiplies by effort;
    /// the client gets both factors separately, as requiredExp and expCoefficient.
    /// </summary>
    private static int BaseExp(Call c, int level) => level * c.Rules.Whole("wiseSkillExpStep");

    /// <summary>
    /// Below the cap a skill can only be fed, at the cap only advanced, and at the cap with no
    /// advance left it is finished. With three advance rows that end is level 40.
    /// </summary>
    private static VelkWiseSkillState StateOf(Call c, LearntWiseSkill skill) =>
        skill.Level < LevelCap(skill.BreakLevel) ? VelkWiseSkillState.intensify
        : skill.BreakLevel < LastAdvance(c) ? VelkWiseSkillState.advance
        : VelkWiseSkillState.maxLevel;

    /// <summary>Every skill is listed, also those not activated: with none the client would ask again at every redraw.</summary>
    private static VelkInitWiseSkillResp Everything(Call c)
    {
        var skills = c.Rules.Data["srv_wiseskill"].Rows.ToList();
        int lastLevel = LevelCap(LastAdvance(c));
        return new()
        {
            wiseSkills = skills.ConvertAll(rule => Definition(c, rule)),
            wiseSkillDatas = skills.ConvertAll(rule => Record(c, rule.Key)),
            skillIntensifys =
            [
                .. Enumerable
                    .Range(1, lastLevel)
                    .Select(level => new VelkIntensify { level = level, requiredExp = BaseExp(c, level) }),
            ],
            intensifyItems = [.. Books(c)],
            advanceConsumes =
            [
                .. skills.SelectMany(rule => c.Rules.Data["srv_wiseadvance"].Rows.Select(step => Price(rule.Key, step))),
            ],
            skillConstantData = new() { maxIntensifyLevel = lastLevel, maxAdvanceLevel = LastAdvance(c) },
            openLevels = [.. slots.Select(slot => c.Rules.Unlock(slot).Level)],
        };
    }

    private static VelkWiseSkill Definition(Call c, Table.Row rule) =>
        new()
        {
            skillId = rule.Key,
            type = rule.Int("type"),
            expCoefficient = rule.Int("effort"),
            activateItemId = rule["shard"],
            activateItemNum = rule.Int("shards"),
            fragmentItemId = rule["shard"],
            fragmentExp = c.Rules.Whole("wiseShardExp"),
        };

    private static IEnumerable<VelkIntensifyItem> Books(Call c) =>
        c
            .Rules.Data["srv_wisebook"]
            .Rows.Select(book => new VelkIntensifyItem { itemId = book.Key, exp = book.Int("exp") })
            .OrderBy(book => book.exp);

    private static VelkAdvanceConsume Price(string skill, Table.Row step) =>
        new()
        {
            skillId = skill,
            level = step.Int("level"),
            consume1Id = step["first"],
            consume1Num = step.Int("firstCount"),
            consume2Id = step["second"],
            consume2Num = step.Int("secondCount"),
        };

    /// <summary>The player's skill, if it is in the state that a request needs.</summary>
    private static LearntWiseSkill? InState(Call c, string id, VelkWiseSkillState state) =>
        c.Rules.Data["srv_wiseskill"].Find(id) != null
        && c.Player.WiseSkills.TryGetValue(id, out var skill)
        && StateOf(c, skill) == state
            ? skill
            : null;

    private static VelkActivateWiseSkillResp Activate(Call c, VelkActivateWiseSkillReq request)
    {
        // Take stands last because it spends the shards: a locked feature, an unknown skill or one
        // already activated is refused before anything is paid.
        if (
            !c.IsUnlocked(Feature)
            || c.Rules.Data["srv_wiseskill"].Find(request.skillId) is not { } rule
            || c.Player.WiseSkills.ContainsKey(rule.Key)
            || !c.Take(rule["shard"], rule.Int("shards"))
        )
            return new() { code = Refused };
        c.Player.WiseSkills[rule.Key] = new();
        c.Achieved(Deed.WiseSkills, c.Player.WiseSkills.Count);
        return new() { wiseSkillData = Record(c, rule.Key), items = c.ChangedStacks() };
    }

    /// <summary>One item; or with one key its shards and then the books from the smallest on, until the cap is reached.</summary>
    private static VelkIntensifyWiseSkillResp Intensify(Call c, VelkIntensifyWiseSkillReq request)
    {
        // Also ensures that the skill's rule exists, so the lookup by skillId below needs no check
        // of its own.
        if (InState(c, request.skillId, VelkWiseSkillState.intensify) is not { } skill)
            return new() { code = Refused };
        var definition = Definition(c, c.Rules.Data["srv_wiseskill"][request.skillId]);
        // The order matters for the one-key request: shards are eaten first, then books by rising
        // experience, so the large books are kept for last.
        List<VelkIntensifyItem> foods = [new() { itemId = definition.fragmentItemId, exp = definition.fragmentExp }, .. Books(c)];
        // A normal request eats a single item of the named kind; the one-key request is bounded
        // only by the cap and the stock.
        int most = request.isOneVelkKey ? int.MaxValue : 1,
            gained = 0;
        foreach (var food in foods.Where(food => request.isOneVelkKey || food.itemId == request.item.itemId))
        {
            // The cap is tested again before each item because Rise may just have reached it.
            // Experience beyond the cap from the last item stays in skill.Exp.
            for (int eaten = 0; eaten < most && skill.Level < LevelCap(skill.BreakLevel) && c.Has(food.itemId, 1); eaten++)
            {
                c.Take(food.itemId, 1);
                gained += food.exp;
                skill.Exp += food.exp;
                Rise(c, skill, definition.expCoefficient);
            }
        }
        // Nothing was eaten, for example because the named item is no food for this skill or none
        // is in stock.
        if (gained == 0)
            return new() { code = Refused };
        return new()
        {
            wiseSkillData = Record(c, request.skillId),
            items = c.ChangedStacks(),
            totalAddExp = gained,
        };
    }

    private static VelkAdvanceWiseSkillResp Advance(Call c, VelkAdvanceWiseSkillReq request)
    {
        if (InState(c, request.skillId, VelkWiseSkillState.advance) is not { } skill)
            return new() { code = Refused };
        // The row is keyed by the advances already made, so the first advance pays the price in
        // row 0.
        var price = Price(request.skillId, c.Rules.Data["srv_wiseadvance"][$"{skill.BreakLevel}"]);
        if (!c.Take(new Goods(price.consume1Id, price.consume1Num), new Goods(price.consume2Id, price.consume2Num)))
            return new() { code = Refused };
        // Must come before Rise: it lifts the cap by ten levels, and only then can the experience
        // stored at the old cap be turned into levels.
        skill.BreakLevel++;
        Rise(c, skill, c.Rules.Data["srv_wiseskill"][request.skillId].Int("effort"));
        return new() { wiseSkillData = Record(c, request.skillId), items = c.ChangedStacks() };
    }

    /// <summary>What is left over at the cap waits for the advance.</summary>
    private static void Rise(Call c, LearntWiseSkill skill, int effort)
    {
        // With effort 3 and a step of 20, leaving level 4 costs 3 * 4 * 20 = 240. A skill with 300
        // experience goes to level 5 and keeps 60, too little for the next 300. The increment
        // inside the subtraction charges the old level's cost.
        while (skill.Level < LevelCap(skill.BreakLevel) && skill.Exp >= effort * BaseExp(c, skill.Level))
            skill.Exp -= effort * BaseExp(c, skill.Level++);
    }
}
