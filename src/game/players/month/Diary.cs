/*
 * Keeps a diary of the steady player, one page a day, and stores it as JSON. The constructor hooks
 * Book to the realm's Kept event, and Book compares his goods with those it last saw and adds the
 * differences to flows under the request's name. EndDay turns the flows, the stock and the state
 * on the server into a page and empties the flows for the next day. Pages are cumulative in their
 * feats, so what is new on a day shows by comparison with the page before.
 */
using System.Text.Json;
using Banners.Client;
using Banners.Messages;
using Banners.Server;

namespace Banners.Game.Players;

/// <summary>What one kind of request has brought or taken of a good in a day.</summary>
internal sealed record Flow(string Request, string Good, long Count);

/// <summary>A battle that was decided without being fought.</summary>
internal sealed record DecidedFight(string Area, int PlayerLevel, byte[] Level);

/// <param name="Power">Percent of his own.</param>
internal sealed record LadderOffer(int Power, byte[] Level);

/// <summary>One day of the steady player, and how he stood at its end.</summary>
internal sealed record DiaryPage
{
    public int Day { get; init; }
    public int Level { get; init; }
    public int Stage { get; init; }
    public int Power { get; init; }
    public int Par { get; init; }

    /// <summary>The life and attack of his team, against those of enemies of his level.</summary>
    public double Might { get; init; }
    public int Generals { get; init; }
    public int LadderPlace { get; init; }
    public double Minutes { get; init; }
    public List<TeamMember> Team { get; init; } = [];
    public Dictionary<string, long> Stock { get; init; } = [];
    public List<Flow> Flows { get; init; } = [];
    public List<DecidedFight> Fights { get; init; } = [];

    /// <summary>A few offers of the ladder, whether he fights them or not.</summary>
    public List<LadderOffer> LadderOffers { get; init; } = [];

    /// <summary>All that he has opened or beaten so far, each as its kind, a colon and its name.</summary>
    public List<string> Feats { get; init; } = [];
}

/// <param name="Gear">The level of his lowest piece.</param>
/// <param name="Skill">The mean level of his skills.</param>
internal sealed record TeamMember(string Name, int Level, int Stars, int Break, int Gear, int Skill, int KillRank);

/// <summary>Looks over the steady player's shoulder: at his goods after every request, and at the rest each evening.</summary>
internal sealed class Diary
{
    private readonly PlayedGame game;
    /// <summary>
    /// Gains and losses are kept apart: a request that brings 100 silver and later takes 30 leaves
    /// two entries, 100 and -30, and not one of 70.
    /// </summary>
    private readonly Dictionary<(string Request, string Good, bool IsGain), long> flows = [];
    private Dictionary<string, long> stock;

    /// <param name="earlier">The days that he has played already.</param>
    public Diary(PlayedGame game, List<DiaryPage> earlier)
    {
        this.game = game;
        Pages = earlier;
        // Goes on from the last evening, so that goods he already had aren't booked again. In a
        // new diary the stock is empty, and the first booking counts all that he holds as gained.
        stock = earlier.LastOrDefault()?.Stock ?? [];
        game.Server.Realm.Kept += Book;
    }

    public List<DiaryPage> Pages { get; }

    public static List<DiaryPage> Read(string file) => JsonSerializer.Deserialize<List<DiaryPage>>(File.ReadAllBytes(file))!;

    public void Write(string file) => File.WriteAllBytes(file, JsonSerializer.SerializeToUtf8Bytes(Pages));

    public void EndDay(SteadyPlayer player)
    {
        // The page has to be made before the flows are cleared, as it copies them.
        Pages.Add(game.OnServer(c => Page(c, player)));
        flows.Clear();
    }

    private void Book(string request, Call c)
    {
        // The stock isn't renewed here, so whatever has changed in a skipped call is booked under
        // the next request that passes.
        if (request == "" || !VelkHttpWrapper.instance.isEnteredGame)
            return;
        // A copy, because the player's own dictionary goes on changing and would otherwise show no
        // difference. Stamina is added as a good of its own.
        var now = new Dictionary<string, long>(c.Player.Goods) { [Purse.Stamina] = c.StaminaNow() };
        // Both sets of keys are needed: a good that is used up may be missing from the new stock,
        // and five pieces that vanish must count as -5.
        foreach (string good in now.Keys.Union(stock.Keys))
        {
            long change = now.GetValueOrDefault(good) - stock.GetValueOrDefault(good);
            var line = (request, good, change > 0);
            if (change != 0)
                flows[line] = flows.GetValueOrDefault(line) + change;
        }
        stock = now;
    }

    private DiaryPage Page(Call c, SteadyPlayer player) =>
        new()
        {
            Day = Pages.Count + 1,
            Level = c.Player.Level,
            Stage = c.StagesWon(),
            Power = c.FightPower(),
            Par = c.Rules.Level(c.Player.Level).Par,
            Might = c.Player.Formation.Average(name => MightOf(c, c.Owned(name))),
            Generals = c.Player.Generals.Count,
            LadderPlace = Places.OfPlayer(c, LadderFeature.Key),
            Minutes = player.Played.TotalMinutes,
            Team = [.. c.Player.Formation.Select(name => Member(c.Owned(name)))],
            Stock = stock,
            Flows = [.. flows.Select(flow => new Flow(flow.Key.Request, flow.Key.Good, flow.Value))],
            Fights = [.. player.Fights],
            LadderOffers = [.. LadderOffersTo(c)],
            Feats = [.. FeatsOf(c)],
        };

    private static IEnumerable<LadderOffer> LadderOffersTo(Call c)
    {
        const int Offers = 3;
        var arena = new RankedArena(c, LadderFeature.Key);
        var own = Side.Of(c, c.BattleFormation());
        // Asks the arena three times and takes all the rivals from each answer. Power is
        // multiplied before it is divided, so 900 against 1200 gives 75 and not 0.
        return from rival in Enumerable.Range(0, Offers).SelectMany(_ => arena.Offer())
            let foe = Side.Of(rival, rival.SavedTeam(LadderFeature.Key))
            let level = Levels.Build(c, BattleMode.Arena, c.Rules.Map("scene_arena"), own, foe)
            select new LadderOffer(100 * rival.FightPower() / c.FightPower(), Wire.Encode(level));
    }

    private static double MightOf(Call c, GeneralState general)
    {
        // Measured against the same general as an enemy of the player's level. Twice the life and
        // twice the damage make a product four times as large, and the root brings that back to 2.
        var enemy = c.Rules.Fighters.Enemy(general.Name, c.Player.Level).data;
        return Math.Sqrt(Product(c.Stats(general).Total) / Product(enemy));

        // Turned into a double before multiplying, so that large figures can't overflow.
        static double Product(FightData stats) => (double)stats.life * (stats.normalDamage + stats.magicDamage);
    }

    /// <summary>
    /// Needs at least one piece of gear and one skill, since Min and Average fail on nothing. The
    /// mean is cut and not rounded: 10.75 becomes 10.
    /// </summary>
    private static TeamMember Member(GeneralState general) =>
        new(
            general.Name,
            general.Level,
            general.Star,
            general.BreakLevel,
            general.Equipment.Min(piece => piece.Level),
            (int)general.Skills.Average(skill => skill.Level),
            general.KillRank
        );

    private static IEnumerable<string> FeatsOf(Call c)
    {
        var player = c.Player;
        var features = c.Rules.Features.Where(c.IsUnlocked);
        // A count becomes one feat for each number up to it, so three floors give floor:1 to
        // floor:3 and a fourth adds just one new line. An idle mode stands at the stage still to
        // be beaten, so stage 4 counts as three; it must be at least 1, as a negative count would
        // throw.
        return
        [
            .. features.Select(feature => $"opens:{feature}"),
            .. player.Generals.Select(general => $"general:{general.Name}"),
            .. player.Campaign.Stages.Keys.Select(stage => $"{KindOf(stage)}:{stage}"),
            .. Counted("floor", c.Total(Deed.TowerTop)),
            .. Counted("city", player.MostCities),
            .. Counted("gate", c.Total(Deed.Gate)),
            .. Counted("maze", c.Shared<Maze>($"maze/{player.Id}").Layers.Count(layer => layer.Passed)),
            .. Counted("barrier", player.Conquest.Wins),
            .. player.Idle.SelectMany(mode => Counted(mode.Key, mode.Value.Stage - 1)),
        ];

        // Goes by the part before the first underscore. Among the names that start with L, only
        // those ending in _05 are finales.
        static string KindOf(string stage) =>
            stage.Split('_')[0] switch
            {
                "PVE" => "stage",
                "L" => stage.EndsWith("_05", StringComparison.Ordinal) ? "finale" : "chronicle",
                "qunxiong" => "warlord",
                "immortal" => "trial",
                _ => "secret",
            };
        static IEnumerable<string> Counted(string kind, int count) => Enumerable.Range(1, count).Select(n => $"{kind}:{n}");
    }
}
