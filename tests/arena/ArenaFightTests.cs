/*
 * Plays arena fights in the real client with the game's server behind it: the ladder, the
 * cross-server arena and a series of up to three duels, from the click that opens them to the
 * result and back. The constructor enters a saved game and clears the way to the main window. A
 * test then arranges what it needs on the server, clicks into a fight and lets Decide settle it by
 * killing one side. AwaitFight has to come before units are touched, since a level that is still
 * loading has none to fight with. AssertBackIn checks that nothing of the battle stays behind.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Screens;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Arena;

/// <summary>From an arena's screen through real fights and back, with clicks.</summary>
public sealed class ArenaFightTests : IDisposable
{
    /// <summary>
    /// The ladder, the cross-server arena and the series share these two windows, so the name alone
    /// doesn't tell which fight is on.
    /// </summary>
    private const string Fight = "ui_win_pvpbattle",
        End = "ui_win_pvpbattleend";

    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day30, Language = "en" });

    public ArenaFightTests()
    {
        Enter();
        // Past what the day announces by itself.
        for (Settle(); Current != MainWindow; Settle())
            Strike(Key.Escape);
    }

    public void Dispose() => game.Dispose();

    private static LevelBehaviour Level => LevelBehaviour.instance;

    private static RankedArena Ladder(Call c) => new(c, LadderFeature.Key);

    /// <summary>
    /// Share of life left, from 0 to 1, read from the bar in the front window: sprite 3 is the
    /// player's side, 5 the enemy's. It works only while the fight's window is in front.
    /// </summary>
    private static float Life(bool own) => Front.Get<UISpriteContainer>()!.sprites[own ? 3 : 5]!.FillAmount;

    // Victory and defeat each have buttons of the same names.
    private static void PressShown(string control)
    {
        Settle();
        // First throws when no active button of that name can be touched, so a missing button
        // fails here and not at a later step.
        Click(
            PlaceOf(Front.GetBelow<UIEvent>(inactive: false).Select(e => e.Object).First(o => o.Name == control && CanTouch(o)))
        );
        Settle();
    }

    /// <summary>
    /// The window can be in front before the level runs or while the loading screen still covers
    /// it, so all three must hold.
    /// </summary>
    private static void AwaitFight() =>
        Until(() => Current == Fight && Level.IsGaming && !VelkBattleLoading.instance.VelkisShowing);

    /// <summary>Fells the losing side where it stands.</summary>
    private static void Decide(bool won)
    {
        AwaitFight();
        var (winners, losers) = won
            ? (Soldier.CampType.Red, Soldier.CampType.Black)
            : (Soldier.CampType.Black, Soldier.CampType.Red);
        // Runs again until the level ends, so a loser who heals or comes late is felled on the
        // next round.
        Until(() =>
        {
            // The list is copied because units die inside the loop, and IsGaming is asked again
            // for each, as the death before may have ended the level.
            foreach (var unit in Level.GetUs(losers).ToList().Where(unit => Level.IsGaming && unit.Hp > 0))
                unit.DecHp(unit.Hp, default, Level.GetUs(winners)[0]);
            return !Level.IsGaming;
        });
    }

    private static void AssertBackIn(string window)
    {
        Until(() => Current == window);
        Settle();
        Assert.Empty(World.All<Soldier>());
        Assert.False(BattleCamera.instance.camera!.Enabled);
    }

    /// <summary>Fights a lord above the best place that he has ever had.</summary>
    private void TakeRevenge()
    {
        game.Arrange(c =>
        {
            string above = Places.Of(c, LadderFeature.Key)[c.Total(Deed.LadderRank) - 1];
            // A revenge needs a grudge to start from, so a fight that this lord began and won is
            // put into the player's records.
            FightLog.Write(c.Other(above)!, c, LadderFeature.Key, new(true, []), (3, 3), c.Now);
        });
        Sight.Follow("pvpLadder", "FightRecord", "Revenge", "TiaoZhan");
        Press("FightBtn");
        AwaitFight();
    }

    [Fact]
    public void Whoever_leaves_his_victory_at_once_still_hears_of_his_new_best_place()
    {
        TakeRevenge();
        Decide(won: true);
        Until(() => Current == End);
        // Pressed without waiting for SureBtn, on which the next test waits for the new rank to be
        // seen; the news must then come as a hint in the arena.
        PressShown("Sure");
        Assert.Equal("ui_win_pvp", Current);
        int place = game.OnServer(c => Ladder(c).Place);
        Assert.Equal(VelkLocalizationWrapper.getLocalStr("arena_newBestHint").Replace("{0}", $"{place}"), ScreenStage.Hint);
    }

    [Fact]
    public void A_revenge_is_taken_from_the_records_and_a_defeat_brings_the_rest()
    {
        TakeRevenge();
        Assert.Contains("Auto", FrontTexts);
        Click(PlaceOf(Front.GetBelow<VelkFightWuJiang>()[0].Object));
        Assert.Equal(Wording.Local("battle_noOrders"), ScreenStage.Hint);
        // A fifth of the enemy's life must go by fighting alone. Decide would end even a battle in
        // which nobody strikes.
        Until(() => Life(own: false) < 0.8f);
        Decide(won: true);
        Until(() => Current == End);
        // His new best rank, once the victory has been seen.
        Until(() => Shows("SureBtn"));
        PressShown("SureBtn");
        PressShown("HurtInfoBtn");
        Frames(45);
        // The greatest damage fills its bar, once the frames above have passed.
        Assert.Equal(1, Front.GetBelow<Slider>(inactive: false).Max(bar => bar.Value));
        Sight.Follow("CloseBtn");
        PressShown("Sure");
        AssertBackIn("ui_win_pvp");
        // Records come newest first: the revenge itself is 0 and the grudge that it settles has
        // moved to 1.
        Assert.True(game.OnServer(c => Ladder(c).Log.Records(20).records[1].revenged));
        Assert.Contains($"{game.OnServer(c => Ladder(c).Place)}", FrontTexts);

        Sight.Follow("Opponent", "Change", "Card1", "TiaoZhan");
        Press("FightBtn");
        Decide(won: false);
        Until(() => Current == End);
        PressShown("Sure");
        AssertBackIn("ui_win_pvp");
        Assert.Contains(FrontTexts, text => text.StartsWith("Cooldown 0"));
        // The defeat has begun a cooldown, so this click brings only a question. After the consent
        // the same click opens the opponent's details.
        Sight.Follow("Opponent");
        Agree();
        Sight.Follow("Opponent");
        Assert.Equal("ui_win_pvpdetail", Current);
    }

    private void StartMatch()
    {
        // Raises him to the level that unlocks the arena, but never lowers one who is past it.
        game.Arrange(c => c.Player.Level = Math.Max(c.Player.Level, c.Rules.Unlock(CrossArena.Name).Level));
        Sight.Follow("pvpLadder", "HuangCheng");
        Frames(20);
        Sight.Follow("Fight");
        Press("FightBtn");
    }

    [Fact]
    public void A_cross_server_match_goes_from_duel_to_duel_until_a_last_team_falls()
    {
        StartMatch();
        AwaitFight();
        // Wounds his whole side by half, so that life carried into the next duel can be told from
        // a fresh team's.
        foreach (var unit in Level.GetUs(Soldier.CampType.Red))
            unit.DecHp(unit.Hp / 2, default, Level.GetUs(Soldier.CampType.Black)[0]);
        Decide(won: true);
        // Kills can heal, but not all of it.
        float left = Life(own: true);
        Assert.InRange(left, 0.3f, 0.95f);
        AwaitFight();
        // The winners go on with what they had left; only the enemy's team is new.
        Assert.Equal(left, Life(own: true), 0.01f);
        Assert.Contains("1 : 0", FrontTexts);
        Decide(won: false);
        AwaitFight();
        // His first team has fallen and the second comes unhurt. The bar may already have dropped
        // a little when it is read.
        Assert.InRange(Life(own: true), 0.96f, 1);
        Assert.True(BattleCamera.instance.camera!.Enabled);
        Decide(won: true);
        Decide(won: true);
        Until(() => Current == End);
        Settle();
        // Four duels were fought: won, lost, won, won. The first three are each reported by
        // CrossPvpBattleEnd, the last only by CrossPvpAllBattleEnd, hence 3 and 1.
        Assert.Equal(
            (3, 1),
            (game.Sent.Count(name => name == "CrossPvpBattleEnd"), game.Sent.Count(name => name == "CrossPvpAllBattleEnd"))
        );
        Assert.Contains(FrontTexts, text => text is "20" or "30");
        PressShown("Sure");
        AssertBackIn("ui_win_crosspvp");
        Assert.Contains(FrontTexts, text => text.StartsWith("[ff5a00]2[-]"));
    }

    [Fact]
    public void The_dots_of_the_arenas_tell_where_a_fight_is_left()
    {
        game.OnServer(c =>
        {
            // Both counters begin at this moment with nothing in them, so two dots stay dark until
            // the four hours below have refilled them.
            c.Player.CrossAttempts = new() { Since = c.Now };
            MeleeRecord.Of(c).Entries = new() { Since = c.Now };
        });
        bool[] Dots() => Array.ConvertAll(["PVP", "HuangCheng", "Melee"], (string tab) => Find(tab)!.Children[0].ActiveSelf);
        game.Skip(TimeSpan.Zero);
        Sight.Follow("pvpLadder");
        Frames(20);
        Assert.Equal([true, false, false], Dots());
        game.Skip(TimeSpan.FromHours(4));
        Frames(20);
        Assert.Equal([true, true, true], Dots());
    }

    [Fact]
    public void The_three_may_be_bowed_to_again_when_the_day_turns_before_them()
    {
        Sight.Follow("pvpLadder", "HuangCheng");
        Frames(20);
        for (int day = 0; day < 2; day++)
        {
            long silver = VelkHttpWrapper.instance.VelkPlayerInfo.silver;
            Sight.Follow("Worship1");
            Assert.Equal(silver + 5000, VelkHttpWrapper.instance.VelkPlayerInfo.silver);
            game.Skip(TimeSpan.FromDays(1));
            Settle();
        }
    }

    [Fact]
    public void A_duel_that_the_server_does_not_know_leads_home_and_leaves_the_field_free()
    {
        StartMatch();
        AwaitFight();
        // Takes the match away on the server while the client still fights it, so the report of
        // the duel finds nothing to belong to.
        game.OnServer(c => c.Player.Battle = null);
        Decide(won: true);
        AssertBackIn(MainWindow);
    }

    [Theory]
    [InlineData("WW", 2, 0)]
    [InlineData("WLL", 1, 2)]
    public void A_series_ends_with_the_second_win_of_one_side(string rounds, int wins, int losses)
    {
        var (opponent, levels) = game.OnServer(c =>
        {
            var rival = c.Other(Rivals.Id(100))!;
            // The player brings the same formation to all three rounds, the rival his saved team
            // of that number.
            LevelInfo Round(int number) =>
                Levels.Build(
                    c,
                    BattleMode.Arena,
                    c.Rules.Map("scene_arena"),
                    Side.Of(c, c.BattleFormation()),
                    Side.Of(rival, rival.SavedTeam(Rivals.TeamKey(number)))
                );
            return (rival.Card(), new List<LevelInfo> { Round(1), Round(2), Round(3) });
        });
        var series = new SeriesFight(levels, Opponent.Of(opponent));
        VelkBattleLoading.instance.VelkResetShow(() =>
            UIController.instance.TransTo(Front, BattleTempVelkUIManager.With(series), true, null)
        );
        foreach (var (round, result) in rounds.Index())
        {
            AwaitFight();
            // The rival's teams differ by round, so his first warrior shows that the right level
            // was loaded.
            Assert.Contains(
                Level.GetUs(Soldier.CampType.Black),
                unit => unit.Object.Name == levels[round].enemyWarrior[0].warriorName
            );
            Decide(won: result == 'W');
        }
        Until(() => Current == End);
        // The series is reported once as a whole, not by duel.
        Assert.Equal(1, game.Sent.Count(name => name == "WangZheBattleEnd"));
        PressShown("HurtInfoBtn");
        // One page for each duel fought: 2 for WW, whose third level is never played, and 3 for
        // WLL.
        Assert.Equal(wins + losses, Front.GetBelow<UIPageItem>(inactive: false).Count);
        Sight.Follow("CloseBtn");
        PressShown("Sure");
        AssertBackIn(MainWindow);
    }
}
