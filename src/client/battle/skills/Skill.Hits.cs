/*
 * Finds whom a cast strikes and works out what one hit does. DirectHit turns the scope into an
 * action and leaves its timing to DelayAction; when due, that action calls HitBySkill on one
 * target, on every enemy, or on those inside directBox. SkillHit handles a single victim in a
 * fixed order: debuffs, damage, shake and effects, then death or a stagger. The later steps read
 * the life and buffs that the earlier ones have changed, so the order matters.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Finding the victims of a cast, and what a hit does to each.</summary>
    public sealed partial class Skill
    {
        /// <summary>
        /// Compared as whole values, so exactly one kind applies at a time. AgainstWounded is
        /// handled in GetSkillDamFactor, because it needs a threshold besides the target.
        /// </summary>
        private const int AgainstDoors = 1,
            AgainstBurning = 2,
            AgainstPoisoned = 4,
            AgainstBleeding = 8,
            AgainstWounded = 16;

        private readonly RangeBox2D? directBox;
        /// <summary>
        /// Filled anew by each TestEnemiesInParamBox and read right after it; nothing in it
        /// outlasts the next test.
        /// </summary>
        private readonly List<Soldier> enemyInDirectBox = [];

        public float Dam => owner.fightData.atk * sData.damFactor;

        /// <summary>More than 1 against those whom the skill is made for.</summary>
        public float GetSkillDamFactor(Soldier target)
        {
            // With a DamAmpParam1 of 0.3, a target with 250 of 1000 life stands at 0.25 and takes
            // DamAmpFactor; at 400 he takes the plain 1.
            bool applies =
                specParams.DamAmpMask == AgainstWounded
                    ? (float)target.fightData.life / target.oriFightData.OriLife < specParams.DamAmpParam1
                    : IsMadeFor(specParams.DamAmpMask, target);
            return applies ? specParams.DamAmpFactor : 1;
        }

        /// <summary>The target is a gate, or already suffers from what the number names.</summary>
        internal static bool IsMadeFor(int kind, Soldier target) =>
            kind switch
            {
                AgainstDoors => target.IsDoor,
                AgainstBurning => target.buff.IsEnabled(BuffIds.fire),
                AgainstPoisoned => target.buff.IsEnabled(BuffIds.poison),
                AgainstBleeding => target.buff.IsEnabled(BuffIds.bleed),
                _ => false,
            };

        public void SkillHit(Soldier target)
        {
            // Debuffs are laid before the damage, so the damage, the shields and the stun check
            // below already see them.
            for (int ith = 0; ith < sData.debuffs.Count; ith += DebuffSize)
                if (IsOfThisStage(Debuff(ith)))
                    Lay(Debuff(ith), target);
            float dHp = HasDamage ? Wound(target) : 0;
            if (res.hitShakeTime > 0)
                BattleCamera.instance.Shake(res.hitShakeStrength, res.hitShakeTime);
            PlayHitFxOn(target);
            // Read after Wound has taken its share, so a deadly hit goes to Fell and never to a
            // stagger.
            if (target.fightData.life <= 0)
                Fell(target);
            else if (target.CanBeInterrupted)
                Stagger(target, dHp);
        }

        /// <summary>A plain flinch, unless a shield takes the hit.</summary>
        public void PlaySkillNormalHitAni(Soldier target)
        {
            // Only a target still in Stopped may flinch. The state moves on to Normal before the
            // clip starts, so a second call in the same hit returns here.
            if (target.hitBySkillState != HitBySkillState.Stopped || !target.CanBeInterrupted)
                return;
            target.hitBySkillState = HitBySkillState.Normal;
            if (target.IsStunned)
                target.HitBySkillEnded();
            else if (!target.buff.IsEnabled(BuffIds.hpShield) && !(HasMagDam && target.buff.IsEnabled(BuffIds.magShield)))
                target.PlayHurtAniAndDub(Ani_Soldier.hurt, target.HitBySkillEnded);
        }

        private float Wound(Soldier target)
        {
            var kind = target.SkillDamageBy(owner, this, out float dHp);
            // A miss brings the target no qi, yet it still goes to DecHp with its kind.
            if (kind != HitDamType.Miss)
                target.skills.AccQiByDamage(dHp);
            target.DecHp(dHp, kind, owner);
            return dHp;
        }

        private void Stagger(Soldier target, float dHp)
        {
            // A hit without damage shows at most the stun that its debuffs have just laid on.
            if (dHp <= 0)
            {
                if (target.buff.IsEnabled(BuffIds.stun))
                    target.Play(Ani_Soldier.stun, false, true);
            }
            else if (Reacts(target))
                React(target);
            else
                target.HitBySkillEnded();
        }

        /// <summary>
        /// The order counts: chance is drawn only when type and state allow a reaction, and the
        /// control shield is tried only after the draw succeeds.
        /// </summary>
        private bool Reacts(Soldier target) =>
            specParams.HitType != HitReactionType.Normal
            && target.hitBySkillState is HitBySkillState.Stopped or HitBySkillState.Normal
            && Level.IsHappened(specParams.HitReactionP)
            && !target.buff.ControlShield.TryShield()
            && !target.buff.Immunity.Immune(specParams.HitType);

        private void React(Soldier target)
        {
            var hitType = specParams.HitType;
            target.hitBySkillState = hitType switch
            {
                HitReactionType.Push or HitReactionType.CirclePush => HitBySkillState.Push,
                HitReactionType.Bounce => HitBySkillState.Bounce,
                _ => HitBySkillState.BreakHit,
            };
            // A gate stays in its wall.
            if (target.hitBySkillState == HitBySkillState.Push && !target.isForcing && !target.IsDoor)
            {
                // Push drives everyone along the caster's heading, CirclePush away from him.
                var way = hitType == HitReactionType.Push ? owner.SmoothedHead : Outwards(target);
                target.StartRoutine(target.DoPushback(way, specParams.PushDist, specParams.PushSec, true));
            }
            target.PlayHurtAniAndDub(
                hitType == HitReactionType.Bounce ? Ani_Soldier.bounce : Ani_Soldier.hurt,
                target.HitBySkillEnded
            );
        }

        private void Fell(Soldier target)
        {
            // These are the arguments of the Dead routine. An empty array still starts it, as for
            // Normal; null, for an unlisted type, does not.
            object?[]? fall = res.dieType switch
            {
                DieType.Normal => [],
                DieType.Push => [res.dieType, owner.SmoothedHead, res.pushDieDist, res.pushDieTime],
                DieType.CirclePush => [res.dieType, Outwards(target), res.pushDieDist, res.pushDieTime],
                DieType.BlowAway => [res.dieType, owner.SmoothedHead],
                DieType.CircleBlowAway => [res.dieType, Outwards(target)],
                _ => null,
            };
            // The last blow ends the battle, and that may have taken the victim's routines already.
            if (fall != null && target.started)
                target.Run(RoutineId_Soldier.Dead, fall);
        }

        /// <summary>
        /// With the caster at (0, 0) and the target at (3, 4) this gives (0.6, 0.8): the distance
        /// drops out, only the direction stays.
        /// </summary>
        private Vector2 Outwards(Soldier target) => (target.pos - owner.pos).Normalized();

        /// <summary>Makes the hit of a skill that has no collider due.</summary>
        private void DirectHit(int scopeType, Soldier? target, float delayTime, bool runAfterSkillOver)
        {
            // An unlisted scope leaves null, so nothing is scheduled and the cast has nothing to
            // wait for. A single hit without a target is still scheduled, but strikes nobody.
            Action? hit = scopeType switch
            {
                SCOPE_SINGLE or SCOPE_FLY_SINGLE_TRACE => () => target?.HitBySkill(this),
                SCOPE_ALL => DoHitAll,
                SCOPE_PARAM_BOX_LOCAL or SCOPE_PARAM_BOX_WORLD => DoHitByParamBox,
                _ => null,
            };
            if (hit != null)
                DelayAction(delayTime, hit, runAfterSkillOver, independent: false);
        }

        private void DoHitAll()
        {
            // A copy is walked, so a hit that changes Enemies cannot upset the loop.
            foreach (var enemy in Enemies.ToArray())
                enemy.HitBySkill(this);
        }

        private void DoHitByParamBox()
        {
            // The box is placed when the hit falls due, not when it was scheduled: around the
            // aimed point, or around wherever the caster stands by then.
            if (sData.scopeType == SCOPE_PARAM_BOX_WORLD)
                TestEnemiesInParamBox(targetPos, owner.ForwardDir);
            else
                TestEnemiesInParamBox(owner.pos, Utils.ToVec2(owner.Object.Forward));
            // Walked from the end, so an entry removed during its own hit does not make the loop
            // skip another.
            for (int i = enemyInDirectBox.Count - 1; i >= 0; i--)
                enemyInDirectBox[i].HitBySkill(this);
        }

        private void TestEnemiesInParamBox(Vector2 pivot, Vector2 forward)
        {
            enemyInDirectBox.Clear();
            if (directBox == null)
                return;
            directBox.SetPivot(pivot, forward);
            // A body counts as a circle: its edge reaching into the box is enough, even with the
            // centre outside.
            foreach (var enemy in Enemies)
                if (directBox.IsCircleInterBox(enemy.pos, enemy.bodyRadius))
                    enemyInDirectBox.Add(enemy);
        }
    }
}
