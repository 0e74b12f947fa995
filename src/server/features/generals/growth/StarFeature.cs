/*
 * Spends a general's souls on stars and, once he has them all, on the lamps of his awakenings. The
 * three routes share Serve, which finds the general, checks the unlock, runs one step and reports
 * its code with the new state. Lamps are lit one by one; when all are lit, Awaken raises the
 * awakening and puts them out again. Totals turns both numbers into the gains that Bonus applies
 * and Describe shows.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>A general's own souls buy his stars, and after the last one the lamps of his awakening.</summary>
public sealed class StarFeature : IFeature
{
    private const int Done = 0,
        NoSouls = 1,
        AtTheTop = 3,
        NotNow = 4;

    public void Map(Router router)
    {
        // The star in the request must be the current one, so a repeated click doesn't buy a
        // second star.
        Serve("WuJiangBreakup", (c, general, request) => request.star == general.Star ? AddStar(c, general) : NotNow);
        Serve("WuJiangAwakeup", (c, general, _) => Awaken(c, general));
        Serve("wuJiangActive", (c, general, _) => LightLamp(c, general));

        void Serve(string name, Func<Call, GeneralState, VelkWuJiangBreakupReq, int> step) =>
            router.Map<VelkWuJiangBreakupReq, VelkWuJiangBreakupResp>(
                name,
                (c, request) =>
                {
                    var general = c.Owned(request.name);
                    // The members are filled in order, so the step has already changed the general
                    // when detail, summary and fight rate are read.
                    return new()
                    {
                        breakupStatus = c.IsUnlocked("starup") ? step(c, general, request) : NotNow,
                        detail = c.Detail(general),
                        wuJiangBase = c.Summary(general.Name),
                        fightRate = c.FightRate(),
                    };
                }
            );
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        var info = main.sysInfo!;
        info.maxWuJiangStar = LastStar(c);
        c.Open("starup", (level, stage) => (info.starupLevel, info.starupLevelId) = (level, stage));
    }

    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        // Totals counts dark lamps with the awakening minus one, which would be negative at 0, so
        // it must not be called before the first awakening.
        if (general.Awakening == 0)
            return;
        var totals = Totals(owner, general);
        var added = bonus.Added;
        added.LifePercent += totals.life;
        added.AttackPercent += totals.hurt;
        added.PhyDefense += (int)totals.normalDefense;
        added.MagDefense += (int)totals.magicDefense;
        added.Hit += (int)totals.hitRate;
        added.Dodge += (int)totals.dodge;
        added.Crit += (int)totals.crit;
        added.CritDefense += (int)totals.defCrit;
    }

    public void Describe(Call c, GeneralState general, VelkWuJiang detail)
    {
        var info = detail.wujiangAwakeInfo;
        info.level = general.Awakening;
        info.Maxlevel = c.Rules.Whole("lastAwakening");
        info.needMat = new() { name = Purse.Souls + general.Name, needCount = c.Rules.Whole("lampSouls") };
        if (general.Awakening == 0)
            return;
        // The client knows an awakened general by his lamps, so they are sent at the top too, all dark.
        info.curAwakeItems =
        [
            .. Lamps(c)
                .Select(
                    (gain, id) =>
                        new VelkAwakeItemMat
                        {
                            id = id,
                            addVal = gain,
                            isActive = id < general.Lamps,
                        }
                ),
        ];
        detail.wuJiangAwakeTotalAttribute = Totals(c, general);
    }

    /// <summary>
    /// The row count is taken as the highest star, so the rows must run from 1 without gaps;
    /// AddStar looks them up by star number.
    /// </summary>
    private static int LastStar(Call c) => c.Rules.Data["srv_star"].Rows.Count();

    private static List<int> Lamps(Call c) => [.. c.Rules.Data["srv_lamp"].Rows.Select(lamp => lamp.Int("gain"))];

    private static VelkWujiangAwakeAttribute Totals(Call c, GeneralState general)
    {
        var lamps = Lamps(c);
        // A lit lamp counts once for each awakening, a dark one once less. With a gain of 5,
        // awakening 3 and 2 lamps lit, lamps 0 and 1 give 15 and the others 10. The order of the
        // rows decides which stat a lamp raises, and the eight sums need eight rows.
        int Sum(int lamp) => lamps[lamp] * (lamp < general.Lamps ? general.Awakening : general.Awakening - 1);
        return new()
        {
            life = Sum(0),
            hurt = Sum(1),
            normalDefense = Sum(2),
            magicDefense = Sum(3),
            hitRate = Sum(4),
            dodge = Sum(5),
            crit = Sum(6),
            defCrit = Sum(7),
        };
    }

    private static int AddStar(Call c, GeneralState general)
    {
        // The row of the next star holds its price; when there is none, he has the last star.
        if (c.Rules.Data["srv_star"].Find($"{general.Star + 1}") is not { } next)
            return AtTheTop;
        if (!c.Take(Purse.Souls + general.Name, next.Int("souls")))
            return NoSouls;
        general.Star++;
        // Reports the star that was reached, not a count of steps.
        c.Achieved(Deed.StarUp, general.Star);
        return Done;
    }

    /// <summary>He can awaken, or light the next lamp.</summary>
    internal static bool CanAwaken(Call c, GeneralState general) =>
        general.Star >= LastStar(c)
        && general.Awakening < c.Rules.Whole("lastAwakening")
        && (
            general.Awakening == 0
            || general.Lamps >= Lamps(c).Count
            || c.Player.SoulsOf(general.Name) >= c.Rules.Whole("lampSouls")
        );

    /// <summary>For all the stars and lamps that he lacks.</summary>
    internal static int SoulsToGrow(Call c, GeneralState general)
    {
        // Skips the stars that he has, which relies on the rows lying in star order.
        int stars = c.Rules.Data["srv_star"].Rows.Skip(general.Star).Sum(star => star.Int("souls"));
        // The last awakening has no lamps to light, the first one costs nothing.
        int awakenings = c.Rules.Whole("lastAwakening") - Math.Max(1, general.Awakening);
        // With 5 awakenings, 8 lamps each, and him at awakening 2 with 3 lit, (5 - 2) * 8 - 3 = 21
        // lamps are left. Before the first awakening it is 4 * 8 = 32.
        int lamps = Math.Max(0, awakenings * Lamps(c).Count - general.Lamps);
        return stars + lamps * c.Rules.Whole("lampSouls");
    }

    private static int Awaken(Call c, GeneralState general)
    {
        if (general.Awakening >= c.Rules.Whole("lastAwakening"))
            return AtTheTop;
        // The first awakening asks only for all the stars; later ones need each lamp lit as well.
        if (general.Star < LastStar(c) || general.Awakening > 0 && general.Lamps < Lamps(c).Count)
            return NotNow;
        general.Awakening++;
        // Putting the lamps out loses nothing: all lit at awakening 2 count twice, and all dark at
        // awakening 3 count 3 - 1 = 2 times. The souls were paid lamp by lamp, so this step takes
        // none.
        general.Lamps = 0;
        return Done;
    }

    private static int LightLamp(Call c, GeneralState general)
    {
        if (general.Awakening >= c.Rules.Whole("lastAwakening"))
            return AtTheTop;
        // Lamps exist only after the first awakening, and once all are lit he must awaken before
        // lighting more. Both are checked before the souls are taken.
        if (general.Awakening == 0 || general.Lamps >= Lamps(c).Count)
            return NotNow;
        if (!c.Take(Purse.Souls + general.Name, c.Rules.Whole("lampSouls")))
            return NoSouls;
        general.Lamps++;
        return Done;
    }
}
