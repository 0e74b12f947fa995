/*
 * Shows on the ground where a skill will strike and lights the enemies inside. The constructor of
 * each hint picks a marker and a matching range test through one of the Setup methods; HintScope
 * then finds the place and direction and passes them to Show, which moves both together. StopHint
 * only hides the marker, so that it can be shown again, while Recycle gives it back to the cache,
 * after which Show does nothing.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed partial class Soldier
{
    public sealed partial class Skill
    {
        /// <summary>Lays a marker on the ground and lights the enemies who stand on it.</summary>
        public abstract class HintOnGround(Skill owner) : ScopeHint(owner)
        {
            private const float GROUND_Y = 0.1f;

            private SceneObject? groundScope;
            private RangeBox2D? tester;

            protected Soldier Caster => owner.owner;
            protected Vector2 Facing => Utils.ToVec2(Caster.Object.Forward);

            public override void StopHint() => Utils.SetActive(groundScope, false);

            public override void Recycle()
            {
                ObjectCache.instance.Recycle(groundScope);
                // Forgetting the object keeps a later Show from moving a marker that may serve
                // somebody else by then.
                groundScope = null;
            }

            protected void Show(Vector2 pivot, Vector2 forward)
            {
                // Also the way out for a hint whose constructor found no fitting shape: neither
                // marker nor light appears.
                if (!groundScope.IsAlive() || tester == null)
                    return;
                groundScope.Position = new(pivot.X, GROUND_Y, pivot.Y);
                groundScope.Face(Utils.ToVec3(forward));
                Utils.SetActive(groundScope, true);
                groundScope.Jump();
                // The test has to stand where the marker lies before the enemies are checked, or
                // the light would belong to the previous place.
                tester.SetPivot(pivot, forward);
                HighlightAllEffectedEnemy(tester);
            }

            /// <summary>
            /// The marker is scaled by the full width, the test by the radius: radius 3 gives a
            /// marker of 6 by 6.
            /// </summary>
            protected void SetupCircle(float radius) => Setup("sh_yuan", 2 * radius, 2 * radius, new Circle2D(radius));

            protected void SetupSemi(float radius) => Setup("sh_banyuan", 2 * radius, 2 * radius, new Sector2D(180, 0, radius));

            /// <summary>
            /// This marker is scaled by the radius itself, not by twice as much as for the circle
            /// and the half circle.
            /// </summary>
            protected void SetupSector90(float radius) => Setup("sh_sanxing90", radius, radius, new Sector2D(90, 0, radius));

            /// <summary>
            /// The marker takes the width first, the rectangle the length, so the two numbers
            /// change places.
            /// </summary>
            protected void SetupLine(float lenX, float lenZ) => Setup("sh_zhixian", lenX, lenZ, new Rectangle2D(lenZ, lenX));

            protected void SetupRect(float lenX, float lenZ) => Setup("sh_juxing", lenX, lenZ, new Rectangle2D(lenZ, lenX));

            private void Setup(string marker, float width, float length, RangeBox2D area)
            {
                groundScope = TakeMarker(marker, false);
                groundScope?.LocalScale = new(width, 1, length);
                tester = area;
            }

            private void HighlightAllEffectedEnemy(RangeBox2D effectedTest)
            {
                // The body counts, not just its middle: with a circle of 3, an enemy of bodyRadius
                // 0.5 standing 3.4 away is still lit.
                foreach (var enemy in owner.Enemies)
                    if (effectedTest.IsCircleInterBox(enemy.pos, enemy.bodyRadius))
                        Light(enemy);
            }
        }

        /// <summary>The area that the skill's definition describes.</summary>
        public sealed class HintParamBox : HintOnGround
        {
            public HintParamBox(Skill owner)
                : base(owner)
            {
                // Each pattern also demands enough numbers. A box that is missing, of another type
                // or with too short a list matches none, and the hint stays without a marker.
                switch (owner.sData.paramBoxData)
                {
                    case { type: ParamBoxData.TYPE_CIRCLE, param: [var radius, ..] }:
                        SetupCircle(radius);
                        break;
                    // The radius is the third number and the second is passed over: [90, 0, 5]
                    // gives a quarter circle of radius 5.
                    case { type: ParamBoxData.TYPE_SECTOR, param: [var angle, _, var radius, ..] }:
                        SetupSector(angle, radius);
                        break;
                    case { type: ParamBoxData.TYPE_SEMICIRCLE, param: [var radius, ..] }:
                        SetupSemi(radius);
                        break;
                    case { type: ParamBoxData.TYPE_SECTOR90, param: [var radius, ..] }:
                        SetupSector90(radius);
                        break;
                    // Length comes first in the definition, but the Setup methods want the width
                    // first: [8, 2] becomes a marker 2 wide and 8 long.
                    case { type: ParamBoxData.TYPE_AABB or ParamBoxData.TYPE_RECT, param: [var length, var width, ..] }:
                        if (LiesInTheWorld)
                            SetupRect(width, length);
                        else
                            SetupLine(width, length);
                        break;
                }
            }

            private bool LiesInTheWorld => owner.sData.scopeType == SkillData.SCOPE_PARAM_BOX_WORLD;

            public override void HintScope(Soldier? targetPerson, Vector2 targetPos)
            {
                // A local box lies at the caster's feet unless the skill locks a position.
                // Otherwise the target point is used, and without a point nothing is laid.
                if (!LiesInTheWorld && !owner.sData.LockPosition)
                    Show(Caster.pos, Facing);
                else if (IsPoint(targetPos))
                    Show(targetPos, Caster.ForwardDir);
            }

            private void SetupSector(float angle, float radius)
            {
                // Markers exist for these two angles only. Any other, such as 120, leaves a line
                // in the log and no marker.
                if (angle == 90)
                    SetupSector90(radius);
                else if (angle == 180)
                    SetupSemi(radius);
                else
                    owner.LogError($"Unsupported degree {angle} for hint");
            }
        }

        /// <summary>The collider of the skill's area, as large as it is on this caster.</summary>
        public sealed class HintStaticColliderBox : HintOnGround
        {
            private readonly Vector2 colliderCenter;

            /// <summary>A box lies around its middle, but its marker reaches forward from its near edge.</summary>
            private readonly float nearEdge;

            public HintStaticColliderBox(Skill owner)
                : base(owner)
            {
                // A skill without a collider leaves here with no marker, so its HintScope shows
                // nothing.
                if (owner.skillCollider?.collider is not { } area)
                    return;
                var scale = area.Object.Scale;
                colliderCenter = Utils.ToVec2(area.Center * scale);
                // Whatever is not a box is drawn as a circle. Its nearEdge stays 0, because this
                // marker lies around its middle.
                if (area.Shape != Shape.Box)
                {
                    SetupCircle(area.Radius * scale.X);
                    return;
                }
                var size = area.Size * scale;
                // A box 6 long on an object of scale 2 is 12 long on the ground, so its near edge
                // lies 6 before the middle.
                nearEdge = size.Z / 2;
                if (owner.isSCGlobal)
                    SetupRect(size.X, size.Z);
                else
                    SetupLine(size.X, size.Z);
            }

            public override void HintScope(Soldier? targetPerson, Vector2 targetPos)
            {
                if (!owner.isSCGlobal)
                {
                    // The centre is given in the caster's own directions and has to turn with it.
                    // With the caster at 0, the centre 5 ahead and a length of 6, the pivot comes
                    // to 5 - 3 = 2 and the marker covers 2 to 8.
                    var turned = Utils.ToVec2(Vector3.Transform(Utils.ToVec3(colliderCenter), Caster.Object.Rotation));
                    Show(Caster.pos + turned - Facing * nearEdge, Facing);
                }
                else if (IsPoint(targetPos))
                    Show(targetPos + colliderCenter - Caster.ForwardDir * nearEdge, Caster.ForwardDir);
            }
        }

        /// <summary>The path of a shot that flies through everybody.</summary>
        public sealed class HintFlyColliderBox : HintOnGround
        {
            /// <summary>
            /// As long as the shot can fly in its lifetime: an average speed of 15 for 2.5 seconds
            /// gives 37.5.
            /// </summary>
            public HintFlyColliderBox(Skill owner)
                : base(owner) => SetupLine(WidthOfShot(), owner.sData.AvgFlySpeed * owner.res.flyLifeSec);

            public override void HintScope(Soldier? targetPerson, Vector2 targetPos) => Show(Caster.pos, Facing);

            private float WidthOfShot()
            {
                switch (ObjectCache.instance.GetComponent<Collider>(owner.res.flyFxFullName))
                {
                    case { Shape: Shape.Sphere } ball:
                        return 2 * ball.Radius;
                    case { Shape: Shape.Box } box:
                        return box.Size.X;
                    case { } other:
                        owner.LogError($"collider type {other.Shape} is not supported");
                        break;
                }
                // Reached when the effect has no collider, or one of an unsupported shape, and
                // only the latter is logged.
                return 0;
            }
        }
    }
}
