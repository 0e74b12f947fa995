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
        await State();
        int full = Ask(c => c.StaminaNow());
        Do(c => Assert.True(new Attempts(c, "gift", 1).Use() && c.Take(Purse.Stamina, 20)));
        PassDays(-365);
        if (restarts)
            await Restart();
        Assert.Equal((0, full - 20), Ask(c => (new Attempts(c, "gift", 1).Left, c.StaminaNow())));
        Clock.Now += TimeSpan.FromHours(1);
        Assert.Equal(full - 10, Ask(c => c.StaminaNow()));
        PassDays(1);
        Assert.Equal(1, Ask(c => new Attempts(c, "gift", 1).Left));
    }
}
