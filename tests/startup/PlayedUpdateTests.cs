/*
 * Plays updates through with a client and a server that PlayedGame runs together. Pack puts a zip
 * where the server finds it, and the zip's notice text is its own name, so the notice shown after
 * an update tells which pack was applied last. The file 1.0.1.zip leads to that version, and
 * 1.0.1-1.0.2.zip leads from the first to the second. Press, Until, Frames and Current come from
 * the static import of PlayedGame, and game.Sent tells what has gone to the player.
 */
using System.IO.Compression;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Tests.Startup;

/// <summary>Updates as a keeper hands them out and a player meets them.</summary>
public sealed class PlayedUpdateTests : IDisposable
{
    private readonly PlayedGame game = new(GameData.Setup with { Prologue = true });

    public void Dispose() => game.Dispose();

    private static string Text(string key) => VelkLocalizationWrapper.getLocalStr(key);

    private string Pack(string name, int padding = 0, bool fits = true)
    {
        string path = Path.Combine(game.Packs, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // Creating fails if a file of this name exists. The zip is complete when the method
        // returns, since its directory is written on disposal.
        using var zip = ZipFile.Open(path, ZipArchiveMode.Create);
        if (fits)
            GameData.Mark(zip);
        // Each entry is closed before the next is opened, because a zip being created allows one
        // open entry at a time.
        using (var notice = zip.CreateEntry("config/notice.txt").Open())
            notice.Write(System.Text.Encoding.UTF8.GetBytes(name));
        // Zeros would shrink to almost nothing if compressed. Stored as they are, 3,000,000 of
        // them make a pack of at least that size.
        using (var mark = zip.CreateEntry($"marks/{Path.GetFileName(name)}", CompressionLevel.NoCompression).Open())
            mark.Write(new byte[padding]);
        return path;
    }

    private void Demand(string least)
    {
        // The least version is set while the server is down, so that it is in place when the
        // server starts.
        game.StopServer();
        game.Least = new(least);
        game.StartServer();
    }

    private static void ExpectNotice(string text)
    {
        Until(() => Current == "ui_win_notice" && Shows("CloseBtn"));
        Assert.Contains(text, FrontTexts);
        Press("CloseBtn");
        Until(() => Current == "ui_win_start");
    }

    [Fact]
    public void What_comes_later_is_fetched_between_the_fights_and_needs_no_download_then()
    {
        Connect();
        string later = Pack("next/1.0.1.zip");
        Press("AnonLogin");
        Press("gotoGame");
        Until(() => LevelBehaviour.instance.IsGaming);
        DownloadManager.instance.RequireBackResource();
        Frames(10);
        // During a fight the call above fetches nothing, so it has to be made again once the fight
        // is over.
        Assert.DoesNotContain("1.0.1.zip", game.Sent);
        Press("SkipBtn");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        DownloadManager.instance.RequireBackResource();
        Until(() => LocalVerison.instance.Back.ToString() == "1.0.1");
        // Fetching ahead applies nothing: Back names the version that lies ready, Local the one in
        // use.
        Assert.Equal("1.0.0", LocalVerison.instance.Local.ToString());

        // The pack announced under next/ becomes current, and a further step appears with it. The
        // player already has the first, so just the step from 1.0.1 to 1.0.2 may be sent.
        File.Move(later, Path.Combine(game.Packs, "1.0.1.zip"));
        Pack("1.0.1-1.0.2.zip");
        game.Sent.Clear();
        game.Open();
        Press("LoginGame");
        ExpectNotice("1.0.1-1.0.2.zip");
        Assert.Equal(["1.0.1-1.0.2.zip"], game.Sent.Where(name => name.EndsWith(".zip")));
        // Each pack carries a mark with its own name, so two marks show that both were unpacked,
        // the earlier one from what had been fetched ahead.
        Assert.Equal(
            ["1.0.1-1.0.2.zip", "1.0.1.zip"],
            Directory.GetFiles(Path.Combine(PathManager.instance.DownloadPath, "marks")).Select(Path.GetFileName).Order()
        );
    }

    /// <summary>From now on the player has another version of the game than the server.</summary>
    private void ChangeGame()
    {
        // Links to the installed files, with the build mark alone written anew, make another
        // version without copying the game.
        string changed = Path.Combine(game.Folder, "changed");
        foreach (string file in Directory.EnumerateFiles(GameData.Installed, "*", SearchOption.AllDirectories))
        {
            string link = Path.Combine(changed, Path.GetRelativePath(GameData.Installed, file));
            Directory.CreateDirectory(Path.GetDirectoryName(link)!);
            if (file.EndsWith(BuildMark.File))
                File.WriteAllText(link, "another");
            else
                File.CreateSymbolicLink(link, file);
        }
        GameFolders.Use(changed, game.Folder, game.Host);
    }

    [Fact]
    public void A_least_version_sends_older_games_to_their_successor_when_they_come_and_ends_nobodys_play()
    {
        Demand("1.0.1");
        Connect();
        Press("AnonLogin");
        Press("gotoGame");
        Until(() => LevelBehaviour.instance.IsGaming);
        Pack("1.0.1.zip");
        // The pack appears while the player is in a fight. Two minutes there and two more in the
        // main window must bring no warning.
        game.Pass(TimeSpan.FromMinutes(2));
        Press("SkipBtn");
        Until(() => Current == "ui_win_nickname" && Shows("ConfirmNickName"));
        Press("ConfirmNickName");
        Until(() => Current == MainWindow);
        game.Pass(TimeSpan.FromMinutes(2));
        Assert.Empty(game.Warnings);

        game.Open();
        // With another build mark the player is sent to a web page and gets no pack. After the
        // next Open, which no ChangeGame follows, the same login fetches the pack.
        ChangeGame();
        Press("LoginGame");
        Assert.Equal(Text("downloadFromStoreContent"), game.Answer());
        Assert.Equal(["https://example.org/newest"], game.Pages);
        Assert.DoesNotContain("1.0.1.zip", game.Sent);

        game.Open();
        Press("LoginGame");
        ExpectNotice("1.0.1.zip");
        Press("gotoGame");
        Until(() => Current == MainWindow);
    }

    [Fact]
    public void However_the_question_about_a_costly_download_is_closed_the_start_screen_lives()
    {
        Pack("1.0.1.zip", padding: 3_000_000);
        ReachWrapper.instance.Look = static () => ReachWrapper.Net.Mobile;
        static void Choose(int button) =>
            Click(PlaceOf(VelkAlertView.instance.Get<OnClickContainer>()!.onClickWrappers[button].Object));
        // Two buttons, a click at (5, 5) and Escape: each way out must end in text 911 and leave a
        // start screen on which LoginGame can be pressed again.
        foreach (var close in (Action[])[() => Choose(1), () => Choose(3), () => Click(new(5, 5)), () => Strike(Key.Escape)])
        {
            Press("LoginGame");
            Until(() => VelkAlertView.instance.VelkOpened);
            Frames(20);
            close();
            Assert.Equal(Text("911"), game.Answer());
        }
        Press("LoginGame");
        Agree();
        ExpectNotice("1.0.1.zip");
    }

    [Fact]
    public void A_session_that_is_lost_during_the_check_costs_one_press()
    {
        Pack("1.0.1.zip");
        bool lost = false;
        game.Line = (name, _, send) =>
        {
            if (name == "update/checkDownload" && !lost)
            {
                // Set at once, so that just the first check is hit. The server is restarted before
                // the request is passed on, which therefore reaches one that doesn't know its
                // session.
                lost = true;
                game.StopServer();
                game.StartServer();
            }
            return send();
        };
        Press("LoginGame");
        Assert.Equal(Text("921"), game.Answer());
        // LoginGame isn't pressed a second time: once the warning is answered, the update goes
        // ahead.
        ExpectNotice("1.0.1.zip");
        Press("AnonLogin");
        Until(() => Shows("gotoGame"));
    }
}
