/*
 * Shows zone, legion or one-to-one chat by asking the game server repeatedly and adding the lines
 * it returns as rows. VelkDoInitShow picks the kind of talk, loads the player's info and the row
 * assets, then clears the screen and starts polling. VelkOnPageShow changes current, from which
 * the grid, scroll area and time mark in use are derived. Each reply with lines also brings a new
 * mark, which goes out with the next request. isInSyncChat keeps requests from overlapping and
 * holds them back on the block page.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The older chat: it needs no chat server, and asks the game server for new lines every few seconds.</summary>
public sealed partial class chatVelkUIManager : LordsScreen
{
    public const string KEY_XIAOLABA = VelkChatWindow.KEY_XIAOLABA;
    /// <summary>
    /// The first two numbers also go to the server as chatType, so they cannot be renumbered for
    /// the tabs alone; BlockPage must differ from both.
    /// </summary>
    private const int ZonePage = VelkChatType.chat_general,
        LegionPage = VelkChatType.chat_legion,
        BlockPage = 3;
    private const float deltaT = 20;
    /// <summary>
    /// Sent as the mark of a page after clearing, until a reply with lines brings another.
    /// </summary>
    private const string NoLines = "-1";

    private ChatField draft = null!;
    private Grid grid = null!,
        legionGrid = null!;
    private ScrollView chatArea = null!,
        legionChatArea = null!;
    private Label title = null!;
    private SceneObject selectchatObj = null!;
    private UIPageTable pageTable = null!;

    /// <summary>What the server needs to know which lines of each page are new.</summary>
    private string time = "",
        legionChatTime = "";
    /// <summary>
    /// Goes with requests for a one-to-one talk: -1 until an answer has been taken, then 1.
    /// </summary>
    private int sysSingleChatTime = -1;

    /// <summary>False for a talk with the one player named here.</summary>
    private bool isSysChat = true;
    private string playerId = "",
        nickName = "";

    private int current;
    private VelkNewChatType currentChatType;
    /// <summary>
    /// True while a request is under way, and throughout a stay on the block page, which has no
    /// lines to ask for.
    /// </summary>
    private bool isInSyncChat;
    private Action? updatePlayer;
    private SceneObject? viewObj;

    public override string VelkgroupName => VelkChatWindow.Group;

    private static VelkPackageItemInfo? ITEM_XIAOLABA => Session.VelkGetPackageItem(KEY_XIAOLABA);

    /// <summary>Only the whole realm has to be called with a horn.</summary>
    private bool TakesHorn => isSysChat && current == ZonePage;
    /// <summary>
    /// False in a talk with one player, whatever current holds, so that talk uses the first grid,
    /// area and mark. The block page counts as legion here.
    /// </summary>
    private bool IsOfLegion => isSysChat && current != ZonePage;
    private Grid VelkcurrentGrid => IsOfLegion ? legionGrid : grid;
    private ScrollView VelkcurrentChatArea => IsOfLegion ? legionChatArea : chatArea;
    /// <summary>
    /// Returned by reference, so an assignment lands in the field of the page in use.
    /// </summary>
    private ref string VelkcurrentTime => ref IsOfLegion ? ref legionChatTime : ref time;

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        draft = new(Inputs[0]);
        grid = Grids[0];
        legionGrid = Grids[1];
        chatArea = Objects[0].Get<ScrollView>()!;
        legionChatArea = Objects[4].Get<ScrollView>()!;
        title = Labels[0];
        selectchatObj = Objects[7];
        pageTable = Tabs[0];
        pageTable.doOnShow = VelkOnPageShow;
        TakeActionControls();
    }

    /// <param name="text">Stands ready to be sent.</param>
    public static WindowCall With(Action refresh, string? text) => new("ui_win_chat", [refresh, text]);

    /// <summary>With another player alone.</summary>
    public static WindowCall With(string playerId, string nickName) => new("ui_win_chat", [playerId, nickName]);

    /// <summary>
    /// The first parameter decides the kind of talk: a string is the id of the one partner, an
    /// Action is the refresh to call later. The second is then his nickname or the text to be sent.
    /// </summary>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        string text = pars.ElementAtOrDefault(1) as string ?? "";
        updatePlayer = pars.FirstOrDefault() as Action;
        if (pars.FirstOrDefault() is string partner)
        {
            isSysChat = false;
            currentChatType = VelkNewChatType.PrivateChat;
            playerId = partner;
            nickName = text;
        }
        Lords.Meet(
            players,
            Player.playerId,
            own =>
            {
                myInfo = own;
                // Rows are made from these assets, so nothing is opened or polled until they are
                // loaded.
                WithAssets(Open, VelkChatRowProp.RightCell, VelkChatRowProp.Cell, VelkChatBlockPlayerList.Cell);
            }
        );

        void Open()
        {
            pageTable.Object.ActiveSelf = isSysChat;
            if (isSysChat)
                pageTable.Check(ZonePage);
            else
                title.Text = Local("ChatWith", nickName);
            // Clears the draft as well, which is why the prepared text is written further down.
            VelkinitChat();
            onFinished();
            StartPolling();
            Session.VelkBlockPlayer("", "", reply => blockedPlayers = reply.blockPlayers, null);
            AddPageEvent();
            // In a talk with one player this text is his nickname and does not belong in the
            // input.
            if (isSysChat)
                draft.Write(text);
        }
    }

    public override void VelkDoAfterEnable() => VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);

    public override void VelkdoHide() => VelkMainSceneLoader.instance.ShowScene(false);

    public override void VelkdoUnhide()
    {
        base.VelkdoUnhide();
        // Polling is started again when the screen comes back into view.
        StartPolling();
    }

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void VelkinitChat()
    {
        draft.Write("");
        time = legionChatTime = NoLines;
        // Empties the grid in use; the marks above are reset for both pages.
        RemoveRows(_ => true);
    }

    // ---- pages ----

    private void AddPageEvent()
    {
        foreach (int page in (int[])[ZonePage, LegionPage, BlockPage])
            pageTable.ShowTips(page, false, page => Act(() => hidePages(page)));
    }

    private void hidePages(int page)
    {
        pageTable.Check(page);
        selectchatObj.ActiveSelf = false;
    }

    public void OnSelectChatVelkClick(SceneObject sender) => selectchatObj.ActiveSelf = !selectchatObj.ActiveSelf;

    public void VelkOnPageShow(int page, SceneObject? shown)
    {
        // Must come first, since the grid, the mark and the need for a horn all follow from it.
        current = page;
        title.Text = Local(
            page switch
            {
                ZonePage => "AllChat",
                LegionPage => "LegionChat",
                _ => "BlockPlayer",
            }
        );
        chatArea.Object.ActiveSelf = page == ZonePage;
        legionChatArea.Object.ActiveSelf = page == LegionPage;
        Field<SceneObject>("blocked").ActiveSelf = page == BlockPage;
        Field<SceneObject>("writing").ActiveSelf = page != BlockPage;
        // Leaving the block page, or changing between the others, frees the flag so the request
        // below goes out even if the former page still waits. Entering the block page sets it, and
        // that request is skipped.
        isInSyncChat = page == BlockPage;
        if (page == BlockPage)
            blockPlayerList.Show(blockedPlayers);
        else
            currentChatType = page == ZonePage ? VelkNewChatType.NativeServer : VelkNewChatType.Legion;
        ShowNewest();
        VelkdoSyncRequest();
        selectchatObj.ActiveSelf = false;
    }

    // ---- lines ----

    private void StartPolling() => StartAnew(syncChat(), nameof(syncChat));

    private IEnumerator syncChat()
    {
        // Not among the news that bring him back here: nobody hears when those fail, and no line would be asked for any more.
        yield return null;
        while (true)
        {
            // A round is passed over while an earlier request is unanswered; the next comes 20
            // seconds later.
            Act(VelkdoSyncRequest);
            yield return Wait.Seconds(deltaT);
        }
    }

    private void VelkdoSyncRequest()
    {
        if (isInSyncChat)
            return;
        isInSyncChat = true;
        // Remembered so that an answer arriving after a change of page is not put into the wrong
        // grid. Such an answer also leaves the flag alone, which by then belongs to the new page.
        int page = current;
        if (isSysChat)
            Session.VelksyncChatInfo(new() { time = VelkcurrentTime, chatType = current }, Answered, Ended);
        else
            Session.Send<VelkSysSingleChatReq, VelkChatInfo>(
                "SysSingleChat",
                new() { time = sysSingleChatTime, friendId = playerId },
                Answered,
                Ended
            );

        void Answered(VelkChatInfo reply)
        {
            // Its own page will ask again.
            if (page != current)
                return;
            TakeLines(reply);
            sysSingleChatTime = 1;
            Ended();
        }

        // Serves failures too. The mark has not moved then, so the next round asks from the same
        // point.
        void Ended() => isInSyncChat = current == BlockPage;
    }

    private void TakeLines(VelkChatInfo reply)
    {
        // A reply without lines leaves the mark as it was.
        if (reply.detailList.Count == 0)
            return;
        VelkaddChat(reply.detailList);
        VelkcurrentTime = reply.time;
    }

    private void VelkaddChat(List<VelkChatDetail> lines)
    {
        foreach (var line in lines)
            if (line.isMy)
                VelkinitMySpeak(line);
            else
                VelkinitOtherSpeak(line);
        ShowNewest();
    }

    private void VelkinitMySpeak(VelkChatDetail line) => NewRow().VelkBindValue(line, true, currentChatType, null);

    private void VelkinitOtherSpeak(VelkChatDetail line) => NewRow().VelkBindValue(line, false, currentChatType, onHeadVelkClick);

    private VelkChatRowProp NewRow()
    {
        var row = ObjectCache.instance.CreateObject(VelkChatRowProp.Cell, createActive: true)!;
        Utils.MakeRelation(row, VelkcurrentGrid.Object, useTrans: false);
        // An object that already carries the component keeps it instead of getting a second.
        return row.GetOrAdd<VelkChatRowProp>();
    }

    private void RemoveRows(Predicate<VelkChatRowProp> goes)
    {
        // The rows to go are gathered before any is freed, so freeing cannot upset the walk.
        foreach (var row in VelkcurrentGrid.Object.GetBelow<VelkChatRowProp>().FindAll(goes))
            Utils.Free(row.Object);
        ShowNewest();
    }

    private void ShowNewest()
    {
        // The rows are laid out before scrolling, because the lower edge used below depends on
        // their places.
        VelkcurrentGrid.Reposition();
        if (VelkcurrentChatArea.Content is { } rows)
            VelkcurrentChatArea.ShowFrom(new(rows.Left, rows.Bottom));
        Field<SceneObject>("silence").ActiveSelf = current != BlockPage && VelkcurrentGrid.Object.Children.Count == 0;
        Field<Label>("quiet").Text = Local(IsOfLegion && !Session.VelkHasLegion ? "chat_noLegion" : "chat_quiet");
        Field<SceneObject>("horn").ActiveSelf = Field<Label>("horns").Object.ActiveSelf = TakesHorn;
        // Shows 0 when the player has no such item at all.
        Field<Label>("horns").Text = $"{ITEM_XIAOLABA?.count ?? 0}";
    }

    // ---- speaking ----

    public void OnSpeakVelkClick(SceneObject sender)
    {
        if (!Features.Chat.Admits())
            return;
        string text = draft.Text;
        // The pattern covers both a missing item and a count of 0. It comes before the test for
        // text, so without a horn even an empty input brings the alert.
        if (TakesHorn && ITEM_XIAOLABA is not { count: > 0 })
            VelkShowAlertView(Local("BuyTitle"), Local("chat_buyxiaolaba"), "", null, Local("sure"), null, false);
        else if (text != "" && current != BlockPage)
            Send(text);
    }

    private void Send(string text)
    {
        // The draft stays open until Spoken reports it as heard or refused.
        draft.Send();
        if (isSysChat)
            Session.VelkdoChat(
                new()
                {
                    time = VelkcurrentTime,
                    content = text,
                    chatType = current,
                },
                Spoken,
                null
            );
        else
            Session.Send<VelkSingleChatReq, VelkChatInfo>(
                "DoSingleChat",
                new()
                {
                    time = 1,
                    friendId = playerId,
                    content = text,
                },
                Spoken
            );
    }

    private void Spoken(VelkChatInfo reply)
    {
        // Does nothing if the player has no horn item, as may be the case in a legion or
        // one-to-one talk.
        ITEM_XIAOLABA?.count = reply.num_xiaolaba;
        // The reply is handled like a poll: its lines become rows and its time the new mark.
        VelkaddChat(reply.detailList);
        VelkcurrentTime = reply.time;
        if (reply.success)
            draft.Heard();
        else
            draft.Refused();
        // A silence with hours left is told first: silenceHour 2 gives the hint with 2. Other
        // failures are put down to a missing legion on that page, and otherwise to speaking too
        // fast.
        if (reply is { silenced: true, silenceHour: > 0 })
            Hint(Local("chatsilencedhour", reply.silenceHour));
        else if (!reply.success)
            Hint(Local(IsOfLegion && !Session.VelkHasLegion ? "playerNoArmy" : "chat_frequencyTooFast"));
        if (isSysChat)
            VelkCheckCallOutGift(reply);
    }

    private void VelkCheckCallOutGift(VelkChatInfo reply) =>
        ChatRules.CheckCallOutGift(reply, Object, viewObj, view => viewObj = view);

    /// <summary>
    /// The mark and the page go along because VelkDoUpdate takes lines from the reply, just as a
    /// poll does.
    /// </summary>
    public void OnChangeLogoVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, chooseheadVelkUIManager.With(VelkDoUpdate, VelkcurrentTime, current), false, null);

    public void VelkDoUpdate(VelkChatInfo reply)
    {
        // Null when the screen was opened for one player, as no refresh was passed then.
        updatePlayer?.Invoke();
        TakeLines(reply);
    }
}
