/*
 * Plays the legion war through its screens and compares what the windows show with what the server
 * holds. A test starts with Play, brings the war to the wanted step with Found, Reach or Open, and
 * then acts by clicks or by calls on the hub's manager. Results are read back through OnWar and
 * Roads on the server's side and through Foes and FrontTexts on the screen's side. The helpers act
 * on whatever is shown at that moment, so a step that reads the screen has to follow the Settle,
 * Frames or Until that lets the screen change.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using static Banners.Game.Players.LegionHabits;
using static Banners.Game.Players.PlayedGame;
using static Banners.Game.Players.WarHabits;

namespace Banners.Tests.LegionLife;

public sealed class WarScreenTests
{
    /// <summary>
    /// Starts from one fixed save, so that days and war steps fall alike in each run, and in
    /// English, because the assertions quote labels word for word. The caller has to dispose the
    /// game.
    /// </summary>
    private static PlayedGame Play()
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        return game;
    }

    /// <summary>
    /// Builds a new view of the war on the server at each call, so a value to be compared before
    /// and after an action must be asked for twice. The player must already be in a legion, since
    /// the view is used as not null.
    /// </summary>
    private static T OnWar<T>(PlayedGame game, Func<WarView, T> ask) =>
        game.OnServer(c => ask(WarView.For(c, c.Player.LegionId)!));

    /// <summary>
    /// Keeps the order of the postings. The tests compare whole lists, so [3, 2] and [2, 3] are
    /// different results.
    /// </summary>
    private static List<int> Roads(PlayedGame game) =>
        game.OnServer(c => c.Player.WarPostings.ConvertAll(posting => posting.Road));

    /// <summary>
    /// Searches the window again at each use, so cells that were replaced by a redraw are not held
    /// on to.
    /// </summary>
    private static List<VelkLegionWarTeamItem> Foes => Front.GetBelow<VelkLegionWarTeamItem>(inactive: false);

    /// <summary>
    /// Takes the first cell that fits, in the order of the screen, and fails the test if there is
    /// none. The frames afterwards let the click take effect before the caller reads the screen.
    /// </summary>
    private static void Choose(Func<VelkLegionWarTeam, bool> wanted)
    {
        Click(PlaceOf(Foes.First(cell => wanted(cell.VelkValue)).Object));
        Frames(20);
    }

    /// <summary>
    /// Expects the formation editor to be open with no general picked yet. The first press of
    /// FightBtn must leave the editor open, which shows that an empty team is refused; the second
    /// comes after all places are filled.
    /// </summary>
    private static void FillTeam()
    {
        Assert.Equal("ui_win_pveformation", Current);
        Sight.Follow("FightBtn");
        Assert.Equal("ui_win_pveformation", Current);
        for (int place = 0; place < Team.Slots; place++)
        {
            // The rows are read anew for each pick while the index moves down, so the picks are
            // row 0, row 1 and so on to Team.Slots - 1.
            var rows = Front.GetBelow<VelkListItemBase<FormationWuJiangExt<FormationWuJiangEx>>>(inactive: false);
            Click(PlaceOf(rows[place].onDetailVelkClick!.Object));
            Frames(20);
        }
        Sight.Follow("FightBtn");
    }

    [Fact]
    public void A_chief_waits_for_the_opening_signs_up_and_is_taken_into_the_next_step_at_midnight()
    {
        using var game = Play();
        Found(game);
        // At least one day passes before the step is asked for. The legion has just been founded
        // and has signed up for nothing, so it reaches the Fight step as one that sits out.
        do Sight.NextDay(game);
        while (OnWar(game, war => war.Today.Step) != VelkLegionWarStep.Fight);
        game.Skip(TimeSpan.FromMilliseconds(game.OnServer(c => c.UntilMidnight)) + TimeSpan.FromMinutes(2));
        Settle();
        // Closes windows until the main one is in front, however many lie over it.
        while (Current != MainWindow)
            Sight.Follow("CloseBtn");
        Sight.Follow("legion", "LegionPVP");
        Assert.Contains(FrontTexts, text => text.StartsWith("00:02:"));
        Assert.Contains("We sat this one out", FrontTexts);
        Assert.False(Controls.InReach().Exists(control => control.Object.Name == MainButton));

        // The countdown began with 00:02:, so less than three minutes were left, and three minutes
        // are enough to reach the opening.
        game.Pass(TimeSpan.FromMinutes(3));
        Until(() => FrontTexts.Contains("Sign Up"));
        Settle();
        PressFirst(MainButton, MainButton);
        Assert.True(OnWar(game, war => war.IsRegistered));
        // The button was pressed twice, yet one request may go out.
        Assert.Single(game.Sent, request => request == "LegionWarRegister");

        // The extra second carries the clock past midnight and not just up to it.
        game.Pass(TimeSpan.FromMilliseconds(game.OnServer(c => c.UntilMidnight) + 1000));
        Until(() => FrontTexts.Contains("Set Teams"));
    }

    [Fact]
    public void He_adds_moves_and_withdraws_teams_and_learns_his_enemy_after_a_minute()
    {
        using var game = Play();
        Reach(game, VelkLegionWarStep.Prepare);
        // Drops the teams that are already posted, so that the lists of roads below hold nothing
        // but what this test adds.
        game.OnServer(c => c.Player.WarPostings = []);
        Sight.Follow("legion", "LegionPVP");
        Assert.Contains("Looking for a rival…", FrontTexts);

        PressFirst("Add3");
        FillTeam();
        Assert.Equal([3], Roads(game));

        // The editor offers nobody of the first team, or the server would refuse the two.
        PressFirst(MainButton, "Vacancy");
        FillTeam();
        PressFirst("Upper", "CloseBtn");
        // The vacancy puts the second team on road 2, and its posting comes behind the older one,
        // hence 3 before 2.
        Assert.Equal([3, 2], Roads(game));

        Click(PlaceOf(Front.GetBelow<VelkUnAssignteamItem>(inactive: false).Single(cell => cell.VelkValue.pos == 3).Object));
        Settle();
        PressFirst("Withdraw", "CheckBtn");
        // The withdrawal must leave the members' window open and take away road 3 alone.
        Assert.Equal("ui_win_legionWarMemberTeam", Current);
        Assert.Equal([2], Roads(game));
        Sight.Follow("CloseBtn", "SureBtn");

        // No button is pressed here: the screen has to learn of the enemy by itself once the
        // minute is over. The name is then compared with the server's.
        game.Pass(TimeSpan.FromSeconds(60));
        Until(() => FrontTexts.Contains("Enemy"));
        Assert.Contains(OnWar(game, war => war.Enemy!.Name), FrontTexts);
    }

    [Fact]
    public void The_hub_itself_can_change_and_remove_a_team()
    {
        using var game = Play();
        Open(game, VelkLegionWarStep.Prepare);
        var hub = (legionWarVelkUIManager)UIController.instance.uiManager!;
        var teams = OnWar(game, war => war.Formations().myformations);
        var last = teams[^1];
        // The same generals in reverse order make a change that can be seen without needing
        // generals who are free.
        List<string> reversed = [.. Enumerable.Reverse(last.formation.wuJiangs)];

        // VelkSetFormation is not told which team it changes, so this call has to come first and
        // name it.
        hub.VelkDoSetTeam(last);
        Settle();
        Assert.Equal("ui_win_pveformation", Current);
        hub.VelkSetFormation([reversed, new List<string>(), new List<VelkWiseSkillData>()]);
        Settle();
        var changed = OnWar(game, war => war.Formations().myformations);
        Assert.Equal(teams.Count, changed.Count);
        // The changed team was the last and is now found at index 0, so the list must not be read
        // by the old index.
        Assert.Equal(reversed, changed[0].formation.wuJiangs);

        // The first call names the team and the second, which takes no argument, removes it. The
        // other roads must keep their order: of A, B and C with C removed, A and B remain.
        hub.VelkDoRemoveTeam(changed[0]);
        hub.VelkRemoveFormation();
        Settle();
        Assert.Equal(teams.SkipLast(1).Select(team => team.pos), Roads(game));
    }

    [Fact]
    public void A_roads_beacon_burns_from_his_fourth_team_on()
    {
        using var game = Play();
        Reach(game, VelkLegionWarStep.Prepare);
        // Enough names to fill four teams.
        string[] generals = [.. ResTableContainer.GetTable("wujiangskill")!.GetCol("wujiang")!.Take(4 * Team.Slots)];
        // Adds just the generals he does not own yet, so that nobody is in his list twice.
        game.Arrange(c =>
            c.Player.Generals.AddRange(
                generals.Except(c.Player.Generals.ConvertAll(own => own.Name)).Select(name => GeneralState.New(name, 3))
            )
        );
        Open(game, VelkLegionWarStep.Prepare);
        var hub = (legionWarVelkUIManager)UIController.instance.uiManager!;
        var beacons = Front.Get<UI3DFxContainer>()!.ui3dFx.Take(3);

        // Four comes before three, so the test sees the beacon lit and then put out again, on both
        // sides of the limit.
        foreach (int count in (int[])[4, 3])
        {
            var teams = generals
                .Chunk(Team.Slots)
                .Take(count)
                .Select(team => new VelkLegionWarFormation
                {
                    pos = WarRoad.Middle,
                    formation = new() { wuJiangs = [.. team] },
                });
            // The list that is sent replaces the postings and is not added to them: after four
            // teams and then three, the server holds three.
            hub.VelkChangeFormation(new() { legionId = game.OnServer(c => c.Player.LegionId), formations = [.. teams] });
            Settle();
            Assert.Equal(Enumerable.Repeat(WarRoad.Middle, count), Roads(game));
            // All teams stand on the middle road, so the beacons to its left and right in the list
            // must stay dark. IsPlaying is read anew in each round.
            Assert.Equal([false, count == 4, false], beacons.Select(beacon => beacon.IsPlaying));
        }
    }

    [Fact]
    public void A_team_that_is_unassigned_or_has_no_owner_leaves_the_hubs_lists_but_not_the_field()
    {
        using var game = Play();
        Open(game, VelkLegionWarStep.Prepare);
        var hub = (legionWarVelkUIManager)UIController.instance.uiManager!;
        var posted = Roads(game);
        var own = hub.myTeams[0];
        hub.index = own.pos;
        // This is the hub's own list and not a copy: the entry added below and its removal are
        // both seen through it.
        var road = hub.curAllTeamsInfo.LegionTeamsOn(own.pos)!;
        // ToList makes a copy, so the expectation does not change along with the hub's list.
        var others = road.Skip(1).ToList();

        hub.VelkDoUnAssignTeam(road[0]);
        Assert.Equal(WarRoad.None, own.pos);
        // An empty nickName marks a team without an owner.
        road.Add(new() { nickName = "" });
        // The second call finds the lists already tidied and must leave them as they are.
        hub.DoAssignTeam([]);
        hub.DoAssignTeam([]);
        Settle();
        Assert.Equal(others, road);
        Assert.Equal(posted, Roads(game));
    }

    [Fact]
    public void The_list_of_saved_teams_shows_their_roads_and_fills_up_with_vacancies()
    {
        using var game = Play();
        Open(game, VelkLegionWarStep.Prepare);
        var teams = ((legionWarVelkUIManager)UIController.instance.uiManager!).myTeams[..1];
        var team = teams[0];
        // It borrows the place of the members' list, whose cell it shares.
        Show(LegionWarMemberTeamVelkUIManager.With(WarRoad.Top, new VelkLegionWarAllTeamManager(new())));
        Settle();
        var list = Front.GetBelow<VelkLegionWarMemberTeamList>()[0].Object.Add<VelkSetTeamList>();
        List<VelkLegionWarFormation> withdrawn = [];
        list.OnBtnVelkClick = withdrawn.Add;
        // One team is handed over, so the rows after it have to be fillers; the last row is
        // checked for that.
        list.UpdateList(teams, 0, false);
        Settle();

        var rows = Front.GetBelow<VelkSetTeamItem>(inactive: false);
        Assert.Equal((team, WarRoad.Filler), (rows[0].VelkValue, rows[^1].VelkValue.pos));
        // A team's title is made from its first general, and it may appear once.
        Assert.Single(FrontTexts, text => text == VelkDropHelper.VelkDropTitle(team.formation.wuJiangs[0]));
        Assert.Contains(
            rows[0].Object.GetBelow<Label>(inactive: false),
            label => label.Text == VelkLocalizationWrapper.getLocalStr($"legionwar_pos_{team.pos}")
        );
        Click(PlaceOf(rows[0].onBtnVelkClick!.Object));
        Assert.Equal([team], withdrawn);
    }

    [Fact]
    public void A_real_fight_ends_on_the_map_with_its_score_and_the_hubs_clock_runs_on()
    {
        using var game = Play();
        // He wins, whatever his first week has brought him.
        game.Arrange(c => c.Player.Generals.ForEach(general => general.Star = 7));
        Open(game, VelkLegionWarStep.Fight, MainButton);
        int before = OnWar(game, war => war.Own.Score);

        // A team that cannot be selected is one that is being fought at the moment, and the label
        // counts down less than a minute for it.
        Choose(team => !team.CanSelect);
        Assert.Contains(FrontTexts, text => text.Contains("is fighting them: 00:"));
        game.Pass(TimeSpan.FromSeconds(31));
        Until(() => !FrontTexts.Exists(text => text.Contains("is fighting")));
        Sight.Follow("BattleWindowClose");

        Choose(team => team.pos == WarRoad.Top);
        var his = Foes.Single(cell => cell.VelkChecked).VelkValue;
        // The strength of a team is the plain sum of the strengths of its generals.
        Assert.Equal(his.wuJiangs.Sum(general => VelkHttpWrapper.instance.VelkGetWuJiang(general.name)!.Fight), his.Fight);
        Press("TiaoZhan");
        Until(() => Current == "ui_win_pvpbattle");
        Until(() => Current == "ui_win_legionwarbattleend");
        // Rivals fight in the same match too, so his own fight is the one whose attacker is no
        // rival.
        var fight = OnWar(game, war => war.Match!.Fights.Single(fight => !Rivals.IsRival(fight.Attacker)));
        Assert.True(fight.AttackerWon);
        Sight.Follow("Sure");
        Assert.Equal(Map, Current);
        int after = OnWar(game, war => war.Own.Score);
        Assert.True(after > before);
        Assert.Contains($"{after}", FrontTexts);
        // The beaten team must be gone from its road; the same player may still have teams on
        // others.
        Assert.DoesNotContain(Foes, cell => cell.VelkValue.playerId == fight.Defender && cell.VelkValue.pos == WarRoad.Top);

        PressFirst("CloseBtn", "RankBtn");
        Assert.Single(Front.GetBelow<Sprite>(inactive: false), sprite => sprite.Name == "paper_row_on");
        PressFirst("CloseBtn");
        // The clock is the one text with two colons, as in hours:minutes:seconds. A second such
        // text would make Single fail.
        string Clock() => FrontTexts.Single(text => text.Count(letter => letter == ':') == 2);
        var shown = TimeSpan.Parse(Clock());
        Frames(150);
        // The minute's news may come in between, and set it right.
        Assert.InRange((shown - TimeSpan.Parse(Clock())).TotalSeconds, 4, 7);

        // The fight has hidden the hall and the main screen too.
        Sight.Follow("CloseBtn", "Close");
        Assert.True(Current == MainWindow && Shows("nickname"));
    }

    /// <summary>
    /// Both cases have the server refuse the result of a fight that has begun. If the enemy's teams
    /// are released the war still goes on, so the player returns to the map; if a day has passed he
    /// returns to the hub, which loads the war anew.
    /// </summary>
    [Theory]
    [InlineData(false, Map, "RefreshLegionDetail")]
    [InlineData(true, Hub, "InitLegionWar")]
    public void A_refused_result_leads_back_and_reloads(bool isTooLate, string window, string reload)
    {
        using var game = Play();
        Open(game, VelkLegionWarStep.Fight, MainButton);
        Choose(team => team is { pos: WarRoad.Top, CanSelect: true });
        Press("TiaoZhan");
        Until(() => Current == "ui_win_pvpbattle" && LevelBehaviour.instance.IsGaming);
        if (isTooLate)
            game.Time.Add(TimeSpan.FromDays(1));
        else
            game.OnServer(c => WarView.For(c, c.Player.LegionId)!.Enemy!.Teams.ForEach(WarField.Release));
        // Forgets the requests made while the windows were opened, so that the reload found below
        // can only come after the refusal.
        game.Sent.Clear();
        // Ends the fight at once, without playing it to its end.
        LevelBehaviour.instance.TimeOut();
        Until(() => Current == window && game.Sent.Contains(reload));
        Settle();
        Assert.True(Shows("CloseBtn"));
    }
}
