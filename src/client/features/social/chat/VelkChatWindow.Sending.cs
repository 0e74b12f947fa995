/*
 * Chooses the channel of a line, shows what it costs and sends it. Setting VelkCurrentChatType
 * refreshes the placeholder, the channel button and the price; the send button runs its checks and
 * hands the text to Send. Legion and private lines go straight to the chat manager, while the horn
 * channels first ask the game server and are broadcast once it agrees. IsSendingMsg and draft
 * follow the line on its way: OnOwnLine closes it as heard, TakeBack as refused.
 */
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Client;

// Where a line goes, and what it costs.
public sealed partial class VelkChatWindow
{
    public const string KEY_XIAOLABA = "item_xiaohao_xiaolaba",
        KEY_DALABA = "item_xiaohao_dalaba",
        KEY_JINLABA = "item_xiaohao_jinlaba";
    private const float SecondsBetweenLines = 3;

    /// <summary>Shouting takes a VIP level above this.</summary>
    private readonly int _limitVipLevel = -1;

    private TextInput _input = null!;
    private ChatField draft = null!;
    private Sprite sprite_bg = null!;
    private SceneObject _noPrivateChatBtnWindow = null!,
        _currentSendMessageTypeBtn = null!,
        _noPrivateWindowlegionBtn = null!,
        _containPrivateWindowlegionBtn = null!,
        _privateChatBtn = null!,
        _nativeServerBtn = null!,
        _worldBtn = null!,
        _vipBtn = null!,
        _legionBtn = null!;
    private OnClickWrapper nativeServerBtn = null!;

    private int _currentChatType = ChatGroup_Zone;
    /// <summary>
    /// Blocks a second press while a horn or private line is unanswered. Typing or changing the
    /// channel lifts it as well.
    /// </summary>
    private bool IsSendingMsg;
    /// <summary>
    /// Starts one interval in the past, so a press at clock 0 gives 0 - (-3) = 3 and is allowed.
    /// </summary>
    private float lastClickTime = -SecondsBetweenLines;

    /// <summary>A line of the player to whom private ones go.</summary>
    private ChatRecord? curPrivatePlayer;
    private SceneObject? viewObj;

    public int VelkCurrentChatType
    {
        get => _currentChatType;
        set
        {
            // Stored first, because the placeholder, the channel button and the price are worked
            // out from this field.
            _currentChatType = value;
            IsSendingMsg = false;
            ShowPlaceholder();
            _noPrivateChatBtnWindow.ActiveSelf = false;
            ShowChannelFace();
        }
    }

    /// <summary>
    /// Key of the item the current channel uses up, or null where a line is free, as for legion and
    /// private. It follows the channel at the moment of reading, so code that waits for an answer
    /// must keep its own copy.
    /// </summary>
    private string? Horn =>
        _currentChatType switch
        {
            ChatGroup_Zone => KEY_XIAOLABA,
            ChatGroup_AllZone => KEY_DALABA,
            ChatGroup_Vip => KEY_JINLABA,
            _ => null,
        };

    private void TakeSendControls()
    {
        _input = Inputs[0];
        draft = new(_input);
        _input.Changed += _ => IsSendingMsg = false;
        sprite_bg = Sprites[4];
        _noPrivateChatBtnWindow = Objects[6];
        _currentSendMessageTypeBtn = Objects[8];
        _privateChatBtn = Objects[11];
        _nativeServerBtn = Objects[12];
        _worldBtn = Objects[13];
        _vipBtn = Objects[14];
        _legionBtn = Objects[15];
        _noPrivateWindowlegionBtn = Objects[24];
        _containPrivateWindowlegionBtn = Objects[25];
        nativeServerBtn = Clicks[11];
        // Most channel buttons exist twice, once in each form of the choice window, and both
        // copies share a handler.
        Clicks[10].onClick = Clicks[25].onClick = VelkOnCurrentSendMessageTypeBtnVelkClick;
        Clicks[11].onClick = Clicks[17].onClick = VelkOnNativeServerBtnVelkClick;
        Clicks[12].onClick = Clicks[16].onClick = VelkOnLegionBtnVelkClick;
        Clicks[13].onClick = Clicks[18].onClick = VelkOnVipBtnVelkClick;
        Clicks[14].onClick = Clicks[19].onClick = VelkOnWorldBtnVelkClick;
        Clicks[15].onClick = VelkOnPrivateChatBtnVelkClick;
        Clicks[21].onClick = VelkOnSendBtnVelkClick;
        _currentSendMessageTypeBtn.ActiveSelf = true;
    }

    // ---- the channel ----

    public void VelkOnNativeServerBtnVelkClick(SceneObject sender) => VelkCurrentChatType = ChatGroup_Zone;

    public void VelkOnWorldBtnVelkClick(SceneObject sender) => VelkCurrentChatType = ChatGroup_AllZone;

    public void VelkOnLegionBtnVelkClick(SceneObject sender) => VelkCurrentChatType = ChatGroup_Legion;

    public void VelkOnPrivateChatBtnVelkClick(SceneObject sender) => VelkCurrentChatType = ChatGroup_Private;

    public void VelkOnVipBtnVelkClick(SceneObject sender) => VelkCurrentChatType = ChatGroup_Vip;

    public void VelkOnCurrentSendMessageTypeBtnVelkClick(SceneObject sender)
    {
        if (!HasChoiceOfChannels)
            return;
        bool offersAll = _curMsgType == AllTab;
        nativeServerBtn.Object.ActiveSelf = offersAll;
        _noPrivateWindowlegionBtn.ActiveSelf = offersAll && _hadJoinLegion;
        // The background fits the buttons on offer: 135 without the zone and legion buttons, 197
        // with the zone button, 250 with both. Half the height becomes the upward offset, so 250
        // puts it at 125.
        sprite_bg.Height =
            !offersAll ? 135
            : _hadJoinLegion ? 250
            : 197;
        // It stands on the button.
        sprite_bg.Object.LocalPosition = new(0, sprite_bg.Height / 2, 0);
        _noPrivateChatBtnWindow.ActiveSelf = !_noPrivateChatBtnWindow.ActiveSelf;
    }

    /// <summary>
    /// On the other tabs OnTab has fixed the channel already, and the button that opens the choice
    /// does nothing.
    /// </summary>
    private bool HasChoiceOfChannels => _curMsgType is AllTab or ChatGroup_AllZone;

    /// <summary>
    /// At most one of the five buttons is on, the one of the current channel. The choice depends on
    /// _curMsgType instead, so a change of tab must be stored before this runs, as OnTab does.
    /// </summary>
    private void ShowChannelFace()
    {
        _nativeServerBtn.ActiveSelf = _currentChatType == ChatGroup_Zone;
        _worldBtn.ActiveSelf = _currentChatType == ChatGroup_AllZone;
        _legionBtn.ActiveSelf = _currentChatType == ChatGroup_Legion;
        _privateChatBtn.ActiveSelf = _currentChatType == ChatGroup_Private;
        _vipBtn.ActiveSelf = _currentChatType == ChatGroup_Vip;
        Field<SceneObject>("choice").ActiveSelf = HasChoiceOfChannels;
        ShowPrice();
    }

    /// <summary>
    /// Also runs when the player's info changes and after an answer, so the count shown keeps up
    /// with the package.
    /// </summary>
    private void ShowPrice()
    {
        var icon = Field<Sprite>("horn");
        icon.Object.ActiveSelf = Horn != null;
        VelkAtlasHelper.VelkBindDropSprite(icon, Horn);
        Field<Label>("price").Text =
            Horn == null
                ? Local("chat_free")
                : Local("chat_price", VelkDropHelper.VelkDropTitle(Horn), Session.VelkGetPackageItemNum(Horn));
    }

    /// <summary>
    /// In a private talk it names the partner, or asks for one while curPrivatePlayer is null; any
    /// other channel has the common text.
    /// </summary>
    private void ShowPlaceholder() =>
        _input.Placeholder!.Text =
            _currentChatType != ChatGroup_Private ? Local("chatInputNormalDefault")
            : curPrivatePlayer == null ? Local("chatInputPrivateDefault")
            : Local("chat_chatingWith", curPrivatePlayer.content.nickName);

    // ---- sending ----

    public void VelkOnSendBtnVelkClick(SceneObject sender)
    {
        string text = draft.Text;
        // The clock is asked last because a passed check starts a new interval. A press with no
        // text, or with a line still under way, therefore costs the player no waiting time.
        if (IsSendingMsg)
            Hint(Local("chat_sendingMsg"));
        else if (!Features.Chat.Admits())
            return;
        else if (text == "")
            Hint(Local("chat_msgIsNull"));
        else if (!VelkCheckClickTime())
            Hint(Local("chat_frequencyTooFast"));
        else
            Send(text);
    }

    private bool VelkCheckClickTime()
    {
        // After a line at 10, a press at 12 is refused and leaves the time at 10, while one at 13
        // passes, since 3 is not below 3. The time is stored before Send looks for a horn, so a
        // press that fails there counts too.
        if (Clock.Real - lastClickTime < SecondsBetweenLines)
            return false;
        lastClickTime = Clock.Real;
        return true;
    }

    private void Send(string text)
    {
        // The guards do more than test: they show the alert for what is lacking. When one fails no
        // other case matches, and the draft stays untouched.
        switch (_currentChatType)
        {
            case ChatGroup_Zone when HasHorn("chat_buyxiaolaba"):
                VelkSendChatRequestServer(text, () => chatManager.chatZone(ChatGroup_Zone, text));
                break;
            case ChatGroup_AllZone when HasHorn("chat_buydalaba"):
                VelkSendChatRequestServer(text, () => chatManager.chatAll(ChatGroup_AllZone, text));
                break;
            // The single & runs both checks, so somebody short of both level and horn is told of
            // both.
            case ChatGroup_Vip when IsHonouredEnough() & HasHorn("chat_buyjinlaba"):
                VelkSendChatRequestServer(text, () => chatManager.chatVip(ChatGroup_Vip, text));
                break;
            case ChatGroup_Legion:
                // No answer is awaited here. The draft is closed when the player's own line comes
                // back through VelkOnReceivedMessageClick.
                draft.Send();
                chatManager.chatLegion(ChatGroup_Legion, text);
                break;
            case ChatGroup_Private when curPrivatePlayer?.content is { } partner:
                IsSendingMsg = true;
                draft.Send();
                // Refused gets the text back if the line is turned down; a line that arrives ends
                // in OnOwnLine.
                chatManager.chatFriend(ChatGroup_Private, partner.zone, partner.playerId, partner.nickName, text, Refused);
                break;
            case ChatGroup_Private:
                Hint(Local("chatInputPrivateDefault"));
                break;
        }
    }

    private bool IsHonouredEnough()
    {
        // With the limit at -1, even level 0 passes, as 0 > -1.
        if (Player.VipLevel > _limitVipLevel)
            return true;
        string title = Local("BuyTitle");
        CurrentScreen.VelkShowAlertView(title, Local("chat_limitVipLevel"), Local("sure"), null, "", null, false);
        return false;
    }

    /// <param name="lack">Key of what he is told without one.</param>
    private bool HasHorn(string lack)
    {
        // Asked just for the three channels that have a horn, so Horn is not null here.
        if (Session.VelkGetPackageItemNum(Horn) > 0)
            return true;
        VelkShowAlertView(lack);
        return false;
    }

    private void VelkShowAlertView(string key) =>
        CurrentScreen.VelkShowAlertView(Local("BuyTitle"), Local(key), "", null, Local("sure"), GoShopping, false);

    private void GoShopping()
    {
        // The shop opens under the same flag as battles; while it is off, the button leads
        // nowhere.
        if (EnableChatBattle)
            CurrentScreen.VelkChangeWindow(CurrentScreen.Object, storeVelkUIManager.With("yuanbao"), false, null);
    }

    /// <summary>The game server takes the horn and carries the line.</summary>
    private void VelkSendChatRequestServer(string text, Action broadcast)
    {
        IsSendingMsg = true;
        draft.Send();
        // Channel and item are fixed now, because the player may turn to another channel before
        // the answer comes. HasHorn has just found a count above zero, which is why the item is
        // taken to exist.
        int channel = _currentChatType;
        var horns = Session.VelkGetPackageItem(Horn)!;
        Session.VelkdoNewChat(
            new()
            {
                time = $"{DateTime.Now}",
                content = text,
                chatType = channel,
            },
            Answered,
            Lost
        );

        void Answered(VelkChatInfo reply)
        {
            // The window may be gone by the time the server answers.
            if (!Exists)
                return;
            // The new count is taken from the field of the channel the line was sent on. A
            // silenced reply leaves the old count.
            if (reply is { success: true, silenced: false })
                horns.count = channel switch
                {
                    ChatGroup_Zone => reply.num_xiaolaba,
                    ChatGroup_AllZone => reply.num_dalaba,
                    _ => reply.num_jinlaba,
                };
            if (reply.success)
            {
                VelkCheckCallOutGift(reply);
                // The others hear the line only after the game server has accepted it.
                broadcast();
                // It has been heard, even if his own chat line is down.
                OnOwnLine();
            }
            else
                TakeBack();
            // Has to follow the new count, or the label would show the old one.
            ShowPrice();
            if (reply.silenced)
                Hint(Local("chatsilencedhour", reply.silenceHour));
        }

        void Lost()
        {
            // A lost request frees the button and hands the draft back, as a refusal does.
            if (Exists)
                TakeBack();
        }
    }

    private void VelkCheckCallOutGift(VelkChatInfo reply) =>
        ChatRules.CheckCallOutGift(
            reply,
            Object,
            viewObj,
            view =>
            {
                viewObj = view;
                var own = view.GetBelow<Panel>();
                // The gift view must lie in front of the rest of the window. Its own panels are
                // left out of the maximum and then stacked above it in order: with 40 as the
                // highest other depth they get 41, 42 and so on.
                int front = Object.GetBelow<Panel>().Except(own).Max(panel => panel.Depth);
                foreach (var (position, panel) in own.Index())
                    panel.Depth = front + position + 1;
            }
        );

    /// <summary>
    /// The reason arrives as a key for Local, not as finished text.
    /// </summary>
    private void Refused(string why)
    {
        if (!Exists)
            return;
        TakeBack();
        Hint(Local(why));
    }

    /// <summary>The line has not been said, and can be sent again.</summary>
    private void TakeBack()
    {
        IsSendingMsg = false;
        draft.Refused();
    }

    /// <summary>
    /// Can run twice for one line, once on the server's answer and once when the line itself comes
    /// back, so it must stand repetition. Clearing chatContent keeps VelkInitMyBaseInfo from
    /// putting the sent text into the input again.
    /// </summary>
    private void OnOwnLine()
    {
        chatContent = null;
        IsSendingMsg = false;
        draft.Heard();
    }
}
