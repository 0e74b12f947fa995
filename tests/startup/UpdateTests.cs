/*
 * Runs the client's update path against a scripted server and checks which files, version numbers
 * and progress reports each outcome leaves behind. A test stores zip packs with Offer and replies
 * under their request names, then mostly calls Update, which starts the manager and waits for a
 * result text or a question to the player. xUnit builds a new instance for each test, so the
 * constructor and Dispose surround every case. The manager, the version numbers and the platform
 * delegates are reached through statics, so replies and delegates must be in place before the call
 * that uses them.
 */
using System.IO.Compression;
using System.Text;
using Banners.Client;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Startup;

public sealed class UpdateTests : IDisposable
{
    private readonly ScriptedServer server = new();
    private readonly NetClient client;
    private readonly ReachWrapper reach;
    /// <summary>
    /// Progress reports in order of arrival. Update adds to the list without clearing it, so
    /// shown[0] is the first report of the whole test, not of the latest update.
    /// </summary>
    private readonly List<(UpdateState State, int Done, int All)> shown = [];
    /// <summary>
    /// Keyed by file name without the leading slash. A GET for a name that is absent is answered
    /// with null, which the broken download test relies on.
    /// </summary>
    private readonly Dictionary<string, byte[]> packs = [];
    /// <summary>
    /// Response objects by request name. Apart from firstConnect, a POST with no entry here throws
    /// in the lookup, so a test must set the replies for the requests it causes.
    /// </summary>
    private readonly Dictionary<string, object> replies = [];
    private string result = "";
    private Action? confirm,
        cancel;

    public UpdateTests()
    {
        client = new(server.Url);
        var o = new SceneObject("DownloadManager");
        o.Add<DownloadManager>();
        reach = o.Add<ReachWrapper>();
        // Nothing is displayed: the fourth argument is kept as the answer no and the sixth as yes,
        // and the test plays the player by calling one of them.
        SysDelegate.showAlertView = (_, _, _, no, _, yes, _, _) => (cancel, confirm) = (no, yes);
        // Must be set before Connect below, whose handshake it answers. Replies are picked by
        // their class, and whatever is neither of the two tested classes is cast to
        // CheckDownloadBackResp, so a further class needs a branch of its own.
        server.Answer = r =>
            r.Method == "GET" ? packs.GetValueOrDefault(r.Path[1..])
            : r.Name == "firstConnect" ? server.Handshake(r, "session")
            : replies[r.Name] is CheckDownloadResp resp ? ScriptedServer.Reply(resp, server.Key)
            : replies[r.Name] is CheckResourceResp list ? ScriptedServer.Reply(list, server.Key)
            : ScriptedServer.Reply((CheckDownloadBackResp)replies[r.Name], server.Key);
        NetClient.Connect();
    }

    public void Dispose()
    {
        client.Dispose();
        server.Dispose();
    }

    private static DownloadManager Manager => DownloadManager.instance;
    private static LocalVerison Versions => LocalVerison.instance;

    private static string Art(string file) => Path.Combine(PathManager.instance.DownloadPath, file);

    /// <summary>
    /// Packs fetched ahead are unpacked here and stay out of the Art folder until an update of kind
    /// FromBack or FromMix takes them over.
    /// </summary>
    private static string Back(string file) => Path.Combine(PathManager.instance.DownloadBackPath, file);

    private static void Put(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// Builds a zip in memory. A name that ends in a slash, such as "config/", becomes a directory
    /// entry. The build mark is added unless the caller brings an entry of that name, which lets a
    /// test pose as a pack for another game.
    /// </summary>
    private static byte[] Pack(params (string Name, string Text)[] files)
    {
        using var bytes = new MemoryStream();
        // ZipArchive writes its central directory on disposal, so this block has to end before
        // ToArray, and leaveOpen keeps the stream readable afterwards.
        using (var zip = new ZipArchive(bytes, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, text) in files)
            {
                // An archive in Create mode allows one open entry at a time; the stream is closed
                // at the end of each turn of the loop.
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
            if (!files.Any(file => file.Name == BuildMark.File))
                GameData.Mark(zip);
        }
        return bytes.ToArray();
    }

    /// <summary>
    /// The name is appended straight to server.Url, so the path of the later GET, less its first
    /// slash, is again the key in packs.
    /// </summary>
    private string Offer(string name, byte[] pack)
    {
        packs[name] = pack;
        return server.Url + name;
    }

    /// <summary>
    /// Returns the outcome as text: "error" with its code, "done" with the two flags, or "store"
    /// with the address. An empty text means a question is open and the test must call confirm or
    /// cancel. The version offered is 1.2.3 in every call, so finding 1.2.3 afterwards shows that
    /// the offer was recorded.
    /// </summary>
    private string Update(int kind, string url = "", int size = 100)
    {
        replies["update/checkDownload"] = new CheckDownloadResp
        {
            updateType = kind,
            url = url,
            size = size,
            mainVersion = 1,
            subVersion = 2,
            macroVersion = 3,
        };
        result = "";
        Manager.RequireResource(
            (state, done, all) => shown.Add((state, done, all)),
            e => result = "error " + e,
            (updated, code) => result = $"done {updated} {code}",
            store => result = "store " + store
        );
        NetClient.Until(() => result != "" || confirm != null);
        return result;
    }

    /// <summary>
    /// One file is replaced, one that the pack does not name survives, and one lands in folders
    /// that did not exist before.
    /// </summary>
    [Fact]
    public void A_pack_is_unpacked_on_top_of_what_is_there()
    {
        Put(Art("config/notice.txt"), "old");
        Put(Art("kept.txt"), "kept");
        Assert.Equal(
            "done True False",
            Update(
                DownloadManager.update_FromServer,
                Offer("1.zip", Pack(("config/", ""), ("config/notice.txt", "new"), ("ResTable/deep/er.res", "table"))),
                size: 100
            )
        );
        Assert.Equal(
            ("new", "kept", "table"),
            (
                File.ReadAllText(Art("config/notice.txt")),
                File.ReadAllText(Art("kept.txt")),
                File.ReadAllText(Art("ResTable/deep/er.res"))
            )
        );
        Assert.Equal(("1.2.3", "1.2.3"), (Versions.Local.ToString(), Versions.Back.ToString()));
        Assert.Equal((UpdateState.CheckResource, 0, 0), shown[0]);
        // The pack holds the three entries given above and the build mark added by Pack, which
        // makes four; the directory entry counts too.
        Assert.Equal((UpdateState.unZip, 4, 4), shown[^1]);
        Assert.Contains((UpdateState.Update, 100, 100), shown);
    }

    /// <summary>
    /// Entries that climb out, start at a root or name a drive are left out without failing the
    /// update, while the backslash in "a\good" is read as a folder separator. This pack carries
    /// Code/code.txt and the second flag is True, unlike in the other updates here.
    /// </summary>
    [Fact]
    public void No_entry_of_a_pack_leaves_its_directory()
    {
        string outside = Path.Combine(client.Player, "artwork");
        byte[] pack = Pack(
            ("../escaped", "x"),
            ("/tmp/banners-escaped", "x"),
            ("..\\escaped", "x"),
            ("a/../../artwork/escaped", "x"),
            ("C:/escaped", "x"),
            ("a\\good", "fine"),
            ("Code/code.txt", "evil")
        );
        Assert.Equal("done True True", Update(DownloadManager.update_FromServer, Offer("1.zip", pack)));
        Assert.Equal("fine", File.ReadAllText(Art("a/good")));
        // Checks the folder and not just the file, since creating the parent directory would
        // already be a step outside.
        Assert.False(Directory.Exists(outside));
        // Searches the whole player folder by bare file name, so a stray "escaped" is found
        // wherever under it an entry might have landed.
        Assert.Equal(
            ["code.txt", "good"],
            Directory
                .GetFiles(client.Player, "*", SearchOption.AllDirectories)
                .Select(Path.GetFileName)
                .Where(static f => f is "code.txt" or "good" || f!.Contains("escaped"))
                .Order()
        );
    }

    /// <summary>
    /// Bytes that are no zip and an address away from the scripted server both end in code 800, and
    /// the local version stays at the 1.0.0 it started from.
    /// </summary>
    [Fact]
    public void What_cannot_be_unpacked_changes_no_version()
    {
        Assert.Equal(
            "error 800",
            Update(DownloadManager.update_FromServer, Offer("1.zip", Encoding.UTF8.GetBytes("this is no pack")))
        );
        Assert.Equal("error 800", Update(DownloadManager.update_FromServer, "http://example.org/1.zip"));
        Assert.Equal("1.0.0", Versions.Local.ToString());
    }

    [Fact]
    public void A_pack_that_would_fill_the_disk_is_not_begun()
    {
        byte[] pack = Pack(("first", "1"), ("second", "2"));
        // In the zip format a central directory header starts with these four bytes and holds the
        // uncompressed size 24 bytes further on. IndexOf finds the first such header, the one for
        // "first".
        int entry = pack.AsSpan().IndexOf("PK\x01\x02"u8),
            size = entry + 24;
        // Only the declared size changes, not the data. "first" now claims MostBytes, and the one
        // byte of "second" takes the sum past the limit, so the refusal has to come from the
        // declared sizes.
        BitConverter.TryWriteBytes(pack.AsSpan(size), (uint)Unpacking.MostBytes);
        Assert.Equal("error 800", Update(DownloadManager.update_FromServer, Offer("1.zip", pack)));
        Assert.False(File.Exists(Art("second")));
    }

    /// <param name="devices">Name, state, kind, and whether it is hardware.</param>
    [Theory]
    [InlineData("lo unknown 772 -", ReachWrapper.Net.None)]
    [InlineData("lo unknown 772 -; eth0 down 1 + ", ReachWrapper.Net.None)]
    [InlineData("lo unknown 772 -; eth0 up 1 +", ReachWrapper.Net.Free)]
    [InlineData(
        "lo unknown 772 -; eth0 down 1 +; wwan0 unknown 65534 + wwan; docker0 up 1 -; tun0 unknown 65534 -",
        ReachWrapper.Net.Mobile
    )]
    [InlineData("wwan0 up 65534 + wwan; wlan0 up 1 + wlan", ReachWrapper.Net.Free)]
    [InlineData("eth0 up 1 -", ReachWrapper.Net.Free)]
    public void The_kernel_tells_how_the_machine_is_connected(string devices, ReachWrapper.Net net)
    {
        // Lays out a folder shaped like the kernel's list of network devices, so that the rows do
        // not depend on the machine running the test. They show that a hardware device in state
        // unknown can count as connected, that wlan beside wwan gives Free, and that a lone eth0
        // without hardware still gives Free.
        string folder = Path.Combine(client.Player, "devices");
        foreach (string device in devices.Split("; "))
        {
            string[] told = device.Split(' ');
            Put(Path.Combine(folder, told[0], "operstate"), told[1] + "\n");
            Put(Path.Combine(folder, told[0], "type"), told[2] + "\n");
            // The fifth word is optional; without it the line reads "DEVTYPE=" with nothing after
            // it, and the same holds for the row that ends in a space.
            Put(Path.Combine(folder, told[0], "uevent"), $"DEVTYPE={told.ElementAtOrDefault(4)}\nINTERFACE={told[0]}\n");
            // Hardware is told by the presence of a "device" entry; its content plays no part, so
            // an empty directory will do.
            if (told[3] == "+")
                Directory.CreateDirectory(Path.Combine(folder, told[0], "device"));
        }
        Assert.Equal(net, ReachWrapper.Of(folder));
    }

    /// <summary>
    /// The address is announced before its pack exists, so the first GET gets null and the client
    /// shows a warning instead of calling the error callback.
    /// </summary>
    [Fact]
    public void A_broken_download_starts_again_when_the_player_says_so()
    {
        string url = server.Url + "later.zip";
        replies["update/checkDownload"] = new CheckDownloadResp
        {
            updateType = DownloadManager.update_FromServer,
            url = url,
            size = 5,
            mainVersion = 1,
            subVersion = 1,
        };
        Manager.RequireResource((_, _, _) => { }, e => result = e, (_, _) => result = "done", _ => { });
        NetClient.Until(() => client.Warnings.Count == 1);
        // The pack has to be there before Press, because pressing starts the download again.
        Offer("later.zip", Pack(("a", "1")));
        client.Warnings[0].Press!();
        NetClient.Until(() => result == "done");
    }

    [Fact]
    public void What_was_fetched_ahead_is_taken_into_use_without_a_download()
    {
        replies["update/checkDownloadBack"] = new CheckDownloadBackResp
        {
            update = true,
            url = Offer("next.zip", Pack(("config/notice.txt", "next"), ("a/b/c", "deep"))),
            majorVersion = 1,
            subVersion = 2,
            macroVersion = 3,
        };
        Manager.RequireBackResource();
        // The second call comes while the first is still under way and must not send another
        // request; Assert.Single below checks that.
        Manager.RequireBackResource();
        // The back version is the sign that the pack has been fetched and unpacked; the local
        // version does not move until the update below.
        NetClient.Until(() => Versions.Back.ToString() == "1.2.3");
        Assert.Single(server.Named("update/checkDownloadBack"));
        Assert.False(File.Exists(Art("a/b/c")));

        Assert.Equal("done True False", Update(DownloadManager.update_FromBack));
        Assert.Equal(("deep", "1.2.3"), (File.ReadAllText(Art("a/b/c")), Versions.Local.ToString()));
        Assert.False(File.Exists(Back("a/b/c")));
        // Still the one GET of the fetch ahead: taking the files into use moved them and loaded
        // nothing.
        Assert.Single(server.Requests, r => r.Method == "GET");

        // Both at once: the fetched pack first, then one more on top of it.
        Put(Back("a/two"), "2");
        Assert.Equal("done True False", Update(DownloadManager.update_FromMix, Offer("mix.zip", Pack(("a/three", "3")))));
        Assert.Equal("23", File.ReadAllText(Art("a/two")) + File.ReadAllText(Art("a/three")));
    }

    /// <summary>
    /// The two obstacles are tried one at a time: InBattle is cleared before the net becomes
    /// Mobile, so the second half can pass only because of the net. Five frames each time give a
    /// wrongly started request the chance to reach the server.
    /// </summary>
    [Fact]
    public void Nothing_is_fetched_ahead_in_a_fight_or_at_the_players_cost()
    {
        replies["update/checkDownloadBack"] = new CheckDownloadBackResp();
        Manager.InBattle = true;
        Manager.RequireBackResource();
        for (int i = 0; i < 5; i++)
            World.Frame();
        Manager.InBattle = false;
        reach.Look = static () => ReachWrapper.Net.Mobile;
        Manager.RequireBackResource();
        for (int i = 0; i < 5; i++)
            World.Frame();
        Assert.Empty(server.Named("update/checkDownloadBack"));
    }

    /// <summary>
    /// No pack is loaded in any row. Kinds None and FromStore leave the back folder alone, while
    /// FromServer with an empty address and the kind 9 both count as updated and empty it.
    /// </summary>
    [Theory]
    [InlineData(DownloadManager.update_None, "", "done False False", true)]
    [InlineData(DownloadManager.update_FromStore, "https://example.org/shop", "store https://example.org/shop", true)]
    [InlineData(DownloadManager.update_FromServer, "", "done True False", false)]
    [InlineData(9, "", "done True False", false)]
    public void Other_kinds_of_updates(int kind, string url, string expected, bool backStays)
    {
        Put(Back("waiting"), "");
        Assert.Equal(expected, Update(kind, url));
        Assert.Equal(backStays, File.Exists(Back("waiting")));
    }

    /// <summary>
    /// The limit on a mobile net is 3,000,000: one less loads at once, the exact figure asks first.
    /// Declining ends in code 911, agreeing lets the same update run to its end.
    /// </summary>
    [Fact]
    public void A_large_pack_on_a_mobile_net_is_asked_about()
    {
        reach.Look = static () => ReachWrapper.Net.Mobile;
        string url = Offer("1.zip", Pack(("a", "1")));
        Assert.Equal("done True False", Update(DownloadManager.update_FromServer, url, size: 2_999_999));
        Assert.Equal("", Update(DownloadManager.update_FromServer, url, size: 3_000_000));
        cancel!();
        Assert.Equal("error 911", result);
        Assert.Equal("", Update(DownloadManager.update_FromServer, url, size: 3_000_000));
        confirm!();
        NetClient.Until(() => result == "done True False");
    }

    [Fact]
    public void A_list_of_packs_goes_on_after_the_last_one_that_came()
    {
        // The names of packs already unpacked, with a comma on both sides of each. With a and b
        // listed, c is the one left to fetch.
        LocalPrefs.SetString("DownloadResource", ",a.zip,b.zip,");
        Put(Art("from-a"), "");
        replies["update/checkResource"] = new CheckResourceResp
        {
            size = 3 * 1024 * 1024,
            fileSize = 10,
            files =
            [
                .. "abc".Select(c => new DownloadFileItem
                {
                    fileName = $"{c}.zip",
                    url = Offer($"{c}.zip", Pack(($"from-{c}", ""))),
                }),
            ],
        };
        SysDelegate.getLocalStr = static key => key == "downloadResource" ? "{0} MB" : key;
        Manager.downloadResources((_, _, _) => { }, () => result = "done", e => result = e);
        NetClient.Until(() => client.Warnings.Count == 1);
        // One of three packs is left, so the player is asked about a third of the 3 MB total.
        Assert.Equal("1 MB", client.Warnings[0].Text);
        client.Warnings[0].Press!();
        NetClient.Until(() => result == "done");
        Assert.Equal(["/c.zip"], server.Requests.Where(r => r.Method == "GET").Select(r => r.Path));
        Assert.True(File.Exists(Art("from-a")) && File.Exists(Art("from-c")));
        result = "";
        // Now all three names are recorded, so the callback comes before the call returns and
        // there is nothing to wait for.
        Manager.downloadResources((_, _, _) => { }, () => result = "done", e => result = e);
        Assert.Equal("done", result);
    }

    [Fact]
    public void A_new_installation_throws_older_downloads_away()
    {
        int installs = 0;
        SysDelegate.ReportInstall = () => installs++;
        Versions.Local = new(1, 2, 3);
        Versions.Back = new(1, 2, 5);
        Put(Art("newer"), "");
        // Both folders carry the mark of this installation. Without it the versions set above
        // would fall back to 1.0.0, as the last test shows.
        Put(Art(Unpacking.Below), InstalledData.Installation);
        Put(Back(Unpacking.Below), InstalledData.Installation);
        // Drops the instance, so the next use of Versions reads the stored numbers anew, as a
        // fresh start would.
        LocalVerison.Destroy();
        Assert.Equal(("1.2.3", "1.2.5", 0), (Versions.Local.ToString(), Versions.Back.ToString(), installs));
        // 0.9.9 is below the installed 1.0.0, which makes the downloads outdated: their files go,
        // the local version rises to 1.0.0 and one install is reported. The back version keeps its
        // 1.2.5.
        Versions.Local = new(0, 9, 9);
        LocalVerison.DropOutdatedDownloads();
        Assert.False(File.Exists(Art("newer")));
        LocalVerison.Destroy();
        Assert.Equal(("1.0.0", "1.2.5", 1), (Versions.Local.ToString(), Versions.Back.ToString(), installs));
        // The delegate is static and would go on counting in later tests.
        SysDelegate.ReportInstall = null;
    }

    [Fact]
    public void What_was_made_for_another_game_hides_nothing_and_is_asked_for_again_at_the_next_start()
    {
        // As earlier versions unpacked it.
        (Versions.Local, Versions.Back) = (new(1, 0, 1), new(1, 0, 2));
        Put(Art("Languages/en.txt"), "old");
        Put(Back("Languages/en.txt"), "old");
        // A start of the game as far as versions go: stored numbers are read again and unfit
        // downloads dropped. Back at 1.0.0, the client will ask the server for the update once
        // more.
        void StartAgain()
        {
            LocalVerison.Destroy();
            LocalVerison.DropOutdatedDownloads();
            Assert.Equal(("1.0.0", "1.0.0"), (Versions.Local.ToString(), Versions.Back.ToString()));
            Assert.False(File.Exists(Art("Languages/en.txt")) || File.Exists(Back("Languages/en.txt")));
        }
        StartAgain();
        // Pack adds no mark of its own here, as this one is given. The update still reports
        // success and records 1.2.3, but its language file is not left in place to hide the
        // installed one.
        byte[] pack = Pack((BuildMark.File, "another"), ("Languages/en.txt", "other"));
        Assert.Equal("done True False", Update(DownloadManager.update_FromServer, Offer("1.zip", pack)));
        Assert.Equal("1.2.3", Versions.Local.ToString());
        Assert.False(File.Exists(Art("Languages/en.txt")));
        StartAgain();
    }
}
