/*
 * Plays the screens of bosses, escorts and idle modes through the client, connected to a running
 * server. The constructor enters the game from a saved state, and the habit helpers walk to the
 * screen a test needs. From there a test follows buttons by name, lets frames run or passes time,
 * and then reads the texts on show, the client's session or the names of the messages sent.
 * Game.Arrange changes the player on the server directly, mostly before the screen that shows the
 * change is opened.
 */
using System.Text.Json;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>The homes of bosses, escorts and idle modes, with real clicks on the real server.</summary>
public sealed class BossScreenTests : IDisposable
{
    /// <summary>
    /// English is fixed because tests look for texts such as "Arrived" on the screen.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day7, Language = "en" });

    /// <summary>
    /// xUnit creates a new instance for each test case, so each one starts from the same save and
    /// Dispose ends its game.
    /// </summary>
    public BossScreenTests()
    {
        Enter();
        Settle();
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_altar_shuts_and_opens_by_itself_and_an_hour_that_ends_over_the_team_starts_no_fight()
    {
        BossHabits.AtTheAltar(game, "Fight");
        // Two seconds past the end of the hours, while the team is still being chosen. The click
        // on FightBtn that follows must therefore send no startMoWang.
        game.Pass(TimeSpan.FromMilliseconds(Session.VelkGetMoWangResp().endTime + 2000));
        Sight.Follow("FightBtn", "CloseBtn");
        Frames(35);
        Assert.DoesNotContain("startMoWang", game.Sent);
        Assert.False(Shows("Fight") || Shows("Attack"));

        // Nobody reopens the screen here: the buttons must come back by themselves once the next
        // hours have begun.
        game.Pass(TimeSpan.FromMinutes(10));
        Frames(35);
        Assert.True(Shows("Fight") && Shows("Attack"));
    }

    /// <summary>
    /// Zone 7 needs no note, while in zone -8 the hours must carry "(realm time)". The altar is
    /// checked first, then the store and the nickname screen, each reached from home.
    /// </summary>
    [Theory]
    [InlineData(7, false)]
    [InlineData(-8, true)]
    public void Hours_are_named_as_the_realms_where_the_player_has_others(int zone, bool areNamed)
    {
        RealmHours.Here = ServerOptions.Fixed(zone);
        BossHabits.AtTheAltar(game);
        Assert.Equal(areNamed, AreNamed());
        foreach (string entry in (string[])["store", "nickname"])
        {
            new Walker(game).GoHome();
            Sight.Follow(entry);
            Assert.Equal(areNamed, AreNamed());
        }

        static bool AreNamed() => FrontTexts.Exists(text => text.Contains("(realm time)"));
    }

    [Fact]
    public void In_the_city_the_demon_glows_until_the_last_fight_against_him()
    {
        var city = (mainVelkUIManager)UIController.instance.uiManager!;
        Until(() => city.mowangFX!.IsPlaying);
        // Only the client's copy is changed. The effect must stop after it, but the button stays
        // active.
        Session.VelkGetMoWangResp().leaveCount = 0;
        Frames(35);
        Assert.True(city.mowangBtn!.Active);
        Assert.False(city.mowangFX!.IsPlaying);
    }

    [Fact]
    public void A_cart_leaves_with_the_grade_of_the_arrows_and_the_next_is_offered_only_free_guards()
    {
        game.Arrange(c => c.Player.Escort = new());
        game.Arrange(c => c.Player.Teams.Clear());
        // Two presses of Less bring this cart to grade 1; the second cart, sent without them,
        // leaves with grade 3.
        StageModeHabits.ToMode("HuBao", "Cart1", "Less", "Less", "Sure", "FightBtn");
        var first = Session.VelkGetHuBaoResp().items[0];
        Assert.Equal(("ui_win_hubao", 1, 1), (Current, first.status, first.grade));

        Sight.Follow("Cart2", "Kind2", "Sure");
        Click(PlaceOf(Front.GetBelow<VelkFormationWuJiangItem>()[0].Object));
        Sight.Follow("FightBtn");
        var second = Session.VelkGetHuBaoResp().items[1];
        Assert.Equal((1, 2, 3), (second.status, second.type, second.grade));
        // The second team is a single guard, picked from the top of the offered list, and he must
        // not be one already with the first cart.
        Assert.DoesNotContain(Assert.Single(second.formation.wuJiangs), first.formation.wuJiangs);

        game.Pass(TimeSpan.FromHours(4));
        Until(() => FrontTexts.Contains("Arrived"));
        // Silver is read before the claim so that the amount shown can be compared with what the
        // player really gained.
        long silver = Session.VelkPlayerInfo.silver;
        Sight.Follow("Cart1");
        Assert.Contains($"x{Session.VelkPlayerInfo.silver - silver}", FrontTexts);
    }

    [Fact]
    public void Only_a_new_search_gives_another_minute_to_strike()
    {
        EscortHabits.OnTheRoad(game, "Search");
        // 900 and 930 frames make 61 seconds at 30 a second, just past the minute. The update of
        // the top window in between must not start the countdown again.
        Frames(30 * 30);
        VelkTopWindowContent.instance.UpdateValue();
        Frames(30 * 31);
        VelkTopWindowContent.instance.UpdateValue();
        Assert.False(Shows("Rob"));
        Sight.Follow("Search");
        Assert.True(Shows("Rob"));
        Assert.Contains("Strike within 01:00", FrontTexts);
    }

    [Fact]
    public void A_raid_that_is_ready_while_the_road_is_in_front_is_fought_from_there()
    {
        EscortHabits.OnTheRoad(game, "Search", "CloseBtn");
        // The scouts were paid for it.
        Agree();
        string owner = "";
        // The battle needs the owner that the server's own search chose, so the id is read from
        // there.
        game.Arrange(c => owner = c.Player.Escort.Quarry!.Owner);
        var opponent = new VelkPlayerBaseInfo { playerID = owner, playerName = "Li Jue" };
        // Announces the opponent directly, as the road screen is in front and not the one with the
        // raid button.
        MsgCenter.instance.Broadcast(hubaoVelkUIManager.Notify_HuBaoBattle, opponent);
        var raid = new VelkHuBaoBattleReq { playerId = owner, wuJiangs = [.. Session.BattleFormation.wuJiangs] };
        Session.VelkStartLevel("HuBaoBattle", raid);
        Until(() => Current == "ui_win_pvpbattle" && LevelBehaviour.instance.IsGaming);
        Assert.Contains("Li Jue", FrontTexts);
    }

    [Fact]
    public void The_watch_on_the_wall_sees_its_silver_grow_pays_for_levels_and_stops_asking_when_it_is_left()
    {
        game.Arrange(c => c.Player.Idle.Clear());
        StageModeHabits.ToMode("ShouCheng", "Hundred", "One");
        // Assert.Single wants exactly one such message, so the two choices above lead to one
        // request for levels.
        Assert.Single(game.Sent, name => name == "updateDefenceCityWuJiangLevel");
        Assert.Contains("7780", FrontTexts);
        Until(() => FrontTexts.Contains("7781"));

        Sight.Follow("CloseBtn");
        // Earlier requests are forgotten here, so that any found after the 200 frames were sent
        // after leaving.
        game.Sent.Clear();
        Frames(200);
        Assert.DoesNotContain("guajiSliverRewards", game.Sent);
    }

    [Theory]
    [InlineData(0, false, false)]
    [InlineData(10110, true, false)]
    [InlineData(21100, true, false)]
    [InlineData(30000, false, true)]
    public void The_wall_stages_every_kind_of_scene_and_takes_it_down_again(int digits, bool hasScene, bool hasBackdrop)
    {
        // Must be set before the mode is entered, since the scene is chosen on the way in. A value
        // of 0 stages nothing, the two middle values stage a scene with its camera, and 30000
        // shows a backdrop picture only.
        ResourceManager.instance.LoadConfig().Set("SceneType", digits);
        StageModeHabits.ToMode("ShouCheng");
        Frames(30);
        Assert.Equal((hasScene, hasScene), Staged());
        Assert.Equal(hasBackdrop, Front.GetBelow<Picture>(inactive: false).Exists(picture => picture.Name == "tex_fx_ui_dljm1"));

        Sight.Follow("CloseBtn");
        Assert.Equal((false, false), Staged());

        static (bool, bool) Staged() => (World.Find("scene_dl") is { Active: true }, World.Find("shouchengcam") != null);
    }

    [Fact]
    public void The_defenders_see_the_life_of_their_gate()
    {
        StageModeHabits.ToMode("ShouCheng");
        Press("Challenge");
        BossHabits.Watch("ui_win_shouchengbattle");
        var gate = LevelBehaviour.instance.GetUs(Soldier.CampType.Red).Single(unit => unit.IsDoor);
        gate.DecHp(gate.TotalLife / 2, default, LevelBehaviour.instance.GetUs(Soldier.CampType.Black)[0]);
        Frames(1);
        // Several units may have a green bar; the widest is taken as the gate's.
        var bar = Front
            .GetBelow<Sprite>(inactive: false)
            .Where(sprite => sprite.Name == "bar_fill_green")
            .MaxBy(sprite => sprite.Width)!;
        // Without this range a full bar over an unhurt gate would pass the next check as well.
        // Half the life gone puts the bar near 0.5.
        Assert.InRange(bar.FillAmount, 0.05f, 0.6f);
        Assert.Equal((double)gate.Hp / gate.TotalLife, bar.FillAmount, 0.001);
    }

    [Fact]
    public void Prayers_carts_raids_trials_and_camps_are_the_same_after_a_restart()
    {
        game.Arrange(c => c.Player.Escort = new());
        game.Arrange(c => c.Player.Idle.Clear());
        game.Arrange(c => c.Player.Attempts.Counts.Clear());
        // Opens the first immortal trial, which the sweep further down needs; TryAdd leaves a
        // stage alone that the save already has.
        game.Arrange(c => c.Player.Campaign.Stages.TryAdd(ImmortalFeature.All(c)[0].Key, new()));
        StageModeHabits.ToMode("HuBao", "Cart1", "Sure", "FightBtn", "Search", "CloseBtn");
        Agree();
        Sight.Follow("GuaJi", "One", "CloseBtn");
        Session.VelkMoWangBuff(1, null, null);
        // Lets the reply to the prayer come in before the next request goes out.
        Settle();
        Session.VelkXianRenSaoDang(0, null, null);
        Settle();
        string before = Kept();
        // Makes sure that there is something to lose; two empty states would also be equal.
        Assert.True(Session.VelkGetMoWangResp().buffValueAttack > 0 && Session.VelkGetXianRenResp().myRank > 0);

        // The order matters: the server must be up before the client opens, and Kept reads the
        // session, which needs a player who has entered again.
        game.Close();
        game.StartServer();
        game.Open();
        Enter();
        Settle();
        Assert.Equal(before, Kept());

        string Kept() =>
            JsonSerializer.Serialize(
                game.OnServer(c =>
                        new object?[] { c.Player.Escort, c.Player.Idle, c.Player.Blessings, Ranking.Of(c, "immortal").Own }
                    )
                    .Append(Session.VelkGetXianRenResp().leaveCount),
                new JsonSerializerOptions { IncludeFields = true }
            );
    }
}
