/*
 * Finds where a cast goes and turns the caster there. Aim first asks AimPerson for an enemy and
 * only without one asks AimPos for a point, both by the skill's lock type. It leaves the point in
 * targetPos and returns the enemy, so a null result can still come with a valid point. The crowd
 * locks work on plain positions, which Reachable, FullerSide, Cluster and Mean narrow down step by
 * step.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Choosing the point or the enemy that a cast goes for.</summary>
    public sealed partial class Skill
    {
        /// <summary>
        /// An upper limit; Cluster stops sooner once a round changes nothing.
        /// </summary>
        private const int ClusterRounds = 4;

        /// <summary>Two crowds that come nearer to each other than this are one.</summary>
        private const float ClusterGap = 3;

        /// <summary>Where a skill goes when nobody is there.</summary>
        private Vector2 JustAhead => owner.pos + 2 * owner.ForwardDir;

        public Vector2 AimPos(int lockType) =>
            lockType switch
            {
                LOCK_ALL_ENEMY_CENTER => Mean(Reachable(Enemies)) ?? JustAhead,
                LOCK_MOST_DENSE_POS => MaxOf2Mean(Enemies, ClusterRounds),
                LOCK_ALL_ALLY_CENTER => Mean(Reachable(Friends)) ?? owner.pos,
                LOCK_CAMERA_CENTER => Utils.ToVec2(BattleCamera.instance.FocusPos),
                _ => NoPoint,
            };

        /// <param name="nowTarget">Whom the owner is fighting.</param>
        public Soldier? AimPerson(Soldier? nowTarget)
        {
            var enemies = Enemies;
            // Null sends Aim on to AimPos. That happens for the point locks, and for the enemy
            // locks when there is nobody to pick; the guard on LOCK_RANDOM_ONE keeps Draw from
            // being asked with a count of zero.
            return sData.lockType switch
            {
                LOCK_LOWEST_HP_PERCENT => LastWithLeast(
                    enemies,
                    enemy => (float)enemy.fightData.life / enemy.oriFightData.OriLife
                ),
                LOCK_NEAREST_RANGE_FIRST => LockNearest(enemies.FindAll(enemy => enemy.isLongRange)) ?? LockNearest(enemies),
                LOCK_NEAREST => LockNearest(enemies),
                LOCK_NOW_TARGET => nowTarget ?? LockNearest(enemies),
                LOCK_RANDOM_ONE when enemies.Count > 0 => enemies[Draw(enemies.Count)],
                _ => null,
            };
        }

        /// <summary>
        /// Squared distances give the same order as real ones. An empty list gives null, on which
        /// the fallbacks in AimPerson rely.
        /// </summary>
        public Soldier? LockNearest(List<Soldier> activeEnemy) =>
            LastWithLeast(activeEnemy, enemy => Vector2.DistanceSquared(enemy.pos, owner.pos));

        /// <summary>The middle of the larger of two crowds, on the side of the owner where more enemies stand.</summary>
        public Vector2 MaxOf2Mean(List<Soldier> enemy, int maxIter)
        {
            // A lone enemy is taken as he stands, without a test of range.
            if (enemy.Count <= 1)
                return enemy.Count == 0 ? JustAhead : enemy[0].pos;
            var side = FullerSide(Reachable(enemy));
            if (side.Count <= 1)
                return Mean(side) ?? JustAhead;
            // The first two enemies only seed the split and need not be on this side. With points
            // at X 0, 1 and 10 in that order, the first round gives {0} and {1, 10}, the second
            // {0, 1} and {10}; these are 9 apart, so the result is 0.5.
            var (first, second) = Cluster(side, enemy[0].pos, enemy[1].pos, maxIter);
            bool together = first.Exists(a => second.Exists(b => Vector2.DistanceSquared(a, b) < ClusterGap * ClusterGap));
            // Equal crowds go to the first. The side holds two points or more, so the list chosen
            // here is not empty and Mean has a value.
            return Mean(
                together ? side
                : first.Count >= second.Count ? first
                : second
            )!.Value;
        }

        /// <summary>The middle of the enemies in range, on the side of the owner where more of them stand.</summary>
        public Vector2 AvgMean(List<Soldier> enemy) =>
            Mean(FullerSide([.. enemy.Where(IsInRange).Select(unit => unit.pos)])) ?? Vector2.Zero;

        /// <summary>Of equally weak ones the first.</summary>
        public static Soldier? FindWeakest(List<Soldier> soldiers, bool longRangeOnly, bool useHpRate) =>
            soldiers
                .Where(unit => unit.isLongRange || !longRangeOnly)
                .MinBy(unit => useHpRate ? unit.leftHpRate : unit.fightData.life);

        /// <summary>Sets the aimed point, turns the caster to it, and tells who stands there.</summary>
        private Soldier? Aim(Soldier? nowTarget)
        {
            // Cleared first, so that a skill which does not target enemies keeps no point of an
            // earlier cast.
            targetPos = NoPoint;
            if (!sData.TargetEnemy)
                return null;
            var target = AimPerson(nowTarget);
            if (target == null)
                targetPos = AimPos(sData.lockType);
            else
                targetPos = target.IsDoor ? target.pos - new Vector2(0, target.bodyRadius) : target.pos;
            // The caster's own place gives no direction to turn to.
            if (IsPoint(targetPos) && targetPos != owner.pos)
                Face(targetPos);
            return target;
        }

        // Pushes follow the heading: left as it was, they would go another way than the blow.
        private void Face(Vector2 point)
        {
            owner.Object.Face(Utils.ToVec3(point - owner.pos));
            // Read back from the object, so it must come after the turn.
            owner.steer.SmoothedHead = Utils.ToVec2(owner.Object.Forward);
        }

        private List<Vector2> Reachable(List<Soldier> units) =>
            [.. units.Where(unit => Alive(unit) && IsInRange(unit)).Select(unit => unit.pos)];

        private List<Vector2> FullerSide(List<Vector2> points)
        {
            // The sides are split by the owner's Y, not by his heading, and a tie goes to the
            // higher Y: 2 of 4 stay ahead, 1 of 3 does not. No points give an empty list.
            var ahead = points.FindAll(point => point.Y >= owner.pos.Y);
            return ahead.Count * 2 >= points.Count ? ahead : points.FindAll(point => point.Y < owner.pos.Y);
        }

        /// <summary>
        /// Sorts the points by the nearer of two middles, then moves each middle to the mean of its
        /// group, and repeats.
        /// </summary>
        private static (List<Vector2> First, List<Vector2> Second) Cluster(
            List<Vector2> points,
            Vector2? one,
            Vector2? other,
            int rounds
        )
        {
            List<Vector2> first = points,
                second = [];
            for (int round = 0; round < rounds; round++)
            {
                // FindAll keeps the order of the points, so equal sequences mean that nobody
                // changed groups.
                var before = first;
                first = points.FindAll(IsNearerToOne);
                // Both groups must be complete before a middle moves, because IsNearerToOne reads
                // the current values of one and other.
                second = points.FindAll(point => !IsNearerToOne(point));
                one = Mean(first);
                other = Mean(second);
                if (first.SequenceEqual(before))
                    break;
            }
            return (first, second);

            // Ties, and a middle lost because its group was empty, put the point in the second
            // group.
            bool IsNearerToOne(Vector2 point) =>
                one is { } a && other is { } b && Vector2.DistanceSquared(point, a) < Vector2.DistanceSquared(point, b);
        }

        /// <summary>
        /// Null for no points lets callers fall back with ??; Aggregate would throw on an empty
        /// list.
        /// </summary>
        private static Vector2? Mean(List<Vector2> points) =>
            points.Count == 0 ? null : points.Aggregate(Vector2.Add) / points.Count;

        /// <summary>
        /// MinBy keeps the first of equals, so reversing makes the last in the list win. Called as
        /// a static method, since the list's own Reverse would reorder the caller's list.
        /// </summary>
        private static Soldier? LastWithLeast(List<Soldier> units, Func<Soldier, float> measure) =>
            Enumerable.Reverse(units).MinBy(measure);
    }
}
