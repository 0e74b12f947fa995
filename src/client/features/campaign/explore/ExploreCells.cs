/*
 * Holds the cells of the travel screen: party slots with their map markers, cards of generals, and
 * the rows for diary, finds and chapters with their lists. Each cell fetches its widgets in Wake
 * and is filled by a bind method afterwards. A party slot has more steps: VelkBindValue fills it
 * and hides its marker, VelkUpdateCity sets its place on the map and shows it, and Walk then moves
 * it aside from others in the same city. Walk needs the place that VelkUpdateCity has stored.
 */
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A place in the travelling party, and its general's marker on the map.</summary>
public sealed class VelkExploreAddWuJiangProp : CachedBehaviour
{
    /// <summary>In place of a city: the trip is over.</summary>
    public const string Done = "done";

    private const string EmptyFrame = "ui_com_wupinbai2";
    private const int MarkerSize = 40;
    private const float Pace = 3;

    public SceneObject mapWuJiangObj = null!;
    /// <summary>
    /// Empty for a slot without a general. The screen finds the travellers by this name, so it must
    /// be set before anything is moved on the map.
    /// </summary>
    public string wuJiangName = "";
    /// <summary>
    /// Worked out when the slot is bound and kept until the next bind, whereas VelkPlayFx asks
    /// IsOpen afresh.
    /// </summary>
    public bool isUnlock;

    /// <summary>From 1.</summary>
    public int index;

    private Sprite icon = null!,
        frame = null!;
    private OnClickWrapper onClick = null!;
    private UI3DFX addFx = null!;
    private SceneObject lockedObj = null!;
    private Action<int>? onAddWuJiangVelkClick;

    /// <summary>His place in his city, before he has made room for others.</summary>
    public Vector3 CityPlace { get; private set; }

    protected override void Wake()
    {
        icon = Sprites[0];
        frame = Sprites[1];
        onClick = Clicks[0];
        addFx = Effects[0];
        mapWuJiangObj = Objects[0];
        lockedObj = Objects[1];
    }

    /// <summary>
    /// There are three outcomes. A locked slot shows the VIP level it needs, an open empty one
    /// plays the add effect, and an open filled one shows the general's icon and head frame. The
    /// name is stored first because VelkPlayFx reads it.
    /// </summary>
    public void VelkBindValue(string general, int slot, Action<int> onAdd)
    {
        wuJiangName = general;
        index = slot;
        onAddWuJiangVelkClick = onAdd;
        onClick.onClick = VelkOnClickEvent;
        isUnlock = IsOpen(slot);
        lockedObj.ActiveSelf = !isUnlock;
        Labels[0].Text = isUnlock
            ? VelkDropHelper.VelkDropTitle(general)
            : $"VIP {VelkExploreWuJiangCountTbl.getUnlockVip(slot)}";
        // The marker is hidden at each bind; VelkUpdateCity treats a hidden marker as a newcomer
        // and puts it straight into its city.
        mapWuJiangObj.ActiveSelf = false;
        icon.Name = "";
        frame.Name = EmptyFrame;
        // An open, empty slot is left out here, so an effect that is already playing goes on
        // without a restart.
        if (!isUnlock || general != "")
            addFx.Stop();
        VelkPlayFx(slot);
        if (!isUnlock || general == "")
            return;
        VelkBindIcon(general);
        VelkStarHelper.VelkBindHeadFrame(frame, 0, false);
    }

    public void VelkBindIcon(string general)
    {
        // The marker's picture sits on the first child of the map object, so the order of the
        // children in the prefab matters.
        var marker = mapWuJiangObj.Children[0].Get<Sprite>()!;
        VelkAtlasHelper.VelkBindDropSprite(icon, general);
        VelkAtlasHelper.VelkBindDropSprite(marker, general);
        // Set after the picture is bound, so that this size has the last word.
        marker.Width = marker.Height = MarkerSize;
    }

    public void VelkUpdateCity(string city)
    {
        if (city == Done)
        {
            mapWuJiangObj.ActiveSelf = false;
            return;
        }
        // An empty city becomes the city of departure. The place is stored even when the marker is
        // already shown; in that case the marker does not move until Walk is called.
        CityPlace = VelkExploreCityTbl.getWuJiangPos(VelkExploreCityTbl.OrStart(city));
        if (mapWuJiangObj.ActiveSelf)
            return;
        // Only a hidden marker comes this far. It is placed before it is shown, so it does not
        // appear at its old spot.
        mapWuJiangObj.LocalPosition = CityPlace;
        mapWuJiangObj.ActiveSelf = true;
        mapWuJiangObj.Jump();
    }

    /// <summary>The marker walks to its city, and stands so far to the right of its middle.</summary>
    public void Walk(float aside) => Spring.Begin(mapWuJiangObj, CityPlace + new Vector3(aside, 0, 0), Pace);

    /// <summary>
    /// Safe to call again for a slot in any state: a locked or filled slot, or one whose effect is
    /// running, is left alone.
    /// </summary>
    public void VelkPlayFx(int slot)
    {
        if (IsOpen(slot) && wuJiangName == "" && !addFx.IsPlaying)
            addFx.Play();
    }

    public void VelkOnClickEvent(SceneObject sender) => onAddWuJiangVelkClick?.Invoke(index);

    /// <summary>
    /// The bound is included: a slot that unlocks at VIP 3 is open to a player of VIP 3.
    /// </summary>
    public static bool IsOpen(int slot) => Player.VipLevel >= VelkExploreWuJiangCountTbl.getUnlockVip(slot);
}

/// <summary>A general who is heard of in the chapter.</summary>
public sealed class VelkExploreWuJiangProp : CachedBehaviour
{
    private const int IconSize = 73,
        StarSize = 13;

    private Label lbName = null!;
    private Sprite icon = null!;
    private SceneObject starRoot = null!;

    protected override void Wake()
    {
        lbName = Labels[0];
        icon = Sprites[0];
        starRoot = Objects[0];
    }

    public void VelkBindValue(string general)
    {
        lbName.Text = VelkDropHelper.VelkDropTitle(general);
        VelkAtlasHelper.VelkBindDropSprite(icon, general);
        icon.Width = icon.Height = IconSize;
        // The stars come from the actor table, so the card shows those a general starts with,
        // whatever the player's own copy has.
        int stars = ActorTable.Number(general, "initialstar");
        VelkStarHelper.VelkShowStar(
            starRoot,
            stars,
            lbName.Depth,
            default,
            new(12, 0, 0),
            StarSize,
            center: true,
            smallstar: true
        );
    }
}

public sealed class VelkExploreEventList : VelkListBase<VelkEventResult>
{
    public const string Cell = "ui_item_exploreevent";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExploreEventItemProp);

    /// <summary>
    /// Passes the index of the last entry, so that twelve events give 11 and the list turns to the
    /// newest one.
    /// </summary>
    public void ShowEnd(List<VelkEventResult> events) => UpdateList(events, events.Count - 1, false);
}

/// <summary>One entry of the travel diary.</summary>
public sealed class VelkExploreEventItemProp : VelkListItemBase<VelkEventResult>
{
    private Label time = null!,
        desp = null!;

    protected override void Wake()
    {
        time = Labels[0];
        desp = Labels[1];
    }

    protected override void VelkDoBindValue(VelkEventResult val)
    {
        // The L makes the product a long; as an int it would overflow from 2,147,484 seconds on.
        time.Text = Durations.Hours(val.seconds * 1000L);
        desp.Text = VelkExploreEventTbl.Tell(val);
    }
}

public sealed class VelkExploreRewardItemList : VelkListBase<VelkRewardItem>
{
    public const string Cell = "ui_item_explorereward";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExploreRewardItemProp);
}

/// <summary>A find and its count. While it is held it tells what it is.</summary>
public sealed class VelkExploreRewardItemProp : VelkListItemBase<VelkRewardItem>
{
    private ItemFace face = null!;
    private SceneObject starRoot = null!;
    private Label count = null!;
    private ItemDescription description = null!;

    protected override void Wake()
    {
        face = new(Sprites[0], Sprites[1], Soul: Objects[0], Book: Sprites[2]);
        starRoot = Objects[1];
        count = Labels[2];
        description = Object.GetOrAdd<ItemDescription>();
    }

    protected override void VelkDoBindValue(VelkRewardItem val)
    {
        // One assignment feeds both the description that is told while the cell is held and the
        // local name used for the face.
        string name = description.itemName = val.itemName;
        face.Show(name);
        face.ShowStars(name, starRoot);
        // These items take their frame from the drop colour. It is bound after face.Show so that
        // it replaces the frame set there.
        if (name.StartsWith("jiangling_", StringComparison.Ordinal))
            VelkStarHelper.VelkBindItemFrame(face.Frame, VelkDropHelper.VelkDropColor(name), false);
        count.Text = $"x{val.count}";
    }
}

public sealed class VelkExploreDaGuanList : VelkCheckedListBase<VelkDaGuanIndex>
{
    public const string Cell = "ui_item_exploredaguan";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkExploreDaGuanItem);
}

/// <summary>A chapter whose land can be travelled.</summary>
public sealed class VelkExploreDaGuanItem : VelkCheckedItemBase<VelkDaGuanIndex>
{
    public const string pveDaguan_icon = "icon",
        pveDaguan_disableicon = "disableicon";

    private Label title = null!;
    private Sprite icon = null!;
    private SceneObject lockSprite = null!;

    public override bool VelkCanClickDetail() => !val.locked;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        title = Labels[0];
        lockSprite = Objects[0];
        checkObj = Objects[1];
        icon = Sprites[0];
    }

    protected override void VelkDoBindValue(VelkDaGuanIndex val)
    {
        title.Text = CampaignTables.Chapter(val.id, "name");
        lockSprite.ActiveSelf = val.locked;
        // The lock only decides which column of the chapter table names the icon.
        icon.Name = CampaignTables.Chapter(val.id, val.locked ? pveDaguan_disableicon : pveDaguan_icon);
    }
}
