/*
 * Turns a skill's data into the state that its casts rely on. The constructor calls SetResource
 * once; it looks up the resource row, builds the area, fills the effect pools and then walks the
 * flat buff and debuff lists group by group. What a group says goes to specParams under its stage,
 * or into fields of the skill or of its owner. So specParams must exist before the call, and the
 * constructor reads res only after it.
 */
using System.Diagnostics.CodeAnalysis;
using Banners.Client.LocalUtils;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>Reading what a skill needs before its first cast.</summary>
    public sealed partial class Skill
    {
        /// <summary>
        /// Copies to pool of each hit or buff effect while QualityManager.HitFx is off, in place of
        /// an estimate for the camp.
        /// </summary>
        private const int FewTargets = 5;

        private SkillResources res;

        /// <summary>It carries something that stops a cast.</summary>
        public bool CanInterruptEnemy { get; private set; }
        /// <summary>
        /// If a skill has both a gradeUp and a gradeClear group, the one read last decides the
        /// type, while each keeps its own number below.
        /// </summary>
        private GradeType gradeType;
        private float gradeUpP,
            gradeClearP;

        public float toughMaxPercent => specParams.nowParam?.toughMaxPercent ?? 0;
        public ToughIncType toughIncType => specParams.nowParam?.toughIncType ?? ToughIncType.Atk;

        public long GetTriggerBuffParam(string skillName) => specParams.GetTriggerBuffParam(skillName);

        /// <summary>
        /// The attribute promises the compiler that res is set on return, so the constructor needs
        /// no assignment of its own.
        /// </summary>
        [MemberNotNull(nameof(res))]
        private void SetResource(string skillName, string jobName)
        {
            string key = ResTableFullNameWrapper.GetSkillFullName(jobName, skillName);
            // A missing table or a null row becomes an empty list, so res is made in either case.
            res = new(ResTableContainer.GetTable("skill_res")?.GetRowAll(key) ?? []);
            if (sData.scopeType == SCOPE_STATIC_COLLIDER_BOX && res.colliderFullName != "")
                skillCollider = CreateSkillCollider(res.colliderFullName);
            // Must follow the making of res, whose cooldownRandSec it reads. Without this first
            // draw cooldownSec would stay 0, and CooldownRate divides by it.
            if (sData.triggerType == TRIGGER_TIME)
                DrawCooldown();
            WarmupResource();
            // The list is flat: ith is the index at which a group begins, so the step is the size
            // of a group and not one.
            for (int ith = 0; ith < sData.enbuffs.Count; ith += EnbuffSize)
                ReadEnbuffParam(Enbuff(ith));
            for (int ith = 0; ith < sData.debuffs.Count; ith += DebuffSize)
                ReadDebuffParam(Debuff(ith));
        }

        private void WarmupResource()
        {
            Warmup(res.CastEffects, 1);
            // Hits land on the other side, so the enemy camp is estimated here; buff effects below
            // go by the owner's camp.
            Warmup(
                res.HitEffects,
                QualityManager.HitFx ? Level.EstimateCnt(LevelBehaviour.GetEnemyCamp(owner.camp)) : FewTargets
            );
            Warmup(res.BuffEffects, QualityManager.HitFx ? Level.EstimateCnt(owner.camp) : FewTargets);
        }

        private static void Warmup(string[] effects, int copies)
        {
            foreach (string effect in effects)
                ObjectCache.instance.WarmupPool(effect, copies);
        }

        private ISkillCollider? CreateSkillCollider(string colliderFullName)
        {
            var area = ObjectCache.instance.CreateObject(colliderFullName, false);
            if (area?.Get<ISkillCollider>() is not { } made)
            {
                LogError($"{colliderFullName} is no area.");
                // No field holds the rejected object, so Recycle could not free it later.
                Utils.Free(area);
                return null;
            }
            made.skill = this;
            // The name alone decides: with "_world_" in it the area gets no parent and stays where
            // it is put, otherwise it hangs on the owner and moves and scales with him.
            isSCGlobal = colliderFullName.Contains("_world_");
            if (!isSCGlobal)
                Utils.MakeParent(area, owner.Object, withScale: true);
            return made;
        }

        private void ReadEnbuffParam(Group group)
        {
            float value = Buffs.ExtractVal(group.Value);
            switch (group.Id)
            {
                case BuffIds.summon:
                    ReadSummon(group);
                    break;
                case BuffIds.saf:
                    // Kept on the owner and not by stage, so it counts for all his skills, and the
                    // last group read wins. DoSummonAt uses it.
                    owner.summonFactor = value;
                    break;
                case BuffIds.toughP:
                    specParams.SetToughParam(value, group.Stage);
                    break;
                case BuffIds.gradeUp:
                    gradeType = GradeType.Up;
                    // Zero counts as 1, so a group that gives no number takes full effect; 0.25
                    // stays 0.25. The same holds for gradeClearP.
                    gradeUpP = value == 0 ? 1 : value;
                    break;
                case BuffIds.gradeClear:
                    gradeType = GradeType.Clear;
                    gradeClearP = value == 0 ? 1 : value;
                    break;
                case BuffIds.toughA:
                    specParams.SetToughAdditionalParam((int)value, group.Stage);
                    break;
                case BuffIds.reviveOnDead:
                    owner.autoReviveSec = value;
                    break;
                case BuffIds.triggerParam:
                    specParams.SetTriggerParam(Name, (int)value, (int)Buffs.ExtractVal(group.Millis), group.Stage);
                    break;
            }
        }

        private void ReadDebuffParam(Group group)
        {
            float first = Buffs.ExtractVal(group.Value);
            float second = Buffs.ExtractVal(group.Millis);
            switch (group.Id)
            {
                case BuffIds.push:
                    specParams.SetHitReactionP(first, group.Stage);
                    specParams.SetPushTime(second, group.Stage);
                    break;
                case BuffIds.pushParam:
                    specParams.SetPushDist(first, group.Stage);
                    specParams.SetHitType(group.Millis == 0 ? HitReactionType.Push : HitReactionType.CirclePush, group.Stage);
                    break;
                case BuffIds.bounce or BuffIds.breakHit:
                    specParams.SetHitType(
                        group.Id == BuffIds.bounce ? HitReactionType.Bounce : HitReactionType.BreakHit,
                        group.Stage
                    );
                    specParams.SetHitReactionP(first, group.Stage);
                    break;
                case BuffIds.skillDamAmp:
                    specParams.SetDamAmpFactor(first, group.Stage);
                    // The mask takes Millis as it stands, because it is a set of bits and not a
                    // quantity.
                    specParams.SetDamAmpMask(group.Millis, group.Stage);
                    break;
                case BuffIds.skillDamAmpParam:
                    specParams.SetDamAmpParam1(first, group.Stage);
                    specParams.SetDamAmpParam2(second, group.Stage);
                    break;
                case BuffIds.summon:
                    ReadSummon(group);
                    break;
            }
            // One breaking group is enough, and no later group takes the flag back. A group that
            // breaks is not looked at as a halo; the halo flag makes Reactive subscribe to
            // newcomers.
            if (BuffIds.WillBreakSkill(group.Id))
                CanInterruptEnemy = true;
            else if (BuffIds.IsAbilityDebuff(group.Id) && sData.triggerType == TRIGGER_BEGIN)
                hasDebuffHalo = true;
        }

        /// <summary>
        /// Both numbers are stored in thousandths: 1500 becomes 1.5.
        /// </summary>
        private void ReadSummon(Group group) =>
            specParams.SetSummonParam(group.Value * 0.001f, group.Millis * 0.001f, group.Stage);
    }
}
