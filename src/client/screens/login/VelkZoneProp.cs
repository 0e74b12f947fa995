using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>How a zone looks wherever it is named.</summary>
internal static class ZoneLook
{
    public static string Title(ZoneStatus zone) => $"{Local("start_zoneformat", zone.zoneId)} · {zone.chName}";

    /// <summary>New and quiet, busy, full, or closed; a state that nobody knows leaves the sign as it is.</summary>
    public static void Badge(Sprite sign, int status) =>
        sign.Name = status switch
        {
            1 or 5 => "ui_dl_tishi03",
            2 => "ui_dl_tishi02",
            3 => "ui_dl_tishi04",
            4 => "ui_dl_tishi01",
            _ => sign.Name,
        };
}

/// <summary>An entry on the left of the zone list, with the zones behind it.</summary>
public sealed class ZoonLeftItem
{
    private const int PageSize = 10;

    /// <summary>0 for the player's own zones, then the pages from 1 on; -2 for an empty cell.</summary>
    public int id;
    public int minZoonId,
        maxZoonId;
    public List<ZoneStatus> zoneStatus = [];

    /// <summary>The zones in which the player has a role, then all by tens. The newest page may hold fewer.</summary>
    /// <param name="newestFirst">All zones.</param>
    public static List<ZoonLeftItem> Of(IReadOnlyList<ZoneStatus> newestFirst)
    {
        var items = new List<ZoonLeftItem> { new() { zoneStatus = [.. newestFirst.Where(z => z.nickName != "")] } };
        int pages = (newestFirst.Count + PageSize - 1) / PageSize,
            missing = pages * PageSize - newestFirst.Count;
        for (int i = 0; i < pages; i++)
        {
            int from = Math.Max(0, i * PageSize - missing),
                to = (i + 1) * PageSize - missing,
                last = (pages - i) * PageSize;
            items.Add(
                new()
                {
                    id = i + 1,
                    minZoonId = last - PageSize + 1,
                    maxZoonId = last,
                    zoneStatus = [.. newestFirst.Take(from..to)],
                }
            );
        }
        return items;
    }
}

/// <summary>The pop-up in which a zone is chosen: pages on the left, the zones of the checked page on the right.</summary>
public sealed class VelkZoneProp : CachedBehaviour
{
    public Label lastZoneName = null!;
    public VelkRightZoneList rightZoneList = null!;
    public VelkLeftZoneList leftZoneList = null!;
    public SceneObject noZones = null!;

    public void Init()
    {
        lastZoneName = Labels[0];
        rightZoneList = Objects[0].GetOrAdd<VelkRightZoneList>();
        leftZoneList = Objects[1].GetOrAdd<VelkLeftZoneList>();
        noZones = Field<SceneObject>("noZones");
    }
}

public sealed class VelkLeftZoneList : VelkCheckedListBase<ZoonLeftItem>
{
    public const string Cell = "ui_win_start_zoneProp1";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkLeftZoneProp);

    protected override ZoonLeftItem CreateEmptyItem() => new() { id = -2 };
}

public sealed class VelkLeftZoneProp : VelkCheckedItemBase<ZoonLeftItem>
{
    private Label zone = null!;

    protected override void Wake() => (zone, checkObj, onDetailVelkClick) = (Labels[0], Sprites[0].Object, Clicks[0]);

    protected override void VelkDoBindValue(ZoonLeftItem val) =>
        zone.Text = val.id < 1 ? Local("MyzoneProp_title") : Local("zoneProp1_title", val.minZoonId, val.maxZoonId);
}

public sealed class VelkRightZoneList : VelkCheckedListBase<ZoneStatus>
{
    public const string Cell = "ui_win_start_zoneProp2";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkRightZoneProp);
    protected override bool AddEmptyIfNotFull => true;

    protected override ZoneStatus CreateEmptyItem() => new() { zoneId = -1 };
}

public sealed class VelkRightZoneProp : VelkCheckedItemBase<ZoneStatus>
{
    private Label zoneName = null!;
    private SceneObject obj = null!;
    private Sprite zoneStatus = null!;

    protected override void Wake()
    {
        (zoneName, obj, zoneStatus) = (Labels[0], Objects[0], Sprites[0]);
        (checkObj, onBtnVelkClick) = (Objects[1], Clicks[0]);
    }

    public override bool VelkCanClickBtn() => val.zoneId >= 0;

    protected override void VelkDoBindValue(ZoneStatus val)
    {
        obj.ActiveSelf = val.zoneId >= 0;
        if (obj.ActiveSelf)
            zoneName.Text = ZoneLook.Title(val);
    }

    protected override void VelkafterCheck(bool isChecked) => ZoneLook.Badge(zoneStatus, val.status);
}

/// <summary>How the entry into a zone went, for whoever wants to keep that. It never travels.</summary>
public sealed class QvtxPLayerZoneLoginResponse
{
    public int status { get; set; }
    public int userId { get; set; }
}
