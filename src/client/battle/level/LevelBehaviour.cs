using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Owns everything of one battle: the level, both camps, the groups that still wait, the field and the dice.
/// A level is held from its setup until it is recycled; nobody can start another before that.
/// </summary>
public sealed partial class LevelBehaviour : SingletonBehaviour<LevelBehaviour>
{
    public enum Mode
    {
        None,
        PVE,
        PVP,
        PVE_ART,
        PVE_SHOWSKILL,
        PVE_ALLWAYSATTACK,
        PVE_PROLOGUE,
        PVE_LIEZHUAN,
        PVE_WORLDBOSS,
        PVP_TONGTIAN,
        PVE_DEF,
        PVE_SIEGE,
        PVE_HEROS,
        PVE_GUOGUAN,
        PVE_LIMIT_WORLDBOSS,
    }

    public enum GameOverType
    {
        Win,
        Lose,
        TimeOut,
        SkillShowed,
    }

    public enum MapType
    {
        Single,
        Infinity,
    }

    public const int MIN_ARM_CNT = 5;
    public const float SLOW_SCALE = 0.02f;

    // The name of all routines that end with their level.
    private const string OfTheLevel = "level";

    private readonly List<Soldier> wisePlayer = new(4),
        wiseEnemy = new(4);
    private readonly List<Soldier> crowdPlayer = new(8),
        crowdEnemy = new(8);
    private readonly List<Soldier> player = [],
        activeEnemy = [];

    /// <summary>Those who have died and not yet vanished.</summary>
    private readonly List<Soldier> deading = [];
    private readonly List<Soldier> playerMainSkilling = new(8),
        enemyMainSkilling = new(8);
    private bool skillOffered,
        playerHasCast,
        playerHasStopped;
    private UnstoppedCast? unstopped;
    private readonly List<WarriorData> playerData = [],
        enemyData = [];

    /// <summary>Groups that are not used up yet, the next one last.</summary>
    private readonly List<FlockBase> playerFlock = [],
        enemyFlock = [];

    private readonly SlowTime skillSlow = new(SLOW_SCALE);
    private readonly Highlight highlight = new();
    private Dictionary<string, WarriorData> wujiangCache = [];

    private Soldier? defTarget;
    private int playerBossCnt,
        activeEnemyBossCnt,
        forwardBossPlayerCnt,
        enemyCastleAttackerCnt,
        totalEnemyFlockCnt;
    private bool deadPlayerBossFirst,
        deadEnemyBossFirst;
    private SceneObject? scene;
    private bool gaming,
        keepScene;
    private float roadLength,
        roadMaxX,
        originYOffset;
    private string levelGroupName = "";
    private Mode mode;
    private int specId;
    private XSRandom randGenerator = new(0);

    /// <summary>The request that started the battle.</summary>
    public object? info { get; private set; }

    /// <summary>The name of that request.</summary>
    public string url { get; private set; } = "";

    public Mode GameMode => mode;
    public int SpecId => specId;
    public bool IsGaming => gaming;

    /// <summary>A level is being set up or is held. Nothing else shall cost time or line meanwhile.</summary>
    public bool IsLeveling
    {
        get;
        private set
        {
            field = value;
            if (DownloadManager.instance.IsAlive())
                DownloadManager.instance.InBattle = value;
        }
    }

    public bool IsSpecLevel => specId > 0;
    public bool IsPVPLevel => mode == Mode.PVP;
    public bool IsAutoPlay => mode == Mode.PVP;
    public bool IsHalfQiLevel => mode == Mode.PVE_HEROS;
    public bool IsPVELikeBattleLevel =>
        mode is Mode.PVE or Mode.PVE_ALLWAYSATTACK or Mode.PVE_DEF or Mode.PVE_SIEGE or Mode.PVE_GUOGUAN;
    public bool IsPVELevel => IsPVELikeBattleLevel || IsWorldBoss(mode) || mode is Mode.PVE_LIEZHUAN or Mode.PVE_HEROS;
    public bool IsPVPLikeBattleLevel => IsPVPLike(mode);
    public bool IsSpecialTargetBattle => mode is Mode.PVE_DEF or Mode.PVE_SIEGE;
    public bool IsSpecialWinBattle => mode is Mode.PVE or Mode.PVE_DEF or Mode.PVE_SIEGE;

    /// <summary>A tap on a general on the field releases his skill.</summary>
    public bool TagHeroToReleaseSkill => mode != Mode.PVP && !IsWorldBoss(mode);
    public bool IsShowSoulLevel => mode != Mode.PVP && !IsWorldBoss(mode) && specId != Story.LastStand;

    public static bool IsWorldBoss(Mode mode) => mode is Mode.PVE_WORLDBOSS or Mode.PVE_LIMIT_WORLDBOSS;

    public static bool IsPVPLike(Mode mode) => mode == Mode.PVE_SHOWSKILL || IsDuel(mode);

    /// <summary>Two teams, and the one whose generals have all fallen loses.</summary>
    private static bool IsDuel(Mode mode) => mode is Mode.PVP or Mode.PVE_LIEZHUAN or Mode.PVP_TONGTIAN or Mode.PVE_HEROS;

    public static MapType GetMapType(Mode mode) => mode == Mode.PVE_ALLWAYSATTACK ? MapType.Infinity : MapType.Single;

    protected override void Wake()
    {
        base.Wake();
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierVanish, OnSoldierVanish);
        MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierDead, OnSoldierDead);
        MsgCenter.instance.Subscribe(SysMsgDef.Notify_Battle_Recyle, Recycle);
        MsgCenter.instance.Subscribe(MsgDef.Notify_IfCanUseMainSkill, OnIfCanUseMainSkill);
        wujiangCache = WarriorDataDict.GenWarriorDataCache();
    }

    protected override void OnDestroy()
    {
        UnRegisterMsgCenter();
        // A session that ends in the middle of a fight must not leave the armies standing in the world.
        if (IsLeveling && Object.Active)
            Recycle(null);
        IsLeveling = false;
        Utils.FreeAndNull(ref scene);
    }

    private void UnRegisterMsgCenter() => MsgCenter.instance.Forget(this);

    private Routine StartInLevel(IEnumerator steps) => Start(steps, OfTheLevel);

    private static void Broadcast(int message, object? argument = null) => MsgCenter.instance.Broadcast(message, argument);

    /// <summary>Empties the field. The mode, the road and the scene stay.</summary>
    public void ClearState()
    {
        Stop(OfTheLevel);
        specDeamon = null;
        playerBossCnt = activeEnemyBossCnt = enemyCastleAttackerCnt = soulPlayingCnt = totalEnemyFlockCnt = 0;
        crowdPlayer.Clear();
        crowdEnemy.Clear();
        RecycleAll(activeEnemy);
        RecycleAll(player);
        RecycleAll(inTheWings);
        foreach (var idle in inactive.Values)
            RecycleAll(idle);
        inactive.Clear();
        neverEntered.Clear();
        RecycleAll(deading);
        playerMainSkilling.Clear();
        enemyMainSkilling.Clear();
        skillOffered = playerHasCast = playerHasStopped = false;
        unstopped = null;
        playerData.Clear();
        enemyData.Clear();
        playerFlock.Clear();
        enemyFlock.Clear();
        FXManager.instance.HaltAll();
        SysDelegate.clearHudText?.Invoke();
        AudioManager.instance.HaltBattle();
        skillSlow.Clear();
        LastSlow = null;
        defTarget = null;
        ResetPhase();
        DestroyWise();
        deadPlayerBossFirst = deadEnemyBossFirst = false;
    }

    /// <summary>Ends the level that is held. A start that has only begun to load goes on.</summary>
    public void Recycle(object? msg)
    {
        Stop(setup);
        gaming = false;
        ClearState();
        highlight.Clear();
        IsLeveling = false;
        InitBehaviour.ShowMode = true;
        InitBehaviour.LightmapOn = !QualityManager.NoLightmap;
        QualityManager.ClearDetectState();
        if (!keepScene)
        {
            LightmapWrapper.Clear();
            Utils.FreeAndNull(ref scene);
        }
        if (levelGroupName != "")
            ObjectCache.instance.ClearGroup(levelGroupName, forceGC: true);
    }

    // One by one from the end: a unit that goes may look at the others, or take its summons along.
    private static void RecycleAll(List<Soldier> units)
    {
        while (units.Count > 0)
        {
            var unit = units[^1];
            units.RemoveAt(units.Count - 1);
            if (unit.Exists)
                unit.Recycle();
        }
    }
}

/// <summary>The battles that are told, by their <see cref="LevelInfo.specId"/>.</summary>
public static class Story
{
    public const int LastStand = 1,
        Rescue = 2,
        RageLesson = 3,
        Village = 4,
        Prologue = 5;
}
