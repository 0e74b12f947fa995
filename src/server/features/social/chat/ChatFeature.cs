/*
 * Serves chat over ordinary requests. Public lines go through Shout, which takes a horn, stores
 * the line through Talk and lets every feature react to it. The older screen polls instead: pages
 * of zone or legion chat follow a numeric cursor, whispers follow a Fetched flag on each line, and
 * Strip gives the latest zone lines. Replies of type VelkChatInfo pass through WithHorns last, so
 * that they carry the current horn counts. Lines shown to a player first pass Heard, which drops
 * the senders he blocks.
 */
using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Server;

/// <summary>
/// The chat as requests have it. For the chat window these are the public lines, since they cost a horn: who pays is heard,
/// whatever has become of his chat line. The older chat screen does everything here.
/// </summary>
public sealed class ChatFeature : IFeature
{
    private const string Small = "item_xiaohao_xiaolaba",
        Large = "item_xiaohao_dalaba",
        Golden = "item_xiaohao_jinlaba";
    /// <summary>
    /// FirstPoll serves twice: as the cursor when the client's own is no number, and as the time by
    /// which a whisper poll asks for the whole conversation.
    /// </summary>
    private const int LinesAtOnce = 30,
        LinesOfStrip = 2,
        FirstPoll = -1;

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkChatInitInfo>("chatInitInfo", (c, _) => Begin(c));
        router.Map<VelkDoChatReq, VelkChatInfo>("DoNewChat", Shout);
        router.Map<VelkDoChatReq, VelkChatInfo>("doChat", SayOnPage);
        router.Map<VelkSysChatReq, VelkChatInfo>("syncChatInfo", PollPage);
        router.Map<VelkSingleChatReq, VelkChatInfo>("DoSingleChat", Whisper);
        router.Map<VelkSysSingleChatReq, VelkChatInfo>("SysSingleChat", PollWhispers);
        router.Map<VelkMainChatReq, VelkMainChatInfo>("syncMainChatInfo", Strip);
    }

    public void Load(Call c, VelkMainPBRespExt main)
    {
        c.Open(Talk.Unlock, (level, _) => main.sysInfo!.unlockChat = level);
        main.chatType = c.Realm.Options.OldChat ? 1 : 0;
    }

    /// <summary>A shout is not wasted on somebody whose chat is still connecting.</summary>
    public void Times(Call c, VelkLoadTimeResp times)
    {
        if (!c.Realm.Chat.Listening(c.Zone).Contains(c.Player.Id))
            return;
        Chatter.CatchUp(c);
        Chatter.Shout(c);
    }

    private static VelkChatInitInfo Begin(Call c) =>
        new()
        {
            isInLegion = c.Player.LegionId != 0,
            legionId = c.Player.LegionId,
            playerInfo = c.Card(c.BattleFormation()),
            blockPlayers = Circle.Of(c).Blocked,
            callOutGiftResp = CallOutFeature.State(c),
        };

    private static VelkChatInfo Shout(Call c, VelkDoChatReq request) => Shout(c, request.chatType, request.content);

    /// <summary>
    /// Shared by the chat window and the general page of the older screen, so both pay the same
    /// way. A group without a horn is refused and costs nothing.
    /// </summary>
    private static VelkChatInfo Shout(Call c, int group, string written)
    {
        string? horn = group switch
        {
            ChatGroup_Zone => Small,
            ChatGroup_AllZone => Large,
            ChatGroup_Vip => Golden,
            _ => null,
        };
        string text = Talk.Sayable(c, written);
        // Take comes last in the chain, so a horn is spent only on a known group and a text that
        // is still not empty after Sayable.
        var reply = new VelkChatInfo { success = horn != null && text != "" && c.Take(horn, 1) };
        if (reply.success)
        {
            // The line is said before the features hear of it. They are handed the reply itself
            // and can add to it, and the horns are counted only after them, so a horn that one of
            // them gives shows in the counts.
            Talk.Say(c, group, text);
            foreach (var feature in c.Realm.Features)
                feature.Spoke(c, group, text, reply);
        }
        return WithHorns(c, reply);
    }

    /// <summary>The client overwrites its stacks with these counts, whatever it has asked.</summary>
    private static VelkChatInfo WithHorns(Call c, VelkChatInfo reply)
    {
        reply.serverTime = c.Now;
        reply.headTex = c.Player.Head;
        reply.num_xiaolaba = Cap.Int(c.Count(Small));
        reply.num_dalaba = Cap.Int(c.Count(Large));
        reply.num_jinlaba = Cap.Int(c.Count(Golden));
        return reply;
    }

    // The older screen

    private static VelkChatInfo SayOnPage(Call c, VelkDoChatReq request)
    {
        // The general page is a zone shout and costs the small horn. The legion page takes none
        // here, and any other page gives success false without a word being said.
        var reply =
            request.chatType == VelkChatType.chat_general
                ? Shout(c, ChatGroup_Zone, request.content)
                : new() { success = request.chatType == VelkChatType.chat_legion && Talk.SayInLegion(c, request.content) };
        return WithPage(c, reply, request.chatType, request.time);
    }

    private static VelkChatInfo PollPage(Call c, VelkSysChatReq request)
    {
        Chatter.CatchUp(c);
        return WithPage(c, new() { success = true }, request.chatType, request.time);
    }

    /// <param name="cursor">Number of the last line that the client has.</param>
    private static VelkChatInfo WithPage(Call c, VelkChatInfo reply, int page, string cursor)
    {
        // Any page but the legion's reads the zone log.
        var log = ChatLog.Of(c, page == VelkChatType.chat_legion ? ChatGroup_Legion : ChatGroup_Zone);
        // A cursor of "41" brings lines from 42 on. An empty or unreadable one becomes -1, which
        // lets through every line numbered from 0.
        long known = long.TryParse(cursor, out long number) ? number : FirstPoll;
        reply.detailList = Details(c, log.Lines.Where(line => line.Number > known));
        // The new cursor is the log's last number, not that of the last line sent, so blocked
        // lines are not looked through again at the next poll.
        reply.time = $"{log.LastNumber}";
        return WithHorns(c, reply);
    }

    /// <summary>
    /// The whisper is sent while the arguments are evaluated, before WithWhispers reads the log, so
    /// the reply can already hold the new line. A null from Talk.Whisper means failure, yet waiting
    /// lines are still delivered.
    /// </summary>
    private static VelkChatInfo Whisper(Call c, VelkSingleChatReq request) =>
        WithWhispers(c, request.friendId, all: false, Talk.Whisper(c, request.friendId, request.content) != null);

    /// <summary>Without a friend's name, the player has read in the chat window what everybody has written to him.</summary>
    private static VelkChatInfo PollWhispers(Call c, VelkSysSingleChatReq request)
    {
        // With a friend named, a time of -1 brings the whole conversation, any other value only
        // lines not fetched yet.
        if (request.friendId != "")
            return WithWhispers(c, request.friendId, all: request.time == FirstPoll, success: true);
        ChatLog.Of(c, ChatGroup_Private).Lines.ForEach(static line => line.Fetched = true);
        return WithHorns(c, new() { success = true });
    }

    private static VelkChatInfo WithWhispers(Call c, string partner, bool all, bool success)
    {
        // FindAll copies the matches into a list before the flags are set. A lazy query would be
        // evaluated only in Details, when the lines are already marked as fetched, and would come
        // out empty.
        var lines = ChatLog.Of(c, ChatGroup_Private).Lines.FindAll(line => line.IsWith(partner) && (all || !line.Fetched));
        lines.ForEach(line => line.Fetched = true);
        return WithHorns(c, new() { success = success, detailList = Details(c, lines) });
    }

    /// <summary>
    /// Blocked senders are dropped before the cut to 30, so they use up no places: of 40 lines with
    /// 5 blocked, the last 30 of the remaining 35 are sent.
    /// </summary>
    private static List<VelkChatDetail> Details(Call c, IEnumerable<ChatLine> lines) =>
        [
            .. Heard(c, lines)
                .TakeLast(LinesAtOnce)
                .Select(line => new VelkChatDetail
                {
                    sender = line.Content.nickName,
                    senderId = line.Content.playerId,
                    context = line.Content.content,
                    time = TimeOf(c, line),
                    textureName = line.Head,
                    vip = line.Vip,
                    isMy = line.Content.playerId == c.Player.Id,
                    isFriend = Circle.Of(c).Friends.Contains(line.Content.playerId),
                }),
        ];

    /// <summary>
    /// Gives the last two zone lines that the player may hear, or one if the client requires just
    /// one. It keeps no cursor and marks nothing, so asking again is harmless.
    /// </summary>
    private static VelkMainChatInfo Strip(Call c, VelkMainChatReq request) =>
        new()
        {
            detailList =
            [
                .. Heard(c, ChatLog.Of(c, ChatGroup_Zone).Lines)
                    .TakeLast(request.requireOne ? 1 : LinesOfStrip)
                    .Select(line => new VelkMainChatDetail
                    {
                        sender = line.Content.nickName,
                        context = line.Content.content,
                        time = TimeOf(c, line),
                    }),
            ],
        };

    /// <summary>
    /// Judges by the sender's id, not his name, and leaves the log itself untouched.
    /// </summary>
    private static IEnumerable<ChatLine> Heard(Call c, IEnumerable<ChatLine> lines) =>
        lines.Where(line => !Circle.Of(c).Blocks(line.Content.playerId));

    /// <summary>Sorts as a text.</summary>
    private static string TimeOf(Call c, ChatLine line) => $"{c.Realm.ClockAt(line.Content.time):yyyy-MM-dd HH:mm:ss}";
}
