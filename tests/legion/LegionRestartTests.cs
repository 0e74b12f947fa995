/*
 * Restarts the server in the middle of legion life and checks what outlives it. The first test
 * compares all that a member sees before and after, then repeats his requests to show that nothing
 * is paid twice. The second restarts in another language and tells translated text from what a
 * player wrote.
 */
using Banners.Messages;
using Banners.Server;

namespace Banners.Tests.LegionLife;

public sealed class LegionRestartTests : LegionRealm
{
    protected override bool Restarts => true;

    private Task<VelkLegionLogResp> Log() =>
        Send<VelkLegionLogResp>(Client, "CheckLegionLog", new VelkLegionLogReq { playerId = Client.PlayerId, armyId = Open });

    private Task<VelkLegionBoss> Foes() => Send<VelkLegionBoss>(Client, "InitLegionBoss", new ServerAccept());

    /// <summary>
    /// Replies are encoded to hex so that they compare by content and a difference shows as text.
    /// </summary>
    private async Task<string[]> AllThatHeSees() =>
        [
            Convert.ToHexString(Wire.Encode(await Hall(Client))),
            Convert.ToHexString(Wire.Encode(await Send<VelkLegionTechResp>(Client, "InitLegionTech", new ServerAccept()))),
            Convert.ToHexString(Wire.Encode(await Foes())),
            Convert.ToHexString(Wire.Encode(await Log())),
        ];

    [Fact]
    public async Task After_a_restart_the_legion_is_as_it_was_and_nothing_can_be_taken_again()
    {
        await Apply(Ready(Client), Open);
        await Apply(await Newcomer("second"), ByApproval);
        var giver = (await Hall(Client)).members.First(member => member.packets.Count > 0);
        await Pick(Client, Open, giver.playerId, giver.packets[0].id);
        await Donate(Client, Open);
        await Research(Client, "frontlife", VelkLegionResearchType.Gold, 2);
        await Send<VelkLegionBattleResp>(Client, "LegionBattle", new VelkLegionBattleReq { oppId = giver.playerId });
        var foe = (await Foes()).bosses[0];
        await Attack(Client, foe);
        await Report(Client, foe, 5000);
        string[] before = await AllThatHeSees();

        await Restart();

        // Compared before anything is tried again, since a new try could itself change what he
        // sees.
        Assert.Equal(before, await AllThatHeSees());
        Assert.Equal(VelkDonateStatus.status_Donated, (await Donate(Client, Open)).status);
        Assert.Equal(
            VelkLegionPacketStatus.Status_GotBefore,
            (await Pick(Client, Open, giver.playerId, giver.packets[0].id)).status
        );
        Assert.Equal(0, (await Report(Client, foe, 5000)).silver);
        Clock.Now += TimeSpan.FromMinutes(1);
        // Join is used here and not Newcomer, so nothing is set up anew and only the saved state
        // can put him in his legion.
        Assert.Equal(ByApproval, (await Hall(await Join("second"))).legionInfo!.id);
    }

    [Fact]
    public async Task In_another_language_only_what_a_player_has_written_stays_as_it_was()
    {
        await Apply(Ready(Client), Open);
        Do(c => Legions.Peek(c)!.Motto = Motto);

        await Restart("zh-hans");
        await State();

        var legion = (await Hall(Client)).legionInfo!;
        Assert.Equal(("桃园义盟", Motto), (legion.name, legion.declaration));
        // Nobody has written over this motto, so it follows the language, unlike the one set
        // above.
        Assert.StartsWith("义之所至", Ask(c => Legions.Find(c, AlsoOpen)!.Motto));
        Assert.Contains((await Log()).logs, line => line.content.EndsWith("擂鼓邀战蛮王孟获·一阶"));
    }
}
