using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Server;

/// <summary>
/// Whatever is said, on either chat screen, is written down here and then carried to those who may hear it. Who speaks, and
/// in which legion, is read from his record and never from his message.
/// </summary>
public static class Talk
{
    public const string Unlock = "chat";
    private const int LongestLine = 100,
        KeptPerChannel = 60,
        KeptPerPair = 30,
        LongestHistory = 120;
    private const long Breath = 1000;

    /// <summary>Empty when nothing is left of it, or the player may not speak yet.</summary>
    public static string Sayable(Call c, string text) => c.IsUnlocked(Unlock) ? c.Cleaned(text, LongestLine) : "";

    /// <summary>A line of a public channel whose price has been taken.</summary>
    public static ChatContent Say(Call speaker, int group, string text)
    {
        var line = Line(speaker, group, text);
        Publish(speaker, group, line);
        return line.Content;
    }

    public static bool SayInLegion(Call c, string text)
    {
        text = Sayable(c, text);
        if (text == "" || c.Player.LegionId == 0 || !TakesBreath(c))
            return false;
        Say(c, ChatGroup_Legion, text);
        return true;
    }

    /// <summary>The line as its sender sees it; null when it was refused.</summary>
    public static ChatContent? Whisper(Call c, string toId, string text)
    {
        text = Sayable(c, text);
        return text != "" && c.Other(toId) is { } to && to != c && TakesBreath(c) ? Whisper(c, to, text) : null;
    }

    /// <summary>Who is blocked does not learn of it.</summary>
    internal static ChatContent Whisper(Call from, Call to, string text)
    {
        var sent = Keep(from, to.Player.Id);
        if (to.Player.IsRival || Circle.Of(to).Blocks(from.Player.Id))
            return sent.Content;
        var chat = to.Realm.Chat;
        Keep(to, from.Player.Id).Missed = !chat.Listening(to.Zone).Contains(to.Player.Id);
        to.AfterCommit(() => chat.Carry(new(ChatGroup_Private, to.Zone, Players: [to.Player.Id]), sent.Content));
        return sent.Content;

        ChatLine Keep(Call owner, string partner)
        {
            var line = Line(from, ChatGroup_Private, text);
            line.Content.friendPlayerId = to.Player.Id;
            line.Content.friendNickName = to.Player.NickName;
            line.Content.friendZone = to.Zone;
            if (!owner.Player.IsRival)
                ChatLog.Of(owner, ChatGroup_Private).Add(line, KeptPerPair, old => old.IsWith(partner));
            return line;
        }
    }

    /// <summary>The last line of each private talk, where it came while the player was away and he has not read it since.</summary>
    public static List<ChatLine> Unread(Call c) =>
        [
            .. ChatLog
                .Of(c, ChatGroup_Private)
                .Lines.GroupBy(line => line.Content.playerId == c.Player.Id ? line.Content.friendPlayerId : line.Content.playerId)
                .Select(talk => talk.Last())
                .Where(line => line is { Missed: true, Fetched: false } && c.Now - line.Content.time < Realm.DayLength),
        ];

    /// <summary>News for the whole zone, from a row of table srv_phrase: it runs through the marquee and stands in the chat.</summary>
    /// <param name="values">The cell of a text column is worded too.</param>
    public static void Proclaim(this Call c, string phrase, params object[] values)
    {
        var news = new ChatContent
        {
            contentType = ChatGroup_SystemAll,
            content = c.CommonPhrase(phrase, values),
            time = c.Now,
        };
        Publish(
            c,
            ChatGroup_SystemAll,
            new()
            {
                Content = news,
                Phrase = phrase,
                Values = [.. values.Select(value => $"{value}")],
            }
        );
    }

    /// <summary>The newest lines of all that the player may hear, the oldest first. Public talk never pushes out a private line.</summary>
    public static List<ChatRecord> History(Call c)
    {
        int[] channels = [ChatGroup_Zone, ChatGroup_AllZone, ChatGroup_Legion, ChatGroup_Vip, ChatGroup_SystemAll];
        var whispers = Records(ChatGroup_Private).TakeLast(LongestHistory).ToList();
        var spoken = channels.SelectMany(Records).Where(record => !IsOldNews(record)).OrderBy(record => record.content.time);
        return [.. spoken.TakeLast(LongestHistory - whispers.Count).Concat(whispers).OrderBy(record => record.content.time)];

        bool IsOldNews(ChatRecord record) =>
            record.chatType == ChatGroup_SystemAll && c.Realm.DayOf(record.content.time) < c.Today;

        IEnumerable<ChatRecord> Records(int group) =>
            ChatLog.Of(c, group).Lines.Select(line => new ChatRecord { chatType = group, content = line.Content });
    }

    internal static ChatLine Line(Call speaker, int group, string text) =>
        new()
        {
            Head = speaker.Player.Head,
            Vip = Vip.Level(speaker),
            Content = new()
            {
                playerId = speaker.Player.Id,
                nickName = speaker.Player.NickName,
                zone = speaker.Zone,
                contentType = group,
                content = text,
                time = speaker.Now,
            },
        };

    /// <param name="c">A legion's line goes to his legion.</param>
    internal static void Publish(Call c, int group, ChatLine line)
    {
        ChatLog.Of(c, group).Add(line, KeptPerChannel, _ => true);
        var chat = c.Realm.Chat;
        int legion = c.Player.LegionId;
        Audience audience = group switch
        {
            ChatGroup_AllZone or ChatGroup_Vip => new(group, null),
            ChatGroup_Legion => new(group, c.Zone, legion, chat.Listening(c.Zone).FindAll(IsMember)),
            _ => new(group, c.Zone),
        };
        c.AfterCommit(() => chat.Carry(audience, line.Content));

        bool IsMember(string id) => c.Other(id)?.Player.LegionId == legion;
    }

    /// <summary>What costs nothing may be said once a second.</summary>
    private static bool TakesBreath(Call c)
    {
        var own = ChatLog.Of(c, ChatGroup_Private);
        if (Math.Abs(c.Now - own.LastSpoke) < Breath)
            return false;
        own.LastSpoke = c.Now;
        return true;
    }
}

/// <summary>Who hears a line.</summary>
/// <param name="Zone">Null for all zones.</param>
/// <param name="Players">Null for everybody there.</param>
public sealed record Audience(int Group, string? Zone, int Legion = 0, List<string>? Players = null);
