/*
 * Offers lords to befriend and keeps them in addFriends, which is replaced as a whole and not
 * edited in place. A refresh, a search, a single application and a mass application each end in
 * Show, which stores the new list, sets the ApplyOnce button and draws the cells. The list
 * survives between showings, so enabling the screen asks the server just while it is still null.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Lords whom the player might befriend, and the search for one by his name.</summary>
public sealed class addfriendVelkUIManager : LordsScreen
{
    private VelkAddFriendList addFriendList = null!;
    private TextInput input = null!;

    /// <summary>Null until they have been asked for.</summary>
    private List<VelkPlayerRecord>? addFriends;

    public override string VelkgroupName => friendVelkUIManager.Group;

    /// <summary>
    /// Null and empty both count as nobody to apply to, which also guards the addFriends! in
    /// OnApplyOnceVelkClick.
    /// </summary>
    private bool canApply => addFriends is { Count: > 0 };

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        addFriendList = Objects[0].Add<VelkAddFriendList>();
        addFriendList.OnDetailVelkClick = VelkFriendDetail;
        addFriendList.OnBtnVelkClick = VelkApplyFriend;
        input = Inputs[0];
    }

    public override void VelkDoEnable() => LoadList();

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void LoadList()
    {
        // Tests for null, not for emptiness: after a mass application has emptied the list,
        // reopening the screen leaves it empty until the player refreshes.
        if (addFriends == null)
            OnRefreshVelkClick(Object);
    }

    public void OnRefreshVelkClick(SceneObject sender) =>
        Session.Send("RefreshFriend", new ServerAccept(), (VelkRefreshFriendResp reply) => Show(reply.players, fromStart: true));

    public void onSearchVelkClick(SceneObject sender)
    {
        // Kept in a local because Found runs later, when the field may hold something else.
        string text = input.Text;
        if (text == "")
            Hint(Local("NullSearchFriendInput"));
        else
            Lords.AskAbout<VelkSearchResult>("SearchFriend", text, Found);

        void Found(VelkSearchResult result)
        {
            // The record is read for status 0 alone, and the one lord found then replaces the
            // whole list. Another status picks its message by number, so 4 gives "FriendStatus_4".
            if (result.status == 0)
                Show([result.record!], fromStart: true);
            else
                Hint(Local($"FriendStatus_{result.status}", text));
        }
    }

    public void VelkApplyFriend(VelkPlayerRecord lord) =>
        Lords.Apply(lord.playerId, lord.nickName, () => Show(addFriends!.FindAll(other => other.playerId != lord.playerId)));

    public void OnApplyOnceVelkClick(SceneObject sender)
    {
        if (canApply)
            Session.Send<VelkMultApply, VelkMultApplyResp>(
                "MultApply",
                new() { targetIds = addFriends!.ConvertAll(lord => lord.playerId) },
                Applied
            );
        else
            Hint(Local("NoFriendToApply"));

        void Applied(VelkMultApplyResp reply)
        {
            Session.ForgetFriends();
            // Compares the number of applications made with the lords listed. With five listed, a
            // count of 5 empties the list, while 3 leads to the check below.
            if (reply.count == addFriends!.Count)
            {
                Hint(Local("friend_appliedAll", reply.count));
                Show([]);
                return;
            }
            // Either he has no place for another friend, or too many wait for one of them.
            Session.Send(
                "CheckFriends",
                new ServerAccept(),
                (VelkInitFriendResp own) =>
                {
                    // With 50 friends and a maxCount of 50 the player is told he is full. With 49
                    // he sees how many applications went out.
                    bool isFull = own.friends.Count >= own.maxCount;
                    Hint(isFull ? Local("FriendStatus_4") : Local("friend_appliedAll", reply.count));
                    // Lords who are friends by now drop out and the others stay, so they can be
                    // tried again.
                    Show(addFriends.FindAll(lord => !own.friends.Exists(friend => friend.playerId == lord.playerId)));
                }
            );
        }
    }

    private void Show(List<VelkPlayerRecord> lords, bool fromStart = false)
    {
        // Stored first, because canApply on the next line reads it.
        addFriends = lords;
        VelkButtonHelper.VelkSetButtonEnabledOrange(Object.Find("ApplyOnce")!, canApply, forceEnabled: true);
        // The lambda reads the field when it runs, so if a newer list has arrived by then, that
        // one is drawn.
        WithAssets(() => addFriendList.Show(addFriends, fromStart), VelkAddFriendList.Cell);
    }
}
