/*
 * Marks the units that a prepared skill will reach, by lighting them and hanging an arrow over
 * them. The subclasses only choose the units in HintScope and pass them to Mark, which keeps the
 * arrows it hands out in bodyAims. StopHint gives those arrows back, and the inherited Recycle
 * goes through it too. HintScope adds to the list without clearing it, so StopHint belongs between
 * two hints.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;

namespace Banners.Client;

public sealed partial class Soldier
{
    public sealed partial class Skill
    {
        /// <summary>Puts an arrow over the heads of units.</summary>
        public abstract class HintOnUnits(Skill owner) : ScopeHint(owner)
        {
            private readonly List<SceneObject> bodyAims = new(8);

            // None stays on a unit: it would light up again when that unit comes back from its pool.
            public override void StopHint()
            {
                foreach (var aim in bodyAims)
                    ObjectCache.instance.Recycle(aim);
                // Emptied so that a second call, as by Recycle after StopHint, doesn't give the
                // same arrow back twice.
                bodyAims.Clear();
            }

            protected void Mark(Soldier unit)
            {
                Light(unit);
                // A unit without a top is still lit but gets no arrow.
                if (unit.top == null || TakeMarker("sh_aim", true) is not { } aim)
                    return;
                Utils.MakeDirectRelation(aim, unit.top);
                bodyAims.Add(aim);
            }
        }

        public sealed class HintOne(Skill owner) : HintOnUnits(owner)
        {
            public override void HintScope(Soldier? targetPerson, Vector2 targetPos)
            {
                if (targetPerson != null)
                    Mark(targetPerson);
            }
        }

        public sealed class HintAllEnemy(Skill owner) : HintOnUnits(owner)
        {
            public override void HintScope(Soldier? targetPerson, Vector2 targetPos) => owner.Enemies.ForEach(Mark);
        }

        public sealed class HintEnbuff(Skill owner) : HintOnUnits(owner)
        {
            public override void HintScope(Soldier? targetPerson, Vector2 targetPos) =>
                owner.ForeachEnbuffTarget(CollectEnbuffFriend, considerRound: false);

            private void CollectEnbuffFriend(Soldier sender, Skill senderSKill, int ith, Soldier target) => Mark(target);
        }
    }
}
