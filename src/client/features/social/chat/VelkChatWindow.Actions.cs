/*
 * Lets the player act on somebody whose chat line was pressed: befriend, look at, fight, block or
 * whisper to. Pressing a line stores it in ClickStrangerMsg and opens the window with its shade;
 * the buttons then read that line back. Blocking takes it directly, while the other actions go
 * through Neighbour, which turns away players of another zone with a hint. Replies from the server
 * replace friendList and blockedPlayers whole, and the filtering of lines relies on the latter.
 * TakeActionControls must have run before anything here is shown or closed.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Client;

// What can be done with somebody who has spoken.
public sealed partial class VelkChatWindow
{
    /// <summary>Those who have been looked at, by their ids.</summary>
    private readonly Dictionary<string, VelkPlayerBaseInfo> players = [];

    private SceneObject _interactionWindow = null!,
        _shadePanel = null!,
        _addFriendForbidSprite = null!,
        _detailForbidSprite = null!,
        _battleForbidSprite = null!,
        _PrivateForbidSprite = null!;

    /// <summary>The line that was pressed.</summary>
    private ChatRecord? ClickStrangerMsg;

    /// <summary>
    /// Looked up at each use, because the screen in front changes while the chat stays. It must
    /// exist, as nothing here checks for null.
    /// </summary>
    private static UIManager CurrentScreen => UIController.instance.uiManager!;

    /// <summary>
    /// Wake has to call this before HideViews, which runs CloseActions and so touches the window
    /// and the shade.
    /// </summary>
    private void TakeActionControls()
    {
        _interactionWindow = Objects[20];
        _shadePanel = Objects[21];
        _addFriendForbidSprite = Objects[26];
        _detailForbidSprite = Objects[27];
        _battleForbidSprite = Objects[28];
        _PrivateForbidSprite = Objects[29];
        Clicks[0].onClick = VelkOnShadeBtnVelkClick;
        Clicks[5].onClick = VelkOnAddFriendBtnVelkClick;
        Clicks[6].onClick = VelkOnDetailBtnVelkClick;
        Clicks[7].onClick = VelkOnBlockBtnVelkClick;
        Clicks[8].onClick = VelkOnBattleBtnVelkClick;
        Clicks[9].onClick = VelkOnInteractionPrivateBtnVelkClick;
    }

    public void VelkOnPrivatChatItemVelkClick(ChatRecord record)
    {
        if (VelkChatMessageItem.IsOwn(record) || VelkChatMessageItem.IsOfSystem(record))
            return;
        ClickStrangerMsg = record;
        bool isFar = IsOfAnotherZone(record.content);
        Field<Label>("lord").Text = record.content.nickName;
        // These marks only inform; the handlers test the conditions again. For a friend in the
        // same zone with battles enabled, this mark alone is on; for a player of another zone all
        // four are.
        _addFriendForbidSprite.ActiveSelf = isFar || IsFriend(record.content);
        _detailForbidSprite.ActiveSelf = _battleForbidSprite.ActiveSelf = isFar || !EnableChatBattle;
        _PrivateForbidSprite.ActiveSelf = isFar;
        _interactionWindow.ActiveSelf = _shadePanel.ActiveSelf = true;
    }

    public void VelkOnShadeBtnVelkClick(SceneObject sender) => CloseActions();

    public void VelkOnAddFriendBtnVelkClick(SceneObject sender)
    {
        if (Neighbour() is not { } lord)
            return;
        if (IsFriend(lord))
            Hint(Local("chat_hadBeenFriend"));
        else
            Lords.Apply(lord.playerId, lord.nickName, Applied);

        void Applied()
        {
            CloseActions();
            Session.VelkGetFriends(friends => friendList = friends);
        }
    }

    public void VelkOnDetailBtnVelkClick(SceneObject sender)
    {
        // EnableChatBattle is tested first, so while it is off the press does nothing and
        // Neighbour gives no hint either.
        if (EnableChatBattle && Neighbour() is { } lord)
            Lords.Meet(
                players,
                lord.playerId,
                met => CurrentScreen.VelkTransTo(CurrentScreen.Object, playerdetailVelkUIManager.With(met), true, null)
            );
    }

    public void VelkOnBattleBtnVelkClick(SceneObject sender)
    {
        if (!EnableChatBattle || Neighbour() is not { } lord)
            return;
        // Closing hides the window but keeps ClickStrangerMsg, and the id needed below is already
        // held in lord.
        CloseActions();
        Lords.Meet(players, lord.playerId, opponent => Lords.OfferFight(_myBaseInfo, opponent, VelkDoBattle));
    }

    public void VelkDoBattle(VelkPlayerBaseInfo own, VelkPlayerBaseInfo opponent) =>
        CurrentScreen.VelkTransTo(CurrentScreen.Object, Lords.FightWith(opponent), true, null);

    public void VelkOnBlockBtnVelkClick(SceneObject sender)
    {
        // Neighbour is left out on purpose of reach: a player of another zone can be blocked too,
        // with his own zone sent along.
        if (ClickStrangerMsg?.content is { } lord)
            Session.VelkBlockPlayer(lord.playerId, lord.zone == "" ? Session.VelkserverDbName : lord.zone, Blocked, null);

        void Blocked(VelkBlockPlayerResp reply)
        {
            // The new list has to be in place first, since the check for a full list and the
            // rebuilding of the lines both ask IsBlocked. A player still missing from it was not
            // accepted.
            blockedPlayers = reply.blockPlayers;
            if (!IsBlocked(ClickStrangerMsg!))
                Hint(Local("chat_blockFull"));
            VelkUpdateChatContent(null);
            if (curPrivatePlayer != null && IsBlocked(curPrivatePlayer))
            {
                // Without a partner, a private line ends in the hint of Send instead of going to
                // the blocked player.
                curPrivatePlayer = null;
                if (_curMsgType == ChatGroup_Private)
                    ShowPlaceholder();
            }
            // Cleared last, because the check above still needs the pressed line.
            ClickStrangerMsg = null;
            CloseActions();
        }
    }

    public void VelkOnInteractionPrivateBtnVelkClick(SceneObject sender)
    {
        if (Neighbour() == null)
            return;
        // The partner comes before the channel: the setter below writes the placeholder, which
        // names him.
        curPrivatePlayer = ClickStrangerMsg;
        VelkCurrentChatType = ChatGroup_Private;
        pageTable.Check(ChatGroup_Private);
        CloseActions();
    }

    /// <summary>The pressed line, if it is of somebody in the player's zone. Otherwise he is told why not.</summary>
    private ChatContent? Neighbour()
    {
        // With no line pressed the answer is a silent null; the hint is kept for another zone.
        if (ClickStrangerMsg?.content is not { } lord)
            return null;
        if (!IsOfAnotherZone(lord))
            return lord;
        Hint(Local("chat_notTheSameServer"));
        return null;
    }

    private static bool IsOfAnotherZone(ChatContent line) => line.zone != Session.VelkserverDbName;

    private bool IsFriend(ChatContent line) => friendList.Exists(friend => friend.playerId == line.playerId);

    private void CloseActions() => _interactionWindow.ActiveSelf = _shadePanel.ActiveSelf = false;
}
