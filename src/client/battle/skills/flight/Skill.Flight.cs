/*
 * Flies the projectile of a skill in a coroutine. DoSkillFly waits for the launch, makes a Shot
 * and advances it once a frame until it reports its end. The constructor of Shot settles
 * direction, arc and fallback places and starts the effect that is seen flying; Advance then moves
 * it in the way its scope asks for. Most scopes hit through DirectHit on arrival, while a fly box
 * carries a FlyBinder that tells what it touches about the skill. The flight is over when either
 * the flying flag or the binder is switched off.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    public sealed partial class Skill
    {
        /// <summary>A shot is launched only while its cast runs; from then on it flies by itself.</summary>
        private IEnumerator DoSkillFly(Soldier? target, Vector2 targetPos, float flyStart, float flySpeed, int round)
        {
            if (flyStart > 0)
                yield return Engine.Wait.Seconds(flyStart);
            // A skill that locks nothing needs no point, since it flies where its caster looks.
            bool nobodyThere = sData.lockType != LOCK_NONE && !IsPoint(targetPos);
            // Asked only after the wait, because the cast may have been broken off in the
            // meantime.
            if (!IsRunning || nobodyThere)
                yield break;
            var shot = new Shot(this, target, targetPos, flySpeed, round);
            try
            {
                while (shot.Advance())
                    yield return null;
            }
            finally
            {
                // Also when the caster is taken off the field: the shot would hang in the air.
                shot.End();
            }
        }

        /// <summary>One projectile of a skill.</summary>
        private sealed class Shot
        {
            private const float UsualChest = 1.4f,
                UsualHead = 1.8f;
            private const int FollowedLevel = 4;
            private const float FollowSec = 1.6f;

            private readonly Skill skill;
            private readonly Soldier? target;
            private readonly Vector2 aim;
            private readonly float speed;
            private readonly int round;
            /// <summary>
            /// Read when the shot is made, so the wait before the launch does not count towards
            /// flyLifeSec.
            /// </summary>
            private readonly float startTime = FightClock.Game;
            private readonly Vector3 direction;
            private readonly SceneObject? fx;
            private readonly bool arcs;
            private readonly float gravity;
            private readonly float chestHeight,
                headHeight;
            private FlyBinder? binder;
            private float verticalSpeed;
            /// <summary>
            /// Where the target was last seen alive. If it dies on the way, the shot still has a
            /// place to end at.
            /// </summary>
            private Vector2 lastGround;
            private Vector3 lastChest;
            private bool flying = true;

            public Shot(Skill skill, Soldier? target, Vector2 aim, float speed, int round)
            {
                this.skill = skill;
                // Must be set before the heights are taken below, as HeightOf reads the field.
                this.target = target;
                this.aim = aim;
                this.speed = speed;
                this.round = round;
                var caster = skill.owner;
                var start = (caster.rightWeaponPivot ?? caster.Object).Position;
                bool aimed = skill.sData.lockType != LOCK_NONE;
                Utils.Assert(aimed || Scope == SCOPE_FLY_COLLIDER_BOX, "only fly box can be lock-free.");
                direction = Utils.ToVec3(aimed ? (aim - Utils.ToVec2(start)).Normalized() : caster.SmoothedHead);
                arcs = skill.res.flySpeedY > 0 && skill.sData.flySpeed > 0;
                verticalSpeed = skill.res.flySpeedY;
                // The pull is chosen so that the arc ends at the aim. With 10 to go at flySpeed 5
                // the flight takes 2 seconds; with flySpeedY 4 and an aim 1 below the start, the
                // pull is 2 * (-1 - 2 * 4) / (2 * 2) = -4.5.
                if (arcs && aimed)
                    FlySolver.GrvFlyInit(start, Utils.ToVec3(aim), skill.sData.flySpeed, verticalSpeed, out gravity);
                chestHeight = HeightOf(target?.chest, UsualChest);
                headHeight = HeightOf(target?.top, UsualHead);
                lastGround = target?.pos ?? aim;
                lastChest = Utils.ToVec3(lastGround);
                // Comes after the direction and the scope are known, because Furnish reads them
                // when the effect is shown.
                if (skill.res.flyFxFullName != "")
                    fx = FXManager.instance.PlayWorld(skill.res.flyFxFullName, start, Furnish, IsOver, End);
                if (fx != null && Level.SpecId == FollowedLevel && caster.Object.Name.Contains("sunjian"))
                    BattleCamera.instance.TrackZ(fx, FollowSec);
            }

            private int Scope => skill.sData.scopeType;

            /// <summary>
            /// May be called more than once: both the coroutine and the effect hold on to it, and
            /// nothing sets the flag back.
            /// </summary>
            public void End() => flying = false;

            /// <summary>One frame of the flight; false when it is over.</summary>
            public bool Advance()
            {
                // No effect means no flight, so a skill without flyFxFullName ends here at once
                // and hits nobody by this way.
                if (!fx.IsAlive() || IsOver() || FightClock.Game - startTime > skill.res.flyLifeSec)
                    return false;
                float step = speed * Clock.Delta;
                return Scope switch
                {
                    SCOPE_SINGLE => FlyAtPerson(fx, step),
                    SCOPE_ALL or SCOPE_PARAM_BOX_WORLD => FlyAtPoint(fx, step),
                    SCOPE_FLY_COLLIDER_BOX => Move(fx, step),
                    SCOPE_FLY_SINGLE_TRACE => Home(fx, step),
                    _ => false,
                };
            }

            /// <summary>
            /// Height above the target's own position, not above zero: a chest at 1.5 on a target
            /// standing at 0.2 gives 1.3. A living bone implies a target, since it was taken from
            /// one.
            /// </summary>
            private float HeightOf(SceneObject? bone, float usual) =>
                bone.IsAlive() ? bone.Position.Y - target!.Object.Position.Y : usual;

            private void Furnish(SceneObject shown, List<Particles> _)
            {
                if (Scope == SCOPE_FLY_COLLIDER_BOX)
                {
                    // The object may bring a binder from an earlier flight, switched off and with
                    // old values, so owner, state, skill and round are all written anew.
                    binder = FlyBinder.Decorate(shown);
                    binder.SetOwner(skill.owner);
                    binder.IsEnabled = true;
                    binder.skill = skill;
                    binder.round = round;
                }
                shown.Face(direction);
            }

            /// <summary>
            /// Without a binder the pattern does not match, and the flag alone decides.
            /// </summary>
            private bool IsOver() => !flying || binder is { IsEnabled: false };

            private bool Move(SceneObject shown, float step)
            {
                // The pull was worked out for sData.flySpeed, so the arc must be flown with it and
                // not with the speed handed to the shot.
                if (arcs)
                    FlySolver.GrvFlyUpdate(gravity, skill.sData.flySpeed, direction, ref verticalSpeed, shown);
                else
                    shown.Position += direction * step;
                return true;
            }

            // It keeps its line, and hits when it has come as far as its target.
            private bool FlyAtPerson(SceneObject shown, float step)
            {
                if (Alive(target))
                    lastGround = target.pos;
                // Measures what is left along the line of flight only. With a step of 0.24, 0.5
                // left means flying on and 0.2 means arrival. A target passed already gives a
                // negative number and counts as reached, and one that stepped aside is hit when
                // the shot draws level.
                if (Vector2.Dot(lastGround - Utils.ToVec2(shown.Position), Utils.ToVec2(direction)) >= step)
                    return Move(shown, step);
                Reach(Utils.ToVec3(lastGround));
                return false;
            }

            private bool FlyAtPoint(SceneObject shown, float step)
            {
                // Squares on both sides spare the root. The aim is fixed, unlike that of a shot at
                // a person.
                if (Vector2.DistanceSquared(Utils.ToVec2(shown.Position), aim) >= step * step)
                    return Move(shown, step);
                if (Scope == SCOPE_PARAM_BOX_WORLD)
                    skill.PlayTargetFx(aim);
                // No single target is given, so the scope has to find the victims. The cast may be
                // over by now, hence the flag.
                skill.DirectHit(Scope, null, 0, runAfterSkillOver: true);
                return false;
            }

            private bool Home(SceneObject shown, float step)
            {
                // Aims anew every frame while the target lives, and afterwards keeps to the last
                // place of its chest. The stored height serves a target without a chest bone.
                if (Alive(target))
                    lastChest = target.chest?.Position ?? Utils.ToVec3(target.pos) + Vector3.UnitY * chestHeight;
                var way = lastChest - shown.Position;
                if (way.Length() < step)
                {
                    Reach(lastChest with { Y = 0 });
                    return false;
                }
                shown.Position += way.Normalized() * step;
                shown.Face(way);
                return true;
            }

            private void Reach(Vector3 ground)
            {
                // A target that died during the flight is not hit any more; the effect is still
                // shown where it stood, at the heights taken at launch.
                if (Alive(target))
                    skill.DirectHit(Scope, target, 0, runAfterSkillOver: true);
                else
                    skill.PlayHitFxOnTargetPos(ground, chestHeight, headHeight, target?.IsBoss ?? false);
            }
        }
    }
}
