using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>The skills of a unit: those of its present grade are active, get its rage, and are ordered when they are ready.</summary>
    public sealed class SkillManager(Soldier owner)
    {
        private readonly List<Skill> allSkill = new(9);
        private readonly List<Skill> activeSkill = new(3);
        private readonly Rotation rounds = new(TRIGGER_ROUND);
        private readonly Rotation pounds = new(TRIGGER_POUND);
        private Skill? qiSkill;
        private Skill? hurtSkill;
        private int nowGrade;

        /// <summary>The place of the main skill, the same in every grade.</summary>
        private int mainId = -1;

        public Skill? MainSkill => mainId >= 0 && mainId < activeSkill.Count ? activeSkill[mainId] : null;
        public int Count => activeSkill.Count;
        public bool MayBeInterrupted => activeSkill.TrueForAll(static skill => skill.MayBeInterrupted);

        private bool IsRageLocked => owner.buff.Immunity.ImmuneRange;

        /// <summary>Null while something locks the unit's rage.</summary>
        private Skill? RageTaker => qiSkill == null || IsRageLocked ? null : qiSkill;

        public Skill GetSkill(int ith) => activeSkill[ith];

        public void Reload(List<SkillData>? skillDataList, int mainSkillId, float initMainQi)
        {
            Clear();
            if (skillDataList is not { Count: > 0 })
                return;
            if (skillDataList.ElementAtOrDefault(mainSkillId) is { } main && !RidesOnAttacks(main.triggerType))
                mainId = mainSkillId;
            foreach (var data in skillDataList)
            {
                int ithSkill = owner.maxGrade < 1 ? allSkill.Count : allSkill.Count(skill => skill.Grade == data.grade);
                allSkill.Add(new(owner, owner.job, SkillData.Create(data), ithSkill, showHint: data.triggerType == TRIGGER_QI));
            }
            SetGrade(Level.GameMode == LevelBehaviour.Mode.PVE_SHOWSKILL ? owner.grade : 0);
            MainSkill?.InitQi(initMainQi);
        }

        public void SetGrade(int grade)
        {
            if (grade == nowGrade)
                return;
            nowGrade = grade;
            float rage = qiSkill?.RageVal ?? 0;
            var before = activeSkill.ToList();
            for (int i = activeSkill.Count - 1; i >= 0; i--)
                activeSkill[i].Inactive();
            activeSkill.Clear();
            activeSkill.AddRange(allSkill.Where(skill => skill.Grade == grade));
            qiSkill = activeSkill.Find(skill => skill.TriggerType == TRIGGER_QI);
            hurtSkill = activeSkill.Find(skill => skill.TriggerType == TRIGGER_HURT);
            qiSkill?.InitQi(rage);
            rounds.Begin(activeSkill);
            pounds.Begin(activeSkill);
            foreach (var skill in activeSkill)
            {
                if (before.Find(old => old.Name == skill.Name) is { } same)
                    skill.TakeOverTriggers(same);
                skill.Reactive();
            }
        }

        public void Clear()
        {
            foreach (var skill in allSkill)
                skill.Recycle();
            allSkill.Clear();
            activeSkill.Clear();
            rounds.Clear();
            pounds.Clear();
            mainId = -1;
            qiSkill = hurtSkill = null;
            nowGrade = -1;
        }

        public void OnBattleBegin()
        {
            foreach (var skill in activeSkill)
                skill.BattleBegin();
        }

        /// <summary>Orders every skill that is ready. The main skill waits for the player, unless he has left it to the unit.</summary>
        public void Update()
        {
            for (int i = 0; i < activeSkill.Count; i++)
            {
                var skill = activeSkill[i];
                if ((i != mainId || owner.autoReleaseMainSkill) && !RidesOnAttacks(skill.TriggerType) && skill.IsReady)
                    skill.ToRelease();
            }
        }

        /// <summary>Counts an attack; tells the skill that takes its place, or -1.</summary>
        public int GetRoundSkillId() => rounds.Count();

        /// <summary>Counts a whole series of attacks; tells the skill that takes the place of its last one, or -1.</summary>
        public int GetPoundSkillId() => pounds.Count();

        public void AddQi(float qi) => RageTaker?.AddQi(qi);

        public void AccQiByRound() => RageTaker?.AccQiByRound();

        public void AccQiByDamage(float dHp) => RageTaker?.AccQiByDmage(dHp);

        public void AccQiByEnemyDead() => RageTaker?.AccQiByEnemyDead();

        public void AccHurt(float dHp)
        {
            if (hurtSkill != null && !IsRageLocked)
                hurtSkill.AccHurt(dHp);
        }

        public Routine? ReleaseSkillOnDead() => PushFirst(TRIGGER_ON_DEAD, RoutineId_Soldier.Dead);

        public Routine? ReleaseSkillOnSkillEnd(int nowSkillId) => PushFirst(TRIGGER_ON_SKILL_END, nowSkillId);

        /// <summary>Adds the skills to a guess at the damage a second, less the attacks whose place they take.</summary>
        public void AjustFCWithSkill(ref float php, ref float mhp, ref float pDps, ref float mDps)
        {
            var riders = activeSkill.FindAll(skill => skill != MainSkill && RidesOnAttacks(skill.TriggerType));
            int attacks = riders.Sum(skill =>
                (int)skill.TriggerValue * (skill.TriggerType == TRIGGER_POUND ? owner.totalAtkCnt : 1)
            );
            float plainShare = attacks < 1 ? 1 : (float)(attacks - riders.Count) / attacks;
            pDps *= plainShare;
            mDps *= plainShare;
            foreach (var skill in activeSkill)
            {
                skill.ComputeDps(out float physical, out float magical, out _);
                pDps += physical;
                mDps += magical;
            }
        }

        /// <summary>A skill that begins has answered every order for it that still waits behind another cast.</summary>
        internal void ForgetOrders(int skillId)
        {
            foreach (var skill in allSkill)
                skill.ForgetOrder(skillId);
        }

        private static bool RidesOnAttacks(int triggerType) => triggerType is TRIGGER_ROUND or TRIGGER_POUND;

        private Routine? PushFirst(int triggerType, int overRoutineId) =>
            activeSkill.Find(skill => skill.TriggerType == triggerType) is { } found
                ? owner.PushRunImmediate(overRoutineId, found.SkillId, [])
                : null;

        /// <summary>The skills of one kind that come after so many attacks. They take turns, and share one count.</summary>
        private sealed class Rotation(int triggerType)
        {
            private readonly List<Skill> members = [];
            private int turn;
            private int counted;

            /// <summary>What has been counted stays.</summary>
            public void Begin(List<Skill> skills)
            {
                members.Clear();
                members.AddRange(skills.Where(skill => skill.TriggerType == triggerType));
                turn = 0;
            }

            public void Clear()
            {
                members.Clear();
                counted = 0;
            }

            public int Count()
            {
                if (members.Count == 0 || ++counted != (int)members[turn].TriggerValue)
                    return -1;
                counted = 0;
                int skillId = members[turn].SkillId;
                turn = (turn + 1) % members.Count;
                return skillId;
            }
        }
    }
}
