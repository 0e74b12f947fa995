/*
 * Gives several screens one bar of buttons, the red dots on it and the ways to other windows.
 * Enabling a screen opens the buttons by IsOpen, loads the dots and starts a coroutine that
 * watches for two of them until the screen is disabled. The dots read flags of Session through the
 * static tests. The click handlers, apart from close and home, end in ChangeTo, which ignores the
 * window that is already here.
 */
using System.Collections;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Base of the screens from which one reaches the others: main screen, bag, campaign, stores. They share the bar of features at
/// the bottom with its red dots, each of which a window may have or not.
/// </summary>
public abstract class BaseVelkUIManager : UIManager
{
    public UI3DFX? mainFx;
    public ButtonList? bottomList;
    public SceneObject? zhaoXiangHint,
        pvpHint,
        freeLookForHint,
        huoDongHint,
        jiangCeHint,
        packageHint,
        huntSoulHint;

    protected static VelkSysInfo Rules => Session.VelkSysInfo;
    /// <summary>
    /// Null unless a controller is there and exists, so callers can test it and its IsHinting in
    /// one pattern.
    /// </summary>
    protected static VelkNewGuideController? Guide => VelkNewGuideController.instance is { Exists: true } guide ? guide : null;

    public static bool ZhaoXiangHint() => Session.VelkHasZhaoXiang;

    /// <summary>
    /// One dot stands for four modes; a single flag among them is enough to light it.
    /// </summary>
    public static bool PVPHint() =>
        Session.VelkHasPVP || Session.VelkHasWangZhe || Session.VelkHasCrossPvp || Session.VelkHasMelee;

    public static bool LookForHint() => Session.VelkHasLookFor;

    public static bool HuoDongHint() => Session.VelkHasHuoDong;

    public static bool JiangCeHint() => Session.VelkHasJiangCe;

    public static bool PackageHint() => Session.VelkHasBox;

    public static bool VelkHasHunSoulHint() => Session.VelkHuntSoulHint;

    protected override void Wake()
    {
        TakeFields();
        base.Wake();
    }

    public override void VelkDoEnable()
    {
        // IsOpen gets the name of each button. A window without a bottomList skips the callback
        // too: its dots then wait for Refresh, and its effect for VelkDoShowUI.
        bottomList?.ForeachEnable(
            IsOpen,
            () =>
            {
                LoadHint();
                Play(mainFx);
            },
            withoutAni: true
        );
        // Started under its name, because VelkDoDisable stops it by the same name.
        Start(Refresh(), nameof(Refresh));
    }

    public override void VelkDoDisable() => Stop(nameof(Refresh));

    public override void VelkDoShowUI()
    {
        base.VelkDoShowUI();
        // May come after the callback in VelkDoEnable has started the effect already; Play then
        // does nothing.
        Play(mainFx);
    }

    protected static void Play(UI3DFX? effect)
    {
        // The pattern fails for null as well as for an effect that is playing, so a second call
        // does not start it over.
        if (effect is { IsPlaying: false })
            effect.Play();
    }

    // The next free fight or draw becomes due while the player looks on.
    private IEnumerator Refresh()
    {
        // Looks once a second and leaves as soon as either test is true; if one is true at the
        // start, there is no wait at all. LoadHint then runs once and the coroutine ends. The
        // other five flags do not end the wait, but their dots are brought up to date along with
        // these.
        while (!PVPHint() && !LookForHint())
            yield return Wait.Seconds(1);
        LoadHint();
    }

    /// <summary>Shows the red dots of everything that waits for the player.</summary>
    public virtual void LoadHint()
    {
        LoadHintItem(zhaoXiangHint, ZhaoXiangHint);
        LoadHintItem(pvpHint, PVPHint);
        LoadHintItem(freeLookForHint, LookForHint);
        LoadHintItem(huoDongHint, HuoDongHint);
        LoadHintItem(jiangCeHint, JiangCeHint);
        LoadHintItem(packageHint, PackageHint);
        LoadHintItem(huntSoulHint, VelkHasHunSoulHint);
    }

    /// <summary>
    /// Takes the test as a function, so it is not run for a window that lacks the dot. A false
    /// result hides a dot that was lit before.
    /// </summary>
    protected static void LoadHintItem(SceneObject? dot, Func<bool> isDue)
    {
        if (dot != null)
            Utils.SetActiveSelf(dot, isDue());
    }

    /// <summary>The one from which the bar leads to the others. Who has his levels from sweeps may have the siege first.</summary>
    protected static (string Window, bool Before3D)? SideMode =>
        Features.SweepThrough.IsOpen ? ("ui_win_hengsao", true)
        : Features.Endless.IsOpen ? ("ui_win_alwaysattack", false)
        : null;

    /// <summary>
    /// The names are those of the buttons, not of windows. A name that is not listed counts as
    /// open, so a new button that depends on a feature needs its own line here.
    /// </summary>
    private static bool IsOpen(string button) =>
        button switch
        {
            "Chuzheng" => Features.Campaign.IsOpen,
            "pvpLadder" => Features.Ladder.IsOpen,
            "Liezhuan" => Features.Biography.IsOpen,
            "DianJiang" => Features.Recruiting.IsOpen,
            "WuJiang" => Features.Generals.IsOpen,
            "HuoDong" => SideMode != null,
            "ZhaoXiang" => Features.Summoning.IsOpen,
            "HuntSoul" => Features.FightSouls.IsOpen,
            "Package" => Features.Bag.IsOpen,
            _ => true,
        };

    // ---- the ways to other screens ----

    public virtual void onCloseBtnVelkClick(SceneObject sender) => VelkReturnBack(sender, null);

    public virtual void OnHomeVelkClick(SceneObject sender) => VelkReturnHome(Object, null);

    public virtual void OnChuZhengVelkClick(SceneObject sender) => ChangeTo("ui_win_pve", before3D: false);

    /// <summary>
    /// While the guide is hinting, the window is called with a certain general; otherwise by its
    /// bare name. Admits is asked only when the player is not on that screen already.
    /// </summary>
    public virtual void OnLieZhuanVelkClick(SceneObject sender)
    {
        if (!IsHere("ui_win_liezhuan") && Features.Biography.Admits())
            ChangeTo(
                Guide is { IsHinting: true } ? liezhuanVelkUIManager.With("wujiang_sunjian") : "ui_win_liezhuan",
                before3D: true
            );
    }

    public virtual void OnpvpLadderVelkClick(SceneObject sender)
    {
        if (!IsHere("ui_win_pvp") && Features.Ladder.Admits())
            ChangeTo("ui_win_pvp", before3D: false);
    }

    public virtual void OnDianJiangVelkClick(SceneObject sender)
    {
        if (!IsHere("ui_win_lookfor") && Features.Recruiting.Admits())
            ChangeTo("ui_win_lookfor", before3D: true);
    }

    /// <summary>The guide leads to the general whom it talks about.</summary>
    public virtual void OnWuJiangVelkClick(SceneObject sender) =>
        ChangeTo(
            Guide is { IsHinting: true } guide
                ? wujiangdetailVelkUIManager.With(
                    guide.CurrentGuideID switch
                    {
                        8 or 11 => "wujiang_sunshangxiang",
                        10 => "wujiang_sunjian",
                        19 when VelkNewGuideHelpler.ReadyForGearBreak is { } general => general.name,
                        _ => "wujiang_zhaoyun",
                    }
                )
                : "ui_win_wujiangdetail",
            before3D: true
        );

    public virtual void OnhuodongVelkClick(SceneObject sender)
    {
        // The pattern matches only when SideMode has a value. With sweeps and the endless mode
        // both open, it gives "ui_win_hengsao" and true; with the endless mode alone,
        // "ui_win_alwaysattack" and false. With neither, Admits is called for its effect alone and
        // no window changes.
        if (SideMode is var (window, before3D))
            ChangeTo(window, before3D);
        else
            Features.SweepThrough.Admits();
    }

    public virtual void OnZhaoXiangVelkClick(SceneObject sender) => ChangeTo("ui_win_summon", before3D: true);

    public virtual void OnHuntSoulVelkClick(SceneObject sender) => ChangeTo("ui_win_hunt", before3D: true);

    public virtual void OnPackageVelkClick(SceneObject sender) => ChangeTo("ui_win_package", before3D: true);

    /// <summary>
    /// The window opens from the callback of the request, not at the click; the same holds for the
    /// wise skill below.
    /// </summary>
    public virtual void OnExclusiveForgeVelkClick(SceneObject sender) =>
        Session.VelkSendExclusiveForgeReq(_ => ChangeTo("ui_win_ExclusiveForge", before3D: true));

    public virtual void OnWiseSkillBtnVelkClick(SceneObject sender) =>
        Session.VelkCheckWiseSkillResp(_ => ChangeTo("ui_win_WiseSkill", before3D: true));

    /// <summary>A screen's own button does nothing on it.</summary>
    protected bool IsHere(string window) => Object.Name == window;

    /// <summary>
    /// Compares by the name within the call, so a window called with parameters is also recognised
    /// as the present one. An override changes the way for all handlers that end here.
    /// </summary>
    protected virtual void ChangeTo(WindowCall window, bool before3D)
    {
        if (!IsHere(window.Name))
            VelkChangeWindow(Object, window, before3D, null);
    }

    /// <summary>The way to the next level, from 0 to 1; full at the last one.</summary>
    protected static float LevelProgress(VelkPlayerInfo player) =>
        player.Level < Rules.maxWuJiangLevel && player.NextExp > 0 ? (float)player.Exp / player.NextExp : 1;
}
