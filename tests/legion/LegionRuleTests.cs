/*
 * Plays legion life on a test realm through client messages and checks the replies, purses,
 * letters and stored state. The base class supplies the clock, the first client and helpers such
 * as Apply, Accept and Hall, while Newcomer brings in a second player. The tests move time
 * themselves through Clock.Now, PassHours or PassDays, and the next replies show what has fallen
 * due. Do and Ask reach past the messages into the stored state, for cases that would take long to
 * play.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.LegionLife;

public sealed class LegionRuleTests : LegionRealm
{
    private const string Merit = "money_jt",
        Token = "item_xiaohao_lingpaiyanjiu";

    private void PassHours(double hours) => PassDays(hours / 24);

    /// <summary>
    /// Joins the names of all chiefs instead of taking the first, so a hand-over that left two
    /// would read "first second" and fail the comparison.
    /// </summary>
    private static async Task<string> Chiefs(TestClient client) =>
        string.Join(
            ' ',
            (await Hall(client)).members.Where(member => member.memberType == "Chief").Select(member => member.nickName)
        );

    [Fact]
    public async Task Two_players_apply_accept_appoint_hand_over_expel_leave_and_dissolve()
    {
        var (first, second) = (Ready(Client), await Newcomer("second"));
        long gold = Holds(Purse.Gold);
        int legion = (await Create(first)).legionId;
        Assert.Equal(gold - 300, Holds(Purse.Gold));

        Assert.Equal(VelkAddLegionStatus.status_WaitApproval, await Apply(second, legion));
        PassHours(1);
        Assert.False((await Enter(second)).isLegion);
        Assert.Equal(VelkApplyStatus.Deny, await Accept(first, legion, second.PlayerId, accept: false));
        // The denial has used up the application, so a late yes answers ApplyCanceled. He must
        // apply anew before Pass is possible, and a repeated yes then answers Joined.
        Assert.Equal(VelkApplyStatus.ApplyCanceled, await Accept(first, legion, second.PlayerId));
        await Apply(second, legion);
        Assert.Equal(VelkApplyStatus.Pass, await Accept(first, legion, second.PlayerId));
        Assert.Equal(VelkApplyStatus.Joined, await Accept(first, legion, second.PlayerId));
        Assert.Equal("Oath", Ask(c => c.Card().armyName, second));
        // A chief cannot quit while another member remains. Further down the call succeeds for the
        // second player, who is by then alone, and that ends the legion.
        Assert.Equal(VelkQuitStatus.status_ChiefCanNotQuit, await Quit(first, legion));

        var mail = new VelkSendMailReq
        {
            armyId = legion,
            content = "We march at dawn.",
            sender = "The Emperor",
            title = "Edict",
        };
        // Sent twice to show that the second is held back; Single would fail on two letters. The
        // sender and title asked for do not arrive: the letter bears "first" and "Legion Letter",
        // not "The Emperor" and "Edict".
        await Send<VelkSendMailResp>(first, "SendLegionMail", mail);
        Assert.Equal(VelkSendMailStatus.status_hasSend, (await Send<VelkSendMailResp>(first, "SendLegionMail", mail)).status);
        Assert.Equal(("first", "Legion Letter"), Letters(second).Select(letter => (letter.sender, letter.title)).Single());

        await Appoint(first, legion, second.PlayerId, "SubChief");
        Assert.Equal("first", await Chiefs(second));
        await Appoint(first, legion, second.PlayerId, "Chief");
        Assert.Equal("second", await Chiefs(first));
        Assert.Equal("Soldier", (await Hall(first)).selfInfo!.memberType);
        Assert.Equal(VelkDimissStatus.status_Success, await Dismiss(second, legion, first.PlayerId));
        Assert.False((await Enter(first)).isLegion);

        // Still open when the second player quits, so the end of the legion has an application to
        // clear from appliedIds as well as a legion to unlist.
        await Apply(first, legion);
        Assert.Equal(VelkQuitStatus.status_Success, await Quit(second, legion));
        var gate = (await Enter(first)).addLegion!;
        Assert.DoesNotContain(gate.legions, listed => listed.id == legion);
        Assert.Empty(gate.legionInfo!.appliedIds);
        Assert.Equal(VelkAddLegionStatus.status_noLegion, await Apply(first, legion));
        Assert.NotEqual(legion, (await Create(first)).legionId);
    }

    [Fact]
    public async Task Who_has_quit_waits_also_for_leaders_who_would_take_him_at_once()
    {
        var (chief, wanderer) = (Ready(Client), await Newcomer("second"));
        int legion = (await Create(chief)).legionId;
        await Apply(wanderer, legion);
        Assert.Equal(VelkApplyStatus.Pass, await Accept(chief, legion, wanderer.PlayerId));
        // At every tenth minute there are news in any case.
        Clock.Now += TimeSpan.FromMinutes(3);
        await Quit(wanderer, legion);

        // He may apply during the wait after quitting, but the chief does not see it, and
        // accepting answers ApplyCanceled.
        Assert.Equal(VelkAddLegionStatus.status_WaitApproval, await Apply(wanderer, legion));
        Assert.False(await IsHeard());
        Assert.Equal(VelkApplyStatus.ApplyCanceled, await Accept(chief, legion, wanderer.PlayerId));
        long wait = (await Enter(wanderer)).remainingTime;
        // remainingTime is in milliseconds, so this stops 5 seconds short, and the 5 seconds added
        // later land exactly on the end of the wait.
        Clock.Now += TimeSpan.FromMilliseconds(wait - 5000);
        Assert.False(await IsHeard());
        // Two polls in a row must give the same number, so asking is not itself news. It must then
        // change when the wait runs out, though nobody has sent anything in between.
        int quiet = await Dealings();
        Assert.Equal(quiet, await Dealings());
        Clock.Now += TimeSpan.FromSeconds(5);
        Assert.NotEqual(quiet, await Dealings());
        Assert.True(await IsHeard());
        Assert.Equal(VelkApplyStatus.Pass, await Accept(chief, legion, wanderer.PlayerId));

        async Task<int> Dealings() => (await Send<VelkLoadTimeResp>(chief, "loadTime", new ServerAccept())).dealings;
        async Task<bool> IsHeard() =>
            (
                await Send<VelkLegionApplyResp>(
                    chief,
                    "CheckLegionApply",
                    new VelkLegionApplyReq { armyId = legion, playerId = chief.PlayerId }
                )
            ).records.Exists(record => record.playerId == wanderer.PlayerId);
    }

    /// <summary>
    /// Applies as the same player to one legion after another, so earlier applications weigh on
    /// later answers. The status numbers keep the order of the arguments.
    /// </summary>
    private async Task<string> Answers(params int[] legions)
    {
        List<int> answers = [];
        foreach (int legion in legions)
            answers.Add(await Apply(Client, legion));
        return string.Join(' ', answers);
    }

    [Fact]
    public async Task Rival_legions_answer_by_their_rules_and_who_has_quit_waits()
    {
        Ready(Client);
        Assert.Equal("4 2 3 7", await Answers(Closed, Full, FromThirty, 5));
        Assert.Equal(1, await Apply(Client, ByApproval));
        Assert.False((await Enter(Client)).isLegion);
        // ByApproval answered 1 without taking him in; 60 seconds later he is a member with no
        // further request, though not yet allowed to battle.
        Clock.Now += TimeSpan.FromSeconds(60);
        Assert.NotEmpty((await State()).legionInfos);
        var hall = await Hall(Client);
        Assert.Equal((ByApproval, false), (hall.legionInfo!.id, hall.selfInfo!.enableBattle));
        // Uses up the day's gift before he moves on, so that the one he offers to AlsoOpen ten
        // minutes later is refused as status_Donated.
        await Donate(Client, ByApproval);

        await Quit(Client, ByApproval);
        Assert.Empty((await State()).legionInfos);
        Assert.Equal(600_000, (await Enter(Client)).remainingTime);
        // Applying to Open twice takes one place. Open, AlsoOpen and 1003 make three, and 1004
        // gets the 6; had the repeat counted, 1003 would have got it already.
        Assert.Equal("1 1 1 1 6", await Answers(Open, Open, AlsoOpen, 1003, 1004));
        // With Open withdrawn, AlsoOpen is the earliest application left, and there he finds
        // himself when the ten minutes are over.
        await Send<VelkAddLegionInfo>(Client, "cancelAddLegion", new LegionAddReq { legionId = Open });
        Clock.Now += TimeSpan.FromMinutes(10);
        hall = await Hall(Client);
        Assert.Equal(AlsoOpen, hall.legionInfo!.id);
        // Wandering from legion to legion gains him nothing.
        Assert.Equal(VelkDonateStatus.status_Donated, (await Donate(Client, AlsoOpen)).status);
        Assert.Empty(hall.members.SelectMany(member => member.packets));

        for (int day = 1; day <= 3; day++)
        {
            // The day passes before the gift, so each round gives on a new day. Days 1 and 2 leave
            // him a Soldier, and day 3 makes him SubChief.
            PassDays(1);
            var self = (await Donate(Client, AlsoOpen)).selfInfo!;
            Assert.Equal((true, day < 3 ? "Soldier" : "SubChief"), (self.enableBattle, self.memberType));
        }
        Do(c => c.Player.Level = c.Unlock("leaderboards").Level);
        var board = await Send<VelkRankResp>(Client, "LoadLadder", new VelkRankReq { rankType = VelkRankType.Army, count = 50 });
        Assert.Equal("WhiteRiders", board.infos[board.myRank - 1].playerBaseInfo.playerName);
        Assert.Equal(
            board.infos.Select(row => row.playerBaseInfo.level).OrderDescending(),
            board.infos.Select(row => row.playerBaseInfo.level)
        );
    }

    [Fact]
    public async Task Only_a_legion_that_can_still_grow_is_promised_experience()
    {
        int legion = (await Create(Ready(Client))).legionId;
        Assert.Equal(20, (await Hall(Client)).legionInfo!.donate1Exp);
        // Sets the top level directly instead of playing up to it. The promise drops from 20 to 0,
        // and a gift still succeeds but adds no experience and logs no "+".
        Do(c => Legions.Peek(c)!.Level = c.Rules.Whole("legionTopLevel"));
        Assert.Equal(0, (await Hall(Client)).legionInfo!.donate1Exp);
        var after = await Donate(Client, legion);
        Assert.Equal((VelkDonateStatus.status_Success, 0), (after.status, after.legionInfo!.currentExp));
        var log = await Send<VelkLegionLogResp>(
            Client,
            "CheckLegionLog",
            new VelkLegionLogReq { playerId = Client.PlayerId, armyId = legion }
        );
        Assert.DoesNotContain(log.logs, line => line.content.Contains('+'));
    }

    [Fact]
    public async Task A_founded_legion_fills_with_rivals_in_four_evenings_and_has_two_deputies_at_most()
    {
        int legion = (await Create(Ready(Client))).legionId;
        List<int> waiting = [];
        // The clock moves on after the body, so round 0 falls on the founding day. The founder and
        // 3 + 5 + 5 + 5 + 5 = 23 applicants would make 24, but the hall ends at 20: some
        // acceptances come to nothing, so their answers are not checked here.
        for (int evening = 0; evening <= 4; evening++, PassDays(1))
        {
            var applicants = await Send<VelkLegionApplyResp>(
                Client,
                "CheckLegionApply",
                new VelkLegionApplyReq { playerId = Client.PlayerId, armyId = legion }
            );
            waiting.Add(applicants.records.Count);
            foreach (var applicant in applicants.records)
                await Accept(Client, legion, applicant.playerId);
        }
        var hall = await Hall(Client);
        Assert.Equal([3, 5, 5, 5, 5], waiting);
        Assert.Equal(20, hall.members.Count);
        Assert.True(hall.legionInfo!.level >= 2);
        var everybody = Ask(c => Legions.All(c).SelectMany(each => each.Members).Select(member => member.Id).ToList());
        Assert.Distinct(everybody);
        List<int> answers = [];
        // The slice takes the members at 1, 2 and 3. Two appointments succeed with 0, and the
        // third meets the limit.
        foreach (var member in hall.members[1..4])
            answers.Add(await Appoint(Client, legion, member.playerId, "SubChief"));
        Assert.Equal([0, 0, VelkAppointStatus.status_MaxCount], answers);
    }

    /// <summary>
    /// Gives each of the two compared runs a realm of its own. The test runner does not manage
    /// these instances, so ThreeDays has to initialize and dispose of the realm itself.
    /// </summary>
    private sealed class Elsewhere : LegionRealm
    {
        public async Task<string> ThreeDays(int looks)
        {
            await InitializeAsync();
            await Apply(Ready(Client), Open);
            for (int i = 0; i < looks; i++)
            {
                // Whole numbers are divided: 4320 minutes make one step of 4320 or 27 steps of
                // 160. The number of looks has to divide 4320 without remainder, or the two runs
                // would end at different times.
                Clock.Now += TimeSpan.FromMinutes(3 * 24 * 60 / looks);
                await Enter(Client);
            }
            // Legion and log become one hex string, so a difference in any encoded value, or in
            // the order of log lines, makes the runs unequal.
            string saved = Ask(c =>
                Convert.ToHexString([.. Wire.Encode(Legions.Peek(c)!), .. Wire.Encode(c.Shared<LegionLog>($"legionlog/{Open}"))])
            );
            await DisposeAsync();
            return saved;
        }
    }

    [Fact]
    public async Task Looking_often_or_seldom_comes_to_the_same() =>
        Assert.Equal(await new Elsewhere().ThreeDays(1), await new Elsewhere().ThreeDays(27));

    [Fact]
    public async Task An_envelope_pays_each_once_and_never_more_than_it_holds()
    {
        var (first, second) = (Ready(Client), await Newcomer("second"));
        await Apply(first, Open);
        await Apply(second, Open);
        var giver = (await Hall(first)).members.First(member => member.packets.Count > 0);
        int id = giver.packets[0].id;
        Do(c =>
        {
            var envelope = Legions.Peek(c)!.Envelopes.Single(envelope => envelope.Id == id);
            Assert.All(envelope.Shares, share => Assert.InRange(share, 5, 15));
            // Nine rivals count as having taken theirs, so one share of ten is left. The next pick
            // completes the count of 10 and the 100 gold.
            envelope.Takers = [.. Enumerable.Range(1, 9).Select(Rivals.Id)];
        });
        long gold = Holds(Purse.Gold) + Holds(Purse.Gold, second);

        var last = await Pick(first, Open, giver.playerId, id);

        Assert.Equal((100, 100, 10), (last.totalGold, last.logs.Sum(log => log.gold), last.pickedCount));
        Assert.DoesNotContain(last.member!.packets, packet => packet.id == id);
        // Having picked before outweighs the envelope being empty: he hears GotBefore, while the
        // second player, who took nothing, hears Status_PacketIsEmpty.
        Assert.Equal(VelkLegionPacketStatus.Status_GotBefore, (await Pick(first, Open, giver.playerId, id)).status);
        Assert.Equal(VelkLegionPacketStatus.Status_PacketIsEmpty, (await Pick(second, Open, giver.playerId, id)).status);
        Assert.Equal(gold + last.gold, Holds(Purse.Gold) + Holds(Purse.Gold, second));

        // Hands the feature a delivery of 60 gold directly, without playing a purchase. A tenth of
        // it, 6 gold, goes into an envelope that the giver himself cannot pick.
        Do(c => new LegionLifeFeature().Delivered(c, new() { giftItems = [new() { giftType = ProductKind.Gold, count = 60 }] }));
        var log = await Send<VelkLegionLogResp>(
            first,
            "CheckLegionLog",
            new VelkLegionLogReq { playerId = first.PlayerId, armyId = Open }
        );
        Assert.EndsWith("gave a red envelope with 6 gold", log.logs[1].content);
        int treat = (await Hall(second)).members.Single(member => member.playerId == first.PlayerId).packets.Single().id;
        Assert.Equal(VelkLegionPacketStatus.Status_PacketIsEmpty, (await Pick(first, Open, first.PlayerId, treat)).status);
        PassHours(48);
        Assert.Equal(VelkLegionPacketStatus.Status_PacketIsEmpty, (await Pick(second, Open, first.PlayerId, treat)).status);
    }

    [Fact]
    public async Task Research_stops_at_count_purse_and_cap_and_strengthens_the_generals()
    {
        await Create(Ready(Client));
        Do(c => c.Give([new(Merit, 50), new(Token, 100), new(ZhangFei, 1)]));
        long Life() => Ask(c => c.Stats(c.Player.General(ZhangFei)!).Total.life);
        long life = Life();
        async Task<int[]> Statuses(string tech, int way, int count) =>
            [.. (await Research(Client, tech, way, count)).results.Select(result => result.status)];

        Assert.Equal(VelkLegionResearchStatus.LegionLevelTooLow, (await Statuses("fronthurt", 2, 1)).Single());
        Do(c => Legions.Peek(c)!.Level = 5);
        // Way 0 pays with merit. The 50 cover two tries at 20 each, and the third, at index 2,
        // finds 10 left and is refused.
        Assert.Equal(VelkLegionResearchStatus.MoneyNotEnough, (await Statuses("backlife", 0, 5))[2]);
        Assert.Equal(10, Holds(Merit));
        Assert.Equal(2, (await Statuses("backlife", 1, int.MaxValue)).Length);
        Assert.Equal(VelkLegionResearchStatus.NoCount, (await Statuses("backlife", 1, 1)).Single());
        Assert.Equal(life, Life());

        // Back at legion level 1 the cap on a tech is within reach: of up to 100 tries the last
        // one made is the LevelUp to 2. Way 2 costs one token for each result, which the next
        // check counts.
        Do(c => Legions.Peek(c)!.Level = 1);
        var row = await Research(Client, "frontlife", 2, 100);
        Assert.Equal((2, VelkLegionResearchStatus.LevelUp), (row.tech!.level, row.results[^1].status));
        Assert.Equal(100 - row.results.Count, row.packageItem!.count);
        Assert.Equal(VelkLegionResearchStatus.CurrentLegionMaxTechLevel, (await Statuses("frontlife", 2, 1)).Single());
        Assert.InRange(Life() - life, life / 100 - 1, life / 100 + 1);
    }

    [Fact]
    public async Task The_poll_tells_what_a_comrade_has_researched_until_one_leaves()
    {
        int legion = (await Create(Ready(Client))).legionId;
        var comrade = await Newcomer("guan");
        await Apply(comrade, legion);
        await Accept(Client, legion, comrade.PlayerId);
        async Task<int> Told() =>
            (await Send<VelkLoadTimeResp>(comrade, "loadTime", new ServerAccept())).legionTechs.Sum(tech => tech.level);

        Assert.Equal(0, await Told());
        Do(c => c.Give([new(Token, 100)]));
        await Research(Client, "frontlife", 2, 100);
        Assert.Equal(2, await Told());
        await Dismiss(Client, legion, comrade.PlayerId);
        Assert.Equal(0, await Told());
    }

    private async Task<VelkLegionBossItem> Foe(TestClient? client = null) =>
        (await Send<VelkLegionBoss>(client ?? Client, "InitLegionBoss", new ServerAccept())).bosses[0];

    [Fact]
    public async Task Rivals_leave_the_last_blow_to_a_player_and_the_foe_falls_only_once()
    {
        var (first, second) = (Ready(Client), await Newcomer("second"));
        await Apply(first, Open);
        await Apply(second, Open);
        var boss = await Foe();
        Assert.Equal(0.9, (double)boss.leaveLife / boss.totalLife, 3);
        PassHours(30);
        boss = await Foe();
        Assert.Equal(0.2, (double)boss.leaveLife / boss.totalLife, 2);

        // A report without an attack before it answers NoSuchBoss. The negative hurt below counts
        // as 0, and the fight he then starts is his second, which is why a third ends in
        // NoAttempts.
        Assert.Equal(VelkAttackStatus.NoSuchBoss, (await Report(first, boss, 1000)).status);
        Assert.Equal(boss.leaveLife, (await Attack(first, boss)).enemyWarrior[0].data.life);
        Assert.Equal(0, (await Report(first, boss, -5)).totalHurt);
        await Attack(first, boss);
        await Attack(second, boss);
        PassHours(0.02);
        // Both fights began while the foe stood, and both reports are large enough to fell it. The
        // first takes the kill and 100 merit; the second finds it NotActive and earns nothing.
        var kill = await Report(first, boss, boss.leaveLife);
        var late = await Report(second, boss, boss.leaveLife);

        Assert.Equal((VelkAttackStatus.Kill, 100L), (kill.status, Holds(Merit)));
        Assert.Equal((VelkAttackStatus.NotActive, "first", 0L), (late.status, late.lastAttackNickName, Holds(Merit, second)));
        Assert.Contains(Letters().Single().attachements, spoil => spoil is { ItemId: Merit, ItemNum: 150 });
        var all = (await Send<VelkLegionBoss>(first, "InitLegionBoss", new ServerAccept())).bosses;
        Assert.Equal(
            (2, false, Realm.DayLength),
            all.Where(each => each.bossId == boss.bossId).Select(each => (each.level, each.isActive, each.leaveTime)).Single()
        );
        Assert.Equal(GameError.NoAttempts, (await Assert.ThrowsAsync<Refused>(() => Attack(first, all[0]))).Code);

        // The next one he only scratches, and his comrades finish it.
        await Attack(second, all[0]);
        await Report(second, all[0], 1);
        PassHours(49);
        await Enter(second);
        Assert.Contains(Letters(second)[^1].attachements, spoil => spoil is { ItemId: Merit, ItemNum: 60 });
    }

    [Fact]
    public async Task A_fight_that_began_before_the_foe_fell_is_paid_however_late_it_ends_and_nobody_is_paid_twice()
    {
        var (first, second) = (Ready(Client), await Newcomer("second"));
        await Apply(first, Open);
        await Apply(second, Open);
        PassHours(30);
        var boss = await Foe();
        int[] Merits(TestClient client) =>
            [.. Letters(client).Select(letter => letter.attachements.Single(spoil => spoil.ItemId == Merit).ItemNum)];

        await Attack(first, boss);
        await Report(first, boss, 1);
        await Attack(second, boss);
        await Report(second, boss, 1);
        // Both set out again while the foe still stands. The second player fells it and gets 150,
        // the first gets 60 for his earlier scratch, and his own fight stays open.
        await Attack(first, boss);
        await Attack(second, boss);
        await Report(second, boss, boss.leaveLife);
        Assert.Equal([60, 150], Merits(first).Concat(Merits(second)));
        // He comes home when the same foe stands in the field again.
        PassHours(25);
        // Puts a new foe under the same id, which the late report could be confused with. The
        // report still counts for the old one: 40 more make 100 with the 60 already paid, and the
        // victor's 150 stays alone.
        Do(c => LegionBosses.Of(c, Legions.Of(c)!.Legion).Single(each => each.Unit == boss.bossId).Summon(c, c.Now));
        Assert.Equal(boss.leaveLife, (await Report(first, boss, boss.leaveLife - 1)).totalHurt);
        Assert.Equal([60, 40], Merits(first));
        Assert.Equal([150], Merits(second));
    }
}
