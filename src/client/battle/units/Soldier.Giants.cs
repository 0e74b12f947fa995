using System.Numerics;
using Banners.Client.LocalUtils.AdditionalMath;

namespace Banners.Client;

/// <summary>Those who fight a giant hand to hand spread around him instead of crowding at his feet.</summary>
public sealed partial class Soldier
{
    // Between two neighbours, and from the first to the last of them, in radians.
    private const float NeighbourAngle = 0.95f,
        WidestRow = 2.9f;

    private const float NearPlace = 0.4f,
        NearGiant = 1.5f;

    /// <summary>So many steps beside him without a place, and the way there is barred: from then on straight at him.</summary>
    private const int LongestDetour = 45;

    private int detour;

    private bool TakesPlaceAt(Soldier enemy) => enemy.isGiant && !isLongRange && detour <= LongestDetour;

    /// <summary>Where it wants to stand against that enemy: his own place, but beside a giant.</summary>
    private Vector2 PlaceAt(Soldier enemy)
    {
        if (!TakesPlaceAt(enemy))
            return enemy.pos;
        // They take their places in the order in which they come, so that nobody crosses another's way.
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
        float apart = MathF.Min(NeighbourAngle, WidestRow / all);
        var (sin, cos) = MathF.SinCos((before - (all - 1) / 2f) * apart);
        float far = enemy.bodyRadius + MathF.Max(bodyRadius, atkRange * 0.8f);
        return enemy.pos + (ForwardDir * -cos + Level.GetRight(camp) * sin) * far;
    }

    /// <summary>Asked at each step on the way.</summary>
    private bool HasPlaceAt(Soldier enemy)
    {
        if (!TakesPlaceAt(enemy))
            return true;
        bool hasPlace = Vector2.Distance(pos, PlaceAt(enemy)) < NearPlace;
        if (hasPlace)
            detour = 0;
        else if (Vector2.Distance(pos, enemy.pos) < enemy.bodyRadius + atkRange + NearGiant)
            detour++;
        return hasPlace;
    }

    /// <summary>From straight before him to the right.</summary>
    private float AngleAt(Soldier enemy)
    {
        var way = pos - enemy.pos;
        return MathF.Atan2(Vector2.Dot(way, Level.GetRight(camp)), Vector2.Dot(way, -ForwardDir));
    }
}
