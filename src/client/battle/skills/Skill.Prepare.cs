/*
 * Runs the wind-up of a main skill as a routine: BeginPreparation sets the scene, Prepare counts
 * the time frame by frame, and EndPreparation takes it all back, whether the time ran out or the
 * cast was broken. While isPreparing is true, the effects and clips started here keep going; they
 * end by asking for it. A skill that may stop an enemy's also slows the world, and Level.LastSlow
 * names the caster whose slow motion is in force. Whatever must look normal meanwhile is sped up
 * by the inverse of the slow scale.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.Animations;
using Banners.Engine;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>The wind-up of a rage skill, in which the field darkens and the caster can still be stopped.</summary>
    public sealed partial class Skill
    {
        private const float Swell = 1.2f;
        /// <summary>
        /// The share of the wind-up spent growing; the rest shrinks back to normal size.
        /// </summary>
        private const float SwellShare = 0.8f;
        private const float CloseupReturnSec = 0.8f;

        private bool isPreparing;

        /// <summary>This preparation slows the world, because the skill can stop an enemy's.</summary>
        private bool toSlow;

        private IEnumerable Prepare(Soldier? target)
        {
            BeginPreparation(target);
            float duringTime = 0;
            float last = FightClock.Real;
            while (true)
            {
                beInterrupted |= Alive(owner) && canNotSkill;
                if (IsBroken)
                    break;
                // Whoever has slowed the world prepares at full speed; all others crawl with it.
                bool slowed = Level.LastSlow != null && Level.LastSlow != owner;
                // Time is measured on the real clock and scaled by hand. At a scale of 0.25 a real
                // 0.04 s counts as 0.01 s for a caster slowed by another, and in full for the one
                // who slowed the world.
                duringTime += (FightClock.Real - last) * (slowed ? Clock.Scale : 1);
                // Checked before the pulse, so a prepareSec of zero ends here and is never divided
                // by.
                if (duringTime >= sData.prepareSec)
                    break;
                last = FightClock.Real;
                // With a prepareSec of 2 he grows until 1.6 s, reaching 1.2 times his size, and at
                // 1.8 s is back to 1.1.
                if (!IsRed())
                    owner.Object.LocalScale = owner.localScale * Pulse(duringTime / sData.prepareSec);
                yield return null;
            }
            if (isPreparing)
                EndPreparation();
        }

        /// <summary>An enemy swells as a warning, and is himself again when he strikes.</summary>
        private static float Pulse(float t) =>
            t < SwellShare
                ? MyTween.EaseOutCubic(1, Swell, t / SwellShare)
                : MyTween.Linear(Swell, 1, (t - SwellShare) / (1 - SwellShare));

        private void BeginPreparation(Soldier? target)
        {
            Level.AddMainSkilling(owner);
            // Kept for the whole wind-up, so that EndPreparation undoes exactly what was begun
            // here.
            toSlow = MayInterruptEnemyMainSkill;
            if (toSlow)
                StopPreparers();
            // Must be set before effects and clips start, since their conditions read it and would
            // end them at once.
            isPreparing = true;
            prepareHint?.HintScope(target, targetPos);
            Level.SkillHighlight.Enable(owner, LevelBehaviour.Highlight.Type.Release);
            if (toSlow)
                BeginSlowMotion();
            else
            {
                PlayPrepareFx(1, isSlow: false);
                PlayPrepareClip(null, _ => isPreparing);
            }
            owner.RenderLastQueue();
        }

        /// <summary>The player was offered to stop them: neither dice nor men in the way take that back.</summary>
        private void StopPreparers()
        {
            // Only the flag is set; winding down is left to each caster's own routine.
            foreach (var caster in Preparers.FindAll(IsStoppedFromHere))
                caster.skills.MainSkill!.beInterrupted = true;
            Level.NoteStop();
        }

        private void BeginSlowMotion()
        {
            Level.LastSlow = owner;
            // Must be read before SlowOne, after which a slow clock no longer tells whether it was
            // slow already.
            bool wasSlow = Clock.Scale < 1;
            Level.SkillSlow.SlowOne();
            BattleCamera.instance.StartCloseup(owner, sData.prepareSec);
            float slowScale = Level.SkillSlow.Scale;
            PlayPrepareFx(slowScale, wasSlow);
            // At a slow scale of 0.25 the clip runs at 4, and 4 times 0.25 is normal speed to the
            // eye.
            PlayPrepareClip(clip => clip.Speed = 1 / slowScale, FollowFastClip);
        }

        private bool FollowFastClip(ClipState clip)
        {
            // Speed goes back to 1 in the same call that reports the end, so the clip does not
            // stay fast.
            if (!isPreparing)
                clip.Speed = 1;
            return isPreparing;
        }

        private void PlayPrepareClip(Action<ClipState>? afterStart, Predicate<ClipState> onUpdate)
        {
            if (owner.HasClip(prepareAniId))
                owner.PlayAnimationOnce(prepareAniId, afterStart, onUpdate, null, false, 1);
        }

        private void EndPreparation()
        {
            owner.RenderNormalQueue();
            owner.Object.LocalScale = owner.localScale;
            isPreparing = false;
            Level.RemoveMainSkilling(owner);
            prepareHint?.StopHint();
            // If another caster has slowed the world since, the slow motion and the close-up are
            // his to end, and only this one's highlight is taken off below.
            if (toSlow && Level.LastSlow == owner)
            {
                Level.LastSlow = null;
                Level.SkillSlow.Clear();
                Level.SkillHighlight.Clear();
                BattleCamera.instance.StopCloseup(owner, CloseupReturnSec);
            }
            Level.SkillHighlight.DisableOne();
        }

        private bool IsNotPreparing() => !isPreparing || !IsRunning;

        private void PlayPrepareFx(float slowScale, bool isSlow)
        {
            // Three cases: no slow motion, effects at normal speed; a world already slow, sped-up
            // effects at once; a world only now slowing, the same after a wait.
            if (slowScale == 1)
                ForeachPrepareFx((name, parent) => PlayOn(parent, name, SkillHalted));
            else if (isSlow)
                PlaySlowPrepareFX(slowScale);
            else
                owner.StartRoutine(PlaySlowPrepareWhenTimeScaleIsReady(slowScale));
            owner.StartRoutine(PlayPrepareSound());
        }

        private void ForeachPrepareFx(Action<string, SceneObject?> play)
        {
            play(res.prepareFxFullName, owner.Object);
            play(res.prepareLeftHandFxFullName, owner.leftWeaponPivot);
            play(res.prepareRightHandFxFullName, owner.rightWeaponPivot);
            play(res.prepareChestFxFullName, owner.chest);
        }

        private void PlaySlowPrepareFX(float slowScale) =>
            ForeachPrepareFx((name, parent) => PlayFxWhileSlowTime(name, parent, slowScale, controled: true));

        private IEnumerator PlaySlowPrepareWhenTimeScaleIsReady(float slowScale)
        {
            // The frame that slows the world still has its full length: sped up, an effect would be over in it.
            yield return null;
            // Also gives up when the wind-up ends first, so the wait cannot outlast it.
            while (Clock.Scale == 1 && isPreparing)
                yield return null;
            if (isPreparing)
                PlaySlowPrepareFX(slowScale);
        }

        private void PlayFxWhileSlowTime(string fxName, SceneObject? root, float timeScale, bool controled)
        {
            if (fxName == "" || root == null)
                return;
            List<Particles> systems = [];
            // The particle systems are known only once the effect starts, so Start collects and
            // speeds them up, and the end callback sets them back to 1.
            FXManager.instance.PlayLocal(fxName, root, Start, controled ? IsNotPreparing : null, () => SetSpeed(1));

            void Start(SceneObject _, List<Particles> started)
            {
                systems.AddRange(started);
                SetSpeed(1 / timeScale);
            }

            void SetSpeed(float speed) => systems.ForEach(system => system.Speed = speed);
        }

        // Everybody else keeps quiet while it sounds. No slow motion lengthens that.
        private IEnumerator PlayPrepareSound()
        {
            // Leaves before TellSounding, so with sound off nobody is told to keep quiet.
            if (!AudioManager.instance.SoundEnabled)
                yield break;
            owner.actChannel.CallOff();
            float delay = isSCGlobal ? 0 : res.prepareSoundDelaySec,
                length = owner.PlaySound(owner.actChannel, res.prepareSoundFullName, delay, 1, true);
            owner.dubManager.DubMainSkill();
            TellSounding(true);
            try
            {
                // Counted in real time, because length is that of the sound. A length of zero
                // skips the wait, but both messages are still sent.
                for (float elapsed = 0; elapsed < length; elapsed += Clock.RealDelta)
                    yield return null;
            }
            finally
            {
                // Also when the caster is taken off the field meanwhile.
                TellSounding(false);
            }
        }

        private void TellSounding(bool sounding) =>
            MsgCenter.instance.Broadcast(MsgDef.Notify_MainSkillSounding, new object[] { owner, sounding });
    }
}
