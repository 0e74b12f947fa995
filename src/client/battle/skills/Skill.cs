using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;

namespace Banners.Client;

public sealed partial class Soldier
{
    /// <summary>One skill of one unit. This file makes it, and switches it on and off with the unit's grade.</summary>
    public sealed partial class Skill : ISkill
    {
        public enum GradeType
        {
            None,
            Up,
            Clear,
        }

        public enum ToughIncType
        {
            Atk,
            Dodge,
        }

        /// <summary>Stands for a point where nothing is aimed at.</summary>
        public static readonly Vector2 NoPoint = new(float.MaxValue);

        private const int FirstActionId = 20,
            FirstPrepareId = 30;
        private const float ClipFade = 0.15f;

        private readonly SkillData sData;
        private readonly Soldier owner;
        private readonly int doSkillId;
        private readonly int prepareAniId;
        private readonly RangeBox2D effectRange;
        private readonly SpecParamManager specParams;
        public readonly ScopeHint? prepareHint;

        /// <summary>It takes the place of every attack, so that silence does not stop it.</summary>
        private readonly bool isNormalAttack;

        /// <summary>The clip of the cast. A skill without one takes over that of the first attack which it replaces.</summary>
        private int aniId;
        private ISkillCollider? skillCollider;

        /// <summary>The area stays where it was aimed and does not go with the caster.</summary>
        private bool isSCGlobal;
        private bool isActive;
        private bool hasDebuffHalo;
        private Vector2 targetPos = NoPoint;

        /// <param name="owner">Casts it.</param>
        /// <param name="jobName">Tells, with the skill's name, how it looks and sounds.</param>
        /// <param name="sData">A copy for this skill alone.</param>
        /// <param name="ithSkill">Its place among the skills of its grade.</param>
        /// <param name="showHint">It marks what it will hit while it is prepared.</param>
        public Skill(Soldier owner, string jobName, SkillData sData, int ithSkill, bool showHint)
        {
            this.owner = owner;
            this.sData = sData;
            DropBrokenGroups();
            effectRange = new AABB2D(2 * sData.effectDist, Level.RoadWidth);
            isNormalAttack = sData.triggerType == TRIGGER_ROUND && sData.triggerVal == 1;
            specParams = new(this);
            SetResource(sData.name, jobName);
            doSkillId = RoutineId_Soldier.Skill + ithSkill;
            aniId = res.actionFullName != "" ? FirstActionId + ithSkill : -1;
            prepareAniId = res.prepareActionFullName != "" ? FirstPrepareId + ithSkill : -1;
            if (sData.IsParamBox)
                directBox = sData.paramBoxData?.CreateRangeBox();
            if (showHint)
                prepareHint = ScopeHint.Create(this);
            weaponChanged = string.IsNullOrEmpty(sData.leftWeaponName) && string.IsNullOrEmpty(sData.rightWeaponName);
        }

        public Soldier Owner => owner;
        public string Name => sData.name;
        public int Grade => sData.grade;
        public int TriggerType => sData.triggerType;
        public float TriggerValue => sData.triggerVal;
        public int SkillId => doSkillId;
        public bool HasDamage => sData.damFactor > 0;
        public bool HasPhyDam => HasDamage && owner.oriFightData.IsPhyAtk;
        public bool HasMagDam => HasDamage && !owner.oriFightData.IsPhyAtk;
        public Vector2 TargetPos => targetPos;

        private List<Soldier> Enemies => Level.GetEnemies(owner.camp);
        private List<Soldier> Friends => Level.GetUs(owner.camp);

        public static bool IsPoint(Vector2 point) => point.X < float.MaxValue;

        public override Component GetOwner() => owner;

        public override bool IsRed() => owner.camp == CampType.Red;

        public override bool IsOwnerAlive() => Alive(owner);

        public override void IncRound(bool accQi) => owner.IncRound(accQi);

        public void Reactive()
        {
            if (isActive)
                return;
            isActive = true;
            if (hasDebuffHalo)
                MsgCenter.instance.Subscribe(MsgDef.Notify_SoldierCreate, OnSoldierCreate);
            if (sData.triggerType == TRIGGER_TEAM_FIRST_DEAD)
                MsgCenter.instance.Subscribe(MsgDef.Notify_TeamFirstDead, OnTeamFirstDead);
            owner.Bind(doSkillId, DoSkill, true);
            // Asked by name: the number may be that of an attack, whose clip must stay.
            if (res.actionFullName != "")
                owner.BindAni(aniId, res.actionFullName, ClipFade);
            if (res.prepareActionFullName != "")
                owner.BindAni(prepareAniId, res.prepareActionFullName, ClipFade);
        }

        public void Inactive()
        {
            if (!isActive)
                return;
            isActive = false;
            ClearState();
            MsgCenter.instance.Unsubscribe(MsgDef.Notify_SoldierCreate, OnSoldierCreate);
            MsgCenter.instance.Unsubscribe(MsgDef.Notify_TeamFirstDead, OnTeamFirstDead);
            owner.UnBind(doSkillId);
        }

        public void BattleBegin()
        {
            lastReleaseTime = FightClock.Game;
            skillCollider?.Halt();
            if (sData.incQiValEverySec > 0)
                owner.StartRoutine(TryIncQiBegin());
        }

        public void Recycle()
        {
            Inactive();
            prepareHint?.Recycle();
            Utils.Free(skillCollider?.Object);
            skillCollider = null;
        }

        public void LogError(string err) => Log.Error($"{err} skillName: {sData.name} solider: {owner.Object.Name}");

        /// <summary>One of so many, by the battle's own chance.</summary>
        private static int Draw(int count) => (int)(Level.Rand.Randf() * count);

        // The lasting debuffs of a halo also reach the enemies who come later. Who waits for his own entrance has none yet.
        private void OnSoldierCreate(object? info)
        {
            if (!owner.started || info is not Soldier newcomer || newcomer.camp == owner.camp || !hasDebuffHalo)
                return;
            for (int ith = 0; ith < sData.debuffs.Count; ith += DebuffSize)
                if (Debuff(ith) is { Millis: < 0 } debuff && BuffIds.IsAbilityDebuff(debuff.Id))
                    Lay(debuff, newcomer);
        }
    }
}
