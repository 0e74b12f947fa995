/*
 * Draws the parts that the windows of the passes share: a pass on the map, a warden and a reward,
 * with the lookup of a pass's texts and icons in its table. Each cell collects its widgets by
 * index in Wake and gets its data through VelkBindValue, which may be called again with other
 * data. The cells ask the session for nothing; they show what a window hands them, and a pass
 * returns clicks through the callback it was bound with.
 */
using System.Collections;
using System.Numerics;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkGuoGuanTbl
{
    public const string tbl = "guoguanzhanjiang",
        id = "id",
        enableicon = "enableicon",
        disableicon = "disableicon",
        title = "title";

    /// <summary>
    /// The number of the pass, written as text, is the key of its row.
    /// </summary>
    public static string Cell(int gate, string column) => ResTableFullNameWrapper.GetItem(tbl, $"{gate}", column);
}

/// <summary>A pass on the map: it burns while it is fought for, and flies the player's banner once it has fallen.</summary>
public sealed class VelkGuoGuanGuanQia : CachedBehaviour
{
    private UI3DFX fx3d = null!;
    private OnClickWrapper clickWrapper = null!;
    private Label guanQiaName = null!;
    private Sprite icon = null!;
    private SceneObject nameDi = null!;
    private VelkGuoGuanGuanQiaInfo info = new();
    private int current;
    private Action<VelkGuoGuanGuanQiaInfo>? doClickGuanQia;

    protected override void Wake()
    {
        fx3d = Effects[0];
        clickWrapper = Clicks[0];
        clickWrapper.onClick = VelkOnClickEvent;
        guanQiaName = Labels[0];
        icon = Sprites[0];
        nameDi = Objects[0];
    }

    /// <summary>
    /// The pass number compared with currentGate decides everything. With currentGate 3, passes 1
    /// and 2 show name and banner with the disabled icon, pass 3 shows its name, the enabled icon
    /// and the fire, and passes 4 and 5 show the disabled icon alone.
    /// </summary>
    public void VelkBindValue(VelkGuoGuanGuanQiaInfo gate, int currentGate, Action<VelkGuoGuanGuanQiaInfo>? onClick)
    {
        info = gate;
        current = currentGate;
        doClickGuanQia = onClick;
        bool isCurrent = info.GuanQia == current;
        guanQiaName.Text = VelkGuoGuanTbl.Cell(info.GuanQia, VelkGuoGuanTbl.title);
        guanQiaName.Object.ActiveSelf = nameDi.ActiveSelf = info.GuanQia <= current;
        icon.Name = VelkGuoGuanTbl.Cell(info.GuanQia, isCurrent ? VelkGuoGuanTbl.enableicon : VelkGuoGuanTbl.disableicon);
        Field<SceneObject>("banner").ActiveSelf = info.GuanQia < current;
        // A pass that is no longer current must have its fire put out, as the cell is reused. If
        // the object is not active yet, the fire is left to OnEnable.
        if (!isCurrent)
            fx3d.Stop();
        else if (Object.Active)
            Start(ShowFx());
    }

    // The map is drawn before its window is seen.
    protected override void OnEnable()
    {
        // The callback is null until the first bind. Without that check, the default info and
        // current could match each other and light a pass that has no data.
        if (doClickGuanQia != null && info.GuanQia == current)
            Start(ShowFx());
    }

    public IEnumerator ShowFx()
    {
        yield return null;
        fx3d.Play();
    }

    public void VelkOnClickEvent(SceneObject sender) => doClickGuanQia?.Invoke(info);
}

/// <summary>A warden, with what earlier teams have done to him.</summary>
public sealed class VelkGuoGuanEnemyInfo : CachedBehaviour
{
    private const int StarSize = 13;

    private static readonly Vector3 starStep = new(10, 0, 0);

    private Label wuJName = null!;
    private Sprite headFrame = null!,
        logo = null!,
        talent = null!;
    private Slider blood = null!,
        nuqi = null!;
    private SceneObject starRoot = null!,
        bloodRoot = null!,
        deadObj = null!;
    private VelkGuoGuanEnemy? enemy;

    protected override void Wake()
    {
        wuJName = Labels[0];
        headFrame = Sprites[0];
        logo = Sprites[1];
        talent = Sprites[2];
        blood = Sliders[0];
        nuqi = Sliders[1];
        starRoot = Objects[0];
        bloodRoot = Objects[1];
        deadObj = Objects[2];
    }

    /// <summary>
    /// Accepts null for an empty place. Names, icon and stars are then cleared, so that nothing of
    /// an earlier warden stays in the cell.
    /// </summary>
    public void VelkBindValue(VelkGuoGuanEnemy? warden)
    {
        enemy = warden;
        // A break level of -1 stands for a place without a warden.
        VelkStarHelper.VelkBindHeadFrame(headFrame, enemy?.breakLevel ?? -1, false);
        bloodRoot.ActiveSelf = enemy != null;
        deadObj.ActiveSelf = enemy is { isDead: true };
        if (enemy == null)
        {
            logo.Name = talent.Name = wuJName.Text = "";
            VelkStarHelper.VelkClearStar(starRoot);
            return;
        }
        VelkAtlasHelper.VelkBindDropSprite(logo, enemy.name);
        wuJName.Text = VelkDropHelper.VelkDropTitle(enemy.name);
        // The stars are drawn one depth above the head frame, so the frame does not cover them.
        VelkStarHelper.VelkShowStar(
            starRoot,
            enemy.star,
            headFrame.Depth + 1,
            default,
            starStep,
            StarSize,
            center: true,
            smallstar: true
        );
        talent.Name = VelkAssetHelper.VelkTalentIcon(enemy.name);
        // Blood is what remains: a total of 1000 with a loss of 250 gives 0.75. Anger is shown as
        // it stands.
        blood.Value = Share(enemy.totalBlood - enemy.bloodLoss, enemy.totalBlood);
        nuqi.Value = Share(enemy.anger, enemy.maxAnger);
    }

    /// <summary>
    /// A dead warden shows empty bars whatever his numbers say, and a whole of zero gives 0 instead
    /// of a division by zero. It reads enemy without a check, so it may be called only after the
    /// null return in VelkBindValue.
    /// </summary>
    private float Share(int part, int whole) => enemy!.isDead || whole <= 0 ? 0 : (float)part / whole;
}

/// <summary>A reward of the passes, or an empty place. While it is held it tells what it is.</summary>
public sealed class VelkGuoGuanRewardItem : CachedBehaviour, IPressed
{
    private Label count = null!,
        itemName = null!,
        desp = null!;
    private Sprite logo = null!,
        frame = null!,
        soul = null!,
        jinengshu = null!;
    private SceneObject starRoot = null!,
        detail = null!;
    private Panel detailPanel = null!;
    private VelkRewardItem? dropItem;

    /// <summary>
    /// Built on first use, because detailPanel is set only in Wake; building it with the object
    /// would pass null.
    /// </summary>
    private HeldPanel Details => field ??= new(detailPanel, lift: 0);

    protected override void Wake()
    {
        count = Labels[0];
        itemName = Labels[1];
        desp = Labels[2];
        logo = Sprites[0];
        frame = Sprites[1];
        soul = Sprites[2];
        jinengshu = Sprites[3];
        starRoot = Objects[0];
        detail = Objects[1];
        detailPanel = detail.Get<Panel>()!;
    }

    public void VelkBindValue(VelkRewardItem? item)
    {
        dropItem = item;
        // Each bind closes the details, so a reused cell does not keep an earlier item's text
        // open.
        detail.ActiveSelf = false;
        count.Object.ActiveSelf = item != null;
        var face = new ItemFace(logo, frame, soul.Object, jinengshu);
        if (item == null)
        {
            face.Clear();
            VelkStarHelper.VelkClearStar(starRoot);
            return;
        }
        // A list in brackets stands for any one of its things.
        string shown = item.itemName.StartsWith('[') ? VelkStarHelper.KEY_TONGYONGCAILIAO : item.itemName;
        count.Text = $"{item.count}";
        itemName.Text = VelkDropHelper.VelkDropTitle(shown);
        desp.Text = VelkDropHelper.VelkDropDescription(shown);
        face.Show(shown);
        face.ShowStars(shown, starRoot);
        // The or-assignment keeps the soul mark if the face has already switched it on, and adds
        // it for names that begin with chip_. A plain assignment would switch it off for other
        // names.
        soul.Object.ActiveSelf |= shown.StartsWith("chip_", StringComparison.Ordinal);
    }

    /// <summary>
    /// An empty place has nothing to tell and ignores the press.
    /// </summary>
    public void OnPress(bool pressed)
    {
        if (dropItem != null)
            Details.Show(pressed);
    }

    /// <summary>Makes cells of so many of a window's objects.</summary>
    public static VelkGuoGuanRewardItem[] Take(Widgets<SceneObject> objects, int first) =>
        [.. Enumerable.Range(first, 4).Select(cell => objects[cell].Add<VelkGuoGuanRewardItem>())];

    public static void Show(VelkGuoGuanRewardItem[] cells, List<VelkRewardItem> items)
    {
        // Cells beyond the end of the list are bound to null and so cleared: two items in four
        // cells leave the last two empty. Items beyond the last cell are not shown.
        foreach (var (index, cell) in cells.Index())
            cell.VelkBindValue(items.ElementAtOrDefault(index));
    }
}
