using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Buffs that change a unit's shape, clear other buffs, or take life in their own way.</summary>
public sealed partial class Soldier
{
    /// <summary>Nobody can aim at the unit, and it walks through all.</summary>
    public sealed class HideBuff : Buff
    {
        public HideBuff(Soldier owner)
            : base(owner)
        {
            onActive = _ => Hide(true);
            onInactive = _ => Hide(false);
        }

        private void Hide(bool hidden)
        {
            owner.SwitchShader(hidden ? ShaderType.Hiding : ShaderType.Normal);
            owner.cc.Enabled = !hidden;
        }
    }

    /// <summary>A shining giant with a longer reach. A second one is dropped while the first lasts.</summary>
    public sealed class ScaleBuff(Soldier unit) : Buff(unit)
    {
        public const float SCALE = 1.3f;

        private float oriHeight,
            oriBodyRadius,
            oriAtkRange;

        protected override void DoEnable(BuffRec rec)
        {
            if (IsEnabled)
                return;
            base.DoEnable(rec);
            oriHeight = owner.Height;
            oriBodyRadius = owner.bodyRadius;
            oriAtkRange = owner.atkRange;
            Grow(rec.val > 0 ? rec.val : SCALE, ShaderType.Shine);
        }

        protected override void DoDisable(BuffRec rec)
        {
            Grow(1, ShaderType.Normal);
            base.DoDisable(rec);
        }

        private void Grow(float factor, ShaderType look)
        {
            owner.Object.LocalScale = owner.localScale * factor;
            owner.Resize(oriHeight * factor, oriBodyRadius * factor, oriAtkRange * factor);
            owner.SwitchShader(look);
        }
    }

    /// <summary>Ends all that harms the unit.</summary>
    public sealed class PurifyBuff(Soldier unit) : Buff(unit)
    {
        protected override void DoEnable(BuffRec rec)
        {
            owner.PlayOnSelf(SpecialFX.sf_name[SpecialFX.sf_purifing]);
            owner.buff.ClearDebuffs();
        }
    }

    /// <summary>Ends what strengthens the unit.</summary>
    public sealed class DispelBuff(Soldier unit) : Buff(unit)
    {
        protected override void DoEnable(BuffRec rec) => owner.buff.ClearEnbuffsExceptHalo();
    }

    /// <summary>A chain through which the sender drinks a share of the unit's life every second.</summary>
    public sealed class MagBite(Soldier unit) : Buff(unit)
    {
        public void BeBited()
        {
            for (int i = recs.Count - 1; i >= 0; i--)
            {
                if (!owner.IsAlive || !Level.IsGaming)
                    return;
                var sender = recs[i].sender;
                float amount = recs[i].val * owner.Hp;
                if (!sender.IsAlive || amount <= 0)
                    continue;
                sender.fightData.life = Math.Min(sender.Hp + Whole(amount), Math.Max(sender.Hp, sender.StartLife));
                sender.ShowGain(FightHUDInfoType.BiteHp, Whole(amount));
                owner.DecHp(amount, HitDamType.Normal, sender);
            }
        }

        protected override void DoEnable(BuffRec rec)
        {
            if (!Alive(rec.sender))
                return;
            base.DoEnable(rec);
            rec.dVal = 1;
            if (SpecialFX.sf_name[SpecialFX.sf_magbite_chain] is not "" and var chain)
                FXConnector.Connect(
                    chain,
                    owner,
                    rec.sender,
                    owner.midHeight,
                    () => rec.dVal <= 0 || !owner.IsAlive || !rec.sender.IsAlive
                );
            RunDeamon(BeBited, 1);
        }

        protected override void DoDisable(BuffRec rec)
        {
            rec.dVal = 0;
            base.DoDisable(rec);
        }
    }

    /// <summary>More damage against some: the value's low 16 bits say against whom, and the rest how many times as much.</summary>
    public sealed class DamAmple : Buff
    {
        public DamAmple(Soldier owner)
            : base(owner) => onActive = onInactive = null;

        /// <summary>1 against everybody else.</summary>
        public float AmpleFactor(Soldier target)
        {
            float sum = 0;
            foreach (var rec in recs)
                if (Skill.IsMadeFor((int)rec.val & 0xffff, target))
                    sum += (int)rec.val >> 16;
            return sum > 0 ? sum : 1;
        }
    }

    /// <summary>
    /// A chance to kill outright anybody with at most twice the sender's life. In thousandths, the value's ten thousands are that
    /// chance, and the rest is what each hundredth of lost life adds to it.
    /// </summary>
    public sealed class Die(Soldier unit) : ReplaceBuff(unit)
    {
        protected override void DoEnable(BuffRec rec)
        {
            base.DoEnable(rec);
            if (!Level.IsGaming || !Alive(rec.sender) || owner.Hp > 2 * rec.sender.oriFightData.totalLife)
                return;
            int code = (int)rec.val;
            float lostPercent = (1 - (float)owner.Hp / owner.oriFightData.totalLife) * 100;
            if (Level.IsHappened((code / 10000 + lostPercent * (code % 10000)) * 0.001f))
                owner.fightData.life = 0;
        }
    }
}
