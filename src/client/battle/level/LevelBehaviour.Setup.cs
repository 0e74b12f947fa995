/*
 * Turns a level record into a loaded field with both armies on it. DoLevelResponse runs as a
 * routine: it takes over the record, waits until the assets are cached, builds the scene, places
 * the armies, and only then sets up the camera and any story script. It ends with a message that
 * carries StartBattle, so the fight itself is not begun here.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

// From a level record to two armies that stand ready.
public sealed partial class LevelBehaviour
{
    private const float EndlessRoad = 100_000_000;

    private IEnumerator DoLevelResponse(LevelInfo level)
    {
        IsLeveling = true;
        InitBehaviour.ShowMode = false;
        ClearState();
        // The city's music ends where the loading begins.
        AudioManager.instance.HaltAll();
        mode = (Mode)level.mode;
        specId = level.specId;
        // The patches come before the seed, the warriors and the asset names are read from the
        // record; a patch applied later would miss them.
        LevelPatches.Apply(level);
        randGenerator = new(level.randomSeed);
        levelGroupName = $"LB{Clock.Real}{World.Random.Next(1, 10000)}";
        playerData.AddRange(level.playerWarrior);
        enemyData.AddRange(level.enemyWarrior);

        List<string> assets = [];
        // A scene that is still alive is kept: its assets are not asked for, and LoadScene is
        // skipped below.
        var sceneInfo = scene.IsAlive() ? null : PrepareResOfScene(level, assets);
        LevelAssets.AddTo(assets, level);
        bool loaded = false;
        Action<float>? progress = mode == Mode.PVE_SHOWSKILL ? NullLoading : SysDelegate.onBattleLoading;
        ObjectCache.instance.CacheAssets(false, levelGroupName, progress, () => loaded = true, assets);
        // The cache reports back through the callback, and the routine looks at the flag once a
        // frame.
        while (!loaded)
            yield return null;

        if (sceneInfo != null)
            scene = LoadScene(sceneInfo);
        // A length below 1 in the record stands for a road without end. The width is halved
        // because X is measured from the middle: a width of 12 gives a limit of 6.
        roadLength = level.map.roadLength < 1 ? EndlessRoad : level.map.roadLength;
        roadMaxX = level.map.roadWidth * 0.5f;
        originYOffset = level.map.originYOffset;
        FightClock.Restart();
        PreCache(level);
        PlaceArmies(level);
        yield return Wait.EndOfFrame;

        BattleCamera.instance.ClearStates();
        BattleCamera.instance.Init(mode, level.map.camTheme);
        if (IsSpecLevel)
            specDeamon = StartInLevel(DoSpecDeamon());
        CreateWise(level.playerWiseSkill, CampType.Red);
        CreateWise(level.enemyWiseSkill, CampType.Black);
        Utils.RequireGC();
        Broadcast(MsgDef.Notify_LevelLoaded, new object[] { player.ToArray(), (Action)StartBattle, level });
    }

    private void PlaceArmies(LevelInfo level)
    {
        LineUp(playerFlock, level.playerFlockData, CampType.Red);
        ProduceSoldier(playerFlock, createStart: false);
        if (mode == Mode.PVE_DEF)
            foreach (var group in level.enemyFlockData)
                group.ForeachWarrior(CountCastleAttacker);
        LineUp(enemyFlock, level.enemyFlockData, CampType.Black);
        // Taken before ProduceSoldier is handed the list, so it counts the groups as they were
        // created. Those for which the factory returned nothing are not in it.
        totalEnemyFlockCnt = enemyFlock.Count;
        ProduceSoldier(enemyFlock, createStart: false);
    }

    /// <summary>
    /// Reverses the whole list, not just what was added, so it expects an empty one. Groups A, B, C
    /// of the record end as C, B, A.
    /// </summary>
    private void LineUp(List<FlockBase> flocks, List<FlockData> groups, CampType camp)
    {
        foreach (var group in groups)
            if (FlockFactory.CreateFlock(group, RoadWidth, camp) is { } flock)
                flocks.Add(flock);
        flocks.Reverse();
    }

    /// <summary>
    /// The id is an index into enemyData, so that list must hold this level's warriors from index 0
    /// on.
    /// </summary>
    private void CountCastleAttacker(int warriorId)
    {
        if (WarriorData.IsCastleAttacker(enemyData[warriorId].flag))
            enemyCastleAttackerCnt++;
    }
}
