using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The side modes, in the order of their tabs among the bar's objects.</summary>
public enum VelkEHuoDongType
{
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
    private UI3DFX? fx;

    private static VelkSysInfo Rules => Session.VelkSysInfo;
    private static UIController Windows => UIController.instance;

    public static void VelkShow(SceneObject parent, VelkEHuoDongType huodongType) =>
        SubView.Reopen<VelkHuoDongBottomView>(parent, parent.Find(Asset), Group, Asset, bar => bar.VelkShow(huodongType));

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
        Take(VelkEHuoDongType.GuaJi, OnGuaJiVelkClick);
        Take(VelkEHuoDongType.ShouCheng, OnShouChengVelkClick);
    }

    private SceneObject Take(VelkEHuoDongType type, Action<SceneObject> onClick)
    {
        Clicks[(int)type].onClick = onClick.Invoke;
        return Objects[(int)type];
    }

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);

    // ---- drawing ----

    private void DoEnable(VelkEHuoDongType curType) =>
        bottomList.ForeachEnable(
            IsShown,
            () =>
            {
                Centre();
                VelkShowSelect(curType);
                if (fx is { IsPlaying: false })
                    fx.Play();
            },
            withoutAni: true
        );

    private static bool IsShown(string button) =>
        button switch
        {
            "HengSao" => Session.Reached(Rules.huodongLevel, Rules.huodongLevelId),
            "LiLian" => Session.Reached(Rules.unlockLilianLevel),
            "QunXiong" or "GuaJi" => Session.Reached(Rules.unLockQunXiongLevel),
            "MoWang" => Session.Reached(Rules.unlockMoWangLevel),
            "HuBao" => Session.Reached(Rules.unLockHuBaoLevel),
            "TongTian" => Session.Reached(Rules.unlockTongTianLevel),
            "XianRen" or "ShouCheng" => Session.Reached(Rules.unlockXianRenLevel),
            "GuoGuan" => Session.Reached(Rules.unlockGuoGuan),
            "Liezhuan" => Session.Reached(Rules.unlockLiezhuanLevel, Rules.unlockLiezhuanLevelId),
            "bazhentu" => Session.Reached(Rules.unlockBaGuaLevel, Rules.unlockBaGuaLevelId),
            _ => true,
        };

    private void Centre()
    {
        float width = bottomList.buttons.Count * (bottomList.btnWidth + bottomList.btnInterval);
        bottomList.Object.LocalPosition = bottomList.Object.LocalPosition with { X = -width / 2 };
    }

    private void VelkShowSelect(VelkEHuoDongType curType)
    {
        if (Enum.IsDefined(curType))
            VelkShowSelectedObj(Objects[(int)curType]);
    }

    private void VelkShowSelectedObj(SceneObject tab)
    {
        fx = tab.GetBelow<UI3DFX>().FirstOrDefault();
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

    private static void VelkLoadHintItem(SceneObject tab, Func<bool> isDue) =>
        tab.Children.FirstOrDefault()?.ActiveSelf = isDue();

    private static bool VelkHengSaoHint() => Session.VelkHasHengSao;

    private static bool VelkAlwaysAttackHint() => Session.VelkHasAlwaysAttack;

    private static bool VelkQunXiongHint() => Session.VelkHasQunXiong;

    private static bool VelkMoWangHint() => Session.VelkHasMoWang;

    private static bool VelkXianRenHint() => Session.VelkHasXianRen;

    private static bool VelkHuBaoHint() => Session.VelkHasHuBao;

    private static bool VelkTongTianHint() => Session.VelkHasTongTian;

    private static bool VelkGuoGuanHint() => !Player.guoGuanRewarded;

    // ---- the ways ----

    public void OnhengsaoVelkClick(SceneObject sender)
    {
        const string window = "ui_win_hengsao";
        if (!MayGo(window, Rules.huodongLevel, "hengsaoClick"))
            return;
        if (Session.CurrentLevelId < Rules.huodongLevelId)
            Hint(Local("hengsaoClickLevelId", VelkCheckStatusHelper.VelkLevelTitle(Rules.huodongLevelId)));
        else
            Windows.ChangeWindow(sender, window, true, null);
    }

    public void OnLiLianVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_alwaysattack", Rules.unlockLilianLevel, "lilianUnlock", before3D: false);

    public void OnqunxiongVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_qunxiong", Rules.unLockQunXiongLevel, "qunxiongVelkClick");

    public void OnmowangVelkClick(SceneObject sender) => Change(sender, "ui_win_mowang", Rules.unlockMoWangLevel, "mowangClick");

    public void OnhubaoVelkClick(SceneObject sender) => Change(sender, "ui_win_hubao", Rules.unLockHuBaoLevel, "hubaoClick");

    public void OnTongTianVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_tongtian", Rules.unlockTongTianLevel, "tongtianVelkClick");

    public void OnxianrenVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_xianren", Rules.unlockXianRenLevel, "xianrenClick");

    public void OnGuoGuanVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_GuoGuan", Rules.unlockGuoGuan, "GuoGuanClick", before3D: false);

    /// <summary>The guide leads to the general whom it talks about.</summary>
    public void OnLieZhuanVelkClick(SceneObject sender)
    {
        bool guided = VelkNewGuideController.instance is { Exists: true, IsHinting: true };
        var stories = guided ? liezhuanVelkUIManager.With("wujiang_zhaoyun") : "ui_win_liezhuan";
        Change(sender, stories, Rules.unlockLiezhuanLevel, "liezhuanUnlock");
    }

    /// <summary>The maze has no bar, so its way back leads here.</summary>
    public void OnBaZhenTuVelkClick(SceneObject sender)
    {
        if (MayGo("ui_win_bazhentu", Rules.unlockBaGuaLevel, "bazhentuUnlock"))
            Windows.TransTo(sender, "ui_win_bazhentu", true, null);
    }

    public void OnGuaJiVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_guaji", Rules.unLockQunXiongLevel, "modes_opensAt");

    public void OnShouChengVelkClick(SceneObject sender) =>
        Change(sender, "ui_win_shoucheng", Rules.unlockXianRenLevel, "modes_opensAt");

    public void OnHomeVelkClick(SceneObject sender) => Windows.ReturnHome(sender, null);

    private static void Change(SceneObject sender, WindowCall window, int level, string lockedText, bool before3D = true)
    {
        if (MayGo(window.Name, level, lockedText))
            Windows.ChangeWindow(sender, window, before3D, null);
    }

    private static bool MayGo(string window, int level, string lockedText)
    {
        if (Windows.uiManager?.Object.Name == window)
            return false;
        if (!Session.Reached(level))
            Hint(Local(lockedText, level));
        return Session.Reached(level);
    }
}
