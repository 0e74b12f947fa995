/*
 * Checks how players get into the game and stay there: registering, logging in, guests, passwords,
 * sessions, nicknames and the guide progress a login restores. Most tests drive a TestClient
 * through Connect, a login or registration, the choice of a zone and a nickname, in that order;
 * Play does this in one call. The tests share the fixture's server and clock, so they use
 * different account names and move the clock forward only. Where a restart, a flood or slow
 * password hashing is needed, a test starts its own server or works on Passwords and Sessions
 * directly.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class LoginTests(ServerFixture fixture) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Register_zone_role_and_whole_state()
    {
        var client = fixture.Client();
        await client.Connect();
        // The last argument false sends the request without the envelope. A refused request gives
        // a null reply and leaves its error in client.Code, which is 0 after a success.
        var login = (
            await client.Send<RegisterRequest, UserLoginResponse>(
                "newRegister",
                new() { account = "liubei", pwd = client.Password("peach") },
                false
            )
        )!;
        Assert.Equal(["1", "2"], login.zones.Select(z => z.name));
        // An account alone is not enough: until a zone is chosen there is no player whose state
        // could be sent.
        Assert.Null(await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()));
        Assert.Equal(GameError.SessionLost, client.Code);

        var zone = (await client.Send<VelkLoginZoneRequest, VelkLoginZoneResponse>("doChooseZone", new() { zone = "2" }, false))!;
        Assert.True(zone.needNickName);
        // Resolving zone.url against the server's address makes the check hold for a relative as
        // well as for an absolute address.
        Assert.Equal(fixture.Server.Url, new Uri(new(fixture.Server.Url), zone.url).AbsoluteUri);
        // Six Chinese characters are accepted here, while the test of forbidden names has seven of
        // them refused.
        await client.Send<VelkSetNicknameRequest, VelkSetNicknameResponse>(
            "confirmNickName",
            new() { nickname = "刘备刘备刘备" },
            false
        );

        var main = (await client.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new()))!;
        Assert.Equal(
            ("刘备刘备刘备", login.playerId, 1, 100),
            (
                main.resp!.playerInfo!.nickName,
                main.resp.playerInfo.playerId,
                main.resp.playerInfo.Level,
                main.resp.playerInfo.NextExp
            )
        );
        Assert.Equal(["wujiang_guanyu"], main.resp.formation!.wuJiangs);
        // The client shows the fighting strength from two places, the list of generals and their
        // details, so both must agree.
        Assert.Equal(main.wuJiangDetails[0].detail.fight, main.wuJiangs[0].fight);
        Assert.True(main.refreshTime > 0);
        Assert.NoFaults(MissingRecords(main, ""));
        // A feature that nobody serves stays closed.
        Assert.True(main.sysInfo!.unlockPvpLadderLevel > main.sysInfo.maxWuJiangLevel);
    }

    /// <summary>The client copies every record without looking whether it is there.</summary>
    private static IEnumerable<string> MissingRecords(object record, string path)
    {
        // Walks the public instance fields by reflection and yields the path of each null one,
        // such as ".resp.playerInfo". Value types are skipped because they cannot be null, and
        // limitBossResp may be missing. Strings and collections need only be there; their contents
        // are not entered. A record that led back to itself would make the walk endless.
        foreach (
            var field in record
                .GetType()
                .GetFields()
                .Where(f => !f.IsStatic && !f.FieldType.IsValueType && f.Name != nameof(VelkMainPBRespExt.limitBossResp))
        )
            if (field.GetValue(record) is not { } value)
                yield return $"{path}.{field.Name}";
            else if (value is not (string or System.Collections.IEnumerable))
                foreach (string missing in MissingRecords(value, $"{path}.{field.Name}"))
                    yield return missing;
    }

    /// <summary>
    /// An account name is matched without regard to case. A wrong password and an unknown account
    /// give different codes.
    /// </summary>
    [Theory]
    [InlineData("caocao", "right", 0)]
    [InlineData("CaoCao", "right", 0)]
    [InlineData("caocao", "wrong", GameError.WrongPassword)]
    [InlineData("nobody", "right", GameError.AccountMissing)]
    public async Task Login(string name, string password, int code)
    {
        var client = fixture.Client();
        await client.Connect();
        // The four cases share one server, so later ones register an account that exists already.
        // That succeeds because the password is the same.
        await client.Send<RegisterRequest, UserLoginResponse>(
            "newRegister",
            new() { account = "caocao", pwd = client.Password("right") },
            false
        );
        // A new handshake, so that the login does not lean on the session in which the account was
        // registered.
        await client.Connect();
        await client.Send<UserLoginRequest, UserLoginResponse>(
            "newUserLogin",
            new() { usr = name, pwd = client.Password(password) },
            false
        );
        Assert.Equal(code, client.Code);
    }

    [Fact]
    public async Task Only_who_has_made_an_account_can_register_it_again()
    {
        var client = fixture.Client();
        string? id = await Register("right");
        Assert.NotNull(id);
        // Its reply may have been lost.
        Assert.Equal(id, await Register("right"));
        // The tuple is evaluated from left to right, so client.Code is read after the reply has
        // come. Five wrong passwords, "0" to "4", use up the guesses; after them even the right
        // one is answered with NameTaken.
        for (int i = 0; i < 5; i++)
            Assert.Equal((null, GameError.NameTaken), (await Register($"{i}"), client.Code));
        // Nobody guesses faster this way than at the login.
        Assert.Equal((null, GameError.NameTaken), (await Register("right"), client.Code));
        // After a minute the wrong guesses no longer count. The clock belongs to the fixture, so
        // this moves the time for the tests that follow as well.
        fixture.Clock.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(id, await Register("right"));

        // Connects anew for each try, so the count of guesses that the test meets is kept for the
        // account and not for the session.
        async Task<string?> Register(string password)
        {
            await client.Connect();
            var account = new RegisterRequest { account = "zhurong", pwd = client.Password(password) };
            return (await client.Send<RegisterRequest, UserLoginResponse>("newRegister", account, false))?.playerId;
        }
    }

    [Fact]
    public async Task A_guest_keeps_his_player_when_he_is_bound_to_an_account()
    {
        var client = fixture.Client();
        await client.Connect();
        var guest = (await client.Send<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", new() { udid = "tablet" }, false))!;
        Assert.True(guest.isAnnoLogin);
        // Status 3 refuses the name for its characters, 0 binds, and 2 says that this guest is
        // bound already, though zhouyu2 is still free.
        async Task<int> Bind(string name) =>
            (
                await client.Send<VelkBindUserReq, VelkBindUserResp>(
                    "newBindUser",
                    new() { user = name, pwd = client.Password("old") },
                    false
                )
            )!.status;
        Assert.Equal((3, 0, 2), (await Bind("a,#"), await Bind("zhouyu"), await Bind("zhouyu2")));

        // The device is let in without the password, and gets a word that works like it until the password changes.
        await client.Connect();
        // The same device now enters the bound account: no longer as a guest, but with the player
        // it had before.
        var bound = (await client.Send<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", new() { udid = "tablet" }, false))!;
        Assert.Equal((false, "zhouyu", guest.resp!.playerId), (bound.isAnnoLogin, bound.userId, bound.resp!.playerId));
        Assert.NotEqual(client.Password("old"), bound.pwd);
        async Task<bool> CanLogIn(byte[] password) =>
            await client.Send<UserLoginRequest, UserLoginResponse>(
                "newUserLogin",
                new() { usr = "zhouyu", pwd = password },
                false
            ) != null;
        Assert.True(await CanLogIn(bound.pwd));
        // Whoever has the device must not be able to take the account away from its owner.
        async Task<bool> CanChange(byte[] password) =>
            (
                await client.Send<VelkChangePasswordReq, VelkChangePasswordResp>(
                    "repassword",
                    new() { oldPassword = password, changePassword = client.Password("new") }
                )
            )!.success;
        // The word given to the device opens the game but does not pass for the old password. The
        // one wrong try does not stop the owner's own change on the next line.
        Assert.False(await CanChange(bound.pwd));
        Assert.True(await CanChange(client.Password("old")));
        // The change ends both the device's word and the old password. At most three wrong tries
        // come before the last login, fewer than the five that would block it.
        Assert.Equal(
            (false, false, true),
            (await CanLogIn(bound.pwd), await CanLogIn(client.Password("old")), await CanLogIn(client.Password("new")))
        );
    }

    [Fact]
    public async Task Guessing_a_password_is_slowed_down()
    {
        var client = fixture.Client();
        // Play makes the account with the password "secret", which the last two tries rely on.
        await client.Play("simayi");
        async Task<int> Try(string password)
        {
            await client.Send<UserLoginRequest, UserLoginResponse>(
                "newUserLogin",
                new() { usr = "simayi", pwd = client.Password(password) },
                false
            );
            return client.Code;
        }
        for (int i = 0; i < 5; i++)
            Assert.Equal(GameError.WrongPassword, await Try($"{i}"));
        // The sixth try has the right password and is still refused. If it were let in, a guesser
        // would learn that he had hit it.
        Assert.Equal(GameError.TooManyGuesses, await Try("secret"));
        fixture.Clock.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(0, await Try("secret"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Guesses_of_others_keep_nobody_from_a_device_that_he_has_played_on(bool asGuest)
    {
        // The database lies on disk because two servers use it one after the other. What the
        // second one knows about the device "own" must have been saved by the first.
        string directory = Directory.CreateTempSubdirectory("banners").FullName;
        string file = Path.Combine(directory, "server.db");
        try
        {
            // There are two ways for a device to become known: a guest on it is bound to the
            // account, or somebody logs in on it with the right password. Play alone names no such
            // device, hence the extra login.
            await using (var server = await LocalServer.Start(fixture.Options(file)))
            {
                if (asGuest)
                    await BeginAsGuest(fixture.Client(server), "own");
                else
                {
                    await fixture.Client(server).Play("xunyu");
                    Assert.Equal(0, await LogIn(server, "secret", "own"));
                }
            }
            await using (var server = await LocalServer.Start(fixture.Options(file)))
            {
                // Five different devices share one allowance of guesses. Once it is used up, a
                // device not seen before is refused even with the right password.
                for (int i = 0; i < 5; i++)
                    Assert.Equal(GameError.WrongPassword, await LogIn(server, $"{i}", $"thief {i}"));
                Assert.Equal(GameError.TooManyGuesses, await LogIn(server, "secret", "new"));
                // His own device has its guesses for itself, and no more than others.
                for (int i = 0; i < 5; i++)
                    Assert.Equal(
                        (0, GameError.WrongPassword),
                        (await LogIn(server, "secret", "own"), await LogIn(server, "", "own"))
                    );
                // Each of the five rounds was a right login followed by a wrong one. A success
                // does not wipe the wrong guesses, so after the fifth the right password is
                // refused here too. The clock stands still meanwhile, so no guess lapses.
                Assert.Equal(GameError.TooManyGuesses, await LogIn(server, "secret", "own"));
            }
        }
        finally
        {
            // Both servers are disposed at the end of their blocks, so the database is closed
            // before its directory goes.
            Directory.Delete(directory, true);
        }

        async Task BeginAsGuest(TestClient client, string device)
        {
            await client.Connect();
            await client.Send<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", new() { udid = device }, false);
            var account = new VelkBindUserReq { user = "xunyu", pwd = client.Password("secret") };
            Assert.Equal(0, (await client.Send<VelkBindUserReq, VelkBindUserResp>("newBindUser", account, false))!.status);
        }

        // Uses a fresh client for each login, so tries are linked by nothing but the account and
        // the device name sent as udid.
        async Task<int> LogIn(LocalServer server, string password, string device)
        {
            var client = fixture.Client(server);
            await client.Connect();
            var request = new UserLoginRequest
            {
                usr = "xunyu",
                pwd = client.Password(password),
                udid = device,
            };
            await client.Send<UserLoginRequest, UserLoginResponse>("newUserLogin", request, false);
            return client.Code;
        }
    }

    [Fact]
    public async Task A_crowd_that_registers_keeps_nobody_from_his_account()
    {
        // So many password rounds make each registration slow enough for forty of them to form a
        // queue. The test has its own server because other tests need not pay for that.
        await using var server = await LocalServer.Start(
            new()
            {
                Data = SmallGame.Data,
                Clock = fixture.Clock,
                PasswordRounds = 200_000,
            }
        );
        var friend = await fixture.Client(server).Play("friend");
        var login = new UserLoginRequest { usr = "friend", pwd = friend.Password("secret") };
        var crowd = Enumerable.Range(0, 40).Select(_ => fixture.Client(server)).ToList();
        // The handshakes are done beforehand, so that nothing but the registrations compete with
        // the login.
        foreach (var client in crowd)
            await client.Connect();
        var registering = crowd
            .Select((client, i) => new RegisterRequest { account = $"crowd{i}", pwd = client.Password("") })
            .Zip(crowd, (request, client) => client.Send<RegisterRequest, UserLoginResponse>("newRegister", request, false))
            .ToList();
        // Once one registration is done the server is surely at work on the crowd, and the
        // friend's login comes in behind the others.
        await Task.WhenAny(registering);
        Assert.NotNull(await friend.Send<UserLoginRequest, UserLoginResponse>("newUserLogin", login, false));
        // WhenAny guarantees at least one. If the login waited its turn behind the crowd, nearly
        // forty would be done by now; at most 30 means that it was let in ahead of at least ten.
        Assert.InRange(registering.Count(registered => registered.IsCompleted), 1, 30);
        await Task.WhenAll(registering);
        // Those who had to wait are served in the end and not turned away.
        Assert.All(crowd, client => Assert.Equal(0, client.Code));
    }

    [Fact]
    public async Task Guesses_at_once_do_not_pass_the_limit()
    {
        // The many rounds make one try last long enough for the twenty to overlap.
        var passwords = new Passwords(fixture.Clock, 200_000);
        var account = new Account();
        passwords.Set(account, "right");
        // Each right guess holds a place only while it is tried, so of twenty that start together five get a turn.
        using var together = new Barrier(20);
        // The barrier lets nobody on before all twenty have arrived. LongRunning asks for a thread
        // of its own for each, since twenty blocked workers could starve the thread pool. A
        // refused turn throws GameError and counts as no fit.
        bool Guess()
        {
            together.SignalAndWait();
            try
            {
                return passwords.Fits(account, "right", "", orToken: false);
            }
            catch (GameError)
            {
                return false;
            }
        }
        var guesses = Enumerable.Range(0, 20).Select(_ => Task.Factory.StartNew(Guess, TaskCreationOptions.LongRunning));
        // WhenAll starts all the tasks before it waits, as the barrier needs. Five places
        // guarantee five fits; a place that is freed early may let in a late thread, so more are
        // allowed. At least one of the twenty must be turned away.
        Assert.InRange((await Task.WhenAll(guesses)).Count(fits => fits), 5, 19);
    }

    [Fact]
    public async Task A_new_password_ends_the_other_sessions()
    {
        var owner = await fixture.Client().Play("sunquan");
        // The thief plays the same account in zone 2, so the two do not displace each other before
        // the password changes.
        var thief = await fixture.Client().Play("sunquan", "2");
        var change = new VelkChangePasswordReq { oldPassword = owner.Password("secret"), changePassword = owner.Password("new") };
        Assert.True((await owner.Send<VelkChangePasswordReq, VelkChangePasswordResp>("repassword", change))!.success);
        await thief.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new());
        await owner.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new());
        // The change ends the thief's session although it is in another zone, and spares the one
        // that made the change.
        Assert.Equal((GameError.SessionLost, 0), (thief.Code, owner.Code));
    }

    [Fact]
    public async Task A_player_is_in_one_game_at_a_time()
    {
        // The first and the last play in the same zone, the second in zone 2. The last puts out
        // the first, which is told UsedElsewhere, and leaves the other zone alone.
        var earlier = await fixture.Client().Play("sunce");
        var elsewhere = await fixture.Client().Play("sunce", "2");
        var latest = await fixture.Client().Play("sunce");
        TestClient[] games = [earlier, elsewhere, latest];
        foreach (var game in games)
            await game.Send<VelkMainPBReq, VelkMainPBRespExt>("syncMainInfo", new());
        Assert.Equal([GameError.UsedElsewhere, 0, 0], games.Select(game => game.Code));
    }

    [Fact]
    public void A_flood_of_handshakes_is_forgotten_and_puts_no_player_out()
    {
        var sessions = new Sessions(fixture.Clock);
        var player = sessions.Open([]);
        // An account number marks this session as logged in. The one opened next has none.
        player.Account = 1;
        var first = sessions.Open([]);
        // The second makes both sessions older than the flood, so that age alone would choose them
        // first to be dropped.
        fixture.Clock.Now += TimeSpan.FromSeconds(1);
        for (int i = 0; i < Sessions.Most; i++)
            sessions.Open([]);
        // With two sessions before the flood, Most further ones exceed the limit. The older one
        // without an account has to go, and the still older player stays.
        Assert.Same(player, sessions.Find(player.Id));
        Assert.Throws<GameError>(() => sessions.Find(first.Id));
    }

    [Fact]
    public async Task A_flood_of_guests_puts_out_nobody_who_has_played_or_is_logging_in()
    {
        // Has its own server, because filling its sessions would disturb the other tests.
        await using var server = await LocalServer.Start(fixture.Options());
        var player = await fixture.Client(server).Play("guojia");
        var sessions = server.Realm.Sessions;
        // A level above the first tells a player who has played from a guest who has just come.
        server.Realm.Act(sessions.Find(player.Session), c => c.Player.Level = 2);
        async Task<int> Ask()
        {
            await player.Send<ServerAccept, VelkSysNoticeEx>("syncSysInfo", new());
            return player.Code;
        }
        Assert.Equal(0, await Ask());
        fixture.Clock.Now += TimeSpan.FromSeconds(1);
        // Sessions with account numbers from 1,000,000 up stand for guests who have logged in and
        // done nothing more.
        for (int i = 0; i < Sessions.Most; i++)
            sessions.Open([]).Account = 1_000_000 + i;
        // This session has no account yet, like one in the middle of a login. The next Open must
        // make room and may not take it, though it is not logged in.
        var loggingIn = sessions.Open([]);
        sessions.Open([]);
        Assert.Same(loggingIn, sessions.Find(loggingIn.Id));
        Assert.Equal(0, await Ask());
    }

    /// <summary>
    /// The rows go from length, blanks, commas and control characters to invisible or private
    /// characters and a skin tone without its emoji. Then come names that pose as the staff,
    /// "system", "GM" and "Admin", also when written in full-width, styled, small or Cyrillic
    /// letters. The last row mixes a Cyrillic letter into a Latin word.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("thirteenchars")]
    [InlineData("刘备刘备刘备刘")]
    [InlineData("a b")]
    [InlineData("a,b")]
    [InlineData("ab\r")]
    [InlineData("Guan\u200Byu")]
    [InlineData("Guan\u202Eyu")]
    [InlineData("Guan\U0001F3FDyu")]
    [InlineData("\u3164")]
    [InlineData("\uE000")]
    [InlineData("系统")]
    [InlineData("系統")]
    [InlineData("ｇm")]
    [InlineData("GM1")]
    [InlineData("𝐆𝐌")]
    [InlineData("🅖🅼")]
    [InlineData("ɢᴍ")]
    [InlineData("ᴳᴹ")]
    [InlineData("Gⅿ")]
    [InlineData("Admın")]
    [InlineData("ЅУЅТЕМ")]
    [InlineData("G\u041C")]
    [InlineData("C\u0430rl")]
    public async Task Names_that_no_player_may_have(string name)
    {
        var client = fixture.Client();
        await client.Connect();
        // The name is part of the device id, so each case begins as a new guest without a
        // nickname.
        await client.Send<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", new() { udid = "names" + name }, false);
        await client.Send<VelkLoginZoneRequest, VelkLoginZoneResponse>("doChooseZone", new() { zone = "1" }, false);
        Assert.Null(
            await client.Send<VelkSetNicknameRequest, VelkSetNicknameResponse>(
                "confirmNickName",
                new() { nickname = name },
                false
            )
        );
        // Choosing the zone again still asks for a nickname, which shows that the refused one was
        // not stored.
        Assert.True(
            (
                await client.Send<VelkLoginZoneRequest, VelkLoginZoneResponse>("doChooseZone", new() { zone = "1" }, false)
            )!.needNickName
        );
    }

    /// <summary>
    /// Case, full-width letters and mathematical letters do not make a name different from
    /// "zhanghe". The last three are free and allowed: whole emoji, a purely Cyrillic name, and one
    /// that begins with "Gm" but goes on as another word, mixed with Chinese.
    /// </summary>
    [Theory]
    [InlineData("Zhanghe", true)]
    [InlineData("ＺhangHe", true)]
    [InlineData("Zhangh𝐞", true)]
    [InlineData("❤️👍🏽", false)]
    [InlineData("Иван", false)]
    [InlineData("Gmork汉1", false)]
    public async Task A_name_is_taken_by_one_that_looks_like_it(string name, bool isTaken)
    {
        await fixture.Client().Play("zhanghe", "2");
        var client = fixture.Client();
        await client.Connect();
        await client.Send<VelkAnonLoginReq, VelkAnonLoginResp>("newAnonLogin", new() { udid = "look" + name }, false);
        await client.Send<VelkLoginZoneRequest, VelkLoginZoneResponse>("doChooseZone", new() { zone = "2" }, false);
        var reply = await client.Send<VelkSetNicknameRequest, VelkSetNicknameResponse>(
            "confirmNickName",
            new() { nickname = name },
            false
        );
        // A taken name gives a reply with nicknameUsed set, unlike a forbidden one, which gives no
        // reply.
        Assert.Equal(isTaken, reply!.nicknameUsed);
    }

    [Fact]
    public async Task Guides_keep_what_was_finished_and_pay_once()
    {
        var client = await fixture.Client().Play("guided");
        // Builds a report on guide 1 with its two steps, of which those listed are finished.
        // Report() is the empty report.
        VelkGuideListPB Report(params int[] steps) =>
            new()
            {
                guides =
                [
                    new()
                    {
                        index = 1,
                        steps =
                        [
                            .. Enumerable.Range(1, 2).Select(s => new GuideItemPB { step = s, finished = steps.Contains(s) }),
                        ],
                    },
                ],
            };
        int gold = (await client.Send<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", Report(1), false))!
            .playerInfo!
            .gold;
        // Finishing the second step completes the guide and pays 5 gold.
        Assert.Equal(
            gold + 5,
            (await client.Send<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", Report(1, 2), false))!
                .playerInfo!
                .gold
        );
        // A report that has lost step 2 must not undo it. Otherwise the full report after it would
        // complete the guide again and pay another 5.
        await client.Send<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", Report(1), false);
        Assert.Equal(
            gold + 5,
            (await client.Send<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", Report(1, 2), false))!
                .playerInfo!
                .gold
        );

        // A login starts with an empty report. Guide 2 is never reported: the client takes it for finished once it is named.
        var progress = (await client.Send<VelkGuideListPB, VelkGuideListPB>("CheckGuide", Report(), false))!;
        // Single shows that guide 2 is not in the answer yet, and both steps of guide 1 survive
        // the empty report.
        Assert.Equal([true, true], progress.guides.Single().steps.Select(s => s.finished));
        var finished = new VelkGuideListPB { guides = [new() { index = 2, finished = true }] };
        progress = (await client.Send<VelkGuideListPB, VelkGuideListPB>("CheckGuide", finished, false))!;
        // Guide 2 is listed once it was reported finished, with an unlock level that is not
        // reached.
        Assert.Equal([(1, 1), (2, Rules.Never)], progress.guides.Select(g => (g.index, g.unlockLevel)));
    }
}
