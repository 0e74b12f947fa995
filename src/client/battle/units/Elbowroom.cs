using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>
/// Draws those who fight in a throng a little beside their places, so that each can be seen. The fight itself knows
/// nothing of it.
/// </summary>
internal static class Elbowroom
{
    // How wide a figure is against its body, how deep a row is that hides another, and how far somebody may be drawn aside.
    private const float Width = 1.2f,
        Depth = 3.5f,
        Farthest = 1.3f,
        GateDepth = 2.6f;

    // So many times the way that is left he goes in a second.
    private const float Ease = 3;

    private const int Rounds = 5;

    private struct Place(Soldier unit, float across, float deep, float before)
    {
        public readonly Soldier Unit = unit;
        public readonly float Deep = deep;

        /// <summary>Where he was drawn last: nobody changes sides with his neighbour.</summary>
        public readonly float Before = before;
        public readonly float Across = across;
        public float Wish;
    }

    private static Place[] places = new Place[32];
    private static int count;

    public static void Give(List<Soldier> us, List<Soldier> them, Soldier? gate)
    {
        var sight = BattleCamera.instance.Sight;
        Vector2 right = new(sight.Y, -sight.X);
        count = 0;
        Gather(us, sight, right);
        Gather(them, sight, right);
        for (int round = 0; round < Rounds; round++)
        for (int i = 1; i < count; i++)
        for (int j = 0; j < i; j++)
            Part(ref places[i], ref places[j]);
        float part = Utils.AlphaBydeltaTime(Ease);
        foreach (ref var place in places.AsSpan(0, count))
        {
            var wish = right * Math.Clamp(place.Wish, -Farthest, Farthest);
            if (gate != null)
                wish = KeepOut(gate, place.Unit.pos, wish);
            place.Unit.Object.Aside = Vector3.Lerp(place.Unit.Object.Aside, Utils.ToVec3(wish), part);
        }
    }

    private static void Gather(List<Soldier> units, Vector2 sight, Vector2 right)
    {
        if (places.Length < count + units.Count)
            Array.Resize(ref places, (count + units.Count) * 2);
        foreach (var unit in units)
        {
            if (!unit.IsAlive || unit.IsDoor || unit.IsWise)
                continue;
            float across = Vector2.Dot(unit.pos, right);
            float drawn = across + Vector2.Dot(Utils.ToVec2(unit.Object.Aside), right);
            places[count++] = new(unit, across, Vector2.Dot(unit.pos, sight), drawn);
        }
    }

    // Nobody is drawn inside a gate or its wall, which lie across the road.
    private static Vector2 KeepOut(Soldier gate, Vector2 pos, Vector2 wish)
    {
        float way = gate.pos.Y - pos.Y,
            room = MathF.Max(0, MathF.Abs(way) - GateDepth);
        float ahead = wish.Y * MathF.Sign(way);
        return ahead > room ? wish * (room / ahead) : wish;
    }

    // Soldiers may stand in each other's way.
    private static void Part(ref Place one, ref Place other)
    {
        float near = 1 - MathF.Abs(one.Deep - other.Deep) / Depth;
        if (near <= 0 || !one.Unit.IsWujiang && !other.Unit.IsWujiang)
            return;
        float side = one.Before < other.Before ? -1 : 1,
            bodies = one.Unit.bodyRadius + other.Unit.bodyRadius,
            missing = bodies * Width * MathF.Sqrt(near) - side * (one.Across + one.Wish - other.Across - other.Wish);
        if (missing <= 0)
            return;
        // The smaller one makes way.
        float share = other.Unit.bodyRadius / bodies;
        one.Wish += side * missing * share * 0.7f;
        other.Wish -= side * missing * (1 - share) * 0.7f;
    }
}
