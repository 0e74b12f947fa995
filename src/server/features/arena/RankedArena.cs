using Banners.Messages;

namespace Banners.Server;

/// <summary>One player in an arena whose winners take the places of losers, and which pays each day by place.</summary>
public sealed class RankedArena(Call c, string key) : ArenaSeat(c, key)
{
    private const int Neighbours = 10;
    private const int Near = 0,
        Middle = 1,
        Far = 2;

    /// <summary>Shares of a player's power: a lord below the first mostly loses to him, one above the second mostly wins.</summary>
    private const double Beatable = 0.85,
        Daunting = 1.25;

    /// <summary>How many places above him the three offers stand, the boldest first.</summary>
    private static readonly (int Least, int Most)[] reaches = [(11, 30), (4, 10), (1, 3)];

    /// <summary>0 before his first fight.</summary>
    public int Place => Places.OfPlayer(C, Key);

    public Attempts Attempts => new(C, Key, Rule.Int("attempts"));
    public int BuyPrice => Rule.Int("price") + Rule.Int("priceStep") * Attempts.Bought;

    private Places Order => Places.Of(C, Key);

    public int PlaceOf(Call other) => Order.PlaceOf(other.Player.Id);

    /// <summary>Sells one more attempt, as often as his VIP level allows.</summary>
    public bool Buy() => IsOpen && Attempts.Buy(1, new(Purse.Gold, BuyPrice), Vip.Row(C).Int(Key));

    /// <summary>
    /// Three opponents, who take the place of those offered before. Anybody below him comes first, then the highest: the client
    /// proposes the last, and a victory over him is to gain something.
    /// </summary>
    public List<Call> Offer()
    {
        var order = Order;
        int own = Place > 0 ? Place : order.Count + 1;
        List<int> free = [.. Enumerable.Range(1, order.Count).Where(place => place != own)];
        List<int> offered = [];
        foreach (var (least, most) in reaches.Reverse())
        {
            int wanted = Math.Max(1, own - C.Random.Next(least, most + 1));
            // Near the top the nearest one stands in, from below if need be.
            offered.Add(free.MinBy(place => Math.Abs(place - wanted)));
            free.Remove(offered[^1]);
        }
        // Whatever his place says of him, one offer is within his strength and one beyond it, where there are such.
        int power = C.FightPower();
        var below = Enumerable.Range(own + 1, Math.Max(0, order.Count - own));
        bool struggles = Include(Middle, below, rival => rival.Power <= Beatable * power);
        // Who struggles keeps the short step; who doesn't, the long one.
        Include(struggles ? Far : Near, Enumerable.Range(1, own - 1).Reverse(), rival => rival.Power >= Daunting * power);
        Offered = [.. offered.OrderBy(place => place < own).ThenBy(place => place).Select(place => order[place])];
        return [.. Offered.Select(id => C.Other(id)!)];

        bool Include(int slot, IEnumerable<int> nearestFirst, Func<PlayerRow, bool> fits)
        {
            HashSet<string> fitting = [.. Rivals.All(C).Where(fits).Select(rival => rival.Id)];
            int[] near = [.. nearestFirst.Where(place => fitting.Contains(order[place])).Take(Neighbours)];
            if (near.Length == 0 || offered.Exists(place => fitting.Contains(order[place])))
                return false;
            offered[slot] = C.Random.AnyOf(near);
            return true;
        }
    }

    /// <summary>Whom a start names, if the player may fight now and may fight him: one who was offered, or who has beaten him.</summary>
    /// <param name="refusal">The code for anybody else.</param>
    public Call RequireOpponent(string id, int refusal)
    {
        Call.Require(IsOpen, GameError.Locked);
        Call.Require(Attempts.Left > 0 && RestLeft == 0, GameError.NoAttempts);
        Call.Require(Offered.Contains(id) || Log.Grudges.Any(fight => fight.Opponent == id), refusal);
        return C.Other(id) ?? throw new GameError(refusal);
    }

    /// <summary>Takes the attempt, moves the places and writes both records.</summary>
    public void Finish(Call opponent, bool won, List<VelkHurtRecord> hurts)
    {
        Attempts.Use();
        if (!won)
            BeginRest();
        Offered = [];
        Settle(C, opponent, new(won, hurts), C.Now);
    }

    private void Settle(Call attacker, Call defender, Clash clash, long time)
    {
        var order = Order;
        int before = order.PlaceOf(defender.Player.Id);
        order.Fought(attacker.Player.Id, defender.Player.Id, clash.AttackerWon);
        int moved = order.PlaceOf(defender.Player.Id) - before;
        FightLog.Write(attacker, defender, Key, clash, (moved, moved), time);
    }

    /// <summary>Makes up for the days that have passed: rivals have attacked, and each evening was paid by place.</summary>
    /// <param name="fight">Decides the attack of a rival on the player.</param>
    public void NewDay(Func<Random, Call, Clash> fight)
    {
        if (Place == 0)
            return;
        int attacks = Rule.Int("attacks");
        foreach (int day in C.DaysPassed())
        {
            for (int attack = 0; attack < attacks; attack++)
            {
                var chance = ChanceOf(day, attack);
                if (Attacker(chance, fromBelow: (day * attacks + attack) % 2 == 0) is { } rival)
                    Settle(rival, C, fight(chance, rival), Log.MomentOf(day, chance));
            }
            Pay(day);
        }
    }

    private Call? Attacker(Random chance, bool fromBelow)
    {
        var order = Order;
        var near = RivalsFrom(fromBelow ? Place + 1 : Place - Neighbours);
        if (near.Count == 0)
            near = RivalsFrom(fromBelow ? Place - Neighbours : Place + 1);
        return near.Count == 0 ? null : C.Other(near[chance.Next(near.Count)]);

        List<string> RivalsFrom(int first) =>
            [
                .. Enumerable
                    .Range(first, Neighbours)
                    .Where(place => place >= 1 && place <= order.Count)
                    .Select(place => order[place])
                    .Where(Rivals.IsRival),
            ];
    }

    private void Pay(int day)
    {
        if (Ranks().FirstOrDefault(tier => Place <= tier.Last) is { } tier)
            C.Post(C.Letter($"{Key}Day", Place) with { Day = day + 1 }, tier.Goods);
    }

    private IEnumerable<RankTier> Ranks()
    {
        int first = 1;
        foreach (var row in C.Rules.Data["srv_arena_reward"].Rows.Where(row => row["arena"] == Key))
        {
            yield return new(first, row.Int("last"), row.GoodsIn("goods"));
            first = row.Int("last") + 1;
        }
    }

    /// <summary>The daily rewards, as the client is sent them.</summary>
    public List<VelkRewardRecord> Tiers() =>
        [
            .. Ranks()
                .Select(tier => new VelkRewardRecord
                {
                    minRank = tier.First,
                    maxRank = tier.Last,
                    gold = Cap.Int(tier.Goods.Find(goods => goods.Name == Purse.Gold).Count),
                    silver = Cap.Int(tier.Goods.Find(goods => goods.Name == Purse.Silver).Count),
                    items =
                    [
                        .. tier
                            .Goods.Where(goods => goods.Name is not (Purse.Gold or Purse.Silver))
                            .Select(goods => goods.Reward),
                    ],
                }),
        ];
}
