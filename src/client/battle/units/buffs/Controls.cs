using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Buffs that take a unit's will away.</summary>
public sealed partial class Soldier
{
    /// <summary>Stun and silence. The value is the chance that it takes hold.</summary>
    public class ControlBuff(Soldier unit) : ReplaceBuff(unit)
    {
        protected override void DoEnable(BuffRec rec)
        {
            if (owner.CanBeInterrupted && Level.Rand.Randf() <= rec.val && !owner.buff.ControlShield.TryShield())
                base.DoEnable(rec);
        }
    }

    public sealed class Freeze : ControlBuff
    {
        public Freeze(Soldier owner)
            : base(owner)
        {
            onActive = _ =>
            {
                owner.FreezeOne();
                owner.PauseAni();
            };
            onInactive = _ =>
            {
                owner.UnFreezeOne();
                owner.ResumeAni();
            };
        }
    }

    /// <summary>Men stand spellbound; women don't.</summary>
    public sealed class Enchant : ControlBuff
    {
        public Enchant(Soldier owner)
            : base(owner)
        {
            onActive = id =>
            {
                if (owner.isGirl)
                    return;
                owner.PauseAni();
                DefaultActive(id);
            };
            onInactive = id =>
            {
                if (owner.isGirl)
                    return;
                owner.ResumeAni();
                DefaultInactive(id);
            };
        }

        public bool BeEnchanted => IsEnabled && !owner.isGirl;
    }

    /// <summary>The unit fights for the other side. Taking hold of it is not yet winning it over: the value decides twice.</summary>
    public sealed class ChangeCamp : ControlBuff
    {
        private readonly CampType oriCamp;
        private readonly CampType otherCamp;

        public ChangeCamp(Soldier owner)
            : base(owner)
        {
            oriCamp = owner.camp;
            otherCamp = LevelBehaviour.GetEnemyCamp(oriCamp);
            onActive = _ =>
            {
                if (Alive(owner) && Level.Rand.Randf() < recs[0].val)
                    DoChangeCamp(oriCamp, otherCamp);
            };
            onInactive = _ => DoChangeCamp(owner.camp, oriCamp);
        }

        public void DoChangeCamp(CampType from, CampType to)
        {
            if (from == to)
                return;
            Level.RemoveMainSkilling(owner);
            owner.camp = to;
            owner.Object.Layer = LayerManager.GetBodyLayer((int)to);
            owner.hitListener?.Object.Layer = LayerManager.GetSBodyLayer((int)to);
            owner.leftWeapon?.Object.Layer = LayerManager.GetWeaponLayer((int)to);
            owner.rightWeapon?.Object.Layer = LayerManager.GetWeaponLayer((int)to);
            // Whoever has left the field joins nobody.
            if (Level.GetUs(from).Remove(owner))
                Level.GetUs(to).Add(owner);
        }
    }

    /// <summary>Moves its owner in every frame. A gate stays in its wall.</summary>
    public abstract class ForcedMove(Soldier unit) : ReplaceBuff(unit)
    {
        protected sealed override void DoEnable(BuffRec rec)
        {
            if (owner.IsDoor || !owner.CanBeInterrupted || owner.buff.ControlShield.TryShield())
                return;
            base.DoEnable(rec);
            Begin(rec);
        }

        protected abstract void Begin(BuffRec rec);
    }

    /// <summary>Drags the unit towards where the skill was aimed, by the value at most.</summary>
    public sealed class PullBuff(Soldier unit) : ForcedMove(unit)
    {
        private float pullSec,
            start;
        private Vector2 startPos,
            dir;

        public void Pulling()
        {
            if (pullSec <= 0)
                return;
            float part = Math.Clamp((FightClock.Game - start) / pullSec, 0, 1);
            owner.cc.Move(owner.OnRoad(startPos + dir * part) - owner.pos);
            owner.pos = owner.Ground;
        }

        protected override void Begin(BuffRec rec)
        {
            pullSec = rec.sec;
            start = FightClock.Game;
            startPos = owner.pos;
            var point = rec.senderSkill?.TargetPos is { X: < float.MaxValue } aimed ? aimed : rec.sender.pos;
            dir = owner.DirectionTo(point) * MathF.Min(Vector2.Distance(point, startPos), rec.val);
            RunDeamon(Pulling, 0);
        }
    }

    /// <summary>The unit runs back the way it came.</summary>
    public sealed class FleeBuff(Soldier unit) : ForcedMove(unit)
    {
        public void Fleeing()
        {
            if (owner.hitBySkillState != HitBySkillState.Stopped || owner.buff.IsEnabled(SkillData.BuffIds.freeze))
                return;
            owner.steer.GoAlong(-owner.ForwardDir);
            owner.Step();
            var onRoad = owner.OnRoad(owner.pos);
            if (onRoad != owner.pos)
                owner.StandAt(onRoad);
        }

        protected override void Begin(BuffRec rec) => RunDeamon(Fleeing, 0);
    }

    /// <summary>Slows steps and attacks; records add up.</summary>
    public sealed class FrostBuff : Buff
    {
        public FrostBuff(Soldier owner)
            : base(owner)
        {
            onEnable = rec => Pace(1 / (1 + rec.val));
            onDisable = rec => Pace(1 + rec.val);
            onActive = _ => owner.FreezeOne();
            onInactive = _ => owner.UnFreezeOne();
        }

        // The attack speed is held within its limits only where it is read: cut here, deep frost would leave the unit faster than before.
        private void Pace(float factor)
        {
            owner.ChangeSpeed(owner.speed * factor);
            owner._atkSpeedFactor *= factor;
        }
    }
}
