/*
 * Tells whether a pass award can be taken, and gives it out. One object stands for one award at
 * one difficulty. Its status is derived each time from the wins and from the keys in
 * Conquest.Awards, and Claim adds such a key; Records and Statuses only read.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>What is given once at each difficulty for taking a city, and for taking a whole state.</summary>
public sealed class PassAward(Call c, int difficulty, int state, int city)
{
    /// <summary>In the place of a city.</summary>
    public const int OfState = 0;

    private const int Locked = 0,
        NotEarned = 1,
        Earned = 2,
        Taken = 3;

    private static IEnumerable<int> Difficulties => Enumerable.Range(1, ConquestBarrier.Difficulties);

    private ConquestState Conquest => c.Player.Conquest;
    /// <summary>
    /// Saved with the player, so its form must not change. "2/3/0" is the award of the whole state
    /// 3 at difficulty 2.
    /// </summary>
    private string Key => $"{difficulty}/{state}/{city}";

    /// <summary>
    /// Taken is asked before Earned, since a city stays won after its award is claimed. For a state
    /// its last city is enough, as the fights form one chain: city 8 stands for state 2.
    /// </summary>
    private int Status =>
        difficulty > Conquest.Difficulty() ? Locked
        : Conquest.Awards.Contains(Key) ? Taken
        : Conquest.HasTaken(city == OfState ? ConquestBarrier.CitiesOf(state).Last() : city, difficulty) ? Earned
        : NotEarned;

    private List<Goods> Contents =>
        (city == OfState ? c.Rules.Data["srv_stateaward"][$"{state}"] : c.Rules.Data["srv_cityaward"][$"{city}"])
            .GoodsIn("award")
            .ConvertAll(goods => goods * difficulty);

    private List<PassAward> OfCities =>
        [.. ConquestBarrier.CitiesOf(state).Select(each => new PassAward(c, difficulty, state, each))];

    public static List<int> Statuses(Call c, int state, int city) =>
        [.. Difficulties.Select(difficulty => new PassAward(c, difficulty, state, city).Status)];

    public static List<VelkDifficultyStateAward> Records(Call c, int state) =>
        new Province(c, state).IsOpen
            ? [.. Difficulties.Select(difficulty => new PassAward(c, difficulty, state, OfState).Record())]
            : [];

    /// <summary>The state's award comes last: with it the client stops showing those of its cities.</summary>
    public bool Claim()
    {
        bool exists =
            difficulty >= 1
            && new Province(c, state).IsOpen
            && (city == OfState || ConquestBarrier.CitiesOf(state).Contains(city));
        // The last condition concerns only a state's award, which waits until all four cities'
        // awards are taken.
        if (!exists || Status != Earned || city == OfState && OfCities.Exists(award => award.Status != Taken))
            return false;
        Conquest.Awards.Add(Key);
        c.Give(Contents);
        return true;
    }

    /// <summary>
    /// Names and counts are parallel lists, as are the city awards and their statuses, so their
    /// order must stay the same.
    /// </summary>
    private VelkDifficultyStateAward Record() =>
        new()
        {
            difficulty = difficulty,
            stateAwardCanGet = Status,
            stateAward = new()
            {
                id = state,
                stateSid = state,
                difficlty = difficulty,
                awardId = Contents.ConvertAll(goods => goods.Name),
                num = Contents.ConvertAll(goods => Cap.Int(goods.Count)),
            },
            cityAwards = OfCities.ConvertAll(award => award.CityRecord()),
            cityAwardsCanGet = OfCities.ConvertAll(award => award.Status),
        };

    private VelkCityAward CityRecord() =>
        new()
        {
            id = city,
            citySid = city,
            difficlty = difficulty,
            awardId = Contents.ConvertAll(goods => goods.Name),
            num = Contents.ConvertAll(goods => Cap.Int(goods.Count)),
        };
}
