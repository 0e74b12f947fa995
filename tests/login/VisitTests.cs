/*
 * Checks what stays apart and what carries over when one client moves between its own server and a
 * friend's. GoTo sets the host, where null means his own server, and reopens the game; Notice then
 * passes the opening notice and stops at the start screen, from which the tests log in. The rules
 * for addresses in a server's answer are checked without a visit.
 */
using System.IO.Compression;
using Banners.Client;
using Banners.Client.Library;
using Banners.Game;
using Microsoft.Data.Sqlite;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Login;

/// <summary>Somebody who has a game of his own plays on a friend's server, which he reaches through a proxy.</summary>
public sealed class VisitTests : IDisposable
{
    private static readonly Uri friend = new("https://friend.example/banners/");
    private readonly PlayedGame game = new(GameData.Setup with { Language = "en" });

    public void Dispose() => game.Dispose();

    private void GoTo(Uri? host)
    {
        game.Host = host;
        // Emptied before Open, so that Sent holds just the requests of this visit.
        game.Sent.Clear();
        game.Open();
    }

    private static List<string> Notice()
    {
        Press("LoginGame");
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        var texts = FrontTexts;
        Press("CloseBtn");
        Until(() => Current == "ui_win_start");
        Settle();
        return texts;
    }

    [Fact]
    public void Identity_login_and_updates_stay_with_their_server()
    {
        EnterAs("liubei");
        VelkMusicSetting.VelkMusic_OFF = true;
        string own = Device.Identifier;

        string pack = Path.Combine(game.Packs, "1.0.1.zip");
        Directory.CreateDirectory(game.Packs);
        // The block closes before the visit because a zip archive gets its directory of entries
        // only when it is disposed.
        using (var zip = ZipFile.Open(pack, ZipArchiveMode.Create))
        {
            GameData.Mark(zip);
            using var notice = zip.CreateEntry("config/notice.en.txt").Open();
            notice.Write("A friend's banners!"u8);
        }
        GoTo(friend);
        Assert.Contains("A friend's banners!", Notice());
        // The account used at home must not be sent along: no login goes out until a button is
        // pressed.
        Assert.DoesNotContain(game.Sent, name => name.Contains("Login"));
        Assert.NotEqual(own, Device.Identifier);
        Assert.True(VelkMusicSetting.VelkMusic_OFF);
        Press("AnonLogin");
        EnterZone("Guest");

        // With the pack gone, the friend's notice could appear at home only if the client had kept
        // it from the visit.
        File.Delete(pack);
        GoTo(null);
        Assert.DoesNotContain("A friend's banners!", Notice());
        Assert.Equal(own, Device.Identifier);
        Assert.Contains("liubei", FrontTexts);
        Press("gotoGame");
        Until(() => Current == MainWindow);

        // AnonLogin isn't pressed this time: the client must still know the Guest of the first
        // visit.
        GoTo(friend);
        Notice();
        Press("gotoGame");
        Until(() => Current == MainWindow);
        Assert.Equal("Guest", VelkHttpWrapper.instance.VelkPlayerInfo.nickName);
    }

    [Theory]
    [InlineData(true, "hostCannotSave")]
    [InlineData(false, "936")]
    public void Only_who_has_the_save_is_told_what_it_lacks(bool isFriends, string told)
    {
        GoTo(isFriends ? friend : null);
        Notice();
        var logged = new List<string>();
        // Collects the faults as soon as each request is answered, so the log can be compared with
        // what the player is told.
        game.Line = (_, _, send) =>
        {
            var reply = send();
            logged.AddRange(game.Faults.Take());
            return reply;
        };
        using (var other = new SqliteConnection($"Data Source={ServerHost.DatabaseIn(game.Folder)};Pooling=false"))
        {
            other.Open();
            // An open transaction on a second connection holds SQLite's write lock, so the login
            // can't save. Leaving the block rolls it back and, without pooling, closes the file;
            // the login after it must succeed.
            using var held = other.BeginTransaction();
            Press("AnonLogin");
            Assert.Equal(VelkLocalizationWrapper.getLocalStr(told), game.Answer());
            Assert.Contains(ServerHost.DatabaseIn(game.Folder), Assert.Single(logged));
        }
        Press("AnonLogin");
        Until(() => Shows("gotoGame"));
    }

    [Fact]
    public void A_proxy_carries_only_the_older_chat_so_that_is_the_one_he_gets()
    {
        GoTo(friend);
        Enter();
        game.Arrange(c => c.Player.Level = 30);
        new Walker(game).GoHome();
        Sight.Follow("liaotian");
        Fill(0, "Well met");
        Sight.Follow("Speak");
        Assert.Contains(FrontTexts, text => text.Contains("Well met"));
        Assert.True(ChatManager.instance.isFirst);
    }

    /// <summary>
    /// An https server may lead to another https host but not to plain http, even on loopback.
    /// Plain http on loopback may lead to another loopback port, but not to a file. A refusal is
    /// null.
    /// </summary>
    [Theory]
    [InlineData("https://a.example/b/", "./", "https://a.example/b/")]
    [InlineData("https://a.example/b/", "./1.0.2.zip", "https://a.example/b/1.0.2.zip")]
    [InlineData("https://a.example/b/", "https://c.example/", "https://c.example/")]
    [InlineData("https://a.example/b/", "http://127.0.0.1:8080/", null)]
    [InlineData("https://a.example/b/", "http://c.example/", null)]
    [InlineData("http://127.0.0.1:8080/", "http://127.0.0.1:9090/", "http://127.0.0.1:9090/")]
    [InlineData("http://127.0.0.1:8080/", "file:///etc/passwd", null)]
    public void Where_the_answer_of_a_server_may_lead(string server, string answer, string? address) =>
        Assert.Equal(address, WebAddress.From(server, answer)?.AbsoluteUri);
}
