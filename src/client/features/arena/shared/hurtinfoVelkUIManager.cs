/*
 * Compares the damage dealt by the generals of both sides as bars that grow from empty.
 * VelkDoInitShow stores the records, shows a tab for each fight and checks the first page. The
 * page callback then picks the record, binds both lists to one common maximum and starts the bars.
 * VelkDoShowUI starts them again when the window appears, so every start must first end the count
 * before it.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>What each general of both sides has dealt. A series has a page for each fight.</summary>
public sealed class hurtinfoVelkUIManager : ArenaPopup
{
    private VelkHurtInfoList myList = null!,
        enemyList = null!;
    private UIPageTable pageTable = null!;
    private List<UIPageItem> pageItems = [];
    private List<VelkHurtRecord> hurtRecords = [];
    private VelkHurtRecord curRecord = new();

    public override string VelkgroupName => "hurtinfo";

    public override void VelkInitOther()
    {
        base.VelkInitOther();
        myList = Objects[0].Add<VelkHurtInfoList>();
        enemyList = Objects[1].Add<VelkHurtInfoList>();
        enemyList.IsEnemy = true;
        pageTable = Tabs[0];
        pageItems = [.. pageTable.Pages];
        // Set here, before VelkDoInitShow initializes the table and checks a page, so that the
        // first page is bound through the same callback as later ones.
        pageTable.doOnShow = VelkOnPageChanged;
    }

    public static WindowCall With(List<VelkHurtRecord> records) => new("ui_win_hurtinfo", [records]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hurtRecords = pars.FirstOrDefault() as List<VelkHurtRecord> ?? [];
        WithAssets(Fill, VelkHurtInfoList.Cell);

        void Fill()
        {
            // A single fight needs no tabs. With 3 records the first three tabs show and the rest
            // are hidden.
            pageTable.Object.ActiveSelf = hurtRecords.Count > 1;
            foreach (var (page, tab) in pageItems.Index())
                tab.Object.ActiveSelf = page < hurtRecords.Count;
            pageTable.Init();
            pageTable.Check(0);
            onFinished();
        }
    }

    private void VelkOnPageChanged(int pageIndex, SceneObject? page)
    {
        // An index without a record, such as page 0 of an empty list, falls back to a new record
        // instead of failing.
        curRecord = hurtRecords.ElementAtOrDefault(pageIndex) ?? new();
        VelkBindValue();
        Race();
    }

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        Race();
    }

    private void VelkBindValue()
    {
        // One scale for both sides keeps the bars comparable: with 1000 as the highest damage on
        // either side, 500 fills half a bar in both lists. It must be set before UpdateList, as
        // cells copy it while they are bound.
        myList.MaxHurt = enemyList.MaxHurt = VelkMaxVal(curRecord);
        myList.UpdateList(curRecord.myHurts, 0, false);
        enemyList.UpdateList(curRecord.enemyHurts, 0, false);
        Field<SceneObject>("noGenerals").ActiveSelf = curRecord.enemyHurts.Count == 0;
    }

    /// <summary>
    /// DefaultIfEmpty supplies a 0 when neither side has rows; Max would throw on an empty
    /// sequence.
    /// </summary>
    private static int VelkMaxVal(VelkHurtRecord record) =>
        record.myHurts.Concat(record.enemyHurts).Select(row => row.hurt).DefaultIfEmpty().Max();

    private void Race()
    {
        foreach (var column in new[] { myList, enemyList })
        {
            column.Reposition();
            column.StartMove();
        }
    }
}

public sealed class VelkHurtInfoList : VelkListBase<VelkHurtRecordItem>
{
    public const string Cell = "ui_item_hurtinfo";

    public bool IsEnemy { get; set; }

    /// <summary>The damage that fills a bar.</summary>
    public int MaxHurt { get; set; }

    protected override string PrefabName => Cell;
    protected override Type ItemType => typeof(VelkHurtInfoItem);

    public void StartMove()
    {
        foreach (var cell in items.Where(cell => cell.Active))
            cell.Get<VelkHurtInfoItem>()?.StartMove();
    }

    protected override void VelkBindValue(VelkHurtRecordItem val, SceneObject cell)
    {
        // Side and scale go in before the base call, because the item's binding uses them to
        // mirror the row and to size its bar.
        if (cell.Get<VelkHurtInfoItem>() is { } item)
        {
            item.IsEnemy = IsEnemy;
            item.MaxHurt = MaxHurt;
        }
        base.VelkBindValue(val, cell);
    }
}

public sealed class VelkHurtInfoItem : VelkListItemBase<VelkHurtRecordItem>
{
    private const float Delay = 0.2f,
        CountSeconds = 1;

    private Sprite icon = null!,
        headFrame = null!,
        talent = null!,
        sliderIcon = null!;
    private Label hurt = null!,
        level = null!,
        title = null!;
    private SceneObject starRoot = null!,
        headObj = null!;
    private Slider slider = null!;

    public bool IsEnemy { get; set; }
    public int MaxHurt { get; set; }

    protected override void Wake()
    {
        icon = Sprites[0];
        headFrame = Sprites[1];
        talent = Sprites[2];
        hurt = Labels[0];
        level = Labels[1];
        title = Field<Label>("title");
        starRoot = Objects[0];
        headObj = Objects[1];
        slider = Sliders[0];
        // Mirror changes the bar's sprite name and fill side, so the slider's bar has to be a
        // Sprite.
        sliderIcon = (Sprite)slider.Bar!;
    }

    protected override void VelkDoBindValue(VelkHurtRecordItem val)
    {
        // A count still running for the former general would go on overwriting the text and bar
        // set below.
        StopAll();
        new SmallHead(icon, headFrame, talent, starRoot).Show(val.wuJiangName, val.star, val.breakLevel);
        title.Text = VelkDropHelper.VelkDropTitle(val.wuJiangName);
        level.Text = val.level < 1 ? "" : $"{val.level}";
        Mirror();
        ShowDealt(val.hurt);
    }

    /// <summary>
    /// Lays the row out for its side: an enemy's bar fills from the other side, with the head at
    /// the right, the damage right-aligned and the title left-aligned. Both cases set every value,
    /// so a row can change sides.
    /// </summary>
    private void Mirror()
    {
        sliderIcon.Name = IsEnemy ? "ui_com_jindutiao02" : "ui_com_jindutiao03";
        sliderIcon.Fill = IsEnemy ? Fill.Left : Fill.Right;
        slider.Object.LocalPosition = new(IsEnemy ? -154 : -82, -17, 0);
        headObj.LocalPosition = new(IsEnemy ? 180 : -104, 2, 0);
        Stand(hurt, atRight: IsEnemy);
        Stand(title, atRight: !IsEnemy);
    }

    private static void Stand(Label label, bool atRight)
    {
        label.Pivot = atRight ? Pivot.Right : Pivot.Left;
        label.Object.LocalPosition = atRight ? new(293, 27, 0) : new(17, 28, 0);
    }

    /// <summary>
    /// Takes a double since the count passes through fractions; the text drops them. 250 of a
    /// MaxHurt of 1000 gives a bar of 0.25, and a MaxHurt of 0 gives an empty bar instead of a
    /// division by zero.
    /// </summary>
    private void ShowDealt(double dealt)
    {
        hurt.Text = $"{(int)dealt}";
        ShowBar(MaxHurt > 0 ? (float)(dealt / MaxHurt) : 0);
    }

    private void ShowBar(float part) => slider.Value = part;

    public void StartMove()
    {
        StopAll();
        Start(CountUp(val.hurt));
    }

    // On the real clock: the fight below may stand still.
    private IEnumerator CountUp(int final)
    {
        // Text and bar stay empty for 0.2 seconds, then grow evenly for one second: a final 1000
        // reads 500 halfway through.
        hurt.Text = "";
        ShowBar(0);
        float start = Clock.Real + Delay;
        while (Clock.Real < start + CountSeconds)
        {
            if (Clock.Real >= start)
                ShowDealt((double)final * (Clock.Real - start) / CountSeconds);
            yield return null;
        }
        // The last frame inside the loop falls short of the full second, so the exact value is set
        // once more.
        ShowDealt(final);
    }
}
