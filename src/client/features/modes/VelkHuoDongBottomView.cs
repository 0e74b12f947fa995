/*
 * Runs the row of tabs that links the side modes. The static VelkShow hands the bar and the
 * current mode to the instance, which filters the buttons by open feature, centres the row and
 * marks the current tab. All of that relies on Wake, which ties tab objects and click handlers to
 * modes by enum value. Update then refreshes the red dots for as long as the bar lives. A click
 * ends in Change, which swaps the window on top, or in Visit, which leaves a way back; both ask
 * the feature's gate first.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The side modes, in the order of their tabs among the bar's objects.</summary>
public enum VelkEHuoDongType
{
    /// <summary>
    /// The values count up from 0 and serve as indexes into Objects and Clicks: MoWang is 3, so its
    /// tab is Objects[3] and its click Clicks[3]. Inserting or moving a member shifts the ones
    /// after it onto other tabs, unless the objects in the window are reordered to match.
    /// </summary>
    HengSao,
    AlwaysAttack,
    QunXiong,
    MoWang,
    HuBao,
    TongTian,
    XianRen,
    GuoGuan,
    liezhuan,
    BaZhenTu,
    GuaJi,
    ShouCheng,
}

/// <summary>The tabs that lead from one side mode to the others; only those that are open are shown.</summary>
public sealed class VelkHuoDongBottomView : CachedBehaviour
{
    /// <summary>
    /// Serves both as the name of the child looked up under the parent and as the asset passed to
    /// Reopen, so the two must stay equal for an existing bar to be found.
    /// </summary>
    private const string Asset = "huodongbottom",
        Group = "huodongbottomview";

    private ButtonList bottomList = null!;
    private SceneObject hengSaoObj = null!,
        alwaysAttackObj = null!,
        qunXiongObj = null!,
        moWangObj = null!,
        huBaoObj = null!,
        tongTianObj = null!,
        xianRenObj = null!,
        GuoGuanObj = null!,
        liezhuanObj = null!,
        BaZhenTuObj = null!;
    /// <summary>
    /// The effect of the tab last marked; null before the first marking, or when that tab has none.
    /// </summary>
    private UI3DFX? fx;

    private static UIController Windows => UIController.instance;

    public static void VelkShow(SceneObject parent, VelkEHuoDongType huodongType) =>
        SubView.Reopen<VelkHuoDongBottomView>(parent, parent.Find(Asset), Group, Asset, bar => bar.VelkShow(huodongType));

    /// <summary>
    /// Runs on every showing, not just the first, so the depth and the marked tab follow the window
    /// that holds the bar now. Without a parent or a panel above it the depth falls back to 0.
    /// </summary>
    public void VelkShow(VelkEHuoDongType curType)
    {
        // It has come after its window was given its depth.
        Get<Panel>()?.Depth = Object.Parent?.GetAbove<Panel>()?.Depth ?? 0;
        DoEnable(curType);
    }

    protected override void Wake()
    {
        bottomList = Bars[0];
        hengSaoObj = Take(VelkEHuoDongType.HengSao, OnhengsaoVelkClick);
        alwaysAttackObj = Take(VelkEHuoDongType.AlwaysAttack, OnLiLianVelkClick);
        qunXiongObj = Take(VelkEHuoDongType.QunXiong, OnqunxiongVelkClick);
        moWangObj = Take(VelkEHuoDongType.MoWang, OnmowangVelkClick);
        huBaoObj = Take(VelkEHuoDongType.HuBao, OnhubaoVelkClick);
        tongTianObj = Take(VelkEHuoDongType.TongTian, OnTongTianVelkClick);
        xianRenObj = Take(VelkEHuoDongType.XianRen, OnxianrenVelkClick);
        GuoGuanObj = Take(VelkEHuoDongType.GuoGuan, OnGuoGuanVelkClick);
        liezhuanObj = Take(VelkEHuoDongType.liezhuan, OnLieZhuanVelkClick);
        BaZhenTuObj = Take(VelkEHuoDongType.BaZhenTu, OnBaZhenTuVelkClick);
        // These last two tabs get no red dot from VelkLoadHint, so their objects are not kept.
        Take(VelkEHuoDongType.GuaJi, OnGuaJiVelkClick);
        Take(VelkEHuoDongType.ShouCheng, OnShouChengVelkClick);
    }

    /// <summary>
    /// Assigns the handler rather than adding it, so one click leads to one call. The enum value is
    /// used unchecked as an index, so both lists need an entry for the type.
    /// </summary>
    private SceneObject Take(VelkEHuoDongType type, Action<SceneObject> onClick)
    {
        Clicks[(int)type].onClick = onClick.Invoke;
        return Objects[(int)type];
    }

    /// <summary>
    /// Clears the same group name under which VelkShow had the bar opened.
    /// </summary>
    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);

    // ---- drawing ----

    private void DoEnable(VelkEHuoDongType curType) =>
        bottomList.ForeachEnable(
            IsShown,
            () =>
            {
                // The order matters: VelkShowSelect sets fx, which the check below it reads. An
                // effect that is already playing is left alone, so redrawing the bar does not
                // restart it.
                Centre();
                VelkShowSelect(curType);
                if (fx is { IsPlaying: false })
                    fx.Play();
            },
            withoutAni: true
        );

    /// <summary>
    /// Matches the names of the button objects, which differ from the enum in places: AlwaysAttack
    /// is "LiLian" here, and "bazhentu" is all lower case. A name that is not listed counts as
    /// open, so a misspelt one shows its button whatever the feature says.
    /// </summary>
    private static bool IsShown(string button) =>
        button switch
        {
            "HengSao" => Features.SweepThrough.IsOpen,
            "LiLian" => Features.Endless.IsOpen,
            "QunXiong" => Features.Heroes.IsOpen,
            "GuaJi" => Features.IdleStage.IsOpen,
            "MoWang" => Features.WorldBoss.IsOpen,
            "HuBao" => Features.Escort.IsOpen,
            "TongTian" => Features.Tower.IsOpen,
            "XianRen" => Features.Immortal.IsOpen,
            "ShouCheng" => Features.CityDefence.IsOpen,
            "GuoGuan" => Features.Gates.IsOpen,
            "Liezhuan" => Features.Biography.IsOpen,
            "bazhentu" => Features.Maze.IsOpen,
            _ => true,
        };

    private void Centre()
    {
        // Each button takes its width plus one interval, the last one included. Five buttons of
        // width 100 with an interval of 10 make 550, so the row starts at X = -275; Y and Z stay
        // as they were.
        float width = bottomList.buttons.Count * (bottomList.btnWidth + bottomList.btnInterval);
        bottomList.Object.LocalPosition = bottomList.Object.LocalPosition with { X = -width / 2 };
    }

    private void VelkShowSelect(VelkEHuoDongType curType)
    {
        // Keeps a value outside the enum from being used as an index; the earlier marking then
        // stays.
        if (Enum.IsDefined(curType))
            VelkShowSelectedObj(Objects[(int)curType]);
    }

    private void VelkShowSelectedObj(SceneObject tab)
    {
        fx = tab.GetBelow<UI3DFX>().FirstOrDefault();
        // Goes over all candidates, so the previous tab loses its mark in the same pass. Each
        // candidate must have a child called "chosen".
        foreach (var other in bottomList.candiButtons)
            other.Find("chosen")!.ActiveSelf = other == tab;
    }

    // The last claim or attempt puts a dot out while the player looks on.
    protected override void Update() => VelkLoadHint();

    private void VelkLoadHint()
    {
        VelkLoadHintItem(hengSaoObj, VelkHengSaoHint);
        VelkLoadHintItem(alwaysAttackObj, VelkAlwaysAttackHint);
        VelkLoadHintItem(qunXiongObj, VelkQunXiongHint);
        VelkLoadHintItem(moWangObj, VelkMoWangHint);
        VelkLoadHintItem(xianRenObj, VelkXianRenHint);
        VelkLoadHintItem(huBaoObj, VelkHuBaoHint);
        VelkLoadHintItem(tongTianObj, VelkTongTianHint);
        VelkLoadHintItem(GuoGuanObj, VelkGuoGuanHint);
    }

    /// <summary>
    /// The dot has to be the first child of its tab. If a tab has no children, nothing is set and
    /// isDue is not even called.
    /// </summary>
    private static void VelkLoadHintItem(SceneObject tab, Func<bool> isDue) =>
        tab.Children.FirstOrDefault()?.ActiveSelf = isDue();

    private static bool VelkHengSaoHint() => Session.VelkHasHengSao;

    private static bool VelkAlwaysAttackHint() => Session.VelkHasAlwaysAttack;

    private static bool VelkQunXiongHint() => Session.VelkHasQunXiong;

    private static bool VelkMoWangHint() => Session.VelkHasMoWang;

    private static bool VelkXianRenHint() => Session.VelkHasXianRen;

    private static bool VelkHuBaoHint() => Session.VelkHasHuBao;

    private static bool VelkTongTianHint() => Session.VelkHasTongTian;

    /// <summary>
    /// Turned round, unlike the others: the dot is lit until the reward has been taken.
    /// </summary>
    private static bool VelkGuoGuanHint() => !Player.guoGuanRewarded;

    // ---- the ways ----

    public void OnhengsaoVelkClick(SceneObject sender) => Change(sender, "ui_win_hengsao", Features.SweepThrough);

    public void OnLiLianVelkClick(SceneObject sender) => Change(sender, "ui_win_alwaysattack", Features.Endless, before3D: false);

    public void OnqunxiongVelkClick(SceneObject sender) => Change(sender, "ui_win_qunxiong", Features.Heroes);

    public void OnmowangVelkClick(SceneObject sender) => Change(sender, "ui_win_mowang", Features.WorldBoss);

    public void OnhubaoVelkClick(SceneObject sender) => Change(sender, "ui_win_hubao", Features.Escort);

    public void OnTongTianVelkClick(SceneObject sender) => Change(sender, "ui_win_tongtian", Features.Tower);

    public void OnxianrenVelkClick(SceneObject sender) => Change(sender, "ui_win_xianren", Features.Immortal);

    public void OnGuoGuanVelkClick(SceneObject sender) => Change(sender, "ui_win_GuoGuan", Features.Gates, before3D: false);

    public void OnGuaJiVelkClick(SceneObject sender) => Change(sender, "ui_win_guaji", Features.IdleStage);

    public void OnShouChengVelkClick(SceneObject sender) => Change(sender, "ui_win_shoucheng", Features.CityDefence);

    /// <summary>The guide leads to the general whom it talks about.</summary>
    public void OnLieZhuanVelkClick(SceneObject sender)
    {
        // Without a guide controller the pattern simply fails, and the plain window is opened.
        bool guided = VelkNewGuideController.instance is { Exists: true, IsHinting: true };
        Visit(sender, guided ? liezhuanVelkUIManager.With("wujiang_zhaoyun") : "ui_win_liezhuan", Features.Biography);
    }

    public void OnBaZhenTuVelkClick(SceneObject sender) => Visit(sender, "ui_win_bazhentu", Features.Maze);

    public void OnHomeVelkClick(SceneObject sender) => Windows.ReturnHome(sender, null);

    /// <summary>The modes take each other's place, so that the way back stays the same.</summary>
    private static void Change(SceneObject sender, string window, FeatureGate feature, bool before3D = true)
    {
        // A click on the tab of the current window stops here, before the gate is asked.
        if (Windows.currentWindow != window && feature.Admits())
            Windows.ChangeAbove(Windows.Windows.LastOrDefault(), sender, window, before3D, null);
    }

    /// <summary>For a mode without the bar: its way back leads here.</summary>
    private static void Visit(SceneObject sender, WindowCall window, FeatureGate feature)
    {
        if (feature.Admits())
            Windows.TransTo(sender, window, true, null);
    }
}
