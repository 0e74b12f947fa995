/*
 * Shows the tab bar beneath an arena and switches between the arenas. VelkShow opens the bar under
 * the calling screen, DoEnable leaves only tabs whose gate is open and marks the current one, and
 * a click ends in Go, which asks the same gate again before changing windows. The enum's values,
 * the widget lists and the tabs' object names must agree, as tabs are found by number and gates by
 * name.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The arenas, in the order of their tabs.</summary>
public enum EPVPType
{
    /// <summary>
    /// The values 0 to 3 serve as indices into Objects and Clicks, so reordering them would tie
    /// tabs to the wrong arenas.
    /// </summary>
    PVP,
    WangZhe,
    HuangCheng,
    Melee,
}

/// <summary>The tabs that lead from one arena to the others; only those that are open are shown.</summary>
public sealed class VelkPVPBottomView : CachedBehaviour
{
    private const string Asset = "pvpbottom",
        Group = "pvpbottomview";

    private ButtonList bottomList = null!;
    private SceneObject pvpObj = null!,
        wangZheObj = null!,
        huangChengObj = null!,
        melee = null!;
    /// <summary>
    /// The effect of the chosen tab; null before the first choice or if that tab has none.
    /// </summary>
    private UI3DFX? fx;

    public static void VelkShow(SceneObject parent, EPVPType type, Action<SceneObject>? onFinished = null) =>
        SubView.Reopen<VelkPVPBottomView>(
            parent,
            parent.Find(Asset),
            Group,
            Asset,
            bar =>
            {
                // Just above the screen's own painting, and below whatever the screen opens.
                bar.Get<Panel>()?.Depth = (parent.GetAbove<Panel>()?.Depth ?? 0) + 1;
                bar.DoEnable(type);
                onFinished?.Invoke(bar.Object);
            }
        );

    protected override void Wake()
    {
        bottomList = Bars[0];
        pvpObj = Take(EPVPType.PVP, OnPVPVelkClick);
        wangZheObj = Take(EPVPType.WangZhe, OnWangZheVelkClick);
        huangChengObj = Take(EPVPType.HuangCheng, OnHuangChengVelkClick);
        melee = Take(EPVPType.Melee, OnMeleeVelkClick);
    }

    /// <summary>
    /// Looks up button and object by the same number, so both lists must follow the enum.
    /// </summary>
    private SceneObject Take(EPVPType type, Action<SceneObject> onClick)
    {
        Clicks[(int)type].onClick = onClick.Invoke;
        return Objects[(int)type];
    }

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);

    public void DoEnable(EPVPType type) =>
        bottomList.ForeachEnable(
            static tab => GateOf(tab).IsOpen,
            () =>
            {
                // Comes first because it sets fx, which is then started only if it is not already
                // playing.
                VelkShowSelect(type);
                if (fx is { IsPlaying: false })
                    fx.Play();
            },
            withoutAni: true
        );

    /// <summary>
    /// Takes the name of the tab's object; an unknown name gets the default gate.
    /// </summary>
    private static FeatureGate GateOf(string tab) =>
        tab switch
        {
            "PVP" => Features.Ladder,
            "WangZhe" => Features.King,
            "HuangCheng" => Features.CrossArena,
            "Melee" => Features.Melee,
            _ => default,
        };

    private void VelkShowSelect(EPVPType type)
    {
        // A value outside the enum leaves the earlier choice standing and would otherwise index
        // past the tabs.
        if (!Enum.IsDefined(type))
            return;
        var chosen = Objects[(int)type];
        fx = chosen.GetBelow<UI3DFX>().FirstOrDefault();
        foreach (var tab in bottomList.candiButtons)
            tab.Find("chosen")!.ActiveSelf = tab == chosen;
    }

    // The last attempt puts a dot out while the player looks on.
    protected override void Update() => VelkLoadHint();

    /// <summary>
    /// The first child of each tab is taken as its dot; a tab without children is skipped. It runs
    /// on every update, so the dots follow the session without being told.
    /// </summary>
    private void VelkLoadHint()
    {
        pvpObj.Children.FirstOrDefault()?.ActiveSelf = Session.VelkHasPVP;
        wangZheObj.Children.FirstOrDefault()?.ActiveSelf = Session.VelkHasWangZhe;
        huangChengObj.Children.FirstOrDefault()?.ActiveSelf = Session.VelkHasCrossPvp;
        melee.Children.FirstOrDefault()?.ActiveSelf = Session.VelkHasMelee;
    }

    public void OnPVPVelkClick(SceneObject sender) => Go(pvpObj, "ui_win_pvp", before3D: false);

    public void OnWangZheVelkClick(SceneObject sender) => Go(wangZheObj, "ui_win_wangzhe", before3D: false);

    public void OnHuangChengVelkClick(SceneObject sender) => Go(huangChengObj, "ui_win_crosspvp", before3D: true);

    public void OnMeleeVelkClick(SceneObject sender) => Go(melee, "ui_win_meleepvp", before3D: true);

    private static void Go(SceneObject tab, string window, bool before3D)
    {
        // Nothing happens without a current screen, or when the tab leads to the window already
        // open.
        if (UIController.instance.uiManager is not { } screen || screen.Object.Name == window)
            return;
        // DoEnable filters with IsOpen, but the click asks Admits, and only its consent changes
        // the window.
        if (GateOf(tab.Name).Admits())
            UIController.instance.ChangeAbove(
                UIController.instance.Windows.LastOrDefault(),
                screen.Object,
                window,
                before3D,
                null
            );
    }
}
