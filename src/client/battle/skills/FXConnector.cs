/*
 * Stretches a beam between two living fighters. Connect plays the effect and stores both ends, and
 * Update then places, turns and scales it about every 0.1 s.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

/// <summary>Keeps an effect that is one unit long stretched from one fighter to another.</summary>
public sealed class FXConnector : DecorateBehaviour
{
    private const float Width = 3;
    private const float Nearest = 0.1f;

    private readonly EveryDeltaTime edt = new(0.1f);
    private Soldier? from,
        to;
    private float height;

    /// <summary>Null when there is no such effect.</summary>
    public static FXConnector? Connect(string fxFullName, Soldier from, Soldier to, float height, Func<bool>? haltCondition)
    {
        var beam = FXManager.instance.PlayWorld(fxFullName, Utils.ToVec3(from.Pos), haltCondition, null);
        if (!beam.IsAlive())
            return null;
        // An object that already carries a connector keeps it, so all three fields are set anew
        // for this pair.
        var connector = beam.GetOrAdd<FXConnector>();
        connector.height = height;
        connector.from = from;
        connector.to = to;
        return connector;
    }

    protected override void Update()
    {
        // Once either fighter is dead the beam keeps its last pose. Fighters almost on one spot
        // give no usable direction to face.
        if (!edt.IsReady || !Soldier.Alive(from) || !Soldier.Alive(to) || Utils.Equals(from.Pos, to.Pos, Nearest))
            return;
        var way = Utils.ToVec3(to.Pos - from.Pos);
        Object.Position = Utils.ToVec3(from.Pos) + Vector3.UnitY * height;
        Object.Face(way);
        // The effect is one unit long, so its Z scale is the distance: 5 apart gives (3, 1, 5).
        Object.LocalScale = new(Width, 1, way.Length());
    }
}
