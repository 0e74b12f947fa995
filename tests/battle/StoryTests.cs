/*
 * Plays the scripted stages and checks their dialogues, phases, clock and survivors. Fight plays a
 * level through and hands back its summary, while Begin only starts one, so that the test steps
 * the frames itself with Until, Frames or ProvingGround.Step and can act in a chosen phase. Much
 * turns on Clock.Scale, which dialogues and slow motion lower and which must be 1 again once they
 * are over.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Game;
using static Banners.Tests.Battle.FightStage;

namespace Banners.Tests.Battle;

public sealed class StoryTests : IDisposable
{
    private readonly FightStage stage = new();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(Story.Village, "PVE_01_01_", "DAQIAO SUNJIAN OVER", "wujiang_sunjian")]
    [InlineData(Story.RageLesson, "PVE_01_S_", "1 2 3 4", "wujiang_zhaoyun")]
    [InlineData(Story.Rescue, "PVE_01_07_", "1 2 3 4 5 6", "wujiang_sunshangxiang")]
    public void The_told_stages_are_won_within_a_minute_without_a_tap(int story, string prefix, string dialogues, string winner)
    {
        stage.Ground.Hand = Hand.None;
        for (int seed = 1; seed <= 8; seed++)
        {
            // Odd seeds read for 90 frames and even ones for 1, so slow and quick readers are both
            // covered.
            stage.Ground.ReadingFrames = seed % 2 == 0 ? 1 : 90;
            var summary = stage.Ground.Fight(SampleLevels.Told(story, seed))!;
            Assert.True(
                summary.isWin && stage.Ground.Seconds < 60,
                $"Seed {seed}: won {summary.isWin} after {stage.Ground.Seconds} s"
            );
            // The prefix is cut from the joined text, so PVE_01_S_1 PVE_01_S_2 becomes 1 2, and
            // the order of the dialogues is checked along with their names.
            Assert.Equal(dialogues, string.Join(' ', stage.Ground.Dialogues).Replace(prefix, ""));
            Assert.Equal(winner, Assert.Single(Ours).Object.Name);
            Assert.Equal(1, Clock.Scale);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(150)]
    public void The_lesson_breaks_the_blow_of_which_it_speaks(int readingFrames)
    {
        stage.Ground.ReadingFrames = readingFrames;
        stage.Ground.Hand = Hand.None;
        stage.Ground.Begin(LevelBehaviour.LoadLevelFromPB($"spec{Story.RageLesson}")!);
        Until(() => Level.SpecPhase == 3, 3000);
        var chief = Theirs.Single(enemy => enemy.IsWujiang);
        Assert.True(chief.IsMainSkillRunning);
        // Left to himself he would strike a second later.
        Until(() => !chief.IsMainSkillRunning, 60);
    }

    [Fact]
    public void After_its_words_the_lesson_leaves_the_player_a_moment_to_strike_himself()
    {
        stage.Ground.Hand = Hand.None;
        stage.Ground.ReadingFrames = 1;
        stage.Ground.Begin(LevelBehaviour.LoadLevelFromPB($"spec{Story.RageLesson}")!);
        Until(() => stage.Ground.Dialogues.Count == 3, 3000);
        Frames(5);
        // The third dialogue has all but stopped the clock. The release has to work in that state,
        // and the scale must return to 1 before the chief's cast is seen to break.
        Assert.InRange(Clock.Scale, 0, 0.01f);
        Ours[0].TryReleaseMainSkill();
        Until(() => Clock.Scale == 1, 120);
        var chief = Theirs.Single(enemy => enemy.IsWujiang);
        Until(() => !chief.IsMainSkillRunning, 60);
    }

    [Fact]
    public void The_lesson_does_not_tell_the_player_to_do_what_he_has_just_done()
    {
        stage.Ground.Hand = Hand.None;
        stage.Ground.Begin(LevelBehaviour.LoadLevelFromPB($"spec{Story.RageLesson}")!);
        // The release must fall in phase 2 and at a moment when it can break the chief's cast. The
        // third dialogue must then stay away for the 60 frames that follow.
        Until(() => Level.SpecPhase == 2 && Ours[0].CanInterruptEnemyMainSkillRightNow);
        Frames(2);
        Ours[0].TryReleaseMainSkill();
        Frames(60);
        Assert.Equal(["PVE_01_S_1", "PVE_01_S_2"], stage.Ground.Dialogues);
    }

    [Fact]
    public void The_lesson_on_interrupting_is_given_to_him_too_who_has_used_that_skill_already()
    {
        stage.Ground.Hand = Hand.None;
        stage.Ground.Begin(LevelBehaviour.LoadLevelFromPB($"spec{Story.RageLesson}")!);
        // The skill is spent as soon as phase 2 begins, without waiting for a cast that it could
        // break, so the third dialogue is still due when the chief does cast.
        Until(() => Level.SpecPhase == 2);
        Ours[0].TryReleaseMainSkill();
        Until(() => Theirs.Single(enemy => enemy.IsWujiang).IsMainSkillRunning, 3000);
        Frames(30);
        Assert.Equal("PVE_01_S_3", stage.Ground.Dialogues[^1]);
    }

    [Fact]
    public void Who_lets_every_skill_loose_at_once_comes_to_the_end_of_the_lesson_too()
    {
        stage.Ground.Hand = Hand.Auto;
        for (int seed = 1; seed <= 4; seed++)
            Assert.True(stage.Ground.Fight(SampleLevels.Told(Story.RageLesson, seed))!.isWin);
        Assert.Equal("PVE_01_S_4", stage.Ground.Dialogues[^1]);
    }

    [Fact]
    public void Zhang_Jiao_wins_the_last_stand()
    {
        for (int seed = 1; seed <= 4; seed++)
        {
            // This stage yields no summary, so null is the expected result. The exact comparison
            // inside the loop also requires that the list of dialogues starts afresh with each
            // fight.
            Assert.Null(stage.Ground.Fight(SampleLevels.Told(Story.LastStand, seed)));
            Assert.Equal(["PVE_PROLOGUE_BEGIN", "PVE_PROLOGUE_WAR", "PVE_PROLOGUE_END"], stage.Ground.Dialogues);
        }
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(150, 0)]
    [InlineData(1, 7)]
    [InlineData(40, 23)]
    [InlineData(1, 1)]
    public void The_prologue_reaches_its_end_with_hitches_and_skipped_dialogues(int readingFrames, int hitchEvery)
    {
        stage.Ground.ReadingFrames = readingFrames;
        stage.Ground.Begin(SampleLevels.Told(Story.Prologue, 1));
        for (int frame = 1; !stage.Ground.IsOver; frame++)
        {
            // Turns an endless loop into a failure that names the phase.
            Assert.True(frame < 5000, $"It hangs in phase {Level.SpecPhase}");
            // With hitchEvery 7, frames 7, 14 and 21 last 1.5 instead of Clock.Step; with 1, each
            // frame does. Zero means no hitches, and testing for it first keeps the remainder from
            // dividing by zero.
            ProvingGround.Step(hitchEvery > 0 && frame % hitchEvery == 0 ? 1.5f : Clock.Step);
        }
        Assert.Equal("1 2 3 4 6 6_1 7 8", string.Join(' ', stage.Ground.Dialogues).Replace("PVE_DIALOG", ""));
        // Nobody has lost his entrance, and the soldiers are gone.
        Assert.Equal(5, Ours.Count(unit => unit.Object.Active && unit.Pos.Y > 54));
        Assert.Equal(5, Theirs.Count);
        Assert.All(Theirs, lord => Assert.True(lord.IsWujiang && lord.Object.Active && lord.Pos.Y > 66));
    }

    [Theory]
    [InlineData(Story.Prologue, ProloguePhase.Prepare)]
    [InlineData(Story.Prologue, ProloguePhase.SkillReleased)]
    [InlineData(Story.Rescue, 3)]
    public void A_story_that_is_left_half_way_leaves_nothing_behind(int story, int phase)
    {
        stage.Ground.Begin(SampleLevels.Told(story, 1));
        Until(() => Level.SpecPhase == phase);
        // Ten frames lead into the phase before the story is dropped. The hundred after Clear give
        // any routine still running the time to speak, spawn a soldier or touch the clock.
        Frames(10);
        stage.Ground.Clear();
        Frames(100);
        Assert.Empty(World.All<Soldier>());
        Assert.Empty(stage.Ground.Dialogues);
        Assert.False(Level.IsGaming || InitBehaviour.Highlight);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void A_slow_motion_that_ends_under_a_dialogue_neither_wakes_the_fight_nor_comes_back()
    {
        stage.Ground.Begin(stage.Levels.Of(LevelBehaviour.Mode.PVE, ["wujiang_zhaoyun"], 1));
        stage.Ground.ReadingFrames = 20;
        // The slow motion is on when the dialogue starts and ends while the dialogue still holds
        // the clock. Ending it must not lift the scale, and closing the dialogue must bring back
        // 1, not the slowed value from its start.
        Level.LastSlow = Ours[0];
        Level.SkillSlow.SlowOne();
        var dialogue = Level.Start(LevelBehaviour.DebuteInBattle("any", "", stopTime: true));
        Level.LastSlow = null;
        Level.SkillSlow.Clear();
        Frames(2);
        Assert.True(Clock.Scale < 0.001f);
        Until(() => dialogue.Ended);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void The_showcase_shows_every_generals_rage_skill_and_switches_skills_on_stage()
    {
        foreach (string general in stage.Levels.Generals)
        {
            Assert.True(Level.ShowSkill(general, 0, 0));
            stage.Ground.AwaitLevel();
            var shown = Ours[0];
            Assert.Equal(general, shown.Object.Name);
            Until(() => shown.IsMainSkillRunning, 600);
            // Asking again for the skill on show is refused. Another index is accepted and
            // switches the skill while the same unit stays on stage, which the comparison with
            // shown checks below.
            Assert.False(Level.ShowSkill(general, 0, 0));
            Assert.True(Level.ShowSkill(general, 1, 0));
            Frames(200);
            Assert.True(Level.ShowSkill(general, 2, 0));
            Frames(200);
            Assert.True(Level.IsGaming && shown == Ours[0], general);
        }
        Assert.False(Level.ShowSkill("wujiang_nobody", 0, 0));
        // The window closes while the next general is still loading.
        Assert.True(Level.ShowSkill("wujiang_zhaoyun", 0, 0));
        Level.StopShowSkill();
        Frames(60);
        Assert.False(Level.IsLeveling);
    }
}
