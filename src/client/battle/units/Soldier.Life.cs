/*
 * Builds a battle unit on a model, starts it, and makes it ready for another life. Create makes
 * the model and hands it to Attach, which calls BindData once to bind numbers, clips, body, bones,
 * weapons and skills. Place and Begin then put the unit to work; Begin binds the routines of its
 * states and runs the first one. RecycleState and ClearState undo what a life has changed, after
 * which Revive renews the stats and Begin may run again. Recycle ends the unit itself and gives
 * its object back as it was found.
 */
using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Making a unit, starting it, and clearing it for its next life.</summary>
public sealed partial class Soldier
{
    private const float StandardHeight = 1.8f;
    private const float ClipFade = 0.1f;
    private const float FirstLevelBossScale = 2.5f;

    /// <summary>A giant who isn't given a longer reach still reaches this far beyond his own body.</summary>
    private const float GiantReach = 1;

    /// <summary>
    /// The place in this array is also the column in the unit's "actor_res" row, so the order
    /// matters: atk2 is at 1, its own effect in column 1 and its second effect in column 4 + 1 = 5.
    /// </summary>
    private static readonly int[] attackClips = [Ani_Soldier.atk1, Ani_Soldier.atk2, Ani_Soldier.atk3, Ani_Soldier.atk4];
    private static readonly Vector3 doorCenter = new(0, 2.76f, 0);
    private static readonly Vector3 doorSize = new(10.78f, 6, 3.55f);

    // As the object was before it became a unit: the cache and the battlefield know it by that name.
    private string modelName = "";
    /// <summary>
    /// Found by GrowFigure and null for a unit that only went through Attach. The scale beside it
    /// is the one OnDestroy puts back.
    /// </summary>
    private SceneObject? skeleton;
    private Vector3 skeletonScale;

    /// <summary>
    /// The figure is drawn for StandardHeight, so a record of height 2.16 makes the bones and the
    /// ring on the ground 2.16 / 1.8 = 1.2 times as large.
    /// </summary>
    public static Soldier Create(WarriorData data, CampType camp)
    {
        var model = ModelWrapper.CreateModel3D(data.warriorName, (int)camp);
        var shadow = QualityManager.ActorShadow ? PlaneShadow.Decorate(model, PlaneShadow.DEF_HEIGHT) : null;
        var unit = Attach(data, camp, model);
        unit.planeShadow = shadow;
        unit.GrowFigure(data.height / StandardHeight);
        // The prologue is a film: it has no marks on the ground.
        if (unit.IsWujiang && Level.SpecId != Story.Prologue)
            shadow?.Encircle(camp == CampType.Red ? "sh_friend" : "sh_foe", data.height / StandardHeight, () => Alive(unit));
        return unit;
    }

    /// <summary>Makes a unit of an object that is there already.</summary>
    public static Soldier Attach(WarriorData data, CampType camp, SceneObject o)
    {
        var unit = Decorate<Soldier>(o);
        unit.BindData(data, camp);
        return unit;
    }

    /// <summary>Once for each object; <see cref="Revive"/> uses again what is bound here.</summary>
    public void BindData(WarriorData data, CampType side)
    {
        // The rename comes first, because the steps below look up tables by Object.Name and expect
        // the warrior's name there. OnDestroy gives the old name back.
        modelName = Object.Name;
        Object.Name = data.warriorName;
        // Must precede the other binding steps: they read camp, isLongRange, bodyRadius, midHeight
        // and fightData, which are set here.
        BindNumbers(data, side);
        isGirl = Utils.TryParse(ResTableFullNameWrapper.GetItem("actor", data.warriorName, "isgirl"), 0) > 0;
        job = ResTableFullNameWrapper.GetItem("actor", data.warriorName, "job");
        BindAnis(job);
        BindAttacks(data);
        BindBody(data);
        BindBones();
        // Weapons wait for BindBody, because Equip derives a weapon's layer from the layer of the
        // body.
        if (data.hasLeftHandWeapon)
            Equip(isRightHand: false, data.leftHandWeapon.weaponName);
        if (data.hasRightHandWeapon)
            Equip(isRightHand: true, data.rightHandWeapon.weaponName);
        // Needs the bones from BindBones and the star from BindStats, so it can't move up.
        PlayFxOfCharacter();
        BindChannels();
        skills.Reload(data.skill, data.mainSkillId, data.lq);
        // ClearState unsubscribes and Revive subscribes again, so a unit resting in the pool
        // doesn't hear this message.
        MsgCenter.instance.Subscribe(MsgDef.Notify_MainSkillSounding, OnMainSkillSounding);
    }

    public void BindAnis(string jobName)
    {
        if (jobName is "job60" or "job61")
        {
            string[] clips = ["hit1", "hit3", "die1", "hit1_a", "hit2_a", "hit3_a"];
            for (int id = 0; id < clips.Length; id++)
                BindAni(id, $"@{jobName}_{clips[id]}", ClipFade);
        }
        else if (jobName != "job200" && !IsWise)
            BindDefaults(jobName);
    }

    /// <summary>The clips, effects and sounds of the job's states, with the unit's own where it has some.</summary>
    public void BindDefaults(string jobName)
    {
        string[] clips = ResTableFullNameWrapper.GetResFullNamesFromStateTbl(jobName, ResType.Action);
        if (clips.Length == 0)
            return;
        // Sounds don't depend on the number of clips, so they are bound even if the check below
        // gives up.
        BindSounds();
        // Clips are bound by position. With one too few or too many, ids would point to the wrong
        // clips, so none is bound.
        if (clips.Length != Ani_Soldier.count)
        {
            LogError($"Default Animation unmatched. {clips.Length}");
            return;
        }
        string[] effects = ResTableFullNameWrapper.GetResFullNamesFromStateTbl(jobName, ResType.Fx);
        // A unit without a row of its own gets an empty one. Cell then answers "" throughout and
        // the job's effects are used.
        string[] own = ResTableContainer.GetTable("actor_res")?.GetRowAll(Object.Name) ?? [];
        for (int id = 0; id < clips.Length; id++)
        {
            // Only attacks can have an effect of the unit's own. For other clips this is -1, and
            // Cell must not be asked with it.
            int attack = Array.IndexOf(attackClips, id);
            string ownEffect = attack < 0 ? "" : Cell(own, attack);
            string subEffect = attack < 0 ? "" : Cell(own, attackClips.Length + attack);
            BindAniAndFx(id, clips[id], ClipFade, ownEffect != "" ? ownEffect : Cell(effects, id), subEffect);
        }
        // They come with every blow: made once, they are used again and again.
        foreach (int id in (int[])[.. attackClips, Ani_Soldier.hurt])
            ObjectCache.instance.WarmupPool(GetFxName(id)!, 1);
        float total = 0;
        int count = 0;
        // A shooter is timed by his first attack alone, the others by the average over their
        // attack clips.
        foreach (int id in attackClips.AsSpan(0, isLongRange ? 1 : attackClips.Length))
            CheckAtkTime(GetAniInfo(id)?.state, ref total, ref count);
        // The attack interval is the lower bound: an average of 1.2 at normal speed counts only if
        // the interval is shorter. Without any timed clip the average is taken as 0, since 0 / 0
        // would give NaN and MathF.Max would pass it on.
        secPerAtk = MathF.Max(count == 0 ? 0 : total / count / DEF_ANI_SPEED, fightData.attackInterval);
    }

    /// <summary>Sets it down on the ground. A gate stays where the battlefield has it.</summary>
    public void Place(float x, float y, Vector2 direction)
    {
        if (MeshInScene)
            return;
        laneX = x;
        StandAt(new(x, y));
        Face(direction);
        steer.SmoothedHead = direction;
        // Nothing here normalises the direction, so its length scales the first velocity: (0, 1)
        // gives exactly the unit's speed.
        vel = direction * speed;
        Object.Aside = default;
        Object.Jump();
    }

    public void Begin()
    {
        // A second call does nothing until ClearState or Revive has reset the flag.
        if (started)
            return;
        started = true;
        if (InMode(LevelBehaviour.Mode.PVE_SHOWSKILL))
        {
            // Wounded, so that healing can be shown.
            fightData.life = oriFightData.life / 2;
            // The total stays at the full value while life is halved: 1000 becomes 500 of 1000.
            fightData.totalLife = oriFightData.life;
        }
        // Bound before the gate branches off, because gates die through FallsDead as well.
        Bind(RoutineId_Soldier.Dead, DoDead, willReceiveMsg: false);
        if (IsDoor)
        {
            Bind(RoutineId_Door.Idle, DoDoorIdle, willReceiveMsg: true);
            Run(RoutineId_Door.Idle);
            return;
        }
        // RecycleState clears all routines, so they are bound anew for each life, and before
        // ResumeMode runs one of them.
        Bind(RoutineId_Soldier.Idle, DoIdle, willReceiveMsg: true);
        Bind(RoutineId_Soldier.Attack, DoAttack, willReceiveMsg: true);
        Bind(RoutineId_Soldier.Crowd, DoCrowd, willReceiveMsg: true);
        Bind(RoutineId_Soldier.Move, DoMove, willReceiveMsg: true);
        if (IsCompanion)
            Bind(RoutineId_Soldier.AutoRevive, DoAutoRevive, willReceiveMsg: true);
        ResumeMode(MoveState.Forward);
        skills.OnBattleBegin();
    }

    /// <summary>Takes it out of the fight: no skills, no buffs, nothing to strike or to walk around.</summary>
    public void ClearState()
    {
        summonOwner = null;
        skills.Clear();
        buff.Terminate();
        EnableWeaponCollision(false);
        RenderNormalQueue();
        // Both colliders are only switched off, not freed: Revive switches them on again for the
        // next life.
        cc.Enabled = false;
        hitListener?.collider?.Enabled = false;
        round = 0;
        lockCnt = 0;
        isSkilling = false;
        attackId = 0;
        isForcing = false;
        _atkSpeedFactor = 1;
        hitByAtkAning = false;
        atkState = AttackState.Stopped;
        hitBySkillState = HitBySkillState.Stopped;
        // Back to the scale kept by ReScale, which need not be 1 for a boss.
        Object.LocalScale = localScale;
        freezeCnt = 0;
        peaceTime = 0;
        isMoveSlow = false;
        detour = 0;
        SetLocalIntensity(1);
        // Stops Update from doing anything and lets Begin run again.
        started = false;
        Hush(0);
        attacker = null;
        lockTarget = null;
        moveState = MoveState.NotInMove;
        hintUseMainSkill = false;
        MsgCenter.instance.Unsubscribe(MsgDef.Notify_MainSkillSounding, OnMainSkillSounding);
        // Slow motion is shared by the whole level. Only the unit that holds it may end it, or
        // another's skill would lose its effect.
        if (Level.LastSlow == this)
            EndSlowMotion();
    }

    /// <param name="stopAll">Also what runs beside its states.</param>
    public void RecycleState(bool stopAll)
    {
        SwitchShader(ShaderType.Normal);
        HaltAndClearAllRoutines();
        if (stopAll)
        {
            StopAll();
            // StopAll can cut a hit flash short, and SwitchShader returns early if the look was
            // normal already. Without this the body would keep the last tint.
            Tint(0);
        }
        ClearState();
    }

    /// <summary>At the end of a battle: the model goes back to the cache.</summary>
    public void Recycle()
    {
        // Makes a second call harmless, so the object isn't handed to the cache twice.
        if (!Exists)
            return;
        RecycleState(stopAll: true);

        // Object and MeshInScene are read while the unit still exists. Destroy comes before the
        // cache gets the object, so that its name and bones are restored by then.
        var o = Object;
        bool isCached = !MeshInScene;
        Destroy();
        if (isCached)
            ObjectCache.instance.Recycle(o);
    }

    /// <summary>A unit from the pool begins a new life.</summary>
    public void Revive(WarriorData data)
    {
        // The setting may have been switched off since the last life. A shadow that was never made
        // isn't made here either.
        if (!QualityManager.ActorShadow)
            Utils.FreeAndNull(ref planeShadow);
        planeShadow?.Show();
        cc.Enabled = !IsWise;
        hitListener?.collider?.Enabled = true;
        // Full life and a new soldierId; the measures and clips bound by BindData stay.
        BindStats(data);
        // Loaded only if ClearState has emptied them. The skill show keeps its grade, which picks
        // the weapon to be shown.
        if (skills.Count == 0)
        {
            if (!InMode(LevelBehaviour.Mode.PVE_SHOWSKILL))
                grade = 0;
            skills.Reload(data.skill, data.mainSkillId, data.lq);
        }
        started = false;
        MsgCenter.instance.Subscribe(MsgDef.Notify_MainSkillSounding, OnMainSkillSounding);
        killCnt = 0;
        isSlain = false;
        totalDam = 0;
    }

    /// <summary>The factors work on the present measures: a second call scales again.</summary>
    public void ReScale(Vector3 scale, bool withAtkRange)
    {
        Object.LocalScale = localScale = scale;
        if (IsDoor)
            return;
        // Reach and radius lie flat on the ground and follow the mean of X and Z, while midHeight
        // follows Y: a scale of (2, 5, 4) makes them 3 and 5 times as large.
        float across = (scale.X + scale.Z) / 2;
        if (withAtkRange)
            atkRange *= across;
        midHeight *= scale.Y;
        bodyRadius *= across;
    }

    /// <summary>
    /// Replaces the measures outright, so unlike ReScale it can be called repeatedly with the same
    /// result. The object's own scale isn't touched.
    /// </summary>
    public void Resize(float height, float radius, float attackRange)
    {
        if (IsDoor)
            return;
        atkRange = attackRange;
        midHeight = height / 2;
        bodyRadius = radius;
    }

    // Poses decide where shots go, so even they follow the battle's seed.
    protected override float Chance() => Level.Rand.Randf();

    /// <summary>
    /// Must have run before BindData, which already calls skills.Reload.
    /// </summary>
    protected override void Wake()
    {
        steer = new(this);
        skills = new(this);
    }

    protected override void Update()
    {
        if (!started || !IsAlive)
            return;
        // Done on every update, while skills and the height correction below wait for the timer.
        MakeRoom();
        if (!tCheckSkill.IsReady)
            return;
        skills.Update();
        // Strategists stand far above and below the field, and gates where they were built.
        if (!IsWise && !MeshInScene && Object.Position is { Y: not 0 } at)
            Object.Position = at with { Y = 0 };
    }

    // The object lives on in the cache or in its battlefield, and must be as it was found.
    protected override void OnDestroy()
    {
        Object.Name = modelName;
        Object.Aside = default;
        // GrowFigure multiplies the present scale, so a model from the cache would grow with every
        // use if this weren't put back.
        skeleton?.LocalScale = skeletonScale;
        Utils.Free(hitListener);
        Utils.Free(cc);
        Utils.Free(actChannel);
        Utils.Free(hitChannel);
        Utils.Free(dubChannel);
    }

    private static bool InMode(LevelBehaviour.Mode gameMode) => Level.GameMode == gameMode;

    /// <summary>
    /// Rows may be shorter than their table's widest; a missing cell reads like an empty one.
    /// </summary>
    private static string Cell(string[] row, int index) => index < row.Length ? row[index] : "";

    private void BindNumbers(WarriorData data, CampType side)
    {
        camp = side;
        flag = data.flag;
        // One bit for each country, so that several fit in one mask: country 3 becomes 8. The
        // shift would make no sense for a negative number, which stands for no country.
        country = data.country < 0 ? WarriorData.COUNTRY_NONE : 1 << data.country;
        maxGrade = data.maxGrade;
        buff = new(this);
        bool isDuel =
            InMode(LevelBehaviour.Mode.PVP)
            || InMode(LevelBehaviour.Mode.PVE_LIEZHUAN)
            || InMode(LevelBehaviour.Mode.PVP_TONGTIAN);
        canPlayNormalHitAniMode = side == CampType.Black && !isDuel;
        visionRange = data.visionRange;
        atkRange = data.atkRange;
        bodyRadius = data.bodyRadius;
        midHeight = data.height / 2;
        mass = data.mass;
        maxSpeed = _speed = data.speed;
        // A record with a shot speed makes a shooter. This decides between rangeStart and
        // meleeTest, and whether his weapons get colliders.
        isLongRange = data.rangeSpeed1 > 0;
        startOffsetZ = data.startOffsetZ;
        BindStats(data);
    }

    private void BindStats(WarriorData data)
    {
        // Computed twice, so that fightData can change in battle while oriFightData keeps the
        // values of the start.
        fightData = FightData.Compute(data.data);
        oriFightData = FightData.Compute(data.data);
        soldierId = ++_soldierId;
    }

    private void BindAttacks(WarriorData data)
    {
        totalAtkCnt = attackClips.Length;
        // Counts down to the last attack that has a start frame: with atk3 and atk4 empty, 2
        // remain. A gap below a filled one isn't noticed.
        while (totalAtkCnt > 0 && ResTableFullNameWrapper.GetItem("job", job, $"atk{totalAtkCnt}StartF") == "")
            totalAtkCnt--;
        var attacks = Enumerable.Range(1, totalAtkCnt);
        if (isLongRange)
        {
            // From frames to seconds. The cast keeps the fraction: at a rate of 30, frame 12 is
            // 0.4 and not 0.
            rangeStart = [.. attacks.Select(n => (float)Frame($"atk{n}StartF") / FRAME_RATE)];
            rangeSpeed1 = data.rangeSpeed1;
            rangeSpeedY1 = data.rangeSpeedY1;
        }
        else
            meleeTest = [.. attacks.Select(n => new FrameTest(Frame($"atk{n}StartF"), Frame($"atk{n}EndF"), FRAME_RATE))];

        int Frame(string column) => ResTableFullNameWrapper.GetIntItem("job", job, column);
    }

    private void BindBody(WarriorData data)
    {
        Object.Layer = LayerManager.GetBodyLayer((int)camp);
        cc = Object.GetOrAdd<Body>();
        // Half the height up, so that the body stands on the ground: 1.8 high, its centre is at
        // 0.9.
        cc.Center = new(0, midHeight, 0);
        cc.Height = data.height;
        cc.Radius = bodyRadius;
        cc.Enabled = !IsWise;
        if (IsDoor)
        {
            hitListener = HitListener.DecorateWithBoxCollider(this, doorCenter, doorSize);
            // The box is measured in the door's depth first and then its width, the reverse of
            // doorSize.
            inRangeBox = new AABB2D(doorSize.Z, doorSize.X);
            pos = Utils.ToVec2(hitListener.Object.Position + doorCenter);
        }
        else if (IsBoss)
        {
            hitListener = HitListener.DecorateWithCapsuleCollider(this, data.height, bodyRadius + IN_RANGE_OFFSET);
            // After the listener is made with the plain radius, and before inRangeBox, which needs
            // the radius that ReScale has enlarged.
            ScaleBoss();
            canPlayNormalHitAniMode = false;
            inRangeBox = new Circle2D(bodyRadius);
        }
        else if (!IsWise)
        {
            hitListener = HitListener.DecorateWithCapsuleCollider(this, data.height, bodyRadius + IN_RANGE_OFFSET);
            // A unit with flag 0 can be reached from a little further away than its body; others
            // only at the body itself.
            inRangeBox = new Circle2D(flag == 0 ? bodyRadius + IN_RANGE_OFFSET : bodyRadius);
        }
    }

    private void ScaleBoss()
    {
        bool isGiantHunt = InMode(LevelBehaviour.Mode.PVE_WORLDBOSS) || InMode(LevelBehaviour.Mode.PVE_LIMIT_WORLDBOSS);
        // The player may field the same general as he fights against.
        if (isGiantHunt && camp == CampType.Black)
        {
            if (ResTableContainer.GetTable("deploy_world_boss")?.GetRowAll(Object.Name) is not { } row)
                return;
            // Columns 0 to 2 are the scale and column 3 is the camera's focus length. A missing or
            // unreadable cell gives the default.
            float Number(int index, float byDefault) => Utils.TryParse(Cell(row, index), byDefault);
            BecomeGiant(new(Number(0, 1), Number(1, 1), Number(2, 1)));
            BattleCamera.instance.WorldBossFocusLength = Number(3, 20);
        }
        else if (Level.SpecId == 1 && Object.Name.Contains("boss"))
            BecomeGiant(new(FirstLevelBossScale));
        else
            ReScale(new(IsMainBoss && !IsObj ? MAIN_BOSS_SCALE : 1), withAtkRange: true);
    }

    /// <summary>
    /// Reach is set after scaling and so counts from the enlarged body: a radius of 0.5 at 2.5
    /// becomes 1.25, and the reach 2.25. A shooter keeps the range of his record.
    /// </summary>
    private void BecomeGiant(Vector3 scale)
    {
        isGiant = true;
        ReScale(scale, withAtkRange: false);
        if (!isLongRange)
            atkRange = bodyRadius + GiantReach;
    }

    // The record's height is in its radius and reach already; the figure must follow, or its weapon falls short.
    private void GrowFigure(float factor)
    {
        // Only the bones grow. ReScale and ClearState overwrite the scale of the object itself,
        // and would undo it there.
        skeleton = Object.Find("bones");
        if (skeleton == null)
            return;
        skeletonScale = skeleton.LocalScale;
        skeleton.LocalScale *= factor;
    }

    private void EndSlowMotion()
    {
        Level.LastSlow = null;
        Level.SkillSlow.Clear();
        Level.SkillHighlight.Clear();
        BattleCamera.instance.StopCloseup(this, 0.1f);
    }

    /// <summary>A unit keeps no figures worth printing.</summary>
    public void PrintStatistic() { }
}
