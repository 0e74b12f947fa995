/*
 * Keeps up the player's friendships and leads a tour through the friend and chat screens. Claim
 * works once a day: it fills up the list of friends if that is short, sends gifts and collects
 * those received, with its requests going through the private Ask. InChat and PressLine are open
 * to other classes and work inside the chat window, which they search directly instead of
 * following a path of screens. Where a control or a line is missing, they throw WayGone.
 */
using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class FriendHabits : Habits
{
    /// <summary>One more gift a day could not be collected.</summary>
    private const int EnoughFriends = 10;

    /// <summary>The day on which he last called on them.</summary>
    private DateOnly servedOn;

    public override IEnumerable<Sight> Sights =>
        [
            new("ui_win_friend", "friend"),
            new("ui_win_friend.talk", _ => Talk()),
            new("ui_win_friend.blocked", Blocked),
            new("ui_win_friendbattle.friend", "friend", "Spar") { Staged = true },
            new("ui_win_addfriend", "friend", "AddFriend"),
            new("ui_win_applyfriend", "friend", "ApplyFriend"),
            new("ui_win_chat", _ => OldChat()) { OldChat = true },
            new("ui_win_chat.channels", _ => OldChat("SelectChat")) { OldChat = true },
            new("ui_win_chat.lord", _ => PressOldLine()) { OldChat = true },
        ];

    /// <summary>It begins a fight.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_friendbattle/Battle"];

    /// <summary>Presses controls of the chat window, which is no screen.</summary>
    public static void InChat(params string[] controls)
    {
        // Names are pressed in the order given. Settle runs before each search, because a control
        // may appear only as the result of the click before it.
        foreach (string name in controls)
        {
            Settle();
            // A control that exists but can't be touched counts as missing, since a click at its
            // place wouldn't reach it.
            if (VelkChatWindow.instance.Object.Find(name) is not { } control || !CanTouch(control))
                throw new WayGone($"The chat shows no {name}.");
            Click(PlaceOf(control));
        }
        Settle();
    }

    /// <summary>The last one of the open chat window that fits.</summary>
    public static void PressLine(Func<ChatRecord, bool> fits)
    {
        // A line that has just come moves the others.
        Settle();
        // Inactive lines are left out, and FindLast searches from the end, so of several lines
        // that fit the last one is pressed.
        var lines = VelkChatWindow.instance.Object.Find("Lines")!.GetBelow<VelkChatMessageItem>(inactive: false);
        var line =
            lines.FindLast(line => fits(line.VelkValue) && CanTouch(line.Object)) ?? throw new WayGone("Nobody has said it.");
        Click(PlaceOf(line.Object));
        Settle();
    }

    /// <summary>
    /// Waits for the send button after the last press, so the sight isn't taken before the chat is
    /// there.
    /// </summary>
    private static void Talk()
    {
        Sight.Follow("friend", "Talk");
        Until(() => Shows("SendMessage"));
    }

    /// <summary>
    /// The rival is blocked before the window opens, so that the page has somebody to show. Index 2
    /// then picks the page.
    /// </summary>
    private static void Blocked(PlayedGame game)
    {
        Session.VelkBlockPlayer(Server.Rivals.Id(1), "", null, null);
        Sight.Follow("friend");
        UIController.instance.uiManager!.Object.GetBelow<UIPageTable>()[0].Check(2);
    }

    private static void OldChat(params string[] controls)
    {
        // Checked ahead of the path, so that a locked chat is reported with its reason and not as
        // a missing button.
        if (!Features.Chat.IsOpen)
            throw new WayGone("The chat is not open yet.");
        Sight.Follow(["liaotian", .. controls]);
    }

    private static void PressOldLine()
    {
        OldChat();
        var rows = UIController.instance.uiManager!.Object.GetBelow<VelkChatRowProp>();
        // The player's own lines are passed over. At least one touchable line by somebody else
        // must be on the screen.
        Click(PlaceOf(rows.FindLast(row => row.VelkSenderId != Session.VelkPlayerInfo.playerId && CanTouch(row.Object))!.Object));
    }

    /// <summary>He seeks friends until their gifts fill the day's limit, and leaves those who ask him later waiting.</summary>
    public override void Claim(SteadyPlayer player)
    {
        // The order matters: IsDue marks the day as served, and is not reached while the feature
        // is closed. The day on which friends open is therefore still due.
        if (!Features.Friends.IsOpen || !IsDue(player))
            return;
        var friends = Ask<ServerAccept, VelkInitFriendResp>(player, "CheckFriends", new()).friends;
        // With 9 friends he still accepts and asks; with 10 he goes straight to the gifts.
        if (friends.Count < EnoughFriends)
        {
            // Those who have asked him are accepted first, and then he applies to all the lords
            // that the refreshed list offers.
            Ask<ServerAccept, VelkAllAgreeResp>(player, "AgreeAll", new());
            var offered = Ask<ServerAccept, VelkRefreshFriendResp>(player, "RefreshFriend", new()).players;
            Ask<VelkMultApply, VelkMultApplyResp>(
                player,
                "MultApply",
                new() { targetIds = offered.ConvertAll(lord => lord.playerId) }
            );
        }
        Ask<ServerAccept, VelkRewardResp>(player, "RewardAll", new());
        // The reply carries the player's new figures, which are copied into the session so that
        // later decisions in the round see them.
        Session.VelkPlayerInfo.CopyFrom(Ask<ServerAccept, VelkGainResp>(player, "GainAll", new()).playerInfo!);
    }

    /// <summary>Once a day.</summary>
    private bool IsDue(SteadyPlayer player)
    {
        // The comparison must come before the date is overwritten. The method changes what it
        // tests: a second call on the same day returns false.
        bool isDue = servedOn != player.Today;
        servedOn = player.Today;
        return isDue;
    }

    /// <summary>
    /// Turns a request with a callback into a call that returns its reply: player.Ask supplies the
    /// answer callback that VelkHttpRequest is given.
    /// </summary>
    private static TReply Ask<TRequest, TReply>(SteadyPlayer player, string name, TRequest request)
        where TRequest : class =>
        player.Ask<TReply>(answer => Session.VelkHttpRequest(name, request, answer, null, true, true, true));
}
