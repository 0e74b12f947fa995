/*
 * Builds the report of a battle from the units as they stand: Summarize gathers the fallen, hands
 * them by camp to the two list builders, and these add the living and turn units into entries.
 * Kills by common soldiers and strategists of the player, who get no entry, are credited to his
 * generals. Everything is drawn from the level's lists, pool and cast flags, so it must run before
 * ClearState empties them.
 */
using static Banners.Client.Soldier;

namespace Banners.Client;

// The summary from which the end windows tell the server what happened.
public sealed partial class LevelBehaviour
{
    private BattleEndInfo Summarize(bool isWin)
    {
        // The dead lie in deading until they vanish, then in the pool. Units still in neverEntered
        // were never taken out by LoadCache, so counting them would report losses that did not
        // happen.
        Soldier[] fallen = [.. deading, .. inactive.Values.SelectMany(idle => idle).Where(unit => !neverEntered.Contains(unit))];
        var generals = SummarizePlayers([.. fallen.Where(unit => unit.Camp == CampType.Red)]);
        return new()
        {
            url = url,
            info = info,
            isWin = isWin,
            playerInfo = generals,
            alivePlayerCnt = generals.Count(general => general.alive),
            enemyInfo = SummarizeEnemies(fallen.Where(unit => unit.Camp == CampType.Black && unit.IsWujiang)),
            nowEnemyFlockId = NowEnemyFlockId,
            skillsUnused = skillOffered && !playerHasCast,
            unstopped = unstopped,
            hasStopped = playerHasStopped,
        };
    }

    private List<PlayerInfoOnBattleEnd> SummarizePlayers(Soldier[] fallen)
    {
        List<PlayerInfoOnBattleEnd> generals =
        [
            .. player.Where(unit => unit.IsWujiang).Select(unit => PlayerEntry(unit, alive: true)),
            .. fallen.Where(unit => unit.IsWujiang).Select(unit => PlayerEntry(unit, alive: false)),
        ];
        Soldier[] others = [.. player.Concat(fallen).Where(unit => !unit.IsWujiang), .. wisePlayer];
        ShareKills(generals, others.Sum(unit => unit.KillCnt));
        return generals;
    }

    /// <summary>Equal shares; what is left over goes to the last ones.</summary>
    internal static void ShareKills(List<PlayerInfoOnBattleEnd> generals, int kills)
    {
        int count = generals.Count;
        // With 11 kills and 4 generals each gets 2, and the remainder of 3 goes where count - i <=
        // 3: shares of 2, 3, 3, 3. An empty list skips the loop, and with it a division by zero.
        for (int i = 0; i < count; i++)
            generals[i].killCnt += kills / count + (count - i <= kills % count ? 1 : 0);
    }

    private List<EnemyInfoOnBattleEnd> SummarizeEnemies(IEnumerable<Soldier> fallenGenerals)
    {
        List<EnemyInfoOnBattleEnd> enemies = [];
        if (enemyFlock is [.., ContiFlock entering])
            entering.ExtractInactiveTo(enemies);
        enemies.AddRange(activeEnemy.Select(unit => EnemyEntry(unit, alive: true)));
        enemies.AddRange(fallenGenerals.Select(unit => EnemyEntry(unit, alive: false)));
        // Fallen generals carry 0 in all three keys, so they sort before entries with positive
        // ids; the sort is stable and keeps equal keys in the order they were added.
        return [.. enemies.OrderBy(enemy => (enemy.flockId, enemy.rowId, enemy.colId))];
    }

    private static PlayerInfoOnBattleEnd PlayerEntry(Soldier unit, bool alive) =>
        new()
        {
            name = unit.Object.Name,
            alive = alive,
            killCnt = unit.KillCnt,
            bloodLoss = (int)(unit.TotalLife - LifeLeft(unit, alive)),
            lq = alive ? unit.RageVal : 0,
            totalDam = unit.TotalDam,
            star = unit.Star,
            breakLevel = unit.breakLevel,
        };

    /// <summary>
    /// A fallen unit has lost its whole TotalLife. The loss of this round is capped while it is
    /// still a long, since casting a larger value to int would garble it.
    /// </summary>
    private static EnemyInfoOnBattleEnd EnemyEntry(Soldier unit, bool alive) =>
        new()
        {
            name = unit.Object.Name,
            alive = alive,
            isWujiang = unit.IsWujiang,
            bloodLoss = unit.TotalLife - LifeLeft(unit, alive),
            bloodLossThisRound = (int)Math.Min(unit.StartLife - LifeLeft(unit, alive), int.MaxValue),
            flockId = alive ? unit.FlockId : 0,
            rowId = alive ? unit.RowId : 0,
            colId = alive ? unit.ColId : 0,
            lq = alive ? unit.RageVal : 0,
            totalDam = unit.TotalDam,
            star = unit.Star,
            breakLevel = unit.breakLevel,
        };

    // One blow may kill several: the last of them is still listed when the first one's death ends the fight.
    private static long LifeLeft(Soldier unit, bool alive) => alive ? Math.Max(0, unit.Hp) : 0;
}
