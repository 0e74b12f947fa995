/*
 * Serves the two free stamina meals and tells the client when each opens. Sittings derives the
 * day's list from what has been taken today and from MealAt, and State reduces it to the one
 * sitting that matters now. Eat trusts neither the id nor the timing of a request: it asks State
 * first, lets ShareMeal or EatMelons give the stamina, and then sends the new state back.
 * ShareMeal must store MealAt, since the wait for the melons counts from it.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>
/// Free stamina, twice a day and at any hour: the meal waits until it is eaten, and the melons come a while after it.
/// Both may lift the player above his cap.
/// </summary>
public sealed class MealFeature : IFeature
{
    private const int MealId = 1,
        MelonsId = 2;

    // As the client tells the two apart.
    private const int MealKind = 2,
        MelonsKind = 1;
    private const string Meal = "meal",
        Melons = "melons";

    public void Map(Router router) => router.Map<VelkGetFreePowerReq, VelkGetFreePowerResp>("GetFreePower", Eat);

    public void Load(Call c, VelkMainPBRespExt main) => main.freePowerResp = State(c);

    public void Times(Call c, VelkLoadTimeResp times) => times.freePowerTimes = Sittings(c);

    /// <summary>
    /// Gives no sitting while the occasion or the unlock is missing, the meal alone until it is
    /// eaten, and then both, with the melons last.
    /// </summary>
    private static List<VelkFreePowerTime> Sittings(Call c)
    {
        if (c.Running(Occasion.Meal) == null || !c.IsUnlocked(Meal))
            return [];
        var meal = Sitting(c, MealId, MealKind, Meal, c.Now);
        if (!meal.received || !c.IsUnlocked(Melons))
            return [meal];
        return [meal, Sitting(c, MelonsId, MelonsKind, Melons, c.Player.Shop.MealAt + c.Rules.Whole("melonsAfter") * Minute)];
    }

    /// <summary>
    /// The meal passes the present moment as its opening, so it has no wait; State reads a
    /// startTime of 0 as open.
    /// </summary>
    private static VelkFreePowerTime Sitting(Call c, int id, int kind, string name, long opens) =>
        new()
        {
            id = id,
            freePowerType = kind,
            received = c.HasTakenToday(name),
            startTime = c.Until(opens),
            endTime = c.UntilMidnight,
        };

    private static VelkFreePowerResp State(Call c)
    {
        var sittings = Sittings(c);
        // With no sittings the stand-by counts as received, so timesup is false and Eat serves
        // nothing.
        var last = sittings.LastOrDefault() ?? new() { received = true };
        return new()
        {
            id = last.id,
            freePowerType = last.freePowerType,
            timesup = last is { received: false, startTime: 0 },
            times = sittings,
        };
    }

    private static VelkGetFreePowerResp Eat(Call c, VelkGetFreePowerReq request)
    {
        bool isServed = State(c) is { timesup: true } open && open.id == request.id;
        int stamina =
            !isServed ? 0
            : request.id == MealId ? ShareMeal(c, request.wuJiangName)
            : EatMelons(c, request.clickCount);
        if (stamina > 0)
            c.Did(Deed.Meal);
        return new()
        {
            success = stamina > 0,
            addPower = stamina,
            freePowerResp = State(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    /// <summary>
    /// An unknown general gives 0 before the daily attempt is spent, so the player can ask again.
    /// With freePower 20, starExtraPower 2 and a general of 3 stars, the meal gives 26.
    /// </summary>
    private static int ShareMeal(Call c, string name)
    {
        if (c.Player.General(name) is not { } general)
            return 0;
        var actor = c.Rules.Data["actor"][name];
        int stamina = actor.Int("freePower") + actor.Int("starExtraPower") * general.Star;
        c.GiveDaily(Meal, [new(Purse.Stamina, stamina)]);
        c.Player.Shop.MealAt = c.Now;
        return stamina;
    }

    private static int EatMelons(Call c, int taps)
    {
        // Negative taps count as 0 and the division drops the rest: with a least of 10 and 5 taps
        // a point, 23 taps earn 14, which melonsMost may still cut.
        int earned = c.Rules.Whole("melonsLeast") + Math.Max(0, taps) / c.Rules.Whole("melonsTapsAPoint");
        int stamina = Math.Min(earned, c.Rules.Whole("melonsMost"));
        c.GiveDaily(Melons, [new(Purse.Stamina, stamina)]);
        return stamina;
    }
}
