/*
 * Runs the maze from the first visit to the last chest. Layers is the way in to the stored maze:
 * it brings the conditions up to date and creates the first layer, so the handlers go through it
 * or through OpenGate. Start checks a gate and builds the battle, End charges the attempt and
 * books the result, and Sweep skips the battle in a layer already passed; both pay through Win. A
 * layer's chest opens once its gates are passed, and taking it lets GoDeeper add the next layer.
 */
using System.Globalization;
using Banners.Messages;

namespace Banners.Server;

/// <summary>The Stone Maze: layers of eight gates, each with a guard and with conditions that change every day.</summary>
public sealed class MazeFeature : IFeature
{
    public const string Feature = "maze";
    private const string Fight = "BaZhenTuFightStart";
    private const int GatesInALayer = 8;
    /// <summary>
    /// Sent to the client as the status of a layer.
    /// </summary>
    private const int ChestShut = 0,
        ChestWaits = 1,
        ChestTaken = 2;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkBaZhenTuResp>("initBaZhenTu", (c, _) => Enter(c));
        router.Map<ServerAccept, VelkBaZhenTuResp>("BaZhenTuNextLayer", (c, _) => GoDeeper(c));
        router.Map<VelkBaZhenTuReq, VelkChangeGateLimitInfoResp>("changeGateLimitInfo", Pray);
        router.Map<VelkBaZhenTuReq, VelkBaZhenTuRewardResp>("BahZhenTuLayerReward", TakeChest);
        router.Map<VlekBaZhenTuFightReq, LevelInfo>(Fight, Start);
        router.Map<VelkBaZhenTuBattleEndReq, VelkBattleEndRespExt>("BaZhenTuFightEnd", End);
        router.Map<VelkBaZhenTuSaoDangReq, VelkBattleEndRespExt>("BaZhenTuSaoDang", Sweep);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // The message's sysInfo must be set before the callback writes to it.
        c.Open(Feature, (level, stage) => (main.sysInfo!.unlockBaGuaLevel, main.sysInfo.unlockBaGuaLevelId) = (level, stage));
        // Only looks at the visit; Enter uses it up.
        main.isBaZhenTuDailyFirst = FirstVisit(c).Left > 0;
    }

    /// <summary>
    /// Names each spoil once over all layers, also those the player has not reached. A maze that
    /// can never unlock yields no source.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        if (c.Rules.Unlock(Feature).Level != Rules.Never)
            yield return new(
                VelkDropSourceType.YYBG,
                DropSource.StatusOf(c.IsUnlocked(Feature)),
                [.. LayerRules(c).SelectMany(layer => layer.GoodsIn("spoils")).Select(goods => goods.Name).Distinct()]
            );
    }

    /// <summary>
    /// The row's position is the layer's number, so reordering the table would change the rules of
    /// layers that players have already reached.
    /// </summary>
    private static List<Table.Row> LayerRules(Call c) => [.. c.Rules.Data["srv_mazelayer"].Rows];

    private static Attempts Tries(Call c) => new(c, Feature, c.Rules.Whole("mazeAttempts"));

    private static Attempts FirstVisit(Call c) => new(c, "mazevisit", 1);

    private static Attempts Prayers(Call c) => new(c, "mazeprayer", Cap.Most);

    /// <summary>
    /// Doubles with each prayer used up to a limit: a base of 10 with 3 doublings costs 10, 20, 40,
    /// 80 and then stays at 80.
    /// </summary>
    private static int PrayerPrice(Call c) =>
        c.Rules.Whole("mazePrayerPrice") << Math.Min(Prayers(c).Used, c.Rules.Whole("mazePrayerDoublings"));

    // ---- the layers ----

    /// <summary>Those that the player has reached, as they are today; none while the maze is locked.</summary>
    private static List<MazeLayer> Layers(Call c)
    {
        if (!c.IsUnlocked(Feature))
            return [];
        // Callers change the returned list and its layers directly, so this must hand out the
        // shared object's own list and not a copy.
        var maze = c.Shared<Maze>($"maze/{c.Player.Id}");
        // Runs once a day, on the first access. Without setting Day below, every call would redraw
        // the conditions and clear won gates again.
        if (maze.Day != c.Today)
            maze.Layers.ForEach(layer => Dawn(c, layer));
        maze.Day = c.Today;
        // Comes after the daily pass, so a new first layer is not drawn twice.
        if (maze.Layers.Count == 0)
            maze.Layers.Add(NewLayer(c, 0));
        return maze.Layers;
    }

    /// <summary>
    /// A passed layer stays passed, but its gates open again for the day's sweeps. In an unfinished
    /// layer the gates already won stay won, so progress carries over the night.
    /// </summary>
    private static void Dawn(Call c, MazeLayer layer)
    {
        DrawConditions(c, layer);
        if (layer.Passed)
            layer.Gates.ForEach(gate => gate.Passed = false);
    }

    /// <summary>
    /// Redraws the gates already won too, and replaces the old list instead of adding to it.
    /// </summary>
    private static void DrawConditions(Call c, MazeLayer layer) =>
        layer.Gates.ForEach(gate => gate.Conditions = MazeCondition.Draw(c));

    /// <summary>Its guards grow stronger round the wheel.</summary>
    private static MazeLayer NewLayer(Call c, int number)
    {
        // The number must lie within the table; GoDeeper checks that before it calls.
        var rule = LayerRules(c)[number];
        double par = c.Rules.Level(rule.Int("level")).Par;
        // With a power of 80 and a rise of 5 the gates get 80, 85 and so on to 115 percent of par;
        // a par of 1000 makes that 800 to 1150.
        var percents = Enumerable.Range(0, GatesInALayer).Select(gate => rule.Int("power") + gate * rule.Int("rise"));
        var guards = Guard.Draw(c, percents.Select(percent => (int)(par * percent / 100)));
        return new() { Gates = guards.ConvertAll(guard => new MazeGate { Guard = guard, Conditions = MazeCondition.Draw(c) }) };
    }

    /// <summary>Null unless it can be fought or swept now.</summary>
    private static MazeGate? OpenGate(Call c, int layer, int gate) =>
        Layers(c).ElementAtOrDefault(layer) is { } ring
        && ring.Gates.ElementAtOrDefault(gate) is { } found
        && !(ring.Passed && found.Passed)
            ? found
            : null;

    /// <summary>
    /// Text that is no number becomes -1, for which ElementAtOrDefault finds no layer, so bad input
    /// ends as a refusal and not as an exception.
    /// </summary>
    private static int NumberIn(VelkBaZhenTuReq request) =>
        int.TryParse(request.layerId, CultureInfo.InvariantCulture, out int number) ? number : -1;

    // ---- records ----

    private static VelkBaZhenTuResp State(Call c) =>
        new()
        {
            isDailyFirst = FirstVisit(c).Left > 0,
            baZhenTuLayers = [.. Layers(c).Select((layer, number) => Record(c, layer, number))],
            leaveCount = Tries(c).Left,
            totalCount = Tries(c).PerDay,
            curPassedStorey = Math.Max(0, Layers(c).Count - 1),
            formation = c.Formation(c.SavedTeam(Fight)),
            price = PrayerPrice(c),
        };

    /// <summary>
    /// The chest's state is tested from the latest stage backwards, since a layer whose chest is
    /// taken is also passed.
    /// </summary>
    private static VelkBaZhenTuLayer Record(Call c, MazeLayer layer, int number) =>
        new()
        {
            layerId = number,
            isPassLayer = layer.Passed,
            status =
                layer.ChestTaken ? ChestTaken
                : layer.Passed ? ChestWaits
                : ChestShut,
            rewards = LayerRules(c)[number].GoodsIn("chest").ConvertAll(goods => goods.Reward),
            arrayInfo = [.. layer.Gates.Select(Record)],
        };

    /// <summary>
    /// Select supplies the gate's position as its number, and the client sends it back to choose
    /// the gate.
    /// </summary>
    private static VelkBaZhenTuArray Record(MazeGate gate, int number) =>
        new()
        {
            id = number,
            gateId = number,
            isPass = gate.Passed,
            oppId = gate.Guard.Id,
            oppName = gate.Guard.NickName,
            headTexture = gate.Guard.Head,
            totalFight = Strength.WithWiseSkills(gate.Guard.Power, gate.Guard.WiseSkills.Select(skill => skill.intensifyLevel)),
            wiseSkillDatas = gate.Guard.WiseSkills,
            buffOrDebuffEffects = gate.Conditions.ConvertAll(condition => condition.Record),
            formationWuJiangs = gate.Guard.Generals.ConvertAll(general => new BaZhenTuOppWuJiang
            {
                wjName = general.Name,
                star = general.Star,
                level = general.Level,
                breakLevel = general.BreakLevel,
            }),
        };

    // ---- requests ----

    private static VelkBaZhenTuResp Enter(Call c)
    {
        // The state is built before the visit is used, or isDailyFirst would be false on the first
        // visit too.
        var state = State(c);
        if (c.IsUnlocked(Feature))
            FirstVisit(c).Use();
        return state;
    }

    private static VelkBaZhenTuResp GoDeeper(Call c)
    {
        var layers = Layers(c);
        // Only the last layer counts, and its chest must be taken. With 3 layers reached the new
        // one gets number 3, the fourth row. Otherwise the state goes back unchanged.
        if (layers is [.., { ChestTaken: true }] && layers.Count < LayerRules(c).Count)
            layers.Add(NewLayer(c, layers.Count));
        return State(c);
    }

    /// <summary>
    /// Pays gold to redraw a whole layer's conditions. The payment is the last part of the test, so
    /// a refusal for another reason costs nothing, and the price in the reply is already that of
    /// the next prayer.
    /// </summary>
    private static VelkChangeGateLimitInfoResp Pray(Call c, VelkBaZhenTuReq request)
    {
        int number = NumberIn(request);
        var layer = Layers(c).ElementAtOrDefault(number);
        // Where there is only sweeping left, no spell matters.
        bool heard = layer is { Passed: false } && Tries(c).Left > 0 && Prayers(c).Use(1, new Goods(Purse.Gold, PrayerPrice(c)));
        if (heard)
            DrawConditions(c, layer!);
        return new()
        {
            success = heard,
            baZhenTuLayer = layer == null ? new() : Record(c, layer, number),
            price = PrayerPrice(c),
            playerInfo = c.PlayerInfo(),
        };
    }

    private static VelkBaZhenTuRewardResp TakeChest(Call c, VelkBaZhenTuReq request)
    {
        int number = NumberIn(request);
        // Nothing clears ChestTaken again, not even a new day, so each layer pays its chest once.
        if (Layers(c).ElementAtOrDefault(number) is not { Passed: true, ChestTaken: false } layer)
            return new() { playerInfo = c.PlayerInfo() };
        layer.ChestTaken = true;
        var goods = LayerRules(c)[number].GoodsIn("chest");
        c.Give(goods);
        return new()
        {
            success = true,
            rewardItems = goods.ConvertAll(part => part.Reward),
            playerInfo = c.PlayerInfo(),
            packageItemInfos = c.ChangedStacks(),
            infos = c.ChangedSummaries(),
        };
    }

    // ---- fights ----

    private static LevelInfo Start(Call c, VlekBaZhenTuFightReq request)
    {
        // OpenGate refuses a missing layer or gate, and a gate already passed within a passed
        // layer. In an unfinished layer a won gate may be fought again.
        var gate = OpenGate(c, request.curLayer, request.guanQiaId) ?? throw new GameError(GameError.Locked);
        // Only checked here; the attempt is used in End.
        Call.Require(Tries(c).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseSkillIds));
        // The conditions touch the player's own side alone; the guard fights with his plain stats.
        foreach (var fighter in own.Fighters)
            gate.Conditions.ForEach(condition => condition.Apply(fighter));
        var field = c.Rules.Map(LayerRules(c)[request.curLayer]["map"]);
        // End builds the same text from its request, so the two formats must change together.
        string target = $"{request.curLayer}/{request.guanQiaId}";
        var level = c.StartBattle(new(Fight, target, BattleMode.Tower, field, own, gate.Guard.Fighters(c)));
        level.bgyyIds = TrigramFeature.Shown(c);
        return level;
    }

    private static VelkBattleEndRespExt End(Call c, VelkBaZhenTuBattleEndReq request)
    {
        var report = new BattleReport(request.isWin)
        {
            Target = $"{request.curLayer}/{request.guanQia}",
            Kills = request.killItems,
        };
        // Closes the battle before anything else is judged, so the gate is looked up as it stands
        // at the end of the fight.
        var outcome = c.EndBattle(Fight, report);
        var gate = OpenGate(c, request.curLayer, request.guanQia);
        // The order decides who pays: without an outcome or an open gate no attempt is used, while
        // a lost fight does use one because Use comes before Won.
        if (outcome == null || gate == null || !Tries(c).Use() || !outcome.Won)
            return Reply(c, new());
        var result = Win(c, request.curLayer, gate);
        // Generals that can no longer be found are left out. They get no experience here, only
        // what their kills earn.
        foreach (var general in outcome.Battle.Team.Select(c.Player.General).OfType<GeneralState>())
            result.wuJiangs.Add(c.Reward(general, exp: 0, outcome.KillsOf(general.Name)));
        return Reply(c, result);
    }

    private static VelkBattleEndRespExt Sweep(Call c, VelkBaZhenTuSaoDangReq request)
    {
        var gate = OpenGate(c, request.curLayer, request.guanQia);
        // Use stands last, so a closed gate or an unfinished layer costs no attempt. A gate that
        // was found also proves that the layer's index is valid.
        bool swept = gate != null && Layers(c)[request.curLayer].Passed && Tries(c).Use();
        return Reply(c, swept ? Win(c, request.curLayer, gate!) : new());
    }

    private static VelkBattleEndResp Win(Call c, int number, MazeGate gate)
    {
        var layer = Layers(c)[number];
        gate.Passed = true;
        // With 7 of 8 gates passed the layer stays open. The |= keeps a layer passed when the
        // morning has cleared its gates and only one is swept.
        layer.Passed |= layer.Gates.TrueForAll(other => other.Passed);
        var spoils = LayerRules(c)[number].GoodsIn("spoils");
        c.Give(spoils);
        return new() { isWin = true, items = spoils.ConvertAll(goods => goods.Drop) };
    }

    /// <summary>The end window shows the team that has fought.</summary>
    private static VelkBattleEndRespExt Reply(Call c, VelkBattleEndResp result)
    {
        // Read after the caller has used the attempt, so the window shows what remains.
        result.leaveCount = Tries(c).Left;
        var reply = c.BattleEnd(result);
        reply.formation = c.Formation(c.SavedTeam(Fight));
        return reply;
    }
}
