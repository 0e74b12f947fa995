/*
 * Serves the details of generals and raises their levels with potions, one at a time or
 * automatically. Feed and FeedUpTo both ask Refusal first whether the general can still learn,
 * then spend potions through Doses and pass the experience to GainExp with a level limit. That
 * limit is the player's level, except that Feed allows new players a head start.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The detail window of generals, and their training with potions.</summary>
public sealed class GeneralFeature : IFeature
{
    /// <summary>
    /// NoLevel also means that nothing stands in the way: both training methods go on only with it,
    /// and answer with it when experience was gained but no level.
    /// </summary>
    private const int NoLevel = 0,
        LevelGained = 1,
        TopLevel = 2,
        PlayerLevel = 3,
        NoPotion = 4,
        TooMuch = 5;

    /// <summary>Up to here a new player's generals may run ahead of him, one potion at a time.</summary>
    private const int HeadStart = 10;

    public void Map(Router router)
    {
        router.Map<VelkWuJiangReq, VelkWuJiang>("WuJiangDetail", (c, q) => c.Detail(c.Owned(q.wuJiangName)));
        router.Map<ServerAccept, WuJiangDetailAddAttribute>(
            "WuJiangDetailAddAttribute",
            (c, _) => new() { zlzyAttribute = TitleFeature.Totals(c), yybgAddAtrributte = TrigramFeature.Totals(c) }
        );
        router.Map<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>("WuJiangLevelup", Feed);
        router.Map<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(
            "WuJiangAutoLevelOnce",
            (c, q) => FeedUpTo(c, c.Owned(q.name), 1)
        );
        // The rules' highest level is merely a number large enough; FeedUpTo cuts the target down
        // to the player's level.
        router.Map<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(
            "WuJiangAutoLevelup",
            (c, q) => FeedUpTo(c, c.Owned(q.name), c.Rules.MaxLevel)
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.wuJiangs = c.Summaries();
        main.wuJiangDetails = [.. c.Player.Generals.Select(c.Detail)];
        main.yaoShuis = Potions(c).Kinds;
        main.gradeFightDicInfos = Grades.Bands(c);
        var info = main.sysInfo!;
        info.maxWuJiangLevel = c.Rules.MaxLevel;
        c.Open("generals", (level, stage) => (info.wujiangDetailLevel, info.wujiangDetailLevelId) = (level, stage));
        c.Open("training", (level, stage) => (info.levelupLevel, info.levelupLevelId) = (level, stage));
    }

    private static Doses Potions(Call c) => new(c, "srv_potion", Deed.Potion);

    private static VelkWuJiangLevelupResp Feed(Call c, VelkWuJiangLevelupReq request)
    {
        Call.Require(c.IsUnlocked("training"), GameError.Locked);
        var general = c.Owned(request.wuJiangName);
        var potion = Potions(c)[request.yaoshuiID];
        // A player at level 4 may feed generals up to level 10. The automatic training has no such
        // allowance.
        int top = c.Player.Level < HeadStart ? HeadStart : c.Player.Level,
            level = general.Level;
        int status =
            Refusal(c, general, top)
            ?? (
                c.Count(potion.name) == 0 ? NoPotion
                : Doses.IsWaste(potion, c.Room(general, top)) ? TooMuch
                : NoLevel
            );
        // With room for 499 experience a potion of 1000 is refused as TooMuch; with room for 500
        // it is used.
        if (status == NoLevel)
        {
            Potions(c).Use(potion, 1);
            c.GainExp(general, potion.exp, top);
            if (general.Level > level)
                status = LevelGained;
        }
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            yaoshui = c.Stack(potion.name),
        };
    }

    private static VelkWuJiangAutoLevelupResp FeedUpTo(Call c, GeneralState general, int levels)
    {
        Call.Require(c.IsUnlocked("training"), GameError.Locked);
        int level = general.Level,
            top = Math.Min(c.Player.Level, level + levels);
        // Also stops a general above the player's level, for whom the range below would have a
        // negative length.
        int status = Refusal(c, general, c.Player.Level) ?? (Potions(c).AreGone ? NoPotion : NoLevel);
        if (status == NoLevel)
        {
            // Measured to the player's level, not to the target, so a potion that overshoots the
            // target isn't counted as waste while the general can still use it.
            long room = c.Room(general, c.Player.Level);
            // At the player's own level there is still room below the next one.
            long need =
                top == level
                    ? room
                    : Enumerable.Range(level, top - level).Sum(l => (long)c.Rules.Level(l).GeneralExp) - general.Exp;
            // For a general at level 5 with 30 experience and a target of 6, the need is the cost
            // of level 5 minus 30.
            long gained = Potions(c).Spend(need, room);
            c.GainExp(general, gained, c.Player.Level);
            // Potions were in stock, so gaining nothing means that even the smallest would mostly
            // be lost.
            status =
                gained == 0 ? TooMuch
                : general.Level > level ? LevelGained
                : NoLevel;
        }
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            items = c.ChangedStacks(),
        };
    }

    /// <summary>Null when the general can still learn something.</summary>
    private static int? Refusal(Call c, GeneralState general, int top) =>
        general.Level >= c.Rules.MaxLevel ? TopLevel
        : general.Level > top || general.Level == top && general.Exp >= c.Rules.Level(top).GeneralExp - 1 ? PlayerLevel
        : null;
}
