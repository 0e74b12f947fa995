using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.Soldier;

namespace Banners.Client;

// The window of a fight lies over its picture: nobody should fight where he can't be seen.
public sealed partial class BattleCamera
{
    /// <summary>How far along the ground the camera stands behind the place that its shot gives it.</summary>
    private float steppedBack;

    /// <summary>How much of that is for the sake of generals at the picture's edge. They run in and out of it, so it changes slowly.</summary>
    private float forEdge;

    /// <summary>Backs away while a general far from the crowd would stand behind the wise skills at the picture's edge.</summary>
    private void MakeRoom()
    {
        const float FreeWidth = 0.74f,
            Ease = 1.2f;
        float reach = FreeWidth * Lens.Spread * Camera.Aspect;
        var back = Vector3.Normalize(focusToPos);
        var aside = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, back));
        float needed = MathF.Max(NeededFor(CampType.Red), NeededFor(CampType.Black));
        focusToPos = back * float.Lerp(focusToPos.Length(), MathF.Min(needed, TeamsApart), Utils.AlphaBydeltaTime(Ease));

        float NeededFor(CampType camp)
        {
            float distance = TeamsMet;
            foreach (var unit in Level.GetUs(camp))
            {
                var offset = Utils.ToVec3(unit.Pos) - focusPos;
                if (unit.IsWujiang && unit.Hp > 0)
                    distance = MathF.Max(distance, MathF.Abs(Vector3.Dot(offset, aside)) / reach + Vector3.Dot(offset, back));
            }
            return distance;
        }
    }

    /// <summary>A tall window has more room between the clock and the portraits: the fight stands lower, not above much bare ground.</summary>
    private void Lower()
    {
        const float Most = 0.45f;
        Lens.Lowered = ShowsFight ? MathF.Max(0, Most * (1 - 1 / Screen.Tallness)) : 0;
    }

    /// <summary>Steps back while somebody fights, or lies, behind the row of portraits, and a little for a general at the picture's edge.</summary>
    private void StepBack()
    {
        // Those who fight on must not grow small for the sake of one who lies there.
        const float Farthest = 7,
            FarthestForFallen = 2,
            FarthestForEdge = 3,
            Fastest = 12,
            Hurry = 10,
            Ease = 3,
            FastestForEdge = 0.8f;
        // How far they reach around the place where they stand or have fallen.
        const float Ring = 0.7f,
            Body = 1;
        float wanted = 0;
        if (ShowsFight && nowCam is not CamStatic)
        {
            // Those who shoot from afar are left behind in a narrow window, and where the camera turns to a boss.
            bool cutsOff = Screen.Tallness > 1 || nowCam?.name == BossShot;
            float within = cutsOff ? MathF.Min(FarthestForEdge, WayWithin(Level.GetUs(CampType.Red), Ring)) : 0;
            forEdge += Math.Clamp(within - forEdge, -FastestForEdge * Clock.RealDelta, FastestForEdge * Clock.RealDelta);
            wanted = MathF.Max(
                MathF.Max(forEdge, MathF.Min(FarthestForFallen, WayBehind(Level.Fallen, Body))),
                MathF.Min(
                    Farthest,
                    MathF.Max(WayBehind(Level.GetUs(CampType.Red), Ring), WayBehind(Level.GetUs(CampType.Black), Ring))
                )
            );
        }
        // A close-up comes while the fight's own time all but stands.
        float step = (wanted - steppedBack) * MathF.Min(1, (wanted > steppedBack ? Hurry : Ease) * Clock.RealDelta);
        steppedBack += MathF.Min(step, Fastest * Clock.RealDelta);
    }

    /// <summary>From the shot's place to where none of these generals is cut off by a side of the picture.</summary>
    private float WayWithin(List<Soldier> units, float reach)
    {
        Vector3 forward = Object.Forward,
            eye = pos + forward * zoomDist;
        float screenEnd = Lens.Spread * Camera.Aspect,
            ahead = Vector3.Dot(Utils.ToVec3(Sight), forward),
            way = 0;
        foreach (var unit in units)
        {
            var offset = Utils.ToVec3(unit.Pos) + unit.Object.Aside - eye;
            float aside = MathF.Abs(Vector3.Dot(offset, Object.Right)) + reach;
            if (unit.IsWujiang && unit.Hp > 0)
                way = MathF.Max(way, (aside / screenEnd - Vector3.Dot(offset, forward)) / ahead);
        }
        return way;
    }

    /// <summary>From the shot's place to where all of these, as far as they reach, are above the portraits, and beside those on the screen.</summary>
    private float WayBehind(List<Soldier> units, float reach)
    {
        // In the design's pixels, from the lower edge and from the middle.
        const float RowTop = 145,
            RowEnd = 335;
        Vector3 forward = Object.Forward,
            up = Object.Up,
            along = Utils.ToVec3(Sight),
            eye = pos + forward * zoomDist;
        float screenEnd = Lens.Spread * Camera.Aspect,
            rowEnd = RowEnd * Screen.Scale / Screen.Width * 2 * screenEnd,
            ahead = Vector3.Dot(along, forward),
            way = 0;
        foreach (var unit in units)
        {
            var offset = Utils.ToVec3(unit.Pos) + unit.Object.Aside - along * reach - eye;
            float deep = Vector3.Dot(offset, forward),
                aside = MathF.Abs(Vector3.Dot(offset, Object.Right));
            if (unit.IsDoor || unit.IsWise || aside >= screenEnd * deep)
                continue;
            float own = MathF.Max(0, WayAbove(0));
            // From further back he may stand behind the row after all.
            if (aside < rowEnd * (deep + own * ahead))
                own = WayAbove(RowTop);
            way = MathF.Max(way, own);

            float WayAbove(float edge)
            {
                float lowest = (edge * Screen.Scale / Screen.Height * 2 - 1 + Lens.Lowered) * Lens.Spread;
                return (lowest * deep - Vector3.Dot(offset, up)) / (Vector3.Dot(along, up) - lowest * ahead);
            }
        }
        return way;
    }
}
