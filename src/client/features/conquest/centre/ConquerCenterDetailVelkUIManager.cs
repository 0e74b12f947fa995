/*
 * Runs the window's life: it takes the widgets, unpacks the arguments, loads the assets and then
 * opens the page of the generals. There a faction tab filters and sorts the entries, the list
 * picks one, and the details and tokens of that general are written. The entries live in
 * wujiangTeamInfos, which the states' page also replaces after an appointment, so they are read
 * afresh through Generals. curWujiangName remembers the choice across such reloads. Closing
 * returns to the map and reports the state chosen there.
 */
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The hall of offices: one page for the generals' titles, one for the states' governors, and what all of them give.</summary>
public sealed partial class ConquerCenterDetailVelkUIManager : ConquestScreen
{
    private const int GeneralsPage = 1,
        FirstFactionTab = 3;

    /// <summary>
    /// Both comparisons take b before a, so higher titles come first, and among equal titles the
    /// higher id.
    /// </summary>
    public static readonly VelkSort<VelkWujiangTeamInfo> ByTitle = VelkSort<VelkWujiangTeamInfo>.By(
        (a, b) => b.wuJiangTeamAttribute!.titleSid.CompareTo(a.wuJiangTeamAttribute!.titleSid),
        (a, b) => b.wuJiangTeamAttribute!.id.CompareTo(a.wuJiangTeamAttribute!.id)
    );

    private VelkConquerConfigInfo conquerConfigInfo = new();
    private VelkConquerSummaryInfo conquerSummaryInfo = new();
    private Action<int>? refresh;
    private ConquerVelkUIManager conquerUIManager = null!;
    private VelkWujiangTeamInfoResp wujiangTeamInfos = new();
    private VelkWujiangTeamInfo? currentWujiangTeamInfo;
    private string curWujiangName = "";
    private int currentCountyIndex = FirstFactionTab;

    private SceneObject? cfwCam;
    private SceneObject levelUpBtn = null!,
        cityInfo = null!,
        wujiangInfo = null!,
        wujiangdetailObj = null!;
    private VelkCityWujiangScrollList cityWujiangScrollList = null!;
    private Label wujiangName = null!,
        manager = null!,
        wujiangAttribute = null!,
        wujiangLevel = null!,
        prosperous = null!;
    private Sprite stretch = null!;
    private Slider wujiangLevelSlider = null!;
    private UIPageTable pageTable = null!,
        countryPageTable = null!;

    public override string VelkgroupName => "ConquerCenterDetail";

    /// <summary>
    /// Without a chosen general the comparison is with null and gives false, so nobody counts as
    /// able to rise.
    /// </summary>
    public bool VelkIsWujiangNotMaxTitle => currentWujiangTeamInfo?.wuJiangTeamAttribute?.titleSid < Rules.zlzyWuJiangMaxTitle;

    /// <summary>
    /// Looks into the latest reply at each call, so it stays right when wujiangTeamInfos is
    /// replaced. Sorting or adding here changes that reply itself.
    /// </summary>
    private List<VelkWujiangTeamInfo> Generals => wujiangTeamInfos.WujiangTeamInfos;

    public override void VelkInitOther()
    {
        hideTopWindow = true;
        levelUpBtn = Objects[1];
        cityInfo = Objects[6];
        wujiangInfo = Objects[7];
        cityWujiangScrollList = Objects[8].Add<VelkCityWujiangScrollList>();
        cityWujiangScrollList.OnDetailVelkClick = OnWujiangVelkClick;
        wujiangdetailObj = Objects[11];
        wujiangName = Labels[2];
        manager = Labels[3];
        wujiangAttribute = Labels[4];
        wujiangLevel = Labels[5];
        prosperous = Labels[6];
        stretch = Sprites[6];
        wujiangLevelSlider = Sliders[0];
        pageTable = Tabs[0];
        // The handlers are set here, before anything checks a tab, because the first page is
        // opened through them once the assets are there.
        pageTable.doOnShow = (index, _) => VelkDoOnPageShow(index);
        countryPageTable = Tabs[1];
        countryPageTable.doOnShow = (index, _) => VelkDoOnCountrierPageShow(index);
        TakeStateWidgets();
        TakePromotionWidgets();
        TakeTotalsWidgets();
    }

    /// <summary>
    /// The order of this array is a contract with VelkDoInitShow, which casts by position; change
    /// both together.
    /// </summary>
    public static WindowCall With(
        VelkConquerConfigInfo config,
        VelkConquerSummaryInfo summary,
        Action<int> refresh,
        ConquerVelkUIManager map,
        VelkWujiangTeamInfoResp generals
    ) => new("ui_win_ConquerCenterDetail", [config, summary, refresh, map, generals]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        conquerConfigInfo = (VelkConquerConfigInfo)pars[0]!;
        conquerSummaryInfo = (VelkConquerSummaryInfo)pars[1]!;
        refresh = pars[2] as Action<int>;
        conquerUIManager = (ConquerVelkUIManager)pars[3]!;
        wujiangTeamInfos = (VelkWujiangTeamInfoResp)pars[4]!;
        // The totals don't wait for the assets, but they do need the widgets taken in
        // VelkInitOther.
        VelkBindTeamAtrribute();
        string[] cities = ["ui_com_qxzl_cheng01", "ui_com_qxzl_cheng02", "ui_com_qxzl_cheng03", "ui_com_qxzl_cheng04"];
        // The combined delegate sorts the generals and opens their page before it calls
        // onFinished.
        WithAssets(VelkloadAllWujiang + onFinished, [VelkCityWujiangScrollList.Cell, VelkStatesManagerList.Cell, .. cities]);
    }

    public override void VelkDoEnable()
    {
        // Enabling again while the camera still lives must not make a second one. After
        // VelkRecycle3DObj has freed it, a new one is made here.
        if (cfwCam.IsAlive())
            return;
        cfwCam = StageCamera
            .Make("ConquerCenterCam", new(-0.6f, 0.8f, 5.5f), new(0, 174.8f, 0), fieldOfView: 30, far: 800)
            .Object;
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    public override void VelkdoHide()
    {
        base.VelkdoHide();
        VelkRecycle3DObj();
    }

    // The drop guide has led him to the store or the patrol, and he may come back with tokens.
    public override void VelkdoUnhide() => VelkUpdateValue();

    public override void VelkDeActive() => VelkRecycle3DObj();

    public void VelkRecycle3DObj()
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        Utils.FreeAndNull(ref cfwCam);
        VelkUI3DHelper.instance.RecycleAll();
    }

    /// <summary>
    /// The state is read when the callback runs, not when the window opened, so it is the one that
    /// VelkSetStatePos last gave to the map.
    /// </summary>
    public void OnCloseBtnVelkClick(SceneObject sender) => ReturnToMap(() => refresh?.Invoke(conquerUIManager.currentStateID));

    // ---- the page of the generals ----

    public void VelkloadAllWujiang()
    {
        VelkSortWujiang();
        pageTable.Check(GeneralsPage);
    }

    public void VelkSortWujiang() => Generals.Sort(ByTitle);

    public void VelkDoOnPageShow(int index)
    {
        stretch.Alpha = 0;
        if (index != GeneralsPage)
        {
            ShowStatesPage();
            return;
        }
        cityInfo.ActiveSelf = false;
        // The picture of the state is shown by a click on a held state, so it has to be put away
        // here when he changes to the generals.
        cityIcon.Object.ActiveSelf = false;
        wujiangInfo.ActiveSelf = true;
        // Without generals there is no first entry to take a faction from, and the tabs stay as
        // they are.
        if (Generals.Count == 0)
            return;
        // Also when that tab is the chosen one: an appointment may have replaced the entries.
        countryPageTable.Init();
        countryPageTable.Check(
            FirstFactionTab + (Generals.Exists(general => general.countryId == 0) ? 0 : Generals[0].countryId)
        );
    }

    public void VelkDoOnCountrierPageShow(int index)
    {
        currentCountyIndex = index;
        // An empty faction ends here, with the list empty and the notice shown, and the details of
        // the last general are left alone.
        if (ListFaction() is not [var first, ..])
            return;
        // The choice is cleared first, so that nothing from the former faction's list carries over
        // when the first entry is chosen.
        cityWujiangScrollList.VelkSetChecked(null!);
        cityWujiangScrollList.VelkCheckedValue = first;
    }

    private List<VelkWujiangTeamInfo> ListFaction()
    {
        var listed = VelkSelectWujiangInCountry(Generals, currentCountyIndex);
        cityWujiangScrollList.UpdateList(listed, 0, false);
        Field<SceneObject>("nobody").ActiveSelf = listed.Count == 0;
        return listed;
    }

    public static List<VelkWujiangTeamInfo> VelkSelectWujiangInCountry(List<VelkWujiangTeamInfo> entries, int index) =>
        SortWujiangInfo(entries.Where(general => general.countryId == index - FirstFactionTab));

    /// <summary>Who can be promoted comes first.</summary>
    public static List<VelkWujiangTeamInfo> SortWujiangInfo(IEnumerable<VelkWujiangTeamInfo> entries) =>
        [.. entries.OrderBy(general => general.currentJiangLing < general.neddJiangLing)];

    public void OnWujiangVelkClick(VelkWujiangTeamInfo entry)
    {
        // The name is the key for finding this general again after a reload, and it also goes into
        // the key for the drop guide.
        curWujiangName = entry.wuJiangTeamAttribute!.name;
        VelkUpdateWujiangDetailInfo(entry);
    }

    public void VelkUpdateWujiangDetailInfo(VelkWujiangTeamInfo entry)
    {
        // Set before ShowTokens, which asks VelkIsWujiangNotMaxTitle about this field and not
        // about its own argument.
        currentWujiangTeamInfo = entry;
        var title = entry.wuJiangTeamAttribute!;
        wujiangName.Text = VelkDropHelper.VelkDropTitle(title.name);
        Field<Picture>("portrait").Name = $"bust_{ActorTable.Fact(title.name, "modName")}";
        manager.Text =
            entry.citySid < 1
                ? Local("conquerWujiang_NoAppoint")
                : Local("conquerWujiang_Governs", ConquestTables.CityName(entry.citySid));
        wujiangLevel.Text = Local(
            "conquerWujiang_Title",
            ConquestTables.Title(title.titleSid, "des"),
            ConquestTables.Title(title.titleSid, "titleName")
        );
        wujiangAttribute.Text = ArmyBonuses.TextOf(entry);
        Field<SceneObject>("noBonus").ActiveSelf = wujiangAttribute.Text == "";
        ShowTokens(entry);
    }

    private void ShowTokens(VelkWujiangTeamInfo entry)
    {
        bool canRise = VelkIsWujiangNotMaxTitle;
        // The cast keeps the fraction: 7 of 20 gives 0.35, where whole numbers would give 0. At
        // the highest title the division is skipped and the bar is empty.
        wujiangLevelSlider.Value = canRise ? (float)entry.currentJiangLing / entry.neddJiangLing : 0;
        prosperous.Text = canRise ? $"{entry.currentJiangLing}/{entry.neddJiangLing}" : "";
        VelkButtonHelper.VelkSetButtonEnabledOrange(
            levelUpBtn,
            canRise && entry.currentJiangLing >= entry.neddJiangLing,
            forceEnabled: false
        );
        levelUpBtn
            .GetBelow<Label>()
            .FirstOrDefault()
            ?.Text = Local(canRise ? "conquerWujiang_levelup" : "conquerWuJiang_titleMax");
    }

    public void OnGetJianglingBtnVelkClick(SceneObject sender) =>
        VelkShowWindow(Object, dropguideVelkUIManager.With($"jiangling_{curWujiangName}", 0, VelkUpdateValue), true, null);

    /// <summary>The entries take the new values and stay, so that the chosen general stays chosen.</summary>
    private void VelkUpdateValue() =>
        Session.VelkGetWujiangTeamInfo(reply =>
        {
            foreach (var fresh in reply.WujiangTeamInfos)
            {
                // Entries are matched by name. A known one is overwritten in place, so the list
                // and currentWujiangTeamInfo still point to it; an unknown one goes to the end.
                if (EntryOf(fresh.wuJiangTeamAttribute!.name) is { } entry)
                    entry.CopyFrom(fresh);
                else
                    Generals.Add(fresh);
            }
            // The new counts may change who can be promoted, so the faction is filtered and sorted
            // again before the details are written.
            ListFaction();
            if (EntryOf(curWujiangName) is { } chosen)
                VelkUpdateWujiangDetailInfo(chosen);
        });

    private VelkWujiangTeamInfo? EntryOf(string name) => Generals.Find(general => general.wuJiangTeamAttribute!.name == name);

    public void OnWujiangDetailVelkPress(SceneObject sender) => wujiangdetailObj.ActiveSelf = true;

    public void OnWujiangDetailVelkRelease(SceneObject sender) => wujiangdetailObj.ActiveSelf = false;
}
