using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// The hall in which the player looks at his generals and raises them. It opens its panels, tells them whom they show, and passes
/// on what has changed him.
/// </summary>
public sealed partial class wujiangdetailVelkUIManager : UIManager
{
    private const int HeadsInView = 7;

    public VelkWuJiangInitResp initResp = new();
    public int checkIndex;

    /// <summary>Of the window's own panel; everything that opens in it counts from here.</summary>
    public int depth;
    public bool hideSubmit;

    public VelkZlzyAttribute? zlzyAttirbute;
    public YybgAddAtrributte? yybgAddAtrributte;
    public ExclusiveWeaponsAttributeResp? exclusiveWeaponsResp;

    public WuJiangDetailWuJiangList wuJiangList = null!;
    public FingerMove fingerMove = null!;
    public UI3DFX leftFX = null!,
        rightFX = null!;
    public UIPageTable pageTable = null!;
    public Picture background = null!;
    public SceneObject BrgTexture = null!,
        swipeArea = null!,
        windows = null!;

    public ValuesCard values = null!;
    public TitlePlate title = null!;
    public FigurePanel figure = null!;
    public ProfilePage profile = null!;
    public StarPage stars = null!;
    public wujiangkillVelkUIManager kills = null!;
    public PromotionPanel promotion = null!;
    public DestinyPage destinies = null!;
    public BondPanel bonds = null!;
    public PotionPanel potions = null!;
    public BreakdownPanel breakdown = null!;
    public BookPanel books = null!;
    public HorsePanel horse = null!;

    /// <summary>All that show the general. A pop-up joins them as it is made.</summary>
    internal readonly List<GeneralPanel> panels = [];

    /// <summary>The one who is shown, as the cache holds him.</summary>
    public VelkWuJiang General => initResp.detail!;

    public AttributeTotals Totals =>
        AttributeTotals.Of(General, zlzyAttirbute, yybgAddAtrributte, exclusiveWeaponsResp?.exclusiveWeapons);

    public override string VelkgroupName => "WuJiangDetail";

    private static VelkSysInfo Limits => Session.VelkSysInfo;

    public override void VelkInitOther()
    {
        resetTopWindow = true;
        TakeFields();
        depth = Get<Panel>()!.Depth;
        wuJiangList.OnDetailVelkClick = VelkOnDetail;
        fingerMove = swipeArea.Add<FingerMove>();
        fingerMove.onSlideLeft = MoveNext;
        fingerMove.onSlideRight = MoveBefore;
        pageTable.doOnShow = OnPageChanged;
        potions.onDrunk = figure.Cheer;
        kills.onPromoted = promotion.Show;
    }

    public override void VelkDoActive()
    {
        if (BattleCamera.instance.IsAlive())
            BattleCamera.instance.Close();
    }

    /// <param name="general">The one to begin with; without him it is the first.</param>
    public static WindowCall With(string? general) => new("ui_win_wujiangdetail", [general]);

    public override void VelkDoInitShow(object?[] pars, Action onFinished)
    {
        hideSubmit = GenSDKHelper.instance.IsPlatformSubmit;
        Session.VelkLoadInitWuJiangDetail(pars.FirstOrDefault() as string, LoadAssets, null);

        void LoadAssets(VelkWuJiangInitResp opening)
        {
            initResp = opening;
            List<string> assets = [];
            VelkCheckAssets(assets);
            WithAssets(() => Session.GetWujiangAttrInfo(Fill), assets);
        }

        void Fill(WuJiangDetailAddAttribute bonuses)
        {
            zlzyAttirbute = bonuses.zlzyAttribute;
            yybgAddAtrributte = bonuses.yybgAddAtrributte;
            VelkLoadBtns();
            VelkLoadWuJiangs(initResp.wujiangs, General.name);
            pageTable.Check(ProfileTab);
            LockTabs();
            Session.ExclusiveWeaponsAttributeResp(weapons =>
            {
                exclusiveWeaponsResp = weapons;
                onFinished();
            });
        }
    }

    public void VelkCheckAssets(List<string> assets) =>
        VelkAddAsset(
            assets,
            [
                "ui_item_wujiangdetailwujiang",
                "ui_item_exp",
                "ui_item_destiny",
                "ui_item_booktech",
                "ui_item_wujiangkill",
                VelkHorseList.Cell,
                VelkHorseFodderList.Cell,
                HorseTriumph.Fanfare,
            ]
        );

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // The hall lies behind the general, everything else in front of him.
        Utils.SetLayer(BrgTexture, LayerManager.After3DUILayer);
        background.Name = hideSubmit ? "main1" : "ui_background_jc";
        if (initResp.wujiangs.Count == 0)
            return;
        Check(VelkFindIndex(General.name));
        wuJiangList.Reposition();
        PlayArrows();
    }

    public override void VelkDoEnable()
    {
        figure.MakeCamera();
        AudioManager.instance.PlayMainMusic();
    }

    public override void VelkDoShow3D() => VelkMainSceneLoader.instance.ShowScene(false);

    public override void VelkdoHide()
    {
        leftFX.Stop();
        rightFX.Stop();
        figure.Leave();
    }

    public override void VelkdoUnhide()
    {
        VelkMainSceneLoader.instance.ShowScene(false);
        // He may come back from the forge.
        if (Session.VelkGetExclusiveWeaponList() is { Count: > 0 } weapons)
            exclusiveWeaponsResp = new() { exclusiveWeapons = weapons };
        figure.Return();
        VelkLoadDetailValue();
        wuJiangList.VelkRefresh();
        PlayArrows();
    }

    public override void VelkDeActive() => figure.RemoveCamera();

    // It has taken the stage from those who stand in the city.
    public override void VelkGivenUp() => WithCurrent<mainVelkUIManager>(static main => main.VelkDoShow3D());

    // A full load, at midnight or after an error, replaces every record that the window holds.
    protected override void Update()
    {
        if (figure.obj != null && Session.VelkGetWuJiangDetail(General.name) is { } held && held != General)
            Hear(ReloadGenerals);
    }

    private void ReloadGenerals() =>
        Session.VelkLoadInitWuJiangDetail(
            General.name,
            opening =>
            {
                initResp = opening;
                VelkLoadWuJiangs(initResp.wujiangs, General.name);
                Check(VelkFindIndex(General.name));
            },
            null
        );

    public void VelkLoadWuJiangs(List<WuJiangBase> generals, string name) =>
        wuJiangList.UpdateList(generals, Math.Max(0, generals.FindIndex(general => general.name == name)), false);

    public int VelkFindIndex(string name) => Math.Max(0, initResp.wujiangs.FindIndex(general => general.name == name));

    public void MoveBefore()
    {
        if (checkIndex > 0)
            Check(checkIndex - 1);
    }

    public void MoveNext()
    {
        if (checkIndex < initResp.wujiangs.Count - 1)
            Check(checkIndex + 1);
    }

    private void Check(int index)
    {
        checkIndex = index;
        wuJiangList.VelkCheckedValue = initResp.wujiangs[index];
    }

    public void VelkOnDetail(WuJiangBase general) => Session.VelkLoadWuJiangDetail(general.name, ShowGeneral, null);

    private void ShowGeneral(VelkWuJiang general)
    {
        initResp.detail = general;
        checkIndex = VelkFindIndex(general.name);
        foreach (var panel in panels)
            panel.Show(general);
        VelkLoadHint();
        // A dot leads to the stable only if a horse is free there.
        if (general.WantsHorse)
            Hear(horse.LearnOfStable);
    }

    /// <summary>Whatever has changed the general calls this.</summary>
    public void VelkPropUpdate()
    {
        canShowCloth = true;
        VelkLoadDetailValue();
        // What one has used up, the others lack too.
        wuJiangList.VelkRefresh();
        mainVelkUIManager.refreshWuJiang(General.name);
    }

    private void VelkLoadDetailValue()
    {
        foreach (var panel in panels)
            panel.Refresh();
        VelkLoadHint();
    }

    public void OnCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    private void PlayArrows()
    {
        if (initResp.wujiangs.Count <= HeadsInView)
            return;
        leftFX.Play();
        rightFX.Play();
    }

    public void ShowDropGuide(string item, int needed, Action? onUpdate) =>
        VelkShowWindow(Object, dropguideVelkUIManager.With(item, needed, onUpdate), true, null);
}
