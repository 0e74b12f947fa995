/*
 * Chooses whom a unit fights and answers questions of sight, reach and obstruction. SearchEnemy
 * walks the enemy list, drops the dead and those beyond sight, and takes the one with the lowest
 * CostOfChasing. InRangeEnemy, CanLock and CanRevenge are stricter, since they refuse hidden
 * enemies. Distances along the road are signed by the camp's forward direction, so Ahead is
 * negative for whoever stands behind. Crowding enters through lockCnt, which raises an enemy's
 * cost.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Whom to fight, and who stands in the way.</summary>
public sealed partial class Soldier
{
    public float VisionRange
    {
        get => visionRange;
        set => visionRange = value;
    }
    public bool IsLongRange => isLongRange;
    /// <summary>
    /// A kind of long range, with both bounds excluded: a reach of 4 is mid range, 5 is not.
    /// KeepFormation therefore has to ask for this before it asks for isLongRange.
    /// </summary>
    public bool IsMidRange => isLongRange && atkRange is > 3 and < 5;
    public bool IsTanker => GetSeekFactor(job) == 1;
    public bool CanBeLocked => !buff.IsEnabled(SkillData.BuffIds.hide);
    /// <summary>
    /// The reaction to a blow bars walking but not attacking.
    /// </summary>
    public bool CanNotMove => IsStunned || hitByAtkAning;
    public bool CanNotAttack => IsStunned;

    /// <summary>Walks around its friends instead of waiting behind them.</summary>
    public bool MoveAsPlayer => Level.IsPVPLevel || (flag & (UnitFlags.Boss | UnitFlags.Nimble)) != 0 && !IsDoor;

    public static int GetSeekFactor(string job) => job is "job19" or "job26" ? 1 : 0;

    /// <summary>The best enemy to go for, of those in sight or behind it. A hidden one only when there is no other.</summary>
    public Soldier? SearchEnemy()
    {
        if (InMode(LevelBehaviour.Mode.PVE_DEF) && Level.GuardBoss is { } guarded)
        {
            // Done at each search in this mode, by either side. It clears the crowding that would
            // raise his cost or make ReviewsTarget look elsewhere. Castle attackers then take him
            // whatever the distance, even hidden.
            guarded.lockCnt = 0;
            if (camp == CampType.Black && IsCastleAttacker && guarded.IsAlive)
                return guarded;
        }
        // 20 when this unit stands on the same side of x = 0 as its generals' mean, -20 when
        // opposite, 0 when either is 0. With a mean of 2, x = 3 gives 20 and x = -3 gives -20.
        float side = 20 * MathF.Sign(MeanXOfGenerals() * pos.X);
        float best = float.MaxValue;
        Soldier? found = null;
        var enemies = Level.GetEnemies(camp);
        for (int i = enemies.Count - 1; i >= 0; i--)
        {
            var enemy = enemies[i];
            if (!enemy.IsAlive || !Sees(enemy))
                continue;
            // Equal costs keep the enemy met first, which is the later one in the list.
            float cost = CostOfChasing(enemy, side);
            if (cost >= best)
                continue;
            best = cost;
            found = enemy;
        }
        return found;
    }

    /// <summary>
    /// The last in the list that qualifies, not the nearest; null when nobody is in reach.
    /// </summary>
    public Soldier? InRangeEnemy()
    {
        var enemies = Level.GetEnemies(camp);
        for (int i = enemies.Count - 1; i >= 0; i--)
            if (CanLock(enemies[i]) && IsInAtkRange(enemies[i]))
                return enemies[i];
        return null;
    }

    public bool CanLock([NotNullWhen(true)] Soldier? target) => Alive(target) && target.CanBeLocked;

    public bool IsInAtkRange(Soldier target)
    {
        if (target.inRangeBox is not { } extent)
            return false;
        // The box belongs to the target and must be moved to its present place and heading before
        // the test, or the circle of atkRange would be held against an old position.
        extent.SetPivot(target.pos, target.SmoothedHead);
        return extent.IsCircleInterBox(pos, atkRange);
    }

    /// <summary>
    /// Units are used again with a new soldierId, so comparing the number keeps revenge from
    /// falling on a later life of the same object.
    /// </summary>
    public bool CanRevenge([NotNullWhen(true)] Soldier? enemy) => CanLock(enemy) && attackerId == enemy.soldierId && Sees(enemy);

    /// <summary>By somebody of its own side.</summary>
    public bool IsObstacled(Vector2 direction, float dist) => Physics.Sweep(cc, bodyRadius + 0.1f, direction, dist);

    /// <summary>
    /// The sweep stops short of the target's own strikeable edge: at distance 5 and a body radius
    /// of 0.5 it covers 4.3.
    /// </summary>
    public bool HasBrotherBetween(Soldier target) =>
        IsObstacled(DirectionTo(target.pos), Vector2.Distance(target.pos, pos) - (target.bodyRadius + IN_RANGE_OFFSET));

    /// <summary>The first body on a line at the height of its belly: where the line meets it, and where it stands.</summary>
    public bool Linecast(Vector2 start, Vector2 end, out Vector2 hitP, out Vector2 centerP)
    {
        var direction = (end - start).Normalized();
        var ray = new Ray(new(start.X, midHeight, start.Y), Utils.ToVec3(direction));
        var met = Physics.Ray(ray, LayerManager.GetAllLayerMask(LayerManager.Body, LayerManager.Body1), out float distance);
        // The ray itself has no end, so a body beyond the end point is ruled out here. Without a
        // hit both points are zero; look at the result first.
        bool hit = met != null && distance <= Vector2.Distance(start, end);
        hitP = hit ? start + direction * distance : default;
        centerP = hit ? Utils.ToVec2(met!.Object.Position) : default;
        return hit;
    }

    private Vector2 DirectionTo(Vector2 point) => (point - pos).Normalized();

    private float Ahead(Soldier other) => Vector2.Dot(other.pos - pos, ForwardDir);

    /// <summary>
    /// Has no lower bound and ignores the sideways distance, so whoever is behind counts as seen.
    /// </summary>
    private bool Sees(Soldier enemy) => Ahead(enemy) < visionRange;

    /// <summary>
    /// Lower is better, starting from the squared distance. With startOffsetZ 0, an enemy 4
    /// straight behind costs |16 * -0.5| = 8 and beats a free melee enemy 3 ahead, who costs 9. One
    /// fighter already on the latter makes it 19. The 1e10 puts hidden enemies after the visible
    /// ones.
    /// </summary>
    private float CostOfChasing(Soldier enemy, float side)
    {
        float cost = Vector2.DistanceSquared(enemy.pos, pos);
        // Whoever has broken through is dealt with first.
        if (Ahead(enemy) < 0)
            cost *= -0.5f;
        else if (cost > 0 && IsBoss && !isLongRange && !enemy.IsBoss)
            cost += (side + enemy.lockCnt) * 15;
        else if (cost > 0)
            cost += enemy.isLongRange ? 100 : enemy.lockCnt * 10;
        if (!enemy.CanBeLocked)
            cost += 1e10f;
        return MathF.Abs(cost + startOffsetZ * 100);
    }

    // Only the player's generals against an army lean to one side of the road.
    private float MeanXOfGenerals()
    {
        if (camp != CampType.Red || !Level.IsPVELikeBattleLevel)
            return 0;
        float sum = 0;
        int count = 0;
        foreach (var friend in Level.GetUs(camp))
        {
            if (!friend.IsAlive || !friend.IsWujiang)
                continue;
            sum += friend.pos.X;
            count++;
        }
        // Without a living general the mean is 0, which makes the side in SearchEnemy 0 as well.
        return count == 0 ? 0 : sum / count;
    }

    /// <summary>Somebody whom a friend is fighting.</summary>
    private Soldier? TargetOfFriends()
    {
        // The list holds its own side, this unit included; ReviewsTarget clears lockTarget before
        // it asks. The result is alive but may be hidden, in which case SteersToGoal drops it.
        var friends = Level.GetUs(camp);
        for (int i = friends.Count - 1; i >= 0; i--)
            if (Alive(friends[i].lockTarget))
                return friends[i].lockTarget;
        return null;
    }
}
