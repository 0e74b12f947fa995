/*
 * Puts the price on public chat lines and hands the paid ones to the chat server. Map answers the
 * window's first request with the player's card and routes "DoNewChat" to Speak. Speak picks the
 * trumpet by chat group, takes one, and leaves the line to be booked after the commit.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The game server's part of the chat: it opens the window and takes the price of public messages.</summary>
public sealed class ChatFeature(ChatServer chat) : IFeature
{
    private const string Small = "item_xiaohao_xiaolaba",
        Large = "item_xiaohao_dalaba",
        Golden = "item_xiaohao_jinlaba";

    public void Map(Router router)
    {
        router.Map<ServerAccept, VelkChatInitInfo>(
            "chatInitInfo",
            (c, _) => new() { playerInfo = c.Card(c.BattleFormation()), callOutGiftResp = FullState.Closed().callOutGiftResp }
        );
        router.Map<VelkDoChatReq, VelkChatInfo>("DoNewChat", Speak);
    }

    public void Load(Call c, VelkMainPBRespExt main) => c.Open("chat", (level, _) => main.sysInfo!.unlockChat = level);

    private VelkChatInfo Speak(Call c, VelkDoChatReq request)
    {
        string? trumpet = request.chatType switch
        {
            ChatGroup.ChatGroup_Zone => Small,
            ChatGroup.ChatGroup_AllZone => Large,
            ChatGroup.ChatGroup_Vip => Golden,
            _ => null,
        };
        // Take stands last, so a trumpet is spent only when the group has a price, the text is not
        // empty and chat is unlocked.
        bool allowed = trumpet != null && request.content != "" && c.IsUnlocked("chat") && c.Take(trumpet, 1);
        if (allowed)
            c.AfterCommit(() => chat.Book(c, request.chatType, request.content));
        // The stacks are counted after Take, so the reply already reflects the price.
        return new()
        {
            success = allowed,
            serverTime = c.Now,
            headTex = c.Player.Head,
            num_xiaolaba = (int)c.Count(Small),
            num_dalaba = (int)c.Count(Large),
            num_jinlaba = (int)c.Count(Golden),
        };
    }
}
