/*
 * Makes up the rivals' lines when somebody asks, without a timer. CatchUp has Due find the moments
 * that have passed since the log's Chattered mark, then Speak picks a speaker and the next text
 * for each and publishes the line through Talk. Shout and Greet are separate ways in, for the
 * daily horn and for a private greeting.
 */
using static Banners.Messages.ChatGroup;
using static Banners.Server.Milliseconds;

namespace Banners.Server;

/// <summary>The rivals' talk, from table srv_chatter. What they have said since somebody last listened follows from the clock.</summary>
internal static class Chatter
{
    private const int Famous = 10;

    /// <param name="Most">Lines that somebody finds after a long absence.</param>
    private sealed record Channel(string Name, int Group, long Every, int Most);

    /// <summary>
    /// Name is also the key in the channel column of srv_chatter and part of the seed, so changing
    /// it changes both the texts and the moments.
    /// </summary>
    private static readonly Channel[] channels =
    [
        new("zone", ChatGroup_Zone, 4 * Minute, 6),
        new("world", ChatGroup_AllZone, 10 * Minute, 3),
        new("legion", ChatGroup_Legion, 10 * Minute, 3),
    ];

    public static void CatchUp(Call c)
    {
        if (!c.IsUnlocked(Talk.Unlock))
            return;
        // Listed in full before anybody speaks, since Due moves each log's mark, and then sorted
        // so that the channels' lines are published in order of time.
        var due = channels.SelectMany(channel => Due(c, channel).Select(moment => (channel, moment))).ToList();
        foreach (var (channel, moment) in due.OrderBy(line => line.moment))
            if (Speakers(c, channel.Group) is { Count: > 0 } speakers)
                Speak(c, channel.Name, channel.Group, speakers, moment);
    }

    /// <summary>Once a day one of the strongest blows the golden horn.</summary>
    public static void Shout(Call c)
    {
        // This log is shared by all zones, so one shout serves them all. A newcomer's call returns
        // before the mark is set and does not use up the day.
        var log = ChatLog.Of(c, ChatGroup_Vip);
        if (!c.IsUnlocked(Talk.Unlock) || Notices.IsNewcomer(c) || c.Realm.DayOf(log.Chattered) >= c.Today)
            return;
        log.Chattered = c.Now;
        Speak(c, "shout", ChatGroup_Vip, [.. Enumerable.Range(1, Famous).Select(Rivals.Id)], c.Now);
    }

    public static void Greet(Call rival, Call player) =>
        Talk.Whisper(rival, player, player.Seeded("greeting", rival.Player.Id).AnyOf(Lines(player, "greeting")));

    /// <summary>One moment in each stretch of the channel's time.</summary>
    private static List<long> Due(Call c, Channel channel)
    {
        if (channel.Group == ChatGroup_Legion && c.Player.LegionId == 0)
            return [];
        var log = ChatLog.Of(c, channel.Group);
        long present = c.Now / channel.Every;
        // Stretch n begins at n * Every and holds one seeded moment. With Every 240000 and now
        // 1000000, stretch 4 begins at 960000: a moment at 970000 is due, one at 1100000 waits.
        // One stretch more than Most is tried because the present one may not be due yet.
        List<long> due =
        [
            .. Enumerable
                .Range(-channel.Most, channel.Most + 1)
                .Select(back => present + back)
                .Select(stretch => stretch * channel.Every + c.Seeded(channel.Name, stretch).NextInt64(channel.Every))
                .Where(moment => moment > log.Chattered && moment <= c.Now)
                .TakeLast(channel.Most),
        ];
        if (due.Count > 0)
            log.Chattered = due[^1];
        return due;
    }

    /// <summary>
    /// May be empty for a legion without rivals; CatchUp then lets the moment pass in silence.
    /// </summary>
    private static List<string> Speakers(Call c, int group) =>
        group == ChatGroup_Legion
            ? c.Database.Members(c.Zone, c.Player.LegionId).FindAll(Rivals.IsRival)
            : [.. Enumerable.Range(1, Rivals.Count).Select(Rivals.Id)];

    private static void Speak(Call c, string channel, int group, List<string> speakers, long moment)
    {
        if (Lines(c, channel) is not { Count: > 0 } lines)
            return;
        var log = ChatLog.Of(c, group);
        var chance = c.Seeded("speaker", channel, moment);
        var speaker = c.Other(chance.AnyOf(speakers))!;
        // Texts go round in table order: with 5 of them, a count of 7 gives index 2.
        var line = Talk.Line(speaker, group, lines[log.RivalLines++ % lines.Count]);
        // Never before what has been heard already.
        line.Content.time = Math.Max(moment, log.Lines.LastOrDefault()?.Content.time ?? 0);
        if (group == ChatGroup_AllZone)
        {
            line.Content.zone = Rivals.RealmAbroad(c, speaker.Player.Id);
            line.Content.nickName = Rivals.NameAbroad(speaker);
        }
        Talk.Publish(c, group, line);
    }

    private static List<string> Lines(Call c, string channel) =>
        [.. c.Rules.Data["srv_chatter"].Rows.Where(row => row["channel"] == channel).Select(row => c.CommonText(row["text"]))];
}
