/*
 * Adds and removes entries in the list of blocked players that the caller's Circle keeps. Both
 * handlers fetch that Circle, change its Blocked list in place and answer with the same list, so a
 * refused request shows only as an unchanged list. Block needs a name, zone and head to store, and
 * Find gets them from the lord himself or from a chat line.
 */
using Banners.Messages;

namespace Banners.Server;

/// <summary>The players whom somebody does not want to hear. Both requests answer with the whole list.</summary>
public sealed class BlockFeature : IFeature
{
    public void Map(Router router)
    {
        router.Map<VelkBlockPlayerReq, VelkBlockPlayerResp>("BlockPlayer", Block);
        router.Map<VelkBlockPlayerReq, VelkBlockPlayerResp>("UnBlockPlayer", Unblock);
    }

    /// <summary>His application is dropped; a friendship stays.</summary>
    private static VelkBlockPlayerResp Block(Call c, VelkBlockPlayerReq request)
    {
        var circle = Circle.Of(c);
        // The list has the same cap as the friends, friendCap, but is counted apart from them. An
        // id already in the list is turned away, so it holds no id twice.
        bool mayBlock =
            c.IsUnlocked(Talk.Unlock)
            && request.playerId != c.Player.Id
            && !circle.Blocks(request.playerId)
            && circle.Blocked.Count < c.Rules.Whole("friendCap");
        if (mayBlock && Find(c, request) is { } lord)
        {
            circle.Blocked.Add(
                new()
                {
                    playerID = lord.Content.playerId,
                    serverId = lord.Content.zone,
                    nickName = lord.Content.nickName,
                    head = lord.Head,
                }
            );
            circle.Dismiss(request.playerId);
        }
        return new() { blockPlayers = circle.Blocked };
    }

    /// <summary>Of a lord in another zone nothing is known but what he has said.</summary>
    private static ChatLine? Find(Call c, VelkBlockPlayerReq request)
    {
        // An empty server id counts as the caller's own zone. The lord is wrapped in a chat line
        // without text, so that Block reads both sources alike.
        if (request.serverId == "" || request.serverId == c.Zone)
            return c.Other(request.playerId) is { } lord ? Talk.Line(lord, ChatGroup.ChatGroup_None, "") : null;
        // The VIP lines come after those of all zones, so LastOrDefault prefers a VIP line, even
        // to a newer one from the other log.
        return ChatLog
            .Of(c, ChatGroup.ChatGroup_AllZone)
            .Lines.Concat(ChatLog.Of(c, ChatGroup.ChatGroup_Vip).Lines)
            .LastOrDefault(line => line.Content.playerId == request.playerId && line.Content.zone == request.serverId);
    }

    private static VelkBlockPlayerResp Unblock(Call c, VelkBlockPlayerReq request)
    {
        var circle = Circle.Of(c);
        // Goes by the id alone and ignores the zone; an id that is not listed changes nothing.
        circle.Blocked.RemoveAll(blocked => blocked.playerID == request.playerId);
        return new() { blockPlayers = circle.Blocked };
    }
}
