/*
 * Gets a unit past friends that block its way. DoCrowd is the coroutine of that state: at each
 * step it serves orders first, then asks a Detour whether the goal is free or another enemy will
 * do, and otherwise lets it go or stand for one step. The Detour steers by the unit's moveState,
 * which says whether a post, an enemy or the road ahead is the goal, so moveState must hold until
 * the routine ends. MakeRoom is apart from this and pushes a unit out of bodies it overlaps.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Being stuck behind friends: generals step around them, soldiers wait for a gap.</summary>
public sealed partial class Soldier
{
    /// <summary>Units a second at which one who stands inside another steps out.</summary>
    private const float PartingSpeed = 4;

    /// <summary>The side on which to pass: a general takes the emptier one, a soldier his own half of the road.</summary>
    public Vector2 GetTurnDirOf(Vector2 targetDir, out bool isRight)
    {
        if (!IsWujiang)
        {
            // With ForwardDir (0, 1) right is (1, 0): x = 2 passes on the right, and so does 0.
            isRight = Vector2.Dot(pos, TrackTurnDirOf(ForwardDir, right: true)) >= 0;
            return TrackTurnDirOf(ForwardDir, isRight);
        }
        var toRight = TrackTurnDirOf(targetDir, right: true);
        int moreOnRight = 0;
        // Friends count as one each, however far; he himself adds 0. Three on the right and one on
        // the left give 2, so he goes left; a tie goes right.
        foreach (var friend in Level.GetUs(camp))
            moreOnRight += MathF.Sign(Vector2.Dot(friend.pos - pos, toRight));
        isRight = moreOnRight <= 0;
        return TrackTurnDirOf(targetDir, isRight);
    }

    /// <summary>
    /// A quarter turn that keeps the length: (0, 1) gives (1, 0) to the right and (-1, 0) to the
    /// left.
    /// </summary>
    public static Vector2 TrackTurnDirOf(Vector2 targetDir, bool right) =>
        right ? new(targetDir.Y, -targetDir.X) : new(-targetDir.Y, targetDir.X);

    /// <summary>Its argument is whom it was chasing, if anybody.</summary>
    public IEnumerator DoCrowd(int routineId, object?[] param)
    {
        peaceTime = 0;
        var detour = new Detour(this, param is [Soldier target, ..] ? target : null);
        maxSpeed = speed * 1.2f;
        while (!FallsDead())
        {
            if (NextOrder(routineId, RoutineId_Soldier.Move, out int order, out var body))
            {
                if (order == RoutineId_Soldier.Move)
                {
                    Run(order, body);
                    yield break;
                }
                // Any other order runs inside this state, which then goes on; he may have died in
                // the meantime.
                yield return PushRunImmediate(routineId, order);
                if (FallsDead())
                    break;
            }
            if (!CanNotMove)
            {
                // The order counts: his own goal comes before a new enemy. A yes has already
                // started the next state.
                if (detour.GoalIsFree() || detour.FindsOtherEnemy())
                    break;
                detour.Go();
            }
            yield return null;
        }
        maxSpeed = speed;
        moveState = MoveState.NotInMove;
    }

    // Walking never leads into anybody, but a teleport, a summons, growing and the end of hiding do.
    private void MakeRoom()
    {
        if (!cc.Enabled || IsDoor || ShouldersIn)
            return;
        var way = StayClose(WayOutOf(Level.GetUs(CampType.Red)) + WayOutOf(Level.GetUs(CampType.Black)));
        if (way == default)
            return;
        var wish = pos + way.Normalized() * MathF.Min(way.Length(), PartingSpeed * Clock.Delta);
        cc.Move(OnRoad(wish) - pos);
        pos = Ground;
    }

    private Vector2 WayOutOf(List<Soldier> units)
    {
        Vector2 way = default;
        foreach (var other in units)
        {
            // Radii of 0.5 each at a distance of 0.7 overlap by 0.3. Less than 0.1 is let be.
            float depth = bodyRadius + other.bodyRadius - Vector2.Distance(pos, other.pos);
            // A giant doesn't make way for a man.
            if (depth < 0.1f || other == this || !other.cc.Running || other.IsDoor || other.bodyRadius < bodyRadius / 2)
                continue;
            // On the very same spot there is no direction, so the ids give one: 7 and 4 get +3 and
            // -3 and part along x.
            var away = pos == other.pos ? Vector2.UnitX * (soldierId - other.soldierId) : pos - other.pos;
            way += away.Normalized() * depth;
        }
        return way;
    }

    /// <summary>One try at getting past. The two questions hand the unit over to another state when they answer yes.</summary>
    private sealed class Detour
    {
        private const float LookAhead = 2;
        private const float SwitchChance = 0.3f;

        private readonly Soldier unit;
        private readonly bool asPlayer;
        private Soldier? target;
        private Vector2 targetDir;

        /// <summary>Along the road, towards the goal.</summary>
        private Vector2 targetForward;
        private Vector2 turnDir;
        private bool trackRight;
        private bool isPassiveCrowd;
        private bool facesGoal;
        /// <summary>
        /// Reversals of the side, slow steps in a row, steps of the present wait, and waits that
        /// are over.
        /// </summary>
        private int turnCnt,
            slowFrame,
            passiveFrame,
            testCnt;

        public Detour(Soldier unit, Soldier? target)
        {
            this.unit = unit;
            this.target = target;
            asPlayer = unit.MoveAsPlayer;
            // Without MoveAsPlayer he begins by standing, and Stand never lets him out of it; he
            // waits for one of the two questions to be answered yes.
            isPassiveCrowd = !asPlayer;
            AimAt(
                unit.moveState switch
                {
                    MoveState.DefenceAt => unit.DirectionTo(unit.defPos),
                    MoveState.Seek when Alive(target) => unit.DirectionTo(target.pos),
                    _ => unit.ForwardDir,
                }
            );
            targetForward = Vector2.Dot(targetDir, unit.ForwardDir) < 0 ? -unit.ForwardDir : unit.ForwardDir;
            unit.vel = turnDir * unit.speed;
        }

        public bool GoalIsFree() =>
            unit.moveState switch
            {
                MoveState.DefenceAt => PostIsFree(),
                MoveState.Seek => TargetIsFree(),
                _ => !unit.IsObstacled(targetDir, LookAhead) && MoveOn(),
            };

        public bool FindsOtherEnemy()
        {
            var enemies = Level.GetEnemies(unit.camp);
            for (int i = enemies.Count - 1; i >= 0; i--)
            {
                var enemy = enemies[i];
                if (enemy == target || !unit.CanLock(enemy))
                    continue;
                if (unit.IsInAtkRange(enemy))
                    return unit.Engage(enemy);
                // Out of reach, shooters aren't chased in PVP-like levels; within reach they were
                // taken above.
                if (enemy.isLongRange && Level.IsPVPLikeBattleLevel || !unit.Sees(enemy))
                    continue;
                if (!unit.HasBrotherBetween(enemy))
                    return unit.Chase(enemy);
                // This enemy is blocked as well. Now and then he still becomes the target, and the
                // detour goes on towards him, hence the false below.
                if (Level.Rand.Randf() >= SwitchChance)
                    continue;
                target = enemy;
                AimAt(unit.DirectionTo(enemy.pos));
                break;
            }
            return false;
        }

        public void Go()
        {
            if (isPassiveCrowd)
            {
                Stand();
                return;
            }
            unit.steer.GoAlong(Way());
            unit.Step();
            slowFrame = unit.isMoveSlow ? slowFrame + 1 : 0;
            // The fifth reversal makes him stand.
            isPassiveCrowd = turnCnt > 4;
            facesGoal = false;
        }

        private void AimAt(Vector2 direction)
        {
            targetDir = direction;
            turnDir = unit.GetTurnDirOf(direction, out trackRight);
        }

        private bool MoveOn()
        {
            unit.Run(RoutineId_Soldier.Move, unit.moveState, target);
            return true;
        }

        private bool PostIsFree()
        {
            if (unit.IsInDefPos)
            {
                unit.Run(RoutineId_Soldier.Idle);
                return true;
            }
            var way = unit.defPos - unit.pos;
            AimAt(way.Normalized());
            if (!unit.IsObstacled(targetDir, way.Length()))
                return MoveOn();
            // Turned when the post lies more than 5 behind along the road, so that he doesn't
            // swing to and fro beside it.
            if (Vector2.Dot(way, targetForward) < -5)
                targetForward = -targetForward;
            return false;
        }

        private bool TargetIsFree()
        {
            if (!Alive(target))
            {
                unit.ResumeMode(MoveState.Forward);
                return true;
            }
            if (unit.IsInAtkRange(target))
                return unit.Engage(target);
            if (!unit.HasBrotherBetween(target))
                return unit.Chase(target);
            if (!target.IsBoss)
                return false;
            targetDir = unit.DirectionTo(target.pos);
            // The side stays the one chosen before; choosing again at each step could flip it.
            turnDir = TrackTurnDirOf(targetDir, trackRight);
            return false;
        }

        private Vector2 Way()
        {
            bool chases = unit.moveState == MoveState.Seek;
            // An enemy less than 3 behind still counts as ahead, so the road is tried first, then
            // the straight line, then the side.
            bool goalIsAhead = !chases || Alive(target) && Vector2.Dot(target.pos - unit.pos, targetForward) > -3;
            if (goalIsAhead && !unit.IsObstacled(targetForward, LookAhead))
                return targetForward;
            if (chases && !unit.IsObstacled(targetDir, LookAhead))
                return targetDir;
            // Only a step that leads further off the road is turned round, or it would dither beyond the edge.
            bool leavesRoad = MathF.Abs(unit.pos.X) > unit.RoadReach && turnDir.X * unit.pos.X > 0;
            // The sixth slow step in a row is taken to mean that this side is blocked too.
            if (slowFrame > 5 || leavesRoad)
            {
                turnDir = -turnDir;
                trackRight = !trackRight;
                turnCnt++;
                slowFrame = 0;
            }
            return turnDir;
        }

        // Each wait of a general is longer than the one before; a soldier's has no end.
        private void Stand()
        {
            unit.Play(Ani_Soldier.prepare, randomStart: false, fade: true);
            if (!facesGoal)
                unit.Face(Alive(target) ? target.pos - unit.pos : unit.ForwardDir);
            facesGoal = true;
            // Were Patience 60, the first wait would end at its 61st step and the second at its
            // 121st.
            if (!asPlayer || ++passiveFrame <= Patience * (testCnt + 1))
                return;
            testCnt++;
            isPassiveCrowd = false;
            // Cleared so that he has five reversals again.
            turnCnt = slowFrame = passiveFrame = 0;
        }
    }
}
