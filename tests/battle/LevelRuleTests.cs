/*
 * Checks the rules by which a level brings in its groups, ends and reports the result, along with
 * some rules of the field such as walls, presses and darkness. Most tests build a level with
 * Quiet, where nobody attacks unasked, begin it on the stage, and bring about deaths with Kill.
 * Outcome then tells whether the fight goes on or, once it is over, who won. Kill and Outcome both
 * step frames, so time passes in them.
 */
using System.Numerics;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Client.LevelBehaviour;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

public sealed class LevelRuleTests : IDisposable
{
    private const string General = "wujiang_zhaoyun",
        Rival = "wujiang_lvbu",
        Footman = "xiaobing_dao";

    private readonly FightStage stage = new();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_group_enters_in_rows_and_tops_up_where_it_stopped()
    {
        var level = Quiet(Mode.PVE, [General], [Footman]);
        // Twice a row for archers with a gap in the middle, written in the stored form.
        level.enemyFlockData[0] = new()
        {
            posY = 40,
            dirY = -1,
            typeId = FlockData.TYPE_CONTI_ORIGIN,
            fightMode = (int)FightMode.Passive,
            warriorId = [10002, 113, 0, -1, 0, 10000, -1, 0],
            createCnt = 3,
            supplementCnt = 2,
            supplementDt = 1,
        };
        stage.Ground.Begin(level);
        Assert.Equal([new(2.5f, 40), new(-2.5f, 40), new Vector2(2.5f, 43.5f)], Theirs.Select(unit => unit.Pos));

        // One death leaves two, and for sixty frames nobody follows. Only when a second has fallen
        // do the supplements come, and not before 25 more frames have passed.
        Kill(Theirs[0]);
        Frames(60);
        Assert.Equal(2, Theirs.Count);
        Kill(Theirs[0]);
        Frames(25);
        Assert.Single(Theirs);
        Until(() => Theirs.Count > 1, 10);
        // The two newcomers go on in the list where the first three stopped, at row 1 column 2,
        // but their places are counted from 40 again and not from behind the third man.
        Assert.Equal(
            [(new(-2.5f, 40), 1, 2), (new Vector2(0, 42.5f), 2, 0)],
            Theirs.Skip(1).Select(unit => (unit.Pos, unit.RowId, unit.ColId))
        );
    }

    /// <summary>
    /// In PVE every foe must fall, and the general's death loses the fight although his footman
    /// lives. In PVP the death of the rival is enough, and that of a footman decides nothing.
    /// </summary>
    [Theory]
    [InlineData(Mode.PVE, Rival, null)]
    [InlineData(Mode.PVE, Rival + " " + Footman, true)]
    [InlineData(Mode.PVE, General, false)]
    [InlineData(Mode.PVP, Footman, null)]
    [InlineData(Mode.PVP, Rival, true)]
    [InlineData(Mode.PVE_HEROS, General, false)]
    public void Deaths_decide_by_the_rules_of_the_mode(Mode mode, string fallen, bool? won)
    {
        stage.Ground.Begin(Quiet(mode, [General, "xiaobing_dun"], [Rival, Footman]));
        foreach (string name in fallen.Split(' '))
            Kill(Theirs.Concat(Ours).First(unit => unit.Object.Name == name));
        Assert.Equal(won, Outcome());
    }

    /// <summary>
    /// In a defence the gate is ours: its fall loses, the general's does not, and the fight is won
    /// when the foes are gone. In a siege the gate is theirs: its fall wins, killing the others
    /// does not, and the general's death loses.
    /// </summary>
    [Theory]
    [InlineData(Mode.PVE_DEF, "gate", false)]
    [InlineData(Mode.PVE_DEF, "general", null)]
    [InlineData(Mode.PVE_DEF, "general enemies", true)]
    [InlineData(Mode.PVE_SIEGE, "gate", true)]
    [InlineData(Mode.PVE_SIEGE, "enemies", null)]
    [InlineData(Mode.PVE_SIEGE, "general", false)]
    public void A_gate_decides_a_siege_and_a_defence(Mode mode, string fallen, bool? won)
    {
        stage.Ground.Begin(stage.Levels.Of(mode, [General], 1));
        if (fallen.Contains("general"))
            Kill(Ours[0]);
        if (fallen.Contains("gate"))
            Kill(Level.GuardBoss!);
        // One foe at a time, over many frames, because more may enter after the first are dead.
        // Doors are spared, and the loop ends early when the fight is decided.
        for (int frame = 0; frame < 120 && fallen.Contains("enemies") && Level.IsGaming; frame++)
        {
            if (Theirs.Find(unit => !unit.IsDoor) is { } enemy)
                Kill(enemy);
            Frames(1);
        }
        Assert.Equal(won, Outcome());
    }

    [Fact]
    public void A_general_who_is_a_giant_as_a_foe_keeps_his_size_among_friends()
    {
        stage.Ground.Begin(stage.Levels.Of(Mode.PVE_WORLDBOSS, ["wujiang_yuji"], 1));
        Assert.Equal((1, 1.75f), (Ours[0].localScale.Y, Theirs[0].localScale.Y));
    }

    [Fact]
    public void A_victorious_team_stands_before_the_camera_side_by_side()
    {
        stage.Ground.Begin(Quiet(Mode.PVP, [General, "wujiang_dianwei", "wujiang_weiyan"], [Rival]));
        Kill(Theirs[0]);
        Assert.True(Outcome());
        var seen = Ours.ConvertAll(unit => BattleCamera.instance.camera!.ToViewport(unit.Object.Position));
        Assert.Equal(3, seen.Count(at => at is { X: > 0.2f and < 0.8f, Y: > 0.25f and < 0.5f }));
        // Pairs each place, sorted from left to right, with its right neighbour: three generals
        // give two pairs, and each must be more than a tenth of the picture apart.
        Assert.True(
            seen.Select(at => at.X).Order().Zip(seen.Select(at => at.X).Order().Skip(1)).All(p => p.Second - p.First > 0.1f)
        );
    }

    [Fact]
    public void No_stratagem_falls_on_the_field_after_the_end()
    {
        var level = Quiet(Mode.PVP, [General], [Rival]);
        var strategist = WarriorDataDict.GenWarriorDataCache()["wujiang_enemywise"];
        level.enemyWiseSkill = new() { skill = [strategist.skill[0]], data = strategist.data };
        stage.Ground.Begin(level);
        Assert.Equal(1, Strategists());
        Kill(Theirs[0]);
        Assert.True(Outcome());
        Assert.Equal(0, Strategists());

        // Counts active ones, so a strategist who is merely hidden after the end is as good as
        // gone.
        static int Strategists() => World.All<Soldier>().Count(unit => unit.IsWise && unit.Object.Active);
    }

    [Fact]
    public void A_fight_whose_last_winner_dies_in_the_hour_of_victory_still_ends()
    {
        stage.Ground.Begin(Quiet(Mode.PVP, [General], [Rival]));
        Kill(Theirs[0]);
        // The verdict stands from the moment the last foe fell, so this death must neither turn it
        // nor keep the fight from reaching its end.
        Kill(Ours[0]);
        Assert.True(Outcome());
    }

    [Fact]
    public void A_last_group_that_ends_on_a_gap_is_beaten_all_the_same()
    {
        var level = Quiet(Mode.PVE, [General], [Footman]);
        // Nobody comes of this last entry, so the victory must not wait for him.
        level.enemyFlockData[0].warriorId.Add(-10);
        stage.Ground.Begin(level);
        Kill(Theirs[0]);
        Frames(20);
        Assert.True(Outcome());
    }

    [Fact]
    public void The_summary_tells_the_fallen_the_wounded_and_those_who_never_entered()
    {
        var level = Quiet(Mode.PVE, [General], ["wujiang_dianwei", "wujiang_weiyan", Rival]);
        // Two of the three enter, and the last never does. The wounds set next are from before
        // this fight and count in bloodLoss but not in bloodLossThisRound: 100 earlier and 20 now
        // give 120 and 20. One who never entered is not reported as alive.
        level.enemyFlockData[0].createCnt = 2;
        level.enemyWarrior[1].data.life -= 100;
        level.enemyWarrior[2].data.life -= 7;
        stage.Ground.Begin(level);
        long whole = Theirs[0].TotalLife;
        Kill(Theirs[0]);
        Theirs[0].fightData.life -= 20;
        Level.TimeOut();

        Assert.False(Outcome());
        Assert.Equal(
            [("wujiang_dianwei", false, whole, (int)whole), ("wujiang_weiyan", true, 120, 20), (Rival, false, 7, 0)],
            stage.Ground.Summary!.enemyInfo.Select(enemy => (enemy.name, enemy.alive, enemy.bloodLoss, enemy.bloodLossThisRound))
        );
    }

    [Fact]
    public void The_kills_of_common_soldiers_are_shared_and_the_rest_goes_to_the_last()
    {
        List<PlayerInfoOnBattleEnd> generals = [new() { killCnt = 1 }, new(), new() { killCnt = 2 }];
        // Seven among three is 2 each with 1 left over for the last: 1 + 2, 0 + 2 and 2 + 2 + 1.
        ShareKills(generals, 7);
        Assert.Equal([3, 2, 5], generals.Select(general => general.killCnt));
    }

    [Fact]
    public void A_refused_start_uncovers_the_game_before_it_warns()
    {
        List<string> steps = [];
        // Both callbacks write into one list, so the order of the calls can be compared.
        SysDelegate.hideBattleLoading = () => steps.Add("uncovered");
        SysDelegate.showWarning = (_, text, _, _, _) => steps.Add(text);
        Level.LevelResponse("923", null);
        Assert.Equal(["uncovered", VelkLocalizationWrapper.getLocalStr("923")], steps);
        Assert.False(Level.IsLeveling);
    }

    [Fact]
    public void A_series_keeps_its_field_and_a_level_is_refused_while_another_is_held()
    {
        Level.StartSeqLevel(Quiet(Mode.PVP, [General], [Rival]), keepScene: true);
        stage.Ground.AwaitLevel();
        var field = World.Find("scene_julu")!;
        // The sides are exchanged, so had this level been accepted, the rival would stand first
        // among ours.
        Level.StartSeqLevel(Quiet(Mode.PVP, [Rival], [General]), keepScene: true);
        Frames(20);
        Assert.Equal(General, Ours[0].Object.Name);

        stage.Ground.Begin(Quiet(Mode.PVP, [Rival], [General]));
        // The same field serves the next level and goes only when the ground is cleared.
        Assert.True(field.Exists);
        stage.Ground.Clear();
        Assert.False(field.Exists);
    }

    [Theory]
    [InlineData(Mode.PVE, true)]
    [InlineData(Mode.PVP, false)]
    public void A_press_on_a_general_on_the_field_is_reported_where_the_player_commands(Mode mode, bool reported)
    {
        stage.Ground.Begin(Quiet(mode, [General], [Rival]));
        object? tapped = null;
        MsgCenter.instance.Subscribe(MsgDef.Notify_ClickWujiang, unit => tapped = unit);
        // The camera leaps to its place in the first frame.
        Frames(2);
        // He is pressed where he is seen.
        Ours[0].Object.Aside = new(0, 0, 1.2f);
        // Aside shifts where he is drawn, not where he stands, so the press is aimed at the drawn
        // place, one unit above its origin.
        var seen = Ours[0].Object.Drawn.Translation + Vector3.UnitY;
        Input.Press(BattleCamera.instance.camera!.ToScreen(seen).AsVector2());
        Frames(2);
        Assert.Equal(reported ? Ours[0] : null, tapped);
    }

    [Fact]
    public void The_field_stays_dark_until_the_last_caster_is_done()
    {
        stage.Ground.Begin(Quiet(Mode.PVE, [General], [Rival]));
        Level.SkillHighlight.Enable(Ours[0], Highlight.Type.Release);
        Level.SkillHighlight.Enable(Theirs[0], Highlight.Type.Release);
        // Two casters hold the darkness, so ending one leaves the light at 0.3. They have to be
        // counted; a mere switch would bring it back too early.
        Level.SkillHighlight.DisableOne();
        Assert.Equal(0.3f, InitBehaviour.Intensity);
        Level.SkillHighlight.DisableOne();
        Assert.Equal(1, InitBehaviour.Intensity);
    }

    /// <summary>
    /// The walls met here are at x = 6, y = 60 and y = -20. From (3, -17) along (0.6, -0.8) the
    /// side is 3 / 0.6 = 5 away and the end 3 / 0.8 = 3.75, so 3.75 is allowed. The wish is
    /// shortened in place, and the result tells whether it was.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0, 8, 6)]
    [InlineData(0, 55, 0, 1, 8, 5)]
    [InlineData(3, -17, 0.6f, -0.8f, 8, 3.75f)]
    [InlineData(0, 0, 0, 1, 8, 8)]
    public void A_move_ends_at_the_nearer_wall(float x, float y, float dirX, float dirY, float wish, float allowed)
    {
        stage.Ground.Begin(Quiet(Mode.PVE, [General], [Rival]));
        Assert.Equal(allowed < wish, Level.TestIfKnockwall(new(x, y), new(dirX, dirY), ref wish));
        Assert.Equal(allowed, wish, 0.001f);
    }

    /// <summary>
    /// Taking his life is not enough: the game removes him in a later frame. Waiting for that lets
    /// a caller use Theirs[0] again for the next one.
    /// </summary>
    private static void Kill(Soldier unit)
    {
        unit.fightData.life = 0;
        Until(() => !Level.GetUs(unit.Camp).Contains(unit), 60);
    }

    /// <summary>None while the fight goes on.</summary>
    private bool? Outcome()
    {
        if (Level.IsGaming)
            return null;
        // The fight is decided before its summary is there, so the closing scenes get up to 300
        // frames.
        Until(() => stage.Ground.IsOver, 300);
        return stage.Ground.Summary!.isWin;
    }

    /// <summary>Both sides stand where they are put, and have no skills.</summary>
    private LevelInfo Quiet(Mode mode, string[] ours, string[] theirs)
    {
        // The duel is changed before it begins, so that no skill or advance disturbs the places
        // and deaths a test counts on.
        var level = stage.Levels.Duel(ours, theirs, 1, mode);
        foreach (var group in level.playerFlockData.Concat(level.enemyFlockData))
            group.fightMode = (int)FightMode.Passive;
        foreach (var warrior in level.playerWarrior.Concat(level.enemyWarrior))
        {
            warrior.skill.Clear();
            warrior.mainSkillId = -1;
        }
        return level;
    }
}
