using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

/// <summary>What others make a unit do against its will.</summary>
public sealed partial class Soldier
{
    /// <summary>After it has come down, a thrown unit lies still for so long.</summary>
    private const float LandedSec = 0.1f;

    /// <summary>Slides, fast at first, and stays on the road. With <paramref name="useCC"/> others stand in its way. A gate stays.</summary>
    public IEnumerator DoPushback(Vector2 direction, float dist, float sec, bool useCC)
    {
        if (IsDoor)
            yield break;
        var start = pos;
        isForcing = true;
        for (float t = 0; isForcing; t += Clock.Delta)
        {
            var wish = OnRoad(start + direction * MyTween.EaseOutCubic(0, dist, t >= sec ? 1 : t / sec));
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

    /// <summary>Throws the unit up and lets it fall, further along the direction each time. Each of the four ways has its own curve.</summary>
    public IEnumerator DoBlowAway(
        Vector2 direction,
        float height,
        float riseDist,
        float fallDist,
        float riseSec,
        float fallSec,
        MyTween.TweenType riseHeight,
        MyTween.TweenType fallHeight,
        MyTween.TweenType riseGround,
        MyTween.TweenType fallGround
    )
    {
        if (IsDoor)
            yield break;
        var start = pos;
        float way = 0,
            up = 0;
        for (float t = 0; t < riseSec + fallSec + LandedSec; t += Clock.Delta)
        {
            if (t < riseSec)
            {
                way = MyTween.Tween(riseGround, 0, riseDist, t / riseSec);
                up = MyTween.Tween(riseHeight, 0, height, t / riseSec);
            }
            else if (fallSec > 0)
            {
                float part = MathF.Min((t - riseSec) / fallSec, 1);
                way = MyTween.Tween(fallGround, riseDist, riseDist + fallDist, part);
                up = MyTween.Tween(fallHeight, height, 0, part);
            }
            pos = start + direction * way;
            Object.Position = Utils.ToVec3(pos) + Vector3.UnitY * up;
            yield return null;
        }
    }

    /// <summary>Shoves the unit, the less the heavier it is, until the time is over or the condition no longer holds.</summary>
    public IEnumerator DoForce(Vector3 direction, float force, float sec, Func<bool>? condition)
    {
        if (IsDoor)
            yield break;
        var velocity = Utils.ToVec2(direction) * force / MathF.Max(mass, 1);
        isForcing = true;
        for (float t = 0; isForcing && t < sec && condition?.Invoke() != false; t += Clock.Delta)
        {
            cc.Move(velocity * Clock.Delta);
            AjustGo();
            yield return null;
        }
        isForcing = false;
    }

    /// <summary>Every enemy who is nearer than that goes for this unit.</summary>
    public void Taunt(float radius)
    {
        foreach (var enemy in Level.GetEnemies(camp))
            if (Vector2.DistanceSquared(enemy.pos, pos) < radius * radius)
                enemy.Seek(this);
    }
}
