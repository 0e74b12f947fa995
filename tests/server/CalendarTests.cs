/*
 * Walks a realm through the calendar day by day and checks which occasions run, what their ids are
 * and which window opens at login. Time moves only through PassDays, so the day counter of the
 * loop and the realm's day go forward together. A second class starts its realm on a chosen zone
 * day and checks the same calendar from there.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class CalendarTests : RealRealm
{
    /// <summary>
    /// Asks for all three windows on every load, so whatever stays shut was held back by the realm.
    /// </summary>
    private sealed class Eager : QuietFeature, IFeature
    {
        public void Load(Call c, VelkMainPBRespExt main) =>
            main.showMainWuJiang = main.isGongGaoDailyFirst = main.showMainHuoDong = true;
    }

    [Fact]
    public async Task Two_rounds_bring_every_occasion_with_fresh_ids_and_one_window_a_day_at_most()
    {
        Add(new Eager());
        // At the starting level the race does not run; the level is raised before the walk so that
        // every occasion can come up.
        Assert.Null(Ask(c => c.Running(Occasion.PowerRace)));
        Do(c => c.Player.Level = 60);
        var runs = new HashSet<CalendarRun>();
        string windows = "";
        for (int day = 1; day <= 2 * Calendar.Round; day++, PassDays(1))
        {
            // From now on the herald has nothing to tell.
            if (day == Calendar.Round)
                Do(c =>
                {
                    var gifts = c.Rules.Data["srv_logingift"].Rows.Select(row => $"srv_logingift/{row.Key}");
                    c.Player.Shop.Taken.UnionWith([.. gifts, "monthCard"]);
                });
            var today = Ask(c => Enum.GetValues<Occasion>().Select(c.Running).OfType<CalendarRun>().ToList());
            Assert.Equal(today.Count, Ask(c => c.Runs(new(c.Today, c.Today)).Count()));
            // A run of several days turns up on each of them. The set folds equal ones together,
            // otherwise the check for distinct ids would fail.
            runs.UnionWith(today);
            var state = await State();
            Assert.Equal((day % 7 == 3, day % 7 is 6 or 0 ? 120 : 60), (state.weekActivities[5], state.buyPower!.num));
            // The state is read twice a day, and the second reading must open nothing more.
            windows += Opened(state) + Opened(await State()) + ".";
        }
        Assert.Equal(Enum.GetValues<Occasion>(), runs.Select(run => run.Kind).Distinct().Order());
        Assert.Distinct(runs.Select(run => run.Id));
        // Each dot ends a day: "b" opens on day 2, "g" on 3 and "e" on 4. After that "b" returns
        // on days 8, 15 and 22 and "g" on 10, 17 and 24.
        Assert.Equal(".b.g.e....b..g.....b..g.....b..g.....", windows);

        static string Opened(VelkMainPBRespExt main) =>
            (main.showMainWuJiang ? "g" : "") + (main.isGongGaoDailyFirst ? "b" : "") + (main.showMainHuoDong ? "e" : "");
    }
}

public sealed class MovedCalendarTests : RealRealm
{
    protected override int? ZoneDay => 25;

    [Fact]
    public void The_server_can_be_told_which_day_it_is()
    {
        var boss = Ask(c => c.LatestRun(Occasion.LimitedBoss))!;
        Assert.Equal((24, "wujiang_bossdongzhuo"), (boss.Id / 100, boss.Variant));
        PassDays(1);
        // One day later the zone day is 26, the boss ends at the coming midnight, and the season's
        // last day is two days off.
        Assert.Equal((26, 0, 2), Ask(c => (c.ZoneDay(), boss.Days.End(c) - c.Now - c.UntilMidnight, c.Season(7).Last - c.Today)));
    }
}
