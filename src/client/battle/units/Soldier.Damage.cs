using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The sums of being hit and healed.</summary>
public sealed partial class Soldier
{
    /// <summary>However strong a country's resistance, this share gets through.</summary>
    private const float LeastCountryFactor = 0.05f;

    /// <summary>How good a fighter is by his numbers alone: at bearing blows and magic, and at dealing them.</summary>
    public readonly record struct CombatAbility(float php, float mhp, float pdps, float mdps, float tankFactor, float dpsFactor)
    {
        public static CombatAbility CalNormalFightAbility(FightData stats, float attacksPerSec)
        {
            float life = stats.life * (1 + stats.dodgeRate / stats.DODGE_FACTOR);
            float php = life * (1 + stats.normalDefense / stats.DEF_FACTOR);
            float mhp = life * (1 + stats.magicDefense / stats.DEF_FACTOR);
            float pdps = stats.normalDamage * attacksPerSec;
            float mdps = stats.magicDamage * attacksPerSec;
            float tankFactor = (php + mhp) * (php + mhp) * 0.001f / (pdps + mdps);
            return new(php, mhp, pdps, mdps, tankFactor, 1 / tankFactor);
        }
    }

    public bool IsAlive => fightData is { life: > 0 };
    public long Hp => fightData?.life ?? 0;
    public long StartLife => oriFightData.life;
    public long TotalLife => fightData.totalLife == 0 ? fightData.life : fightData.totalLife;
    public float leftHpRate => fightData == null ? 0 : (float)fightData.life / oriFightData.life;
    public float TotalDam => totalDam;
    public int KillCnt => killCnt;

    public static bool Alive([NotNullWhen(true)] Soldier? unit) => unit is { IsAlive: true };

    /// <summary>Gives life up to the unit's full life, unless it is barred from that kind of healing. Returns the gain.</summary>
    public static int DoHeal(int healId, int amount, Soldier target)
    {
        if (target.buff.Immunity.Immune(healId))
            return 0;
        long before = target.fightData.life;
        target.fightData.life = Math.Min(before + amount, target.fightData.totalLife);
        return (int)(target.fightData.life - before);
    }

    /// <summary>Gives a share of its full life back to a unit that has just lost its last.</summary>
    public static void DoRevive(Soldier target, float fraction)
    {
        if (target.IsAlive)
            return;
        int life = (int)(target.oriFightData.totalLife * fraction);
        target.fightData.life = life;
        target.PlaySpecialOnce(SpecialFX.sf_autoRevive);
        target.ShowGain(FightHUDInfoType.HealHp, life);
    }

    public bool AliveTest(ClipState clip) => IsAlive;

    public bool CanBeDamagedBy(Soldier enemy) =>
        !buff.IsEnabled(SkillData.BuffIds.invincible) && !buff.Immunity.Immune(enemy.fightData);

    /// <summary>Rolls a plain attack and works out what it takes away; the unit's shields are used up by this.</summary>
    public HitDamType NormalDamageBy(Soldier enemy, out float dam)
    {
        dam = 0;
        if (!CanBeDamagedBy(enemy))
            return HitDamType.Normal;
        var type = RollHit(enemy, critOnEdge: true);
        if (type == HitDamType.Miss)
            return type;
        float raw = Spread(enemy.fightData.atk * (type == HitDamType.Crit ? enemy.oriFightData.critMulti : 1));
        ((ReflectBuff)buff.GetBuff(SkillData.BuffIds.reflect)).TryReflect(enemy, raw);
        dam = DamageAfterDefense(enemy, raw);
        enemy.Credit(dam);
        return type;
    }

    /// <summary>The same for a skill. One that is stronger against this unit always counts as critical.</summary>
    public HitDamType SkillDamageBy(Soldier enemy, Skill skill, out float dam)
    {
        dam = 0;
        if (!CanBeDamagedBy(enemy))
            return HitDamType.Normal;
        var type = RollHit(enemy, critOnEdge: false);
        if (type == HitDamType.Miss)
            return type;
        dam = DamageAfterDefense(enemy, Spread(skill.Dam * (type == HitDamType.Crit ? enemy.oriFightData.skillCritMulti : 1)));
        float factor = skill.GetSkillDamFactor(this);
        dam *= factor;
        enemy.Credit(dam);
        return factor > 1 ? HitDamType.Crit : type;
    }

    /// <summary>Shields first, then defence, then the two countries.</summary>
    public float DamageAfterDefense(Soldier enemy, float raw)
    {
        bool isPhy = enemy.oriFightData.isPhyAtk;
        float dam =
            DamAfterShield(raw, isPhy ? DamType.Phy : DamType.Mag) * (isPhy ? fightData.phyDefPercent : fightData.magDefPercent);
        return dam <= 0 ? 0 : DamAfterCountry(enemy, dam);
    }

    /// <summary>The shield of that kind takes what it can, then the one that takes anything.</summary>
    public float DamAfterShield(float dam, DamType type)
    {
        float left = type switch
        {
            DamType.Phy => Absorb(SkillData.BuffIds.phyShield, dam),
            DamType.Mag => Absorb(SkillData.BuffIds.magShield, dam),
            _ => dam,
        };
        if (left != 0)
            left = Absorb(SkillData.BuffIds.hpShield, left);
        if (left < dam)
            ShowHudText(FightHUDInfoType.Enbuff, SkillData.BuffIds.hpShield);
        return left;

        float Absorb(int shield, float amount) => ((DamageShield)buff.GetBuff(shield)).TryShield(amount);
    }

    public float DamAfterCountry(Soldier enemy, float dam)
    {
        float bonus = country switch
        {
            WarriorData.COUNTRY_WEI => enemy.fightData.desWeiPercent,
            WarriorData.COUNTRY_SHU => enemy.fightData.desShuPercent,
            WarriorData.COUNTRY_WU => enemy.fightData.desWuPercent,
            WarriorData.COUNTRY_QUN => enemy.fightData.desQunPercent,
            _ => 0,
        };
        float resistance = enemy.country switch
        {
            WarriorData.COUNTRY_WEI => fightData.antiWeiPercent,
            WarriorData.COUNTRY_SHU => fightData.antiShuPercent,
            WarriorData.COUNTRY_WU => fightData.antiWuPercent,
            WarriorData.COUNTRY_QUN => fightData.antiQunPercent,
            _ => 0,
        };
        return MathF.Max(LeastCountryFactor, 1 + bonus - resistance) * dam;
    }

    /// <summary>Takes life away and tells of it. The unit's own states notice when it was the last.</summary>
    public void DecHp(float dHp, HitDamType type, Soldier enemy)
    {
        if (!Level.IsGaming || !IsAlive)
            return;
        int lost = 0;
        if (dHp > 0)
        {
            var ratio = (DamLamda)buff.GetBuff(SkillData.BuffIds.damLamda);
            lost = Whole(dHp * ratio.GetDamLamda(enemy.fightData.isPhyAtk ? DamType.Phy : DamType.Mag));
            LoseLife(lost, type, enemy);
        }
        if (type is < HitDamType.Miss or > HitDamType.Crit)
        {
            LogError("Unreachable state");
            type = HitDamType.Miss;
        }
        if (type == HitDamType.Miss || lost >= 1)
            ShowHudText((FightHUDInfoType)type, lost);
    }

    /// <summary>All that a plain attack does to the numbers of both; returns its damage.</summary>
    public float DoHitByAttack(Soldier enemy)
    {
        var type = NormalDamageBy(enemy, out float dam);
        DecHp(dam, type, enemy);
        if (type == HitDamType.Miss)
            return 0;
        skills.AccQiByDamage(dam);
        ((AtkBite)enemy.buff.GetBuff(SkillData.BuffIds.atkBite)).TryBite(dam);
        return dam;
    }

    /// <summary>Lets a text float over the unit.</summary>
    public void ShowHudText(FightHUDInfoType type, int val) =>
        GlobalDelegate.showFightHUDText?.Invoke(this, Level.FromLeftToRight(camp), type, val);

    private static int Whole(float amount) => (int)MathF.Round(amount);

    private static float Spread(float dam) => dam * (1 + (Level.Rand.Randf() * 2 - 1) * damPerturb);

    // One draw decides both: misses lie at the low end, critical hits at the high one.
    private HitDamType RollHit(Soldier enemy, bool critOnEdge)
    {
        float hit = Math.Clamp(enemy.fightData.hitPercent * fightData.dodgePercent, 0, 1);
        float critFrom = 1 - hit + hit * (1 - FightData.GetCritPercentOf(enemy.fightData, fightData));
        float draw = Level.Rand.Randf();
        if (draw <= 1 - hit)
            return HitDamType.Miss;
        return draw > critFrom || critOnEdge && draw == critFrom ? HitDamType.Crit : HitDamType.Normal;
    }

    private void LoseLife(int lost, HitDamType type, Soldier enemy)
    {
        fightData.life -= lost;
        if (IsAlive)
            skills.AccHurt(lost);
        else if (buff.GetBuff(SkillData.BuffIds.autoRevive) is AutoRevive { IsEnabled: true } secondLife)
        {
            DoRevive(this, secondLife.Val);
            secondLife.Terminate();
            return;
        }
        else
        {
            isSlain = true;
            enemy.CreditKill();
        }
        Announce(type, lost);
    }

    /// <summary>Generals count their damage, and that of those they have summoned.</summary>
    private void Credit(float dam) =>
        (
            IsWujiang ? this
            : IsSummon ? summonOwner
            : null
        )?.totalDam += dam;

    // Poison still kills when whoever gave it has fallen.
    private void CreditKill()
    {
        if (camp == CampType.Red)
            (IsSummon ? summonOwner : this)?.killCnt += 1;
        if (IsAlive && IsWujiang)
            skills.AccQiByEnemyDead();
    }

    private void ShowGain(FightHUDInfoType type, int gain)
    {
        if (gain < 1)
            return;
        ShowHudText(type, gain);
        Announce(HitDamType.Normal, -gain);
    }

    private void Announce(HitDamType type, int lost) =>
        MsgCenter.instance.Broadcast(MsgDef.Notify_DecreaseBlood, new object[] { this, type, lost });
}
