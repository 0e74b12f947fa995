/*
 * Runs the friends window with its two pages, friends and blocked lords. Both lists are null until
 * first needed, when VelkOnPageChanged asks the server for them. Replies change the records or
 * lists in place where they can, then the list is redrawn and VelkcheckFriendBtn derives the
 * counts, buttons and hints from the new state. VelkInitOther must run before VelkDoInitShow,
 * which hooks up private messages and opens the friend page. Delete mode is held by friendList
 * itself.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The player's friends, with the stamina that goes to and fro, and those whom he has blocked.</summary>
public sealed partial class friendVelkUIManager : LordsScreen
{
    public const string Group = "friends";
    /// <summary>
    /// Compared with the page number that pageTable hands to VelkOnPageChanged.
    /// </summary>
    private const int FriendPage = 1,
        BlockPage = 2;

    private VelkFriendList friendList = null!;
    private VelkChatBlockPlayerList blockList = null!;
    private SceneObject friendHint = null!,
        applyHint = null!,
        deleteBtn = null!,
        rewardOnceBtn = null!,
        gainOnceBtn = null!;
    private Label deleteText = null!,
        friendCount = null!,
        reward = null!,
        blockCount = null!;
    private UIPageTable pageTable = null!;
    private OnClickWrapper deleteClick = null!;

    // Null until they have been asked for.
    private List<VelkFriendRecord>? friends;
    private List<VelkNewBlockPlayer>? blockedPlayers;

    private bool hasApply;
    private int maxCount;
    /// <summary>
    /// Replaced by each friends reply, and handed on as the player's side when a fight is offered.
    /// </summary>
    private VelkPlayerBaseInfo myInfo = new();
    private VelkPlayerBaseInfo? oppInfo;

    public override string VelkgroupName => Group;

    private bool VelkhasFriends => friends is { Count: > 0 };
    /// <summary>
    /// A list not yet loaded gives false, so the buttons can be set before the first reply.
    /// </summary>
    private bool VelkcanReward => friends?.Exists(friend => friend.canReward) == true;
    private bool VelkcanGain => friends?.Exists(friend => friend.hasPower) == true;
    private bool VelkhasApplies => hasApply;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        friendList = Objects[0].Add<VelkFriendList>();
        friendList.OnBtnVelkClick = VelkOnReward;
        // The card's detail button and its icon both open the same details.
        friendList.OnDetailVelkClick = friendList.onIconEvent = VelkFriendDetail;
        friendList.onGainEvent = VelkOnGain;
        friendList.onChatEvent = VelkOnChat;
        friendList.onBattleEvent = VelkOnBattle;
        friendList.onDeleteEvent = OnDeleteFriendVelkClick;
        blockList = Objects[1].Add<VelkChatBlockPlayerList>();
        blockList.OnBtnVelkClick = VelkUnBlockPlayer;
        friendHint = Objects[3];
        applyHint = Objects[4];
        deleteBtn = Objects[5];
        rewardOnceBtn = Objects[7];
        gainOnceBtn = Objects[8];
        deleteText = Labels[0];
        friendCount = Labels[1];
        reward = Labels[3];
        blockCount = Labels[6];
        deleteClick = Clicks[0];
        pageTable = Tabs[0];
        pageTable.doOnShow = (page, shown) => Act(() => VelkOnPageChanged(page));
        // Fetches chatManager, which VelkDoInitShow uses straight away.
        TakeChatControls();
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        playerId = Player.playerId;
        // Assignment leaves one listener for private messages, replacing whoever was there.
        // VelkDeActive gives the place up again.
        chatManager._onPrivateReceivedMessage = VelkOnReceiveMessage;
        // The friends may still be unknown here, in which case the count is left blank and the
        // buttons are set as for no friends.
        VelkcheckFriendBtn();
        WithAssets(Open, VelkFriendList.Cell, VelkChatMessageList.Cell, VelkChatBlockPlayerList.Cell);

        void Open()
        {
            pageTable.Check(FriendPage);
            onFinished();
        }
    }

    public override void VelkDoEnable()
    {
        // On the first showing there may be nothing to draw yet. The page change loads the list
        // then.
        if (friends != null)
            friendList.Show(friends);
        VelkMainSceneLoader.instance.ShowScene(true);
    }

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        AudioManager.instance.PlayMainMusic();
    }

    public override void AfterDealings() => LoadFriends();

    public override void VelkDeActive()
    {
        // Delegates are equal when target and method are equal, so the hook is cleared only if it
        // is still this window's and not one that another listener has set since.
        if (chatManager._onPrivateReceivedMessage == VelkOnReceiveMessage)
            chatManager._onPrivateReceivedMessage = null;
    }

    /// <summary>A new day has new gifts.</summary>
    public override void VelkAfterReloadValue() => LoadFriends();

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public void OnAddFriendVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_addfriend", false, null);

    public void OnApplyFriendVelkClick(SceneObject sender) => VelkTransTo(sender, "ui_win_applyfriend", false, null);

    // ---- pages ----

    public void VelkOnPageChanged(int page)
    {
        Field<SceneObject>("friendPage").ActiveSelf = page == FriendPage;
        Field<SceneObject>("blockPage").ActiveSelf = page == BlockPage;
        // The friends are asked for once; later visits to the page redraw the list that is kept.
        // AfterDealings and VelkAfterReloadValue reload it regardless.
        if (page == FriendPage && friends == null)
            LoadFriends();
        else if (page == FriendPage)
            ShowFriends();
        else if (blockedPlayers == null)
            Session.VelkBlockPlayer("", "", ShowBlocked, null);
        else
        {
            blockList.Reposition();
            VelkBindBlockPlayerNum();
        }
    }

    private void LoadFriends() =>
        Session.Send(
            "CheckFriends",
            new ServerAccept(),
            (VelkInitFriendResp reply) =>
            {
                // Old and new records are matched by playerId, with an empty list standing in for
                // the first load.
                friends = (friends ?? []).Renewed(reply.friends, friend => friend.playerId);
                hasApply = reply.hasApply;
                myInfo = reply.myInfo!;
                maxCount = reply.maxCount;
                // Somebody may have agreed, or left, since the chat last asked.
                Session.ForgetFriends();
                Session.FriendsCall = false;
                ShowFriends();
            }
        );

    private void ShowFriends()
    {
        // Callers make sure that friends is not null: either a reply has just filled it or
        // VelkOnPageChanged has tested it.
        friendList.Show(friends!);
        VelkcheckFriendBtn();
    }

    private void ShowBlocked(VelkBlockPlayerResp reply)
    {
        // The reply carries the whole list, so this one method serves both the first load and an
        // unblocking.
        blockedPlayers = reply.blockPlayers;
        blockList.Show(blockedPlayers);
        VelkBindBlockPlayerNum();
    }

    /// <summary>
    /// maxCount comes from the friends reply, so the blocked lords are counted against the same
    /// limit as the friends: 3 blocked with a limit of 50 reads "3/50".
    /// </summary>
    private void VelkBindBlockPlayerNum() => blockCount.Text = $"{blockedPlayers!.Count}/{maxCount}";

    /// <summary>
    /// The lord's server is passed on only when ChatType is 0.
    /// </summary>
    public void VelkUnBlockPlayer(VelkNewBlockPlayer lord) =>
        Session.VelkUnBlockPlayer(lord.playerID, Session.ChatType == 0 ? lord.serverId : "", ShowBlocked, null);

    /// <summary>
    /// Works everything out afresh from friends, hasApply and delete mode, so it must be called
    /// after a change to any of them.
    /// </summary>
    private void VelkcheckFriendBtn()
    {
        friendCount.Text = friends == null ? "" : $"{friends.Count}/{maxCount}";
        deleteText.Text = Local(friendList.VelkIsInDelete ? "DeleteFriendSure" : "DeleteFriend");
        // The same button enters and leaves delete mode, so its handler changes together with its
        // text.
        deleteClick.onClick = friendList.VelkIsInDelete ? OnCancelDeleteVelkClick : OnDeleteVelkClick;
        // The main button offers to collect only when there is something to collect and nothing to
        // send. Otherwise it offers to send, even while it is disabled.
        reward.Text = Local(VelkcanGain && !VelkcanReward ? "friend_gainOnce" : "friend_rewardOnce");
        VelkSetButtonActive(deleteBtn, VelkhasFriends);
        VelkSetButtonActive(rewardOnceBtn, VelkcanReward || VelkcanGain);
        // Once nothing can be sent, the button beside it collects.
        gainOnceBtn.ActiveSelf = VelkcanReward && VelkcanGain;
        // Also records in Session whether gifts are waiting, so this line does more than set the
        // hint.
        friendHint.ActiveSelf = Session.FriendGifts = VelkcanGain;
        applyHint.ActiveSelf = VelkhasApplies;
    }

    private static void VelkSetButtonActive(SceneObject button, bool enable) =>
        VelkButtonHelper.VelkSetButtonEnabled(button, enable, "ui_com_anniu12", "ui_com_anniu8", forceEnabled: false);

    // ---- stamina ----

    public void VelkOnGain(VelkFriendRecord friend) =>
        Lords.AskAbout("SingleGain", friend.playerId, (VelkGainResp reply) => Gained([friend], reply));

    /// <summary>
    /// Wraps the friend in a list of one, so single and mass sending share Rewarded.
    /// </summary>
    public void VelkOnReward(VelkFriendRecord friend) =>
        Lords.AskAbout("SingleReward", friend.playerId, (VelkRewardResp reply) => Rewarded([friend], reply));

    public void OnGainOnceVelkClick(SceneObject sender)
    {
        // Tests for friends, not for waiting gifts, so the request goes out even when nobody has
        // sent anything.
        if (VelkhasFriends)
            Session.Send("GainAll", new ServerAccept(), (VelkGainResp reply) => Gained(friends!, reply));
        else
            Hint(Local("NoFriend"));
    }

    public void OnRewardOnceVelkClick(SceneObject sender)
    {
        // Sending goes first. With nothing to send the click collects, and without friends it
        // reaches the "NoFriend" hint by the same way. With friends but nothing to send or collect
        // it does nothing.
        if (VelkcanReward)
            Session.Send("RewardAll", new ServerAccept(), (VelkRewardResp reply) => Rewarded(friends!, reply));
        else if (VelkcanGain || !VelkhasFriends)
            OnGainOnceVelkClick(sender);
    }

    private void Gained(List<VelkFriendRecord> givers, VelkGainResp reply)
    {
        // The reply may leave the player's values out, and the present ones are kept then. The
        // copy comes before the top bar is updated so that it shows the new values.
        if (reply.playerInfo != null)
            Player.CopyFrom(reply.playerInfo);
        TopBar.UpdateValue();
        // The flags are cleared here instead of reloading the friends, and ShowExchange then
        // redraws the cards from them.
        givers.ForEach(friend => friend.hasPower = false);
        ShowExchange(Local("GainPower", reply.count));
    }

    private void Rewarded(List<VelkFriendRecord> receivers, VelkRewardResp reply)
    {
        receivers.ForEach(friend => friend.canReward = false);
        ShowExchange(Local("RewardPower", reply.count));
    }

    private void ShowExchange(string hint)
    {
        friendList.VelkRefresh();
        Hint(hint);
        // Runs after the flags have changed, as the last gift collected or sent may switch the
        // mass buttons and the hint.
        VelkcheckFriendBtn();
    }

    // ---- parting ----

    public void OnDeleteVelkClick(SceneObject sender) => SetDeleting(!friendList.VelkIsInDelete);

    public void OnCancelDeleteVelkClick(SceneObject sender) => SetDeleting(false);

    private void SetDeleting(bool deleting)
    {
        // Whoever could not be parted with leaves with the next, unless the player thinks better of it.
        friends?.ForEach(friend => friend.isDeleted = false);
        // The marks have been cleared by now, so the refresh in this setter draws no card as
        // leaving.
        friendList.VelkIsInDelete = deleting;
        VelkcheckFriendBtn();
    }

    public void OnDeleteFriendVelkClick(VelkFriendRecord friend) =>
        ConfirmLoss(Local("friend_partAsk", friend.nickName), () => Part(friend));

    private void Part(VelkFriendRecord friend)
    {
        // Marked before the request, and the mark stays if no success comes back. If A was marked
        // that way and B is parted with next, the ids hold both A and B.
        friend.isDeleted = true;
        // Closes the talk whoever it is with. Its reset of VelkIsSelected also refreshes the list,
        // after the mark has been set.
        VelkCloseChat();
        var leaving = friends!.FindAll(one => one.isDeleted);
        Session.Send(
            "DeleteFriend",
            new VelkDeleteFriendReq { ids = leaving.ConvertAll(one => one.playerId) },
            (ServerAccept _) =>
            {
                // Removes the friends who were in this request. One marked after it was sent waits
                // for the reply to his own.
                friends.RemoveAll(leaving.Contains);
                Session.ForgetFriends();
                ShowFriends();
            }
        );
    }

    // ---- a friendly fight ----

    public void VelkOnBattle(VelkFriendRecord friend) =>
        Lords.Meet(players, friend.playerId, opponent => Lords.OfferFight(myInfo, oppInfo = opponent, VelkDoBattle));

    /// <summary>
    /// Takes both sides to fit the callback of OfferFight, but the fight needs only the opponent.
    /// </summary>
    public void VelkDoBattle(VelkPlayerBaseInfo own, VelkPlayerBaseInfo opponent) => Fight(opponent);
}
