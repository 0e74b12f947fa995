/*
 * Plays the legion windows of the client against a running server, pressing controls by name and
 * reading the texts in front. Each test opens its own game with Play and disposes of it at the
 * end, while the static helpers act on the client's shared session. OnServer reads or changes the
 * stored state behind the client's back; the client learns of it from its next request or from the
 * poll that comes about once a minute. Steps that depend on such news therefore run frames, settle
 * or wait for a window before they check.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using static Banners.Game.Players.LegionHabits;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.LegionLife;

public sealed class LegionScreenTests
{
    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    private static PlayedGame Play()
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en" });
        Enter();
        return game;
    }

    /// <summary>
    /// Checks a fragment of the message and then lets the client settle, so that the next step
    /// meets the window which follows it.
    /// </summary>
    private static void Answer(PlayedGame game, string expected)
    {
        Assert.Contains(expected, game.Answer());
        Settle();
    }

    /// <summary>
    /// The client and the server each hold a figure for his best power; a legion bonus known to one
    /// side alone would drive them apart.
    /// </summary>
    private static void AssertPowerAgrees(PlayedGame game) =>
        Assert.Equal(game.OnServer(c => c.Shown(c.BestPower())), Session.VelkTopFight);

    [Fact]
    public void He_joins_donates_opens_an_envelope_researches_and_leaves_with_his_power_always_right()
    {
        using var game = Play();
        AsStranger(game);
        // Kept from before he joins, because the same power must come back once he has left.
        int alone = Session.VelkTopFight;
        Fill(0, "002");
        Sight.Follow("Search", "Add");
        Answer(game, "Welcome");
        Until(() => Current == "ui_win_legion");
        Assert.Contains("1002", FrontTexts);
        Assert.True(Session.VelkTopFight > alone);
        AssertPowerAgrees(game);

        int gold = Player.gold;
        PressFirst("Envelope", "SureBtn");
        Assert.InRange(Player.gold - gold, 5, 15);

        // The day's gift may have been made in his last legion.
        game.OnServer(c => c.Player.Attempts.Counts.Remove("legionDonation"));
        int merit = Player.jt;
        PressFirst("DonateTab", "Item2Btn");
        Assert.Equal(merit + 300, Player.jt);
        Answer(game, "Merit +300");
        // The day's gift is already made, so this press must not reach the server: the messages
        // sent still hold a single "donate".
        PressFirst("Item0Btn");
        Assert.Single(game.Sent, name => name == "donate");

        // Places the tech so close to its next level that a single try will raise it, which lets
        // the power be compared after a change of level.
        game.Arrange(c =>
        {
            Legions.Peek(c)!.Techs["frontlife"] = new() { Level = 1, Exp = 199 };
            c.Give(VelkLegionTechTbl.Token_Key, 3);
        });
        // Pressing PayMerit a second time must not switch it off: exactly one way of paying stays
        // chosen.
        PressFirst("TechTab", "PayGold", "PayMerit", "PayMerit");
        Assert.Equal(["PayMerit"], Front.GetBelow<Toggle>().Where(toggle => toggle.Value).Select(toggle => toggle.Object.Name));
        var count = Front.GetBelow<TextInput>().Single();
        // The field drops the letter and brings the number down to 5. Four presses on Fewer then
        // leave 1, so one try costs 20 merit, 300 - 20 = 280, and "4/5" remains.
        count.Text = "99999999999x";
        Assert.Equal("5", count.Text);
        gold = Player.gold;
        PressFirst("Fewer", "Fewer", "Fewer", "Fewer", "Research");
        Assert.Contains("Tech Level Up", FrontTexts);
        Assert.Equal((merit + 280, gold), (Player.jt, Player.gold));
        AssertPowerAgrees(game);
        Frames(70);
        Assert.Contains("4/5", FrontTexts);

        PressFirst("MembersTab");
        Frames(30);
        Click(
            PlaceOf(
                Front
                    .GetBelow<VelkLegionMemberItem>()
                    .Single(cell => cell.VelkValue.playerId == Player.playerId)
                    .onDetailVelkClick!.Object
            )
        );
        Sight.Follow("QuitBtn");
        Frames(20);
        // Enter must not count as a yes to leaving; the question has to stay open until he agrees
        // to it himself.
        Strike(Key.Enter);
        Assert.True(VelkAlertView.instance.VelkOpened);
        Agree();
        // The minute's news come while he still reads it, and have nothing to add.
        Frames(90 * 30);
        Assert.Single(game.Warnings);
        Answer(game, "You have left");
        Until(() => Current == MainWindow);
        Settle();
        Assert.Equal((alone, false), (Session.VelkTopFight, Session.VelkHasLegion));
    }

    [Fact]
    public void What_another_leader_sets_meanwhile_stays_and_shows_but_not_where_he_has_begun_to_change_it()
    {
        using var game = Play();
        Found(game);
        Sight.Follow("legion", "LegionSet", "LevelCondRight");
        int level = LegionNow().LeastLevel;
        // He has moved the level one step without saving. Another leader now changes the
        // admission, which he has not touched, and the level, which he has.
        game.OnServer(c =>
        {
            var legion = Legions.Peek(c)!;
            legion.Admission = VelkAddLegionCond.cond_any;
            legion.LeastLevel = 9;
        });
        Session.VelkLoadTime(null);
        Settle();
        Assert.Contains(VelkLocalizationWrapper.getLocalStr("addLegionCond_1"), FrontTexts);

        // Set after the last poll, so his window still holds the old motto when he saves. Saving
        // may write only what he changed: the level becomes his level + 1, not 9, while the
        // admission and motto of the other leader stay.
        game.OnServer(c => Legions.Peek(c)!.Motto = "Come and join us");
        PressFirst("SureBtn");
        var legion = LegionNow();
        Assert.Equal(
            (VelkAddLegionCond.cond_any, level + 1, "Come and join us"),
            (legion.Admission, legion.LeastLevel, legion.Motto)
        );

        Legion LegionNow() => game.OnServer(c => Legions.Peek(c)!);
    }

    [Fact]
    public void He_founds_a_legion_takes_a_rival_in_promotes_him_and_hands_over()
    {
        using var game = Play();
        AsStranger(game, "Create");
        // Borrows the name of an existing legion to provoke the refusal, after which the same
        // window must accept a second name.
        Fill(0, game.OnServer(c => Legions.All(c)[0].Name));
        Sight.Follow("createlegion");
        Agree();
        Answer(game, "taken");
        Fill(0, "Vanguard");
        Sight.Follow("createlegion");
        Agree();
        Until(() => Current == "ui_win_legion");
        Settle();
        Assert.Equal(game.OnServer(c => c.Count(Purse.Gold)), Player.gold);

        PressFirst("ApplyTab", "Accept", "Refuse");
        Assert.Contains("2/20", FrontTexts);
        PressFirst("LegionSet", "CondRight");
        Field(0).Text = "A newer motto";
        PressFirst("SureBtn");
        Assert.Contains("A newer motto", FrontTexts);
        PressFirst("legionMail");
        Fill(0, "We march at dawn.");
        // After the letter has gone out, pressing legionMail again must not open its window, so
        // the hall stays in front.
        PressFirst("SendMail", "legionMail");
        Assert.Equal("ui_win_legion", Current);

        PressFirst("MembersTab");
        Do("SubCheifBtn");
        Assert.Contains("Deputy", FrontTexts);
        Do("SoldierBtn");
        Assert.DoesNotContain("Deputy", FrontTexts);
        Do("CheifBtn");
        Answer(game, "new chief");
        Sight.Follow("legion");
        Assert.False(Shows("LegionSet") || Shows("legionMail") || Shows("ApplyTab"));

        // Opens the card of the second member, the rival just taken in, and confirms the button
        // pressed there. The card is opened anew for each post, since its buttons depend on the
        // post held.
        static void Do(string button)
        {
            Frames(30);
            Click(PlaceOf(Front.GetBelow<VelkLegionMemberItem>(inactive: false)[1].onDetailVelkClick!.Object));
            Sight.Follow(button);
            Agree();
        }
    }

    [Fact]
    public void A_chief_who_may_not_leave_still_belongs_to_his_legion()
    {
        using var game = Play();
        Found(game);
        Sight.Follow("legion", "MembersTab");
        Frames(30);
        Click(PlaceOf(Front.GetBelow<VelkLegionMemberItem>(inactive: false).Single().onDetailVelkClick!.Object));
        Sight.Follow("QuitBtn");
        // He was alone when he opened his card.
        game.OnServer(static c => Legions.Peek(c)!.Members.Add(new() { Id = c.Database.Players(c.Zone, rivals: true)[0].Id }));
        // His card was opened while he was alone and so still offers to quit. The server now
        // counts two members and refuses, and the client must not drop the legion on that answer.
        Agree();
        Assert.Contains("chief cannot leave", game.Warnings.Single().Text);
        Assert.True(Session.VelkHasLegion);
    }

    [Fact]
    public void He_spars_and_fells_the_foe_and_comes_back_from_both()
    {
        using var game = Play();
        AsMember(game, "Spar");
        int merit = Player.jt;
        Sight.Follow("Battle");
        FightOut("ui_win_pvpbattleend");
        Assert.Equal(("ui_win_legion", merit + 10), (Current, Player.jt));

        // Leaves the foe 50 life so that one fight is enough to fell it. The merit then goes from
        // + 10 after the spar to + 110, as the final blow pays 100.
        game.OnServer(c =>
        {
            var foes = Legions.Peek(c)!.Bosses.Values.ToList();
            foes.Single(boss => boss.IsOut).Life = 50;
            foes.ForEach(boss => boss.Rested = 0);
        });
        PressFirst("DonateTab", "LegionPVE", "fightbtn");
        Press("FightBtn");
        Until(() => Current == "ui_win_legionbossbattleend");
        Assert.Contains("You dealt the final blow!", FrontTexts);
        Sight.Follow("Sure");

        Assert.Equal(("ui_win_legionboss", merit + 110), (Current, Player.jt));
        Assert.Contains(FrontTexts, text => text.StartsWith("Next fight in 2"));
        Assert.False(Shows("fightbtn"));
        Assert.Single(FrontTexts, "At large");
        Assert.True(Front.Get<legionbossVelkUIManager>()!.bossObj!.Active);
        Sight.Follow("CloseBtn");
        Assert.Contains($"{merit + 110}", FrontTexts);

        // Ends the fight by the clock instead of playing it out. It must be running first, or
        // there would be nothing for TimeOut to end.
        static void FightOut(string end)
        {
            Until(() => LevelBehaviour.instance.IsGaming);
            LevelBehaviour.instance.TimeOut();
            Until(() => Current == end);
            Frames(30);
            PressFirst("Sure");
        }
    }

    [Fact]
    public void A_new_day_finds_him_in_the_hall_and_at_the_hunt()
    {
        using var game = Play();
        AsMember(game, "DonateTab", "Item0Btn");
        game.Answer();
        Settle();
        Assert.Contains("Today's gift is made. Thank you!", FrontTexts);

        // The day turns while the hall stays open, so the text has to change without the window
        // being entered again.
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Contains("Choose one gift each day", FrontTexts);

        // Uses up both attempts, so that the missing and returning fightbtn shows the change of
        // day. The foe must still be out then, or the button would be missing for another reason.
        game.OnServer(c =>
        {
            new Attempts(c, "legionBoss", 2).Use(2);
            // Young enough to outlive the day.
            Legions.Peek(c)!.Bosses.Values.Single(boss => boss.IsOut).Summoned = c.Now;
        });
        PressFirst("Item0Btn");
        game.Answer();
        Settle();
        PressFirst("LegionPVE");
        Assert.False(Shows("fightbtn"));
        game.Skip(TimeSpan.FromDays(1));
        Settle();
        Assert.Equal("ui_win_legionboss", Current);
        Assert.True(Shows("fightbtn"));

        // The hall lay beneath the hunt when the day turned, and must offer a gift again although
        // today's was made before.
        Sight.Follow("CloseBtn");
        Settle();
        Assert.Contains("Choose one gift each day", FrontTexts);
    }

    /// <summary>
    /// Clears both records of membership, the legion's list and the player's LegionId. The client
    /// is not told, so its screens go on showing him as a member until it next hears from the
    /// server.
    /// </summary>
    private static void Expel(PlayedGame game) =>
        game.OnServer(c =>
        {
            Legions.Peek(c)!.Members.RemoveAll(member => member.Id == c.Player.Id);
            c.Player.LegionId = 0;
        });

    [Theory]
    [InlineData(false, "Guan Yu dealt the final blow", "ui_win_legionboss")]
    [InlineData(true, null, "ui_win_addLegion")]
    public void The_foe_falls_to_another_or_he_is_expelled_while_he_fights(bool isExpelled, string? news, string next)
    {
        using var game = Play();
        AsMember(game, "LegionPVE", "fightbtn");
        Press("FightBtn");
        // The change has to fall in the middle of the fight, so wait until the battle window is in
        // front and the fight is running.
        Until(() => Current == "ui_win_limitbossbattle" && LevelBehaviour.instance.IsGaming);
        if (isExpelled)
            Expel(game);
        else
            game.OnServer(c =>
            {
                var foe = Legions.Peek(c)!.Bosses.Values.Single(boss => boss.IsOut);
                foe.Life = 0;
                foe.Victor = "Guan Yu";
            });
        LevelBehaviour.instance.TimeOut();
        Until(() => Current == "ui_win_legionbossbattleend");
        Frames(30);

        // Find gives null when no text matches, as the expelled case expects. His own "You dealt
        // the final blow!" ends in an exclamation mark and would not match either.
        Assert.Equal(news, FrontTexts.Find(text => text.EndsWith("final blow")));
        Press("Sure");
        Until(() => Current == next);
        Settle();
        Assert.Equal(!isExpelled, Session.VelkHasLegion);
    }

    [Fact]
    public void Who_is_expelled_while_he_stands_in_the_hall_is_told_so_and_keeps_his_purse()
    {
        using var game = Play();
        (string[] Before, string Control, string Told, string Then)[] cases =
        [
            ([], "Envelope", "no longer belong", MainWindow),
            (["Spar"], "Battle", "no longer belong", MainWindow),
            (["LegionPVE", "wujiang_bossyuanshao"], "activebtn", "no longer belong", "ui_win_legion"),
            ([], "LogTab", "no longer belong", "ui_win_legion"),
            (["DonateTab"], "Item2Btn", "cannot donate", "ui_win_legion"),
            (["LegionSet", "CondLeft"], "SureBtn", "no longer belong", MainWindow),
        ];
        // Each case leaves him expelled, so he goes home and joins again first. He is made
        // SubChief to reach LegionSet, and the one foe is removed so that its activebtn is there
        // to press. He is expelled only after walking to the spot.
        foreach (var (before, control, told, then) in cases)
        {
            new Walker(game).GoHome();
            Join(game);
            game.OnServer(c =>
            {
                Legions.Peek(c)!.Member(c.Player.Id)!.Duty = VelkMemberType.DUTY_SUBCHIEF;
                Legions.Peek(c)!.Bosses.Remove("wujiang_bossyuanshao");
            });
            AsMember(game, before);
            int gold = Player.gold;
            Expel(game);

            Click(PlaceOf(Controls.InReach().First(each => each.Object.Name == control).Object));
            Answer(game, told);

            // The control stands on both sides so that a failure names the case it came from.
            Assert.Equal((control, then, gold), (control, Current, game.OnServer(c => c.Count(Purse.Gold))));
        }
    }

    [Fact]
    public void Who_is_expelled_or_let_in_learns_of_it_on_a_new_day_too()
    {
        using var game = Play();
        AsMember(game);
        Expel(game);
        game.Skip(TimeSpan.FromDays(1));
        Answer(game, "no longer belong");
        AsStranger(game);
        // Makes him a member directly, in the list and in LegionId, with no application. The new
        // day must bring the news and leave him in the main window.
        game.OnServer(c =>
        {
            var legion = Legions.All(c)[0];
            legion.Members.Add(new() { Id = c.Player.Id });
            c.Player.LegionId = legion.Id;
        });
        game.Skip(TimeSpan.FromDays(1));
        Answer(game, "You belong to a legion now");
        Assert.Equal((MainWindow, true), (Current, Session.VelkHasLegion));
    }

    /// <summary>
    /// Lets a synchronous test wait for a client call. Task.Run starts it on the thread pool, so it
    /// does not need the blocked thread to finish. A null reply is passed on and would fail at its
    /// first use.
    /// </summary>
    private static TReply Wait<TReply>(Func<Task<TReply?>> step)
        where TReply : class => Task.Run(step).GetAwaiter().GetResult()!;

    [Fact]
    public void What_a_friend_does_for_him_reaches_him_within_a_minute()
    {
        const int aMinute = 60 * 30;
        using var game = Play();
        using var guan = Wait(async () =>
            await new TestClient(game.Server.Url, game.Server.Realm.Rules.Data.Deployment).Play("Guan", Session.VelkserverDbName)
        );
        // A fresh player could not found a legion, so he borrows the hero's level and stages and
        // gets gold for the price.
        game.OnServer(c =>
        {
            var friend = c.Other(guan.PlayerId)!;
            friend.Player.Level = c.Player.Level;
            friend.Player.Campaign.Stages = c.Player.Campaign.Stages;
            friend.Give(Purse.Gold, 1000);
        });
        var founding = new VelkCreateLegionReq
        {
            name = "Brothers",
            flag = "ui_skill_zhangfei0",
            decalaration = "Born apart, we die together.",
        };
        int legion = Wait(() => guan.Send<VelkCreateLegionReq, VelkCreateLegionResp>("CreateLegion", founding)).legionId;

        AsStranger(game);
        Fill(0, "Brothers");
        Sight.Follow("Search", "Add");
        Answer(game, "wait for approval");
        Assert.Contains("Withdraw", FrontTexts);
        var approval = new VelkApprovalApplyReq
        {
            cheifId = guan.PlayerId,
            armyId = legion,
            playerId = Player.playerId,
            accept = true,
        };
        Wait(() => guan.Send<VelkApprovalApplyReq, VelkApprovalApplyResp>("ApprovalApply", approval));
        // He presses nothing here: 1800 frames are a minute at 30 a second, in which the poll has
        // to bring the news.
        Frames(aMinute);
        Answer(game, "You belong to a legion now");

        Sight.Follow("legion");
        Assert.False(Shows("ApplyTab"));
        var post = new VelkAppointReq
        {
            playerId = guan.PlayerId,
            armyId = legion,
            memberId = Player.playerId,
            duty = VelkMemberType.DUTY_SUBCHIEF,
        };
        Wait(() => guan.Send<VelkAppointReq, VelkAppointResp>("Appoint", post));
        Frames(aMinute);
        Until(() => Shows("ApplyTab"));

        PressFirst("ApplyTab");
        var waiting = Applicants();
        // Picks a rival who has no legion and is not already on the list, and puts his application
        // at the front of the register.
        string hasty = game.OnServer(c =>
        {
            string free = Enumerable
                .Range(1, Rivals.Count)
                .Select(Rivals.Id)
                .First(id => c.Other(id)!.Player.LegionId == 0 && !waiting.Contains(id));
            c.Shared<LegionRegister>("legions").Applications.Insert(0, new() { LegionId = legion, PlayerId = free });
            return free;
        });
        Until(() => Applicants().Count > waiting.Count);
        // The newcomer shows at the end although he stands first in the register, so the rows
        // already on screen keep their places.
        Assert.Equal([.. waiting, hasty], Applicants());
        PressFirst("MembersTab");

        game.OnServer(c =>
        {
            var brothers = Legions.Peek(c)!;
            brothers.Envelopes.Add(
                new()
                {
                    Id = 1,
                    Owner = guan.PlayerId,
                    Laid = c.Now,
                    Shares = [60],
                }
            );
        });
        Frames(aMinute);
        PressFirst("Envelope");
        Assert.Equal("ui_win_legionpacket", Current);

        static List<string> Applicants() =>
            Front.GetBelow<VelkLegionApplyItem>(inactive: false).ConvertAll(cell => cell.VelkValue.playerId);
    }

    [Fact]
    public void In_the_camp_of_the_hunters_he_sees_a_foe_whom_a_comrade_has_called_and_learns_that_he_is_expelled()
    {
        const string foe = "wujiang_bossyuanshao";
        const int aMinute = 60 * 30;
        using var game = Play();
        Join(game);
        // With the foe gone from the legion it counts as not yet called, so its page has no
        // fightbtn until the comrade calls it.
        game.OnServer(c => Legions.Peek(c)!.Bosses.Remove(foe));
        AsMember(game, "LegionPVE", foe);
        // The first news comes in any case.
        Frames(2 * aMinute);
        Assert.False(Shows("fightbtn"));
        game.OnServer(c => LegionBosses.Of(c, Legions.Peek(c)!).Single(boss => boss.Unit == foe).Summon(c, c.Now));
        Frames(aMinute);
        Until(() => Shows("fightbtn"));

        // Expelled from a window above the hall, he must be told by the poll and be led back to
        // the main window.
        Expel(game);
        Frames(aMinute);
        Answer(game, "no longer belong");
        Assert.Equal(MainWindow, Current);
    }

    [Fact]
    public void The_windows_without_an_entry_hand_back_what_was_done_in_them()
    {
        using var game = Play();
        AsStranger(game, "Create");
        Fill(0, "Vanguard");
        Sight.Follow("createlegion");
        Agree();
        Until(() => Current == "ui_win_legion");
        Settle();
        // Starts with nothing but the id. Each window hands its result to a callback that replaces
        // this object, so what it holds at the end came from them.
        var legion = new VelkLegionInfo { id = game.OnServer(c => c.Player.LegionId) };
        string? flag = null;

        Show(ChooseLegionFlagVelkUIManager.With(chosen => flag = chosen));
        Click(PlaceOf(Front.GetBelow<VelkLegionFlagItem>(inactive: false)[2].Object));
        Settle();
        Show(legiondecVelkUIManager.With(legion, changed => legion = changed));
        // Seven characters, one below the least length, so the window stays open for a second try;
        // the 60 that follow are taken.
        Fill(0, "7 short");
        Sight.Follow("SureBtn");
        Answer(game, "at least 8");
        Fill(0, new string('x', 60));
        Sight.Follow("SureBtn");
        Action<VelkLegionInfo, VelkSelfInfo, VelkLegionMember> donated = (changed, _, _) => legion = changed;
        Show(donateVelkUIManager.With(legion, donated, null));
        Sight.Follow("Item1");
        Answer(game, "Merit +120");

        // The declaration is read after the gift has replaced the object, so the reply to the gift
        // must carry it too.
        Assert.Equal((VelkLegionFlag.All()[2].name, 60, 50), (flag, legion.declaration.Length, legion.currentExp));
        Assert.Equal("ui_win_legion", Current);
    }

    [Fact]
    public void A_card_offers_what_the_viewers_post_allows()
    {
        using var game = Play();
        (string Viewer, string Shown, string Buttons)[] cases =
        [
            ("Soldier", "himself", "QuitBtn"),
            ("SubChief", "himself", "QuitBtn"),
            ("Chief", "himself", "SureBtn"),
            ("Chief", "himself alone", "QuitBtn"),
            ("Chief", "SubChief", "CheifBtn SoldierBtn DimissBtn"),
            ("Chief", "Soldier", "CheifBtn SubCheifBtn DimissBtn"),
            ("SubChief", "Soldier", "DimissBtn"),
            ("SubChief", "SubChief", "SureBtn"),
            ("Soldier", "Soldier", "SureBtn"),
        ];
        // Fixes the order in which visible buttons are joined, and the cases above follow it. As
        // the whole string is compared, a button too many fails just like one missing; SureBtn
        // stands alone where the viewer can do nothing.
        string[] all = ["CheifBtn", "SubCheifBtn", "SoldierBtn", "DimissBtn", "QuitBtn", "SureBtn"];
        foreach (var (viewer, shown, buttons) in cases)
        {
            bool isOwn = shown.StartsWith("himself");
            var member = new VelkLegionMember
            {
                playerId = isOwn ? Player.playerId : "other",
                memberType = isOwn ? viewer : shown,
            };
            Show(legionmemberdetailVelkUIManager.With(member, viewer, 1, null, null, null, shown.EndsWith("alone")));
            Assert.Equal(buttons, string.Join(' ', all.Where(Shows)));
            Sight.Follow("Close");
        }
    }

    [Fact]
    public void A_legion_that_has_ended_leaves_the_board_and_the_mark_and_the_banner_stay_together()
    {
        using var game = Play();
        AsStranger(game);
        var list = Front.GetBelow<VelkLegionList>().Single();
        var (first, second) = (list.VelkData![0], list.VelkData[1]);
        // Ends the legion on the server while the client's list still shows it, so his application
        // goes to one that is gone.
        game.OnServer(c => c.Shared<LegionRegister>("legions").Ids.Remove(first.id));

        Sight.Follow("Add");
        Answer(game, "no longer exists");
        // The refused legion leaves the list and the mark passes to the next one. Add must then
        // join that same legion, without his choosing anew.
        Assert.Same(second, list.VelkCheckedValue);
        Sight.Follow("Add");

        Assert.Equal(second.id, game.OnServer(c => c.Player.LegionId));
        game.Answer();
    }
}
