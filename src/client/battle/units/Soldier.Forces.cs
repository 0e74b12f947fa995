using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What others make of a unit's steps: it is pushed about.</summary>
public sealed partial class Soldier
{
    /// <summary>Slides, fast at first, and stays on the road. With <paramref name="useCC"/> others stand in its way. A gate stays.</summary>
    public IEnumerator DoPushback(Vector2 direction, float dist, float sec, bool useCC)
    {
        if (IsDoor)
            yield break;
        var start = pos;
        isForcing = true;
        for (float t = 0; isForcing; t += Clock.Delta)
        {
            var wish = start + direction * MyTween.EaseOutCubic(0, dist, t >= sec ? 1 : t / sec);
            Level.TestIfOutOfWall(ref wish);
            if (useCC)
                cc.Move(wish - pos);
            else
                Object.Position = Utils.ToVec3(wish);
            AjustGo();
            if (t >= sec)
                break;
            yield return null;
        }
        isForcing = false;
    }
}
