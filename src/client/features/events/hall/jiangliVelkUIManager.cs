using Banners.Engine;

namespace Banners.Client;

/// <summary>The reward hall: tabs on the left, and beside them the page of the chosen one.</summary>
public sealed class jiangliVelkUIManager : HallScreen, IRewardHall
{
    public const int MonthCardTab = 1;

    /// <summary>Of the list of tabs; the pages lie above it.</summary>
    public static int depth { get; private set; }

    /// <summary>The page of each tab that has been chosen; null while it is being made.</summary>
    private readonly Dictionary<int, SceneObject?> pages = [];
    private VelkJiangLiList jiangLiList = null!;
    private List<int> tabIds = [];
    private SceneObject? currentObj;

    public int currentId { get; private set; }

    public override string VelkgroupName => HallPage.Group;

    /// <summary>For whoever has just opened the hall.</summary>
    public static void Select(int id)
    {
        if (UIController.instance.uiManager is jiangliVelkUIManager hall)
            hall.Act(() => hall.VelkOnJiangLiItemVelkClick(id));
    }

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        jiangLiList = Objects[0].Add<VelkJiangLiList>();
        jiangLiList.OnDetailVelkClick = ShowPage;
    }

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        WithAssets(Open, "ui_item_jiangli");

        void Open()
        {
            depth = jiangLiList.Get<Panel>()!.Depth;
            VelkAfterReloadValue();
            onFinished();
        }
    }

    /// <summary>A tab may have gone with the day, and its page with it.</summary>
    public override void VelkAfterReloadValue()
    {
        VelkLoadValue();
        VelkOnJiangLiItemVelkClick(tabIds.Contains(currentId) ? currentId : FirstTab());
    }

    /// <summary>What can be claimed is shown first.</summary>
    private int FirstTab() => tabIds.FirstOrDefault(id => HallTab.Find(id)!.CanClaim(), tabIds.FirstOrDefault());

    public override void VelkDoEnable()
    {
        TopBar.BindUpdateOther(Redraw);
        Effects[0].Play();
    }

    /// <summary>A top-up may have brought the first VIP level, and so a tab.</summary>
    public override void VelkdoUnhide()
    {
        VelkLoadValue();
        VelkOnJiangLiItemVelkClick(currentId);
    }

    public override void VelkDeActive() => TopBar?.UnbindUpdateOther(Redraw);

    // ---- tabs ----

    public void VelkLoadValue()
    {
        var ids = ResTableContainer.GetTable(VelkJiangLiTbl.tblName)?.GetCol(VelkJiangLiTbl.id) ?? [];
        tabIds = [.. ids.Select(int.Parse).Where(id => HallTab.Find(id)?.IsListed() == true)];
        jiangLiList.UpdateList(tabIds, 0, false);
    }

    public void VelkUpdateValue() => jiangLiList.VelkRefresh();

    private void Redraw()
    {
        if (currentObj?.Get<HallPage>() is { } page)
            page.VelkUpdateValue();
        else
            VelkUpdateValue();
    }

    public void VelkOnJiangLiItemVelkClick(int id)
    {
        // The list shows the page by itself when its choice changes.
        bool isChosen = jiangLiList.VelkCheckedValue == id;
        jiangLiList.VelkCheckedValue = id;
        if (isChosen)
            ShowPage(id);
    }

    // ---- pages ----

    private void ShowPage(int id)
    {
        currentId = id;
        if (HallTab.Find(id)?.Show is not { } show)
            return;
        bool isAskedFor = !pages.TryAdd(id, null);
        if (!isAskedFor || pages[id] != null)
            show(Objects[1], pages[id], VelkUpdateValue, page => Keep(id, page));
    }

    private void Keep(int id, SceneObject page)
    {
        pages[id] = page;
        // The player may have gone on to another tab while this page was being made.
        if (id == currentId)
            currentObj = page;
        foreach (var kept in pages.Values)
            kept?.ActiveSelf = kept == currentObj;
    }
}
