using Banners.Messages;

namespace Banners.Server;

/// <summary>
/// The two hundred players of a zone whom nobody plays. They are ordinary rows, so no feature needs a case for an empty world,
/// and they follow the strongest real player, not the calendar: there is always somebody in reach and somebody beyond it.
/// </summary>
public static class Rivals
{
    public const int Count = 200,
        TeamCount = 3;
    private const int BeforeFirstId = 900_000,
        WeakestPower = 3000;

    /// <summary>However far a player is ahead of the ordinary one, the field of rivals begins the day so far ahead of him.</summary>
    private const double LeastLead = 1.03;

    /// <summary>The very best stand out from the field, each by so much from the next: even who leads it has somebody to fear.</summary>
    private const int Champions = 5;
    private const double ChampionStep = 0.05;

    /// <summary>A new mark is set a little high, so that the next trifling gain doesn't have all rivals fitted out again.</summary>
    private const double Headroom = 1.01;

    /// <summary>Of the rival of a standing, from 1 for the strongest.</summary>
    public static string Id(int standing) => $"{BeforeFirstId + standing}";

    public static bool IsRival(string id) => int.TryParse(id, out int number) && number - BeforeFirstId is >= 1 and <= Count;

    /// <summary>1 for the strongest rival, 0 for the weakest.</summary>
    public static double Standing(string id) => (double)(BeforeFirstId + Count - int.Parse(id)) / (Count - 1);

    /// <summary>The key of his saved team 1, 2 or 3. The first is also his battle formation.</summary>
    public static string TeamKey(int number) => $"team{number}";

    /// <summary>
    /// The realm from which a lord comes where all realms meet: for a rival another one, in which nobody plays who would miss him there.
    /// </summary>
    public static string RealmAbroad(Call c, string id)
    {
        if (!IsRival(id))
            return c.Zone;
        var empty = c.Rules.Zones.FindAll(zone => zone.Name != c.Zone && c.Database.Players(zone.Name, rivals: false).Count == 0);
        return empty.Count == 0 ? c.Zone : c.Seeded("home", id).AnyOf(empty).Name;
    }

    /// <summary>The name that he bears there: a lord of another realm isn't one whom the player knows from his legion or the ladder.</summary>
    public static string NameAbroad(Call lord) =>
        RealmAbroad(lord, lord.Player.Id) == lord.Zone ? lord.Player.NickName : NamesAbroad.Of(lord);

    /// <summary>His card as it is shown there.</summary>
    public static VelkPlayerBaseInfo Abroad(this VelkPlayerBaseInfo card, Call lord)
    {
        card.playerName = NameAbroad(lord);
        if (card.playerName != lord.Player.NickName)
            card.armyName = "";
        return card;
    }

    /// <summary>The strongest first. <see cref="Call.Other"/> gives the whole of one.</summary>
    public static List<PlayerRow> All(Call c)
    {
        CatchUp(c);
        return c.Database.Players(c.Zone, rivals: true);
    }

    /// <summary>Sets the mark anew, at the turn of the day and after a level-up: what a player gains in between counts in full.</summary>
    internal static void KeepPace(Call c)
    {
        var zone = ZoneState.Of(c);
        var level = c.Rules.Level(Math.Max(RivalMaker.LeastLevel, c.Player.Level));
        double own = c.BestPower();
        double mark = Math.Max((level.Par + own) / 2, 0.9 * own);
        int top = Cap.Int((long)Math.Max(mark * level.Lead, LeastLead * own));
        if (top <= zone.TopRival)
            return;
        zone.TopRival = Cap.Int((long)(top * Headroom));
        zone.RivalsReady = false;
    }

    /// <summary>Makes the rivals, or brings them up to the mark. That waits until somebody needs one.</summary>
    internal static void CatchUp(Call c)
    {
        var zone = ZoneState.Of(c);
        // A save from before there were rivals has no mark until its next day.
        if (zone.TopRival == 0)
            KeepPace(c);
        if (zone.RivalsReady)
            return;
        zone.RivalsReady = true;
        var maker = new RivalMaker(c);
        for (int standing = 1; standing <= Count; standing++)
        {
            string id = Id(standing);
            double power = WeakestPower + Math.Max(0, zone.TopRival - WeakestPower) * Standing(id);
            power *= 1 + ChampionStep * Math.Max(0, Champions + 1 - standing);
            maker.Fit(c.Other(id) ?? maker.Create(id), power);
        }
        c.Flush();
    }
}
