using Banners.Messages;

namespace Banners.Server;

/// <summary>When a lord was last there. Every list that tells of it asks here, so that they agree.</summary>
internal static class Presence
{
    /// <summary>A game asks for news every minute; one of these requests may be lost.</summary>
    private const long StillHere = 2 * Milliseconds.Minute;
    private static readonly int[] publicGroups = [ChatGroup.ChatGroup_Zone, ChatGroup.ChatGroup_Legion, ChatGroup.ChatGroup_Vip];

    public static bool IsHere(Call lord) => lord.Now - LastSeen(lord) < StillHere && !HasLeft(lord);

    public static long LastSeen(Call lord)
    {
        long inLegion = Legions.Peek(lord)?.Member(lord.Player.Id)?.Seen ?? 0;
        long there = lord.Player.IsRival ? LastSeenRival(lord) : LastPlayed(lord);
        return Math.Max(Circle.Of(lord).Seen, Math.Max(inLegion, there));
    }

    /// <summary>He enters the game, or does what somebody will hear of: a rival who asks or greets a player is there.</summary>
    public static void Note(Call lord) => Circle.Of(lord).Seen = lord.Now;

    /// <summary>How many people are in the zone now.</summary>
    public static int Count(Call c) =>
        c.Realm.Sessions.Present(c.Zone, DateTimeOffset.FromUnixTimeMilliseconds(c.Now - StillHere));

    private static bool HasLeft(Call lord) =>
        !lord.Player.IsRival && lord.Realm.Sessions.HasLeft(lord.Zone, long.Parse(lord.Player.Id));

    private static long LastPlayed(Call player) => player.Realm.Sessions.LastSeen(player.Zone, long.Parse(player.Player.Id));

    /// <summary>He comes when the dice say so, and whenever he has something to say.</summary>
    private static long LastSeenRival(Call rival)
    {
        long away = Math.Max(0, rival.Seeded("away", rival.Player.Id, rival.Today).Next(-8, 24)) * Milliseconds.Hour;
        // Each zone has a rival of this id.
        var spoken = publicGroups
            .SelectMany(group => ChatLog.Of(rival, group).Lines)
            .Where(line => line.Content.playerId == rival.Player.Id && line.Content.zone == rival.Zone);
        return spoken.Select(line => line.Content.time).Append(rival.Now - away).Max();
    }
}
