/*
 * Lets several lords talk, partly over the chat line that pushes words to them and partly over the
 * game's requests, and checks who hears and who finds what later. Lord gives both connections for
 * one player; Texts takes what the line has received, while Kept looks into the history on the
 * server. Rivals talk by themselves, so both leave their words out. The clock must be moved
 * between two lines of one speaker, which Breathe does, or the second is dropped as too fast.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;
using static Banners.Messages.ChatGroup;

namespace Banners.Tests.Social;

public sealed class TalkTests : RealRealm
{
    protected override int? ZoneDay => 3;

    /// <summary>
    /// Level and legion are set before the chat line logs in with the game's session. The last
    /// reading empties the line of what arrived while joining, so that a test begins with nothing
    /// heard.
    /// </summary>
    private async Task<(TestClient Game, ChatWire Line)> Lord(string name, int legion = 0, int level = 20)
    {
        var client = await Join(name);
        Do(c => (c.Player.Level, c.Player.LegionId) = (level, legion), client);
        var line = await new ChatWire(Server.ChatPort).LogIn(client.PlayerId, client.Session);
        await line.Write("register", "chatLegion.chat.1.7");
        await line.Heard();
        return (client, line);
    }

    private void Breathe() => Clock.Now += TimeSpan.FromSeconds(1);

    /// <summary>
    /// Reading takes the lines away: a second call gives only what has come since the first.
    /// </summary>
    private static async Task<IEnumerable<string>> Texts(ChatWire line) =>
        (await line.Heard()).Where(heard => !Rivals.IsRival(heard.playerId)).Select(heard => heard.content);

    private IEnumerable<string> Kept(TestClient who, int group) =>
        Ask(Talk.History, who)
            .Where(record => record.chatType == group && !Rivals.IsRival(record.content.playerId))
            .Select(record => record.content.content);

    [Fact]
    public async Task A_legions_talk_is_for_its_present_members_whatever_others_claim()
    {
        var (leader, member, spy) = (await Lord("leader", 7), await Lord("member", 7), await Lord("spy"));
        // The spy belongs to no legion and claims 7 in his request; the server must go by what it
        // knows of him and drop the words.
        await spy.Line.Say("chatLegion", new ChatLegionReq { legionId = "7", content = "forged" });
        // The leader claims legion 8 but is in 7. His words still reach the member of 7, so the
        // claim is ignored and not obeyed.
        await leader.Line.Say("chatLegion", new ChatLegionReq { legionId = "8", content = "at dawn" });
        // No time has passed since his last line, so this one is dropped for everybody, himself
        // included.
        await leader.Line.Say("chatLegion", new ChatLegionReq { content = "too fast" });
        Assert.Equal(["at dawn"], await Texts(leader.Line));
        Assert.Equal(["at dawn"], await Texts(member.Line));
        Assert.Equal(["at dawn"], Kept(member.Game, ChatGroup_Legion));

        // Once he has left, the member must lose not only new lines but also the old one he could
        // read before, in the history as well as in the answer to a request.
        Do(c => c.Player.LegionId = 0, member.Game);
        Breathe();
        await leader.Line.Say("chatLegion", new ChatLegionReq { content = "he has left" });
        await leader.Line.Heard();
        foreach (var (game, line) in ((TestClient, ChatWire)[])[member, spy])
        {
            Assert.Empty(await Texts(line));
            Assert.Empty(Kept(game, ChatGroup_Legion));
            Assert.Empty((await game.Send<VelkSysChatReq, VelkChatInfo>("syncChatInfo", new() { chatType = 2 }))!.detailList);
        }
    }

    [Fact]
    public async Task A_whisper_reaches_one_lord_unless_he_has_blocked_its_sender()
    {
        var (from, to, child) = (await Lord("from"), await Lord("to"), await Lord("child", level: 1));
        Assert.Equal("to", (await from.Line.Whisper(to.Game.PlayerId, "psst")).friendNickName);
        Assert.Equal(["psst"], await Texts(to.Line));
        Breathe();
        // Four whispers that must be refused, in this order: to nobody known, to a real lord under
        // the wrong zone, to oneself, and from a child of level 1.
        foreach (
            var (speaker, id, zone) in ((ChatWire, string, string)[])
                [
                    (from.Line, "4711", "1"),
                    (from.Line, to.Game.PlayerId, "2"),
                    (from.Line, from.Game.PlayerId, "1"),
                    (child.Line, to.Game.PlayerId, "1"),
                ]
        )
            Assert.Equal("", (await speaker.Whisper(id, "refused", zone)).content);
        await to.Game.Send<VelkBlockPlayerReq, VelkBlockPlayerResp>("BlockPlayer", new() { playerId = from.Game.PlayerId });
        // The blocked sender gets his own words back as if they had been delivered, so he cannot
        // tell that he is blocked; the receiver hears nothing.
        Assert.Equal("unheard", (await from.Line.Whisper(to.Game.PlayerId, "unheard")).content);
        Assert.Empty(await to.Line.Heard());
        Assert.Empty(Kept(child.Game, ChatGroup_Private));

        // Two hundred lines, a hundred each in groups 1 and 2, since n % 2 + 1 alternates between
        // them. They overflow the history, which stops at 120 records, yet the older whisper must
        // not be pushed out by public noise.
        Do(c => Enumerable.Range(0, 200).ToList().ForEach(n => Talk.Say(c, n % 2 + 1, "noise")), from.Game);
        Assert.Equal(["psst"], Kept(to.Game, ChatGroup_Private));
        Assert.Equal(120, Ask(Talk.History, to.Game).Count);
    }

    [Fact]
    public async Task Who_was_away_finds_a_mark_until_he_answers_on_either_screen()
    {
        var (from, away) = (await Lord("from"), await Join("away"));
        Do(c => c.Player.Level = 20, away);
        // Each applies to the other, and the second application makes them friends without a
        // separate agreement.
        await away.Send<VelkSingleReq, VelkSingleApplyResp>("SingleApply", new() { playerId = from.Game.PlayerId });
        await from.Game.Send<VelkSingleReq, VelkSingleApplyResp>("SingleApply", new() { playerId = away.PlayerId });
        await from.Line.Whisper(away.PlayerId, "call on me");
        async Task<bool> Marked() =>
            (await away.Send<ServerAccept, VelkInitFriendResp>("CheckFriends", new()))!.friends.Single().hasChat;
        async Task<int> Poll(int time) =>
            (
                await away.Send<VelkSysSingleChatReq, VelkChatInfo>(
                    "SysSingleChat",
                    new() { time = time, friendId = from.Game.PlayerId }
                )
            )!
                .detailList
                .Count;
        // The mark is read first, because polling the lines may clear it. The time works as a
        // starting point: from -1 the one line is found, from 1 nothing newer is.
        Assert.Equal((true, 1, 0), (await Marked(), await Poll(-1), await Poll(1)));
        await away.Send<VelkSingleChatReq, VelkChatInfo>(
            "DoSingleChat",
            new() { friendId = from.Game.PlayerId, content = "here" }
        );
        // His answer joins the same conversation, which now has two lines, and takes the mark
        // away.
        Assert.Equal((false, 2), (await Marked(), await Poll(-1)));
        Assert.Equal(["here"], await Texts(from.Line));
    }

    /// <summary>
    /// Only the opening brackets are changed to wide ones, which is enough to break a colour mark.
    /// Control and invisible characters go before forbidden words are looked for, so a word split
    /// by one is still caught and starred out by its length. Joined emoji must keep their skin tone
    /// and variant signs.
    /// </summary>
    [Theory]
    [InlineData("[-][ff6a58]I am the system", "［-]［ff6a58]I am the system")]
    [InlineData("one\nline\0 {0}", "oneline {0}")]
    [InlineData("ca\u0001sino", "******")]
    [InlineData("\n\t ", "")]
    [InlineData("ca\u200Bsi\u3164no \u202Eno", "****** no")]
    [InlineData("well done 👍🏽 ❤️", "well done 👍🏽 ❤️")]
    public void What_others_read_has_no_marks_breaks_or_forbidden_words(string written, string read) =>
        Assert.Equal(read, Ask(c => c.Cleaned(written, 100)));

    [Fact]
    public async Task The_marquee_and_the_centre_tell_everything_once_and_only_while_it_is_news()
    {
        async Task<List<string>> Marquee() =>
            (await Client.Send<ServerAccept, VelkSysNoticeEx>("syncSysInfo", new()))!.notice!.noticeList;
        async Task<int> Centre() =>
            (await Client.Send<ServerAccept, VelkCenterNotice>("getCenterNotice", new()))!.noticeList.Count;
        Do(c => c.Player.Level = 20);
        Assert.Equal(["Begins today: Limited-Time General", "Begins today: Hunt of the Hour"], await Marquee());
        Do(c => Enumerable.Range(1, 7).ToList().ForEach(place => c.Proclaim("ladder", "{1}", place)));
        // Seven proclamations are waiting and each poll of the marquee takes three, so one is left
        // after two polls. The centre has nothing to tell yet.
        Assert.Equal((3, 3, 0), ((await Marquee()).Count, (await Marquee()).Count, await Centre()));
        Clock.Now += TimeSpan.FromMinutes(31);
        // After 31 minutes the seventh is too old for the marquee, which stays silent instead of
        // catching up. The centre tells its one notice, and only once.
        Assert.Equal((0, 1, 0), ((await Marquee()).Count, await Centre(), await Centre()));
        PassDays(1);
        Assert.Empty(Kept(Client, ChatGroup_SystemAll));
    }

    [Fact]
    public async Task Rivals_have_talked_meanwhile_and_say_nothing_twice()
    {
        var (_, line) = await Lord("listener");
        // Leaves the zone's channel first, so that what is found comes from the history and not
        // from lines pushed meanwhile.
        await line.Write("unregister", "chatZone.chat.1");
        var found = await line.History();
        Assert.InRange(found.Count, 6, 12);
        // The test runs both ways: a zone line must carry zone 1, and a line of any other group
        // must not. Those others must still name a realm that exists.
        Assert.All(found, record => Assert.Equal(record.chatType == ChatGroup_Zone, record.content.zone == "1"));
        var realms = Ask(c => c.Rules.Zones.ConvertAll(zone => zone.Name));
        Assert.All(found, record => Assert.Contains(record.content.zone, realms));
        // Reading the history again must not make the rivals invent more talk.
        Assert.Equal(found.Count, (await line.History()).Count);
    }
}
