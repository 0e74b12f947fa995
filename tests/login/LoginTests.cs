/*
 * Walks through the way into the game as a player does it: registration, login, guest access,
 * choice of zone, naming of the role and change of password. Nearly all tests drive the real
 * screens against a running server; Connect leads to the login, Register fills in the form, and
 * Shown reads what a control displays. Calling game.Open starts the client again while the server
 * keeps its data, which shows what is remembered on the device. Stopping and starting the server
 * instead makes it forget who is logged in.
 */
using System.IO.Compression;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Login;

public sealed class LoginTests : IDisposable
{
    /// <summary>
    /// The test framework creates a new object for each test, so each one gets a game and accounts
    /// of its own, and Dispose ends them.
    /// </summary>
    private readonly PlayedGame game = new(GameData.Setup);

    public void Dispose() => game.Dispose();

    private static string Text(string key) => VelkLocalizationWrapper.getLocalStr(key);

    /// <summary>
    /// Joins the texts of all labels below the control, in the window that is current at the call.
    /// The control must exist there.
    /// </summary>
    private static string Shown(string control) =>
        string.Join(' ', UIController.instance.uiManager!.Object.Find(control)!.GetBelow<Label>().Select(l => l.Text));

    /// <summary>
    /// The login has fields 0 for the password and 1 for the account; the registration goes on with
    /// 2 for the account, 3 for the password and 4 for its repetition. It does not wait for the
    /// server, so a caller who needs the login waits for gotoGame.
    /// </summary>
    private static void Register(string name, string password = "secret")
    {
        Press("Register");
        Fill(2, name, password, password);
        Press("RegBtn");
    }

    [Fact]
    public void A_keyboard_is_enough_from_the_first_start_to_the_main_screen()
    {
        Strike(Key.Enter);
        Until(() => Current == "ui_win_notice");
        Until(() => Shows("CloseBtn"));
        Strike(Key.Enter);
        Until(() => Shows("Login"));
        // The Tab presses below are counted from the field that has the caret, so the screen has
        // to be at rest first.
        Settle();
        // The account has the caret: past the password and the login to the registration.
        Strike(Key.Tab, Key.Tab, Key.Tab, Key.Enter);
        // Nobody sees the blank.
        Input.Type("liubei ");
        Input.Strike(Key.Tab);
        Input.Type("taoyuan");
        Input.Strike(Key.Tab);
        Input.Type("taoyuan");
        Input.Strike(Key.Enter);
        Until(() => Shows("gotoGame"));
        // The blank typed after the name must be gone from the account.
        Assert.Equal("liubei", Shown("account"));
        Strike(Key.Enter);
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        string proposed = Field(0).Text;
        Assert.NotEmpty(proposed);
        Press("RandomNickName");
        Assert.NotEqual(proposed, Field(0).Text);
        Fill(0, "Xuande");
        Strike(Key.Enter);
        Until(() => Current == "ui_win_main");
        Assert.NoFaults(game.Warnings);

        // On the second start the account is remembered and the role has its name, so neither the
        // form nor the window for names comes up.
        game.Open();
        Connect();
        Until(() => Shows("gotoGame"));
        Assert.Equal("liubei", Shown("account"));
        Press("gotoGame");
        Until(() => Current == "ui_win_main");
        Assert.NoFaults(game.Warnings);
    }

    [Fact]
    public void A_name_that_was_typed_before_the_registration_need_not_be_typed_again()
    {
        Connect();
        Fill(0, "secret", "liubei");
        Press("Register");
        // The name moves from the login's field to that of the registration, and the caret goes on
        // to the password, the first thing still missing.
        Assert.Equal("liubei", Field(2).Text);
        Assert.Same(Field(3).Object, Pointer.Selected);
    }

    /// <summary>
    /// Each row gives one form and the key of the text that must answer it. A # and a comma are
    /// told apart: the first makes the account invalid, the second makes it a word that is not
    /// allowed, and in that case alone the name stays in its field.
    /// </summary>
    [Theory]
    [InlineData("", "secret", "secret", "NullAccount")]
    [InlineData("liubei", "", "", "NullSecret")]
    [InlineData("liubei", "1", "1", "ShortSecret")]
    [InlineData("l", "12", "12", "ShortAccount")]
    [InlineData("liu#bei", "secret", "secret", "InvalidAccount")]
    [InlineData("liubei", "secret", "secrat", "NotMacthPassword")]
    [InlineData("liu,bei", "secret", "secret", "warning_name_invalid")]
    public void A_registration_says_what_to_change(string name, string password, string again, string why)
    {
        Connect();
        Press("Register");
        Fill(2, name, password, again);
        Press("RegBtn");
        Assert.Equal(Text(why), game.Answer());
        // A word that is not allowed is for the player to change; anything else he types anew.
        Assert.Equal(why == "warning_name_invalid" ? name : "", Field(2).Text);
        Assert.True(Shows("RegBtn"));
    }

    [Fact]
    public void After_a_name_that_is_taken_the_caret_stands_where_another_is_typed()
    {
        Connect();
        Register("liubei");
        Press("account");
        // The same name with another password must not log in to the existing account.
        Register("liubei", "another");
        game.Answer();
        Frames(5);
        Assert.Same(Field(2).Object, Pointer.Selected);
    }

    [Fact]
    public void A_login_that_fails_leaves_the_remembered_one_alone()
    {
        Connect();
        Register("liubei");
        Press("account");
        // The blank before the name must not make it an unknown account: the answer is 933 for a
        // wrong password, not 903 as for caocao below.
        Fill(0, "guess", " liubei");
        Press("Login");
        Assert.Equal(Text("933"), game.Answer());
        Fill(0, "guess", "caocao");
        Press("Login");
        Assert.Equal(Text("903"), game.Answer());
        // Neither failed attempt may have replaced what the device remembers, so the new start
        // must still come up with liubei.
        game.Open();
        Connect();
        Until(() => Shows("gotoGame"));
        Assert.Equal("liubei", Shown("account"));
    }

    [Fact]
    public void A_server_that_is_gone_is_told_of_and_found_again()
    {
        game.StopServer();
        Press("LoginGame");
        Until(() => game.Warnings.Count > 0);
        // The server is back before the warning is answered, so that the next attempt finds it.
        game.StartServer();
        Assert.Equal(Text("800"), game.Answer());
        Until(() => Current == "ui_win_notice");
        Press("CloseBtn");
        Until(() => Restart.AtStartScreen);
        Register("liubei");
        Until(() => Shows("gotoGame"));
        // The session ends while the player types another name: he gets the account that he asks for then, not the last one.
        Press("account");
        Fill(0, "changed", "guanyu");
        // After the restart the server no longer knows the session, so the login is answered with
        // 921.
        game.StopServer();
        game.StartServer();
        Press("Login");
        Assert.Equal(Text("921"), game.Answer());
        // The account guanyu is created only here, after the lost session has been reported.
        Register("guanyu", "changed");
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        Press("CloseBtn");
        Until(() => Shows("gotoGame"));
        // Logs in once more by hand, to show that the account really was stored under the new name
        // and password.
        Press("account");
        Fill(0, "changed", "guanyu");
        Press("Login");
        Until(() => Shows("gotoGame"));
        Assert.Equal("guanyu", Shown("account"));
        Assert.NoFaults(game.Warnings);
    }

    [Fact]
    public void Who_is_forgotten_before_he_enters_a_zone_comes_back_to_his_zones()
    {
        Connect();
        Register("liubei");
        Until(() => Shows("gotoGame"));
        // As after a zone of another server.
        HttpBehaviour.instance.serverURL += "elsewhere/";
        game.StopServer();
        game.StartServer();
        Press("gotoGame");
        Assert.Equal(Text("921"), game.Answer());
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        Press("CloseBtn");
        // Going back to the start must also restore the address, or the next press of gotoGame
        // would ask in the wrong place.
        Assert.DoesNotContain("elsewhere", HttpBehaviour.instance.serverURL);
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname");
        Assert.NoFaults(game.Warnings);
    }

    [Fact]
    public void An_update_arrives_before_the_login_and_is_seen_at_once()
    {
        Directory.CreateDirectory(game.Packs);
        // The block closes the entry and then the archive before the client looks for updates. A
        // zip file gets its directory only on closing and could not be read earlier.
        using (var pack = ZipFile.Open(Path.Combine(game.Packs, "1.0.1.zip"), ZipArchiveMode.Create))
        {
            GameData.Mark(pack);
            using var notice = pack.CreateEntry("config/notice.txt").Open();
            notice.Write("New banners!"u8);
        }
        Press("LoginGame");
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        // The notice comes from the new pack although this client was started without it, so no
        // second start is needed.
        Assert.Contains("New banners!", Shown("ui_win_notice"));
        Press("CloseBtn");
        Until(() => Shows("Login"));
    }

    [Fact]
    public void Who_is_logged_out_by_the_publisher_is_asked_for_his_account()
    {
        Connect();
        Register("liubei");
        Until(() => Shows("gotoGame"));
        // The logout is not pressed on a screen but comes from the publisher's side, and the
        // remembered account may not be used to go straight on.
        GenSDKHelper.instance.doLogout(null);
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        Press("CloseBtn");
        Until(() => Shows("Login"));
        Assert.False(Shows("gotoGame"));
    }

    [Fact]
    public void Who_logs_out_is_at_once_no_longer_there_for_others()
    {
        EnterAs("liubei");
        new Walker(game).GoHome();
        // Zone and account are noted while he is still in the game, because they are needed after
        // he has left.
        var (zone, account) = game.OnServer(c => (c.Zone, long.Parse(c.Player.Id)));
        Sight.Follow("nickname", "quitBtn");
        Until(() => Restart.AtStartScreen);
        // Asks the server's own list of sessions, with no time passed on purpose, so he must have
        // left by the logout itself and not by growing stale.
        Assert.True(game.Server.Realm.Sessions.HasLeft(zone, account));
    }

    [Fact]
    public void A_guest_comes_back_and_can_keep_his_role_under_a_name()
    {
        Connect();
        Press("AnonLogin");
        Until(() => Shows("gotoGame"));
        Assert.Equal(Text("start_visitor"), Shown("account"));
        Assert.True(VelkHttpWrapper.instance.VelkIsAnonLogin);
        // Opens the window for binding directly instead of walking to it through the game.
        UIController.instance.ShowWindow(null, bindVelkUIManager.With(1), false, null);
        Until(() => Current == "ui_win_bind" && Shows("Bind"));
        Fill(0, "liubei", "secret", "secret");
        Press("Bind");
        Until(() => Current == "ui_win_start");
        Assert.False(VelkHttpWrapper.instance.VelkIsAnonLogin);

        // The device opens the account without its password.
        game.Open();
        Connect();
        Until(() => Shows("gotoGame"));
        Assert.Equal("liubei", Shown("account"));
        // The account must also open in the usual way, with the name and password that were just
        // given to it.
        Press("account");
        Fill(0, "secret", "liubei");
        Press("Login");
        Until(() => Shows("gotoGame"));
        Assert.NoFaults(game.Warnings);
    }

    [Fact]
    public void The_way_in_without_a_password_says_whose_game_it_opens()
    {
        Connect();
        Settle();
        // The label changes with what the device knows: first the general text for guests, then
        // the name of the role, and in the end the name of the account once one is bound.
        Assert.Equal(Text("start_guest"), Shown("AnonLogin"));
        Press("AnonLogin");
        EnterZone("Xuande");
        new Walker(game).GoHome();
        Sight.Follow("nickname", "UserBtn");
        Until(() => Restart.AtStartScreen);
        Connect();
        Settle();
        Assert.Contains("Xuande", Shown("AnonLogin"));

        // It is his own also while somebody else is logged in, and once he has a name to log in with.
        Register("caocao");
        Until(() => Shows("account"));
        Press("account");
        Assert.Contains("Xuande", Shown("AnonLogin"));
        Press("AnonLogin");
        Until(() => Shows("gotoGame"));
        UIController.instance.ShowWindow(null, bindVelkUIManager.With(1), false, null);
        Until(() => Current == "ui_win_bind" && Shows("Bind"));
        Fill(0, "liubei", "secret", "secret");
        Press("Bind");
        Until(() => Current == "ui_win_start" && Shows("account"));
        Press("account");
        Assert.Contains("liubei", Shown("AnonLogin"));
    }

    [Fact]
    public void A_new_password_is_the_one_that_is_remembered()
    {
        Connect();
        Register("liubei");
        Until(() => Shows("gotoGame"));
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        UIController.instance.ShowWindow(null, "ui_win_mainChangePassword", true, null);
        Until(() => Current == "ui_win_mainChangePassword" && Shows("Confirm"));
        // The order counts. The first five rows are refused and must leave the password as it was,
        // since the last row still needs "secret" as the old one. That row changes it and
        // therefore has to come at the end.
        foreach (
            var (old, now, again, why) in (ReadOnlySpan<(string, string, string, string)>)
                [
                    ("", "new", "new", "NullSecret"),
                    ("secret", "", "", "NullNewSecret"),
                    ("secret", "a b", "a b", "changepassword_no_blank"),
                    ("secret", "new", "now", "NotMacthPassword"),
                    ("guess", "new", "new", "changepassword_fail"),
                    ("secret", "new", "new", "changepassword_success"),
                ]
        )
        {
            Fill(0, old, now, again);
            Press("Confirm");
            Assert.Equal(Text(why), game.Answer());
        }
        // The device has to log in by itself with the new password; if it had kept the old one,
        // gotoGame would not appear.
        game.Open();
        Connect();
        Until(() => Shows("gotoGame"));
        Assert.NoFaults(game.Warnings);
    }

    /// <summary>
    /// Six Chinese characters pass and seven are too many, yet twelve Latin letters pass, so the
    /// length is not a plain count of characters. A null reason means that the name is accepted.
    /// </summary>
    [Theory]
    [InlineData("刘关张赵马黄", null)]
    [InlineData("刘关张赵马黄魏", "warning_nickNameTooLong")]
    [InlineData("abcdefghijkl", null)]
    [InlineData("刘备 ", "warning_name_no_blank")]
    [InlineData("刘,备", "warning_name_invalid")]
    [InlineData("", "warning_name_empty")]
    public void Names_of_roles_are_looked_at(string name, string? why)
    {
        Connect();
        Register("liubei");
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        Fill(0, name);
        Press("ConfirmNickName");
        if (why == null)
            Until(() => Current == "ui_win_main");
        else
            Assert.Equal(Text(why), game.Answer());
    }

    [Fact]
    public void The_general_that_a_new_player_picks_is_his_first()
    {
        Connect();
        Register("liubei");
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        UIController.instance.ShowWindow(null, "ui_win_choosefirst", false, null);
        Until(() => Current == "ui_win_choosefirst" && Shows("wujiang3"));
        Assert.Contains("张辽", Shown("wujiang3"));
        Press("wujiang3");
        Press("ConfirmNickName");
        Until(() => Current == "ui_win_prologue");
        // His choice outlasts a game that is closed in the opening fight.
        game.Open();
        Connect();
        Press("gotoGame");
        // He has no name yet, so he is asked for it again, but he picks no general this time.
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        Press("ConfirmNickName");
        Until(() => Current == "ui_win_main");
        var reply = (VelkMainPBResponse?)null;
        VelkHttpWrapper.instance.VelkLoadMain(r => reply = r, null);
        // The reply comes later, through the callback, and the generals are read only once it is
        // there.
        Until(() => reply != null);
        Assert.Equal(["wujiang_zhangliao"], VelkHttpWrapper.instance.GetAllWuJiangNames());
    }

    [Fact]
    public void Another_zone_is_chosen_from_the_list()
    {
        Connect();
        Register("liubei");
        Until(() => Shows("gotoGame"));
        Assert.Contains("3", Shown("zoneName"));
        Press("zoneName");
        var list = UIController.instance.uiManager!.Object.GetBelow<VelkRightZoneList>()[0];
        Until(() => list.VelkData?.Length >= 3);
        // Zones come with the highest number first. Entries with a negative zoneId are not zones
        // and are left out of the comparison.
        Assert.Equal([3, 2, 1], list.VelkData!.Where(z => z.zoneId >= 0).Select(z => z.zoneId));
        // Index 2 of the unfiltered list is zone 1. The handler is called as a click on that row
        // would call it.
        list.OnBtnVelkClick!(list.VelkData![2]);
        Assert.Contains("1", Shown("zoneName"));
        Press("gotoGame");
        Until(() => Current == "ui_win_nickname");
        Assert.Equal("1", VelkHttpWrapper.instance.VelkserverDbName);
    }

    /// <summary>
    /// A page is named after its full ten numbers even if it is not full: 23 zones give a page
    /// 21-30 that holds 23 to 21. Exactly 20 zones must not give an empty third page.
    /// </summary>
    [Theory]
    [InlineData(23, "21-30: 23-21, 11-20: 20-11, 1-10: 10-1")]
    [InlineData(20, "11-20: 20-11, 1-10: 10-1")]
    [InlineData(1, "1-10: 1-1")]
    public void Zones_lie_on_pages_of_ten(int count, string pages)
    {
        var zones = Enumerable
            .Range(1, count)
            .Reverse()
            .Select(n => new ZoneStatus { zoneId = n, nickName = n is 3 or 17 ? "Xuande" : "" })
            .ToList();
        var items = ZoonLeftItem.Of(zones);
        // The first item is no page of ten but the zones where the player has a role, here 17 and
        // 3 as far as they exist. The pages therefore begin at index 1.
        Assert.Equal(zones.Where(z => z.nickName != ""), items[0].zoneStatus);
        Assert.Equal(
            pages,
            string.Join(
                ", ",
                items[1..].Select(p => $"{p.minZoonId}-{p.maxZoonId}: {p.zoneStatus[0].zoneId}-{p.zoneStatus[^1].zoneId}")
            )
        );
    }
}
