/*
 * Runs the chain of fights before the cities, from the list shown for a city to the spoils of a
 * win. A fight takes two requests: Start checks barrier, attempts and team and opens the battle,
 * then End closes it and passes a win on to Win. Progress along the chain is the single number
 * Conquest.Wins; Next turns it into the one barrier that may be fought, and Win moves it on by
 * one. List, battle and spoils all read a barrier through StageOf, so they agree on its strength
 * and its drops.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The fights before each city, and how many of them a day allows.</summary>
public sealed class BarrierFeature : IFeature
{
    /// <summary>
    /// Also the kind of the battle: Start opens the battle with it and End hands it to EndBattle,
    /// so both must keep the same string.
    /// </summary>
    private const string Kind = "reqZlzyBattleBegin";

    public void Map(Router router)
    {
        router.MapConquest<VelkBarrierInfoReq, VelkBarrierInfoResp>("reqZlzyCityBarriers", Barriers);
        router.MapConquest<VelkreqConquerBattleBegin, LevelInfo>(Kind, Start);
        router.Map<VelkReqConquerBattleEnd, VelkRespConquerBattleEnd>("reqZlzyBattleEnd", End);
        router.MapConquest<ServerAccept, VelkZlzyFightLimit>("buyFightTimes", (c, _) => BuyFight(c));
    }

    /// <summary>For a general's tokens: the next city that he holds. A city that is taken gives no more.</summary>
    public IEnumerable<DropSource> Sources(Call c, string item)
    {
        if (!item.StartsWith(Purse.Tokens, StringComparison.Ordinal))
            yield break;
        int wins = c.Player.Conquest.Wins;
        // Looks one whole map of 208 barriers ahead, which meets each Id once, and stops at the
        // end of the chain: after 600 wins only steps 600 to 623 are left.
        for (int step = wins; step < Math.Min(ConquestBarrier.All, wins + ConquestBarrier.OfMap); step++)
        {
            var barrier = new ConquestBarrier(step);
            var spoils = Spoils(c, barrier).dropItems;
            if (!spoils.Contains(item))
                continue;
            // Only the barrier right after the wins can be fought now. One further on is still
            // named, but with the other status.
            bool isNext = step == wins && c.IsUnlocked(ConquestFeature.Unlock);
            yield return new(VelkDropSourceType.ConquestCity, DropSource.StatusOf(isNext), spoils, $"{barrier.City}");
            yield break;
        }
    }

    /// <summary>In later campaigns all defenders are of the highest level, and each a little stronger than the last.</summary>
    public static StageRule StageOf(Rules rules, ConquestBarrier barrier)
    {
        // The row is found by Id, which starts again at 1 with each difficulty, so all
        // difficulties share a row and differ only by the changes below.
        var stage = StageRule.Read(rules.Data, rules.Data["srv_barrier"][$"{barrier.Id}"]);
        // Grows from 0 at step 208, the first of difficulty 2, towards 1: step 416 gives 208 / 416
        // = 0.5, the last step, 623, gives 415 / 416. In difficulty 1 it is negative, but there
        // the stage is returned unchanged. Without the cast the division would be in whole
        // numbers.
        double progress = (double)(barrier.Step - ConquestBarrier.OfMap) / (ConquestBarrier.All - ConquestBarrier.OfMap);
        double harder = double.Lerp(rules.Number("barrierHarderFirst"), rules.Number("barrierHarderLast"), progress);
        return barrier.Difficulty == 1
            ? stage
            : stage with
            {
                Level = rules.MaxLevel,
                Life = stage.Life * harder,
                Attack = stage.Attack * harder,
            };
    }

    /// <summary>Whoever holds a city outlasts his men.</summary>
    public static Side Enemy(Call c, StageRule stage)
    {
        var army = Side.Army(c, stage);
        // The holder is found by name; if no fighter bears the name of the stage's boss, the army
        // stays as it is.
        army.Fighters.FirstOrDefault(fighter => fighter.warriorName == stage.Boss)?.data.Scale(c.Rules.Number("lordLife"), 1);
        return army.Threaten(c.Rules, c.Rules.Number("modeThreatDamage"));
    }

    public static VelkZlzyFightLimit FightLimit(Call c) =>
        new()
        {
            totalFightCount = Fights(c).PerDay,
            leaveFightCount = Fights(c).Left,
            isCanBuy = Fights(c).Bought < MostPurchases(c),
            costGold = Price(c),
        };

    private static Attempts Fights(Call c) => new(c, "conquest", c.Rules.Whole("barrierFights"));

    /// <summary>
    /// Each purchase raises the next price by the base: with a base of 50 the first costs 50 and
    /// the third 150.
    /// </summary>
    private static int Price(Call c) => c.Rules.Whole("barrierFightPrice") * (Fights(c).Bought + 1);

    /// <summary>
    /// Whole division: every second VIP level adds one purchase, so level 5 adds 2.
    /// </summary>
    private static int MostPurchases(Call c) => c.Rules.Whole("barrierPurchases") + Vip.Level(c) / 2;

    private static VelkZlzyFightLimit BuyFight(Call c)
    {
        // Fights can be bought only when none are left. This is asked before Buy, so that a
        // failure there can be reported as a lack of gold.
        Call.Require(Fights(c).Left == 0 && Fights(c).Bought < MostPurchases(c), GameError.NoAttempts);
        Call.Require(Fights(c).Buy(1, new(Purse.Gold, Price(c)), MostPurchases(c)), GameError.NoItem);
        return FightLimit(c);
    }

    private static VelkBarrierInfoResp Barriers(Call c, VelkBarrierInfoReq request)
    {
        var conquest = c.Player.Conquest;
        Call.Require(new Province(c, request.StateID).IsOpen, GameError.NoSuchLevel);
        // State and city arrive as separate numbers and must fit together: state 2 has only the
        // cities 5 to 8.
        Call.Require(ConquestBarrier.CitiesOf(request.StateID).Contains(request.cityID), GameError.NoSuchLevel);
        // Before turns whatever numbers it gets into steps, so the difficulty is held between 1
        // and the highest that the player has reached.
        Call.Require(request.difficulty >= 1 && request.difficulty <= conquest.Difficulty(), GameError.NoSuchLevel);
        var barriers = ConquestBarrier.Before(request.cityID, request.difficulty);
        return new()
        {
            barriersStatus = conquest.Reached(request.cityID, request.difficulty),
            barriers = barriers.ConvertAll(barrier => Describe(c, barrier)),
            barrierItems = barriers.ConvertAll(barrier => Spoils(c, barrier)),
            fightLimit = FightLimit(c),
        };
    }

    /// <summary>
    /// Ids run on through the whole map, so the place within a city is the remainder by 4: Id 5
    /// begins city 2, Id 8 ends it and has 0 as its next.
    /// </summary>
    private static VelkBarrier Describe(Call c, ConquestBarrier barrier) =>
        new()
        {
            id = barrier.Id,
            name = c.Text(c.Rules.Data["srv_barrier"][$"{barrier.Id}"]["title"]),
            begin = barrier.Id % ConquestBarrier.OfCity == 1,
            citySid = barrier.City,
            difficulty = barrier.Difficulty,
            nextSid = barrier.EndsCity ? 0 : barrier.Id + 1,
        };

    private static VelkBarrierItem Spoils(Call c, ConquestBarrier barrier)
    {
        var stage = StageOf(c.Rules, barrier);
        return new()
        {
            barrierSid = barrier.Id,
            dropItems = [.. stage.FirstWin.Select(goods => goods.Name), Purse.Silver, .. c.DropsOf(stage)],
        };
    }

    /// <summary>Null unless the numbers name the player's next barrier.</summary>
    private static ConquestBarrier? Next(Call c, int state, int city, int id)
    {
        var next = new ConquestBarrier(c.Player.Conquest.Wins);
        // After 624 wins the step would still yield Id 1, so the bound is needed. The request
        // names no difficulty; the number of wins alone settles it.
        return next.Step < ConquestBarrier.All && (next.State, next.City, next.Id) == (state, city, id) ? next : null;
    }

    private static LevelInfo Start(Call c, VelkreqConquerBattleBegin request)
    {
        var barrier = Next(c, request.stateId, request.citySid, request.barrierSid) ?? throw new GameError(GameError.NoSuchLevel);
        // Only asks whether an attempt is left. End spends it, and only for a win.
        Call.Require(Fights(c).Left > 0, GameError.NoAttempts);
        var stage = StageOf(c.Rules, barrier);
        var team = c.RequireTeam(request.wuJiangs, request.wiseSkillIds);
        // As in the campaign, whoever marches is the battle formation from then on.
        c.Player.Formation = [.. team.Generals];
        c.Player.FormationWiseSkills = [.. team.WiseSkills];
        return c.StartBattle(new(Kind, $"{barrier.Step}", stage.Mode, stage.Map, Side.Of(c, team), Enemy(c, stage)));
    }

    private static VelkRespConquerBattleEnd End(Call c, VelkReqConquerBattleEnd request)
    {
        // Taken before Win raises the count, so it remains the barrier just fought for the rest of
        // the method.
        var barrier = Next(c, request.stateId, request.citySid, request.barrierSid);
        var report = new BattleReport(request.isWin)
        {
            Target = $"{barrier?.Step}",
            Seconds = request.duration,
            Survivors = request.actionPlayerCount,
            Kills = request.killWuJiangs,
        };
        var outcome = c.EndBattle(Kind, report);
        // The order matters: an attempt is used only once the win is confirmed, and if none can be
        // used there are neither spoils nor progress.
        var result = outcome is { Won: true } && Fights(c).Use() ? Win(c, barrier!.Value, outcome) : new();
        result.leaveCount = Fights(c).Left;
        return new()
        {
            validation = outcome != null,
            powEnough = true,
            stateStatus = barrier is { } fought ? new Province(c, fought.State).Status() : null,
            battleEndResp = c.BattleEnd(result),
        };
    }

    private static VelkBattleEndResp Win(Call c, ConquestBarrier barrier, BattleOutcome outcome)
    {
        // The barrier keeps its own step, so the checks below still concern the fight just won,
        // not the next one.
        c.Player.Conquest.Wins++;
        if (barrier.EndsCity)
            c.Did(Deed.ConquestCity);
        // True once in each difficulty, so the same state can come to Take up to three times.
        if (barrier.EndsState)
            new Province(c, barrier.State).Take();

        var stage = StageOf(c.Rules, barrier);
        var drops = Goods.Sum([.. stage.FirstWin, .. c.Roll(stage.Drops)]);
        c.Give(Purse.Silver, stage.Silver);
        c.Give(drops);
        // The battle holds names; OfType leaves out those for which the player has no general.
        var team = outcome.Battle.Team.Select(c.Player.General).OfType<GeneralState>();
        return new()
        {
            isWin = true,
            star = outcome.Stars,
            count = 1,
            moneyAdd = stage.Silver,
            playerOldLevel = c.Player.Level,
            playerNewLevel = c.Player.Level,
            items = drops.ConvertAll(goods => goods.Drop),
            wuJiangs = [.. team.Select(general => c.Reward(general, stage.GeneralExp, outcome.KillsOf(general.Name)))],
        };
    }
}
