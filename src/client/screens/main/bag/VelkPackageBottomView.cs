using Banners.Engine;

namespace Banners.Client;

public enum VelkEPackageType
{
    Package,
    Horse,
}

/// <summary>The small bar that leads from the bag to the bag of horses and back.</summary>
public sealed class VelkPackageBottomView : CachedBehaviour
{
    private const string Asset = "packagebottom",
        Group = "packagebottomview",
        Bag = "ui_win_package",
        HorseBag = "ui_win_horsepackage";

    private static readonly Color marked = Color.FromBytes(255, 235, 156);

    private ButtonList bar = null!;
    private SceneObject packageBtn = null!,
        horseBtn = null!;
    private UI3DFX? fx;

    public static bool VelkPackageHint => Session.VelkHasBox;

    /// <param name="parent">Object of the window that shows it.</param>
    /// <param name="type">Which of the two this window is.</param>
    public static void VelkShow(SceneObject parent, VelkEPackageType type) =>
        SubView.Open<VelkPackageBottomView>(parent, Group, Asset, view => view.VelkShow(type));

    protected override void Wake()
    {
        (bar, packageBtn, horseBtn) = (Bars[0], Objects[0], Objects[1]);
        Clicks[0].onClick = _ => Open(Bag);
        Clicks[1].onClick = _ => OpenHorses();
    }

    protected override void OnDestroy() => ObjectCache.instance.ClearGroup(Group);

    public void VelkShow(VelkEPackageType type)
    {
        // Before the window's shadow, as the bar on the left is, and behind its pop-ups.
        Panels[0].Depth = Object.Parent?.GetAbove<Panel>()?.Depth ?? 0;
        bar.ForeachEnable(
            static name =>
                name switch
                {
                    "Package" => Features.Bag.IsOpen,
                    "Horse" => Features.Horses.IsOpen && !GenSDKHelper.instance.HideSubmit,
                    _ => true,
                },
            () => Mark(type == VelkEPackageType.Horse ? horseBtn : packageBtn),
            withoutAni: true
        );
    }

    // The last chest puts the dot out while the player looks on.
    protected override void Update() => packageBtn.Children[0].ActiveSelf = VelkPackageHint;

    private void Mark(SceneObject button)
    {
        fx = button.GetBelow<UI3DFX>().FirstOrDefault();
        button.GetBelow<Label>().FirstOrDefault()?.Color = marked;
        if (fx is { IsPlaying: false })
            fx.Play();
    }

    private static void Open(string window)
    {
        if (UIController.instance.uiManager is { } screen && screen.Object.Name != window)
            screen.VelkChangeWindow(screen.Object, window, true, null);
    }

    private static void OpenHorses()
    {
        if (UIController.instance.currentWindow != HorseBag && Features.Horses.Admits())
            Open(HorseBag);
    }
}
