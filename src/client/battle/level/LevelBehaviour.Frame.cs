using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// What a running fight needs in every frame.
public sealed partial class LevelBehaviour
{
    /// <summary>The unit has bumped into a friend and may have to wait.</summary>
    public void AddCrowdMove(Soldier unit)
    {
        var crowd = unit.Camp == CampType.Black ? crowdEnemy : crowdPlayer;
        if (!crowd.Contains(unit))
            crowd.Add(unit);
    }

    protected override void Update()
    {
        if (!gaming)
            return;
        QualityManager.DetectOnUpdate();
        DealWithCrowd(crowdPlayer);
        DealWithCrowd(crowdEnemy);
        ProduceSoldier(playerFlock, createStart: true);
        if (!IsSpecLevel)
            ProduceSoldier(enemyFlock, createStart: true);
        if (TagHeroToReleaseSkill)
            ReportTappedUnit();
        ScrollScene();
    }

    protected override void LateUpdate()
    {
        forwardBossPlayerCnt = 0;
        foreach (var unit in player)
            if (Alive(unit) && unit.IsWujiang && unit.StateOfMove == MoveState.Forward && unit.Movable)
                forwardBossPlayerCnt++;
        if (gaming && specId != Story.Prologue)
            Elbowroom.Give(player, activeEnemy, GuardBoss);
        if (dust.IsAlive())
        {
            Footfalls.Raise(dust, player);
            Footfalls.Raise(dust, activeEnemy);
        }
    }

    // Only one of a camp waits in a frame: if both of a pair did, neither would get ahead.
    private static void DealWithCrowd(List<Soldier> crowd)
    {
        crowd.FindLast(static unit => Alive(unit))?.Wait();
        crowd.Clear();
    }

    private static void ReportTappedUnit()
    {
        if (Input.Touches.Count == 0)
            return;
        var touch = Input.Touches[0];
        if (touch.Phase == TouchPhase.Ended || Pointer.IsOnInterface(touch.Id))
            return;
        var ray = BattleCamera.instance.camera!.RayAt(touch.Position);
        if (instance.player.Find(unit => Alive(unit) && IsSeenOn(ray, unit)) is { } tapped)
            Broadcast(MsgDef.Notify_ClickWujiang, tapped);
    }

    /// <summary>Where he is drawn, which need not be quite where he stands.</summary>
    private static bool IsSeenOn(Ray ray, Soldier unit)
    {
        var aimed = ray with { Origin = ray.Origin - unit.Object.Aside };
        return Physics.Ray(aimed, LayerManager.GetLayerMask(LayerManager.Body))?.Object == unit.Object;
    }
}
