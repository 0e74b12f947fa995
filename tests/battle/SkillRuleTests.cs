/*
 * Single rules of the client's fight are checked here, from rage and grades to halos, summons,
 * aiming and flight. Most tests alter a skill's definition, open a small fight with it through
 * SkillRange, step the world by frames and then look at the units. Changes to a skill come before
 * Open, as the level is built and begun there. Texts shown above the units are caught in a list,
 * through a static hook that is set for each test and taken away after it.
 */
using System.Numerics;
using Banners.Client;
using Banners.Client.LocalUtils.AdditionalMath;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.SkillData;
using static Banners.Tests.Battle.FightStage;
using static Banners.Tests.Battle.SkillRange;

namespace Banners.Tests.Battle;

public sealed class SkillRuleTests : IDisposable
{
    /// <summary>
    /// Frames counts steps of the world, and thirty of them make a second of real time.
    /// </summary>
    private const int Second = 30;

    private readonly SkillRange range = new();
    private readonly List<(Component Unit, FightHUDInfoType Kind)> texts = [];

    /// <summary>
    /// The hook is static and would outlive the test, so Dispose sets it back to null.
    /// </summary>
    public SkillRuleTests() => GlobalDelegate.showFightHUDText = (unit, _, kind, _) => texts.Add((unit, kind));

    /// <summary>
    /// He is searched for anew at each use, so tests that kill him or need the same man later keep
    /// him in a local.
    /// </summary>
    private static Soldier Officer => Theirs.Find(unit => unit.IsBoss)!;

    public void Dispose()
    {
        GlobalDelegate.showFightHUDText = null;
        range.Dispose();
    }

    [Fact]
    public void RageComesWithTimeAndWoundsIsCappedAndCanBeLocked()
    {
        var mage = range.Open("wujiang_guojia", [range.Definition("guojia0")])!;
        // Wounds bring rage too, so a blow that landed would spoil the exact numbers below.
        foreach (var unit in Ours.Concat(Theirs))
            unit.totalAtkCnt = 0;
        Frames(Second);
        Assert.Equal(0, mage.RageVal);
        Frames(15 * Second);
        Assert.Equal(30, mage.RageVal);

        mage.fightData.qiDamFactor = 2;
        // Life / 200 is half a percent of his full life; with the factor 2 that makes one point,
        // from 30 to 31.
        mage.skills.AccQiByDamage(Life / 200f);
        Assert.Equal(31, mage.RageVal, 3);
        // With this value the buff locks the bar for one second: the 50 points added next are lost
        // and not kept for later.
        mage.buff.Enable(BuffIds.immune, mage, null, -(1 << 20), 1);
        mage.skills.AddQi(50);
        Assert.Equal(31, mage.RageVal, 3);
        Frames(Second + 1);
        // Nobody has to make up for rage that he never had.
        mage.skills.AddQi(-500);
        // The bar stops at 0. Were the debt of -469 kept, the next 500 would bring 31 and not the
        // full 100.
        Assert.Equal(0, mage.RageVal);
        mage.skills.AddQi(500);
        Assert.Equal((100, 1), (mage.RageVal, mage.MainSkillReadyRate));
    }

    [Fact]
    public void SkillsThatRideOnAttacksTakeTurns()
    {
        var (first, second) = (range.Definition("jiangwei2"), range.Definition("jiangwei2"));
        first.triggerVal = 2;
        second.triggerVal = 3;
        var skills = range.Open("wujiang_jiangwei", [first, second])!.skills;
        // -1 is a plain blow, and other results are the skill's index plus 10. The counts run one
        // after the other: the first skill comes on the second blow, the second three blows later,
        // and so the pattern repeats after five.
        Assert.Equal([-1, 10, -1, -1, 11, -1, 10, -1, -1, 11], Enumerable.Range(0, 10).Select(_ => skills.GetRoundSkillId()));
    }

    [Fact]
    public void AHushLastsAsLongAsTheSoundOfARageSkillHoweverSlowTheWorldIs()
    {
        var roar = range.Definition("zhangfei0");
        // The second number of a debuff group is its chance in thousandths, so 1000 makes the
        // effect certain.
        roar.debuffs[1] = 1000;
        var hero = range.Open("wujiang_zhangfei", [roar], ArmTheOfficer)!;
        Until(() => Officer.IsMainSkillRunning);
        var officer = Officer;
        // The officer's own cast must have gone silent first, or the usual volume might be
        // measured during a hush.
        Until(() => hero.otherSkillSounding == 0);
        float usual = officer.hitChannel.Volume;
        Order(hero);
        Until(() => officer.otherSkillSounding > 0, Second);
        Assert.InRange(officer.hitChannel.Volume, 0.4f * usual, 0.8f * usual);
        // The sound's length is turned into frames of real time. One frame before its end the hush
        // still holds, and three frames later it must be gone, although the cast has slowed the
        // world meanwhile.
        Frames((int)(Sound.Find("sound_ready")!.Length * Second) - 1);
        Assert.Equal(1, officer.otherSkillSounding);
        Frames(3);
        Assert.Equal((0, usual), (officer.otherSkillSounding, officer.hitChannel.Volume));
    }

    [Theory]
    [InlineData("0 4, 0 14, 1 4", 0.5f, 4)] // the larger of two crowds
    [InlineData("0 4, 0 6, 3 5", 1, 5)] // crowds that touch are one
    [InlineData("0 4, 0 -3, 2 -3", 1, -3)] // more stand behind
    [InlineData("0 40, 0 6, 2 40", 0, 6)] // only one is in reach
    [InlineData("0 40, 0 50, 2 40", 0, 2)] // nobody is
    public void AMageAimsWhereMostEnemiesStand(string places, float x, float y)
    {
        // Each row gives one "x y" place for each of the three foes. With the mage at zero, the
        // expected point is the middle of the chosen crowd: (0, 4), (0, 6) and (3, 5) give (1, 5).
        var mage = range.Open("guojia");
        mage.pos = Vector2.Zero;
        foreach (
            var (enemy, place) in Theirs.Zip(places.Split(", ").Select(place => Array.ConvertAll(place.Split(' '), float.Parse)))
        )
            enemy.pos = new(place);
        Assert.Equal(new(x, y), mage.skills.MainSkill!.AimPos(LOCK_MOST_DENSE_POS));
    }

    [Fact]
    public void ASkillThatCanStopAnOfficerSlowsTheWorldAndStopsHim()
    {
        var roar = range.Definition("zhangfei0");
        roar.debuffs[1] = 1000;
        var hero = range.Open("wujiang_zhangfei", [roar], ArmTheOfficer)!;
        Until(() => Officer.IsMainSkillRunning);
        Order(hero);
        // The world runs at a fiftieth of its speed, and the level remembers who slowed it.
        Assert.Equal((0.02f, hero), (Clock.Scale, Level.LastSlow));

        // A second of real time for him, next to none for the officer.
        Frames(Second + 2);
        Assert.Equal((1, null, false), (Clock.Scale, Level.LastSlow, Officer.IsMainSkillRunning));
        // The broken cast has cost the officer his rage, and his figure is back at its own size.
        Assert.Equal((0, Officer.localScale), (Officer.RageVal, Officer.Object.LocalScale));

        var officer = Officer;
        officer.fightData.life = 0;
        Frames(2 * Second);
        // The text came when he was stopped; his death afterwards must not bring it a second time.
        Assert.Equal([(officer, FightHUDInfoType.Interupted)], texts.Where(text => text.Kind == FightHUDInfoType.Interupted));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACasterWhoLeavesWhileHePreparesLeavesNoDarknessAndNoMarks(bool dies)
    {
        var healer = range.Open("caiwenji");
        Order(healer);
        Frames(Second / 2);
        // The darkness and the marks must be there first, or finding none later would prove
        // nothing.
        Assert.True(InitBehaviour.Intensity < 1 && Marks().Any());
        if (dies)
            healer.fightData.life = 0;
        else
            healer.Lose();
        Frames(Second);
        Assert.Equal(1, InitBehaviour.Intensity);
        Assert.Empty(Marks());

        static IEnumerable<Renderer> Marks() => World.All<Renderer>().Where(renderer => renderer.Object.Name == "sh_aim");
    }

    [Fact]
    public void TheRageSkillCutsAnotherAndOneBarCastsOnce()
    {
        // Skill 0 is the rage skill; these two become 1 and 2 and start only through ToRelease.
        var (slow, waiting) = (Unprompted("zhaoyun2"), Unprompted("zhaoyun2"));
        slow.bootTime = waiting.bootTime = 3;
        var hero = range.Open("wujiang_zhaoyun", [range.Definition("zhaoyun0"), slow, waiting])!;
        Frames(5 * Second);
        hero.skills.GetSkill(1).ToRelease();
        Frames(2);
        // This is asked for while skill 1 still runs, so when the bar fills there is both a cast
        // to cut and one in waiting.
        hero.skills.GetSkill(2).ToRelease();
        hero.AutoReleaseMainSkill = true;
        hero.SetMainQ(100);
        Until(() => hero.IsMainSkillRunning, Second / 2);
        Until(() => !hero.IsMainSkillRunning);
        // The full bar paid for one cast. For five seconds more the rage skill must not run again,
        // even with automatic release on.
        for (int frame = 0; frame < 5 * Second; frame++)
        {
            Assert.False(hero.IsMainSkillRunning);
            Frames(1);
        }
    }

    [Fact]
    public void ThePlayerIsObeyedInEveryStepOfAnotherCast()
    {
        var song = range.Definition("caiwenji0");
        song.prepareSec = 0;
        var hero = range.Open("wujiang_caiwenji", [song, Unprompted("caiwenji1")])!;
        Frames(Second);
        bool isCasting = true;
        // Each round lets the other cast run one frame longer before the order comes: 1, 2, 3 and
        // so on. The loop ends after the round in which that cast was already over, so no step of
        // it is passed by.
        for (int step = 1; isCasting; step++)
        {
            hero.skills.GetSkill(1).ToRelease();
            Frames(step);
            isCasting = hero.isSkilling;
            Cast(hero);
        }
    }

    [Fact]
    public void WoundsRaiseTheGradeAndTheRageSkillSpendsIt()
    {
        var hero = range.Open("xiahoudun");
        Frames(5 * Second);
        // Damage is divided by attack, so that only the grade's own factor is compared.
        float plain = hero.skills.MainSkill!.Dam / hero.fightData.atk;
        hero.SetMainQ(40);
        float rage = hero.RageVal;
        // Hurt worth 55% of full life is reported straight to the skills. It lifts him to grade 2
        // and must leave the rage as it was.
        hero.skills.AccHurt(Life * 0.55f);
        Frames(Second);
        Assert.Equal((2, rage), (hero.grade, hero.RageVal));
        Assert.Equal(plain * 1.6f, hero.skills.MainSkill!.Dam / hero.fightData.atk, 3);
        Cast(hero);
        // The cast brings the grade back to 0, and with it the rage skill of the lowest grade.
        Assert.Equal((0, "xiahoudun0"), (hero.grade, hero.MainSkillName));
    }

    [Fact]
    public void ANewGradeBringsItsWeaponButNotASpentSkillAgain()
    {
        var sage = range.Open("zhugeliang");
        Frames(5 * Second);
        Assert.True(sage.buff.IsEnabled(BuffIds.hpShield));
        // The shield from the start is wiped by hand, so one found after the grade has risen could
        // only come from a second cast.
        sage.buff.Terminate();
        Cast(sage);
        Frames(Second);
        Assert.Equal((1, "equip1_11_12", false), (sage.grade, sage.rightWeaponName, sage.buff.IsEnabled(BuffIds.hpShield)));
    }

    [Fact]
    public void AnAreaHitsOnceInEachWindowAndPushesOnlyInTheLast()
    {
        var hero = range.Open("wujiang_dianwei", [range.Definition("dianwei0")])!;
        Frames(5 * Second);
        var victim = hero.skills.MainSkill!.LockNearest(Theirs)!;
        Assert.False(hero.Object.Find("fx_person_whirl")!.Active);
        // Switching the whole figure on must not switch on the whirl, which belongs to the cast
        // alone.
        Banners.Client.LocalUtils.Utils.SetActive(hero.Object, true);
        Assert.False(hero.Object.Find("fx_person_whirl")!.Active);

        List<bool> pushed = [];
        Order(hero);
        // Life is read before each frame and compared after it, so a frame with a loss counts as
        // one hit, and the push is noted at that moment.
        for (long life = victim.Hp; hero.isSkilling; life = victim.Hp)
        {
            Frames(1);
            if (victim.Hp < life)
                pushed.Add(victim.isForcing);
        }
        Assert.Equal([false, false, true], pushed);
    }

    [Theory]
    [InlineData("zhouyu", 3)]
    [InlineData("jiangwei", 1)]
    public void OnlyAnIndependentAreaOutlastsItsBrokenCast(string general, int hits)
    {
        var skill = range.Definition(general + "0");
        skill.breakableAfterPrepare = true;
        skill.debuffs.Clear();
        var hero = range.Open("wujiang_" + general, [skill])!;
        Frames(6 * Second);
        // Earlier texts are dropped, so that the first one from here on names somebody whom this
        // cast has hit.
        texts.Clear();
        Order(hero);
        Until(() => texts.Count > 0);
        var victim = texts[0].Unit;
        // The stun breaks the cast right after its first hit. An area bound to the caster ends
        // there with 1; an independent one goes on to 3.
        hero.buff.Enable(BuffIds.stun, Officer, null, 1000, 3);
        Frames(2 * Second);
        Assert.Equal(hits, texts.Count(text => text.Unit == victim));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2.4f, true)]
    [InlineData(2.6f, false)]
    public void ABlowIsStoppedAsLongAsThatIsOfferedWhoeverStandsInTheWay(float after, bool inTime)
    {
        var hero = range.Open("wujiang_zhaoyun", [range.Definition("zhaoyun0")], ArmTheOfficer)!;
        Frames(6 * Second);
        // Behind him, so that his own blow goes the other way.
        Officer.pos = hero.pos - new Vector2(0, 2.5f);
        // The place in the fight and the figure in the scene are separate values, so both are
        // moved; the fight's Y is the scene's Z.
        Officer.Object.Position = new(Officer.pos.X, 0, Officer.pos.Y);
        hero.SetMainQ(100);
        Officer.SetMainQ(100);
        Until(() => Officer.IsMainSkillRunning);
        // The offer ends between 2.4 and 2.6 seconds into the officer's cast, some 72 and 78
        // frames.
        Frames((int)(after * Second));
        Assert.Equal(inTime, hero.CanInterruptEnemyMainSkillRightNow);
        long life = Ours.Sum(unit => unit.Hp);
        hero.TryReleaseMainSkill();
        Frames(4 * Second);
        // In time, the text appears and nobody on our side loses life. Too late, there is no text
        // and the blow lands.
        Assert.Equal(
            (inTime, inTime),
            (texts.Contains((Officer, FightHUDInfoType.Interupted)), life == Ours.Sum(unit => unit.Hp))
        );
    }

    [Fact]
    public void AHaloReachesEnemiesWhoComeLaterAndEndsWithItsOwner()
    {
        var hero = range.Open("zhangliao");
        Frames(Second);
        var (enemy, friend) = (Officer, Ours.Find(unit => unit != hero)!);
        Assert.True(enemy.buff.IsEnabled(BuffIds.decAtk), "His halo has not come with him.");
        enemy.buff.Terminate();
        // This puts him back to the state before his entry, and the message below announces the
        // officer as if he had just come.
        hero.started = false;
        MsgCenter.instance.Broadcast(MsgDef.Notify_SoldierCreate, enemy);
        Assert.False(enemy.buff.IsEnabled(BuffIds.decAtk), "He weakens them before he has entered.");
        hero.started = true;
        foreach (var unit in (Soldier[])[enemy, friend])
            MsgCenter.instance.Broadcast(MsgDef.Notify_SoldierCreate, unit);
        Assert.Equal((true, false), (enemy.buff.IsEnabled(BuffIds.decAtk), friend.buff.IsEnabled(BuffIds.decAtk)));
        hero.fightData.life = 0;
        Frames(3);
        // The halo dies with its owner, and the officer's attack returns to its original value.
        Assert.Equal(enemy.oriFightData.atk, enemy.fightData.atk, 2);
    }

    [Fact]
    public void ASummonHasItsShareReplacesTheOneBeforeAndRunsOut()
    {
        var call = Unprompted("zhangjiao1");
        var master = range.Open("wujiang_zhangjiao", [call])!;
        Soldier[] Titans() => [.. Ours.Where(unit => unit.IsSummon && unit.IsAlive)];
        master.skills.GetSkill(0).ToRelease();
        Frames(2 * Second);
        var first = Assert.Single(Titans());
        // The last but one number of the last group is the titan's share of his master's attack,
        // in thousandths.
        float share = call.enbuffs[^2] / 1000f;
        Assert.InRange(first.fightData.atk / master.oriFightData.atk, share, share + 0.02f);

        master.skills.GetSkill(0).ToRelease();
        Frames(2 * Second);
        Assert.NotSame(first, Assert.Single(Titans()));
        // With the two seconds already stepped, the second titan has had 21 seconds by now and
        // must be gone.
        Frames(19 * Second);
        Assert.Empty(Titans());
    }

    [Fact]
    public void MasterWaterMirrorStandsAmongFourBanners()
    {
        var master = range.Open("bossshuijing");
        Order(master);
        Until(() => Ours.Exists(unit => unit.IsSummon));
        Assert.Equal(
            ["hong -1.5 0", "huang 1.5 0", "lan 0 -1.5", "lv 0 1.5"],
            Ours.Where(unit => unit.IsSummon)
                .Select(unit =>
                    $"{unit.Object.Name.Split("baqi")[1]} {unit.pos.X - master.pos.X:0.#} {unit.pos.Y - master.pos.Y:0.#}"
                )
                .Order()
        );
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.8f, 0.125f)]
    [InlineData(0.5f, 0.3f)]
    public void ToughnessGrowsWithLostLifeUpToItsCap(float life, float raise)
    {
        var tough = range.Definition("sunce2");
        // Each group is target, buff, value and time in thousandths of a second. The rows fit half
        // of lost life over remaining life: 0.5 * 0.2 / 0.8 = 0.125. At half life that would be
        // 0.5, and the second group's 300 caps it at 0.3.
        tough.enbuffs = [ENBUFF_TARGET_ME, BuffIds.tough, 500, 2000, ENBUFF_TARGET_ME, BuffIds.toughP, 300, 0];
        var hero = range.Open("wujiang_sunce", [tough])!;
        Frames(10);
        hero.fightData.life = (long)(Life * life);
        Frames(2);
        Assert.Equal(1 + raise, hero.fightData.atk / hero.oriFightData.atk, 3);
        // The buff's 2000 thousandths are over, so the raise ends although the life is still
        // missing.
        Frames(2 * Second);
        Assert.Equal(1, hero.fightData.atk / hero.oriFightData.atk, 3);
    }

    [Fact]
    public void BrokenGroupsAreLeftOutWithOneLine()
    {
        var skill = range.Definition("guojia1");
        // The first group has a negative id and the last stops after two of its four numbers. The
        // sound one between them must still work.
        skill.enbuffs = [ENBUFF_TARGET_ME, -4, 1, 1, ENBUFF_TARGET_ME, BuffIds.incAtk, 100, 5000, ENBUFF_TARGET_ME, BuffIds.heal];
        var mage = range.Open("wujiang_guojia", [skill])!;
        Frames(Second);
        Assert.True(mage.buff.IsEnabled(BuffIds.incAtk));
        Assert.Contains("2 broken groups", Assert.Single(range.Errors));
        // The error was expected, so it is taken off the list again.
        range.Errors.Clear();
    }

    [Theory]
    [InlineData(12, 0, 6)]
    [InlineData(12, -2, 0)]
    [InlineData(0, 0, 0)]
    public void AnArcComesDownOnItsTarget(float distance, float rise, float speedUp)
    {
        const float Speed = 12;
        var shot = new SceneObject("shot");
        var target = new Vector3(0, rise, distance);
        FlySolver.GrvFlyInit(Vector3.Zero, target, Speed, speedUp, out float g, out var way);
        // One step more than the flight needs: 12 / 12 * 30 + 1 gives 31. A distance of zero still
        // gets one step. At this speed a frame covers 0.4, which the tolerance of 0.5 allows for.
        for (int frame = 0; frame < distance / Speed * Second + 1; frame++)
        {
            Frames(1);
            FlySolver.GrvFlyUpdate(g, Speed, way, ref speedUp, shot);
        }
        Assert.InRange(Vector3.Distance(shot.Position, target), 0, 0.5f);
    }

    /// <summary>
    /// Open calls this after it has emptied the foes' skills and before the fight begins, so the
    /// officer keeps this one.
    /// </summary>
    private void ArmTheOfficer(LevelInfo level) =>
        level.enemyWarrior.Find(unit => WarriorData.IsBoss(unit.flag))!.skill = [range.Definition("officer0")];

    /// <summary>A skill that waits for the test's order.</summary>
    private SkillData Unprompted(string name)
    {
        var skill = range.Definition(name);
        skill.triggerType = TRIGGER_PROCEDURE;
        return skill;
    }
}
