/*
 * Starts the particle effects and sounds of a cast, with their names and delays taken from res.
 * Release plays a set at the caster, an aimed cast one at its point, and a hit or a gift one on
 * the soldier it reaches. Most effects go through PlayOn, PlayOnceOn and PlayAt, which pass over
 * an empty name, and the first two a missing parent as well, so callers hand on whatever they
 * have. Effects at the caster mostly carry SkillHalted as their halt condition, while those on a
 * target carry none.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>What is seen and heard of a cast: at the caster, where he aims, and on those whom it reaches.</summary>
    public sealed partial class Skill
    {
        private const float DoorFlashSec = 0.5f,
            ReleaseVolume = 0.8f,
            ImpactVolume = 0.85f;

        /// <summary>
        /// The castNumber whose first blow has been played. Comparing numbers needs no reset when
        /// the next cast begins.
        /// </summary>
        private int castThatLanded;

        /// <summary>
        /// Asked for gifts and for fallen targets only; PlayHitFxOn plays without it.
        /// </summary>
        private static bool ShowsHits => QualityManager.HitFx || Level.GameMode == LevelBehaviour.Mode.PVE_SHOWSKILL;

        public override void PlaySkillBoxEnableSound() =>
            owner.PlaySound(owner.actChannel, res.targetSoundFullName, res.targetSoundDelaySec, 1, false);

        private bool SkillHalted() => beInterrupted || !Alive(owner);

        private void PlayShootFx()
        {
            Func<bool> halted = SkillHalted;
            // Only these four clips look up an attack effect, so ToAtkId is not asked about any
            // other.
            if (aniId is Ani_Soldier.atk1 or Ani_Soldier.atk2 or Ani_Soldier.atk3 or Ani_Soldier.atk4)
                PlayOn(owner.Object, res.shootAtkFxFullName[ToAtkId(aniId)], halted);
            // A skill triggered at the beginning gets no halt condition for its halo, so neither a
            // break nor the caster's death ends it from here.
            PlayOn(owner.Object, res.shootHaloFxFullName, sData.triggerType == TRIGGER_BEGIN ? null : halted);
            // Played in the world and not under the caster, so it has to be turned his way by the
            // start callback.
            if (res.shootFxFullName != "")
                FXManager.instance.PlayWorld(res.shootFxFullName, owner.Object.Position, RotateShootFx, halted, null);
            PlayOn(owner.leftWeaponPivot, res.shootLeftHandFxFullName, halted);
            PlayOn(owner.rightWeaponPivot, res.shootRightHandFxFullName, halted);
            PlayOn(owner.chest, res.shootChestFxFullName, halted);
            owner.PlaySound(owner.actChannel, res.shootSoundFullName, res.shootSoundDelaySec, ReleaseVolume, false);
        }

        private void RotateShootFx(SceneObject fx, List<Particles> _) => fx.Rotation = owner.Object.Rotation;

        private void PlayTargetFx(Vector2 point)
        {
            PlayAt(Utils.ToVec3(point), res.targetFxFullName);
            owner.PlaySound(owner.actChannel, res.targetSoundFullName, 0, 1, true);
        }

        private void PlayHitFxOn(Soldier target)
        {
            PlayOn(target.Object, res.hitFxFullName, null);
            PlayOn(target.top, res.hitHeadFxFullName, null);
            PlayOn(target.chest, res.hitChestFxFullName, null);
            PlayAt(Utils.ToVec3(target.pos), res.hitFxWorldFullName);
            PlayImpact(target);
            if (!target.IsDoor)
                return;
            target.PlayHitHighlightFX(DoorFlashSec);
            PlayOn(target.Object, DoorHitFx, null);
        }

        /// <summary>Rage lands harder than it was shouted; all further blows of the cast are as usual.</summary>
        private void PlayImpact(Soldier target)
        {
            // If cast 7 strikes three men, the first finds an older number here and gets
            // ImpactVolume; the other two find 7 and get BlowVolume.
            bool first = IsMain && castThatLanded != castNumber;
            if (first)
                castThatLanded = castNumber;
            target.PlayBlow(
                target.hitChannel,
                new(Audible(res.hitSoundFullName), res.hitSoundDelaySec),
                first ? ImpactVolume : BlowVolume
            );
        }

        /// <summary>Where a target stood that has fallen before the shot came.</summary>
        private void PlayHitFxOnTargetPos(Vector3 rootPos, float chestHeight, float headHeight, bool isBoss)
        {
            // A boss gets his effects even where hits are otherwise not shown.
            if (!ShowsHits && !isBoss)
                return;
            // No soldier is passed here, so head and chest are rebuilt from heights above the
            // root: with a headHeight of 1.8 the head effect plays 1.8 above rootPos.
            PlayAt(rootPos, res.hitFxFullName);
            PlayAt(rootPos + Vector3.UnitY * headHeight, res.hitHeadFxFullName);
            PlayAt(rootPos + Vector3.UnitY * chestHeight, res.hitChestFxFullName);
            PlayAt(rootPos, res.hitFxWorldFullName);
        }

        private void PlayBuffHitFxOn(Soldier target)
        {
            if (!ShowsHits)
                return;
            PlayOnceOn(target.Object, res.buffHitFxFullName);
            PlayOnceOn(target.top, res.buffHitHeadFxFullName);
            PlayOnceOn(target.chest, res.buffHitChestFxFullName);
        }

        private static void PlayOn(SceneObject? parent, string fx, Func<bool>? halt)
        {
            if (fx != "" && parent != null)
                FXManager.instance.PlayLocal(fx, parent, halt, null);
        }

        private static void PlayOnceOn(SceneObject? parent, string fx)
        {
            if (fx != "" && parent != null)
                FXManager.instance.PlayLocalNoPreempt(fx, parent, null, null);
        }

        private static void PlayAt(Vector3 place, string fx)
        {
            if (fx != "")
                FXManager.instance.PlayWorld(fx, place, null, null);
        }
    }
}
