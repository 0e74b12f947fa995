using Banners.Engine;

namespace Banners.Client;

/// <summary>A tab: shown, it has its front look and its page; a locked one tells why instead.</summary>
public sealed class UIPageItem : Component, ITabStop
{
    public SceneObject? activeFront,
        inactiveBack;

    /// <summary>Different for each tab of a table.</summary>
    public int pageIndex;
    public SceneObject? targetPage;
    public Label? pageTitle;
    public Color activeColor = Color.White,
        deactiveColor = Color.White;

    /// <summary>A click shows the tab.</summary>
    public bool canCheck = true;
    public Action<int>? tips;

    private UIPageTable? pageTable;
    private bool initDone;
    private int missedBefore;

    public bool isShow { get; private set; }

    public bool IsStop => true;

    public void DoInit()
    {
        if (initDone)
            return;
        initDone = true;
        pageTable = Object.GetAbove<UIPageTable>();
        if (pageTable == null)
            Log.Error("null page table");
    }

    /// <summary>Notes whether it counts as shown, without changing what is seen.</summary>
    public void InitShow(bool show)
    {
        DoInit();
        isShow = show;
    }

    public void OnChecked(bool isChecked)
    {
        if (isChecked && isShow)
            return;
        DoInit();
        activeFront?.ActiveSelf = isChecked;
        targetPage?.ActiveSelf = isChecked;
        pageTitle?.Color = isChecked ? activeColor : deactiveColor;
        isShow = isChecked;
        // Last, since whoever hears of it may choose another tab at once.
        if (!isChecked)
            return;
        missedBefore = ScreenRequest.Missed;
        pageTable?.OnShow(this);
    }

    public void OnClick()
    {
        SysDelegate.playUISound?.Invoke(UIEvent.ClickSound);
        // What it shows may have got lost.
        isShow &= missedBefore == ScreenRequest.Missed;
        if (canCheck)
            OnChecked(true);
        else
            tips?.Invoke(pageIndex);
    }

    protected override void Wake() => DoInit();
}

/// <summary>Several tabs of which one is shown.</summary>
public sealed class UIPageTable : Component
{
    /// <summary>Called with index and page of a tab that has come to the front.</summary>
    public Action<int, SceneObject?>? doOnShow;

    private UIPageItem[] pages = [];
    private bool initDone;

    public IReadOnlyList<UIPageItem> Pages
    {
        get
        {
            DoInit();
            return pages;
        }
    }

    public void DoInit()
    {
        if (initDone)
            return;
        initDone = true;
        pages = [.. Object.GetBelow<UIPageItem>()];
        if (pages.Length == 0)
            Log.Error("0 pages");
        for (int i = 0; i < pages.Length; i++)
        for (int j = i + 1; j < pages.Length; j++)
            if (pages[i].pageIndex == pages[j].pageIndex)
                Log.Error($"page {i} and {j} have the same pageindex");
    }

    /// <summary>Lets the next <see cref="Check"/> take effect, whatever is shown now.</summary>
    public void Init()
    {
        foreach (var page in Pages)
            page.InitShow(false);
    }

    /// <summary>Turns to a tab. News only draw the one to which the player has turned.</summary>
    public void Check(int pageIndex)
    {
        if (UIManager.IsNews && Pages.FirstOrDefault(page => page.isShow) is { } shown)
        {
            OnShow(shown);
            return;
        }
        foreach (var page in Pages)
            if (page.pageIndex == pageIndex)
                page.OnChecked(true);
    }

    /// <summary>Locks a tab or opens it.</summary>
    /// <param name="tips">Called with the index when a locked tab is clicked.</param>
    public void ShowTips(int pageIndex, bool enable, Action<int>? tips)
    {
        foreach (var page in Pages)
            if (page.pageIndex == pageIndex)
                (page.canCheck, page.tips) = (enable, tips);
    }

    public void OnShow(UIPageItem pageItem)
    {
        HideOthers(pageItem);
        doOnShow?.Invoke(pageItem.pageIndex, pageItem.targetPage);
    }

    public void HideOthers(UIPageItem pageItem)
    {
        foreach (var page in Pages)
            if (page != pageItem)
                page.OnChecked(false);
    }

    protected override void Wake() => DoInit();
}
