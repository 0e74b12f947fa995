/*
 * Checks the arithmetic of a fight: defence, chance to hit, critical blows, shields, rage, kills
 * and revival. Each test prepares both soldiers in the callback of fight.Begin, then calls a
 * damage method directly or lets one attack run, and compares with numbers derived from an attack
 * of 1000 and a life of 10,000. Ratings are mostly thousandths. Where chance decides, many blows
 * are struck and grouped by kind.
 */
using Banners.Client;
using static Banners.Client.Soldier;
using static Banners.Messages.SkillData;

namespace Banners.Tests.Battle;

/// <summary>Every expected number is worked out by hand.</summary>
public sealed class DamageTests : IDisposable
{
    private readonly Sparring fight = new();

    private Soldier Ours => fight.Ours;
    private Soldier Theirs => fight.Theirs;

    public void Dispose() => fight.Dispose();

    [Theory]
    [InlineData(0, 0, 0, 1000)]
    [InlineData(250, 0, 0, 800)] // 1000 / (1000 + 250)
    [InlineData(99_000, 0, 0, 150)] // 15 % always get through
    [InlineData(1000, 300, 100, 600)] // a half, × (1 + 0.3 - 0.1)
    [InlineData(0, 0, 1500, 50)] // a country never takes more than 95 %
    public void Defence_and_countries_take_their_share(int defence, int bonus, int resistance, float expected)
    {
        // The values of 777 sit in fields that must not count here, those of another country and
        // the magic defence; if one were read by mistake, the result would be off.
        fight.Begin(
            (ours, theirs) =>
            {
                ours.data.desWei = bonus;
                ours.data.desWu = theirs.data.antiWu = theirs.data.magicDefense = 777;
                theirs.data.normalDefense = defence;
                theirs.data.antiShu = resistance;
            }
        );
        Assert.Equal(expected, Theirs.DamageAfterDefense(Ours, 1000), 0.01);
    }

    /// <summary>
    /// Both shares are of all blows: in the first case 0.8 hit and 0.15 of those are critical, so
    /// 0.12. In the third, 9000 / 1500 would be 6, but the chance stops at 0.85.
    /// </summary>
    [Theory]
    [InlineData(100, 100, 300, 75, 0.2, 0.12)] // hits 400 / 500; of those (300 - 75) / 1500 are critical
    [InlineData(200, 400, 0, 0, 0.375, 0)] // hits 1.25 × 400 / 800
    [InlineData(100, 0, 9000, 0, 0, 0.85)]
    [InlineData(-900, 9000, 0, 300, 0.8, 0)] // the floors: 0.8 × 0.25
    public void Blows_miss_and_strike_critically_as_often_as_the_ratings_say(
        int hit,
        int dodge,
        int crit,
        int antiCrit,
        double misses,
        double crits
    )
    {
        // With so many blows a share strays by about 0.003 as a rule, well inside the tolerance of
        // 0.01.
        const int Blows = 20_000;
        fight.Begin(
            (ours, theirs) =>
            {
                ours.data.hitRate = hit;
                ours.data.critRate = crit;
                theirs.data.dodgeRate = dodge;
                theirs.data.antiCritRate = antiCrit;
                theirs.data.normalDefense = 250;
            }
        );
        // A lookup gives an empty group for a kind that did not occur, so the cases without misses
        // or critical blows need no branch.
        var blows = Enumerable
            .Range(0, Blows)
            .Select(_ => (Kind: Theirs.NormalDamageBy(Ours, out float dam), dam))
            .ToLookup(b => b.Kind, b => b.dam);
        Assert.Equal(misses, blows[HitDamType.Miss].Count() / (double)Blows, 0.01);
        Assert.Equal(crits, blows[HitDamType.Crit].Count() / (double)Blows, 0.01);
        Assert.All(blows[HitDamType.Miss], dam => Assert.Equal(0, dam));
        // Defence leaves 800 of 1000, which varies by 5% to 760 and 840. A critical blow takes 1.5
        // times that, 1140 to 1260.
        Assert.All(blows[HitDamType.Crit], dam => Assert.InRange(dam, 1139.9, 1260.1));
        Assert.Equal(760, blows[HitDamType.Normal].Min(), 1f);
        Assert.Equal(840, blows[HitDamType.Normal].Max(), 1f);
    }

    [Fact]
    public void A_skill_multiplies_the_attack_and_has_a_critical_factor_of_its_own()
    {
        fight.Begin(
            (ours, theirs) =>
            {
                Sparring.GiveRageSkill(ours);
                ours.skill[0].damFactor = 2.5f;
                ours.data.critRate = 750;
                theirs.data.normalDefense = 250;
            }
        );
        var hits = Enumerable
            .Range(0, 2000)
            .Select(_ => (Kind: Theirs.SkillDamageBy(Ours, Ours.skills.MainSkill!, out float dam), dam))
            .ToLookup(h => h.Kind, h => h.dam);
        // 1000 × 2.5 × 0.8 = 2000, and a critical hit of the skill takes 1.8 times that, not the
        // 1.5 of a plain blow. A rating of 750 makes about half of the hits critical, so both
        // averages rest on many values.
        Assert.Equal(2000, hits[HitDamType.Normal].Average(), 10f);
        Assert.Equal(3600, hits[HitDamType.Crit].Average(), 15f);
    }

    [Fact]
    public void Shields_take_a_blow_before_defence_its_own_kind_first()
    {
        fight.Begin((_, theirs) => theirs.data.normalDefense = 1000);
        Theirs.buff.Enable(BuffIds.phyShield, Theirs, null, 30, 9);
        Theirs.buff.Enable(BuffIds.magShield, Theirs, null, 900, 9);
        Theirs.buff.Enable(BuffIds.hpShield, Theirs, null, 50, 9);
        // From 100 the shields take 30 and 50, and defence halves the remaining 20. Were defence
        // applied first, the shields would swallow the whole blow. The magic shield is still
        // there, since this blow is physical.
        Assert.Equal(10, Theirs.DamageAfterDefense(Ours, 100), 0.01);
        Assert.Equal([BuffIds.magShield], Enumerable.Range(0, BuffIds.totalCnt).Where(Theirs.buff.IsEnabled));
        Assert.Equal([(FightHUDInfoType.Enbuff, BuffIds.hpShield)], fight.Texts);
    }

    /// <summary>
    /// DecHp gets 100 directly, so the loss shows the ratio itself: two and a half times, two
    /// thirds rounded to 67, and unchanged where the ratio is for magic.
    /// </summary>
    [Theory]
    [InlineData(-30150, 250)]
    [InlineData(-11050, 67)]
    [InlineData(-20150, 100)] // magic only
    public void A_damage_ratio_works_on_its_kind_of_damage(int value, int lost)
    {
        fight.Begin();
        Theirs.buff.Enable(BuffIds.damLamda, Theirs, null, value, 9);
        Theirs.DecHp(100, HitDamType.Normal, Ours);
        Assert.Equal(Sparring.Life - lost, Theirs.Hp);
    }

    [Fact]
    public void Rage_comes_from_striking_from_being_struck_and_from_a_kill()
    {
        fight.Begin(
            (ours, theirs) =>
            {
                Sparring.GiveRageSkill(ours);
                Sparring.GiveRageSkill(theirs);
                ours.data.attackInterval = 3;
            }
        );
        // Puts the enemy within reach and facing him, so the first blow falls without a run. The
        // interval of 3 seconds then gives 3 × 6 = 18 rage.
        Theirs.Place(0, Ours.pos.Y + 1.5f, -Ours.ForwardDir);
        Ours.Run(RoutineId_Soldier.Attack, Theirs);
        FightStage.Until(() => Theirs.Hp < Sparring.Life);
        // 6 for each second that a blow takes; who shoots gets 2 for each hundredth of his life, the others 4/3.
        Assert.Equal(18, Ours.RageVal, 0.01);
        Assert.Equal((Sparring.Life - Theirs.Hp) / 100f * 2, Theirs.RageVal, 0.02);
        // A blow of 1000 is ten hundredths of his life and gives 13.3 rage. The kill below adds 1
        // to that and to the 18 he had.
        float taken = Ours.DoHitByAttack(Theirs) / 100 * 4 / 3;
        Theirs.DecHp(Sparring.Life, HitDamType.Normal, Ours);
        Assert.Equal(18 + taken + 1, Ours.RageVal, 0.01);
        Assert.Equal(1, Ours.KillCnt);
    }

    [Fact]
    public void Whom_the_poison_of_a_fallen_general_kills_is_still_his()
    {
        fight.Begin();
        // He is dead before the damage is dealt in his name, and the kill must still be counted
        // for him.
        Ours.fightData.life = 0;
        Theirs.DecHp(Sparring.Life, HitDamType.Normal, Ours);
        Assert.Equal(1, Ours.KillCnt);
    }

    [Fact]
    public void Whom_his_own_blow_kills_no_bite_brings_back()
    {
        fight.Begin();
        // Half of his blow of 950 to 1050 comes back, 475 to 525, which is more than the 100 he
        // has left. His life must stay below zero; healing from the bite would lift it out of the
        // range.
        Ours.fightData.life = 100;
        Ours.buff.Enable(BuffIds.atkBite, Ours, null, 1000, 9);
        Theirs.buff.Enable(BuffIds.reflect, Theirs, null, 500, 9);
        Theirs.HitByAttack(Ours);
        Assert.InRange(Ours.Hp, 100 - 525, 100 - 475);
    }

    [Fact]
    public void A_second_life_comes_once_and_is_no_kill()
    {
        fight.Begin();
        // 300 thousandths of 10,000 give the 3000 he rises with. The first deadly blow is no kill,
        // and the second, equal one finds the revival used up although its duration was unlimited.
        Theirs.buff.Enable(BuffIds.autoRevive, Theirs, null, 300, -1);
        Theirs.DecHp(50_000, HitDamType.Crit, Ours);
        Assert.Equal((3000, 0), (Theirs.Hp, Ours.KillCnt));
        Theirs.DecHp(50_000, HitDamType.Crit, Ours);
        Assert.False(Theirs.IsAlive);
    }
}
