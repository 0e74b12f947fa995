using Banners.Client;
using Banners.Engine;
using Banners.Game.Players;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Modes;

/// <summary>The homes of bosses, escorts and idle modes, with real clicks on the real server.</summary>
public sealed class BossScreenTests : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Save = Save.Day7, Language = "en" });

    public BossScreenTests()
    {
        Enter();
        Settle();
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;

    private static SceneObject Window => UIController.instance.uiManager!.Object;

    public void Dispose() => game.Dispose();

    private static List<string> Texts() => Window.GetBelow<Label>(inactive: false).ConvertAll(label => label.Text);

    [Fact]
    public void The_altar_shuts_and_opens_by_itself_and_an_hour_that_ends_over_the_team_starts_no_fight()
    {
        BossHabits.AtTheAltar(game, "Fight");
        game.Pass(TimeSpan.FromMilliseconds(Session.VelkGetMoWangResp().endTime + 2000));
        Sight.Follow("FightBtn", "CloseBtn");
        Frames(35);
        Assert.DoesNotContain("startMoWang", game.Sent);
        Assert.False(Shows("Fight") || Shows("Attack"));

        game.Pass(TimeSpan.FromMinutes(10));
        Frames(35);
        Assert.True(Shows("Fight") && Shows("Attack"));
    }

    [Fact]
    public void A_cart_leaves_with_the_grade_of_the_arrows_and_the_next_is_offered_only_free_guards()
    {
        game.Arrange(c => c.Player.Escort = new());
        game.Arrange(c => c.Player.Teams.Clear());
        StageModeHabits.ToMode("HuBao", "Cart1", "Less", "Less", "Sure", "FightBtn");
        var first = Session.VelkGetHuBaoResp().items[0];
        Assert.Equal(("ui_win_hubao", 1, 1), (Current, first.status, first.grade));

        Sight.Follow("Cart2", "Kind2", "Sure");
        Click(PlaceOf(Window.GetBelow<VelkFormationWuJiangItem>()[0].Object));
        Sight.Follow("FightBtn");
        var second = Session.VelkGetHuBaoResp().items[1];
        Assert.Equal((1, 2, 3), (second.status, second.type, second.grade));
        Assert.DoesNotContain(Assert.Single(second.formation.wuJiangs), first.formation.wuJiangs);

        game.Pass(TimeSpan.FromHours(4));
        Until(() => Texts().Contains("Arrived"));
        long silver = Session.VelkPlayerInfo.silver;
        Sight.Follow("Cart1");
        Assert.Contains($"x{Session.VelkPlayerInfo.silver - silver}", Texts());
    }

    [Fact]
    public void Only_a_new_search_gives_another_minute_to_strike()
    {
        EscortHabits.OnTheRoad(game, "Search");
        Frames(30 * 30);
        VelkTopWindowContent.instance.UpdateValue();
        Frames(30 * 31);
        VelkTopWindowContent.instance.UpdateValue();
        Assert.False(Shows("Rob"));
        Sight.Follow("Search");
        Assert.True(Shows("Rob"));
        Assert.Contains("Strike within 01:00", Texts());
    }

    [Fact]
    public void The_watch_on_the_wall_sees_its_silver_grow_pays_for_levels_and_stops_asking_when_it_is_left()
    {
        game.Arrange(c => c.Player.Idle.Clear());
        StageModeHabits.ToMode("ShouCheng", "Hundred", "One");
        Assert.Single(game.Sent, name => name == "updateDefenceCityWuJiangLevel");
        Assert.Contains("7780", Texts());
        Until(() => Texts().Contains("7781"));

        Sight.Follow("CloseBtn");
        game.Sent.Clear();
        Frames(200);
        Assert.DoesNotContain("guajiSliverRewards", game.Sent);
    }
}
