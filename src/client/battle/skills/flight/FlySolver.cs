using System.Numerics;
using Banners.Engine;

namespace Banners.Client.LocalUtils.AdditionalMath;

/// <summary>Moves a shot frame by frame. Whoever shoots decides when the flight is over.</summary>
public abstract class FlySolver
{
    public abstract void Update(SceneObject shot);

    public static void DirectFlyUpdate(Vector3 dir, float flySpeed, SceneObject shot)
    {
        shot.Position += dir * flySpeed * Clock.Delta;
        shot.Face(dir);
    }

    /// <summary>Finds the pull <paramref name="g"/> under which a shot of these two speeds comes down on its target.</summary>
    public static void GrvFlyInit(Vector3 startPos, Vector3 targetPos, float flySpeed, float flySpeedY, out float g) =>
        GrvFlyInit(startPos, targetPos, flySpeed, flySpeedY, out g, out _);

    public static void GrvFlyInit(
        Vector3 startPos,
        Vector3 targetPos,
        float flySpeed,
        float flySpeedY,
        out float g,
        out Vector3 dir_xz
    )
    {
        var way = targetPos - startPos;
        var ground = Utils.ToVec2(way);
        g = Pull(ground.Length(), way.Y, flySpeed, flySpeedY);
        dir_xz = Utils.ToVec3(ground.Normalized());
    }

    public static void GrvFlyUpdate(float g, float flySpeed, Vector3 dir_xz, ref float vy, SceneObject shot)
    {
        var velocity = dir_xz * flySpeed + Vector3.UnitY * vy;
        shot.Face(velocity);
        shot.Position += velocity * Clock.Delta;
        vy += g * Clock.Delta;
    }

    /// <summary>The same arc seen from the side: x is the distance, y the height.</summary>
    public static void GryFlyInit(Vector2 startPos, Vector2 targetPos, float flySpeed, float flySpeedY, out float g) =>
        g = Pull(MathF.Abs(targetPos.X - startPos.X), targetPos.Y - startPos.Y, flySpeed, flySpeedY);

    public static void GryFlyUpdate(float g, float flySpeed, ref float vy, ref Vector2 pos)
    {
        pos += new Vector2(flySpeed, vy) * Clock.Delta;
        vy += g * Clock.Delta;
    }

    // Without distance or speed there is no arc, and the shot flies straight.
    private static float Pull(float distance, float rise, float flySpeed, float flySpeedY)
    {
        if (distance < Utils.EPS || flySpeed <= 0)
            return 0;
        float seconds = distance / flySpeed;
        return 2 * (rise - seconds * flySpeedY) / (seconds * seconds);
    }
}

public sealed class DirectFlySolver(Soldier shooter, Vector3 targetPos) : FlySolver
{
    private readonly Vector3 dir = (targetPos - shooter.ShootPivot.Position).Normalized();

    public override void Update(SceneObject shot) => DirectFlyUpdate(dir, shooter.RangeFlySpeed, shot);
}

public sealed class GravityFlySolver : FlySolver
{
    private readonly Soldier shooter;
    private readonly Vector3 dir_xz;
    private readonly float g;
    private float vy;

    public GravityFlySolver(Soldier shooter, Vector3 targetPos)
    {
        this.shooter = shooter;
        vy = shooter.RangeFlySpeedY;
        GrvFlyInit(shooter.ShootPivot.Position, targetPos, shooter.RangeFlySpeed, vy, out g, out dir_xz);
    }

    public override void Update(SceneObject shot) => GrvFlyUpdate(g, shooter.RangeFlySpeed, dir_xz, ref vy, shot);
}
