/*
 * Checks how the realm's own time, c.Now, follows a machine clock that jumps. Clock.Now plays the
 * date that can be set wrong and Clock.Uptime the time since start, which runs on evenly. The
 * tests move one or both, sometimes restart the realm, and then compare c.Now, daily attempts or
 * stamina with what a player should see.
 */
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class ClockTests : RealRealm
{
    protected override bool Restarts => true;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_clock_that_is_set_back_neither_stops_the_realm_nor_brings_a_day_again(bool restarts)
    {
        // It was wrong by a year for a while.
        PassDays(365);
        // Lets the realm see the wrong year before the clock goes back, otherwise there would be
        // nothing to recover from.
        await State();
        int full = Ask(c => c.StaminaNow());
        Do(c => Assert.True(new Attempts(c, "gift", 1).Use() && c.Take(Purse.Stamina, 20)));
        PassDays(-365);
        if (restarts)
            await Restart();
        // The used gift stays used and the spent stamina is not refilled, although the date has
        // jumped by a year.
        Assert.Equal((0, full - 20), Ask(c => (new Attempts(c, "gift", 1).Left, c.StaminaNow())));
        Clock.Now += TimeSpan.FromHours(1);
        // Stamina goes on filling from where it was, ten points in the hour, instead of waiting a
        // year for the clock to catch up.
        Assert.Equal(full - 10, Ask(c => c.StaminaNow()));
        PassDays(1);
        Assert.Equal(1, Ask(c => new Attempts(c, "gift", 1).Left));
    }

    [Theory]
    [InlineData(-14.3)]
    [InlineData(-0.3)]
    [InlineData(0.3)]
    public async Task A_clock_that_is_put_right_again_leaves_the_calendar_as_it_was(double wrong)
    {
        // One session of play: a restart, a change to the player and an hour of clock time.
        async Task Evening()
        {
            await Restart();
            Do(c => c.Give(Purse.Silver, 1));
            Clock.Now += TimeSpan.FromHours(1);
        }
        // How far the realm is ahead of the machine clock, in days; negative would mean behind.
        double Lead() => (Ask(c => c.Now) - Clock.Now.ToUnixTimeMilliseconds()) / (double)Realm.DayLength;
        await Evening();
        PassDays(wrong);
        await Evening();
        await Evening();
        PassDays(-wrong);
        await Evening();
        // The realm may run ahead after the correction, but by less than a day, and it may not
        // fall behind.
        Assert.InRange(Lead(), 0, 0.99);
        // Somebody plays every morning and every evening.
        PassDays(0.5);
        await Evening();
        PassDays(0.5);
        // About a day of play later the lead is gone, to within 0.01 days, which is some 14
        // minutes.
        Assert.Equal(0, Lead(), 0.01);
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(9)]
    [InlineData(45)]
    public void While_somebody_plays_time_passes_also_when_the_clock_is_put_right(double minutesFast)
    {
        var fight = TimeSpan.FromSeconds(90);
        long start = Ask(c => c.Now);
        Clock.Now -= TimeSpan.FromMinutes(minutesFast);
        for (int i = 1; i <= 3; i++)
        {
            Clock.Now += fight;
            Clock.Uptime += fight;
            // Counts from the start, so each fight must add exactly 90,000 milliseconds even while
            // the clock shows an earlier time.
            Assert.Equal(i * fight.TotalMilliseconds, Ask(c => c.Now) - start);
        }
        // The night.
        Clock.Now += TimeSpan.FromHours(8);
        Clock.Uptime += TimeSpan.FromHours(8);
        // Eight hours are far more than the largest lead of 45 minutes, so the realm is back on
        // the machine's time exactly.
        Assert.Equal(Clock.Now.ToUnixTimeMilliseconds(), Ask(c => c.Now));
    }

    [Theory]
    [InlineData(1, 5)]
    [InlineData(1, -5)]
    [InlineData(7, -5)]
    [InlineData(1, -300_000)]
    public void A_date_that_is_put_right_during_play_skips_no_day(int daysFast, int milliseconds)
    {
        var fight = TimeSpan.FromSeconds(90);
        long start = Ask(c => c.Now);
        // The date falls back by whole days, give or take a few milliseconds or five minutes,
        // while Uptime shows that only 90 seconds went by. The realm must follow the 90 seconds,
        // with at most one second more.
        Clock.Now += fight - TimeSpan.FromDays(daysFast) + TimeSpan.FromMilliseconds(milliseconds);
        Clock.Uptime += fight;
        Assert.InRange(Ask(c => c.Now) - start - fight.TotalMilliseconds, 0, 1000);
    }

    [Fact]
    public async Task Days_pass_also_while_the_realm_is_ahead_and_nobody_plays()
    {
        PassDays(10);
        Do(c => c.Give(Purse.Silver, 1));
        PassDays(-10);
        for (int i = 0; i < 3; i++)
        {
            // Succeeds in each round only if the three days before it were counted, since there is
            // one attempt a day.
            Do(c => Assert.True(new Attempts(c, "gift", 1).Use()));
            PassDays(3);
            await Restart();
        }
        // Ten days of lead and three times three days passed make 19, measured from the time at
        // which a fresh test clock starts.
        Assert.Equal(
            19,
            Math.Round((Ask(c => c.Now) - new ServerFixture.TestClock().Now.ToUnixTimeMilliseconds()) / (double)Realm.DayLength)
        );
    }
}
