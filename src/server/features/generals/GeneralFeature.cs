using Banners.Messages;

namespace Banners.Server;

/// <summary>The detail window of generals, and their training with potions.</summary>
public sealed class GeneralFeature : IFeature
{
    private const int NoLevel = 0,
        LevelGained = 1,
        TopLevel = 2,
        PlayerLevel = 3,
        NoPotion = 4;

    /// <summary>Up to here a new player's generals may run ahead of him, one potion at a time.</summary>
    private const int HeadStart = 10;

    public void Map(Router router)
    {
        router.Map<VelkWuJiangReq, VelkWuJiang>("WuJiangDetail", (c, q) => c.Detail(Owned(c, q.wuJiangName)));
        router.Map<VelkWuJiangLevelupReq, VelkWuJiangLevelupResp>("WuJiangLevelup", Feed);
        router.Map<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(
            "WuJiangAutoLevelOnce",
            (c, q) => FeedUpTo(c, Owned(c, q.name), 1)
        );
        router.Map<VelkWuJiangAutoLevelupReq, VelkWuJiangAutoLevelupResp>(
            "WuJiangAutoLevelup",
            (c, q) => FeedUpTo(c, Owned(c, q.name), c.Rules.MaxLevel)
        );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        main.wuJiangs = c.Summaries();
        main.wuJiangDetails = [.. c.Player.Generals.Select(c.Detail)];
        main.yaoShuis = [.. Potions(c)];
        var info = main.sysInfo!;
        (info.maxWuJiangLevel, info.maxWuJiangStar) = (c.Rules.MaxLevel, FightData.MAX_STAR);
        (info.maxEquipLevel, info.maxSkillLevel) = (c.Rules.MaxLevel, c.Rules.MaxLevel);
        info.maxEquipStar = c.Rules.Data["breakupunlocklevel"].Rows.Count();
        info.maxSkillBreakLevel = c.Rules.Data["skillbreakuplevel"].Rows.Count() - 1;
        info.maxKillLevel = c.Rules.Data["wujiangkill"].Rows.Count();
        info.unlockSkill0 = c.Rules.SkillBreakLevel(0);
        info.unlockSkill1 = c.Rules.SkillBreakLevel(1);
        info.unlockSkill2 = c.Rules.SkillBreakLevel(2);
        c.Open("generals", (level, stage) => (info.wujiangDetailLevel, info.wujiangDetailLevelId) = (level, stage));
        c.Open("training", (level, stage) => (info.levelupLevel, info.levelupLevelId) = (level, stage));
    }

    private static IEnumerable<VelkYaoShuiItem> Potions(Call c) =>
        c
            .Rules.Data["srv_potion"]
            .Rows.Select(r => new VelkYaoShuiItem
            {
                id = int.Parse(r.Key),
                name = r["item"],
                exp = r.Int("exp"),
            });

    private static VelkWuJiangLevelupResp Feed(Call c, VelkWuJiangLevelupReq request)
    {
        var general = Owned(c, request.wuJiangName);
        var potion = Potions(c).FirstOrDefault(p => p.id == request.yaoshuiID) ?? throw new GameError(GameError.CannotUse);
        int top = c.Player.Level < HeadStart ? HeadStart : c.Player.Level,
            level = general.Level;
        int status = Refusal(c, general, top) ?? (!Drink(c, potion, 1) ? NoPotion : NoLevel);
        if (status == NoLevel)
        {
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
        int level = general.Level,
            top = Math.Min(c.Player.Level, level + levels);
        int status = Refusal(c, general, c.Player.Level) ?? (Potions(c).All(p => c.Count(p.name) == 0) ? NoPotion : NoLevel);
        if (status == NoLevel)
        {
            // At the player's own level there is still room below the next one.
            long need =
                top == level
                    ? c.Rules.Level(level).GeneralExp - 1
                    : Enumerable.Range(level, top - level).Sum(l => (long)c.Rules.Level(l).GeneralExp);
            c.GainExp(general, Spend(c, need - general.Exp), c.Player.Level);
            if (general.Level > level)
                status = LevelGained;
        }
        return new()
        {
            status = status,
            wuJiang = c.Detail(general),
            items = c.ChangedStacks(),
        };
    }

    /// <summary>Large potions first, as long as none of them is wasted; a smaller one covers the rest.</summary>
    private static long Spend(Call c, long need)
    {
        long gained = 0;
        var potions = Potions(c).OrderByDescending(p => p.exp).ToList();
        foreach (var potion in potions)
        {
            long count = Math.Min(c.Count(potion.name), (need - gained) / potion.exp);
            Drink(c, potion, count);
            gained += count * potion.exp;
        }
        if (gained < need && potions.FindLast(p => c.Count(p.name) > 0) is { } last && Drink(c, last, 1))
            gained += last.exp;
        return gained;
    }

    private static bool Drink(Call c, VelkYaoShuiItem potion, long count)
    {
        if (!c.Take(potion.name, count))
            return false;
        c.Did(Deed.Potion, count);
        return true;
    }

    /// <summary>Null when the general can still learn something.</summary>
    private static int? Refusal(Call c, GeneralState general, int top) =>
        general.Level >= c.Rules.MaxLevel ? TopLevel
        : general.Level > top || general.Level == top && general.Exp >= c.Rules.Level(top).GeneralExp - 1 ? PlayerLevel
        : null;

    private static GeneralState Owned(Call c, string name) => c.Player.General(name) ?? throw new GameError(GameError.NoItem);
}
