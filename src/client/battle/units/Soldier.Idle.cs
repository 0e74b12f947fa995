using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Orders, what all states have in common, and standing.</summary>
public sealed partial class Soldier
{
    private bool HoldsPost => mode is FightMode.Passive or FightMode.PVZ;

    public void Seek(Soldier target) => Post(RoutineId_Soldier.Move, MoveState.Seek, target);

    public void Forward() => Post(RoutineId_Soldier.Move, MoveState.Forward);

    public void Prepare() => Post(RoutineId_Soldier.Idle);

    public void DefendAt(Vector2 post) => defPos = post;

    /// <summary>Stands for a few steps, to let a friend pass.</summary>
    public void Wait() => wait = true;

    /// <summary>Ends all its buffs.</summary>
    public void Terminate() => buff.Terminate();

    public IEnumerator DoIdle(int routineId, object?[] param)
    {
        if (HoldsPost && !IsInDefPos)
        {
            Run(RoutineId_Soldier.Move, MoveState.DefenceAt);
            yield break;
        }
        lockTarget = null;
        while (!FallsDead())
        {
            if (NextOrder(routineId, RoutineId_Soldier.Move, out int order, out var body))
            {
                if (order == RoutineId_Soldier.Move)
                {
                    Run(order, body);
                    yield break;
                }
                yield return PushRunImmediate(routineId, order);
                if (FallsDead())
                    yield break;
            }
            if (!CanNotMove)
            {
                if (FindsFight())
                    yield break;
                Play(Ani_Soldier.prepare, randomStart: true, fade: true);
            }
            yield return null;
            peaceTime += Clock.Delta;
        }
    }

    /// <summary>A gate only stands, and shows its damage.</summary>
    public IEnumerator DoDoorIdle(int routineId, object?[] param)
    {
        doorIdleState = DoorIdleState.Full;
        while (!FallsDead())
        {
            if (NextOrder(routineId, -1, out int skill, out _))
                yield return PushRunImmediate(routineId, skill);
            if (Alive(attacker))
                lockTarget = attacker;
            if (doorIdleState == DoorIdleState.Full && leftHpRate < 0.7f)
                Crack(DoorIdleState.Half, Ani_Door.half);
            else if (doorIdleState == DoorIdleState.Half && leftHpRate < 0.4f)
                Crack(DoorIdleState.ToBroken, Ani_Door.toBroken);
            yield return null;
        }

        void Crack(DoorIdleState state, int clip)
        {
            doorIdleState = state;
            Play(clip, randomStart: false, fade: true);
        }
    }

    /// <summary>Hands over to death when no life is left.</summary>
    private bool FallsDead()
    {
        if (IsAlive)
            return false;
        Run(RoutineId_Soldier.Dead);
        return true;
    }

    /// <summary>The oldest message that asks for a skill or for one of two states; those before it are dropped.</summary>
    private bool NextOrder(int routineId, int state, out int order, out object?[] body, int otherState = -1)
    {
        while (GetMessage(routineId, out order, out body))
            if (order == state || order == otherState || IsSkillMsg(order))
                return true;
        return false;
    }

    /// <summary>Hands over to what its mode does when there is nobody in reach.</summary>
    /// <param name="advance">How it goes on if its mode is to advance.</param>
    /// <param name="target">Whom it goes for then.</param>
    private void ResumeMode(MoveState advance, Soldier? target = null)
    {
        if (HoldsPost)
            Run(RoutineId_Soldier.Move, MoveState.DefenceAt);
        else if (mode == FightMode.Positive)
            Run(RoutineId_Soldier.Move, advance, target);
        else
            Run(RoutineId_Soldier.Idle);
    }

    private bool Chase(Soldier target)
    {
        Run(RoutineId_Soldier.Move, MoveState.Seek, target);
        return true;
    }

    private bool Engage(Soldier target)
    {
        Run(RoutineId_Soldier.Attack, target);
        return true;
    }

    private bool FindsFight()
    {
        if (mode == FightMode.PVZ && TargetOfFriends() is { } shared)
            return Chase(shared);
        if (mode == FightMode.Passive)
        {
            if (InRangeEnemy() is { } near)
                return Engage(near);
        }
        else if (SearchEnemy() is var seen && CanLock(seen))
            return Chase(seen);
        return CanRevenge(attacker) && Chase(attacker);
    }
}
