/*
 * Decides when a skill may be cast. Events of the battle feed rage, hurt and the first-death
 * state; ReadyRate turns the one that fits the trigger type into a rate, and IsReady wants exactly
 * 1. SkillManager.Update asks IsReady and then calls ToRelease, which posts the order to the
 * owner. Asking can change state, so ReadyRate is not a plain getter. When the grade changes,
 * SetGrade moves this state to the skill of the same name.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Rage, and the other things that make a skill ready.</summary>
    public sealed partial class Skill
    {
        /// <summary>
        /// Moves one way only: a death on the own side makes it Pending, and the first answer makes
        /// it Spent.
        /// </summary>
        private enum FirstDeath
        {
            None,
            Pending,
            Spent,
        }

        private float rageVal;
        private float lastReleaseTime;
        /// <summary>
        /// Length of the present wait, drawn anew by DrawCooldown, so it can differ from
        /// triggerVal.
        /// </summary>
        private float cooldownSec;

        /// <summary>Damage taken since the skill was last ready.</summary>
        private float hurt;

        /// <summary>Grades that the damage has earned; the end of the cast spends them.</summary>
        private int gradeUp;

        /// <summary>A skill that comes once in a battle has reported that it is ready.</summary>
        private bool triggered;
        private FirstDeath firstDead;

        public float RageVal => rageVal;

        public float NowValue =>
            sData.triggerType switch
            {
                TRIGGER_QI => rageVal,
                TRIGGER_ROUND => owner.round,
                TRIGGER_TIME => FightClock.Game,
                _ => 0,
            };

        public bool canNotSkill => owner.IsStunned || !isNormalAttack && owner.IsSilenced;
        public bool IsRunning => Alive(owner) && runningCnt > 0;

        /// <summary>Asking may use up the readiness: see <see cref="ReadyRate"/>.</summary>
        public bool IsReady => !canNotSkill && !routining && ReadyRate() == 1 && IsDistReady();

        /// <summary>It would stop a rage skill that an enemy prepares now. Only the player's side is told so.</summary>
        public bool MayInterruptEnemyMainSkill => Level.CheatPrepare(owner.camp) && Preparers.Exists(IsStoppedFromHere);

        /// <summary>
        /// Needs both a group that breaks skills, found at setup, and a caster who is immune to
        /// none of what this skill brings.
        /// </summary>
        public bool CanStop(Soldier caster) => CanInterruptEnemy && !IsResistedBy(caster);

        /// <summary>
        /// Also carries rage into a new grade, where the threshold may be lower: 120 brought to a
        /// threshold of 100 becomes 100.
        /// </summary>
        public void InitQi(float initQi) => rageVal = MathF.Min(initQi, sData.triggerVal);

        public void AddQi(float qi)
        {
            // Full rage is left alone, even by a negative qi. Below that the sum is clamped: 95
            // and 10 give 100 at a threshold of 100.
            if (rageVal < sData.triggerVal)
                rageVal = Math.Clamp(rageVal + qi, 0, sData.triggerVal);
        }

        /// <summary>
        /// Scaled by the seconds per attack, so that slow and fast attackers gain alike over time:
        /// a factor of 10 at 1.5 s gives 15.
        /// </summary>
        public void AccQiByRound() => AddQi(owner.fightData.qiRoundFactor * owner.secPerAtk);

        /// <summary>
        /// Counts the percentage of full life lost: 200 of 1000 with a factor of 0.5 gives 10.
        /// </summary>
        public void AccQiByDmage(float dHp) => AddQi(owner.fightData.qiDamFactor * 100 * dHp / owner.oriFightData.OriLife);

        public void AccQiByEnemyDead() => AddQi(owner.fightData.qiKillFactor);

        public void AccHurt(float dhp) => hurt += dhp;

        public void LoseHeart() => rageVal = 0;

        /// <summary>From 0 to 1. What happens once (the beginning, a wound, a death) is reported once, whether or not a cast follows.</summary>
        public float ReadyRate()
        {
            // Must come before the switch, or a trigger that reports only once would be used up
            // while a cast still runs.
            if (runningCnt > 0)
                return 0;
            // TRIGGER_HP_LOW_THAN takes triggerVal as a percentage: at 30 with 1000 full life, 400
            // left gives 0.75 and 300 left gives 1. The team's trigger takes a share from 0 to 1
            // instead. Triggers that ride on attacks, on death or on a skill's end give 0, because
            // SkillManager starts those itself.
            float rate = sData.triggerType switch
            {
                TRIGGER_QI => rageVal / sData.triggerVal,
                TRIGGER_TIME => CooldownRate(),
                TRIGGER_BEGIN => Once(1),
                TRIGGER_HP_LOW_THAN => Once(sData.triggerVal * owner.oriFightData.life * 0.01f / owner.fightData.life),
                TRIGGER_ENTER_BATTLEFIELD => owner.peaceTime > sData.triggerVal && !owner.IsObj ? 1 : 0,
                TRIGGER_HURT => HurtRate(),
                TRIGGER_TEAM_FIRST_DEAD => FirstDeathRate(),
                TRIGGER_TEAM_HP_FIRST_LOWER_THAN => Once(sData.triggerVal / TeamLife()),
                _ => 0,
            };
            // Caps at an exact 1, which IsReady compares with ==. A NaN, as from 0 divided by 0,
            // fails the test and becomes 0.
            return rate > 0 ? MathF.Min(rate, 1) : 0;
        }

        public bool IsDistReady()
        {
            if (!sData.TargetEnemy || sData.effectDist <= 0)
                return true;
            foreach (var enemy in Enemies)
                if (IsInRange(enemy))
                    return true;
            return false;
        }

        public bool IsInRange(Soldier enemy)
        {
            if (sData.effectDist <= 0)
                return true;
            // The box is built once and reused, so it must be moved to the owner before each test.
            // The enemy counts as a circle, so his centre may lie outside.
            effectRange.SetPivot(owner.pos, Vector2.UnitY);
            return effectRange.IsCircleInterBox(enemy.pos, enemy.bodyRadius);
        }

        /// <summary>Orders a cast; whatever the unit is doing takes the order up.</summary>
        public void ToRelease()
        {
            if (!routining)
                owner.Post(doSkillId, []);
        }

        /// <summary>A rough guess at the damage a second, and at the seconds between two casts.</summary>
        public void ComputeDps(out float phyDps, out float magDps, out float dt)
        {
            // A skill without damage leaves zeros, which the caller can add as they are.
            phyDps = magDps = dt = 0;
            if (!HasDamage)
                return;
            // Rage and the rare triggers get fixed guesses. TRIGGER_POUND counts whole series: 3
            // series of 4 attacks at 1.5 s make 18 s.
            dt = sData.triggerType switch
            {
                TRIGGER_QI => 10,
                TRIGGER_ROUND => sData.triggerVal * owner.secPerAtk,
                TRIGGER_POUND => sData.triggerVal * owner.secPerAtk * owner.totalAtkCnt,
                TRIGGER_TIME => sData.triggerVal,
                _ => 60,
            };
            float dps = owner.oriFightData.atk * sData.damFactor / dt;
            if (HasPhyDam)
                phyDps = dps;
            else
                magDps = dps;
        }

        /// <summary>A skill that stands in several grades is one skill: what it has spent or waited for goes with it.</summary>
        internal void TakeOverTriggers(Skill before)
        {
            // Runs before Reactive. Rage is not copied here because SetGrade hands it over through
            // InitQi.
            lastReleaseTime = before.lastReleaseTime;
            hurt = before.hurt;
            triggered = before.triggered;
            firstDead = before.firstDead;
        }

        private List<Soldier> Preparers => Level.GetMainSkilling(LevelBehaviour.GetEnemyCamp(owner.camp));

        private bool IsStoppedFromHere(Soldier caster) => Alive(caster) && IsInRange(caster) && CanStop(caster);

        private float Once(float rate)
        {
            if (triggered)
                return 0;
            // Closes only at 1 or more: 0.75 is returned as progress and may be asked for again,
            // 1.2 is returned once and then gives 0.
            triggered = rate >= 1;
            return rate;
        }

        private float CooldownRate()
        {
            float rate = (FightClock.Game - lastReleaseTime) / cooldownSec;
            // The rate already worked out is still returned; the new length counts from the next
            // question on.
            if (rate > 1)
                DrawCooldown();
            return rate;
        }

        private void DrawCooldown()
        {
            cooldownSec = sData.triggerVal;
            // Spreads the wait evenly to both sides: with 10 and 2, a Randf of 0 gives 8 and one
            // of 0.5 gives 10.
            if (res.cooldownRandSec > 0)
                cooldownSec += (Level.Rand.Randf() * 2 - 1) * res.cooldownRandSec;
        }

        private float HurtRate()
        {
            // Whole steps only, so there is no partial progress. With 1000 life and a triggerVal
            // of 0.1, a hurt of 250 makes 2 steps; the odd 50 is dropped when hurt is cleared.
            float steps = MathF.Floor(hurt / owner.oriFightData.OriLife / sData.triggerVal);
            if (steps >= 1)
            {
                hurt = 0;
                gradeUp = (int)MathF.Min(steps, short.MaxValue);
            }
            return steps;
        }

        private float FirstDeathRate()
        {
            if (firstDead != FirstDeath.Pending)
                return 0;
            firstDead = FirstDeath.Spent;
            return 1;
        }

        private void OnTeamFirstDead(object? msg)
        {
            // The message carries the camp as a number. Accepting it only in None keeps a later
            // death from arming the skill again.
            if (Convert.ToInt32(msg) == (int)owner.camp && firstDead == FirstDeath.None)
                firstDead = FirstDeath.Pending;
        }

        /// <summary>The share of its life that the own side has left.</summary>
        private float TeamLife()
        {
            long life = 0,
                full = 0;
            foreach (var friend in Friends)
            {
                // The dead leave both sums: of two units with 1000 each, one dead and one at 500,
                // the share is 0.5 and not 0.25.
                if (friend.IsDoor || !Alive(friend))
                    continue;
                life += friend.fightData.life;
                full += friend.oriFightData.OriLife;
            }
            // The cast keeps this from being a whole-number division, which would give 0 for any
            // loss.
            return (float)life / full;
        }

        /// <summary>
        /// Immunity to the hit type or to a single one of the debuffs is enough to resist the whole
        /// skill.
        /// </summary>
        private bool IsResistedBy(Soldier enemy)
        {
            var immunity = enemy.buff.Immunity;
            if (immunity.Immune(specParams.HitType))
                return true;
            for (int ith = 0; ith < sData.debuffs.Count; ith += DebuffSize)
                if (immunity.Immune(Debuff(ith).Id))
                    return true;
            return false;
        }

        private IEnumerator TryIncQiBegin()
        {
            if (sData.incQiStartSec > 0)
                yield return Engine.Wait.Seconds(sData.incQiStartSec);
            // The first gain comes right after the initial wait, then one each second, until the
            // count is reached or the owner dies.
            for (int i = 0; i < sData.incQiTotalCnt && Alive(owner); i++)
            {
                AddQi(sData.incQiValEverySec);
                yield return Engine.Wait.Seconds(1);
            }
        }
    }
}
