using System.Numerics;

namespace Banners.Engine;

/// <summary>
/// Tells whether anything moves so far in a step that the pictures between two steps are worth their price. Somebody who only
/// breathes, or petals that fall all day, look as well without them.
/// </summary>
internal static class Motion
{
    // In one step: pixels of the interface, and units of the world. A flying crane beats its wings more slowly than anybody fights.
    private const float Flat = 2,
        Rim = 6,
        Eye = 0.03f,
        Solid = 0.1f;

    // In front of a camera, where it shows that it turns.
    private static readonly Vector3 ahead = new(0, 0, 8);

    /// <summary>After a step, as if its picture were to begin where the last one ended.</summary>
    public static bool IsSeen()
    {
        Clock.Blend = 0;
        return OfWidgets() || OfCameras() || OfSolids() || OfBursts();
    }

    private static bool OfWidgets()
    {
        var widgets = Interface.Widgets;
        for (int i = 0; i < widgets.Count; i++)
            if (widgets[i] is { Running: true } w && w.Object.Gliding && IsSeen(w))
                return true;
        return false;
    }

    // What swells or turns on the spot catches the eye less than what leaves it: a button may breathe all day.
    private static bool IsSeen(Widget w) =>
        w.Object.Pace(Vector3.Zero) > Flat || w.Object.Pace(new(w.Width / 2, w.Height / 2, 0)) > Rim;

    private static bool OfCameras()
    {
        foreach (var camera in Camera.All)
            if (camera.Running && camera.Object.Pace(ahead) > Eye)
                return true;
        return false;
    }

    private static bool OfSolids()
    {
        foreach (var r in Renderer.All)
        {
            if (!r.Running)
                continue;
            if (r.Object.Pace(Vector3.Zero) > Solid)
                return true;
            foreach (var joint in r.Joints)
                if (joint.Pace(Vector3.Zero) > Solid)
                    return true;
        }
        return false;
    }

    private static bool OfBursts()
    {
        foreach (var p in Particles.All)
            if (p.Count > 0 && p.Running && !p.Emission.Loops)
                return true;
        return false;
    }
}
