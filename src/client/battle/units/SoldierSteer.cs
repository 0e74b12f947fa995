/*
 * Gathers a unit's wishes for one frame as bits in State, with their arguments in fields, and
 * turns them into movement. Callers first voice wishes through Seek, Flee, KeepLane and the like,
 * then call Update, which sums the weighted forces, changes the velocity, moves the unit and
 * clears the wishes. The public Do methods only work out a vector and change nothing. The heading
 * left by one Update directs the wall feelers of the next.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Turns what a unit wants in one frame into its velocity, and moves it. A wish lasts until the next <see cref="Update"/>.</summary>
public sealed class SoldierSteer(Soldier entity)
{
    /// <summary>
    /// One bit each, so that wishes can be combined in State. A new wish that exerts a force needs
    /// an entry in byUrgency and its own arm in ForceOf, where the default arm serves
    /// STATE_SEEK_DIR.
    /// </summary>
    public const int STATE_SEEK = 0x1;
    public const int STATE_FLEE = 0x2;
    public const int STATE_AVOID_WALL = 0x20;
    public const int STATE_FORWARD = 0x100;
    public const int STATE_KEEP_LANE = 0x200;
    public const int STATE_GO_DIR = 0x800;
    public const int STATE_CATCH_UP = 0x1000;
    public const int STATE_SEEK_DIR = 0x4000;

    private const float MAX_STEER_FORCE = 40;
    private const float STEER_FACTOR = 20;
    private const float WEIGHT_AVOID_WALL = 2000;
    private const float WEIGHT_KEEP_LANE = 200;
    private const float WEIGHT_GO_DIR = 100;
    private const float CATCH_UP_DIS = 0.1f;
    private const float CATCH_UP_SPEED_FACTOR = 1.25f;
    private const float ARRIVE_RADIUS = 1;
    private const float AVOID_TEST_LENGTH = 0.5f;
    private const float LANE_EPS = 0.5f;
    private const int HEAD_SMOOTH_CNT = 5;

    // Where there isn't force enough for all, the first ones get it.
    private static readonly int[] byUrgency =
    [
        STATE_AVOID_WALL,
        STATE_KEEP_LANE,
        STATE_FLEE,
        STATE_SEEK,
        STATE_GO_DIR,
        STATE_FORWARD,
        STATE_SEEK_DIR,
    ];

    private readonly Vec2MeanFilter headFilter = new(HEAD_SMOOTH_CNT);
    private Vector2 head,
        smoothHead;
    private Vector2 seekPos,
        fleePos,
        goDir,
        forward,
        seekDir;
    private float wallLeftX,
        wallRightX,
        laneX,
        catchUpY;

    /// <summary>The wishes of this frame.</summary>
    public int State { get; private set; }
    public Vector2 Force { get; private set; }
    public bool TouchLeftWall { get; private set; }
    public bool TouchRightWall { get; private set; }

    /// <summary>Where it has been going lately. Setting it turns the unit at once.</summary>
    public Vector2 SmoothedHead
    {
        get => smoothHead.Normalized();
        set
        {
            // The filter is emptied too, or the next Update would blend old headings into the new
            // one.
            head = smoothHead = value;
            headFilter.Clear();
        }
    }

    public void Seek(Vector2 pos)
    {
        State |= STATE_SEEK;
        seekPos = pos;
    }

    public void SeekDir(Vector2 direction)
    {
        State |= STATE_SEEK_DIR;
        seekDir = direction;
    }

    public void Flee(Vector2 pos)
    {
        State |= STATE_FLEE;
        fleePos = pos;
    }

    public void AvoidWall(float leftX, float rightX)
    {
        State |= STATE_AVOID_WALL;
        (wallLeftX, wallRightX) = (leftX, rightX);
    }

    public void Forward(Vector2 direction)
    {
        State |= STATE_FORWARD;
        forward = direction;
    }

    /// <summary>Several directions in one frame add up.</summary>
    public void GoAlong(Vector2 direction)
    {
        State |= STATE_GO_DIR;
        goDir += direction;
    }

    public void KeepLane(float x)
    {
        State |= STATE_KEEP_LANE;
        laneX = x;
    }

    /// <summary>A quarter faster than it could otherwise, until it is level with that.</summary>
    public void CatchUp(float targetY)
    {
        State |= STATE_CATCH_UP;
        catchUpY = targetY;
    }

    public void Update(Func<Vector2, Vector2>? afterComputeForce = null)
    {
        Force = SumOfForces();
        // The callback gets the force already capped, and what it returns is not capped again.
        if (afterComputeForce != null)
            Force = afterComputeForce(Force);
        var vel = entity.vel + Force * Clock.Delta;
        // Capping comes before the catch-up, so the haste may exceed maxSpeed without piling up:
        // at maxSpeed 4, straight ahead, 4 becomes 5, and the next frame cuts it to 4 before
        // multiplying again.
        if (vel.Length() > entity.maxSpeed)
            vel = vel.Normalized() * entity.maxSpeed;
        // Not while it still runs the other way: the haste would outweigh the turn, and it would run off the field.
        if ((State & STATE_CATCH_UP) != 0 && Lead(catchUpY) > CATCH_UP_DIS && vel.Y * entity.ForwardDir.Y > 0)
            vel.Y *= CATCH_UP_SPEED_FACTOR;
        entity.vel = vel;
        entity.Move();
        State = 0;
        // GoAlong adds to this one, so it must be emptied; the other arguments are overwritten
        // before they are read again.
        goDir = default;
        head = vel.Normalized();
        smoothHead = headFilter.Filter(head);
    }

    public Vector2 DoSeek(Vector2 target) => (target - entity.pos).Normalized() * entity.maxSpeed - entity.vel;

    public Vector2 DoFlee(Vector2 threat) => (entity.pos - threat).Normalized() * entity.maxSpeed - entity.vel;

    public Vector2 DoPursuit(Soldier target) => DoSeek(MeetingPoint(target));

    public Vector2 DoEvade(Soldier target) => DoFlee(MeetingPoint(target));

    /// <summary>Like seeking, but slower over the last step.</summary>
    public Vector2 DoArrive(Vector2 target)
    {
        var way = target - entity.pos;
        if (way.Length() < 0.1f)
            return default;
        return way.Length() > ARRIVE_RADIUS ? DoSeek(target) : way * entity.maxSpeed / ARRIVE_RADIUS - entity.vel;
    }

    /// <summary>Away from its friends, but never backwards.</summary>
    public Vector2 DoSeperate()
    {
        Vector2 sum = default;
        foreach (var friend in LevelBehaviour.instance.GetUs(entity.camp))
        {
            var away = entity.pos - friend.pos;
            // Passes over the unit itself, if listed, and friends on the very same spot, where the
            // division below would be by 0.
            if (away == default)
                continue;
            away /= away.LengthSquared();
            sum += away with { Y = MathF.Max(0, away.Y) };
        }
        return sum;
    }

    public Vector2 DoKeepFoward() => new(-entity.vel.X, 0);

    public Vector2 DoKeepBehind(float targetY, float behindDis) =>
        -entity.ForwardDir * MathF.Max(0, behindDis - Lead(targetY)) * entity.maxSpeed * MathF.Max(0, entity.vel.Y);

    /// <summary>
    /// How far y lies ahead in the unit's forward direction, negative when behind. With
    /// ForwardDir.Y at -1, a unit at 10 and a y of 7 give 3.
    /// </summary>
    private float Lead(float y) => (y - entity.pos.Y) * entity.ForwardDir.Y;

    /// <summary>
    /// Where the target will be after the time this unit needs to cover the present distance: 8
    /// away at maxSpeed 4 looks 2 seconds ahead. Without speed there is no such time, so the
    /// present place is taken.
    /// </summary>
    private Vector2 MeetingPoint(Soldier target) =>
        entity.maxSpeed <= 0
            ? target.pos
            : target.pos + target.vel * (Vector2.Distance(target.pos, entity.pos) / entity.maxSpeed);

    // Forces that cancel use up their share all the same.
    private Vector2 SumOfForces()
    {
        Vector2 sum = default;
        float spent = 0;
        foreach (int wish in byUrgency)
        {
            if ((State & wish) == 0)
                continue;
            var force = ForceOf(wish);
            sum += force;
            spent += force.Length();
            // Once the budget is spent, less urgent wishes are dropped and the sum is brought to
            // length 40: 30 to the right and 20 to the left spend 50 and return 40 to the right.
            if (spent >= MAX_STEER_FORCE)
                return sum.Normalized() * MAX_STEER_FORCE;
        }
        return sum;
    }

    private Vector2 ForceOf(int wish) =>
        wish switch
        {
            STATE_AVOID_WALL => DoAvoidWall() * WEIGHT_AVOID_WALL,
            STATE_KEEP_LANE => DoKeepLane() * WEIGHT_KEEP_LANE,
            STATE_FLEE => DoFlee(fleePos) * STEER_FACTOR,
            STATE_SEEK => DoSeek(seekPos) * STEER_FACTOR,
            STATE_GO_DIR => goDir * entity.maxSpeed * WEIGHT_GO_DIR,
            STATE_FORWARD => forward * STEER_FACTOR,
            _ => (seekDir * entity.maxSpeed - entity.vel) * STEER_FACTOR,
        };

    private Vector2 DoKeepLane()
    {
        float off = laneX - entity.pos.X;
        // Outside LANE_EPS the pull is equally strong at any distance. At maxSpeed 4 the weighted
        // force is 800, far above MAX_STEER_FORCE, so wishes of lower urgency get nothing.
        return MathF.Abs(off) < LANE_EPS ? default : new Vector2(off, entity.vel.Y * Clock.Delta).Normalized() * entity.maxSpeed;
    }

    // A long feeler ahead and a short one to each side.
    private Vector2 DoAvoidWall()
    {
        float push = Feel(head * AVOID_TEST_LENGTH);
        push += Feel(MathUtil.Rotate(head, -45) * AVOID_TEST_LENGTH / 2);
        push += Feel(MathUtil.Rotate(head, 45) * AVOID_TEST_LENGTH / 2);
        return new(push, 0);
    }

    /// <summary>
    /// The way back inside along x: positive past the left wall, negative past the right one. With
    /// wallLeftX at 0, a feeler ending at -0.2 gives 0.2. The left wall is tested first, so both
    /// flags are never set together.
    /// </summary>
    private float Feel(Vector2 feeler)
    {
        float x = entity.pos.X + feeler.X;
        TouchLeftWall = x < wallLeftX;
        TouchRightWall = !TouchLeftWall && x > wallRightX;
        return TouchLeftWall ? wallLeftX - x
            : TouchRightWall ? wallRightX - x
            : 0;
    }
}
