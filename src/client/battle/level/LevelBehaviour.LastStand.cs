/*
 * Stages the last stand as coroutines of the level. OpenLastStand talks and starts the battle, and
 * FeedFirstWave places the wave held in the second flock while the boss waits in the first. Each
 * death leads OnSoldierDead to MoveLastStandOn, which uses SpecPhase to choose between the boss's
 * entrance and the ending.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// The last stand: five generals beat a first wave, and then Zhang Jiao comes and beats them.
public sealed partial class LevelBehaviour
{
    /// <summary>The phase of a told battle in which its boss enters.</summary>
    public const int BossPhase = 1;

    private const string BossArrivalFx = "fx_scene_dlzd_JY2_nlq",
        BossArrivalSound = "sound_baozha";

    /// <summary>
    /// Paired by index with the player's generals; Zip stops at the shorter list, so a sixth
    /// general would not be moved.
    /// </summary>
    private static readonly Vector2[] lastStandPlaces = [new(-3, 41), new(0, 41), new(3, 41), new(-1.25f, 38), new(1.25f, 38)];

    private Routine? bossEntrance;

    private void OpenLastStand()
    {
        BattleCamera.instance.Open(true);
        StartInLevel(Opening());

        IEnumerator Opening()
        {
            yield return Talk("PVE_PROLOGUE_BEGIN", stopTime: false);
            DoStartBattle();
            BattleCamera.instance.CamSeqWait = false;
        }
    }

    private IEnumerator FeedFirstWave()
    {
        // Matches only while exactly two flocks are left; index 0 holds the boss and is not
        // touched here.
        while (enemyFlock is [_, var wave] && wave.PlaceSoldier(true))
            yield return null;
        if (enemyFlock.Count == 2)
            enemyFlock.RemoveAt(1);
    }

    private void MoveLastStandOn()
    {
        // Clearing gaming makes the ending start once, and OnGameOver then returns at once if the
        // time runs out.
        if (SpecPhase == BossPhase && playerBossCnt == 0 && gaming)
        {
            gaming = false;
            StartInLevel(OnPrologueEnd());
        }
        else if (SpecPhase == 0 && activeEnemy.Count == 0 && enemyFlock.Count == 1 && bossEntrance is not { Ended: false })
            bossEntrance = StartInLevel(DoWaitBossZhangJiao());
    }

    private IEnumerator DoWaitBossZhangJiao()
    {
        yield return StartInLevel(gameOverFx.DoGameOverShowWin());
        // Generals are moved only after the last main skill has ended.
        while (player.Exists(static unit => unit.IsMainSkillRunning))
            yield return null;
        BattleCamera.instance.StopSpecialEffect();
        ClearSights();
        foreach (var (unit, place) in player.Zip(lastStandPlaces))
            Put(unit, place, Vector2.UnitY);
        foreach (var unit in player)
        {
            unit.VisionRange = 1;
            unit.Prepare();
        }
        // Set before the boss is placed, so the test for a beaten wave cannot match again, and
        // from here on the fall of the last player boss ends the battle.
        SpecPhase = BossPhase;
        FXManager.instance.PlayWorld(BossArrivalFx, Vector3.Zero, null, null);
        yield return Wait.Seconds(1.5f);

        AudioManager.instance.PlaySound(AudioManager.enemyChannel, BossArrivalSound);
        enemyFlock[0].PlaceSoldier(false);
        if (activeEnemy is not [var boss, ..])
            yield break;
        // Out of sight for the one frame in which he takes his pose.
        Put(boss, new(100000, 100000), Vector2.UnitY);
        boss.Play(Ani_Soldier.parry, randomStart: false, fade: false);
        yield return null;
        Put(boss, new(0, 53), -Vector2.UnitY);
        yield return Wait.Seconds(3.5f);

        StartSoldier(boss);
        yield return Talk("PVE_PROLOGUE_WAR", stopTime: false);
        foreach (var unit in player)
        {
            // Undoes the range of 1 set above, so the generals fight only after the talk.
            unit.VisionRange = 12;
            unit.Forward();
        }
    }

    private IEnumerator OnPrologueEnd()
    {
        foreach (var boss in activeEnemy.FindAll(enemy => IsNamed(enemy, "boss")))
            boss.Win(false, true);
        yield return Wait.Seconds(1.5f);
        yield return Talk("PVE_PROLOGUE_END", stopTime: false);
        Broadcast(MsgDef.Notify_PrologueEnd);
    }
}
