/*
 * Gives the legion tests their players and their requests. Ready and Newcomer set a player up
 * directly on the server, and the wrappers below them build a message and pass it to Send. Send
 * returns the reply or throws Refused, so a status is an answer of the server and an exception is
 * a refusal. Holds and Letters send no request but read the server's own state through Ask.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.LegionLife;

/// <summary>A realm whose players are ready for the legions, and the requests that most tests of them need.</summary>
public abstract class LegionRealm : RealRealm
{
    /// <summary>Legions of rivals, as table srv_legion has them.</summary>
    protected const int Open = 1001,
        AlsoOpen = 1002,
        ByApproval = 1005,
        FromThirty = 1006,
        Closed = 1007,
        Full = 1008;
    /// <summary>
    /// Acceptable defaults for Create, so a test names only the field it wants to differ.
    /// </summary>
    protected const string Flag = "ui_skill_sunjian0",
        Motto = "Stand with us!";

    /// <summary>
    /// Writes level, stages and money straight into the player's state in place of playing for
    /// them. It returns the same client, so the call can be nested in another request.
    /// </summary>
    protected TestClient Ready(TestClient client)
    {
        Do(
            c =>
            {
                c.Player.Level = 20;
                // Sets the first 24 normal stages to three stars, overwriting whatever the player
                // had there.
                foreach (var stage in c.Rules.Stages.Normal.Take(24))
                    c.Player.Campaign.Stages[stage.Key] = new() { Stars = 3 };
                c.Give([new(Purse.Gold, 5000), new(Purse.Silver, 500_000)]);
            },
            client
        );
        return client;
    }

    protected async Task<TestClient> Newcomer(string name) => Ready(await Join(name));

    /// <summary>
    /// Works by reflection because TestClient.Send is generic in the request's type, which is known
    /// here only at run time. Invoke fills in no default values, so all four arguments are given,
    /// and GetMethod needs Send to have a single public overload. A null reply becomes Refused with
    /// the code the client holds at that moment.
    /// </summary>
    protected static async Task<T> Send<T>(TestClient client, string name, object request) =>
        await (Task<T?>)
            typeof(TestClient)
                .GetMethod(nameof(TestClient.Send))!
                .MakeGenericMethod(request.GetType(), typeof(T))
                .Invoke(client, [name, request, true, false])!
        ?? throw new Refused(client.Code);

    /// <summary>The code with which a request was refused.</summary>
    protected sealed class Refused(int code) : Exception($"Refused with {code}.")
    {
        public int Code => code;
    }

    protected static Task<VelkInitLegionResp> Enter(TestClient client) =>
        Send<VelkInitLegionResp>(client, "InitLegion", new ServerAccept());

    /// <summary>
    /// Meant for a client who is in a legion: the null mark checks nothing, so a missing legionInfo
    /// would come to light only in the caller.
    /// </summary>
    protected static async Task<VelkInitLegionInfo> Hall(TestClient client) => (await Enter(client)).legionInfo!;

    protected static async Task<int> Apply(TestClient client, int legion) =>
        (await Send<VelkLegionAddResp>(client, "addLegion", new LegionAddReq { legionId = legion })).status;

    protected static Task<VelkCreateLegionResp> Create(
        TestClient client,
        string name = "Oath",
        string flag = Flag,
        string motto = Motto
    ) =>
        Send<VelkCreateLegionResp>(
            client,
            "CreateLegion",
            new VelkCreateLegionReq
            {
                name = name,
                flag = flag,
                decalaration = motto,
            }
        );

    /// <summary>
    /// The sender acts under his own id as cheifId, while playerId is the applicant. Passing false
    /// for accept turns him down.
    /// </summary>
    protected static async Task<int> Accept(TestClient leader, int legion, string applicant, bool accept = true) =>
        (
            await Send<VelkApprovalApplyResp>(
                leader,
                "ApprovalApply",
                new VelkApprovalApplyReq
                {
                    cheifId = leader.PlayerId,
                    armyId = legion,
                    playerId = applicant,
                    accept = accept,
                }
            )
        ).status;

    /// <summary>
    /// Here playerId is the one who gives the order and memberId the one whose duty changes, unlike
    /// in Accept, where playerId is the one decided upon.
    /// </summary>
    protected static async Task<int> Appoint(TestClient chief, int legion, string member, string duty) =>
        (
            await Send<VelkAppointResp>(
                chief,
                "Appoint",
                new VelkAppointReq
                {
                    playerId = chief.PlayerId,
                    armyId = legion,
                    memberId = member,
                    duty = duty,
                }
            )
        ).status;

    protected static async Task<int> Dismiss(TestClient leader, int legion, string member) =>
        (
            await Send<VelkDimissResp>(
                leader,
                "Dimiss",
                new VelkDimissReq
                {
                    playerId = leader.PlayerId,
                    armyId = legion,
                    memberId = member,
                }
            )
        ).status;

    protected static async Task<int> Quit(TestClient client, int legion) =>
        (await Send<VelkQuitResp>(client, "quitLegion", new VelkQuitReq { playerId = client.PlayerId, armyId = legion })).status;

    protected static Task<VelkDonateResp> Donate(TestClient client, int legion, int kind = 0) =>
        Send<VelkDonateResp>(
            client,
            "donate",
            new VelkDonateReq
            {
                playerId = client.PlayerId,
                armyId = legion,
                donateType = kind,
            }
        );

    /// <summary>
    /// The owner is the member who laid the envelope, not the one who picks from it. Both he and
    /// the envelope's id are sent.
    /// </summary>
    protected static Task<VelkLegionPacketResp> Pick(TestClient client, int legion, string owner, int envelope) =>
        Send<VelkLegionPacketResp>(
            client,
            "pickPacket",
            new VelkLegionPacketReq
            {
                playerId = client.PlayerId,
                armyId = legion,
                memberId = owner,
                packetId = envelope,
            }
        );

    /// <summary>
    /// The kind of research travels in a nested req, and the number of times beside it as
    /// techcount.
    /// </summary>
    protected static Task<VelkListLegionResearchResp> Research(TestClient client, string tech, int way, int count) =>
        Send<VelkListLegionResearchResp>(
            client,
            "LegionResearchten",
            new VelkLegionResearchtenReq
            {
                req = new() { techType = tech, researchType = way },
                techcount = count,
            }
        );

    /// <summary>
    /// Always names the legion Open, so the client has to be a member there. The generals sent are
    /// those of the boss's own formation, which must not be null.
    /// </summary>
    protected static Task<LevelInfo> Attack(TestClient client, VelkLegionBossItem boss) =>
        Send<LevelInfo>(
            client,
            "StartLegionBoss",
            new VelkStartLegionBossReq
            {
                legionId = Open,
                bossId = boss.bossId,
                level = boss.level,
                wuJiangs = boss.formation!.wuJiangs,
            }
        );

    /// <summary>
    /// The message carries hurt as an int, so the value has to fit one. Like Attack, it is bound to
    /// the legion Open.
    /// </summary>
    protected static Task<VelkLegionBossBattleEndResp> Report(TestClient client, VelkLegionBossItem boss, long hurt) =>
        Send<VelkLegionBossBattleEndResp>(
            client,
            "LegionBossBattleEnd",
            new VelkLegionBossBattleEndReq
            {
                legionId = Open,
                bossId = boss.bossId,
                hurt = (int)hurt,
            }
        );

    /// <summary>
    /// Counts on the server, so it shows what the player really has whatever the last reply said.
    /// </summary>
    protected long Holds(string goods, TestClient? client = null) => Ask(c => c.Count(goods), client);

    protected List<VelkPlayerMailDetail> Letters(TestClient? client = null) =>
        Ask(c => c.Shared<Mailbox>($"mail/{c.Player.Id}").Mails.ConvertAll(kept => kept.Mail), client);
}
