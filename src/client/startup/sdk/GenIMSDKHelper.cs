/*
 * Keeps the chat of the running game in memory and plays the part of a messenger without sending
 * anything to one. OnLogin stores who the player is and fetches his friends; the send methods then
 * build a message with Outgoing, add it to the history and report it through OnSendMsgRespAction
 * before they return. Messages of channels and friends share one history, while private ones are
 * also filed by partner. That filing depends on the current partner, which SendPrivateChatMsg and
 * InitFriendChatHistoryMsg set. Logout empties the histories and drops the callbacks.
 */
using System.Text.Json;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Voice and text chat of a publisher. Here a message is kept and reported as sent at once; there is no voice, and the
/// channel's history comes from the game's server.
/// </summary>
public sealed class GenIMSDKHelper : SingletonBehaviour<GenIMSDKHelper>
{
    /// <summary>
    /// Limits the list of each partner in AddFriendMsg, not the common history.
    /// </summary>
    private const int KeptPerFriend = 30;
    private const string worldWildcard = "0x001",
        nativeServerWildcard = "0x002",
        vipWildcard = "0x003",
        armyWildcard = "army_";

    /// <summary>
    /// Read in both directions, by wildcard and by type, so a new channel needs just one more row.
    /// The first match wins, and wildcards and types must therefore stay unique. Private chat has
    /// no row on purpose: it is what GetChatTypeByWildcard gives when nothing matches.
    /// </summary>
    private static readonly (string Wildcard, VelkNewChatType Type)[] channels =
    [
        (armyWildcard, VelkNewChatType.Legion),
        (worldWildcard, VelkNewChatType.World),
        (nativeServerWildcard, VelkNewChatType.NativeServer),
        (vipWildcard, VelkNewChatType.Vip),
    ];

    public Action<IMMessage>? OnReceiveChannelMsgAction,
        OnSendMsgRespAction,
        OnReceiveSystemMsgAction,
        OnReceiveStrangersChatMessageAction;
    /// <summary>
    /// Must be set before InitFriendChatHistoryMsg is called, or the history goes to nobody.
    /// ClearFriendInfo, RemoveFriend and Logout set it back to null.
    /// </summary>
    public Action<List<IMMessage>>? OnGetFriendChatHistoryAction;
    public bool IsGotChatWindowHistoryMsgs;
    public List<VelkFriendRecord> FriendsList = [];

    private readonly Dictionary<string, Action<IMMessage>> onReceiveFriendMsgActionList = [];
    /// <summary>
    /// Channel and private messages together, in the order in which they were added. It has no
    /// limit and grows until Logout.
    /// </summary>
    private readonly List<IMMessage> _chatHistoryMessage = [];
    /// <summary>
    /// Keyed by the partner's player id, whoever wrote the message. GetFriendHistoryMsgList makes
    /// the entries when they are first asked for.
    /// </summary>
    private readonly Dictionary<string, List<IMMessage>> _friendsChatMessage = [];
    private string serverId = "",
        userId = "",
        myPlayerId = "",
        nickName = "",
        armyId = "";
    /// <summary>
    /// True while the history callback runs, so that a call from inside it returns at once and does
    /// not recurse.
    /// </summary>
    private bool _GettingFriendChatHistoryMsg;
    /// <summary>
    /// The player id here decides where the player's own messages are filed, since such a message
    /// names its sender but not the id of the person it was written to.
    /// </summary>
    private string _currentPrivatChatPlayerId = "",
        _currentPrivatChatNickname = "",
        _currentWildcard = "";
    private VelkNewChatType _currentChatType;
    private IMWindowType _currentIMWindowType;

    public string? Channel => GenSDKHelper.instance.Channel;
    public string ChatChannel => ResourceManager.instance.LoadConfig().Text("chatChannel", "");
    public string HeadTexture { private get; set; } = "";
    public int VIPLevel { private get; set; }

    // The messenger needs no setting up.
    public void RegisterCallback() { }

    public void DoInit() { }

    public void SetCurrentIMWindowType(IMWindowType type) => _currentIMWindowType = type;

    public void JoinOrCreateArmy(string legionId) => armyId = legionId;

    public void QuitArmy(string legionId) { }

    /// <summary>
    /// The values stored here go into the sender JSON of RegenAttachMessage, and playerId also
    /// tells AddFriendMsg which messages are the player's own. It must be the id that
    /// VelkPlayerInfo gives, because Outgoing signs messages with that one.
    /// </summary>
    public void OnLogin(
        string serverId,
        string userId,
        string playerId,
        string nickname,
        string headTexture,
        int vipLevel,
        string legionId,
        Action? onFinished
    )
    {
        (this.serverId, this.userId, myPlayerId, nickName, HeadTexture, VIPLevel, armyId) = (
            serverId,
            userId,
            playerId,
            nickname,
            headTexture,
            vipLevel,
            legionId
        );
        InitFriendIdList();
    }

    public void InitFriendIdList()
    {
        // An already filled list is not fetched again. A player without friends has an empty list
        // and so is looked up at each call.
        if (FriendsList.Count == 0)
            VelkHttpWrapper.instance.VelkGetFriends(friends => FriendsList = friends);
    }

    public void Logout()
    {
        _chatHistoryMessage.Clear();
        _friendsChatMessage.Clear();
        // An empty list makes the next InitFriendIdList ask the server again, which the next
        // player needs.
        FriendsList = [];
        OnReceiveChannelMsgAction = OnSendMsgRespAction = OnReceiveSystemMsgAction = OnReceiveStrangersChatMessageAction = null;
        ClearFriendInfo();
        IsGotChatWindowHistoryMsgs = false;
    }

    public VelkNewChatType GetChatTypeByWildcard(string wildcard)
    {
        foreach (var channel in channels)
            if (channel.Wildcard == wildcard)
                return channel.Type;
        Log.Info("the left wildcard = " + wildcard);
        // An unknown wildcard counts as private chat and is logged; it is not an error for the
        // caller.
        return VelkNewChatType.PrivateChat;
    }

    /// <summary>
    /// The reverse of GetChatTypeByWildcard for the four channels. Private chat is not among them,
    /// so it is logged and gives an empty text.
    /// </summary>
    public string GetWildcardByChatType(VelkNewChatType type)
    {
        foreach (var channel in channels)
            if (channel.Type == type)
                return channel.Wildcard;
        Log.Info("Wrong input!!!! type = " + (int)type);
        return "";
    }

    public void SendChannelChatMsg(VelkNewChatType chatType, int messageType, string text)
    {
        (_currentChatType, _currentWildcard) = (chatType, GetWildcardByChatType(chatType));
        Log.Info("SendChannelChatMsg!!");
        var message = Outgoing(text, messageType, chatType, "");
        // Added before the callback runs, so a handler that reads the history already finds the
        // new message in it.
        _chatHistoryMessage.Add(message);
        OnSendMsgRespAction?.Invoke(message);
    }

    /// <summary>
    /// The partner must be set before AddFriendMsg: the message carries the player's own id as
    /// sender, and would otherwise be filed under whoever he wrote to before.
    /// </summary>
    public void SendPrivateChatMsg(string playerId, int messageType, string text, string nickname, string zoneId)
    {
        (_currentChatType, _currentPrivatChatPlayerId, _currentPrivatChatNickname) = (
            GetChatTypeByWildcard(""),
            playerId,
            nickname
        );
        var message = Outgoing(text, messageType, VelkNewChatType.PrivateChat, nickname);
        AddFriendMsg(message);
        OnSendMsgRespAction?.Invoke(message);
    }

    /// <summary>Files a message under the partner who wrote it, or to whom it was written.</summary>
    public void AddFriendMsg(IMMessage message)
    {
        _chatHistoryMessage.Add(message);
        // Suppose the player is 7 and his current partner 9. A message from 7 goes under 9, and
        // one from 9 goes under 9 too, so both halves of the talk share a list. A message from 12
        // goes under 12, whoever the current partner is.
        var history = GetFriendHistoryMsgList(
            message.info.playerId == myPlayerId ? _currentPrivatChatPlayerId : message.info.playerId
        );
        // Makes room before adding: with 30 kept, the oldest goes and the new one brings the list
        // back to 30. The common history above keeps the one removed here.
        if (history.Count >= KeptPerFriend)
            history.RemoveAt(0);
        history.Add(message);
    }

    public void AddMsgToChatHistoryMsgList(IMMessage message) => _chatHistoryMessage.Add(message);

    public void AddMsgToChatHistoryMsgList(List<IMMessage> messages) => _chatHistoryMessage.AddRange(messages);

    /// <summary>
    /// Hands out the list itself, not a copy. The caller sees later messages appear in it, and
    /// Logout empties it under his hands.
    /// </summary>
    public List<IMMessage> GetChatHistoryMsgList() => _chatHistoryMessage;

    public void GetChannelHistoryMsg(Action? onFinished) =>
        VelkHttpWrapper.instance.VelksyncChatInfo(
            new() { time = "", chatType = (int)VelkNewChatType.NativeServer },
            answer =>
            {
                // Turns each line of the server into a text message and appends it behind what is
                // already there, in the server's order. Existing entries are neither compared nor
                // removed.
                foreach (var line in answer.detailList)
                    _chatHistoryMessage.Add(
                        new()
                        {
                            info = new()
                            {
                                playerId = line.senderId,
                                nickname = line.sender,
                                headTexture = line.textureName,
                                vipLevel = line.vip,
                                sendTime = line.time,
                            },
                            msg = line.context,
                            type = IMMessageType.type_text,
                            chatType = VelkNewChatType.NativeServer,
                        }
                    );
                // Runs after the lines are in the list, so the caller can read the whole answer
                // from GetChatHistoryMsgList.
                onFinished?.Invoke();
            },
            null
        );

    public void InitFriendChatHistoryMsg(string playerId, Action<IMMessage> onReceive)
    {
        // The window that gets the history may ask for it again.
        if (_GettingFriendChatHistoryMsg)
            return;
        _GettingFriendChatHistoryMsg = true;
        try
        {
            _currentPrivatChatPlayerId = playerId;
            // The first callback for a partner stays; a later one is ignored until RemoveFriend or
            // ClearFriendInfo takes the first away.
            onReceiveFriendMsgActionList.TryAdd(playerId, onReceive);
            OnGetFriendChatHistoryAction?.Invoke(GetFriendHistoryMsgList(playerId));
        }
        finally
        {
            // Reset even when a handler throws, as otherwise each later request for a history
            // would return at once with nothing.
            _GettingFriendChatHistoryMsg = false;
        }
    }

    /// <summary>
    /// Never gives null. For a new partner the empty list is stored as well as returned, so the
    /// caller holds the very list that AddFriendMsg fills later.
    /// </summary>
    public List<IMMessage> GetFriendHistoryMsgList(string playerId) =>
        _friendsChatMessage.TryGetValue(playerId, out var known) ? known : _friendsChatMessage[playerId] = [];

    public void ClearFriendInfo()
    {
        OnGetFriendChatHistoryAction = null;
        onReceiveFriendMsgActionList.Clear();
    }

    /// <summary>
    /// Forgets the callbacks but not the messages: the partner's list stays until Logout. The
    /// history callback goes too, whichever partner it was set for.
    /// </summary>
    public void RemoveFriend(string playerId)
    {
        OnGetFriendChatHistoryAction = null;
        onReceiveFriendMsgActionList.Remove(playerId);
    }

    public void PlayVoice(IMMessage message, Action? onEnd) { }

    public void StopPlayVoice() { }

    public void TerminateVoice() { }

    public void StopBgMusic() => AudioManager.instance.HaltAll();

    public void PlayBgMusic() => AudioManager.instance.PlayMainMusic();

    /// <param name="attach">Sender as JSON; not read for a message of the system.</param>
    public IMMessage TransMessage(
        string text,
        string attachment,
        string attach,
        int type,
        uint totalTime,
        int index,
        VelkNewChatType chatType,
        string targetNickname
    )
    {
        // A voice message swaps the two texts. With text "a" and attachment "b" it gets msg "b"
        // and url "a"; any other type gets msg "a" and an empty url, and its attachment is not
        // used.
        bool voice = type == IMMessageType.type_voiceDuration;
        return new()
        {
            info = type == IMMessageType.type_push ? new() { sendTime = Now } : Sender(attach),
            msg = voice ? attachment : text,
            url = voice ? text : "",
            totalTime = totalTime,
            type = type,
            index = index,
            chatType = chatType,
            targetNickname = targetNickname,
        };
    }

    /// <summary>
    /// Writes the form that Sender reads back in TransMessage, so both must keep to AttachInfo.
    /// </summary>
    public string RegenAttachMessage() =>
        Utils.ToJson(
            new AttachInfo
            {
                playerId = myPlayerId,
                nickname = nickName,
                headTexture = HeadTexture,
                vipLevel = VIPLevel,
                serverId = serverId,
                sendTime = Now,
            }
        );

    /// <summary>
    /// The server's time, so that messages of players whose clocks differ can be compared. It is
    /// read anew at each use.
    /// </summary>
    private static string Now => VelkHttpWrapper.instance.VelkServerTime.ToString();

    private static AttachInfo Sender(string json)
    {
        try
        {
            // JSON can be valid and still say null; an empty sender then takes its place, so info
            // is never null.
            return Utils.FromJson<AttachInfo>(json) ?? new();
        }
        catch (JsonException e)
        {
            Log.Error($"A message without a readable sender: {e.Message}");
            // The text of the message is worth showing even when its sender cannot be read, so the
            // error is logged and the message goes on with an empty sender.
            return new();
        }
    }

    private IMMessage Outgoing(string text, int type, VelkNewChatType chatType, string targetNickname)
    {
        var message = TransMessage(text, "", RegenAttachMessage(), type, 0, 0, chatType, targetNickname);
        var player = VelkHttpWrapper.instance.VelkPlayerInfo;
        // Replaces the sender that TransMessage has just read from the JSON. That one holds what
        // was stored at login or set since, while this one takes name, picture and VIP level from
        // the player's data at the moment of sending.
        message.info = new()
        {
            playerId = player.playerId,
            nickname = player.nickName,
            headTexture = player.headTexture,
            vipLevel = player.VipLevel,
            serverId = VelkHttpWrapper.instance.VelkserverDbName,
            sendTime = Now,
        };
        return message;
    }
}
