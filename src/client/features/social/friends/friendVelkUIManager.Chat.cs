/*
 * Runs the talk with one friend on the sliding panel. VelkOnChat marks the friend, fills Partner
 * and starts the door, and OpenChatWindow then shows the talk once the door has arrived. From then
 * on VelkOnReceiveMessage appends the lines that belong to Partner. VelkCloseChat undoes all of
 * this. TakeChatControls must have run before any of it, and playerId must be set for own lines to
 * be recognised.
 */
using System.Collections;
using Banners.Client.Library;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// The talk with one friend, on a panel that slides out beside the list.
public sealed partial class friendVelkUIManager
{
    private ChatManager chatManager = null!;
    private SceneObject chat = null!;
    private Label title = null!;
    private ChatField draft = null!;
    private VelkChatMessageList messageList = null!;
    private SlidingDoor windowAni = null!;

    private string playerId = "";

    /// <summary>Names the friend who is talked to.</summary>
    private readonly ChatRecord ClickStrangerMsg = new();
    private List<ChatRecord> currentChatMsgList = [];
    /// <summary>
    /// Stays false while the door first opens. A line that comes in then is not appended, as
    /// OpenChatWindow gathers the talk from the history afterwards.
    /// </summary>
    private bool isShowChatWindow;

    private ChatContent Partner => ClickStrangerMsg.content;

    private void TakeChatControls()
    {
        chatManager = ChatManager.instance;
        chat = Objects[9];
        messageList = Objects[10].Add<VelkChatMessageList>();
        title = Labels[2];
        draft = new(Inputs[0]);
        windowAni = Field<SceneObject>("door").Add<SlidingDoor>();
    }

    public void VelkOnChat(VelkFriendRecord friend)
    {
        if (friend.isSelected)
            return;
        // Cleared ahead of the branch, so the hint goes out whether the talk opens here or in the
        // chat window.
        friend.hasChat = false;
        // The panel needs the chat window's line.
        if (Session.ChatType != 0)
        {
            friendList.VelkUpdateValue(friend);
            VelkShowWindow(Object, chatVelkUIManager.With(friend.playerId, friend.nickName), false, null);
            return;
        }
        Lords.TellThatRead(friend.playerId);
        // Clears the mark on all friends, so it has to come before the new one is set.
        friendList.VelkIsSelected = false;
        friend.isSelected = true;
        friendList.VelkUpdateValue(friend);
        // Partner must be filled before the talk is gathered, because IsOfTalk compares records
        // with it.
        Partner.playerId = friend.playerId;
        Partner.nickName = friend.nickName;
        Partner.zone = Session.VelkserverDbName;
        Partner.friendPlayerId = playerId;
        title.Text = Local("ChatWith", friend.nickName);
        windowAni.Play(forward: true);
        // Started under its name so that VelkCloseChat can stop it.
        StartAnew(OpenChatWindow(), nameof(OpenChatWindow));
    }

    private IEnumerator OpenChatWindow()
    {
        yield return Wait.Seconds(SlidingDoor.Seconds);
        chat.ActiveSelf = isShowChatWindow = true;
        VelkUpdateChatContent(null);
    }

    public void OnChatCloseBtnVelkClick(SceneObject sender) => VelkCloseChat();

    public void VelkCloseChat()
    {
        // Stopped first, or an opening still waiting would show the chat after it was closed.
        Stop(nameof(OpenChatWindow));
        chat.ActiveSelf = isShowChatWindow = false;
        windowAni.Play(forward: false);
        friendList.VelkIsSelected = false;
    }

    /// <param name="record">A new line; without one the talk is gathered from the history.</param>
    public void VelkUpdateChatContent(ChatRecord? record)
    {
        // The list comes from FindAll and is separate from chatItems, so adding a line here leaves
        // the history unchanged.
        if (record != null)
            currentChatMsgList.Add(record);
        else
            currentChatMsgList = chatManager.chatItems.FindAll(IsOfTalk);
        messageList.ShowEnd(currentChatMsgList, record != null);
        Field<SceneObject>("silence").ActiveSelf = currentChatMsgList.Count == 0;
    }

    /// <summary>
    /// A private line belongs to the talk if the partner wrote it or received it. With partner "7",
    /// both a line from 7 and the player's own line to 7 match.
    /// </summary>
    private bool IsOfTalk(ChatRecord record) =>
        record.chatType == ChatGroup.ChatGroup_Private
        && (record.content.playerId == Partner.playerId || record.content.friendPlayerId == Partner.playerId);

    public void VelkOnReceiveMessage(ChatRecord record)
    {
        // The player's own line has come back, which tells the draft that it arrived.
        if (record.content.playerId == playerId)
            draft.Heard();
        if (isShowChatWindow && IsOfTalk(record))
            VelkUpdateChatContent(record);
    }

    public void OnSendMessageVelkClick(SceneObject sender)
    {
        if (!Features.Chat.Admits())
            return;
        string text = draft.Text;
        draft.Send();
        if (text == "")
            Hint(Local("chat_msgIsNull"));
        else
            chatManager.chatFriend(ChatGroup.ChatGroup_Private, Partner.zone, Partner.playerId, Partner.nickName, text, Refused);

        void Refused(string why)
        {
            // The refusal may come after the window has closed, when the draft and the hint no
            // longer matter.
            if (Closed)
                return;
            draft.Refused();
            Hint(Local(why));
        }
    }
}

/// <summary>Slides its object from where the window has put it to the middle of its parent, and back out of sight.</summary>
internal sealed class SlidingDoor : Component
{
    public const float Seconds = 0.2f;

    private System.Numerics.Vector3 away;
    private bool opens;
    private float openness;

    protected override void Wake()
    {
        // The place given by the window is remembered before Update first moves the object.
        away = Object.LocalPosition;
        Object.ActiveSelf = false;
    }

    public void Play(bool forward)
    {
        opens = forward;
        // Opening shows the object at once. Closing leaves it active so that it can still slide,
        // and Update hides it at the end.
        Object.ActiveSelf |= forward;
    }

    protected override void Update()
    {
        // A frame of 0.05 seconds moves openness by 0.25, so four such frames do the whole way.
        // Turning round midway goes on from the present place.
        openness = Math.Clamp(openness + (opens ? Clock.Delta : -Clock.Delta) / Seconds, 0, 1);
        // The squared remainder slows the door near the middle: at openness 0.5 a quarter of the
        // distance is left.
        Object.LocalPosition = away * (1 - openness) * (1 - openness);
        Object.ActiveSelf = opens || openness > 0;
    }
}
