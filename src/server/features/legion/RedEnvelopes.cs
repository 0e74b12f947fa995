namespace Banners.Server;

/// <summary>Gold that a member gives away. It is cut into shares when it is laid, so it can never pay more than it holds.</summary>
internal static class RedEnvelopes
{
    /// <summary>Those that the player could open. Who quits has left behind all that were laid until then, in any legion.</summary>
    public static IEnumerable<RedEnvelope> WaitingFor(Call c, Legion legion) =>
        legion.Envelopes.Where(envelope =>
            !envelope.IsEmpty
            && !HasLapsed(c, envelope, c.Now)
            && envelope.Laid >= c.Player.QuitLegion
            && envelope.Owner != c.Player.Id
            && !envelope.Takers.Contains(c.Player.Id)
        );

    private static bool HasLapsed(Call c, RedEnvelope envelope, long moment) =>
        moment - envelope.Laid >= c.Rules.Whole("envelopeHours") * LegionHours.Hour;

    public static RedEnvelope Lay(Call c, Legion legion, LegionMember owner, int gold, long moment, Random chance)
    {
        legion.Envelopes.RemoveAll(old => HasLapsed(c, old, moment));
        var envelope = new RedEnvelope
        {
            Id = ++legion.LastEnvelope,
            Owner = owner.Id,
            Laid = moment,
            Shares = Cut(gold, Math.Min(gold, c.Rules.Whole("envelopeShares")), chance),
        };
        legion.Envelopes.Add(envelope);
        LegionLog.Note(c, legion, moment, "treated", c.Other(owner.Id)!.Player.NickName, gold);
        return envelope;
    }

    /// <summary>Even shares, of which every other one hands up to its half to a neighbour.</summary>
    private static List<int> Cut(int gold, int count, Random chance)
    {
        int[] shares = [.. Enumerable.Range(0, count).Select(place => (gold + place) / count)];
        for (int i = 0; i + 1 < count; i += 2)
        {
            int luck = chance.Next(shares[i] / 2 + 1);
            shares[i] -= luck;
            shares[i + 1] += luck;
        }
        chance.Shuffle(shares);
        return [.. shares];
    }

    /// <summary>Each day some rivals are generous, and others quick.</summary>
    public static void LayThoseOfRivals(Call c, Legion legion, long moment)
    {
        var chance = c.Seeded("envelopes", legion.Id, c.Realm.DayOf(moment));
        LegionMember[] rivals = [.. legion.RivalMembers];
        chance.Shuffle(rivals);
        foreach (var giver in rivals[..Math.Min(rivals.Length, c.Rules.Whole("envelopesOfRivals"))])
        {
            var envelope = Lay(c, legion, giver, c.Rules.Whole("envelopeOfRival"), moment, chance);
            chance.Shuffle(rivals);
            int quick = chance.Next(1, envelope.Shares.Count * 2 / 3);
            envelope.Takers = [.. rivals.Where(rival => rival != giver).Take(quick).Select(rival => rival.Id)];
        }
    }
}
