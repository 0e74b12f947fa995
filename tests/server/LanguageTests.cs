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
        guest.Language = "xx";
        Assert.Equal(english, await Read());
    }
}
