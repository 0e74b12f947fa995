/*
 * Lets a prepared skill go and keeps account of when its cast is over. Release starts the clip and
 * the shot effects, then takes one way by the kind of skill: flights, an area collider or a direct
 * strike. runningCnt counts what the cast still waits for, and each part gives its share back
 * through FinishOne. Clips and routines can end late, so they remember the castNumber they began
 * under, and a stale one changes nothing in a newer cast. Skills with stages hand out summons and
 * gifts in IncMultiSkillRound, others in Release.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>The moment in which a skill is let go: its clip, its shot, and all that is due later.</summary>
    public sealed partial class Skill
    {
        /// <summary>The hit window of the attack that this skill has taken over.</summary>
        private FrameTest? weaponFrameTest;

        /// <summary>How many stages of this cast have begun.</summary>
        private int multiSkillRound;

        public bool HasWeaponFrameTest => weaponFrameTest != null;

        public override void IncMultiSkillRound()
        {
            // Raised first, because IsOfThisStage compares with multiSkillRound - 1: during the
            // first stage the count is 1, and the groups marked 0 apply.
            multiSkillRound++;
            if (IsPoint(targetPos))
                DoSummon(targetPos);
            ForeachEnbuffTarget(EnbuffOn, considerRound: true);
        }

        private void Release(Soldier? target)
        {
            if (sData.bootTime > 0)
                owner.StartRoutine(CountBootTime(sData.bootTime));
            Act();
            PlayShootFx();
            if (sData.IsFlySkill)
                Launch(target);
            else if (sData.scopeType == SCOPE_STATIC_COLLIDER_BOX)
                OpenArea();
            else if (sData.WillDirectHitEnemy)
                Strike(target);
            // Each stage summons and gives by itself; going on would do both once more.
            if (sData.IsMultiStage)
                return;
            if (sData.TargetFriend)
                DelayAction(sData.hitTime, DoEnbuff, runAfterSkillOver: false, independent: false);
            DoSummon(targetPos);
        }

        private void Act()
        {
            int cast = castNumber;
            // Without a clip no end callback will come, so the clip's share is given back at once.
            if (!owner.HasClip(aniId))
                FinishOne(cast);
            else if (sData.scopeType == SCOPE_MELEE_WEAPON_BOX)
                Swing(cast);
            else
                owner.PlayAnimationOnce(aniId, null, CanAniRunning, () => FinishOne(cast), true, 1);
        }

        private bool CanAniRunning(ClipState _) => IsRunning;

        private void FinishOne(int cast)
        {
            // If the clip of cast 3 ends while cast 4 is running, the numbers differ and cast 4
            // keeps its count. The second check keeps the count from falling below zero.
            if (cast == castNumber && runningCnt > 0)
                runningCnt--;
        }

        // The weapon itself carries the skill: in the window of an attack, or all through a clip of the skill's own.
        private void Swing(int cast)
        {
            weaponFrameTest?.Clear();
            // The weapons must know their skill before collision is switched on; End goes the
            // other way, collision first.
            ArmWeapons(this);
            owner.PlayAnimationOnce(aniId, Begin, FollowSwing, End, false, owner.atkSpeedFactor);

            void Begin(ClipState _)
            {
                // Without a frame test the weapon strikes from the start of the clip; with one,
                // FollowSwing opens and closes the window.
                if (weaponFrameTest == null)
                    owner.EnableWeaponCollision(true);
            }

            void End()
            {
                owner.EnableWeaponCollision(false);
                ArmWeapons(null);
                FinishOne(cast);
            }
        }

        private bool FollowSwing(ClipState clip)
        {
            if (!IsRunning)
                return false;
            // Without a frame test this is null, matches no case, and the clip simply goes on.
            switch (weaponFrameTest?.Test(clip.Time, true))
            {
                case FrameTest.Type.FirstEnable:
                    owner.EnableWeaponCollision(true);
                    // The opening window counts as a new round, as each flight and each strike
                    // does.
                    owner.round++;
                    break;
                case FrameTest.Type.FirstDisable:
                    owner.EnableWeaponCollision(false);
                    break;
            }
            return true;
        }

        private void ArmWeapons(Skill? carried)
        {
            owner.leftWeapon?.skill = carried;
            owner.rightWeapon?.skill = carried;
        }

        private void Launch(Soldier? target)
        {
            if (sData.flyInfo.Count == 0)
            {
                // Raised before it is passed, so the flight carries the new number.
                owner.StartRoutine(DoSkillFly(target, targetPos, sData.flyStart, sData.flySpeed, ++owner.round));
                return;
            }
            multiSkillRound = 0;
            // Pairs of start and speed, one flight each; a lone last number is passed over. With
            // [0.2, 10, 0.5, 12] and round at 5, two flights leave as rounds 6 and 7.
            for (int i = 0; i + 1 < sData.flyInfo.Count; i += 2)
            {
                owner.round++;
                IncMultiSkillRound();
                owner.StartRoutine(DoSkillFly(target, targetPos, sData.flyInfo[i], sData.flyInfo[i + 1], owner.round));
            }
        }

        private void OpenArea()
        {
            // A global area has to be moved to an aimed point, so without one it stays shut. A
            // local one opens where it is.
            if (skillCollider == null || isSCGlobal && !IsPoint(targetPos))
                return;
            if (isSCGlobal)
            {
                skillCollider.Object.Position = Utils.ToVec3(targetPos);
                PlayTargetFx(targetPos);
            }
            // Set back before the test starts, so that the stages of this cast count from zero.
            multiSkillRound = 0;
            skillCollider.StartTest();
        }

        private void Strike(Soldier? target)
        {
            owner.round++;
            // Only the hit waits for hitTime; the effect at the aimed point starts right away.
            DirectHit(sData.scopeType, target, sData.hitTime, runAfterSkillOver: false);
            if (IsPoint(targetPos))
                PlayTargetFx(targetPos);
        }

        /// <summary>Keeps the cast going for so long.</summary>
        private IEnumerator CountBootTime(float bootTime)
        {
            // Remembered before the wait, because by its end another cast may be running.
            int cast = castNumber;
            runningCnt++;
            yield return Engine.Wait.Seconds(bootTime);
            FinishOne(cast);
        }

        /// <param name="delayTime">Seconds of game time; none runs the action at once.</param>
        /// <param name="action">What is due.</param>
        /// <param name="runAfterSkillOver">It comes even when the cast has been broken off.</param>
        /// <param name="independent">The cast does not wait for it.</param>
        private void DelayAction(float delayTime, Action action, bool runAfterSkillOver, bool independent) =>
            owner.StartRoutine(TimeDelayAction(delayTime, action, runAfterSkillOver, independent));

        private IEnumerator TimeDelayAction(float delayTime, Action action, bool runAfterSkillOver, bool independent)
        {
            int cast = castNumber;
            if (!independent)
                runningCnt++;
            // Counted in game time, so slow motion stretches it. A delay of 0.1 with frames of
            // 0.04 waits three frames; a delay of zero skips the loop and its check.
            for (float elapsed = 0; elapsed < delayTime; elapsed += Clock.Delta)
            {
                // A newer cast ends this wait as surely as a broken one, so an old hit does not
                // fall into it.
                if (!runAfterSkillOver && (!IsRunning || cast != castNumber))
                    yield break;
                yield return null;
            }
            action();
            // An independent action was never added to the count, so it must not be taken off.
            if (!independent)
                FinishOne(cast);
        }
    }
}
