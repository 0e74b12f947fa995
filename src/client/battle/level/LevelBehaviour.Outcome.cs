/*
 * Turns deaths and the clock into the end of a battle. OnSoldierDead moves the dead from his
 * camp's list to the fallen and corrects the counters, then hands over to the story's own steps or
 * to Outcome. A result goes through OnGameOver, where the gaming flag lets only the first one
 * pass, to the DoGameOver coroutine, which shows the ending and then broadcasts the summary.
 * GameOverFX is the flare of the last blow, which the last stand also plays when its first wave is
 * beaten.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// Every death is weighed by the rules of the mode, until one of them ends the fight.
public sealed partial class LevelBehaviour
{
    private const float AfterEndingSec = 2;

    /// <summary>
    /// Built at first use, which is when the table cells are read, and then kept for the life of
    /// the level.
    /// </summary>
    private GameOverFX gameOverFx => field ??= new();

    public void TimeOut() => OnGameOver(GameOverType.TimeOut);

    public void OnGameOver(GameOverType goType)
    {
        if (!gaming)
            return;
        gaming = false;
        StopStory();
        StartInLevel(DoGameOver(goType));
    }

    public void OnSoldierDead(object? msg)
    {
        var dead = (Soldier)msg!;
        // Remove fails for a unit that was reported before, so a second report changes no counter.
        // The prologue relies on this.
        if (!GetUs(dead.Camp).Remove(dead))
            return;
        deading.Add(dead);
        if (dead.Camp == CampType.Black)
            CountEnemyDeath(dead);
        else
            CountPlayerDeath(dead);
        // List and counters are up to date by now, as the rules below read both. The prologue has
        // no outcome by deaths.
        if (specId == Story.Prologue)
            Cache(dead);
        else if (specId == Story.LastStand)
            MoveLastStandOn();
        else
            ApplyOutcomeRules();
    }

    private void CountEnemyDeath(Soldier dead)
    {
        if (dead.HasFallen)
            PlaySoulFx(dead.Pos);
        if (dead.IsCastleAttacker)
            enemyCastleAttackerCnt--;
        if (!dead.IsBoss)
            return;
        activeEnemyBossCnt--;
        ReportFirstDeath(ref deadEnemyBossFirst, CampType.Black);
    }

    private void CountPlayerDeath(Soldier dead)
    {
        if (!dead.IsBoss)
            return;
        playerBossCnt--;
        ReportFirstDeath(ref deadPlayerBossFirst, CampType.Red);
    }

    /// <summary>
    /// The flag is passed by reference, one for each camp, so each camp is announced at most once.
    /// </summary>
    private static void ReportFirstDeath(ref bool reported, CampType camp)
    {
        if (reported)
            return;
        reported = true;
        Broadcast(MsgDef.Notify_TeamFirstDead, camp);
    }

    private void ApplyOutcomeRules()
    {
        if (Outcome() is { } outcome)
            OnGameOver(outcome);
    }

    private GameOverType? Outcome()
    {
        // Without a gate this stays false, and only the counters decide.
        bool gateFell = defTarget != null && !Alive(defTarget);
        // The gate is asked first: if it has fallen and the last attacker is dead too, the defence
        // is still lost.
        if (mode == Mode.PVE_DEF)
            return gateFell ? GameOverType.Lose
                : enemyCastleAttackerCnt <= 0 ? GameOverType.Win
                : null;
        if (mode == Mode.PVE_SIEGE)
            return gateFell ? GameOverType.Win
                : playerBossCnt <= 0 ? GameOverType.Lose
                : null;
        // Comes before the test for victory, so when both sides are wiped out the player loses.
        if (playerBossCnt <= 0)
            return GameOverType.Lose;
        // A duel is won once the enemy bosses are dead, whoever else stands; otherwise the field
        // must be empty and no flock may be waiting.
        bool beaten = IsDuel(mode) ? activeEnemyBossCnt <= 0 : NoEnemy(CampType.Red);
        return beaten ? GameOverType.Win : null;
    }

    private IEnumerator DoGameOver(GameOverType goType)
    {
        var summary = Summarize(goType == GameOverType.Win);
        summary.isTimeOut = goType == GameOverType.TimeOut;
        // Their stratagems come by the clock, and would go on over the cheers.
        DestroyWise();
        Broadcast(MsgDef.Notify_EndCombo, summary.playerInfo.Sum(general => general.killCnt));
        if (goType is GameOverType.Lose or GameOverType.TimeOut)
            ShowDefeat();
        else if (goType == GameOverType.Win)
        {
            // Loops over a copy, because a change to the list during the loop would make its
            // enumerator throw.
            foreach (var enemy in activeEnemy.ToArray())
                enemy.Lose();
            yield return StartInLevel(IsSpecialWinBattle ? PlaySpecialWin() : ShowVictory());
        }
        yield return Wait.Seconds(AfterEndingSec);
        Broadcast(MsgDef.Notify_BattleEnd, summary);
    }

    private void ShowDefeat()
    {
        ClearFX();
        foreach (var unit in player.ToArray())
            unit.Lose();
        foreach (var enemy in activeEnemy.ToArray())
            enemy.Win(false, false);
        // The exclusion of special levels binds only to the two PVE modes; a world boss gets his
        // onlookers in any level.
        if (IsWorldBoss(mode) || mode is Mode.PVE or Mode.PVE_ALLWAYSATTACK && !IsSpecLevel)
            FaceOnlookers(activeEnemy.Find(static enemy => enemy.IsBoss));
    }

    /// <summary>The last blow: the picture flares up and closes in while time slows down.</summary>
    public sealed class GameOverFX
    {
        public const float def_slowFactor = 0.3f,
            def_slowTime = 0.8f,
            def_beginSlowF = 0.6f,
            def_zoomInDist = 2.5f,
            def_exposeFactor = 2.5f;
        public const int def_zoomInTween = (int)MyTween.TweenType.EaseInOutBounce;

        private readonly float beginSlowF = Utils.TryParse(Cell("beginSlowF"), def_beginSlowF);
        private readonly float exposeFactor = Utils.TryParse(Cell("exposeFactor"), def_exposeFactor);
        private readonly float slowFactor = Utils.TryParse(Cell("slowFactor"), def_slowFactor);
        private readonly float slowTime = Utils.TryParse(Cell("slowSec"), def_slowTime);
        private readonly float zoomInDist = Utils.TryParse(Cell("zoomInDist"), def_zoomInDist);
        private readonly int zoomInTween = Utils.TryParse(Cell("zoomTweenType"), def_zoomInTween);

        public IEnumerator DoGameOverShowWin()
        {
            var view = BattleCamera.instance;
            InitBehaviour.Overexpose = true;
            try
            {
                view.SlowTime(slowFactor, slowTime, t => InitBehaviour.ExposeFactor = Exposure(t));
                // The rate covers the distance within the slow time: with the defaults 2.5 / 0.8 =
                // 3.125.
                view.Zoom(zoomInDist, zoomInDist / slowTime, (MyTween.TweenType)zoomInTween, false, null);
                while (view.IsSlowing)
                    yield return null;
            }
            finally
            {
                // In a finally block, so that the picture returns to normal also when the iterator
                // is disposed before its end.
                InitBehaviour.Overexpose = false;
                InitBehaviour.ExposeFactor = 1;
            }
        }

        /// <summary>
        /// Rises from 1 to the peak at beginSlowF and falls back to 1 at t = 1. With the defaults t
        /// = 0.3 gives 1.75, 0.6 gives 2.5 and 0.8 gives 1.75 again. The fall divides by 1 -
        /// beginSlowF, so that value has to stay below 1.
        /// </summary>
        private float Exposure(float t) =>
            t < beginSlowF
                ? float.Lerp(1, exposeFactor, t / beginSlowF)
                : float.Lerp(exposeFactor, 1, (t - beginSlowF) / (1 - beginSlowF));

        private static string Cell(string column) => ResTableFullNameWrapper.GetItem("gameover", "win", column);
    }
}
