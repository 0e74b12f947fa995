/*
 * Offers what can be done with the sender of a line, and keeps the list of blocked players. A
 * click on a head stores the line in selectDetail and opens the window; the handlers work on that
 * line and do nothing while it is null. Each block or unblock reply replaces blockedPlayers whole,
 * and the rows and the block page are brought in line with it.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What can be done with somebody who has spoken.
public sealed partial class chatVelkUIManager
{
    private SceneObject addBack = null!,
        addWindow = null!,
        addFriendBtn = null!,
        blockBtn = null!;
    private VelkChatBlockPlayerList blockPlayerList = null!;

    private List<VelkNewBlockPlayer> blockedPlayers = [];
    private VelkChatDetail? selectDetail;
    private VelkPlayerBaseInfo myInfo = new();
    private VelkPlayerBaseInfo? oppInfo;

    private void TakeActionControls()
    {
        addBack = Objects[1];
        addWindow = Objects[2];
        addFriendBtn = Objects[3];
        blockBtn = Objects[5];
        blockPlayerList = Objects[6].Add<VelkChatBlockPlayerList>();
        blockPlayerList.OnBtnVelkClick = UnBlockPlayer;
        addBack.ActiveSelf = addWindow.ActiveSelf = false;
    }

    /// <summary>
    /// Handed to the rows of other players when they are bound; the player's own rows get no such
    /// handler.
    /// </summary>
    private void onHeadVelkClick(VelkChatDetail line, Vector3 position)
    {
        selectDetail = line;
        addBack.ActiveSelf = addWindow.ActiveSelf = true;
        Field<Label>("lord").Text = line.sender;
        // A friend cannot be asked again, nor a blocked player blocked again, so those buttons are
        // disabled.
        Offer(addFriendBtn, !line.isFriend && !line.isMy);
        Offer(blockBtn, !IsBlocked(line.senderId));

        static void Offer(SceneObject button, bool usable) =>
            VelkButtonHelper.VelkSetButtonEnabled(button, usable, "ui_com_anniu3", "ui_com_anniu8", forceEnabled: false);
    }

    public void OnCloseBackVelkClick(SceneObject sender) => addBack.ActiveSelf = addWindow.ActiveSelf = false;

    public void OnAddFriendVelkClick(SceneObject sender)
    {
        if (selectDetail != null)
            Lords.Apply(selectDetail.senderId, selectDetail.sender, () => OnCloseBackVelkClick(sender));
    }

    public void OnDetailVelkClick(SceneObject sender)
    {
        if (selectDetail != null)
            VelkFriendDetail(selectDetail.senderId);
    }

    public void OnBattleVelkClick(SceneObject sender)
    {
        if (selectDetail != null)
            Lords.Meet(players, selectDetail.senderId, opponent => Lords.OfferFight(myInfo, oppInfo = opponent, DoBattle));
    }

    /// <summary>
    /// The signature suits Lords.OfferFight; the fight itself needs just the opponent.
    /// </summary>
    private void DoBattle(VelkPlayerBaseInfo own, VelkPlayerBaseInfo opponent) => Fight(opponent);

    public void OnBlockVelkClick(SceneObject sender)
    {
        if (selectDetail != null)
            Session.VelkBlockPlayer(selectDetail.senderId, "", Blocked, null);

        void Blocked(VelkBlockPlayerResp reply)
        {
            // Stored before the rows are removed, as both that step and the check for a full list
            // read it. selectDetail is cleared after them for the same reason.
            blockedPlayers = reply.blockPlayers;
            if (!IsBlocked(selectDetail.senderId))
                Hint(Local("chat_blockFull"));
            VelkRemoveBlockedPlayerChat();
            selectDetail = null;
            OnCloseBackVelkClick(sender);
        }
    }

    /// <summary>
    /// Reaches the grid of the current page alone, because RemoveRows works on VelkcurrentGrid.
    /// </summary>
    private void VelkRemoveBlockedPlayerChat() => RemoveRows(row => IsBlocked(row.VelkSenderId));

    /// <summary>
    /// The reply's list is stored and shown in one step, so the page and later checks agree.
    /// </summary>
    public void UnBlockPlayer(VelkNewBlockPlayer lord) =>
        Session.VelkUnBlockPlayer(lord.playerID, "", reply => blockPlayerList.Show(blockedPlayers = reply.blockPlayers), null);

    private bool IsBlocked(string id) => blockedPlayers.Exists(blocked => blocked.playerID == id);
}
