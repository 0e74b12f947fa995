using System.Collections;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>How a unit takes a hit.</summary>
public sealed partial class Soldier
{
    private const float FlashSec = 0.2f,
        FlashEvery = 0.6f;

    /// <summary>Stones and dust that fly off a gate.</summary>
    private const string DoorHitFx = "fx_scene_zc_new_shashi_hit";

    private float nextFlash;

    /// <summary>It can neither move nor attack nor cast.</summary>
    public bool IsStunned =>
        hitBySkillState is HitBySkillState.Push or HitBySkillState.Bounce
        || buff.IsEnabled(SkillData.BuffIds.stun)
        || buff.IsEnabled(SkillData.BuffIds.pull)
        || buff.IsEnabled(SkillData.BuffIds.flee)
        || buff.IsEnabled(SkillData.BuffIds.freeze)
        || ((Enchant)buff.GetBuff(SkillData.BuffIds.enchant)).BeEnchanted;

    public bool IsSilenced => buff.IsEnabled(SkillData.BuffIds.silence);
    public bool CanBeInterrupted => skills.MayBeInterrupted && !buff.IsEnabled(SkillData.BuffIds.invincible);
    public bool CanPlayNormalHitAni =>
        canPlayNormalHitAniMode && atkState != AttackState.Attacking && !CanNotMove && CanBeInterrupted;

    /// <summary>A blow or a plain shot has reached it.</summary>
    public void HitByAttack(Soldier enemy)
    {
        if (!IsAlive || !Alive(enemy))
            return;
        Remember(enemy);
        if (DoHitByAttack(enemy) <= 0)
            return;
        if (CanPlayNormalHitAni)
        {
            hitByAtkAning = true;
            PlayHurtAniAndDub(Ani_Soldier.hurt, EndHitByAtkAni);
        }
        ShowHitBy(enemy);
        // His count has moved on to the next attack already.
        int attack = (enemy.attackId == 0 ? enemy.totalAtkCnt : enemy.attackId) - 1;
        if (attack >= 0)
            PlayBlow(hitChannel, enemy.hitSounds[attack], BlowVolume);
    }

    public void HitBySkill(Skill skill)
    {
        if (!IsAlive || !Alive(skill.Owner))
            return;
        Remember(skill.Owner);
        skill.SkillHit(this);
    }

    /// <summary>A gate shakes as its damage has left it, whatever clip is asked for.</summary>
    public void PlayHurtAniAndDub(int aniId, Action? onEnd)
    {
        if (IsDoor)
            aniId = Ani_Door.hurtFull + (int)doorIdleState;
        if (HasClip(aniId))
            PlayAnimationOnce(aniId, null, AliveTest, onEnd, fade: true, 1);
        else
            onEnd?.Invoke();
        if (!IsDoor && otherSkillSounding < 1)
            dubManager.DubHurt();
    }

    public void EndHitByAtkAni() => hitByAtkAning = false;

    public void HitBySkillEnded()
    {
        hitBySkillState = HitBySkillState.Stopped;
        if (IsAlive && buff.IsEnabled(SkillData.BuffIds.stun))
            Play(Ani_Soldier.stun, randomStart: false, fade: true);
    }

    private void Remember(Soldier enemy)
    {
        if (Alive(attacker) && attacker.soldierId == attackerId)
            return;
        attacker = enemy;
        attackerId = enemy.soldierId;
    }

    // Generals shrug off soldiers; between themselves they flash too.
    private void ShowHitBy(Soldier enemy)
    {
        // With a rest in between, or whoever is beset by ten would be nothing but a white shape.
        if ((IsDoor || IsBoss && enemy.IsBoss) && Clock.Real >= nextFlash)
        {
            nextFlash = Clock.Real + FlashEvery;
            PlayHitHighlightFX(FlashSec);
            if (IsDoor && QualityManager.HitFx)
                PlayOnSelf(DoorHitFx);
        }
        if (!IsDoor && (!IsBoss || enemy.IsBoss) && chest != null && GetFxName(Ani_Soldier.hurt) is { Length: > 0 } spark)
            FXManager.instance.PlayLocalNoPreempt(spark, chest, null, null);
    }
}
