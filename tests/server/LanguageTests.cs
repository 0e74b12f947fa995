/*
 * Checks that texts from the server come in the reader's language, and that a realm holds on to
 * the language it was begun in. The first test reads the same letters and friend list three times
 * as one guest while his client's language changes. The second starts a server three times on one
 * database file, so what a later start knows must come from the save. Both tell Chinese from
 * English by the character code 0x3000.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.Server;

public sealed class LanguageTests : RealRealm
{
    [Fact]
    public async Task Each_player_of_a_server_reads_his_own_language()
    {
        var guest = await Join("guest");
        foreach (var client in (TestClient[])[Client, guest])
            Do(c => c.Player.Level = 20, client);
        Do(c => c.Other(guest.PlayerId)!.Post(c.Letter("legionBoss", c.Rules.Data["legionboss"].Rows.First()["title"], 1, 5)));
        Do(c => c.Other(guest.PlayerId)!.Post(c.Letter("legionDismissed", "Oath") with { Signature = "Liu" }));
        await guest.Send<VelkMultApply, VelkMultApplyResp>("MultApply", new() { targetIds = [Rivals.Id(1)] });
        // Gives three strings for a personal mail, newest mail first, and the friend's login time
        // last. Index 2 is therefore the sender of the later letter, the signature Liu, which must
        // read the same in both languages.
        async Task<string[]> Read()
        {
            var mails = (await State(guest)).mails!.mails.Where(mail => mail.isPersonal).ToList();
            var friends = (await guest.Send<ServerAccept, VelkInitFriendResp>("CheckFriends", new()))!.friends;
            return [.. mails.SelectMany(mail => (string[])[mail.title, mail.content, mail.sender]), friends[0].loginTime];
        }

        string[] english = await Read();
        guest.Language = "zh-hans";
        string[] chinese = await Read();
        Assert.All(english, text => Assert.DoesNotContain(text, letter => letter > 0x3000));
        // The signature is a player's name.
        Assert.All(chinese.Where(text => text != "Liu"), text => Assert.Contains(text, letter => letter > 0x3000));
        Assert.Equal(english[2], chinese[2]);
        // A language without texts of its own must give the same words as before one was set.
        guest.Language = "xx";
        Assert.Equal(english, await Read());
    }

    [Theory]
    [InlineData("en", "zh-hans")]
    [InlineData("zh-hans", "en")]
    public async Task A_realm_keeps_the_language_of_the_system_on_which_it_began(string first, string later)
    {
        string folder = Directory.CreateTempSubdirectory("banners").FullName;
        try
        {
            // At the first start nobody comes. The last one has a save of the time when a realm did not note its language.
            foreach (var (start, system) in ((string[])[first, later, later]).Index())
            {
                await using var server = await LocalServer.Start(
                    new()
                    {
                        Content = GameData.Installed,
                        Database = Path.Combine(folder, "server.db"),
                        KeeperLanguage = system,
                        PasswordRounds = 1,
                    }
                );
                // The rivals are no players of whom its keeper is told.
                Assert.Equal(start < 2 ? 0 : 1, server.PlayerCount);
                // No player joins at the first start, so the language has to be noted by the start
                // itself and not by a login.
                if (start == 0)
                    continue;
                using var client = await new TestClient(server.Url, server.Realm.Rules.Data.Deployment).Play("keeper");
                string[] words = server.Realm.Act(
                    server.Realm.Sessions.Find(client.Session),
                    c =>
                        (string[])
                            [
                                c.Other(Rivals.Id(1))!.Player.NickName,
                                c.CommonText(c.Rules.Data["srv_chatter"].Rows.First()["text"]),
                            ]
                );
                // An English realm needs each text wholly below 0x3000; for a Chinese one a single
                // character at or above it is enough.
                Assert.All(words, text => Assert.Equal(first == "en", text.All(letter => letter < 0x3000)));
                server.Realm.Act(
                    server.Realm.Sessions.Find(client.Session),
                    c =>
                    {
                        // After the second start this leaves a save without its language. The
                        // third start still runs under the other system language and must answer
                        // in the first.
                        c.Database.Do("DELETE FROM shared WHERE key = 'language'");
                        return true;
                    }
                );
            }
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }
}
