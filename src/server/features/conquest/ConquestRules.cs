/*
 * Holds the arithmetic of the conquest chain and the bonuses that titles and governors give.
 * ConquestBarrier derives difficulty, state, city and place from one step, so nothing but the
 * number of wins need be saved. ConquestRules reads the bonuses of states when it is built, but
 * those of titles only when Title first asks for them.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>One fight of the chain through all states and difficulties.</summary>
/// <param name="Step">So many wins come before it.</param>
public readonly record struct ConquestBarrier(int Step)
{
    /// <summary>
    /// A city has 4 fights, a state 16, the map 208, and all three difficulties 624. Steps count
    /// from 0 to 623, while ids, cities and states count from 1.
    /// </summary>
    public const int States = 13,
        CitiesOfState = 4,
        OfCity = 4,
        OfState = CitiesOfState * OfCity,
        OfMap = States * OfState,
        Difficulties = 3,
        All = Difficulties * OfMap;

    /// <summary>
    /// Step 224 as an example: 224 / 208 + 1 is difficulty 2, the remainder 16 gives Id 17, 16 / 4
    /// + 1 is city 5, and 16 / 16 + 1 is state 2.
    /// </summary>
    public int Difficulty => Step / OfMap + 1;
    public int Id => Step % OfMap + 1;
    public int City => Step % OfMap / OfCity + 1;
    public int State => Step % OfMap / OfState + 1;
    public bool EndsCity => Id % OfCity == 0;
    public bool EndsState => Id % OfState == 0;

    public static IEnumerable<int> CitiesOf(int state) => Enumerable.Range((state - 1) * CitiesOfState + 1, CitiesOfState);

    /// <summary>
    /// The reverse of CitiesOf: cities 5 to 8 all give state 2.
    /// </summary>
    public static int StateOf(int city) => (city - 1) / CitiesOfState + 1;

    /// <summary>
    /// The four fights of a city, in order: city 5 at difficulty 2 starts at 208 + 16 and gives
    /// steps 224 to 227.
    /// </summary>
    public static List<ConquestBarrier> Before(int city, int difficulty) =>
        [.. Enumerable.Range((difficulty - 1) * OfMap + (city - 1) * OfCity, OfCity).Select(step => new ConquestBarrier(step))];
}

/// <summary>What titles and governors give. Every general's strength asks for it, so it is read once.</summary>
public sealed class ConquestRules
{
    /// <summary>Only generals who begin with so many stars bring per cents.</summary>
    private const int GreatStars = 4;

    private readonly GameContent _data;
    /// <summary>
    /// Filled by Title on demand. Each caller gets the same object, so it must not be changed.
    /// </summary>
    private readonly Dictionary<(string General, int Title), VelkWuJiangTeamAttribute> _titles = [];

    public int TopTitle { get; }

    /// <summary>By state, the lowest title first.</summary>
    public ILookup<int, VelkStateAttribute> StateBonuses { get; }

    public ConquestRules(GameContent data)
    {
        _data = data;
        // The count serves as the highest title, so the keys of the table must run from 1 without
        // a gap.
        TopTitle = data["srv_title"].Rows.Count();
        StateBonuses = Enumerable
            .Range(1, ConquestBarrier.States)
            .SelectMany(state => data["srv_governance"].Rows.Select(row => StateBonus(state, row)))
            .ToLookup(bonus => bonus.stateSid);
    }

    /// <summary>The faction whose generals the people of a state will not obey.</summary>
    public static int BannedIn(int state) => (state - 1) % 4;

    /// <summary>Tokens that lead from a title to the next.</summary>
    public int Price(int title) => title < TopTitle ? _data["srv_title"][$"{title}"].Int("tokens") : int.MaxValue;

    /// <summary>
    /// The title is capped before the lookup, so a higher one shares the entry of the top title.
    /// </summary>
    public VelkWuJiangTeamAttribute Title(string general, int title)
    {
        title = Math.Min(title, TopTitle);
        return _titles.GetValueOrDefault((general, title)) ?? (_titles[(general, title)] = ReadTitle(general, title));
    }

    /// <summary>
    /// The attack goes to one of two fields by the kind of damage, and the rating to hit, dodge or
    /// crit by role; another role gets no rating.
    /// </summary>
    private VelkWuJiangTeamAttribute ReadTitle(string general, int title)
    {
        var row = _data["srv_title"][$"{title}"];
        var actor = _data["actor"][general];
        string role = _data["srv_unit"][general]["role"];
        bool isMage = PlayerRecords.HurtType(_data.Unit(general)) != 0;
        bool isGreat = actor.Int("initialstar") >= GreatStars;
        return new()
        {
            id = actor.Index + 1,
            name = general,
            titleSid = title,
            teamHp = row.Int("life"),
            teamPhyAtk = isMage ? 0 : row.Int("attack"),
            teamMogAtk = isMage ? row.Int("attack") : 0,
            teamHit = role is "bow" ? row.Int("rating") : 0,
            teamDodge = role is "tank" or "healer" or "scholar" ? row.Int("rating") : 0,
            teamCrit = role is "blade" or "mage" ? row.Int("rating") : 0,
            teamHpPercent = isGreat ? row.Int("lifePercent") : 0,
            teamPhyAtkPercent = isGreat ? row.Int("attackPercent") : 0,
            teamMogAtkPercent = isGreat ? row.Int("attackPercent") : 0,
        };
    }

    private static VelkStateAttribute StateBonus(int state, Table.Row row)
    {
        // Only the banned faction gets a value: state 2 bans faction 1, so just atkShu and defShu
        // are filled. The numbers 0 to 3 here must match BannedIn.
        int Against(int faction, string column) => faction == BannedIn(state) ? row.Int(column) : 0;
        return new()
        {
            id = row.Index + 1,
            stateSid = state,
            titleSid = int.Parse(row.Key),
            atkWei = Against(0, "attack"),
            atkShu = Against(1, "attack"),
            atkWu = Against(2, "attack"),
            atkQun = Against(3, "attack"),
            defWei = Against(0, "defense"),
            defShu = Against(1, "defense"),
            defWu = Against(2, "defense"),
            defQun = Against(3, "defense"),
            defBao = row.Int("critDefense"),
        };
    }
}
