/*
 * Runs a climb through the tower, one battle for each floor. The Run holds the position, the dead
 * and the state of the enemy between fights, while Guards keeps the day's opponents in shared
 * storage. Start continues the climb or opens a new one, and End records the outcome and pays
 * through Win. Winning the top floor sets TowerPassedUntil, which lets Sweep pay for all floors at
 * once until that day. IsOver decides for the handlers whether a climb can go on.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The Sky Tower: floor after floor against other lords' teams. Life returns between the fights; the dead do not.</summary>
public sealed class TowerFeature : IFeature
{
    private const string Feature = "tower",
        Fight = "TongTianBattle";
    /// <summary>
    /// Pay draws a soul's kind from 1 to this number.
    /// </summary>
    private const int SoulKinds = 5;

    public void Map(Router router)
    {
        router.Map<VelkTongTianBattleReq, LevelInfo>(Fight, Start);
        router.Map<VelkTongTianBattleEndReq, TongTianBattleEndRespEx>("TongTianBattleEnd", End);
        router.Map<VelkTongTianSaoDangReq, VelkTongTianSaoDangResp>("TongTianSaoDang", (c, _) => Sweep(c));
        router.Map<ServerAccept, VelkTongTianResetResp>("ResetTongTian", (c, _) => Restart(c));
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        // The message's sysInfo must be set before the callback writes to it.
        c.Open(
            Feature,
            (level, stage) => (main.sysInfo!.unlockTongTianLevel, main.sysInfo.unlockTongTianLevelId) = (level, stage)
        );
        // Sent while the tower is still locked too, so that its floors can be shown; only a tower
        // that never unlocks is left out.
        if (c.Rules.Unlock(Feature).Level != Rules.Never)
            main.tongTianInitResp = new() { info = Info(c), floorItems = FloorItems(c) };
    }

    /// <summary>A climb that has ended makes room for the new day's; one that is under way goes on.</summary>
    public void NewDay(Call c)
    {
        if (c.IsUnlocked(Feature) && IsOver(c))
            Run.Restart(c, Feature);
    }

    private static List<Table.Row> Floors(Call c) => [.. c.Rules.Data["srv_floor"].Rows];

    private static int LeastLevel(Call c) => c.Rules.Whole("towerGeneralLevel");

    /// <summary>
    /// The day's allowance depends on the player's VIP row.
    /// </summary>
    private static Attempts Climbs(Call c) => new(c, Feature, Vip.Row(c).Int("tower"));

    /// <summary>
    /// The last day itself still counts.
    /// </summary>
    private static bool IsPassed(Call c) => c.Player.TowerPassedUntil >= c.Today;

    /// <summary>He has swept up to the top and may not climb again today, so it is the top that he sees.</summary>
    private static bool IsDone(Call c) => IsPassed(c) && !Run.Of(c, Feature).Started && Climbs(c).Left == 0;

    /// <summary>
    /// A climb that has not started is not over. One that has started ends by its flag, by passing
    /// the top floor, or when the run itself finds that it cannot go on with generals of the least
    /// level.
    /// </summary>
    private static bool IsOver(Call c) =>
        Run.Of(c, Feature) is { Started: true } run
        && (run.Ended || run.Position >= Floors(c).Count || run.IsOver(c, LeastLevel(c)));

    // ---- the guards ----

    private static List<Guard> Guards(Call c)
    {
        // The guards are stored so that the opponents shown, fought and shown again are the same
        // all day.
        var guards = c.Shared<TowerGuards>($"tower/{c.Player.Id}");
        var floors = Floors(c);
        // A changed number of floors in the rules also forces a new draw, since guards and floor
        // rows are matched by index.
        if (guards.Day == c.Today && guards.Floors.Count == floors.Count)
            return guards.Floors;
        // Keepers drawn while the tower is locked stay for the rest of that day, even when it
        // unlocks in between.
        var drawn = Draw(c, floors);
        // Those whom the player is fighting stay, with their dead.
        if (Run.Of(c, Feature) is { Started: true, Position: var floor } && floor < Math.Min(drawn.Count, guards.Floors.Count))
            drawn[floor] = guards.Floors[floor];
        // If a climb stands at index 4 overnight, floors 0 to 3 and those from 5 on have new
        // guards and floor 4 keeps its old one.
        guards.Day = c.Today;
        return guards.Floors = drawn;
    }

    /// <summary>On the day that opens the tower its own keepers hold it, so that a new zone needs no rivals yet.</summary>
    private static List<Guard> Draw(Call c, List<Table.Row> floors) =>
        c.IsUnlocked(Feature)
            ? Guard.Draw(c, floors.Select(floor => c.Rules.Level(floor.Int("level")).Par))
            : floors.ConvertAll(floor => Guard.Keeper(c, c.Text(floor["keeper"]), floor.GoodsIn("team"), floor.Int("level")));

    // ---- records ----

    private static VelkTongTianInfo Info(Call c)
    {
        var run = Run.Of(c, Feature);
        // After the top floor the position can equal the number of floors: with 50 floors it is
        // 50, and the client is shown 49.
        int top = Floors(c).Count - 1;
        return new()
        {
            todayCount = Climbs(c).Used,
            totalCount = Climbs(c).PerDay,
            currentFloor = IsDone(c) ? top : Math.Min(run.Position, top),
            minWuJiangLevel = LeastLevel(c),
            isStarted = run.Started,
            isGameOver = IsOver(c),
            passed = IsPassed(c),
            formation = c.Formation(c.SavedTeam(Fight)),
            wuJiangs = IsOver(c) ? [] : [.. run.Dead.Select(name => new VelkTongTianWuJiangItem { name = name, isDead = true })],
        };
    }

    /// <summary>
    /// The dead are marked only on the floor being fought, as the run's slain belong to that guard
    /// and another floor may have generals of the same name.
    /// </summary>
    private static List<VelkTongTianFloorItem> FloorItems(Call c)
    {
        var run = Run.Of(c, Feature);
        var floors = Floors(c);
        return
        [
            .. Guards(c)
                .Select(
                    (guard, floor) =>
                        new VelkTongTianFloorItem
                        {
                            floorId = floor,
                            guarderName = guard.Id,
                            guarderNickName = guard.NickName,
                            headTexture = guard.Head,
                            fight = guard.Power,
                            wuJiangs = guard.Generals.ConvertAll(general =>
                                Record(general, isDead: floor == run.Position && run.HasSlain(general.Name))
                            ),
                            dropItems = Prospects(floors[floor]),
                            wiseSkillIds = guard.WiseSkills.ConvertAll(skill => skill.skillId),
                            wiseskillDatas = guard.WiseSkills,
                        }
                ),
        ];
    }

    private static VelkVelkTongTianGuardWuJiang Record(GuardGeneral general, bool isDead) =>
        new()
        {
            wuJiangName = general.Name,
            star = general.Star,
            level = general.Level,
            breakLevel = general.BreakLevel,
            isDead = isDead,
        };

    // ---- rewards ----

    private static string Soul(int kind, int stars) => $"{FightSouls.Prefix}{kind}_{stars}";

    /// <summary>
    /// The essence is a soul of the experience kind, with its stars set by the floor.
    /// </summary>
    private static string Essence(Table.Row floor) => Soul(FightSoulType.FightSoulType_Exp, floor.Int("essence"));

    /// <summary>Of a fight soul only the stars are shown: its kind is chance.</summary>
    private static List<string> Prospects(Table.Row floor)
    {
        List<string> drops = [Essence(floor)];
        if (floor.Int("soul") > 0)
            drops.Add(Soul(1, floor.Int("soul")));
        // Luck means a chance of one more star: a floor with soul 3 and some luck shows souls of 3
        // and of 4 stars.
        if (floor.Number("luck") > 0)
            drops.Add(Soul(1, floor.Int("soul") + 1));
        return drops;
    }

    /// <summary>
    /// Pays for one floor after a win or for the whole tower after a sweep. Each floor gives its
    /// essence and perhaps a soul; the silver is added up into one entry, and the deed counts the
    /// floors.
    /// </summary>
    private static List<BattleDropItem> Pay(Call c, params List<Table.Row> floors)
    {
        var won = new List<Goods>();
        foreach (var floor in floors)
        {
            won.Add(new(Essence(floor), 1));
            if (floor.Int("soul") == 0)
                continue;
            // NextDouble stays below 1, so a luck of 0 never adds the star and a luck of 1 always
            // does.
            int stars = floor.Int("soul") + (c.Random.NextDouble() < floor.Number("luck") ? 1 : 0);
            won.Add(new(Soul(c.Random.Next(1, SoulKinds + 1), stars), 1));
        }
        won.Add(new(Purse.Silver, floors.Sum(floor => floor.Int("silver"))));
        c.Give(won);
        c.Did(Deed.TowerFloor, floors.Count);
        return Goods.Sum(won).ConvertAll(part => part.Drop);
    }

    // ---- requests ----

    private static LevelInfo Start(Call c, VelkTongTianBattleReq request)
    {
        Call.Require(c.IsUnlocked(Feature), GameError.Locked);
        // A finished climb is replaced first, so that its dead do not bar generals from the new
        // one and the new one needs a climb left.
        var run = IsOver(c) ? Run.Restart(c, Feature) : Run.Of(c, Feature);
        // A climb under way goes on even when none is left for today.
        Call.Require(run.Started || Climbs(c).Left > 0, GameError.NoAttempts);
        var team = run.RequireLiving(c, request.wuJiangs, request.wiseSkillIds, LeastLevel(c));
        // Carries over what the last fight on this floor did to the enemy, so a lost fight is not
        // in vain.
        var guards = Guards(c)[run.Position].Fighters(c).Carry(run.Enemy);
        var field = c.Rules.Map(Floors(c)[run.Position]["map"]);
        return c.StartBattle(new(Fight, $"{run.Position}", BattleMode.Tower, field, Side.Of(c, team), guards));
    }

    private static TongTianBattleEndRespEx End(Call c, VelkTongTianBattleEndReq request)
    {
        var run = Run.Of(c, Feature);
        // The floor comes from the stored run, not from the request.
        var report = new BattleReport(request.isWin)
        {
            Target = $"{run.Position}",
            Own = request.wuJiangs.ConvertAll(Wound),
            Enemy = request.enemies.ConvertAll(Wound),
        };
        var result = new VelkTongTianBattleEndResp();
        // The result counts only if the battle is accepted and the run can begin, for which it is
        // given the day's climbs.
        if (c.EndBattle(Fight, report) is { } outcome && run.Begin(Climbs(c)))
        {
            result.isWin = outcome.Won;
            // Takes the floor just fought, so it must come before Record updates the run.
            if (outcome.Won)
                result.rewardItems = Win(c, run.Position);
            run.Record(outcome, lifeReturns: true);
        }
        // IsOver also reads Ended, so a climb once marked stays ended until a restart, whatever
        // later changes among the generals.
        run.Ended = result.isGameOver = IsOver(c);
        return new()
        {
            resp = result,
            playerInfo = c.PlayerInfo(),
            info = Info(c),
            floors = FloorItems(c),
            fightSoulItems = c.ChangedSoulItems(),
        };

        // Only death is carried over, not the remaining life, in keeping with lifeReturns above.
        static Wound Wound(VelkTongTianResultWuJiang general) => new() { Name = general.name, Dead = general.isDead };
    }

    private static List<BattleDropItem> Win(Call c, int floor)
    {
        // Floors count from 0 here but from 1 for the deed: winning index 0 reports 1.
        c.Achieved(Deed.TowerTop, floor + 1);
        // Winning the top opens sweeping until the last day of the current season.
        if (floor == Floors(c).Count - 1)
            c.Player.TowerPassedUntil = c.Season(c.Rules.Whole("towerSeasonDays")).Last;
        return Pay(c, Floors(c)[floor]);
    }

    private static VelkTongTianSaoDangResp Sweep(Call c)
    {
        // A started climb blocks the sweep. Use stands last, so a refusal costs no climb.
        bool swept = c.IsUnlocked(Feature) && IsPassed(c) && !Run.Of(c, Feature).Started && Climbs(c).Use();
        // The members are filled in order, so the rewards are paid before playerInfo and the soul
        // items are read.
        return new()
        {
            success = swept,
            rewardItems = swept ? Pay(c, Floors(c)) : [],
            info = Info(c),
            playerInfo = c.PlayerInfo(),
            fightSoulItems = c.ChangedSoulItems(),
        };
    }

    private static VelkTongTianResetResp Restart(Call c)
    {
        // Gives up the present climb, but only when another is left; otherwise Start would refuse
        // the fresh one and the player would have lost his place.
        bool restarts = Run.Of(c, Feature).Started && Climbs(c).Left > 0;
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
