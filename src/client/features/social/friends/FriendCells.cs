/*
 * Builds the rows of the friend, add-friend and applicant lists. Each list class names a prefab
 * and the component type that fills it. The component takes its controls from the prefab by index
 * in Wake, then copies a record into them in VelkDoBindValue. Clicks on a cell's further buttons
 * go from the list's handlers to Forward, together with the action the screen has set. Delete mode
 * lives in the friend list and is copied to its cells, whereas the mark of the talked-to friend
 * lives in the records.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkFriendList : LordList<VelkFriendRecord>
{
    public const string Cell = "ui_item_friend";

    /// <summary>
    /// Null until the screen assigns them. They are read at the moment of a click, so assigning one
    /// later also serves cells that are already bound.
    /// </summary>
    public Action<VelkFriendRecord>? onIconEvent,
        onGainEvent,
        onChatEvent,
        onBattleEvent,
        onDeleteEvent;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkFriendItemProp);

    /// <summary>
    /// The setter writes the mode to the existing cells before refreshing, because VelkDoBindValue
    /// reads the cell's own copy. Cells bound later get it in VelkBindValue.
    /// </summary>
    public bool VelkIsInDelete
    {
        get;
        set
        {
            field = value;
            foreach (var cell in items)
                cell.Get<VelkFriendItemProp>()?.isInDelete = value;
            VelkRefresh();
        }
    }

    /// <summary>Setting it takes the mark from whoever was being talked to.</summary>
    public bool VelkIsSelected
    {
        get;
        set
        {
            // Either value clears the marks, since the loop does not look at it. A caller who
            // wants one friend marked sets isSelected on that record afterwards.
            field = value;
            // A list that has no data yet counts as empty.
            foreach (var friend in VelkData ?? [])
                friend.isSelected = false;
            VelkRefresh();
        }
    }

    protected override void VelkBindValue(VelkFriendRecord val, SceneObject cell)
    {
        var card = cell.Get<VelkFriendItemProp>()!;
        // Has to come before the base binding, because VelkDoBindValue chooses the visible buttons
        // by this flag.
        card.isInDelete = VelkIsInDelete;
        base.VelkBindValue(val, cell);
        // Plain assignment, so binding the same cell again replaces the handler instead of adding
        // a second one.
        card.onIconVelkClick.onClick = VelkOnIconVelkClickEvent;
        card.onGainVelkClick.onClick = VelkOnGainVelkClickEvent;
        card.onChatVelkClick.onClick = VelkOnChatVelkClickEvent;
        card.onBattleVelkClick.onClick = VelkOnBattleVelkClickEvent;
        card.onDeleteVelkClick.onClick = VelkOnDeleteVelkClickEvent;
    }

    private void VelkOnIconVelkClickEvent(SceneObject sender) => Forward(sender, onIconEvent);

    private void VelkOnGainVelkClickEvent(SceneObject sender) => Forward(sender, onGainEvent);

    private void VelkOnChatVelkClickEvent(SceneObject sender) => Forward(sender, onChatEvent);

    private void VelkOnBattleVelkClickEvent(SceneObject sender) => Forward(sender, onBattleEvent);

    private void VelkOnDeleteVelkClickEvent(SceneObject sender) => Forward(sender, onDeleteEvent);
}

/// <summary>A friend's visiting card.</summary>
public sealed class VelkFriendItemProp : VelkListItemBase<VelkFriendRecord>
{
    /// <summary>
    /// The bun swings between -3 and 3. A full swing takes 2π/4, about 1.57 units of Clock.Real.
    /// </summary>
    private const float BobHeight = 3,
        BobSpeed = 4;

    /// <summary>
    /// Public because VelkFriendList hangs its handlers on them. They are filled in Wake, so a cell
    /// must have woken before it is bound.
    /// </summary>
    public OnClickWrapper onIconVelkClick = null!,
        onGainVelkClick = null!,
        onChatVelkClick = null!,
        onBattleVelkClick = null!,
        onDeleteVelkClick = null!;
    public bool isInDelete;

    private Label title = null!,
        level = null!,
        fight = null!,
        lastLogin = null!,
        vipLabel = null!;
    private Sprite icon = null!;
    private SceneObject gainObj = null!,
        rewardObj = null!,
        deleteObj = null!,
        vip = null!,
        hint = null!,
        selected = null!,
        bun = null!;

    protected override void Wake()
    {
        // The indices follow the order of the prefab's control arrays. A control moved there must
        // move here too, or a click or text lands on the wrong one.
        onBtnVelkClick = Clicks[0];
        onDetailVelkClick = Clicks[1];
        onIconVelkClick = Clicks[2];
        onGainVelkClick = Clicks[3];
        onChatVelkClick = Clicks[4];
        onBattleVelkClick = Clicks[5];
        onDeleteVelkClick = Clicks[6];
        gainObj = Objects[0];
        rewardObj = Objects[1];
        deleteObj = Objects[2];
        vip = Objects[3];
        hint = Objects[4];
        selected = Objects[5];
        title = Labels[0];
        level = Labels[1];
        fight = Labels[2];
        lastLogin = Labels[3];
        vipLabel = Labels[4];
        icon = Sprites[0];
        bun = Field<SceneObject>("bun");
    }

    protected override void VelkDoBindValue(VelkFriendRecord val)
    {
        title.Text = val.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
        fight.Text = $"{val.fight}";
        lastLogin.Text = val.loginTime;
        vipLabel.Text = $"VIP{val.vipLevel}";
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.headTexture);
        // Gained and Rewarded in friendVelkUIManager clear hasPower and canReward, and the refresh
        // after them brings the change to these two buttons.
        VelkButtonHelper.VelkSetButtonEnabled(gainObj, val.hasPower, "ui_hy_lingqu", "ui_hy_lingqu_01", forceEnabled: false);
        VelkButtonHelper.VelkSetButtonEnabled(
            rewardObj,
            val.canReward,
            "ui_hy_zengsong",
            "ui_hy_zengsong_01",
            forceEnabled: false
        );
        // The usual buttons and the delete button exclude each other.
        Field<SceneObject>("dealings").ActiveSelf = !isInDelete;
        deleteObj.ActiveSelf = isInDelete;
        // Needs both the mode and the record's mark, so a marked friend shows nothing of it once
        // delete mode is off.
        Field<SceneObject>("leaving").ActiveSelf = isInDelete && val.isDeleted;
        selected.ActiveSelf = val.isSelected;
        hint.ActiveSelf = val.hasChat;
        // Level 0 hides the badge, though its label has been given "VIP0".
        vip.ActiveSelf = val.vipLevel > 0;
    }

    /// <summary>
    /// Without a record or without power the height is 0, so the bun drops back to rest as soon as
    /// hasPower is cleared.
    /// </summary>
    protected override void Update() =>
        bun.LocalPosition = new(0, val is { hasPower: true } ? BobHeight * MathF.Sin(BobSpeed * Clock.Real) : 0, 0);
}

/// <summary>The card of somebody who is no friend yet.</summary>
public abstract class StrangerCard : VelkListItemBase<VelkPlayerRecord>
{
    private Label title = null!,
        level = null!,
        vip1 = null!;
    private Sprite icon = null!;
    private SceneObject vip = null!;

    protected override void Wake()
    {
        // Clicks[0] is the one button both kinds of stranger's card share. Subclasses take theirs
        // from Clicks[1] on, after calling this method.
        onBtnVelkClick = Clicks[0];
        title = Labels[0];
        level = Labels[1];
        vip1 = Labels[2];
        icon = Sprites[0];
        vip = Objects[0];
    }

    protected override void VelkDoBindValue(VelkPlayerRecord val)
    {
        title.Text = val.nickName;
        level.Text = VelkStarHelper.VelkLevelFormat(val.level);
        vip1.Text = $"VIP{val.vipLevel}";
        vip.ActiveSelf = val.vipLevel > 0;
        // These two labels are looked up by name at each binding, so the prefabs of both
        // subclasses need objects called "fight" and "lastLogin".
        Field<Label>("fight").Text = $"{val.fight}";
        Field<Label>("lastLogin").Text = val.loginTime;
        VelkAtlasHelper.VelkBindPlayerHead(icon, val.headTexture);
    }
}

/// <summary>
/// Needs no binding of its own, because the screen uses just the base list's OnBtnVelkClick and
/// OnDetailVelkClick.
/// </summary>
public sealed class VelkAddFriendList : LordList<VelkPlayerRecord>
{
    public const string Cell = "ui_item_addfriend";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkAddFriendItemProp);
}

public sealed class VelkAddFriendItemProp : StrangerCard
{
    protected override void Wake()
    {
        base.Wake();
        // The second click opens the details here, whereas on the applicant's card the same index
        // is the icon.
        onDetailVelkClick = Clicks[1];
    }
}

public sealed class VelkApplyFriendList : LordList<VelkPlayerRecord>
{
    public const string Cell = "ui_item_applyfriend";

    public Action<VelkPlayerRecord>? onIconEvent,
        onRefuseEvent;

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkApplyFriendItemProp);

    protected override void VelkBindValue(VelkPlayerRecord val, SceneObject cell)
    {
        // The base binding may come first here, since StrangerCard reads no state from the list.
        base.VelkBindValue(val, cell);
        var card = cell.Get<VelkApplyFriendItemProp>()!;
        card.onIconVelkClick.onClick = VelkOnIconVelkClickEvent;
        card.onRefuseVelkClick.onClick = VelkOnRefuseVelkClickEvent;
    }

    private void VelkOnIconVelkClickEvent(SceneObject sender) => Forward(sender, onIconEvent);

    private void VelkOnRefuseVelkClickEvent(SceneObject sender) => Forward(sender, onRefuseEvent);
}

public sealed class VelkApplyFriendItemProp : StrangerCard
{
    public OnClickWrapper onIconVelkClick = null!,
        onRefuseVelkClick = null!;

    protected override void Wake()
    {
        base.Wake();
        onIconVelkClick = Clicks[1];
        onRefuseVelkClick = Clicks[2];
    }
}
