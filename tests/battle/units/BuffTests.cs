/*
 * Checks what buffs do to two sparring soldiers: changed numbers, stacking, poison, removal,
 * protection, forced movement and marks overhead. A test calls fight.Begin, whose callback can set
 * the data of both, then enables buffs with an id, a sender, a value and a duration in seconds.
 * Time passes only through FightStage, at about thirty frames a second, so the frame counts are
 * chosen to fall just before or after the end of a buff.
 */
using System.Numerics;
using Banners.Client;
using Banners.Messages;
using static Banners.Client.Soldier;
using static Banners.Messages.SkillData;

namespace Banners.Tests.Battle;

public sealed class BuffTests : IDisposable
{
    private readonly Sparring fight = new();

    private Soldier Ours => fight.Ours;
    private Soldier Theirs => fight.Theirs;

    public void Dispose() => fight.Dispose();

    /// <summary>
    /// Most values are thousandths. An increase of 250 multiplies by 1.25 and a decrease of attack
    /// by 0.75, whereas slowing and defence divide: 1 / 1.25 = 0.8. Frost of 3000 is expected to
    /// halve the speed of attack, not to quarter it. The antiCountry value is read twice, to show
    /// that it raises one country's number and leaves another's alone.
    /// </summary>
    [Fact]
    public void Every_number_that_a_buff_changes_comes_back_when_its_time_is_over()
    {
        (int Id, int Value, Func<Soldier, float> Read, float Factor)[] cases =
        [
            (BuffIds.incAtk, 250, s => s.fightData.atk, 1.25f),
            (BuffIds.decAtk, 250, s => s.fightData.atk, 0.75f),
            (BuffIds.incPhyDef, 250, s => s.fightData.phyDefPercent, 0.8f),
            (BuffIds.decPhyDef, 250, s => s.fightData.phyDefPercent, 1.25f),
            (BuffIds.incMagDef, 250, s => s.fightData.magDefPercent, 0.8f),
            (BuffIds.decMagDef, 250, s => s.fightData.magDefPercent, 1.25f),
            (BuffIds.incHit, 100, s => s.fightData.hitPercent, 1.1f),
            (BuffIds.decHit, 100, s => s.fightData.hitPercent, 0.9f),
            (BuffIds.incDodge, 250, s => s.fightData.dodgePercent, 0.8f),
            (BuffIds.incCritChance, 500, s => s.fightData._critPercent, 1.5f),
            (BuffIds.decCritChance, 500, s => s.fightData._critPercent, 0.5f),
            (BuffIds.incMoveSpeed, 250, s => s.MaxSpeed, 1.25f),
            (BuffIds.decMoveSpeed, 250, s => s.MaxSpeed, 0.8f),
            (BuffIds.incAtkSpeed, 250, s => s.atkSpeedFactor, 1.25f),
            (BuffIds.decAtkSpeed, 250, s => s.atkSpeedFactor, 0.8f),
            (BuffIds.frost, 250, s => s.MaxSpeed, 0.8f),
            (BuffIds.frost, 3000, s => s.atkSpeedFactor, 0.5f),
            (BuffIds.antiCountry, -50250, s => s.fightData.antiWuPercent, 1.25f),
            (BuffIds.antiCountry, -50250, s => s.fightData.antiShuPercent, 1),
            (BuffIds.desCountry, -50250, s => s.fightData.desWeiPercent, 1.25f),
            (BuffIds.scale, 0, s => s.atkRange * s.Object.LocalScale.X, 1.69f),
        ];
        // Gives these ratings a value other than zero, for zero times any factor is still zero and
        // would prove nothing.
        fight.Begin((ours, _) => ours.data.critRate = ours.data.antiWu = ours.data.antiShu = ours.data.desWei = 100);
        foreach (var (id, value, read, factor) in cases)
        {
            float before = read(Ours);
            Ours.buff.Enable(id, Theirs, null, value, 0.5f);
            // Half a second is about 15 frames, so the buff must still work after 14 and be gone
            // after 16.
            FightStage.Frames(14);
            // The id is part of both tuples so that a failure names the buff; rounding keeps the
            // small errors of floats out.
            Assert.Equal((id, MathF.Round(before * factor, 3)), (id, MathF.Round(read(Ours), 3)));
            FightStage.Frames(2);
            Assert.Equal((id, MathF.Round(before, 3)), (id, MathF.Round(read(Ours), 3)));
        }
        Assert.Equal(ShaderType.Normal, Ours.nowShader);
    }

    /// <summary>
    /// From an attack of 1000, one buff of 200 gives 1200 and two give 1000 × 1.2 × 1.2 = 1440.
    /// Were the second call of the same sender added and not renewed, it would be 1728.
    /// </summary>
    [Fact]
    public void A_sender_renews_his_buff_and_two_senders_add_up_until_one_dies()
    {
        fight.Begin();
        Ours.buff.Enable(BuffIds.incAtk, Ours, null, 200, 9);
        Ours.buff.Enable(BuffIds.incAtk, Ours, null, 200, 9);
        Ours.buff.Enable(BuffIds.incAtk, Theirs, null, 200, 9);
        Assert.Equal(1440, Ours.fightData.atk, 0.01);
        // The life is set directly, without a blow; one frame is then enough for the dead sender's
        // share to go, long before its nine seconds are over.
        Theirs.fightData.life = 0;
        FightStage.Frames(1);
        Assert.Equal(1200, Ours.fightData.atk, 0.01);
    }

    [Fact]
    public void Poison_bites_at_once_and_then_every_second()
    {
        // A defence of 250 lets 1000 / 1250 of the poison through, so each bite takes 500 × 0.8 =
        // 400. In 2.5 seconds it bites at 0, 1 and 2, which makes 1200, and the sender is credited
        // with it.
        fight.Begin((_, theirs) => theirs.data.normalDefense = 250);
        Theirs.buff.Enable(BuffIds.poison, Ours, null, 500, 2.5f);
        Assert.Equal(Sparring.Life - 400, Theirs.Hp);
        FightStage.Frames(150);
        Assert.Equal((Sparring.Life - 1200, 1200), (Theirs.Hp, MathF.Round(Ours.TotalDam)));
    }

    [Fact]
    public void Purifying_ends_the_bad_and_dispelling_the_good_that_does_not_last()
    {
        fight.Begin();
        // A duration of -1 means lasting, which is why this good buff must survive the dispelling.
        Ours.buff.Enable(BuffIds.incAtk, Ours, null, 100, -1);
        foreach (int id in (int[])[BuffIds.incHit, BuffIds.hpShield, BuffIds.fire, BuffIds.freeze, BuffIds.reflect])
            Ours.buff.Enable(id, Theirs, null, 1000, 9);
        Ours.buff.Enable(BuffIds.dispel, Theirs, null, 1, 0);
        // Dispelling takes the hit bonus and the shield. Reflect stays although its time is
        // limited, and the harmful buffs are left to purify. The list is in the order of ids, as
        // Enabled counts upward.
        Assert.Equal([BuffIds.incAtk, BuffIds.reflect, BuffIds.fire, BuffIds.freeze], Enabled(Ours));
        Ours.buff.Enable(BuffIds.purify, Ours, null, 1, 0);
        Assert.Equal([BuffIds.incAtk, BuffIds.reflect], Enabled(Ours));
        Assert.Equal(ShaderType.Normal, Ours.nowShader);
    }

    /// <summary>
    /// A ctrlShield of -2 wards off two stuns and lets the third through. Immunity goes by bits:
    /// bit 10 covers stuns and bit 9 does not.
    /// </summary>
    [Theory]
    [InlineData(BuffIds.incAtk, 100, 0)]
    [InlineData(BuffIds.ctrlShield, -2, 2)]
    [InlineData(BuffIds.immune, -(1 << 10), 3)]
    [InlineData(BuffIds.immune, -(1 << 9), 0)]
    [InlineData(BuffIds.invincible, 0, 3)]
    public void What_wards_off_three_stuns(int guard, int value, int wardedOff)
    {
        fight.Begin();
        Ours.buff.Enable(guard, Ours, null, value, 9);
        // Counts the attempts after which he is free. No frame passes between them, so a stun that
        // lands stays for the later attempts, and free is the number warded off before it.
        int free = Enumerable
            .Range(0, 3)
            .Count(_ =>
            {
                Ours.buff.Enable(BuffIds.stun, Theirs, null, 1000, 1);
                return !Ours.IsStunned;
            });
        Assert.Equal(wardedOff, free);
    }

    /// <summary>
    /// The movement is measured along Y from the start at -3: 0 is held fast, 2 is pulled towards
    /// the enemy, and -4 is driven away from him.
    /// </summary>
    [Theory]
    [InlineData(BuffIds.stun, 1000, 0)]
    [InlineData(BuffIds.freeze, 1000, 0)]
    [InlineData(BuffIds.enchant, 1000, 0)]
    [InlineData(BuffIds.pull, -2, 2)]
    [InlineData(BuffIds.flee, 1000, -4)]
    public void A_runner_is_held_pulled_or_driven_back_and_then_goes_on(int id, int value, float moved)
    {
        fight.Begin((ours, _) => ours.speed = 4);
        Ours.Run(RoutineId_Soldier.Move, MoveState.Forward);
        // Takes away the speed he got from starting to run, so that what follows is the work of
        // the buff.
        Ours.vel = Vector2.Zero;
        Ours.buff.Enable(id, Theirs, null, value, 1.2f);
        // Just under the 1.2 seconds of the buff, about 36 frames. Afterwards he has to reach and
        // hurt the enemy without a new order.
        FightStage.Frames(35);
        Assert.Equal(moved, Ours.pos.Y + 3, 0.3);
        FightStage.Until(() => Theirs.Hp < Sparring.Life, 200);
    }

    [Fact]
    public void Amplified_damage_counts_only_against_those_whom_it_is_meant_for()
    {
        fight.Begin();
        const int burning = 2;
        // The value holds two numbers: the factor 3 above the lower 16 bits and the condition 2 in
        // them. The factor is 1 until the enemy burns, then 3.
        Ours.buff.Amplifier.TryEnable(new(Ours, null, (3 << 16) + burning, -1));
        float before = Ours.buff.Amplifier.AmpleFactor(Theirs);
        Theirs.buff.Enable(BuffIds.fire, Ours, null, 1, 9);
        Assert.Equal((1, 3), (before, Ours.buff.Amplifier.AmpleFactor(Theirs)));
    }

    [Fact]
    public void Nobody_aims_at_the_hidden()
    {
        fight.Begin();
        Theirs.buff.Enable(BuffIds.hide, Theirs, null, 0, 4);
        Ours.Run(RoutineId_Soldier.Move, MoveState.Seek, Theirs);
        // The hiding lasts about 120 frames. At 115 nobody may have been hurt, and the order to
        // seek must still be in force once it ends.
        FightStage.Frames(115);
        Assert.Equal(Sparring.Life, Theirs.Hp);
        FightStage.Until(() => Theirs.Hp < Sparring.Life, 120);
    }

    [Fact]
    public void Two_marks_over_one_head_take_turns_and_leave_nothing()
    {
        fight.Begin();
        Ours.buff.Enable(BuffIds.silence, Theirs, null, 1000, 4);
        Ours.buff.Enable(BuffIds.decAtk, Theirs, null, 100, 4);
        var seen = new List<string>();
        for (int turn = 0; turn < 4; turn++)
        {
            // Looks after 35, 70, 105 and 140 frames. The first three fall within the four seconds
            // and must find one mark at a time, in turn; the last comes after both have ended and
            // must find none.
            FightStage.Frames(35);
            seen.Add(string.Join('+', Ours.Top!.Children.Select(child => child.Name).Where(name => name.Contains("_buff_"))));
        }
        Assert.Equal(["fx_person_buff_down", "fx_person_buff_silence", "fx_person_buff_down", ""], seen);
    }

    private static IEnumerable<int> Enabled(Soldier unit) => Enumerable.Range(0, BuffIds.totalCnt).Where(unit.buff.IsEnabled);
}
