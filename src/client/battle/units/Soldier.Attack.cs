/*
 * Drives a unit's plain attacks. DoAttack loops as a coroutine: it reads orders, keeps or replaces
 * lockTarget, and lets AttackWhenDue start a blow or a shot, or name a skill in skillIdInAtk,
 * which the loop then runs to its end. atkState ties this together: while it is Attacking no new
 * plain attack starts, and EndAttack or AfterSkill sets it back. A blow opens the weapon's
 * collider during part of its clip, a shot flies in a routine of its own. Both raise round first,
 * by which the struck side tells a new hit from a repeated one.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Plain attacks: blows with the weapon, and shots.</summary>
public sealed partial class Soldier
{
    /// <summary>Seconds by which a shooter is early or late, so that a rank doesn't shoot as one.</summary>
    private const float RangeJitter = 0.15f;

    /// <summary>
    /// The limits apply on reading; the field keeps what was set, so changes beyond a limit aren't
    /// lost.
    /// </summary>
    public float atkSpeedFactor
    {
        get => Math.Clamp(_atkSpeedFactor, FightData.minAtkSpeedFactor, FightData.maxAtkSpeedFactor);
        set => _atkSpeedFactor = value;
    }

    public float RangeFlySpeed => rangeSpeed1;
    public float RangeFlySpeedY => rangeSpeedY1;

    /// <summary>Where its shots start.</summary>
    public SceneObject ShootPivot => rightWeaponPivot ?? chest ?? Object;

    private Vector3 AimPoint => (chest ?? Object).Position;
    private float AttackClipSpeed => atkSpeedFactor * ATK_SPEED_FACTOR;
    /// <summary>
    /// Asked at each step of a clip: a noted skill, a stun or death makes the blow or shot under
    /// way stop turning, swinging and shooting.
    /// </summary>
    private bool KeepsAttacking => IsAlive && skillIdInAtk < 0 && !IsStunned && atkState == AttackState.Attacking;

    /// <summary>
    /// Attack ids 0 to 2 serve as clip ids themselves; the fourth has a clip id of its own, and
    /// ToAtkId leads back to the index for meleeTest and rangeStart.
    /// </summary>
    public static int ToAniId(int atkId) => atkId == 3 ? Ani_Soldier.atk4 : atkId;

    public static int ToAtkId(int aniId) => aniId == Ani_Soldier.atk4 ? 3 : aniId;

    /// <summary>Adds a clip to a sum of lengths, if there is one.</summary>
    public static void CheckAtkTime(ClipState? state, ref float totalTime, ref int cnt)
    {
        // A missing clip adds neither time nor count, so cnt may still be 0 at the end.
        if (state == null)
            return;
        totalTime += state.Length;
        cnt++;
    }

    public void IncRound(bool accQi)
    {
        round++;
        if (accQi)
            skills.AccQiByRound();
    }

    public int GetRangeAttackAniId()
    {
        GetMeleeAttackAni(out int aniId);
        return aniId;
    }

    /// <summary>The clip of the next attack; true when it is the last of its series.</summary>
    public bool GetMeleeAttackAni(out int aniId)
    {
        aniId = ToAniId(attackId);
        // With three attacks the ids run 0, 1, 2, and the wrap to 0 marks the last. totalAtkCnt
        // must not be 0 here; AttackWhenDue sees to that before it asks.
        attackId = (attackId + 1) % totalAtkCnt;
        return attackId == 0;
    }

    /// <summary>Its argument is the target.</summary>
    public IEnumerator DoAttack(int routineId, object?[] param)
    {
        peaceTime = 0;
        detour = 0;
        // The end of this routine releases a melee target but leaves the field set. Without this
        // line Lock would take a second one off that target's count.
        lockTarget = null;
        Lock(param is [Soldier first, ..] ? first : null);
        if (lockTarget != null)
            vel = DirectionTo(lockTarget.pos) * vel.Length();
        Face(vel);
        skillIdInAtk = -1;
        atkState = AttackState.Preparing;
        while (!FallsDead() && !ObeysOrder(routineId))
        {
            // Orders are still read while he is stunned, and a noted skill stays noted until the
            // stun is over.
            if (IsStunned)
            {
                yield return null;
                continue;
            }
            object?[]? cast = null;
            if (skillIdInAtk >= 0)
                cast = [lockTarget];
            else if (atkState != AttackState.Attacking)
            {
                // False means that another state has been started, so this one must end.
                if (!HasTargetInReach())
                    break;
                cast = AttackWhenDue(lockTarget!);
            }
            if (cast != null)
            {
                atkState = AttackState.Attacking;
                yield return PushRunImmediate(routineId, skillIdInAtk, cast);
                AfterSkill();
            }
            if (atkState == AttackState.Preparing && IsAlive && !CanNotMove)
                Play(Ani_Soldier.prepare, randomStart: false, fade: true);
            yield return null;
        }
        atkState = AttackState.Stopped;
        attackId = 0;
        if (!isLongRange)
            lockTarget?.Unlock();
    }

    public void DoMeleeAttack(Soldier enemy, int aniId)
    {
        // The window belongs to the attack id and is used again, so what it remembers of the last
        // blow must go.
        var window = meleeTest[ToAtkId(aniId)];
        window.Clear();
        Shout(aniId);
        float clipSpeed = AttackClipSpeed;
        int roundBefore = round;
        StartRoutine(PlayOnceWithFx(aniId, controlFx: true, KeepPace, Swing, () => EndAttack(enemy), fade: false, clipSpeed));

        void KeepPace(SceneObject fx, List<Particles> systems)
        {
            foreach (var system in systems)
                system.Speed = clipSpeed;
        }

        bool Swing(ClipState clip)
        {
            if (!KeepsAttacking)
                return false;
            // He follows the enemy until the blow starts to count; from then on round differs and
            // his direction holds.
            if (round == roundBefore)
                TurnTo(enemy);
            var now = window.Test(clip.Time, useAniStateTime: true);
            // The round must rise before the collider opens, or touches would carry the old round
            // and be refused as repeated.
            if (now == FrameTest.Type.FirstEnable)
                IncRound(accQi: true);
            if (now is FrameTest.Type.FirstEnable or FrameTest.Type.FirstDisable)
                EnableWeaponCollision(now == FrameTest.Type.FirstEnable);
            return true;
        }
    }

    public void DoRangeAttack(Soldier enemy, int aniId, float flyStart)
    {
        var targetPos = enemy.AimPoint;
        IncRound(accQi: true);
        Shout(aniId);
        bool hasShot = false;
        PlayAnimationOnce(aniId, null, Draw, () => EndAttack(enemy), fade: false, AttackClipSpeed);
        if (GetAniInfo(aniId)?.subFxName is { Length: > 0 } subFx)
            FXManager.instance.PlayLocal(subFx, Object, () => atkState != AttackState.Attacking, null);

        bool Draw(ClipState clip)
        {
            if (!KeepsAttacking)
                return false;
            if (hasShot)
                return true;
            // The aim follows him up to the shot, or whoever walks would never be hit.
            TurnTo(enemy);
            if (enemy.IsAlive)
                targetPos = enemy.AimPoint;
            if (clip.Time < flyStart)
                return true;
            hasShot = true;
            StartRoutine(DoFlyTo(aniId, targetPos));
            return true;
        }
    }

    /// <summary>One shot, from the hand until it hits or its time is over.</summary>
    public IEnumerator DoFlyTo(int aniId, Vector3 targetPos)
    {
        FlyBinder? binder = null;
        // InFlight is false until Arm has run, so Arm must be called before the loop below is
        // reached, or that ends at once.
        var shot = PlayFxWorld(aniId, ShootPivot.Position, Arm, () => !InFlight(), null);
        if (shot == null)
            yield break;
        FlySolver solver = rangeSpeedY1 > 0 ? new GravityFlySolver(this, targetPos) : new DirectFlySolver(this, targetPos);
        float startTime = FightClock.Game;
        try
        {
            while (FightClock.Game - startTime < FLY_LIFE_SEC && InFlight())
            {
                solver.Update(shot);
                yield return null;
            }
        }
        finally
        {
            // Also when the shooter leaves the field first: the shot would hang in the air.
            if (InFlight())
                binder!.IsEnabled = false;
        }

        bool InFlight() => binder is { Exists: true, IsEnabled: true };

        void Arm(SceneObject fx, List<Particles> systems)
        {
            binder = FlyBinder.Decorate(fx);
            binder.SetOwner(this);
            binder.IsEnabled = true;
            // Kept from the launch: the shooter's own round may rise while the shot is in the air.
            binder.round = round;
        }
    }

    private void TurnTo(Soldier enemy)
    {
        if (!CanLock(enemy))
            return;
        steer.SmoothedHead = DirectionTo(enemy.pos);
        Face(SmoothedHead);
    }

    private void Lock(Soldier? target)
    {
        if (!isLongRange)
        {
            // Release before count: locking the same target again leaves its lockCnt as it was.
            // Shooters don't count.
            lockTarget?.Unlock();
            target?.lockCnt += 1;
        }
        lockTarget = target;
    }

    // Its death has set the count to 0 already.
    private void Unlock() => lockCnt = Math.Max(0, lockCnt - 1);

    /// <summary>A skill is noted for this step. True when an order has led to another state.</summary>
    private bool ObeysOrder(int routineId)
    {
        while (NextOrder(routineId, RoutineId_Soldier.Move, out int order, out var body, RoutineId_Soldier.Idle))
        {
            if (IsSkillMsg(order))
            {
                skillIdInAtk = order;
                return false;
            }
            // He is attacking that target already; obeying would only break the series off.
            if (order == RoutineId_Soldier.Move && body is [MoveState.Seek, Soldier target] && target == lockTarget)
                continue;
            Run(order, body);
            return true;
        }
        return false;
    }

    /// <summary>The present target or, after his death, another. False when it has handed over.</summary>
    private bool HasTargetInReach()
    {
        // A living target may be of his own camp by now; then he looks for another, as after a
        // death.
        if (!Alive(lockTarget) || lockTarget.camp == camp)
        {
            if (InRangeEnemy() is { } next)
                Lock(next);
            else
                return GivesUp(MoveState.Forward);
        }
        else if (!lockTarget.CanBeLocked)
        {
            Run(RoutineId_Soldier.Idle);
            return false;
        }
        else if (!IsInAtkRange(lockTarget))
            return GivesUp(MoveState.Seek);
        atkState = AttackState.Preparing;
        return true;

        bool GivesUp(MoveState advance)
        {
            ResumeMode(advance, lockTarget);
            return false;
        }
    }

    /// <summary>Faces the target and attacks if it is time. When a skill takes the attack's place, returns its arguments.</summary>
    private object?[]? AttackWhenDue(Soldier target)
    {
        TurnTo(target);
        float jitter = isLongRange ? (Level.Rand.Randf() * 2 - 1) * RangeJitter : 0;
        // With attackInterval 2, jitter 0.1 and factor 1.5 the pause must exceed 1.4 seconds.
        if (totalAtkCnt == 0 || FightClock.Game - lastAtkTime <= (fightData.attackInterval + jitter) / atkSpeedFactor)
            return null;
        lastAtkTime = FightClock.Game;
        bool endsSeries = GetMeleeAttackAni(out int aniId);
        // A pound skill may take the place of the last blow in a melee series; a round skill is
        // asked for when there is none.
        if (endsSeries && !isLongRange)
            skillIdInAtk = skills.GetPoundSkillId();
        if (skillIdInAtk < 0)
            skillIdInAtk = skills.GetRoundSkillId();
        if (skillIdInAtk >= 0)
            return isLongRange ? [target, Ani_Soldier.atk3] : [target, aniId, totalAtkCnt - 1];
        // lastAtkTime is set already, so a missing clip costs a full pause.
        if (!HasClip(aniId))
            return null;
        atkState = AttackState.Attacking;
        if (isLongRange)
            DoRangeAttack(target, aniId, rangeStart[ToAtkId(aniId)]);
        else
            DoMeleeAttack(target, aniId);
        return null;
    }

    private void AfterSkill()
    {
        skillIdInAtk = -1;
        if (Alive(teleTargetOfSkill))
            Lock(teleTargetOfSkill);
        teleTargetOfSkill = null;
        // Both states let DoAttack look for a target at its next step; Attacking would hold it
        // back.
        atkState = Alive(lockTarget) ? AttackState.Preparing : AttackState.Stopped;
        attackId = 0;
    }

    private void EndAttack(Soldier enemy)
    {
        // A skill that has cut the blow short may be swinging the weapon by now.
        if (rightWeapon?.skill == null)
            EnableWeaponCollision(false);
        // A skill sets Attacking too, and the end of the blow it has cut short must not end that.
        if (skillIdInAtk < 0 && atkState == AttackState.Attacking)
            atkState = Alive(enemy) ? AttackState.Preparing : AttackState.Stopped;
    }

    private void Shout(int aniId)
    {
        if (otherSkillSounding < 1)
            dubManager.DubAtk(aniId);
        PlaySound(aniId);
    }
}
