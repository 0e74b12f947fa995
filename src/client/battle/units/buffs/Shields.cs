using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

/// <summary>Buffs that take part when a blow lands.</summary>
public sealed partial class Soldier
{
    /// <summary>Takes damage in the unit's place until its points are used up. It shows only when it is struck.</summary>
    public abstract class DamageShield : ValueBuff
    {
        private readonly int struckFx;

        protected DamageShield(Soldier owner, int struckFx)
            : base(owner, null, null)
        {
            this.struckFx = struckFx;
            onActive = onInactive = null;
        }

        /// <summary>Returns what gets through.</summary>
        public float TryShield(float dam)
        {
            if (!IsEnabled)
                return dam;
            float left = Val - dam;
            Val = left;
            owner.PlaySpecialOnce(struckFx);
            return MathF.Max(0, -left);
        }
    }

    public sealed class HpShield(Soldier owner) : DamageShield(owner, SpecialFX.sf_hpShieldHitted);

    public sealed class MagShield(Soldier owner) : DamageShield(owner, SpecialFX.sf_magShieldHitted);

    public sealed class PhyShield(Soldier owner) : DamageShield(owner, SpecialFX.sf_phyShieldHitted);

    /// <summary>Wards off so many stuns, pushes and the like.</summary>
    public sealed class CtrlShield : ValueBuff
    {
        public CtrlShield(Soldier owner)
            : base(owner, null, null) => onActive = onInactive = null;

        /// <summary>True when it has spent a charge.</summary>
        public bool TryShield()
        {
            if (!IsEnabled)
                return false;
            Val--;
            owner.PlaySpecialOnce(SpecialFX.sf_ctrlShieldHitted);
            return true;
        }

        // Never a worse one in the place of a better.
        protected override void DoEnable(BuffRec rec)
        {
            if (recs is [var old] && (old.val > rec.val || Utils.Equals(old.val, rec.val, 0.001f) && rec.leftSec < old.leftSec))
                return;
            base.DoEnable(rec);
        }
    }

    /// <summary>A share of the damage of its plain attacks comes back as life.</summary>
    public sealed class AtkBite(Soldier unit) : ValueBuff(unit, null, null)
    {
        public void TryBite(float dam)
        {
            if (IsEnabled && owner.IsAlive)
                owner.ShowGain(FightHUDInfoType.BiteHp, DoHeal(BuffIds.atkBite, Whole(Val * dam), owner));
        }
    }

    /// <summary>A share of every plain attack goes back to the attacker.</summary>
    public sealed class ReflectBuff(Soldier unit) : ValueBuff(unit, null, null)
    {
        public void TryReflect(Soldier enemy, float raw)
        {
            if (!IsEnabled)
                return;
            owner.PlaySpecialOnce(SpecialFX.sf_reflectHitted);
            enemy.DecHp(enemy.DamageAfterDefense(owner, Val * raw), HitDamType.Normal, owner);
        }
    }

    /// <summary>Once, a deadly hit leaves the unit with this share of its life.</summary>
    public sealed class AutoRevive(Soldier owner) : ValueBuff(owner, null, null);

    /// <summary>No damage, and no interruption.</summary>
    public sealed class Invincible(Soldier owner) : ReplaceBuff(owner);

    /// <summary>
    /// More or less damage taken. The value's ten thousands say of which kinds (1 blows, 2 magic), its thousands that it is less,
    /// and the rest by how many hundredths.
    /// </summary>
    public sealed class DamLamda(Soldier owner) : ReplaceBuff(owner)
    {
        public float GetDamLamda(DamType type)
        {
            if (recs is not [var rec] || type == DamType.True)
                return 1;
            int code = (int)rec.val;
            if ((code / 10000 & (type == DamType.Phy ? 1 : 2)) == 0)
                return 1;
            float factor = 1 + code % 1000 * 0.01f;
            return code % 10000 < 1000 ? factor : 1 / factor;
        }
    }

    /// <summary>Each record's value is a set of <see cref="Immunities"/>.</summary>
    public sealed class ImmuneBuff(Soldier owner) : Buff(owner)
    {
        /// <summary>Its rage stays as it is.</summary>
        public bool ImmuneRange => Covers(Immunities.Rage);

        public bool Immune(int buffId) => Covers(KindOf(buffId));

        public bool Immune(FightData attacker) => Covers(attacker.isPhyAtk ? Immunities.Blows : Immunities.Magic);

        public bool Immune(HitReactionType reaction) =>
            reaction switch
            {
                HitReactionType.Push or HitReactionType.CirclePush => Covers(Immunities.Push),
                HitReactionType.Bounce => Covers(Immunities.Bounce),
                HitReactionType.BreakHit => Covers(Immunities.BreakHit),
                _ => false,
            };

        private static Immunities KindOf(int buffId) =>
            buffId switch
            {
                BuffIds.decMoveSpeed => Immunities.DecMoveSpeed,
                BuffIds.decAtkSpeed => Immunities.DecAtkSpeed,
                BuffIds.frost => Immunities.Frost,
                BuffIds.poison => Immunities.Poison,
                BuffIds.fire => Immunities.Fire,
                BuffIds.bleed => Immunities.Bleed,
                BuffIds.taunt => Immunities.Taunt,
                BuffIds.pull => Immunities.Pull,
                BuffIds.flee => Immunities.Flee,
                BuffIds.freeze => Immunities.Freeze,
                BuffIds.stun => Immunities.Stun,
                BuffIds.silence => Immunities.Silence,
                BuffIds.calm => Immunities.Calm,
                BuffIds.enchant => Immunities.Enchant,
                BuffIds.push => Immunities.Push,
                BuffIds.bounce => Immunities.Bounce,
                BuffIds.breakHit => Immunities.BreakHit,
                BuffIds.heal or BuffIds.atkBite => Immunities.Healing,
                _ => Immunities.None,
            };

        private bool Covers(Immunities kind)
        {
            foreach (var rec in recs)
                if (((Immunities)(int)rec.val & kind) != 0)
                    return true;
            return false;
        }
    }
}
