using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>A cast from its order to its end.</summary>
    public sealed partial class Skill
    {
        /// <summary>An order that came while another skill was cast. Two are the same when they name the same skill.</summary>
        public readonly record struct NextSkill(int skillId, object?[] param)
        {
            public bool Equals(NextSkill other) => skillId == other.skillId;

            public override int GetHashCode() => skillId;
        }

        private const int MostHalvings = 3;
        private const float RageOfFirstLevel = 200;

        private readonly List<NextSkill> nextSkills = [];

        /// <summary>The parts of the cast that still run: itself, its clip, and whatever is due later.</summary>
        private int runningCnt;

        /// <summary>Tells the casts apart, so that what is left of a broken one cannot end the next.</summary>
        private int castNumber;
        private bool routining;
        private bool beInterrupted;

        /// <summary>It is too late to keep the blow from falling.</summary>
        private bool isReleased;
        private bool mayBeInterrupted = true;
        private bool toWaitHideBuff,
            toWaitTeleportBuff;
        private bool weaponChanged;
        private int halfQiCnt;

        public bool MayBeInterrupted => mayBeInterrupted;
        public bool HasBeenCast => castNumber > 0;

        private bool IsMain => owner.skills.MainSkill == this;

        /// <summary>Whatever ends the cast from outside has happened.</summary>
        private bool IsBroken => !Alive(owner) || runningCnt <= 0 || beInterrupted;

        /// <param name="routineId">The skill's own number.</param>
        /// <param name="param">All optional: the unit to aim at; the clip and the hit window of the attack that turns into this skill.</param>
        private IEnumerator DoSkill(int routineId, object?[] param)
        {
            if (routining)
                yield break;
            BeginCast();
            foreach (object? wait in Cast(param))
                yield return wait;
            EndCast();
            while (nextSkills.Count > 0 && Alive(owner))
            {
                var next = nextSkills[0];
                nextSkills.RemoveAt(0);
                yield return owner.PushRunImmediate(routineId, next.skillId, next.param);
            }
        }

        private void BeginCast()
        {
            routining = true;
            castNumber++;
            nextSkills.Clear();
            owner.skills.ForgetOrders(doSkillId);
            owner.peaceTime = 0;
            runningCnt = 2;
            if (IsMain && Level.IsHalfQiLevel && halfQiCnt < MostHalvings)
            {
                sData.triggerVal /= 2;
                halfQiCnt++;
            }
            beInterrupted = canNotSkill;
        }

        private IEnumerable Cast(object?[] param)
        {
            while (owner.isSkilling && !IsBroken)
                yield return null;
            if (IsBroken)
                yield break;
            TakeTheUnit(param);
            if (sData.delayReleaseSec > 0)
                yield return Engine.Wait.Seconds(sData.delayReleaseSec);
            if (owner.IsWise)
                MsgCenter.instance.Broadcast(MsgDef.Notify_WiseSkill, new object[] { Name, IsRed() });
            var target = Aim(param.ElementAtOrDefault(0) as Soldier);
            if (IsMain)
                foreach (object? wait in Prepare(target))
                    yield return wait;
            if (IsBroken)
                yield break;
            if (IsMain)
                Level.NoteCast(owner);
            mayBeInterrupted = sData.breakableAfterPrepare;
            if (HasPreEnbuff(target))
                while (WaitPreEnbuff() && !IsBroken)
                    yield return null;
            if (IsBroken)
                yield break;
            isReleased = true;
            Release(target);
            while (GoesOn())
                yield return null;
        }

        private void TakeTheUnit(object?[] param)
        {
            if (Level.SpecId == 1 && Level.SpecPhase == 0)
                sData.triggerVal = RageOfFirstLevel;
            owner.isSkilling = true;
            owner.lastAtkTime = lastReleaseTime = FightClock.Game;
            if (aniId >= 0)
                return;
            if (param.ElementAtOrDefault(1) is int attackClip)
                aniId = attackClip;
            if (param.ElementAtOrDefault(2) is int attack)
                weaponFrameTest = owner.meleeTest.ElementAtOrDefault(attack);
        }

        /// <summary>Hides and teleports the caster before his shot; true when he was given either.</summary>
        private bool HasPreEnbuff(Soldier? target)
        {
            toWaitHideBuff = toWaitTeleportBuff = false;
            owner.teleTargetOfSkill = null;
            for (int ith = 0; ith < sData.enbuffs.Count; ith += EnbuffSize)
            {
                var enbuff = Enbuff(ith);
                if (!ComesFirst(enbuff))
                    continue;
                if (enbuff.Id == BuffIds.teleport)
                {
                    ((Teleport)owner.buff.GetBuff(BuffIds.teleport)).SetTarget(target, targetPos);
                    owner.teleTargetOfSkill = target;
                    toWaitTeleportBuff = true;
                }
                else
                    toWaitHideBuff = true;
                Lay(enbuff, owner);
            }
            return toWaitHideBuff || toWaitTeleportBuff;
        }

        private static bool ComesFirst(Group enbuff) =>
            enbuff is { Id: BuffIds.teleport } or { Id: BuffIds.hide, Who: ENBUFF_TARGET_ME, Value: BuffIds.RUN_BEFORE_SKILL };

        private bool WaitPreEnbuff() =>
            toWaitHideBuff && owner.buff.IsEnabled(BuffIds.hide) || toWaitTeleportBuff && owner.buff.IsEnabled(BuffIds.teleport);

        private bool GoesOn()
        {
            if (!Alive(owner))
                return false;
            if (canNotSkill)
                beInterrupted = true;
            if (beInterrupted)
                return false;
            // In its last step too, or whoever presses a portrait just then does so in vain.
            ReadOrders();
            return !beInterrupted && runningCnt >= 2;
        }

        // Orders wait for the end of this cast; that of the rage skill brings the end about.
        private void ReadOrders()
        {
            while (!beInterrupted && owner.GetMessage(doSkillId, out int id, out var param))
            {
                var order = new NextSkill(id, param ?? []);
                if (!owner.IsSkillMsg(id) || id == doSkillId)
                    continue;
                if (!nextSkills.Contains(order))
                    nextSkills.Add(order);
                beInterrupted = id == owner.skills.MainSkill?.doSkillId;
            }
        }

        internal void ForgetOrder(int skillId) => nextSkills.Remove(new(skillId, []));

        private void EndCast()
        {
            // A cast that was reset from outside has no unit to hand over to.
            if (!Alive(owner) && isActive)
                owner.Run(RoutineId_Soldier.Dead, []);
            ClearState();
            if (Alive(owner))
                ChangeGrade();
            if (weaponChanged)
                return;
            weaponChanged = true;
            owner.ChangeWeapon(sData.leftWeaponName, sData.rightWeaponName);
        }

        private void ChangeGrade()
        {
            if (gradeType == GradeType.Up && Level.IsHappened(gradeUpP))
            {
                owner.GradeUp(gradeUp);
                gradeUp = 0;
            }
            else if (gradeType == GradeType.Clear && Level.IsHappened(gradeClearP))
                owner.GradeClear();
        }

        /// <summary>Leaves nothing of a cast behind, however far it came.</summary>
        public void ClearState()
        {
            if (isPreparing)
                EndPreparation();
            if (IsMain && beInterrupted && routining && !isReleased)
                ShowInterruption();
            if (skillCollider is { IsIndependent: false })
                skillCollider.Halt();
            routining = isReleased = false;
            rageVal = 0;
            runningCnt = 0;
            owner.isSkilling = false;
            mayBeInterrupted = true;
            owner.RenderNormalQueue();
        }

        private void ShowInterruption()
        {
            owner.ShowHudText(FightHUDInfoType.Interupted, 0);
            owner.dubManager.StopDub();
        }
    }
}
