/*
 * Holds the rules that escorting and robbing share: what a convoy carries, what a robber takes and
 * what its owner loses or keeps. Amounts are worked out anew from kind and grade, while the convoy
 * itself only remembers whether it was robbed. Ambushes by rivals are planned at departure and
 * carried out late: SpringAmbushes settles those that are due, so it has to run before an owner is
 * shown or paid his cargo. Record enters the outcome of rivals' and players' attacks alike.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What a convoy carries: so much of one thing, and some gold.</summary>
public readonly record struct Cargo(Goods Goods, int Gold)
{
    public int Amount => Cap.Int(Goods.Count);
}

/// <summary>What escorting and robbing share.</summary>
public static class Convoys
{
    public const string Unlock = "escort",
        Robbery = "HuBaoBattle";

    /// <summary>
    /// The first three are the status of a slot as the client gets it; RecordsKept limits the list
    /// of ambushes.
    /// </summary>
    private const int Idle = 0,
        OnTheRoad = 1,
        Arrived = 2,
        RecordsKept = 10;

    public static Table Kinds(Call c) => c.Rules.Data["srv_escortkind"];

    public static Table Grades(Call c) => c.Rules.Data["srv_escortgrade"];

    public static Table Slots(Call c) => c.Rules.Data["srv_escortslot"];

    /// <summary>
    /// The table gives minutes and the clock runs in milliseconds: 30 minutes become 1,800,000.
    /// </summary>
    public static Refill RaidRule(Call c) => new(c.Rules.Whole("mostRaids"), c.Rules.Whole("raidMinutes") * 60_000L);

    public static int RaidsLeft(Call c) => c.Player.Escort.Raids.At(c.Now, RaidRule(c));

    public static int SearchPrice(Call c) => c.Rules.Whole("searchPriceALevel") * c.Player.Level;

    public static bool HasArrived(Call c, Convoy convoy) => c.Until(convoy.Arrives) == 0;

    // ---- what is carried ----

    private static Cargo Laden(Call c, int kind, int grade)
    {
        var size = Grades(c)[$"{grade}"];
        // The goods grow with the hours, the gold hangs on the grade alone: 100 an hour for 4
        // hours make 400. The kind must list exactly one thing in "anHour", or Single throws.
        return new(Kinds(c)[$"{kind}"].GoodsIn("anHour").Single() * size.Int("hours"), size.Int("gold"));
    }

    /// <summary>What a robber gets.</summary>
    public static Cargo Booty(Call c, int kind, int grade)
    {
        var goods = Laden(c, kind, grade).Goods;
        // The division rounds down, and at least 1 is taken: 30 percent of 5 gives 1, and 30
        // percent of 2 would give 0 but is raised to 1.
        long taken = Math.Max(1, goods.Count * c.Rules.Whole("bootyPercent") / 100);
        return new(goods with { Count = taken }, c.Rules.Whole("bootyGold"));
    }

    /// <summary>What the owner misses of it when it arrives: no more gold than there was.</summary>
    public static Cargo Loss(Call owner, int kind, int grade)
    {
        var laden = Laden(owner, kind, grade);
        var booty = Booty(owner, kind, grade);
        // The owner also misses the trade bonus on what was taken. With 100 laden, 20 taken and a
        // share of 0.1, that is 110 - 88 = 22. Taking the difference of two rounded amounts lets
        // Left come out at exactly the 88 that the remaining 80 are worth.
        long missing = Traded(owner, laden.Amount) - Traded(owner, laden.Amount - booty.Amount);
        return new(laden.Goods with { Count = missing }, Math.Min(booty.Gold, laden.Gold));
    }

    /// <summary>What its owner gets when it arrives.</summary>
    public static Cargo Left(Call owner, Convoy convoy)
    {
        var laden = Laden(owner, convoy.Kind, convoy.Grade);
        // A convoy that was not robbed uses the default cargo, whose amount and gold are 0.
        var loss = convoy.IsRobbed ? Loss(owner, convoy.Kind, convoy.Grade) : default;
        return new(laden.Goods with { Count = Traded(owner, laden.Amount) - loss.Amount }, laden.Gold - loss.Gold);
    }

    /// <summary>The legion's trade makes more of what arrives.</summary>
    private static long Traded(Call owner, long amount) =>
        amount + (long)Math.Round(amount * LegionTechs.Share(owner, VelkLegionTechType.HuBao));

    // ---- robbers ----

    /// <summary>Those whose power is near the player's; the nearest rival where there is none.</summary>
    public static List<PlayerRow> RivalsInReach(Call c)
    {
        var rivals = Rivals.All(c);
        int power = c.BestPower();
        var near = rivals.FindAll(rival => IsInReach(c, power, rival));
        // The list that is returned is never empty as long as there are rivals at all;
        // SpringAmbushes and the search draw from it without checking.
        return near.Count > 0 ? near : [rivals.MinBy(rival => Math.Abs(rival.Power - power))!];
    }

    /// <summary>
    /// The reach is a share of the player's own power, both ends included: power 1000 and reach 0.2
    /// allow 800 to 1200.
    /// </summary>
    public static bool IsInReach(Call c, int power, PlayerRow other) =>
        Math.Abs(other.Power - power) <= power * c.Rules.Number("robberReach");

    /// <summary>Lets the rivals attack whose moment has come.</summary>
    public static void SpringAmbushes(Call c)
    {
        foreach (var convoy in c.Player.Escort.Convoys.Where(convoy => convoy.AmbushAt != 0 && convoy.AmbushAt <= c.Now))
        {
            long moment = convoy.AmbushAt;
            // Cleared before the outcome is known, so that an ambush happens once, and lapses if
            // somebody else has robbed the convoy already.
            convoy.AmbushAt = 0;
            if (convoy.IsRobbed)
                continue;
            // Seeded with the planned moment and not with the present one, so the draws do not
            // hang on when the player happens to look.
            var chance = c.Seeded("ambush", c.Player.Id, moment);
            var rivals = RivalsInReach(c);
            var robber = rivals[chance.Next(rivals.Count)];
            bool falls =
                convoy.IsFirst || UnwatchedFights.AttackerWins(chance, robber.Power, c.PowerOf(GuardsOf(c, convoy).Generals));
            Record(c, convoy, robber.Id, moment, falls);
        }
    }

    public static void Record(Call owner, Convoy convoy, string robber, long moment, bool falls)
    {
        // Once robbed stays robbed: a later attack that fails must not undo it.
        convoy.IsRobbed |= falls;
        var state = owner.Player.Escort;
        var ambush = new Ambush
        {
            Robber = robber,
            At = moment,
            Kind = convoy.Kind,
            Grade = convoy.Grade,
            GuardsHeld = !falls,
        };
        // A rival's ambush is entered late and may be older than a player's attack already listed,
        // hence the sorting. The eleventh record pushes out the oldest, and with it the chance to
        // avenge that one.
        state.Ambushes = [.. state.Ambushes.Prepend(ambush).OrderByDescending(known => known.At).Take(RecordsKept)];
    }

    /// <summary>A convoy may outlast the tables that knew its guards.</summary>
    public static Team GuardsOf(Call owner, Convoy convoy) =>
        owner.TeamOf(convoy.Guards.Generals, convoy.Guards.WiseSkills) ?? owner.BattleFormation();

    // ---- what the client is told ----

    public static string TeamKey(int slot) => $"escort{slot}";

    public static VelkHuBaoResp State(Call c)
    {
        // Comes first, so that the items below already show what a due ambush has taken.
        SpringAmbushes(c);
        return new()
        {
            robPower = RaidsLeft(c),
            robPowerStep = RaidRule(c).Step,
            nextRobPowerTime = c.Player.Escort.Raids.Left(c.Now, RaidRule(c)),
            maxRobPower = RaidRule(c).Limit,
            searchMoney = SearchPrice(c),
            unlockLevel = c.Rules.Unlock(Unlock).Level,
            items = [.. Slots(c).Rows.Select(slot => Item(c, slot))],
            formation = c.Formation(c.SavedTeam(Robbery)),
        };
    }

    public static VelkHuBaoItem Item(Call c, Table.Row slot)
    {
        int pos = int.Parse(slot.Key);
        var item = new VelkHuBaoItem
        {
            pos = pos,
            status = Idle,
            vipLevel = slot.Int("vip"),
            formation = c.Formation(c.SavedTeam(TeamKey(pos))),
        };
        // A slot without a convoy stays idle and shows only its VIP level and the remembered team.
        if (c.Player.Escort.Convoys.Find(convoy => convoy.Slot == pos) is not { } convoy)
            return item;
        var cargo = Left(c, convoy);
        item.status = HasArrived(c, convoy) ? Arrived : OnTheRoad;
        item.type = convoy.Kind;
        item.grade = convoy.Grade;
        item.leaveTime = c.Until(convoy.Arrives);
        item.val = cargo.Amount;
        item.gold = cargo.Gold;
        return item;
    }
}
