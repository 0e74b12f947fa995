using Banners.Messages;

namespace Banners.Server;

/// <summary>A day in the war's calendar: a round is a day each to register, to prepare and to fight, and seasons follow without a pause.</summary>
public readonly record struct WarDay(Call Call, int Day)
{
    public const int Steps = 3;

    public static WarDay Today(Call c) => new(c, c.Today);

    public int Rounds => Call.Rules.Whole("warRounds");
    private int InSeason => Math.Max(0, Day - ZoneState.Of(Call).FirstDay) % (Steps * Rounds);

    /// <summary>A <see cref="VelkLegionWarStep"/>.</summary>
    public int Step => InSeason % Steps + 1;

    /// <summary>Within the season, from 1.</summary>
    public int Round => InSeason / Steps + 1;
    public int SeasonBegan => Day - InSeason;

    public long Begins => Call.Realm.StartOf(Day);
    public long Ends => Call.Realm.StartOf(Day + 1);

    /// <summary>Registering and fighting wait for the day's first minutes.</summary>
    public long Opens => Begins + Call.Rules.Whole("warOpeningSeconds") * 1000L;

    public int DayOf(int round, int step) => SeasonBegan + (round - 1) * Steps + step - 1;

    public bool IsOpenFor(int step) => Step == step && Call.Until(Opens) == 0;
}
