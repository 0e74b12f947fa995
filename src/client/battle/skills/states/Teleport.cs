/*
 * Moves the owner to a stored point, or to just in front of a stored target. SetTarget must come
 * first, since DoEnable reads what it left. DoEnable plays an effect where the owner still stands,
 * works out the destination once and picks one of the two DoTransport forms by rec.sec. Both move
 * the owner through Put, and a slide doesn't follow a target that walks on.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Brings a caster to his target, at once or in a slide. It is over as soon as it is given.</summary>
    public sealed class Teleport(Soldier owner) : Buff(owner)
    {
        private const float Gap = 0.1f;

        private Soldier? target;
        private Vector2 targetPos = Skill.NoPoint;

        public void SetTarget(Soldier? target, Vector2 targetPos)
        {
            this.target = target;
            this.targetPos = targetPos;
        }

        protected override void DoEnable(BuffRec rec)
        {
            // The point must be set even when there is a target, though the destination then comes
            // from the target alone.
            if (!Skill.IsPoint(targetPos))
            {
                Log.Error("No target to teleport");
                return;
            }
            if (SpecialFX.sf_name[SpecialFX.sf_teleport] is not "" and var fx)
                FXManager.instance.PlayWorld(fx, Owner.Object.Position, null, null);
            // With radii of 0.5 and 0.4 the centres end 0.5 + 0.4 + 0.1 = 1.0 apart, so the bodies
            // don't overlap.
            var destination =
                target == null ? targetPos : target.pos + target.ForwardDir * (Front(target) + Owner.bodyRadius + Gap);
            if (rec.sec <= 0)
                DoTransport(Owner.pos, destination);
            else
                Owner.StartRoutine(DoTransport(Owner.pos, destination, rec.sec));
        }

        // A gate's posts stand before its middle.
        private static float Front(Soldier target) => target.IsDoor ? doorSize.Z / 2 : target.bodyRadius;

        private void DoTransport(Vector2 startPos, Vector2 destination)
        {
            Put(destination);
            Owner.Object.Jump();
            Owner.Object.Face(Utils.ToVec3(destination - startPos));
        }

        private IEnumerator DoTransport(Vector2 startPos, Vector2 destination, float sec)
        {
            // For a way shorter than 0.1 the owner neither moves nor turns.
            if (Vector2.DistanceSquared(startPos, destination) < Gap * Gap)
                yield break;
            Owner.Object.Face(Utils.ToVec3(destination - startPos));
            for (float elapsed = 0; elapsed < sec; elapsed += Clock.Delta)
            {
                Put(Vector2.Lerp(startPos, destination, elapsed / sec));
                yield return null;
            }
            // The loop ends before elapsed / sec is put at 1, so this step lands exactly on the
            // destination.
            Put(destination);
        }

        private void Put(Vector2 point)
        {
            // Both positions change together, or the model would stand apart from the unit.
            Owner.pos = point;
            Owner.Object.Position = Utils.ToVec3(point);
        }
    }
}
