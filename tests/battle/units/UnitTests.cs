/*
 * Runs real fights frame by frame and checks how units strike, move, die, return from the pool and
 * change sides, and how animation routines pass messages. Most tests plan a level, alter its
 * warriors, begin it on the ground and wait until the level is gaming before they touch a unit;
 * changes to a warrior's data are made before the ground begins. Duels that need still opponents
 * go through Sparring, whose stage the other tests borrow. Misses is the shared measure of whether
 * blows land.
 */
using System.Collections;
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.LocalUtils.Animations.MyTween;
using static Banners.Client.Soldier;

namespace Banners.Tests.Battle;

public sealed class UnitTests : IDisposable
{
    private readonly Sparring fight = new();

    private FightStage Stage => fight.Stage;

    public void Dispose() => fight.Dispose();

    // A fighter stops as soon as his enemy's rim is in reach, and only the box on his weapon deals damage.
    [Fact]
    public void Every_blow_of_every_fighter_lands_from_the_end_of_his_reach_and_from_close_by()
    {
        // Takes those without a ranged first attack who are no objects, since Misses places its
        // fighter within arm's reach.
        var fighters = WarriorDataDict
            .GenWarriorDataCache()
            .Values.Where(w => w.rangeSpeed1 <= 0 && !WarriorData.IsObject(w.flag))
            .ToList();
        var misses = new List<string>();
        foreach (var fighter in fighters)
        {
            // One point of normal damage shows a hit and hardly wears down the 10,000 life. A
            // fighter of magic keeps the 1000 that Plain gave him beside it.
            fight.Begin((ours, _) => ours.data.normalDamage = 1, fighter.warriorName, "xiaobing_dao");
            misses.AddRange(Misses(fight.Ours, fight.Theirs));
        }
        // Guards the filter above: with no fighters at all there would be no misses either, and
        // the test would pass without a single blow.
        Assert.InRange(fighters.Count, 25, 200);
        Assert.True(misses.Count == 0, string.Join('\n', misses));
    }

    [Theory]
    [InlineData("wujiang_bosslvbu")]
    [InlineData("wujiang_bossdongzhuo")]
    public void A_giant_reaches_those_at_his_feet(string boss)
    {
        var level = Stage.Levels.Duel(["wujiang_zhaoyun"], [boss], 1, LevelBehaviour.Mode.PVE_LIMIT_WORLDBOSS);
        // Without skills only the plain series of blows is left, which is what Misses counts.
        level.playerWarrior.Concat(level.enemyWarrior).ToList().ForEach(w => w.skill = []);
        level.playerWarrior[0].data.life = level.playerWarrior[0].data.totalLife = 1_000_000;
        // A dodged blow takes no life and would be counted as a miss.
        level.playerWarrior[0].data.dodgeRate = 0;
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        // Only the victim is halted here; Misses halts the giant himself before each series.
        FightStage.Ours[0].HaltAll();
        Assert.Empty(Misses(FightStage.Theirs[0], FightStage.Ours[0]));
    }

    [Theory]
    [InlineData("wujiang_bosslvbu")]
    [InlineData("wujiang_bossdongzhuo")]
    public void Ten_who_surround_a_giant_all_find_room_to_strike_him(string boss)
    {
        string[] melee =
        [
            "zhaoyun",
            "zhangfei",
            "lvbu",
            "sunce",
            "sunjian",
            "weiyan",
            "zuoci",
            "diaochan",
            "jiangwei",
            "dianwei",
        ];
        var level = Stage.Levels.Duel(
            [.. melee.Select(name => $"wujiang_{name}")],
            [boss],
            1,
            LevelBehaviour.Mode.PVE_LIMIT_WORLDBOSS
        );
        // With a billion life nobody falls during the 1800 frames, so a fighter without new damage
        // can only have failed to reach the giant.
        foreach (var fighter in level.playerWarrior.Concat(level.enemyWarrior))
            fighter.data.life = fighter.data.totalLife = 1_000_000_000;
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        Soldier[] ten = [.. FightStage.Ours.Where(unit => unit.IsWujiang)];
        // Each stretch is measured against its own start. Someone who strikes early and is crowded
        // out later would pass a single check at the end, but fails here in the second or third
        // stretch.
        for (int part = 0; part < 3; part++)
        {
            float[] before = [.. ten.Select(unit => unit.TotalDam)];
            FightStage.Frames(600);
            Assert.All(ten.Zip(before), one => Assert.True(one.First.TotalDam > one.Second, $"{one.First} only stood by"));
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_giant_who_is_driven_aside_stays_on_the_road_with_all_who_surround_him(int side)
    {
        string[] team = ["wujiang_zhaoyun", "wujiang_zhangfei", "wujiang_lvbu", "wujiang_weiyan", "wujiang_diaochan"];
        var level = Stage.Levels.Duel(team, ["wujiang_bosslvbu"], 1, LevelBehaviour.Mode.PVE_LIMIT_WORLDBOSS);
        foreach (var fighter in level.playerWarrior.Concat(level.enemyWarrior))
            fighter.data.life = fighter.data.totalLife = 1_000_000_000;
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        var giant = FightStage.Theirs[0];
        // The pushes go to the same side and add up, so the later ones meet a giant who may
        // already stand near the edge. Looking after each single frame also catches a unit that
        // leaves the road and comes back.
        for (int push = 0; push < 3; push++)
        {
            giant.StartRoutine(giant.DoPushback(Vector2.UnitX * side, 8, 0.3f, useCC: false));
            for (int frame = 0; frame < 240; frame++)
            {
                FightStage.Frames(1);
                // The giant is measured by his rim and has to keep within 60 percent of the road's
                // half width, which leaves the rest to those around him. They are measured by
                // their centres against the full half width.
                Assert.InRange(MathF.Abs(giant.Pos.X) + giant.BodyRadius, 0, FightStage.Level.RoadMaxX * 0.6f);
                Assert.All(FightStage.Ours, unit => Assert.InRange(MathF.Abs(unit.Pos.X), 0, FightStage.Level.RoadMaxX));
            }
        }
        // Shows that he was driven at all; one who never moved would pass the range checks too.
        Assert.True(giant.Pos.X * side > 0);
    }

    [Fact]
    public void Models_that_have_fought_and_fallen_fight_the_next_battle_like_new_ones()
    {
        string[] team = ["wujiang_zhaoyun", "wujiang_zhangfei", "wujiang_wangyi", "wujiang_guojia"];
        var course = new List<string>();
        var models = new List<HashSet<SceneObject>>();
        // Somebody else needs these models too, so that they stay in the cache.
        var assets = new List<string>();
        Array.ForEach(team, name => ModelWrapper.PrepareResOfModel(name, assets, withDefaultState: true));
        ObjectCache.instance.CacheAssets(true, "other", null, null, assets);
        for (int battle = 0; battle < 2; battle++)
        {
            // Teams and seed are the same in both rounds, so a difference between the two
            // descriptions can only come from what the first battle left on the models.
            Stage.Ground.Begin(Stage.Levels.Duel(team, team, seed: 3));
            var units = FightStage.Ours.Concat(FightStage.Theirs).ToList();
            models.Add([.. units.Select(unit => unit.Object)]);
            // Described before the first blow falls, so both rounds compare fresh units and not
            // the outcome of the fight.
            course.Add(string.Join('\n', units.Select(Build)));
            FightStage.Until(() => Stage.Ground.IsOver, 4000);
            // Somebody has to have both dealt damage and died, or the second round would get
            // models that had not been through a whole fight.
            Assert.Contains(units, unit => unit.TotalDam > 0 && !unit.IsAlive);
        }
        // Without this the comparison below would say little: equal descriptions count only if the
        // second battle used the very same objects as the first.
        Assert.True(models[0].SetEquals(models[1]));
        Assert.Equal(course[0], course[1]);

        // Bone scale and the numbers of components, colliders and children give away anything that
        // a fight has added, removed or resized and not put back.
        static string Build(Soldier unit) =>
            $"{unit} {unit.cc.Enabled} {unit.Object.Find("bones")!.Scale} {unit.Object.Components.Count} {unit.Object.GetBelow<Collider>().Count} {unit.Object.Children.Count}";
    }

    [Fact]
    public void A_soldier_from_the_pool_has_his_shadow_and_can_be_struck_again()
    {
        Stage.Ground.Begin(
            Stage.Levels.Of(LevelBehaviour.Mode.PVE_ALLWAYSATTACK, ["wujiang_zhaoyun", "wujiang_zhangfei", "wujiang_wangyi"], 1)
        );
        var deaths = new Dictionary<Soldier, int>();
        // The deaths are keyed by the soldier object itself. One who is found among Theirs
        // although a death is recorded for him is therefore taken for a fallen soldier who has
        // been sent in again.
        MsgCenter.instance.Subscribe(
            MsgDef.Notify_SoldierDead,
            unit => deaths[(Soldier)unit!] = deaths.GetValueOrDefault((Soldier)unit!) + 1
        );
        FightStage.Until(() => FightStage.Theirs.Exists(deaths.ContainsKey));
        var returned = FightStage.Theirs.Find(deaths.ContainsKey)!;
        Assert.True(returned.Object.Find("ShadowPlane")!.Active);
        Assert.True(returned.cc.Running && returned.hitListener!.collider!.Running);
        // He has to stand on the ground, at height 0, and have his full life back.
        Assert.Equal((0, returned.StartLife), (returned.Object.Position.Y, returned.Hp));
    }

    [Fact]
    public void The_fox_gets_up_again_as_long_as_her_mistress_lives()
    {
        const string Fox = "zhaohuan_huangyueying2_huli";
        var level = Stage.Levels.Duel(["wujiang_huangyueying", "wujiang_dianwei", Fox], ["wujiang_zhangfei"], 1);
        level.playerWarrior.Concat(level.enemyWarrior).ToList().ForEach(w => w.skill = []);
        // An uncommon number, so that the check below recognises this very life as restored in
        // full.
        level.playerWarrior.Find(w => w.warriorName == Fox)!.data.life = 1003;
        // Zhang Fei goes on fighting throughout; with one point of damage he cannot decide who
        // lives before the test does.
        level.enemyWarrior[0].data.normalDamage = 1;
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        var fox = FightStage.Ours.Find(unit => unit.IsSummon)!;
        fox.fightData.life = 0;
        // Getting up has two steps: she is alive again first but cannot be harmed, and only later
        // open to blows. Her life is read right when the second step begins.
        FightStage.Until(() => fox.IsAlive && !fox.CanBeDamagedBy(FightStage.Theirs[0]), 5);
        FightStage.Until(() => fox.CanBeDamagedBy(FightStage.Theirs[0]), 200);
        Assert.Equal(1003, fox.Hp);
        // The mistress is found as the one on our side who fights from afar. Once she falls, the
        // fox has to vanish instead of rising again.
        FightStage.Ours.Find(unit => unit.IsLongRange)!.fightData.life = 0;
        FightStage.Until(() => !fox.Object.Active, 100);
    }

    [Fact]
    public void A_gate_is_neither_pushed_nor_pulled_nor_frightened()
    {
        Stage.Ground.Begin(Stage.Levels.Of(LevelBehaviour.Mode.PVE_SIEGE, ["wujiang_zhaoyun"], 1));
        FightStage.Until(() => FightStage.Level.IsGaming);
        var gate = FightStage.Level.GuardBoss!;
        var place = gate.Object.Position;
        gate.buff.Enable(SkillData.BuffIds.pull, FightStage.Ours[0], null, -5, 1);
        gate.buff.Enable(SkillData.BuffIds.flee, FightStage.Ours[0], null, 1000, 1);
        gate.StartRoutine(gate.DoPushback(Vector2.UnitY, 3, 0.3f, useCC: true));
        // Gives the pull, the flight and the push, all started together, time to show. The place
        // is then compared exactly, so even a slight shift fails.
        FightStage.Frames(40);
        Assert.Equal(place, gate.Object.Position);
    }

    [Fact]
    public void The_onlookers_of_the_arena_cheer_and_rest_each_in_his_own_time()
    {
        // Set before the scene is created, so that it is in place whenever the onlookers start to
        // play.
        CoreDelegate.playSceneSoldierAni = VelkPlaySceneSoldierAni.VelkPlay;
        var arena = Templates.Create("scene_pvpnew")!;
        FightStage.Until(() => arena.GetBelow<AnimationBehaviour>().Count > 0, 30);
        var people = arena.GetBelow<AnimationBehaviour>();
        Assert.Equal(8, people.Count);
        // One who plays 1 while another plays 0 at the same moment shows that they do not move in
        // step. The first is then followed until he is back at 0, which shows that cheering ends.
        FightStage.Until(() => people.Exists(one => one.IsPlaying(1)) && people.Exists(one => one.IsPlaying(0)), 200);
        var first = people.Find(one => one.IsPlaying(1))!;
        FightStage.Until(() => first.IsPlaying(0), 100);
    }

    [Fact]
    public void A_pushed_routine_holds_the_state_under_it_even_when_it_is_halted()
    {
        var machine = new SceneObject("machine").Add<AnimationBehaviour>();
        var steps = new List<string>();
        machine.Bind(4, State, willReceiveMsg: true);
        machine.Bind(10, Cast, willReceiveMsg: false);
        machine.RunImmediate(4);
        // The state is running already, so a second Run of the same id starts nothing and returns
        // null.
        Assert.Null(machine.Run(4));
        machine.Post(10);
        machine.Post(10);
        machine.Post(8);
        // The first frame reads the first 10 and pushes the cast, which runs at once; the second
        // frame runs the cast again. That makes "message 10", "cast", "cast", with the state
        // suspended beneath.
        FightStage.Frames(2);
        machine.Post(5);
        Assert.Equal(CoroutineBehaviour.State.Suspended, machine.GetState(4));
        // Halting the pushed routine lets the state go on, and the 8 is the next message it finds.
        machine.Halt(10);
        FightStage.Frames(3);
        // The second order for the cast went with the first, and the suspended state never heard the 5.
        Assert.Equal(["message 10", "cast", "cast", "message 8"], steps);

        IEnumerator State(int id, object?[] _)
        {
            while (true)
            {
                bool any = machine.GetMessage(id, out int message, out var _);
                if (any)
                    steps.Add($"message {message}");
                // Reads one message a turn, so the orders posted together are not swallowed before
                // the first of them has pushed the cast.
                yield return message == 10 ? machine.PushRunImmediate(id, message) : null;
            }
        }

        IEnumerator Cast(int id, object?[] _)
        {
            while (true)
            {
                steps.Add("cast");
                yield return null;
            }
        }
    }

    [Fact]
    public void A_routine_that_runs_several_times_keeps_the_runs_apart()
    {
        var machine = new SceneObject("machine").Add<AnimationBehaviour>();
        var heard = new List<string>();
        machine.Bind(4, Listener, willReceiveMsg: true);
        // Taken before the runs start: the first run then carries this number and the second the
        // next one, which is how the checks below tell them apart.
        int first = machine.GenSubId();
        machine.RunImmediate(4);
        machine.RunImmediate(4);
        machine.Post(1);
        // The 1 was posted before this, so it already waits for the suspended run and is heard
        // once that run resumes. The 2 is posted during the suspension and is lost to it.
        machine.Suspend(4, first);
        FightStage.Frames(1);
        machine.Post(2);
        machine.Resume(4, first);
        // The second run is halted before another frame passes, so the 2 never reaches it either.
        // Each run ends up having heard only the 1, the second run first.
        machine.Halt(4, first + 1);
        FightStage.Frames(2);
        Assert.Equal([$"{first + 1} hears 1", $"{first} hears 1"], heard);
        Assert.Equal(CoroutineBehaviour.State.Running, machine.GetState(4, first));
        Assert.Equal(CoroutineBehaviour.State.Ended, machine.GetState(4, first + 1));

        IEnumerator Listener(int id, int subId, object?[] _)
        {
            while (true)
            {
                // Empties the whole queue in one turn, so a message missing from the list was not
                // delivered, rather than still waiting.
                while (machine.GetMessage(id, subId, out int message, out var _))
                    heard.Add($"{subId} hears {message}");
                yield return null;
            }
        }
    }

    [Fact]
    public void One_who_is_thrown_or_shoved_lands_where_the_force_has_sent_him()
    {
        fight.Begin((ours, _) => ours.mass = 50);
        var unit = fight.Ours;
        unit.StartRoutine(
            unit.DoBlowAway(
                -Vector2.UnitY,
                2,
                1,
                2,
                0.3f,
                0.3f,
                TweenType.EaseOutQuad,
                TweenType.EaseInQuad,
                TweenType.Linear,
                TweenType.Linear
            )
        );
        FightStage.Frames(9);
        // Caught in mid-flight: Object.Position.Y is the height, whereas pos.Y is the place along
        // the road.
        Assert.True(unit.Object.Position.Y > 1.5f);
        FightStage.Frames(15);
        // Sparring put him at y = -3, so the throw has carried him three units on, and he is back
        // on the ground.
        Assert.Equal((-6, 0), (unit.pos.Y, unit.Object.Position.Y));
        unit.StartRoutine(unit.DoForce(-Vector3.UnitX, 100, 1, null));
        FightStage.Frames(40);
        // With the mass of 50 set above, the force of 100 shifts him two units along x, within a
        // tenth.
        Assert.Equal(-2, unit.pos.X, 0.1);
        Assert.False(unit.isForcing);
    }

    [Fact]
    public void A_turncoat_fights_his_friends_and_falls_as_one_of_them()
    {
        var level = Stage.Levels.Duel(["wujiang_zhaoyun"], ["wujiang_zhangfei", "wujiang_weiyan"], seed: 1);
        level.playerWarrior.Concat(level.enemyWarrior).ToList().ForEach(w => w.skill = []);
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        // Our own man does nothing from here on, so the wounds awaited below come from the
        // turncoat and his friend striking each other.
        FightStage.Ours[0].HaltAll();
        var (turncoat, friend) = (FightStage.Theirs[0], FightStage.Theirs[1]);
        turncoat.buff.CampChange.TryEnable(new(FightStage.Ours[0], null, 1, 99));
        // No frame has passed since the buff was enabled: the change of sides takes effect at
        // once.
        Assert.Equal([friend], FightStage.Theirs);
        FightStage.Until(() => friend.Hp < friend.StartLife && turncoat.Hp < turncoat.StartLife, 600);
        turncoat.fightData.life = 0;
        FightStage.Until(() => !turncoat.buff.CampChange.IsEnabled);
        // Death ends the change, so he counts for his old camp again, and the one enemy boss still
        // active is the friend.
        Assert.Equal((CampType.Black, 1), (turncoat.camp, FightStage.Level.GetActiveEnemyBossCnt(CampType.Red)));
        // Each side is left with one: Zhao Yun here and the friend there, the turncoat in neither
        // list.
        Assert.Equal([1, 1], [FightStage.Ours.Count, FightStage.Theirs.Count]);
    }

    [Fact]
    public void A_taunt_turns_only_those_who_are_near()
    {
        var level = Stage.Levels.Duel(["wujiang_zhaoyun", "wujiang_guojia"], ["wujiang_zhangfei", "wujiang_weiyan"], seed: 1);
        Stage.Ground.Begin(level);
        FightStage.Until(() => FightStage.Level.IsGaming);
        var (near, far) = (FightStage.Theirs[0], FightStage.Theirs[1]);
        // Prefers someone whom neither enemy has chosen yet, since a target that was there before
        // the taunt would prove nothing.
        var taunter = FightStage.Ours.Find(unit => unit != near.lockTarget && unit != far.lockTarget) ?? FightStage.Ours[0];
        taunter.pos = near.pos;
        // The taunter stands exactly where the near one does, so the range ends 0.1 short of the
        // far one. If the two are 4 apart, it reaches 3.9.
        taunter.Taunt(Vector2.Distance(near.pos, far.pos) - 0.1f);
        FightStage.Frames(1);
        Assert.Equal((taunter, false), (near.lockTarget, far.lockTarget == taunter));
    }

    [Theory]
    [InlineData(new[] { 123, 5, 6, 7 }, new[] { 5, 6, 7 })]
    [InlineData(new[] { 10002, -11, 4, 10000, -11, 9 }, new[] { 4, 4, 9 })]
    [InlineData(new[] { -10, 10002, -3, 1, -1, 100 }, new[] { 1, 100, 1, 100 })]
    [InlineData(new[] { -5, 2, 3 }, new[] { 2, 3 })]
    public void A_groups_codes_name_its_fighters(int[] codes, int[] expected)
    {
        // In the second case 4 is named twice and 9 once; in the third the pair 1, 100 comes
        // twice. Neither the negative codes nor those of 10000 and above are named as fighters
        // themselves.
        var group = new FlockData { warriorId = [.. codes] };
        group.PreExcute();
        var named = new List<int>();
        group.ForeachWarrior(named.Add);
        Assert.Equal(expected, named);
    }

    /// <summary>Lets him strike his whole series at somebody who stands still.</summary>
    private static IEnumerable<string> Misses(Soldier fighter, Soldier dummy)
    {
        // Being an iterator, this does nothing until its result is enumerated, and the fight
        // advances as the caller reads on.
        float rim = dummy.bodyRadius + (dummy.flag == 0 ? IN_RANGE_OFFSET : 0);
        // First a hair inside the longest reach, then body against body, where a blow could pass
        // over or behind the victim.
        foreach (float distance in (float[])[fighter.atkRange + rim - 0.01f, fighter.bodyRadius + dummy.bodyRadius])
        {
            fighter.HaltAll();
            // Starts the series from its first blow, so that the blow numbers in the report fit
            // both distances.
            fighter.attackId = 0;
            fighter.Place(0, 0, Vector2.UnitY);
            dummy.Place(0, distance, -Vector2.UnitY);
            fighter.Run(RoutineId_Soldier.Attack, dummy);
            for (int blow = 1; blow <= fighter.totalAtkCnt; blow++)
            {
                // Read before the striking phase opens, so a hit on its very first frame still
                // counts.
                long life = dummy.Hp;
                FightStage.Until(() => fighter.atkState == AttackState.Attacking, 100);
                // Ends at the hit or at the end of the striking phase, whichever comes first. If
                // the life is unchanged by then, the blow has missed.
                FightStage.Until(() => fighter.atkState != AttackState.Attacking || dummy.Hp < life, 100);
                if (dummy.Hp == life)
                    yield return $"{fighter}: blow {blow} at {distance:0.0}";
                // Waits for this striking phase to close; otherwise the next turn would find it
                // still open and count the same blow twice.
                FightStage.Until(() => !fighter.bPlaying || fighter.atkState != AttackState.Attacking, 100);
                FightStage.Frames(1);
            }
        }
    }
}
