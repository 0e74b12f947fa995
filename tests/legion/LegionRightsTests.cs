/*
 * Checks who may do what in a legion, and that refused requests leave no trace. The first test
 * works from a table: each Right pairs a request with the answers expected in four columns, and a
 * player put into one role sends the rows in order through Answer. The rows act on one living
 * legion, so their order is part of the test. The second test sends malformed or unpayable
 * requests and expects a Refused with a certain code. Both compare the encoded state from before
 * and after.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.LegionLife;

public sealed class LegionRightsTests : LegionRealm
{
    /// <summary>
    /// Boss is woken while the legion is set up, so that the rows about fighting find him.
    /// OtherBoss is left asleep for the ActiveLegionBoss row.
    /// </summary>
    private const string Boss = "wujiang_bossmenghuo",
        OtherBoss = "wujiang_bosscaocao";
    /// <summary>
    /// Yes is a status in a reply, while Locked is the code of a refusal without one. Both can
    /// stand in the same list of answers because Answer brings them down to a single int.
    /// </summary>
    private const int Yes = 0,
        Locked = GameError.Locked;

    /// <summary>What a player sends, and the status or code that he gets without a legion, as soldier, deputy and chief.</summary>
    private sealed record Right(string Request, Func<string, int, object> Body, Type Reply, params int[] Answers);

    /// <summary>
    /// Keeps the reply's type for the reflection in Answer. The answers have to be four, in the
    /// order no legion, soldier, deputy, chief, for the test picks one by its column.
    /// </summary>
    private static Right Of<TReply>(string request, Func<string, int, object> body, params int[] answers) =>
        new(request, body, typeof(TReply), answers);

    /// <summary>
    /// The rows run from top to bottom against the same legion. Those that need the members come
    /// first; the deputy is demoted, then appointed again, then dismissed, and quitLegion comes
    /// last because it may take the player himself out. The body gets the claimed player id and the
    /// legion id; rows that write an underscore for the first send messages without a player id.
    /// The same request may appear more than once with another target, as Dimiss does for the
    /// chief, for nobody, for the deputy and for the soldier.
    /// </summary>
    private static List<Right> Rights(string soldier, string deputy, string chief, string applicant) =>
        [
            Of<VelkLegionLogResp>(
                "CheckLegionLog",
                (me, id) => new VelkLegionLogReq { playerId = me, armyId = id },
                1,
                Yes,
                Yes,
                Yes
            ),
            Of<VelkDonateResp>("donate", (me, id) => new VelkDonateReq { playerId = me, armyId = id }, 2, Yes, Yes, Yes),
            Of<VelkLegionPacketResp>(
                "pickPacket",
                (me, id) =>
                    new VelkLegionPacketReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = soldier,
                        packetId = 77,
                    },
                2,
                Yes,
                Yes,
                Yes
            ),
            Of<VelkLegionApplyResp>(
                "CheckLegionApply",
                (me, id) => new VelkLegionApplyReq { playerId = me, armyId = id },
                7,
                1,
                Yes,
                Yes
            ),
            Of<VelkApprovalApplyResp>(
                "ApprovalApply",
                (me, id) =>
                    new VelkApprovalApplyReq
                    {
                        cheifId = me,
                        armyId = id,
                        playerId = applicant,
                        accept = true,
                    },
                7,
                1,
                Yes,
                Yes
            ),
            Of<LegionSetResp>(
                "legionSet",
                (me, id) =>
                    new LegionSetReq
                    {
                        playerId = me,
                        armyId = id,
                        flag = Flag,
                        needLevel = 5,
                        declaration = Motto,
                    },
                1,
                2,
                Yes,
                Yes
            ),
            Of<VelkChangeDecResp>(
                "ChangeDec",
                (me, id) =>
                    new VelkChangeDecReq
                    {
                        playerId = me,
                        armyId = id,
                        decalaration = "Another motto",
                    },
                1,
                2,
                Yes,
                Yes
            ),
            Of<VelkSendMailResp>(
                "SendLegionMail",
                (_, id) => new VelkSendMailReq { armyId = id, content = Motto },
                2,
                1,
                Yes,
                Yes
            ),
            Of<VelkActiveLegionBossResp>(
                "ActiveLegionBoss",
                (_, id) => new VelkActiveLegionBossReq { legionId = id, bossId = OtherBoss },
                3,
                5,
                Yes,
                Yes
            ),
            Of<VelkLegionBossItem>(
                "ReloadLegionBossItem",
                (_, id) => new VelkReloadLegionBossItemReq { legionId = id, bossId = Boss },
                Locked,
                Yes,
                Yes,
                Yes
            ),
            Of<LevelInfo>(
                "StartLegionBoss",
                (_, id) =>
                    new VelkStartLegionBossReq
                    {
                        legionId = id,
                        bossId = Boss,
                        level = 1,
                        wuJiangs = [ZhaoYun],
                    },
                Locked,
                Yes,
                Yes,
                Yes
            ),
            Of<VelkLegionBossBattleEndResp>(
                "LegionBossBattleEnd",
                (_, id) =>
                    new VelkLegionBossBattleEndReq
                    {
                        legionId = id,
                        bossId = Boss,
                        hurt = 10,
                    },
                3,
                Yes,
                Yes,
                Yes
            ),
            Of<VelkDimissResp>(
                "Dimiss",
                (me, id) =>
                    new VelkDimissReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = chief,
                    },
                3,
                1,
                4,
                4
            ),
            Of<VelkDimissResp>(
                "Dimiss",
                (me, id) =>
                    new VelkDimissReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = "nobody",
                    },
                3,
                1,
                2,
                2
            ),
            Of<VelkDemoteResp>(
                "Demote",
                (me, id) =>
                    new VelkDemoteReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = soldier,
                    },
                1,
                2,
                2,
                3
            ),
            Of<VelkDemoteResp>(
                "Demote",
                (me, id) =>
                    new VelkDemoteReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = deputy,
                    },
                1,
                2,
                2,
                Yes
            ),
            Of<VelkAppointResp>(
                "Appoint",
                (me, id) =>
                    new VelkAppointReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = "nobody",
                        duty = "Chief",
                    },
                3,
                1,
                1,
                2
            ),
            Of<VelkAppointResp>(
                "Appoint",
                (me, id) =>
                    new VelkAppointReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = deputy,
                        duty = "SubChief",
                    },
                3,
                1,
                1,
                Yes
            ),
            Of<VelkDimissResp>(
                "Dimiss",
                (me, id) =>
                    new VelkDimissReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = deputy,
                    },
                3,
                1,
                4,
                Yes
            ),
            Of<VelkDimissResp>(
                "Dimiss",
                (me, id) =>
                    new VelkDimissReq
                    {
                        playerId = me,
                        armyId = id,
                        memberId = soldier,
                    },
                3,
                1,
                Yes,
                Yes
            ),
            Of<VelkQuitResp>("quitLegion", (me, id) => new VelkQuitReq { playerId = me, armyId = id }, 1, Yes, Yes, 3),
        ];

    /// <summary>These name no legion: they go to the sender's own, whichever that is.</summary>
    private static List<Right> RightsAtHome(string comrade) =>
        [
            Of<VelkLegionBattleResp>("LegionBattle", (_, _) => new VelkLegionBattleReq { oppId = comrade }, 2, Yes, Yes, Yes),
            Of<VelkLegionResearchResp>(
                "LegionResearch",
                (_, _) => new VelkLegionResearchReq { techType = "frontlife", researchType = 1 },
                2,
                Yes,
                Yes,
                Yes
            ),
            Of<VelkLegionTechResp>("InitLegionTech", (_, _) => new ServerAccept(), Locked, Yes, Yes, Yes),
            Of<VelkLegionBoss>("InitLegionBoss", (_, _) => new ServerAccept(), Locked, Yes, Yes, Yes),
            Of<VelkLegionAddResp>("addLegion", (_, _) => new LegionAddReq { legionId = ByApproval }, 1, 5, 5, 5),
            Of<VelkCreateLegionResp>(
                "CreateLegion",
                (_, _) =>
                    new VelkCreateLegionReq
                    {
                        name = "oath",
                        flag = Flag,
                        decalaration = Motto,
                    },
                2,
                1,
                1,
                1
            ),
        ];

    /// <summary>
    /// Brings very different replies down to one number. No reply gives the client's code, the
    /// log's success flag gives 0 or 1, and a research that levels up counts as Yes like a plain
    /// success. Otherwise the status field is read, and a reply without an int in such a field
    /// counts as Yes, because the server did answer.
    /// </summary>
    private static async Task<int> Answer(TestClient client, Right right, string claimedId, int legion)
    {
        // Built before the call because its run-time type is the first type argument of Send.
        object body = right.Body(claimedId, legion);
        var sending = (Task)
            typeof(TestClient)
                .GetMethod(nameof(TestClient.Send))!
                .MakeGenericMethod(body.GetType(), right.Reply)
                .Invoke(client, [right.Request, body, true, false])!;
        // Awaited as a plain Task, as the reply's type is not known when this is compiled. Only
        // then is Result read by reflection, so the read does not block, and a failed request
        // throws its own exception here.
        await sending;
        return sending.GetType().GetProperty("Result")!.GetValue(sending) switch
        {
            null => client.Code,
            VelkLegionLogResp log => log.success ? Yes : 1,
            VelkLegionResearchResp { status: VelkLegionResearchStatus.LevelUp } => Yes,
            var reply => right.Reply.GetField("status")?.GetValue(reply) as int? ?? Yes,
        };
    }

    /// <summary>
    /// The column is the index into Answers. The first four roles share column 0: whoever has left,
    /// leads another legion or borrows the chief's id has to be answered just like somebody without
    /// a legion.
    /// </summary>
    [Theory]
    [InlineData("stranger", 0)]
    [InlineData("expelled", 0)]
    [InlineData("chief of another", 0)]
    [InlineData("soldier in the chief's name", 0)]
    [InlineData("soldier", 1)]
    [InlineData("deputy", 2)]
    [InlineData("chief", 3)]
    public async Task Each_role_has_exactly_its_rights(string role, int column)
    {
        var chief = Ready(Client);
        // Takes the default name Oath. The CreateLegion row later asks for "oath", and column 0
        // expects 2 there and not Yes, so the player stays without a legion for the rows that
        // follow.
        int legion = (await Create(chief)).legionId;
        // The new legion has to have at least three applicants: the first becomes the soldier, the
        // second the deputy, and the third stays an applicant for the ApprovalApply row.
        var rivals = (
            await Send<VelkLegionApplyResp>(
                chief,
                "CheckLegionApply",
                new VelkLegionApplyReq { playerId = chief.PlayerId, armyId = legion }
            )
        ).records.ConvertAll(rival => rival.playerId);
        await Accept(chief, legion, rivals[0]);
        await Accept(chief, legion, rivals[1]);
        await Appoint(chief, legion, rivals[1], "SubChief");
        Do(c =>
        {
            var record = Legions.Peek(c)!;
            record.Level = 2;
            // The id 77 and the owner match the pickPacket row, which asks for this very envelope.
            // It is written into the record directly, so the test need not bring a member to lay
            // one.
            record.Envelopes.Add(
                new()
                {
                    Id = 77,
                    Owner = rivals[0],
                    Laid = c.Now,
                    Shares = [5, 5],
                }
            );
        });
        // The chief does this before any row is sent, as the rows that reload, fight and report
        // expect Yes from a member.
        await Send<VelkActiveLegionBossResp>(
            chief,
            "ActiveLegionBoss",
            new VelkActiveLegionBossReq { legionId = legion, bossId = Boss }
        );

        var player = role == "chief" ? chief : await Newcomer("second");
        // Four roles pass through the legion here: soldier, deputy, the expelled and the soldier
        // who will use the chief's name. A stranger stays outside, and the chief of another legion
        // founds his own under a different name.
        if (role == "chief of another")
            await Create(player, "Others");
        else if (role is not ("stranger" or "chief"))
        {
            await Apply(player, legion);
            await Accept(chief, legion, player.PlayerId);
        }
        // The expelled is made deputy first and dismissed afterwards, so the test also shows that
        // no right of his former duty is left to him.
        if (role is "deputy" or "expelled")
            await Appoint(chief, legion, player.PlayerId, "SubChief");
        if (role == "expelled")
            await Dismiss(chief, legion, player.PlayerId);
        // The StartLegionBoss row sends this general, so the player has to own him or the answer
        // would depend on more than his role.
        Do(c => c.Give(ZhaoYun, 1), player);

        // RightsAtHome is put in front for most roles, since its sparring needs the comrade still
        // in the legion and the player not yet gone. It is left out for the chief of another
        // legion and for the impostor: both have a legion of their own, so the answers of column 0
        // would not fit.
        var rights = Rights(rivals[0], rivals[1], chief.PlayerId, rivals[2]);
        bool isImpostor = role == "soldier in the chief's name";
        // These messages carry no player id, so there is no name to borrow. The server would see a
        // true soldier of the legion and give him a soldier's answers, not those of column 0.
        if (isImpostor)
            rights.RemoveAll(right => right.Request.Contains("Boss") || right.Request == "SendLegionMail");
        else if (role != "chief of another")
            rights.InsertRange(0, RightsAtHome(rivals[0]));
        // Encodes the record of the chief's legion, whichever player is being tested.
        byte[] Saved() => Ask(c => Wire.Encode(Legions.Peek(c)!), chief);
        byte[] before = Saved();

        // Mismatches are gathered and reported together, so one wrong answer does not hide those
        // in later rows.
        List<string> wrong = [];
        foreach (var right in rights)
            if (
                await Answer(player, right, isImpostor ? chief.PlayerId : player.PlayerId, legion) is var answer
                && answer != right.Answers[column]
            )
                wrong.Add($"{right.Request}: {answer} in place of {right.Answers[column]}");

        Assert.NoFaults(wrong);
        // Only column 0 has to leave the legion untouched. The other roles have rights, and their
        // allowed requests change it.
        if (column == 0)
            Assert.Equal(before, Saved());
    }

    /// <summary>
    /// Each case breaks one rule and names the code it expects. Some are hard to see: one name
    /// hides a zero-width space within Oath, and another begins with a Cyrillic letter that looks
    /// like O. Others lie outside a length: a name of three letters or of nine characters, a motto
    /// of 7 or of 55.
    /// </summary>
    [Fact]
    public async Task What_no_client_of_ours_sends_is_refused_with_nothing_changed()
    {
        // Has to come before Ready is called for Client below, for it shows that an unprepared
        // player is refused with Locked.
        Assert.Equal(Locked, (await Assert.ThrowsAsync<Refused>(() => Apply(Client, Open))).Code);
        var stranger = await Newcomer("second");
        int legion = (await Create(Ready(Client))).legionId;
        // Joins a legion with the goods that Ready gave him and loses them afterwards, so his
        // donation of kind 2 fails for want of means and not for want of a legion.
        var poor = await Newcomer("third");
        await Apply(poor, Open);
        Do(c => c.Player.Goods.Clear(), poor);
        // The defaults are meant to be acceptable, so each case spoils only what it names, such as
        // a level of 0 or 61. Client sends it as chief of his own legion, so his rights are not
        // what is refused.
        Task Set(int cond = 0, int level = 1, string flag = Flag, string motto = Motto) =>
            Send<LegionSetResp>(
                Client,
                "legionSet",
                new LegionSetReq
                {
                    playerId = Client.PlayerId,
                    armyId = legion,
                    addCond = cond,
                    needLevel = level,
                    flag = flag,
                    declaration = motto,
                }
            );
        Task Spar(string id) => Send<VelkLegionBattleResp>(Client, "LegionBattle", new VelkLegionBattleReq { oppId = id });
        // Taken from the first row of the rules' own table, so the test keeps working when the
        // list changes. The case then hides the word behind "my".
        string forbidden = Ask(c => c.Text(c.Rules.Data["dirtyWords"].Rows.First().Key));
        (int Code, Func<Task> Request)[] cases =
        [
            (906, () => Create(stranger, "abc")),
            (906, () => Create(stranger, "一二三四五六七八九")),
            (906, () => Create(stranger, "two words")),
            (906, () => Create(stranger, "Oa\u200Bth")),
            (906, () => Create(stranger, "\u041Eath")),
            (906, () => Create(stranger, "系统")),
            (906, () => Create(stranger, $"my{forbidden}")),
            (906, () => Create(stranger, "Fine", flag: "x")),
            (906, () => Create(stranger, "Fine", motto: "7 short")),
            (906, () => Create(stranger, "Fine", motto: new('x', 55))),
            (906, () => Set(cond: 3)),
            (906, () => Set(level: 0)),
            (906, () => Set(level: 61)),
            (906, () => Set(cond: 1, flag: "ui_skill_nobody")),
            (906, () => Appoint(Client, legion, Client.PlayerId, "Soldier")),
            (906, () => Donate(Client, legion, -1)),
            (906, () => Research(Client, "frontlife", 3, 1)),
            (906, () => Research(Client, "frontlife", 1, -5)),
            (906, () => Research(Client, "sorcery", 1, 1)),
            (929, () => Spar(stranger.PlayerId)),
            (929, () => Spar(Client.PlayerId)),
            (929, () => Send<VelkLegionBoss>(Client, "InitLegionBoss", new ServerAccept())),
            (928, () => Donate(poor, Open, 2)),
        ];
        // Joins the legion, its chief and the stranger into one string, so a change in any of the
        // three shows. The legion is the one that Client founded.
        string Saved() =>
            Ask(c =>
                Convert.ToHexString([
                    .. Wire.Encode(Legions.Peek(c)!),
                    .. Wire.Encode(c.Player),
                    .. Wire.Encode(c.Other(stranger.PlayerId)!.Player),
                ])
            );
        // Taken after the whole set-up, since joining, founding and clearing the goods change the
        // state themselves.
        string before = Saved();

        // The cases hold functions and not running tasks, so each request starts only when the
        // loop reaches it and the one before has been refused. ThrowsAsync wants exactly Refused;
        // a request that is answered, even with a failing status, does not pass.
        foreach (var (code, request) in cases)
            Assert.Equal(code, (await Assert.ThrowsAsync<Refused>(request)).Code);

        // Compared once after all the cases, so a difference tells that some refused request left
        // a trace but not which one.
        Assert.Equal(before, Saved());
    }
}
