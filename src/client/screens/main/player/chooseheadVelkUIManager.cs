/*
 * Shows a grid of generals' heads and sends the one that is clicked to the server as the player's
 * new head. It is opened either with a callback alone or from the chat, which adds a time and a
 * channel and gets the server's reply handed back. The cell's asset is cached first, then the
 * generals are fetched, then the cells are built, and only then is the opening reported as
 * finished. Each cell keeps its general's id and passes it on through the action that the window
 * has bound.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Lets one of the player's generals stand for him, wherever others see him.</summary>
public sealed class chooseheadVelkUIManager : UIManager
{
    private const string Cell = "ui_win_chat_head",
        Group = "ChooseHead";

    private Grid headsGrid = null!;

    /// <summary>Of the chat that asks: its newest line and its channel.</summary>
    private string time = "-1";
    /// <summary>
    /// Stays 0, as the time stays "-1", until the chat opens the window. Both are sent with the
    /// choice either way.
    /// </summary>
    private int chatType;

    private Action? updatePlayer;
    private Action<VelkChatInfo>? updateChat;

    public override string VelkgroupName => Group;

    public override void VelkInitOther()
    {
        ShowWindowAni = BackWindowAni = ShowShadow = true;
        headsGrid = Grids[0];
    }

    public static WindowCall With(Action? onUpdate) => new("ui_win_choosehead", [onUpdate]);

    /// <summary>From the chat, with its newest line's time and its channel.</summary>
    public static WindowCall With(Action<VelkChatInfo> onUpdate, string time, int channel) =>
        new("ui_win_choosehead", [onUpdate, time, channel]);

    /// <param name="onFinished">The generals are known already.</param>
    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        // The shape of the parameters tells the callers apart: three of them, with a string and an
        // int, come from the chat, and a single one from elsewhere. Another shape leaves the
        // fields as they were.
        if (pars is [var refresh, string time, int chatType])
            (updateChat, this.time, this.chatType) = (refresh as Action<VelkChatInfo>, time, chatType);
        else if (pars is [var only])
            updatePlayer = only as Action;
        ObjectCache.instance.CacheAssets(
            false,
            Group,
            null,
            () =>
                Session.VelkgetChatHeads(heads =>
                {
                    ShowHeads(heads.wujiangIds);
                    onFinished();
                }),
            Cell
        );
    }

    private void ShowHeads(List<string> generals)
    {
        // The children are copied into an array first, because destroying a cell may change the
        // list that is being walked.
        foreach (var cell in headsGrid.Object.Children.ToArray())
            cell.Destroy();
        foreach (string general in generals)
        {
            // A null ends the whole loop, not just this cell.
            if (ObjectCache.instance.CreateObject(Cell, createActive: true) is not { } cell)
                return;
            Utils.MakeRelation(cell, headsGrid.Object, useTrans: false);
            Utils.SetLayer(cell, headsGrid.Object.Layer);
            var head = cell.GetOrAdd<VelkChatHeadProp>();
            // A general's id and the player's head texture are the same kind of text, so a plain
            // comparison finds the head in use.
            head.Show(general, general == Player.headTexture);
            head.VelkBindItemClick(VelkchooseHead);
        }
        headsGrid.Reposition();
    }

    public override void VelkDoAfterEnable()
    {
        if (VelkShadow.instance.IsAlive())
            VelkShadow.instance.BindBackgroundClickAction(OnCloseVelkClick);
    }

    public void OnCloseVelkClick(SceneObject sender) => VelkReturnBack(Object, null);

    private void VelkchooseHead(string wujiangId) =>
        Session.VelkchooseChatHead(
            new()
            {
                wuJiangId = wujiangId,
                time = time,
                chatType = chatType,
            },
            reply =>
                VelkReturnBack(
                    Object,
                    () =>
                    {
                        // One opening sets at most one of the two callbacks, so either may be null
                        // here. Only the chat's gets the reply.
                        updatePlayer?.Invoke();
                        updateChat?.Invoke(reply);
                    }
                ),
            null
        );
}

/// <summary>The head of a general to choose.</summary>
public sealed class VelkChatHeadProp : CachedBehaviour
{
    public Sprite head = null!;
    public OnClickWrapper onItemVelkClick = null!;
    public string wujiangId = "";
    public Action<string>? doClick;

    protected override void Wake() => (head, onItemVelkClick) = (Sprites[0], Clicks[0]);

    public void Show(string general, bool chosen)
    {
        // Kept for the click, which brings only the object that was pressed; VelkDoActionClick
        // hands on this id instead.
        wujiangId = general;
        VelkAtlasHelper.VelkBindDropSprite(head, general);
        Objects[0].ActiveSelf = chosen;
        Labels[0].Text = VelkDropHelper.VelkDropTitle(general);
    }

    public void VelkBindItemClick(Action<string> action)
    {
        doClick = action;
        // Assigned, not added: binding the cell again replaces the former action, so one click
        // never calls two.
        onItemVelkClick.onClick = VelkDoActionClick;
    }

    public void VelkDoActionClick(SceneObject sender) => doClick?.Invoke(wujiangId);
}
