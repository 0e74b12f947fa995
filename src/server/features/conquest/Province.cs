/*
 * Works out what one conquered state yields its holder and reports it to the client. Growth does
 * not tick: the saved record holds the amounts at its last settlement, and ProsperityNow and
 * PoolNow add what the time since then brought, up to a cap. Settle writes those amounts back, so
 * it has to run before a level, a title or a governor changes, or the new pace would count for the
 * past as well. The ConquestProgress extensions turn the one counter of wins into difficulty,
 * cities taken and barriers reached.
 */
using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>One state of one player. Once he holds it, its prosperity and its pool of tribute grow by the hour.</summary>
public sealed class Province(Call c, int id)
{
    public const string Tribute = "money_zl";

    private ConquestState Conquest => c.Player.Conquest;
    /// <summary>
    /// Looked up afresh on each use, so a Province made before Take sees the state as held
    /// afterwards.
    /// </summary>
    private ProvinceState? Held => Conquest.Provinces.GetValueOrDefault(id);

    public bool IsHeld => Held != null;
    /// <summary>
    /// State 1 is open from the start; state 3 needs the wins of two whole states, 2 * OfState.
    /// </summary>
    public bool IsOpen => id is >= 1 and <= ConquestBarrier.States && Conquest.Wins >= (id - 1) * ConquestBarrier.OfState;

    private int Level => Held?.Level ?? 1;
    private bool IsAtTop => Level >= c.Rules.Whole("stateTopLevel");
    private int Needed => c.Rules.Whole("stateProsperityPerLevel") * Level;
    private int Output => c.Rules.Whole("stateTribute") + Level;
    private int PoolSize => c.Rules.Whole("statePoolHours") * Output;
    /// <summary>
    /// Points per hour. The titles of all its governors are summed here, so titles 2 and 3 add five
    /// times stateGrowthPerTitle, while Tier takes only the highest.
    /// </summary>
    private int Growth => c.Rules.Whole("stateGrowth") + c.Rules.Whole("stateGrowthPerTitle") * Titles.Sum();

    /// <summary>A clock that was set back brings nothing.</summary>
    private long Unsettled => Held is { } held ? Math.Max(0, c.Now - held.Settled) : 0;
    /// <summary>
    /// Kept in points times milliseconds, like the pool, so fractions of a point survive between
    /// settlements. With 150 points saved, a growth of 10 and three hours gone it is 180 * Hour,
    /// cut off at Needed * Hour. At the top level it is 0, below any positive need, so Raise
    /// refuses.
    /// </summary>
    private long ProsperityNow =>
        Held is { } held && !IsAtTop ? Math.Min(Needed * Hour, held.Prosperity + Growth * Unsettled) : 0;
    private long PoolNow => Held is { } held ? Math.Min(PoolSize * Hour, held.Pool + Output * Unsettled) : 0;

    /// <summary>
    /// Seats without a governor come as null and are dropped by OfType.
    /// </summary>
    private IEnumerable<int> Titles => ConquestBarrier.CitiesOf(id).Select(GovernorOf).OfType<string>().Select(Conquest.TitleOf);

    /// <summary>The highest title among its governors; 0 without one.</summary>
    private int Tier => Titles.DefaultIfEmpty().Max();

    public IEnumerable<VelkStateAttribute> BonusesInForce
    {
        get
        {
            int tier = Tier;
            return c.Rules.Conquest.StateBonuses[id].Where(bonus => bonus.titleSid <= tier);
        }
    }

    public static IEnumerable<Province> All(Call c) =>
        Enumerable.Range(1, ConquestBarrier.States).Select(id => new Province(c, id));

    /// <summary>Before anything changes that sets the pace of a state: what has grown so far has grown at the old one.</summary>
    public static void SettleAll(Call c)
    {
        foreach (var province in All(c))
            province.Settle();
    }

    private void Settle()
    {
        if (Held is not { } held)
            return;
        // Both amounts are worked out from held.Settled, so that moves last; moved first, the time
        // in between would be lost. Max keeps it in place under a clock that was set back, or the
        // same hours would count twice later.
        held.Prosperity = ProsperityNow;
        held.Pool = PoolNow;
        held.Settled = Math.Max(held.Settled, c.Now);
    }

    /// <summary>A later campaign leaves a state as it is.</summary>
    public void Take() => Conquest.Provinces.TryAdd(id, new() { Pool = c.Rules.Whole("stateFirstPool") * Hour, Settled = c.Now });

    public bool Celebrate()
    {
        Held?.Celebrated = true;
        return IsHeld;
    }

    public bool Raise()
    {
        if (Held is not { } held || ProsperityNow < Needed * Hour)
            return false;
        // Settles at the old level, so that the pool's past hours do not count at the higher
        // output. No prosperity carries over: it was capped at the need that is now spent.
        Settle();
        held.Level++;
        held.Prosperity = 0;
        return true;
    }

    /// <summary>Pays the pool out and answers how much it was.</summary>
    public int Collect()
    {
        if (Held is not { } held)
            return 0;
        Settle();
        // Only whole points are paid and the rest stays: 2.5 * Hour in the pool pays 2 and leaves
        // 0.5 * Hour.
        int tribute = (int)(held.Pool / Hour);
        held.Pool -= tribute * Hour;
        c.Give(Tribute, tribute);
        return tribute;
    }

    /// <summary>
    /// A seat whose general is not found among the player's counts as vacant, though its entry
    /// stays.
    /// </summary>
    private string? GovernorOf(int city) =>
        Conquest.Governors.TryGetValue(city, out string? general) && c.Player.General(general) != null ? general : null;

    // ---- what the client is told ----

    public VelkStateFull Full() =>
        new()
        {
            stateDeo = Status(),
            stateUp = new()
            {
                id = Level,
                needBoom = Needed,
                outResource = Output,
                awardMax = PoolSize,
            },
            stateAttribute = [.. c.Rules.Conquest.StateBonuses[id]],
        };

    public VelkStateDso Status() =>
        new()
        {
            stateSid = id,
            currentLevel = Level,
            currentBoom = (int)(ProsperityNow / Hour),
            currentAward = (int)(PoolNow / Hour),
            isPass = IsHeld,
            show = Held is { Celebrated: true },
            cityInfos =
            [
                .. ConquestBarrier
                    .CitiesOf(id)
                    .Where(city => ConquestBarrier.Before(city, 1)[0].Step <= Conquest.Wins)
                    .Select(CityStatus),
            ],
            stateArrtributeSid = Tier,
            addBoomSpeed = Growth,
            difficultyStateAwards = PassAward.Statuses(c, id, PassAward.OfState),
            difficulty = Conquest.Difficulty(),
        };

    private VelkCityDso CityStatus(int city)
    {
        // These are the barriers of the current difficulty, while isPass asks about the first.
        // TrueForAll also holds for an empty list, so show is true for a city with no barrier
        // reached yet at that difficulty.
        var barriers = Conquest.Reached(city, Conquest.Difficulty());
        string? governor = GovernorOf(city);
        return new()
        {
            citySid = city,
            isPass = Conquest.HasTaken(city, 1),
            show = barriers.TrueForAll(barrier => barrier.isPass),
            wuJiangName = governor ?? "",
            titleLevel = governor == null ? 0 : Conquest.TitleOf(governor),
            barrierDso = barriers,
            difficultyCityAwards = PassAward.Statuses(c, id, city),
        };
    }
}

/// <summary>What follows from the number of barriers won.</summary>
public static class ConquestProgress
{
    /// <summary>
    /// The barrier whose step equals Wins is the next to fight, so its difficulty is the current
    /// one; Min holds it at the last once all are won.
    /// </summary>
    public static int Difficulty(this ConquestState conquest) =>
        Math.Min(ConquestBarrier.Difficulties, new ConquestBarrier(conquest.Wins).Difficulty);

    /// <summary>
    /// A step equals the wins needed to reach it: after 5 wins, steps 0 to 4 are won and step 5 is
    /// next. A city is taken once its last barrier's step is below Wins.
    /// </summary>
    public static bool HasTaken(this ConquestState conquest, int city, int difficulty) =>
        conquest.Wins > ConquestBarrier.Before(city, difficulty)[^1].Step;

    /// <summary>A city's barriers that are won, and the next one. The client lets him attack whichever it is told of.</summary>
    public static List<VelkBarrierDso> Reached(this ConquestState conquest, int city, int difficulty) =>
        [
            .. ConquestBarrier
                .Before(city, difficulty)
                .Where(barrier => barrier.Step <= conquest.Wins)
                .Select(barrier => new VelkBarrierDso { barrierSid = barrier.Id, isPass = barrier.Step < conquest.Wins }),
        ];
}
