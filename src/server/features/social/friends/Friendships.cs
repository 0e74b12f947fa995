using Banners.Messages;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>How lords become friends, which is always on both sides, and how they appear in each other's lists.</summary>
internal static class Friendships
{
    public const string Unlock = "friends";

    /// <summary>Answers to a search and to an application; the client has a text for each.</summary>
    public const int Fine = 0,
        Unknown = 1,
        AlreadyFriend = 2,
        Oneself = 3,
        ListFull = 4,
        TooManyWait = 5;

    private const int MostApplications = 50,
        FirstSuitors = 3,
        MostSuitors = 5,
        EnoughFriends = 20,
        Neighbours = 40;

    /// <summary>Other people before the realm's own lords.</summary>
    public static IEnumerable<string> RealFirst(IEnumerable<string> ids) => ids.OrderBy(Rivals.IsRival);

    public static int Room(Call c) => c.Player.IsRival ? int.MaxValue : c.Rules.Whole("friendCap") - Circle.Of(c).Friends.Count;

    public static int Obstacle(Call c, Call? other) =>
        other == null ? Unknown
        : other == c ? Oneself
        : Circle.Of(c).Friends.Contains(other.Player.Id) ? AlreadyFriend
        : Room(c) <= 0 ? ListFull
        : Fine;

    /// <summary>A rival agrees at once, and so does who has asked first. Who is blocked does not learn of it.</summary>
    public static int Apply(Call c, string id)
    {
        var other = c.IsUnlocked(Unlock) ? c.Other(id) : null;
        if (Obstacle(c, other) is not Fine and var obstacle)
            return obstacle;
        var theirs = Circle.Of(other!);
        if (other!.Player.IsRival || Circle.Of(c).IsAskedBy(other.Player.Id) && Room(other) > 0)
            Join(c, other);
        else if (!theirs.Blocks(c.Player.Id) && !theirs.IsAskedBy(c.Player.Id))
        {
            if (theirs.Applications.Count >= MostApplications && !MakeRoom(c, theirs))
                return TooManyWait;
            theirs.Applications.Add(new() { Id = c.Player.Id, Day = c.Today });
        }
        return Fine;
    }

    /// <summary>Whoever has come further goes before: a crowd of new lords keeps no friend away.</summary>
    private static bool MakeRoom(Call applicant, Circle theirs)
    {
        var least = theirs.Applications.MinBy(application => LevelOf(application.Id))!;
        return LevelOf(least.Id) < applicant.Player.Level && theirs.Applications.Remove(least);

        int LevelOf(string id) => applicant.Other(id)?.Player.Level ?? 0;
    }

    /// <summary>Other people, whether he has a place for them or not, and rivals for the places that are left.</summary>
    public static List<Call> Applicants(Call c)
    {
        if (!c.IsUnlocked(Unlock))
            return [];
        LetRivalsApply(c);
        var people = People(c);
        return [.. people, .. Waiting(c, rivals: true).Take(Room(c) - people.Count)];
    }

    /// <summary>The other people who want to be his friends, and have a place for him.</summary>
    public static List<Call> People(Call c) => c.IsUnlocked(Unlock) ? [.. Waiting(c, rivals: false)] : [];

    private static IEnumerable<Call> Waiting(Call c, bool rivals) =>
        Circle
            .Of(c)
            .Applications.Where(application => Rivals.IsRival(application.Id) == rivals)
            .Select(application => c.Other(application.Id))
            .OfType<Call>()
            .Where(applicant => Room(applicant) > 0);

    public static void Join(Call c, Call other)
    {
        Add(c, other.Player.Id);
        var circle = Circle.Of(c);
        if (!other.Player.IsRival)
            Add(other, c.Player.Id);
        else if (!circle.Greeted.Contains(other.Player.Id))
        {
            circle.Greeted.Add(other.Player.Id);
            circle.Receive(other.Player.Id);
            Chatter.Greet(other, c);
            Presence.Note(other);
        }

        static void Add(Call owner, string friend)
        {
            Circle.Of(owner).Dismiss(friend);
            Circle.Of(owner).Friends.Add(friend);
        }
    }

    /// <summary>Some of those near his level with whom he has nothing yet, real players first.</summary>
    public static IEnumerable<Call> Strangers(Call c, Random chance, bool rivalsOnly = false)
    {
        var circle = Circle.Of(c);
        var real = rivalsOnly ? [] : Near(c.Database.Players(c.Zone, rivals: false));
        return real.Concat(Near(Rivals.All(c)))
            .Select(row => c.Other(row.Id)!)
            .Where(other => !Circle.Of(other).IsAskedBy(c.Player.Id));

        List<PlayerRow> Near(List<PlayerRow> rows) =>
            [
                .. rows.Where(row => row.Id != c.Player.Id && !circle.Friends.Contains(row.Id))
                    .Where(row => !circle.Blocks(row.Id) && !circle.IsAskedBy(row.Id))
                    .OrderBy(row => Math.Abs(row.Level - c.Player.Level))
                    .Take(Neighbours)
                    .OrderBy(_ => chance.Next()),
            ];
    }

    private static void LetRivalsApply(Call c)
    {
        var circle = Circle.Of(c);
        if (circle.Courted >= c.Today)
            return;
        bool wantsMore = circle.Applications.Count < MostSuitors && circle.Friends.Count < EnoughFriends;
        int count =
            circle.Courted == 0 ? FirstSuitors
            : wantsMore ? 1
            : 0;
        circle.Courted = c.Today;
        foreach (var rival in Strangers(c, c.Seeded("suitors", c.Player.Id, c.Today), rivalsOnly: true).Take(count).ToList())
        {
            circle.Applications.Add(new() { Id = rival.Player.Id, Day = c.Today });
            Presence.Note(rival);
        }
    }

    public static VelkPlayerRecord Record(Call lord)
    {
        var card = lord.Card();
        return new()
        {
            playerId = card.playerID,
            nickName = card.playerName,
            headTexture = card.headTexture,
            level = card.level,
            vipLevel = card.vipLevel,
            fight = card.fight,
            loginTime = LastSeen(lord),
        };
    }

    private static string LastSeen(Call lord)
    {
        long away = lord.Now - Presence.LastSeen(lord);
        return Presence.IsHere(lord) ? lord.Phrase("online")
            : away < Hour ? lord.Phrase("minutesAgo", away / Minute)
            : away < Realm.DayLength ? lord.Phrase("hoursAgo", away / Hour)
            : lord.Phrase("daysAgo", away / Realm.DayLength);
    }
}
