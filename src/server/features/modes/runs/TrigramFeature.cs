/*
 * Trains the trigrams and turns their levels into bonuses for the player's generals. FeedOne and
 * Raise ask Refusal first and then spend pills through Feed, which alone changes level and
 * experience. Each effect is worked out anew by Value from the stored level, for Bonus, FightRate,
 * Totals and Shown alike. The level of the yin-yang limits the other eight through Reach, so it
 * has to grow along with them.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Eight trigrams and the yin-yang in their middle, fed with the maze's pills. They strengthen all of a player's generals.</summary>
/// <remarks>Trigrams come in pairs, attack and then defence, against Wei, Shu, Wu and Qun.</remarks>
public sealed class TrigramFeature : IFeature
{
    /// <summary>
    /// Trigrams are numbered 0 to 7, so this is both the number of the yin-yang and the count of
    /// those before it.
    /// </summary>
    private const int YinYang = 8,
        ShownInAFight = 4;
    /// <summary>
    /// Outcomes of a training request, sent to the client as the status.
    /// </summary>
    private const int GainedExp = 0,
        GainedLevel = 1,
        AtTheTop = 2,
        TooFarAhead = 3,
        NoPill = 4,
        Refused = 5;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkBaGuaYinYangInitResp>("initYybgFoster", (c, _) => State(c));
        router.Map<VelkBaGuaLevelUpReq, VelkBaGuaLevelUpResp>("yybgLevelup", (c, q) => Reply(c, FeedOne(c, q)));
        router.Map<VelkBaGuaLevelUpReq, VelkBaGuaLevelUpResp>("yybgAutoLevelOnce", (c, q) => Reply(c, Raise(c, q.id, 1)));
        // Asking for as many levels as exist means going as far as Reach and the pills allow.
        router.Map<VelkBaGuaLevelUpReq, VelkBaGuaLevelUpResp>("yybgAutoLevelup", (c, q) => Reply(c, Raise(c, q.id, TopLevel(c))));
    }

    public void Load(Call c, VelkMainPBRespExt main) => main.fightRate = c.FightRate();

    /// <summary>
    /// Even numbers are attack and odd ones defence, and half the number is the faction: trigram 5
    /// adds defence at index 2. The yin-yang adds to CritDefense instead, without its fraction.
    /// </summary>
    public void Bonus(Call owner, GeneralState general, Bonus bonus)
    {
        foreach (int type in owner.Player.Trigrams.Keys)
        {
            double value = Value(owner, type);
            if (type == YinYang)
                bonus.Rated.CritDefense += (int)value;
            else if (type % 2 == 0)
                bonus.Rated.FactionAttackPercent[type / 2] += (float)value;
            else
                bonus.Rated.FactionDefensePercent[type / 2] += (float)value;
        }
    }

    /// <summary>
    /// The mean of the eight trigrams as a fraction, untrained ones counting as 0 and the yin-yang
    /// left out: a single one worth 8 gives 8 / 8 / 100 = 0.01.
    /// </summary>
    public float FightRate(Call owner) =>
        owner.Player.Trigrams.Count == 0 ? 0 : (float)(Enumerable.Range(0, YinYang).Average(type => Value(owner, type)) / 100);

    /// <summary>For the totals of the generals' window.</summary>
    public static YybgAddAtrributte Totals(Call c) =>
        new()
        {
            atkWei = Value(c, 0),
            defWei = Value(c, 1),
            atkShu = Value(c, 2),
            defShu = Value(c, 3),
            atkWu = Value(c, 4),
            defWu = Value(c, 5),
            atkQun = Value(c, 6),
            defQun = Value(c, 7),
            defBao = Value(c, YinYang),
        };

    /// <summary>The highest trigrams, for the edge of a fight.</summary>
    public static List<RandomAttribute> Shown(Call c) =>
        [
            .. Enumerable
                .Range(0, YinYang)
                .Where(type => LevelOf(c, type) > 0)
                .OrderByDescending(type => LevelOf(c, type))
                .Take(ShownInAFight)
                .Select(type => new RandomAttribute { id = type, attribute = (float)Value(c, type) }),
        ];

    // ---- numbers ----

    private static int TopLevel(Call c) => c.Rules.Whole("trigramTopLevel");

    /// <summary>
    /// How many levels a trigram may be above the yin-yang.
    /// </summary>
    private static int Lead(Call c) => c.Rules.Whole("trigramLead");

    /// <summary>
    /// An untrained trigram has no entry and counts as level 0.
    /// </summary>
    private static int LevelOf(Call c, int type) => c.Player.Trigrams.GetValueOrDefault(type)?.Level ?? 0;

    /// <summary>How far it can be raised now.</summary>
    private static int Reach(Call c, int type) =>
        type == YinYang ? TopLevel(c) : Math.Min(TopLevel(c), LevelOf(c, YinYang) + Lead(c));

    /// <summary>
    /// The price of the step up from this level: at a base of 100, going from 0 to 1 costs 100 and
    /// from 4 to 5 costs 500.
    /// </summary>
    private static int ExpAfter(Call c, int level) => c.Rules.Whole("trigramExp") * (level + 1);

    private static double Value(Call c, int type) => ValueAt(c, type, LevelOf(c, type));

    /// <summary>
    /// Rounded to one decimal, so that the sums shown and those applied agree: level 3 at 0.12
    /// gives 0.4.
    /// </summary>
    private static double ValueAt(Call c, int type, int level) =>
        level == 0 ? 0 : Math.Round(level * c.Rules.Number(type == YinYang ? "yinYangCritDefense" : "trigramPercent"), 1);

    /// <summary>
    /// Pills for the yin-yang and pills for the trigrams are separate; neither feeds the other.
    /// </summary>
    private static List<Table.Row> Pills(Call c, int type) =>
        [.. c.Rules.Data["srv_pill"].Rows.Where(pill => pill.Int("yinYang") == (type == YinYang ? 1 : 0))];

    // ---- records ----

    private static VelkBaGuaYinYangInitResp State(Call c) =>
        new()
        {
            maxLevel = TopLevel(c),
            BaGuaOverYinYangLevel = Lead(c),
            items = [.. Enumerable.Range(0, YinYang + 1).Select(type => Record(c, type))],
            yaoshuis =
            [
                .. c
                    .Rules.Data["srv_pill"]
                    .Rows.Select(pill => new VelkBaGuaYaoShui
                    {
                        id = pill.Index,
                        name = pill.Key,
                        exp = pill.Int("exp"),
                        type = pill.Int("yinYang"),
                    }),
            ],
        };

    private static VelkBaGuaItem Record(Call c, int type)
    {
        int level = LevelOf(c, type);
        // At the top level the next one is the same, so needed is then the price of the last step
        // and exp is shown equal to it, as a full bar.
        int next = Math.Min(level + 1, TopLevel(c));
        int needed = ExpAfter(c, next - 1);
        return new()
        {
            type = type,
            level = level,
            nextLevel = next,
            exp = level == next ? needed : c.Player.Trigrams.GetValueOrDefault(type)?.Exp ?? 0,
            needExp = needed,
            addVal = ValueAt(c, type, level),
            nextAddVal = ValueAt(c, type, next),
        };
    }

    /// <summary>
    /// The training runs while the status argument is worked out, so the state and stacks read here
    /// are those after it.
    /// </summary>
    private static VelkBaGuaLevelUpResp Reply(Call c, int status) =>
        new()
        {
            status = status,
            baguaResp = State(c),
            packageItemsInfo = c.ChangedStacks(),
            fightRate = c.FightRate(),
        };

    // ---- training ----

    private static int? Refusal(Call c, int type) =>
        !c.IsUnlocked(MazeFeature.Feature) || type is < 0 or > YinYang ? Refused
        : LevelOf(c, type) >= TopLevel(c) ? AtTheTop
        : LevelOf(c, type) >= Reach(c, type) ? TooFarAhead
        : null;

    private static int FeedOne(Call c, VelkBaGuaLevelUpReq request)
    {
        // This also limits the id to 0 to 8. Without it Feed would store an entry for a strange
        // number, which Bonus would then read.
        if (Refusal(c, request.id) is { } refusal)
            return refusal;
        // The same click has come twice.
        if (request.level != LevelOf(c, request.id))
            return Refused;
        // The name must match exactly one pill of the right sort that the player owns; anything
        // else counts as having none.
        if (Pills(c, request.id).FindAll(pill => pill.Key == request.yaoshuiName && c.Has(pill.Key, 1)) is not [var chosen])
            return NoPill;
        Feed(c, request.id, chosen);
        return LevelOf(c, request.id) > request.level ? GainedLevel : GainedExp;
    }

    /// <summary>Feeds the smallest pills first, until so many levels are gained or none is left.</summary>
    private static int Raise(Call c, int type, int levels)
    {
        if (Refusal(c, type) is { } refusal)
            return refusal;
        // Checked before feeding, so that having no pill is told apart from feeding pills that
        // gain no level.
        var pills = Pills(c, type).FindAll(pill => c.Has(pill.Key, 1));
        if (pills.Count == 0)
            return NoPill;
        int before = LevelOf(c, type);
        // At level 7, asking for 1 gives a goal of 8, or less if Reach is lower.
        int goal = Math.Min(before + levels, Reach(c, type));
        foreach (var pill in pills.OrderBy(pill => pill.Int("exp")))
            while (LevelOf(c, type) < goal && c.Has(pill.Key, 1))
                Feed(c, type, pill);
        return LevelOf(c, type) > before ? GainedLevel : GainedExp;
    }

    /// <summary>
    /// Callers must have checked that the pill is owned and that the type is valid. The entry is
    /// created with the first pill.
    /// </summary>
    private static void Feed(Call c, int type, Table.Row pill)
    {
        c.Take(pill.Key, 1);
        var trigram = c.Player.Trigrams[type] = c.Player.Trigrams.GetValueOrDefault(type) ?? new();
        trigram.Exp += pill.Int("exp");
        // One pill can give several levels: at a base of 100, 350 experience from level 0 pays 100
        // and 200, leaving level 2 and 50. At Reach the loop stops and the surplus stays stored
        // for later.
        while (trigram.Level < Reach(c, type) && trigram.Exp >= ExpAfter(c, trigram.Level))
        {
            trigram.Exp -= ExpAfter(c, trigram.Level);
            trigram.Level++;
        }
    }
}
