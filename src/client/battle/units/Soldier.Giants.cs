using System.Numerics;
using Banners.Client.LocalUtils.AdditionalMath;

namespace Banners.Client;

/// <summary>Those who fight a giant hand to hand spread around him instead of crowding at his feet.</summary>
public sealed partial class Soldier
{
    // Between two neighbours, and from the first to the last of a few, in radians.
    private const float NeighbourAngle = 0.95f,
        WidestRow = 2.9f;

    /// <summary>Who has a long way around him takes it in steps of this angle, outside those who fight already.</summary>
    private const float StepAround = 0.6f;

    private const float NearPlace = 0.4f,
        NearGiant = 1.5f;

    private const int LongestDetour = 45;

    /// <summary>Steps beside him without a place.</summary>
    private int detour;

    /// <summary>The others have closed the ring: it makes its way through them, and they step aside.</summary>
    private bool ShouldersIn => detour > LongestDetour && Surrounds(lockTarget);

    private bool Surrounds(Soldier? enemy) => enemy is { isGiant: true } && !isLongRange;

    /// <summary>Where it goes next on its way to that enemy: straight at him, but around a giant to its own place.</summary>
    private Vector2 WayTo(Soldier enemy)
    {
        if (!Surrounds(enemy) || ShouldersIn)
            return enemy.pos;
        float mine = AngleAt(enemy),
            left = PlaceAt(enemy) - mine;
        if (MathF.Abs(left) < StepAround)
            return PointBeside(enemy, mine + left, PlaceRadius(enemy));
        return PointBeside(enemy, mine + MathF.Sign(left) * StepAround, PlaceRadius(enemy) + 2.5f * bodyRadius);
    }

    /// <summary>The angle of its place. They take them in the order in which they come, so that nobody crosses another's way.</summary>
    private float PlaceAt(Soldier enemy)
    {
        float mine = AngleAt(enemy);
        int before = 0,
            all = 1;
        foreach (var friend in Level.GetUs(camp))
        {
            if (friend == this || !friend.IsAlive || friend.isLongRange || friend.IsWise)
                continue;
            float his = friend.AngleAt(enemy);
            all++;
            if (his < mine || his == mine && friend.soldierId < soldierId)
                before++;
        }
        // Many need more than the half before him.
        float body = 2 * MathF.Asin(MathF.Min(1, 1.1f * bodyRadius / PlaceRadius(enemy)));
        float apart = MathF.Min(NeighbourAngle, MathF.Max(WidestRow / all, MathF.Min(body, MathF.Tau / all)));
        return (before - (all - 1) / 2f) * apart;
    }

    private float PlaceRadius(Soldier enemy) => enemy.bodyRadius + MathF.Max(bodyRadius, atkRange * 0.8f);

    private Vector2 PointBeside(Soldier enemy, float angle, float far)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return enemy.pos + (ForwardDir * -cos + Level.GetRight(camp) * sin) * far;
    }

    /// <summary>Asked at each step on the way.</summary>
    private bool HasPlaceAt(Soldier enemy)
    {
        if (!Surrounds(enemy))
            return true;
        if (ShouldersIn)
            return Vector2.Distance(pos, enemy.pos) < PlaceRadius(enemy);
        bool hasPlace = Vector2.Distance(pos, PointBeside(enemy, PlaceAt(enemy), PlaceRadius(enemy))) < NearPlace;
        if (hasPlace)
            detour = 0;
        else if (Vector2.Distance(pos, enemy.pos) < enemy.bodyRadius + atkRange + NearGiant)
            detour++;
        return hasPlace;
    }

    /// <summary>Whoever is pushed beside a giant gives way along him, and not out of his reach.</summary>
    private Vector2 StayClose(Vector2 way)
    {
        if (!Surrounds(lockTarget) || Vector2.Distance(pos, lockTarget!.pos) < PlaceRadius(lockTarget))
            return way;
        var outwards = (pos - lockTarget.pos).Normalized();
        return way - outwards * MathF.Max(0, Vector2.Dot(way, outwards));
    }

    /// <summary>How far from the middle of the road it may stand: those around a giant need their share of it.</summary>
    private float RoadReach => Level.RoadMaxX * (isGiant ? 0.4f : 1);

    /// <summary>The nearest point at which it may stand.</summary>
    private Vector2 OnRoad(Vector2 point)
    {
        Level.TestIfOutOfWall(ref point);
        return point with { X = Math.Clamp(point.X, -RoadReach, RoadReach) };
    }

    /// <summary>From straight before him to the right.</summary>
    private float AngleAt(Soldier enemy)
    {
        var way = pos - enemy.pos;
        return MathF.Atan2(Vector2.Dot(way, Level.GetRight(camp)), Vector2.Dot(way, -ForwardDir));
    }
}
