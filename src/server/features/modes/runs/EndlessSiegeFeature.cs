/*
 * Runs the siege on a Run, which holds the position, the wounds and whether the siege has started,
 * while the player's MostCities remembers his best siege. Start builds a battle from the run, and
 * End writes the result back through Settle. Charge and Sweep pay for cities without a fight: the
 * one opens a siege part of the way in, the other pays for all cities once the player has taken
 * them all before. Replies are put together after the state has changed, so that Info and the
 * lists of changes show the result.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The Endless Siege: city after city with generals who keep their wounds and their rage.</summary>
public sealed class EndlessSiegeFeature : IFeature
{
    /// <summary>
    /// Feature is the key of the unlock rule, the run and the attempts alike. Fight names the
    /// route, the battle and the saved team, so Start, End and Info must use the same one.
    /// </summary>
    private const string Feature = "endless",
        Fight = "AlwaysAttackBattle";

    public void Map(Router router)
    {
        router.Map<VelkAlwaysAttackBattleReq, LevelInfo>(Fight, Start);
        router.Map<VelkAlwaysAttackBattleEndReq, VelkAlwaysAttackBattleEndRespEx>("AlwaysAttackBattleEnd", End);
        router.Map<VelkAlwaysAttackSaoDangReq, VelkAlwaysAttackSaoDangResp>("AlwaysAttackChongFeng", (c, _) => Charge(c));
        router.Map<VelkAlwaysAttackSaoDangReq, VelkAlwaysAttackSaoDangResp>("AlwaysAttackSaoDang", (c, _) => Sweep(c));
        router.Map<ServerAccept, VelkAlwaysAttackRestartResp>("AlwaysAttackRestart", (c, _) => Restart(c));
    }

    /// <summary>
    /// The tables can set the level to Rules.Never. Load then leaves out the siege's records, and
    /// Sources names no drops from it.
    /// </summary>
    private static bool IsServed(Call c) => c.Rules.Unlock(Feature).Level != Rules.Never;

    /// <summary>
    /// The unlock condition is handled before the served check, so that it does not depend on it.
    /// main.sysInfo must be filled in by then.
    /// </summary>
    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Feature, (level, stage) => (main.sysInfo!.unlockLilianLevel, main.sysInfo.unlockLilianLevelId) = (level, stage));
        if (!IsServed(c))
            return;
        var run = Run.Of(c, Feature);
        main.alwaysAttackInfo = Info(c);
        // Only generals with an entry in the run's wounds are listed. No fight has just ended, so
        // the kills added are 0.
        main.alwaysAttackWuJiangs = Rows(c, run, run.Own.Keys, _ => 0);
        main.alwaysAttackDaGuans = Cities(c)
            .ConvertAll(city => new VelkAlwaysAttackDaGuanItem
            {
                id = city.Index,
                silver = city.Int("silver"),
                rewards = city.GoodsIn("spoils").ConvertAll(goods => goods.Drop),
            });
    }

    /// <summary>A siege that has taken every city makes room for the new day's; one that is under way goes on.</summary>
    public void NewDay(Call c)
    {
        // Settle leaves a finished run at its last position instead of restarting it. That keeps
        // IsThrough true, and Start closed, until this call.
        if (c.IsUnlocked(Feature) && IsThrough(c))
            Run.Restart(c, Feature);
    }

    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        if (IsServed(c))
            yield return new(
                VelkDropSourceType.AlwaysAttack,
                DropSource.StatusOf(c.IsUnlocked(Feature)),
                Spoils(Cities(c)).ConvertAll(goods => goods.Name)
            );
    }

    private static List<Table.Row> Cities(Call c) => [.. c.Rules.Data["srv_city"].Rows];

    private static List<Goods> Spoils(List<Table.Row> cities) => Goods.Sum(cities.SelectMany(city => city.GoodsIn("spoils")));

    private static int LeastLevel(Call c) => c.Rules.Whole("siegeGeneralLevel");

    private static Attempts Sieges(Call c) => new(c, Feature, Vip.Row(c).Int("endless"));

    /// <summary>
    /// Position is both the number of cities taken and the index of the next one. With 20 cities
    /// the last fight is at 19, and 20 means that none is left.
    /// </summary>
    private static bool IsThrough(Call c) => Run.Of(c, Feature).Position >= Cities(c).Count;

    /// <summary>
    /// Looks at the best siege ever, not at the present one. It decides between the two shortcuts:
    /// Charge needs it false, Sweep needs it true.
    /// </summary>
    private static bool IsMastered(Call c) => c.Player.MostCities >= Cities(c).Count;

    /// <summary>How many cities a charge takes: all but the last few of the best siege.</summary>
    private static int ChargeReach(Call c) => Math.Max(0, c.Player.MostCities - c.Rules.Whole("siegeChargeStopsShort"));

    // ---- records ----

    private static VelkAlwaysAttackInfo Info(Call c)
    {
        var run = Run.Of(c, Feature);
        var team = c.SavedTeam(Fight);
        // A finished run stands one past the last index, so currentDaGuan is held at the last
        // city: with 20 cities, 20 is sent as 19. The status asks IsThrough first, because a
        // finished run may also count as started.
        return new()
        {
            currentDaGuan = Math.Min(run.Position, Cities(c).Count - 1),
            status =
                IsThrough(c) ? EAlwaysAttackStatus.Passed
                : run.Started ? EAlwaysAttackStatus.Started
                : EAlwaysAttackStatus.NotStart,
            passed = IsMastered(c),
            todayCount = Sieges(c).Used,
            totalCount = Sieges(c).PerDay,
            minWuJiangLevel = LeastLevel(c),
            wuJiangs = team.Generals,
            wiseskillDatas = team.WiseSkills.ConvertAll(c.WiseSkill),
            choseNoWiseSkills = team.ChoseNoWiseSkills,
            chongFengCount = ChargeReach(c) > 0 ? 1 : 0,
        };
    }

    /// <summary>
    /// Names for which the player has no general are dropped by OfType. A general without a wound
    /// entry is sent with 0 for both blood loss and full life. The kills function gives what the
    /// fight just settled has added, while killNum is the running total.
    /// </summary>
    private static List<VelkAlwaysAttackWuJiang> Rows(Call c, Run run, IEnumerable<string> generals, Func<string, int> kills) =>
        [
            .. generals
                .Select(c.Player.General)
                .OfType<GeneralState>()
                .Select(general => new VelkAlwaysAttackWuJiang
                {
                    name = general.Name,
                    isDead = run.HasLost(general.Name),
                    bloodLoss = Cap.Int(run.Own.GetValueOrDefault(general.Name)?.LifeLost ?? 0),
                    fullLife = Cap.Int(run.Own.GetValueOrDefault(general.Name)?.FullLife ?? 0),
                    killNum = general.Kills,
                    addNum = kills(general.Name),
                    killLevel = general.KillRank,
                    isAwake = general.Awakening > 0,
                }),
        ];

    /// <summary>
    /// Pays exactly the rows it is handed and does not look at the run. An empty list pays 0 silver
    /// and returns no items, which is how a refused charge or sweep passes through.
    /// </summary>
    private static (int Silver, List<BattleDropItem> Items) Pay(Call c, params List<Table.Row> cities)
    {
        int silver = cities.Sum(city => city.Int("silver"));
        c.Give(Purse.Silver, silver);
        c.Give(Spoils(cities));
        c.Did(Deed.EndlessCity, cities.Count);
        return (silver, Spoils(cities).ConvertAll(goods => goods.Drop));
    }

    // ---- fights ----

    private static LevelInfo Start(Call c, VelkAlwaysAttackBattleReq request)
    {
        var run = Run.Of(c, Feature);
        // This check also guards the lookup below: a finished run's Position lies beyond the last
        // city.
        Call.Require(c.IsUnlocked(Feature) && !IsThrough(c), GameError.Locked);
        // A siege under way may go on with no attempts left; only a new one needs one. Nothing is
        // spent here, since the attempts are handed to Begin when the fight ends.
        Call.Require(run.Started || Sieges(c).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, run.RequireLiving(c, request.wuJiangs, request.wiseSkillIds, LeastLevel(c))).Carry(run.Own);
        var city = StageRule.Read(c.Rules.Data, Cities(c)[run.Position]);
        return c.StartBattle(new(Fight, $"{run.Position}", BattleMode.EndlessRoad, city.Map, own, Side.Army(c, city)));
    }

    /// <summary>A city that has held is whole again, so what is reported of its garrison is not read.</summary>
    private static VelkAlwaysAttackBattleEndRespEx End(Call c, VelkAlwaysAttackBattleEndReq request)
    {
        var run = Run.Of(c, Feature);
        // Target repeats the position under which Start registered the battle, in the same text
        // form.
        var report = new BattleReport(request.isWin)
        {
            Target = $"{run.Position}",
            Kills = request.killItems,
            Own = request.wuJiangs.ConvertAll(general => new Wound
            {
                Name = general.name,
                Dead = general.isDead,
                LifeLost = general.bloodLoss,
                Rage = general.anger,
            }),
        };
        // The members are filled in the order written, so Settle runs before Info, PlayerInfo and
        // the lists of changes, and these include its pay. Begin is reached only if EndBattle
        // returned an outcome; otherwise the run stays as it was.
        return new()
        {
            resp = c.EndBattle(Fight, report) is { } outcome && run.Begin(Sieges(c)) ? Settle(c, run, outcome) : new(),
            alwaysAttackInfo = Info(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static VelkAlwaysAttackBattleEndResp Settle(Call c, Run run, BattleOutcome outcome)
    {
        var result = new VelkAlwaysAttackBattleEndResp { isWin = outcome.Won };
        // The city is looked up by Position, so this has to come before the outcome is recorded in
        // the run.
        if (outcome.Won)
            (result.silver, result.rewardItems) = Pay(c, Cities(c)[run.Position]);
        // The wounds need the full life from the battle before they go into the run, because Rows
        // later sends it next to the life lost.
        foreach (var wound in outcome.Own)
            wound.FullLife = outcome.Battle.OwnLife[wound.Name];
        run.Record(outcome);
        // Position is read after Record, and the maximum keeps a shorter siege from lowering the
        // record.
        c.Player.MostCities = Math.Max(c.Player.MostCities, run.Position);
        // Kills are added before Rows is called, so killNum already contains this fight and addNum
        // shows its share.
        foreach (var general in outcome.Battle.Team.Select(c.Player.General).OfType<GeneralState>())
            Cap.Add(ref general.Kills, outcome.KillsOf(general.Name));
        result.wuJiangs = Rows(c, run, outcome.Battle.Team, outcome.KillsOf);
        result.isGameOver = IsThrough(c) || run.IsOver(c, LeastLevel(c));
        // The two endings differ. A completed siege keeps its position and loses only its wounds,
        // waiting for NewDay; one with no team left to fight on is restarted at once. The rows and
        // isGameOver were worked out above, so the reply still shows how the fight ended.
        if (IsThrough(c))
            run.Own.Clear();
        else if (result.isGameOver)
            Run.Restart(c, Feature);
        return result;
    }

    // ---- without a fight ----

    private static VelkAlwaysAttackSaoDangResp Charge(Call c)
    {
        var run = Run.Of(c, Feature);
        // Begin comes last, so a charge refused for any other reason never touches the attempts. A
        // reach of 0 is refused as well, since it would open a siege without taking a city.
        if (!c.IsUnlocked(Feature) || IsMastered(c) || ChargeReach(c) == 0 || run.Started || !run.Begin(Sieges(c)))
            return Overrun(c, 0);
        // With a best of 12 cities and siegeChargeStopsShort at 3, the reach is 9: cities 0 to 8
        // are paid and the next fight is for index 9.
        run.Position = ChargeReach(c);
        return Overrun(c, run.Position);
    }

    private static VelkAlwaysAttackSaoDangResp Sweep(Call c)
    {
        // Use stands last, so that an attempt is spent only when everything else allows the sweep.
        // The run's position is left alone.
        bool swept = c.IsUnlocked(Feature) && IsMastered(c) && !Run.Of(c, Feature).Started && Sieges(c).Use();
        return Overrun(c, swept ? Cities(c).Count : 0);
    }

    /// <summary>Pays the first cities; none for a refusal.</summary>
    private static VelkAlwaysAttackSaoDangResp Overrun(Call c, int cities)
    {
        // For a refusal the range is empty, so the same path builds a full reply with nothing paid
        // and success false.
        var (silver, items) = Pay(c, Cities(c)[..cities]);
        return new()
        {
            success = cities > 0,
            silver = silver,
            rewardItems = items,
            wuJiangs = c.BattleFormation().Generals.ConvertAll(name => c.Reward(c.Player.General(name)!, exp: 0, kills: null)),
            info = Info(c),
            playerInfo = c.PlayerInfo(),
            infos = c.ChangedSummaries(),
            packageItems = c.ChangedStacks(),
        };
    }

    private static VelkAlwaysAttackRestartResp Restart(Call c)
    {
        // Needs an attempt left, because Start turns away a siege that has not started without
        // one, and the player would have given up his run for nothing.
        bool restarts = Run.Of(c, Feature).Started && Sieges(c).Left > 0;
        if (restarts)
            Run.Restart(c, Feature);
        return new()
        {
            success = restarts,
            info = Info(c),
            playerInfo = c.PlayerInfo(),
        };
    }
}
