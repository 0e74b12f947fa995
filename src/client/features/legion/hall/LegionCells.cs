/*
 * Supplies the scrolling lists of the legion hall: members, applicants, log lines and activities.
 * Each list class names a cell prefab and the item class that drives it; the item fetches its
 * widgets in Wake and fills them from one record in VelkDoBindValue. A tap on a member's envelope
 * takes a path of its own, from the item's third click wrapper through LegionMemberList to the
 * OnPacketVelkClick callback. VelkLegionActivity is both the record of an activity and the reader
 * of the table it comes from.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class LegionMemberList : VelkListBase<VelkLegionMember>
{
    public const string Cell = "ui_item_legionmember";

    public Action<VelkLegionMember>? OnPacketVelkClick;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionMemberItem);

    /// <summary>
    /// The envelope's handler is hooked up here for each cell as it is bound. Plain assignment
    /// instead of += means that a cell bound twice still has one handler; a cell without the item
    /// or without the wrapper is skipped.
    /// </summary>
    protected override void VelkBindValue(VelkLegionMember val, SceneObject cell)
    {
        cell.Get<VelkLegionMemberItem>()?.onPacket?.onClick = OnPacketVelkClickEvent;
        base.VelkBindValue(val, cell);
    }

    /// <summary>
    /// The sender is the object that was tapped somewhere inside a cell, so the search climbs to
    /// the item that owns it and passes on that item's record. A tap with no such item above it is
    /// ignored.
    /// </summary>
    public void OnPacketVelkClickEvent(SceneObject sender)
    {
        if (Utils.FindInParents<VelkLegionMemberItem>(sender) is { } cell)
            DoOnPacketVelkClick(cell);
    }

    private void DoOnPacketVelkClick(VelkLegionMemberItem cell) => OnPacketVelkClick?.Invoke(cell.VelkValue);

    /// <summary>
    /// Repaints only the envelope part of the existing cells, so the records must have been changed
    /// in place beforehand; names, order and heads stay as they are.
    /// </summary>
    public void VelkShowRedPacket() => items.ForEach(cell => cell.Get<VelkLegionMemberItem>()?.VelkShowRedPacket());
}

/// <summary>A member's pennant on the wall of the tent.</summary>
public sealed class VelkLegionMemberItem : VelkListItemBase<VelkLegionMember>
{
    /// <summary>
    /// Degrees given to the envelope icon while there is something to pick; 0 is written when there
    /// is nothing.
    /// </summary>
    private const float Wiggle = 14;

    private static readonly Color usable = Color.FromBytes(226, 201, 183),
        unusable = Color.FromBytes(177, 169, 168);

    public OnClickWrapper? onPacket;

    private Sprite icon = null!,
        battleIcon = null!,
        packet = null!,
        pennant = null!;
    private Label nickName = null!,
        job = null!,
        level = null!,
        loginTime = null!,
        packetNum = null!,
        packetLabel = null!,
        battleLabel = null!;
    private SceneObject packetBtn = null!,
        packetIcon = null!;

    /// <summary>
    /// The indexes follow the order of the arrays on the cell, so a change of that order has to be
    /// matched here. The pennant alone is looked up by name, through nameof, which ties the field's
    /// name to the cell's.
    /// </summary>
    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
        onPacket = Clicks[2];
        icon = Sprites[0];
        battleIcon = Sprites[1];
        packet = Sprites[2];
        pennant = Field<Sprite>(nameof(pennant));
        nickName = Labels[0];
        job = Labels[1];
        level = Labels[2];
        loginTime = Labels[3];
        packetNum = Labels[4];
        packetLabel = Labels[5];
        battleLabel = Labels[6];
        packetBtn = Objects[0];
        packetIcon = Objects[1];
    }

    protected override void VelkDoBindValue(VelkLegionMember val)
    {
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.headTexture);
        // The member's post picks both the pennant's picture and the key of the job title, so a
        // new post needs a sprite and a text of its own.
        pennant.Name = $"pennant_{val.memberType}";
        nickName.Text = val.nickName;
        job.Text = Local($"legionMemberType_{val.memberType}");
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
        loginTime.Text = val.loginTime;
        // He neither spars with himself nor opens what he has given.
        onBtnVelkClick!.Object.ActiveSelf = packetBtn.ActiveSelf = val.playerId != Player.playerId;
        // hasBattleCount is not worked out here; the window has to set it on the records before
        // they are bound.
        Paint(battleIcon, "ui_hy_qiecuo", val.hasBattleCount);
        VelkSetButtonEnable(onBtnVelkClick.Object, battleLabel, val.hasBattleCount);
        VelkShowRedPacket();
    }

    /// <summary>
    /// Reads the record kept by the base class and takes no parameter, so it serves a full bind and
    /// a later repaint alike. With two packets the icon is coloured, swings and shows 2; with none
    /// it is grey, stands still and hides the number.
    /// </summary>
    public void VelkShowRedPacket()
    {
        bool hasAny = val.packets.Count > 0;
        Paint(packet, "ui_com_hongbao", hasAny);
        VelkSetButtonEnable(packetBtn, packetLabel, hasAny);
        packetIcon.Get<Swinging>()?.degrees = hasAny ? Wiggle : 0;
        packetNum.Text = $"{val.packets.Count}";
        packetNum.Object.ActiveSelf = hasAny;
    }

    /// <summary>
    /// Grey pictures live in another atlas under a longer name, so both change together:
    /// ui_com_hongbao in atlas_legion becomes ui_com_hongbao_grey in atlas_legion_1.
    /// </summary>
    private static void Paint(Sprite sprite, string picture, bool inColour)
    {
        sprite.Atlas = inColour ? "atlas_legion" : "atlas_legion_1";
        sprite.Name = inColour ? picture : $"{picture}_grey";
    }

    /// <summary>
    /// Switches the hit area and the caption's colour but leaves the object visible. A button
    /// without a HitArea only has its caption recoloured.
    /// </summary>
    public static void VelkSetButtonEnable(SceneObject button, Label caption, bool enable)
    {
        button.Get<HitArea>()?.Enabled = enable;
        caption.Color = enable ? usable : unusable;
    }
}

/// <summary>
/// Needs no click handling of its own, since both answers to an applicant use the detail and button
/// clicks inherited from the base list.
/// </summary>
public sealed class VelkLegionApplyList : VelkListBase<VelkApplyRecord>
{
    public const string Cell = "ui_item_legionapply";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionApplyItem);
}

/// <summary>Somebody who asks to join; the first click lets him in, the second turns him away.</summary>
public sealed class VelkLegionApplyItem : VelkListItemBase<VelkApplyRecord>
{
    private Sprite icon = null!;
    private Label nickName = null!,
        level = null!;

    protected override void Wake()
    {
        icon = Sprites[0];
        nickName = Labels[0];
        level = Labels[1];
        onDetailVelkClick = Clicks[0];
        onBtnVelkClick = Clicks[1];
    }

    protected override void VelkDoBindValue(VelkApplyRecord val)
    {
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.headTexture);
        nickName.Text = val.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
    }
}

public sealed class VelkLegionLogList : VelkListBase<VelkLegionLogVal>
{
    /// <summary>
    /// The window loads this prefab when log lines arrive, not when it opens.
    /// </summary>
    public const string Cell = "ui_item_legionlog";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionLogItem);
}

/// <summary>A line of the log, or the heading of a day.</summary>
public sealed class VelkLegionLogItem : VelkListItemBase<VelkLegionLogVal>
{
    private SceneObject day = null!,
        log = null!;
    private Label dayText = null!,
        timeText = null!,
        logText = null!;

    protected override void Wake()
    {
        day = Objects[0];
        log = Objects[1];
        dayText = Labels[0];
        timeText = Labels[1];
        logText = Labels[2];
    }

    /// <summary>
    /// Null or empty content marks a heading. The two blocks are exact opposites, so one shows at a
    /// time, and the date goes to both labels because the kind of entry decides which of them is
    /// seen.
    /// </summary>
    protected override void VelkDoBindValue(VelkLegionLogVal val)
    {
        day.ActiveSelf = string.IsNullOrEmpty(val.content);
        log.ActiveSelf = !day.ActiveSelf;
        dayText.Text = timeText.Text = val.date;
        logText.Text = val.content;
    }
}

/// <summary>A row of table legionActivities.</summary>
public sealed class VelkLegionActivity
{
    /// <summary>
    /// Values of the activityID column that the window branches on for lock and destination; any
    /// other id gets no lock and leads nowhere.
    /// </summary>
    public const int Boss = 1,
        War = 2;
    private const string Table = "legionActivities";

    /// <summary>
    /// These names double as column names through nameof in All, so renaming a field also changes
    /// the column that is read.
    /// </summary>
    public int activityID,
        activityStatus;
    public string activityName = "",
        Texture = "";

    /// <summary>What still keeps the player out; null when nothing does.</summary>
    public string? Lock { get; set; }

    /// <summary>
    /// Builds a fresh list with one record for each key of the activityID column. A key that is not
    /// a whole number makes int.Parse throw, and there is no fallback for a missing table or
    /// column. Lock stays null until the window fills it in before showing the page.
    /// </summary>
    public static List<VelkLegionActivity> All() =>
        [
            .. ResTableContainer
                .GetTable(Table)!
                .GetCol(nameof(activityID))!
                .Select(key => new VelkLegionActivity
                {
                    activityID = int.Parse(key),
                    activityName = ResTableFullNameWrapper.GetItem(Table, key, nameof(activityName)),
                    activityStatus = ResTableFullNameWrapper.GetIntItem(Table, key, nameof(activityStatus)),
                    Texture = ResTableFullNameWrapper.GetItem(Table, key, nameof(Texture)),
                }),
        ];
}

public sealed class VelkLegionActivityList : VelkListBase<VelkLegionActivity>
{
    public const string Cell = "ui_item_legionActivity";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLegionActivityItem);
}

/// <summary>A poster.</summary>
public sealed class VelkLegionActivityItem : VelkListItemBase<VelkLegionActivity>
{
    private static readonly Color closed = Color.FromBytes(195, 195, 195);

    private Label name = null!;
    private Picture texture = null!;

    protected override void Wake()
    {
        name = Labels[0];
        texture = Textures[0];
        onDetailVelkClick = Clicks[0];
    }

    /// <summary>
    /// Grey has two separate causes. Status 0 without a Lock gives a grey poster with the usual
    /// description; status 1 with a Lock is grey too, but shows the Lock in place of the
    /// description.
    /// </summary>
    protected override void VelkDoBindValue(VelkLegionActivity val)
    {
        Object.Name = $"Activity{val.activityID}";
        name.Text = val.activityName;
        texture.Name = val.Texture;
        texture.Color = val.activityStatus < 1 || val.Lock != null ? closed : Color.White;
        Field<Label>("about").Text = val.Lock ?? Local($"legion_activity_{val.activityID}");
    }
}
