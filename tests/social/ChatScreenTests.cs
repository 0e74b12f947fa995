/*
 * Drives the chat and friend screens of the client as a player would, by keys, clicks and named
 * buttons, and checks them from both ends. Begin starts a game with its own server and walks to
 * the home screen; Neighbour then joins the same server as a second player, with one connection
 * for requests and one for chat. What the player does is checked in the labels on screen, in the
 * server's state through OnServer, and in what the Neighbour hears. Since replies and chat lines
 * come in their own time, Until runs between a step and its check.
 */
using Banners.Client;
using Banners.Client.Library;
using Banners.Engine;
using Banners.Game.Players;
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using Banners.Tests.Service;
using static Banners.Game.Players.FriendHabits;
using static Banners.Game.Players.PlayedGame;
using static Banners.Messages.ChatGroup;

namespace Banners.Tests.Social;

/// <summary>The real client, and a second player on the same server's real sockets.</summary>
public sealed class ChatScreenTests
{
    /// <summary>
    /// The second player, Guan, in the zone of the real client. That zone is read from the client's
    /// session, so the game must have been entered before one is made. It owns both connections and
    /// must be disposed before the game whose server they lead to.
    /// </summary>
    private sealed class Neighbour : IDisposable
    {
        public Neighbour(PlayedGame game)
        {
            Client = Wait(() => new TestClient(game.Server.Url, game.Server.Realm.Rules.Data.Deployment).Play("Guan", Zone));
            int legion = game.OnServer(c => c.Player.LegionId);
            // He joins the player's legion as it is now, and the address of the legion's chat
            // below is built from the same number. A test that changes the player's legion must do
            // so before it makes him.
            game.OnServer(c => (c.Other(Id)!.Player.Level, c.Other(Id)!.Player.LegionId) = (20, legion));
            // The chat login uses the session that the client above has just received, so the
            // order of the two is fixed.
            Line = Wait(() => new ChatWire(game.Server.ChatPort).LogIn(Id, Client.Session, Zone));
            foreach (string address in (string[])["chatAll.chat", "chatVip.chat", $"chatLegion.chat.{Zone}.{legion}"])
                Task.Run(() => Line.Write("register", address)).Wait();
            Wait(Line.Heard);
        }

        public TestClient Client { get; }
        public ChatWire Line { get; }
        public string Id => Client.PlayerId;

        /// <summary>Of the player in the real client.</summary>
        public List<string> Heard() => [.. Wait(Line.Heard).Where(line => line.playerId == OwnId).Select(line => line.content)];

        /// <summary>
        /// Goes out as a request and not over Line. It returns after the server's reply, but the
        /// real client may still have to receive the line.
        /// </summary>
        public void Say(string text) =>
            Wait(() => Client.Send<VelkDoChatReq, VelkChatInfo>("doChat", new() { chatType = 1, content = text }));

        /// <summary>
        /// The request is about the player in the real client, whose id it carries. Callers read
        /// the reply at once, so it must not be null.
        /// </summary>
        public T Ask<T>(string request)
            where T : class => Wait(() => Client.Send<VelkSingleReq, T>(request, new() { playerId = OwnId }))!;

        public void Dispose()
        {
            Line.Dispose();
            Client.Dispose();
        }
    }

    private static VelkHttpWrapper Session => VelkHttpWrapper.instance;
    private static string Zone => Session.VelkserverDbName;
    private static string OwnId => Session.VelkPlayerInfo.playerId;
    private static SceneObject Chat => VelkChatWindow.instance.Object;
    private static TextInput ChatInput => Chat.GetBelow<TextInput>()[0];

    /// <summary>
    /// Runs the step on a pool thread, so its continuations don't need the thread that is blocked
    /// here. A failure comes out as the step's own exception, not wrapped in an AggregateException.
    /// </summary>
    private static T Wait<T>(Func<Task<T>> step) => Task.Run(step).GetAwaiter().GetResult();

    /// <summary>
    /// Looks only at labels that are active, and for a part of their text: "first" is also found in
    /// "Guan: first". Text that is hidden counts as not there.
    /// </summary>
    private static bool Reads(SceneObject window, string text) =>
        window.GetBelow<Label>(inactive: false).Exists(label => label.Text.Contains(text));

    /// <summary>
    /// The goods are given before the walk home, one of each kind, so a test can count on exactly
    /// one KEY_JINLABA to spend. The caller disposes the game.
    /// </summary>
    private static PlayedGame Begin(bool oldChat = false)
    {
        var game = new PlayedGame(GameData.Setup with { Save = Save.Day7, Language = "en", OldChat = oldChat });
        Enter();
        game.Arrange(c => c.Give([new Goods(VelkChatWindow.KEY_DALABA, 1), new Goods(VelkChatWindow.KEY_JINLABA, 1)]));
        new Walker(game).GoHome();
        return game;
    }

    /// <summary>
    /// Lets 95 frames go by first, a little over three seconds at 30 frames a second, so that lines
    /// said in a row keep their distance. It returns when the field is empty and the text can be
    /// read; the text should be new to the screen, or the second half proves nothing.
    /// </summary>
    private static void Say(string text)
    {
        Frames(95);
        ChatInput.Text = text;
        Strike(Key.Enter);
        Until(() => ChatInput.Text == "" && Reads(Chat, text));
    }

    [Fact]
    public void A_line_that_comes_out_under_the_notice_of_events_does_not_wait_to_be_sent_again()
    {
        using var game = Begin();
        VelkChatWindow.instance.VelkInitChatInfo();
        InChat("openChatBtn");
        UIController.instance.ShowWindow(null, "ui_win_huodong", true, null);
        Until(() => Current == "ui_win_huodong" && !UIController.instance.IsShowingWindow);
        Settle();
        ChatInput.Text = "good morning";
        // The handler is called directly, because the window of events lies over the chat at this
        // moment.
        VelkChatWindow.instance.VelkOnSendBtnVelkClick(Chat);
        Until(() => ChatInput.Text == "" && Reads(Chat, "good morning"));
    }

    [Fact]
    public void Two_players_talk_in_every_channel_until_one_blocks_the_other()
    {
        using var game = Begin();
        game.OnServer(c =>
        {
            // Makes sure of a legion to talk in: 0 becomes 1, while 5 stays 5. It has to come
            // before the Neighbour, who copies the number.
            c.Player.LegionId = Math.Max(1, c.Player.LegionId);
            // A lord of the realm who speaks up would move the lines under the mouse.
            foreach (int channel in (int[])[ChatGroup_Zone, ChatGroup_AllZone, ChatGroup_Legion, ChatGroup_Vip])
                ChatLog.Of(c, channel).Chattered = c.Now + Realm.DayLength;
        });
        VelkChatWindow.instance.VelkInitChatInfo();
        Settle();
        using var guan = new Neighbour(game);
        int horns = Session.VelkGetPackageItemNum(VelkChatWindow.KEY_XIAOLABA);

        InChat("openChatBtn");
        Say("to the realm");
        // The name of each channel's button is also the text said there, so the list that Guan
        // hears shows which channels worked.
        foreach (string channel in (string[])["worldBtn", "vipBtn", "legionBtn"])
        {
            InChat("currentSendMessageTypeBtn", channel);
            Say(channel);
        }
        guan.Say("well met");
        Until(() => Reads(Chat, "well met"));
        PressLine(line => line.content.playerId == guan.Id);
        InChat("interactionPrivateBtn");
        Say("between us");
        Assert.Equal(["to the realm", "worldBtn", "vipBtn", "legionBtn", "between us"], guan.Heard());
        // The five lines together cost one KEY_XIAOLABA and the single KEY_JINLABA that Begin
        // gave.
        Assert.Equal(
            (horns - 1, 0),
            (
                Session.VelkGetPackageItemNum(VelkChatWindow.KEY_XIAOLABA),
                Session.VelkGetPackageItemNum(VelkChatWindow.KEY_JINLABA)
            )
        );

        // His answer, and the way back from his team to the open chat.
        Wait(() => guan.Line.Whisper(OwnId, "agreed", Zone));
        Until(() => Reads(Chat, "agreed"));
        PressLine(line => line.content.playerId == guan.Id);
        InChat("detailBtn");
        Assert.Equal("ui_win_playerdetail", Current);
        // The details cover the conversation, which has to be back once they are closed.
        Assert.False(Reads(Chat, "agreed"));
        Sight.Follow("CloseBtn");
        Until(() => Reads(Chat, "agreed"));

        // The news moves the lines up when it comes. The day may have begun with the same.
        game.OnServer(c => c.Proclaim("seasonBegins"));
        Until(() => ChatManager.instance.chatItems[^1].content.content.Contains("A new season"));
        InChat("AllTab");
        PressLine(line => line.content.playerId == guan.Id);
        InChat("blockBtn");
        guan.Say("hear me");
        // The blocked line still arrives in chatItems. Waiting for it there makes sure that its
        // absence from the screen below comes from the block and not from a delay.
        Until(() => ChatManager.instance.chatItems.Exists(line => line.content.content == "hear me"));
        // The news must still be readable; otherwise an empty window would pass for a block that
        // works.
        Assert.Equal((false, true), (Reads(Chat, "hear me") || Reads(Chat, "agreed"), Reads(Chat, "A new season")));
    }

    [Fact]
    public void A_card_for_whom_too_many_wait_is_not_called_sent_and_his_own_list_not_full()
    {
        using var game = Begin();
        using var guan = new Neighbour(game);
        game.OnServer(c =>
        {
            // Weaker lords would make room for him.
            string strongest = Enumerable.Range(1, 50).Select(Rivals.Id).MaxBy(id => c.Other(id)!.Player.Level)!;
            // Fills Guan's applications with 50 entries for the same strongest rival, all of
            // today, so that the player's card finds no place.
            var others = Enumerable.Repeat(new FriendApplication { Id = strongest, Day = c.Today }, 50);
            Circle.Of(c.Other(guan.Id)!).Applications = [.. others];
        });
        Sight.Follow("friend", "AddFriend");
        Fill(0, "Guan");
        Press("Search");
        Until(() => Reads(Front, "Guan"));
        Press("ApplyOnce");
        Until(() => Reads(VelkFloatView.instance.Object, "Cards sent: 0"));
        Settle();
        // The card was not accepted, so Guan has to stay in the list of results.
        Assert.True(Reads(Front, "Guan"));
    }

    [Fact]
    public void What_is_said_while_the_line_is_broken_is_not_lost()
    {
        using var game = Begin();
        using var guan = new Neighbour(game);
        InChat("openChatBtn");
        ChatInput.Text = "half a sent";
        // The server hangs up on a frame of that length.
        ChatManager.instance.chatZone(ChatGroup_Zone, new string('x', 70_000));
        // Asks the server itself whether the player is off the line before anything is whispered.
        // A whisper sent earlier could still arrive over the old connection and would say nothing
        // about lost lines.
        Assert.True(SpinWait.SpinUntil(() => !game.Server.Realm.Chat.Listening(Zone).Contains(OwnId), 30_000));
        Wait(() => guan.Line.Whisper(OwnId, "are you there?", Zone));
        Until(() => Reads(Chat, "are you there?"));
        Assert.Equal("half a sent", ChatInput.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_line_that_was_lost_can_be_sent_again_and_costs_one_horn(bool hasServerHeard)
    {
        using var game = Begin();
        InChat("openChatBtn");
        int horns = Session.VelkGetPackageItemNum(VelkChatWindow.KEY_XIAOLABA);
        var usual = game.Line;
        // Stands between client and server and spoils only the first DoNewChat; other requests
        // pass. The usual line is put back before the request is spoiled, so the next attempt gets
        // through.
        game.Line = (name, _, send) =>
        {
            if (name != "DoNewChat")
                return send();
            game.Line = usual;
            if (hasServerHeard)
            {
                // The server does its work and only the reply is lost, so a careless repeat would
                // cost a second horn.
                send()!.Dispose();
                return null;
            }
            // The request is refused without calling send, so the server never learns of the line.
            var refused = new ServiceStage.Exchange(name, []);
            refused.Refuse(HttpBehaviour.ExceptionConst.unkownError);
            return refused;
        };
        ChatInput.Text = "good morning";
        Strike(Key.Enter);
        game.Answer();
        // Only a refused line needs a second Enter from the player; where the reply was lost, the
        // answer above has to be enough.
        if (!hasServerHeard)
        {
            Frames(95);
            Strike(Key.Enter);
        }
        Until(() => ChatInput.Text == "" && Reads(Chat, "good morning"));
        // Counted on the server, where both cases must end with one horn less.
        Assert.Equal(horns - 1, game.OnServer(c => c.Count(VelkChatWindow.KEY_XIAOLABA)));
    }

    [Fact]
    public void The_older_chat_goes_on_after_a_lost_request_on_the_way_back_to_it()
    {
        using var game = Begin(oldChat: true);
        Habits.AllSights().Find(static known => known.Name == "ui_win_chat.lord")!.Way(game);
        Sight.Follow("Detail");
        bool isDead = true;
        int heard = 0;
        game.Line = (name, _, send) =>
        {
            if (name != "syncChatInfo")
                return send();
            // Counts only requests that get through, not those lost while the line was dead.
            heard += isDead ? 0 : 1;
            return isDead ? null : send();
        };
        Press("CloseBtn");
        Until(() => game.Warnings.Count > 0);
        // The line has to live again before the answer, or the repeated request would be lost too.
        isDead = false;
        game.Answer();
        // One success could be the repeated request alone; a second shows that the polling goes
        // on.
        Until(() => heard > 1);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_typed_while_a_line_is_on_its_way_begins_the_next(bool oldChat)
    {
        using var game = Begin(oldChat);
        if (oldChat)
            Sight.Follow("liaotian");
        else
            InChat("openChatBtn");
        var field = oldChat ? Field(0) : ChatInput;
        field.Text = "first";
        field.Focus();
        Input.Strike(Key.Enter);
        // Typed right behind the Enter, before the first line has come out, with the last letter
        // following after it. If the field were emptied only when the line appears, "d" alone
        // would be left.
        Input.Type("secon");
        Until(() => Reads(oldChat ? Front : Chat, "first"));
        Input.Type("d");
        Frames(2);
        Assert.Equal("second", field.Text);
    }

    [Fact]
    public void No_line_leaves_its_row_or_its_colour()
    {
        using var game = Begin();
        using var guan = new Neighbour(game);
        // Colour codes, a placeholder, an open brace, line breaks and 3000 characters: each could
        // upset a label that formats or wraps what it is given.
        guan.Say("[-][ff0000]{0}{\n\n" + new string('汉', 3000));
        foreach (string control in (string[])["openChatBtn", "closeBtn"])
        {
            Until(() => Reads(Chat, "汉汉"));
            var line = Chat.GetBelow<Label>(inactive: false).Single(label => label.Text.Contains("汉汉"));
            Assert.DoesNotContain("[ff0000]", line.Text);
            // The button is pressed after the check, so its name tells the state before it: the
            // closed chat allows one row, the open chat two.
            Assert.InRange(line.Lines, 1, control == "openChatBtn" ? 1 : 2);
            InChat(control);
        }
        var renamed = Wait(() =>
            guan.Client.Send<VelkChangeNickNameReq, VelkChangeNicknameResp>(
                "changeNickName",
                new() { modifiedname = "[ff0000]Guan" }
            )
        );
        Assert.Equal(2, renamed!.changenameStatus);
    }

    [Fact]
    public void Friends_are_found_given_stamina_talked_to_and_removed_and_the_talk_outlasts_a_restart()
    {
        using var game = Begin();
        using var guan = new Neighbour(game);
        // ToList makes a copy, since Remove changes the list that is being walked through.
        game.OnServer(c => Circle.Of(c).Friends.ToList().ForEach(Circle.Of(c).Remove));
        Sight.Follow("friend", "AddFriend");
        Fill(0, "Guan");
        Sight.Follow("Search");
        // Single also checks that the search found exactly one player.
        Click(PlaceOf(Front.GetBelow<VelkAddFriendItemProp>(inactive: false).Single().onBtnVelkClick!.Object));
        Settle();
        // He looks at his list while the other agrees and sends him something.
        Sight.Follow("CloseBtn");
        guan.Ask<VelkSingleAgreeResp>("SingleAgree");
        guan.Ask<VelkRewardResp>("SingleReward");
        const int aMinute = 60 * 30;
        Frames(aMinute);
        Until(() => Shows("Take"));

        int stamina = game.OnServer(c => c.StaminaNow());
        Sight.Follow("Take", "Give", "Talk");
        // The stamina was read just before Take, so the 3 can only come from the gift; Guan's gain
        // from the player's gift is 3 as well.
        Assert.Equal((stamina + 3, 3), (game.OnServer(c => c.StaminaNow()), guan.Ask<VelkGainResp>("SingleGain").count));
        Assert.False(Shows("Take") || Shows("Give"));
        Fill(0, "tea?");
        Press("SendMessage");
        Wait(() => guan.Line.Heard());
        Wait(() => guan.Line.Whisper(OwnId, "gladly", Zone));
        Until(() => Reads(Front, "gladly") && Reads(Front, "Me to Guan") && Field(0).Text == "");

        // The server is started anew between closing and opening, so the talk read below must have
        // been kept beyond the life of the first one.
        game.Close();
        game.StartServer();
        game.Open();
        Enter();
        new Walker(game).GoHome();
        Sight.Follow("friend", "Talk");
        Until(() => Reads(Front, "gladly"));
        Sight.Follow("Delete", "Remove");
        Agree();
        Assert.True(Find("nobody")!.Active);
        // Removing a friend must work on both sides, so Guan's list is checked and not the
        // player's.
        Assert.Empty(game.OnServer(c => Circle.Of(c.Other(guan.Id)!).Friends));
    }

    [Fact]
    public void The_older_screen_has_the_same_lines_and_polls_on_after_a_look_at_a_player()
    {
        using var game = Begin(oldChat: true);
        using var guan = new Neighbour(game);
        Assert.False(Chat.Find("openChatBtn")!.Active);
        guan.Say("first");
        Sight.Follow("liaotian");
        Fill(0, "mine");
        Sight.Follow("Speak");
        Assert.Equal(["mine"], guan.Heard());
        // Compares the whole text, so the line must stand there once, with its sender's name in
        // front.
        Assert.Single(Front.GetBelow<Label>(), label => label.Text == "Guan: first");

        Click(PlaceOf(Front.GetBelow<VelkChatRowProp>().Single(row => row.VelkSenderId == guan.Id).Object));
        Sight.Follow("Detail", "CloseBtn");
        guan.Say("second");
        // Gives the screen 21 seconds to ask again by itself; nothing is pressed for the second
        // line to appear.
        game.Pass(TimeSpan.FromSeconds(21));
        Until(() => Reads(Front, "Guan: second"));
        Sight.Follow("Block");
        Assert.False(Reads(Front, "Guan:"));
        Sight.Follow("SelectChat", "BlockPage", "Unblock");
        Assert.Empty(game.OnServer(c => Circle.Of(c).Blocked));
    }

    [Fact]
    public void The_older_screen_talks_to_one_player_and_shows_each_line_once()
    {
        using var game = Begin(oldChat: true);
        using var guan = new Neighbour(game);
        guan.Say("to all");
        Whisper("before");
        // Leaves Guan as the only friend, which HasNews below relies on.
        game.OnServer(c =>
        {
            Circle.Of(c).Friends.ToList().ForEach(Circle.Of(c).Remove);
            Circle.Of(c).Friends.Add(guan.Id);
        });
        Sight.Follow("friend");
        Assert.True(HasNews());
        Sight.Follow("Talk");
        Until(() => Reads(Front, "Guan: before"));
        Settle();
        Assert.False(Shows("SelectChat"));

        Fill(0, "mine");
        Sight.Follow("Speak");
        Assert.Equal(["mine"], guan.Heard());
        game.Pass(TimeSpan.FromSeconds(5));
        Whisper("after");
        game.Pass(TimeSpan.FromSeconds(21));
        Until(() => Reads(Front, "Guan: after"));
        // Three rows in the order of the talk: "before", "mine", "after". A line fetched again by
        // a poll would make a fourth, and so would "to all", which belongs to the open chat.
        Assert.Equal([guan.Id, OwnId, guan.Id], Front.GetBelow<VelkChatRowProp>().Select(row => row.VelkSenderId));
        Strike(Key.Escape);
        Until(() => Current == "ui_win_friend");
        Settle();
        Assert.False(HasNews());
        new Walker(game).GoHome();
        Sight.Follow("friend");
        // Checked again after leaving and coming back, so the news must not return with a freshly
        // opened list.
        Assert.False(HasNews());

        // Skips cells without a friend and throws if more than one is filled.
        static bool HasNews() => Front.GetBelow<VelkFriendItemProp>().Single(cell => cell.VelkValue != null).VelkValue.hasChat;
        void Whisper(string text) =>
            Wait(() =>
                guan.Client.Send<VelkSingleChatReq, VelkChatInfo>("DoSingleChat", new() { friendId = OwnId, content = text })
            );
    }

    [Fact]
    public void The_voice_button_says_that_it_records_only_when_somebody_does()
    {
        using var game = Begin();
        var button = new SceneObject("voice", Front);
        var backdrop = new SceneObject("backdrop", button);
        var tips = new SceneObject("tips", button).Add<Label>();
        button.Add<SceneObjectContainer>().pars = [backdrop];
        button.Add<UILabelContainer>().labels = [tips];
        var voice = button.Add<VelkChatPressHelper>();
        Frames(2);
        var idle = ("Hold to talk", false);
        // No action is set yet, so the press must leave text and backdrop as they were.
        voice.OnPress(true);
        Assert.Equal(idle, (tips.Text, backdrop.ActiveSelf));

        List<string> recorder = [];
        voice.OnPressStartRecordAction = _ => recorder.Add("start");
        voice.OnPressEndRecordAction = _ => recorder.Add("end");
        voice.OnPress(true);
        Assert.Equal((VelkLocalizationWrapper.getLocalStr("chat_release"), true), (tips.Text, backdrop.ActiveSelf));
        voice.OnPress(false);
        Assert.Equal(idle, (tips.Text, backdrop.ActiveSelf));
        Assert.Equal(["start", "end"], recorder);
    }

    [Theory]
    [InlineData("ui_win_friend")]
    [InlineData(MainWindow)]
    public void A_friendly_fight_is_fought_and_leads_back_to_where_it_was_offered(string from)
    {
        using var game = Begin();
        if (from == MainWindow)
        {
            InChat("openChatBtn");
            PressLine(line => line.chatType == ChatGroup_Zone);
            InChat("battleBtn");
        }
        else
            Sight.Follow("friend", "Spar");
        Sight.Follow("Battle");
        Until(() => game.Sent.Contains("FriendBattle"));
        // Gives the fight up to 300 seconds of 30 frames each and stops at a window whose name
        // ends in "end". If none comes, the wait for the starting window below has to fail the
        // test.
        for (int second = 0; second < 300 && !Current.EndsWith("end", StringComparison.OrdinalIgnoreCase); second++)
            Frames(30);
        Frames(120);
        Strike(Key.Escape);
        Until(() => Current == from);
        // Being back is not enough: the chat's send button must be within reach again, or the
        // friend's "Spar" be shown.
        Until(() => from == MainWindow ? CanTouch(Chat.Find("sendBtn")!) : Shows("Spar"));
    }

    [Fact]
    public void A_text_that_an_event_asks_for_waits_in_the_open_chat_and_without_a_horn_the_store_is_offered()
    {
        using var game = Begin();
        // Takes as many horns as there are, so none is left to pay for the line.
        game.Arrange(c => c.Take(VelkChatWindow.KEY_XIAOLABA, c.Count(VelkChatWindow.KEY_XIAOLABA)));
        VelkChatWindow.instance.VelkCall(ChatGroup_Zone, "long live the Han");
        VelkChatWindow.instance.VelkInitChatInfo();
        InChat("sendBtn");
        // The refused line stays in the field while the question about the store is open; the
        // Enter below answers that question.
        Assert.Equal(("long live the Han", true), (ChatInput.Text, VelkAlertView.instance.VelkOpened));
        Strike(Key.Enter);
        Until(() => Current == "ui_win_store");
        Assert.DoesNotContain("DoNewChat", game.Sent);
        Assert.Contains(
            game.OnServer(c => c.Player.Stores["yuanbao"].Goods.ConvertAll(id => c.Rules.Data["srv_good"][$"{id}"]["item"])),
            item => item == VelkChatWindow.KEY_JINLABA
        );
    }

    [Fact]
    public void Who_leaves_while_the_chat_connects_leaves_nothing_behind()
    {
        using var game = Begin();
        var chat = ChatManager.instance;
        chat.enterGame(Zone, "0", OwnId, "again");
        // A single frame lets the connection begin, and the ten after clear give a late answer the
        // time to do harm.
        Frames(1);
        chat.clear();
        Frames(10);
        Assert.Equal((true, 0), (chat.isFirst, chat.chatItems.Count));

        // One private line comes first and 299 of the zone follow. Of the 121 that are kept, 120
        // are the zone's, so the crowd pushes out its own older lines and not the private one.
        for (int i = 0; i < 300; i++)
            chat.addChatItem(new() { chatType = i == 0 ? ChatGroup_Private : ChatGroup_Zone });
        Assert.Equal((121, ChatGroup_Private), (chat.chatItems.Count, chat.chatItems[0].chatType));
    }
}
