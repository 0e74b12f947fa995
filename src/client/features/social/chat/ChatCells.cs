/*
 * Shows chat lines and blocked players in list cells, and the state of a button held to speak.
 * VelkChatMessageList gives each item the row's height before its value; VelkChatMessageItem then
 * looks up the channel by chatType and builds a single formatted text from it. VelkChatRowProp is
 * bound directly with a VelkChatDetail and takes names and colours from its own switches, so a
 * change to a channel has to be made in both. Labels, sprites and clicks are fetched by index,
 * which ties the code to their order in the prefabs.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;
using static Banners.Messages.ChatGroup;

namespace Banners.Client;

public sealed class VelkChatMessageList : VelkListBase<ChatRecord>
{
    public const string Cell = "ui_item_ChatMessage";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkChatMessageItem);

    /// <param name="lastIsNew">The last line slides in.</param>
    public void ShowEnd(List<ChatRecord> lines, bool lastIsNew)
    {
        // The update comes before the slide, because binding a cell stops its slide and puts it at
        // rest. With 50 lines the index is 49. The pattern fails when there are no cells, and then
        // nothing slides.
        UpdateList(lines, lines.Count - 1, false);
        if (lastIsNew && items is [.., var last])
            last.Get<VelkChatMessageItem>()?.SlideIn();
    }

    protected override void VelkBindValue(ChatRecord val, SceneObject cell)
    {
        // The label gets its row's height before base.VelkBindValue gives it a text, so the text
        // never goes into a label of another height.
        cell.Get<VelkChatMessageItem>()?.FitInto(grid!.CellHeight);
        base.VelkBindValue(val, cell);
    }
}

/// <summary>One line of chat in the colour of its channel. However long it is, it keeps to its row.</summary>
public sealed class VelkChatMessageItem : VelkListItemBase<ChatRecord>
{
    private const float SlideSeconds = 0.25f,
        SlideWay = 60;

    /// <summary>
    /// Both values are keys for Local. The text behind Color is a format string with a place for
    /// the whole line. A chatType without an entry here is drawn as an empty line.
    /// </summary>
    private static readonly Dictionary<int, (string Color, string Name)> channels = new()
    {
        [ChatGroup_Zone] = ("color_Native", "chat_nativeServer"),
        [ChatGroup_AllZone] = ("color_World", "chat_world"),
        [ChatGroup_Legion] = ("color_Legion", "chat_legion"),
        [ChatGroup_Private] = ("color_Private", "chat_privateChat"),
        [ChatGroup_Vip] = ("color_Vip", "chat_bapin"),
        [ChatGroup_SystemAll] = ("color_System", "chat_system"),
    };

    private Label _msgLabel = null!;
    /// <summary>
    /// The label's x as the prefab has it. Offsets are added to this value and not to the current
    /// position, so repeated slides do not drift.
    /// </summary>
    private float restingX;

    /// <summary>
    /// The zone has to match too: the same playerId from another zone counts as somebody else.
    /// </summary>
    public static bool IsOwn(ChatRecord record) =>
        record.content.playerId == Player.playerId && record.content.zone == Session.VelkserverDbName;

    public static bool IsOfSystem(ChatRecord record) => record.chatType is ChatGroup_SystemZone or ChatGroup_SystemAll;

    protected override void Wake()
    {
        _msgLabel = Labels[0];
        _msgLabel.Exact = true;
        onBtnVelkClick = Clicks[0];
        // Has to be read before the first Draw, which overwrites the position.
        restingX = _msgLabel.Object.LocalPosition.X;
    }

    /// <summary>The strip has room for one line of letters, the window for two.</summary>
    public void FitInto(float rowHeight) => _msgLabel.Height = rowHeight;

    /// <summary>
    /// The coroutine runs under the name of this method, by which VelkDoBindValue can stop it. In
    /// an inactive object nothing starts, and the line stays where binding has put it.
    /// </summary>
    public void SlideIn()
    {
        if (Object.Active)
            Start(Slide(), nameof(SlideIn));

        IEnumerator Slide()
        {
            for (float start = Clock.Real; Clock.Real - start < SlideSeconds; )
            {
                Draw((Clock.Real - start) / SlideSeconds);
                yield return null;
            }
            // The last step inside the loop falls short of 1, for example 0.24 / 0.25 = 0.96, so
            // the end position is drawn separately.
            Draw(1);
        }
    }

    protected override void VelkDoBindValue(ChatRecord val)
    {
        // A slide begun for the previous value would overwrite Draw(1) in its next step, so it is
        // stopped first.
        Stop(nameof(SlideIn));
        Draw(1);
        VelkLoadPlayVoiceBtn();
        VelkLoadData(val);
    }

    /// <summary>A line has no button for its voice.</summary>
    private static void VelkLoadPlayVoiceBtn() { }

    /// <summary>
    /// Takes 0 for the start and 1 for the end. The offset shrinks with the square of what is left:
    /// 60 at 0, 15 at 0.5, 0 at 1, so the line slows down as it arrives. Y and z are set to 0.
    /// </summary>
    private void Draw(float arrived)
    {
        _msgLabel.Alpha = arrived;
        _msgLabel.Object.LocalPosition = new(restingX + SlideWay * (1 - arrived) * (1 - arrived), 0, 0);
    }

    private void VelkLoadData(ChatRecord record)
    {
        if (!channels.TryGetValue(record.chatType, out var channel))
        {
            _msgLabel.Text = "";
            return;
        }
        string color = Local(channel.Color);
        string text = IsOfSystem(record) ? record.content.content : VelkGetNameStr(record) + record.content.content;
        // The line goes in as an argument, so braces typed by a player are not read as
        // placeholders by this Format.
        _msgLabel.Text = string.Format(color, Local("chat_line", Local(channel.Name), text));
    }

    /// <summary>
    /// An own private line names the friend it went to, an own channel line names nobody, and other
    /// lines name the speaker. In the channel of all zones the zone comes first: zone 12 and Ann
    /// give "S12.Ann".
    /// </summary>
    private static string VelkGetNameStr(ChatRecord record)
    {
        var line = record.content;
        bool isPrivate = record.chatType == ChatGroup_Private;
        if (IsOwn(record))
            return isPrivate
                ? Local("chat_MyVoiceContent_privateChat", line.friendNickName)
                : Local("chat_MyVoiceContent_channel");
        string name = record.chatType == ChatGroup_AllZone ? $"S{line.zone}.{line.nickName}" : line.nickName;
        return Local(isPrivate ? "chat_OtherVoiceContent_privateChat" : "chat_OtherVoiceContent_channel", name);
    }
}

/// <summary>Tells whether a button that is held to speak is recording.</summary>
public sealed class VelkChatPressHelper : CachedBehaviour, IPressed
{
    /// <summary>
    /// _green is a grey shown at rest, _black a pale beige shown while recording.
    /// </summary>
    private static readonly Color _green = Color.FromBytes(177, 169, 168),
        _black = Color.FromBytes(226, 201, 183);

    public Action<SceneObject>? OnPressStartRecordAction,
        OnPressEndRecordAction;

    private SceneObject _bg = null!;
    private Label _tips = null!;

    protected override void FirstFrame()
    {
        _bg = Objects[0];
        _tips = Labels[0];
        Show(recording: false);
    }

    public void OnPress(bool pressed)
    {
        if (pressed)
            VelkOnPointerDown();
        else
            VelkOnPointerUp();
    }

    public void VelkOnPointerDown() => Tell(OnPressStartRecordAction, recording: true);

    public void VelkOnPointerUp() => Tell(OnPressEndRecordAction, recording: false);

    /// <summary>
    /// Without an action for this edge the look does not change either. A button with just a start
    /// action would therefore keep its recording look after release, so set both or neither. The
    /// action runs before the look changes.
    /// </summary>
    private void Tell(Action<SceneObject>? recorder, bool recording)
    {
        if (recorder == null)
            return;
        recorder(Object);
        Show(recording);
    }

    private void Show(bool recording)
    {
        _tips.Color = recording ? _black : _green;
        _tips.Text = Local(recording ? "chat_release" : "chat_press");
        _bg.ActiveSelf = recording;
    }
}

/// <summary>One line of the older chat screen.</summary>
public sealed class VelkChatRowProp : CachedBehaviour
{
    public const string Cell = "ui_win_chat_detail_left";

    /// <summary>The same row with the head on the right.</summary>
    public const string RightCell = "ui_win_chat_detail";

    /// <summary>
    /// Fixed colours for this row; VelkChatMessageItem gets its own through Local instead.
    /// </summary>
    private static readonly Color color_Native = Color.FromHex("31f5e4"),
        color_Legion = Color.FromHex("f8d631"),
        color_Vip = Color.FromHex("ff8242"),
        color_World = Color.FromHex("41e430"),
        color_Private = Color.FromHex("d860c1"),
        color_System = Color.FromHex("f23634"),
        ownColor = Color.FromHex("00ffff");

    private Label content = null!,
        sender = null!;
    private OnClickWrapper onClickWrapper = null!;
    /// <summary>
    /// Null until the first binding, during which time VelkSenderId is "".
    /// </summary>
    private VelkChatDetail? chatDetail;
    private Action<VelkChatDetail, System.Numerics.Vector3>? onHeadVelkClick;

    public string VelkSenderId => chatDetail?.senderId ?? "";

    protected override void Wake()
    {
        content = Labels[0];
        sender = Labels[1];
        onClickWrapper = Clicks[0];
    }

    public void VelkBindValue(
        VelkChatDetail line,
        bool isOwn,
        VelkNewChatType channel,
        Action<VelkChatDetail, System.Numerics.Vector3>? onClick
    )
    {
        chatDetail = line;
        onHeadVelkClick = onClick;
        // Assigned, not added, so a row that is bound again has one handler, for its present line.
        // The callback also gets the position of what was clicked.
        onClickWrapper.onClick = clicked => onHeadVelkClick?.Invoke(line, clicked.Position);
        // With an empty text "chat_line" leaves the channel's label alone. The speaker's name
        // stands in content, together with what he says.
        sender.Text = Local("chat_line", VelkGetChannelStr(channel), "");
        content.Text = Local("chat_says", line.sender, line.context);
        sender.Color = content.Color = isOwn ? ownColor : VelkGetChannelCorlor(channel);
        VelkAtlasHelper.VelkBindPlayerHead(Sprites[0], line.textureName);
    }

    private static string VelkGetChannelStr(VelkNewChatType channel) =>
        channel switch
        {
            VelkNewChatType.NativeServer => Local("chat_nativeServer"),
            VelkNewChatType.Legion => Local("chat_legion"),
            VelkNewChatType.Vip => Local("chat_bapin"),
            VelkNewChatType.World => Local("chat_world"),
            VelkNewChatType.PrivateChat => Local("chat_privateChat"),
            VelkNewChatType.System => Local("chat_system"),
            _ => "",
        };

    /// <summary>
    /// A channel that is not listed is white here and has an empty name in VelkGetChannelStr.
    /// </summary>
    private static Color VelkGetChannelCorlor(VelkNewChatType channel) =>
        channel switch
        {
            VelkNewChatType.NativeServer => color_Native,
            VelkNewChatType.Legion => color_Legion,
            VelkNewChatType.Vip => color_Vip,
            VelkNewChatType.World => color_World,
            VelkNewChatType.PrivateChat => color_Private,
            VelkNewChatType.System => color_System,
            _ => Color.White,
        };
}

/// <summary>
/// Supplies just the prefab and the item type; Show and the note for an empty list come from
/// LordList.
/// </summary>
public sealed class VelkChatBlockPlayerList : LordList<VelkNewBlockPlayer>
{
    public const string Cell = "ui_item_chatblockplayer";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkChatBlockPlayerItem);
}

public sealed class VelkChatBlockPlayerItem : VelkListItemBase<VelkNewBlockPlayer>
{
    private Sprite icon = null!;
    private Label playerName = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        playerName = Labels[0];
        onBtnVelkClick = Clicks[0];
    }

    /// <summary>
    /// Sets both name and head, so nothing of an earlier player stays in a cell that is bound
    /// again.
    /// </summary>
    protected override void VelkDoBindValue(VelkNewBlockPlayer val)
    {
        playerName.Text = val.nickName;
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.head);
    }
}
