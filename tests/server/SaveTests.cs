/*
 * Tests what happens to the save file on a real disk when servers start, stop, fail and share it
 * with other programs. Evening runs one server from start to end on the same path, so several
 * evenings in a row are restarts. Between or during them Sql and Outsider reach the file past the
 * server, to read what was stored, to damage it or to lock it. The fixture lends its clock, log
 * and options to all servers that are started from it here.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Banners.Messages;
using Banners.Server;
using Microsoft.Data.Sqlite;
using ProtoBuf;

namespace Banners.Tests.Server;

public sealed class SaveTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test and each row of a theory, so no two of them share a
    /// folder or a save.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("banners").FullName;
    /// <summary>
    /// Made by hand, so xUnit does not call its InitializeAsync and its own Server stays null.
    /// Client must therefore be given a server here.
    /// </summary>
    private readonly ServerFixture _fixture = new();

    private string Save => Path.Combine(_folder, "server.db");

    public void Dispose() => Directory.Delete(_folder, true);

    private static async Task<VelkMainPBRespExt> State(TestClient client) =>
        (await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;

    /// <summary>
    /// The answer is null when the server refuses, which the test with the lock relies on.
    /// </summary>
    private static Task<SignResp?> SignIn(TestClient client) => client.Send<SignReq, SignResp>("SignToday", new() { day = 1 });

    /// <summary>One evening: the server starts, a player comes and does something, the server ends.</summary>
    private async Task Evening(Func<TestClient, Task>? play = null)
    {
        await using var server = await LocalServer.Start(_fixture.Options(Save));
        // The same name leads back to the same player on every evening. The client is disposed
        // before the server, as usings end in reverse order, and the server has ended by the time
        // Evening returns, so the file can then be read or replaced.
        using var client = await _fixture.Client(server).Play("keeper");
        await (play ?? State)(client);
    }

    private SqliteConnection Outsider()
    {
        // With pooling the file would stay open after Dispose, and a handle left behind could
        // disturb the next server or the deletion of the folder.
        var connection = new SqliteConnection($"Data Source={Save};Pooling=false");
        connection.Open();
        return connection;
    }

    /// <summary>
    /// Gives the first column of the first row, or null if there is none, as after an UPDATE.
    /// </summary>
    private object? Sql(string sql)
    {
        using var connection = Outsider();
        using var command = new SqliteCommand(sql, connection);
        return command.ExecuteScalar();
    }

    [Fact]
    public async Task After_a_restart_only_those_who_had_played_go_before_newcomers()
    {
        TestClient player,
            newcomer;
        await using (var server = await LocalServer.Start(_fixture.Options(Save)))
        {
            player = await _fixture.Client(server).Play("player");
            newcomer = await _fixture.Client(server).Play("newcomer");
            // Reaching level 2 is what sets this player apart from the newcomer, who only logs in.
            server.Realm.Act(server.Realm.Sessions.Find(player.Session), c => c.Player.Level = 2);
        }
        // The second server can know the two sessions only from the save. Both must be found; they
        // differ in HasPlayed alone.
        await using (var server = await LocalServer.Start(_fixture.Options(Save)))
            Assert.Equal(
                [true, false],
                ((TestClient[])[player, newcomer]).Select(client => server.Realm.Sessions.Find(client.Session).HasPlayed)
            );
    }

    /// <summary>
    /// Each row pairs a fault with words that the refusal must contain: the ending of the copy
    /// where the copy is the way out, otherwise the Chinese for "cannot be written" or "newer
    /// version".
    /// </summary>
    [Theory]
    [InlineData("garbage", ".bak")]
    [InlineData("cut", ".bak")]
    [InlineData("empty", ".bak")]
    [InlineData("cut player", ".bak")]
    [InlineData("read-only", "无法写入")]
    [InlineData("newer", "更新版本")]
    public async Task An_unusable_save_is_named_and_left_alone_and_its_copy_leads_back(string fault, string advice)
    {
        await Evening(SignIn);
        // A first run leaves no .bak behind, so a second start is needed to make one, and by then
        // the save holds the sign-in that is looked for at the end.
        await Evening();
        Spoil(fault);
        // Read after the damage, so that the comparison below shows whether the refused start
        // changed a single byte.
        byte[] spoilt = File.ReadAllBytes(Save);

        var refusal = await Assert.ThrowsAsync<SaveException>(() => Evening());
        Assert.Contains(Save, refusal.Message);
        Assert.Contains(advice, refusal.Message);
        Assert.Equal(spoilt, File.ReadAllBytes(Save));

        File.Delete(Save);
        // A write-ahead log left by the old file does not belong to the copy, and SQLite might
        // apply it there. Delete does nothing if there is none.
        File.Delete(Save + "-wal");
        File.Copy(Save + ".bak", Save);
        await Evening(async client => Assert.Equal(1, (await State(client)).signInitResp!.monthSignTotal));
    }

    private void Spoil(string fault)
    {
        byte[] sound = File.ReadAllBytes(Save);
        switch (fault)
        {
            case "garbage":
                File.WriteAllText(Save, new string('?', 5000));
                break;
            case "cut":
                File.WriteAllBytes(Save, sound[..(sound.Length / 2)]);
                break;
            case "empty":
                // SQLite takes a file of no bytes for a new database, so without a check of its
                // own the server would begin an empty game here.
                File.WriteAllBytes(Save, []);
                break;
            case "cut player":
                // The database itself stays sound; only the player's record breaks off after 12
                // bytes. It takes decoding the record to notice that.
                Sql("UPDATE player SET state = substr(state, 1, 12) WHERE account IS NOT NULL");
                break;
            case "read-only":
                new FileInfo(Save).IsReadOnly = true;
                break;
            case "newer":
                Sql($"PRAGMA user_version = {SaveFile.Version + 1}");
                break;
        }
    }

    [Fact]
    public async Task Only_its_owner_reads_the_save()
    {
        await Evening();
        // The second evening looks while the server runs, so the files that SQLite keeps beside an
        // open database are checked too, along with the copy from this start.
        await Evening(_ =>
        {
            foreach (string file in Directory.GetFiles(_folder))
                if (!OperatingSystem.IsWindows())
                    Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
            return Task.CompletedTask;
        });
    }

    [Fact]
    public async Task Fields_of_a_later_version_are_kept()
    {
        // protobuf-net keeps fields it does not know only in types that implement IExtensible and
        // drops them elsewhere. A new record without it would lose data when an older server
        // saves, so the whole assembly is searched.
        var records = typeof(PlayerState)
            .Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(ProtoContractAttribute), false));
        Assert.DoesNotContain(records, type => !type.IsAssignableTo(typeof(IExtensible)));

        const string ofPlayer = "FROM player WHERE account IS NOT NULL";
        PlayerState Stored() => Wire.Decode<PlayerState>((byte[])Sql($"SELECT state {ofPlayer}")!);
        await Evening();
        var later = Stored();
        Extensible.AppendValue(later, 9000, "fame");
        // A general is a record within the record and keeps its unknown fields by itself, so both
        // levels are tried.
        Extensible.AppendValue(later.Generals[0], 9000, "scar");
        Sql($"UPDATE player SET state = x'{Convert.ToHexString(Wire.Encode(later))}' WHERE account IS NOT NULL");
        // The sign-in makes the server write the player anew. Without a change the fields could
        // survive merely because nobody touched the row; the count of days below proves the
        // writing.
        await Evening(SignIn);
        var kept = Stored();
        Assert.Equal(1, kept.SignIn.Days);
        Assert.Equal("fame", Extensible.GetValue<string>(kept, 9000));
        Assert.Equal("scar", Extensible.GetValue<string>(kept.Generals[0], 9000));
    }

    [Fact]
    public async Task A_lock_from_outside_refuses_a_change_soon_and_changes_nothing()
    {
        await using var server = await LocalServer.Start(_fixture.Options(Save));
        using var client = await _fixture.Client(server).Play("keeper");
        // BeginTransaction takes SQLite's write lock at once, without a statement having to
        // follow. Readers are not shut out by it.
        using (var outsider = Outsider())
        using (outsider.BeginTransaction())
        {
            Assert.Null(await SignIn(client).WaitAsync(TimeSpan.FromSeconds(10)));
            Assert.Equal(GameError.SaveUnusable, client.Code);
            Assert.Contains(Save, Assert.Single(_fixture.Log));
            // He can still look.
            Assert.Equal("keeper", (await State(client)).resp!.playerInfo!.nickName);
        }
        // The same request succeeds once the lock is gone, so the refused one left no sign-in
        // behind, neither in the file nor in memory.
        Assert.True((await SignIn(client))!.success);
    }

    [Fact]
    public async Task A_request_and_another_program_that_write_at_the_same_time_both_succeed()
    {
        await using var server = await LocalServer.Start(_fixture.Options(Save));
        using var client = await _fixture.Client(server).Play("keeper");
        var outside = Task.CompletedTask;
        server.Realm.Act(
            server.Realm.Sessions.Find(client.Session),
            c =>
            {
                // Reading the player first puts the action in the dangerous order: read, let
                // another program write, then write. In SQLite a transaction that began as a
                // reader cannot go on to write once somebody else has written in between.
                _ = c.Player;
                outside = Task.Run(() => Sql("UPDATE account SET lastZone = 'elsewhere'"));
                // Gives the other program half a second to get its write in or to be held up. Wait
                // merely returns false when the time is over, so the action goes on in both cases.
                outside.Wait(TimeSpan.FromSeconds(0.5));
                c.Give(Purse.Silver, 1);
                return true;
            }
        );
        // Brings up the error of the other program, if it had one, before its result is looked
        // for.
        await outside;
        Assert.Equal("elsewhere", Sql("SELECT lastZone FROM account"));
    }

    [Fact]
    public async Task A_copy_of_the_file_alone_lacks_no_more_than_the_last_minute()
    {
        await using var server = await LocalServer.Start(_fixture.Options(Save));
        using var client = await _fixture.Client(server).Play("keeper");
        // The minute passes by Uptime, not by the wall clock, and the request after it gives the
        // server the occasion to bring the main file up to date.
        _fixture.Clock.Uptime += TimeSpan.FromMinutes(1);
        await State(client);
        string copy = Path.Combine(_folder, "copy.db");
        // The write-ahead log is left out on purpose: whatever is still only there is missing from
        // the copy.
        File.Copy(Save, copy);
        using var connection = new SqliteConnection($"Data Source={copy};Pooling=false");
        connection.Open();
        using var command = new SqliteCommand("SELECT nickname FROM player WHERE account IS NOT NULL", connection);
        Assert.Equal("keeper", command.ExecuteScalar());
    }

    [Fact]
    public async Task Whom_the_manuals_command_removes_counts_no_more_and_comes_back_as_nobody()
    {
        string manual = await File.ReadAllTextAsync(Path.Combine(Repository.Root, "docs", "hosting.md"));
        // The command is taken from the manual itself, so what is tested is what a reader would
        // type. Rewording its beginning there means changing this pattern as well.
        string removal = Regex.Match(manual, "\"(UPDATE account SET name = NULL.*)\"").Groups[1].Value;
        string id = "";
        await Evening(client => Task.FromResult(id = client.PlayerId));
        await using (var server = await LocalServer.Start(_fixture.Options(Save)))
        {
            Assert.Equal(1, server.PlayerCount);
            await _fixture.Client(server).Play("friend");
        }
        Sql(removal.Replace("NUMBER", id));
        await using (var server = await LocalServer.Start(_fixture.Options(Save)))
        {
            Assert.Equal(1, server.PlayerCount);
            using var client = _fixture.Client(server);
            await client.Connect();
            // Logs in by hand because Play makes an account for a name that is not known, which
            // would hide the answer looked for here.
            await client.Send<UserLoginRequest, UserLoginResponse>(
                "newUserLogin",
                new() { usr = "keeper", pwd = client.Password("secret") },
                false
            );
            Assert.Equal(GameError.AccountMissing, client.Code);
        }
    }

    [Fact]
    public async Task Guides_that_the_game_does_not_have_are_not_stored()
    {
        List<GuideItemPB> steps = [.. Enumerable.Range(1, 90).Select(step => new GuideItemPB { step = step, finished = true })];
        var report = new VelkGuideListPB
        {
            guides = [.. Enumerable.Range(1, 90).Select(id => new GuidePB { index = id, steps = steps })],
        };
        await Evening(client => client.Send<VelkGuideListPB, VelkGuideListPB>("CheckGuide", report, false));
        var stored = Wire.Decode<GuideState>((byte[])Sql("SELECT value FROM shared WHERE key LIKE 'guides/%'")!);
        // The report names 90 guides of 90 steps, 8100 in all. The small game has two steps in
        // guide 1 and one in guide 2, and only these three are stored.
        Assert.Equal(["1_1", "1_2", "2_1"], stored.Steps.Order());
    }

    [Fact]
    public async Task A_server_has_its_folder_alone_and_the_shutdown_of_the_system_leaves_everything_in_the_one_file()
    {
        // Runs the release build as a process of its own, so it must have been built before this
        // test.
        string program = Path.Combine(Repository.Root, ".build", "bin", "server", "release", "Banners.Server.dll");
        string[] arguments = [program, "--port", "0", "--chat-port", "0", "--data", _folder, "--content", GameData.Installed];
        using var host = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        try
        {
            // Port 0 lets the system choose a free port, so the address has to be read from the
            // first line of output. Waiting for that line also waits for the server to be up.
            string url = (await host.StandardOutput.ReadLineAsync())!.Split(' ')[0];
            using var client = await new TestClient(url, GameContent.Open(GameData.Installed).Deployment).Play("keeper");
            using (var second = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true })!)
            {
                Assert.Contains(_folder, await second.StandardError.ReadToEndAsync().WaitAsync(TimeSpan.FromSeconds(30)));
                await second.WaitForExitAsync();
                Assert.Equal(1, second.ExitCode);
            }
            // Kill would end the process on the spot. TERM is what a system sends on shutdown, and
            // it leaves the server time to put its files in order.
            Process.Start("sh", ["-c", $"kill -TERM {host.Id}"]).Dispose();
            await host.WaitForExitAsync().WaitAsync(TimeSpan.FromSeconds(30));
        }
        finally
        {
            host.Kill();
        }
        // No write-ahead log may remain, so the save is complete in one file. The claim stays in
        // the folder even after the server has gone.
        Assert.Equal(["claim", Path.GetFileName(Save)], Directory.GetFiles(_folder).Select(Path.GetFileName).Order());
        Assert.Equal("keeper", Sql("SELECT nickname FROM player WHERE account IS NOT NULL"));
    }

    /// <summary>The file was written by the first version of the game, and stays as it is for good.</summary>
    [Fact]
    public async Task A_save_of_the_first_version_loads_and_plays_on()
    {
        // Opening a file that does not exist creates it, so the script builds the whole save from
        // nothing.
        Sql(File.ReadAllText(Path.Combine(Repository.Root, "tests", "server", "first-save.sql")));
        // The options are written out because the fixture's would bring the small game, while this
        // save needs the generals and chapters of the real one.
        var options = new ServerOptions
        {
            Content = GameData.Installed,
            Database = Save,
            Log = _fixture.Log.Add,
        };
        await using var server = await LocalServer.Start(options);
        using var client = await new TestClient(server.Url, GameContent.Open(GameData.Installed).Deployment).Play("veteran");
        var state = await State(client);
        Assert.Equal(
            ("veteran", 5, 290),
            (state.resp!.playerInfo!.nickName, state.resp.playerInfo.Level, state.resp.playerInfo.gold)
        );
        Assert.Equal(
            ["wujiang_wangyi", "wujiang_zhangfei", "wujiang_zhaoyun"],
            state.wuJiangs.Where(general => general.isWuJiang).Select(general => general.name).Order()
        );
        var chapter = await client.Send<VelkDaGuanDetailReq, VelkDaGuanDetail>("LoadPVEDaGuanDetail", new() { daguanID = 1 });
        Assert.Equal(6, chapter!.xiaoGuans.Count(stage => stage.pass));
        var start = new VelkStartPVEPB
        {
            daguanID = 1,
            xiaoguanID = 2,
            wuJiangs = state.resp.formation!.wuJiangs,
        };
        Assert.NotNull(await client.Send<VelkStartPVEPB, LevelInfo>("PVEBattle", start, false));
        Assert.NoFaults(_fixture.Log);
    }
}
