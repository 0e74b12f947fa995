using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Advancing, chasing, and going back to a post.</summary>
public sealed partial class Soldier
{
    /// <summary>Steps without headway before it looks for another way, and steps that it lets itself be held.</summary>
    private const int Patience = 8;

    /// <summary>After so many held steps a general no longer waits for his formation.</summary>
    private const int LongestHold = 89;

    /// <summary>A soldier whose target has so many around it looks for another.</summary>
    private const int Surrounded = 3;

    private int stuckSteps;

    public Vector2 Pos => pos;
    public Vector2 Vel
    {
        get => vel;
        set => vel = value;
    }
    public float Mass
    {
        get => mass;
        set => mass = value;
    }
    public float MaxSpeed => maxSpeed;
    public float BodyRadius => bodyRadius;
    public float StartOffsetZ => startOffsetZ;
    public Vector2 SmoothedHead => steer.SmoothedHead;
    public Vector2 ForwardDir => Level.GetForward(camp);
    public MoveState StateOfMove => moveState;
    public bool Movable => movable;
    public bool IsInDefPos => Utils.Equals(pos, defPos, 0.1f);

    public float speed
    {
        get => _speed = Math.Clamp(_speed, 0, FightData.maxMoveSpeed);
        set => _speed = value;
    }

    private Vector2 Ground => Utils.ToVec2(Object.Position);

    /// <summary>One frame of its velocity, as far as the others let it.</summary>
    public void Move()
    {
        if (ShouldersIn)
            Object.Position += Utils.ToVec3(vel * Clock.Delta);
        else
            cc.Move(vel * Clock.Delta);
    }

    /// <summary>Takes note of where a step has led; returns the way back.</summary>
    public Vector2 AjustMove()
    {
        var back = pos - Ground;
        isMoveSlow = back.LengthSquared() < (vel * Clock.Delta / 4).LengthSquared();
        pos = Ground;
        Face(SmoothedHead);
        return back;
    }

    /// <summary>Takes note of where it was pushed.</summary>
    public void AjustGo()
    {
        if (Vector2.DistanceSquared(pos, Ground) > 0.01f)
            Face(SmoothedHead);
        pos = Ground;
    }

    /// <summary>The rearmost and foremost generals who fight hand to hand, and the foremost who shoots from afar.</summary>
    public void GetPlayerPosition(out Soldier? lastMelee, out Soldier? headMelee, out Soldier? headRange)
    {
        lastMelee = headMelee = headRange = null;
        var friends = Level.GetUs(camp);
        for (int i = friends.Count - 1; i >= 0; i--)
        {
            var friend = friends[i];
            if (!friend.IsBoss || friend.IsMidRange)
                continue;
            if (friend.isLongRange)
            {
                if (headRange == null || friend.pos.Y > headRange.pos.Y)
                    headRange = friend;
                continue;
            }
            if (lastMelee == null || friend.pos.Y < lastMelee.pos.Y)
                lastMelee = friend;
            if (headMelee == null || friend.pos.Y > headMelee.pos.Y)
                headMelee = friend;
        }
    }

    /// <summary>Its arguments are a <see cref="MoveState"/> and, for a chase, the target.</summary>
    public IEnumerator DoMove(int routineId, object?[] param)
    {
        TakeMoveOrder(param);
        vel = (lockTarget == null ? ForwardDir : DirectionTo(lockTarget.pos)) * speed;
        isMoveSlow = false;
        movable = true;
        int slowFrame = 0,
            waitFrame = 0;
        bool isCrowded = false;
        while (true)
        {
            if (FallsDead())
                yield break;
            if (NextOrder(routineId, RoutineId_Soldier.Move, out int order, out var body, RoutineId_Soldier.Idle))
            {
                if (order == RoutineId_Soldier.Idle)
                {
                    Run(order, body);
                    break;
                }
                if (order == RoutineId_Soldier.Move)
                    TakeMoveOrder(body);
                else
                    yield return PushRunImmediate(routineId, order);
                if (FallsDead())
                    yield break;
            }
            if (!CanNotMove)
            {
                if (ReviewsTarget())
                    break;
                bool isStuck = slowFrame > Patience;
                if ((isStuck || !movable) && InRangeEnemy() is { } near && Engage(near))
                    break;
                if (isStuck && !Surrounds(lockTarget))
                {
                    Run(RoutineId_Soldier.Crowd, lockTarget);
                    isCrowded = true;
                    break;
                }
                DecideToStep(waitFrame);
                if (movable)
                {
                    if (!SteersToGoal())
                        break;
                    steer.AvoidWall(-RoadReach, RoadReach);
                    Step();
                    slowFrame = isMoveSlow ? slowFrame + 1 : 0;
                    waitFrame = 0;
                }
                else
                {
                    Play(Ani_Soldier.prepare, randomStart: false, fade: true);
                    waitFrame++;
                }
            }
            yield return null;
            peaceTime = moveState == MoveState.Forward ? peaceTime + Clock.Delta : 0;
        }
        maxSpeed = speed;
        // The crowd routine goes on with the same goal.
        if (!isCrowded)
            moveState = MoveState.NotInMove;
        wait = false;
    }

    private void Face(Vector2 direction) => Object.Face(Utils.ToVec3(direction));

    private void StandAt(Vector2 point)
    {
        pos = point;
        Object.Position = Utils.ToVec3(point);
    }

    private void ChangeSpeed(float newSpeed)
    {
        _speed = newSpeed;
        maxSpeed = speed;
    }

    private void Step()
    {
        steer.Update();
        AjustMove();
        stuckSteps = isMoveSlow ? stuckSteps + 1 : 0;
        // Who gets nowhere doesn't run on the spot.
        Play(stuckSteps > 3 ? Ani_Soldier.prepare : Ani_Soldier.run, randomStart: false, fade: true);
    }

    private void TakeMoveOrder(object?[] order)
    {
        moveState = (MoveState)order[0]!;
        lockTarget = moveState == MoveState.Seek ? order[1] as Soldier : null;
    }

    /// <summary>Keeps the target, or finds one. True when it has handed over.</summary>
    private bool ReviewsTarget()
    {
        if (Alive(lockTarget) && lockTarget.camp != camp)
        {
            // One who has hidden meanwhile is given up further on.
            if (lockTarget.CanBeLocked && HasPlaceAt(lockTarget) && IsInAtkRange(lockTarget))
                return Engage(lockTarget);
            return !IsBoss && lockTarget.lockCnt >= Surrounded && SearchEnemy() is { } other && !TakesUp(other);
        }
        lockTarget = null;
        if (mode == FightMode.PVZ && TargetOfFriends() is { } shared)
            StartSeeking(shared);
        else if (mode == FightMode.Passive && CanRevenge(attacker))
            StartSeeking(attacker);
        else if (mode != FightMode.Passive && SearchEnemy() is { } seen)
            return !TakesUp(seen);
        else
            return !GoesOnAlone();
        return false;
    }

    private void StartSeeking(Soldier target)
    {
        lockTarget = target;
        moveState = MoveState.Seek;
    }

    /// <summary>Chases that enemy, or hands over to standing when he is hidden.</summary>
    private bool TakesUp(Soldier enemy)
    {
        if (enemy.CanBeLocked)
            StartSeeking(enemy);
        else
            Run(RoutineId_Soldier.Idle);
        return enemy.CanBeLocked;
    }

    /// <summary>Without a target: to its post or ahead. False when its mode is to stand, and it has handed over.</summary>
    private bool GoesOnAlone()
    {
        lockTarget = null;
        if (HoldsPost)
            moveState = MoveState.DefenceAt;
        else if (mode == FightMode.Positive)
            moveState = MoveState.Forward;
        else
        {
            Run(RoutineId_Soldier.Idle);
            return false;
        }
        return true;
    }

    private void DecideToStep(int waitFrame)
    {
        movable = waitFrame is 0 or > Patience;
        bool marches = camp == CampType.Red && IsWujiang && moveState == MoveState.Forward;
        if (marches && waitFrame <= LongestHold && !InMode(LevelBehaviour.Mode.PVE_LIMIT_WORLDBOSS))
            KeepFormation();
        if (!wait)
            return;
        if (waitFrame < Patience)
            movable = false;
        else
            wait = false;
    }

    // Those who shoot stay behind those who strike, and each rank stays together.
    private void KeepFormation()
    {
        GetPlayerPosition(out var lastMelee, out var headMelee, out var headRange);
        var marching = lastMelee?.moveState is null or MoveState.NotInMove ? null : lastMelee;
        if (IsMidRange)
        {
            if (marching != null && Gap(marching) < 1)
                movable = false;
        }
        else if (isLongRange)
        {
            if (marching != null && Gap(marching) < 3)
                movable = false;
            else if (marching != null && Gap(marching) > 4.5f && headRange == this)
                steer.CatchUp(marching.pos.Y);
            CatchUpWith(headRange);
        }
        else
        {
            if (lastMelee != null && lastMelee != this && Gap(lastMelee) < -5)
                movable = false;
            CatchUpWith(headMelee);
        }

        float Gap(Soldier other) => Ahead(other) - other.startOffsetZ + startOffsetZ;

        void CatchUpWith(Soldier? head)
        {
            if (head != null && head != this && movable && Gap(head) > 1.5f)
                steer.CatchUp(head.pos.Y);
        }
    }

    /// <summary>False when there is nowhere to go, and it has handed over.</summary>
    private bool SteersToGoal()
    {
        switch (moveState)
        {
            case MoveState.DefenceAt when IsInDefPos:
                Face(ForwardDir);
                Run(RoutineId_Soldier.Idle);
                return false;
            case MoveState.DefenceAt:
                steer.Seek(defPos);
                break;
            case MoveState.Seek when CanLock(lockTarget):
                steer.Seek(WayTo(lockTarget));
                break;
            case MoveState.Seek:
                return GoesOnAlone();
            case MoveState.Forward:
                if (Level.KeepLane(camp))
                    steer.KeepLane(laneX);
                steer.Forward(ForwardDir);
                break;
        }
        return true;
    }
}
