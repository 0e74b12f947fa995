using System.Collections;
using Banners.Client.Library;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Client;

/// <summary>
/// The chat over the city: a strip with the latest lines, and a large view that opens out of it. It is no screen of the stack,
/// and is seen whenever one of its <see cref="windows"/> is in front and at rest.
/// </summary>
public sealed partial class VelkChatWindow : SingletonBehaviour<VelkChatWindow>
{
    public const string Group = "UI_CHAT_MAIN";

    /// <summary>The tab that shows every channel; the others have the number of theirs.</summary>
    private const int AllTab = 8;
    private const int MostLines = 100;

    private static readonly string[] windows = ["ui_win_main", "ui_win_huodong"];
    private static readonly Dictionary<int, int[]> filterDic = new()
    {
        [ChatGroup_Zone] = [ChatGroup_Zone, ChatGroup_SystemZone, ChatGroup_SystemAll],
        [ChatGroup_AllZone] = [ChatGroup_AllZone, ChatGroup_Vip, ChatGroup_SystemZone, ChatGroup_SystemAll],
        [ChatGroup_Legion] = [ChatGroup_Legion, ChatGroup_SystemZone, ChatGroup_SystemAll],
        [ChatGroup_Private] = [ChatGroup_Private, ChatGroup_SystemZone, ChatGroup_SystemAll],
    };

    /// <summary>The large view is open, or will be at the next showing.</summary>
    public bool isMain;
    public bool ClickFloatBtn;

    private ChatManager chatManager = null!;
    private SceneObject mainChatWindow = null!,
        smallChatWindow = null!,
        _mainHint = null!,
        _smallHint = null!,
        _legionTab = null!,
        silence = null!;
    private VelkChatMessageList _chatMessageList = null!,
        _smallchatMessageList = null!;
    private UIPageTable pageTable = null!;
    private Panel rightWindow = null!;

    private int _curMsgType = AllTab;
    private List<ChatRecord> _currentChatMsgList = [];
    private bool _hadJoinLegion,
        EnableChatBattle;
    private VelkPlayerBaseInfo _myBaseInfo = new();
    private List<VelkNewBlockPlayer> blockedPlayers = [];
    private List<VelkFriendRecord> friendList = [];

    /// <summary>Waits for the input, from <see cref="VelkCall"/>.</summary>
    private string? chatContent;

    /// <summary>The chat client has its history.</summary>
    private bool isReady;

    /// <summary>The server has said who talks here.</summary>
    public bool HasBegun { get; private set; }

    public bool ShowHint { get; set; }

    /// <summary>The server knows that the player has seen the private lines of the history.</summary>
    private bool hasRead;

    private bool IsShown => mainChatWindow.ActiveSelf || smallChatWindow.ActiveSelf;

    private static bool HasItsPlace =>
        UIController.instance is { IsShowingWindow: false, uiManager: { Exists: true } screen }
        && windows.Contains(screen.Object.Name)
        && Session.ChatType == 0
        && !GenSDKHelper.instance.IsPlatformSubmit;

    protected override void Wake()
    {
        base.Wake();
        mainChatWindow = Objects[0];
        smallChatWindow = Objects[1];
        _smallchatMessageList = Objects[2].Add<VelkChatMessageList>();
        _mainHint = Objects[3];
        _chatMessageList = Objects[4].Add<VelkChatMessageList>();
        _chatMessageList.OnBtnVelkClick = VelkOnPrivatChatItemVelkClick;
        _legionTab = Objects[9];
        _smallHint = Objects[10];
        silence = Field<SceneObject>("silence");
        rightWindow = Panels[1];
        pageTable = Tabs[0];
        pageTable.doOnShow = (tab, _) => OnTab(tab);
        Clicks[20].onClick = VelkonFloatBtnVelkClick;
        Clicks[22].onClick = VelkOnStretchVelkClick;
        Clicks[23].onClick = VelkOncloseBtnVelkClick;
        Clicks[24].onClick = VelkOnOpenChatBtnVelkClick;
        TakeSendControls();
        TakeActionControls();
        HideViews();
        MsgCenter.instance.Subscribe(MsgDef.Notify_PlayerInfoChanged, _ => ShowPrice());

        chatManager = ChatManager.instance;
        chatManager.isFirst = true;
        chatManager._onReceivedMessage = VelkOnReceivedMessageClick;
        chatManager._onFinished = OnHistory;
    }

    protected override void Update()
    {
        if (!isReady || IsShown == HasItsPlace)
            return;
        if (IsShown)
            HideViews();
        else
            VelkInitMyBaseInfo();
    }

    // ---- starting and showing ----

    /// <summary>It comes again after a break in the line, and then must not disturb a player who is writing.</summary>
    private void OnHistory()
    {
        hasRead = false;
        if (isReady && IsShown)
            VelkUpdateChatContent(null);
        else
            VelkInitMyBaseInfo();
        isReady = true;
    }

    public void VelkInitChatInfo()
    {
        HasBegun = false;
        Session.VelkGetFriends(friends => friendList = friends);
        Session.Send<ServerAccept, VelkChatInitInfo>("chatInitInfo", new(), Begin);
    }

    private void Begin(VelkChatInitInfo info)
    {
        if (!Exists)
            return;
        HasBegun = true;
        _myBaseInfo = info.playerInfo!;
        blockedPlayers = info.blockPlayers;
        _hadJoinLegion = Session.VelkHasLegion = info.isInLegion;
        // They have grown since.
        players.Clear();
        if (!_hadJoinLegion && _curMsgType == ChatGroup_Legion)
            _curMsgType = AllTab;
        // The older screen needs no line.
        if (Session.ChatType != 0)
            return;
        if (chatManager.isFirst)
            chatManager.enterGame(Session.VelkserverDbName, $"{info.legionId}", _myBaseInfo.playerID, _myBaseInfo.playerName);
        else
        {
            isReady = true;
            chatManager.resetLegion($"{info.legionId}");
            VelkInitMyBaseInfo();
        }
    }

    public void VelkInitMyBaseInfo()
    {
        if (!HasItsPlace)
            return;
        CloseActions();
        _legionTab.ActiveSelf = _containPrivateWindowlegionBtn.ActiveSelf = _hadJoinLegion;
        ShowView(large: isMain);
        if (isMain)
            pageTable.Check(_curMsgType);
        if (isMain && !string.IsNullOrEmpty(chatContent))
        {
            int channel = _currentChatType;
            pageTable.Check(channel);
            VelkCurrentChatType = channel;
            _input.Text = chatContent;
        }
        VelkUpdateChatContent(null);
        Utils.SetLayer(Object, LayerManager.After3DUILayer);
        VelkShowChatWindow(true);
    }

    public void VelkShowChatWindow(bool enableBattle)
    {
        if (GenSDKHelper.instance.IsPlatformSubmit)
            return;
        ShowHint = false;
        // Not what lies closed in it: a gift of the last time would come back.
        Object.ActiveSelf = true;
        int offset = UIController.instance.CalcDepthOffset();
        foreach (var (position, panel) in Object.GetBelow<Panel>().Index())
            panel.Depth = offset + position + 1;
        EnableChatBattle = enableBattle;
    }

    public void VelkHide()
    {
        if (Object.Active)
            Start(NextFrame(HideViews));
    }

    /// <summary>Opens the large view on a channel with a text to send, as soon as the chat can be seen.</summary>
    public void VelkCall(int channel, string text)
    {
        _currentChatType = channel;
        _curMsgType = filterDic.ContainsKey(channel) ? channel : AllTab;
        chatContent = text;
        isMain = true;
        HideViews();
    }

    private void ShowView(bool large)
    {
        mainChatWindow.ActiveSelf = large;
        smallChatWindow.ActiveSelf = !large;
        _noPrivateChatBtnWindow.ActiveSelf = false;
    }

    private void HideViews()
    {
        mainChatWindow.ActiveSelf = smallChatWindow.ActiveSelf = false;
        CloseActions();
    }

    private static IEnumerator NextFrame(Action then)
    {
        yield return null;
        then();
    }

    // ---- the two views ----

    public void VelkOnOpenChatBtnVelkClick(SceneObject sender)
    {
        isMain = true;
        ShowView(large: true);
        if (_smallHint.ActiveSelf && _curMsgType != ChatGroup_Private)
            _mainHint.ActiveSelf = true;
        _smallHint.ActiveSelf = false;
        if (!_hadJoinLegion && _currentChatType == ChatGroup_Legion)
        {
            _curMsgType = AllTab;
            VelkCurrentChatType = ChatGroup_Zone;
        }
        pageTable.Check(_curMsgType);
        ShowChannelFace();
        VelkUpdateChatContent(null);
    }

    public void VelkOncloseBtnVelkClick(SceneObject sender)
    {
        ShowView(large: false);
        VelkUpdateChatContent(null);
        // The click that closes it is not meant for a general behind it.
        Start(NextFrame(() => isMain = false));
    }

    public void VelkOnStretchVelkClick(SceneObject sender) => VelkOncloseBtnVelkClick(sender);

    public void VelkonFloatBtnVelkClick(SceneObject sender)
    {
        ClickFloatBtn = true;
        rightWindow.Object.ActiveSelf = !rightWindow.Object.ActiveSelf;
        Stop(nameof(ClickFloatBtn));
        if (!rightWindow.Object.ActiveSelf)
            Start(NextFrame(() => ClickFloatBtn = false), nameof(ClickFloatBtn));
    }

    private void OnTab(int tab)
    {
        _curMsgType = tab;
        if (tab == ChatGroup_Private)
            _mainHint.ActiveSelf = false;
        VelkCurrentChatType = tab == AllTab ? ChatGroup_Zone : tab;
        VelkUpdateChatContent(null);
    }

    // ---- lines ----

    public void VelkOnReceivedMessageClick(ChatRecord record)
    {
        if (!Exists || IsBlocked(record))
            return;
        if (VelkSysNoticeView.instance.IsAlive())
            VelkSysNoticeView.instance.ReceiveVipChatMsg(record);
        bool isOwn = VelkChatMessageItem.IsOwn(record),
            isPrivate = record.chatType == ChatGroup_Private;
        // Whatever the player has opened since: his line is out, and must not be sent again.
        if (isOwn)
            OnOwnLine();
        if (!IsShown)
        {
            _smallHint.ActiveSelf |= isPrivate && !isOwn;
            return;
        }
        // On any tab: a whisper must not go unnoticed.
        if (isPrivate && !mainChatWindow.ActiveSelf)
            _smallHint.ActiveSelf = true;
        else if (isPrivate && _curMsgType != ChatGroup_Private)
            _mainHint.ActiveSelf = true;
        if (IsOnTab(record))
            VelkUpdateChatContent(record);
    }

    /// <summary>What was written while he was away no longer counts as news once he has it before him.</summary>
    private void TellThatRead()
    {
        if (hasRead || !mainChatWindow.ActiveSelf || !_currentChatMsgList.Exists(line => line.chatType == ChatGroup_Private))
            return;
        hasRead = true;
        Lords.TellThatRead("");
    }

    /// <param name="record">A new line; without one the list is made anew from the history.</param>
    public void VelkUpdateChatContent(ChatRecord? record)
    {
        var lines = record == null ? BlockedPlayersMassageOut() : _currentChatMsgList.Append(record);
        _currentChatMsgList = [.. lines.TakeLast(MostLines)];
        silence.ActiveSelf = _currentChatMsgList.Count == 0;
        if (mainChatWindow.ActiveSelf)
            _chatMessageList.ShowEnd(_currentChatMsgList, record != null);
        if (smallChatWindow.ActiveSelf)
            _smallchatMessageList.ShowEnd(_currentChatMsgList, record != null);
        TellThatRead();
    }

    private IEnumerable<ChatRecord> BlockedPlayersMassageOut() =>
        chatManager.chatItems.Where(record =>
            !IsBlocked(record) && IsOnTab(record) && (_hadJoinLegion || record.chatType != ChatGroup_Legion)
        );

    private bool IsBlocked(ChatRecord record) => blockedPlayers.Exists(blocked => blocked.playerID == record.content.playerId);

    private bool IsOnTab(ChatRecord record) => _curMsgType == AllTab || filterDic[_curMsgType].Contains(record.chatType);
}
