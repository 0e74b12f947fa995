/*
 * Draws the parts of the campaign map: difficulty buttons, chapter rows and stages with their
 * stars, plus the rocking motion of banners and boxes. The owner binds session data to a cell, and
 * the cell derives its look from it and reports clicks through a callback. Locks are worked out
 * again at each binding, so a cell has to be bound anew after the data or the player's level
 * changes. A stage gives its banner a Wobbling, which then moves by itself on the real clock.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The button of one difficulty.</summary>
public sealed class VelkPvePopupPro : CachedBehaviour
{
    private const string selectNotSprite = "ui_com_btn10",
        selectSprite = "ui_com_btn9";
    private static readonly Color selectColor = Color.FromBytes(235, 198, 154),
        selectNotColor = Color.FromBytes(229, 212, 199);

    public int selectValue;

    /// <summary>Gets the furthest open chapter of this difficulty.</summary>
    public Action<VelkPvePopupPro, int>? onClickBack;
    /// <summary>
    /// isSelect has to be set before BindValue, which reads it for the colours; isEnable is worked
    /// out there.
    /// </summary>
    public bool isSelect,
        isEnable;

    private Label val = null!;
    private VelkInitPVEResp pveInfo = new();

    protected override void Wake()
    {
        val = Labels[0];
        Clicks[0].onClick = OnSelect;
    }

    public void BindValue(VelkInitPVEResp resp, int difficulty)
    {
        val.Text = Local($"pveModel_{difficulty}");
        selectValue = difficulty;
        pveInfo = resp;
        // Normal is open without a check. The others need at least one unlocked chapter of their
        // own difficulty or a harder one.
        isEnable = difficulty switch
        {
            CampaignTables.Normal => true,
            CampaignTables.Hard => EnableCurrentHardMode(resp),
            _ => EnableCurrentHellMode(resp),
        };
        bool isChosen = isEnable && isSelect;
        // A closed difficulty is never drawn as chosen, even if isSelect is set. The button is
        // still forced to take clicks, because OnSelect then explains the lock.
        VelkButtonHelper.VelkSetButtonEnabled(Object, isChosen, selectSprite, selectNotSprite, forceEnabled: true);
        val.Color = isChosen ? selectColor : selectNotColor;
        Objects[0].ActiveSelf = !isEnable;
    }

    public static bool EnableCurrentHardMode(VelkInitPVEResp resp) =>
        VelkGetModeDaguan(resp, CampaignTables.Hard).Exists(chapter => !chapter.locked);

    /// <summary>
    /// Nothing known here ranks above hell in the switch, so this asks for chapters at that
    /// difficulty or beyond.
    /// </summary>
    public static bool EnableCurrentHellMode(VelkInitPVEResp resp) =>
        VelkGetModeDaguan(resp, CampaignTables.Hell).Exists(chapter => !chapter.locked);

    /// <summary>The chapters of that difficulty and of the harder ones.</summary>
    public static List<VelkDaGuanIndex> VelkGetModeDaguan(VelkInitPVEResp resp, int difficulty) =>
        resp.daguans.FindAll(chapter => CampaignTables.DifficultyOf(chapter.id) >= difficulty);

    public void OnSelect(SceneObject sender)
    {
        if (onClickBack == null)
            return;
        // With an open chapter the callback gets the furthest one. Without any, the two harder
        // difficulties say why, and normal stays silent.
        if (pveInfo.LastOpen(selectValue) is { } chapter)
            onClickBack(this, chapter.id);
        else if (selectValue != CampaignTables.Normal)
        {
            string reason = selectValue == CampaignTables.Hard ? "pvelocked_hard" : "pvelocked_hell";
            Hint(Local(reason));
        }
    }
}

public sealed class VelkPVEDaGuanList : VelkCheckedListBase<VelkDaGuanIndex>
{
    public const string Cell = "ui_item_pvedaguan";

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkPVEDaGuanItem);
}

/// <summary>A chapter in the list beside the map.</summary>
public sealed class VelkPVEDaGuanItem : VelkCheckedItemBase<VelkDaGuanIndex>
{
    private const string pveDaguan_icon = "icon",
        pveDaguan_disableicon = "disableicon";

    private SceneObject lockSprite = null!,
        hint = null!;
    private Sprite icon = null!;

    protected override void Wake()
    {
        onDetailVelkClick = Clicks[0];
        btnLabel = Labels[0];
        lockSprite = Objects[0];
        hint = Objects[1];
        checkObj = Objects[2];
        icon = Sprites[0];
    }

    public override bool VelkCanClickDetail() => !val.locked;

    public override bool VelkCanClickBtn() => !val.locked;

    protected override void VelkDoBindValue(VelkDaGuanIndex val)
    {
        btnLabel!.Text = CampaignTables.Chapter(val.id, "name");
        btnLabel.Alpha = val.locked ? 0.55f : 1;
        lockSprite.ActiveSelf = val.locked;
        // One box that is ready to be claimed is enough to light the hint.
        hint.ActiveSelf = val.boxStatusList.Contains(RewardState.Ready);
        // A freshly bound row starts with the unchecked icon; without this a reused row would keep
        // the icon of its former chapter.
        VelkafterCheck(false);
    }

    protected override void VelkafterCheck(bool isChecked) =>
        icon.Name = CampaignTables.Chapter(val.id, isChecked ? pveDaguan_icon : pveDaguan_disableicon);
}

/// <summary>A stage on the map: a camp, a gate or its boss, with the stars won there.</summary>
public sealed class VelkPVEXiaoGuanItem : CachedBehaviour
{
    /// <summary>Where each star stands, by how many there are.</summary>
    private static readonly float[][] starPlaces =
    [
        [],
        [0],
        [-14, 14],
        [0, -28, 28],
    ];

    public Action<VelkXiaoGuan>? onDetailVelkClick;
    public VelkXiaoGuan xiaoguanData = new();

    private Label xiaoguanName = null!;
    private Sprite icon = null!;
    private SceneObject[] stars = [];
    private SceneObject nameObj = null!,
        banner = null!;
    private UI3DFX uiFx = null!;

    protected override void Wake()
    {
        xiaoguanName = Labels[0];
        icon = Sprites[0];
        uiFx = Effects[0];
        stars = [Objects[0], Objects[1], Objects[2]];
        nameObj = Objects[3];
        banner = Objects[4];
        banner.Add<Wobbling>().Wave();
        Clicks[0].onClick = OnClickEvent;
    }

    public void VelkBindValue(bool isCurrent, VelkXiaoGuan stage)
    {
        xiaoguanData = stage;
        // Two separate reasons: the stage itself may be locked, or the player's level too low.
        // Either gives the locked icon, but the name is hidden just for the first, so the level
        // needed can still be read.
        bool needsLevel = Player.Level < stage.level,
            locked = stage.locked || needsLevel;
        // Whoever has won all before it reads here why he cannot go on.
        xiaoguanName.Text = needsLevel
            ? Local("UnLockLevel", stage.level)
            : $"{CampaignTables.Stage(stage, "ID")}. {CampaignTables.Stage(stage, "title")}";
        nameObj.ActiveSelf = !stage.locked;
        // Stages without an icon of their own in the table fall back to the common pair.
        if (CampaignTables.Stage(stage, "icon") == "")
            icon.Name = locked ? "ui_com_guanqia2" : "ui_com_guanqia1";
        else
            icon.Name = CampaignTables.Stage(stage, locked ? "disableicon" : "icon");
        // Must follow the choice of the icon, as the size is taken from the sprite now set.
        icon.UseNormalSize();
        // Capped at the number of star objects, which also keeps the count within the rows of
        // starPlaces.
        ShowStars(Math.Min(stage.star, stars.Length));
        Highlight(isCurrent && !locked);
    }

    private void ShowStars(int count)
    {
        foreach (var (index, star) in stars.Index())
        {
            star.ActiveSelf = index < count;
            // The row is picked by the count and the column by the star: two stars stand at -14
            // and 14, three at 0, -28 and 28, so the first takes the middle. Height and depth stay
            // as they were.
            if (index < count)
                star.LocalPosition = star.LocalPosition with { X = starPlaces[count][index] };
        }
    }

    private void Highlight(bool isNewest)
    {
        banner.ActiveSelf = isNewest;
        // Ends a start still pending from an earlier binding, so the effect cannot begin on a
        // stage that is no longer the newest.
        Stop(nameof(ShowFx));
        uiFx.Stop();
        if (isNewest && Object.Active)
            Start(ShowFx(), nameof(ShowFx));
    }

    /// <summary>
    /// Waits one frame before playing, so the effect starts after the binding of this frame is
    /// done.
    /// </summary>
    private IEnumerator ShowFx()
    {
        yield return null;
        uiFx.Play();
    }

    public void OnClickEvent(SceneObject sender) => onDetailVelkClick?.Invoke(xiaoguanData);
}

/// <summary>Rocks to and fro about its place: slowly like a banner, or in bursts like a box that wants to be opened.</summary>
public sealed class Wobbling : Component
{
    private float degrees,
        speed;
    private bool pauses;

    public void Wave() => Begin(5, 3, pauses: false);

    public void Rattle() => Begin(9, 26, pauses: true);

    public void Rest() => Begin(0, 0, pauses: false);

    private void Begin(float degrees, float speed, bool pauses)
    {
        this.degrees = degrees;
        this.speed = speed;
        this.pauses = pauses;
        // Zero degrees switches Update off. The angle is reset as well, so Rest leaves the object
        // upright instead of frozen in mid-swing.
        Enabled = degrees > 0;
        Object.LocalAngles = default;
    }

    protected override void Update()
    {
        // For a rattle the negative half of the slow sine is cut to 0, so bursts and pauses take
        // turns, about 0.9 seconds each (pi / 3.5). Within a burst the fast sine swings up to 9
        // degrees either way, roughly four times a second (26 / 2 pi). A wave keeps full strength:
        // 5 degrees, about 2.1 seconds to and fro.
        float strength = pauses ? MathF.Max(0, MathF.Sin(Clock.Real * 3.5f)) : 1;
        Object.LocalAngles = new(0, 0, degrees * strength * MathF.Sin(Clock.Real * speed));
    }
}
