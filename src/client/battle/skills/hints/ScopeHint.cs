using System.Numerics;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    public sealed partial class Skill
    {
        /// <summary>Shows, while a rage skill is prepared, whom it is going to reach.</summary>
        public abstract class ScopeHint(Skill owner)
        {
            private const float AgainstTheDark = 1 / LevelBehaviour.Highlight.otherFactor;

            protected readonly Skill owner = owner;

            /// <summary>Null for a skill that reaches nobody.</summary>
            public static ScopeHint? Create(Skill owner)
            {
                switch (owner.sData.scopeType)
                {
                    case SCOPE_SINGLE or SCOPE_FLY_SINGLE_TRACE:
                        return new HintOne(owner);
                    case SCOPE_ALL:
                        return new HintAllEnemy(owner);
                    case SCOPE_STATIC_COLLIDER_BOX:
                        return new HintStaticColliderBox(owner);
                    case SCOPE_MELEE_WEAPON_BOX:
                        return new HintWeaponBox(owner);
                    case SCOPE_PARAM_BOX_LOCAL or SCOPE_PARAM_BOX_WORLD:
                        return new HintParamBox(owner);
                    case SCOPE_FLY_COLLIDER_BOX:
                        return new HintFlyColliderBox(owner);
                }
                if (owner.sData.TargetFriend)
                    return new HintEnbuff(owner);
                owner.LogError("skill setting is wrong. it's neither dam & debuff skill, nor enbuffs.");
                return null;
            }

            public abstract void HintScope(Soldier? targetPerson, Vector2 targetPos);

            public virtual void StopHint() { }

            public virtual void Recycle() => StopHint();

            /// <summary>A marker that is as bright on the darkened field as it would be by day.</summary>
            protected static SceneObject? TakeMarker(string name, bool active)
            {
                var marker = ObjectCache.instance.CreateObject(name, active);
                marker?.Get<Renderer>()?.Own.Set("_LocalIntensity", AgainstTheDark);
                return marker;
            }

            /// <summary>The cast puts the lights out again.</summary>
            protected static void Light(Soldier unit) => Level.SkillHighlight.Enable(unit, LevelBehaviour.Highlight.Type.Hitable);
        }

        /// <summary>Where a swing will land nobody knows.</summary>
        public sealed class HintWeaponBox(Skill owner) : ScopeHint(owner)
        {
            public override void HintScope(Soldier? targetPerson, Vector2 targetPos) { }
        }
    }
}
