/*
 * Opens the windows around the player's card on a ScreenStage and checks what they show, ask of
 * the server and write into the model. Player and Session are the client's live state: a test
 * fills them first, lays down the replies, opens a window and presses its controls by name. The
 * renaming and the choice of a head take effect through the server's answer, so labels and model
 * are read after it. The last test sends a rise in level through windows that stand in its way.
 */
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using Banners.Tests.Screens;
using static Banners.Tests.Screens.ScreenStage;

namespace Banners.Tests.Main;

public sealed class PlayerWindowTests : IDisposable
{
    private readonly ScreenStage stage = new();

    private static VelkPlayerInfo Player => Session.VelkPlayerInfo;

    public void Dispose() => stage.Dispose();

    /// <summary>
    /// Positions belong to the window that is current, so the same number means another label once
    /// a different window is in front.
    /// </summary>
    private static string Label(int position) => UIController.instance.uiManager!.Get<UILabelContainer>()!.labels[position]!.Text;

    [Fact]
    public void The_card_shows_a_player_at_the_top_and_his_clock()
    {
        // At level 60, the highest allowed here, the experience is shown as full: "5000/5000"
        // although he has 7. For the next VIP level he lacks 300 - 100 = 200, and that level is 3
        // + 1 = 4.
        Player.CopyFrom(
            new()
            {
                nickName = "Xuande",
                Level = 60,
                Exp = 7,
                NextExp = 5000,
                VipLevel = 3,
                currentMoney = 100,
                nextVipNeedMoney = 300,
            }
        );
        (Session.VelkSysInfo.maxWuJiangLevel, Session.VelkSysInfo.maxVipLevel) = (60, 15);
        // One millisecond more than the value which, at the end of this test, leaves the clock
        // blank.
        Session.VelkServerTime = 946_656_000_001;
        var window = Open<mainplayerinfoVelkUIManager>("ui_win_mainplayerinfo");
        Assert.Equal(
            ("Xuande", "5000/5000", string.Format(Text("mainplayerinfo_vipdes"), 3, 200, 4)),
            (Label(1), Label(3), Label(5))
        );
        Assert.Equal("1999-12-31 23:00:00", Label(6));
        Assert.Equal("ui_head_npc54", window.Get<UISpriteContainer>()!.sprites[0]!.Name);
        // What is switched off stays off when the game starts again.
        Press("MusicBtn");
        // Sound is pressed twice and so ends up on again, while music, pressed once, stays off.
        // The stored setting and the audio manager must agree on both.
        Press("SoundBtn");
        Press("SoundBtn");
        Assert.Equal(
            (true, false, false, true),
            (
                VelkMusicSetting.VelkMusic_OFF,
                VelkMusicSetting.VelkSound_OFF,
                AudioManager.instance.MusicEnabled,
                AudioManager.instance.SoundEnabled
            )
        );
        Session.VelkServerTime = 946_656_000_000;
        // The card follows the server's time while it is open; nothing has to be opened again.
        Until(() => Label(6) == "");
    }

    [Theory]
    [InlineData(true, "ui_win_bind")]
    [InlineData(false, "ui_win_mainChangePassword")]
    public void Only_who_has_a_password_is_asked_for_it(bool isGuest, string window)
    {
        Session.VelkIsAnonLogin = isGuest;
        Open<mainplayerinfoVelkUIManager>("ui_win_mainplayerinfo");
        Press("ChangePswBtn");
        Until(() => UIController.instance.currentWindow == window);
    }

    [Theory]
    [InlineData("1", "Zilong")]
    [InlineData("0", "Xuande")]
    public void The_panel_for_a_name_closes_only_when_the_server_agrees(string answer, string name)
    {
        Player.nickName = "Xuande";
        stage.ReplyBare("changeNickName", new ServerAccept { accStr = answer });
        var card = Open<mainplayerinfoVelkUIManager>("ui_win_mainplayerinfo");
        var panel = card.Object.Find("nickNamePanel")!;
        Assert.False(panel.Active);
        card.VelkBindNickName();
        PlayedGame.Field(0).Text = "Zilong";
        Press("confirmBtn");
        // Ends with either outcome: the panel closes on "1", or a warning comes on "0".
        Until(() => !panel.Active || stage.Warnings.Count > 0);
        // After a refusal the label and the model both keep the old name, and the panel stays open
        // for another try.
        Assert.Equal((name, name, answer == "0"), (Label(1), Player.nickName, panel.Active));
    }

    /// <summary>
    /// Run on a wide and on a narrow, tall screen, since the button that closes the card must lie
    /// within the width of both.
    /// </summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(960, 1080)]
    public void Only_the_front_window_shows_its_way_out_and_takes_what_is_typed(int width, int height)
    {
        Screen.Resize(width, height);
        var card = Open<mainplayerinfoVelkUIManager>("ui_win_mainplayerinfo");
        var close = card.Object.Find("closeBtn")!.Get<Sprite>()!;
        Assert.InRange(PlayedGame.PlaceOf(close.Object).X, 0, width);
        Press("changeNameBtn");
        // The front window has taken the keyboard without a click on its field, and the card's own
        // button behind it has faded out completely.
        Until(() => Pointer.Selected?.Get<TextInput>() != null && close.Alpha == 0);
        Input.Type("Zilong");
        Frames(2);
        Assert.Equal("Zilong", PlayedGame.Field(0).Text);
        // Escape closes only the window in front; the card is current again and its button
        // visible.
        Input.Strike(Key.Escape);
        Until(() => UIController.instance.uiManager == card && close.Alpha == 1);
        // The size is static and would reach into the tests that follow.
        Screen.Resize(1280, 720);
    }

    [Theory]
    [InlineData("abcdefghijkl", null)]
    [InlineData("abcdefghijklm", "warning_nickNameTooLong")]
    [InlineData("刘关张赵马黄", null)]
    [InlineData("刘关张赵马黄魏", "warning_nickNameTooLong")]
    [InlineData("a b", "warning_name_no_blank")]
    [InlineData("a,b", "warning_name_invalid")]
    [InlineData("GM1", "warning_name_invalid")]
    [InlineData("C\u0430rl", "warning_name_mixed")]
    [InlineData("", "warning_name_empty")]
    public void Names_are_looked_at_before_they_cost_anything(string name, string? warning)
    {
        Open<changenameVelkUIManager>(changenameVelkUIManager.With(null, null));
        var field = PlayedGame.Field(0);
        // Takes away the field's own limit, so that a name which is too long reaches the check
        // instead of being cut.
        field.MaxLength = 0;
        field.Text = name;
        stage.Reply("changeNickName", new VelkChangeNicknameResp { changenameStatus = 1 });
        Press("ConfirmNickName");
        Assert.Equal(warning == null ? [] : [Text(warning)], stage.Warnings);
        // A name that fails the check sends no request at all.
        Assert.Equal(warning == null ? 1 : 0, stage.Sent.Count);
        if (warning == null)
            Assert.Equal(Text("changenameStatus1"), Hint);
    }

    [Fact]
    public void A_new_name_is_paid_and_told()
    {
        Player.changenamePrice = 100;
        Player.gold = 50;
        int told = 0;
        // The two callbacks add 1 and 10, so the 11 at the end shows that each of them ran once.
        Open<changenameVelkUIManager>(changenameVelkUIManager.With(() => told++, () => told += 10));
        PlayedGame.Fill(0, "Mengde");
        Press("ConfirmNickName");
        // With 50 gold against a price of 100 he is warned and nothing is sent.
        Assert.Equal((Text("buy_gold"), 0), (stage.Warnings.Single(), stage.Sent.Count));
        Player.gold = 100;
        stage.Reply(
            "changeNickName",
            new VelkChangeNicknameResp
            {
                playerinfo = new() { nickName = "Mengde", changenamePrice = 300 },
            }
        );
        Press("ConfirmNickName");
        // The reply brings the next price along, and the window shows 300 at once.
        Assert.Equal((11, "Mengde", string.Format(Text("MoneyForChangeName"), 300)), (told, Player.nickName, Label(1)));
    }

    [Fact]
    public void A_general_stands_for_the_player()
    {
        Session.VelkUpdateWuJiangs([new() { name = "wujiang_zhaoyun", isWuJiang = true }, new() { name = "wujiang_lvbu" }]);
        int told = 0;
        Open<chooseheadVelkUIManager>(chooseheadVelkUIManager.With(() => told++));
        var heads = UIController.instance.uiManager!.Object.GetBelow<VelkChatHeadProp>();
        stage.Reply("chooseChatHead", new VelkChatInfo { headTex = "wujiang_zhaoyun" });
        // Single also checks the choice itself: of the two figures only the one marked isWuJiang
        // may offer its head.
        heads.Single().onItemVelkClick.OnClick();
        Until(() => told == 1);
        var request = stage.Requests<VelkChooseHeadReq>("chooseChatHead").Single();
        Assert.Equal(("wujiang_zhaoyun", "-1", 0), (request.wuJiangId, request.time, request.chatType));
        // The picture is taken from the server's answer, not from the click.
        Assert.Equal("wujiang_zhaoyun", Player.headTexture);
    }

    /// <summary>
    /// The first value is the level he reaches, and the gift's condition is "20": 10 and 19 bring
    /// no offer, 20 does.
    /// </summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(19, false)]
    [InlineData(20, true)]
    public void A_new_level_is_celebrated_once_nothing_is_in_the_way(int giftFrom, bool offers)
    {
        var gift = new VelkConditionGiftResp
        {
            conditionalType = 1,
            giftID = "g",
            condition = "20",
        };
        stage.Reply("syncMainInfo", new VelkMainPBRespExt { refreshTime = 86_400_000, conditionGiftResps = [gift] });
        stage.Reply("checkOrder", new VelkCheckOrderResp());
        stage.Reply("activeGift", new VelkActiveConditionGiftResp());
        bool entered = false;
        Session.VelkLoadMain(_ => entered = true, null);
        Until(() => entered);
        stage.Reply(
            "getPlayerLevelUp",
            new VelkPlayerLevelupInfoExt
            {
                levelupInfo = new()
                {
                    level = giftFrom,
                    levels = 3,
                    powerReward = 10,
                    unlocks = [new() { unlockId = "recruiting" }, new() { unlockId = "sweepthrough" }],
                },
                playerInfo = new() { Level = giftFrom, power = 60 },
            }
        );
        // Another window is just opening.
        UIController.instance.ShowWindow(null, changenameVelkUIManager.With(null, null), true, null);
        // The rise is announced while another window is still opening. It has to wait for that one
        // and then come by itself.
        MsgCenter.instance.Broadcast(MsgDef.Notify_Player_LevelUp);
        Until(() => UIController.instance.currentWindow == "ui_win_playerlevelup");
        Until(() => Label(4) == "60");
        // The start is worked back from the reply: with 20 reached and 3 levels gained it shows 17
        // and 20, and the power goes from 60 - 10 = 50 to 60.
        Assert.Equal(($"{giftFrom - 3}", $"{giftFrom}", "50", "x10"), (Label(0), Label(3), Label(1), Label(8)));
        Assert.Contains("招募", Label(9));
        // Up to level 10 it raises nothing for his generals.
        Assert.Equal(giftFrom > 10, UIController.instance.uiManager!.Get<UILabelContainer>()!.labels[5]!.Object.Active);
        // There is time to read what is new, and while the mouse reads it stays, however long that takes.
        Frames(120);
        Assert.Equal("ui_win_playerlevelup", UIController.instance.currentWindow);
        // The pointer rests in the middle, over the window, and keeps it open. Moved into the
        // corner it lets go, and the window closes without a press.
        Input.Move(new(Screen.Width / 2f, Screen.Height / 2f));
        Frames(90);
        Assert.Equal("ui_win_playerlevelup", UIController.instance.currentWindow);
        Input.Move(new(2, 2));
        Until(() => UIController.instance.currentWindow == "ui_win_changename");
        // Gives a request for the gift time to go out; otherwise its absence in the cases without
        // an offer would prove nothing.
        Frames(10);
        Assert.Equal(offers, stage.Sent.Exists(s => s.Name == "activeGift"));
        Assert.Equal(offers, Session.VelkPlayerLevelGiftTrigger);

        // The next one waits until he has read what brought it.
        SceneObject? rewards = null;
        VelkReceivedItemView.ShowReceivedItemView(
            UIController.instance.uiManager!.Object,
            null,
            [new() { itemName = "money_gold", count = 5 }],
            [],
            view => rewards = view
        );
        Until(() => rewards != null);
        MsgCenter.instance.Broadcast(MsgDef.Notify_Player_LevelUp);
        Frames(30);
        // The rewards are still on show, so the second rise must not have opened its window yet.
        // Hiding them is all it takes to let it through.
        Assert.Equal("ui_win_changename", UIController.instance.currentWindow);
        rewards!.Get<VelkReceivedItemView>()!.VelkHide();
        Until(() => UIController.instance.currentWindow == "ui_win_playerlevelup");
    }
}
