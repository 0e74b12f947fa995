using Banners.Server;

namespace Banners.Tests.Server;

public sealed class RealmDaysTests : RealRealm
{
    private const long Hour = Milliseconds.Hour;

    protected override bool Restarts => true;

    [Fact]
    public async Task An_older_save_gets_the_zone_of_its_machine_once_and_its_day_goes_on()
    {
        // An evening in London. The day has turned at 17 o'clock, as it did for everybody.
        Clock.Now = new(2026, 3, 1, 18, 30, 0, TimeSpan.Zero);
        int today = Ask(c => c.Today);
        Do(c => c.Database.Do("DELETE FROM shared WHERE key = 'days'"));
        foreach (int hours in (int[])[0, -5])
        {
            Zone = TimeSpan.FromHours(hours);
            await Restart();
            Assert.Equal((today, 0), (Ask(c => c.Today), (await State()).clockShift));
        }
        Clock.Now += TimeSpan.FromMilliseconds(Ask(c => c.UntilMidnight));
        Assert.Equal((today + 1, 0, 0), (Ask(c => c.Today), Ask(c => c.SinceMidnight), Clock.Now.Hour));
    }

    [Fact]
    public void Days_follow_one_another_wherever_and_whenever_a_realm_gets_its_zone()
    {
        long noon = Clock.Now.ToUnixTimeMilliseconds();
        foreach (double hours in (double[])[-8, 1, 5.5, 7, 9, 14])
            for (long since = noon; since < noon + Realm.DayLength; since += Hour / 2)
                Check(new RealmDays { Zone = (long)(hours * Hour), Since = since });
    }

    private static void Check(RealmDays days)
    {
        int last = days.DayOf(days.Since - 50 * Hour);
        for (long moment = days.Since - 50 * Hour; moment < days.Since + 50 * Hour; moment += Hour / 2)
        {
            int day = days.DayOf(moment);
            Assert.InRange(day, last, last + 1);
            Assert.InRange(moment, days.StartOf(day), days.StartOf(day + 1) - 1);
            // From then on they begin at midnight on the clock that players see, and have its date.
            if (day > last && moment > days.Since)
                Assert.Equal(
                    days.DateOf(day).ToDateTime(default),
                    DateTimeOffset.FromUnixTimeMilliseconds(moment + days.Zone).DateTime
                );
            last = day;
        }
    }
}
