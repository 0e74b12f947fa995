using Banners.Messages;

namespace Banners.Server;

/// <summary>The marquee and the notice in the middle of the screen. Each goes out to a player once.</summary>
public static class Notices
{
    private const long Fresh = 10 * 60_000,
        Newcomer = 30 * 60_000;
    private const int MostAtOnce = 3,
        CentreSeconds = 5;

    /// <summary>Nothing is laid over his screen unasked: he has the guides to read.</summary>
    public static bool IsNewcomer(Call c) => c.Now - c.Player.Created < Newcomer;

    public static VelkSysNotice Marquee(Call c)
    {
        var log = ChatLog.Of(c, ChatGroup.ChatGroup_SystemAll);
        if (c.Realm.DayOf(log.Chattered) < c.Today && ProclaimTheDay(c))
            log.Chattered = c.Now;
        var news = log
            .Lines.Where(line => line.Number > c.Player.NewsHeard && c.Now - line.Content.time <= Fresh)
            .Take(MostAtOnce)
            .ToList();
        if (news.Count > 0)
            c.Player.NewsHeard = news[^1].Number;
        return new() { noticeList = news.ConvertAll(line => line.For(c)) };
    }

    public static VelkCenterNotice Centre(Call c)
    {
        var titles = Opening(c).Where(run => run.Level <= c.Player.Level).Select(run => c.Text(Title(c, run))).ToList();
        if (titles.Count == 0 || IsNewcomer(c) || !new Attempts(c, "centreNotice", 1).Use())
            return new();
        string content = c.Phrase("opensToday", string.Join(" · ", titles));
        return new() { noticeList = [new() { content = content, seconds = CentreSeconds }] };
    }

    /// <summary>False on a day without news.</summary>
    private static bool ProclaimTheDay(Call c)
    {
        bool isNewSeason = c.ZoneDay() > 1 && c.Season(CrossSeason.Days).First == c.Today;
        if (isNewSeason)
            c.Proclaim("seasonBegins");
        var events = Opening(c).ToList();
        events.ForEach(run => c.Proclaim("eventBegins", Title(c, run)));
        return isNewSeason || events.Count > 0;
    }

    /// <summary>The events that begin today and are worth a word.</summary>
    private static IEnumerable<CalendarRun> Opening(Call c) =>
        c.Runs(new(c.Today, c.Today)).Where(run => run.Days.First == c.Today && Named(c, run) != null);

    private static Table.Row? Named(Call c, CalendarRun run) => c.Rules.Data["srv_phrase"].Find($"event{run.Kind}");

    private static string Title(Call c, CalendarRun run) => Named(c, run)!.Value["text"];
}
