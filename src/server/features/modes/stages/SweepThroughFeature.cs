/*
 * Runs two fields of stages where kills are the measure and a battle is always reported as not
 * won. Start checks day, level and attempts before it opens a battle with the field's own team.
 * End closes the battle, spends an attempt and lets Pay turn kills into goods and a ranking entry
 * for that stage. Attempts and teams belong to the field, rankings to the stage. Prizes, armour
 * and par are read from the stage's row through RowOf.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>Two fields with soldiers without end, open on alternate days. Nobody wins: the kills are counted, paid and ranked.</summary>
public sealed class SweepThroughFeature : IFeature
{
    private const string Kind = "startHengSao",
        Feature = "sweepthrough",
        Stages = "srv_sweepthrough";
    /// <summary>
    /// The two field numbers are the chapters of the table and part of its keys, and their parity
    /// decides the day on which each opens.
    /// </summary>
    private const int Changban = 1,
        SevenStarPass = 2,
        Week = 7;

    public void Map(Router router)
    {
        router.Map<VelkStartHengSaoReq, LevelInfo>(Kind, Start);
        router.Map<VelkHengSaoEndPB, VelkHengSaoBattleEndResp>("HengSaoBattleEnd", End);
        router.Map<VelkHengSaoRankReq, VelkSingleRankResp>("GetHengSaoRank", Ranks);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Feature, (level, stage) => (main.sysInfo!.huodongLevel, main.sysInfo.huodongLevelId) = (level, stage));
        c.Announce(main, Occasion.SweepThroughBonus);
        main.hengSaoInitPb = new() { changbanpo = Field(c, Changban), qixingguan = Field(c, SevenStarPass) };
    }

    /// <summary>
    /// Returns every stage whatever the item is; the caller has the drops to choose by. The status
    /// rests on access alone, since no progress is kept here.
    /// </summary>
    public IEnumerable<DropSource> Sources(Call c, string item) =>
        All(c)
            .Select(stage => new DropSource(
                VelkDropSourceType.HengSao,
                DropSource.StatusOf(MayEnter(c, stage)),
                DropsOf(c, stage),
                $"{stage.Chapter}",
                $"{stage.Number}"
            ));

    public static IEnumerable<StageRule> All(Call c) => c.Rules.Data[Stages].Rows.Select(row => Read(c, row));

    /// <summary>
    /// The row's armour and ward are percentages: 150 makes a defence of 200 into 300.
    /// </summary>
    public static Side Enemy(Call c, StageRule stage) => Foes.Armoured(c, stage, RowOf(c, stage));

    private static LevelInfo Start(Call c, VelkStartHengSaoReq request)
    {
        var stage = StageOf(c, request.daGuanId, request.xiaoGuanId);
        // Access and attempts are checked before the team is required or a battle begun. The
        // attempt itself is spent in End.
        Call.Require(MayEnter(c, stage), GameError.Locked);
        Call.Require(AttemptsAt(c, stage.Chapter).Left > 0, GameError.NoAttempts);
        var own = Side.Of(c, c.RequireTeam(request.wuJiangs, request.wiseSkillIds));
        return c.StartBattle(
            new(Kind, stage.Key, stage.Mode, stage.Map, own, Enemy(c, stage)) { TeamKey = KeyOf(stage.Chapter) }
        );
    }

    private static VelkHengSaoBattleEndResp End(Call c, VelkHengSaoEndPB request)
    {
        var stage = StageOf(c, request.daguanID, request.xiaoguanID);
        // Won is fixed to false whatever happens. The target is the stage named in the request.
        var outcome = c.EndBattle(Kind, new(Won: false) { Target = stage.Key, Kills = request.killItems });
        // Use is reached only if EndBattle gave an outcome, so a report without a battle costs no
        // attempt. Without an outcome or an attempt, the client gets an empty result.
        var end = outcome != null && AttemptsAt(c, stage.Chapter).Use() ? Pay(c, stage, outcome) : new();
        // Built after Pay, so the player, the changed stacks and the attempts left already include
        // this battle.
        return new()
        {
            battleEnd = end,
            playerInfo = c.PlayerInfo(),
            daGuanInfo = Header(c, stage.Chapter),
            xiaoGuanInfo = Record(c, stage),
            packageItems = c.ChangedStacks(),
            wuJiangDetails = c.ChangedDetails(),
        };
    }

    private static VelkHengSaoBattleEnd Pay(Call c, StageRule stage, BattleOutcome outcome)
    {
        var row = RowOf(c, stage);
        // Adds up the kills of the generals in the stored team, so kills listed for anyone else
        // don't count.
        int kills = outcome.Battle.Team.Sum(outcome.KillsOf);
        int factor = c.Running(Occasion.SweepThroughBonus) == null ? 1 : 2;
        // Whole division: at 100 kills a lot, 250 kills give 2 lots and 99 give none, which the
        // next step filters out.
        var lots = row.GoodsIn("lot").Select(goods => goods * (kills / row.Int("kills")));
        // The fixed goods come on top of the lots, even without a kill. The bonus doubles both: 2
        // lots of 5 make 10, and 20 during the event.
        var drops = Goods.Sum(lots.Concat(row.GoodsIn("always")).Where(goods => goods.Count > 0).Select(goods => goods * factor));
        c.Give(drops);
        c.Did(Deed.SweepThrough);
        var ranking = Ranking.Of(c, Feature, stage.Key);
        // Entered before the rank is read below, so the rank returned takes this battle into
        // account.
        ranking.Achieve(kills);
        // A general of the team whom the player no longer has comes back as null, and OfType
        // leaves him out.
        var team = outcome.Battle.Team.Select(c.Player.General).OfType<GeneralState>();
        return new()
        {
            killCount = kills,
            wuJiangs = [.. team.Select(general => c.Reward(general, 0, outcome.KillsOf(general.Name)))],
            items = drops.ConvertAll(goods => goods.Drop),
            rank = Standings(c, stage).Of(c.Player.Id)!.Rank,
        };
    }

    private static VelkSingleRankResp Ranks(Call c, VelkHengSaoRankReq request) =>
        new() { players = Standings(c, StageOf(c, request.daguanId, request.xiaoguanId)).Rows(request.count) };

    /// <summary>A rival fells the more, the stronger he is beside a team that is a match for the stage.</summary>
    private static Standings Standings(Call c, StageRule stage)
    {
        double match = Foes.Power(c, stage);
        int par = RowOf(c, stage).Int("par");
        int most = c.Rules.Whole("sweepThroughRivalKills");
        // A rival exactly as strong as the stage's match gets par kills. Because of the root, four
        // times that power only doubles them: a par of 300 becomes 600, and never more than the
        // cap.
        return Ranking
            .Of(c, Feature, stage.Key)
            .Among(stage.Needs, power => Math.Min(most, par * Math.Sqrt(power / match)))
            .Standings();
    }

    // ---- what the client is told ----

    private static VelkHengSaoDaGuanAll Field(Call c, int id) =>
        new()
        {
            info = Header(c, id),
            xiaoguans = [.. All(c).Where(stage => stage.Chapter == id).Select(stage => Record(c, stage))],
        };

    /// <summary>
    /// The lock shows only whether the field is open today. The level needed is told with each
    /// stage instead.
    /// </summary>
    private static VelkHengSaoDaGuanInfo Header(Call c, int id) =>
        new()
        {
            id = id,
            islocked = !IsOpenToday(c, id),
            leaveCount = AttemptsAt(c, id).Left,
            totalCount = AttemptsAt(c, id).PerDay,
            formation = c.Formation(c.SavedTeam(KeyOf(id))),
        };

    private static VelkHengSaoXiaoGuanInfo Record(Call c, StageRule stage) =>
        new()
        {
            daguanId = stage.Chapter,
            id = stage.Number,
            unlockLevel = stage.Needs,
            dropItems = DropsOf(c, stage),
            fight = Foes.Power(c, stage),
        };

    /// <summary>
    /// Lists names without amounts, lots first; a name that is in both columns appears twice.
    /// </summary>
    private static List<string> DropsOf(Call c, StageRule stage) =>
        [.. RowOf(c, stage).GoodsIn("lot").Concat(RowOf(c, stage).GoodsIn("always")).Select(goods => goods.Name)];

    // ---- the rules ----

    private static bool IsOpenToday(Call c, int field) => c.ZoneDay() % Week == 0 || c.ZoneDay() % 2 == field % 2;

    /// <summary>
    /// Field 1 is open on odd zone days and field 2 on even ones, while every seventh day opens
    /// both. So day 6 has field 2, day 7 both, and day 8 field 2 again.
    /// </summary>
    private static bool MayEnter(Call c, StageRule stage) =>
        c.IsUnlocked(Feature) && IsOpenToday(c, stage.Chapter) && c.Player.Level >= stage.Needs;

    /// <summary>
    /// Names both the attempts and the saved team of a field, so stages of one field share them.
    /// For field 1 it is sweepthrough1.
    /// </summary>
    private static string KeyOf(int field) => $"{Feature}{field}";

    private static Attempts AttemptsAt(Call c, int field) => new(c, KeyOf(field), c.Rules.Whole("sweepThroughAttempts"));

    /// <summary>
    /// Reads the columns that are used directly from the row: lot, kills, always, par, armour and
    /// ward.
    /// </summary>
    private static Table.Row RowOf(Call c, StageRule stage) => c.Rules.Data[Stages][stage.Key];

    private static StageRule Read(Call c, Table.Row row) =>
        StageRule.Read(c.Rules.Data, row) with
        {
            Mode = BattleMode.EndlessRoad,
        };

    /// <summary>
    /// Both numbers form the key, as in hengsao_1_2. A field or stage without a row is refused with
    /// NoSuchLevel.
    /// </summary>
    private static StageRule StageOf(Call c, int field, int number) =>
        Read(c, c.Rules.Data[Stages].Find($"hengsao_{field}_{number}") ?? throw new GameError(GameError.NoSuchLevel));
}
