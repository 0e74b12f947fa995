using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.Soldier;

namespace Banners.Client;

// Where units come from and where they go: the pool, the scene, the groups, the strategists.
public sealed partial class LevelBehaviour
{
    // So far from the road that nobody sees or reaches a strategist.
    private const float StrategistDistance = 10_000_000_000;

    /// <summary>Idle units by <see cref="KeyOfSoldier(Soldier)"/>.</summary>
    private readonly Dictionary<string, List<Soldier>> inactive = [];

    /// <summary>Those in the pool who were made ahead; the others have fallen.</summary>
    private readonly HashSet<Soldier> neverEntered = [];

    public static string KeyOfSoldier(Soldier unit) => KeyOfSoldier(unit.Object.Name, unit.Camp);

    public static string KeyOfSoldier(string name, CampType camp) => name + camp;

    /// <summary>How many copies of an effect a skill should make ahead for targets of that camp.</summary>
    public int EstimateCnt(CampType camp) =>
        camp == CampType.Black && IsPVELikeBattleLevel ? InitBehaviour.PreCacheEnemySoldierCnt : MIN_ARM_CNT;

    /// <summary>A unit from the pool, from the scene, or a new one. None when the scene lacks its model.</summary>
    public Soldier? CreateSoldier(CampType camp, WarriorData warrior)
    {
        if (LoadCache(warrior.warriorName, camp) is { } idle)
        {
            idle.Revive(warrior);
            return idle;
        }
        if (!WarriorData.MeshInScene(warrior.flag))
            return Create(warrior, camp);
        string model = ResTableFullNameWrapper.GetModFullName(warrior.warriorName);
        if (Utils.Find(scene, model) is { } found)
            return Attach(warrior, camp, found);
        Log.Error($"find no mod {model} in scene {scene?.Name}");
        return null;
    }

    public void StartSoldier(Soldier soldier)
    {
        soldier.Begin();
        if (!soldier.IsWise)
            Broadcast(MsgDef.Notify_SoldierCreate, soldier);
    }

    /// <summary>Lets the group whose turn it is place what is due; one that is used up makes way for the next at once.</summary>
    public void ProduceSoldier(List<FlockBase> flocks, bool createStart)
    {
        if (flocks.Count == 0)
            return;
        while (flocks.Count > 0 && !flocks[^1].PlaceSoldier(createStart))
            flocks.RemoveAt(flocks.Count - 1);
        // A group that ends on a gap is still listed when its last man falls.
        if (flocks == enemyFlock && NoEnemy(CampType.Red))
            ApplyOutcomeRules();
    }

    private void PreCache(LevelInfo level)
    {
        foreach (var warrior in level.enemyWarrior.Where(w => !WarriorData.MeshInScene(w.flag)))
        {
            bool rare = WarriorData.IsBoss(warrior.flag) || WarriorData.IsSummon(warrior.flag);
            DoPreCache(
                warrior,
                CampType.Black,
                rare ? InitBehaviour.PreCacheEnemyBossCnt : InitBehaviour.PreCacheEnemySoldierCnt
            );
        }
        SpecialFX.Warmup();
    }

    private void DoPreCache(WarriorData wd, CampType camp, int cnt)
    {
        for (int i = 0; i < cnt; i++)
        {
            var unit = Create(wd, camp);
            neverEntered.Add(unit);
            Pool(unit);
        }
    }

    private void OnSoldierVanish(object? msg) => Cache((Soldier)msg!);

    private void Cache(Soldier dead)
    {
        deading.Remove(dead);
        dead.RecycleState(true);
        Pool(dead);
    }

    private void Pool(Soldier unit)
    {
        string key = KeyOfSoldier(unit);
        if (!inactive.TryGetValue(key, out var idle))
            inactive[key] = idle = [];
        unit.Object.SetParent(null);
        Utils.SetActive(unit.Object, false);
        if (!idle.Contains(unit))
            idle.Add(unit);
    }

    private Soldier? LoadCache(string soldierName, CampType camp)
    {
        if (!inactive.TryGetValue(KeyOfSoldier(soldierName, camp), out var idle) || idle is not [.., var unit])
            return null;
        idle.RemoveAt(idle.Count - 1);
        neverEntered.Remove(unit);
        return unit;
    }

    private void CreateWise(WiseSkillInfo wiseSkill, CampType camp)
    {
        if (!wiseSkill.HasSkill)
            return;
        var strategists = camp == CampType.Red ? wisePlayer : wiseEnemy;
        strategists.Clear();
        wiseSkill.Patch();
        foreach (var skill in wiseSkill.skill)
            strategists.Add(DoCreateWise(skill, wiseSkill.data, camp));
    }

    private Soldier DoCreateWise(SkillData aSkill, FightData data, CampType camp)
    {
        var warrior = new WarriorData
        {
            warriorName = camp == CampType.Red ? LevelAssets.PlayerStrategist : LevelAssets.EnemyStrategist,
            flag = UnitFlags.Strategist,
            skill = [aSkill],
            data = data,
            visionRange = float.MinValue,
        };
        var body = new SceneObject("tmp");
        body.Add<ClipPlayer>();
        var strategist = Attach(warrior, camp, body);
        var forward = GetForward(camp);
        strategist.Place(0, -forward.Y * StrategistDistance, forward);
        strategist.Mode = FightMode.Alarm;
        return strategist;
    }

    private void DestroyWise()
    {
        RecycleAll(wisePlayer);
        RecycleAll(wiseEnemy);
    }
}
