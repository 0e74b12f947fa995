/*
 * Keeps the player's mails, friends and chat in step with the server. Mail replies are written to
 * mailCache before the callback runs, so screens can redraw from the cache. Friends are fetched
 * once and then served from the friends list until ForgetFriends empties it. Chat lines are not
 * stored here but go to the caller; choosing a head and sending a new line also update the
 * player's picture and the server time.
 */
using Banners.Messages;

namespace Banners.Client;

// Mails, friends and chat, as far as the game's server takes part.
public sealed partial class VelkHttpWrapper
{
    /// <summary>The mails meant for this player, also those he has read, in the order of the server: the newest first.</summary>
    public void VelkgetMailList(Action<VelkPlayerMailInfo>? onFinished, Action? onError) =>
        Ask(
            "RefreshMail",
            new ServerAccept(),
            (VelkPlayerMailInfo r) =>
            {
                // The reply has them all: what it lacks has expired.
                var order = r.mails.ConvertAll(m => (m.isPersonal, m.id));
                // A mail is known by the pair of isPersonal and id, so personal mail 7 and general
                // mail 7 are two. With 7, 8 and 9 in the cache and a reply of 9 and 8, all of one
                // kind, mail 7 is dropped.
                mailCache.mailInfo.mails.RemoveAll(m => !order.Contains((m.isPersonal, m.id)));
                // Follows the clearing, so that what the reply brings is written to a cache
                // already rid of expired mails.
                mailCache.VelkUpdateMails(r.mails);
                // Picks from the cache, not from the reply, and leaves out mails that IsMeant
                // rejects.
                var shown = mailCache.VelkFindMails(IsMeant);
                // IndexOf gives a mail's place in the reply, so the server's order holds however
                // the cache is arranged: 9 at place 0 comes before 8 at place 1.
                Finish(onFinished, new() { mails = [.. shown.OrderBy(m => order.IndexOf((m.isPersonal, m.id)))] });
            },
            onError
        );

    public void VelkgetAllMailItem(VelkAllMailReq req, Action<List<VelkMailResult>>? onFinished, Action? onError) =>
        Ask(
            "getAllMailAttachement",
            req,
            (VelkGetAllMailItemResp r) =>
            {
                // Every mail in the result is written back before the callback, so none still
                // shows its old state when the list is redrawn.
                foreach (var each in r.result)
                    mailCache.VelkUpdateMail(each.mail);
                Finish(onFinished, r.result, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    public void VelkclickMailAttachement(bool isPersonal, long mailId, Action<int>? onFinished, Action? onError) =>
        Ask(
            "clickMailAttachement",
            new VelkMailReq { isPersonal = isPersonal, mailId = mailId },
            (VelkClickMailAttachementResp r) =>
            {
                // Happens whatever the status, which the callback gets as a bare number and has to
                // judge for itself.
                mailCache.VelkUpdateMail(r.mail);
                Finish(onFinished, r.status, r.playerInfo, r.infos, r.packageItems);
            },
            onError
        );

    public void VelkdeleteAllMail(VelkAllMailReq req, Action<List<VelkPlayerMailDetail>>? onFinished, Action? onError) =>
        Ask(
            "deleteAllMail",
            req,
            (VelkListPlayerMail r) =>
            {
                // The deleted mails come back as details and go through the same update as others;
                // nothing is taken out of the cache's list at this point.
                mailCache.VelkUpdateMails(r.listMail);
                Finish(onFinished, r.listMail);
            },
            onError
        );

    public void VelkdeleteOneMail(bool isPersonal, long mailId, Action<VelkPlayerMailDetail>? onFinished, Action? onError) =>
        Ask(
            "deleteMail",
            new VelkMailReq { isPersonal = isPersonal, mailId = mailId },
            (VelkPlayerMailDetail r) =>
            {
                mailCache.VelkUpdateMail(r);
                Finish(onFinished, r);
            },
            onError
        );

    /// <summary>
    /// The callback gets no mail: a screen that wants the new state reads it from mailCache.
    /// </summary>
    public void VelkreadMail(bool isPersonal, long mailId, Action? onFinished, Action? onError) =>
        Ask(
            "readMail",
            new VelkMailReq { isPersonal = isPersonal, mailId = mailId },
            (VelkPlayerMailDetail r) =>
            {
                mailCache.VelkUpdateMail(r);
                Finish(onFinished);
            },
            onError
        );

    /// <summary>
    /// The list handed out is the one kept in friends, both from the cache and after a request, so
    /// a callback that changes it changes it for everyone.
    /// </summary>
    public void VelkGetFriends(Action<List<VelkFriendRecord>> getResp)
    {
        // An empty list stands for "not known yet". A player without friends is therefore asked
        // about on each call, and ForgetFriends needs no flag of its own.
        if (friends.Count > 0)
            Finish(getResp, friends);
        else
            Ask("CheckFriends", new ServerAccept(), (VelkInitFriendResp r) => Finish(getResp, friends = r.friends));
    }

    /// <summary>For whoever makes or loses a friend: the next to ask gets the new list.</summary>
    public void ForgetFriends() => friends = [];

    public void VelkgetChatHeads(Action<VelkChatHeadsInfo>? onFinished)
    {
        // Sorts the shared cache itself, not a copy, so its order changes for other readers as
        // well. It has to come before the names are read in the next line.
        wuJCache.VelkSort(battledFirst: false);
        Finish(onFinished, new() { wujiangIds = GetAllWuJiangNames() });
    }

    public void VelkchooseChatHead(VelkChooseHeadReq req, Action<VelkChatInfo>? onFinished, Action? onError) =>
        Ask(
            "chooseChatHead",
            req,
            (VelkChatInfo r) =>
            {
                // Taken from the reply, not from the request, so the picture shown is the one the
                // server settled on.
                playerInfo.headTexture = r.headTex;
                Finish(onFinished, r);
            },
            onError
        );

    /// <summary>Sent again as the same request when the reply is lost, so that nobody pays two horns for one line.</summary>
    public void VelkdoNewChat(VelkDoChatReq req, Action<VelkChatInfo>? onFinished, Action? onError) =>
        Ask(
            "DoNewChat",
            req,
            (VelkChatInfo r) =>
            {
                // Of the chat calls here, this is the one that sets the client's idea of the
                // server's time; it is done before the callback, which may already rely on it.
                VelkServerTime = r.serverTime;
                Finish(onFinished, r);
            },
            onError
        );

    public void VelkdoChat(VelkDoChatReq req, Action<VelkChatInfo>? onFinished, Action? onError) =>
        Fetch("doChat", req, onFinished, onError);

    /// <summary>
    /// Keeps nothing of the reply, so joining new lines to those already shown is the caller's
    /// task.
    /// </summary>
    public void VelksyncChatInfo(VelkSysChatReq request, Action<VelkChatInfo>? onFinished, Action? onError) =>
        Fetch("syncChatInfo", request, onFinished, onError);

    /// <summary>The lines on the main screen. It asks often, and nobody is told when that fails.</summary>
    public void VelksyncMainChatInfo(bool requireOne, Action<List<VelkMainChatDetail>> onFinished, Action? onError) =>
        Ask(
            "syncMainChatInfo",
            new VelkMainChatReq { requireOne = requireOne },
            (VelkMainChatInfo r) => Finish(onFinished, r.detailList),
            onError,
            showLoading: false
        );
}
