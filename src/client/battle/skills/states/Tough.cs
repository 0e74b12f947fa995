/*
 * Raises the owner's attack or dodge as its life falls. DoEnable starts DeamonTough, which works
 * out the raise anew each frame and hands it to Raise; lastPercent remembers what the stats hold,
 * so that Raise can take exactly that off first. The raise comes off again when the time runs out,
 * or through StopRaising when the buff is disabled or given anew.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>The less life a unit has left, the harder it strikes or the better it dodges.</summary>
    public sealed class Tough(Soldier owner) : Buff(owner)
    {
        private Routine? toughDeamon;

        /// <summary>The raise that the unit's stats hold now.</summary>
        private float lastPercent;
        private Skill.ToughIncType incType;

        protected override void DoEnable(BuffRec rec)
        {
            base.DoEnable(rec);
            // Must come before incType changes, or a raise given to dodge would be taken off
            // attack.
            StopRaising();
            incType = rec.senderSkill?.toughIncType ?? Skill.ToughIncType.Atk;
            toughDeamon = Owner.StartRoutine(DeamonTough(rec.val, rec.senderSkill?.toughMaxPercent ?? 0, rec.sec));
        }

        protected override void DoDisable(BuffRec rec)
        {
            StopRaising();
            base.DoDisable(rec);
        }

        private void StopRaising()
        {
            if (toughDeamon == null)
                return;
            toughDeamon.Stop();
            toughDeamon = null;
            ClearEffect();
        }

        private IEnumerator DeamonTough(float incrRate, float maxAtkRatio, float sec)
        {
            lastPercent = 0;
            // A negative sec sets no time limit.
            for (float elapsed = 0; Alive(Owner) && IsEnabled && (sec < 0 || elapsed < sec); elapsed += Clock.Delta)
            {
                // Half the life gives 2 - 1 = 1, a quarter gives 4 - 1 = 3. With a rate of 0.1 and
                // a cap of 0.25 the raise is 0.1, then 0.25 instead of 0.3.
                float lost = (float)Owner.oriFightData.OriLife / Owner.fightData.life - 1;
                Raise(MathF.Min(incrRate * lost, maxAtkRatio));
                yield return null;
            }
            ClearEffect();
        }

        private void ClearEffect()
        {
            // The stats of a dead owner are left as they are; only the record is reset.
            if (Alive(Owner))
                Raise(0);
            lastPercent = 0;
        }

        private void Raise(float percent)
        {
            // Undone and done again in every frame, the stats would drift.
            if (percent == lastPercent)
                return;
            var stats = Owner.fightData;
            if (incType == Skill.ToughIncType.Dodge)
            {
                stats.UnIncDodge(lastPercent);
                stats.IncDodge(percent);
            }
            else
            {
                stats.UnIncAtk(lastPercent);
                stats.IncAtk(percent);
            }
            lastPercent = percent;
        }
    }
}
