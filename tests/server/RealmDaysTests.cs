using Banners.Server;

namespace Banners.Tests.Server;

public sealed class RealmDaysTests : RealRealm
{
    private const long Hour = Milliseconds.Hour;

    protected override bool Restarts => true;

    [Fact]
    public async Task An_older_save_gets_the_zone_of_its_machine_once_and_its_day_goes_on()
    {
        // An evening in Paris. The day has turned at 18 o'clock, as it did for everybody.
        Clock.Now = new(2026, 3, 1, 18, 30, 0, TimeSpan.Zero);
        int today = Ask(c => c.Today);
        Do(c => c.Database.Do("DELETE FROM shared WHERE key = 'days'"));
        foreach (string zone in (string[])["Europe/Paris", "America/New_York"])
        {
            Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
            await Restart();
            Assert.Equal((today, Hour), (Ask(c => c.Today), (await State()).clockShift));
            // What is open at certain hours keeps to the clock that he sees, on this day as well.
            Assert.Equal(19.5 * Hour, Ask(c => c.SinceMidnight));
            Assert.Equal("12:05", Ask(c => OpenHours.Of(c, "worldboss").Single(hours => hours.IsNow(c)).From));
        }
        Clock.Now += TimeSpan.FromMilliseconds(Ask(c => c.UntilMidnight));
        Assert.Equal((today + 1, 0, 23), (Ask(c => c.Today), Ask(c => c.SinceMidnight), Clock.Now.Hour));

        // In summer midnight is there an hour earlier.
        Clock.Now = new(2026, 7, 1, 22, 0, 0, TimeSpan.Zero);
        Assert.Equal((0, 2 * Hour), (Ask(c => c.SinceMidnight), (await State()).clockShift));
    }

    [Fact]
    public void Days_follow_one_another_wherever_and_whenever_a_realm_gets_its_zone()
    {
        long noon = Clock.Now.ToUnixTimeMilliseconds();
        foreach (double hours in (double[])[-8, 1, 5.5, 7, 9, 14])
            for (long since = noon; since < noon + Realm.DayLength; since += Hour / 2)
                Check(new RealmDays { Ahead = (long)(hours * Hour), Since = since }, 2);
    }

    [Theory]
    [InlineData("Europe/Paris")]
    [InlineData("Australia/Lord_Howe")]
    // There the clock is changed at midnight.
    [InlineData("America/Havana")]
    [InlineData("America/Santiago")]
    public void Days_follow_one_another_through_summer_time(string zone) =>
        Check(new RealmDays { ZoneName = zone, Since = Clock.Now.ToUnixTimeMilliseconds() }, 366);

    private static void Check(RealmDays days, int count)
    {
        int last = days.DayOf(days.Since - 50 * Hour);
        for (long moment = days.Since - 50 * Hour; moment < days.Since + count * Realm.DayLength; moment += Hour / 2)
        {
            int day = days.DayOf(moment);
            Assert.InRange(day, last, last + 1);
            Assert.InRange(moment, days.StartOf(day), days.StartOf(day + 1) - 1);
            // Those that begin from then on are those of the clock that players see.
            if (days.StartOf(day) > days.Since)
                Assert.Equal(days.DateOf(day), DateOnly.FromDateTime(days.ClockAt(moment).DateTime));
            last = day;
        }
    }
}
